#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "automation/hunt/hunt_rules.h"
#include "engine/core/geometry.h"

namespace automation {

enum class ReviveChoice : std::int32_t;

// In metres, as the player reads X and Y; each dungeon has its own.
struct HuntPlace {
  engine::Vec2 At{0};
  std::uint16_t Dungeon = 0;  // 0: the land
};
float DistanceBetween(const HuntPlace& a, const HuntPlace& b);  // endless between two worlds
// From its middle: whoever has come there by a scroll or a revival is in town. Monsters graze
// within it, too.
inline constexpr float TownReaches = 150;  // m

// The own character.
struct HuntSelf {
  HuntPlace Place;
  bool Dead = false, Sits = false, Rides = false;
  bool Walks = false;   // has an order
  bool Busy = false;    // in the middle of a skill, or thrown down
  bool IsSent = false;  // to a place on the map, or to somebody: a skill would end that
  bool Reads = false;   // a scroll, or casts what a thing does
  bool BagFull = false;
  bool MayRage = false;  // his gauge is full, and he doesn't yet
  float Health = 1;      // his share of it
};

struct HuntMonster {  // alive
  std::uint32_t Id = 0, Kind = 0;
  engine::Vec2 At{0};
  std::uint8_t Rarity = 0;
  bool StrikesParty = false;
};

// Whoever is behind a blow: who sits on that horse, or keeps that pet.
struct HuntStriker {
  enum class Side : std::uint8_t { Nobody, Monster, Own, Party, Stranger };
  Side Of = Side::Nobody;
  std::uint32_t Id = 0;
};

// Somebody whom he goes with.
struct HuntLeader {
  std::uint32_t Id = 0;            // 0: not in view
  std::optional<HuntPlace> Place;  // none: nobody knows
  bool Rides = false;
};

struct HuntThing {  // on the ground; he may have it
  std::uint32_t Id = 0, Kind = 0;
  engine::Vec2 At{0};
  bool Gold = false;
  bool Liked = true;  // by his filter
};

// All that the hunt sees of the game and can do in it: the same as a finger, without a word to the
// player and without a question. Nothing here waits for an answer.
class AutoHuntCallbacks {
 public:
  virtual ~AutoHuntCallbacks() = default;

  virtual AutoHuntBlock CheckAutoHuntAllowed(HuntFeature kind) const = 0;
  virtual void ShowAutoHuntRefusal(HuntFeature kind, AutoHuntBlock block) = 0;
  virtual void Say(std::string_view key, std::string_view value = {}) = 0;  // a text of the game
  virtual float Chance() = 0;                                               // from 0 on, below 1

  // ---- What he sees
  virtual std::optional<HuntSelf> Self() const = 0;  // none: no world is open
  virtual bool OthersLead() = 0;                     // the player, or who goes before the hunt
  // Where the player has had himself led, once he is there.
  virtual std::optional<HuntPlace> TakeNewCentre() = 0;
  virtual void ListMonsters(std::vector<HuntMonster>& into) const = 0;
  virtual std::optional<HuntMonster> Monster(std::uint32_t id) const = 0;  // none: dead, or gone
  virtual void ListThings(std::vector<HuntThing>& into, float reach) const = 0;
  virtual bool IsThere(std::uint32_t id) const = 0;
  virtual bool IsWayOpen(engine::Vec2 to) const = 0;  // straight

  // ---- Fights
  virtual std::uint32_t Selected() const = 0;
  virtual void Select(std::uint32_t id) = 0;  // 0: nobody
  virtual void Strike(std::uint32_t id) = 0;
  virtual void BreakOff() = 0;  // whatever he does to others
  virtual bool MayCast(std::uint32_t skill) const = 0;
  virtual bool Cast(std::uint32_t skill) = 0;  // at whom he has selected; false: refused
  virtual bool HasBuff(std::uint32_t skill) const = 0;
  virtual std::vector<std::uint32_t> SlotAttacks() const = 0;  // skills in the quick slots
  virtual void Rage() = 0;
  // Somebody of the party in reach, by his name or, without one, anybody, who lacks that buff or
  // lies dead. 0: nobody.
  virtual std::uint32_t MemberFor(std::uint32_t skill, std::string_view name, bool dead) const = 0;

  // ---- Company
  virtual HuntStriker StrikerBehind(std::uint32_t id) const = 0;
  virtual std::string PartyLeader() const = 0;  // empty: nobody but himself
  virtual HuntLeader FindLeader(std::string_view name) const = 0;

  // ---- Ways
  virtual void WalkTo(engine::Vec2 point) = 0;                  // straight
  virtual void LeadTo(const HuntPlace& to, float shortBy) = 0;  // around whatever is in the way
  virtual bool IsLed() const = 0;                               // by the last of these
  virtual void StopWalking() = 0;
  virtual void StandUp() = 0;
  virtual void GetOff() = 0;
  virtual void GetOn() = 0;  // if his horse is out
  // Whoever is below the ground comes out at its door.
  virtual HuntPlace OnLand(const HuntPlace& place) const = 0;
  // Its middle; from a dungeon the nearest to its door.
  virtual std::optional<HuntPlace> NearestTown() const = 0;
  virtual bool IsInTown() const = 0;  // and not in a field beside it

  // ---- Things
  virtual void PickUp(std::uint32_t id) = 0;
  virtual bool PetPicks() const = 0;  // so that he needn't
  virtual int HealthDraughts() const = 0;
  virtual bool WeaponWorks() const = 0;      // it isn't broken, and has its arrows
  virtual bool HasReturnScroll() const = 0;  // that needn't wait
  virtual bool ReadReturnScroll() = 0;       // false: he has none, or it has to wait
  virtual bool UseBuffScroll(std::uint32_t item) = 0;

  // ---- Death
  virtual bool IsWatched() const = 0;  // by the player
  // Shows him how one rises in so many seconds. True: he wants to choose himself.
  virtual bool LeavesRising(ReviveChoice plan, double seconds) = 0;
  virtual bool HasLifeScroll() const = 0;
  virtual bool UseLifeScroll() = 0;  // false: he has none
  virtual void Rise() = 0;           // at the return point
  virtual void AcceptCall() = 0;     // of whoever calls him back, if anybody does
};

// How far he still has to go: into another world it is the way to its door that counts.
float WayBetween(const AutoHuntCallbacks& app, const HuntPlace& a, const HuntPlace& b);

}  // namespace automation
