#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/shapes.h"
#include "gamedata/formats/region_file.h"

namespace gamedata {

// A `.dgn`: rooms below the ground and what stands in them, all in world points.
struct DungeonFile {
  static constexpr std::string_view Kind = "dungeon";

  struct Area {
    std::string NameKey, FloorKey;
    std::uint8_t Floor = 0;
    void Fields(auto& f) { f(NameKey, FloorKey, Floor); }
  };
  struct Room {
    engine::Bounds Box;
    std::uint16_t AreaNumber = 0;
    engine::Color Ambient, Fog;
    float FogStart = 0, FogEnd = 0;
    std::vector<std::uint16_t> Seen;  // the rooms that are drawn too while the camera is in it
    void Fields(auto& f) {
      f(Box.Least, Box.Greatest, AreaNumber, Ambient, Fog, FogStart, FogEnd, Seen);
    }
  };
  struct Model {
    PlacedModel Place;
    std::uint16_t RoomNumber = 0;
    void Fields(auto& f) { f(Place, RoomNumber); }
  };

  std::string Name;
  std::vector<Area> Areas;
  std::vector<Room> Rooms;
  std::vector<Model> Models;

  void Fields(auto& f) {
    MapFileHead(f, "TDGN", 1);
    f(Name, Areas, Rooms, Models);
    for (const Room& room : Rooms) {
      f.Require(room.AreaNumber < Areas.size(), "a room has no area");
      for (const std::uint16_t seen : room.Seen)
        f.Require(seen < Rooms.size(), "a room sees one that isn't there");
    }
    for (const Model& model : Models)
      f.Require(model.RoomNumber < Rooms.size(), "an object has no room");
  }
};

}  // namespace gamedata
