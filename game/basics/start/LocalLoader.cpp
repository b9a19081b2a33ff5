#include "game/basics/start/LocalLoader.h"

#include <fmt/format.h>

#include "engine/base/Numbers.h"
#include "game/basics/core/BuildKind.h"

namespace {
constexpr int BannerHeight = 50;  // units of 160 to an inch
}  // namespace

void LocalLoaderCanvasEventsComponent::OnWake() {
  passes_ = ReadManifest(content_, start_).IsDistributionBuild() || !start_.stopsAtDiagnostics;
  if (!passes_) return;
  buttonCopy->Object().SetActive(false);  // the first picture is bare ground
  buttonLoadNextScene->Object().SetActive(false);
  scenes_.Load(1);
}

void LocalLoaderCanvasEventsComponent::OnStart() {
  if (passes_) return;
  subscriptions_.On(buttonCopy->OnClick, this, &LocalLoaderCanvasEventsComponent::OnButtonCopyClicked);
  subscriptions_.On(buttonLoadNextScene->OnClick, this, &LocalLoaderCanvasEventsComponent::OnButtonLoadNextScene);
  Object().StartRoutine(ShowDiagnostics());
}

Routine LocalLoaderCanvasEventsComponent::ShowDiagnostics() {
  const Answer<std::string> token = services_.InstallationToken();
  const Answer<std::string> id = services_.InstallationId();
  co_await UntilFor(ServicesPatience, [&] { return token.IsThere() && id.IsThere(); });
  const bool known = token.IsThere() && !token.HasFailed();
  std::string text;
  if (known) {
    installationToken_ = token.Value();
    id_ = id.IsThere() && !id.HasFailed() ? id.Value() : "";
    // The token proves who asks, so only its beginning is shown; the button copies it whole.
    text = fmt::format("Installation token:\n{}...\n\nID:\n{}", installationToken_.substr(0, 8), id_);
  } else {
    text = fmt::format("Error: {}; {}", token.Error(), id.Error());
  }
  buttonCopy->SetInteractable(known);
  buttonLoadNextScene->SetInteractable(true);
  textCopy->SetText(text + "\n\n" + DeviceDiagnostics());
}

std::string LocalLoaderCanvasEventsComponent::DeviceDiagnostics() const {
  const glm::ivec4 safe = device_.SafeArea();
  const int height = device_.ScreenSize().y;
  const int highest = safe.y + safe.w;
  const int bannerAddition = highest == height ? 0 : safe.y;
  const int density = RoundEvenToInt(static_cast<double>(device_.DotsPerInch()) / 160);
  const std::string lines[] = {
      fmt::format("Safe Area: {} {} {} {}", safe.x, safe.y, safe.z, safe.w),
      fmt::format("maxYSafeArea: {}", highest),
      fmt::format("height: {}", height),
      fmt::format("bannerHeightAddition: {}", bannerAddition),
      fmt::format("bannerHeight: {}", BannerHeight),
      fmt::format("density: {}", density),
      fmt::format("dpi: {}", device_.DotsPerInch()),
      fmt::format("bannerHeightPixels: {}", BannerHeight * density + 1 + bannerAddition),
      fmt::format("deviceName: {}", device_.Name()),
      fmt::format("deviceModel: {}", device_.Model()),
      fmt::format("deviceType: {}", device_.Type()),
  };
  return fmt::format("{}", fmt::join(lines, "\n\n"));
}

void LocalLoaderCanvasEventsComponent::OnButtonCopyClicked() {
  device_.SetClipboard(fmt::format("```{}```\n```{}```", installationToken_, id_));
}
