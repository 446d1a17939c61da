/*
 * Plays the client against the practice server and checks how the own character's pets are called,
 * ridden, fed, sent to fight, set to gather and dismissed. The fixture enters the world before
 * each test and offers the small steps that the tests are built from: use an item, wait for its
 * pet, mount, look for a line in the log. Chat lines beginning with "!" set the scene, while
 * Session().Raise hands the client a message as though the server had sent it. Results come over
 * later frames, so they are awaited with Until; a fixed run of frames serves where nothing is
 * supposed to happen.
 */
#include <gmock/gmock.h>

#include "app/world/world_owner.h"
#include "engine/core/object.h"
#include "engine/input/keys.h"
#include "engine/preferences/preferences.h"
#include "features/items/item_use.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_grabs.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/pets/cos_bar_panel.h"
#include "hud/panels/pets/pet_frame.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/party/party_quick_panel.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/pets/pet_filter_window.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/party.h"
#include "render/scene/world_viewer.h"
#include "support/carrying.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace tests {
namespace {

// Reference ids of items: Use() asks for them with "!give" and finds them in the bag by the same
// number.
constexpr std::uint32_t HorseScroll = 61615, RamScroll = 61617, HareScroll = 61614, Food = 61453,
                        Revival = 61455, TradersCloak = 22913, RidingRamScroll = 61618;

// Who serves the own character, in the whole client over the practice server.
class PetsTest : public WorldRoad {
 protected:
  void SetUp() override {
    Begin();
    Enter();
  }
  const std::vector<net::PetRecord>& Pets() { return app_->Get<features::PetList>().All(); }
  // Null while no pet of this kind is listed. Most tests ask again after frames have run instead
  // of keeping the pointer, since the list changes with what the server reports.
  const net::PetRecord* FirstOf(rules::PetKind kind) {
    return app_->Get<features::PetList>().FirstOf(kind);
  }
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  // A thing of this kind comes into the bag, and is used as a finger does.
  void Use(std::uint32_t refId) {
    // Searches anew at each call, because the inventory may change between frames and an iterator
    // kept from before would no longer hold.
    const auto find = [&] {
      return std::ranges::find(Own().Inventory, refId, &net::InventoryItem::RefId);
    };
    // An item already in the bag is used as it is, so a second call need not ask for another.
    if (find() == Own().Inventory.end()) Say("!give " + std::to_string(refId));
    // A failed ASSERT leaves only this function, not the test that called it; the return here
    // keeps the line below from reading past the end of the inventory.
    ASSERT_TRUE(app_->Until([&] { return find() != Own().Inventory.end(); }));
    Hud().Inventory->TapSlot(find()->Slot);
  }
  // Waits for the pet's record and for its entity in the world. The record alone is not enough, as
  // tests go on to look the pet up among the entities by its id.
  void Call(std::uint32_t scroll, rules::PetKind kind) {
    Use(scroll);
    ASSERT_TRUE(app_->Until([&] {
      const net::PetRecord* pet = FirstOf(kind);
      return pet && Registry().Entities.Find(pet->UniqueId);
    }));
  }
  // An id of 0 means that nothing is ridden.
  bool Rides() { return Registry().OwnMount != 0; }
  // Upright on the ground, and as fast as on one's own feet.
  bool StandsOnFoot() {
    // Runs two frames itself before it looks, so each try inside Until moves the game on and the
    // body can follow the player.
    Frames(2);
    const engine::Object& body = Player().Body->Root();
    // An upward part of 0.999 allows a tilt of about 2.5 degrees. The body must also be back at
    // the player's own position, for in the saddle it is held well above it.
    return !Rides() && body.Up().y > 0.999f &&
           glm::distance(body.Position(), Player().Position) < 0.1f &&
           Player().RunSpeed() == Own().RunSpeed && Player().Lift == 0;
  }
  // Looks for a part of a line through the whole log at each try. A line written earlier counts
  // too, so a text that may already be there proves nothing new.
  bool Says(std::string_view text) {
    return app_->Until([&] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      for (std::size_t i = 0; i < lines.Count(); ++i)
        if (lines.At(i).Text.find(text) != std::string::npos) return true;
      return false;
    });
  }
  // The ride is known by its id before the body need be fixed to it, so both are awaited; the two
  // frames after that let the pose settle.
  void Mount() {
    app_->Get<features::PetOrders>().CarryAny({hud::PetCommand::Mount});
    ASSERT_TRUE(app_->Until([&] { return Rides() && Player().Body->AttachedTo; }));
    Frames(2);
  }
  void Shoot(const char* name) { SavePicture(name, app_->Engine().Screen().Read()); }
};

