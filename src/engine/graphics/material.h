#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/device.h"
#include "engine/graphics/texture.h"

namespace engine {

class Shader;

// A shader with its values. Values are found by name; one that the shader lacks is ignored.
// Owned by whoever made it, shared by handle. Main thread only.
class Material : public Mortal {
 public:
  // None when there is no shader of that name.
  static std::unique_ptr<Material> Make(std::string_view shaderName, std::string name = {});
  ~Material();
  std::unique_ptr<Material> Clone() const;

  const std::string& Name() const { return name_; }
  std::string_view ShaderName() const;
  const Shader& OwnShader() const { return *shader_; }
  void Set(std::string_view name, float value);
  void Set(std::string_view name, Vec4 value);
  void Set(std::string_view name, Color value);
  void Set(std::string_view name, const Mat4& value);
  void Set(std::string_view name, Handle<Texture> value);
  void SetMainTexture(Handle<Texture> texture) { Set("_MainTex", std::move(texture)); }
  float Float(std::string_view name) const { return Vector(name).x; }
  Vec4 Vector(std::string_view name) const;
  Handle<Texture> TextureOf(std::string_view name) const;
  // 2000 opaque, 3000 transparent; from 2500 on things are sorted back to front.
  int RenderQueue() const { return queue_; }
  void SetRenderQueue(int queue) { queue_ = queue; }
  // Many meshes in one call, where they share it.
  bool Instancing() const { return instancing_; }
  void SetInstancing(bool instancing) { instancing_ = instancing; }
  // Only adds to what is there, so that it comes to the same in any order.
  bool OnlyAdds() const;

  int PlaceInList() const { return static_cast<int>(place_); }  // small, no two alike at a time
  static void VisitAll(const std::function<void(Material&)>& visit);
  static std::size_t LiveCount();

 private:
  friend class MaterialBinder;
  Material(const Shader& shader, std::string name);
  void Changed();

  const Shader* shader_;
  std::string name_;
  std::vector<Vec4> slots_;
  std::vector<Handle<Texture>> textures_;
  int queue_;
  bool instancing_ = true;
  DrawState state_;
  std::uint32_t switches_ = 0;
  std::uint64_t stamp_ = 0;  // new with each change, never the same for two materials
  std::size_t place_;        // in the list of all
};

}  // namespace engine
