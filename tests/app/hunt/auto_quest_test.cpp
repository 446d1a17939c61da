/*
 * Runs quests from start to end on a real server and client, and then disturbs them: by blows on
 * the way, a cut line, a full bag, deaths, a lost right, another player and the player's own hand.
 * The tests start a run or a walk, wait with Soon for a state, a held quest or a finished one, and
 * read what the player was told. Commands that begin with an exclamation mark set the stage
 * through the chat, and their effect is awaited before the test builds on it wherever the order
 * matters.
 */
#include "automation/quest/auto_quest.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/powersave/sleep_journal.h"
#include "automation/quest/quest_desk.h"
#include "automation/walk/map_walker.h"
#include "features/npc/npc_talk.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_talks.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_info_panel.h"
#include "hud/windows/quest/quest_window.h"
#include "hunt_road.h"
#include "net/records/bag_rules.h"
#include "net/records/merchants.h"
#include "net/records/quest_talks.h"
#include "net/records/selection.h"
#include "rules/quests/quests.h"
#include "support/player.h"

// He does quests by himself, with everything that can go wrong on the way.
namespace tests {
namespace {

using automation::AutoQuest;
using automation::QuestDesk;
using State = automation::AutoQuestState;
using testing::HasSubstr;

class AutoQuestRoad : public HuntRoad {
 protected:
  // Quest ids, as the commands, the quest records and the run all take them.
  static constexpr std::uint32_t Hoppers = 65, Rams = 53, Finds = 54, Coat = 61, Barrow = 63,
                                 Riders = 68, Hermit = 69, Ring = 70, Pearls = 71, Names = 72;
  static constexpr std::uint32_t FirstDraught = 61401;
  static constexpr engine::Vec2 Quay{6418, 1019};

  AutoQuest& Run() { return app_->Get<AutoQuest>(); }
  bool Holds(std::uint32_t quest) { return rules::HeldQuest(Own(), quest) != nullptr; }
  // Exactly one entry in the finished list and none among the held: a quest that was booked twice,
  // or taken again, doesn't count as done.
  bool IsDone(std::uint32_t quest) {
    return std::ranges::count(Own().FinishedQuests, quest) == 1 && !Holds(quest);
  }
  // Somebody strong enough for all of them.
  void PlayGrown(int monsters = 10) {
    constexpr int Level = 14;
    Play("ben", "Corvin", monsters);
    Say("!people");
    Say("!gates");
    // Own().Level is read once, at the start, so the number of commands doesn't depend on when the
    // answers come: from level 5 it would be nine, for 5 to 13. The wait below then checks what
    // they have led to.
    for (int level = Own().Level; level < Level; ++level) Say("!level");
    Say("!go 6418 1019");
    ASSERT_TRUE(Soon([&] { return Own().Level == Level && IsAt(Quay, 10); }, 60)) << Own().Level;
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  // Goes into the failure messages: the run's state and quest, the hunt's state, and all that
  // Told() gives.
  std::string Where() {
    return fmt::format("{} {}, hunt: {}\n{}", NameOf(Run().State()), Run().Quest(),
                       Hunt().StateText(), Told());
  }
  // Starts with false, so the run has to end by itself after this one quest instead of looking for
  // the next. The hunt must be over as well.
  void DoAll(std::uint32_t quest, double within = 1800) {
    SCOPED_TRACE(quest);
    ASSERT_EQ(Run().TryStartAutoQuest(quest, false), "");
    EXPECT_TRUE(Soon([&] { return IsDone(quest); }, within)) << Where();
    EXPECT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); }, 10)) << Where();
    EXPECT_FALSE(Hunt().IsHunting());
  }
};

