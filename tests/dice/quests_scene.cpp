/*
 * Hands one quest after another to the client's own quest runner and checks that each run comes to
 * its end. LeaveThem takes at most one action per call and works by precondition: alive, strong
 * enough, room in the bag, draughts, and only then a quest. Suffer brings trouble in between.
 * Watch compares the runner's quest and its record with what the call before saw, and throws a
 * Finding when a run ends undone or stands still too long, unless some harm explains it.
 */
#include <algorithm>
#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/quest/auto_quest.h"
#include "dice/finding.h"
#include "dice/scene.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/bag_rules.h"
#include "net/records/field_printer.h"
#include "rules/quests/quests.h"

// He leaves his quests to themselves, one after the other: each has to be done.
namespace dice {
namespace {

constexpr std::string_view Islander = "NPC_HERONS_HERMIT";  // nobody can walk to him

automation::AutoQuest& RunOf(Player& player) {
  return player.Get<automation::AutoQuest>();
}

// One step at a time, until they do themselves. A reward that is his choice he takes himself.
bool LeaveThem(Player& player) {
  constexpr int Strong = 40;  // enough for whatever is to be hunted
  const net::OwnCharacterState& own = player.Own();
  if (own.Name.empty()) return false;
  // This has to come before the check for a running quest: that one ends the call, and the choice
  // would never be made.
  if (hud::QuestWindow& page = *player.Hud().Quest;
      page.IsRewardOpen() && !page.Waits && page.Quests().size() > 0) {
    const auto quests = page.Quests();
    const auto paid = std::ranges::find(quests, page.RewardFor(), &hud::QuestWindow::Quest::Id);
    if (paid != quests.end() && !paid->Choices.empty()) {
      // The upper bound is left out, so three choices give 0, 1 or 2.
      page.ChooseThing(player.Dice.Integer(0, static_cast<int>(paid->Choices.size())));
      page.ConfirmQuestReward();
      return true;
    }
  }
  // A run is left alone only while the bag has room; with a full bag the call goes on, so that he
  // can sell in the middle of a quest.
  if (RunOf(player).IsAutoQuestRunning() && net::FirstFreeSlot(own)) return false;
  if (own.LifeState == 2) return player.Say("!rise"), true;
  if (own.Level < Strong) return player.Say("!level"), true;
  if (!net::FirstFreeSlot(own)) {
    // Gathers all slots into one order. If the bag began at slot 13, things in 5, 13 and 20 would
    // give "!sell 13 20": what lies below the bag is kept.
    std::string order = "!sell";
    for (const net::InventoryItem& item : own.Inventory)
      if (item.Slot >= net::FirstBagSlot) order += fmt::format(" {}", item.Slot);
    return player.Say(std::move(order)), true;
  }
  if (DraughtsOf(player).Count < 50) return player.Say("!give 61401 100"), true;
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  const gamedata::QuestRow& quest = *player.Any(quests);
  player.With = quest.CodeName;
  if (quest.Givers.empty() || quest.Givers.front() == Islander) return false;
  // Whoever has done all of them is given one once more, and some have been begun.
  if (!rules::HeldQuest(own, quest.Id) && (!rules::CanTakeQuest(own, quest) || player.OneIn(3)))
    return player.Say(fmt::format("!task {} {}", quest.Id, player.Dice.Integer(0, 9))), true;
  // An empty answer counts as a start; any text makes this step false.
  return RunOf(player).TryStartAutoQuest(quest.Id, false).empty();
}

bool Suffer(Player& player) {
  // The first order stands here twice, so it comes up in half of the cases and the other two in a
  // quarter each.
  constexpr const char* Deeds[] = {"!hurt 500", "!hurt 500", "!gold 1000", "!ride"};
  player.Say(*player.Any(Deeds));
  return true;
}

constexpr Deed Rows[] = {{"he leaves quests to themselves", 0, LeaveThem},
                         {"he suffers on the way", 2, Suffer}};

class Quests final : public Scene {
 public:
  std::span<const Deed> Deeds() const override { return Rows; }

  void Watch(Player& player, double now, bool harmed) override {
    constexpr double Longest = 900;  // seconds without anything done for it
    const double passed = now - std::exchange(now_, now);
    const net::OwnCharacterState& own = player.Own();
    const automation::AutoQuest& run = RunOf(player);
    // Death and a full bag count as harm even when the caller reports none.
    harmed |= !player.Sees.IsQuiet() || own.LifeState == 2 || !net::FirstFreeSlot(own).has_value();
    // Zero stands for no run, so both the start and the end of one show as a change of number.
    const std::uint32_t quest = run.IsAutoQuestRunning() ? run.Quest() : 0;
    const std::uint32_t before = std::exchange(quest_, quest);
    // The number and the printed record together stand for progress: when any printed field of the
    // record changes, the text differs and the waiting time begins anew.
    std::string done = fmt::format("{}", quest);
    if (const net::QuestEntry* held = rules::HeldQuest(own, quest))
      done += net::DescribeRecord(*held);
    // The exchange stands first because it must happen in each call; behind a true harmed it would
    // be skipped, and the old text would stay.
    if (std::exchange(done_, done) != done || harmed) since_ = now;
    if (before != quest) {
      const auto& finished = own.FinishedQuests;
      // When the run goes from quest 12 to 0, 12 is looked up among the finished ones: found, it
      // was done, otherwise given up.
      const bool whole = std::ranges::find(finished, before) != finished.end();
      if (before != 0) Seen[whole ? "= quests done by themselves" : "= quests given up"] += 1;
      if (before != 0 && !whole && !harmed_ && !harmed)
        throw Finding(fmt::format("Quest {} was left to itself, and isn't done", before));
      // Cleared before the harm of this call is added below, so that harm in the call that begins
      // a quest belongs to the new one.
      harmed_ = false;
    }
    harmed_ |= harmed;
    Seen[fmt::format("= quests: {}", automation::NameOf(run.State()))] += passed;
    if (quest != 0 && now - since_ > Longest)
      throw Finding(fmt::format("Nothing has been done for quest {} in {:.0f} s: {}", quest,
                                now - since_, automation::NameOf(run.State())));
  }

 private:
  double now_ = 0, since_ = 0;
  std::uint32_t quest_ = 0;
  std::string done_;
  bool harmed_ = false;  // since this quest was begun
};

}  // namespace

std::unique_ptr<Scene> MakeQuests() {
  return std::make_unique<Quests>();
}

}  // namespace dice
