/*
 * Judges every death on a lone hunt and how he comes back from it. Each frame Look dates the
 * changes between alive and dead and counts the deaths; requests to rise and to use an item go to
 * HearRise and HearUse, which compare them with the chosen way of revival. All of them share the
 * death count and the time of the last change. From the third death within an hour, neither
 * waiting nor a scroll is expected of him.
 */
#include <algorithm>
#include <deque>
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/rules/hunt_rules.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/revival.h"
#include "rules/revival.h"

// What becomes of whoever falls while he hunts by himself.
namespace dice {
namespace {

constexpr std::string_view LifeScroll = "ITEM_MALL_RESURRECTION_100P_SCROLL";

class DeathJudge {
 public:
  explicit DeathJudge(const HuntWatch& watch) : watch_(watch) {}

  void Look() {
    constexpr double Hour = 3600, Longest = 25, GetsAway = 600;
    const bool hunts = watch_.Engine().IsHunting(), dead = rules::IsDead(watch_.Own());
    if (!hunts) deaths_.clear();
    // Only a change between alive and dead gets in here, so a death is counted once and asked_
    // belongs to one death alone.
    if (std::exchange(dead_, dead) != dead) {
      since_ = watch_.Now();
      asked_ = false;
      if (dead) deaths_.push_back(watch_.Now());
    }
    while (!deaths_.empty() && watch_.Now() - deaths_.front() > Hour) deaths_.pop_front();
    // The shortest of the three counts: with hands idle for 60 s but dead for 20, left is 20 and
    // still below Longest.
    const double left = std::min({watch_.See.HandsIdle(), watch_.See.Quiet(), Lasts()});
    if (hunts && dead && !Waits() && !asked_ && left > Longest)
      watch_.See.Fail("He has fallen on his hunt, and nobody lets him rise");
    if (hunts && !dead && IsOver() && left > GetsAway)
      watch_.See.Fail("He has fallen too often, and still hunts");
  }

  void HearRise() {
    constexpr double Patience = 590;
    asked_ = true;
    if (!IsByItself()) return;
    // Rising 300 s after a death is too soon for one who waits; after 590 s, or from the third
    // death on, it passes.
    if (Waits() && Lasts() < Patience)
      watch_.See.Fail("He was to wait for somebody who calls him back, and rises in town");
    if (Choice() == automation::ReviveChoice::Scroll && !IsOver() && HasScroll())
      watch_.See.Fail("He has a scroll for that, and rises in town");
  }

  void HearUse(const net::UseItem& ask) {
    const net::InventoryItem* thing = net::ItemIn(watch_.Own().Inventory, ask.Slot);
    const auto* row = thing ? watch_.Data().ObjectById(thing->RefId) : nullptr;
    if (!row || row->CodeName != LifeScroll) return;
    asked_ = true;
    if (IsByItself() && Choice() != automation::ReviveChoice::Scroll)
      watch_.See.Fail("He uses up a scroll to rise, and wasn't to");
  }

 private:
  automation::ReviveChoice Choice() const { return watch_.Wishes().Macro().Revive(); }
  double Lasts() const { return watch_.Now() - since_; }
  bool IsOver() const { return deaths_.size() >= 3; }
  bool Waits() const { return Choice() == automation::ReviveChoice::Wait && !IsOver(); }
  bool IsByItself() const {
    constexpr double Own = 2;
    return watch_.Engine().IsHunting() && rules::IsDead(watch_.Own()) && watch_.See.IsQuiet() &&
           watch_.See.HandsIdle() > Own;
  }
  bool HasScroll() const {
    const auto& slots = *watch_.See.Client.Get<app::WorldHud>().Kit().Quick;
    return std::ranges::any_of(watch_.Own().Inventory, [&](const net::InventoryItem& thing) {
      const auto* row = watch_.Data().ObjectById(thing.RefId);
      // A scroll that is still cooling down, or lies in a slot before the bag's first, doesn't
      // count.
      return thing.Slot >= net::FirstBagSlot && row && row->CodeName == LifeScroll &&
             slots.WaitOf(*row).Left <= 0;
    });
  }

  const HuntWatch& watch_;
  bool dead_ = false, asked_ = false;
  double since_ = 0;
  std::deque<double> deaths_;  // on this hunt, in the last hour
};

}  // namespace

void JudgeDeaths(const SharedWatch& watch) {
  const auto judge = std::make_shared<DeathJudge>(*watch);
  watch->See.Asks<net::ReviveChoice>([judge](const auto&) { judge->HearRise(); });
  watch->See.Asks<net::UseItem>([judge](const net::UseItem& ask) { judge->HearUse(ask); });
  // The judge holds the watch by reference only; the pointer captured here keeps it alive as long
  // as this handler is.
  watch->See.EachFrame([watch, judge] { judge->Look(); });
}

}  // namespace dice
