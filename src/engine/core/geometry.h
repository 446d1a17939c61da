#pragma once

#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// On the screen, x to the right; y down where the interface uses it, up where cameras do.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  float Right() const { return x + width; }
  float Bottom() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec2 point) const {
    return point.x >= x && point.x < Right() && point.y >= y && point.y < Bottom();
  }
  Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// Red, green, blue, alpha from 0 to 1, in display values. Packed numbers come in three orders, so
// each has a maker of its own.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static constexpr Color Argb(std::uint32_t packed) {  // 0xAARRGGBB
    return {Byte(packed, 16), Byte(packed, 8), Byte(packed, 0), Byte(packed, 24)};
  }
  static constexpr Color Rgb(std::uint32_t packed) {  // 0xRRGGBB
    return {Byte(packed, 16), Byte(packed, 8), Byte(packed, 0), 1};
  }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  friend constexpr Color operator*(Color x, Color y) {
    return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
  }
  friend constexpr bool operator==(const Color&, const Color&) = default;

 private:
  static constexpr float Byte(std::uint32_t packed, int shift) {
    return static_cast<float>((packed >> shift) & 0xFF) / 255.0f;
  }
};

}  // namespace engine
