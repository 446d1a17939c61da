/*
 * Puts quests, map signs, a schedule, talks and scenes before the player without a long game
 * behind them. Most functions act at once and return a TakeBack that undoes it. Stage::Change gets
 * both halves of a deed: what to do in a realm, and the message that tells the client the same.
 * The routine for the map instead goes through the windows step by step and asks after each wait
 * whether the character is still in the world. AddQuestStaging ties it all to switches and also
 * brings in the quest server and the quest walks.
 */
#include "devtools/staging/quest_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <memory>
#include <utility>

#include "app/session/lone_realm.h"
#include "app/session/record_tables.h"
#include "devtools/staging/quest_server.h"
#include "devtools/staging/quest_walk_staging.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "features/messages/game_messages.h"
#include "features/quests/new_quests.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_scenes.h"
#include "features/quests/tips.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "net/guard/schedule_messages.h"
#include "net/records/own_character.h"
#include "net/records/quest_talks.h"
#include "net/records/withdrawal.h"
#include "realm/news/schedule.h"
#include "realm/realm.h"
#include "realm/town/quests.h"
#include "rules/quests/quest_goals.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

// Only quests that were really given get a take-back. If 61 is held already, 53 and 54 are given
// and later given up, and 61 stays as it was.
TakeBack StageQuests(Stage& stage) {
  using Change = net::QuestChanged::What;
  constexpr int Beaten = 4;
  std::vector<TakeBack> given;
  for (const std::uint32_t id : {53u, 61u, 54u}) {
    const gamedata::QuestRow* quest = stage.Data().QuestWalks->Quests().Find(id);
    if (!quest || rules::HeldQuest(stage.Own(), id)) continue;
    stage.Change(
        [id](realm::Realm& realm, realm::Client& player) {
          realm.Use<realm::Quests>().Give(player, id, Beaten);
        },
        net::QuestChanged{
            Change::Added,
            rules::BeginQuest(stage.Own(), stage.Get<app::GameRecordTables>(), *quest)});
    given.push_back([&stage, id] {
      // A removal needs only the number, so the rest of the entry stays empty.
      net::QuestChanged gone{Change::Removed, {}};
      gone.Quest.QuestId = id;
      stage.Change([id](realm::Realm& realm,
                        realm::Client& player) { realm.Use<realm::Quests>().GiveUp(player, id); },
                   gone);
    });
  }
  return AllOf(std::move(given));
}

// The realm is told only the added signs, the client the whole list. With two marks there and one
// added, the realm gets one and the client's message holds three.
TakeBack StageQuestSigns(const Stage& stage, const std::vector<net::QuestMapMark>& signs) {
  const std::vector<net::QuestMapMark> before = stage.Own().QuestMarks;
  std::vector<net::QuestMapMark> all = before;
  all.insert(all.end(), signs.begin(), signs.end());
  // This lambda lives on inside the take-back, so it holds nothing but the stage by reference; the
  // lists come as arguments, and the take-back keeps its own copy of the old marks.
  const auto point = [&stage](const std::vector<net::QuestMapMark>& others,
                              const std::vector<net::QuestMapMark>& told) {
    stage.Change(
        [&others](realm::Realm& realm, realm::Client& player) {
          realm.Use<realm::Quests>().Point(player, others);
        },
        net::QuestMarksReceived{told});
  };
  point(signs, all);
  // For the realm an empty list takes the signs away; the client gets back the marks copied at the
  // start.
  return [point, before] { point({}, before); };
}

// Nobody changes character here: OnOtherCharacter is called as the way to undo the news.
TakeBack StageNewQuests(Stage& stage, int level) {
  stage.Get<features::NewQuests>().ShowQuestInfoForLevel(level);
  return [&stage] { stage.Get<features::NewQuests>().OnOtherCharacter(); };
}

TakeBack StageSchedule(Stage& stage) {
  const auto tell = [&stage](const net::Schedule& schedule) {
    stage.Change([&schedule](realm::Realm&, realm::Client& player) { player.Send(schedule); },
                 schedule);
  };
  tell(realm::Today());
  // An empty schedule, sent the same way, takes the place of today's.
  return [tell] { tell({}); };
}

