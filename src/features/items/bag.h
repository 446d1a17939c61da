#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "features/items/item_targets.h"
#include "hud/body/body_preview.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/item_moves.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace net {
class GameSession;
}

namespace features {

class ItemUse;
class MovesUnderWay;
class OwnCharacterSource;
class ServerTime;

// The window of the own bag, and what the player does there: things are moved, worn, split, linked
// and dropped. Owned by the app; main thread only.
class Bag {
 public:
  static constexpr bool RunsInBackground = false;

  using Item = net::InventoryItem;

  struct Services {
    hud::HudKit& Kit;
    gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    ItemUse& Use;
    world::ModelStore& Models;
    const net::RecordTables& Tables;
    MovesUnderWay& Moves;
    const ServerTime& Time;
  };
  explicit Bag(const Services& services);

  engine::Callback<void(const Item&)> Link;  // into the chat
  engine::Callback<int()> Pages;             // that the server grants, at least
  bool LongTips = false;
  engine::Callback<double(const Item&)> TimePassed;  // seconds since its services were told
  // What other windows do with things: asked while the bag is open.
  engine::Callback<bool(const Item&)> IsMarked;  // a rule or an attribute is meant for it
  engine::Callback<std::vector<std::uint32_t>(const Item&)> SkillsOf;  // of a thing that is worn
  ItemTargets Targets;                   // open windows that take things
  engine::Callback<bool()> StoresGold;   // an open storage takes it:
  engine::Callback<void()> DepositGold;  // this asks how much
  // Something from another bag is let go over a slot of this one.
  engine::Callback<void(const hud::ItemDragState::Cargo&, int slot)> TakeFromOther;
  // The same beside all windows, out of a pet's bag.
  engine::Callback<void(const Item&, std::uint32_t petId)> DropFromPet;

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void OnLeaveWorld();

  bool IsHeld(const Item& item) const;  // lies before others, in a stall or an exchange
  bool IsInventoryMoveBlocked(int from, int to) const;
  bool SaysWhyBlocked(int from, int to) const;  // false: it isn't
  // A count of 0 between two slots of the bag means all of it.
  void MoveInventoryItem(const Item& item, int slot, int count);
  void WearItem(const Item& item);
  void TakeOffCostume(const Item& costume);
  // To the open window that takes things; else it is worn or put off, else used.
  void RouteItemToOpenWindow(const Item& item);
  void AskDropItem(const Item& item);
  bool MayDropGold() const;  // or put it into an open storage
  void AskDropGold();
  // Whether a thing is to lie on the ground, where anybody can take it; the dead are told why not.
  void AskDrop(std::function<void()> yes);
  std::vector<std::uint32_t> Skills() const;  // that worn things grant now

 private:
  void MoveCostume(const std::optional<net::ItemMoveRecord>& move);
  int SlotToTakeOff() const;  // of the bag; -1: it is full, which is said
  void FillWindow();
  std::vector<hud::ItemGrid::Item> Items();
  int ThingsWithTime() const;  // that still runs
  void DropOnSlot(const hud::ItemDragState::Cargo& cargo, int slot);
  void AskSplit(const Item& item, int slot);
  void OnInventoryOperation(const net::ItemMoveRecord& moved);
  void Ask(std::string_view question, std::string_view otherwise, std::function<void()> yes);
  bool MayDrop() const;                    // the dead keep what they have, and are told
  int FreeSlot() const;                    // of the bag; -1: it is full
  int SlotToWear(const Item& item) const;  // -1: nowhere
  const Item* OwnItem(int slot) const;
  const gamedata::ObjectRow* RowOf(const Item& item) const;
  std::string TapLabel(const Item& item) const;
  std::string_view TargetTitle() const;  // of the open window that takes things
  std::string_view TargetHeading();      // the same, and whose it is

  hud::HudKit& kit_;
  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  ItemUse& use_;
  const net::RecordTables& tables_;
  MovesUnderWay& moves_;
  const ServerTime& time_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::BodyPreview body_;
  hud::InventoryWindow window_;
  int withTime_ = 0;  // as the window shows them
  std::string heading_;
  int neededLevel_ = 0;  // for what he wants to wear now; 0: he may
};

}  // namespace features
