#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/callback.h"
#include "hud/body/body_preview.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}

namespace features {

class OwnCharacterSource;

// Hands the bag to each new HUD and answers it: things are moved, worn, split, linked and dropped.
// Owned by the app; main thread only.
class Bag {
 public:
  using Item = net::InventoryItem;

  Bag(gamedata::GameDataContext& data, OwnCharacterSource& own, world::ModelStore& models);

  // In the world these are asked of the server; without it the made-up character changes at once.
  struct Requests {
    engine::Callback<void(const Item&, int slot, int count)> Move;
    engine::Callback<void(const Item&)> Use, Drop, Link;
    engine::Callback<void(std::uint64_t amount)> DropGold;
  } Server;
  bool LongTips = false;

  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld();

  // A count of 0 between two slots of the bag means all of it.
  void MoveInventoryItem(const Item& item, int slot, int count);
  void WearItem(const Item& item);
  void TapItem(const Item& item);  // worn or put off, else used
  void AskDropItem(const Item& item);
  void AskDropGold();

 private:
  void DropOnSlot(const Item& item, int slot, bool split);
  void AskSplit(const Item& item, int slot);
  void UseItem(const Item& item);
  int FirstFreeSlot() const;               // -1: the bag is full
  int SlotToWear(const Item& item) const;  // -1: nowhere
  const Item* OwnItem(int slot) const;
  const gamedata::ObjectRow* RowOf(const Item& item) const;
  std::string TapLabel(const Item& item) const;

  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  hud::BodyPreview body_;
  hud::GameHud* hud_ = nullptr;
};

}  // namespace features
