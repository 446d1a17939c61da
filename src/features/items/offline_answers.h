#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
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

class OfflineJourneys;

// What becomes of the wishes about things where no server answers them. What is dropped lies there
// until it is picked up. Owned by the app; main thread only.
class ItemAnswers {
 public:
  ItemAnswers(const rules::Tables& tables, OfflineJourneys& journeys)
      : tables_(tables), journeys_(journeys) {}

  std::function<void()> CallBack;  // the own character is read back to life

  // Moves that are somebody else's business: a merchant's.
  void On(net::MoveKind kind, std::function<void(const net::ItemMove&)> answer) {
    others_[kind] = std::move(answer);
  }

  // What lies on the ground, for whoever comes for it.
  struct Dropped {
    net::InventoryItem Item;
    std::uint64_t Gold;
  };
  std::optional<Dropped> Lies(std::uint32_t id) const;  // none: it has gone
  void Taken(std::uint32_t id);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() {
    dropped_.clear();
    cast_ = 0;
  }

 private:
  void Move(const net::ItemMove& wish);
  void Use(const net::UseItem& wish);
  void EndCast();
  // One is used up by now.
  void Work(const gamedata::ObjectRow& item, std::uint8_t otherSlot);
  // Remedies, tickets and the like.
  void Influence(const gamedata::ObjectRow& item, std::uint8_t otherSlot);
  void Lay(net::SpawnRecord shown, Dropped thing);
  void PickUp(std::uint32_t id);
  Dropped AsLying(const net::SpawnRecord& shown) const;

  const rules::Tables& tables_;
  OfflineJourneys& journeys_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::map<net::MoveKind, std::function<void(const net::ItemMove&)>> others_;
  std::map<std::uint32_t, Dropped> dropped_;  // by unique id
  std::uint32_t nextId_ = 30'000;
  std::uint32_t cast_ = 0;  // whose skill is being cast, by its kind; 0: none
};

}  // namespace features
