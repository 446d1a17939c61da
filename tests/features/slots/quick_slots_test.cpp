/*
 * Drives the quick slots by touch and by direct calls, and compares what the bar shows with the
 * records in the session's own character. Most tests let a lone realm answer: a touch reaches the
 * slots within a frame, their wish goes to the session, and CountAt and Entry let the realm answer
 * before they read. Tests about what the server is told capture the packets instead and play the
 * server by raising its messages themselves. A record is a slot, a kind and a value, and for
 * things in the bag the value is a place that has to follow the thing when it moves.
 */
#include "features/slots/quick_slots.h"

#include <gmock/gmock.h>

#include "engine/preferences/preferences.h"
#include "features/actions/action_command_set.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/skills/skill_info.h"
#include "features/targets/target_mode.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/quick_slots/quick_slots_panel.h"
#include "hud/windows/actions/action_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/picker/quick_slot_picker.h"
#include "net/records/bag_rules.h"
#include "net/records/characters.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "sample/server/game_tables.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"
#include "support/until.h"
#include "world/body/model_store.h"

namespace features {
namespace {

using net::QuickSlotKind;

// The quick slots as in the game, over a made-up character.
class QuickSlotsTest : public tests::HudScreen {
 protected:
  // The slots are cleared before Own goes to the realm, so tests start from an empty bar. Each
  // feature has the session before the realm joins it, and the hooks on the HUD are set before the
  // first frames run, so lines and refusals from those frames are collected as well.
  QuickSlotsTest() {
    models_.Use(data_.Snapshot());
    Own.QuickSlots.clear();
    session_.Tables = &sample::GameTables::Get();
    own_.OnSession(session_);
    moves_.OnSession(session_);
    bag_.OnSession(session_);
    slots_.OnSession(session_);
    use_.OnSession(session_);
    realm_.emplace(session_, Own);
    hud_.AddSystemLogLine = [this](std::string_view line, int) { lines_.emplace_back(line); };
    hud_.ShowGameMessage = [this](int, int code) { refusals_.push_back(code); };
    hud_.OwnCharacter = [this] { return own_.OwnCharacter(); };
    slots_.OnHud(hud_);
    Show(3);
  }
  void Show(int frames) {
    for (int i = 0; i < frames; ++i) {
      slots_.Tick(engine_.Time().RealTime());
      Frames(1);
    }
  }
  engine::Vec2 Slot(int slot) {
    // Slots from 5 up to the extra ones, and the dash slot, are found on the skill bar; the
    // others, such as 1 to 4, on the bar for draughts.
    const bool skills = slot >= 5 && slot < net::FirstExtraSlot;
    return On({"slot", static_cast<std::uint64_t>(slot)},
              skills || slot == net::DashSlot ? "QuickSlots" : "DraughtSlots");
  }
  engine::Vec2 BagSlot(int slot) {
    return On({"slot", static_cast<std::uint64_t>(slot)}, "Inventory");
  }
  // Both once every wish has been answered.
  int CountAt(int slot) {
    realm_->Answer();
    const auto* item = net::ItemIn(session_.OwnCharacter().Inventory, slot);
    return item ? item->Count : 0;
  }
  // An empty slot reads as {0, 0}, which is how the tests tell that a record has gone.
  std::pair<int, int> Entry(int slot) {
    realm_->Answer();
    const auto record = net::RecordOf(session_.OwnCharacter().QuickSlots, slot);
    return {record.Kind, record.Value};
  }

