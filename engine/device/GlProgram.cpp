#include "engine/device/GlProgram.h"

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

namespace {

GLuint Compile(GLenum kind, const std::string& defines, const std::string& source) {
  const std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + defines + source;
  const char* start = text.c_str();
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (compiled) return shader;
  char words[2000] = "";
  glGetShaderInfoLog(shader, sizeof words, nullptr, words);
  throw std::runtime_error("A shader does not compile (" + defines + "): " + words);
}

}  // namespace

GlProgram::GlProgram(const std::string& defines, const std::string& vertex, const std::string& fragment)
    : program_(glCreateProgram()) {
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, defines, vertex), Compile(GL_FRAGMENT_SHADER, defines, fragment)}) {
    glAttachShader(program_, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(program_);
  GLint linked = 0;
  glGetProgramiv(program_, GL_LINK_STATUS, &linked);
  if (linked) return;
  char words[2000] = "";
  glGetProgramInfoLog(program_, sizeof words, nullptr, words);
  throw std::runtime_error(std::string("A program does not link: ") + words);
}

GLint GlProgram::Find(const char* name) {
  const auto found = places_.find(name);
  if (found != places_.end()) return found->second;
  return places_[name] = glGetUniformLocation(program_, name);
}

void GlProgram::Set(const char* name, const glm::mat4& value) {
  glUniformMatrix4fv(Find(name), 1, GL_FALSE, glm::value_ptr(value));
}
void GlProgram::Set(const char* name, glm::vec3 value) {
  glUniform3fv(Find(name), 1, glm::value_ptr(value));
}
void GlProgram::Set(const char* name, glm::vec4 value) {
  glUniform4fv(Find(name), 1, glm::value_ptr(value));
}
void GlProgram::Set(const char* name, float value) {
  glUniform1f(Find(name), value);
}
void GlProgram::Set(const char* name, int value) {
  glUniform1i(Find(name), value);
}
