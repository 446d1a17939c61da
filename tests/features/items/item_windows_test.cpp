/*
 * Drives the bag, skill, character and tooltip windows through taps, holds and drags, and checks
 * what becomes of the inventory behind them. A touch reaches a window of the HUD, the feature
 * classes turn it into a request on the session, and the lone realm answers it. Lookups go through
 * At, which lets the realm answer first, so a check sees the settled state. Further tests cover
 * which open window receives a tapped thing, when moves are blocked, what tips say, and that idle
 * windows allocate no memory.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/core/allocations.h"
#include "features/growth/character_sheet.h"
#include "features/items/bag.h"
#include "features/items/item_info.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/skills/skills_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "sample/server/game_tables.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"
#include "world/body/model_store.h"

namespace features {
namespace {

// The windows of the own things, filled as in the game, over a made-up character.
class ItemWindowsTest : public tests::HudScreen {
 protected:
  ItemWindowsTest() {
    models_.Use(data_.Snapshot());
    session_.Tables = &sample::GameTables::Get();
    own_.OnSession(session_);
    moves_.OnSession(session_);
    bag_.OnSession(session_);
    use_.OnSession(session_);
    // The realm starts after the sources have been attached to the session, so that what it raises
    // from here on finds them listening.
    realm_.emplace(session_, Own);
    hud_.OwnCharacter = [this] { return own_.OwnCharacter(); };
  }
  engine::Vec2 Slot(int slot) {
    return On({"slot", static_cast<std::uint64_t>(slot)}, "Inventory");
  }
  void Show(int frames) {
    for (int i = 0; i < frames; ++i) {
      // The bag ticks before the frame is drawn, so each frame shows the state of that tick.
      bag_.Tick(engine_.Time().RealTime());
      Frames(1);
    }
  }
  // Once every wish has been answered.
  const net::InventoryItem* At(int slot) {
    // Pending requests are answered before the lookup, so a check right after a tap sees its
    // result. The pointer leads into the live inventory and is null for an empty slot; copy what
    // must outlast the next change.
    realm_->Answer();
    return net::ItemIn(session_.OwnCharacter().Inventory, slot);
  }
  int FirstFree() {
    // Starts at 13, behind the worn slots such as 0 and 6 that these tests use, and ends at the
    // first empty one, so the bag needs a gap.
    int slot = 13;
    while (At(slot)) ++slot;
    return slot;
  }

  net::GameSession session_;
  OwnCharacterSource own_;
  SkillInfo skills_{data_};
  world::ModelStore models_{engine_.Objects(), data_.Textures()};
  ItemUse use_{hud_, data_};
  MovesUnderWay moves_;
  ServerTime time_{engine_.Time()};
  // Declared after everything it is given here, so those members are built before the bag and
  // outlive it.
  Bag bag_{{hud_, data_, own_, use_, models_, sample::GameTables::Get(), moves_, time_}};
  CharacterSheet sheet_{hud_, own_, skills_};
  std::optional<tests::LoneSession> realm_;
};

TEST_F(ItemWindowsTest, ThingsAreWornSplitAndDropped) {
  hud_.Inventory->Open = true;
  Show(4);
  Photograph("bag");
  // The ids are copied now, because the taps below change what lies in both slots.
  const std::uint32_t helm = At(20)->RefId, worn = At(0)->RefId;
  Tap(Slot(20));
  EXPECT_EQ(At(0)->RefId, helm);
  EXPECT_EQ(At(20)->RefId, worn);
  // Looked up before the tap, as this is the slot where the helm taken off is expected to land.
  const int free = FirstFree();
  Show(2);
  Tap(Slot(0));
  EXPECT_FALSE(At(0));
  EXPECT_EQ(At(free)->RefId, helm);

  // A held finger asks for the tip, whose buttons act on what lies there then.
  Script().Press(Now(), 1, Slot(13));
  // The limit ends the loop when no tip opens, so the assertion below fails instead of the test
  // hanging.
  const double longest = engine_.Time().RealTime() + 20;
  while (!hud_.Tooltip->Open && engine_.Time().RealTime() < longest) Frames(1);
  Script().Release(Now(), 1, Slot(13));
  Frames(2);
  ASSERT_TRUE(hud_.Tooltip->Open);
  Photograph("bag-tip");
  Tap(On({"act", 1}, "Tooltip"));
  ASSERT_TRUE(hud_.StoreBox->Open);
  const int split = FirstFree();
  // The second number is the amount to split off: 40 leave slot 13 and 108 stay, so the stack held
  // 148.
  hud_.StoreBox->FillAmounts(0, 40);
  hud_.StoreBox->ConfirmAmount();
  Show(2);
  EXPECT_EQ(At(13)->Count, 108);
  EXPECT_EQ(At(split)->Count, 40);

  Show(2);
  // Letting go out here only raises a question; the thing leaves the bag once that is confirmed.
  Pull(Slot(split), {1500, 300});
  LetGo({1500, 300});
  ASSERT_TRUE(hud_.Questions.BoxShown());
  Photograph("bag-drop");
  hud_.Questions.ConfirmBox();
  EXPECT_FALSE(At(split));
}

TEST_F(ItemWindowsTest, TappedThingsGoToTheFirstOpenWindow) {
  std::string taken;
  bool stallOpen = true, exchangeOpen = false, alchemyOpen = false;
  const auto open = [&](ItemTarget target, char name, bool& isOpen) {
    // The flag is captured by reference, so the changes made further down are seen by the bag
    // without setting the targets again.
    bag_.Targets[target].IsOpen = [&isOpen] { return isOpen; };
    bag_.Targets[target].Take = [&taken, name](const net::InventoryItem&) { taken += name; };
  };
  open(ItemTarget::OwnStall, 's', stallOpen);
  open(ItemTarget::Alchemy, 'a', alchemyOpen);
  open(ItemTarget::Exchange, 'x', exchangeOpen);
  // Hands over a copy, so the routed item does not depend on the inventory entry that using it may
  // change.
  const auto tap = [&](int slot) { bag_.RouteItemToOpenWindow(net::InventoryItem(*At(slot))); };
  const int draughts = At(13)->Count;
  // Each tap adds the letter of the window that took the thing. The stall alone gets 's', alchemy
  // goes before the stall and gets 'a' twice, and the exchange goes before both and gets 'x',
  // which makes "saax".
  tap(13);
  alchemyOpen = true;
  tap(13);
  tap(6);  // a weapon in the hand can be worked on too
  EXPECT_EQ(hud_.Inventory->TargetTitle(), "Alchemy");
  exchangeOpen = true;
  tap(13);
  EXPECT_EQ(taken, "saax");
  EXPECT_EQ(At(13)->Count, draughts) << "nothing was drunk";
  // With no target open the same tap uses the thing, so one draught is gone.
  stallOpen = alchemyOpen = exchangeOpen = false;
  tap(13);
  EXPECT_EQ(At(13)->Count, draughts - 1);
}

TEST_F(ItemWindowsTest, NothingMovesWhileAnotherWindowHoldsThings) {
  // A window with nothing to draw; what counts is its name and whether it is open.
  struct CardBox : hud::HudWindow {
    using HudWindow::HudWindow;
    engine::Rect Draw(engine::Gui&, const hud::HudScreen&) override { return {}; }
    void Sample(std::string_view) override {}
  } box("MagicPop", hud_);
  hud_.Windows.Bind(box);
  EXPECT_FALSE(bag_.IsInventoryMoveBlocked(13, 14));
  box.Open = true;
  EXPECT_TRUE(bag_.IsInventoryMoveBlocked(13, 14));
  // The box is a local that dies before the HUD does, so it must be taken out of the list of
  // windows here.
  hud_.Windows.Unbind(box);
}

TEST_F(ItemWindowsTest, SkillsAreShownByTheirMasteries) {
  hud_.Skills->Open = true;
  Frames(3);
  Photograph("skills");
  const gamedata::SkillRow* crescent = skills_.SkillByIdAndLevel(21, 3);
  ASSERT_TRUE(crescent);
  EXPECT_EQ(skills_.NextSkillLevelRow(*crescent, 9), nullptr);
  EXPECT_EQ(skills_.SkillTipLines(*crescent).front().Text, "Crescent Lv 3");
  hud_.Skills->ShowTipOf(*crescent);
  Frames(3);
  EXPECT_TRUE(hud_.Tooltip->Open);
  Photograph("skills-tip");
  Tap({1500, 30});
  hud_.Skills->Close();
  hud_.CharacterInfo->Sample("");
  Frames(2);
  Photograph("character");
  Tap(On({"raise", 1}, "Character"));
  realm_->Answer();
  EXPECT_EQ(session_.OwnCharacter().StatPoints, 5);
}

TEST_F(ItemWindowsTest, TipsTellWhatAThingIsAndWhatWasPutIntoIt) {
  std::vector<std::string> texts;
  for (const hud::InfoLine& line : ItemInfoLines(data_, *At(17), own_.OwnCharacter()))
    texts.push_back(line.Text);
  // Other lines may stand among these, in any order; only the second line is checked by its place.
  EXPECT_THAT(texts, testing::IsSupersetOf({"STR +3", "Hit rate +12"}));
  EXPECT_TRUE(texts[1].starts_with("Fine, Blade, Degree ")) << texts[1];
}

TEST_F(ItemWindowsTest, WindowsThatDontChangeAllocateNothing) {
  hud_.Inventory->Open = hud_.Skills->Open = hud_.CharacterInfo->Open = true;
  Frames(4);
  engine::Component* const parts[] = {&hud_};
  const engine::Vec2 screen(1600, 738);
  const auto pass = [&] { engine_.Interface().RunPass(parts, screen, engine_.Time().RealTime()); };
  // The first passes may still fill caches and grow buffers. Only the three after them are
  // measured, and they must leave the allocation count as it was.
  for (int i = 0; i < 4; ++i) pass();
  const auto before = engine::Allocations::SoFar().Count;
  for (int i = 0; i < 3; ++i) pass();
  EXPECT_EQ(engine::Allocations::SoFar().Count, before);
}

}  // namespace
}  // namespace features