TEST_F(PetsTest, AHorseCarriesUntilOneGetsOffInWhateverWay) {
  Call(HorseScroll, rules::PetKind::Ride);
  // Taken before mounting, as the measure that the speed in the saddle has to exceed.
  const float own = Own().RunSpeed;
  Settle();
  Shoot("pets-horse");
  // Mounts by the button on the bar, where Mount() gives the order directly, so this way is
  // covered as well.
  PressControl(engine::GuiId("command", std::uint64_t{1}).In("CosBar"));
  ASSERT_TRUE(app_->Until([&] { return Rides() && Player().Body->AttachedTo; }));
  EXPECT_TRUE(app_->Until([&] { return Player().RunSpeed() > own; }));
  const engine::Vec3 from = Player().Position;
  Player().WalkToSpot(from + engine::Vec3(60, 0, 0));
  // The goal is 60 away and more than 50 is enough, so the check does not hang on the exact spot
  // where the walk ends.
  EXPECT_TRUE(app_->Until([&] { return glm::distance(Player().Position, from) > 50; }));
  const world::EntityRecord& horse = *Registry().Entities.Find(Registry().OwnMount);
  // The player's position stays down with the horse while the body is lifted: the horse is within
  // 3 of that position, the body more than 3 above it.
  EXPECT_LT(glm::distance(horse.Position, Player().Position), 3);
  EXPECT_GT(Player().Body->Root().Position().y, Player().Position.y + 3) << "in the saddle";
  Shoot("pets-riding");
  // From above, and with a name high over it, it seems to stand before him.
  Player().Camera.Pitch = world::OrbitCamera::MostPitch;
  Player().Camera.Distance = 25;
  Registry().Entities.Find(Registry().OwnMount)->PlateHeight = 35;
  // Time enough for a fade to show, had the horse been taken for something that hides the player.
  Frames(60);
  EXPECT_EQ(horse.Body->Alpha(), 1) << "nobody looks through what carries him";
  Press('r');
  ASSERT_TRUE(app_->Until([&] { return StandsOnFoot(); }));
  Settle();
  Shoot("pets-on-foot");

  // Gone without a word about its rider.
  Mount();
  const std::uint32_t ride = Registry().OwnMount;
  // Only the removal of the horse is reported, with nothing about getting off, so the client has
  // to free the rider by itself.
  app_->Session().Raise(net::EntitiesDespawned{{ride}});
  EXPECT_TRUE(app_->Until([&] { return StandsOnFoot(); }));
}

