#pragma once

#include <memory>
#include <vector>

#include "world/terrain/region_loader.h"

namespace gamedata {
struct GameSnapshot;
}

namespace world {

// The regions in which worlds are about to begin, read beside the frames: else the frame that opens
// a world would read its own. Owned by the app; main thread only.
class LandAhead {
 public:
  using Files = std::shared_ptr<const gamedata::GameSnapshot>;

  // Begins to read at the first call for a place; true once that is done. Places that are asked for
  // in turns don't disturb each other.
  bool IsReady(const Files& files, RegionPlace place, float yawSign);
  // For the world that begins there; null when nobody has asked for that place.
  std::unique_ptr<RegionLoader> Take(const Files& files, RegionPlace place);
  void Forget(RegionPlace place);  // no world begins there

 private:
  std::vector<std::unique_ptr<RegionLoader>> loaders_;  // one for each place
};

}  // namespace world
