/*
 * Keeps what effects share: files, meshes, materials, extents and players at rest. Files and
 * meshes are read by name from the current snapshot on first use and held until Use brings another
 * one. InkOf finds a picture's place on the shared sheet; a part without one takes a material from
 * GetEffectMaterial, which is shared by parts with the same states. How far an effect reaches is
 * measured by a trial run of its simulation, and the ticks that may be made up are rationed for
 * each frame.
 */
#include "render/effects/effect_store.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <numbers>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/formats/effect_file_reader.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_simulation.h"
#include "render/effects/effect_tuning.h"

namespace render {

using engine::Vec4;

EffectStore::~EffectStore() = default;

void EffectStore::Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot) {
  snapshot_ = std::move(snapshot);
  // Extents and resting players are keyed by the file's address; left in place, a new file at an
  // old address would be taken for the old one.
  DropRested();
  extents_.clear();
  files_.clear();
  meshes_.clear();
}

void EffectStore::DropRested() {
  for (const auto& [file, rested] : rested_)
    for (const auto& one : rested)
      if (one) one->Owner().Destroy();
  rested_.clear();
}

EffectPlayer* EffectStore::TakeRested(const gamedata::EffectFile& file) {
  const auto found = rested_.find(&file);
  if (found == rested_.end()) return nullptr;
  while (!found->second.empty()) {
    EffectPlayer* const one = found->second.back().Get();  // none: its scene was cleared
    found->second.pop_back();
    if (one) return one;
  }
  return nullptr;
}

bool EffectStore::KeepRested(const gamedata::EffectFile& file, EffectPlayer& played) {
  constexpr std::size_t Most = 64;
  auto& rested = rested_[&file];
  // Empty handles count too, until TakeRested comes across them. False leaves the player with the
  // caller.
  if (rested.size() >= Most) return false;
  rested.emplace_back(played);
  return true;
}

// It plays once where nobody sees it.
EffectStore::Extent EffectStore::ExtentOf(const std::shared_ptr<const gamedata::EffectFile>& file) {
  constexpr int Longest = 120;
  constexpr std::size_t MostPieces = 20'000;  // of all ticks: about a millisecond
  constexpr float Unknown = 150;              // of what would take longer
  // Enters a new file at once, so the trial runs once for each until Use clears the extents.
  const auto [known, isNew] = extents_.try_emplace(file.get());
  Extent& extent = known->second;
  if (!isNew) return extent;
  extent.Ticks = file->LengthTicks(file->RootLife);
  // A cursor of its own from place 0 gives the same reach each time and leaves the shared draws of
  // running effects as they were.
  EffectRandomCursor own(0, Chance);
  const EffectRandomScope scope(Chance, &own);
  EffectSimulation trial(file, Chance);
  trial.Loop = false;
  std::vector<float> shapes;
  for (const gamedata::EffectElement& element : file->Elements) {
    const auto mesh = element.RenderKind == gamedata::EffectShape::Mesh
                          ? LoadEffectMeshCached(element.Mesh)
                          : nullptr;
    float farthest = std::numbers::sqrt2_v<float> / 2;  // the corner of a plate
    if (mesh)
      for (const engine::Vec3& corner : mesh->Positions)
        farthest = std::max(farthest, glm::length(corner));
    shapes.push_back(farthest);
  }
  std::vector<const EffectParticle*> pieces;
  std::size_t moved = 0;
  for (int tick = 0; tick < Longest && moved < MostPieces && trial.Tick(); ++tick) {
    moved += trial.LiveCount();
    for (std::size_t i = 0; i < shapes.size(); ++i) {
      if (!file->Elements[i].IsDrawable()) continue;
      pieces.clear();
      trial.ListLive(static_cast<int>(i), pieces);
      for (const EffectParticle* piece : pieces) {
        // An upper bound, whichever way the piece is turned: 3 away, with a plate whose longest
        // side is 2, gives 3 + 0.707 * 2, about 4.41.
        const engine::Vec3 size = glm::abs(piece->Size);
        extent.Reach = std::max(extent.Reach, glm::length(piece->Position) +
                                                  shapes[i] * std::max({size.x, size.y, size.z}));
      }
    }
  }
  // Only a trial that reached the number of pieces gets the large reach; one stopped by the tick
  // limit alone keeps what it measured.
  if (moved >= MostPieces) extent.Reach = std::max(extent.Reach, Unknown);
  return extent;
}

bool EffectStore::TakeTicksToMakeUp(int ticks, std::int64_t frame) {
  // The first call in a new frame empties the count. The limit is checked before adding, so a
  // request may go past it: with a limit of 10, say, and 9 made up, 6 more are granted and the
  // next call is refused.
  if (std::exchange(makesUpIn_, frame) != frame) madeUp_ = 0;
  if (madeUp_ >= MostTicksMadeUp && !WorksOutAll()) return false;
  madeUp_ += ticks;
  return true;
}

template <class File>
std::shared_ptr<const File> EffectStore::Load(ByName<std::shared_ptr<const File>>& cache,
                                              std::string_view name, std::string_view kind,
                                              File (*read)(engine::ByteView)) {
  // Nothing is remembered without a snapshot or for a missing file, so a later call looks again. A
  // file that failed to be read is remembered as null, so its error is logged once.
  const auto known = cache.find(name);
  if (known != cache.end()) return known->second;
  if (name.empty() || !snapshot_ || !snapshot_->Particles) return nullptr;
  std::string path(name);
  std::ranges::replace(path, '\\', '/');
  std::shared_ptr<const File> file;
  try {
    const auto bytes = snapshot_->Particles->TryReadFile(path);
    if (!bytes) return nullptr;
    file = std::make_shared<const File>(read(*bytes));
  } catch (const std::exception& error) {
    engine::LogError(fmt::format("[Tornvale] {} {}: {}", kind, name, error.what()));
  }
  return cache.emplace(name, std::move(file)).first->second;
}