TEST_F(PetsTest, InTheSaddleOnlyTheMountFights) {
  Call(HorseScroll, rules::PetKind::Ride);
  Mount();
  Say("!monster 1933 30 0");
  // Gives the id of a living monster or 0. The dead are passed over, so 0 at the end of the test
  // means that the foe has fallen.
  const auto foe = [&] {
    const auto* one = Registry().Entities.First([](const world::EntityRecord& entity) {
      return entity.Kind() == net::EntityKind::Monster && !entity.Dead;
    });
    return one ? one->UniqueId() : 0;
  };
  ASSERT_TRUE(app_->Until([&] { return foe() != 0; }));
  Registry().Taps.AttackRequested(foe());
  // The first horse does not fight: the attack is answered by a line in the log.
  EXPECT_TRUE(Says("riding"));

  app_->Get<features::PetOrders>().CarryAny({hud::PetCommand::SetFree});
  // Setting a pet free waits for a confirmation; without ConfirmBox the list would not become
  // empty.
  ASSERT_TRUE(Hud().Questions.BoxShown()) << "it won't come back";
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(app_->Until([&] { return Pets().empty() && StandsOnFoot(); }));
  // The same attack from the back of another mount now has to bring the foe down.
  Call(RidingRamScroll, rules::PetKind::Ride);
  Mount();
  Registry().Taps.AttackRequested(foe());
  EXPECT_TRUE(app_->Until([&] { return foe() == 0; }));
}

TEST_F(PetsTest, ADyingHorseThrowsItsRiderOff) {
  Call(HorseScroll, rules::PetKind::Ride);
  Mount();
  // The strike command names no target, so the horse is selected first and a few frames pass
  // before it is sent.
  Registry().Taps.SelectEntity(Registry().OwnMount);
  Frames(3);
  Say("!strike 50000");
  EXPECT_TRUE(app_->Until([&] { return StandsOnFoot(); }));
  // Awaited apart from the rider's fall, as the record may leave the list in a later frame.
  EXPECT_TRUE(app_->Until([&] { return !FirstOf(rules::PetKind::Ride); }));
}

// Follows one ram from its call through a fight, hunger and feeding until it is sent away, and
// checks the frame on the screen at both ends.
TEST_F(PetsTest, ARamFightsIsFedAndStaysItself) {
  Call(RamScroll, rules::PetKind::Fighter);
  Settle();
  // Kept by value, since SendAway further down is addressed to this one pet.
  const std::uint32_t ram = FirstOf(rules::PetKind::Fighter)->UniqueId;
  EXPECT_TRUE(Hud().PetFrame->DrawnAt.width > 0);
  Say("!monster 1933 30 0");
  std::uint32_t foe = 0;
  ASSERT_TRUE(app_->Until([&] {
    const auto* one = Registry().Entities.First([&](const world::EntityRecord& entity) {
      return entity.Kind() == net::EntityKind::Monster && entity.Spawn.RefId == 1933;
    });
    foe = one ? one->UniqueId() : 0;
    return foe != 0;
  }));
  // At once, and by its answer: the foe may fall within a few slow frames.
  bool obeys = false;
  // Listens before the order is given, so that a quick answer is not missed. The flag is declared
  // first and therefore outlives the listener that writes to it.
  const auto hears =
      app_->Session().On<net::PetCommandAnswer>([&](const net::PetCommandAnswer& answer) {
        // Once set, the flag stays set, whatever other answers follow.
        obeys |= answer.Done() && answer.Command == net::PetCommandAnswer::Order::Attack;
      });
  Registry().Taps.SelectEntity(foe);
  app_->Get<features::PetOrders>().CarryAny({hud::PetCommand::Attack});
  EXPECT_TRUE(app_->Until([&] { return obeys; }));
  Hud().PetFrame->OpenPetDetails();
  Settle();
  Shoot("pets-ram");
  EXPECT_TRUE(Says("Your pet gained"));
  // A target of 0 means that the ram has let go of its foe.
  EXPECT_TRUE(app_->Until([&] { return FirstOf(rules::PetKind::Fighter)->TargetId == 0; }));

  Say("!hunger 3010");
  // Hunger is compared with a little room, 3010 against a limit of 3100, rather than for an exact
  // value.
  EXPECT_TRUE(app_->Until([&] { return FirstOf(rules::PetKind::Fighter)->Hunger < 3100; }));
  Say("!hunger 2000");
  EXPECT_TRUE(Says("Your pet is hungry."));
  Use(Food);
  // From 2000 the food has to add more than 1001 to pass this mark, so the old value cannot
  // satisfy it.
  EXPECT_TRUE(app_->Until([&] { return FirstOf(rules::PetKind::Fighter)->Hunger > 3001; }));

  app_->Get<features::PetOrders>().Carry(hud::PetCommand::SendAway, ram);
  ASSERT_TRUE(app_->Until([&] { return Pets().empty(); }));
  Frames(3);
  // A panel that is not shown has a drawn width of 0, the opposite of the check made after the
  // call.
  EXPECT_EQ(Hud().PetFrame->DrawnAt.width, 0);
}

