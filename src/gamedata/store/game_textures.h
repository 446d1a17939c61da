#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/handle.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/store/texture_cache.h"

namespace gamedata {

struct GameSnapshot;

// Textures of the game's pictures, by their paths. Handles read as none after a new load, so ask
// again each frame. Owned by the `GameDataContext`; main thread only.
class GameTextures {
 public:
  explicit GameTextures(bool allMipmaps = false);  // interface pictures too

  // From Media; without it a transparent picture.
  engine::Handle<engine::Texture> InterfaceTexture(std::string_view path);
  // The same, read and decoded beside the frames: none until then.
  engine::Handle<engine::Texture> InterfaceTextureWhenReady(std::string_view path);
  // One of many that show for a while, such as those of the map; asked for again, it is made anew.
  void ForgetInterfaceTexture(std::string_view path) { interface_.Forget(path); }
  // Those of the start screens and of loading, which no world needs; they come back when asked for.
  void ForgetStartPictures();
  // The default icon for an unknown object.
  engine::Handle<engine::Texture> ItemIcon(std::uint32_t objectId);
  // From Data, for models.
  engine::Handle<engine::Texture> DataTexture(std::string_view path) { return data_.Get(path); }
  void RequestDataTexture(std::string_view path) { data_.Request(path); }
  // `DataTexture` won't read or decode anything.
  bool IsDataTextureReady(std::string_view path) { return data_.IsReady(path); }
  // Takes what has been read for models and effects; answers how many.
  int PumpTextures(int atMost) {
    const int made = data_.Pump(atMost);
    return made + effects_.Pump(atMost - made);
  }
  // How fine those of models are: 0 to 2, where they are whole. Counts for all that show, too.
  void SetModelDetail(int detail);
  void ForgetDataTexture(std::string_view path) { data_.Forget(path); }
  void ReleaseDataTextures() { data_.Clear(); }
  // From Particles.
  engine::Handle<engine::Texture> EffectTexture(std::string_view path) {
    return decodeAside_ ? effects_.GetWhenReady(path) : effects_.Get(path);
  }
  void RequestEffectTexture(std::string_view path) { effects_.Request(path); }
  bool IsEffectTexturePending(std::string_view path) { return effects_.IsPending(path); }

  // Pictures of interface and effects are decoded beside the frames and read as none until then.
  // Off where every frame has to be complete.
  void DecodeAside(bool on) { decodeAside_ = on; }
  bool DecodesAside() const { return decodeAside_; }

  // By the store.
  void Use(std::shared_ptr<const GameSnapshot> snapshot);
  void PutSplash(const std::string& path, const engine::DevicePicture& picture);
  bool HasSplash() const { return !splash_.empty(); }

 private:
  engine::ThreadPool pool_;
  TextureCache interface_, data_, effects_;
  std::map<std::string, std::unique_ptr<engine::Texture>, std::less<>> splash_;
  std::shared_ptr<const GameSnapshot> snapshot_;
  std::unique_ptr<engine::Texture> placeholder_;
  bool decodeAside_ = false;
};

}  // namespace gamedata
