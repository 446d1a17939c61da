/*
 * Works out what changes hands when a quest is given up or turned in. Both ways go through Hands,
 * which tries each move on its own copy of the character and writes it down as a message, so the
 * next step sees the bag as the last one left it. PlanReward takes the wanted things first, then
 * checks the choice, then gives, and any failure throws the whole plan away for a single refusal.
 * The character himself stays unchanged until the messages are applied.
 */
#include "rules/quests/quest_rewards.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_reward_rows.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/quests/quest_goals.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

using gamedata::QuestGoalRow;
using gamedata::QuestRow;
using net::OwnCharacterState;
using net::QuestEntry;
using Change = net::QuestChanged::What;

namespace {

// Gives things and takes them, and knows the bag as it is by then.
class Hands {
 public:
  // Copies the character but writes into the caller's list, which has to outlive this object.
  Hands(const OwnCharacterState& own, const Tables& tables, QuestMessages& messages)
      : own_(own), tables_(tables), messages_(messages) {}

  // False: some of them lie before others, and there aren't enough without those.
  bool Take(std::uint32_t thing, int count) {
    // One stack goes with each round. For 7 out of stacks of 5 and 4 it takes 5, then 2.
    while (count > 0) {
      const auto item = std::ranges::find_if(own_.Inventory, [&](const net::InventoryItem& one) {
        return one.RefId == thing && IsAtHand(own_, one);
      });
      // When nothing more is at hand, only things that are laid out make it fail. If there are
      // simply too few, what was found is taken and the answer is true.
      if (item == own_.Inventory.end())
        return std::ranges::none_of(own_.Inventory, [&](const net::InventoryItem& one) {
          return one.RefId == thing && IsLaidOut(own_, one.Slot);
        });
      // An item with a count of 0 counts as one, or the loop would never end.
      const int part = std::min(count, std::max<int>(1, item->Count));
      Move({.Kind = net::MoveKind::Gone,
            .Source = item->Slot,
            .Count = static_cast<std::uint16_t>(part)});
      count -= part;
    }
    return true;
  }
  // False: there is no room.
  bool Give(const gamedata::ObjectRow& thing, int count) {
    // The thing has to be an item. 120 of a thing that stacks to 50 come as 50, 50 and 20, each
    // placed after the one before. If one finds no room, the earlier moves stay in the messages,
    // so the caller has to drop them.
    const int stack = std::max(1, thing.AsItem()->MaxStack);
    for (int left = count; left > 0; left -= stack) {
      const auto part = static_cast<std::uint16_t>(std::min(left, stack));
      const auto gained = PlanGain(own_, tables_, NewItem(thing, 0, part));
      if (!gained) return false;
      Move(*gained);
    }
    // Told once with the full count, after the moves of the single stacks.
    messages_.emplace_back(net::ItemGained{thing.Id, static_cast<std::uint32_t>(count)});
    return true;
  }
  void GiveGold(std::int64_t gold) {
    if (gold > 0)
      Move({.Kind = net::MoveKind::Gained,
            .Target = net::PurseSlot,
            .Gold = static_cast<std::uint64_t>(gold)});
  }

 private:
  // The one way to change the copy, so that the bag in here and the messages never part.
  void Move(const net::ItemMoveRecord& move) {
    net::ApplyMove(own_, move);
    messages_.emplace_back(net::ItemMoved{move});
  }

  OwnCharacterState own_;
  const Tables& tables_;
  QuestMessages& messages_;
};

QuestReward Refused(QuestMessage why) {
  QuestReward refused;
  refused.Messages.push_back(std::move(why));
  return refused;
}
QuestReward Refused(std::uint16_t code) {
  constexpr std::uint16_t Wish = 0x7515;
  return Refused(net::RequestRefused{Wish, GeneralMessages, code});
}

// Each of the chosen things is offered, and none twice.
bool ChoosesWell(std::vector<std::uint32_t> chosen, const std::vector<std::uint32_t>& offered,
                 int choices) {
  // Sorted so that equal things lie side by side and adjacent_find sees them.
  std::ranges::sort(chosen);
  // If less is offered than may be chosen, all of it has to be chosen: 1 offered and 2 choices
  // want exactly 1. Without choices the list has to be empty.
  const auto wanted = std::min(offered.size(), static_cast<std::size_t>(std::max(0, choices)));
  return chosen.size() == wanted && std::ranges::adjacent_find(chosen) == chosen.end() &&
         std::ranges::all_of(chosen, [&](std::uint32_t thing) {
           return std::ranges::find(offered, thing) != offered.end();
         });
}

}  // namespace