TEST_F(PetsTest, WhoRidesRidesOnElsewhereAndStandsUpAfterALostConnection) {
  Call(HorseScroll, rules::PetKind::Ride);
  Mount();
  const engine::Vec2 there(6400, 960);
  Say("!go 6400 960");
  // The viewer can be null on the way, so it is tested first. Arrival means an open world and a
  // position within 1 of the goal in game coordinates, not in those of the scene.
  ASSERT_TRUE(app_->Until([&] {
    const render::WorldViewer* view = app_->Get<app::WorldOwner>().Viewer();
    return view && app_->Get<app::WorldEntry>().WorldOpen() &&
           glm::distance(view->World()->GameCoordinates(Player().Position), there) < 1;
  }));
  EXPECT_TRUE(app_->Until([&] { return Rides() && Player().Body->AttachedTo; }));
  // Looked up again after the journey, by the mount's present id, rather than through anything
  // kept from before it.
  const world::EntityRecord* horse = Registry().Entities.Find(Registry().OwnMount);
  ASSERT_TRUE(horse);
  EXPECT_TRUE(app_->Until([&] { return Player().RunSpeed() == horse->Spawn.RunSpeed; }));
  EXPECT_EQ(Pets().size(), 1u);
  Settle();
  Shoot("pets-elsewhere");

  app_->Session().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter();
  EXPECT_TRUE(app_->Until([&] { return StandsOnFoot(); }));
  // The horse may be gone or may still be listed after the new login; what must not be is that it
  // is listed and ridden.
  EXPECT_TRUE(Pets().empty() || !Rides());
}

TEST_F(PetsTest, ARamStrikesWhoStrikesItsMasterAndRisesAgain) {
  Call(RamScroll, rules::PetKind::Fighter);
  const auto ram = [&] { return FirstOf(rules::PetKind::Fighter); };
  const std::uint32_t id = ram()->UniqueId;
  app_->Get<features::PetOrders>().CarryAny({hud::PetCommand::Aggressive});
  // Compared as a whole, so no other option may be set beside this one.
  ASSERT_TRUE(app_->Until([&] { return ram()->Options == net::PetRecord::Aggressive; }));
  // A blow by somebody: only one who is no friend is struck back.
  const auto strike = [&](std::uint32_t attacker) {
    net::ActionStarted action;
    action.SkillId = 1;
    action.CasterId = attacker;
    action.CastId = 4711;
    action.TargetId = Own().UniqueId;
    action.HitsPerTarget = 1;
    action.Hits = {{.TargetId = Own().UniqueId}};
    app_->Session().Raise(action);
  };
  strike(id);
  // That nothing happens cannot be awaited, so a fixed number of frames is given in which a wrong
  // answer would show.
  Frames(20);
  EXPECT_EQ(ram()->TargetId, 0u) << "it is one's own";
  Say("!monster 1937 40 0");
  std::uint32_t robber = 0;
  ASSERT_TRUE(app_->Until([&] {
    const auto* one = Registry().Entities.First([](const world::EntityRecord& entity) {
      return entity.Kind() == net::EntityKind::Monster && entity.Spawn.RefId == 1937;
    });
    robber = one ? one->UniqueId() : 0;
    return robber != 0;
  }));
  net::PartyInfo party;
  party.InParty = true;
  // The inner assignment renames the monster and its result becomes the member's name, so both
  // read "Tamsin" and the robber passes for one of the party.
  party.Members.push_back({.Name = Registry().Entities.Find(robber)->Spawn.Name = "Tamsin"});
  // Puts the made-up party in place and keeps the real one, which is restored before the robber
  // strikes again.
  const net::PartyInfo before = std::exchange(*Own().Party, party);
  strike(robber);
  Frames(20);
  EXPECT_EQ(ram()->TargetId, 0u) << "he is of the party";
  *Own().Party = before;
  constexpr std::uint32_t Gone = 4712;
  // The ram now has a target that is neither 0 nor the robber. The next blow must replace it, or a
  // stale target would keep the ram from defending its master.
  app_->Get<features::PetList>().SetTarget(id, Gone);  // by an answer that came late
  strike(robber);
  EXPECT_TRUE(app_->Until([&] { return ram()->TargetId == robber; }));

  Registry().Taps.SelectEntity(id);
  Frames(3);
  Say("!strike 50000");
  // A dead ram stays in the list with no health left. The reviving item depends on that, and so
  // does ram(), which is read here without a check for null.
  ASSERT_TRUE(app_->Until([&] { return ram()->Hp == 0; }));
  Use(Revival);
  EXPECT_TRUE(app_->Until([&] { return ram()->Hp > 0; }));
}

