/*
 * Plays fights through the running client against a sample server, from the order given to what
 * the player sees of it. The fixture enters the world as one character, and each test then gives
 * orders through chat, the targeting, the skill use, the HUD or the player. Some server messages
 * are raised on the session directly instead, so that a test can stage a blow or a buff. Results
 * arrive over later frames, so the tests wait with Until and read the entity registry, the shown
 * numbers, the log or the sent packets.
 */
#include "features/fights/fights.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "combat/actions/action_playback.h"
#include "combat/effects/skill_object_show.h"
#include "engine/platform/maths.h"
#include "features/targets/targeting.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/actions.h"
#include "net/records/buffs.h"
#include "net/records/characters.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "net/records/quick_slots.h"
#include "net/session/opcode_table.h"
#include "support/login_road.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

class FightsRoad : public LoginRoad {
 protected:
  void SetUp() override {
    sample::Scenario scenario;
    // A countdown this long can't run out while the last test waits for its logout to be called
    // off.
    scenario.LogoutSeconds = 600;
    Begin({"-plainlogin"}, SampleGame().string(), scenario);
    app_->Engine().Screen().Resize(160, 90);
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  combat::ActionPlayback& Playback() { return *Registry().FindService<combat::ActionPlayback>(); }
  void Say(const std::string& order) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", order, {}});
  }
  // Orders a monster by chat and waits until the registry holds a live one that has a body. The
  // first such monster is taken, whichever it is, so a test should call it while no other is
  // about. On a timeout it reports a failure and returns null, which callers must check. The
  // record belongs to the registry. The numbers behind the monster's id are offsets along x and z.
  world::EntityRecord* Call(const std::string& monster) {
    Say("!monster " + monster);
    world::EntityRecord* found = nullptr;
    EXPECT_TRUE(app_->Until([&] {
      found = Registry().Entities.First([](const world::EntityRecord& one) {
        return one.Kind() == net::EntityKind::Monster && !one.Dead && one.Body;
      });
      return found != nullptr;
    }));
    return found;
  }
};

TEST_F(FightsRoad, AMonsterIsStruckUntilItLies) {
  const world::EntityRecord* ram = Call("1933 90 0");
  ASSERT_NE(ram, nullptr);
  // The id is kept because the record may go away during the fight; the loop looks it up afresh on
  // each pass.
  const std::uint32_t id = ram->UniqueId();
  Registry().Taps.SelectEntity(id);
  app_->Get<features::Targeting>().AttackTarget();
  std::size_t numbers = 0;
  ASSERT_TRUE(app_->Until([&] {
    // The highest count is kept, since the numbers may have faded again by the time the monster
    // dies.
    numbers = std::max(numbers, Playback().Show.Numbers.All().size());
    ram = Registry().Entities.Find(id);
    // A vanished record ends the wait as well, and the check for null below then tells that apart
    // from a death.
    return !ram || ram->Dead;
  }));
  EXPECT_GT(numbers, 0u);
  ASSERT_NE(ram, nullptr) << "it lies there for a while";
  EXPECT_EQ(ram->Body->LastPlayed(), world::ClipId::Death);
  // His last blow may still be playing when the monster falls, so the walk is ordered after it has
  // ended.
  ASSERT_TRUE(app_->Until([&] { return !Registry().OwnFigure()->Posture.Acts(); }));
  world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
  const engine::Vec3 stood = own.Position;
  own.WalkToSpot(stood + engine::Vec3(-60, 0, 0));
  // Of the 60 ordered, 20 are enough to show that he is free to move again.
  EXPECT_TRUE(app_->Until([&] { return glm::distance(own.Position, stood) > 20; }));
}

TEST_F(FightsRoad, ASkillFromItsSlotStrikesAndThenWaits) {
  const world::EntityRecord* sturdy = Call("1982 30 0");
  ASSERT_NE(sturdy, nullptr);
  Registry().Taps.SelectEntity(sturdy->UniqueId());
  // The tap doesn't have to take effect at once, and the skill needs its target first.
  ASSERT_TRUE(app_->Until([&] { return Registry().Selected != 0; }));
  const gamedata::SkillRow& twoSteps = *app_->Get<gamedata::GameDataContext>().Data().SkillById(90);
  app_->Get<features::Fights>().UseSkillFromSlot(twoSteps, -1);
  const std::uint32_t id = sturdy->UniqueId();
  ASSERT_TRUE(app_->Until([&] {
    // The numbers are matched by id, so that one over the player's own head doesn't count as a
    // hit.
    return std::ranges::any_of(Playback().Show.Numbers.All(),
                               [id](const auto& text) { return text.UniqueId == id; });
  }));
  EXPECT_GT(app_->Get<app::WorldHud>().Hud()->Quick->WaitOfSkill(90).Left, 0);
}

