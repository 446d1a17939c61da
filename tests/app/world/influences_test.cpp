/*
 * Lays states, buffs, spirits, tickets and blessings on characters, mostly by chat orders, and
 * checks what becomes of them in the session's lists, the icons, the quick slots and the effects
 * attached to bodies. An order is answered later, so a test sends it and then waits with Until for
 * the result before it goes on. Tests with a second player wait with Both, which keeps his session
 * going as well. Two tests carry the character over into LoneRealm and go on there without the
 * server.
 */
#include "rules/influences.h"

#include <cstdlib>
#include <gmock/gmock.h>

#include "app/session/lone_realm.h"
#include "combat/actions/action_playback.h"
#include "combat/looks/hawks.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/own/server_time.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/reference_data.h"
#include "hud/panels/berserk/spirit_button.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/premium/buff_tip_box.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/invitations.h"
#include "net/records/party.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/entities/abnormal_states.h"
#include "world/player/player_controller.h"

// What the practice server lays on people, in the running client.
namespace tests {
namespace {

// Single bits of the mask that BitsOf gives, so states add up: fire and frost together are 0x8 |
// 0x1 = 0x9. Comparing the whole mask also proves that no other state is on.
constexpr std::uint32_t Burning = 0x8, Frozen = 0x1;

class InfluencesTest : public WorldRoad {
 protected:
  // Ben as the own client sees him, found by the id that his own session was given. It is null
  // until the client has heard of him, and his Body may come later still, so a first wait has to
  // ask for both.
  world::EntityRecord* Ben() {
    return Registry().Entities.Find(ben_.Session.OwnCharacter().UniqueId);
  }
  // Ben's session is pumped before each check, so what is sent to him is taken in while the client
  // waits, and a condition may rest on either side. The result is false when the wait gives up.
  bool Both(const std::function<bool()>& come) {
    return app_->Until([&] {
      ben_.Session.Pump();
      return come();
    });
  }
  // Ben goes in while the client still stands at the login screen, and the own character follows.
  // The last wait is for his body, so that tests may use Ben()->Body straight after this.
  void Meet() {
    Begin({}, SampleGame().string());
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(ben_.Enter(*server_, "ben", "Corvin"));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    ASSERT_TRUE(Both([&] { return Ben() && Ben()->Body; }));
  }
  std::uint32_t OwnStates() { return Registry().States.BitsOf(Own().UniqueId); }
  // Asks the list in the session, not the icons; tests that care about the icons look at the panel
  // themselves.
  bool IsUnder(std::uint32_t skill) {
    return std::ranges::find(Own().Buffs, skill, &net::OwnBuff::SkillId) != Own().Buffs.end();
  }
  // The code name must be known and the thing must already be in the inventory, for neither search
  // is checked: wait for a given item before asking for it. Worn things are found too, since they
  // lie in the same list. The reference points into that list, so use it at once and don't keep it
  // across a wait.
  const net::InventoryItem& Thing(std::string_view code) {
    const auto* row = sample::GameTables::Get().Data().ObjectByCodeName(code);
    return *std::ranges::find(Own().Inventory, row->Id, &net::InventoryItem::RefId);
  }

