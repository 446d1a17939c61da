/*
 * Keeps a copy of what the graphics library is set to and passes on only what differs. Draw state,
 * program, textures, vertices, winding and the scissor switch are compared with the copy, which is
 * right only as long as changes go through here. Deleted objects must therefore be reported by the
 * `Forget` methods, and `ForgetAll` brings copy and device back to one known start. The target is
 * bound on each call, and leaving it for another resolves it. Reading and copying bind
 * framebuffers for a moment and then put the current target back.
 */
#include "engine/graphics/device.h"

#include <algorithm>

#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/program.h"
#include "engine/graphics/render_target.h"

namespace engine {

Device device;

namespace {

// Indexed by the value of `Blend`, so both must keep the same order.
constexpr GLenum Factors[] = {GL_ZERO,
                              GL_ONE,
                              GL_DST_COLOR,
                              GL_SRC_COLOR,
                              GL_ONE_MINUS_DST_COLOR,
                              GL_SRC_ALPHA,
                              GL_ONE_MINUS_SRC_COLOR,
                              GL_DST_ALPHA,
                              GL_ONE_MINUS_DST_ALPHA,
                              GL_SRC_ALPHA_SATURATE,
                              GL_ONE_MINUS_SRC_ALPHA};

void Switch(GLenum what, bool on) {
  if (on)
    gl.Enable(what);
  else
    gl.Disable(what);
}

}  // namespace

void Device::Apply(const DrawState& state) {
  if (known_ && state == state_) return;
  const bool all = !known_;
  if (all || state.Source != state_.Source || state.Destination != state_.Destination) {
    // With SourceAlpha and OneMinusSourceAlpha, alpha 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75.
    const bool blended = state.Source != Blend::One || state.Destination != Blend::Zero;
    Switch(GL_BLEND, blended);
    // Alpha of the target gathers coverage, so that a picture drawn over nothing can be drawn
    // again.
    if (blended)
      gl.BlendFuncSeparate(Factors[static_cast<int>(state.Source)],
                           Factors[static_cast<int>(state.Destination)], GL_ONE,
                           state.Destination == Blend::One ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
  }
  if (all || state.Cull != state_.Cull) {
    Switch(GL_CULL_FACE, state.Cull != Cull::Off);
    gl.CullFace(state.Cull == Cull::Front ? GL_FRONT : GL_BACK);
  }
  if (all || state.DepthTest != state_.DepthTest || state.DepthWrite != state_.DepthWrite) {
    const bool always = state.DepthTest == DepthTest::Always;
    // OpenGL writes no depth while the test is off, so a state that always passes but writes keeps
    // it on with GL_ALWAYS.
    Switch(GL_DEPTH_TEST, !always || state.DepthWrite);
    gl.DepthFunc(always ? GL_ALWAYS : GL_LEQUAL);
    gl.DepthMask(state.DepthWrite);
  }
  state_ = state;
  known_ = true;
}

void Device::UseProgram(std::uint32_t program) {
  if (program == program_) return;
  gl.UseProgram(program);
  program_ = program;
  ++Counters.ProgramChanges;
}

void Device::BindTexture(int unit, std::uint32_t texture, bool isArray) {
  Unit& bound = units_[static_cast<std::size_t>(unit)];
  if (bound.Texture == texture && bound.IsArray == isArray) return;
  if (unit != activeUnit_) gl.ActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  activeUnit_ = unit;
  gl.BindTexture(isArray ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D, texture);
  bound = {texture, isArray};
}

void Device::EditTexture(std::uint32_t texture, bool isArray) {
  // `BindTexture` returns early when unit 0 already holds the texture, without making that unit
  // active; the edit would then hit whatever another unit has bound.
  if (activeUnit_ != 0) gl.ActiveTexture(GL_TEXTURE0);
  activeUnit_ = 0;
  BindTexture(0, texture, isArray);
}

void Device::BindVertices(std::uint32_t vertexArray) {
  if (vertexArray == vertices_) return;
  gl.BindVertexArray(vertexArray);
  vertices_ = vertexArray;
}

void Device::BindTarget(RenderTarget* target) {
  Display* display = Display::Current();
  if (!target && display) target = display->OwnTarget();
  if (target_ && target_ != target) target_->Resolve();
  target_ = target;
  // Done even for the same target: after a resize of the window this is what renews the viewport.
  gl.BindFramebuffer(GL_FRAMEBUFFER, target ? target->Framebuffer() : 0);
  gl.Viewport(0, 0, TargetWidth(), TargetHeight());
}

int Device::TargetWidth() const {
  return target_ ? target_->Width() : Display::Current()->Width();
}
int Device::TargetHeight() const {
  return target_ ? target_->Height() : Display::Current()->Height();
}

void Device::Clear(Color color, bool depthToo) {
  if (depthToo && !state_.DepthWrite) {
    gl.DepthMask(true);
    state_.DepthWrite = true;
    // The depth test may still be off while the copy now says depth is written, so the next
    // `Apply` has to set everything. Otherwise a state with Always and depth writing could look
    // unchanged and be skipped.
    known_ = false;
  }
  gl.ClearColor(color.r, color.g, color.b, color.a);
  gl.Clear(GL_COLOR_BUFFER_BIT | (depthToo ? GL_DEPTH_BUFFER_BIT : 0u));
}

Picture Device::Read(const Rect& area) {
  const int left = std::clamp(static_cast<int>(area.x), 0, TargetWidth());
  const int bottom = std::clamp(static_cast<int>(area.y), 0, TargetHeight());
  Picture picture;
  // Cut at the edge: 50 wide from x = 100 on a target 120 wide leaves 20.
  picture.width = std::clamp(static_cast<int>(area.width), 0, TargetWidth() - left);
  picture.height = std::clamp(static_cast<int>(area.height), 0, TargetHeight() - bottom);
  picture.Rgba.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
  if (picture.Rgba.empty()) return picture;
  if (target_) {
    // glReadPixels can't read a multisampled framebuffer, hence the folding first.
    target_->Resolve();
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, target_->framebuffer_);
  }
  gl.ReadPixels(left, bottom, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
                picture.Rgba.data());
  if (target_) gl.BindFramebuffer(GL_FRAMEBUFFER, target_->Framebuffer());
  return picture;
}

void Device::CopyWindow(RenderTarget& to) {
  // A scissor would cut the blit as well. It stays off afterwards.
  ScissorOff();
  gl.BindFramebuffer(GL_READ_FRAMEBUFFER, 0);
  gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, to.framebuffer_);
  gl.BlitFramebuffer(0, 0, to.Width(), to.Height(), 0, 0, to.Width(), to.Height(),
                     GL_COLOR_BUFFER_BIT, GL_NEAREST);
  gl.BindFramebuffer(GL_FRAMEBUFFER, target_ ? target_->Framebuffer() : 0);
}

