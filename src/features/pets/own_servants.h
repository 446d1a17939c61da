#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "net/records/pets.h"
#include "world/player/surroundings.h"

namespace engine {
class Texture;
}
namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace net {
class GameSession;
}

namespace world {
struct EntityRecord;
}

namespace features {

class PetList;

// Who serves the own character: pets, the ride or cart, and the soldier that the guild lends it.
// One of them is the current one, whom keys and things mean. Owned by the app; main thread only.
class OwnServants {
 public:
  OwnServants(gamedata::GameDataContext& data, const PetList& pets);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnOtherCharacter();

  // One at a time: another one changes nothing until the first has gone.
  void SetOwnSoldier(std::uint32_t uniqueId, std::uint32_t refId);
  void ClearOwnSoldier(std::uint32_t uniqueId);  // 0: whoever it is
  std::uint32_t OwnSoldier() const { return soldier_; }
  engine::Handle<engine::Texture> SoldierIcon() const;
  float SoldierHealth() const;  // of 1; full while nobody knows

  // A pet, or the ride or cart under the own character; null for anybody else.
  const net::PetRecord* PetInfoFor(std::uint32_t uniqueId);

  // What carries it or its goods first, the soldier last. Valid until the next call.
  const std::vector<std::uint32_t>& Ids() const;
  std::uint32_t Current() const;  // the first one until another is chosen; 0: nobody is out
  void Choose(std::uint32_t uniqueId) { chosen_ = uniqueId; }
  bool SelectNextPet();  // around and around; false: there is no other

 private:
  const net::PetRecord* TransportInfoFor(std::uint32_t uniqueId);
  const world::EntityRecord* Find(std::uint32_t uniqueId) const;
  const gamedata::ObjectRow* RowOf(std::uint32_t refId) const;

  gamedata::GameDataContext& data_;
  const PetList& pets_;
  world::Surroundings around_;
  std::uint32_t soldier_ = 0, soldierRef_ = 0;
  std::uint32_t chosen_ = 0;
  std::uint32_t called_ = 0;  // the last one to ride on
  mutable std::vector<std::uint32_t> ids_;
  net::PetRecord transport_;  // as it was last asked for
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
