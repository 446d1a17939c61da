#include "engine/graphics/material_binder.h"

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
  if (!texture || !texture->StillValid())
    texture = Texture::FromPicture({.width = 1, .height = 1, .rgba = {grey, grey, grey, 255}});
  return *texture;
}

const Texture& Unset(ShaderValue::Kind kind) {
  if (kind == ShaderValue::Kind::BlackTexture) return BlackTexture();
  if (kind != ShaderValue::Kind::TextureArray) return WhiteTexture();
  static std::unique_ptr<TextureArray> array;
  if (!array || !array->StillValid()) {
    array = TextureArray::Make(1, 1, 1);
    array->Fill(0, {.width = 1, .height = 1, .rgba = {255, 255, 255, 255}});
  }
  return *array;
}

const Texture* TextureIn(const RendererValues& values, std::string_view name,
                         const Texture* otherwise) {
  for (const RendererValues::Value& value : values.Others())
    if (value.texture && value.name == name) return value.texture.Get();
  return otherwise;
}

// Flat drawing has no camera, but its shaders may read the global values.
void BindFlatScene() {
  static StreamBuffer buffer(GL_UNIFORM_BUFFER);
  SceneBlock block;
  std::ranges::copy(globals.Slots(), block.globals);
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
  slots = material.slots_;
  for (const RendererValues::Value& value : values.Others()) {
    const Shader::Place place = material.OwnShader().PlaceOf(value.name);
    if (place.value && !place.value->IsTexture())
      slots[static_cast<std::size_t>(place.index)] = value.vector;
  }
  gl.Uniform4fv(valuesAt, static_cast<GLsizei>(slots.size()), &slots[0].x);
}

Shader::Variant* MaterialBinder::Start(const Material& material, Shader::Vertices vertices,
                                       const Texture* mainTexture, const RendererValues* values) {
  const Shader& shader = material.OwnShader();
  Shader::Variant* used =
      shader.Use(vertices, material.switches_, material.state_.destination == Blend::One);
  if (!used) return nullptr;
  Shader::Variant& variant = *used;
  // Making one of these binds it, so they are there before anything else is bound.
  for (auto kind : {ShaderValue::Kind::Texture, ShaderValue::Kind::BlackTexture,
                    ShaderValue::Kind::TextureArray})
    Unset(kind);
  for (const Shader::Place& place : shader.Places()) {
    if (!place.value->IsTexture()) continue;
    const Texture* texture = material.textures_[static_cast<std::size_t>(place.index)].Get();
    if (values) texture = TextureIn(*values, place.value->name, texture);
    if (!texture && place.value->name == "_MainTex") texture = mainTexture;
    if (!texture && place.value->name.starts_with("_Ex"))
      texture = globals.TextureOf(place.value->name).Get();
    if (!texture || !texture->StillValid()) texture = &Unset(place.value->kind);
    device.BindTexture(place.index, texture->DeviceName(),
                       place.value->kind == ShaderValue::Kind::TextureArray);
  }
  if (values && variant.valuesAt >= 0) {
    UploadOver(material, *values, variant.valuesAt);
    variant.stamp = 0;
  } else if (variant.valuesAt >= 0 && variant.stamp != material.stamp_) {
    gl.Uniform4fv(variant.valuesAt, static_cast<GLsizei>(material.slots_.size()),
                  &material.slots_[0].x);
    variant.stamp = material.stamp_;
  }
  ++device.Counters.batches;
  return used;
}

bool MaterialBinder::Bind(const Material& material, Shader::Vertices vertices,
                          const RendererValues* values, bool faded) {
  if (!Start(material, vertices, nullptr, values)) return false;
  DrawState state = material.state_;
  if (faded && state.source == Blend::One && state.destination == Blend::Zero) {
    state.source = Blend::SourceAlpha;
    state.destination = Blend::OneMinusSourceAlpha;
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
  gl.Uniform4f(variant->screenAt, 2 / targetSize.x, -2 / targetSize.y, -1, 1);
  DrawState state = material.state_;
  state.cull = Cull::Off;
  state.depthTest = DepthTest::Always;
  state.depthWrite = false;
  device.Apply(state);
  return true;
}

}  // namespace engine
