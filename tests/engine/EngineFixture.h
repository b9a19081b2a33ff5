#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/content/Content.h"
#include "engine/scene/Runner.h"

/// A folder that is gone after the test.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "pelloram-test-XXXXXX").string();
    path_ = ::mkdtemp(pattern.data());
  }
  ~TemporaryFolder() { std::filesystem::remove_all(path_); }
  TemporaryFolder(const TemporaryFolder&) = delete;

  const std::filesystem::path& Path() const { return path_; }
  void Write(const std::string& file, std::string_view text) const {
    std::filesystem::create_directories((path_ / file).parent_path());
    std::ofstream(path_ / file) << text;
  }

 private:
  std::filesystem::path path_;
};

/// The engine without devices, over content that the test writes.
class EngineTest : public testing::Test {
 protected:
  EngineTest() {
    folder.Write("palette.json", R"({"world": {"sky": "#0080ff"}})");
    folder.Write("scenes/index.xml",
                 R"(<scenes><scene name="First"/><scene name="Second" installer="Play"/></scenes>)");
    folder.Write("scenes/First.xml", "<scene/>");
    folder.Write("scenes/Second.xml", "<scene/>");
  }

  /// Call it when the files and component types are there.
  void Begin() {
    content = MakeContent(folder.Path(), types);
    runner.SetSceneSource(content->SceneFiles());
    scenes.Load(0);
    runner.RunFrame(false);
  }
  void Frames(int count) {
    while (count-- > 0) runner.RunFrame(false);
  }
  Scene& scene() { return scenes.Active(); }

  TemporaryFolder folder;
  ComponentTypes types;
  std::unique_ptr<Content> content;
  Runner runner{{MakeFrameTimeSource(DateTime(DateTime::UnixEpochTicks, DateTime::Kind::Utc)), 1, true}};
  Scenes& scenes = runner.EngineServices().Get<Scenes>();
  Clock& clock = runner.EngineServices().Get<Clock>();
};