  sample::Player ben_;
};

TEST_F(InfluencesTest, StatesLastUntilTheirTimeARemedyOrAGateAndAStrongerSkillGivesNoWay) {
  constexpr std::uint32_t Guard = 134, StrongerGuard = 13'205;
  Begin();
  Enter();
  Say("!state burn 600");
  Say("!state freeze 60");
  ASSERT_TRUE(app_->Until([&] { return OwnStates() == (Burning | Frozen); }));
  // Sixty is the whole time of the frost but only a tenth of the fire's 600, so one order tells
  // the two apart.
  Say("!later 60");
  ASSERT_TRUE(app_->Until([&] { return OwnStates() == Burning; })) << "the frost lasts on";
  // The icon is picked by its place, so the frost has to be gone first; the fire is then expected
  // at place 0.
  PressControl(engine::GuiId("buff", 0).In("Buffs"));
  ASSERT_EQ(Hud().Tooltip->Lines().size(), 1u);
  EXPECT_EQ(Hud().Tooltip->Lines().front().Text, "You are burning.");
  Say("!buff 134 600");
  ASSERT_TRUE(app_->Until([&] { return IsUnder(Guard); }));
  Say("!buff 13205 600");
  ASSERT_TRUE(app_->Until([&] { return IsUnder(StrongerGuard) && !IsUnder(Guard); }));
  // A refused order changes nothing that could be waited for. The weaker skill is therefore
  // ordered here and looked for only after the gate, when later orders have been answered.
  Say("!buff 134 600");
  const float before = Own().Position.X;
  Say("!go 6380 1010");
  // The move has to be seen first. The figure is there and the fire burns before the gate too, so
  // the next wait alone would be over at once and prove nothing.
  ASSERT_TRUE(app_->Until([&] { return Own().Position.X != before; }));
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnFigure() && OwnStates() == Burning; }))
      << "the gate has put the fire out";
  EXPECT_TRUE(IsUnder(StrongerGuard) && !IsUnder(Guard));
  app_->Get<features::ItemUse>().UseItem(Thing("ITEM_ETC_CURE_ALL_01"));
  EXPECT_TRUE(app_->Until([&] { return OwnStates() == 0; }));
}

// A spirit's skill may stay in a quick slot only as long as the spirit has time. The test follows
// one slot through that end and then checks that the clearing happens at the end itself and not
// again afterwards.
TEST_F(InfluencesTest, TheSkillsOfASpiritLeaveTheSlotsWithItsTime) {
  constexpr std::uint32_t GoldenHours = 5412;
  constexpr int Slot = 9;
  Begin();
  Enter();
  Say("!spirit 600 5");
  ASSERT_TRUE(app_->Until([&] { return net::ItemIn(Own().AvatarItems, rules::SpiritSlot); }));
  PressControl(engine::GuiId("time").In("Spirit"));
  EXPECT_TRUE(Hud().Spirit->ShowsTip);
  Hud().Spirit->UseSkill(Hud().Spirit->Skill());
  ASSERT_TRUE(app_->Until([&] { return IsUnder(GoldenHours); }));
  Say("!buff 181 60");  // he sees himself pale
  Settle();
  SavePicture("influences-spirit", app_->Engine().Screen().Read());
  Say("!spirit 4 5");
  auto& slots = app_->Get<features::QuickSlots>();
  // Reads the bar that is shown, not the character's record; 0 stands for a slot without a skill.
  const auto held = [&] { return Hud().Quick->EntryAt(Slot).SkillId; };
  // The first spirit came with 600 seconds, so a remainder of exactly 4 shows that the short one
  // has taken its place. Filling the slot earlier could still meet the long one, and the check
  // would depend on the change of spirits instead of the end of time.
  ASSERT_TRUE(app_->Until([&] {
    const auto* spirit = net::ItemIn(Own().AvatarItems, rules::SpiritSlot);
    return spirit && spirit->RemainingSeconds == 4;
  }));
  slots.PutIntoQuickSlot(Slot, static_cast<std::uint8_t>(net::QuickSlotKind::Skill), GoldenHours);
  ASSERT_EQ(held(), GoldenHours);
  ASSERT_TRUE(app_->Until([&] { return held() == 0; }));
  // The spirit has run out by now. If the slots were cleaned whenever no spirit works, the skill
  // would vanish again during the three rounds of settling.
  slots.PutIntoQuickSlot(Slot, static_cast<std::uint8_t>(net::QuickSlotKind::Skill), GoldenHours);
  Settle();
  Settle();
  Settle();
  EXPECT_EQ(held(), GoldenHours) << "they are taken out once";
}

