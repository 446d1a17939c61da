/*
 * Plays hours of hunting in far less time than they last, and reports what they cost the processor
 * and how the hunt fared. One object holds the practice realm, the engine and the app, and all of
 * them read the same counter of seconds, which moves only when a step is passed. Each step
 * advances that counter, then the realm, then the client. As realm and client share the calling
 * thread, the measured thread time holds the work of both. The benchmarks differ in what happens
 * meanwhile: mishaps, a friend in company, or another state of the phone.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <iterator>
#include <numeric>

#include "app/in_the_world.h"
#include "automation/company/hunt_follow.h"
#include "automation/company/hunt_statistics.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/walk/map_walker.h"
#include "engine/core/random.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/own_character.h"
#include "realm/things/ledger.h"
#include "sample/server/practice_world.h"

// A character hunts through the night while the phone shows another app: client and realm in one
// thread, by a clock that nobody waits for.
namespace {

constexpr double Step = 0.1;  // seconds, as the phone wakes him

// Ready for use once constructed: the constructor goes through login, character choice and the
// walk to the field, and starts the hunt. The clocks and the dial function keep a pointer to this
// object, so it must stay where it was made.
class Night {
 public:
  // The order matters: HuntingHour casts its argument 0, 1 or 2 to this type.
  enum Phone { InPocket, Lit, Dark };
  explicit Night(Phone phone = InPocket)
      : world_(Settings()), engine_(Start()), app_(app::TornvaleApp::Boot(engine_)) {
    engine::SetLogEcho(false);
    engine_.StepFrame();
    // Connections go straight to the practice world in this process. The address and port passed
    // below are ignored, but the dial function must be in place before the first connection.
    Session().Dial = [this](net::ServerKind server, const std::string&, std::uint16_t) {
      return world_.Dial(server);
    };
    using enum net::SessionState;
    Until([&] { return Get<gamedata::GameDataContext>().State() == gamedata::StoreState::Ready; },
          "the game data");
    Session().ConnectGateway("127.0.0.1", 15779);
    Until([&] { return Session().State() == ReadyToLogin; }, "the login");
    Session().Login("ben", "ben", 64);
    Until([&] { return Session().State() == CharacterSelection; }, "the characters");
    Session().JoinGame("Corvin");
    Until([&] { return Entry().WorldOpen(); }, "the world");
    GoToField();
    automation::MacroSettings macro = Get<automation::HuntSettings>().Macro();
    // Settings are adopted before the hunt starts, on a copy that keeps the rest of the macro.
    macro.RangeIndex = 6;
    macro.AttackSkills = {79};
    Get<automation::HuntSettings>().AdoptMacroSettings(macro);
    Hunt().StartAutoHunt();
    // The phone's state changes only now, so login and travel run with ordinary frames in all
    // three cases. In the pocket, Pass takes the paused step from here on; lit, a step shrinks
    // from 0.1 s to a thirtieth; dark keeps 0.1 s but still steps whole frames.
    if (phone == InPocket) engine_.PhoneScript().Pause(true);
    if (phone == Dark) Get<automation::PowerSaveScreen>().EnterPowerSave();
    if (phone == Lit) step_ = 1.0 / 30;
  }

  template <class Feature>
  Feature& Get() {
    return app_.Features.Get<Feature>();
  }
  automation::AutoHuntEngine& Hunt() { return Get<automation::AutoHunt>().Engine(); }
  void Say(const std::string& text) {
    Session().Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  double Now() const { return seconds_; }
  void Pass() {
    // A worker looks for ways by the real clock: the night all but stands meanwhile.
    const bool seeks = Get<automation::MapWalker>().Seeks();
    if (seeks) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // While a way is sought, a step of 0.1 s counts as 0.001 s, about as long as the sleep above.
    // Otherwise minutes of the night could go by before the worker has answered.
    seconds_ += seeks ? step_ / 100 : step_;
    world_.Realm.Step();
    engine_.PhoneScript().IsPaused() ? engine_.StepPaused() : engine_.StepFrame();
  }
  // Gives up by steps and not by seconds, since the night's clock may crawl while a way is sought.
  // A step is checked before it is passed, so a condition that already holds costs nothing.
  void Until(const std::function<bool()>& come, const char* what) {
    for (int step = 0; !come(); ++step) {
      if (step > 100'000) throw std::runtime_error(fmt::format("{} never came", what));
      Pass();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for those who read files
    }
  }
  // Another one has bought him what he needs.
  void Restock() {
    // The hunt is started anew only after he is back in the field, as he may have ended up
    // elsewhere.
    for (const char* order : {"!give 61401 200", "!wear 60"}) Say(order);
    GoToField();
    Hunt().StartAutoHunt();
  }
  // The realm's own count, to hold against the client's. The player is looked up by name and must
  // be in the realm, as the result is used without a check.
  int KillsOfTheRealm() {
    return realm::Ledger::LifeOf(*world_.Realm.FindPlayer(Session().OwnCharacter().Name)->Character)
        .Kills;
  }
  // Level and experience in one number that rises with either: level 20 with 99,999,999 points
  // gives 2,099,999,999, and level 21 with none gives 2,100,000,000. This holds while the points
  // within a level stay below a hundred million.
  std::uint64_t Learnt() {
    const net::OwnCharacterState& own = Session().OwnCharacter();
    return own.Level * 100'000'000ull + own.Exp;
  }

 private:
  net::GameSession& Session() { return Get<app::SessionOwner>().Session(); }
  app::WorldEntry& Entry() { return Get<app::WorldEntry>(); }
  void GoToField() {
    // Must match the place in the order below, or the wait would never end well.
    constexpr engine::Vec2 Field{6421, 840};
    Say("!go 6421 840");
    Until(
        [&] {
          // The world may close and open again on the way, so the viewer is fetched anew each
          // time, and the player's position is read only once the world is open.
          const render::WorldViewer* view = Get<app::WorldOwner>().Viewer();
          return Entry().WorldOpen() && view &&
                 glm::distance(view->World()->GameCoordinates(Entry().Player()->Position), Field) <
                     9;
        },
        "the field");
  }
  sample::Scenario Settings() {
    sample::Scenario scenario;
    scenario.Land = SampleGame().string();
    // The realm reads the same seconds as the engine, so timers on both sides run at one pace
    // however fast the night goes by.
    scenario.Clock = [this] { return engine::MomentAt(seconds_); };
    scenario.Patience = std::chrono::seconds(0);
    scenario.Log = [](const std::string&) {};
    return scenario;
  }
  engine::EngineSettings Start() {
    return {.Arguments = {"-nostartcheck", "-pk2dir", SampleGame().string()},
            .Screen = engine::ScreenKind::Blind,
            .Folder = std::filesystem::temp_directory_path() / "tornvale-bench-night",
            .Clock = [this] { return seconds_; }};
  }

  // Declared first, because members are initialized in this order and the clocks of the realm and
  // the engine below read it. The app comes last, as it is booted from the engine.
  double seconds_ = 0, step_ = Step;
  sample::PracticeWorld world_;
  engine::Engine engine_;
  app::TornvaleApp& app_;
};

// Chat orders to the practice realm, of which the night sends one every few minutes.
constexpr const char* Mishaps[] = {"!die",
                                   "!blow back",
                                   "!hurt 500",
                                   "!state stun 8",
                                   "!state freeze 10",
                                   "!put 200 200",
                                   "!monster 1937 80 0",
                                   "!monster 1933 20 0 giant",
                                   "!next CastSkill never",
                                   "!next Attack never",
                                   "!next SelectEntity never",
                                   "!next PickUp never",
                                   "!next UseItem never",
                                   "!next ReviveChoice never",
                                   "!next Walk never"};

// `times`: as fast as the clock; `silent`: spells of five minutes without a kill and without a
// reason, of which there may be none.
void HuntingNight(benchmark::State& state) {
  constexpr double Spell = 300;
  // Eight hours make 28,800 s, or 96 spells of five minutes.
  const double length = static_cast<double>(state.range(0)) * 3600;
  for (auto _ : state) {
    Night night;
    // Seeded from the benchmark's argument, so each of the three nights draws its own series of
    // mishaps and repeats it in the next run.
    engine::Random dice(static_cast<std::uint64_t>(state.range(1)));
    const double start = night.Now();
    double mishap = Spell, spellEnds = Spell;
    int kills = 0, inSpell = 0, ends = 0, silent = 0;
    std::uint64_t learnt = night.Learnt();
    const double began = InTheWorld::OwnSeconds();
    for (double passed = 0; passed < length; passed = night.Now() - start) {
      night.Pass();
      const std::uint64_t now = night.Learnt();
      // Adds one when the number rose in this step, however much it rose. A loss of experience
      // adds nothing, but becomes the new mark to compare with.
      inSpell += std::exchange(learnt, now) < now;
      if (passed >= mishap) {
        night.Say(Mishaps[dice.Integer(0, std::size(Mishaps))]);
        // Counted from when the last one was due and not from when it was sent, so small delays
        // don't add up.
        mishap += dice.Integer(200, 800);
      }
      if (!night.Hunt().IsHunting()) {
        ++ends;
        // An ended hunt is a reason, so its spell doesn't count as silent.
        ++inSpell;
        night.Restock();
      }
      if (passed < spellEnds) continue;
      spellEnds += Spell;
      kills += inSpell;
      // Reads the spell's count and sets it back to zero for the next one in one go.
      silent += std::exchange(inSpell, 0) == 0;
    }
    const double took = InTheWorld::OwnSeconds() - began;
    state.SetIterationTime(took);
    // A night of 28,800 s that took 60 s of the thread gives 480.
    state.counters["times"] = length / took;
    state.counters["kills/h"] = kills * 3600 / length;
    state.counters["ends"] = ends;
    state.counters["silent"] = silent;
  }
}
// An hour beside a friend, with all that helps a hunt: what the first and the last ten minutes
// take, and how much more the heap holds at the end.
void HuntingHourInCompany(benchmark::State& state) {
  constexpr double TenMinutes = 600;
  for (auto _ : state) {
    Night night;
    for (const char* order : {"!person Isolde 33 yes", "!as Isolde party Corvin"}) night.Say(order);
    auto& settings = night.Get<automation::HuntSettings>();
    settings.Adopt(automation::AutoPartySettings{.On = true, .AcceptFrom = 2, .Leader = {}});
    settings.Adopt(
        automation::MacroExtras{.Follow = {.On = false, .ByName = true, .Name = "Isolde"},
                                .Lure = {},
                                .KillSteal = {.On = true},
                                .Alerts = {.On = true},
                                .Stats = {.On = true},
                                .SkillUp = {.On = true, .Goals = {}},
                                .Avoid = {"Straw Sentry"},
                                .Statistics = true});
    // Takes seconds of the night and returns seconds of the thread's work.
    const auto pass = [&night](double seconds) {
      const double began = InTheWorld::OwnSeconds();
      for (const double end = night.Now() + seconds; night.Now() < end;) night.Pass();
      return InTheWorld::OwnSeconds() - began;
    };
    pass(10);
    // Following is switched on only after ten seconds, when the orders about Isolde have had time
    // to work. The whole set is copied and adopted again, so the other helpers stay on.
    automation::MacroExtras extras = settings.Extras();
    extras.Follow.On = true;
    settings.Adopt(std::move(extras));
    // Ten minutes that aren't measured, so that memory taken while settling in is already part of
    // the heap figure below.
    pass(TenMinutes);
    const std::size_t heap = InTheWorld::UsedBytes();
    const double first = pass(TenMinutes);
    for (int i = 0; i < 3; ++i) {
      // She walks out in the first and third round and back in the second, so that he has somebody
      // to follow.
      night.Say(i % 2 == 0 ? "!as Isolde walk 300 200" : "!as Isolde walk -300 -200");
      night.Say("!as Isolde fight");
      pass(TenMinutes);
    }
    const double last = pass(TenMinutes);
    state.SetIterationTime(first + last);
    state.counters["first s"] = first;
    state.counters["last s"] = last;
    // Both become doubles before the subtraction: the heap may have shrunk, and an unsigned
    // difference would wrap.
    state.counters["more MB"] =
        (static_cast<double>(InTheWorld::UsedBytes()) - static_cast<double>(heap)) / 1e6;
    state.counters["kills"] = night.Get<automation::HuntStatistics>().View().Kills;
    state.counters["follows"] = night.Get<automation::HuntFollow>().Marks.Running;
  }
}
BENCHMARK(HuntingHourInCompany)->Unit(benchmark::kSecond)->UseManualTime()->Iterations(1);

BENCHMARK(HuntingNight)
    ->ArgsProduct({{8}, {1, 2, 3}})
    ->Unit(benchmark::kSecond)
    ->UseManualTime()
    ->Iterations(1);

// The same hour in the pocket (0), lit (1) and behind the dark screen (2). `missed`: kills that the
// realm knows of, and the journal doesn't.
void HuntingHour(benchmark::State& state) {
  constexpr double Hour = 3600;
  for (auto _ : state) {
    Night night(static_cast<Night::Phone>(state.range(0)));
    // A reference, so that later reads see the journal's current numbers. They are compared with
    // those at the start, as the hunt has been running since the constructor.
    const auto& hunt = night.Get<automation::SleepJournal>().HuntStats;
    const double start = night.Now(), began = InTheWorld::OwnSeconds();
    const int before = hunt.Kills, known = night.KillsOfTheRealm();
    while (night.Now() < start + Hour) {
      night.Pass();
      if (!night.Hunt().IsHunting()) night.Restock();
    }
    state.SetIterationTime(InTheWorld::OwnSeconds() - began);
    state.counters["kills"] = hunt.Kills - before;
    // If the realm's count rose by 120 and the journal's by 118, two are missed.
    state.counters["missed"] = night.KillsOfTheRealm() - known - (hunt.Kills - before);
  }
}
BENCHMARK(HuntingHour)->DenseRange(0, 2)->Unit(benchmark::kSecond)->UseManualTime()->Iterations(1);

}  // namespace
