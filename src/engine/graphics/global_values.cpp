/*
 * Keeps the values that shaders share in a fixed array of slots, and everything else in a list
 * searched by name. One table ties each known name to its slot, kind and starting value; the
 * constructor, the lookups and the generated shader text all read it, so both sides agree on the
 * places. Numbers, vectors and matrices look in the table first and fall back to the list.
 * Textures go straight to the list, because a slot holds only four floats.
 */
#include "engine/graphics/global_values.h"

#include <algorithm>
#include <utility>

namespace engine {

// Its constructor reads the table below, which is constexpr and therefore ready during static
// initialisation.
GlobalValues globals;

namespace {

enum class ValueKind { Number, Vector, Matrix };
// `Slot` is the first slot used. A matrix takes four in a row: `_ExSkyVP` at 18 fills 18 to 21, so
// the next entry begins at 22. A new entry must not overlap another and must end below
// `SlotCount`.
struct KnownValue {
  std::string_view Name;
  int Slot;
  ValueKind Kind;
  Vec4 Start;
};

constexpr Vec4 Grey(float value) {
  return {value, value, value, 1};
}
constexpr Vec4 Fog{0.7f, 0.75f, 0.8f, 1};
// Of length one: the squares 0.160, 0.638 and 0.202 add up to 1.
constexpr Vec4 ToSun{0.3995f, 0.7990f, -0.4494f, 0};

// A clear day at noon.
constexpr KnownValue KnownValues[] = {
    {"_ExObjAmbient", 0, ValueKind::Vector, Grey(0.25f)},
    {"_ExObjAmbientFull", 1, ValueKind::Vector, Grey(0.4f)},
    {"_ExObjDiffuse", 2, ValueKind::Vector, Grey(0.5f)},
    {"_ExObjLightDir", 3, ValueKind::Vector, ToSun},
    {"_ExCharDiffuse", 4, ValueKind::Vector, Grey(0.8f)},
    {"_ExTerAmbient", 5, ValueKind::Vector, Grey(0.45f)},
    {"_ExTerDiffuse", 6, ValueKind::Vector, Grey(1)},
    {"_ExLightDir", 7, ValueKind::Vector, ToSun},
    {"_ExEnvTint", 8, ValueKind::Vector, Grey(1)},
    {"_ExObjFog", 9, ValueKind::Vector, Fog},
    {"_ExWaterFog", 10, ValueKind::Vector, Fog},
    {"_ExTerShadowMode", 11, ValueKind::Number, {}},
    {"_ExReflOn", 12, ValueKind::Number, {}},
    {"_ExReflAmount", 13, ValueKind::Number, {}},
    {"_ExReflScaleU", 14, ValueKind::Number, {0.5f, 0, 0, 0}},
    {"_ExWaterBumpMat", 15, ValueKind::Vector, {}},
    {"_ExSkyOwnVP", 16, ValueKind::Number, {}},
    {"_ExEnvProbe", 17, ValueKind::Number, {}},
    {"_ExSkyVP", 18, ValueKind::Matrix, {}},
    {"_ExLightGain", 22, ValueKind::Number, {1.3f, 0, 0, 0}},
    {"_ExLightPower", 23, ValueKind::Number, {1, 0, 0, 0}},
    {"_ExShadowAmount", 24, ValueKind::Number, {0.6f, 0, 0, 0}},
    {"_ExGrade", 25, ValueKind::Number, {}},
    {"_ExLamps", 26, ValueKind::Number, {}},
    {"_ExSnow", 31, ValueKind::Number, {}},
};

const KnownValue* Find(std::string_view name) {
  const auto found = std::ranges::find(KnownValues, name, &KnownValue::Name);
  return found == std::end(KnownValues) ? nullptr : found;
}

}  // namespace

GlobalValues::GlobalValues() {
  // `Start` fills one slot only, so the further columns of a matrix keep the zeros that `slots_`
  // begins with.
  for (const KnownValue& known : KnownValues)
    slots_[static_cast<std::size_t>(known.Slot)] = known.Start;
}

const std::string& GlobalValues::ShaderText() {
  static const std::string text = [] {
    std::string lines;
    for (const KnownValue& known : KnownValues) {
      // A vector becomes `#define _ExObjFog uGlobals[9]`, a number gets `.x` as in
      // `uGlobals[31].x`, and a matrix is put together from its four slots as columns.
      const auto slot = [&](int i) { return "uGlobals[" + std::to_string(known.Slot + i) + "]"; };
      lines += "#define " + std::string(known.Name) + " ";
      if (known.Kind == ValueKind::Matrix)
        lines += "mat4(" + slot(0) + "," + slot(1) + "," + slot(2) + "," + slot(3) + ")";
      else
        lines += slot(0) + (known.Kind == ValueKind::Number ? ".x" : "");
      lines += "\n";
    }
    return lines;
  }();
  return text;
}

void GlobalValues::Set(std::string_view name, Vec4 value) {
  if (const KnownValue* known = Find(name))
    slots_[static_cast<std::size_t>(known->Slot)] = value;
  else
    OtherOf(name).Value[0] = value;
}

void GlobalValues::Set(std::string_view name, const Mat4& value) {
  const KnownValue* known = Find(name);
  // A matrix under a name known as a number or vector goes to the list, as writing four slots
  // there would run over its neighbours. `Matrix` makes the same choice, so it finds the value
  // again.
  Vec4* to = known && known->Kind == ValueKind::Matrix
                 ? &slots_[static_cast<std::size_t>(known->Slot)]
                 : OtherOf(name).Value.data();
  for (int column = 0; column < 4; ++column) to[column] = value[column];
}

void GlobalValues::Set(std::string_view name, Handle<Texture> value) {
  OtherOf(name).Texture = std::move(value);
}

Vec4 GlobalValues::Vector(std::string_view name) const {
  if (const KnownValue* known = Find(name)) return slots_[static_cast<std::size_t>(known->Slot)];
  const Other* other = FindOther(name);
  return other ? other->Value[0] : Vec4(0);
}

Color GlobalValues::ColorOf(std::string_view name) const {
  const Vec4 value = Vector(name);
  return {value.x, value.y, value.z, value.w};
}

Mat4 GlobalValues::Matrix(std::string_view name) const {
  const KnownValue* known = Find(name);
  const Vec4* from = nullptr;
  if (known && known->Kind == ValueKind::Matrix)
    from = &slots_[static_cast<std::size_t>(known->Slot)];
  else if (const Other* other = FindOther(name))
    from = other->Value.data();
  return from ? Mat4(from[0], from[1], from[2], from[3]) : Mat4(0);
}

Handle<Texture> GlobalValues::TextureOf(std::string_view name) const {
  const Other* other = FindOther(name);
  return other ? other->Texture : Handle<Texture>();
}

// The pointer holds only until `OtherOf` adds a name, since the vector may then move its entries.
const GlobalValues::Other* GlobalValues::FindOther(std::string_view name) const {
  const auto found = std::ranges::find(others_, name, &Other::Name);
  return found == others_.end() ? nullptr : &*found;
}

GlobalValues::Other& GlobalValues::OtherOf(std::string_view name) {
  // The cast takes back only the const that `FindOther` added; this method is not const, so the
  // entry is not either.
  if (const Other* found = FindOther(name)) return const_cast<Other&>(*found);
  return others_.emplace_back(Other{std::string(name), {}, {}});
}

}  // namespace engine