TEST_F(AutoQuestRoad, ABeginnerSaysYesAndNothingMore) {
  PlayAsBeginner();
  Say("!people");
  auto& desk = app_->Get<QuestDesk>();
  // With this choice no call has to start the run: saying yes in the talk below is enough.
  desk.Choose(QuestDesk::Choice::Auto, true);
  const auto* weaver =
      app_->Get<gamedata::GameDataContext>().Data().ObjectByCodeName("NPC_CH_POTION");
  // Stays 0 until an entity of that kind is in sight; the condition both stores the id and tests
  // it.
  std::uint32_t id = 0;
  ASSERT_TRUE(Soon([&] {
    const auto* one = Registry().Entities.First(
        [&](const world::EntityRecord& each) { return each.Spawn.RefId == weaver->Id; });
    return (id = one ? one->UniqueId() : 0) != 0;
  }));
  Registry().Taps.SelectEntity(id);
  Registry().Taps.NpcClicked(id, {});
  // Each line is pressed only when the window no longer waits for an answer and shows that line,
  // since every press changes what is offered next.
  for (const char* line : {"Talk", "Hoppers by the Bridge", "I'll do it."}) {
    ASSERT_TRUE(Soon([&] { return !Hud().Npc->Waits && Hud().Npc->FindNpcLine(line) >= 0; }))
        << line;
    Hud().Npc->PressOptionAt(Hud().Npc->FindNpcLine(line));
  }
  EXPECT_TRUE(Soon([&] { return IsDone(Hoppers); }, 1800)) << Where();
  // Another quest is under way though nobody chose it.
  EXPECT_TRUE(Soon([&] { return Run().IsAutoQuestRunning() && Run().Quest() != Hoppers; }))
      << Where();
}

TEST_F(AutoQuestRoad, BringsWhatIsWantedAndGoesBelowTheGround) {
  PlayGrown();
  for (const std::uint32_t quest : {Finds, Barrow}) DoAll(quest);
}

// By finger: the walk button with its box, and the foot of the window.
TEST_F(AutoQuestRoad, TheWindowAsksAndShowsWhatHeDoes) {
  PlayGrown();
  app_->Engine().Screen().Resize(1280, 720);
  const auto press = [this](std::string_view control, std::uint64_t number = 0) {
    PressControl(engine::GuiId(control, number).In("Quest"));
  };
  for (const std::uint32_t quest : {Rams, Finds}) Say(fmt::format("!task {} 3", quest));
  ASSERT_TRUE(Soon([&] { return Holds(Rams) && Holds(Finds); }));
  Hud().Quest->ShowQuestPaper(Rams);
  press("walk");
  ASSERT_TRUE(Hud().Questions.BoxShown());
  EXPECT_EQ(Hud().Questions.BoxText(), "Go to Crag Ram?");
  Settle();
  ShowOnEveryScreen("quest-walk-box");
  Hud().Questions.ConfirmBox();
  // WalksFor() names the quest while he is on its way, also after he has begun to hunt there, and
  // is 0 once he is halted.
  EXPECT_EQ(Run().WalksFor(), Rams);
  EXPECT_FALSE(Hud().Quest->Open) << "it hides the way";
  ASSERT_TRUE(Soon([&] { return Hunt().IsHunting() && Kills(); })) << "there he hunts" << Where();
  Hud().Quest->ShowQuestPaper(Rams);
  press("halt");
  EXPECT_TRUE(Run().WalksFor() == 0 && !Hunt().IsHunting());
  press("auto");
  EXPECT_TRUE(Run().IsAutoQuestRunning());
  Settle();
  ShowOnEveryScreen("quest-by-itself");
  press("auto");
  EXPECT_FALSE(Run().IsAutoQuestRunning());
  // A place that a goal names.
  press("goal", 1);
  EXPECT_TRUE(app_->Get<automation::MapWalker>().IsWalking());
}

TEST_F(AutoQuestRoad, OutOfTheBarrowByScroll) {
  PlayGrown(0);
  Say(fmt::format("!task {} 5", Barrow));
  ASSERT_TRUE(Soon([&] { return Holds(Barrow); }));
  const auto& world = [this] { return Hud().World().World; };
  // He is brought below the ground before the run starts, so the run finds the quest held and the
  // player already inside.
  app_->Get<automation::MapWalker>().WalkTo({.To = {0, 20}, .Dungeon = 32786, .Label = {}});
  ASSERT_TRUE(Soon([&] { return Player() && world()->IsDungeon(); }));
  ASSERT_EQ(Run().TryStartAutoQuest(Barrow, false), "");
  // This state has to be seen on the way to the end; without it a walk out of the barrow would
  // pass as well.
  ASSERT_TRUE(Soon([&] { return Run().State() == State::ReturnScroll; }, 60)) << Where();
  EXPECT_TRUE(Soon([&] { return IsDone(Barrow); })) << Where();
}

