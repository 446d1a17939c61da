#pragma once

#include <cstdint>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/device_picture.h"
#include "engine/graphics/texture_array.h"
#include "engine/platform/thread_pool.h"

namespace gamedata {
class GameArchive;
}

namespace render {

// The ground's pictures, each in a layer of one texture for as long as a region shows it. They are
// read and decoded aside; until then a layer shows one colour. Main thread only.
class TileLayers {
 public:
  static constexpr int Size = 256, First = 16, Most = 128;
  TileLayers(std::shared_ptr<const gamedata::GameArchive> map, engine::ThreadPool& pool);

  // The layer of a picture; the first one for all that find no room. Each `Take` needs a `Release`.
  std::uint8_t Take(const std::string& path);
  void Release(std::uint8_t layer);
  bool FillNext();  // one that has been decoded; false when there is none
  bool Waiting() const { return !loading_.empty(); }
  void Restore();                                                // after a lost graphics device
  engine::TextureArray& Pictures() const { return *pictures_; }  // another one once it has grown

 private:
  struct Layer {
    std::string Path;
    int Users = 0;
  };
  struct Load {
    std::uint8_t Layer;
    std::string Path;
    std::future<std::optional<engine::DevicePicture>> Picture;
  };
  void MakeRoom(int layers);
  void Read(std::uint8_t layer);

  std::shared_ptr<const gamedata::GameArchive> map_;
  engine::ThreadPool& pool_;
  std::unique_ptr<engine::TextureArray> pictures_;
  std::vector<Layer> layers_;
  std::vector<Load> loading_;
};

}  // namespace render
