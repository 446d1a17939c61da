#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/event.h"
#include "engine/core/frame_pacing.h"
#include "engine/core/main_queue.h"
#include "engine/core/random.h"
#include "engine/core/routines.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "engine/sound/sound.h"
#include "engine/text/text_engine.h"

namespace engine {

// What an `Engine` owns, in the order in which it comes to life; it goes in the opposite one. Parts
// in pointers are made when somebody first asks for them, the others at the start.
struct Engine::Services {
  Services(Engine& engine, EngineSettings chosen);
  ~Services();
  void CountEverything();
  void CountFrame();

  EngineSettings settings;
  Stopwatch sinceStart;
  Clocks clocks;
  FramePacing pacing;
  Random dice;
  MainQueue mainQueue;
  std::unique_ptr<Display> display;
  std::unique_ptr<ScriptedPhone> phone;
  std::unique_ptr<Preferences> preferences;
  std::unique_ptr<Sound> sound;
  Input input;
  std::unique_ptr<TextEngine> texts;
  std::unique_ptr<GuiSystem> gui;
  std::vector<std::pair<std::string, std::function<void(Engine&)>>> loadHooks;
  bool loaded = false;

  // What the system has said and components are still to hear, between two frames.
  struct LifeCall {
    enum class Kind { Paused, Focus } kind;
    bool on;
  };
  std::vector<LifeCall> lifeCalls;
  struct Growing {
    std::function<std::int64_t()> soFar;
    std::int64_t before = 0, lastFrame = 0;
  };
  std::vector<Growing> growing;
  std::vector<Subscription> subscriptions;
  bool quitting = false;
  bool toldQuitting = false;
  int status = 0;

  std::optional<std::uint32_t> oldestInput;  // in this frame, by the system's clock
  std::optional<double> inputDelay;          // until it had been handled
  int syncCount = 0;                         // as the display has it
  bool screenKeyboard = false;

  Routines routines;
  Scene scene;  // last: what its components use is still there when they go
};

}  // namespace engine
