#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/event.h"
#include "engine/core/geometry.h"

struct SDL_Window;

namespace engine {

struct Picture;
class RenderTarget;

struct DisplaySettings {
  std::string Title = "Tornvale";
  int width = 1280, height = 720;
  bool Window = true;  // without one the screen is a render target of our own
  bool Blind = false;  // there is no driver either, and drawing does nothing
};

// What the graphics device can do.
struct DeviceAbilities {
  std::string Name;
  bool Software = false;       // the processor draws: dear filters are left out
  bool BlockTextures = false;  // DXT1 to DXT5 as they are
  bool Anisotropy = false;
  bool HdrTargets = false;
  int GreatestTexture = 2048;
  int GreatestSamples = 1;
  std::size_t BlockAlignment = 256;  // bytes between the blocks of values that shaders read
};

// The screen and the graphics device behind it. One at a time a process; the engine owns it, and
// everything of this folder needs it alive. Main thread only.
class Display {
 public:
  explicit Display(const DisplaySettings& settings = {});
  ~Display();
  Display(const Display&) = delete;
  Display& operator=(const Display&) = delete;

  int Width() const { return width_; }  // pixels
  int Height() const { return height_; }
  bool HasWindow() const { return target_ == nullptr; }
  bool IsBlind() const { return blind_; }
  SDL_Window* Window() const { return window_; }
  bool IsSeen() const;  // false: its window is minimised
  // Until the system says something to the window, at most so many seconds.
  void WaitForEvent(double longest) const;
  void Resize(int width, int height);
  // The window has changed by itself: the frame loop passes it on.
  void TakeWindowSize();

  // The screen as a target, when there is no window.
  RenderTarget* OwnTarget() const { return target_.get(); }
  // All drawing goes to the screen from here on.
  void Bind();
  void Clear(Color color);
  // The picture as drawn so far; `area` counts from the lower left corner. Rows from the bottom.
  Picture Read();
  Picture Read(const Rect& area);
  // Draws what is still missing from the picture, and is forgotten then.
  std::function<void()> BeforeRead;
  void Present();
  // Refreshes to wait for in `Present`; 0: none.
  void SetSyncCount(int count);

  const DeviceAbilities& Abilities() const { return abilities_; }
  // Counts the devices there have been: what was made on an earlier one is gone.
  std::uint32_t DeviceNumber() const { return deviceNumber_; }
  // False while the app is paused: whoever calls the graphics library then gets an exception.
  // Pictures and meshes can be made all the same, and reach the next device.
  bool HasDevice() const { return deviceNumber_ != NoDevice; }
  void LoseDevice();
  // After a lost device: makes a new one and tells everybody who keeps something on it.
  void RestoreDevice();
  Event<> DeviceRestored;

  static Display* Current();

 private:
  static constexpr std::uint32_t NoDevice = ~0u;  // nothing was ever made on it
  void MakeDevice();
  void WaitForLastFrame();
  void Close();

  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  std::unique_ptr<RenderTarget> target_;
  void* lastFrame_ = nullptr;  // a sign in the driver's queue
  int width_, height_;
  const bool blind_;
  std::uint32_t deviceNumber_ = 0;
  DeviceAbilities abilities_;
};

}  // namespace engine
