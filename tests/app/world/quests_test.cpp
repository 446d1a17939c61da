/*
 * Plays quests, talks, ferries, scenes and guides through the client's own windows and checks what
 * the server made of each. The helpers of QuestsTest form a chain: Find waits for an entity,
 * TalkTo opens its window, Pick presses a line as soon as it is there, and Says and TalksToNobody
 * wait for the outcome. Slash commands bring about what would otherwise take long, such as a full
 * bag, a death or an answer that stays out. Several tests close the session and enter again, to
 * tell what the server keeps from what the client merely remembered.
 */
#include "rules/quests/quests.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "features/npc/npc_talk.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_scenes.h"
#include "features/quests/tips.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/selection.h"
#include "options/options_store.h"
#include "support/world_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

// A quest's number and the kind of monster it asks for.
constexpr std::uint32_t Wool = 53, Ram = 1933;

// Quests and ways through the client's own windows, with the practice server behind them.
class QuestsTest : public WorldRoad {
 protected:
  // The speed shortens the walks to whoever is spoken to. It is asked for at each entry, and a
  // test that changes place asks again.
  void Arrive(const char* user, const char* character) {
    Enter(user, character);
    Say("/speed 400");
  }
  // Takes any living one of the kind. If none comes, the failure is noted and 0 returned, and the
  // test runs on with it.
  std::uint32_t Find(std::uint32_t kind) {
    std::uint32_t found = 0;
    EXPECT_TRUE(app_->Until([&] {
      const auto* one = Registry().Entities.First(
          [&](const world::EntityRecord& each) { return each.Spawn.RefId == kind && !each.Dead; });
      found = one ? one->UniqueId() : 0;
      return found != 0;
    })) << kind;
    return found;
  }
  // Goes from the code name to the row, from its id to the entity standing in the world, then
  // selects and clicks it as a tap would. The code name has to be one the data knows.
  bool TalkTo(std::string_view code) {
    const auto* row = app_->Get<gamedata::GameDataContext>().Data().ObjectByCodeName(code);
    const std::uint32_t id = Find(row->Id);
    Registry().Taps.SelectEntity(id);
    Registry().Taps.NpcClicked(id, {});
    return app_->Until([&] { return Hud().Npc->Open; });
  }
  // As soon as the page has that line.
  void Pick(std::string_view line) {
    // While the window waits, the old page may still be there, so a line counts only once the
    // answer has come. Its index is looked up again for the press, since it belongs to the page
    // shown now.
    EXPECT_TRUE(app_->Until([&] {
      return Hud().Npc->Open && !Hud().Npc->Waits && Hud().Npc->FindNpcLine(line) >= 0;
    })) << line;
    EXPECT_TRUE(Hud().Npc->PressOptionAt(Hud().Npc->FindNpcLine(line))) << line;
  }
  // Searches the log from its first line, so an earlier line with the same text satisfies it as
  // well. Use texts that haven't been said before in the test.
  bool Says(std::string_view text) {
    return app_->Until([&] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      for (int i = 0; i < static_cast<int>(lines.Count()); ++i)
        if (lines.At(i).Text.find(text) != std::string::npos) return true;
      return false;
    });
  }
  // A closed window isn't enough: the talk itself must have let go of its partner too.
  bool TalksToNobody() {
    return app_->Until(
        [&] { return !Hud().Npc->Open && app_->Get<features::NpcTalk>().NpcId() == 0; });
  }
  void Show(const std::string& name) {
    // Sixty frames let everything settle for pictures somebody will look at. Without the variable
    // two are enough to run through the drawing.
    Frames(std::getenv("TORNVALE_PICTURES") ? 60 : 2);
    SavePicture(name, app_->Engine().Screen().Read());
  }
};

