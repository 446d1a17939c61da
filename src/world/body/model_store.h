#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "engine/platform/thread_pool.h"
#include "world/body/body_settings.h"
#include "world/body/joined_parts.h"
#include "world/body/model.h"

namespace engine {
class Scene;
}
namespace gamedata {
struct GameSnapshot;
class GameTextures;
}  // namespace gamedata

namespace world {

class BodyModel;
class SharedMotions;
class ShownModel;

// Every model in use, each read once. Files are read and checked on workers where they are asked
// for ahead. Models that nothing shows any more stay while there is room, the oldest go first.
// Owned by the app; main thread only.
class ModelStore {
 public:
  ModelStore(engine::Scene& scene, gamedata::GameTextures& textures,
             const BodySettings& settings = NormalSettings);
  ~ModelStore();

  std::size_t MostPictureBytes = std::size_t{256} << 20;  // of all models together

  // New game data: models are read anew from now on; what shows old ones keeps them.
  void Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot);
  const gamedata::GameSnapshot* Data() const { return snapshot_.get(); }  // null before any

  // Null with what is wrong. Waits for a model that is being read.
  std::shared_ptr<const Model> Get(std::string_view path, std::string& error);
  void Request(std::string_view path);
  bool IsReady(std::string_view path);  // `Get` won't wait for its files and pictures
  bool Exists(std::string_view path) const;
  // The models of a `.cpd`.
  std::vector<std::string> ReadCompound(std::string_view path, std::string& error) const;

  engine::Scene& Objects() const { return scene_; }
  gamedata::GameTextures& Textures() const { return textures_; }
  const BodySettings& Settings() const { return settings_; }
  // Told of each item that any body puts on, and of the models that show it.
  engine::Event<BodyModel*, std::string_view, int, std::vector<ShownModel>>
      Worn;  // body, item, plus
  JoinedPartsStore JoinedSkins;
  // Of all models, also those that show already.
  void ShowMirrors(bool show);
  // Laid over things that were made better; the same one for each plus. None for 0.
  engine::Handle<engine::Material> OptionGlow(int plus);

 private:
  static constexpr BodySettings NormalSettings{};
  struct Entry {
    std::future<ModelParts> Reading;
    std::optional<ModelParts> Read;  // until it is made
    std::shared_ptr<const Model> Ready;
    std::string Error;
    std::vector<std::string> Pictures;  // of `Ready`
    std::uint64_t LastUse = 0;
  };
  Entry& Find(std::string_view path);
  static void Take(Entry& entry);  // what has been read; waits for it
  void Make(Entry& entry);
  void MakeRoom();

  engine::Scene& scene_;
  gamedata::GameTextures& textures_;
  const BodySettings& settings_;
  std::shared_ptr<const gamedata::GameSnapshot> snapshot_;
  std::shared_ptr<SharedMotions> motions_;
  std::unordered_map<std::string, Entry> entries_;  // by normalized path
  struct Picture {
    int Users = 0;          // models
    std::size_t Bytes = 0;  // as they are counted
  };
  std::unordered_map<std::string, Picture> pictures_;  // by path
  std::size_t pictureBytes_ = 0;
  std::uint64_t uses_ = 0;
  bool mirrors_ = true;
  std::unordered_map<int, std::unique_ptr<engine::Material>> glows_;
  engine::ThreadPool workers_;
};

}  // namespace world
