#pragma once

#include <optional>
#include <string>

#include "automation/walk/land_tile.h"
#include "engine/platform/digests.h"
#include "engine/platform/files.h"

namespace automation {

// Land tiles from earlier starts, a file for each place, so that the first way of a day needn't
// wait until the land is made into polygons again. What was made of other ground doesn't count. Any
// thread.
class KeptTiles {
 public:
  KeptTiles() = default;  // keeps none
  // `version`: of whoever makes them.
  KeptTiles(engine::Path folder, std::string version)
      : folder_(std::move(folder)), version_(std::move(version)) {}

  // `ground`: all that a tile is made of.
  std::optional<LandTile> Find(const TilePlace& place, const engine::Sha256Digest& ground) const;
  void Keep(const TilePlace& place, const engine::Sha256Digest& ground, const LandTile& tile) const;

  bool None() const { return folder_.empty(); }
  const std::string& Version() const { return version_; }

 private:
  engine::Path FileOf(const TilePlace& place) const;

  engine::Path folder_;
  std::string version_;
};

}  // namespace automation
