#pragma once

#include <cstdint>
#include <unordered_set>
#include <vector>

#include "engine/core/event.h"
#include "net/records/fortress.h"
#include "world/entities/side_questions.h"

namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace features {

class OwnServants;
class PetList;

// Who is with the own character and who against it beyond its own state: fortress war, marked
// guilds, arena and pets. Answers the registry of entities. Owned by the app; main thread only.
class OwnSide {
 public:
  OwnSide(const PetList& pets, const OwnServants& servants) : pets_(pets), servants_(servants) {}

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);

  // The own guild or its union holds that fortress: its merchants take no taxes.
  bool HoldsFortress(std::uint32_t fortress) const;
  bool HoldsAnyFortress() const;
  bool OwnsFortress(std::uint32_t fortress) const;  // the own guild itself
  std::uint32_t FortressAtWar() const { return fortressWar_ ? fortressAtWar_ : 0; }  // 0: none

 private:
  void Forget();  // another character's
  void JoinFortress(world::SideQuestions& side) const;
  void HearFortress(const net::FortressWar& told);

  const net::FortressFighter* FighterOf(std::uint32_t guildId) const;
  std::optional<world::FortressRelation> FortressRelationOf(std::uint32_t guildId) const;
  std::uint32_t OwnGuildId() const;  // 0: none

  const PetList& pets_;
  const OwnServants& servants_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::unordered_set<std::uint32_t> marked_;
  std::vector<net::FortressHolder> fortresses_;
  std::vector<net::FortressFighter> fighters_;
  std::uint32_t fortressAtWar_ = 0;
  bool fortressWar_ = false, arenaRuns_ = false;
};

}  // namespace features
