#pragma once

#include <cstdint>
#include <string>

#include "engine/core/event.h"
#include "features/basics.h"
#include "hud/panels/weapon_sets/weapon_sets_panel.h"
#include "hud/windows/weapon_sets/weapon_set_box.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct ItemMoveRecord;
}  // namespace net

namespace features {

class Bag;

// Three sets of weapon and shield for each character, one tap away. They are the client's own: the
// server only sees things move. Owned by the app; main thread only.
class WeaponSets {
 public:
  static constexpr bool RunsInBackground = true;

  WeaponSets(const Basics& basics, Bag& bag);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void Tick(double now);
  void Check() const;

  void SwitchWeaponSet(int set);
  const hud::WeaponSetStore& Sets() const { return panel_.Sets; }

 private:
  using Cargo = hud::ItemDragState::Cargo;
  void FillPanel();
  void FillBox();

  hud::WeaponSet InHands() const;
  int SlotOf(std::uint32_t item) const;  // where it's worn; -1: nowhere
  bool IsShield(std::uint32_t item) const;
  bool ShieldFits(std::uint32_t weapon) const;
  bool MayTake(int set, const Cargo& cargo) const;

  bool WearFromBag(std::uint32_t item);  // false: it isn't there
  void TakeBack();
  void Hear(const net::ItemMoveRecord& moved);
  void StoreDroppedInSet(int set, const Cargo& cargo);
  void SaveHands(int set);
  void Changed();
  std::string Key() const;

  Basics basics_;
  Bag& bag_;
  hud::WeaponSetsPanel panel_;
  hud::WeaponSetBox box_;

  // What the last switch still waits for.
  struct Pending {
    int Before = -1;           // the set that comes back unless the weapon is worn
    int Next = -1;             // tapped meanwhile
    std::uint32_t Shield = 0;  // 0: none
    int Tries = 0;
    double Until = 0, TriedAt = -1;  // real seconds
  } pending_;
  engine::Subscription moved_;
};

}  // namespace features
