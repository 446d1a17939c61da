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

// What a fortress offers at its people; file "siegeservice.txt".
struct FortressServiceRow {
  enum class List : std::uint8_t { Blessings = 1, Dungeons = 2, Forge = 3 };

  std::uint32_t Fortress = 0;
  List In = List::Blessings;
  std::uint32_t Value = 0;  // by which a choice names it
  std::string_view NameKey;
  std::int64_t Gold = 0;
  std::string_view Code;  // of the skill or item

  std::uint32_t Key() const { return Fortress; }
  static FortressServiceRow Read(const TextTableReader& table, TextArena& texts);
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
