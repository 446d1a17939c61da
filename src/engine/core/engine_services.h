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
  double Seconds() const { return Settings.Clock ? Settings.Clock() : SinceStart.Seconds(); }
  bool DrawsWhenRead() const { return Settings.Screen == ScreenKind::WhenRead; }
  bool DrawsNow() const {
    return Display && !DrawsWhenRead() && !Display->IsBlind() && Display->IsSeen();
  }

  EngineSettings Settings;
  Stopwatch SinceStart;
  engine::Clocks Clocks;
  FramePacing Pacing;
  Random Dice;
  engine::MainQueue MainQueue;
  std::unique_ptr<engine::Display> Display;
  std::unique_ptr<ScriptedPhone> Phone;
  std::unique_ptr<engine::Preferences> Preferences;
  std::unique_ptr<engine::Sound> Sound;
  engine::Input Input;
  std::unique_ptr<TextEngine> Texts;
  std::unique_ptr<GuiSystem> Gui;
  std::vector<std::pair<std::string, std::function<void(Engine&)>>> LoadHooks;
  bool Loaded = false;

  // What the system has said and components are still to hear, between two frames.
  struct LifeCall {
    enum class Change { Paused, Focus } What;
    bool On;
  };
  std::vector<LifeCall> LifeCalls;
  struct Growing {
    std::function<std::int64_t()> SoFar;
    std::int64_t Before = 0, LastFrame = 0;
  };
  std::vector<Growing> GrowingCounters;
  std::vector<Subscription> Subscriptions;
  bool Quitting = false;
  bool ToldQuitting = false;
  int Status = 0;

  std::vector<Component*> Interfaces;        // of active objects, in this frame
  std::optional<std::uint32_t> OldestInput;  // in this frame, by the system's clock
  std::optional<double> InputDelay;          // until it had been handled
  int SyncCount = 0;                         // as the display has it
  bool Seen = true;                          // the window, as the phone layer has heard
  bool ScreenKeyboard = false;

  engine::Routines Routines;
  engine::Scene Scene;  // last: what its components use is still there when they go
};

}  // namespace engine
