/*
 * Holds the OpenGL entry points as a struct of function pointers, so that what stands behind every
 * call can be swapped as a whole at run time. One macro list names the functions; it is expanded
 * here to declare the fields, and again by each function that builds a table. Callers go through
 * the shared `gl`, so a built table has to be assigned to it before the first call.
 */
#pragma once

#include <GLES3/gl3.h>

namespace engine {

// Every function of OpenGL ES 3.0 that this layer calls: `gl.Clear(...)`. The display fills it.
// clang-format off
#define TORNVALE_GL_FUNCTIONS(X)                                                                   \
  X(ActiveTexture) X(AttachShader) X(BindAttribLocation) X(BindBuffer) X(BindBufferBase)           \
  X(BindBufferRange) X(BindFramebuffer) X(BindRenderbuffer) X(BindTexture) X(BindVertexArray)      \
  X(BlendFunc) X(BlendFuncSeparate) X(BlitFramebuffer) X(BufferData) X(BufferSubData)              \
  X(CheckFramebufferStatus) X(Clear) X(ClearColor) X(ClearDepthf) X(ClientWaitSync)                \
  X(ColorMask) X(CompileShader) X(CompressedTexImage2D) X(CreateProgram) X(CreateShader)           \
  X(CullFace) X(DeleteBuffers) X(DeleteFramebuffers) X(DeleteProgram) X(DeleteRenderbuffers)       \
  X(DeleteShader) X(DeleteSync) X(DeleteTextures) X(DeleteVertexArrays) X(DepthFunc)               \
  X(DepthMask) X(Disable) X(DisableVertexAttribArray) X(DrawArrays) X(DrawArraysInstanced)         \
  X(DrawElements) X(DrawElementsInstanced) X(Enable) X(EnableVertexAttribArray) X(FenceSync)       \
  X(Finish) X(Flush) X(FramebufferRenderbuffer) X(FramebufferTexture2D) X(FrontFace)               \
  X(GenBuffers) X(GenFramebuffers) X(GenRenderbuffers) X(GenTextures) X(GenVertexArrays)           \
  X(GenerateMipmap) X(GetError) X(GetFloatv) X(GetIntegerv) X(GetInternalformativ)                 \
  X(GetProgramInfoLog) X(GetProgramiv) X(GetShaderInfoLog) X(GetShaderiv) X(GetString)             \
  X(GetStringi) X(GetUniformBlockIndex) X(GetUniformLocation) X(LinkProgram) X(PixelStorei)        \
  X(ReadPixels) X(RenderbufferStorageMultisample) X(Scissor) X(ShaderSource) X(TexImage2D)         \
  X(TexImage3D) X(TexParameterf) X(TexParameteri) X(TexSubImage2D) X(TexSubImage3D)                \
  X(Uniform1f) X(Uniform1i) X(Uniform2f) X(Uniform4f) X(Uniform4fv) X(UniformBlockBinding)         \
  X(UniformMatrix4fv) X(UseProgram) X(VertexAttrib4f) X(VertexAttribDivisor)                       \
  X(VertexAttribIPointer) X(VertexAttribPointer) X(Viewport)
// clang-format on

struct GlFunctions {
// Takes the pointer type from the declaration in the GLES header: `X(Clear)` becomes
// `decltype(&glClear) Clear = nullptr;`. A name in the list must therefore be declared there.
// `decltype` does not evaluate its operand, so the field alone needs no linked `glClear`.
#define TORNVALE_GL_FIELD(name) decltype(&gl##name) name = nullptr;
  TORNVALE_GL_FUNCTIONS(TORNVALE_GL_FIELD)
#undef TORNVALE_GL_FIELD
};

// Its pointers are null at the start; a call through it before a table is assigned would be a call
// through null.
extern GlFunctions gl;

// `find` is given the full name, such as "glClear", and answers its address or null. Null ends the
// loading with a `std::runtime_error` that names the function.
GlFunctions LoadGlFunctions(void* (*find)(const char* name));
// Does nothing and answers 0: put in place of the real one, it leaves this layer's own time to be
// measured.
GlFunctions EmptyGlFunctions();
// Each throws: there is no device.
GlFunctions MissingGlFunctions();

}  // namespace engine
