#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/platform/bytes.h"

namespace gamedata {

// Which named area lies where, which music it has, and where the towns are.
class RegionSoundTable {
 public:
  static RegionSoundTable ParseRegionInfo(engine::ByteView file);  // "regioninfo.txt"
  void LoadAreaMusic(engine::ByteView file);                       // "effectenvsnd.txt"

  // The first of the region that covers the place, whose coordinates begin at the region's corner.
  // In a dungeon column and row are the bytes of its id. Empty: none.
  std::string_view AreaAt(int column, int row, float x, float z) const;
  std::string_view MusicOf(std::string_view area) const;  // empty: the music goes on
  // By a region's id; a dungeon is never one.
  bool IsTownRegion(std::uint16_t region) const {
    return (region & DungeonBit) == 0 && towns_.contains(region);
  }
  bool KnowsTowns() const { return !towns_.empty(); }

 private:
  static constexpr std::uint16_t DungeonBit = 0x8000;
  struct Area {
    std::string Name;
    bool Whole = false;
    float Left = 0, Near = 0, Right = 0, Far = 0;
  };
  static std::uint32_t KeyOf(int column, int row) {
    return static_cast<std::uint32_t>((row & 0xFF) << 8 | (column & 0xFF));
  }
  static std::optional<Area> ReadArea(const std::vector<std::string_view>& fields,
                                      const std::string& name);

  std::unordered_map<std::uint32_t, std::vector<Area>> areas_;
  std::unordered_set<std::uint32_t> towns_;
  std::unordered_map<std::string, std::string> music_;  // by area, in small letters
};

}  // namespace gamedata