namespace {

// As a finger would show the place of the first tracked quest; "behind": over the open map.
engine::Routine ShowTrackedOnMap(Stage& stage, std::string mode) {
  const auto log = [](const std::string& text) { engine::LogGame("FAKEQUESTMAP " + text); };
  const bool behind = mode == "behind";
  // Both ways reach the quest window after about six seconds: 3 and 3 more with the map opened
  // first, or 6 at once.
  co_await engine::Seconds(behind ? 3 : 6);
  if (behind && stage.InWorld()) {
    stage.Hud().OpenWindowByName("WorldMap");
    log("the map opened first");
    co_await engine::Seconds(3);
  }
  // The world can be left during any wait, so this is asked again after each of them before the
  // HUD or the character is touched.
  if (!stage.InWorld() || !stage.Hud().Quest) co_return log("no quest window or character");
  stage.Hud().OpenWindowByName("Quest");
  co_await engine::Seconds(2);
  if (!stage.InWorld()) co_return;
  auto& book = stage.Get<features::QuestBook>();
  // The book may track a quest that he doesn't hold, so the first one that is held is taken.
  const auto held = std::ranges::find_if(book.Tracked(), [&stage](std::uint32_t quest) {
    return rules::HeldQuest(stage.Own(), quest) != nullptr;
  });
  if (held == book.Tracked().end()) co_return log("no tracked quest (add -fakequest <id>)");
  const std::uint32_t quest = *held;
  const auto* row = stage.Data().QuestWalks->Quests().Find(quest);
  // HeldQuest can't be null here: the quest was chosen by that very test and there has been no
  // wait since. A wait put in between would need the test again. The table's row has no such
  // promise and is checked.
  log(fmt::format("pressing the world button of quest {} {} state {}{}", quest,
                  row ? row->CodeName : "?", rules::HeldQuest(stage.Own(), quest)->State,
                  behind ? " (the map open behind the list)" : ""));
  stage.Hud().Quest->ShowQuestOnMap(quest);
  co_await engine::Seconds(1);
  if (stage.InWorld())
    log(fmt::format("map open {}, selected quest {}",
                    stage.Hud().IsWindowOpen("WorldMap") ? "True" : "False", book.OnMap()));
}

// The weaver takes skills back: her talk with its two answers, and what a server would send then.
class ResuscitationTalk {
 public:
  // True means that the talk is taken here. Any other NPC gives false and leaves pending_ alone.
  bool OnTalk(realm::Client& client, std::string_view npc) {
    if (npc != "NPC_CH_POTION") return false;
    pending_ = true;
    engine::LogGame(
        "RESUSCITATION 0x30D4 type 4 SN_TALK_QSP_ALL_POTION_1_00: SN_QSP_ALL_POTION_1 "
        "(5), SN_TALK_QSP_ALL_POTION_1_07 (6)");
    client.Send(net::TalkPage{net::TalkPage::Shape::List,
                              "SN_TALK_QSP_ALL_POTION_1_00",
                              {"SN_QSP_ALL_POTION_1", "SN_TALK_QSP_ALL_POTION_1_07"}});
    return true;
  }
  bool OnAnswer(realm::Client& client, std::uint8_t answer) {
    constexpr std::uint8_t TakesBack = 6;
    // An answer counts only after OnTalk, and once: pending_ is cleared as it is read, so a second
    // answer in a row gives false. Answer 6 brings the offer, anything else, such as 5, the text
    // page.
    if (!std::exchange(pending_, false)) return false;
    engine::LogGame(fmt::format("RESUSCITATION answer {}", answer));
    if (answer == TakesBack)
      client.Send(net::WithdrawalOffered{});
    else
      client.Send(net::TalkPage{net::TalkPage::Shape::Text, "SN_TALK_QSP_ALL_POTION_1_04", {}});
    return true;
  }

 private:
  bool pending_ = false;
};

TakeBack StageResuscitation(const Stage& stage) {
  // Both hooks must share one talk, because OnTalk sets the flag that OnAnswer reads. They alone
  // own it once this function returns, so setting both to null in the take-back also frees it.
  auto talk = std::make_shared<ResuscitationTalk>();
  stage.Ask([&talk](realm::Realm& realm, realm::Client&) {
    auto& quests = realm.Use<realm::Quests>();
    quests.TakesTalk = [talk](realm::Client& client, std::string_view npc) {
      return talk->OnTalk(client, npc);
    };
    quests.TakesAnswer = [talk](realm::Client& client, std::uint8_t answer) {
      return talk->OnAnswer(client, answer);
    };
  });
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      realm.Use<realm::Quests>().TakesTalk = nullptr;
      realm.Use<realm::Quests>().TakesAnswer = nullptr;
    });
  };
}

