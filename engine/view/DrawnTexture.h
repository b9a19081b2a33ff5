#pragma once
#include <glm/vec2.hpp>
#include <utility>

#include "engine/view/Renderer.h"

/// A texture that is drawn into during play, for a RawImage. It goes with its owner.
class DrawnTexture {
 public:
  DrawnTexture() = default;
  /// No larger than the screen: more is cut down to it.
  DrawnTexture(Renderer& renderer, glm::ivec2 size)
      : renderer_(&renderer), size_(glm::clamp(size, glm::ivec2(1), renderer.ScreenSize())) {
    id_ = renderer.CreateTarget(size_.x, size_.y);
  }
  DrawnTexture(DrawnTexture&& other) noexcept { *this = std::move(other); }
  DrawnTexture& operator=(DrawnTexture&& other) noexcept {
    std::swap(renderer_, other.renderer_);
    std::swap(id_, other.id_);
    std::swap(size_, other.size_);
    return *this;
  }
  ~DrawnTexture() {
    if (renderer_) renderer_->DestroyTexture(id_);
  }

  explicit operator bool() const { return id_ != TextureId::None; }
  TextureId Id() const { return id_; }
  glm::ivec2 Size() const { return size_; }
  float Aspect() const { return static_cast<float>(size_.x) / static_cast<float>(size_.y); }

 private:
  Renderer* renderer_ = nullptr;
  TextureId id_ = TextureId::None;
  glm::ivec2 size_{0};
};
