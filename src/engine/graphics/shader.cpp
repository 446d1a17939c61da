/*
 * Makes the list of shaders on first use and compiles their programs when they are first asked
 * for. `Use` looks for a variant by its key, compiles it if there is none and time allows, and
 * sets it up again whenever its program is fresh. Variants are kept for good, refused ones too.
 */
#include "engine/graphics/shader.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/core/clock.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/program.h"
#include "engine/graphics/shaders/common.h"
#include "engine/log/log.h"

namespace engine {
namespace {

Shader::Role RoleOf(std::string_view name) {
  using Role = Shader::Role;
  constexpr std::pair<std::string_view, Role> Roles[] = {
      {"_SrcBlend", Role::SourceBlend}, {"_DstBlend", Role::DestinationBlend},
      {"_Dst", Role::DestinationBlend}, {"_Cull", Role::Cull},
      {"_ZWrite", Role::DepthWrite},    {"_ZTest", Role::DepthTest}};
  for (const auto& [known, role] : Roles)
    if (known == name) return role;
  return Role::None;
}

Shader::Allowance* allowance = nullptr;

}  // namespace

// Allowances nest: the newest one counts and the one before comes back after it, so they must end
// in reverse order. Compiling under an inner one isn't charged to the outer.
Shader::Allowance::Allowance(double seconds)
    : before_(std::exchange(allowance, this)), left_(seconds) {}

Shader::Allowance::~Allowance() {
  allowance = before_;
}

const std::vector<std::unique_ptr<Shader>>& Shader::All() {
  static const auto all = [] {
    std::vector<std::unique_ptr<Shader>> shaders;
    for (auto* list : {InterfaceShaders, ObjectShaders, GroundShaders, SkyShaders})
      for (ShaderText& text : list())
        shaders.push_back(
            std::make_unique<Shader>(std::move(text), static_cast<int>(shaders.size())));
    return shaders;
  }();
  return all;
}

const Shader* Shader::Find(std::string_view name) {
  for (const auto& shader : All())
    if (shader->Name() == name) return shader.get();
  return nullptr;
}

// Numbers the slots just as `Declarations` in shaders/common.cpp does; the two must change
// together. A number, a matrix and a number start at 0, 1 and 5, six slots in all, while textures
// count their units apart. Places point into `text_.Values`, which must stay as it is from here
// on.
Shader::Shader(ShaderText text, int number) : text_(std::move(text)), number_(number) {
  for (const ShaderValue& value : text_.Values) {
    int& next = value.IsTexture() ? textureCount_ : slotCount_;
    places_.push_back({&value, next, RoleOf(value.Name)});
    next += value.Kind == ShaderValueKind::Matrix ? 4 : 1;
  }
}

Shader::~Shader() = default;

Shader::Place Shader::PlaceOf(std::string_view value) const {
  for (const Place& place : places_)
    if (place.Value->Name == value) return place;
  return {};
}

bool Shader::Supported() const {
  return Use(Vertices::Placed, 0, false) != nullptr;
}

Shader::Variant* Shader::Use(Vertices vertices, std::uint32_t switches, bool added) const {
  const bool probed = globals.Float("_ExEnvProbe") != 0;
  // From the lowest bit: probed, added, two bits for the vertices, then the switches. Skinned and
  // probed with the second switch on is 32 + 4 + 1 = 37.
  const std::uint32_t key =
      switches << 4 | static_cast<std::uint32_t>(vertices) << 2 | added << 1 | probed;
  const auto found =
      std::ranges::find_if(variants_, [&](const auto& variant) { return variant->Key == key; });
  Variant* variant = found == variants_.end() ? nullptr : found->get();
  if (!variant) {
    // Flat drawing is exempt. Since the time is looked at before compiling, the last program begun
    // may overrun it. Nothing is stored here, so a later call can try again.
    if (allowance && vertices != Vertices::Flat && allowance->left_ <= 0) {
      allowance->exceeded_ = true;
      return nullptr;
    }
    const Stopwatch watch;
    std::string defines = added ? "#define ADDED\n" : "";
    if (vertices == Vertices::Skinned) defines += "#define SKINNED\n";
    if (vertices == Vertices::Flat) defines += "#define FLAT\n";
    if (probed) defines += "#define PROBED\n";
    // Only switches move the bit on, so the caller must count them in the order of `Values`,
    // passing over other kinds.
    std::uint32_t bit = 1;
    for (const ShaderValue& value : text_.Values) {
      if (value.Kind != ShaderValueKind::Switch) continue;
      if (switches & bit) defines += "#define ON" + std::string(value.Name) + "\n";
      bit <<= 1;
    }
    auto made = std::make_unique<Variant>();
    made->Key = key;
    Guarded([&] {  // logged once; nothing is drawn with it then
      made->Program = std::make_unique<Program>(
          std::string(text_.Name), VertexTextOf(text_, defines), FragmentTextOf(text_, defines));
    });
    // Kept even without a program, so that a refused text isn't compiled anew at each call.
    variants_.push_back(std::move(made));
    variant = variants_.back().get();
    if (allowance) allowance->left_ -= watch.Seconds();
  }
  if (!variant->Program) return nullptr;
  // Locations, block bindings and texture units belong to one linked program and are lost with it.
  // `Stamp` goes back to 0 because the new one holds none of the values sent before.
  if (variant->Program->IsFresh()) {
    variant->Program->BindBlock("Scene", static_cast<std::uint32_t>(ShaderBlock::Scene));
    variant->Program->BindBlock("Instances", static_cast<std::uint32_t>(ShaderBlock::Instances));
    variant->Program->BindBlock("Bones", static_cast<std::uint32_t>(ShaderBlock::Bones));
    variant->ValuesAt = variant->Program->Location("uValues");
    variant->ScreenAt = variant->Program->Location("uScreen");
    gl.Uniform1i(variant->Program->Location("uWays"), WaysUnit);
    variant->Stamp = 0;
    for (const Place& place : places_)
      if (place.Value->IsTexture())
        gl.Uniform1i(variant->Program->Location(std::string(place.Value->Name).c_str()),
                     place.Index);
  }
  return variant;
}

}  // namespace engine
