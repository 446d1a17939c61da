/*
 * Draws a list in batches: `Draw` has them arranged, uploads vertices and indices once, then
 * issues an indexed call for each batch. Batches with a material bind that; the others share one
 * program, whose fragment shader tells boxes, letters and pictures apart by the four weights of
 * the vertex.
 */
#include "engine/gui/gui_renderer.h"

#include <cstddef>

#include "engine/graphics/device.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/material_binder.h"
#include "engine/text/text_engine.h"

namespace engine {
namespace {

// Positions and weights arrive as whole numbers in parts of a pixel. `uScreen` takes positions
// straight to clip space, while dividing by `uParts` gives box sizes in pixels: with 4 parts, a
// weight of 50 means 12.5 pixels. `vBox` is flat as it describes the whole quad.
constexpr const char* Vertex = R"(
uniform vec4 uScreen;
uniform float uParts;
in vec2 aPosition;
in vec2 aUv;
in vec4 aColor;
in vec4 aWeights;
out vec2 vUv;
out vec4 vColor;
flat out vec4 vBox;

void main() {
  vUv = aUv;
  vColor = aColor;
  vBox = aWeights / uParts;
  gl_Position = vec4(aPosition * uScreen.xy + uScreen.zw, 0.0, 1.0);
}
)";

// Of a box, vUv is the way from its middle, and vBox half its size, its radius and the width of its
// line, all in pixels. Pages of letters have no mipmaps.
constexpr const char* Fragment = R"(
uniform sampler2D uSheet;
uniform sampler2D uLetters;
in vec2 vUv;
in vec4 vColor;
flat in vec4 vBox;
out vec4 oColor;

void main() {
  vec4 color = texture(uSheet, vUv);
  if (vBox.x > 0.0) {
    vec2 corner = abs(vUv) - vBox.xy + vBox.z;
    float outside = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - vBox.z;
    float cover = clamp(0.5 - outside, 0.0, 1.0);
    if (vBox.w > 0.0) cover *= clamp(0.5 + outside + vBox.w, 0.0, 1.0);
    color = vec4(1.0, 1.0, 1.0, cover);
  } else {
    if (vBox.w > 0.0) color = textureLod(uLetters, vUv, 0.0);
    if (vBox.z > 0.0) color.rgb = vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11)) * 0.7);
  }
  oColor = color * vColor;
}
)";

void Carry(Attribute attribute, int size, GLenum type, bool normalized, std::size_t offset) {
  const auto slot = static_cast<GLuint>(attribute);
  gl.EnableVertexAttribArray(slot);
  // The attribute remembers the array buffer bound at this moment, and the offset counts from that
  // buffer's start.
  gl.VertexAttribPointer(slot, size, type, normalized, sizeof(GuiVertex),
                         reinterpret_cast<const void*>(offset));
}

}  // namespace

GuiRenderer::GuiRenderer()
    : program_("Interface", Vertex, Fragment),
      vertices_(GL_ARRAY_BUFFER),
      indices_(GL_ELEMENT_ARRAY_BUFFER) {}

GuiRenderer::~GuiRenderer() {
  device.ForgetVertices(vertexArray_);
}

void GuiRenderer::Prepare(const GuiDrawList& list) {
  if (program_.IsFresh()) {
    screenAt_ = program_.Location("uScreen");
    partsAt_ = program_.Location("uParts");
    // These units have to match the `BindTexture` calls in `Draw`: 0 for pictures, 1 for letters.
    gl.Uniform1i(program_.Location("uSheet"), 0);
    gl.Uniform1i(program_.Location("uLetters"), 1);
    gl.GenVertexArrays(1, &vertexArray_);
  }
  device.BindVertices(vertexArray_);
  vertices_.Fill(list.Vertices(), sizeof(GuiVertex) * 4 * list.Quads());
  Carry(Attribute::Position, 2, GL_UNSIGNED_SHORT, false, offsetof(GuiVertex, Place));
  Carry(Attribute::Uv, 2, GL_FLOAT, false, offsetof(GuiVertex, u));
  // Only the colour is normalized, from bytes to 0 to 1; the shorts keep their values for the
  // shader to scale.
  Carry(Attribute::Color, 4, GL_UNSIGNED_BYTE, true, offsetof(GuiVertex, Color));
  Carry(Attribute::Weights, 4, GL_UNSIGNED_SHORT, false, offsetof(GuiVertex, Box));
}

void GuiRenderer::Draw(GuiDrawList& list, TextEngine& texts, Vec2 screen) {
  if (list.Quads() == 0) return;
  const auto batches = batches_.Arrange(list);
  Prepare(list);
  // The index buffer's binding belongs to the vertex array in force, so this follows `Prepare`,
  // which binds it.
  indices_.Fill(batches_.Indices().data(), batches_.Indices().size() * sizeof(std::uint32_t));
  const Vec2 parts = screen * list.PartsOfPixel();
  bool ready = false;
  for (const GuiBatches::Batch& batch : batches) {
    const Handle<Texture> sheet = batch.Pictures ? batch.Pictures->Texture : nullptr;
    if (batch.Pictures && batch.Pictures->Material) {
      MaterialBinder::BindFlat(*batch.Pictures->Material, sheet, parts);
      // The material has replaced program and state, so the next batch without one sets them up
      // again.
      ready = false;
    } else {
      if (!ready) {
        device.Apply(FlatDrawing);
        program_.Use();
        // Maps the upper left corner to (-1, 1) and turns y over. At 800 pixels and 4 parts,
        // `parts.x` is 3200, and position 1600 lands at 1600 * 2 / 3200 - 1 = 0, the middle.
        gl.Uniform4f(screenAt_, 2 / parts.x, -2 / parts.y, -1, 1);
        gl.Uniform1f(partsAt_, list.PartsOfPixel());
        ready = true;
      }
      // Fetching a page may bind it for new letters, so it comes first.
      if (batch.Letters) device.BindTexture(1, texts.Page(batch.Letters->Page)->DeviceName());
      // The shader samples this unit for boxes too, so a batch without a picture gets the white
      // texture.
      device.BindTexture(0, (sheet ? *sheet : WhiteTexture()).DeviceName());
      ++device.Counters.Batches;
    }
    device.BindVertices(vertexArray_);
    device.DrawIndexed(static_cast<int>(batch.Indices), GL_UNSIGNED_INT,
                       batch.FirstIndex * sizeof(std::uint32_t));
  }
}

}  // namespace engine
