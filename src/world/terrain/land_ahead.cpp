/*
 * Keeps one loader for each place where a world may begin, so that its first region is read before
 * the world opens. IsReady makes the loader and is then asked again until the reading is done;
 * Take hands the loader over with what it has read, and Forget drops it.
 */
#include "world/terrain/land_ahead.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/game_snapshot.h"
#include "world/terrain/map_tables.h"

namespace world {

using Loader = std::unique_ptr<RegionLoader>;

bool LandAhead::IsReady(const Files& files, RegionPlace place, float yawSign) {
  if (!files || !files->Map) return true;  // whoever opens the world says so
  // Loaders of other files would give regions of the wrong map.
  std::erase_if(loaders_, [&](const Loader& one) { return one->Source().Files != files; });
  auto found = std::ranges::find(loaders_, place,
                                 [](const Loader& one) { return one->Source().Frame.Base; });
  if (found == loaders_.end()) {
    found = loaders_.insert(
        found, std::make_unique<RegionLoader>(RegionSource::Of(files, {place}, yawSign)));
    (*found)->Request(place);
  }
  // A reading that failed is done too; the parts then tell the problem.
  return !(*found)->IsReading();
}

Loader LandAhead::Take(const Files& files, RegionPlace place) {
  // The files must match as well, as the loader may have been made for earlier ones.
  const auto found = std::ranges::find_if(loaders_, [&](const Loader& one) {
    return one->Source().Files == files && one->Source().Frame.Base == place;
  });
  if (found == loaders_.end()) return nullptr;
  Loader taken = std::move(*found);
  loaders_.erase(found);
  return taken;
}

void LandAhead::Forget(RegionPlace place) {
  std::erase_if(loaders_, [&](const Loader& one) { return one->Source().Frame.Base == place; });
}

}  // namespace world
