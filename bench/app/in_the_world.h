#pragma once

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fmt/format.h>
#include <functional>
#include <malloc.h>
#include <thread>
#include <vector>

#include "app/server_process.h"
#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "app/world/world_owner.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/gl.h"
#include "engine/log/log.h"
#include "engine/sound/sound.h"
#include "net/records/chat.h"
#include "net/session/game_session.h"
#include "realm/scenario.h"
#include "sample/files/game_files.h"
#include "world/player/player_controller.h"

inline const std::filesystem::path& SampleGame() {
  static const std::filesystem::path folder = [] {
    auto path = std::filesystem::temp_directory_path() / "tornvale-bench-game";
    sample::WriteSampleGame(path);
    return path;
  }();
  return folder;
}

// Of all threads.
inline double ProcessSeconds() {
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

inline double Middle(std::vector<double> values) {
  const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
  std::ranges::nth_element(values, middle);
  return *middle;
}

// The whole client in the town, and a practice server beside it. On the usual screen drawing hardly
// counts.
class InTheWorld {
 public:
  struct Size {
    int Crowd = realm::Scenario().Crowd;
    int Outside = 0;  // as many more where nobody looks
    int Width = 160, Height = 90;
    float Time = 0.5f;   // of the day: at night the lamps cost something
    bool Driver = true;  // false: an empty one in its place, from the app's start on
  };
  InTheWorld() : InTheWorld(Size()) {}
  explicit InTheWorld(const Size& size)
      : server_(size.Crowd, size.Outside, SampleGame()),
        Engine({.Arguments = {"-nostartcheck", "-pk2dir", SampleGame().string(), "-time",
                              fmt::format("{}", size.Time)},
                .width = size.Width,
                .height = size.Height,
                .Screen = engine::ScreenKind::Offscreen,
                .Folder = std::filesystem::temp_directory_path() / "tornvale-bench-world",
                .Clock = [this] { return Passed.Seconds() + Skipped; }}),
        App(Boot(size.Driver)) {
    engine::SetLogEcho(false);
  }

  ~InTheWorld() { engine::gl = Driver; }

  void Enter(const std::string& user, const std::string& character) {
    using enum net::SessionState;
    Session().ConnectGateway("127.0.0.1", server_.Port());
    Until([&] { return Session().State() == ReadyToLogin; }, "the login");
    Session().Login(user, user, 64);
    Until([&] { return Session().State() == CharacterSelection; }, "the characters");
    Session().JoinGame(character);
    Until([&] { return Entry().WorldOpen(); }, "the world");
  }
  void Say(const std::string& text) {
    Session().Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  void Until(const std::function<bool()>& come, const char* what = "") {
    const engine::Stopwatch all;
    while (!come()) {
      if (all.Seconds() > 120) throw std::runtime_error(fmt::format("{} never came", what));
      const double before = OwnSeconds();
      Engine.StepFrame();
      const double took = OwnSeconds() - before;
      LongestFrame = std::max(LongestFrame, took);
      std::this_thread::sleep_for(std::chrono::milliseconds(4));
    }
  }
  std::uint16_t Port() const { return server_.Port(); }
  // The main thread's work: others on a busy machine don't count.
  static double OwnSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  }
  double LongestFrame = 0;  // seconds, of all while something was awaited

  // What the heap has handed out since the screen was there. Without a driver, that is the
  // client's.
  double HeapMegabytes() {
    // Where no card plays the sound, its last seconds are kept for whoever wants to read them.
    const double heard = engine::Sound::KeptSeconds * Engine.Sounds().Rate() * 2 * sizeof(float);
    return (static_cast<double>(UsedBytes() - heapAtStart_) - heard) / 1e6;
  }

  net::GameSession& Session() { return App.Features.Get<app::SessionOwner>().Session(); }
  app::WorldEntry& Entry() { return App.Features.Get<app::WorldEntry>(); }
  engine::Vec2 Place() {
    const render::WorldViewer* view = App.Features.Get<app::WorldOwner>().Viewer();
    const world::PlayerController* player = Entry().Player();
    return view && player ? view->World()->GameCoordinates(player->Position) : engine::Vec2(0);
  }

 private:
  // Before the client, whose first frame follows its start at once.
  const ServerProcess server_;
  std::size_t heapAtStart_ = 0;

 public:
  static std::size_t UsedBytes() {
    const auto heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
  }

  engine::GlFunctions Driver;  // the real one
  const engine::Stopwatch Passed;
  double Skipped = 0;  // seconds for which nobody waited
  engine::Engine Engine;
  app::TornvaleApp& App;

 private:
  // The client does this in its first frame.
  app::TornvaleApp& Boot(bool driver) {
    heapAtStart_ = UsedBytes();
    Driver = engine::gl;
    if (!driver) engine::gl = engine::EmptyGlFunctions();
    const double before = OwnSeconds();
    app::TornvaleApp& app = app::TornvaleApp::Boot(Engine);
    LongestFrame = OwnSeconds() - before;
    return app;
  }
};
