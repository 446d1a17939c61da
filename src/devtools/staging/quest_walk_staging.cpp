/*
 * Plays the player's part in quest windows: goes to a quest's giver, walks for a tracked quest,
 * and opens, picks or confirms rewards. Each routine waits until the windows should be there,
 * makes sure that the character is in the world, and then calls the HUD or the automation. The
 * word given with the switch decides which way it takes or how far it goes. Two routines have
 * switches here, with a take-back that also stops the walk; PickQuestReward is run by whoever has
 * staged the quests.
 */
#include "devtools/staging/quest_walk_staging.h"

#include <algorithm>
#include <cstdint>
#include <fmt/format.h>
#include <optional>
#include <string_view>

#include "automation/hunt/auto_hunt.h"
#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/windows/quest/quest_info_panel.h"
#include "hud/windows/quest/quest_window.h"
#include "rules/quests/quests.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace devtools {

using automation::QuestDesk;

namespace {

// No word means "ask". The view may point into the value, so both callers copy it into a string of
// their own.
std::string_view WordOf(const std::string& value) {
  return value.empty() ? std::string_view("ask") : std::string_view(value);
}

// From the news of a new level to whoever gives the first of them.
engine::Routine GoToFirstGiver(Stage& stage, std::string value) {
  // With a second between looks, the list has about a minute to fill.
  constexpr int Looks = 60;
  const std::string way(WordOf(value));
  co_await engine::Seconds(6);
  if (!stage.InWorld() || !stage.Hud().QuestInfo) co_return;
  std::uint32_t quest = 0;
  // 0 stands for an empty list. The world is asked for within the loop, because each round may
  // wait.
  for (int i = 0; i < Looks && quest == 0; ++i) {
    quest = stage.Hud().QuestInfo->FirstListedQuest();
    if (quest == 0) co_await engine::Seconds(1);
    if (!stage.InWorld()) co_return;
  }
  // The list may have stayed empty through all looks, so the number can still be 0 here; it is
  // looked up like any other.
  const auto* row = stage.Data().QuestWalks->Quests().Find(quest);
  if (!row)
    co_return engine::LogGame("QUESTINFO fake: no quest in the list (add -fakequestinfo <level>)");
  engine::LogGame(
      fmt::format("QUESTINFO fake: window open on {}, {}",
                  features::QuestText(stage.Get<gamedata::GameDataContext>(), row->NameKey), way));
  co_await engine::Seconds(6);
  if (!stage.InWorld()) co_return;
  // Any word but "walk" and "scroll" is taken as Ask, though the log above shows the word as it
  // was given.
  stage.Get<QuestDesk>().DrawQuestInfoGo(quest, way == "walk"     ? QuestDesk::Way::OnFoot
                                                : way == "scroll" ? QuestDesk::Way::ByScroll
                                                                  : QuestDesk::Way::Ask);
}

engine::Routine WalkForTracked(Stage& stage, std::string value) {
  const std::string what(WordOf(value));
  co_await engine::Seconds(8);
  if (!stage.InWorld() || !stage.Hud().Quest) co_return;
  const auto& tracked = stage.Get<features::QuestBook>().Tracked();
  const auto held = std::ranges::find_if(tracked, [&stage](std::uint32_t quest) {
    return rules::HeldQuest(stage.Own(), quest) != nullptr;
  });
  if (held == tracked.end()) co_return engine::LogGame("QUESTWALK fake: no tracked quest");
  // The number is copied because the list may change during the waits, after which the iterator
  // must not be used.
  const std::uint32_t quest = *held;
  auto& desk = stage.Get<QuestDesk>();
  auto& run = stage.Get<automation::AutoQuest>();
  desk.QuestWalkAction(quest);
  // "ask" leaves the desk's action as it stands. All other words go on without the player.
  if (what == "ask") co_return;
  co_await engine::Seconds(2);
  if (!stage.InWorld()) co_return;
  // The box is closed and a walk that may be under way is stopped before a new one starts, so that
  // neither mixes with it. The desk's own choice still says whether the walk hunts.
  stage.Hud().Questions.CloseBox();
  run.StopQuestWalk(false);
  if (!run.StartQuestWalk(quest, desk.Has(QuestDesk::Choice::Hunts))) co_return;
  // Another word, such as "walk", ends the routine but not the walk, which goes on until the
  // take-back stops it.
  if (what != "attack" && what != "stop") co_return;
  co_await engine::Seconds(8);
  if (!stage.InWorld()) co_return;
  if (what == "stop") co_return run.StopQuestWalk(true);
  // For "attack": the hunt is told of a blow by the first monster among the entities, whether or
  // not one was struck.
  stage.Get<automation::AutoHunt>().Engine().HearBlow(
      world::FirstUniqueIdOfKind(stage.Entities(), net::EntityKind::Monster));
}

// "confirm:53": the number; none: it is another word.
std::optional<std::uint32_t> QuestAfter(std::string_view word, std::string_view value) {
  // The word is compared with its colon: "reward:61" gives 61, while plain "reward" doesn't match
  // "reward:" and is left to its own branch.
  if (!value.starts_with(word)) return {};
  return engine::ParseInteger<std::uint32_t>(value.substr(word.size())).value();
}

}  // namespace

