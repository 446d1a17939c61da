/*
 * Keeps models by their path, from the first request until room is needed. Worker threads read the
 * files; `Get` and `Make` then build the model from what was read, on the caller's thread. An
 * entry goes from a running read to parts or an error, and from parts to a finished model. The
 * store also counts which models use a picture, and when the pictures grow too large it drops the
 * models unused for longest. `Use` must have supplied game data before anything can be read.
 */
#include "world/body/model_store.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>

#include "gamedata/archives/archive_path.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "world/body/shared_motions.h"

namespace world {
namespace {

constexpr int Readers = 2;
constexpr std::string_view GlowTexture = "prim/mtrl/etc/option_glow.ddj";
constexpr int MostPlus = 12;  // from here on the glow stays as it is

// At most, with its mipmaps.
std::size_t BytesOf(const engine::Texture& picture) {
  // Four bytes a pixel and a third more for the mipmaps: 256 by 256 gives 349525. Multiplying
  // first keeps the fraction.
  return static_cast<std::size_t>(picture.Width()) * static_cast<std::size_t>(picture.Height()) *
         16 / 3;
}

}  // namespace

ModelStore::ModelStore(engine::Scene& scene, gamedata::GameTextures& textures,
                       const BodySettings& settings)
    : scene_(scene), textures_(textures), settings_(settings), workers_("Models", Readers) {}
ModelStore::~ModelStore() = default;

// Forgets whatever came from the former data. Models that others still hold live on, and reads
// under way have their own hold on the old motions.
void ModelStore::Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot) {
  snapshot_ = std::move(snapshot);
  motions_ = snapshot_ ? std::make_shared<SharedMotions>(snapshot_->Data) : nullptr;
  entries_.clear();
  pictures_.clear();
  pictureBytes_ = 0;
  glows_.clear();
}

bool ModelStore::Exists(std::string_view path) const {
  return snapshot_ && snapshot_->Data && snapshot_->Data->Exists(path);
}

// Only a new path starts a read, so a failed one isn't tried again until `Use` clears the entries.
// Callers check first that there is data.
ModelStore::Entry& ModelStore::Find(std::string_view path) {
  const auto [found, isNew] = entries_.try_emplace(gamedata::NormalizePath(path));
  if (isNew)
    found->second.Reading = workers_.Run(
        [motions = motions_, name = std::string(path)] { return ReadModelParts(*motions, name); });
  return found->second;
}

void ModelStore::Request(std::string_view path) {
  if (snapshot_ && snapshot_->Data) Find(path);
}

void ModelStore::Take(Entry& entry) {
  try {
    // `get` leaves the future invalid, even when it throws; that is how the others see that the
    // result has been taken.
    entry.Read = entry.Reading.get();
  } catch (const std::exception& failure) {
    entry.Error = failure.what();
  }
}

