/*
 * Keeps the values of a shader by name and derives from them what drawing needs: the draw state,
 * the switch bits and a stamp that tells one set of values from another. Setters ask the shader
 * for the place of a name, write there, and call `Changed`, which works out the rest anew.
 * Textures and the queue skip that call, as nothing derived depends on them. Each living material
 * also stands in one list and knows its own index there.
 */
#include "engine/graphics/material.h"

#include <algorithm>
#include <utility>

#include "engine/graphics/shader.h"

namespace engine {
namespace {

// Made at first use, so that a material created during static initialisation already finds it.
std::vector<Material*>& AllMaterials() {
  static std::vector<Material*> all;
  return all;
}

// Counted up before it is used, so no material ever has stamp 0; the binder uses 0 to mark
// uploaded values as belonging to none.
std::uint64_t lastStamp = 0;

}  // namespace

std::unique_ptr<Material> Material::Make(std::string_view shaderName, std::string name) {
  const Shader* shader = Shader::Find(shaderName);
  if (!shader) return nullptr;
  return std::unique_ptr<Material>(new Material(*shader, std::move(name)));
}

Material::Material(const Shader& shader, std::string name)
    : shader_(&shader),
      name_(std::move(name)),
      slots_(static_cast<std::size_t>(shader.SlotCount())),
      textures_(static_cast<std::size_t>(shader.TextureCount())),
      queue_(shader.Text().Queue),
      place_(AllMaterials().size()) {
  // Textures and slots are numbered apart: a texture's `Index` counts in `textures_` and must not
  // be used on `slots_`.
  for (const Shader::Place& place : shader.Places())
    if (!place.Value->IsTexture())
      slots_[static_cast<std::size_t>(place.Index)] = place.Value->Start;
  AllMaterials().push_back(this);
  Changed();
}

Material::~Material() {
  auto& all = AllMaterials();
  // The last one moves into the gap, which needs no search: from A, B, C without A comes C, B, and
  // C's place becomes 0. So a living material's place can change. The last material itself is just
  // written over itself and popped.
  all[place_] = all.back();
  all[place_]->place_ = place_;
  all.pop_back();
}

std::unique_ptr<Material> Material::Clone() const {
  std::unique_ptr<Material> clone(new Material(*shader_, name_));
  clone->slots_ = slots_;
  clone->textures_ = textures_;
  clone->queue_ = queue_;
  clone->instancing_ = instancing_;
  // The constructor derived state and switches from the starting values, so they have to be worked
  // out again from the copied ones.
  clone->Changed();
  return clone;
}

std::string_view Material::ShaderName() const {
  return shader_->Name();
}

void Material::Set(std::string_view name, float value) {
  Set(name, Vec4(value, 0, 0, 0));
}

void Material::Set(std::string_view name, Vec4 value) {
  const Shader::Place place = shader_->PlaceOf(name);
  if (!place.Value || place.Value->IsTexture()) return;
  Vec4& slot = slots_[static_cast<std::size_t>(place.Index)];
  // An equal value keeps the stamp, which spares the next upload.
  if (slot == value) return;
  slot = value;
  Changed();
}

void Material::Set(std::string_view name, Color value) {
  Set(name, Vec4(value.r, value.g, value.b, value.a));
}

void Material::Set(std::string_view name, const Mat4& value) {
  const Shader::Place place = shader_->PlaceOf(name);
  // Only a matrix has four slots of its own; for any other kind the loop would write into those of
  // its neighbours.
  if (!place.Value || place.Value->Kind != ShaderValueKind::Matrix) return;
  for (int column = 0; column < 4; ++column)
    slots_[static_cast<std::size_t>(place.Index + column)] = value[column];
  Changed();
}

void Material::Set(std::string_view name, Handle<Texture> value) {
  const Shader::Place place = shader_->PlaceOf(name);
  // No new stamp is needed: the binder binds textures at each start, whatever the stamp says.
  if (place.Value && place.Value->IsTexture())
    textures_[static_cast<std::size_t>(place.Index)] = std::move(value);
}

Vec4 Material::Vector(std::string_view name) const {
  const Shader::Place place = shader_->PlaceOf(name);
  return place.Value && !place.Value->IsTexture() ? slots_[static_cast<std::size_t>(place.Index)]
                                                  : Vec4(0);
}

Handle<Texture> Material::TextureOf(std::string_view name) const {
  const Shader::Place place = shader_->PlaceOf(name);
  return place.Value && place.Value->IsTexture() ? textures_[static_cast<std::size_t>(place.Index)]
                                                 : Handle<Texture>();
}

void Material::Changed() {
  stamp_ = ++lastStamp;
  // Begins with the shader's own state, so whatever has no value with a role stays as the shader
  // wrote it.
  state_ = shader_->Text().State;
  switches_ = 0;
  std::uint32_t bit = 1;
  for (const Shader::Place& place : shader_->Places()) {
    if (place.Value->IsTexture()) continue;
    const float value = slots_[static_cast<std::size_t>(place.Index)].x;
    const auto number = [&](int greatest) {
      // Cuts off the fraction and keeps the number within the enum: 2.7 becomes 2, 12 becomes 10
      // where 10 is the greatest, and -1 becomes 0.
      return std::clamp(static_cast<int>(value), 0, greatest);
    };
    if (place.Value->Kind == ShaderValueKind::Switch) {
      if (value != 0) switches_ |= bit;
      // Moves on for switches that are off too, so a bit depends only on the order in the shader:
      // with the first and third of three on, `switches_` is 5.
      bit <<= 1;
    }
    switch (place.Role) {
      case Shader::Role::None:
        break;
      case Shader::Role::SourceBlend:
        state_.Source = static_cast<Blend>(number(10));
        break;
      case Shader::Role::DestinationBlend:
        state_.Destination = static_cast<Blend>(number(10));
        break;
      case Shader::Role::Cull:
        state_.Cull = static_cast<Cull>(number(2));
        break;
      case Shader::Role::DepthWrite:
        state_.DepthWrite = value != 0;
        break;
      case Shader::Role::DepthTest:
        state_.DepthTest = value == 8 ? DepthTest::Always : DepthTest::LessOrEqual;
        break;
    }
  }
}

bool Material::OnlyAdds() const {
  using enum Blend;
  const Blend source = state_.Source;
  // The old color is kept whole and the source factor does not depend on it, so the sum is the
  // same in any order. Writing depth would spoil this, as one thing could then hide another.
  return state_.Destination == One && !state_.DepthWrite &&
         (source == One || source == SourceAlpha || source == SourceColor);
}

void Material::VisitAll(const std::function<void(Material&)>& visit) {
  // Goes through a copy, so `visit` may make materials, which are then not visited. It must not
  // destroy one still to come, as the copy holds plain pointers.
  const std::vector<Material*> all = AllMaterials();
  for (Material* material : all) visit(*material);
}

std::size_t Material::LiveCount() {
  return AllMaterials().size();
}

}  // namespace engine
