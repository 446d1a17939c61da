#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace gamedata {

class TextArena;
class TextTableReader;

// What a region is called and shows; file "regioncode.txt".
struct RegionRow {
  std::uint16_t Region = 0;
  std::string_view ZoneCode;
  std::string_view ZoneKey = "RN_CH_JANGAN";  // text key of its name
  std::string_view BannerKeys[2];             // of the lines under the name
  std::string_view LoadingPicture, WorldCode;

  std::uint16_t Key() const { return Region; }
  static RegionRow Read(const TextTableReader& table, TextArena& texts);
};

// "siegefortress.txt"
struct FortressRow {
  std::uint32_t Id = 0;
  std::string_view Code, NameKey;
  std::vector<std::uint16_t> Regions;
  std::vector<std::string_view> Npcs;  // code names
  std::int32_t Tax = 0;                // %

  std::uint32_t Key() const { return Id; }
  static FortressRow Read(const TextTableReader& table, TextArena& texts);
};

// "siegefortressreward.txt"
struct FortressRewardRow {
  std::uint32_t Fortress = 0;
  std::int32_t Rank = 0;
  std::string_view Item;  // code name
  std::int32_t Count = 0;

  std::uint32_t Key() const { return Fortress; }
  static FortressRewardRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
