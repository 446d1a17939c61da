#include <fmt/format.h>

#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "dice/deeds.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/quest/quest_window.h"

namespace dice {
namespace {

using automation::QuestDesk;

// As the window's foot has it.
bool LeaveToThemselves(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  const auto choice = static_cast<QuestDesk::Choice>(player.Dice.Integer(0, 3));
  const bool on = !player.OneIn(4);
  player.With = fmt::format("{} {}", static_cast<int>(choice), on ? "on" : "off");
  player.Get<QuestDesk>().Choose(choice, on, held ? held->QuestId : 0);
  return true;
}

bool DoQuest(Player& player) {
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  const gamedata::QuestRow* quest = player.Any(quests);
  if (!quest) return false;
  player.With = quest->CodeName;
  return player.Get<automation::AutoQuest>().TryStartAutoQuest(quest->Id, player.OneIn(2)).empty();
}

bool WalkForQuest(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held) return false;
  player.With = fmt::format("{}", held->QuestId);
  player.Get<QuestDesk>().QuestWalkAction(held->QuestId);
  return true;
}

bool GoToGiver(Player& player) {
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  const gamedata::QuestRow* quest = player.Any(quests);
  if (!quest) return false;
  player.With = quest->CodeName;
  player.Get<QuestDesk>().DrawQuestInfoGo(quest->Id,
                                          static_cast<QuestDesk::Way>(player.Dice.Integer(0, 3)));
  return true;
}

bool Follow(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held || !player.Hud().Quest) return false;
  player.With = fmt::format("{}", held->QuestId);
  player.Hud().Quest->Track(held->QuestId);
  return true;
}

// By the buttons of its page.
bool PressPage(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held || !player.Hud().Quest) return false;
  player.With = fmt::format("{}", held->QuestId);
  player.Hud().Quest->ShowQuestPaper(held->QuestId);
  if (player.OneIn(4)) {
    player.Hud().Quest->GiveUpQuest(held->QuestId);
    player.SayYes();
  } else if (player.OneIn(3)) {
    player.Hud().Quest->ShowQuestOnMap(held->QuestId);
  } else {
    player.Hud().Quest->RequestQuestTalk(held->QuestId);
  }
  return true;
}

bool TakeReward(Player& player) {
  hud::QuestWindow& page = *player.Hud().Quest;
  if (!page.IsRewardOpen()) return false;
  page.ChooseThing(player.Dice.Integer(0, 6));
  page.ConfirmQuestReward();
  return true;
}

constexpr Deed Rows[] = {{"leave quests to themselves", 4, LeaveToThemselves},
                         {"do a quest", 6, DoQuest},
                         {"walk for a quest", 4, WalkForQuest},
                         {"go to who gives a quest", 3, GoToGiver},
                         {"follow a quest or not", 4, Follow},
                         {"read about a quest", 3, PressPage},
                         {"take a reward", 30, TakeReward}};

}  // namespace

std::span<const Deed> QuestDeeds() {
  return Rows;
}

}  // namespace dice
