/*
 * Readies the device for drawing with a material: picks the shader variant, binds textures,
 * uploads values and applies the draw state. `Start` does what both ways share; `Bind` then adapts
 * the state for fading, while `BindFlat` sets up drawing in the target's own units without depth.
 * Both answer false when the shader gives no variant, and then the draw state has not been
 * applied. Values already in a variant are recognised by the material's stamp and not sent again.
 */
#include "engine/graphics/material_binder.h"

#include "engine/graphics/device_picture.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/material.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/renderer_values.h"
#include "engine/graphics/shaders/common.h"
#include "engine/graphics/stream_buffer.h"
#include "engine/graphics/texture_array.h"

namespace engine {
namespace {

const Texture& PlainTexture(std::unique_ptr<Texture>& texture, std::uint8_t grey) {
  // Also made anew once it is no longer valid, so callers should ask each time and not keep the
  // reference.
  if (!texture || !texture->StillValid())
    texture = Texture::FromPicture({.width = 1, .height = 1, .Rgba = {grey, grey, grey, 255}});
  return *texture;
}

const Texture& Unset(ShaderValueKind kind) {
  if (kind == ShaderValueKind::BlackTexture) return BlackTexture();
  // A sampler for texture arrays cannot read a plain 2D texture, so that kind needs a white array
  // of its own, one pixel with one layer.
  if (kind != ShaderValueKind::TextureArray) return WhiteTexture();
  static std::unique_ptr<TextureArray> array;
  if (!array || !array->StillValid()) {
    array = TextureArray::Make(1, 1, 1);
    const Picture white{.width = 1, .height = 1, .Rgba = {255, 255, 255, 255}};
    array->Fill(0, DevicePicture::Of(white, false));
  }
  return *array;
}

const Texture* TextureIn(const RendererValues& values, std::string_view name,
                         const Texture* otherwise) {
  for (const RendererValues::Value& value : values.Others())
    if (value.Texture && value.Name == name) return value.Texture.Get();
  return otherwise;
}

// Flat drawing has no camera, but its shaders may read the global values.
void BindFlatScene() {
  static StreamBuffer buffer(GL_UNIFORM_BUFFER);
  SceneBlock block;
  std::ranges::copy(globals.Slots(), block.Globals);
  buffer.Fill(&block, sizeof block);
  gl.BindBufferBase(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Scene),
                    buffer.DeviceName());
}

}  // namespace

const Texture& WhiteTexture() {
  static std::unique_ptr<Texture> texture;
  return PlainTexture(texture, 255);
}

const Texture& BlackTexture() {
  static std::unique_ptr<Texture> texture;
  return PlainTexture(texture, 0);
}

void MaterialBinder::UploadOver(const Material& material, const RendererValues& values,
                                int valuesAt) {
  static std::vector<Vec4> slots;
  // Works on a copy, so the values of one renderer do not stay in a material that others share.
  // The vector is static to keep its memory between calls.
  slots = material.slots_;
  for (const RendererValues::Value& value : values.Others()) {
    const Shader::Place place = material.OwnShader().PlaceOf(value.Name);
    if (place.Value && !place.Value->IsTexture())
      slots[static_cast<std::size_t>(place.Index)] = value.Vector;
  }
  gl.Uniform4fv(valuesAt, static_cast<GLsizei>(slots.size()), &slots[0].x);
}

Shader::Variant* MaterialBinder::Start(const Material& material, Shader::Vertices vertices,
                                       const Texture* mainTexture, const RendererValues* values) {
  const Shader& shader = material.OwnShader();
  Shader::Variant* used =
      shader.Use(vertices, material.switches_, material.state_.Destination == Blend::One);
  if (!used) return nullptr;
  Shader::Variant& variant = *used;
  // Making one of these binds it, so they are there before anything else is bound.
  for (auto kind :
       {ShaderValueKind::Texture, ShaderValueKind::BlackTexture, ShaderValueKind::TextureArray})
    Unset(kind);
  for (const Shader::Place& place : shader.Places()) {
    if (!place.Value->IsTexture()) continue;
    // The first that exists wins: the renderer's texture, the material's, `mainTexture` for
    // `_MainTex` alone, then the global one for names that begin with `_Ex`. If none is found, or
    // the one found is no longer valid, the plain texture of that kind is bound, so a sampler
    // never keeps what an earlier draw left there.
    const Texture* texture = material.textures_[static_cast<std::size_t>(place.Index)].Get();
    if (values) texture = TextureIn(*values, place.Value->Name, texture);
    if (!texture && place.Value->Name == "_MainTex") texture = mainTexture;
    if (!texture && place.Value->Name.starts_with("_Ex"))
      texture = globals.TextureOf(place.Value->Name).Get();
    if (!texture || !texture->StillValid()) texture = &Unset(place.Value->Kind);
    device.BindTexture(place.Index, texture->DeviceName(),
                       place.Value->Kind == ShaderValueKind::TextureArray);
  }
  if (values && variant.ValuesAt >= 0) {
    UploadOver(material, *values, variant.ValuesAt);
    // The variant now holds values that are no material's own. No stamp is 0, so the next draw
    // without renderer values uploads again.
    variant.Stamp = 0;
  } else if (variant.ValuesAt >= 0 && variant.Stamp != material.stamp_) {
    gl.Uniform4fv(variant.ValuesAt, static_cast<GLsizei>(material.slots_.size()),
                  &material.slots_[0].x);
    // Uniforms stay in their program between draws, so the same material can skip the upload until
    // one of its values changes.
    variant.Stamp = material.stamp_;
  }
  ++device.Counters.Batches;
  return used;
}

bool MaterialBinder::Bind(const Material& material, Shader::Vertices vertices,
                          const RendererValues* values, Fading faded) {
  if (!Start(material, vertices, nullptr, values)) return false;
  // A copy, so fading does not alter the material itself.
  DrawState state = material.state_;
  if (faded == Fading::Depth) {
    // Zero times the new color plus one times the old leaves the picture as it was, so at most
    // depth is written.
    state.Source = Blend::Zero;
    state.Destination = Blend::One;
  } else if (faded == Fading::Color && state.Source == Blend::One &&
             state.Destination == Blend::Zero) {
    // Only a material that would replace the color is changed; one that blends already keeps its
    // own factors. At an alpha of 0.25 the result is a quarter new and three quarters old.
    state.Source = Blend::SourceAlpha;
    state.Destination = Blend::OneMinusSourceAlpha;
  }
  device.Apply(state);
  return true;
}

bool MaterialBinder::BindFlat(const Material& material, const Handle<Texture>& mainTexture,
                              Vec2 targetSize) {
  const Shader::Variant* variant =
      Start(material, Shader::Vertices::Flat, mainTexture.Get(), nullptr);
  if (!variant) return false;
  BindFlatScene();
  // Two factors and two offsets from target units to clip space. For 800 by 600, x * 2/800 - 1 and
  // y * -2/600 + 1 take (0, 0) to (-1, 1) and (800, 600) to (1, -1), so y counts downwards from
  // the top.
  gl.Uniform4f(variant->ScreenAt, 2 / targetSize.x, -2 / targetSize.y, -1, 1);
  DrawState state = material.state_;
  // The negative y factor turns triangles around, so culling could drop them. Without depth, what
  // is drawn later simply lies on top.
  state.Cull = Cull::Off;
  state.DepthTest = DepthTest::Always;
  state.DepthWrite = false;
  device.Apply(state);
  return true;
}

}  // namespace engine
