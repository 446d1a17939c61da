#pragma once

#include <memory>
#include <string>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
}
namespace features {
class Bag;
class Fights;
class GameMessages;
class ItemUse;
class NpcTalk;
class OwnCharacterSource;
class PetOrders;
class PetPickUp;
class PickUps;
class Revival;
class Scrolls;
}  // namespace features
namespace gamedata {
class GameDataContext;
struct ObjectRow;
struct SkillRow;
}  // namespace gamedata
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net
namespace world {
struct EntityRecord;
}

namespace automation {

class HuntRights;
class MapWalker;

// The app as the hunt sees it. Asks the registry itself, so that what the player hides from his
// sight changes nothing. Owned by the app; main thread only.
class HuntWorld final : public AutoHuntCallbacks {
 public:
  struct Services {
    engine::Engine& Engine;
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    features::OwnCharacterSource& Own;
    features::GameMessages& Messages;
    HuntRights& Rights;
    MapWalker& Walker;
    features::Fights& Fights;
    features::ItemUse& Use;
    features::Bag& Things;
    features::Scrolls& Scrolls;
    features::PickUps& PickUps;
    features::PetPickUp& Gathering;
    features::PetOrders& Pets;
    features::Revival& Revival;
    features::NpcTalk& Talk;
  };
  explicit HuntWorld(const Services& services) : services_(services) {}

  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld() { around_ = {}; }

  // What he has learned of it, whichever level was meant; null: nothing. Somebody must play.
  const gamedata::SkillRow* Learned(std::uint32_t skill) const;
  // Names, the nearest first, each once: for whoever chooses among them.
  std::vector<std::string> PeopleNear() const;
  std::vector<std::string> MonstersNear() const;
  std::uint32_t AskedSkill() const { return askedSkill_; }  // the last one that he was to cast

  AutoHuntBlock CheckAutoHuntAllowed(HuntFeature kind) const override;
  void ShowAutoHuntRefusal(HuntFeature kind, AutoHuntBlock block) override;
  void Say(std::string_view key, std::string_view value) override;
  float Chance() override;

  std::optional<HuntSelf> Self() const override;
  bool OthersLead() override;
  std::optional<HuntPlace> TakeNewCentre() override;
  void ListMonsters(std::vector<HuntMonster>& into) const override;
  std::optional<HuntMonster> Monster(std::uint32_t id) const override;
  void ListThings(std::vector<HuntThing>& into, float reach) const override;
  bool IsThere(std::uint32_t id) const override;
  bool IsWayOpen(engine::Vec2 to) const override;

  std::uint32_t Selected() const override;
  void Select(std::uint32_t id) override;
  void Strike(std::uint32_t id) override;
  void BreakOff() override;
  bool MayCast(std::uint32_t skill) const override;
  bool Cast(std::uint32_t skill) override;
  bool HasBuff(std::uint32_t skill) const override;
  std::vector<std::uint32_t> SlotAttacks() const override;
  void Rage() override;
  std::uint32_t MemberFor(std::uint32_t skill, std::string_view name, bool dead) const override;

  HuntStriker StrikerBehind(std::uint32_t id) const override;
  std::string PartyLeader() const override;
  HuntLeader FindLeader(std::string_view name) const override;

  void WalkTo(engine::Vec2 point) override;
  void LeadTo(const HuntPlace& to, float shortBy) override;
  bool IsLed() const override;
  void StopWalking() override;
  void StandUp() override;
  void GetOff() override;
  void GetOn() override;
  HuntPlace OnLand(const HuntPlace& place) const override;
  std::optional<HuntPlace> NearestTown() const override;
  bool IsInTown() const override;

  void PickUp(std::uint32_t id) override;
  bool PetPicks() const override;
  int HealthDraughts() const override;
  bool WeaponWorks() const override;
  bool HasReturnScroll() const override;
  bool ReadReturnScroll() override;
  bool UseBuffScroll(std::uint32_t item) override;

  bool IsWatched() const override;
  bool LeavesRising(ReviveChoice plan, double seconds) override;
  bool HasLifeScroll() const override;
  bool UseLifeScroll() override;
  void Rise() override;
  void AcceptCall() override;

 private:
  const net::OwnCharacterState& Own() const;
  HuntPlace Here() const;
  HuntMonster Seen(const world::EntityRecord& one) const;
  bool IsPrey(const world::EntityRecord& one) const;
  template <class Buffs>
  bool IsAmong(const Buffs& buffs, const gamedata::SkillRow& skill) const;
  bool ReachesSelected(const gamedata::SkillRow& skill) const;
  bool Needs(const world::EntityRecord& member, const gamedata::SkillRow& skill) const;
  const gamedata::ObjectRow* RowOf(const net::InventoryItem& item) const;
  template <class NameOf>
  std::vector<std::string> NamesNear(const NameOf& nameOf) const;
  template <class Fits>
  bool UseFirst(const Fits& fits);
  void TakeOver();
  bool IsLedByHand(double now);
  bool IsLedElsewhere();
  bool IsSent() const;

  Services services_;
  world::Surroundings around_;
  engine::Subscription taken_, tapped_;

  bool byHand_ = false;       // the player has told him where to go
  double handsOff_ = 0;       // until then he may go on
  double talksSince_ = -1;    // below 0: to nobody
  std::shared_ptr<int> led_;  // as long as the walker has an order of ours, it keeps another one
  std::optional<HuntPlace> goal_;  // of a way that somebody else has asked for
  std::optional<HuntPlace> newCentre_;
  std::uint32_t askedSkill_ = 0;
};

}  // namespace automation