  net::GameSession session_;
  OwnCharacterSource own_;
  SkillInfo skills_{data_};
  world::ModelStore models_{engine_.Objects(), data_.Textures()};
  ItemUse use_{hud_, data_};
  MovesUnderWay moves_;
  ServerTime time_{engine_.Time()};
  Bag bag_{{hud_, data_, own_, use_, models_, sample::GameTables::Get(), moves_, time_}};
  ActionCommandSet actions_{hud_, data_, own_};
  // Declared after everything it is built from, since members are constructed in the order of
  // their declaration.
  QuickSlots slots_{
      {hud_, data_, own_, bag_, use_, skills_, actions_, engine_.Time(), engine_.Stored()}};
  TargetMode modes_{hud_, data_, engine_.Stored()};
  // Optional so that it can join late, once the constructor has connected the features. Being
  // declared after the session, it is also destroyed before it.
  std::optional<tests::LoneSession> realm_;
  std::vector<std::string> lines_;
  std::vector<int> refusals_;
};

TEST_F(QuickSlotsTest, DraughtsAreCarriedToASlotAndDrunkThere) {
  hud_.Inventory->Open = true;
  Show(3);
  Pull(BagSlot(13), Slot(2));
  LetGo(Slot(2));
  // 0x46 marks a thing in the bag, and the value is its place counted from the first bag slot, 13.
  // So 13 is recorded as 0, and 51 further down as 51 - 13 = 38.
  EXPECT_EQ(Entry(2), std::pair(0x46, 0));
  Pull(BagSlot(17), Slot(1));  // a sword
  LetGo(Slot(1));
  // A draught slot takes no equipment, so the drop leaves it empty.
  EXPECT_EQ(Entry(1), std::pair(0, 0));
  Photograph("quick-slots-bag");

  // The press acts in the frame in which the finger leaves.
  const int before = CountAt(13);
  Script().Press(Now(), 1, Slot(2));
  Script().Release(Now(), 1, Slot(2));
  // A single frame without a tick of the slots: the use has to come from the touch itself.
  Frames(1);
  EXPECT_EQ(CountAt(13), before - 1);
  Tap(Slot(2));
  EXPECT_EQ(CountAt(13), before - 1);
  ASSERT_EQ(lines_.size(), 2u) << "what was drunk, and that the next one has to wait";

  // Its slot follows the draught, but not a part of it.
  bag_.MoveInventoryItem(*net::ItemIn(session_.OwnCharacter().Inventory, 13), 50, 10);
  EXPECT_EQ(Entry(2), std::pair(0x46, 0));
  // A count of 0 moves all that is left. Nothing stays behind in 13, so now the record goes along,
  // whereas the ten moved before left it where it was.
  bag_.MoveInventoryItem(*net::ItemIn(session_.OwnCharacter().Inventory, 13), 51, 0);
  EXPECT_EQ(Entry(2), std::pair(0x46, 38));
  hud_.Inventory->Close();
  Show(12);
  // Carrying from slot to slot moves the record: the new slot takes it and the old one is left
  // empty.
  Pull(Slot(2), Slot(4));
  LetGo(Slot(4));
  EXPECT_EQ(Entry(4), std::pair(0x46, 38));
  EXPECT_EQ(Entry(2), std::pair(0, 0));
  // What the phone takes away is not thrown away.
  Pull(Slot(4), {700, 600});
  Script().Add(Now(), {.Kind = engine::InputEventKind::TouchLost, .Device = INT64_MIN + 1});
  Frames(2);
  EXPECT_EQ(Entry(4), std::pair(0x46, 38));
  // The same way again, but the finger is lifted, and away from the slots that empties the slot.
  Pull(Slot(4), {700, 600});
  LetGo({700, 600});
  EXPECT_EQ(Entry(4), std::pair(0, 0));
}

TEST_F(QuickSlotsTest, WhatLiesBeforeOthersStaysThereAndAnotherOfItsKindIsUsed) {
  hud_.Inventory->Open = true;
  Show(3);
  Pull(BagSlot(13), Slot(2));
  LetGo(Slot(2));
  ASSERT_EQ(Entry(2), std::pair(0x46, 0));
  const int all = CountAt(13);
  bag_.MoveInventoryItem(*net::ItemIn(session_.OwnCharacter().Inventory, 13), 50, 10);
  ASSERT_EQ(CountAt(50), 10);
  // Slot 13 now counts as laid out before others. The record still points there, yet the tap has
  // to take from the ten in slot 50: these become 9, and 13 keeps all - 10.
  session_.ChangeOwn({}).LaidOut.set(13);
  Tap(Slot(2));
  EXPECT_EQ(CountAt(13), all - 10);
  EXPECT_EQ(CountAt(50), 9);
}

TEST(QuickSlotRecords, FollowTheThingButNotAPartOfIt) {
  constexpr std::uint32_t Ring = 7, Draught = 8;
  const auto lies = [](std::uint8_t slot, std::uint32_t thing, net::ItemClass kind) {
    return net::InventoryItem{.Slot = slot, .RefId = thing, .Class = kind};
  };
  const struct {
    std::uint32_t Thing;
    net::ItemClass Kind;
    // The ring's 7 is its new place, 20 - 13, and only by chance equals its RefId.
    std::uint32_t Value;
  } cases[] = {{Ring, net::ItemClass::Equipment, 7}, {Draught, net::ItemClass::Stackable, 0}};
  for (const auto& [thing, kind, value] : cases) {
    net::OwnCharacterState own;
    // The bag is given as it stands after the move, with the same thing in both places. For a
    // stackable this means that a part stayed behind, so the record keeps 0; equipment can't be
    // divided, so its record follows to 20.
    own.Inventory = {lies(13, thing, kind), lies(20, thing, kind)};
    own.QuickSlots = {{1, static_cast<std::uint8_t>(QuickSlotKind::BagItem), 0}};
    net::FollowMove(own, {.Source = 13, .Target = 20});
    EXPECT_EQ(own.QuickSlots.front().Value, value) << thing;
  }
}

TEST_F(QuickSlotsTest, AUsedUpThingLeavesItsSlotToNobody) {
  const auto place = [](int slot) { return static_cast<std::uint32_t>(slot - net::FirstBagSlot); };
  // Later writes through this reference go straight into the session's state, so the tests call
  // OnWorld to have the slots look at it afresh.
  net::OwnCharacterState& own = session_.ChangeOwn({});
  const int draughts = 13, sword = 17;
  slots_.PutIntoQuickSlot(1, 0x46, place(draughts));
  const std::uint32_t blade = net::ItemIn(own.Inventory, sword)->RefId;
  // Nothing is left in slot 13 after this use, so the record has to go; otherwise it would point
  // to whatever is laid there next.
  session_.Raise(net::ItemUsed{{}, draughts, 0});
  EXPECT_EQ(Entry(1), std::pair(0, 0));

  // A server may have kept what doesn't belong there.
  own.QuickSlots = {
      {1, 0x46, place(sword)}, {2, 0x49, own.Skills.front()}, {41, 0x46, place(sword)}};
  // The bar leaves out the sword in slot 1 and the skill in slot 2, since both are draught slots.
  // Slot 41 may hold the same sword.
  slots_.OnWorld({});
  Show(2);
  EXPECT_FALSE(hud_.Quick->EntryAt(1) || hud_.Quick->EntryAt(2));
  EXPECT_TRUE(hud_.Quick->EntryAt(41));
  // The record is still in the state though the bar doesn't show it, so using the slot by number
  // has to refuse it too.
  slots_.UseQuickSlot(1);
  session_.Pump();
  EXPECT_EQ(net::ItemIn(own.Inventory, sword)->RefId, blade) << "it isn't put on";
}

TEST_F(QuickSlotsTest, ANewCharacterFindsHisSlotsFilledOnce) {
  net::OwnCharacterState& own = session_.ChangeOwn({});
  // The whole state is replaced, so he enters the world without a single record. That is what gets
  // the slots filled: the first two places of the bag, a sword stroke and an action.
  own = sample::MakeCharacter("Maren", 1907, 0x44, {{71, 0}}).State;
  slots_.OnWorld({});
  const std::uint32_t stroke = data_.Data().SkillByCodeName("SKILL_CH_SWORD_BASE_01")->Id;
  EXPECT_THAT(own.QuickSlots, testing::ElementsAre(net::QuickSlotRecord{1, 0x46, 0},
                                                   net::QuickSlotRecord{2, 0x46, 1},
                                                   net::QuickSlotRecord{5, 0x49, stroke},
                                                   net::QuickSlotRecord{6, 0x4A, 1004}));
  own.QuickSlots.clear();
  // Again he enters with no records, but he has been given his first ones, so an empty bar is now
  // his own choice.
  slots_.OnWorld({});
  EXPECT_TRUE(own.QuickSlots.empty()) << "what he takes out stays out";
}

// The line was cut between his question and its answer: the next login tells only what he knows.
TEST_F(QuickSlotsTest, ASlotFollowsALevelThatWasLearnedUnheard) {
  const auto level = [this](const char* code) { return data_.Data().SkillByCodeName(code)->Id; };
  net::OwnCharacterState& own = session_.ChangeOwn({});
  own.Skills = {level("SKILL_CH_SWORD_SMASH_A_02")};
  net::SetRecord(own.QuickSlots, {5, static_cast<std::uint8_t>(QuickSlotKind::Skill),
                                  level("SKILL_CH_SWORD_SMASH_A_01")});
  // The slot names level 01 while he knows only 02 of the same skill. Entering the world has to
  // put the known id into the slot, or it would hold a skill he can't use.
  slots_.OnWorld({});
  Show(1);
  EXPECT_EQ(net::RecordOf(own.QuickSlots, 5).Value, own.Skills.front());
}

// Where pictures are read beside the frames, the slot is filled before its picture has come.
TEST_F(QuickSlotsTest, ASkillShowsItsPictureAsSoonAsThatIsRead) {
  data_.Textures().DecodeAside(true);
  const std::uint32_t strike = session_.OwnCharacter().Skills.front();
  slots_.PutIntoQuickSlot(5, static_cast<std::uint8_t>(QuickSlotKind::Skill), strike);
  Show(2);
  const std::string_view path = data_.Data().SkillById(strike)->IconPath;
  // Frames go on while it waits, as the slot was drawn before the picture was there; the two
  // frames after it let the slot take the picture up.
  ASSERT_TRUE(tests::Until([&] { return data_.Textures().InterfaceTexture(path) != nullptr; },
                           [this] { Show(1); }));
  Show(2);
  const engine::Vec2 slot = Slot(5);
  const engine::Picture picture = engine_.Screen().Read();
  // Touches count y from the top and the picture's rows from the bottom, so y is turned over: at a
  // height of 720, a slot at y = 600 is read in row 120.
  const tests::Pixel middle =
      tests::PixelAt(picture, static_cast<int>(slot.x), picture.height - static_cast<int>(slot.y));
  EXPECT_GT(std::max({middle[0], middle[1], middle[2]}), 60) << "an empty disc is nearly black";
}

TEST_F(QuickSlotsTest, APickerFillsASlotAndPagesTurn) {
  Show(2);
  Photograph("quick-slots");
  // What a tap does depends on the slot: while it is empty the picker opens, and once it holds a
  // skill the same tap uses that skill.
  Tap(Slot(5));
  ASSERT_TRUE(hud_.Picker->Open);
  Show(12);
  Photograph("picker");
  Tap(On({"entry", 0}, "Picker"));
  EXPECT_FALSE(hud_.Picker->Open);
  EXPECT_EQ(Entry(5).first, 0x49);
  Show(12);
  int cast = -1;
  slots_.UseSkillFromSlot = [&cast](const gamedata::SkillRow&, int slot) { cast = slot; };
  Tap(Slot(5));
  EXPECT_EQ(cast, 5);

  const engine::Vec2 page = On("page", "QuickSlots");
  const float unit = hud_.Screen().TouchUnit();
  // In touch units, so the distance means the same on any screen. A pull of 29 is too short to
  // turn the page, even after the finger is let go elsewhere; one of 40 turns it while still held.
  Pull(page, page - engine::Vec2(29 * unit, 0));
  EXPECT_EQ(hud_.Quick->Page(), 0);
  LetGo({10, 700});
  Pull(page, page - engine::Vec2(40 * unit, 0));
  EXPECT_EQ(hud_.Quick->Page(), 1);
  // The pull has already turned the page, so lifting the finger on the button must not count as a
  // tap and turn it once more.
  LetGo(page);
  EXPECT_EQ(hud_.Quick->Page(), 1);
  Tap(page);
  EXPECT_EQ(hud_.Quick->Page(), 2);

  hud_.ActionPage->Open = true;
  Show(12);
  Photograph("actions");
  Pull(On({"entry", 2}, "Action"), Slot(21));
  LetGo(Slot(21));
  EXPECT_EQ(Entry(21), std::pair(0x4A, 1002));
}

TEST_F(QuickSlotsTest, AnActionGoesByWhatIsPossibleNow) {
  constexpr std::uint32_t Bow = 4002;
  int bows = 0;
  bool may = true;
  // MayRun is asked at each tap and its answer isn't kept: once may is false, the next tap runs
  // nothing and shows one refusal.
  actions_.Take(Bow, {.Run = [&] { ++bows; }, .MayRun = [&] { return may; }});
  slots_.PutIntoQuickSlot(5, 0x4A, Bow);
  Show(3);
  Tap(Slot(5));
  EXPECT_EQ(bows, 1) << "though the window of actions was never open";
  EXPECT_TRUE(refusals_.empty());
  may = false;
  Tap(Slot(5));
  EXPECT_EQ(bows, 1);
  EXPECT_EQ(refusals_.size(), 1u);
}

TEST_F(QuickSlotsTest, TheServerHearsOfSlotsOnceTheyRest) {
  std::vector<net::Packet> sent;
  session_.CaptureRequests = [&](const net::Packet& packet) { sent.push_back(packet); };
  session_.ChangeOwn({}) = Own;
  slots_.OnWorld({});
  slots_.PutIntoQuickSlot(3, 0x46, 0);
  // The first tick after a change starts a wait of three seconds. The change at 102.9 starts it
  // anew with the tick at 103, so 105.9 is still too early and 106 sends both changes in one
  // packet. The tick at 120 finds nothing new to tell.
  slots_.Tick(100);
  slots_.Tick(102.9);
  slots_.PutIntoQuickSlot(7, 0x49, 2);
  slots_.Tick(103);
  slots_.Tick(105.9);
  EXPECT_TRUE(sent.empty());
  slots_.Tick(106);
  slots_.Tick(120);
  ASSERT_EQ(sent.size(), 1u);
  // One leading byte, then six bytes for each of the two records: 13 in all.
  EXPECT_EQ(sent[0].GetBytes().size(), 1u + 2 * 6);
  // A journey in between makes no difference, but after another login nobody else's are told of.
  const auto leaveAs = [&](const char* name) {
    slots_.PutIntoQuickSlot(3, 0, 0);
    session_.ChangeOwn({}).Name = name;
    slots_.OnWorld({});
    // The first of these ticks starts the wait and the second, ten seconds on, is well past it, so
    // whatever is still to be told has been sent by then.
    slots_.Tick(200);
    slots_.Tick(210);
  };
  leaveAs(Own.Name.c_str());
  EXPECT_EQ(sent.size(), 2u);
  leaveAs("Somebody");
  EXPECT_EQ(sent.size(), 2u);
}

TEST_F(QuickSlotsTest, WhatALostConnectionKeptFromTheServerIsToldAfterTheNextLogin) {
  // From here on the test plays the server, so no realm may answer in its place.
  session_.Close();
  std::vector<net::Packet> sent;
  session_.CaptureRequests = [&](const net::Packet& packet) { sent.push_back(packet); };
  // Kept is what the server believes the slots to be, and the join answer comes before the
  // character as in a real login.
  const auto logIn = [this](const std::vector<net::QuickSlotRecord>& kept) {
    session_.Raise(net::JoinAnswer{});
    net::OwnCharacterReceived own{Own};
    own.QuickSlots = kept;
    session_.Raise(own);
  };
  // No tick lies between the change and the closing, so the change can't have been sent.
  const auto loseThis = [this](std::uint32_t thing) {
    slots_.PutIntoQuickSlot(3, 0x46, thing);
    session_.SetState(net::SessionState::Closed);
  };
  logIn({});
  loseThis(0);
  logIn({});
  // The server still has what it had before the line was lost, so his own unsent change wins over
  // its list.
  EXPECT_EQ(Entry(3), std::pair(0x46, 0));
  sent.clear();
  // Winning on the screen isn't enough: the server has to be told, again after three seconds of
  // rest.
  slots_.Tick(100);
  slots_.Tick(103);
  EXPECT_EQ(sent.size(), 1u);

  // The app has ended with the connection.
  loseThis(1);
  // A second session with its own listeners, joined only by the stored preferences, stands for a
  // new start of the app. What survives can have come from nowhere but the store.
  net::GameSession later;
  later.CaptureRequests = session_.CaptureRequests;
  OwnCharacterSource own;
  own.OnSession(later);
  SavedSlots anew(own, engine_.Stored());
  anew.OnSession(later);
  later.Raise(net::JoinAnswer{});
  net::OwnCharacterReceived told{Own};
  // The server tells 0, the last it has heard from here, so the saved 1 is the newer and is put in
  // its place.
  told.QuickSlots = {{3, 0x46, 0}};
  later.Raise(told);
  EXPECT_EQ(net::RecordOf(later.OwnCharacter().QuickSlots, 3).Value, 1u);
  logIn({{3, 0x46, 0}});

  // He has played on another device meanwhile.
  loseThis(2);
  // The server tells 4, which it never had from here, so its record is the newer one and the
  // unsent 2 is dropped.
  logIn({{3, 0x46, 4}});
  EXPECT_EQ(Entry(3), std::pair(0x46, 4));
}

// Two things are used at once: each waits for itself, and a refusal ends the older one.
TEST_F(QuickSlotsTest, AnswersFindTheThingThatWasUsed) {
  std::vector<net::Packet> sent;
  session_.CaptureRequests = [&](const net::Packet& packet) { sent.push_back(packet); };
  session_.ChangeOwn({}) = Own;
  const auto& things = session_.OwnCharacter().Inventory;
  const auto& row = [this](int slot) -> const gamedata::ObjectRow& {
    return *data_.Data().ObjectById(net::ItemIn(Own.Inventory, slot)->RefId);
  };
  const int red = 13, blue = 15;
  // Both uses are under way before either is answered, so an answer has to be matched to its
  // thing.
  use_.UseItem(*net::ItemIn(things, red));
  use_.UseItem(*net::ItemIn(things, blue));
  ASSERT_EQ(sent.size(), 2u);
  // This answer names its slot, so the wait begins for blue alone, although red was used first.
  session_.Raise(net::ItemUsed{{}, blue, 95});
  EXPECT_GT(hud_.Quick->WaitOf(row(blue)).Left, 0);
  EXPECT_EQ(hud_.Quick->WaitOf(row(red)).Left, 0);
  // A refusal names no slot. Blue has been answered, which leaves red as the oldest use still
  // open.
  session_.Raise(net::ItemUsed{net::Result::Refused(0x185B)});
  EXPECT_THAT(refusals_, testing::ElementsAre(0x185B));
  EXPECT_FALSE(use_.MayChoose(*net::ItemIn(things, red))) << "nobody asks for it again at once";
  EXPECT_TRUE(use_.MayChoose(*net::ItemIn(things, blue)));
  // Five seconds on, the refused thing may be chosen again.
  use_.Tick(5);
  EXPECT_TRUE(use_.MayChoose(*net::ItemIn(things, red)));
  // An answer for red that comes after its refusal belongs to no open use and must not start a
  // wait.
  session_.Raise(net::ItemUsed{{}, red, 147});
  EXPECT_EQ(hud_.Quick->WaitOf(row(red)).Left, 0) << "that use was the refused one";
}

TEST_F(QuickSlotsTest, ASkillLacksManaOnlyWhereItCostsSome) {
  gamedata::SkillRow skill;
  skill.MpPercent = 10;
  skill.Mp = 5;
  EXPECT_FALSE(hud::LacksMpForSkill(nullptr, 0, 100));
  // With a maximum of 0 nothing is said to be lacking, although the skill costs 5 even then.
  EXPECT_FALSE(hud::LacksMpForSkill(&skill, 0, 0));
  // Ten percent of 199 is 19.9, cut to 19, and 5 more make 24. So 24 is just enough, and 23 is one
  // too few.
  EXPECT_FALSE(hud::LacksMpForSkill(&skill, 24, 199));
  EXPECT_TRUE(hud::LacksMpForSkill(&skill, 23, 199));
  const gamedata::SkillRow free;
  EXPECT_FALSE(hud::LacksMpForSkill(&free, 0, 100));
}

TEST_F(QuickSlotsTest, TargetModesStay) {
  Tap(On("chipm", "TargetModes"));
  EXPECT_EQ(modes_.Now(), 1);
  modes_.Set(3);
  // There are three modes and Set wraps at both ends: 3 becomes 0, and -1 becomes 2.
  EXPECT_EQ(modes_.Now(), 0);
  modes_.Set(-1);
  EXPECT_EQ(modes_.Now(), 2);
  engine_.Stored().SetNumber("tornvale.targetmode", 7);
  // A number written straight into the store, here one beyond the modes, doesn't change the mode
  // in use.
  EXPECT_EQ(modes_.Now(), 2);
}

}  // namespace
}  // namespace features
