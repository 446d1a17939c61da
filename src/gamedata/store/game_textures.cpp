/*
 * Serves textures by path from three caches: interface pictures from Media, model textures from
 * Data, effect textures from Particles. The caches share one decoding pool, and `Use` moves them
 * together to the archives of a new snapshot. Interface pictures are looked for among the splash
 * pictures first, then in the snapshot, and before there is one a transparent placeholder stands
 * in.
 */
#include "gamedata/store/game_textures.h"

#include <algorithm>

#include "engine/graphics/picture.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace gamedata {
namespace {

constexpr std::string_view DefaultIcon = "icon/icon_default.ddj";
constexpr int Decoders = 2;
constexpr std::string_view StartFolder = "interface/outer/", LoadingFolder = "interface/loading/";

// Models and effects repeat their pictures and are seen from afar.
engine::TextureSettings InSpace() {
  return {.Wrap = engine::Wrap::Repeat, .Mipmaps = true};
}

}  // namespace

// The caches keep a reference to `pool_`, which the class declares before them, so it is made
// first and ends last.
GameTextures::GameTextures(bool allMipmaps)
    : pool_("GamePictures", Decoders),
      interface_("DDJ", {.Mipmaps = allMipmaps}, pool_),
      data_("texture", InSpace(), pool_),
      effects_("effect texture", InSpace(), pool_) {}

// A null snapshot empties the caches; splash pictures stay until `ForgetStartPictures`.
void GameTextures::Use(std::shared_ptr<const GameSnapshot> snapshot) {
  snapshot_ = std::move(snapshot);
  interface_.Use(snapshot_ ? snapshot_->Media : nullptr);
  data_.Use(snapshot_ ? snapshot_->Data : nullptr);
  effects_.Use(snapshot_ ? snapshot_->Particles : nullptr);
}

void GameTextures::PutSplash(const std::string& path, const engine::DevicePicture& picture) {
  splash_[path] = engine::Texture::FromDevicePicture(picture, {.Name = path});
}

engine::Handle<engine::Texture> GameTextures::InterfaceTexture(std::string_view path) {
  if (path.empty()) return {};
  // Splash pictures win over the archive, and need no snapshot. One whose texture is no longer
  // valid falls through to the steps below.
  if (const auto found = splash_.find(path); found != splash_.end() && found->second->StillValid())
    return found->second.get();
  // Loading may take one long frame: its picture has to be there before.
  const bool aside = decodeAside_ && !path.starts_with(LoadingFolder);
  if (snapshot_) return aside ? interface_.GetWhenReady(path) : interface_.Get(path);
  if (!placeholder_ || !placeholder_->StillValid()) {
    const engine::Picture transparent{.width = 1, .height = 1, .Rgba = {0, 0, 0, 0}};
    placeholder_ = engine::Texture::FromPicture(transparent, {.Name = "placeholder"});
  }
  return placeholder_.get();
}

void GameTextures::SetModelDetail(int detail) {
  // A 1024 by 1024 picture comes out 256 wide at detail 0, 512 at detail 1 and whole at detail 2.
  // Other numbers are clamped into that range.
  constexpr TextureCache::Detail Details[] = {{256, 2}, {512, 1}, {}};
  data_.SetDetail(Details[std::clamp(detail, 0, 2)]);
  // Takes at most one picture per call, so refining goes on only while this is called again, with
  // an unchanged detail too, or while somebody pumps.
  if (data_.IsRefining()) data_.Pump(1);
}

void GameTextures::ForgetStartPictures() {
  splash_.clear();
  interface_.ForgetFolder(StartFolder);
  interface_.ForgetFolder(LoadingFolder);
}

// With a snapshot this goes past the splash pictures and `decodeAside_`; without one it gives what
// `InterfaceTexture` has.
engine::Handle<engine::Texture> GameTextures::InterfaceTextureWhenReady(std::string_view path) {
  return snapshot_ ? interface_.GetWhenReady(path) : InterfaceTexture(path);
}

engine::Handle<engine::Texture> GameTextures::ItemIcon(std::uint32_t objectId) {
  const ObjectRow* row = snapshot_ ? snapshot_->Reference->ObjectById(objectId) : nullptr;
  if (row && !row->IconPath.empty()) {
    const auto icon = InterfaceTexture(row->IconPath);
    // While the icon is pending, none is returned, so the default doesn't show for a moment first.
    // Once the icon is known to be missing, neither condition holds and the default follows.
    if (icon || interface_.IsPending(row->IconPath)) return icon;
  }
  return InterfaceTexture(DefaultIcon);
}

}  // namespace gamedata