// Also below the level from which he may strike back.
TEST_F(FightsRoad, NoEnemyIsHealed) {
  constexpr std::uint32_t Foe = 901, Heal = 164;
  // This figure is handed straight to the registry and the server isn't told of it. What is tested
  // is therefore what the client sends, not what a heal does.
  net::SpawnRecord foe;
  foe.RefId = 1907;
  foe.UniqueId = Foe;
  foe.Name = "Somebody";
  foe.Position = net::PlaceF{app_->Session().OwnCharacter().Position};
  Registry().SpawnOrQueue(foe);
  Registry().OwnFigure()->Spawn.Level = 10;
  Registry().Taps.SelectEntity(Foe);
  std::vector<net::Packet> casts;
  // Uses the heal and tells whether exactly one cast was sent, byte for byte the one expected for
  // this target. The hook is in place just during the call, so the cast must leave within it.
  const auto healed = [&](std::uint32_t whom) {
    const net::Packet wanted = net::OpcodeTable::Game().Build(net::CastSkill{Heal, whom});
    app_->Session().PacketLogHook = [&](const net::Packet& packet, bool sent) {
      if (sent && packet.Opcode() == wanted.Opcode()) casts.push_back(packet);
    };
    casts.clear();
    app_->Get<features::Fights>().UseSkillFromSlot(
        *app_->Get<gamedata::GameDataContext>().Data().SkillById(Heal), -1);
    // The hook refers to locals of this lambda and must be gone before they are.
    app_->Session().PacketLogHook = nullptr;
    // The size is checked first because front() on an empty list is undefined.
    return casts.size() == 1 && std::ranges::equal(casts.front().GetBytes(), wanted.GetBytes());
  };
  EXPECT_TRUE(healed(Foe)) << "a stranger is no enemy";
  // One blow from the stranger makes him an enemy. He stays selected, yet the same heal must now
  // go out with target 0.
  net::ActionStarted blow;
  blow.SkillId = 2;
  blow.CasterId = Foe;
  blow.CastId = 1;
  blow.TargetId = Registry().OwnUniqueId;
  app_->Session().Raise(blow);
  EXPECT_TRUE(healed(0)) << "it falls on oneself";
}

// It leads ahead from rest, as far as the land lets it, on both sides; and has its own slot once.
TEST_F(FightsRoad, TheDashLeadsAheadAndKeepsItsSlot) {
  // Reads the slot anew at each call, as its content changes during the test. Kind 0 means empty.
  const auto inSlot = [this] {
    return net::RecordOf(app_->Session().OwnCharacter().QuickSlots, net::DashSlot);
  };
  ASSERT_TRUE(app_->Until([&] { return inSlot().Kind != 0; }));
  hud::GameHud& hud = *app_->Get<app::WorldHud>().Hud();
  world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
  const engine::Vec3 stood = own.Position, ahead = own.Facing.Direction();
  hud.SlotPressed(net::DashSlot);
  ASSERT_TRUE(app_->Until([&] { return glm::distance(own.Position, stood) > 60; }));
  // A cosine above 0.9 allows about 25 degrees to either side of where he faced.
  EXPECT_GT(glm::dot(glm::normalize(own.Position - stood), ahead), 0.9f);
  EXPECT_GT(hud.Quick->WaitOfSkill(inSlot().Value).Left, 0);
  const engine::Vec3 there = own.Position;
  EXPECT_TRUE(app_->Until([&] {  // from where the server has him, too
    if (!own.IsWalking()) own.WalkToSpot(there - ahead * 30.0f);
    return glm::distance(own.Position, there) > 20;
  }));
  // The dash took him more than 60 away, so if he had been set back to where he began, this
  // distance would be over 60 too.
  EXPECT_LT(glm::distance(own.Position, there), 60);

  hud.SetSlot(net::DashSlot, 0, 0);
  // Two seconds give the slot time to be filled again, which must not happen.
  const double later = app_->Engine().Time().RealTime() + 2;
  ASSERT_TRUE(app_->Until([&] { return app_->Engine().Time().RealTime() > later; }));
  EXPECT_EQ(inSlot().Kind, 0) << "taken out is taken out";
}