bool ModelStore::IsReady(std::string_view path) {
  if (!snapshot_ || !snapshot_->Data) return false;
  Entry& entry = Find(path);
  if (entry.Reading.valid()) {
    // Waits no time at all, merely asks.
    if (entry.Reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    Take(entry);
  }
  // Either built already or failed. Both count as ready, since `Get` can answer at once with the
  // model or the error.
  if (!entry.Read) return true;
  // Asks for all of them before it waits for any.
  int missing = 0;
  for (const auto& material : entry.Read->Materials)
    for (const std::string_view picture : PicturesOf(material))
      if (!textures_.IsDataTextureReady(picture)) ++missing;
  return missing == 0;
}

std::vector<std::string> ModelStore::ReadCompound(std::string_view path, std::string& error) const {
  if (!snapshot_ || !snapshot_->Data) {
    error = "Data.pk2 not loaded";
    return {};
  }
  try {
    if (const auto bytes = snapshot_->Data->TryReadFile(path))
      return gamedata::ReadFormat<gamedata::CompoundFile>(*bytes).Models;
    error = "Missing " + std::string(path);
  } catch (const std::exception& failure) {
    error = failure.what();
  }
  return {};
}

std::shared_ptr<const Model> ModelStore::Get(std::string_view path, std::string& error) {
  if (!snapshot_ || !snapshot_->Data) {
    error = "Data.pk2 not loaded";
    return nullptr;
  }
  Entry& entry = Find(path);
  // Blocks while the file is still being read; ask `IsReady` first where a pause would show.
  if (entry.Reading.valid()) Take(entry);
  if (entry.Read) Make(entry);
  if (!entry.Ready) error = entry.Error;
  entry.LastUse = ++uses_;
  // This second hold keeps `MakeRoom` from dropping the model just asked for. `entry` isn't used
  // after that call.
  const auto model = entry.Ready;
  MakeRoom();
  return model;
}

void ModelStore::Make(Entry& entry) {
  // Copies the names while the parts still exist; the next step moves them into the model.
  for (const auto& material : entry.Read->Materials)
    for (const std::string_view picture : PicturesOf(material))
      entry.Pictures.emplace_back(picture);
  entry.Ready = std::make_shared<Model>(std::move(*entry.Read), textures_, settings_);
  entry.Read.reset();
  if (!mirrors_) entry.Ready->ShowMirrors(false);
  for (const std::string& path : entry.Pictures) {
    const auto texture = textures_.DataTexture(path);
    if (!texture) continue;
    Picture& picture = pictures_[path];
    // Its size counts once, for the first user: two models sharing a picture add its bytes a
    // single time.
    if (picture.Users++ > 0) continue;
    picture.Bytes = BytesOf(*texture);
    pictureBytes_ += picture.Bytes;
  }
}

void ModelStore::ShowMirrors(bool show) {
  // Models built later are told in `Make`.
  if (std::exchange(mirrors_, show) == show) return;
  for (const auto& [path, entry] : entries_)
    if (entry.Ready) entry.Ready->ShowMirrors(show);
}

void ModelStore::MakeRoom() {
  while (pictureBytes_ > MostPictureBytes) {
    auto oldest = entries_.end();
    for (auto at = entries_.begin(); at != entries_.end(); ++at)
      if (at->second.Ready.use_count() == 1 &&
          (oldest == entries_.end() || at->second.LastUse < oldest->second.LastUse))
        oldest = at;
    // Everything left is in use, so the pictures may stay above the limit.
    if (oldest == entries_.end()) return;
    for (const std::string& path : oldest->second.Pictures) {
      const auto picture = pictures_.find(path);
      // The texture goes only with its last user. Pictures without a texture were never entered.
      if (picture == pictures_.end() || --picture->second.Users > 0) continue;
      pictureBytes_ -= picture->second.Bytes;
      pictures_.erase(picture);
      textures_.ForgetDataTexture(path);
    }
    entries_.erase(oldest);
  }
}

engine::Handle<engine::Material> ModelStore::OptionGlow(int plus) {
  if (plus <= 0) return {};
  plus = std::min(plus, MostPlus);
  // One material for each step, shared by the items that have it. If the texture is missing the
  // place stays empty, and the next call tries again.
  auto& glow = glows_[plus];
  if (!glow) {
    const auto texture = textures_.DataTexture(GlowTexture);
    if (!texture) return {};  // drawn without one, it would hide the item
    // Grows slowly at first: 6 of 12 gives about 0.31, and 12 gives 1.
    const float strength = std::pow(static_cast<float>(plus) / MostPlus, 1.7f);
    glow = engine::Material::Make("Tornvale/ItemOption", "option +" + std::to_string(plus));
    glow->Set("_OptionTex", texture);
    glow->Set("_Scroll", engine::Vec4(0, -0.22f, 0, 0));  // upwards
    glow->Set("_Gain", strength);
  }
  return *glow;
}

}  // namespace world