TEST_F(InfluencesTest, TheThreadGivesTheWornSpiritNewTimeAndTheRootLiftsWhatThePillLeaves) {
  constexpr std::uint32_t Weakness = 1u << 18;
  Begin();
  Enter();
  Say("!spirit 60 5");
  Say("!give 61610");
  Say("!give 61432 2");
  Say("!state burn 600");
  Say("!state weakness 600");
  const auto has = [&](std::uint32_t id) {
    return std::ranges::find(Own().Inventory, id, &net::InventoryItem::RefId) !=
           Own().Inventory.end();
  };
  // All five orders have to be answered before going on: Thing needs both items in the bag, and
  // the later checks start from exactly these two states.
  ASSERT_TRUE(app_->Until([&] {
    return net::ItemIn(Own().AvatarItems, rules::SpiritSlot) && has(61610) && has(61432) &&
           OwnStates() == (Burning | Weakness);
  }));
  app_->Get<features::ItemUse>().UseItem(Thing("ITEM_MALL_NASRUN_EXTENSION"));
  // The spirit came with 60 seconds, so more than 3000 can only be time that the thread has added.
  EXPECT_TRUE(app_->Until([&] { return Hud().Spirit->SecondsLeft() > 3000; }));
  app_->Get<features::ItemUse>().UseItem(Thing("ITEM_ETC_CURE_RANDOM_01"));
  // The weakness goes and the fire stays, whereas the remedy in the first test puts the fire out.
  EXPECT_TRUE(app_->Until([&] { return OwnStates() == Burning; }));
}

// With one spirit worn and another in the bag the thread can't know which is meant, so using it
// opens a question. The test first turns the question down and then answers it, and watches both
// spirits' time to see which one was served.
TEST_F(InfluencesTest, AThreadWakesTheSpiritThatThePlayerChooses) {
  constexpr std::uint32_t Spirit = 24409, Thread = 61610;
  Begin();
  Enter();
  const auto thing = [&](std::uint32_t id) {
    return std::ranges::find(Own().Inventory, id, &net::InventoryItem::RefId);
  };
  Say("!spirit 60 5");
  ASSERT_TRUE(app_->Until([&] { return Hud().Spirit->SecondsLeft() > 0; }));
  // One at a time, each awaited, because the iterators from thing are dereferenced below without a
  // check.
  for (const std::uint32_t id : {Spirit, Thread}) {
    Say("!give " + std::to_string(id));
    ASSERT_TRUE(app_->Until([&] { return thing(id) != Own().Inventory.end(); })) << id;
  }
  // The spirit in the bag starts with no time at all, so whatever it has later comes from the
  // thread.
  EXPECT_EQ(app_->Get<features::ServerTime>().SecondsLeft(*thing(Spirit)), 0);
  app_->Get<features::ItemUse>().UseItem(*thing(Thread));
  ASSERT_TRUE(Hud().Questions.IsOpen());
  Settle();
  SavePicture("influences-which-spirit", app_->Engine().Screen().Read());
  // This answer closes the question without choosing, and the thread must not be used up by it.
  PressControl({"answer", 0});
  EXPECT_FALSE(Hud().Questions.IsOpen());
  EXPECT_NE(thing(Thread), Own().Inventory.end()) << "he keeps it";
  app_->Get<features::ItemUse>().UseItem(*thing(Thread));
  // Choices count from 0, and number 1 is the spirit in the bag: the checks below want more than
  // 3000 seconds on that one, while the worn one stays within its first 60.
  PressControl({"choice", 1});
  EXPECT_TRUE(app_->Until(
      [&] { return app_->Get<features::ServerTime>().SecondsLeft(*thing(Spirit)) > 3000; }));
  EXPECT_LE(Hud().Spirit->SecondsLeft(), 60) << "the worn one has got it";
}

