#pragma once
#include <GLES3/gl3.h>

#include <glm/vec2.hpp>

/// Something to draw into: colour, depth, and many samples a pixel where asked.
struct GlTarget {
  GLuint frame = 0, colour = 0, depth = 0;  // colour is a texture
  GLuint manyFrame = 0, manyColour = 0, manyDepth = 0;
  glm::ivec2 size{0};

  GLuint DrawnTo() const { return manyFrame ? manyFrame : frame; }
  /// In place of what it was.
  void Make(glm::ivec2 wanted, int samples);
  /// A texture alone, and a frame that pixels can be copied to.
  void MakeColour(glm::ivec2 wanted);
  void Free();
  /// Brings what was drawn into the texture.
  void Resolve() const;

  static void Copy(GLuint fromFrame, GLuint toFrame, glm::ivec2 size);
};
