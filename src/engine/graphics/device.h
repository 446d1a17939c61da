#pragma once

#include <array>
#include <cstdint>

#include "engine/core/geometry.h"

namespace engine {

class RenderTarget;
struct Picture;

// The numbers that materials use, as in `_SrcBlend` and `_DstBlend`.
enum class Blend : std::uint8_t {
  Zero,
  One,
  DestinationColor,
  SourceColor,
  OneMinusDestinationColor,
  SourceAlpha,
  OneMinusSourceColor,
  DestinationAlpha,
  OneMinusDestinationAlpha,
  SourceAlphaSaturate,
  OneMinusSourceAlpha,
};
enum class Cull : std::uint8_t { Off, Front, Back };
enum class DepthTest : std::uint8_t { LessOrEqual, Always };

struct DrawState {
  Blend Source = Blend::One, Destination = Blend::Zero;  // these two: no blending
  engine::Cull Cull = Cull::Back;
  engine::DepthTest DepthTest = DepthTest::LessOrEqual;
  bool DepthWrite = true;
  friend bool operator==(const DrawState&, const DrawState&) = default;
};

// For the interface and other flat drawing.
inline constexpr DrawState FlatDrawing{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                                       DepthTest::Always, false};

struct GraphicsCounters {
  std::int64_t Batches = 0;  // changes of material
  std::int64_t DrawCalls = 0;
  std::int64_t ProgramChanges = 0;
  std::int64_t Triangles = 0;
  std::int64_t SkinnedMeshes = 0;
  std::int64_t CameraRenders = 0;
  std::int64_t TextureUploads = 0;
};

// What the graphics device is set to. Everybody of this layer changes it through here, so that
// calls which change nothing are left out. Main thread only.
class Device {
 public:
  void Apply(const DrawState& state);
  void UseProgram(std::uint32_t program);
  void BindTexture(int unit, std::uint32_t texture, bool isArray = false);
  // For calls that change the texture itself.
  void EditTexture(std::uint32_t texture, bool isArray = false);
  void BindVertices(std::uint32_t vertexArray);
  // None: the screen. A target with several samples is folded into one when another one follows.
  void BindTarget(RenderTarget* target);
  RenderTarget* Target() const { return target_; }
  int TargetWidth() const;
  int TargetHeight() const;
  void Clear(Color color, bool depthToo = true);
  // From the target as drawn so far; `area` counts from its lower left corner. Rows from the
  // bottom.
  Picture Read(const Rect& area);
  // What the window shows so far, into a target of its size without samples.
  void CopyWindow(RenderTarget& to);
  // Draws only inside; from the lower left corner of the target.
  void Scissor(int x, int y, int width, int height);
  void ScissorOff();
  // Mirrored cameras see every face turned over.
  void InvertCulling(bool invert);

  void DrawIndexed(int count, std::uint32_t indexType, std::size_t byteOffset, int instances = 1);

  void ForgetTexture(std::uint32_t texture);
  void ForgetVertices(std::uint32_t vertexArray);
  void ForgetTarget(const RenderTarget& target);
  // After a new device, or after foreign code has called the graphics library by itself.
  void ForgetAll();

  // Grows for ever: who wants a share subtracts. By name, and for whole frames: core/counters.h.
  GraphicsCounters Counters;

 private:
  struct Unit {
    std::uint32_t Texture = 0;
    bool IsArray = false;
  };
  DrawState state_;
  bool known_ = false;
  bool inverted_ = false;
  bool scissor_ = false;
  std::uint32_t program_ = 0;
  std::uint32_t vertices_ = 0;
  std::array<Unit, 16> units_{};
  int activeUnit_ = 0;
  RenderTarget* target_ = nullptr;
};

extern Device device;

// Drawing goes to another target until this is destroyed; then the old one is back.
class TargetScope {
 public:
  explicit TargetScope(RenderTarget* target) : old_(device.Target()) { device.BindTarget(target); }
  ~TargetScope() { device.BindTarget(old_); }
  TargetScope(const TargetScope&) = delete;
  TargetScope& operator=(const TargetScope&) = delete;

 private:
  RenderTarget* old_;
};

}  // namespace engine
