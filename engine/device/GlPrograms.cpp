#include "engine/device/GlPrograms.h"

#include "engine/device/GlShaders.h"

void GlPrograms::SetQuality(const RenderQuality& quality) {
  quality_ = quality;
  for (auto& [look, choice] : choices_) {
    if (choice.now) choice.before = std::exchange(choice.now, nullptr);
  }
}

void GlPrograms::Hurry() {
  for (auto& [look, choice] : choices_) choice.before = nullptr;
}

GlProgram& GlPrograms::Of(const Material& material) {
  Choice& choice = choices_[{material.shader, material.texture != TextureId::None}];
  if (choice.now) return *choice.now;
  const std::string defines = GlShaders::MeshDefines(material, quality_);
  auto& program = programs_[defines];
  if (!program) {
    if (choice.before && !std::exchange(hasTurn_, false)) return *choice.before;
    program = std::make_unique<GlProgram>(defines, GlShaders::MeshVertex(), GlShaders::MeshFragment());
  }
  choice.now = program.get();
  return *program;
}
