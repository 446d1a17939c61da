/*
 * Gives the tests of a hunt in company a player in the field, another who can join and lead him,
 * and short ways to change settings and let time pass. Most helpers wait on Soon, which keeps
 * client and server going meanwhile. PlayInField comes first, since the others need a player in
 * the world.
 */
#pragma once

#include <string_view>

#include "automation/company/hunt_follow.h"
#include "hunt_road.h"
#include "net/records/party.h"

namespace tests {

// Corvin in the South Meadow, with whoever is called.
class CompanyRoad : public HuntRoad {
 protected:
  static constexpr engine::Vec2 Field{6421, 840};

  void PlayInField(int monsters = 0) {
    Play("ben", "Corvin", monsters);
    app_->Engine().Screen().Resize(1280, 720);
    Say("!go 6421 840");
    ASSERT_TRUE(Soon([&] { return IsAt(Field, 5); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  // Changes a copy and adopts it whole, so that what the caller doesn't touch keeps its value.
  void SetExtras(const std::function<void(automation::MacroExtras&)>& how) {
    auto& settings = app_->Get<automation::HuntSettings>();
    automation::MacroExtras changed = settings.Extras();
    how(changed);
    settings.Adopt(std::move(changed));
  }
  const automation::MacroExtras& Extras() { return app_->Get<automation::HuntSettings>().Extras(); }
  // The end is fixed before the first frame, and the condition only looks at the clock.
  void Pass(double seconds) {
    const double end = app_->Engine().Time().RealTime() + seconds;
    Soon([&] { return app_->Engine().Time().RealTime() >= end; });
  }
  bool Says(std::string_view text, double within = 10) {
    return Soon([&] { return Told().find(text) != std::string::npos; }, within);
  }
  const world::EntityRecord* Find(std::string_view name) {
    return Registry().Entities.First(
        [name](const world::EntityRecord& one) { return one.Spawn.Name == name; });
  }
  // She comes, forms a party with him and leads it.
  void BringLeader() {
    Say("!person Isolde 33 yes");
    Say("!as Isolde party Corvin");
    ASSERT_TRUE(Soon([&] { return Hud().Questions.BoxShown(); }, 10));
    Pass(1);
    Hud().Questions.ConfirmBox();
    ASSERT_TRUE(Soon([&] { return Own().Party->InParty && Find("Isolde"); }, 10));
  }
  // Somebody out of sight counts as a million away, so a test for nearness fails instead of
  // reading a null. Positions are in tenths: 250 apart gives 25.
  float AwayFrom(std::string_view name) {
    const world::EntityRecord* leader = Find(name);
    return leader ? glm::distance(leader->Position, Player()->Position) / 10 : 1e6f;
  }
  automation::HuntFollow& Follow() { return app_->Get<automation::HuntFollow>(); }
  void BeginToFollow() {
    SetExtras([](auto& extras) { extras.Follow.On = true; });
    ASSERT_TRUE(Soon([&] { return Follow().Marks.Running; }, 5));
  }
};

}  // namespace tests