TEST_F(PetsTest, AllOfThemAreShownChosenAndFolded) {
  for (const char* who : {"!pet", "!hare", "!cart", "!soldier"}) Say(who);
  const auto& servants = app_->Get<features::OwnServants>();
  // The reference stays in use after the logout below, so the same object is asked again for the
  // next character.
  ASSERT_TRUE(app_->Until([&] { return servants.Ids().size() == 4; }));
  Say("!monster 1933 30 0");
  Frames(20);
  Hud().SetTargetMode(1);
  Registry().Taps.SelectEntity(Registry().Targets.PickTargetInRange(400));
  net::PartyReceived party;
  party.InParty = true;
  party.Members = {{.MemberId = 1, .Name = Own().Name, .Level = 34, .Hp = 10, .Mp = 10},
                   {.MemberId = 2, .Name = "Isolde", .Level = 33, .Hp = 9, .Mp = 7},
                   {.MemberId = 3, .Name = "Corvin", .Level = 35, .Hp = 8, .Mp = 3},
                   {.MemberId = 4, .Name = "Tamsin", .Level = 34, .Hp = 5, .Mp = 6}};
  party.OwnMemberId = 1;
  party.LeaderId = 3;
  app_->Session().Raise(party);
  Settle();
  // A copy of the order as it stands; the checks below count on these places.
  const std::vector<std::uint32_t> ids = servants.Ids();
  PressControl(engine::GuiId("servant", std::uint64_t{ids[2]}).In("CosBar"));
  // The cart is struck, and stays one of the others.
  app_->Session().Raise(net::PetHp{ids[0], Registry().Entities.Find(ids[0])->Spawn.RefId, 10, 40});
  EXPECT_EQ(servants.Current(), ids[2]);
  // The key is held down around the press of K, and released after it; together they step from the
  // third servant to the fourth.
  Script().Add(Now(), {.Kind = engine::InputEventKind::KeyDown, .Code = engine::Key::LeftControl});
  Press('k');
  Script().Add(Now(), {.Kind = engine::InputEventKind::KeyUp, .Code = engine::Key::LeftControl});
  EXPECT_EQ(servants.Current(), ids[3]);
  app_->Get<features::OwnServants>().Choose(ids[1]);
  for (const auto& [name, size] : {std::pair("pets-wide", std::pair(2400, 1080)),
                                   std::pair("pets-16x9", std::pair(1920, 1080)),
                                   std::pair("pets-4x3", std::pair(1600, 1200))}) {
    app_->Engine().Screen().Resize(size.first, size.second);
    Settle();
    Shoot(name);
    // At each of the three screen sizes the party panel must begin at or below the lower edge of
    // the pet frame, so that they do not overlap.
    EXPECT_GE(Hud().PartyQuick->DrawnAt.y, Hud().PetFrame->DrawnAt.Bottom()) << name;
  }
  PressControl(engine::GuiId("fold").In("CosBar"));
  EXPECT_FALSE(Hud().CosBar->CommandsShown);
  // The folded state is also written to the stored preferences, not just kept by the bar.
  EXPECT_EQ(app_->Engine().Stored().Number("Tornvale.CosCommandsFolded"), 1);

  // Nobody else finds them.
  app_->Session().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  // Another account and character: the servants of the first must be gone from the list and from
  // the bar.
  Enter("ben", "Corvin");
  Frames(20);
  EXPECT_TRUE(servants.Ids().empty());
  EXPECT_EQ(Hud().CosBar->DrawnAt.width, 0);
}

