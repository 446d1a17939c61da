/*
 * Gives the walking tests the land of the sample game, as archives for planners and meshes and as
 * ground and obstacles for feet. The archives are shared, while each footing is built anew.
 */
#pragma once

#include <memory>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "support/sample_game.h"
#include "world/terrain/footing.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/region_parts.h"

namespace tests {

// The land of the sample game.
inline std::shared_ptr<const gamedata::GameSnapshot> ValeFiles() {
  // Opened at the first call and then kept, so that the tests of one run share the same archives.
  static const auto files = [] {
    const auto open = [](const char* name) {
      return std::make_shared<gamedata::Pk2Archive>(SampleGame() / name, gamedata::FormatKeys());
    };
    auto made = std::make_shared<gamedata::GameSnapshot>();
    made->Map = open("Map.pk2");
    made->Data = open("Data.pk2");
    return made;
  }();
  return files;
}

// All of it, as feet know it.
inline world::Footing ValeFooting() {
  // Reader and footing must use the same frame, or their positions would not agree.
  constexpr world::MapFrame Frame{{135, 92}};
  const auto source = world::RegionSource::Of(ValeFiles(), Frame, -1);
  world::Footing feet(Frame);
  // Six rows of five columns: 30 regions. A trace beyond them finds no ground.
  for (int row = 95; row <= 100; ++row)
    for (int column = 166; column <= 170; ++column) {
      world::RegionParts parts = source.Read({column, row});
      feet.Terrain.Add(std::move(parts.Region));
      feet.Objects.Take(std::move(parts.Cells));
    }
  return feet;
}

}  // namespace tests
