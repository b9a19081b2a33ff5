#pragma once
#include <filesystem>
#include <string>
#include <unordered_set>

#include "engine/content/ObjectReader.h"

/// What all bakers share: where things are, the palette, and when something has to be made again.
class Baker final : public ContentNames {
 public:
  Baker(std::filesystem::path source, std::filesystem::path target);

  const std::filesystem::path& Source() const { return source_; }
  const std::filesystem::path& Target() const { return target_; }
  /// Sets of colours that stand in for others: whoever has an "autumn.grass" of its own.
  const std::vector<std::string>& Seasons() const { return seasons_; }

  /// Whether `output` is missing or older than this file, the palette or the baker itself.
  bool IsStale(const std::string& output, const std::string& input) const;
  /// Whole or not at all. Where several files belong together, the one that IsStale asks about comes last.
  void Write(const std::string& output, std::string_view bytes);
  void Copy(const std::string& file);
  /// It belongs to the game's content, made now or before.
  void Keep(const std::string& output) { kept_.insert(output); }
  /// All that nobody keeps: what it was made from is there no more.
  void RemoveLeftovers() const;

  const ContentFile& Model(const std::string& name) { return Read("models/" + name + ".xml"); }

  const ContentFile& Read(const std::string& path) override;
  bool HasFile(std::string_view folder, std::string_view name, std::string_view ending) override;
  bool LookUpColour(std::string_view name, Colour& colour) override;

 private:
  std::filesystem::path source_, target_;
  std::filesystem::file_time_type changed_;  // of the palette or the baker, the later one
  std::unordered_map<std::string, Colour> palette_;
  std::vector<std::string> seasons_;
  std::unordered_map<std::string, ContentFile> files_;
  std::unordered_set<std::string> kept_;
};

void BakeModels(Baker& baker);
void BakeTextures(Baker& baker);
void BakeSprites(Baker& baker);
/// The signs that the texts use, from the installed fonts.
void BakeLetters(Baker& baker);
/// Files that the game reads as they are written.
void CopyTexts(Baker& baker);
