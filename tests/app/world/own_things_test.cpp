#include "app/hud/world_hud.h"
#include "app/world_entry.h"
#include "hud/game_hud.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/quick_slots/quick_slots_panel.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"

namespace tests {
namespace {

// The own things in the world, by fingers, with the practice server behind them.
class OwnThingsTest : public LoginRoad {
 protected:
  OwnThingsTest() { landShows_ = true; }
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  net::OwnCharacterState& Own() { return app_->Session().OwnCharacter(); }
  int CountAt(int slot) {
    const auto* item = net::ItemIn(Own().Inventory, slot);
    return item ? item->Count : 0;
  }
  engine::Vec2 Slot(int slot, const char* part) {
    const auto point = app_->Engine().Interface().PointOn(
        Hud(), engine::GuiId("slot", static_cast<std::uint64_t>(slot)).In(part));
    EXPECT_TRUE(point) << part << " " << slot;
    return point.value_or(engine::Vec2(0));
  }
  void Carry(engine::Vec2 from, engine::Vec2 to) {
    Script().Press(Now(), 1, from);
    Script().Move(Now().After(1), 1, (from + to) / 2.0f);
    Script().Move(Now().After(2), 1, to);
    Script().Release(Now().After(4), 1, to);
    Frames(7);
  }
  void ShowOnEveryScreen(const std::string& name) {
    SavePicture(name, app_->Engine().Screen().Read());
    if (!std::getenv("TORNVALE_PICTURES")) return;
    const struct {
      const char* Name;
      int Width, Height;
    } screens[] = {{"phone", 2340, 1080}, {"wide", 1920, 1080}, {"tablet", 1440, 1080}};
    for (const auto& [kind, width, height] : screens) {
      app_->Engine().Screen().Resize(width, height);
      Frames(20);
      SavePicture(name + "-" + kind, app_->Engine().Screen().Read());
    }
    app_->Engine().Screen().Resize(1280, 720);
    Frames(4);
  }
};

TEST_F(OwnThingsTest, AreUsedWornAndDropped) {
  sample::Scenario slow;
  slow.Delay = std::chrono::milliseconds(150);
  Begin({}, SampleGame(), slow);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  const std::uint32_t most = Own().MaxHp;
  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "/hurt 900", {}});
  ASSERT_TRUE(app_->Until([&] { return Own().Hp == most - 900; }));

  // From the bag into a slot, and drunk there.
  Hud().Inventory->Open = true;
  Frames(20);
  const int draughts = CountAt(13);
  Carry(Slot(13, "Inventory"), Slot(1, "DraughtSlots"));
  Carry(Slot(15, "Inventory"), Slot(2, "DraughtSlots"));
  ShowOnEveryScreen("things-bag");
  TapAt(Slot(1, "DraughtSlots"));
  ASSERT_TRUE(app_->Until([&] { return CountAt(13) == draughts - 1; }));
  ASSERT_TRUE(app_->Until([&] { return Own().Hp == most - 780; }));
  EXPECT_GT(Hud().Quick->WaitOf(Hud().Quick->EntryAt(1)).Left, 0);
  Frames(2);
  SavePicture("things-waiting", app_->Engine().Screen().Read());

  // Onto the body, which changes.
  const std::uint32_t weapon = net::ItemIn(Own().Inventory, 6)->RefId;
  Carry(Slot(17, "Inventory"), Slot(6, "Inventory"));
  ASSERT_TRUE(app_->Until([&] { return net::ItemIn(Own().Inventory, 6)->RefId != weapon; }));
  Frames(30);
  SavePicture("things-worn", app_->Engine().Screen().Read());

  // Onto the ground, after a question.
  const std::uint32_t mana = net::ItemIn(Own().Inventory, 15)->RefId;
  Carry(Slot(15, "Inventory"), {900, 620});
  ASSERT_TRUE(Hud().Questions.BoxShown());
  SavePicture("things-drop", app_->Engine().Screen().Read());
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(app_->Until([&] { return CountAt(15) == 0; }));
  auto& registry = *app_->Get<app::SessionOwner>().Registry();
  ASSERT_TRUE(app_->Until([&] {
    return registry.Entities.First([&](const world::EntityRecord& entity) {
      return entity.Spawn.Kind == net::EntityKind::Item && entity.Spawn.RefId == mana;
    }) != nullptr;
  }));

  Hud().Inventory->Close();
  Frames(20);
  ShowOnEveryScreen("things-hud");
}

}  // namespace
}  // namespace tests