std::shared_ptr<const gamedata::EffectFile> EffectStore::LoadEffectFile(std::string_view name) {
  const std::size_t known = files_.size();
  auto file = Load(files_, name, "effect", &gamedata::EffectFileReader::Read);
  // The cache grew only if the name was new, so logging and texture requests happen once for each
  // file.
  if (!file || files_.size() == known) return file;
  LogUnknownNames(*file);
  for (const gamedata::EffectElement& element : file->Elements)
    if (element.IsDrawable()) textures_.RequestEffectTexture(element.Texture);
  return file;
}

void EffectStore::LogUnknownNames(const gamedata::EffectFile& file) {
  for (const std::string& name : file.UnknownNames)
    if (loggedNames_.insert(name).second)
      engine::LogGame(fmt::format("effects: \"{}\" is unknown and left out", name));
}

std::shared_ptr<const EffectMesh> EffectStore::LoadEffectMeshCached(std::string_view name) {
  return Load(meshes_, name, "effect mesh", &gamedata::ReadFormat<EffectMesh>);
}

EffectInk EffectStore::InkOf(const EffectRenderPart& part, bool glow) {
  // Glow and NoDepth need another depth test, which the one sheet material doesn't have.
  if (!part.Plain || glow || NoDepth) return {};
  return InkOf(textures_.EffectTexture(part.Texture), OnlyAdds(part));
}

EffectInk EffectStore::InkOf(const engine::Handle<engine::Texture>& picture, bool onlyAdds) {
  const engine::Rect* place = sheet_.Find(picture);
  return place ? EffectInk{true, onlyAdds, *place} : EffectInk();
}

engine::Handle<engine::Material> EffectStore::SheetMaterial() {
  if (!sheetMaterial_) sheetMaterial_ = engine::Material::Make("Tornvale/EffectSheet", "effects");
  if (!sheetMaterial_) return nullptr;
  const auto sheet = sheet_.Sheet();
  if (sheetMaterial_->TextureOf("_MainTex") != sheet) sheetMaterial_->SetMainTexture(sheet);
  return *sheetMaterial_;
}

engine::Handle<engine::Material> EffectStore::GetEffectMaterial(const EffectRenderPart& part,
                                                                bool depthWrite, bool glow) {
  const gamedata::EffectRenderStates& states = part.States;
  const float cull = EffectCullValue(states.Cull, part.Linked);
  // Holds everything the material is set from below. A state added there but not here would let
  // parts with different states share a material. Cull goes in as worked out, so parts that differ
  // only in how they reach it share one.
  const std::string key = fmt::format(
      "{}|{}|{}|{}|{}|{}|{}|{}|{}|{}{}{}{}", part.Texture, states.SourceBlend,
      states.DestinationBlend, states.ColorArgument1, states.ColorArgument2, states.ColorOperation,
      states.AlphaArgument1, states.AlphaArgument2, states.AlphaOperation, static_cast<int>(cull),
      depthWrite ? "|z" : "", glow ? "|glow" : "", NoDepth ? "|nodepth" : "");
  // Enters an empty record at first; if no material can be made it stays empty and the next call
  // tries again.
  PaintedMaterial& painted = materials_[key];
  if (!painted.Material) {
    painted.Material = engine::Material::Make("Tornvale/Effect", key);
    if (!painted.Material) return nullptr;
    engine::Material& material = *painted.Material;
    const auto [source, destination] = MapBlendPair(states.SourceBlend, states.DestinationBlend);
    material.Set("_SrcBlend", static_cast<float>(source));
    material.Set("_DstBlend", static_cast<float>(destination));
    const StageConstantsOf color = StageConstants(states.ColorOperation);
    const StageConstantsOf alpha = StageConstants(states.AlphaOperation);
    material.Set("_ColorK", color.K);
    material.Set("_ColorScale", color.Scale);
    material.Set("_AlphaK", alpha.K);
    material.Set("_AlphaScale", alpha.Scale);
    material.Set("_Args", Vec4(FirstArgumentIsTexture(states.ColorOperation, states.ColorArgument1),
                               ArgumentIsTexture(states.ColorArgument2),
                               FirstArgumentIsTexture(states.AlphaOperation, states.AlphaArgument1),
                               ArgumentIsTexture(states.AlphaArgument2)));
    material.Set("_Cull", cull);
    material.Set("_ZWrite", depthWrite && !NoDepth ? 1.0f : 0.0f);
    if (glow || NoDepth) material.Set("_ZTest", 8.0f);
  }
  // While the picture is pending, null means not yet, and the next call asks again. If it isn't
  // pending either, the material is returned without a picture.
  if (!painted.Picture) {
    painted.Picture = textures_.EffectTexture(part.Texture);
    if (painted.Picture)
      painted.Material->SetMainTexture(painted.Picture);
    else if (textures_.IsEffectTexturePending(part.Texture))
      return nullptr;
  }
  return *painted.Material;
}

}  // namespace render
