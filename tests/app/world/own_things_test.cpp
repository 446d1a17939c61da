/*
 * Handles the own items, servants and weapon sets, largely by taps and drags on the screen, and
 * checks what the practice server makes of it. A test calls Begin, reaches the login screen and
 * then calls Enter; windows are opened and drawn for some frames before Slot is asked where a slot
 * is. TapAt and Carry put the touches there, and Until runs the app until the own record shows the
 * outcome. Order speaks to the server through the chat for what fingers can't bring about, such as
 * gifts, wounds or a pet.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/graphics/camera.h"
#include "features/chat/chat.h"
#include "features/items/bag_transfers.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/quick_slots/quick_slots_panel.h"
#include "hud/panels/weapon_sets/weapon_sets_panel.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/storage/storage_window.h"
#include "hud/windows/weapon_sets/weapon_set_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/pets.h"
#include "net/records/selection.h"
#include "net/records/storages.h"
#include "net/session/own_changed.h"
#include "render/sound/sound_player.h"
#include "support/carrying.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

// The own things in the world, by fingers, with the practice server behind them.
class OwnThingsTest : public LoginRoad {
 protected:
  // The login screen has to be there already. The tests wait for it themselves, and one of them
  // comes back to it and enters a second time with another character.
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  net::OwnCharacterState& Own() { return app_->Session().ChangeOwn({}); }
  void Order(const std::string& text) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  // An empty slot counts as 0, so one comparison covers a stack that has come, shrunk or gone.
  int CountAt(int slot) {
    const auto* item = net::ItemIn(Own().Inventory, slot);
    return item ? item->Count : 0;
  }
  // The part is the panel in which the slot is drawn. The number counts within it, so slot 1 of
  // DraughtSlots has nothing to do with slot 1 of the bag.
  engine::Vec2 Slot(int slot, const char* part) { return SlotOf(Hud(), part, slot); }
  // Without the namespace in front the name would find this method itself, which takes two points
  // and no engine.
  void Carry(engine::Vec2 from, engine::Vec2 to) { tests::Carry(app_->Engine(), from, to); }
};

TEST_F(OwnThingsTest, FollowTheServersRules) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  Hud().Inventory->Open = true;
  Frames(20);
  const auto refIn = [this](int slot) {
    const auto* item = net::ItemIn(Own().Inventory, slot);
    return item ? item->RefId : 0;
  };
  // Looks at the newest line alone, and a part of its text is enough. A line that came in after
  // the expected one would hide it.
  const auto says = [this](std::string_view text) {
    return app_->Until([&, text] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      return lines.Count() > 0 && lines.At(lines.Count() - 1).Text.find(text) != std::string::npos;
    });
  };

  // A bow needs both hands, and a shield one of them.
  const std::uint32_t bow = refIn(18), shield = refIn(19);
  // The shield goes on first, so that the hand in slot 7 is full when the bow is taken up and has
  // to be emptied by it.
  TapAt(Slot(19, "Inventory"));
  ASSERT_TRUE(app_->Until([&] { return refIn(7) == shield; }));
  TapAt(Slot(18, "Inventory"));
  ASSERT_TRUE(app_->Until([&] { return refIn(6) == bow && refIn(7) == 0; }));
  SavePicture("things-bow", app_->Engine().Screen().Read());

  // A costume off and on again, over what protects.
  Hud().Inventory->AvatarView = true;
  Frames(3);
  const std::uint32_t wings = Own().AvatarItems.front().RefId;
  // The costumes have slots with numbers of their own, so slot 2 is sought inside their part of
  // the window and not among the slots of the bag.
  const auto avatar = app_->Engine().Interface().PointOn(
      Hud(), engine::GuiId("slot", std::uint64_t{2}).In(engine::GuiId("costumes").In("Inventory")));
  ASSERT_TRUE(avatar);
  // Asked before the tap, since this is the slot in which the wings must turn up once they are
  // off.
  const int free = *net::FirstFreeSlot(Own());
  // From here on sounds are written to the log, where their names can be looked for.
  app_->Get<render::SoundPlayer>().LogsSounds = true;
  TapAt(*avatar);
  ASSERT_TRUE(app_->Until([&] { return Own().AvatarItems.empty() && refIn(free) == wings; }));
  EXPECT_THAT(app_->Log(), testing::Contains(testing::HasSubstr("SND_EQUIP")));
  Frames(20);
  SavePicture("things-no-costume", app_->Engine().Screen().Read());
  Carry(Slot(free, "Inventory"), *avatar);
  ASSERT_TRUE(app_->Until([&] { return Own().AvatarItems.size() == 1; }));
  Frames(20);
  SavePicture("things-costume", app_->Engine().Screen().Read());
  // One that is a whole set.
  const int next = *net::FirstFreeSlot(Own());
  Order("!give 61320");
  ASSERT_TRUE(app_->Until([&] { return CountAt(next) > 0; }));
  Hud().Inventory->TapSlot(next);
  // The wings stay on, so the new piece makes two.
  ASSERT_TRUE(app_->Until([&] { return Own().AvatarItems.size() == 2; }));
  EXPECT_THAT(app_->Log(), testing::Contains(testing::HasSubstr("SND_SETITEM_ACTIVE")));

  // What can't be worn stays, and the player is told; the same with a full bag.
  const auto glaive = std::ranges::find_if(
      Own().Inventory, [](const net::InventoryItem& item) { return item.RefId == 61304; });
  ASSERT_NE(glaive, Own().Inventory.end());
  Hud().Inventory->TapSlot(glaive->Slot);
  EXPECT_TRUE(says("From level 72"));
  EXPECT_NE(refIn(6), 61304u);
  // Fills the bag to the last slot. The boots tapped below would need a free one to be taken off,
  // so they have to stay on.
  Order("/give 1805 99");
  ASSERT_TRUE(says("The bag is full."));
  const std::uint32_t boots = refIn(5);
  Hud().Inventory->AvatarView = false;
  // Slot 5 is tapped in the ordinary view, which needs a few frames to be drawn after the
  // costumes.
  Frames(3);
  TapAt(Slot(5, "Inventory"));
  // There is nothing to wait for when nothing should happen, so ten frames give a wrong move the
  // time to show.
  Frames(10);
  EXPECT_EQ(refIn(5), boots);
  SavePicture("things-full", app_->Engine().Screen().Read());
}

TEST_F(OwnThingsTest, ShowWhatHasChangedOnThemInOpenWindows) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  net::GameSession& session = app_->Session();
  // A copy of the weapon in hand, which is then laid into slot 0 of the storage. Both have the
  // same RefId, so plus and wear are what tells them apart later.
  net::InventoryItem blade = *net::ItemIn(Own().Inventory, net::WeaponSlot);
  blade.Slot = 0;
  // Raised in the session alone, without the server, and so are the changes that follow.
  session.Raise(net::StorageOpened{{.Result = {1}, .Size = 150, .Items = {blade}}});
  Hud().Inventory->Open = true;
  // As the windows were last answered.
  std::vector<hud::ItemGrid::Item> carried, stored;
  // The window's own function is copied into ask before the new one is assigned, so the new one
  // can pass the question on without calling itself. It notes each answer in carried, and the
  // storage's does the same in stored.
  Hud().Inventory->Items = [&, ask = Hud().Inventory->Items] { return carried = ask(); };
  Hud().Storage->Stored = [&, ask = Hud().Storage->Stored] {
    auto answer = ask();
    stored = answer.Items;
    return answer;
  };
  Frames(3);

  net::ItemChanged better{blade};
  better.Slot = net::WeaponSlot;
  better.PlusLevel = 7;
  better.Durability = 0;
  session.Raise(better);
  Frames(3);
  // Sought by slot in what the window was last told, so the check is on what is shown and not on
  // the own record.
  const auto shown = std::ranges::find(carried, int{net::WeaponSlot},
                                       [](const auto& item) { return int{item.Thing.Slot}; });
  ASSERT_NE(shown, carried.end());
  EXPECT_EQ(shown->Shown.Plus, 7);
  EXPECT_TRUE(shown->Shown.Broken);

  // Another one of its kind takes its place.
  session.Raise(net::ItemMoved{
      {.Result = {1}, .Kind = net::MoveKind::Deposit, .Source = net::WeaponSlot, .Target = 0}});
  // The weapon with plus 7 goes to slot 0, where its plain twin lay, so the storage still holds
  // one item with the same RefId in the same slot. A window that went by these alone would keep
  // the old picture.
  Frames(3);
  ASSERT_EQ(stored.size(), 1u);
  EXPECT_EQ(stored[0].Shown.Plus, 7);
  EXPECT_TRUE(stored[0].Shown.Broken);
}

TEST_F(OwnThingsTest, AreSplitHeardAndSpokenOfAsTheServerAllows) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  Hud().Inventory->Open = true;
  Frames(20);

  // With Shift a part of the draughts moves, as many as he says.
  const int all = CountAt(13), free = *net::FirstFreeSlot(Own());
  // Two are to be split off, and with no more than two nothing would be left in slot 13.
  ASSERT_GT(all, 2);
  // Shift is pressed before the drag and let go after it, so it is held while the stack is
  // dropped. That brings up the box for the amount instead of moving the whole stack.
  Script().Add(Now(), {.Kind = engine::InputEventKind::KeyDown, .Code = engine::Key::LeftShift});
  Carry(Slot(13, "Inventory"), Slot(free, "Inventory"));
  Script().Add(Now(), {.Kind = engine::InputEventKind::KeyUp, .Code = engine::Key::LeftShift});
  Frames(2);
  ASSERT_TRUE(Hud().StoreBox->Open);
  // Nothing has moved while the box is open; the pieces go over when the amount is confirmed.
  EXPECT_EQ(CountAt(free), 0);
  Hud().StoreBox->FillAmounts(0, 2);
  SavePicture("things-split", app_->Engine().Screen().Read());
  Hud().StoreBox->ConfirmAmount();
  // Both slots are looked at together, so none may be lost or doubled: a stack of 148 has to
  // become 146 and 2.
  EXPECT_TRUE(app_->Until([&] { return CountAt(free) == 2 && CountAt(13) == all - 2; }));

  // The ear stays with the character, however far the camera is.
  const auto ear = app_->Get<render::SoundPlayer>().FindListener();
  const engine::Vec3 head = app_->Get<app::SessionOwner>().Registry()->OwnFigure()->Head();
  ASSERT_TRUE(ear);
  EXPECT_LT(glm::distance(ear->Position, head), 0.1f);
  // This gives the check before its worth: with the camera close to the head, an ear that hung on
  // the camera would pass as well.
  EXPECT_GT(glm::distance(engine::MainCamera()->Owner().Position(), head), 10);

  // The server may switch the word filter off.
  const auto& chat = app_->Get<features::Chat>();
  EXPECT_TRUE(chat.IsRefused("You rotwool!"));
  const auto filter = static_cast<std::uint32_t>(net::GuardFeature::WordFilterOff);
  // The feature is the switching off, so a value of 1 means that there is no filter. The chat must
  // follow at once, as nothing is awaited.
  app_->Session().Raise(net::GuardValue{filter, 1});
  EXPECT_FALSE(chat.IsRefused("You rotwool!"));
}

TEST_F(OwnThingsTest, ServantsAreKnownAndSpeedsFollowTheRide) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  // Compares for equality, which works because 100 and 62.5 are both exact in a float and the
  // speed is taken over without reckoning.
  const auto runs = [this](float speed) {
    return app_->Until(
        [&, speed] { return app_->Get<app::WorldEntry>().Player()->RunSpeed() == speed; });
  };
  auto& servants = app_->Get<features::OwnServants>();
  // With no soldier at all the health is 1 as well, so it can't tell whether there is one. For
  // that OwnSoldier is asked, which is then 0.
  EXPECT_EQ(servants.SoldierHealth(), 1);
  Order("/soldier");
  ASSERT_TRUE(app_->Until([&] { return servants.OwnSoldier() != 0; }));
  app_->Session().Send(net::SelectEntity{servants.OwnSoldier()});
  Order("/strike 340");
  ASSERT_TRUE(app_->Until([&] { return servants.SoldierHealth() < 1; }));
  EXPECT_EQ(servants.SoldierHealth(), 0.5f);
  const std::uint32_t soldier = servants.OwnSoldier();
  // Another soldier is announced and, with 0 for its kind, taken away again. Neither message bears
  // the id of the own one, who must be left as he was.
  app_->Session().Raise(net::GuildSoldier{soldier + 1, 1937});
  app_->Session().Raise(net::GuildSoldier{soldier + 1, 0});
  EXPECT_EQ(servants.OwnSoldier(), soldier) << "one at a time";
  // The same order that brought the soldier sends him away, just as the second /ride below ends
  // the ride.
  Order("/soldier");
  ASSERT_TRUE(app_->Until([&] { return servants.OwnSoldier() == 0; }));

  Order("/pet");
  // A reference to the living list, so the wait below sees it grow.
  const auto& pets = app_->Get<features::PetList>().All();
  ASSERT_TRUE(app_->Until([&] { return pets.size() == 1; }));
  const net::PetRecord* pet = servants.PetInfoFor(pets[0].UniqueId);
  ASSERT_TRUE(pet);
  EXPECT_EQ(pet->RefId, 6106u);

  // In the saddle the ride's speed counts, and one's own waits for the ground.
  Order("/ride");
  ASSERT_TRUE(runs(100));
  const std::uint32_t mount = app_->Get<app::SessionOwner>().Registry()->OwnMount;
  ASSERT_TRUE(servants.PetInfoFor(mount));
  EXPECT_EQ(servants.PetInfoFor(mount)->Hp, 950u);
  Order("/speed 62.5");
  // The own record takes the new speed during the ride, while the player controller must go on
  // with the mount's 100.
  ASSERT_TRUE(app_->Until([&] { return Own().RunSpeed == 62.5f; }));
  EXPECT_THAT(app_->Log(), testing::Contains("Run speed 62.5 (0x30D0, walk 16, riding)"));
  EXPECT_TRUE(runs(100));
  Order("/ride");
  // Back on the ground the 62.5 must count, though it was told during the ride and isn't told
  // again.
  EXPECT_TRUE(runs(62.5f));
}

TEST_F(OwnThingsTest, AreCarriedBetweenAllBags) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  Order("/storage");
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  Hud().Inventory->Open = true;
  Frames(20);
  // A bag that isn't known yet gives null and an empty slot gives null too. Both count as not yet,
  // so the wait goes on instead of failing.
  const auto holds = [this](net::BagId bag, int slot, std::uint32_t refId) {
    return app_->Until([&, slot, refId] {
      const auto* items = net::FindItems(Own(), bag);
      const auto* item = items ? net::ItemIn(*items, slot) : nullptr;
      return item && item->RefId == refId;
    });
  };
  // An empty BagId stands for the own bag, as in the calls with {} below.
  constexpr net::BagId Storage{net::BagKind::Storage};
  const std::uint32_t draught = net::ItemIn(Own().Inventory, 13)->RefId;
  Carry(Slot(13, "Inventory"), Slot(9, "Storage"));
  ASSERT_TRUE(holds(Storage, 9, draught));
  // Lets the window draw the draught where it lies now, before the finger takes it up from there.
  // It goes from the bag to storage slot 9, on to 4 and back into bag slot 43.
  Frames(3);
  SavePicture("things-storage", app_->Engine().Screen().Read());
  Carry(Slot(9, "Storage"), Slot(4, "Storage"));
  ASSERT_TRUE(holds(Storage, 4, draught));
  Frames(3);
  Carry(Slot(4, "Storage"), Slot(43, "Inventory"));
  ASSERT_TRUE(holds({}, 43, draught));

  // The hare's bag has no window yet.
  Order("/hare");
  const auto& pets = app_->Get<features::PetList>().All();
  ASSERT_TRUE(app_->Until([&] { return pets.size() == 1; }));
  // The kind alone isn't enough for a pet's bag, so the pet's own id goes with it.
  const net::BagId hare{net::BagKind::Pet, pets[0].UniqueId};
  auto& transfers = app_->Get<features::BagTransfers>();
  transfers.Carry(*net::ItemIn(Own().Inventory, 43), {}, hare, 5);
  ASSERT_TRUE(holds(hare, 5, draught));
  // No slot is named on the way back, so the draught goes to the first free one. That is 13, which
  // it left at the beginning.
  transfers.Carry(*net::ItemIn(*net::FindItems(Own(), hare), 5), hare, {});
  EXPECT_TRUE(holds({}, 13, draught));
}

TEST_F(OwnThingsTest, BelongToWhoeverIsInTheWorld) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  Order("/hurt 900");
  // Empties quick slot 2 for Aldis. Corvin must find his own filled all the same, since the slots
  // are kept for each character.
  Hud().SetSlot(2, 0, 0);
  TapAt(Slot(1, "DraughtSlots"));
  // One of the 148 draughts is gone, which gives Aldis a number that Corvin's bag must not show.
  ASSERT_TRUE(app_->Until([&] { return CountAt(13) == 147; }));

  app_->Session().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("ben", "Corvin");
  // Still 148, so this is Corvin's own stack and not the 147 that Aldis had left.
  EXPECT_EQ(CountAt(13), 148);
  EXPECT_TRUE(Hud().Quick->EntryAt(2)) << "another character's slots";
  Frames(10);
  TapAt(Slot(1, "DraughtSlots"));
  ASSERT_TRUE(app_->Until([&] { return CountAt(13) == 147; }));
  SavePicture("things-another", app_->Engine().Screen().Read());
}

TEST_F(OwnThingsTest, AreUsedWornAndDropped) {
  sample::Scenario slow;
  slow.Delay = std::chrono::milliseconds(150);
  Begin({}, SampleGame(), slow);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  const std::uint32_t most = Own().MaxHp;
  Order("/hurt 900");
  // From full health, 900 less puts him 120 under this mark, which the draught has to lift him
  // back to.
  ASSERT_TRUE(app_->Until([&] { return Own().Hp < most - 780; }));

  // From the bag into a slot, and drunk there.
  Hud().Inventory->Open = true;
  Frames(20);
  const int draughts = CountAt(13);
  Carry(Slot(13, "Inventory"), Slot(1, "DraughtSlots"));
  Carry(Slot(15, "Inventory"), Slot(2, "DraughtSlots"));
  ShowOnEveryScreen("things-bag");
  TapAt(Slot(1, "DraughtSlots"));
  bool waited = false;
  ASSERT_TRUE(app_->Until([&] {
    // Noted at every look during the wait, since the slot's own waiting time may be over before
    // the draught is counted and the health is back.
    waited |= Hud().Quick->WaitOf(Hud().Quick->EntryAt(1)).Left > 0;
    return CountAt(13) == draughts - 1 && Own().Hp >= most - 780;
  }));
  EXPECT_TRUE(waited);
  Frames(2);
  SavePicture("things-waiting", app_->Engine().Screen().Read());

  // Onto the body, which changes.
  const std::uint32_t weapon = net::ItemIn(Own().Inventory, 6)->RefId;
  Carry(Slot(17, "Inventory"), Slot(6, "Inventory"));
  // Slot 6 is read without a check for null, so this relies on the two weapons changing places in
  // one step, with no look at an empty hand in between.
  ASSERT_TRUE(app_->Until([&] { return net::ItemIn(Own().Inventory, 6)->RefId != weapon; }));
  Frames(30);
  SavePicture("things-worn", app_->Engine().Screen().Read());

  // Onto the ground, after a question.
  const std::uint32_t mana = net::ItemIn(Own().Inventory, 15)->RefId;
  // A point outside the windows, over the land, which is what turns the drag into a drop and
  // brings up the question.
  Carry(Slot(15, "Inventory"), {900, 620});
  ASSERT_TRUE(Hud().Questions.BoxShown());
  SavePicture("things-drop", app_->Engine().Screen().Read());
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(app_->Until([&] { return CountAt(15) == 0; }));
  auto& registry = *app_->Get<app::SessionOwner>().Registry();
  // The item comes back as an entity of its own, separate from the change in the bag, so it is
  // awaited separately and known by its kind and RefId.
  ASSERT_TRUE(app_->Until([&] {
    return registry.Entities.First([&](const world::EntityRecord& entity) {
      return entity.Spawn.Kind == net::EntityKind::Item && entity.Spawn.RefId == mana;
    }) != nullptr;
  }));

  Hud().Inventory->Close();
  Frames(20);
  ShowOnEveryScreen("things-hud");
}

// Hand to hand with the bow, and back to sword and shield, by one tap each.
TEST_F(OwnThingsTest, SwitchSetsOfWeaponAndShield) {
  Begin({}, SampleGame());
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  hud::WeaponSetsPanel& sets = *Hud().WeaponSets;
  const auto worn = [this](int slot) {
    const auto* item = net::ItemIn(Own().Inventory, slot);
    return item ? item->RefId : 0;
  };
  // A missing badge is reported with EXPECT because ASSERT needs a function that returns nothing,
  // and this one returns a point. The test then goes on with the point (0, 0).
  const auto badge = [this](int set) {
    const auto point = app_->Engine().Interface().PointOn(
        Hud(), engine::GuiId("set", static_cast<std::uint64_t>(set)).In("WeaponSets"));
    EXPECT_TRUE(point) << set;
    return point.value_or(engine::Vec2(0));
  };
  const std::uint32_t sword = worn(6), bow = net::ItemIn(Own().Inventory, 18)->RefId,
                      shield = net::ItemIn(Own().Inventory, 19)->RefId;

  // What the hands hold is saved in its box; the rest is dropped onto the badges.
  Hud().WeaponSetBox->OpenFor(0);
  Frames(4);
  SavePicture("weapon-box", app_->Engine().Screen().Read());
  Hud().WeaponSetBox->Save(0);
  Hud().WeaponSetBox->Close();
  EXPECT_EQ(sets.Sets.At(0).Weapon, sword);
  Hud().Inventory->Open = true;
  Frames(20);
  // The drag is made in single steps here and not with Carry, so that a picture can be taken while
  // the bow hangs on the finger halfway.
  Script().Press(Now(), 1, Slot(18, "Inventory"));
  Script().Move(Now().After(1), 1, {700, 500});
  Frames(4);
  SavePicture("weapon-plate", app_->Engine().Screen().Read());
  Script().Move(Now().After(1), 1, badge(1));
  // Released one step after the last move, so the finger is already over the badge when it lets
  // go.
  Script().Release(Now().After(2), 1, badge(1));
  Frames(5);
  EXPECT_EQ(sets.Sets.At(1).Weapon, bow);
  Carry(Slot(19, "Inventory"), badge(1));
  // Set 1 holds the bow and takes no shield; the refusal is kept with the number of the set. The
  // same shield then goes to set 0, beside the sword.
  EXPECT_EQ(sets.RefusedSet(), 1) << "a bow needs both hands";
  SavePicture("weapon-refused", app_->Engine().Screen().Read());
  Carry(Slot(19, "Inventory"), badge(0));
  EXPECT_EQ(sets.Sets.At(0).Shield, shield);
  Hud().Inventory->Open = false;
  Frames(20);

  TapAt(badge(1));
  // The set is active right after the tap, while the hands are awaited, as they change with the
  // server's answer.
  EXPECT_EQ(sets.Sets.Active(), 1);
  // Set 1 has no shield, so slot 7 must be emptied and not just left as it was.
  ASSERT_TRUE(app_->Until([&] { return worn(6) == bow && worn(7) == 0; }));
  TapAt(badge(0));
  ASSERT_TRUE(app_->Until([&] { return worn(6) == sword && worn(7) == shield; }));
  Frames(10);
  SavePicture("weapon-sets", app_->Engine().Screen().Read());

  // A weapon that he no longer has leaves all as it is.
  sets.Sets.SetWeapon(2, 80);
  // The set is refused on the spot: the active one stays 0, and there is no answer to wait for.
  TapAt(badge(2));
  EXPECT_EQ(sets.Sets.Active(), 0);
  EXPECT_EQ(sets.RefusedSet(), 2);
  // Takes the unknown weapon out again, so that set 2 is empty when the shield is dragged onto it
  // and the saved text at the end has nothing of it.
  sets.Sets.SetWeapon(2, 0);

  // A shield that is pulled off and let go over the land leaves its set.
  Carry(badge(0), badge(2));
  // Dragged from badge to badge, the shield that was saved in set 0 now belongs to set 2.
  EXPECT_EQ(sets.Sets.At(2).Shield, shield);
  Carry(badge(2), {640, 300});
  EXPECT_EQ(sets.Sets.At(2).Shield, 0u);
  // Stored under the character's name, so the sets of one aren't those of another. The text has
  // the sword and the bow but no shield, since the one from set 0 went to set 2 and was let go
  // from there, and its last field is 0 for the empty set.
  EXPECT_EQ(app_->Engine().Stored().Text("tornvale.weaponsets.Aldis"),
            fmt::format("0;{};{};0", sword, bow));
}

}  // namespace
}  // namespace tests