// As with the phone in a pocket: nothing is drawn. He has to look at it only where he has a choice.
TEST_F(AutoQuestRoad, AllOfThemUnseenOneAfterTheOther) {
  PlayGrown();
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, true), "");
  int looks = 0;
  // At most 300 steps of a minute each, so a run that never ends fails after five hours of the
  // game's time instead of hanging.
  for (int minute = 0; minute < 300 && Run().IsAutoQuestRunning(); ++minute) {
    app_->Pocket(60);
    // Only the coat's reward needs the player; in every other minute the run is left to itself.
    if (!Holds(Coat) || Hud().Quest->RewardFor() != Coat) continue;
    ++looks;
    // What he was given and found fills some bags: then he makes room first.
    if (!net::FirstFreeSlot(Own())) Say(fmt::format("!sell {}", Own().BagSize - 1));
    // The sale above empties the last slot when no slot is free, so that the chosen thing has a
    // place to go.
    Hud().Quest->ChooseThing(0);
    Hud().Quest->ConfirmQuestReward();
  }
  EXPECT_FALSE(Run().IsAutoQuestRunning()) << Where();
  EXPECT_THAT(Told(), HasSubstr("There are no more quests for you now."));
  // One look means that the first choice was accepted and that no other quest had to wait for him.
  EXPECT_EQ(looks, 1);
  // Compared as a whole, so a quest too many or one done twice fails too. Riders, Hermit and Names
  // (68, 69 and 72) are missing from it.
  EXPECT_THAT(Own().FinishedQuests,
              testing::UnorderedElementsAre(53, 54, 61, 62, 63, 64, 65, 66, 67, 70, 71))
      << "nobody reaches the hermit, and some quests are for others";
}

TEST_F(AutoQuestRoad, AWalkEndsInATalk) {
  PlayGrown(0);
  // Waits until the talk is with the one whose code name is given, and closes it, so that the next
  // walk doesn't begin with an open window.
  const auto meets = [this](const char* somebody) {
    const auto& data = app_->Get<gamedata::GameDataContext>().Data();
    const auto* row = data.ObjectByCodeName(somebody);
    EXPECT_TRUE(Soon([&] { return app_->Get<features::NpcTalk>().NpcRef() == row->Id; }))
        << somebody << Where();
    EXPECT_EQ(Run().Quest(), 0u);
    Hud().Npc->Close();
    Settle();
  };
  Hud().QuestInfo->Open = true;
  // The ring's quest isn't held yet, so this walk leads to somebody to talk to and not to a
  // hunting ground.
  app_->Get<QuestDesk>().DrawQuestInfoGo(Ring, QuestDesk::Way::OnFoot);
  EXPECT_FALSE(Hud().QuestInfo->Open);
  meets("NPC_CH_ACCESSORY");
  Say(fmt::format("!task {}", Pearls));
  ASSERT_TRUE(Soon([&] { return Holds(Pearls); }));
  ASSERT_TRUE(Run().StartQuestWalk(Pearls, false));
  meets("NPC_SANDS_PEDDLER");
  EXPECT_FALSE(Hunt().IsHunting());
}

