#include "engine/graphics/global_values.h"

#include <algorithm>
#include <utility>

namespace engine {

GlobalValues globals;

namespace {

enum class Kind { Number, Vector, Matrix };
struct Known {
  std::string_view name;
  int slot;
  Kind kind;
  Vec4 start;
};

constexpr Vec4 Grey(float value) {
  return {value, value, value, 1};
}
constexpr Vec4 kFog{0.7f, 0.75f, 0.8f, 1};
constexpr Vec4 kToSun{0.3995f, 0.7990f, -0.4494f, 0};

// A clear day at noon.
const Known kKnown[] = {
    {"_ExObjAmbient", 0, Kind::Vector, Grey(0.25f)},
    {"_ExObjAmbientFull", 1, Kind::Vector, Grey(0.4f)},
    {"_ExObjDiffuse", 2, Kind::Vector, Grey(0.5f)},
    {"_ExObjLightDir", 3, Kind::Vector, kToSun},
    {"_ExCharDiffuse", 4, Kind::Vector, Grey(0.8f)},
    {"_ExTerAmbient", 5, Kind::Vector, Grey(0.45f)},
    {"_ExTerDiffuse", 6, Kind::Vector, Grey(1)},
    {"_ExLightDir", 7, Kind::Vector, kToSun},
    {"_ExEnvTint", 8, Kind::Vector, Grey(1)},
    {"_ExObjFog", 9, Kind::Vector, kFog},
    {"_ExWaterFog", 10, Kind::Vector, kFog},
    {"_ExTerShadowMode", 11, Kind::Number, {}},
    {"_ExReflOn", 12, Kind::Number, {}},
    {"_ExReflAmount", 13, Kind::Number, {}},
    {"_ExReflScaleU", 14, Kind::Number, {0.5f, 0, 0, 0}},
    {"_ExWaterBumpMat", 15, Kind::Vector, {}},
    {"_ExSkyOwnVP", 16, Kind::Number, {}},
    {"_ExEnvProbe", 17, Kind::Number, {}},
    {"_ExSkyVP", 18, Kind::Matrix, {}},
    {"_ExLightGain", 22, Kind::Number, {1.3f, 0, 0, 0}},
    {"_ExLightPower", 23, Kind::Number, {1, 0, 0, 0}},
    {"_ExShadowAmount", 24, Kind::Number, {0.6f, 0, 0, 0}},
    {"_ExGrade", 25, Kind::Number, {}},
};

const Known* Find(std::string_view name) {
  const auto found = std::ranges::find(kKnown, name, &Known::name);
  return found == std::end(kKnown) ? nullptr : found;
}

}  // namespace

GlobalValues::GlobalValues() {
  for (const Known& known : kKnown) slots_[static_cast<std::size_t>(known.slot)] = known.start;
}

const std::string& GlobalValues::ShaderText() {
  static const std::string text = [] {
    std::string lines;
    for (const Known& known : kKnown) {
      const auto slot = [&](int i) { return "uGlobals[" + std::to_string(known.slot + i) + "]"; };
      lines += "#define " + std::string(known.name) + " ";
      if (known.kind == Kind::Matrix)
        lines += "mat4(" + slot(0) + "," + slot(1) + "," + slot(2) + "," + slot(3) + ")";
      else
        lines += slot(0) + (known.kind == Kind::Number ? ".x" : "");
      lines += "\n";
    }
    return lines;
  }();
  return text;
}

void GlobalValues::Set(std::string_view name, Vec4 value) {
  if (const Known* known = Find(name))
    slots_[static_cast<std::size_t>(known->slot)] = value;
  else
    OtherOf(name).value[0] = value;
}

void GlobalValues::Set(std::string_view name, const Mat4& value) {
  const Known* known = Find(name);
  Vec4* to = known && known->kind == Kind::Matrix ? &slots_[static_cast<std::size_t>(known->slot)]
                                                  : OtherOf(name).value.data();
  for (int column = 0; column < 4; ++column) to[column] = value[column];
}

void GlobalValues::Set(std::string_view name, Handle<Texture> value) {
  OtherOf(name).texture = std::move(value);
}

Vec4 GlobalValues::Vector(std::string_view name) const {
  if (const Known* known = Find(name)) return slots_[static_cast<std::size_t>(known->slot)];
  const Other* other = FindOther(name);
  return other ? other->value[0] : Vec4(0);
}

Color GlobalValues::ColorOf(std::string_view name) const {
  const Vec4 value = Vector(name);
  return {value.x, value.y, value.z, value.w};
}

Mat4 GlobalValues::Matrix(std::string_view name) const {
  const Known* known = Find(name);
  const Vec4* from = nullptr;
  if (known && known->kind == Kind::Matrix)
    from = &slots_[static_cast<std::size_t>(known->slot)];
  else if (const Other* other = FindOther(name))
    from = other->value.data();
  return from ? Mat4(from[0], from[1], from[2], from[3]) : Mat4(0);
}

Handle<Texture> GlobalValues::TextureOf(std::string_view name) const {
  const Other* other = FindOther(name);
  return other ? other->texture : Handle<Texture>();
}

const GlobalValues::Other* GlobalValues::FindOther(std::string_view name) const {
  const auto found = std::ranges::find(others_, name, &Other::name);
  return found == others_.end() ? nullptr : &*found;
}

GlobalValues::Other& GlobalValues::OtherOf(std::string_view name) {
  if (const Other* found = FindOther(name)) return const_cast<Other&>(*found);
  return others_.emplace_back(Other{std::string(name), {}, {}});
}

}  // namespace engine
