#pragma once
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// One element of a content file, with the line on which it begins.
struct Element {
  std::string name;
  int line = 0;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<Element> children;

  const std::string* Find(std::string_view attribute) const {
    for (const auto& [key, value] : attributes) {
      if (key == attribute) return &value;
    }
    return nullptr;
  }
  std::string Text(std::string_view attribute, std::string_view otherwise = {}) const {
    const std::string* found = Find(attribute);
    return std::string(found ? std::string_view(*found) : otherwise);
  }
};

/// A content file as it was read.
struct ContentFile {
  std::string path;  // from the content folder, for messages
  Element root;
};

/// Faults of content, one a line: "templates/car.xml:3: Body has no field gravty; it has: mass damping".
class ContentFaults {
 public:
  void Add(std::string_view file, int line, std::string_view message);
  bool Empty() const { return lines_.empty(); }
  const std::vector<std::string>& Lines() const { return lines_; }
  /// Throws ContentError with all lines when there are any.
  void Throw() const;

 private:
  std::vector<std::string> lines_;
};

struct ContentError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Reads an XML file. Throws ContentError with file and line when it is missing or not well formed.
ContentFile ReadElements(const std::filesystem::path& folder, const std::string& path);
