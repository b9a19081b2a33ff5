#pragma once
#include <GLES3/gl3.h>

#include <glm/mat4x4.hpp>
#include <string>
#include <unordered_map>

/// A linked program and its uniforms by name. Those that the compiler has dropped are ignored.
class GlProgram {
 public:
  /// Throws std::runtime_error with the compiler's words.
  GlProgram(const std::string& defines, const std::string& vertex, const std::string& fragment);
  GlProgram(const GlProgram&) = delete;
  ~GlProgram() { glDeleteProgram(program_); }

  void Use() const { glUseProgram(program_); }
  void Set(const char* name, const glm::mat4& value);
  void Set(const char* name, glm::vec3 value);
  void Set(const char* name, glm::vec4 value);
  void Set(const char* name, float value);
  void Set(const char* name, int value);

 private:
  GLint Find(const char* name);
  GLuint program_ = 0;
  std::unordered_map<std::string, GLint> places_;
};