TEST_F(QuestsTest, FromTheSignOverHerHeadToTheRewardAndOn) {
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  Show("quests-sign");
  ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
  Pick("Talk");
  Pick("Wool for the Weavers");
  Show("quests-offer");
  Pick("I'll do it.");
  ASSERT_TRUE(app_->Until([&] { return rules::HeldQuest(Own(), Wool) != nullptr; }));
  EXPECT_TRUE(TalksToNobody());
  // One ram at a time, each struck down and counted before the next comes, so a kill that isn't
  // counted shows at the ram it belongs to.
  for (int i = 0; i < 12; ++i) {
    Say("/monster 1933 40 0");
    const std::uint32_t ram = Find(Ram);
    app_->Session().Send(net::SelectEntity{ram});
    Say("/strike 9999");
    // The goal's count must equal the number felled so far: after the first ram, with i at 0, it
    // is 1. More than one for a single kill would fail as well.
    const auto counted = static_cast<std::uint32_t>(i + 1);
    ASSERT_TRUE(app_->Until([&] {
      const world::EntityRecord* one = Registry().Entities.Find(ram);
      const bool fallen = !one || one->Dead;  // else the next look finds it again
      return fallen && Own().Quests[0].Goals[0].Counts[0] == counted;
    }));
    if (i == 6) Show("quests-tracker");
  }
  Hud().Quest->ShowQuestPaper(Wool);
  Show("quests-page");
  Hud().Quest->Close();

  // The same two lines that led to the offer now lead to the reward, because the quest is held and
  // its goal is met.
  ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
  Pick("Talk");
  Pick("Wool for the Weavers");
  ASSERT_TRUE(app_->Until([&] { return Hud().Quest->IsRewardOpen(); }));
  Show("quests-reward");
  Frames(2);
  Hud().Quest->ConfirmQuestReward();
  ASSERT_TRUE(app_->Until([&] { return Own().FinishedQuests.size() == 1; }));
  EXPECT_TRUE(Says("Lamps on the East Road")) << "the next one";
  Frames(2);
  EXPECT_FALSE(Hud().Quest->Open);

  // Another character has his own, and this one finds his again.
  app_->Session().Close();
  Arrive("anna", "Aldis");
  EXPECT_TRUE(Own().FinishedQuests.empty());
  app_->Session().Close();
  Arrive("ben", "Corvin");
  EXPECT_THAT(Own().FinishedQuests, testing::ElementsAre(Wool));
}

TEST_F(QuestsTest, WithAFullBagTheRewardWaits) {
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  // The same path serves three visits: the smith gives the quest, the warehouse keeper has his
  // part in it, and the smith has the reward.
  const auto ask = [this](std::string_view npc) {
    ASSERT_TRUE(TalkTo(npc));
    Pick("Talk");
    Pick("A Coat in Time");
  };
  ask("NPC_CH_SMITH");
  Pick("I'll do it.");
  ASSERT_TRUE(app_->Until([&] { return !Own().Quests.empty(); }) && TalksToNobody());
  ask("NPC_CH_WAREHOUSE_M");
  Pick("Good.");
  EXPECT_TRUE(TalksToNobody());
  ask("NPC_CH_SMITH");
  ASSERT_TRUE(app_->Until([&] { return Hud().Quest->IsRewardOpen(); }));
  // Far more than the bag holds, so that no slot stays free. Both the full bag and the message are
  // awaited before the reward is tried.
  Say("/give 61401 9999");
  ASSERT_TRUE(app_->Until([&] { return !net::FirstFreeSlot(Own()); }) && Says("The bag is full."));
  Frames(20);
  // Without a choice nothing goes out to the server, which is why the window isn't waiting
  // afterwards.
  Hud().Quest->ConfirmQuestReward();
  EXPECT_FALSE(Hud().Quest->Waits) << "nothing is chosen yet";
  Hud().Quest->ChooseThing(0);
  Show("quests-choice");
  Hud().Quest->ConfirmQuestReward();
  EXPECT_TRUE(Hud().Quest->Waits);
  // The waiting ends with the server's answer. As there is no room, the window must stay open and
  // the quest unfinished, so that he can try again.
  ASSERT_TRUE(app_->Until([&] { return !Hud().Quest->Waits; }));
  EXPECT_TRUE(Hud().Quest->IsRewardOpen() && Own().FinishedQuests.empty());
  app_->Session().Send(
      net::ItemMove{.Kind = net::MoveKind::Drop, .Source = Own().Inventory.back().Slot});
  ASSERT_TRUE(app_->Until([&] { return net::FirstFreeSlot(Own()).has_value(); }));
  // Confirmed without choosing anew: the choice has to outlast the refusal.
  Hud().Quest->ConfirmQuestReward();
  EXPECT_TRUE(app_->Until([&] { return Own().FinishedQuests.size() == 1; }));
}

