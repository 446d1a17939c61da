#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/geometry.h"

namespace gamedata {

class TextArena;
class TextTableReader;

// A place that gates, boats and scrolls lead to; file "teleportplace.txt".
struct TeleportPlaceRow {
  std::uint32_t Id = 0, Object = 0;  // the gate or NPC that stands there; 0: none
  std::string_view Name, ZoneKey;
  bool ExtraOptions = false, Appointed = false;
  std::uint16_t Region = 0;
  engine::Vec3 Position{0};  // in the region
  float Heading = 0;         // degrees, from the east towards the north
  engine::Vec2 Aside{0};     // where one arrives: so far to the east and north

  std::uint32_t Key() const { return Id; }
  static TeleportPlaceRow Read(const TextTableReader& table, TextArena& texts);
};

// From one place to another; file "teleportlink.txt".
struct TeleportLinkRow {
  std::uint32_t Place = 0, Destination = 0;
  std::int32_t Fee = 0;
  int LevelFrom = 0, LevelTo = 0;  // 0: any
  bool Odd = false;                // it asks for something that only the server knows

  std::uint32_t Key() const { return Place; }
  static TeleportLinkRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