// The items are given while the server is still there and used after the change to LoneRealm, so
// the test covers both the carrying over of the bag and the realm's own answers to orders and
// uses.
TEST_F(InfluencesTest, RemediesTicketsAndThreadsWorkWithoutAServer) {
  constexpr std::uint32_t Weakness = 1u << 18, Ticket = 9278, Thread = 61610, Root = 61432;
  Begin();
  Enter();
  const auto thing = [&](std::uint32_t id) {
    return std::ranges::find(Own().Inventory, id, &net::InventoryItem::RefId);
  };
  Say("!spirit 60 5");
  for (const std::uint32_t id : {Ticket, Thread, Root}) {
    Say("!give " + std::to_string(id));
    ASSERT_TRUE(app_->Until([&] { return thing(id) != Own().Inventory.end(); })) << id;
  }
  // A copy of the whole state, so that what is handed to the realm does not change while the
  // session is being moved over to it.
  const net::OwnCharacterState before = Own();
  app_->Get<app::LoneRealm>().Enter(app_->Session(), before);
  // The world is entered anew, so its opening, the HUD and the own figure are all awaited before
  // anything below touches them.
  ASSERT_TRUE(app_->Until([&] {
    return app_->Get<app::WorldEntry>().WorldOpen() && app_->Get<app::WorldHud>().Hud() &&
           Registry().OwnFigure();
  }));
  Say("!state burn 600");
  Say("!state weakness 600");
  ASSERT_TRUE(app_->Until([&] { return OwnStates() == (Burning | Weakness); }));
  auto& uses = app_->Get<features::ItemUse>();
  // The lambda searches the present inventory at each call, so it finds the items as they came
  // over and needs no new lookup code here.
  uses.UseItem(*thing(Root));
  EXPECT_TRUE(app_->Until([&] { return OwnStates() == Burning; }));
  uses.UseItem(*thing(Thread));
  EXPECT_TRUE(app_->Until([&] { return Hud().Spirit->SecondsLeft() > 3000; }));
  uses.UseItem(*thing(Ticket));
  ASSERT_TRUE(app_->Until([&] { return !Hud().BuffTip->Tickets().empty(); }));
  Hud().BuffTip->TogglePremiumBuff(Hud().BuffTip->Tickets().front());
  EXPECT_TRUE(app_->Until([&] { return !Hud().BuffTip->Tickets().front().Works; }));
}

// First a spirit runs out during a fight, and only its own skill may leave the bar. Then another
// character comes in without a spirit but with the same skill in a slot, and the change from one
// to the other must not be taken for a spirit running out.
TEST_F(InfluencesTest, ASpiritThatRunsOutInAFightLeavesTheSlotsOfOthersAlone) {
  constexpr std::uint32_t GoldenHours = 5412, Sturdy = 1982;
  constexpr int Slot = 9;
  const auto held = [&] { return Hud().Quick->EntryAt(Slot).SkillId; };
  const auto put = [&] {
    app_->Get<features::QuickSlots>().PutIntoQuickSlot(
        Slot, static_cast<std::uint8_t>(net::QuickSlotKind::Skill), GoldenHours);
  };
  Begin();
  Enter();
  Say("!monster 1982 -50 0");
  std::uint32_t target = 0;
  // Only a monster with a body will do. The id is kept instead of the pointer, and 0 means that
  // none has come yet.
  ASSERT_TRUE(app_->Until([&] {
    const auto* one = Registry().Entities.First([](const world::EntityRecord& entity) {
      return entity.Spawn.RefId == Sturdy && entity.Body;
    });
    target = one ? one->UniqueId() : 0;
    return target != 0;
  }));
  // The attack goes out before the spirit is ordered, so that its five seconds pass during the
  // fight.
  app_->Session().Send(net::Attack{target});
  Say("!spirit 5 5");
  ASSERT_TRUE(app_->Until([&] { return Hud().Spirit->SecondsLeft() > 0; }));
  Settle();
  put();
  ASSERT_EQ(held(), GoldenHours);
  // The filled slots apart from slot 9, as pairs of number and value. Comparing the lists from
  // before and after shows a slot that was emptied, changed or moved, not merely a different
  // count.
  const auto others = [&] {
    std::vector<std::pair<int, std::uint32_t>> all;
    for (const net::QuickSlotRecord& slot : Own().QuickSlots)
      if (slot.Slot != Slot && slot.Value != 0) all.emplace_back(slot.Slot, slot.Value);
    return all;
  };
  const auto before = others();
  ASSERT_TRUE(app_->Until([&] { return held() == 0; }));
  EXPECT_EQ(others(), before);

  // He leaves while another one still works; she has the same skill in her slots.
  Say("!spirit 600 5");
  // The earlier spirit had 5 seconds, so more than 60 can only be the new one.
  ASSERT_TRUE(app_->Until([&] { return Hud().Spirit->SecondsLeft() > 60; }));
  Settle();
  Settle();
  Settle();
  put();
  // Taken after put, so that she brings the skill along in slot 9; clearing the avatar items then
  // leaves her without the spirit that it belongs to.
  net::OwnCharacterState her = Own();
  her.Name = "Mirelle";
  her.AvatarItems.clear();
  app_->Get<app::LoneRealm>().Enter(app_->Session(), her);
  ASSERT_TRUE(app_->Until([&] {
    return app_->Get<app::WorldEntry>().WorldOpen() && app_->Get<app::WorldHud>().Hud() &&
           Registry().OwnFigure();
  }));
  // Nothing should happen here, so there is nothing to wait for. The rounds give a late clearing
  // the time to show itself.
  for (int i = 0; i < 5; ++i) Settle();
  EXPECT_EQ(held(), GoldenHours);
}

