/*
 * Sets up the single display of the program with its OpenGL ES context and hands finished frames
 * to the window. There are three ways: a window, an offscreen context that draws into a target of
 * its own, and a blind one without SDL video or a real device. A device is made by loading the
 * functions, asking what it can do, giving it a number and resetting the shared `device`; the
 * screen is bound after that. A lost device leaves the display in place until `RestoreDevice` goes
 * through the same steps and tells its listeners.
 */
#include "engine/graphics/display.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_target.h"

namespace engine {
namespace {

Display* current = nullptr;
std::uint32_t devicesSoFar = 0;

[[noreturn]] void Fail(const char* what) {
  throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

DeviceAbilities Ask() {
  DeviceAbilities abilities;
  const auto text = [](GLenum what) {
    const auto* answer = reinterpret_cast<const char*>(gl.GetString(what));
    return std::string(answer ? answer : "");
  };
  abilities.Name = text(GL_RENDERER);
  for (const char* word : {"llvmpipe", "softpipe", "SwiftShader", "swrast"})
    if (abilities.Name.find(word) != std::string::npos) abilities.Software = true;
  GLint count = 0;
  gl.GetIntegerv(GL_NUM_EXTENSIONS, &count);
  for (GLint i = 0; i < count; ++i) {
    const auto* name =
        reinterpret_cast<const char*>(gl.GetStringi(GL_EXTENSIONS, static_cast<GLuint>(i)));
    if (!name) continue;
    const std::string_view extension = name;
    abilities.BlockTextures |= extension == "GL_EXT_texture_compression_s3tc";
    abilities.HdrTargets |= extension == "GL_EXT_color_buffer_float";
    abilities.Anisotropy |= extension == "GL_EXT_texture_filter_anisotropic";
  }
  gl.GetIntegerv(GL_MAX_TEXTURE_SIZE, &abilities.GreatestTexture);
  gl.GetIntegerv(GL_MAX_SAMPLES, &abilities.GreatestSamples);
  GLint alignment = 0;
  gl.GetIntegerv(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, &alignment);
  // At least 16 bytes, also when the device names less or nothing.
  abilities.BlockAlignment = static_cast<std::size_t>(std::max(alignment, 16));
  return abilities;
}

}  // namespace

Display* Display::Current() {
  return current;
}

Display::Display(const DisplaySettings& settings)
    : width_(settings.width), height_(settings.height), blind_(settings.Blind) {
  if (current) throw std::logic_error("There is a display already");
  if (blind_) {
    current = this;
    MakeDevice();
    target_ = RenderTarget::Make(width_, height_, {.Name = "Screen"});
    Bind();
    return;
  }
  // SDL picks its driver while starting, so the hint has to come first.
  if (!settings.Window) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("No video");
  const char* driver = SDL_GetCurrentVideoDriver();
  // Asked of SDL, since the driver in use can be offscreen even when a window was wanted.
  const bool offscreen = driver && std::strcmp(driver, "offscreen") == 0;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, offscreen ? 0 : 24);
  // None larger than the screen, where its edges couldn't be reached.
  SDL_Rect room{};
  if (!offscreen && SDL_GetDisplayUsableBounds(0, &room) == 0 && room.w > 0 && room.h > 0) {
    width_ = std::min(width_, room.w);
    height_ = std::min(height_, room.h);
  }
  const std::uint32_t flags =
      SDL_WINDOW_OPENGL | (offscreen ? 0u : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  // Offscreen the 16 x 16 window only carries the context; the picture goes into `target_`, which
  // has the real size.
  window_ = SDL_CreateWindow(settings.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             offscreen ? 16 : width_, offscreen ? 16 : height_, flags);
  if (!window_) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    Fail("No window");
  }
  // Needed before `Bind`, which ends in `Device`, where `Display::Current()` is asked for the
  // target and its size.
  current = this;
  try {
    MakeDevice();
    if (offscreen) {
      target_ = RenderTarget::Make(width_, height_, {.Name = "Screen"});
    } else {
      // In pixels, which can be more than the window's own units: at a scale of 2, 1280 gives
      // 2560.
      SDL_GL_GetDrawableSize(window_, &width_, &height_);
    }
    Bind();
  } catch (...) {
    // No destructor runs for an object whose constructor throws.
    Close();
    throw;
  }
}

void Display::MakeDevice() {
  if (!blind_) {
    context_ = SDL_GL_CreateContext(window_);
    if (!context_) Fail("No OpenGL ES 3");
  }
  gl = blind_ ? EmptyGlFunctions() : LoadGlFunctions(SDL_GL_GetProcAddress);
  // Nobody sees the pictures, so they needn't be decoded.
  abilities_ =
      blind_ ? DeviceAbilities{.Name = "none", .BlockTextures = true, .GreatestTexture = 1 << 14}
             : Ask();
  deviceNumber_ = ++devicesSoFar;
  device.ForgetAll();
  if (!blind_) SetSyncCount(0);
}

Display::~Display() {
  Close();
}

void Display::Close() {
  target_.reset();
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
  if (!blind_) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  current = nullptr;
}

void Display::Resize(int width, int height) {
  if (width <= 0 || height <= 0 || (width == width_ && height == height_)) return;
  if (HasWindow()) {
    SDL_SetWindowSize(window_, width, height);
    TakeWindowSize();
    return;
  }
  width_ = width;
  height_ = height;
  if (!HasDevice()) return;  // it comes with the next one
  target_ = RenderTarget::Make(width, height, {.Name = "Screen"});
  Bind();
}

void Display::TakeWindowSize() {
  if (!HasWindow()) return;
  SDL_GL_GetDrawableSize(window_, &width_, &height_);
  if (HasDevice()) Bind();
}

bool Display::IsSeen() const {
  return !HasWindow() || (SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED) == 0;
}

void Display::WaitForEvent(double longest) const {
  // Rounded up, as half a millisecond would otherwise become 0 and the wait end at once. Without a
  // place for the event, SDL leaves it in the queue.
  SDL_WaitEventTimeout(nullptr, static_cast<int>(std::ceil(longest * 1000)));
}

void Display::Bind() {
  device.BindTarget(nullptr);
}

void Display::Clear(Color color) {
  Bind();
  device.Clear(color);
}

Picture Display::Read() {
  return Read({0, 0, float(width_), float(height_)});
}

Picture Display::Read(const Rect& area) {
  // Emptied before the call, so that it runs once and may itself read without starting over.
  if (const auto draw = std::exchange(BeforeRead, nullptr)) draw();
  Bind();
  return device.Read(area);
}

void Display::Present() {
  if (HasWindow())
    SDL_GL_SwapWindow(window_);
  else
    WaitForLastFrame();
  Bind();
}

// Without a window nothing else holds frames back, and a driver would queue dozens of them.
void Display::WaitForLastFrame() {
  constexpr GLuint64 Longest = 1'000'000'000;  // nanoseconds
  // Puts a fence behind this frame and takes up the one before to wait for, so a frame can still
  // be drawn while the next is prepared. The first call finds none.
  const auto last = static_cast<GLsync>(
      std::exchange(lastFrame_, gl.FenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0)));
  // Sends the new fence off, since the next call waits for it without flushing.
  gl.Flush();
  if (!last) return;
  gl.ClientWaitSync(last, 0, Longest);
  gl.DeleteSync(last);
}

void Display::SetSyncCount(int count) {
  SDL_GL_SetSwapInterval(count);
}

void Display::LoseDevice() {
  deviceNumber_ = NoDevice;
  gl = MissingGlFunctions();
}

void Display::RestoreDevice() {
  const bool offscreen = !HasWindow();
  target_.reset();
  // Belonged to the old context, so it must not be waited for or deleted in the new one.
  lastFrame_ = nullptr;
  if (context_) SDL_GL_DeleteContext(context_);
  MakeDevice();
  if (offscreen) target_ = RenderTarget::Make(width_, height_, {.Name = "Screen"});
  Bind();
  // Last, so that listeners find the new device ready and the screen already bound.
  DeviceRestored.Raise();
}

}  // namespace engine
