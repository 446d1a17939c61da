/*
 * Checks both sides of looting: that he picks up nothing he was to leave, and leaves nothing he
 * may have. Look keeps in lies_ since when each thing has been his to take; a request to pick one
 * up takes it out of the reckoning, and a new target or a long idle spell turns an old entry into
 * a miss. Both sides ask WhyNot, so they read his settings in the same way.
 */
#include <fmt/format.h>
#include <set>

#include "dice/rules/hunt_rules.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_pick_up.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/own_groups.h"

// What the hunt picks up, and that it leaves nothing lying that he wants.
namespace dice {
namespace {

using Filter = features::PetFilter;

class LootJudge {
 public:
  explicit LootJudge(const HuntWatch& watch) : watch_(watch) {}

  void HearAsk(const net::PickUp& ask) {
    constexpr double Settled = 15;  // he may have been on his way there
    asked_.insert(ask.UniqueId);
    const auto* thing = watch_.Entities().Entities.Find(ask.UniqueId);
    if (!thing) return;
    // A request clears the misses of its class even if it is blamed below.
    missed_[ClassOf(*thing)] = 0;
    if (std::min(watch_.Alone(), watch_.Now() - helped_) < Settled) return;
    if (const std::string why = WhyNot(*thing); !why.empty())
      watch_.See.Fail(fmt::format("He picks up {}, and {}", watch_.NameOf(*thing), why));
  }

  // Nobody goes on to the next monster before he has what lies at his feet.
  void HearChoice() {
    constexpr double Moment = 1.5, Struck = 8;
    if (!watch_.IsInField() || !watch_.GoesAlone() || watch_.SinceStruck() < Struck) return;
    // One overdue thing is counted at a time; Miss puts it into asked_, so the next Look drops it
    // from lies_.
    for (const auto& [id, since] : lies_)
      if (watch_.Now() - since > Moment) return Miss(id, "goes on to the next monster");
  }

  void Look() {
    constexpr double Settled = 10, Longest = 15;
    std::map<std::uint32_t, double> lies;
    const bool helps = HasHelp();
    if (std::exchange(helps_, helps) != helps) helped_ = watch_.Now();
    if (std::min(watch_.Alone(), watch_.Now() - helped_) > Settled && watch_.IsInField())
      watch_.Entities().Entities.Each([&](const world::EntityRecord& one) {
        if (!IsHis(one)) return;
        const auto known = lies_.find(one.UniqueId());
        // A thing keeps its first time while IsHis holds without a break; once that fails it drops
        // out, and later starts afresh.
        lies[one.UniqueId()] = known == lies_.end() ? watch_.Now() : known->second;
      });
    lies_ = std::move(lies);
    const bool idle = watch_.Engine().Target() == 0 && watch_.GoesAlone();
    // The wait counts from the later of two moments: a thing that is his since 100 s, with busy_
    // at 110, is missed after 125.
    if (!idle || watch_.SinceStruck() < Longest) busy_ = watch_.Now();
    for (const auto& [id, since] : lies_)
      if (watch_.Now() - std::max(since, busy_) > Longest) return Miss(id, "stands beside it");
  }

 private:
  static Filter::Kind KindOf(const gamedata::ObjectRow& row) {
    return features::PetFilterKindOf(row);
  }
  static bool IsGold(const gamedata::ObjectRow& row) { return KindOf(row) == Filter::Kind::Gold; }
  // By a pet whose bag isn't full.
  bool HasHelp() const {
    const auto* pet = watch_.See.Client.Get<features::PetList>().FirstOf(rules::PetKind::Gatherer);
    const auto bag =
        pet ? watch_.Own().Bags.find({net::BagKind::Pet, pet->UniqueId}) : watch_.Own().Bags.end();
    // A pet without a bag record counts as help, as does one with 27 of 28 slots filled; at 28 of
    // 28 it doesn't.
    return pet && (bag == watch_.Own().Bags.end() || bag->second.Items.size() < bag->second.Size);
  }
  bool HasRoom() const { return net::FirstFreeSlot(watch_.Own()).has_value(); }