TEST_F(InfluencesTest, AWorldsBlessingAndAWornSetShowBesideOnesOwnAndSayWhatTheyAre) {
  constexpr std::uint32_t SwiftFeet = 5501;
  constexpr std::size_t Parts = 6;
  Begin();
  Enter();
  // Gives the icon's place in the panel, or nothing. The buttons are numbered by that same place,
  // so press can use it directly. It is searched again at each call, because places shift when
  // icons come and go.
  const auto iconOf = [&](const auto& isIt) {
    const auto& all = Hud().Buffs->Buffs;
    const auto found = std::ranges::find_if(all, isIt);
    return found == all.end() ? std::nullopt : std::optional(found - all.begin());
  };
  // A set is told by an icon with a RefId, a blessing by its SkillId.
  const auto set = [&] { return iconOf([](const hud::BuffIcon& one) { return one.RefId != 0; }); };
  const auto blessing = [&] {
    return iconOf([](const hud::BuffIcon& one) { return one.SkillId == SwiftFeet; });
  };
  const auto press = [&](std::ptrdiff_t icon) {
    PressControl(engine::GuiId("buff", static_cast<std::uint64_t>(icon)).In("Buffs"));
  };
  const auto lines = [&] { return Hud().Tooltip->Lines().size(); };
  ASSERT_TRUE(app_->Until([&] { return set().has_value(); })) << "he wears one when he comes";
  press(*set());
  SavePicture("influences-set", app_->Engine().Screen().Read());
  ASSERT_EQ(Hud().Tooltip->Buttons().size(), 1u);
  PressControl(engine::GuiId("act", 0).In("Tooltip"));
  // One line for the set and one for each of its six parts make seven.
  EXPECT_EQ(lines(), 1 + Parts) << "all that belongs to it";
  SavePicture("influences-set-details", app_->Engine().Screen().Read());
  Hud().Tooltip->Close();
  auto& bag = app_->Get<features::Bag>();
  // Taking off a single part is enough to end the set, and putting it back on has to bring the
  // icon back.
  bag.RouteItemToOpenWindow(Thing("ITEM_CH_M_CLOTHES_01_HA"));
  EXPECT_TRUE(app_->Until([&] { return !set(); })) << "his cap is off";
  bag.WearItem(Thing("ITEM_CH_M_CLOTHES_01_HA"));
  EXPECT_TRUE(app_->Until([&] { return set().has_value(); }));
  Say("!bless 5501 600");
  ASSERT_TRUE(app_->Until([&] { return blessing().has_value(); }));
  press(*blessing());
  EXPECT_GT(lines(), 2u);
  SavePicture("influences-blessed", app_->Engine().Screen().Read());
  // Raised in the client itself, as if the server had sent an empty list: a blessing that is no
  // longer listed has to go, although its 600 seconds are far from over.
  app_->Session().Raise(net::WorldBuffs{});
  EXPECT_TRUE(app_->Until([&] { return !blessing(); }));
}

