#include "engine/device/Web.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr std::size_t Longest = 64 * 1024;
constexpr long Milliseconds = 5000;

std::size_t Append(const char* data, std::size_t size, std::size_t count, void* target) {
  auto& text = *static_cast<std::string*>(target);
  if (text.size() + size * count > Longest) return 0;  // ends the transfer
  text.append(data, size * count);
  return size * count;
}

/// Asked while a transfer is under way, once a second at least.
int IsToStop(void* stop, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  return static_cast<std::stop_token*>(stop)->stop_requested() ? 1 : 0;
}

}  // namespace

std::string ReadWeb(const std::string& address, std::stop_token stop) {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(started == CURLE_OK ? curl_easy_init() : nullptr,
                                                                    &curl_easy_cleanup);
  if (!request) throw std::runtime_error("no request can be made");
  std::string text;
  curl_easy_setopt(request.get(), CURLOPT_URL, address.c_str());
  curl_easy_setopt(request.get(), CURLOPT_PROTOCOLS_STR, "https");
  curl_easy_setopt(request.get(), CURLOPT_TIMEOUT_MS, Milliseconds);
  curl_easy_setopt(request.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(request.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, Append);
  curl_easy_setopt(request.get(), CURLOPT_WRITEDATA, &text);
  curl_easy_setopt(request.get(), CURLOPT_XFERINFOFUNCTION, IsToStop);
  curl_easy_setopt(request.get(), CURLOPT_XFERINFODATA, &stop);
  curl_easy_setopt(request.get(), CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(request.get(), CURLOPT_QUICK_EXIT, 1L);  // the search for a host goes on behind it
  const CURLcode result = curl_easy_perform(request.get());
  if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
  return text;
}
