/*
 * Builds a GL program from two shader texts and builds it again from the kept texts once the
 * display reports another device number. Use compares the numbers, and Location and IsFresh go
 * through it, so they work on a program of the present device. BindBlock takes the program as it
 * stands, so it has to come after one of them.
 */
#include "engine/graphics/program.h"

#include <stdexcept>
#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"

namespace engine {
namespace {

// The index is the slot that Compile binds the name to, so the order must follow Attribute: aColor
// is 2, as Attribute::Color is. The assertion below compares only the counts.
constexpr const char* AttributeNames[] = {"aPosition", "aUv",    "aColor", "aNormal",
                                          "aWeights",  "aBones", "aUv2"};
static_assert(std::size(AttributeNames) == static_cast<std::size_t>(Attribute::Count));

constexpr const char* Start =
    "#version 300 es\n"
    "precision highp float;\nprecision highp int;\n"
    "precision mediump sampler2D;\nprecision mediump sampler2DArray;\n";

GLuint CompileShader(GLenum kind, const std::string& name, const std::string& text) {
  const GLuint shader = gl.CreateShader(kind);
  // The fixed beginning goes first because GLSL ES accepts #version only at the very start.
  const char* texts[] = {Start, text.c_str()};
  gl.ShaderSource(shader, 2, texts, nullptr);
  gl.CompileShader(shader);
  GLint compiled = 0;
  gl.GetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (compiled) return shader;
  std::string words(4096, '\0');
  GLsizei length = 0;
  gl.GetShaderInfoLog(shader, static_cast<GLsizei>(words.size()), &length, words.data());
  words.resize(static_cast<std::size_t>(length));
  gl.DeleteShader(shader);
  throw std::runtime_error("Shader " + name +
                           (kind == GL_VERTEX_SHADER ? " (vertex): " : " (fragment): ") + words);
}

}  // namespace

Program::Program(std::string name, std::string vertex, std::string fragment)
    : name_(std::move(name)), vertex_(std::move(vertex)), fragment_(std::move(fragment)) {
  Compile();
}

Program::~Program() {
  const Display* display = Display::Current();
  // The number of a program from an earlier device means nothing on this one, or may belong to
  // another program there.
  if (!display || display->DeviceNumber() != deviceNumber_) return;
  device.UseProgram(0);
  gl.DeleteProgram(program_);
}

void Program::Compile() {
  const GLuint vertex = CompileShader(GL_VERTEX_SHADER, name_, vertex_);
  GLuint fragment = 0;
  try {
    fragment = CompileShader(GL_FRAGMENT_SHADER, name_, fragment_);
  } catch (...) {
    gl.DeleteShader(vertex);
    throw;
  }
  program_ = gl.CreateProgram();
  gl.AttachShader(program_, vertex);
  gl.AttachShader(program_, fragment);
  // Slots take effect only at linking, so they are bound before it.
  for (GLuint slot = 0; slot < std::size(AttributeNames); ++slot)
    gl.BindAttribLocation(program_, slot, AttributeNames[slot]);
  gl.LinkProgram(program_);
  gl.DeleteShader(vertex);
  gl.DeleteShader(fragment);
  GLint linked = 0;
  gl.GetProgramiv(program_, GL_LINK_STATUS, &linked);
  if (!linked) {
    std::string words(4096, '\0');
    GLsizei length = 0;
    gl.GetProgramInfoLog(program_, static_cast<GLsizei>(words.size()), &length, words.data());
    words.resize(static_cast<std::size_t>(length));
    gl.DeleteProgram(program_);
    throw std::runtime_error("Shader " + name_ + ": " + words);
  }
  // Set last: if a new compiling throws, the number stays old and the next Use tries again.
  deviceNumber_ = Display::Current()->DeviceNumber();
}

void Program::Use() {
  if (deviceNumber_ != Display::Current()->DeviceNumber()) Compile();
  device.UseProgram(program_);
}

std::int32_t Program::Location(const char* uniform) {
  Use();
  return gl.GetUniformLocation(program_, uniform);
}

void Program::BindBlock(const char* block, std::uint32_t bindingPoint) {
  const GLuint index = gl.GetUniformBlockIndex(program_, block);
  if (index != GL_INVALID_INDEX) gl.UniformBlockBinding(program_, index, bindingPoint);
}

bool Program::IsFresh() {
  Use();
  // With devices 1, 1 and 2 at successive calls this gives true, false, true, since seenDevice_
  // starts at 0.
  return std::exchange(seenDevice_, deviceNumber_) != deviceNumber_;
}

}  // namespace engine