TEST_F(InfluencesTest, ABuffStaysUntilTheServerOrThePlayerEndsIt) {
  constexpr std::uint32_t Guard = 134;
  Begin();
  Enter();
  // Other effects may already hang on the figure, so the count is compared with this one and not
  // with zero.
  const std::size_t before = Registry().Attached.CountOn(Own().UniqueId);
  const auto icon = [&] {
    return std::ranges::find(Hud().Buffs->Buffs, Guard, &hud::BuffIcon::SkillId);
  };
  // An icon that has ended can still stand in the list, so being found is not enough; a negative
  // EndedAt means that it has not ended.
  const auto shows = [&] { return icon() != Hud().Buffs->Buffs.end() && icon()->EndedAt < 0; };
  Say("!buff 134 600");
  ASSERT_TRUE(app_->Until(shows));
  // Only the client hears that the time is nearly over, while the server still counts its 600
  // seconds. The icon, the list entry and the effect all have to outlast the client's own count.
  app_->Session().Raise(net::BuffTime{icon()->Token, 1});  // the server ends it late
  Settle();
  EXPECT_TRUE(shows() && IsUnder(Guard));
  EXPECT_GT(Registry().Attached.CountOn(Own().UniqueId), before);
  // Ending it by hand must clear all three places, and the effects have to return to exactly the
  // number from before.
  Hud().Buffs->Icons.Cancel(*icon());
  EXPECT_TRUE(app_->Until([&] { return !IsUnder(Guard) && !shows(); }));
  EXPECT_TRUE(app_->Until([&] { return Registry().Attached.CountOn(Own().UniqueId) == before; }));
}

// Takes the steps of Meet by hand, because the buff and the fire must be on Ben before the own
// character enters. The client then cannot have watched them being laid on and has to learn of
// them from what it is told about him on arrival.
TEST_F(InfluencesTest, ANewcomerSeesWhatWasOnOthersBeforeHim) {
  Begin({}, SampleGame().string());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(ben_.Enter(*server_, "ben", "Corvin"));
  ben_.Say("!buff 134 600");
  ben_.Say("!state burn 600");
  ASSERT_TRUE(ben_.Until([&] { return !ben_.Session.OwnCharacter().Buffs.empty(); }));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  ASSERT_TRUE(Both([&] { return Ben() && Ben()->Body; }));
  // At least two effects, one for the skill and one for the fire; more are allowed.
  EXPECT_TRUE(Both([&] {
    return Registry().States.BitsOf(Ben()->UniqueId()) == Burning &&
           Registry().Attached.CountOn(Ben()->UniqueId()) >= 2;
  }));
  Settle();
  SavePicture("influences-newcomer", app_->Engine().Screen().Read());
}

TEST_F(InfluencesTest, OnesOwnAreThereAfterALogin) {
  constexpr std::uint32_t Guard = 134;
  Begin({}, SampleGame().string());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  {
    // The same character is played here first. The block ends this player before the client enters
    // with the same name.
    sample::Player before;
    ASSERT_TRUE(before.Enter(*server_, "anna", "Aldis"));
    before.Say("!buff 134 200");
    ASSERT_TRUE(before.Until([&] { return !before.Session.OwnCharacter().Buffs.empty(); }));
  }
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  // Asked without waiting: the buff has to be in the state that comes with the entry.
  ASSERT_TRUE(IsUnder(Guard));
  EXPECT_TRUE(app_->Until([&] { return Registry().Attached.CountOn(Own().UniqueId) > 0; }));
  SavePicture("influences-login", app_->Engine().Screen().Read());
  const hud::BuffIcon& icon = Hud().Buffs->Buffs.front();
  EXPECT_EQ(icon.SkillId, Guard);
  // The buff was given 200 seconds, some of which have passed, so the end may lie at most that far
  // ahead, with one second to spare.
  EXPECT_LT(icon.Until - app_->Engine().Time().RealTime(), 201) << "as if it had just begun";
}

