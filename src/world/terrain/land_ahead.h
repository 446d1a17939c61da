#pragma once

#include <memory>

#include "world/terrain/region_loader.h"

namespace gamedata {
struct GameSnapshot;
}

namespace world {

// The region in which a world is about to begin, read beside the frames: else the frame that opens
// the world would read it. Owned by the app; main thread only.
class LandAhead {
 public:
  using Files = std::shared_ptr<const gamedata::GameSnapshot>;

  // Begins to read at the first call for a place; true once that is done.
  bool IsReady(const Files& files, RegionPlace place, float yawSign);
  // For the world that begins there; null when another place was asked for, or none.
  std::unique_ptr<RegionLoader> Take(const Files& files, RegionPlace place);
  void Forget() { loader_.reset(); }

 private:
  std::unique_ptr<RegionLoader> loader_;
};

}  // namespace world