void Device::Scissor(int x, int y, int width, int height) {
  if (!scissor_) gl.Enable(GL_SCISSOR_TEST);
  scissor_ = true;
  gl.Scissor(x, y, width, height);
}

void Device::ScissorOff() {
  if (scissor_) gl.Disable(GL_SCISSOR_TEST);
  scissor_ = false;
}

void Device::InvertCulling(bool invert) {
  if (invert == inverted_) return;
  inverted_ = invert;
  gl.FrontFace(invert ? GL_CCW : GL_CW);
}

void Device::DrawIndexed(int count, std::uint32_t indexType, std::size_t byteOffset,
                         int instances) {
  const void* offset = reinterpret_cast<const void*>(byteOffset);
  if (instances == 1)
    gl.DrawElements(GL_TRIANGLES, count, indexType, offset);
  else
    gl.DrawElementsInstanced(GL_TRIANGLES, count, indexType, offset, instances);
  ++Counters.DrawCalls;
  // 36 indices in 10 instances count as 120 triangles.
  Counters.Triangles += static_cast<std::int64_t>(count) / 3 * instances;
}

void Device::ForgetTexture(std::uint32_t texture) {
  // OpenGL hands out freed names again; with the old entry left, `BindTexture` would take a new
  // texture of the same name for bound.
  for (Unit& unit : units_)
    if (unit.Texture == texture) unit = {};
}

void Device::ForgetVertices(std::uint32_t vertexArray) {
  if (vertices_ == vertexArray) vertices_ = 0;
}

void Device::ForgetTarget(const RenderTarget& target) {
  if (target_ != &target) return;
  // Cleared first, so that `BindTarget` doesn't resolve a target that is going away.
  target_ = nullptr;
  if (const Display* display = Display::Current(); display && display->HasDevice())
    BindTarget(nullptr);
}

void Device::ForgetAll() {
  // No framebuffer is bound here, so a `BindTarget` has to follow, as `Display` does after making
  // a device.
  known_ = false;
  inverted_ = scissor_ = false;
  program_ = vertices_ = 0;
  units_ = {};
  activeUnit_ = 0;
  target_ = nullptr;
  gl.FrontFace(GL_CW);
  gl.Disable(GL_SCISSOR_TEST);
  gl.PixelStorei(GL_PACK_ALIGNMENT, 1);
  gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
  gl.BindVertexArray(0);
  gl.UseProgram(0);
  // What a mesh without colours carries.
  gl.VertexAttrib4f(static_cast<GLuint>(Attribute::Color), 1, 1, 1, 1);
  // Downwards, so that unit 0 is the active one at the end, as `activeUnit_` says.
  for (int unit = 15; unit >= 0; --unit) {
    gl.ActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    gl.BindTexture(GL_TEXTURE_2D, 0);
    gl.BindTexture(GL_TEXTURE_2D_ARRAY, 0);
  }
}

}  // namespace engine