TEST_F(AutoQuestRoad, WhoeverStrikesHimOnTheWayIsFoughtFirst) {
  PlayGrown();
  Say(fmt::format("!task {}", Rams));
  ASSERT_TRUE(Soon([&] { return Holds(Rams); }));
  ASSERT_TRUE(Run().StartQuestWalk(Rams, false));
  // He must have left the quay before the robber is called; otherwise the fight would not happen
  // on the way.
  ASSERT_TRUE(Soon([&] { return !IsAt(Quay, 30); }));
  // Slowed down so that he can be caught; the full speed comes back after the fight.
  Say("!speed 20");
  Say("!monster 1937 40 0");  // a robber, who catches up
  EXPECT_TRUE(Kills(1, 60)) << Where();
  EXPECT_EQ(Run().WalksFor(), Rams) << "and on he goes";
  Say("!speed 100");
  // Started with false, the walk ends where the rams are and no hunt follows, unlike the walk from
  // the window's box.
  EXPECT_TRUE(Soon([&] { return Run().Quest() == 0; })) << Where();
  EXPECT_TRUE(IsAt({6421, 840}, 40)) << Where();
  EXPECT_FALSE(Hunt().IsHunting());
}

// As by a skill that the player casts, at first without having come any nearer.
TEST_F(AutoQuestRoad, WhoeverIsTurnedAsideGoesOn) {
  PlayGrown(1);
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, false), "");
  ASSERT_TRUE(Soon([&] { return Holds(Rams); })) << Where();
  const auto& walker = app_->Get<automation::MapWalker>();
  // Each round needs him to be walking again, so a run that gives up after being turned aside
  // fails at the next round. The raise itself has to stop him at once, without a frame in between.
  for (int time = 0; time < 5; ++time) {
    ASSERT_TRUE(Soon([&] { return walker.IsWalking(); }, 60)) << Where();
    Registry().Taps.TurnsAway.Raise();
    EXPECT_FALSE(walker.IsWalking());
  }
  EXPECT_TRUE(Soon([&] { return Run().State() == State::Working; })) << Where();
}

TEST_F(AutoQuestRoad, WhatHeHasToChooseWaitsForHim) {
  PlayGrown();
  ASSERT_EQ(Run().TryStartAutoQuest(Coat, false), "");
  hud::QuestWindow& page = *Hud().Quest;
  ASSERT_TRUE(Soon([&] { return page.RewardFor() == Coat; })) << Where();
  const double opened = app_->Engine().Time().RealTime();
  // A whole minute goes by without a choice. The run must neither choose for him nor give up.
  ASSERT_TRUE(Soon([&] { return app_->Engine().Time().RealTime() > opened + 60; }));
  EXPECT_EQ(Run().State(), State::Reward);
  EXPECT_THAT(Told(), HasSubstr("Choose your reward."));
  const auto& journal = app_->Get<automation::SleepJournal>();
  // The count is taken after that minute, so an entry that is repeated while he waits would show.
  EXPECT_EQ(std::ranges::count(journal.EventLog.Entries, "TVM_AQ_REWARD_WEAPON",
                               &automation::SleepEvent::Key),
            1);
  page.ChooseThing(0);
  page.ConfirmQuestReward();
  EXPECT_TRUE(Soon([&] { return IsDone(Coat) && !Run().IsAutoQuestRunning(); })) << Where();
}

TEST_F(AutoQuestRoad, WhatCannotBeDoneEndsOnceAndSaysWhy) {
  PlayGrown();
  // What can be known beforehand comes back as a text at once; an empty text means that the run
  // has started.
  EXPECT_THAT(Run().TryStartAutoQuest(Riders, false), HasSubstr("written down"));
  EXPECT_THAT(Run().TryStartAutoQuest(Names, false), HasSubstr("can't take"));
  EXPECT_FALSE(Run().IsAutoQuestRunning());
  // Starts a quest that can't succeed, waits for the run to end and looks for the reason in what
  // he was told. It has to be there once: a second match after the first means that he was told
  // twice.
  const auto fails = [&](std::uint32_t quest, std::string_view why, const char* mishap = "") {
    SCOPED_TRACE(why);
    ASSERT_EQ(Run().TryStartAutoQuest(quest, false), "");
    int frame = 0;
    ASSERT_TRUE(Soon([&] {
      // The mishap is said at checks 0, 20, 40 and so on, so that later attempts meet it as well
      // as the first. An empty text says nothing.
      if (*mishap != 0 && frame++ % 20 == 0) Say(mishap);
      return !Run().IsAutoQuestRunning();
    })) << Where();
    const std::string told = Told();
    const std::size_t first = told.find(why);
    ASSERT_NE(first, std::string::npos) << told;
    EXPECT_EQ(told.find(why, first + 1), std::string::npos) << told;
    EXPECT_FALSE(Hunt().IsHunting());
  };
  fails(Hermit, "no way to that place");
  fails(Rams, "Nobody answers", "!next ChooseTalkOption never");
}