TEST_F(PetsTest, WhatTheyRefuseIsToldOnceAndTriedAgainInTime) {
  using Order = net::PetCommandAnswer::Order;
  Call(HareScroll, rules::PetKind::Gatherer);
  auto& grabs = app_->Get<features::PetGrabs>();
  // Returns a copy of the present record, so it needs a hare in the list, and each call sees the
  // newest options.
  const auto hare = [&] { return *FirstOf(rules::PetKind::Gatherer); };
  // Plays a refused grab for the hare. The code decides whether the item alone is set aside or the
  // pet as a whole.
  const auto refuse = [&](std::uint16_t code, std::uint32_t item) {
    app_->Session().Raise(net::PetCommandAnswer{.Result = 2,
                                                .Command = Order::Grab,
                                                .Code = code,
                                                .PetId = hare().UniqueId,
                                                .ItemId = item});
  };
  constexpr std::uint16_t TooFar = 0x1899, Gone = 0x1812, NotTheOwner = 0x189C, OwnFull = 0x18B4;
  refuse(TooFar, 1);
  refuse(Gone, 2);
  EXPECT_FALSE(grabs.MayTry(1));
  EXPECT_FALSE(grabs.MayTry(2));
  EXPECT_TRUE(grabs.MayTry(3));
  // Two refusals about single items leave the hare free to fetch others, such as item 3.
  EXPECT_FALSE(grabs.IsPetGrabBlocked(hare()));
  refuse(NotTheOwner, 2);
  EXPECT_TRUE(grabs.IsPetGrabBlocked(hare()));
  // Item 2 was barred a moment ago by its own refusal; the new code blocks the pet and lifts the
  // bar from that item.
  EXPECT_TRUE(grabs.MayTry(2));
  // Both kinds of bar end by themselves after a while, with no further message.
  EXPECT_TRUE(app_->Until([&] { return !grabs.IsPetGrabBlocked(hare()) && grabs.MayTry(1); }));

  // For want of room it stops, until somebody tells it to go on.
  app_->Get<features::PetOrders>().SetOptions(hare().UniqueId, net::PetRecord::PicksUp);
  ASSERT_TRUE(app_->Until([&] { return hare().Options == net::PetRecord::PicksUp; }));
  refuse(OwnFull, 0);
  EXPECT_TRUE(grabs.IsPetGrabBlocked(hare()));
  // A full bag also takes the picking up option away, beyond the pause in grabbing.
  EXPECT_TRUE(app_->Until([&] { return hare().Options == 0; }));
  EXPECT_TRUE(app_->Until([&] { return !grabs.IsPetGrabBlocked(hare()); })) << "there is room";

  app_->Session().Raise(net::PetError{0x4499});
  // A code without a text of its own is shown as a number, in hexadecimal.
  EXPECT_TRUE(Says("COS error 0x4499"));
  Call(RamScroll, rules::PetKind::Fighter);
  Use(TradersCloak);
  EXPECT_TRUE(Says("Pets are sent away in a free battle."));
  // Slot 8 must end up filled, so the warning about the pets does not stop the item from being
  // used.
  EXPECT_TRUE(app_->Until([&] { return net::ItemIn(Own().Inventory, 8) != nullptr; }));
}