  // Empty: he may have it.
  std::string WhyNot(const world::EntityRecord& thing) const {
    const auto& gathering = watch_.See.Client.Get<features::PetPickUp>();
    const Filter& filter = gathering.Filter();
    const auto* row = watch_.Data().ObjectById(thing.Spawn.RefId);
    // An unknown thing brings no blame for taking it, and IsHis turns it down by itself.
    if (!row) return {};
    if (!watch_.Wishes().Macro().PickLoot) return "was to leave things lying";
    if (!filter.Has(Filter::Kind::PicksUp)) return "his filter lets nothing be picked up";
    if (HasHelp()) return "his pet does that";
    // The two lowest bits don't count as a choice of kinds. A mask of 1 leaves nothing under
    // Kinds, so every kind passes; with any higher bit set, the thing's own kind must be set too.
    constexpr std::uint64_t Kinds = ~std::uint64_t{3};
    if ((filter.Mask() & Kinds) != 0 && !filter.Has(KindOf(*row)))
      return "his filter leaves it out";
    if (!IsGold(*row) && !HasRoom()) return "there is no room for it";
    return {};
  }

  bool IsHis(const world::EntityRecord& one) const {
    constexpr float Reach = 11;  // m
    if (one.Kind() != net::EntityKind::Item || asked_.contains(one.UniqueId())) return false;
    const auto* row = watch_.Data().ObjectById(one.Spawn.RefId);
    // Leaving is held to a stricter test than taking: somebody else must have dropped it, the
    // right to it must be Free, and it must lie within reach on an open way.
    return row && KindOf(*row) != Filter::Kind::TradeGoods &&
           KindOf(*row) != Filter::Kind::QuestItems && WhyNot(one).empty() &&
           one.Spawn.DropperId != 0 && one.Spawn.DropperId != watch_.Own().UniqueId &&
           net::PickRightOf(watch_.Own(), one.Spawn) == net::PickRight::Free &&
           !watch_.See.Client.Get<features::PetPickUp>().Filter().Has(Filter::Kind::OwnDrops) &&
           watch_.Away(one) < Reach && watch_.IsWayOpen(one);
  }

  // Gold needs no room.
  std::pair<bool, bool> ClassOf(const world::EntityRecord& thing) const {
    const auto* row = watch_.Data().ObjectById(thing.Spawn.RefId);
    // With a full bag gold is {true, false} and a potion {false, false}, so fetching gold then
    // clears only the misses of gold.
    return {row && IsGold(*row), HasRoom()};
  }

  // One may be out of his reach, whatever it looks like; several aren't.
  void Miss(std::uint32_t id, std::string_view how) {
    constexpr int Several = 4;
    asked_.insert(id);
    const auto* thing = watch_.Entities().Entities.Find(id);
    // The fourth miss of a class without a pick-up in between is the first to be reported; a thing
    // that is gone from the entities isn't counted.
    if (thing && ++missed_[ClassOf(*thing)] >= Several)
      watch_.See.Fail(fmt::format("He leaves {} lying {:.0f} m away, and {}{}",
                                  watch_.NameOf(*thing), watch_.Away(*thing), how,
                                  HasRoom() ? "" : "; his bag is full"));
  }

  const HuntWatch& watch_;
  std::set<std::uint32_t> asked_;                // he has tried
  std::map<std::uint32_t, double> lies_;         // since when he could have it
  std::map<std::pair<bool, bool>, int> missed_;  // of a class, since he has last fetched one
  double busy_ = 0;
  bool helps_ = false;
  double helped_ = 0;  // when that last changed
};

}  // namespace

void JudgeLoot(const SharedWatch& watch) {
  const auto judge = std::make_shared<LootJudge>(*watch);
  watch->See.Asks<net::PickUp>([judge](const net::PickUp& ask) { judge->HearAsk(ask); });
  watch->See.Keep(watch->Chose.Subscribe([judge](const auto&) { judge->HearChoice(); }));
  watch->See.EachFrame([watch, judge] { judge->Look(); });
}

}  // namespace dice
