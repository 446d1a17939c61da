/*
 * Draws textured rectangles at once, outside any batch. Every path ends in `DrawQuad`, which binds
 * the material for the size of the current target and then sends four fresh corners through one
 * shared `Quad`. The copying functions switch the target first, then cover all of it, and their
 * scope puts the earlier target back.
 */
#include "engine/graphics/target_painter.h"

#include <algorithm>
#include <cstddef>
#include <memory>

#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/material_binder.h"
#include "engine/graphics/program.h"
#include "engine/graphics/stream_buffer.h"

namespace engine {
namespace {

// Its layout is what the vertex array reads: the offsets and the stride in `Prepare` come from it.
struct Corner {
  float x, y, u, v;
  engine::Color Color;
};

// Two triangles whose corners are new with each drawing.
class Quad {
 public:
  void Draw(const Rect& at, const Rect& uv, Color color) {
    // The order is that of a triangle strip: lower left, lower right, upper left, upper right.
    // Places count downward but texture coordinates upward, so `Bottom()` goes with `uv.y` and the
    // upper edge with `uv.y + uv.height`.
    const Corner corners[] = {{at.x, at.Bottom(), uv.x, uv.y, color},
                              {at.Right(), at.Bottom(), uv.x + uv.width, uv.y, color},
                              {at.x, at.y, uv.x, uv.y + uv.height, color},
                              {at.Right(), at.y, uv.x + uv.width, uv.y + uv.height, color}};
    Prepare();
    buffer_.Fill(corners, sizeof corners);
    gl.DrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ++device.Counters.DrawCalls;
    device.Counters.Triangles += 2;
  }

 private:
  void Prepare() {
    const std::uint32_t now = Display::Current()->DeviceNumber();
    const bool fresh = deviceNumber_ != now;
    deviceNumber_ = now;
    if (fresh) gl.GenVertexArrays(1, &vertices_);
    device.BindVertices(vertices_);
    // The vertex array remembers its attributes and the buffer they read from. Refilling keeps the
    // buffer's name, so this set-up is needed once for each device.
    if (!fresh) return;
    buffer_.Bind();
    const auto carry = [](Attribute attribute, int numbers, std::size_t offset) {
      const auto slot = static_cast<GLuint>(attribute);
      gl.EnableVertexAttribArray(slot);
      gl.VertexAttribPointer(slot, numbers, GL_FLOAT, GL_FALSE, sizeof(Corner),
                             reinterpret_cast<const void*>(offset));
    };
    carry(Attribute::Position, 2, 0);
    carry(Attribute::Uv, 2, offsetof(Corner, u));
    carry(Attribute::Color, 4, offsetof(Corner, Color));
  }

  StreamBuffer buffer_{GL_ARRAY_BUFFER};
  std::uint32_t vertices_ = 0;
  std::uint32_t deviceNumber_ = 0;
};

void DrawQuad(const Material& material, const Handle<Texture>& picture, const Rect& at,
              const Rect& uv, Color color) {
  static Quad quad;
  // When the material can't be bound, nothing is drawn and the counters stay as they are.
  if (MaterialBinder::BindFlat(material, picture,
                               Vec2(device.TargetWidth(), device.TargetHeight())))
    quad.Draw(at, uv, color);
}

Rect WholeTarget() {
  return {0, 0, static_cast<float>(device.TargetWidth()),
          static_cast<float>(device.TargetHeight())};
}

}  // namespace

void TargetPainter::Draw(const Handle<Texture>& picture, Rect at, Rect uv, Color color) {
  static const auto material = Material::Make("Tornvale/Sprite", "Painter");
  Draw(*material, picture, at, uv, color);
}

void TargetPainter::Draw(const Material& material, const Handle<Texture>& picture, Rect at, Rect uv,
                         Color color) {
  DrawQuad(material, picture, at, uv, color);
}

void CopyPicture(const Handle<Texture>& from, RenderTarget* target, const Material* through) {
  static const auto plain = Material::Make("Hidden/Tornvale/Copy", "Copy");
  // Has to come before `WholeTarget()` and the binding, as both ask the device for the size of the
  // target now in use.
  const TargetScope scope(target);
  DrawQuad(through ? *through : *plain, from, WholeTarget(), {0, 0, 1, 1}, {});
}

void CopyScaledDown(const Handle<Texture>& from, RenderTarget* target, int by) {
  static const auto material = Material::Make("Hidden/Tornvale/ScaledDown", "Scaled down");
  // Other factors are pulled to the nearest allowed one: 1 becomes 2, and 8 becomes 3.
  material->Set("_By", static_cast<float>(std::clamp(by, 2, 3)));
  const TargetScope scope(target);
  DrawQuad(*material, from, WholeTarget(), {0, 0, 1, 1}, {});
}

}  // namespace engine
