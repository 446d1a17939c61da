#pragma once

#include <algorithm>
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "net/session/game_session.h"
#include "support/temporary_folder.h"
#include "support/until.h"

namespace tests {

// The whole app, started with launch switches in a folder of its own, whose frames the test makes.
class AppTester {
 public:
  explicit AppTester(std::vector<std::string> arguments = {}, app::TornvaleApp::Join join = {},
                     engine::ScreenKind screen = engine::ScreenKind::None)
      : arguments_(std::move(arguments)), join_(std::move(join)), screen_(screen) {}

  std::function<double()> Clock = [this] { return Now(); };
  // When set, time is made up: before each frame a part of a second passes, and this lets those of
  // the own thread answer.
  std::function<void()> Answers;
  decltype(net::GameSession::Dial) Dial;  // the way to them
  // The real one, but a frame that a busy machine makes late lasts no longer than this: no finger
  // rests meanwhile, and what shows for a second is still there. What a server does goes on.
  double LongestFrame = 0.1;
  // Time that has passed at once, since nobody had to wait; a server may follow it.
  using SharedSeconds = std::shared_ptr<std::atomic<double>>;
  SharedSeconds Skipped = std::make_shared<std::atomic<double>>(0);

  // Ends the app if it runs, and starts it on the same folder. `before` runs before anything else.
  void Start(const std::function<void(engine::Engine&)>& before = {}) {
    engine_.reset();
    now_ = 0;
    engine::ShownLog().LogLines.clear();
    engine_ = std::make_unique<engine::Engine>(engine::EngineSettings{
        .Arguments = arguments_, .Screen = screen_, .Folder = folder_.Path(), .Clock = Clock});
    if (before) before(*engine_);
    app::TornvaleApp::AddLoadHooks(*engine_, join_);
    engine_->StepFrame();
    Session().Dial = Dial;
  }
  void Frame() {
    if (Answers) Pass(std::min(FrameTime, LongestFrame));
    engine_->StepFrame();
  }
  void Pass(double seconds) {
    *Skipped = *Skipped + seconds;
    if (Answers) Answers();
  }

  engine::Engine& Engine() { return *engine_; }
  app::TornvaleApp& App() { return app::TornvaleApp::Boot(*engine_); }
  template <class Feature>
  Feature& Get() {
    return App().Features.Get<Feature>();
  }
  net::GameSession& Session() { return Get<app::SessionOwner>().Session(); }
  const std::filesystem::path& Folder() const { return folder_.Path(); }
  const std::deque<std::string>& Log() const { return engine::ShownLog().LogLines; }

  bool Until(const std::function<bool()>& come) {
    return tests::Until(
        come, [this] { Frame(); }, std::chrono::milliseconds(Answers ? 0 : 1));
  }
  // The phone shows another app for so long: no frame is drawn, only its timer and events go on.
  // What the server says comes in between.
  void Pocket(double seconds, double step = 0.1) {
    engine::ScriptedPhone& phone = engine_->PhoneScript();
    phone.Pause(true);
    for (double passed = 0; passed < seconds; passed += step) {
      engine_->StepPaused();
      if (Answers) {
        Pass(step);
        continue;
      }
      Session().GatherFor({});  // by the real clock
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      *Skipped = *Skipped + step;
    }
    phone.Pause(false);
  }
  bool Reach(net::SessionState state) {
    return Until([&] { return Session().State() == state; });
  }
  bool EnterWorld(std::uint16_t port, const std::string& user, const std::string& character) {
    Session().ConnectGateway("127.0.0.1", port);
    if (!Reach(net::SessionState::ReadyToLogin)) return false;
    Session().Login(user, user, 64);
    if (!Reach(net::SessionState::CharacterSelection)) return false;
    Session().JoinGame(character);
    return Reach(net::SessionState::InGame);
  }

 private:
  static constexpr double FrameTime = 1.0 / 30;
  double Now() {
    if (Answers) return *Skipped;
    const double since = real_.Seconds() - last_;
    last_ += since;
    return (now_ += std::min(since, LongestFrame)) + *Skipped;
  }

  engine::Stopwatch real_;
  double last_ = 0, now_ = 0;
  TemporaryFolder folder_;
  std::vector<std::string> arguments_;
  app::TornvaleApp::Join join_;
  engine::ScreenKind screen_;
  std::unique_ptr<engine::Engine> engine_;
};

}  // namespace tests
