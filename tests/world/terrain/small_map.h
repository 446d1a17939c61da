/*
 * Builds small maps for the terrain tests. RegionOf fills a region from a height rule, and
 * SmallMap writes such regions and other files into a temporary folder, which Files offers as the
 * map archive of a game snapshot. Heights are taken by the point's number on the whole map, so
 * neighbouring regions agree along their borders.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <functional>
#include <memory>

#include "engine/platform/files.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/formats/dungeon_file.h"
#include "gamedata/formats/region_file.h"
#include "gamedata/formats/walking_file.h"
#include "gamedata/store/game_snapshot.h"
#include "sample/files/models/format_writer.h"
#include "support/temporary_folder.h"
#include "world/terrain/region_place.h"

namespace tests {

// Rough land without any pattern, the same from every region's side.
inline float RoughHeight(int x, int z) {
  return 40 * std::sin(static_cast<float>(x) * 0.7f) * std::cos(static_cast<float>(z) * 1.3f) +
         static_cast<float>((x * 7 + z * 13) % 11 + 20);
}

// A region whose height at each point of the map follows a rule.
inline gamedata::RegionFile RegionOf(world::RegionPlace place,
                                     const std::function<float(int, int)>& height) {
  using gamedata::RegionFile;
  RegionFile file;
  // The grid reaches one point beyond the region on each side, row by row with x running fastest,
  // and those points have the heights of the neighbours.
  for (int z = -1; z <= RegionFile::Points; ++z)
    for (int x = -1; x <= RegionFile::Points; ++x)
      file.HeightGrid.push_back(
          height(place.Column * RegionFile::Cells + x, place.Row * RegionFile::Cells + z));
  file.Tiles.resize(RegionFile::Points * RegionFile::Points);
  file.Shade.assign(RegionFile::Points * RegionFile::Points, 255);
  file.Flags.resize(RegionFile::Cells * RegionFile::Cells);
  // The tiles stay 0, so each point uses this first entry.
  file.TileIds = {6};
  return file;
}

// A map in a folder, in place of an archive.
class SmallMap {
 public:
  void Put(const std::string& path, engine::ByteView bytes) {
    // Folders are made on the way, and an existing file is replaced, which lets a test damage a
    // region later.
    engine::MakeFolders((folder_ / path).parent_path());
    engine::ReplaceFile(folder_ / path, bytes);
  }
  template <class File>
  void PutFile(const std::string& path, const File& file) {
    Put(path, sample::WriteFormat(file));
  }
  void PutRegion(world::RegionPlace place, const gamedata::RegionFile& file) {
    PutFile(fmt::format("region/{}x{}.rgn", place.Column, place.Row), file);
  }
  std::shared_ptr<const gamedata::GameSnapshot> Files() const {
    // Only Map is set; a test that needs Data or Reference adds it to a copy.
    auto files = std::make_shared<gamedata::GameSnapshot>();
    files->Map = std::make_shared<gamedata::FolderArchive>(folder_.Path());
    return files;
  }

 private:
  TemporaryFolder folder_;
};

}  // namespace tests
