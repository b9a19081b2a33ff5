#include "engine/content/Element.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/Files.h"

namespace {

int LineAt(std::string_view text, std::ptrdiff_t offset) {
  const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text.size()));
  return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

Element Convert(const pugi::xml_node& node, const std::string& path, std::string_view text) {
  Element element{node.name(), LineAt(text, node.offset_debug()), {}, {}};
  for (const pugi::xml_attribute& attribute : node.attributes()) {
    if (element.Find(attribute.name()))
      throw ContentError(fmt::format("{}:{}: {} is there twice", path, element.line, attribute.name()));
    element.attributes.emplace_back(attribute.name(), attribute.value());
  }
  for (const pugi::xml_node& child : node.children()) {
    if (child.type() != pugi::node_element) {
      const int line = LineAt(text, child.offset_debug());
      throw ContentError(fmt::format("{}:{}: expected an element, not \"{}\"", path, line, child.value()));
    }
    element.children.push_back(Convert(child, path, text));
  }
  return element;
}

}  // namespace

void ContentFaults::Add(std::string_view file, int line, std::string_view message) {
  lines_.push_back(fmt::format("{}:{}: {}", file, line, message));
}

void ContentFaults::Throw() const {
  if (!lines_.empty()) throw ContentError(fmt::format("{}", fmt::join(lines_, "\n")));
}

ContentFile ReadElements(const std::filesystem::path& folder, const std::string& path) {
  const std::optional<std::string> text = Files::Read(folder / path);
  if (!text) throw ContentError(fmt::format("{}:1: there is no such file", path));
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(text->data(), text->size());
  if (!result) throw ContentError(fmt::format("{}:{}: {}", path, LineAt(*text, result.offset), result.description()));
  return {path, Convert(document.document_element(), path, *text)};
}