// What the server has heard before the line went is neither asked for nor given twice.
TEST_F(AutoQuestRoad, ACutLineDoublesNothing) {
  PlayGrown();
  auto& pages = app_->Get<features::QuestTalks>();
  const std::uint64_t gold = Own().Gold;
  ASSERT_EQ(Run().TryStartAutoQuest(Ring, false), "");
  ASSERT_TRUE(Soon([&] {
    const auto* page = pages.Page();
    return page && std::ranges::count(page->Keys, "SN_TALK_COMMON_ACCEPT") == 1;
  })) << Where();
  // The page with the yes has come and gone before the line is cut, so the cut falls between his
  // answer and what follows from it.
  ASSERT_TRUE(Soon([&] { return !pages.Page(); }));
  LoseLineForAWhile();
  // Either he is waiting for the reward or he already has it; the second cut may fall on both
  // sides of that moment.
  ASSERT_TRUE(Soon([&] { return Hud().Quest->Waits || IsDone(Ring); })) << Where();
  LoseLineForAWhile();
  ASSERT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); })) << Where();
  EXPECT_TRUE(IsDone(Ring)) << Where();
  // The reward is 900 and comes once; given twice it would make 1800.
  EXPECT_EQ(Own().Gold, gold + 900);
}

TEST_F(AutoQuestRoad, AFullBagGoesToTownIfItMay) {
  constexpr int FirstSword = 3632;
  // Sells is a set of bits; weapons are bit 6, which is 64.
  constexpr std::uint64_t Weapons = 1 << 6;
  PlayGrown();
  Say(fmt::format("!task {} 12", Rams));
  ASSERT_TRUE(Soon([&] { return Holds(Rams); }));
  // The free slots are counted once, before the first sword is given, so the loop isn't misled by
  // answers that are still on their way.
  for (int i = net::CountFreeBagSlots(Own()); i > 0; --i) Say(fmt::format("!give {}", FirstSword));
  for (const net::InventoryItem& item : Own().Inventory)
    if (item.RefId == FirstDraught) Say(fmt::format("!sell {}", item.Slot));
  ASSERT_TRUE(Soon([&] { return net::CountBagItems(Own(), FirstDraught) == 0; }));
  // The swords take the slots of the draughts that were sold. The next line makes sure that no
  // slot is left before the run starts.
  for (int i = 0; i < 5; ++i) Say(fmt::format("!give {}", FirstSword));
  ASSERT_TRUE(Soon([&] { return !net::FirstFreeSlot(Own()); }));
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, false), "");
  ASSERT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); })) << Where();
  EXPECT_THAT(Told(), HasSubstr("There is no room for the reward."));
  EXPECT_TRUE(Holds(Rams));

  // The quest is still held and the bag still full; only the leave to sell weapons in town is new,
  // and with it the same quest can be finished.
  automation::TownLoopSettings town = app_->Get<automation::HuntSettings>().Town();
  town.On = true;
  town.Sells = Weapons;
  app_->Get<automation::HuntSettings>().Adopt(town);
  DoAll(Rams);
}

