#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <utility>

#include "net/records/item_moves.h"
#include "net/records/spawn_record.h"
#include "world/player/surroundings.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
class GameSession;
struct UseItem;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

// What becomes of the wishes about things where no server answers them. What is dropped lies there
// until it is picked up. Owned by the app; main thread only.
class ItemAnswers {
 public:
  explicit ItemAnswers(const rules::Tables& tables) : tables_(tables) {}

  // Moves that are somebody else's business: a merchant's.
  void On(net::MoveKind kind, std::function<void(const net::ItemMove&)> answer) {
    others_[kind] = std::move(answer);
  }

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { dropped_.clear(); }

 private:
  struct Dropped {
    net::InventoryItem Item;
    std::uint64_t Gold;
  };
  void Move(const net::ItemMove& wish);
  void Use(const net::UseItem& wish);
  // Remedies, tickets and the like.
  void Influence(const gamedata::ObjectRow& item, std::uint8_t otherSlot);
  void Lay(net::SpawnRecord shown, Dropped thing);
  void PickUp(std::uint32_t id);
  Dropped AsLying(const net::SpawnRecord& shown) const;

  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::map<net::MoveKind, std::function<void(const net::ItemMove&)>> others_;
  std::map<std::uint32_t, Dropped> dropped_;  // by unique id
  std::uint32_t nextId_ = 30'000;
};

}  // namespace features
