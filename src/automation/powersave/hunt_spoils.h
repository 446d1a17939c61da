#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "net/records/actions.h"
#include "net/records/items.h"
#include "world/player/surroundings.h"

namespace features {
class OwnCharacterSource;
class PetList;
class PlayerStall;
}  // namespace features
namespace net {
class GameSession;
struct ItemMoveRecord;
}  // namespace net

namespace automation {

// How many pieces there are of each kind.
class PieceCount {
 public:
  void Take(const std::vector<net::InventoryItem>& things, int firstSlot);
  int Of(std::uint32_t kind) const;
  // What there is more of than before: `more(kind, pieces)`.
  template <class More>
  void Against(const PieceCount& before, const More& more) const {
    for (const auto& [kind, pieces] : pieces_)
      if (const int gained = pieces - before.Of(kind); gained > 0) more(kind, gained);
  }

 private:
  std::vector<std::pair<std::uint32_t, int>> pieces_;  // by kind
};

// The one count of what the own character brings home: monsters that he has beaten, and things that
// he has found. What his pets do is his. Owned by the app; main thread only.
class HuntSpoils {
 public:
  struct Services {
    features::OwnCharacterSource& Own;
    const features::PetList& Pets;
    const features::PlayerStall& Stall;
  };
  explicit HuntSpoils(const Services& services) : services_(services) {}

  engine::Event<std::uint32_t> Killed;      // its unique id
  engine::Event<std::uint32_t, int> Found;  // the kind of thing, and how many

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld() { around_ = {}; }

 private:
  void HearFights(net::GameSession& session);
  void HearThings(net::GameSession& session);
  bool IsOurs(std::uint32_t fighter) const;
  void HearBegun(const net::ActionRecord& begun);
  void HearResult(const net::ActionRecord& result);
  void HearImpact(const net::SkillImpactRecord& impact);
  void HearBlow(const net::HitRecord& blow, bool ours);
  void HearDeath(std::uint32_t one);
  void Fall(std::uint32_t one, bool ours, bool told);
  void HearMove(const net::ItemMoveRecord& moved);
  bool LiesInView(std::uint32_t kind) const;
  void HearPetBag(std::uint32_t pet);
  void CountBags();

  struct Fallen {
    std::uint32_t UniqueId = 0;
    bool Settled = false;  // nothing that comes later makes it somebody else's
  };

  Services services_;
  world::Surroundings around_;
  std::deque<std::uint32_t> ownCasts_;              // whose results may still come
  std::unordered_map<std::uint32_t, bool> struck_;  // monsters: by him the last time, or by others
  std::deque<Fallen> fallen_;                       // lately: each is told more than once
  PieceCount bag_;
  std::map<std::uint32_t, PieceCount> petBags_;  // by pet
  bool exchanges_ = false;
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
