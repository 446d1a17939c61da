#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Clocks;
class Display;
class FramePacing;
class GuiSystem;
class Input;
class MainQueue;
class PhoneLayer;
class Preferences;
class Random;
class Routines;
class Scene;
class ScriptedPhone;
class Sound;
class TextEngine;

enum class ScreenKind {
  Window,     // a render target of our own where there is no display
  Offscreen,  // always such a target
  WhenRead,   // the same, but a frame is drawn only when somebody reads the screen: for tests
  Blind,      // as offscreen, but nothing is ever drawn or heard, and no driver is needed
  None,       // no graphics device at all: for tests of behaviour
};

struct EngineSettings {
  std::vector<std::string> Arguments;  // of the launch, without the program's name
  std::string Title = "Tornvale";
  int width = 1280, height = 720;
  ScreenKind Screen = ScreenKind::Window;
  std::filesystem::path Folder;  // for all that is kept; empty: where this user's things belong
  // Seconds since the start; none: as they pass. For tests, which needn't wait.
  std::function<double()> Clock;
  std::function<std::chrono::system_clock::time_point()> Date;  // none: the device's
  std::optional<std::uint64_t> Seed;  // of the dice; none: another each time
};

// Owns every service of the layer and runs the frames in one fixed order. One at a time a process;
// main thread only.
class Engine {
 public:
  explicit Engine(EngineSettings settings = {});
  ~Engine();

  // Runs once before the first frame, in the order of adding. Earlier, nothing may read a
  // preference.
  void AddLoadHook(std::string name, std::function<void(Engine&)> hook);
  // Frames at the pace that `Pacing` says, until something quits; the exit status. None run while
  // the phone has paused the app.
  int Run();
  bool StepFrame();  // one frame, without waiting for the next; false once something has quit
  // In place of a frame while the phone has paused the app: only its timer and events are served.
  bool StepPaused();
  // The clocks and the queued work only, for that timer.
  void BackgroundStep();
  void Quit(int status = 0);  // before the next frame

  const std::vector<std::string>& Launch() const;
  Scene& Objects();
  Clocks& Time();
  FramePacing& Pacing();
  Random& Dice();
  Routines& AllRoutines();
  MainQueue& OnMainThread();
  Preferences& Stored();
  PhoneLayer& Phone();
  ScriptedPhone& PhoneScript();  // the same, for whoever plays the phone's part
  Input& Inputs();
  Sound& Sounds();
  TextEngine& Texts();
  GuiSystem& Interface();
  bool HasScreen() const;
  Display& Screen();  // throws when there is none

 private:
  struct Services;
  void TakeSystemEvents();
  void TakeInput();
  void TellLife();
  void TellQuitting();
  void TakeDevice();
  void GiveDevice();
  void Draw();
  void DrawInterface();
  void GiveKeyboard();
  void Show();
  std::unique_ptr<Services> services_;
};

}  // namespace engine