// Somebody far away to turn a quest in at: the minimap points there.
TakeBack StageQuestArrow(const Stage& stage) {
  constexpr std::uint8_t Shows = 2, Ends = 3;
  constexpr float FarNorth = 2'500;
  net::QuestMapMark mark;
  mark.Key = 990'001;
  mark.Flags = Shows;
  mark.Kind = Ends;
  // Reckoned once from where the player stands now, 2'500 along the third axis, so the mark stays
  // in place when he walks.
  mark.Position = stage.Land().ToRegion(stage.Player().Position + engine::Vec3(0, 0, FarNorth));
  return StageQuestSigns(stage, {mark});
}

// Nothing is kept for undoing: the lines stay in the log. Each pair is a category and a code
// within it, which ReasonOf turns into words.
void StageQuestErrors(const Stage& stage) {
  constexpr std::uint8_t Stores = 13;
  constexpr std::uint16_t LevelTooLow = 0x6404;
  auto& messages = stage.Get<features::GameMessages>();
  for (const auto& [category, code] :
       {std::pair{rules::GeneralMessages, rules::NobodyForIt},
        std::pair{rules::GeneralMessages, rules::ChooseFirst}, std::pair{Stores, LevelTooLow}})
    messages.AddSystemLogLine(messages.ReasonOf(category, code));
}

}  // namespace

TakeBack StageScene(Stage& stage, std::string_view name) {
  // The take-back keeps a reference to the feature, which has to outlive it.
  auto& scenes = stage.Get<features::QuestScenes>();
  scenes.RunQuestScript(name);
  return [&scenes] { scenes.EndScene(); };
}

void AddQuestStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // Making it is enough, as its constructor adds "-fakequestserver" and "-fakegates".
  stage.App().Features.Make<QuestServer>("quest server", stage);
  stage.Scene("-fakeschedules", SpawnsPlaced, {"open Schedules"}, {});
  stage.Scene("-fakeobmenu", SpawnsPlaced, {"open Ombrelis"}, {});
  stage.Scene("-fakequest", SpawnsPlaced, [&stage](const Words& words) {
    // The quests come before the window and before the routine that opens their pages. "track"
    // stops at the quests; any other value, such as "reward:61", goes on to PickQuestReward.
    TakeBack quests = StageQuests(stage);
    if (words.Value() == "track") return quests;
    stage.Hud().OpenWindowByName("Quest");
    return AllOf({std::move(quests), stage.Run(PickQuestReward(stage, words.Value()))});
  });
  stage.Scene("-fakequestmap", SpawnsPlaced,
              [&stage](const Words& words) { return ShowTrackedOnMap(stage, words.Value()); });
  stage.Scene("-fakequestinfo", SpawnsPlaced, [&stage](const Words& words) {
    // Without a number the character's own level is used.
    TakeBack quests = StageNewQuests(stage, words.ValueOr(int{stage.Own().Level}));
    stage.Hud().OpenWindowByName("QuestInfo");
    return quests;
  });
  AddQuestWalkStaging(stage);
  stage.Scene("-fakequestarrow", SpawnsPlaced, [&stage] { return StageQuestArrow(stage); });
  stage.Scene("-fakequesterror", SpawnsPlaced, [&stage] { StageQuestErrors(stage); });
  stage.Scene("-fakeresuscitation", SpawnsPlaced, [&stage] { return StageResuscitation(stage); });
  // The handlers below keep this reference, so the settings must outlive the scenes.
  realm::Scenario& alone = stage.Get<app::LoneRealm>().Settings;
  stage.Scene("-fakequestanykill", HudBuilt, [&alone] { return Put(alone.AnyKillCounts, true); });
  stage.Scene("-fakeguidetrigger", HudBuilt, [&alone] { return Put(alone.Guides, true); });
  stage.Scene("-faketips", HudBuilt, [&stage](const Words& words) {
    // Only a number above zero changes the interval: 5 makes it 5, while 0, a negative one or none
    // puts the present value over itself. There is a take-back either way.
    double& pause = stage.Get<features::Tips>().Interval;
    return Put(pause, words.ValueOr(0.0) > 0 ? words.ValueOr(0.0) : pause);
  });
}

}  // namespace devtools
