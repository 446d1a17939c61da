/*
 * Gives the hunting tests a character in the meadow and the means to steer and watch him. Play
 * enters with an existing character and PlayAsBeginner makes a new one; either has to run first,
 * and GoToField then brings him among the monsters. Nearly all waiting goes through Soon, which
 * runs the game until a condition holds, and Kills, CutLine and LoseLineForAWhile are built on it.
 * The ASSERTs in these helpers end only the helper itself, so a test goes on after a failure
 * there.
 */
#pragma once

#include <string>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/characters.h"
#include "net/records/item_moves.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace tests {

// Somebody hunts by himself in the meadow.
class HuntRoad : public WorldRoad {
 protected:
  void Play(const char* user = "anna", const char* character = "Aldis", int monsters = 10,
            sample::Scenario scenario = {}) {
    monsters_ = monsters;
    Begin({"-plainlogin"}, SampleGame().string(), std::move(scenario));
    app_->Engine().Screen().Resize(160, 90);
    // The phone has to answer yes to all three questions before the character enters, so that a
    // hunt finds the service and the battery exemption it may ask for.
    auto& phone = app_->Engine().PhoneScript().Answers;
    phone.Identity.OnPhone = phone.ServiceStarts = phone.BatteryExempt = true;
    Enter(user, character, login::StartScreen::Plain);
    Flow().Password = user;
  }
  // Somebody new, with the first sword.
  void PlayAsBeginner() {
    monsters_ = 10;
    Begin({"-plainlogin"});
    auto& phone = app_->Engine().PhoneScript().Answers;
    phone.Identity.OnPhone = phone.ServiceStarts = phone.BatteryExempt = true;
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    app_->Session().ConnectGateway("127.0.0.1", server_->Port());
    ASSERT_TRUE(app_->Reach(net::SessionState::ReadyToLogin));
    app_->Session().Login("dora", "dora", 64);
    ASSERT_TRUE(app_->Reach(net::SessionState::CharacterSelection));
    bool made = false;
    // Listens before the request is sent, so the answer can't be missed, and stays subscribed
    // until the wait below is over. The |= keeps a success even if another answer follows.
    const auto heard = app_->Session().On<net::CharacterAnswer>(
        [&](const net::CharacterAnswer& answer) { made |= answer.Result.Done(); });
    app_->Session().Send(net::CharacterOp{.Action = net::CharacterAction::Create,
                                          .Name = "Wren",
                                          .ModelId = 1907,
                                          .Scale = 34,
                                          .Chest = 3637,
                                          .Legs = 3638,
                                          .Feet = 3639,
                                          .Weapon = 3632});
    ASSERT_TRUE(app_->Until([&] { return made; }));
    app_->Session().JoinGame("Wren");
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  // To the middle of the South Meadow.
  void GoToField() {
    Say("!go 6421 840");
    // Being there is not enough: the monsters around him may become known later than his own
    // place.
    ASSERT_TRUE(Soon([&] { return IsAt({6421, 840}, 5) && Grazing() > 0; }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  automation::AutoHuntEngine& Hunt() { return app_->Get<automation::AutoHunt>().Engine(); }
  world::PlayerController* Player() { return app_->Get<app::WorldEntry>().Player(); }
  bool IsAt(engine::Vec2 place, float within) {
    // The open world is asked for first, because Player() is used without a check for null. While
    // he is between places the answer is simply false.
    return app_->Get<app::WorldEntry>().WorldOpen() &&
           glm::distance(Hud().World().World->GameCoordinates(Player()->Position), place) < within;
  }
  int Grazing() {
    int count = 0;
    Registry().Entities.Each([&](const world::EntityRecord& one) {
      // A monster that lies dead may still be among the entities, so only the living are added.
      count += one.Kind() == net::EntityKind::Monster && !one.Dead;
    });
    return count;
  }
  void Set(const std::function<void(automation::MacroSettings&)>& how) {
    auto& settings = app_->Get<automation::HuntSettings>();
    // The change is made on a copy and adopted as a whole, so the hunt never sees half of it.
    automation::MacroSettings changed = settings.Macro();
    how(changed);
    settings.AdoptMacroSettings(changed);
  }
  // Several times as fast as the clock. False: not within so many seconds of the game.
  bool Soon(const std::function<bool()>& come, double within = 600) {
    constexpr double Step = 0.05;
    const double end = app_->Engine().Time().RealTime() + within;
    // The condition comes before the clock. One that already holds returns at once without a step,
    // and one that comes true in the last step still counts.
    while (!come()) {
      if (app_->Engine().Time().RealTime() > end) return false;
      app_->Pass(Step);
      app_->Engine().StepFrame();
    }
    return true;
  }
  // Once more, after the present moment.
  bool Kills(int count = 1, double within = 600) {
    // Experience starts again at a new level, so each level adds a million to keep the sum rising.
    // Level 4 with 900 gives 4,000,900 and level 5 with 20 gives 5,000,020, which counts as a
    // gain. This needs the experience within a level to stay below a million.
    const std::uint64_t before = Own().Exp + 1'000'000ull * Own().Level;
    int more = 0;
    std::uint64_t seen = before;
    return Soon(
        [&] {
          const std::uint64_t now = Own().Exp + 1'000'000ull * Own().Level;
          // exchange stores the new sum and hands back the one before it, so each rise adds one. A
          // loss, as after a death, only lowers the mark. Two kills between two checks count as
          // one.
          more += std::exchange(seen, now) < now;
          return more >= count;
        },
        within);
  }
  // A server leaves whoever says what it can't understand.
  void CutLine() {
    // Only the opcode is taken from a proper item move. The body stays empty, and that is what the
    // server can't read.
    net::Packet broken(net::OpcodeTable::Game().Build(net::ItemMove{}).Opcode());
    broken.Lock();
    app_->Session().SendPacket(net::ServerKind::Agent, std::move(broken));
    ASSERT_TRUE(Soon([&] { return !app_->Session().IsOnline(); }));
  }
  void LoseLineForAWhile() {
    CutLine();
    // Both must hold, so that a caller may use the player and the world right after this.
    ASSERT_TRUE(Soon(
        [&] { return app_->Session().IsInWorld() && app_->Get<app::WorldEntry>().WorldOpen(); }));
  }
  engine::Vec2 AutoButton() {
    const engine::Vec2 at = Hud().Layout.RectOf("auto").Center();
    // The layout measures from the top and a tap from the bottom: on a screen 90 high, a centre at
    // 80 becomes 10.
    return {at.x, static_cast<float>(app_->Engine().Screen().Height()) - at.y};
  }
  void TapAuto() {
    Settle();
    TapAt(AutoButton());
  }
  std::string Told() {
    // Takes in all the lines that the panel still holds, so a text from earlier in the test is
    // found as well.
    const hud::LogPanel& lines = Hud().SystemLog->Lines();
    std::string text;
    for (std::size_t i = 0; i < lines.Count(); ++i) text += lines.At(i).Text + "\n";
    return text;
  }
};

}  // namespace tests
