/*
 * Drives a client through its start, login, character choice, entry and first windows, and reports
 * the longest frame instead of the time the way takes. Walk calls the legs in the one order that
 * works, as each relies on the screen the one before has waited for. Every wait goes through
 * Until, which books the longest frame under the name of its leg and then starts afresh. The two
 * benchmarks differ only in the driver flag they hand to the client.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <filesystem>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/object.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "login/characters/character_flow.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/scene/login_scene.h"
#include "login/server_address.h"
#include "login/start_screens.h"
#include "sample/files/skins/built_in.h"
#include "world/entities/entity_manager.h"

namespace {

// From the first frame over the login, the characters and the loading screen into a town with 300
// people, up to the first opening of some windows. The counters say how much the main thread worked
// in the longest frame of each leg, in milliseconds.
class WayToTown {
 public:
  WayToTown(benchmark::State& state, bool driver)
      : state_(state), client_({.Crowd = 300, .Width = 1280, .Height = 720, .Driver = driver}) {
    Get<gamedata::GameDataContext>().Textures().DecodeAside(true);  // as in a window
    const auto art = client_.Engine.Phone().Folders().AppData / "art";
    if (!std::filesystem::exists(art)) sample::WriteBuiltInPictures(art);
  }

  double Walk() {
    Begin();
    LogIn();
    ChooseCharacter();
    EnterTown();
    OpenWindows();
    return longest_;
  }

 private:
  template <class Feature>
  Feature& Get() {
    return client_.App.Features.Get<Feature>();
  }
  login::LoginScene* Scene() { return Get<login::LoginBackdrop>().Scene(); }
  login::StartScreen Shown() { return client_.App.Owner().Find<login::StartScreens>()->Shown(); }
  void Until(const char* leg, const std::function<bool()>& come) {
    client_.Until(come, leg);
    // A new counter starts at 0. Legs that wait more than once share a name and keep the greater
    // value: 12 ms and then 9 ms leave 12. The counters are sorted by name, so the leading digits
    // keep the legs in order.
    double& longest = state_.counters[leg].value;
    longest = std::max(longest, client_.LongestFrame * 1000);
    // Stays in seconds, unlike the counters, because SetIterationTime takes seconds.
    longest_ = std::max(longest_, client_.LongestFrame);
    // Without this a slow frame would count again in every later leg.
    client_.LongestFrame = 0;
  }
  // Keeps frames running after a condition is met, so that work which trails behind it still falls
  // into the same leg.
  void Rest(const char* leg, double seconds) {
    const double end = client_.Engine.Time().RealTime() + seconds;
    Until(leg, [&] { return client_.Engine.Time().RealTime() > end; });
  }

  void Begin() {
    auto& address = Get<login::ServerAddress>();
    address.ServerHost = "127.0.0.1";
    // The port is known only at run time, and must be set before LogIn starts the connection.
    address.ServerPort = std::to_string(client_.Port());
    Until("1 loading", [&] { return Shown() == login::StartScreen::Login; });
    // There may be no scene yet, so the pointer is tested before the form and the building are
    // asked about.
    Until("2 login", [&] { return Scene() && Scene()->FormShown() && !Scene()->IsBuilding(); });
    Rest("2 login", 2);
  }
  void LogIn() {
    Get<login::LoginFlow>().StartLogin("anna", "anna");
    Until("3 characters", [&] {
      return Shown() == login::StartScreen::Characters && !Scene()->Characters().empty();
    });
    Rest("3 characters", 2);
  }
  void ChooseCharacter() {
    auto& characters = Get<login::CharacterFlow>();
    // The tap's time is in milliseconds, while the engine's clock counts seconds.
    characters.TapCharacter(0, client_.Engine.Time().RealTime() * 1000);
    Rest("4 chosen", 2);
    characters.StartSelectedCharacter();
  }
  void EnterTown() {
    Until("5 entry", [&] { return client_.Entry().WorldOpen(); });
    // The world can be open while a start screen still covers it; the leg ends when neither is in
    // the way.
    Until("5 entry", [&] { return Shown() == login::StartScreen::None; });
    Rest("6 town", 8);
    int people = 0;
    // Counts only those whose body has come, which shows how full the town was during the
    // measurement.
    client_.App.Features.Get<app::SessionOwner>().Registry()->Entities.Each(
        [&](const world::EntityRecord& entity) { people += entity.Body != nullptr; });
    state_.counters["people"] = people;
  }
  void OpenWindows() {
    hud::GameHud& hud = *Get<app::WorldHud>().Hud();
    for (const char* name : {"Inventory", "Character", "Skills", "Quest", "WorldMap", "Menu"}) {
      // An unknown name must stop the run, or the leg would measure a second in which nothing
      // opened.
      if (!hud.OpenWindowByName(name)) throw std::runtime_error(fmt::format("no {}", name));
      Rest("7 windows", 1);
    }
  }

  benchmark::State& state_;
  InTheWorld client_;
  double longest_ = 0;
};

void WayToTownWithoutDriver(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(WayToTown(state, false).Walk());
}
void WayToTownWithSoftwareDriver(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(WayToTown(state, true).Walk());
}
BENCHMARK(WayToTownWithoutDriver)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);
BENCHMARK(WayToTownWithSoftwareDriver)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

}  // namespace
