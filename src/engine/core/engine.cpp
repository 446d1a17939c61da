#include "engine/core/engine.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/core/main_queue.h"
#include "engine/core/routines.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"

namespace engine {

struct Engine::Services {
  explicit Services(Engine& engine) : routines(clocks), scene(engine) {}

  Stopwatch sinceStart;
  Clocks clocks;
  MainQueue mainQueue;
  std::vector<std::pair<std::string, std::function<void(Engine&)>>> loadHooks;
  bool loaded = false;
  bool quitting = false;
  int status = 0;
  Routines routines;
  Scene scene;  // last: what its components use is still there when they go
};

Engine::Engine(EngineSettings) {
  // Components reach the engine while the services go, so the pointer stays until then.
  services_ = std::make_unique<Services>(*this);
}

Engine::~Engine() {
  Quit();
  services_->scene.Tell([](Component& component) { component.OnQuitting(); });
}

Scene& Engine::Objects() {
  return services_->scene;
}
Clocks& Engine::Time() {
  return services_->clocks;
}
Routines& Engine::AllRoutines() {
  return services_->routines;
}
MainQueue& Engine::OnMainThread() {
  return services_->mainQueue;
}

void Engine::AddLoadHook(std::string name, std::function<void(Engine&)> hook) {
  services_->loadHooks.emplace_back(std::move(name), std::move(hook));
}

void Engine::Quit(int status) {
  if (!std::exchange(services_->quitting, true)) services_->status = status;
}

int Engine::Run() {
  while (StepFrame()) {
  }
  return services_->status;
}

bool Engine::StepFrame() {
  Services& all = *services_;
  if (!std::exchange(all.loaded, true))
    for (std::size_t i = 0; i < all.loadHooks.size(); ++i)
      Guarded([&] { all.loadHooks[i].second(*this); });
  if (all.quitting) return false;
  all.clocks.BeginFrame(all.sinceStart.Seconds());
  DeliverLog();
  all.mainQueue.Run();
  all.scene.BeginFrame();
  all.scene.FrameSteps();
  all.routines.RunDue();
  all.scene.LateSteps();
  all.routines.RunFrameEnd();
  all.scene.EndFrame();
  return !all.quitting;
}

void Engine::BackgroundStep() {
  Services& all = *services_;
  all.clocks.BackgroundStep(all.sinceStart.Seconds());
  DeliverLog();
  all.mainQueue.Run();
  all.scene.EndFrame();
}

}  // namespace engine
