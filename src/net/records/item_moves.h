#pragma once

#include <cstdint>
#include <string>

#include "net/records/items.h"
#include "net/records/result.h"

// Things on their way between slots, and to and from the ground.
namespace net {

enum class MoveKind : std::uint8_t {
  Inside = 0,  // the bag: putting on and taking off too
  Gained = 6,  // picked up, or a reward
  Drop = 7,
  DropGold = 10,
  Gone = 14,  // used up, run out, taken
  AvatarOff = 35,
  AvatarOn = 36,
};

// In place of a slot: gold was gained.
inline constexpr std::uint8_t PurseSlot = 0xFE;

struct ItemMove {
  MoveKind Kind = MoveKind::Inside;
  std::uint8_t Source = 0, Target = 255;
  std::uint16_t Count = 1;
  std::uint64_t Gold = 0;

  void Fields(auto& f) {
    f("Kind", Kind);
    switch (Kind) {
      case MoveKind::Inside:
        f("Source", Source);
        f("Target", Target);
        f("Count", Count);
        return;
      case MoveKind::Drop:
        f("Source", Source);
        return;
      case MoveKind::DropGold:
        f("Gold", Gold);
        return;
      case MoveKind::AvatarOff:
      case MoveKind::AvatarOn:
        f("Source", Source);
        f("Target", Target);
        return;
      default:
        f.Stop("nobody asks for a move of kind " + std::to_string(static_cast<int>(Kind)));
    }
  }
};

// What has moved. Also made by the client, for what it changes without a server.
struct ItemMoveRecord {
  net::Result Result;
  MoveKind Kind = MoveKind::Inside;
  std::uint8_t Source = 255, Target = 255;
  std::uint16_t Count = 1;
  std::uint64_t Gold = 0;
  InventoryItem Item;  // that came

  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Kind", Kind);
    switch (Kind) {
      case MoveKind::Inside:
        f("Source", Source);
        f("Target", Target);
        f("Count", Count);
        return;
      case MoveKind::Gained:
        f("Target", Target);
        if (Target == PurseSlot)
          f("Gold", Gold);
        else
          f("Item", Item);
        return;
      case MoveKind::Drop:
        f("Source", Source);
        return;
      case MoveKind::DropGold:
        f("Gold", Gold);
        return;
      case MoveKind::Gone:
        f("Source", Source);
        f("Count", Count);
        return;
      case MoveKind::AvatarOff:
      case MoveKind::AvatarOn:
        f("Source", Source);
        f("Target", Target);
        return;
    }
    f.Stop("unknown move of kind " + std::to_string(static_cast<int>(Kind)));
  }
};

struct ItemMoved : ItemMoveRecord {};

}  // namespace net
