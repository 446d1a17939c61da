#include "engine/core/engine.h"

#include <stdexcept>
#include <thread>

#include "engine/core/engine_services.h"
#include "engine/graphics/camera.h"
#include "engine/log/log.h"

namespace engine {

Engine::Engine(EngineSettings settings) {
  const bool complete = settings.screen != ScreenKind::None;
  services_ = std::make_unique<Services>(*this, std::move(settings));
  if (!complete) return;
  Phone();
  Interface();
  constexpr int OwnLayerOfEffects = 31;  // shown by viewers of their own
  Camera& camera = Objects().Create("Main Camera").Add<Camera>();
  camera.IsMain = true;
  camera.Layers = ~(1u << OwnLayerOfEffects);
}

Engine::~Engine() {
  TellQuitting();
}

const std::vector<std::string>& Engine::Launch() const {
  return services_->settings.arguments;
}
Scene& Engine::Objects() {
  return services_->scene;
}
Clocks& Engine::Time() {
  return services_->clocks;
}
FramePacing& Engine::Pacing() {
  return services_->pacing;
}
Random& Engine::Dice() {
  return services_->dice;
}
Routines& Engine::AllRoutines() {
  return services_->routines;
}
MainQueue& Engine::OnMainThread() {
  return services_->mainQueue;
}
Input& Engine::Inputs() {
  return services_->input;
}
PhoneLayer& Engine::Phone() {
  return PhoneScript();
}
bool Engine::HasScreen() const {
  return services_->display != nullptr;
}

Display& Engine::Screen() {
  if (!services_->display) throw std::logic_error("this engine has no screen");
  return *services_->display;
}

Preferences& Engine::Stored() {
  auto& stored = services_->preferences;
  if (!stored) stored = std::make_unique<Preferences>(Phone().Folders().persistent / "preferences");
  return *stored;
}

Sound& Engine::Sounds() {
  Services& all = *services_;
  if (!all.sound)
    all.sound =
        std::make_unique<Sound>(SoundSettings{.device = all.settings.screen == ScreenKind::Window});
  return *all.sound;
}

TextEngine& Engine::Texts() {
  if (!services_->texts) services_->texts = std::make_unique<TextEngine>();
  return *services_->texts;
}

void Engine::AddLoadHook(std::string name, std::function<void(Engine&)> hook) {
  services_->loadHooks.emplace_back(std::move(name), std::move(hook));
}

void Engine::Quit(int status) {
  if (!std::exchange(services_->quitting, true)) services_->status = status;
}

int Engine::Run() {
  constexpr auto PausedStep = std::chrono::milliseconds(20);  // as fine as the phone's timer needs
  const auto& display = services_->display;
  for (;;) {
    if (Phone().IsPaused()) {
      TakeSystemEvents();
      TellLife();
      if (services_->quitting) break;
      std::this_thread::sleep_for(PausedStep);
      continue;
    }
    if (!StepFrame()) break;
    if (Time().CaptureRate() > 0) continue;
    const bool syncs = display && display->HasWindow();
    const double pause = Pacing().Pause(services_->sinceStart.Seconds(), syncs);
    std::this_thread::sleep_for(std::chrono::duration<double>(pause));
  }
  TellQuitting();
  return services_->status;
}

bool Engine::StepFrame() {
  Services& all = *services_;
  if (!std::exchange(all.loaded, true))
    for (std::size_t i = 0; i < all.loadHooks.size(); ++i)
      Guarded([&] { all.loadHooks[i].second(*this); });

  TakeSystemEvents();
  if (!all.quitting) {
    all.clocks.BeginFrame(all.sinceStart.Seconds());
    TakeInput();
    DeliverLog();
    all.mainQueue.Run();
    TellLife();
  }
  if (all.quitting) {
    TellQuitting();
    return false;
  }
  all.scene.BeginFrame();
  all.scene.FrameSteps();
  all.routines.RunDue();
  all.scene.LateSteps();
  Draw();
  all.routines.RunFrameEnd();
  all.scene.EndFrame();
  Show();
  if (all.sound) all.sound->Advance(all.clocks.RealFrameTime());
  all.CountFrame();
  return true;
}

void Engine::BackgroundStep() {
  Services& all = *services_;
  all.clocks.BackgroundStep(all.sinceStart.Seconds());
  DeliverLog();
  all.mainQueue.Run();
  all.scene.EndFrame();
  if (all.sound) all.sound->Advance(all.clocks.RealFrameTime());
}

void Engine::TellLife() {
  for (const auto& call : std::exchange(services_->lifeCalls, {}))
    services_->scene.Tell([&](Component& component) {
      using Kind = Services::LifeCall::Kind;
      call.kind == Kind::Paused ? component.OnPaused(call.on) : component.OnFocus(call.on);
    });
}

void Engine::TellQuitting() {
  if (std::exchange(services_->toldQuitting, true)) return;
  services_->scene.Tell([](Component& component) { component.OnQuitting(); });
}

}  // namespace engine