TEST_F(QuestsTest, NoTalkStaysOpenAndTheListIsTheServers) {
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  // Goes as far as the offer and leaves it open, so each case below can break off the talk in a
  // different way.
  const auto ask = [this] {
    ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
    Pick("Talk");
    Pick("Wool for the Weavers");
    ASSERT_TRUE(app_->Until([&] { return Hud().Npc->FindNpcLine("I'll do it.") >= 0; }));
  };
  ask();
  Say("/die");
  EXPECT_TRUE(TalksToNobody());
  Say("/rise");
  ASSERT_TRUE(app_->Until([&] { return !Registry().OwnFigure()->Dead; }));
  ask();
  Say("/go 6437 1019");
  EXPECT_TRUE(TalksToNobody());
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  Say("/speed 400");

  // The line is cut between the word and its answer.
  ask();
  // The server holds back its answer to the acceptance, and the session is closed before it comes.
  Say("/next AnswerTalkPage late 300");
  Pick("I'll do it.");
  Frames(20);
  app_->Session().Close();
  Arrive("ben", "Corvin");
  EXPECT_TRUE(TalksToNobody());
  // Whether the acceptance still counted may turn out either way. Only if it didn't is the quest
  // asked for again, and after that he must hold it.
  const bool taken = !Own().Quests.empty();
  if (!taken) {
    ask();
    Pick("I'll do it.");
  }
  ASSERT_TRUE(app_->Until([&] { return rules::HeldQuest(Own(), Wool) != nullptr; }));

  // Who comes back follows what he followed, but for what has ended without his hearing of it.
  app_->Session().Close();
  Arrive("anna", "Aldis");
  app_->Session().Close();
  // Written while another character is in the world, and read when Corvin enters. The list holds
  // the quest he has and 1000001, which he doesn't; the second must fall out.
  app_->Engine().Stored().SetText("tornvale.quests.tracked.Corvin",
                                  fmt::format("{};1000001", Wool));
  Arrive("ben", "Corvin");
  Frames(2);
  EXPECT_THAT(app_->Get<features::QuestBook>().Tracked(), testing::ElementsAre(Wool));

  Hud().Quest->ShowQuestPaper(Wool);
  Frames(3);
  // Giving up only asks at first: the quest stays until the box is confirmed.
  Hud().Quest->GiveUpQuest(Wool);
  ASSERT_TRUE(Hud().Questions.BoxShown());
  EXPECT_FALSE(Own().Quests.empty());
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(app_->Until([&] { return Own().Quests.empty(); }));
  Hud().Quest->Close();
  ask();
  // Takes away the very one he is talking to, which must end the talk too.
  Registry().DespawnEntity(app_->Get<features::NpcTalk>().NpcId(), true);
  EXPECT_TRUE(TalksToNobody());
}

TEST_F(QuestsTest, WhatIsSaidAfterATalkStaysUnheardUnlessTheServerBegins) {
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");

  // Leaves a choice without an answer and closes the window on it. Until the server has confirmed
  // the end, IsEnding stays true, and what arrives may still belong to the old talk.
  const auto leaveUnanswered = [&] {
    ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
    *skipped_ = *skipped_ + 11;  // a long look at the menu
    Frames(2);
    Say("/next ChooseTalkOption never");
    Pick("Talk");
    Hud().Npc->Close();
    ASSERT_TRUE(TalksToNobody());
    Frames(2);
  };
  const auto heardOfIt = [&] {
    return app_->Until([&] { return !app_->Get<features::NpcTalk>().IsEnding(); });
  };
  leaveUnanswered();
  EXPECT_FALSE(Hud().Npc->Waits);
  // The answer comes now.
  app_->Session().Raise(net::TalkOptionAnswered{{}, net::TalkOption::Quests});
  app_->Session().Raise(net::TalkPage{net::TalkPage::Shape::Text, "Hello", {}});
  Frames(2);
  EXPECT_FALSE(Hud().Npc->Open);
  ASSERT_TRUE(heardOfIt());
  // The same page once more, now after the end is confirmed. This time it can only be a talk the
  // server begins, so the window opens.
  app_->Session().Raise(net::TalkPage{net::TalkPage::Shape::Text, "Hello", {}});
  Frames(2);
  EXPECT_TRUE(Hud().Npc->Open);
  Hud().Npc->Close();
  // It never comes.
  leaveUnanswered();
  ASSERT_TRUE(heardOfIt());
  *skipped_ = *skipped_ + 11;
  Frames(2);
  app_->Session().Raise(net::TalkPage{net::TalkPage::Shape::Text, "Hello", {}});
  Frames(2);
  EXPECT_TRUE(Hud().Npc->Open);
  Hud().Npc->Close();
  // The server takes the talk to go on.
  ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
  // Now the end itself is never confirmed. Even 40 seconds later a page counts as part of the old
  // talk, so time alone must not open the window.
  Say("/next EndTalk never");
  Hud().Npc->Close();
  ASSERT_TRUE(TalksToNobody());
  *skipped_ = *skipped_ + 40;  // the game lies in the background, and hears nothing
  Frames(2);
  app_->Session().Raise(net::TalkPage{net::TalkPage::Shape::Text, "Hello", {}});
  Frames(2);
  EXPECT_FALSE(Hud().Npc->Open);
}

