#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "hud/kit/item_drag.h"
#include "net/records/item_moves.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net

namespace features {

class MovesUnderWay;
class OwnCharacterSource;

// Carries things from one bag to another one: own, storage, guild's or pet's. Where a server takes
// only whole stacks, a part is split off first, and follows once that is done. Owned by the app;
// main thread only.
class BagTransfers {
 public:
  using Item = net::InventoryItem;
  static constexpr int AnySlot = -1, All = 0;

  BagTransfers(hud::HudKit& kit, OwnCharacterSource& own, MovesUnderWay& moves)
      : kit_(kit), own_(own), moves_(moves) {}

  engine::Callback<std::uint32_t()> Keeper;  // whom one talks to; storages are his
  engine::Callback<std::string(const Item&)> NameOf;
  engine::Callback<bool(net::BagKind)> IsOpen;  // else nothing goes there later on
  engine::Callback<bool()> Rests;  // things lie on a table or in a furnace: nothing is carried

  void OnSession(net::GameSession& session);
  void OnLeaveWorld() { rest_.reset(); }
  static constexpr bool RunsInBackground = true;
  void Tick(double now);

  void Carry(const Item& item, net::BagId from, net::BagId to, int slot = AnySlot, int count = All);
  // Asks for the number first when there are several, and part of them is wanted.
  void CarrySome(const Item& item, net::BagId from, net::BagId to, int slot = AnySlot);
  void Drop(const hud::ItemDragState::Cargo& cargo, net::BagId to, int slot);

 private:
  struct Rest {
    net::MoveKind After;  // this has split the part off,
    std::uint8_t Slot;    // into here
    net::BagId From, To;
    int Target;  // or any slot
    double Until;
  };
  bool SaysWhyNot() const;  // false: things can be carried now
  // For any slot the first free one; -1: it is full, which is said.
  int SlotFor(net::BagId bag, int slot) const;
  const Item* Find(const Item& item, net::BagId in) const;  // null: it isn't there any more
  bool Send(net::BagId from, net::BagId to, int source, int target, int count);
  void Hear(const net::ItemMoveRecord& moved);

  hud::HudKit& kit_;
  OwnCharacterSource& own_;
  MovesUnderWay& moves_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  std::optional<Rest> rest_;
  double now_ = 0;
};

}  // namespace features
