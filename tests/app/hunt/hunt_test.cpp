/*
 * Plays the client against a test server and checks that a running hunt survives what befalls it,
 * or ends when it should. A test logs a character in, starts the hunt and then disturbs it with
 * chat orders that begin with an exclamation mark, with records changed by hand, or with events
 * raised on the session. Results are read by polling with Soon, since answers from the server take
 * time to arrive. Because the hunt runs on between the steps, a test first waits for a kill or a
 * target where its next check would otherwise prove nothing.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "features/pets/pet_pick_up.h"
#include "hud/windows/server_menu/ombrelis_menu_panel.h"
#include "hunt_road.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/characters.h"
#include "net/records/exchange.h"
#include "net/records/merchants.h"
#include "net/records/pet_orders.h"
#include "net/records/pets.h"
#include "net/records/selection.h"
#include "net/records/world.h"
#include "support/player.h"
#include "world/entities/entity_visibility.h"

// Somebody hunts by himself in the meadow, and all kinds of things happen to him.
namespace tests {
namespace {

using automation::AutoHuntEngine;
using Mode = AutoHuntEngine::Mode;
using testing::Contains;
using testing::HasSubstr;

// Switches the hunt by the Auto button, by the server's menu and by the button on the service's
// notice, and checks that a stop takes effect at once, without any polling.
TEST_F(HuntRoad, ABeginnerHuntsAtATapAndStopsAtOnce) {
  PlayAsBeginner();
  ASSERT_TRUE(Soon([&] { return Hud().Questions.BoxShown(); })) << "the first advice, by itself";
  Hud().Questions.ConfirmBox();
  GoToField();
  TapAuto();
  ASSERT_TRUE(Hunt().IsHunting());
  EXPECT_THAT(Told(), HasSubstr("Auto Hunt Started Successfully"));
  EXPECT_TRUE(Kills(2));
  // The stop has to come while a target is held, otherwise an empty selection afterwards would
  // prove nothing.
  ASSERT_TRUE(Soon([&] { return Hunt().Target() != 0; }));
  TapAuto();
  EXPECT_FALSE(Hunt().IsHunting());
  EXPECT_EQ(Registry().Selected, 0u);

  // The same by the server's menu, and by the notice of the service that keeps him going.
  Hud().ObMenu->Open = true;
  Settle();
  ShowOnEveryScreen("hunt-menu");
  PressControl(engine::GuiId("hunt").In("Ombrelis"));
  auto& phone = app_->Engine().PhoneScript();
  // Service may be empty until the client has asked for it, so it is tested before Hunting is
  // read. The ASSERT also guards the line below, which reads through it.
  ASSERT_TRUE(Soon([&] { return phone.Requests().Service && phone.Requests().Service->Hunting; }));
  EXPECT_THAT(phone.Requests().Service->Text, HasSubstr("Macro running"));
  phone.PressServiceButton();
  EXPECT_FALSE(Hunt().IsHunting());
  EXPECT_THAT(Told(), HasSubstr("Auto Hunt Stopped Successfully"));
}

TEST_F(HuntRoad, WhatTheHandDoesGoesFirst) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // A target must exist first, so that the 0 expected after the walk shows that it was given up.
  ASSERT_TRUE(Soon([&] { return Hunt().Target() != 0; }));
  const engine::Vec3 goal = Player()->Position + engine::Vec3(120, 0, 0);
  // The signal goes out before the walk begins, in the order in which a real tap brings them.
  Registry().Taps.TakesOver.Raise();  // as a tap on the ground does
  Player()->WalkToSpot(goal);
  ASSERT_TRUE(Soon([&] { return glm::distance(Player()->Position, goal) < 20; }, 20));
  EXPECT_EQ(Hunt().Target(), 0u);
  EXPECT_TRUE(Kills());
  // Those whom he doesn't want to see are hunted all the same.
  Registry().FindService<world::EntityVisibility>()->HideOthers = true;
  EXPECT_TRUE(Kills(2));
}

// The mishaps come one after another in a single hunt that is never restarted, so whatever one of
// them leaves behind is carried into the next.
TEST_F(HuntRoad, MishapsDoNotEndIt) {
  constexpr std::uint32_t Trap = 154;
  Play();
  GoToField();
  Set([](auto& settings) {
    settings.RangeIndex = 6;
    settings.AttackSkills = {Trap, 77, 130};  // one of them has never been learned
  });
  bool laid = false;
  // The flag is declared before the subscription and so outlives it. It is set with |=, so a later
  // cast of another skill can't clear it, and the caster is compared because others may cast too.
  const auto casts = app_->Session().On<net::ActionStarted>([&](const net::ActionStarted& begun) {
    laid |= begun.SkillId == Trap && begun.CasterId == Own().UniqueId;
  });
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  const struct {
    const char* What;
    std::vector<const char*> Orders;
  } mishaps[] = {
      {"a blow that throws him back", {"!blow back"}},
      {"a cast that is never answered", {"!next CastSkill never"}},
      {"a blow that is never answered", {"!next Attack never"}},
      {"a selection that is never answered", {"!next SelectEntity never"}},
      {"a thing that he can't have", {"!drop 61401", "!next PickUp refuse 6289"}},
      {"a thing of which nothing is heard", {"!drop 61401", "!next PickUp never"}},
      {"somebody who throws from afar", {"!monster 1937 90 0"}},
      {"a stun", {"!state stun 5"}},
      {"death", {"!die"}},
  };
  // The orders of a row are said in sequence: a thing must lie there before the answer to picking
  // it up is arranged.
  for (const auto& [what, orders] : mishaps) {
    SCOPED_TRACE(what);
    for (const char* order : orders) Say(order);
    // One kill could already have been under way when the order came, the second has to be made
    // after it.
    EXPECT_TRUE(Kills(2)) << Hunt().StateText();
  }
  // What is cast on a place waits for somebody close by.
  Say("!monster 1933 30 0 giant");
  EXPECT_TRUE(Soon([&] { return laid; })) << Hunt().StateText();
}

TEST_F(HuntRoad, WhatLiesThereIsFetchedOnceTheFrostIsOver) {
  constexpr std::uint32_t Draught = 61401;
  Play();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // The ground is copied, given a single kind of thing and handed back, so the rest of it stays as
  // the hunt had it.
  automation::HuntGround ground = Hunt().Ground();
  ground.Things = {Draught};
  Hunt().Take(ground);
  Say("!buff 130 8");
  // The thing may only be dropped once he is known to be frozen, or he could fetch it before the
  // frost begins.
  ASSERT_TRUE(Soon([&] { return !Own().Buffs.empty(); }));
  Say(fmt::format("!drop {}", Draught));
  const auto lies = [&] {
    return Registry().Entities.First([](const world::EntityRecord& one) {
      return one.Kind() == net::EntityKind::Item;
    }) != nullptr;
  };
  // Without this wait the check below, that nothing lies there, would be true at once.
  ASSERT_TRUE(Soon(lies));
  // This wait is meant to run out. Its 4 lie within the 8 given to the buff, while 4 + 15 = 19
  // reach well past it, so the next line sees the frost end.
  EXPECT_FALSE(Soon([&] { return !lies(); }, 4)) << "nobody who is frozen stoops";
  EXPECT_TRUE(Soon([&] { return !lies(); }, 15));
}

TEST_F(HuntRoad, OthersDoNotEndIt) {
  Play();
  GoToField();
  Set([](auto& settings) { settings.RangeIndex = 6; });
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  // Somebody stronger takes what he is at, and what it leaves.
  sample::Player cleo;
  ASSERT_TRUE(cleo.Enter(*server_, "cleo", "Tamsin"));
  cleo.Say("!go 6421 840");
  // The second player is a session of her own that the client's frames don't drive, so the
  // conditions below pump her by hand while they wait.
  const auto pump = [&] { cleo.Session.Pump(); };
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(Soon([&] {
      pump();
      return Hunt().Target() != 0;
    }));
    cleo.Session.Send(net::SelectEntity{Hunt().Target()});
    cleo.Say("!strike 999999");
    // The target is stored when the lambda is made. Compared with a fresh call instead, it would
    // be equal to itself and the wait could not end.
    ASSERT_TRUE(Soon([&, target = Hunt().Target()] {
      pump();
      return Hunt().Target() != target;
    }));
  }
  EXPECT_TRUE(Kills());
  // And strikes him: he never strikes back.
  const std::uint32_t foe = cleo.Session.OwnCharacter().UniqueId;
  cleo.Session.Send(net::Attack{Own().UniqueId});
  int kills = 0;
  // Kills are counted by the rise of his experience from here on, and the last value seen is
  // carried over into the later waits.
  std::uint64_t seen = Own().Exp;
  EXPECT_TRUE(Soon([&] {
    pump();
    EXPECT_NE(Registry().Selected, foe);
    // The exchange stores the present value and returns the one before. With 100 seen and 130 now,
    // 100 < 130 adds one, and in the next step 130 < 130 adds nothing. At most one is added in a
    // step, so the comparison with 2 can't be jumped over.
    kills += std::exchange(seen, Own().Exp) < Own().Exp;
    return kills == 2;
  }));
  // Ends her attack, so that what follows is about the soldier alone.
  cleo.Session.Send(net::CancelAction{});
  // The soldier that his guild lends him looks like a robber.
  Say("!soldier");
  std::uint32_t soldier = 0;
  const auto lent = app_->Session().On<net::GuildSoldier>(
      [&](const net::GuildSoldier& told) { soldier = told.UniqueId; });
  ASSERT_TRUE(Soon([&] { return soldier != 0; }));
  // The goal is fixed when the lambda is made: from 2 kills it is 5, however far the count moves
  // while waiting.
  EXPECT_TRUE(Soon([&, after = kills + 3] {
    pump();
    EXPECT_NE(Hunt().Target(), soldier);
    kills += std::exchange(seen, Own().Exp) < Own().Exp;
    return kills >= after;
  }));
  // A bag that is full takes gold alone.
  for (int i = 0; i < 40; ++i) Say("!give 3632");
  ASSERT_TRUE(Soon([&] { return !net::FirstFreeSlot(Own()); }));
  // Read only after the bag is known to be full, so the rise must come from gold taken with no
  // free slot left.
  const std::uint64_t gold = Own().Gold;
  EXPECT_TRUE(Soon([&] {
    pump();
    return Own().Gold > gold;
  }));
  EXPECT_TRUE(Kills());
}

// They can't be got at: he takes those outside.
TEST_F(HuntRoad, RamsBehindAFenceKeepNobodyFromTheOthers) {
  Play();
  Say("!go 6385 803");
  ASSERT_TRUE(Soon([&] { return IsAt({6385, 803}, 5) && Grazing() > 0; }));
  Set([](auto& settings) { settings.RangeIndex = 5; });
  ASSERT_TRUE(Hunt().StartAutoHunt());
  EXPECT_TRUE(Kills(5, 900)) << Hunt().StateText();
}

TEST_F(HuntRoad, GoesOnInThePocketAndAfterALostLine) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  const std::uint64_t before = Own().Exp;
  // Nothing is polled between the two readings, so the experience must have risen during the time
  // in the pocket itself.
  app_->Pocket(120);
  EXPECT_GT(Own().Exp, before);
  server_.reset();
  // The client has to notice the loss first. Otherwise the world that is still open from before
  // would satisfy the later wait for WorldOpen.
  ASSERT_TRUE(Soon([&] { return !app_->Session().IsOnline(); }));
  StartServer();  // which has him at the quay
  ASSERT_TRUE(Soon([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  EXPECT_TRUE(Hunt().IsHunting());
  EXPECT_TRUE(Kills()) << "back in his field";
}

// Whoever comes back finds him lying there, with nothing told of how it came about.
TEST_F(HuntRoad, WhoFallsWhileTheLineIsAwayRisesAndGoesOn) {
  // The opcode is taken from a built record, so it follows the table. It is used twice: in the
  // scenario's list, and in the order to send it, as four hexadecimal digits.
  const std::uint16_t cut = net::OpcodeTable::Game().Build(net::GateAnswered{}).Opcode();
  sample::Scenario cuts;
  cuts.Cut = {cut};
  Play("ben", "Corvin", 10, std::move(cuts));
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  // He dies before the line goes, so the client that comes back has to find out from the world it
  // enters that he is dead.
  Say("!die");
  Say(fmt::format("!send {:04X} 00", cut));
  ASSERT_TRUE(Soon([&] { return !app_->Session().IsOnline(); }));
  ASSERT_TRUE(Soon([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  EXPECT_TRUE(Player()->Dead);
  EXPECT_TRUE(Hunt().IsHunting());
  EXPECT_TRUE(Kills()) << Hunt().StateText();
}

TEST_F(HuntRoad, WithoutAWeaponHeEndsInTownAndSaysWhy) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  Say("!wear 0");
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }));
  EXPECT_THAT(Told(), HasSubstr("Out of supplies"));
  // He is already in town when the hunt ends, so his place is checked without waiting.
  EXPECT_TRUE(IsAt({6418, 1028}, 150));
}

// Takes rights away one at a time. Some cost him only one feature while the hunt goes on, others
// end it and keep it from starting again until they are given back.
TEST_F(HuntRoad, RightsAreTheGuardsAndThePlaces) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Say("!right 3 0");
  // The first letter is left out of the search, so the line is found whether it is written large
  // or small.
  EXPECT_TRUE(Soon([&] { return Told().find("otion cannot run here") != std::string::npos; }, 20));
  EXPECT_TRUE(Hunt().IsHunting());
  // The job is written straight into his record, with no order to the server. The hunt notices it
  // while running and stops, and the next start needs another value in place first.
  Own().JobKind = 1;
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 20)) << "in the suit of a trader";
  Own().JobKind = 4;
  constexpr std::uint8_t ArenaRuns = 4;
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // Raised on the client's own session as if the server had told it. The empty record further down
  // clears the flag again, without which the next start could not succeed.
  app_->Session().Raise(net::ServerInfo{.Flags = ArenaRuns});
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 20));
  app_->Session().Raise(net::ServerInfo{});
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Say("!right 2 0");
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 20));
  EXPECT_FALSE(Hunt().StartAutoHunt());
  EXPECT_THAT(Told(), HasSubstr("Auto hunt cannot run here"));
  Say("!right 2 2");
  // The start itself is the condition: it is tried again and again until the right has arrived and
  // it succeeds.
  ASSERT_TRUE(Soon([&] { return Hunt().StartAutoHunt(); }, 20)) << "everybody has premium";
  Say("!right 0 5");
  EXPECT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 20)) << "until it is over";
}

TEST_F(HuntRoad, WhatElseLosesItsRightEndsWithALine) {
  Play();
  GoToField();
  auto& settings = app_->Get<automation::HuntSettings>();
  // The settings are copied, changed and adopted as a whole, so the other values of the town loop
  // are kept.
  automation::TownLoopSettings town = settings.Town();
  town.On = true;
  settings.Adopt(town);
  settings.Adopt(automation::PartyBuffSettings{.Rows = {{"", 130, false}}});
  Set([](auto& macro) { macro.Scrolls = {61451}; });
  Say("!hare");
  auto& gathering = app_->Get<features::PetPickUp>();
  ASSERT_TRUE(Soon([&] { return gathering.HasPet(); }));
  gathering.SetFilter(features::PetFilter(0b101));  // gold alone
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  // The first entry is written out as a pair to give the list its type, and the others follow it.
  // The number goes into the order, the name into the line that he must be told.
  for (const auto& [kind, name] :
       {std::pair(9, "Town loop"), {4, "Buff scrolls"}, {7, "Party buffs"}, {5, "Pet filter"}}) {
    Say(fmt::format("!right {} 0", kind));
    EXPECT_TRUE(Soon(
        [&] { return Told().find(fmt::format("{} cannot run here", name)) != std::string::npos; },
        20))
        << name;
  }
  // Counting begins only after the pet filter has lost its right, so grabs made before that don't
  // matter.
  int grabs = 0;
  const auto asks = app_->Session().On<net::RequestSent>([&](const net::RequestSent& sent) {
    grabs += sent.Opcode == net::OpcodeTable::Game().Build(net::PetGrab{}).Opcode();
  });
  EXPECT_TRUE(Kills(3));
  EXPECT_EQ(grabs, 0);
}

TEST_F(HuntRoad, AnExchangeKeepsHimFromHuntingAsLongAsItLasts) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  Own().Exchange->Active = true;
  // A condition that is never true just lets time pass. A kill that was under way when the
  // exchange began is over by then and can't spoil the check that none follows.
  Soon([] { return false; }, 5);
  EXPECT_FALSE(Kills(1, 120));
  Own().Exchange->Active = false;
  EXPECT_TRUE(Kills());
}

TEST_F(HuntRoad, StopsBetweenTwoPlacesToo) {
  Play();
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Soon([&] { return Hunt().Target() != 0; }));
  bool between = false;
  // The toggle happens inside the event itself, while he is between the places. Should the event
  // come twice, the second toggle would start the hunt again, and the check before it would report
  // that.
  const auto leaves = app_->Session().On<net::PlaceChanged>([&](const auto&) {
    between = true;
    EXPECT_TRUE(Hunt().IsHunting());
    Hunt().ToggleAutoHunt();
  });
  Say("!go 6600 1052");
  EXPECT_TRUE(Soon([&] { return between && IsAt({6600, 1052}, 5); }));
  EXPECT_FALSE(Hunt().IsHunting());
}

}  // namespace
}  // namespace tests
