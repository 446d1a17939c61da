#include <fmt/format.h>
#include <gmock/gmock.h>
#include <numeric>

#include "automation/company/hunt_statistics.h"
#include "automation/powersave/sleep_journal.h"
#include "company_road.h"
#include "net/records/bag_rules.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"

// An hour in which all befalls a hunt that can, and what he reads of it afterwards.
namespace tests {
namespace {

struct Figures {
  std::int64_t Kills = 0, Experience = 0, Gold = 0, SkillPoints = 0, Items = 0, Deaths = 0;
  // Experience is told by the hour, and time in whole seconds.
  // `untold`: so many may have fallen by a last blow while nobody could tell him.
  bool Agrees(const Figures& other, int untold) const {
    constexpr int MostAKill = 200;
    Figures same = *this;
    if (std::abs(Experience - other.Experience) <=
        std::abs(other.Experience) / 500 + 1 + untold * MostAKill)
      same.Experience = other.Experience;
    if (Kills <= other.Kills && other.Kills <= Kills + untold) same.Kills = other.Kills;
    return same == other;
  }
  bool operator==(const Figures&) const = default;
};
void PrintTo(const Figures& one, std::ostream* out) {
  *out << fmt::format("{} kills, {} experience, {} gold, {} skill points, {} items, {} deaths",
                      one.Kills, one.Experience, one.Gold, one.SkillPoints, one.Items, one.Deaths);
}

class HourRoad : public CompanyRoad, public testing::WithParamInterface<bool> {
 protected:
  static constexpr double Minute = 60;

  const automation::HuntStatisticsView& View() {
    return app_->Get<automation::HuntStatistics>().View();
  }
  int Seconds() {
    int hours = 0, minutes = 0, seconds = 0;
    std::sscanf(View().RunTime.c_str(), "%d:%d:%d", &hours, &minutes, &seconds);
    return hours * 3600 + minutes * 60 + seconds;
  }
  // What the realm has booked since the last time comes to it.
  const Figures& Booked() {
    realm::Client* client = server_->Realm().FindPlayer("Corvin");
    if (!client) return booked_;
    const realm::Ledger::Pages pages = server_->Realm().Use<realm::Ledger>().Close(*client);
    for (const auto& [kind, count] : pages.Killed) booked_.Kills += count;
    booked_.Experience += pages.Experience;
    for (const auto& change : pages.Changes) booked_.Gold += change.Gold;
    sold_ += pages.Changes[realm::Ledger::Sold].Gold;
    // The client hears the same of what lay on the ground and of a present.
    for (const auto page : {realm::Ledger::Found, realm::Ledger::Given})
      for (const auto& [kind, pieces] : pages.Changes[page].Things) booked_.Items += pieces;
    booked_.SkillPoints = client->Character->State.SkillPoints - skillPoints_;
    return booked_;
  }
  void OpenBooks() {
    Booked();
    deaths_ = server_->Realm().Use<realm::Health>().Died.Subscribe(
        [this](realm::Entity* one, realm::Entity*) {
          if (one->Player && one->Player->Character->State.Name == "Corvin") ++booked_.Deaths;
        });
    skillPoints_ = Own().SkillPoints;
    booked_ = {};
    journal_ = Read();
  }
  // As the hunt's window and the journal of the night have it.
  Figures Read() {
    const auto& journal = app_->Get<automation::SleepJournal>();
    return {.Kills = View().Kills,
            .Experience = std::llround(View().ExperienceAnHour * Seconds() / 3600),
            .Gold = journal.HuntStats.GoldGained(journal.Progress) - journal_.Gold,
            .SkillPoints = journal.HuntStats.SpGained(journal.Progress) - journal_.SkillPoints,
            .Items = View().Items,
            .Deaths = View().Deaths};
  }
  void Hunts(double minutes) {
    for (double passed = 0; passed < minutes * Minute; passed += Minute / 2) {
      if (GetParam()) Say("!as Isolde fight");
      app_->Pocket(Minute / 2, wakesEvery_);
    }
  }
  void FillBag() {
    constexpr int FirstSword = 3632;
    for (int i = net::CountFreeBagSlots(Own()); i > 2; --i)
      Say(fmt::format("!give {}", FirstSword));
  }

  double wakesEvery_ = 0.1;  // the phone; seconds
  std::int64_t sold_ = 0;    // for so much gold

 private:
  Figures booked_, journal_;
  std::int64_t skillPoints_ = 0;
  engine::Subscription deaths_;
};

TEST_P(HourRoad, ItsFiguresAreThoseOfTheRealm) {
  PlayInField(10);
  Say("!people");
  if (GetParam()) BringLeader();
  auto& settings = app_->Get<automation::HuntSettings>();
  automation::TownLoopSettings town = settings.Town();
  town.On = true;
  town.Sells = 1 << 6;  // weapons
  settings.Adopt(town);
  Set([](auto& macro) { macro.RangeIndex = 6; });
  SetExtras([](auto& extras) { extras.Statistics = true; });
  Pass(2);
  OpenBooks();
  const double began = app_->Engine().Time().RealTime();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const struct {
    const char* Name;
    std::function<void()> Comes;
    int Cuts = 0;
  } events[] = {
      {"nothing", [] {}},
      {"a gate",
       [&] {
         Say("!go 6400 960");
         ASSERT_TRUE(Soon([&] { return IsAt({6400, 960}, 20); }, 60));
       }},
      {"a death", [&] { Say("!die"); }},
      {"a lost line", [&] { LoseLineForAWhile(); }, 1},
      {"a level", [&] { Say("!level"); }},
      {"a full bag", [&] { FillBag(); }},
      {"a line lost in the pocket", [&] { CutLine(); }, 1},
      {"a phone that wakes seldom", [&] { wakesEvery_ = 10; }},
  };
  int cuts = 0;
  for (const auto& event : events) {
    SCOPED_TRACE(event.Name);
    event.Comes();
    cuts += event.Cuts;
    Hunts(Minute / std::size(events));
    ASSERT_TRUE(Hunt().IsHunting()) << Told();
    // A blow may be on its way, and the window tells its figures once a second.
    EXPECT_TRUE(Soon([&] { return Read().Agrees(Booked(), cuts); }, 20))
        << testing::PrintToString(Read()) << "\n"
        << testing::PrintToString(Booked());
  }
  Pass(2);
  EXPECT_NEAR(Seconds(), app_->Engine().Time().RealTime() - began, 5);
  EXPECT_GT(View().Kills, 100);
  EXPECT_GT(View().Deaths, 0);
  EXPECT_GT(sold_, 0);
}

INSTANTIATE_TEST_SUITE_P(AloneAndInAParty, HourRoad, testing::Bool(),
                         [](const auto& info) { return info.param ? "InAParty" : "Alone"; });

}  // namespace
}  // namespace tests
