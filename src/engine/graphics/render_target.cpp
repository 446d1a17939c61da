/*
 * Makes textures that can be drawn into, with a depth buffer and several samples if asked for.
 * With one sample, drawing goes straight into the texture; with more it goes to renderbuffers, and
 * Resolve blits their colours into the texture. The constructor binds framebuffers past the device
 * and then has it bind its own target again. The GL objects are deleted only if StillValid says
 * so, but the device is told to forget the target either way.
 */
#include "engine/graphics/render_target.h"

#include <algorithm>
#include <stdexcept>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/texture_upload.h"

namespace engine {

namespace {

std::size_t liveTargets = 0;

}  // namespace

std::unique_ptr<RenderTarget> RenderTarget::Make(int width, int height,
                                                 const TargetSettings& settings) {
  const int greatest = Display::Current()->Abilities().GreatestTexture;
  if (width <= 0 || height <= 0 || width > greatest || height > greatest)
    throw std::invalid_argument("Bad size of a render target: " + std::to_string(width) + " x " +
                                std::to_string(height));
  const bool hdr = settings.Hdr && Display::Current()->Abilities().HdrTargets;
  GLuint texture = 0;
  gl.GenTextures(1, &texture);
  device.EditTexture(texture);
  // Null pixels reserve the storage without filling it. The format has to be the one the
  // constructor picks for its renderbuffer, as GL ES resolves samples only between equal formats.
  gl.TexImage2D(GL_TEXTURE_2D, 0, hdr ? GL_R11F_G11F_B10F : GL_RGBA8, width, height, 0,
                hdr ? GL_RGB : GL_RGBA, hdr ? GL_FLOAT : GL_UNSIGNED_BYTE, nullptr);
  SetTextureSampling({.Filter = settings.Filter, .Wrap = settings.Wrap});
  return std::unique_ptr<RenderTarget>(new RenderTarget(width, height, settings, texture));
}

// Asking for 8 samples where the device has 4 gives 4, and asking for 0 gives 1.
RenderTarget::RenderTarget(int width, int height, const TargetSettings& settings,
                           std::uint32_t texture)
    : Texture(width, height,
              {.Filter = settings.Filter, .Wrap = settings.Wrap, .Name = settings.Name}, texture),
      samples_(std::clamp(settings.Samples, 1, Display::Current()->Abilities().GreatestSamples)),
      depthBits_(settings.DepthBits),
      hdr_(settings.Hdr && Display::Current()->Abilities().HdrTargets) {
  const GLenum colorFormat = hdr_ ? GL_R11F_G11F_B10F : GL_RGBA8;
  gl.GenFramebuffers(1, &framebuffer_);
  gl.BindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  if (samples_ > 1) {
    gl.GenFramebuffers(1, &sampledFramebuffer_);
    gl.BindFramebuffer(GL_FRAMEBUFFER, sampledFramebuffer_);
    gl.GenRenderbuffers(1, &color_);
    gl.BindRenderbuffer(GL_RENDERBUFFER, color_);
    gl.RenderbufferStorageMultisample(GL_RENDERBUFFER, samples_, colorFormat, width, height);
    gl.FramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color_);
  }
  // The framebuffer bound last gets the depth: the sampled one if there is one, whose samples the
  // depth must match. Up to 16 bits give 16, more give 24.
  if (depthBits_ > 0) {
    gl.GenRenderbuffers(1, &depth_);
    gl.BindRenderbuffer(GL_RENDERBUFFER, depth_);
    gl.RenderbufferStorageMultisample(GL_RENDERBUFFER, samples_ > 1 ? samples_ : 0,
                                      depthBits_ > 16 ? GL_DEPTH_COMPONENT24 : GL_DEPTH_COMPONENT16,
                                      width, height);
    gl.FramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
  }
  const bool complete = gl.CheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
  device.BindTarget(device.Target());
  // Counted only on success, because a constructor that throws is not followed by its destructor,
  // which counts down.
  if (complete) ++liveTargets;
  if (!complete) throw std::runtime_error("The device refuses a render target");
}

std::size_t RenderTarget::LiveTargets() {
  return liveTargets;
}

RenderTarget::~RenderTarget() {
  --liveTargets;
  if (StillValid()) {
    // Numbers that stayed 0, as the sampled ones do with one sample, are ignored by GL.
    gl.DeleteFramebuffers(1, &framebuffer_);
    gl.DeleteFramebuffers(1, &sampledFramebuffer_);
    gl.DeleteRenderbuffers(1, &color_);
    gl.DeleteRenderbuffers(1, &depth_);
  }
  device.ForgetTarget(*this);
}

void RenderTarget::Bind() {
  device.BindTarget(this);
}

void RenderTarget::Resolve() {
  if (samples_ <= 1) return;
  // A scissor would cut the blit too and leave the rest of the texture old.
  device.ScissorOff();
  gl.BindFramebuffer(GL_READ_FRAMEBUFFER, sampledFramebuffer_);
  gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer_);
  gl.BlitFramebuffer(0, 0, Width(), Height(), 0, 0, Width(), Height(), GL_COLOR_BUFFER_BIT,
                     GL_NEAREST);
}

Picture RenderTarget::Read() {
  return Read({0, 0, float(Width()), float(Height())});
}

Picture RenderTarget::Read(const Rect& area) {
  TargetScope scope(this);
  return device.Read(area);
}

}  // namespace engine