TEST_F(PetsTest, AHareFetchesOnlyWhatItsFilterSays) {
  constexpr std::uint32_t Draught = 61401, Ring = 1805;
  using Kind = features::PetFilter::Kind;
  Call(HareScroll, rules::PetKind::Gatherer);
  const auto hare = [&] { return FirstOf(rules::PetKind::Gatherer); };
  ASSERT_TRUE((hare()->Options & net::PetRecord::PicksUp) != 0);
  auto& gathering = app_->Get<features::PetPickUp>();
  Hud().PetFilter->Switch(static_cast<int>(Kind::Potions), true);
  // With a filter set, the server's own picking up is switched off and the client has to choose
  // what the hare fetches.
  ASSERT_TRUE(app_->Until([&] { return (hare()->Options & net::PetRecord::PicksUp) == 0; }))
      << "the server would take everything";

  // A cart that is let go spills what it carries.
  Say("!cart");
  const auto cart = [&] { return FirstOf(rules::PetKind::Transport); };
  ASSERT_TRUE(app_->Until([&] { return cart() != nullptr; }));
  // Holds the cart's id by value, as it is needed for both moves while frames go by.
  const net::BagId bag{net::BagKind::Pet, cart()->UniqueId};
  for (const std::uint32_t thing : {Draught, Ring}) {
    Say("!give " + std::to_string(thing));
    const auto find = [&] {
      return std::ranges::find_if(Own().Inventory, [&](const net::InventoryItem& item) {
        // Skips the slots before the bag, so an item of the same kind that is worn is not taken
        // for the one just given.
        return item.RefId == thing && item.Slot >= net::FirstBagSlot;
      });
    };
    ASSERT_TRUE(app_->Until([&] { return find() != Own().Inventory.end(); }));
    // The comparison makes the target slot: the draught gives 0 and the ring gives 1, so they do
    // not fall on the same place.
    app_->Session().Send(net::ItemMove{.Kind = net::MoveKind::BagToPet,
                                       .Source = find()->Slot,
                                       .Target = static_cast<std::uint8_t>(thing == Ring),
                                       .PetId = bag.Owner});
  }
  ASSERT_TRUE(app_->Until([&] { return net::FindItems(Own(), bag)->size() == 2; }));
  // The second "!cart" lets the cart go, and its two items land on the ground for the hare to sort
  // out.
  Say("!cart");
  const auto carries = [&](std::uint32_t thing) {
    const auto* items = net::FindItems(Own(), {net::BagKind::Pet, hare()->UniqueId});
    return std::ranges::find(*items, thing, &net::InventoryItem::RefId) != items->end();
  };
  ASSERT_TRUE(app_->Until([&] { return carries(Draught); }));
  // Looked at once the draught has arrived, which shows that the hare has been at work and left
  // the ring alone.
  EXPECT_FALSE(carries(Ring));

  // Everything again is the server's own business; nothing at all, nobody's.
  gathering.SetFilter(features::PetFilter());
  ASSERT_TRUE(app_->Until([&] { return (hare()->Options & net::PetRecord::PicksUp) != 0; }));
  Say("!drop " + std::to_string(Ring));
  EXPECT_TRUE(app_->Until([&] { return carries(Ring); }));
  app_->Get<features::PetOrders>().TogglePage(hare()->UniqueId);
  Frames(3);
  Hud().CosPage->Set(false, false);
  EXPECT_TRUE(app_->Until([&] { return (hare()->Options & net::PetRecord::PicksUp) == 0; }));
  // With the option off the server does not gather, and this shows that the client does not step
  // in for it either.
  EXPECT_FALSE(gathering.Gathers(*hare()));
}