// What was found for it goes as well: it begins from its beginning when it is taken again.
QuestMessages GiveUp(const OwnCharacterState& own, const Tables& tables, std::uint32_t quest) {
  constexpr int OfQuests = 7;  // a type number of things that serve nothing else
  QuestMessages messages;
  if (!HeldQuest(own, quest)) return messages;
  Hands hands(own, tables, messages);
  if (const QuestRow* row = tables.Data().QuestWalks->Quests().Find(quest))
    for (const QuestGoalRow& goal : row->Goals) {
      const gamedata::ObjectRow* thing = tables.Data().ObjectById(WantedThing(tables, goal));
      // The count comes from the character as he was. If two goals want the same thing, the second
      // finds none left and Take ends at once. What is laid out stays with him.
      if (thing && thing->TypeId3 == OfQuests)
        hands.Take(thing->Id, net::CountBagItems(own, thing->Id));
    }
  // The entry carries nothing but the id.
  net::QuestChanged gone{Change::Removed, {}};
  gone.Quest.QuestId = quest;
  messages.emplace_back(std::move(gone));
  return messages;
}

QuestReward PlanReward(const OwnCharacterState& own, const Tables& tables,
                       const net::ChooseQuestReward& wish) {
  const QuestEntry* held = HeldQuest(own, wish.QuestId);
  const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(wish.QuestId);
  if (!held || !quest || !IsFinished(*held)) return Refused(NobodyForIt);
  QuestReward reward;
  Hands hands(own, tables, reward.Messages);
  // Taken before anything is given, so that the room it leaves can hold the reward.
  for (const QuestGoalRow& goal : quest->Goals)
    if (const std::uint32_t thing = WantedThing(tables, goal);
        thing != 0 && !hands.Take(thing, goal.Wanted()))
      return Refused(net::ItemMoved{{.Result = net::Result::Refused(CannotLieThere)}});

  const gamedata::QuestRewardRow* row = tables.Data().QuestRewards->Find(wish.QuestId);
  std::vector<std::uint32_t> offered;
  std::vector<std::pair<const gamedata::ObjectRow*, int>> given;
  for (const auto& item : tables.Data().QuestRewardItems->Of(wish.QuestId)) {
    const gamedata::ObjectRow* thing = tables.Data().ObjectByCodeName(item.Item);
    // Rows that aren't items have to go here already, because Give reads the item's stack size.
    if (!thing || !thing->AsItem() || !IsOfCountry(own, tables, item.Country)) continue;
    // Optional things are offered in any case, but given only if they were chosen; the others are
    // given without being asked for.
    if (item.Optional) offered.push_back(thing->Id);
    if (!item.Optional || std::ranges::find(wish.Items, thing->Id) != wish.Items.end())
      given.emplace_back(thing, std::max(1, item.Count));
  }
  // Without a reward row there are no choices, and a wish that names things is refused.
  if (!ChoosesWell(wish.Items, offered, row ? row->Choices : 0)) return Refused(ChooseFirst);
  for (const auto& [thing, count] : given)
    if (!hands.Give(*thing, count))
      return Refused(net::ItemMoved{{.Result = net::Result::Refused(BagFull)}});
  if (row) {
    hands.GiveGold(row->Gold);
    // The message carries the new total: 12 points and a reward of 3 send 15.
    if (row->SkillPoints > 0)
      reward.Messages.emplace_back(
          net::OwnValue{net::OwnValue::Which::SkillPoints, own.SkillPoints + row->SkillPoints});
    // No message tells of it; the caller has to add it.
    reward.Experience = row->Experience;
  }
  net::QuestChanged finished{Change::Finished, {}};
  finished.Quest.QuestId = wish.QuestId;
  reward.Messages.emplace_back(std::move(finished));
  reward.Messages.emplace_back(
      net::QuestText{net::QuestText::What::Dialogue, std::string(Farewell)});
  return reward;
}

}  // namespace rules