TEST_F(InfluencesTest, ATicketRestsAndWorksAgain) {
  Begin();
  Enter();
  Say("!premium 9278 600");
  ASSERT_TRUE(app_->Until([&] { return !Hud().BuffTip->Tickets().empty(); }));
  Hud().BuffTip->Open = true;
  Settle();
  SavePicture("influences-premium", app_->Engine().Screen().Read());
  // The first round puts the ticket to rest, the second wakes it. Each waits for the answer before
  // the next toggle, and the ticket is fetched afresh each time.
  for (const bool works : {false, true}) {
    Hud().BuffTip->TogglePremiumBuff(Hud().BuffTip->Tickets().front());
    EXPECT_TRUE(app_->Until([&] { return Hud().BuffTip->Tickets().front().Works == works; }));
  }
}

TEST_F(InfluencesTest, WhoeverHidesIsLostToStrangersButNotToHisParty) {
  Meet();
  const std::uint32_t id = Ben()->UniqueId();
  // He is selected before he hides, so that losing the selection can be seen at all.
  Registry().Targets.SelectEntity(id);
  ben_.Say("!buff 181 600");
  ASSERT_TRUE(Both([&] { return Ben()->Spawn.Unseen && Registry().Selected != id; }));
  EXPECT_EQ(Ben()->Body->Alpha(), 0);
  // He has to be listening before the party is proposed, or the invitation could arrive with
  // nobody to accept it.
  ben_.Hear<net::Invited>(
      [this](const auto&) { ben_.Session.Send(net::AnswerInvitation{.Accepts = true}); });
  app_->Session().Send(net::FormParty{id, 0});
  ASSERT_TRUE(Both([&] { return !Ben()->Spawn.Unseen; }));
  // Members see him, but faintly: about 0.31, against 0 for strangers.
  ASSERT_TRUE(Both([&] { return Ben()->Body->Alpha() > 0.3f && Ben()->Body->Alpha() < 0.32f; }));
}

// All of them on a person, a beast and oneself, for whoever asks for pictures.
TEST_F(InfluencesTest, EveryStateShowsOnEverybody) {
  if (!std::getenv("TORNVALE_PICTURES")) GTEST_SKIP() << "only for pictures";
  Meet();
  world::PlayerController& own = *Hud().World().Player;
  own.Camera.Yaw = own.Facing.Degrees + 180;
  own.Camera.Distance = 58;
  ben_.Say("!put 0 -17");
  Say("!monster 1933 0 17");
  std::uint32_t ram = 0;
  ASSERT_TRUE(Both([&] {
    // Other monsters may be about, so only one within 40 counts; the ram was ordered 17 away.
    Registry().Entities.Each([&](const world::EntityRecord& one) {
      if (one.Kind() == net::EntityKind::Monster && one.Body &&
          glm::distance(one.Position, own.Position) < 40)
        ram = one.UniqueId();
    });
    return ram != 0;
  }));
  Hud().UiHidden = true;
  for (const world::AbnormalState& state : world::AbnormalStates) {
    if (state.Name.empty()) continue;
    const std::string order = "!state " + std::string(state.Name);
    // The place in the table is the number of the bit: place 0 gives 0x1 and place 3 gives 0x8,
    // the values of Frozen and Burning above. Entries without a name are skipped but keep their
    // place, so the bits after them stay right.
    const std::uint32_t bit = 1u << (&state - world::AbnormalStates.data());
    ben_.Say(order + " 600");
    for (const std::uint32_t one : {Own().UniqueId, ram}) {
      // The order falls on whoever is selected, so the selection has to come before each one.
      Registry().Taps.SelectEntity(one);
      Say(order + " 600");
      ASSERT_TRUE(Both([&] { return (Registry().States.BitsOf(one) & bit) != 0; })) << state.Name;
    }
    Settle();
    SavePicture("state-" + std::string(state.Name), app_->Engine().Screen().Read());
    ben_.Say(order + " 0");
    for (const std::uint32_t one : {Own().UniqueId, ram}) {
      Registry().Taps.SelectEntity(one);
      Say(order + " 0");
    }
    // All three must be free again, or the next picture would show two states at once.
    ASSERT_TRUE(Both([&] {
      return OwnStates() == 0 && Registry().States.BitsOf(ram) == 0 &&
             Registry().States.BitsOf(Ben()->UniqueId()) == 0;
    }));
  }
  Settle();
  SavePicture("state-none", app_->Engine().Screen().Read());
}

