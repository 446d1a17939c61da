/*
 * Builds the services, hands them out, and runs the main loop over them. A frame takes in events,
 * time, input and queued work, then steps the scene and its routines, draws, and ends with
 * showing, sound and counting. Changes of pause and focus wait in a queue until `TellLife` passes
 * them to the components at set points. Quitting is only a flag, which the steps look at before
 * they go on.
 */
#include "engine/core/engine.h"

#include <algorithm>
#include <stdexcept>
#include <thread>

#include "engine/core/engine_services.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_world.h"
#include "engine/log/log.h"

namespace engine {

Engine::Engine(EngineSettings settings) {
  const bool complete = settings.Screen != ScreenKind::None;
  services_ = std::make_unique<Services>(*this, std::move(settings));
  if (!complete) return;
  Phone();
  Interface();
  constexpr int OwnLayerOfEffects = 31;  // shown by viewers of their own
  Camera& camera = Objects().Create("Main Camera").Add<Camera>();
  camera.IsMain = true;
  // Clears bit 31 and leaves bits 0 to 30 set, which is 0x7FFFFFFF.
  camera.Layers = ~(1u << OwnLayerOfEffects);
}

Engine::~Engine() {
  // The services are still alive here, so `OnQuitting` can use them; they go after this body.
  TellQuitting();
}

const std::vector<std::string>& Engine::Launch() const {
  return services_->Settings.Arguments;
}
Scene& Engine::Objects() {
  return services_->Scene;
}
Clocks& Engine::Time() {
  return services_->Clocks;
}
FramePacing& Engine::Pacing() {
  return services_->Pacing;
}
Random& Engine::Dice() {
  return services_->Dice;
}
Routines& Engine::AllRoutines() {
  return services_->Routines;
}
MainQueue& Engine::OnMainThread() {
  return services_->MainQueue;
}
Input& Engine::Inputs() {
  return services_->Input;
}
PhoneLayer& Engine::Phone() {
  return PhoneScript();
}
bool Engine::HasScreen() const {
  return services_->Display != nullptr;
}

Display& Engine::Screen() {
  if (!services_->Display) throw std::logic_error("this engine has no screen");
  return *services_->Display;
}

Preferences& Engine::Stored() {
  auto& stored = services_->Preferences;
  if (!stored) stored = std::make_unique<Preferences>(Phone().Folders().Persistent / "preferences");
  return *stored;
}

Sound& Engine::Sounds() {
  Services& all = *services_;
  // `Window` sets both flags and `Blind` neither; `Offscreen`, `WhenRead` and `None` mix without a
  // device.
  if (!all.Sound)
    all.Sound =
        std::make_unique<Sound>(SoundSettings{.Device = all.Settings.Screen == ScreenKind::Window,
                                              .Mixes = all.Settings.Screen != ScreenKind::Blind});
  return *all.Sound;
}

TextEngine& Engine::Texts() {
  if (!services_->Texts) services_->Texts = std::make_unique<TextEngine>();
  return *services_->Texts;
}

void Engine::AddLoadHook(std::string name, std::function<void(Engine&)> hook) {
  services_->LoadHooks.emplace_back(std::move(name), std::move(hook));
}

void Engine::Quit(int status) {
  // The first call decides the status: after `Quit(1)`, a later `Quit()` still exits with 1.
  if (!std::exchange(services_->Quitting, true)) services_->Status = status;
}

int Engine::Run() {
  constexpr double LongestRest = 0.5;  // seconds
  const auto& display = services_->Display;
  for (;;) {
    if (Phone().IsPaused()) {
      if (!StepPaused()) break;
      const double rest = PhoneScript().Rest(LongestRest);
      if (display && display->HasWindow())
        display->WaitForEvent(rest);
      else
        std::this_thread::sleep_for(std::chrono::duration<double>(rest));
      continue;
    }
    if (!StepFrame()) break;
    // While capturing, frames follow each other without a pause.
    if (Time().CaptureRate() > 0) continue;
    const bool syncs = display && display->HasWindow();
    const double pause = Pacing().Pause(services_->Seconds(), syncs);
    std::this_thread::sleep_for(std::chrono::duration<double>(pause));
  }
  // Needed when the app quits while paused, since `StepPaused` tells nobody; after `StepFrame` has
  // told them, it does nothing.
  TellQuitting();
  return services_->Status;
}

bool Engine::StepPaused() {
  TakeDevice();
  TakeSystemEvents();
  TellLife();
  return !services_->Quitting;
}

bool Engine::StepFrame() {
  Services& all = *services_;
  // Only in the first frame, before events are taken and the clocks move.
  if (!std::exchange(all.Loaded, true))
    for (std::size_t i = 0; i < all.LoadHooks.size(); ++i)
      Guarded([&] { all.LoadHooks[i].second(*this); });

  TakeSystemEvents();
  // Who comes back has the end of his absence to live through, before the clocks go on.
  const auto returns = [](const Services::LifeCall& call) {
    return call.What == Services::LifeCall::Change::Paused && !call.On;
  };
  // With "paused, resumed" in the queue, the second entry matches and both are told now, in order.
  // With only "paused", the telling waits until the queued work has run.
  if (std::ranges::any_of(all.LifeCalls, returns)) TellLife();
  if (!all.Quitting) {
    GiveDevice();
    all.Clocks.BeginFrame(all.Seconds());
    TakeInput();
    DeliverLog();
    all.MainQueue.Run();
    TellLife();
  }
  // The last look at the flag in a frame: events, queued work and life handlers can stop it here,
  // while a `Quit` from a later step lets the frame finish.
  if (all.Quitting) {
    TellQuitting();
    return false;
  }
  if (all.DrawsWhenRead()) renderWorld.EndFrame();  // until now somebody could ask for the last one
  all.Scene.BeginFrame();
  all.Scene.FrameSteps();
  all.Routines.RunDue();
  all.Scene.LateSteps();
  Draw();
  all.Routines.RunFrameEnd();
  all.Scene.EndFrame();
  Show();
  if (all.Sound) all.Sound->Advance(all.Clocks.RealFrameTime());
  all.CountFrame();
  return true;
}

void Engine::BackgroundStep() {
  Services& all = *services_;
  all.Clocks.BackgroundStep(all.Seconds());
  DeliverLog();
  all.MainQueue.Run();
  // No frame steps run here, but what the queued work has destroyed must still be buried.
  all.Scene.EndFrame();
  if (all.Sound) all.Sound->Advance(all.Clocks.RealFrameTime());
}

void Engine::TellLife() {
  // The queue is emptied before anybody is told, so a change caused by a handler waits for the
  // next call instead of growing the list under the loop.
  for (const auto& call : std::exchange(services_->LifeCalls, {}))
    services_->Scene.Tell([&](Component& component) {
      using Change = Services::LifeCall::Change;
      call.What == Change::Paused ? component.OnPaused(call.On) : component.OnFocus(call.On);
    });
}

void Engine::TellQuitting() {
  // The flag goes up before the telling, so a handler that leads back here doesn't start a second
  // round.
  if (std::exchange(services_->ToldQuitting, true)) return;
  services_->Scene.Tell([](Component& component) { component.OnQuitting(); });
}

}  // namespace engine