// Two opposite choices are made with no frame between them. The later one has to stand, even when
// the answer to the earlier one comes in after it was made.
TEST_F(PetsTest, AHareGathersAsWasChosenLastHoweverQuickly) {
  Call(HareScroll, rules::PetKind::Gatherer);
  const auto gathers = [&] {
    return (FirstOf(rules::PetKind::Gatherer)->Options & net::PetRecord::PicksUp) != 0;
  };
  ASSERT_TRUE(gathers());
  int answers = 0;
  const auto heard = app_->Session().On<net::PetSettingsAnswer>([&](const auto&) { ++answers; });
  Hud().PetFilter->Switch(static_cast<int>(features::PetFilter::Kind::Potions), true);
  app_->Get<features::PetPickUp>().SetFilter(features::PetFilter());
  // Both answers must be in before the option is read; after the first alone it might show a state
  // that is still to change.
  ASSERT_TRUE(app_->Until([&] { return answers == 2; }));
  EXPECT_TRUE(gathers());
}

TEST_F(PetsTest, AHaresBagIsEmptiedIntoTheOwnOne) {
  Call(HareScroll, rules::PetKind::Gatherer);
  const net::BagId hare{net::BagKind::Pet, FirstOf(rules::PetKind::Gatherer)->UniqueId};
  app_->Get<features::PetOrders>().TogglePage(hare.Owner);
  Hud().CosPage->SetPage(hud::CosPageWindow::Bag);
  Hud().Inventory->Open = true;
  Frames(20);
  // Relies on the character having an item in slot 13 from the start; its kind is what is followed
  // through all the moves.
  const std::uint32_t draught = net::ItemIn(Own().Inventory, 13)->RefId;
  // Waits until the given slot holds that item. The bag's list can be null, so it is checked
  // before the slot is looked up.
  const auto lies = [&](net::BagId bag, int slot) {
    return app_->Until([&] {
      const auto* items = net::FindItems(Own(), bag);
      const auto* item = items ? net::ItemIn(*items, slot) : nullptr;
      return item && item->RefId == draught;
    });
  };
  Carry(app_->Engine(), SlotOf(Hud(), "Inventory", 13), SlotOf(Hud(), "Pet", 9));
  ASSERT_TRUE(lies(hare, 9));
  Frames(3);
  Shoot("pets-bag");
  Hud().CosPage->Tidy(hud::CosPageWindow::Tidying::Order);
  // Ordering closes the gap: the only item goes from slot 9 to slot 0.
  EXPECT_TRUE(lies(hare, 0));
  // Tidying runs over several frames, and the next kind is started only when this one has ended.
  EXPECT_TRUE(app_->Until([&] { return !Hud().CosPage->Tidies(); }));
  Hud().CosPage->Tidy(hud::CosPageWindow::Tidying::Move);
  // An empty bag id stands for the own inventory. Slot 13 was left free by the first move, so the
  // item returns there, in a single move.
  EXPECT_TRUE(lies({}, 13));
  EXPECT_TRUE(Says("The pet's items were moved (1 moves)."));

  // Out of the bag onto the ground: only after the question.
  Carry(app_->Engine(), SlotOf(Hud(), "Inventory", 13), SlotOf(Hud(), "Pet", 9));
  ASSERT_TRUE(lies(hare, 9));
  Hud().CosPage->DropToGround(*net::ItemIn(*net::FindItems(Own(), hare), 9));
  ASSERT_TRUE(Hud().Questions.BoxShown());
  // Still in its slot while the question is open; nothing is dropped before the confirmation.
  EXPECT_TRUE(lies(hare, 9));
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(app_->Until([&] { return net::FindItems(Own(), hare)->empty(); }));
}

}  // namespace
}  // namespace tests
