#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "dice/tally.h"
#include "net/records/own_character.h"

namespace features {
class PetList;
}
namespace gamedata {
struct ReferenceData;
}
namespace hud {
class QuickSlotBar;
struct BuffIcon;
}  // namespace hud
namespace net {
struct CharacterStats;
struct StallInfo;
}  // namespace net
namespace realm {
class Realm;
}
namespace world {
class EntityManager;
}

namespace dice {

// What one side takes somebody to be: texts, by what they are about.
using Facts = std::map<std::string, std::string, std::less<>>;

// Somebody in view, as the realm has him.
struct Neighbour {
  std::string Name, Look;  // the look: a line for each field
  bool IsThing = false;
  net::Place At;  // region 0: he walks, or has walked just now
};

// What the realm knows of somebody who plays.
struct RealmView {
  Facts Own;                                  // none: he isn't there
  std::map<std::uint32_t, Neighbour> Around;  // whom it shows him, and himself
  Tally Counted;
  bool Casts = false;  // a skill holds him where he is
};
RealmView ViewOf(realm::Realm& realm, std::string_view name);

// What the client takes the same to be.
struct OwnView {
  const net::OwnCharacterState& Own;
  const features::PetList& Pets;
  const net::StallInfo& Stall;              // that he is in
  const net::CharacterStats* Stats;         // null: not told yet
  const hud::QuickSlotBar& Slots;           // how long what has to wait
  double SlotsRest;                         // since they changed, in seconds
  const std::vector<hud::BuffIcon>& Buffs;  // as they show
  const std::set<std::uint32_t>& ToldLate;  // of them: nobody knows how long they last
  const gamedata::ReferenceData& Data;
  double Now;  // real time, by which they end
};
// Empty: both say the same.
std::string Disagreement(const OwnView& client, const RealmView& realm);
// The same of everybody in view. `places`: also where they are, once it is quiet.
std::string Disagreement(const world::EntityManager& shown, const RealmView& realm, bool places);

}  // namespace dice