TEST_F(QuestsTest, TheFerryTakesItsFareOnceAndBringsOneBack) {
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  // Picks the way, taps once more while the journey is already asked for, and waits for the region
  // and an open world.
  const auto goTo = [this](std::string_view gate, std::string_view place, std::uint16_t region) {
    ASSERT_TRUE(TalkTo(gate));
    Pick("UIIT_CTL_TELEPORT_TARGET");
    Show("ways-" + std::string(gate));
    Pick(place);
    Hud().Npc->PressOptionAt(0);  // a second tap
    ASSERT_TRUE(app_->Until([&] {
      return Own().Position.Region == region && app_->Get<app::WorldEntry>().WorldOpen();
    })) << place;
    EXPECT_TRUE(TalksToNobody());
  };
  const std::uint64_t purse = Own().Gold;
  // Changes the client's own figure for his gold, not the server's. It is put back before the
  // journey, so the fares below are reckoned from the true purse.
  Own().Gold = 499;
  ASSERT_TRUE(TalkTo("STORE_CH_FERRY"));
  Pick("UIIT_CTL_TELEPORT_TARGET");
  EXPECT_FALSE(Hud().Npc->PressOptionAt(Hud().Npc->FindNpcLine("Snowgate"))) << "too young";
  Pick("Long Sands");
  EXPECT_TRUE(Says("enough gold"));
  Own().Gold = purse;
  Hud().Npc->Close();
  ASSERT_TRUE(TalksToNobody());

  goTo("STORE_CH_FERRY", "Long Sands", 24487);
  // The second tap in goTo must not be charged: twice the fare would be 1100 gone.
  EXPECT_EQ(Own().Gold, purse - 550) << "with the taxes of the keep";
  Show("ways-sands");
  ASSERT_TRUE(TalkTo("STORE_SANDS_FERRY"));
  Pick("Return here");
  ASSERT_TRUE(Hud().Questions.BoxShown());
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(Says("You will return to this place."));
  Hud().Npc->Close();
  ASSERT_TRUE(TalksToNobody());
  goTo("STORE_SANDS_FERRY", "quay", 25000);
  // 550 for the way out and 500 for the way back make 1050.
  EXPECT_EQ(Own().Gold, purse - 1'050);
  ASSERT_TRUE(TalkTo("NPC_CH_HORSE"));
  Pick("To my place of return");
  // The return leads to the region where he confirmed the box, not to the one he is standing in.
  EXPECT_TRUE(app_->Until([&] { return Own().Position.Region == 24487; }));
}

// Told after a talk; interface, camera and body are his again however it ends.
TEST_F(QuestsTest, ASceneTakesTheScreenAndGivesItBack) {
  using features::QuestScene;
  crowd_ = 1;
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  // Waits for two things: that a scene runs, and that it has taken the camera from the player.
  const auto tell = [this] {
    const auto& camera = app_->Get<app::WorldEntry>().Player()->Camera;
    Say("/send 4487 030F00716E6F5F63685F6877616E5F315F35");
    EXPECT_TRUE(app_->Until([] { return QuestScene::Current() != nullptr; }));
    EXPECT_TRUE(app_->Until([&] { return camera.Resting; }));
  };
  // Asks in the order in which things can come back: the scene ends, the interface exists again,
  // the world is open. The player is fetched only after that, since a change of place may have put
  // another in his stead.
  const auto isBack = [this](const char* after) {
    SCOPED_TRACE(after);
    EXPECT_TRUE(app_->Until([] { return !QuestScene::Current(); }));
    EXPECT_TRUE(app_->Until([&] { return app_->Get<app::WorldHud>().Hud() != nullptr; }));
    EXPECT_FALSE(Hud().UiHidden || Hud().SceneShows);
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    const auto* player = app_->Get<app::WorldEntry>().Player();
    EXPECT_FALSE(player->Camera.Resting);
    EXPECT_TRUE(app_->Until([&] { return player->Body->IsShown(); }));
  };
  // Adds up what hangs on the entities of his quest marks, that is, the signs over their heads.
  const auto signs = [this] {
    std::size_t shown = 0;
    for (const net::QuestMapMark& mark : Own().QuestMarks)
      shown += Registry().Attached.CountOn(mark.EntityId);
    return shown;
  };
  // Signs have to be there first, or finding none during the scene would prove nothing.
  ASSERT_TRUE(app_->Until([&] { return signs() > 0; }));
  tell();
  Frames(2);
  EXPECT_FALSE(app_->Get<app::WorldEntry>().Player()->Body->IsShown());
  EXPECT_EQ(signs(), 0u) << "over heads";
  // What is asked meanwhile waits, and hears no key.
  bool answered = false;
  // Six frames cover both keys, pressed at frames 0 and 2. Return must not answer the question and
  // Escape must not close it while the scene shows.
  Hud().Questions.AskYesNoTimed(this, 30, "Join?", "", [&] { answered = true; });
  app_->Engine().Inputs().Script().Tap(engine::ScriptMoment::Frame(0), engine::Key::Return);
  app_->Engine().Inputs().Script().Tap(engine::ScriptMoment::Frame(2), engine::Key::Escape);
  Frames(6);
  EXPECT_TRUE(Hud().SceneShows && Hud().Questions.IsOpen() && !answered);
  Show("scene-begins");

  // Another one, and then another place.
  const QuestScene* first = QuestScene::Current();
  Say("/send 4487 030F00716E6F5F63685F6877616E5F315F35");
  ASSERT_TRUE(app_->Until([&] { return QuestScene::Current() && QuestScene::Current() != first; }));
  EXPECT_TRUE(Hud().UiHidden);
  app_->Get<features::QuestScenes>().EndScene();
  isBack("its end");
  EXPECT_TRUE(app_->Until([&] { return signs() > 0; }));
  EXPECT_TRUE(Hud().Questions.IsOpen());
  Hud().Questions.CloseAll();
  // One that would go on for hours has its time.
  app_->Get<features::QuestScenes>().TellScene(
      "endless", render::ParseQuestScript("length 1\nbars 50 0\nwait 9000000"));
  // Forty times the speed, so the limit on a scene's length is reached soon. It goes back to one
  // before the next scene.
  app_->Engine().Time().SetScale(40);
  isBack("its time");
  app_->Engine().Time().SetScale(1);
  tell();
  Say("/go 6500 830");
  isBack("a change of place");
  tell();
  app_->Session().Close();
  ASSERT_TRUE(app_->Until([] { return !QuestScene::Current(); }));
  // The scene ends with the session, but whether all is his again can be seen only after he has
  // entered once more.
  Arrive("ben", "Corvin");
  isBack("the line was cut");
}

TEST_F(QuestsTest, AGuideIsGivenOnceToEachCharacter) {
  constexpr std::uint32_t Weaver = 3;
  crowd_ = 1;
  Begin({}, SampleGame());
  const auto count = [this] { return Hud().SideNotices->GameGuide.Count(); };
  // Counts instead of asking whether it is there, so a guide recorded twice would show as 2.
  const auto had = [this](std::uint32_t number) {
    return std::ranges::count(Own().FiredGuides, number);
  };
  // A short walk is what brings the guide, so the same walk later shows that it doesn't come
  // again.
  const auto walk = [this] {
    auto& player = *app_->Get<app::WorldEntry>().Player();
    player.WalkToSpot(player.Position + engine::Vec3(20, 0, 0));
  };
  Arrive("ben", "Corvin");
  EXPECT_EQ(had(Weaver), 0);
  walk();
  ASSERT_TRUE(app_->Until([&] { return had(Weaver) == 1 && count() == 1; }));
  Hud().SideNotices->GameGuide.Tapped(0);
  EXPECT_NE(Hud().Questions.BoxText().find("Anwen"), std::string::npos);
  Hud().Questions.CloseBox();
  // A copy, since his record is filled anew when he enters again.
  const auto known = Own().FiredGuides;
  app_->Session().Close();
  Arrive("anna", "Aldis");
  EXPECT_EQ(had(Weaver), 0) << "hers are her own";
  app_->Session().Close();
  Arrive("ben", "Corvin");
  EXPECT_EQ(Own().FiredGuides, known);
  walk();
  Frames(20);
  EXPECT_EQ(count(), 0);
}

TEST_F(QuestsTest, TipsComeOnlyToThoseWhoWantThem) {
  Begin({}, SampleGame());
  Arrive("ben", "Corvin");
  // A tip every twentieth of a second, so more than three lines come quickly enough to wait for.
  app_->Get<features::Tips>().Interval = 0.05;
  const auto& lines = Hud().SystemLog->Lines();
  std::size_t before = lines.Count();
  EXPECT_TRUE(app_->Until([&] { return lines.Count() > before + 3; }));
  auto& options = app_->Get<options::OptionsStore>();
  options::GameOptions without = options.Current();
  without.GameGuide = false;
  options.SetCurrentOptions(without, false);
  // Two frames let a tip already on its way arrive, so that it is counted before the silence
  // begins.
  Frames(2);
  before = lines.Count();
  Settle();
  EXPECT_EQ(lines.Count(), before);
}

}  // namespace
}  // namespace tests
