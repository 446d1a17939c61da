/*
 * Plays the rage of the own character from the filling of its gauge to its end, against a server
 * that obeys orders typed as chat lines. Foes are called and struck until the gauge is full and
 * the button appears; pressing it empties the gauge and starts the rage. The second test fills the
 * gauge by order and moves the time forward, to see when a rage ends and that the dead cannot
 * start one.
 */
#include "rules/berserk.h"

#include "engine/phone/scripted_phone.h"
#include "hud/panels/berserk/berserk_panel.h"
#include "hud/windows/ask/battery_ask_box.h"
#include "hud/windows/revive/revive_window.h"
#include "net/records/actions.h"
#include "support/world_road.h"

namespace tests {
namespace {

class BerserkTest : public WorldRoad {
 protected:
  // So weak that his next blow fells it.
  std::uint32_t CallPrey() {
    constexpr std::uint32_t Hopper = 1935;
    Say("!monster 1935 -16 0");
    // Earlier prey may still be in the registry, so the new one is known by a higher number than
    // the last.
    const std::uint32_t last = prey_;
    EXPECT_TRUE(app_->Until([&] {
      Registry().Entities.Each([&](const world::EntityRecord& one) {
        if (one.Spawn.RefId == Hopper && one.Body) prey_ = std::max(prey_, one.UniqueId());
      });
      return prey_ != last;
    }));
    Registry().Taps.SelectEntity(prey_);
    Frames(2);
    Say("!strike 69");
    return prey_;
  }
  void Picture(const std::string& name) {
    Settle();
    SavePicture("berserk-" + name, app_->Engine().Screen().Read());
  }

  std::uint32_t prey_ = 0;  // the last one, with the highest number
};

TEST_F(BerserkTest, FiveFallenFoesLightTheButtonAndHisRageBurnsDown) {
  Begin();
  app_->Engine().PhoneScript().Answers.Identity.OnPhone = true;
  Enter();
  Hud().BatteryAsk->Close();
  const auto button = [&] {
    return app_->Engine().Interface().PointOn(Hud(), engine::GuiId("berserk").In("Berserk"));
  };
  for (int felled = 0; felled < rules::FullGauge; ++felled) {
    // Looked at before each blow, so the button may not show while even one foe is missing from
    // the gauge.
    EXPECT_FALSE(button());
    app_->Session().Send(net::Attack{CallPrey()});
    ASSERT_TRUE(app_->Until([&] { return Own().BerserkGauge == felled + 1; })) << felled;
    if (felled == 2) Picture("three");
  }
  Picture("full");
  PressControl(engine::GuiId("berserk").In("Berserk"));
  ASSERT_TRUE(app_->Until([&] { return Hud().BerserkOn; }));
  EXPECT_EQ(Registry().OwnFigure()->Spawn.ShowLevel, 1);
  EXPECT_EQ(Own().BerserkGauge, 0);
  EXPECT_EQ(Hud().Berserk->BerserkFilterSeconds(), rules::BerserkLength.count());
  Picture("on");
  // A foe felled during the rage already counts for the next one. That 1 also shows later whether
  // the change of place took something from the gauge.
  app_->Session().Send(net::Attack{CallPrey()});
  ASSERT_TRUE(app_->Until([&] { return Own().BerserkGauge == 1; }));
  Say("!go 6380 1010");
  ASSERT_TRUE(app_->Until([&] { return !Hud().BerserkOn; }));
  ASSERT_TRUE(app_->Until([&] { return Hud().BerserkOn; })) << "it goes on in the next place";
  EXPECT_EQ(Own().BerserkGauge, 1) << "and takes nothing from him again";
  Say("!later 60");
  EXPECT_TRUE(app_->Until([&] { return !Hud().BerserkOn; }));
  EXPECT_FALSE(button());
}

TEST_F(BerserkTest, EachRageLastsItsOwnTimeAndTheDeadHaveNone) {
  Begin();
  app_->Engine().PhoneScript().Answers.Identity.OnPhone = true;
  Enter();
  Hud().BatteryAsk->Close();
  const auto fills = [this] {
    Say("!gauge 5");
    return app_->Until([&] { return Own().BerserkGauge == rules::FullGauge; });
  };
  for (int rage = 0; rage < 2; ++rage) {
    ASSERT_TRUE(fills());
    Hud().UseBerserk();
    ASSERT_TRUE(app_->Until([&] { return Own().BerserkGauge == 0 && Hud().BerserkOn; }));
    // A rage outlasts 40 seconds but not 65. The second one starts 40 seconds into the first and
    // must still burn 80 seconds after the first began, so the end of the first may not stop it;
    // 40 + 25 seconds of its own do.
    Say("!later 40");
    Settle();
    EXPECT_TRUE(Hud().BerserkOn);
  }
  Say("!later 25");
  EXPECT_TRUE(app_->Until([&] { return !Hud().BerserkOn; }));

  // Filled before he dies, so an empty gauge cannot be the reason for the missing button.
  ASSERT_TRUE(fills());
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Hud().Revive->Open; }));
  Settle();
  EXPECT_FALSE(app_->Engine().Interface().PointOn(Hud(), engine::GuiId("berserk").In("Berserk")))
      << "the portrait leads back to life";
  // Goes past the button straight to the server, which has to refuse as well: the gauge stays
  // full.
  app_->Session().Send(net::Berserk{});
  Settle();
  EXPECT_EQ(Own().BerserkGauge, rules::FullGauge);
  EXPECT_FALSE(Hud().BerserkOn);
}

}  // namespace
}  // namespace tests
