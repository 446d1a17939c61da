#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "net/records/characters.h"

namespace gamedata {
class GameDataContext;
}

namespace world {

// What the launch asked to see without a server. Each is opened once, as soon as the game's data
// are there; a load that fails is not tried again. Owned by the app.
class ViewerRequests {
 public:
  static constexpr bool RunsInBackground = false;

  explicit ViewerRequests(const gamedata::GameDataContext& data) : data_(data) {}

  std::optional<engine::Vec2> PendingWorldPos;   // in map coordinates
  std::string PendingDungeon;                    // its name
  std::uint32_t PendingModelId = 0;              // of an object
  std::vector<std::uint32_t> PendingEquipIds;    // what the model wears
  std::vector<std::uint8_t> PendingEquipPluses;  // of each of them

  // A position or a list that can't be read changes nothing.
  void AskForWorld(std::string_view position);  // "6000,1200"
  void AskForModel(std::string_view objectId);
  void AskForEquip(std::string_view items);  // "3637+7,3640"
  void AskForEquip(std::span<const net::WornItem> items);
  // What the next model is to wear; asked once.
  std::vector<net::WornItem> TakeEquip();

  // Whoever can show them fills these; until then the requests wait.
  std::function<void(engine::Vec2 position)> OpenWorld;
  std::function<void(const std::string& dungeon)> OpenDungeon;
  std::function<void(std::uint32_t objectId)> OpenModel;

  // One of them is on the screen: the start screens leave it to that.
  bool Showing = false;

  bool AnyPending() const {
    return PendingWorldPos || !PendingDungeon.empty() || PendingModelId != 0;
  }
  void Tick();

 private:
  const gamedata::GameDataContext& data_;
};

}  // namespace world
