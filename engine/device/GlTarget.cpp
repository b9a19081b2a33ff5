#include "engine/device/GlTarget.h"

void GlTarget::Make(glm::ivec2 wanted, int samples) {
  Free();
  MakeColour(wanted);
  const auto makeDepth = [&](GLuint& buffer) {
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH_COMPONENT24, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, buffer);
  };
  if (samples <= 1) {
    makeDepth(depth);
    return;
  }
  glGenFramebuffers(1, &manyFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, manyFrame);
  glGenRenderbuffers(1, &manyColour);
  glBindRenderbuffer(GL_RENDERBUFFER, manyColour);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, manyColour);
  makeDepth(manyDepth);
}

void GlTarget::MakeColour(glm::ivec2 wanted) {
  size = wanted;
  glGenTextures(1, &colour);
  glBindTexture(GL_TEXTURE_2D, colour);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
    glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
  }
  for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
    glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  }
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colour, 0);
}

void GlTarget::Free() {
  const GLuint frames[] = {frame, manyFrame};
  const GLuint buffers[] = {depth, manyColour, manyDepth};
  glDeleteFramebuffers(2, frames);
  glDeleteRenderbuffers(3, buffers);
  glDeleteTextures(1, &colour);
  *this = {};
}

void GlTarget::Resolve() const {
  if (manyFrame) Copy(manyFrame, frame, size);
}

void GlTarget::Copy(GLuint fromFrame, GLuint toFrame, glm::ivec2 size) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, fromFrame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, toFrame);
  glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
