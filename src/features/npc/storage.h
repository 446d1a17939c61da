#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/storage/storage_window.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
class GuardValueTable;
struct StoreContents;
}  // namespace net

namespace features {

class Bag;
class BagTransfers;
class NpcMenu;
class NpcTalk;
class OwnCharacterSource;
class Tidying;

// What a storekeeper keeps for the own character and for his guild, and how it is put in order.
// Owned by the app; main thread only.
class Storage {
 public:
  static constexpr bool RunsInBackground = true;

  using Item = net::InventoryItem;
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    const net::GuardValueTable& Guard;
    NpcTalk& Talk;
    NpcMenu& Menu;
    features::Bag& Bag;
    BagTransfers& Transfers;
    Tidying& Tidy;
  };
  explicit Storage(const Services& services);

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void OnLeaveWorld() {
    heldAlone_ = false;
    if (!asked_.empty()) leftUntil_ = now_ + Echoes;
    asked_.clear();
  }

  bool IsOpen() const { return window_.Open && !window_.OfGuild; }  // the own one
  void OpenGuilds() { Ask(true); }                                  // at whoever he talks to
  void DepositToStorage(const Item& item, int slot = -1);
  void TakeFromStorageWithAmount(const Item& item);
  void AskStorageGoldWithdrawal();
  void AskStorageGoldDeposit();

 private:
  void FillWindow();
  void JoinBag();
  void Ask(bool guild);
  void HearOpened(const net::StoreContents& contents, bool guild);
  net::BagId Shown() const;        // the bag that the window shows
  const net::Bag* Stored() const;  // null: it never was open
  void MoveGold(bool in, std::int64_t amount);
  bool MayTidy(bool order) const;
  void StartAutoSort(bool order);

  Services services_;
  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  NpcTalk& talk_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::StorageWindow window_;
  static constexpr double Echoes = 5;  // seconds in which answers come that nobody awaits any more
  std::vector<bool> asked_;            // for the guild's or the own one, not answered yet
  double now_ = 0, leftUntil_ = 0;     // the second: he didn't wait for what he had asked for
  bool heldAlone_ = false;             // the guild's, open without a talk whose end would free it
};

}  // namespace features
