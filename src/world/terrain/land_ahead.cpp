#include "world/terrain/land_ahead.h"

#include "gamedata/store/game_snapshot.h"
#include "world/terrain/map_tables.h"

namespace world {
namespace {

bool Reads(const RegionLoader* loader, const LandAhead::Files& files, RegionPlace place) {
  return loader && loader->Source().Files == files && loader->Source().Frame.Base == place;
}

}  // namespace

bool LandAhead::IsReady(const Files& files, RegionPlace place, float yawSign) {
  if (!files || !files->Map) return true;  // whoever opens the world says so
  if (!Reads(loader_.get(), files, place)) {
    loader_ = std::make_unique<RegionLoader>(RegionSource::Of(files, {place}, yawSign));
    loader_->Request(place);
  }
  return !loader_->IsReading();
}

std::unique_ptr<RegionLoader> LandAhead::Take(const Files& files, RegionPlace place) {
  return Reads(loader_.get(), files, place) ? std::move(loader_) : nullptr;
}

}  // namespace world