engine::Routine PickQuestReward(Stage& stage, std::string value) {
  // One of the quests that StageQuests gives, so the words without a number have something to
  // show.
  constexpr std::uint32_t Usual = 53;
  co_await engine::Seconds(3);
  if (!stage.InWorld() || !stage.Hud().Quest) co_return;
  // No wait follows, so this reference and the lambda that uses it hold to the end. A wait added
  // below would need the world and the window asked for again.
  hud::QuestWindow& page = *stage.Hud().Quest;
  const auto open = [&](std::uint32_t quest) {
    page.OpenQuestReward(
        quest, features::QuestWords(stage.Get<gamedata::GameDataContext>(), rules::Farewell));
  };
  if (value == "talk") {
    const std::uint32_t somebody =
        world::FirstUniqueIdOfKind(stage.Entities(), net::EntityKind::Npc);
    stage.Entities().Taps.SelectEntity(somebody);
    stage.Get<features::NpcTalk>().TalkTo(somebody);
  } else if (value == "reward") {
    open(Usual);
  } else if (const auto shown = QuestAfter("reward:", value)) {
    open(*shown);
  } else if (const auto picked = QuestAfter("autopick:", value)) {
    open(*picked);
    // Works on the page that was just opened. When it gives false the choice stays with the
    // player, and he is told so in the system log. Page.Open is read after the pick, so the line
    // shows how the window was left.
    const bool taken = page.AutoPickQuestReward();
    engine::LogGame(fmt::format("AUTOQUEST dev autopick {}: {}, window open {}", *picked,
                                taken ? "taken" : "left to the player",
                                page.Open ? "True" : "False"));
    auto& messages = stage.Get<features::GameMessages>();
    if (!taken) messages.AddSystemLogLine(messages.TextOf("TVM_AQ_REWARD_WEAPON"));
  } else if (const auto confirmed = QuestAfter("confirm:", value)) {
    open(*confirmed);
    page.ConfirmQuestReward();
  } else if (value == "paper") {
    page.ShowQuestPaper(Usual);
  }
}

void AddQuestWalkStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // Ending the routine wouldn't end a walk that it has already begun, so each scene's take-back
  // stops that too.
  const TakeBack stops = [&stage] { stage.Get<automation::AutoQuest>().StopQuestWalk(false); };
  stage.Scene("-fakequestinfogo", SpawnsPlaced, [&stage, stops](const Words& words) {
    return AllOf({stops, stage.Run(GoToFirstGiver(stage, words.Value()))});
  });
  stage.Scene("-fakequestwalk", SpawnsPlaced, [&stage, stops](const Words& words) {
    return AllOf({stops, stage.Run(WalkForTracked(stage, words.Value()))});
  });
}

}  // namespace devtools
