/*
 * Lets a character die, be called back, or be worked on by a skill, and checks what the windows
 * offer him and what he can still do. RevivalRoad enters the world before each test; chat commands
 * and raised records then stand in for what others do to him. The windows are pressed by the names
 * of their controls, and the outcome is read from the player and the interface.
 */
#include "features/death/revival.h"

#include <gtest/gtest.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/platform/maths.h"
#include "hud/game_hud.h"
#include "hud/panels/casting/casting_bar.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/revive/resurrect_box.h"
#include "hud/windows/revive/revive_window.h"
#include "net/records/buffs.h"
#include "net/records/chat.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "support/world_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

class RevivalRoad : public WorldRoad {
 protected:
  void SetUp() override {
    Begin({"-plainlogin"});
    Enter("anna", "Aldis", login::StartScreen::Plain);
  }
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
};

TEST_F(RevivalRoad, WhoeverFallsSeesHisWaysBackAndTakesOne) {
  Hud().UiHidden = true;
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Hud().Revive->Open && Player().Dead; }));
  Frames(1);
  EXPECT_FALSE(Hud().UiHidden);
  Settle();
  ShowOnEveryScreen("revive");
  // Closing the window doesn't bind him to the place: a press on his portrait must open it again.
  Hud().Windows.CloseWindow("Revive");
  Frames(20);
  PressControl(engine::GuiId("portrait").In("PlayerFrame"));
  ASSERT_TRUE(Hud().Revive->Open);
  const engine::Vec3 lies = Player().Position;
  // The dead don't walk. The positions are compared exactly, because he must not move at all.
  Player().WalkToSpot(lies + engine::Vec3(50, 0, 0));
  Frames(20);
  EXPECT_EQ(Player().Position, lies);
  PressControl(engine::GuiId("way", 0).In("Revive"));
  EXPECT_TRUE(app_->Until([&] { return !Player().Dead && !Hud().Revive->Open; }));
}

// The app was away for some minutes when it came: no frame has told the time since.
TEST_F(RevivalRoad, ACallBackToLifeWaitsForWhoeverWasAway) {
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Hud().Revive->Open; }));
  engine::Clocks& time = app_->Engine().Time();
  // Moves the clock on by 300 seconds without a frame, and the offer comes before the next one.
  // Measured by the old frame time, it would seem long past and the box would close at once.
  time.BackgroundStep(time.RealTime() + 300);
  app_->Session().Raise(net::ResurrectionOffered{.CasterId = 0, .Kind = 1});
  Frames(3);
  EXPECT_TRUE(Hud().Resurrect->Open);
}

TEST_F(RevivalRoad, AChangeOfPlaceFindsHimDead) {
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Hud().Revive->Open; }));
  // The window of the old place is still open, so the wait below would be over at once if the
  // change weren't heard first.
  bool goes = false;
  const auto heard = app_->Session().On<net::PlaceChanged>([&](const auto&) { goes = true; });
  Say("!go 6437 1019");
  ASSERT_TRUE(app_->Until([&] { return goes; }));
  // Between the two places neither player nor interface need exist, so both are asked for before
  // the window is.
  ASSERT_TRUE(app_->Until([&] {
    return app_->Get<app::WorldEntry>().Player() && app_->Get<app::WorldHud>().Hud() &&
           Hud().Revive->Open;
  }));
  EXPECT_TRUE(Player().Dead);
}

TEST_F(RevivalRoad, WhoeverReadsAScrollStandsStill) {
  const auto& bag = app_->Session().OwnCharacter().Inventory;
  const auto scroll = std::ranges::find(bag, 61601u, &net::InventoryItem::RefId);
  ASSERT_NE(scroll, bag.end());
  Say("!later 30");
  // The quick slot counts bag places from 13 on: a scroll in slot 15 is entered as 2.
  Hud().SetSlot(41, 0x46, scroll->Slot - 13u);
  Hud().SlotPressed(41);
  ASSERT_TRUE(app_->Until([&] { return Hud().Casting->IsShowing(); }));
  const engine::Vec3 stands = Player().Position;
  Player().WalkToSpot(stands + engine::Vec3(60, 0, 0));
  Frames(2);
  EXPECT_FALSE(Player().IsWalking());
  PressControl(engine::GuiId("cancel").In("Casting"));
  EXPECT_TRUE(app_->Until([&] { return !Hud().Casting->IsShowing(); }));
}

TEST_F(RevivalRoad, WhereAKeepIsFoughtAboutOtherWaysAreOpen) {
  Say("!war");
  Say("!keep");  // is his guild's
  Settle();
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Hud().Revive->Open; }));
  Settle();
  ShowOnEveryScreen("revive-fortress");
  PressControl(engine::GuiId("way", 3).In("Revive"));
  // The choice closes the window at once, but he lies there until the count has run out.
  EXPECT_FALSE(Hud().Revive->Open);
  EXPECT_TRUE(Player().Dead) << "he rises when the count ends";
  Settle();
  ShowOnEveryScreen("revive-count");
  Say("!later 16");
  EXPECT_TRUE(app_->Until([&] { return !Player().Dead; }));
}

TEST_F(RevivalRoad, WhoeverUsesASkillOnHimIsNamed) {
  Say("!monster 1933 0 60");
  const auto& registry = *app_->Get<app::SessionOwner>().Registry();
  const world::EntityRecord* ram = nullptr;
  ASSERT_TRUE(app_->Until([&] {
    ram = registry.Entities.First(
        [](const auto& one) { return one.Kind() == net::EntityKind::Monster; });
    return ram != nullptr;
  }));
  net::BuffBegan told;
  told.TargetId = registry.OwnUniqueId;
  told.SkillId = 164;
  told.CasterId = ram->UniqueId();
  // Both directions are taken before the buff is told: the camera shall turn towards the ram,
  // while his body keeps facing as it did.
  const world::Yaw towards = world::Yaw::Of(ram->Position - Player().Position),
                   facing = Player().Facing;
  app_->Session().Raise(told);
  Settle();
  const hud::LogPanel& lines = Hud().SystemLog->Lines();
  // His own name for the buff is expected in the last line, so there must be one before it is
  // read.
  ASSERT_GT(lines.Count(), 0u);
  EXPECT_NE(lines.At(lines.Count() - 1).Text.find("Clear Water"), std::string::npos);
  EXPECT_TRUE(app_->Until([&] {
    return std::abs(engine::AngleBetween(Player().Camera.Yaw, towards.Degrees)) < 10;
  })) << "the player sees who it was";
  EXPECT_NEAR(Player().Facing.Degrees, facing.Degrees, 1);
}

}  // namespace
}  // namespace tests
