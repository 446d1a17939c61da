#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/shader.h"

namespace engine {

class Material;
class RendererValues;
class Texture;

// How something half gone is drawn: first where its front is, then that alone, blended.
enum class Fading : std::uint8_t { None, Depth, Color };

// Makes a material current, for vertices that the caller then draws: program, state of drawing,
// values and textures. False when the driver refuses its shader: then there is nothing to draw.
//
// For flat drawing vertices carry Attribute::Position in pixels from the upper left corner of the
// target, Attribute::Uv and Attribute::Color:
//
//   MaterialBinder::BindFlat(material, picture, {width, height});
//   device.BindVertices(...);
//   device.DrawIndexed(...);
class MaterialBinder {
 public:
  // `mainTexture` is taken where the material has none of its own.
  static bool BindFlat(const Material& material, const Handle<Texture>& mainTexture,
                       Vec2 targetSize);
  // `values` lie over the material's own; faded things are blended, whatever the material says.
  static bool Bind(const Material& material, Shader::Vertices vertices,
                   const RendererValues* values = nullptr, Fading faded = Fading::None);

 private:
  static void UploadOver(const Material& material, const RendererValues& values, int valuesAt);
  static Shader::Variant* Start(const Material& material, Shader::Vertices vertices,
                                const Texture* mainTexture, const RendererValues* values);
};

// Stand in for textures that nobody set, or that are gone.
const Texture& WhiteTexture();
const Texture& BlackTexture();

}  // namespace engine