TEST_F(AutoQuestRoad, ThreeDeathsOrALostRightEndIt) {
  PlayGrown();
  const auto work = [this] {
    ASSERT_EQ(Run().TryStartAutoQuest(Rams, false), "");
    ASSERT_TRUE(Soon([&] { return Run().State() == State::Working; })) << Where();
  };
  work();
  for (int death = 1; death <= 3; ++death) {
    // Asked before each death, so the run has to outlast the first two and may end only after the
    // third.
    EXPECT_TRUE(Run().IsAutoQuestRunning()) << death;
    Say("!die");
    ASSERT_TRUE(Soon([&] { return Player() && Player()->Dead; })) << death;
    ASSERT_TRUE(Soon([&] { return Player() && !Player()->Dead; })) << death;
    Settle();
  }
  EXPECT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); }, 60)) << Where();
  EXPECT_TRUE(Holds(Rams));
  work();
  Say("!right 2 0");
  EXPECT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); }, 60)) << Where();
  EXPECT_THAT(Told(), HasSubstr("Auto hunt cannot run here"));
  // The right to hunt is still gone here; a quest without any hunting must work all the same.
  DoAll(Ring);  // for which nobody hunts
}

// Two who hunt for the same: each counts his own, also when she fells what he has begun.
TEST_F(AutoQuestRoad, SomebodyElseDoesTheSameBesideHim) {
  PlayGrown();
  sample::Player cleo;
  ASSERT_TRUE(cleo.Enter(*server_, "anna", "Aldis"));
  cleo.Say(fmt::format("!task {}", Rams));
  // Gives 0 while she doesn't hold the quest, so it can be asked before her command has been
  // answered.
  const auto hers = [&] {
    const net::QuestEntry* held = rules::HeldQuest(cleo.Session.OwnCharacter(), Rams);
    return held ? held->Goals[0].Counts[0] : 0;
  };
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, false), "");
  std::uint32_t snatched = 0;
  EXPECT_TRUE(Soon([&] {
    // Her session isn't part of the app, so it must be pumped here or she would hear nothing of
    // her kills.
    cleo.Session.Pump();
    const std::uint32_t prey = Run().State() == State::Working ? Hunt().Target() : 0;
    // The exchange remembers the last prey, so she strikes each one once: with targets 7, 7, 9 she
    // strikes at the first 7 and at the 9. She stops when three are counted for her.
    if (hers() < 3 && prey != 0 && std::exchange(snatched, prey) != prey) {
      cleo.Session.Send(net::SelectEntity{prey});
      cleo.Say("!strike 99999");
    }
    return IsDone(Rams);
  })) << Where();
  EXPECT_GE(hers(), 3u);
  // If his kills were booked to her as well, her count would climb on while he finishes his own.
  EXPECT_LT(hers(), 12u);
}

TEST_F(AutoQuestRoad, TheHandGoesFirst) {
  PlayGrown();
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, true), "");
  ASSERT_TRUE(Soon([&] { return Run().State() == State::Working && Kills(); })) << Where();
  // Taken in the middle of the run and compared after it: stopping must leave the hunt's settings
  // as they were.
  const automation::MacroSettings before = app_->Get<automation::HuntSettings>().Macro();
  Registry().Taps.TakesOver.Raise();  // as a tap on the ground does
  EXPECT_FALSE(Run().IsAutoQuestRunning() || Hunt().IsHunting());
  EXPECT_THAT(Told(), HasSubstr("Auto quest stopped."));
  EXPECT_TRUE(Holds(Rams));
  EXPECT_EQ(app_->Get<automation::HuntSettings>().Macro().ToText(), before.ToText());
  // Given up in the middle.
  ASSERT_EQ(Run().TryStartAutoQuest(Rams, true), "");
  Settle();
  // Sent straight to the server, not through the run, which has to notice by itself that its quest
  // is gone.
  app_->Session().Send(net::GiveUpQuest{Rams});
  EXPECT_TRUE(Soon([&] { return !Run().IsAutoQuestRunning(); }, 20));
  EXPECT_FALSE(Holds(Rams));
  ASSERT_EQ(Run().TryStartAutoQuest(Hoppers, true), "");
  // The line is closed while a run is on, and the same app then enters with another character.
  app_->Session().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  Settle();
  EXPECT_FALSE(Run().IsAutoQuestRunning()) << "another character has nothing running";
}

}  // namespace
}  // namespace tests
