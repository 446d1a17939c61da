/*
 * Builds tables of OpenGL ES functions in three ways: with addresses found by name, with stubs
 * that throw, or with stubs that do nothing. Each way walks the same macro list, so a function
 * added there gets an entry in all three. Tables are returned by value, and `gl` changes only when
 * one is assigned to it.
 */
#include "engine/graphics/gl.h"

#include <stdexcept>
#include <string>

namespace engine {

GlFunctions gl;

namespace {

// Deduces the signature from the field, so the untyped address is cast to exactly the type that
// field has.
template <class Result, class... Arguments>
void Fill(Result(GL_APIENTRY*& function)(Arguments...), void* address) {
  function = reinterpret_cast<Result(GL_APIENTRY*)(Arguments...)>(address);
}

template <class Result, class... Arguments>
void FillEmpty(Result(GL_APIENTRY*& function)(Arguments...)) {
  function = [](Arguments...) { return Result(); };
}

template <class Result, class... Arguments>
void FillMissing(Result(GL_APIENTRY*& function)(Arguments...)) {
  // The return type must be written out: the body only throws, so the lambda would otherwise
  // return void and not fit functions that answer something.
  function = [](Arguments...) -> Result {
    throw std::logic_error("The graphics library was called while the app is paused");
  };
}

}  // namespace

GlFunctions LoadGlFunctions(void* (*find)(const char* name)) {
  GlFunctions functions;
// For `Clear` this looks up "glClear" and stores it in `functions.Clear`. The first name not found
// throws, so a returned table has no null entry.
#define TORNVALE_GL_LOAD(name)            \
  Fill(functions.name, find("gl" #name)); \
  if (!functions.name) throw std::runtime_error("The graphics driver lacks gl" #name);
  TORNVALE_GL_FUNCTIONS(TORNVALE_GL_LOAD)
#undef TORNVALE_GL_LOAD
  return functions;
}

GlFunctions MissingGlFunctions() {
  GlFunctions functions;
#define TORNVALE_GL_MISSING(name) FillMissing(functions.name);
  TORNVALE_GL_FUNCTIONS(TORNVALE_GL_MISSING)
#undef TORNVALE_GL_MISSING
  return functions;
}

GlFunctions EmptyGlFunctions() {
  GlFunctions functions;
#define TORNVALE_GL_EMPTY(name) FillEmpty(functions.name);
  TORNVALE_GL_FUNCTIONS(TORNVALE_GL_EMPTY)
#undef TORNVALE_GL_EMPTY
  // Whoever compiles something hears that it went well, so that a whole client can start on this.
  functions.CreateShader = [](GLenum) -> GLuint { return 1; };
  functions.CreateProgram = []() -> GLuint { return 1; };
  functions.GetShaderiv =
      functions.GetProgramiv = [](GLuint, GLenum, GLint* answer) { *answer = GL_TRUE; };
  // Number 0 would be no texture: whoever made it would make it anew each frame.
  functions.GenTextures = [](GLsizei count, GLuint* names) {
    // Kept across calls, so names don't repeat: asking for two gives 1 and 2, asking for one more
    // gives 3.
    static GLuint last = 0;
    for (GLsizei i = 0; i < count; ++i) names[i] = ++last;
  };
  functions.GetUniformLocation = [](GLuint, const GLchar*) -> GLint { return -1; };  // has none
  functions.CheckFramebufferStatus = [](GLenum) -> GLenum { return GL_FRAMEBUFFER_COMPLETE; };
  return functions;
}

}  // namespace engine
