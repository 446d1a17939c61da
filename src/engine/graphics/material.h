#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"

namespace engine {

class Shader;

// A shader with its values. Values are found by name; one that the shader lacks is ignored.
// Owned by whoever made it, shared by handle. Main thread only.
class Material : public Mortal {
 public:
  // None when there is no shader of that name.
  static std::unique_ptr<Material> Make(std::string_view shaderName);
  ~Material();
  std::unique_ptr<Material> Clone() const;

  const std::string& ShaderName() const;
  void Set(std::string_view name, float value);
  void Set(std::string_view name, Vec4 value);
  void Set(std::string_view name, Color value);
  void Set(std::string_view name, const Mat4& value);
  void Set(std::string_view name, Handle<Texture> value);
  void SetMainTexture(Handle<Texture> texture) { Set("_MainTex", std::move(texture)); }
  float Float(std::string_view name) const;
  Vec4 Vector(std::string_view name) const;
  Handle<Texture> TextureOf(std::string_view name) const;
  int RenderQueue() const;
  void SetRenderQueue(int queue);

 private:
  struct Values;
  explicit Material(std::unique_ptr<Values> values);
  std::unique_ptr<Values> values_;
};

}  // namespace engine