TEST_F(FightsRoad, ADashIntoARailingCostsNothing) {
  ASSERT_TRUE(app_->Until([&] {
    return net::RecordOf(app_->Session().OwnCharacter().QuickSlots, net::DashSlot).Kind != 0;
  }));
  Say("!go 6383 1003");  // onto the bridge
  // Asked for anew at each use, because the player may be another object after the jump.
  const auto player = [this] { return app_->Get<app::WorldEntry>().Player(); };
  ASSERT_TRUE(app_->Until([&] {
    return app_->Get<app::WorldEntry>().WorldOpen() && std::abs(player()->Position.y - 26) < 1;
  }));
  const engine::Vec3 middle = player()->Position;
  // Walks him aside until he rests more than 10 from the middle. With the middle at x = 100 he is
  // sent to 60, and any rest below 90 will do, so he may be stopped well short of the goal. The
  // order is repeated whenever he stands too early.
  ASSERT_TRUE(app_->Until([&] {
    const bool stands = !player()->HasOrder() && !player()->IsWalking();
    if (stands && player()->Position.x > middle.x - 10)
      player()->WalkToSpot(middle + engine::Vec3(-40, 0, 0));
    return stands && player()->Position.x < middle.x - 10;
  }));
  const hud::GameHud& hud = *app_->Get<app::WorldHud>().Hud();
  const std::uint32_t mana = app_->Session().OwnCharacter().Mp;
  hud.SlotPressed(net::DashSlot);
  EXPECT_TRUE(app_->Until([&] {
    const hud::LogPanel& lines = hud.SystemLog->Lines();
    return lines.Count() > 0 && lines.At(lines.Count() - 1).Text == "Something is in your way.";
  }));
  EXPECT_EQ(app_->Session().OwnCharacter().Mp, mana);
}

TEST_F(FightsRoad, TheViewTurnsToWhoeverUsesASkillOnOneself) {
  const world::EntityRecord* ram = Call("1933 0 90");
  ASSERT_NE(ram, nullptr);
  world::OrbitCamera& view = app_->Get<app::WorldEntry>().Player()->Camera;
  // Both angles start far from the expected 0 and 15, so a view that stays put fails.
  view.Yaw = 180;
  view.Pitch = 40;
  net::BuffBegan told;
  told.SkillId = 130;
  told.CasterId = ram->UniqueId();
  told.TargetId = app_->Session().OwnCharacter().UniqueId;
  app_->Session().Raise(told);
  // The pitch settling at 15 shows that the turn is done; the yaw is read after that.
  EXPECT_TRUE(app_->Until([&] { return std::abs(view.Pitch - 15) < 0.1f; }));
  EXPECT_LT(std::abs(engine::AngleBetween(view.Yaw, 0.0f)), 20) << "to the north";
}

// Whoever comes near it finds out.
TEST_F(FightsRoad, ATrapWaitsInTheGrass) {
  auto& traps = *Registry().FindService<combat::SkillObjectShow>();
  world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
  const gamedata::SkillRow& trap = *app_->Get<gamedata::GameDataContext>().Data().SkillById(154);
  app_->Get<features::Fights>().UseSkillFromSlot(trap, -1);
  // The trap must lie there before the monster comes.
  ASSERT_TRUE(app_->Until([&] { return traps.Count() == 1; }));
  // An offset from the player, not a place: facing along x with a reach of 100, it gives 100 and 0
  // for the order.
  const engine::Vec3 there = own.Facing.Direction() * static_cast<float>(trap.Reach);
  Say("!put 3 0");  // whoever has just come isn't noticed before he moves
  // The ram may lie there before it has a body here.
  Say(fmt::format("!monster 1933 {:.0f} {:.0f}", there.x, there.z));
  EXPECT_TRUE(app_->Until([&] {
    return std::ranges::any_of(Playback().Show.Numbers.All(), [this](const auto& text) {
      // The kind is looked up by id, so that numbers over players don't count.
      return world::GetEntityKind(Registry(), text.UniqueId) == net::EntityKind::Monster;
    });
  }));
  EXPECT_TRUE(app_->Until([&] { return traps.Count() == 0; }));
}

// Whoever sets out again has thought better of it.
TEST_F(FightsRoad, WhoWalksOnDoesNotLeave) {
  // The flags are declared before the subscriptions and so outlive them, as the handlers write to
  // them.
  bool leaving = false, calledOff = false;
  const auto counts = app_->Session().On<net::LogoutCountdown>(
      [&](const net::LogoutCountdown&) { leaving = true; });
  const auto stays = app_->Session().On<net::LogoutCancelled>(
      [&](const net::LogoutCancelled& told) { calledOff = told.Result.Done(); });
  app_->Session().Send(net::Logout{net::LogoutMode::Restart});
  // The countdown must have begun, or there would be nothing to call off.
  ASSERT_TRUE(app_->Until([&] { return leaving; }));
  app_->Get<app::WorldEntry>().Player()->TakesOver();  // as stick, keys and taps do
  EXPECT_TRUE(app_->Until([&] { return calledOff; }));
}

}  // namespace
}  // namespace tests