TEST_F(InfluencesTest, AllThatIsOnSomebodyShowsInAFight) {
  Meet();
  world::PlayerController& own = *Hud().World().Player;
  own.Camera.Yaw = 0;
  own.Camera.Distance = 80;
  Registry().Taps.SelectEntity(Own().UniqueId);
  for (const char* order :
       {"!state burn 600", "!gauge 5", "!buff 118 600", "!buff 134 600", "!buff 183 600"})
    Say(order);
  ben_.Say("!buff 140 600");
  ben_.Say("!state freeze 600");
  // Rage needs the gauge at 5, so it is asked for only after the gauge and the three skills have
  // arrived.
  ASSERT_TRUE(Both([&] { return Own().Buffs.size() == 3 && Own().BerserkGauge == 5; }));
  Hud().UiHidden = false;
  app_->Session().Send(net::Berserk{});
  ASSERT_TRUE(Both([&] { return Hud().BerserkOn; }));
  Settle();
  Settle();
  SavePicture("looks-together", app_->Engine().Screen().Read());

  // Another weapon, and other clothes, or a whole new body: he keeps it all, once.
  const std::size_t all = Registry().Attached.CountOn(Own().UniqueId);
  // This count is the measure for both changes below: an effect lost on the way would lower it,
  // one attached twice would raise it.
  EXPECT_EQ(all, 6u) << "three skills, fire and rage, a tint";
  app_->Get<features::Bag>().WearItem(Thing("ITEM_CH_BOW_DEF"));
  ASSERT_TRUE(Both([&] {
    const auto* bow = net::ItemIn(Own().Inventory, net::WeaponSlot);
    return bow && bow->RefId == Thing("ITEM_CH_BOW_DEF").RefId;
  }));
  Settle();
  EXPECT_EQ(Registry().Attached.CountOn(Own().UniqueId), all);
  // The effects hang on the body, so a new body has to receive them again without keeping a second
  // set.
  Registry().Bodies.Rebuild(*Registry().OwnFigure());
  Settle();
  EXPECT_EQ(Registry().Attached.CountOn(Own().UniqueId), all);

  // A sturdy one, so that the hawk gets there.
  constexpr std::uint32_t Sturdy = 1982;
  Say("!monster 1982 -50 0");
  std::uint32_t target = 0;
  ASSERT_TRUE(Both([&] {
    const auto* one = Registry().Entities.First([](const world::EntityRecord& entity) {
      return entity.Spawn.RefId == Sturdy && entity.Body;
    });
    target = one ? one->UniqueId() : 0;
    return target != 0;
  }));
  Registry().Taps.SelectEntity(target);
  app_->Session().Send(net::Attack{target});
  // Counted straight after sending, with no frame in between, so the hawk has to be there before
  // the attack is answered.
  ASSERT_EQ(Registry().FindService<combat::Hawks>()->Count(), 1u);
  const auto& numbers = Registry().FindService<combat::ActionPlayback>()->Show.Numbers;
  int frame = 0;
  EXPECT_TRUE(Both([&] {
    // With the variable set, each fourth check leaves a picture: the 4th check is number 1, the
    // 8th number 2. The blow itself is known by the number 60 among those shown.
    if (std::getenv("TORNVALE_PICTURES") && ++frame % 4 == 0)
      SavePicture("looks-hawk-" + std::to_string(frame / 4), app_->Engine().Screen().Read());
    return std::ranges::any_of(numbers.All(), [](const auto& one) { return one.Digits == "60"; });
  })) << "the hawk has struck nobody";
  SavePicture("looks-hawk-strikes", app_->Engine().Screen().Read());
}

}  // namespace
}  // namespace tests
