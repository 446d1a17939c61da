#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/company/hunt_alerts.h"
#include "automation/company/hunt_follow.h"
#include "automation/company/hunt_statistics.h"
#include "automation/company/lure_state.h"
#include "hunt_road.h"
#include "net/records/actions.h"
#include "net/records/party.h"
#include "net/records/selection.h"

// The hunt with others around it: somebody leads, somebody takes what he fights, and he is warned.
namespace tests {
namespace {

using automation::HuntAlerts;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class CompanyRoad : public HuntRoad {
 protected:
  void PlayInField(int monsters = 0) {
    Play("ben", "Corvin", monsters);
    Say("!go 6421 840");
    ASSERT_TRUE(Soon([&] { return IsAt({6421, 840}, 5); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  void SetExtras(const std::function<void(automation::MacroExtras&)>& how) {
    auto& settings = app_->Get<automation::HuntSettings>();
    automation::MacroExtras changed = settings.Extras();
    how(changed);
    settings.Adopt(std::move(changed));
  }
  const automation::MacroExtras& Extras() { return app_->Get<automation::HuntSettings>().Extras(); }
  void Pass(double seconds) {
    const double end = app_->Engine().Time().RealTime() + seconds;
    Soon([&] { return app_->Engine().Time().RealTime() >= end; });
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
  float AwayFromLeader() {
    const world::EntityRecord* leader = Find("Isolde");
    return leader ? glm::distance(leader->Position, Player()->Position) / 10 : 1e6f;
  }
  automation::HuntFollow& Follow() { return app_->Get<automation::HuntFollow>(); }
};

TEST_F(CompanyRoad, FollowsWhoLeadsThePartyAndFightsWhatSheFights) {
  PlayInField();
  BringLeader();
  SetExtras([](auto& extras) { extras.Follow.On = true; });
  ASSERT_TRUE(Soon([&] { return Follow().Marks.Running; }, 5));
  EXPECT_THAT(Told(), HasSubstr("Following Isolde."));

  // On and on, without a pause.
  Say("!as Isolde walk 900 0");
  ASSERT_TRUE(Soon([&] { return AwayFromLeader() > 6; }, 10));
  int stood = 0, frames = 0;
  ASSERT_TRUE(Soon(
      [&] {
        const world::EntityRecord* leader = Find("Isolde");
        if (leader && leader->Walking() && frames++ > 40) stood += !Player()->IsWalking();
        return leader && !leader->Walking() && AwayFromLeader() < 6.5f;
      },
      60));
  EXPECT_LT(stood, frames / 20) << "of " << frames;
  EXPECT_LT(AwayFromLeader(), 6.5f);

  ASSERT_TRUE(Hunt().StartAutoHunt());
  Say("!monster 1933 60 0 giant");
  Say("!monster 1933 -60 0 giant");
  ASSERT_TRUE(Soon([&] { return Grazing() == 2; }, 5));
  ASSERT_TRUE(Soon([&] { return Hunt().Target() != 0; }, 5));
  Say("!as Isolde fight");
  ASSERT_TRUE(Soon([&] { return Follow().CurrentFollowTarget() != 0; }, 20));
  EXPECT_TRUE(Soon([&] { return Hunt().Target() == Follow().CurrentFollowTarget(); }, 10));

  // A tap on the ground ends it.
  Registry().Taps.TakesOver.Raise();
  EXPECT_FALSE(Follow().Marks.Running);
  EXPECT_TRUE(Follow().Marks.Stopped);
  EXPECT_FALSE(Extras().Follow.On);
  EXPECT_TRUE(Hunt().IsHunting());
}

TEST_F(CompanyRoad, RidesWhenSheRidesAndWaitsWhenSheIsGone) {
  PlayInField();
  BringLeader();
  Say("!horse");
  SetExtras([](auto& extras) { extras.Follow.On = true; });
  ASSERT_TRUE(Soon([&] { return Follow().Marks.Running; }, 5));
  Say("!as Isolde vanish");
  ASSERT_TRUE(Soon([&] { return !Find("Isolde"); }, 10));
  Pass(40);
  EXPECT_TRUE(Follow().Marks.Running) << "he waits";
  ASSERT_TRUE(Soon([&] { return !Follow().Marks.Running; }, 40));
  EXPECT_THAT(Told(), HasSubstr("Isolde is out of reach."));
}

TEST_F(CompanyRoad, PullsThreeMonstersToTheMiddleAndKillsThemThere) {
  PlayInField();
  SetExtras([](auto& extras) { extras.Lure = {.On = true, .Count = 3}; });
  for (const char* place : {"300 0", "300 60", "300 -60"})
    Say(fmt::format("!monster 1933 {}", place));
  ASSERT_TRUE(Soon([&] { return Grazing() == 3; }, 5));
  Say("!bless");
  ASSERT_TRUE(Hunt().StartAutoHunt());
  auto& lure = app_->Get<automation::LureState>();
  std::size_t most = 0;
  ASSERT_TRUE(Soon(
      [&] {
        most = std::max(most, lure.Pulled().size());
        return Grazing() == 0;
      },
      120))
      << Hunt().StateText();
  EXPECT_EQ(most, 3u);
  EXPECT_TRUE(IsAt({6421, 840}, 15));
}

TEST_F(CompanyRoad, LeavesWhatOthersFightUntilTheyAreGone) {
  PlayInField();
  SetExtras([](auto& extras) { extras.KillSteal = {.On = true, .Window = 10}; });
  Say("!person Isolde 5");
  Say("!monster 35911 80 0");  // it takes a while
  ASSERT_TRUE(Soon([&] { return Grazing() == 1 && Find("Isolde"); }, 5));
  Say("!as Isolde fight");
  const world::EntityRecord* ram = Registry().Entities.First(
      [](const world::EntityRecord& one) { return one.Kind() == net::EntityKind::Monster; });
  ASSERT_TRUE(Soon([&] { return ram->Hp < ram->MaxHp || ram->ActsOn != 0; }, 20));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Pass(5);
  EXPECT_EQ(Hunt().Target(), 0u);
  Say("!as Isolde vanish");
  EXPECT_TRUE(Soon([&] { return Hunt().Target() != 0; }, 30));
}

TEST_F(CompanyRoad, WarnsOnceOfWhatHeShouldKnow) {
  PlayInField();
  SetExtras([](auto& extras) { extras.Alerts = {.On = true, .Actions = {2, 1, 3, 1, 1, 1}}; });
  Pass(1);
  auto& phone = app_->Engine().PhoneScript();
  Say("!monster 1982 600 0");
  ASSERT_TRUE(
      Soon([&] { return Told().find("A unique monster is near") != std::string::npos; }, 5));
  EXPECT_EQ(phone.Requests().Vibrations, 1);
  Say("!person [GM]Orla 90");
  ASSERT_TRUE(
      Soon([&] { return Told().find("A game master is near: [GM]Orla") != std::string::npos; }, 5));
  EXPECT_EQ(phone.Requests().Vibrations, 1);
}

}  // namespace
}  // namespace tests
