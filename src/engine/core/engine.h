#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Arguments;
class Clocks;
class Display;
class FramePacing;
class GuiSystem;
class Input;
class MainQueue;
class PhoneLayer;
class Preferences;
class Routines;
class Scene;
class Sound;
class TextEngine;

struct EngineSettings {
  std::vector<std::string> arguments;
  std::string title = "Tornvale";
  int width = 1280, height = 720;
  bool display = true;  // without one the screen is a render target of our own
};

// Owns every service of the layer and runs the frames in one fixed order. One at a time a process.
class Engine {
 public:
  explicit Engine(EngineSettings settings);
  ~Engine();

  // Before the first frame, in the order of adding.
  void AddLoadHook(std::string name, std::function<void(Engine&)> hook);
  int Run();         // until something quits; the exit status
  bool StepFrame();  // one frame; false once something has quit
  void BackgroundStep();
  void Quit(int status = 0);

  Scene& Objects();
  Clocks& Time();
  FramePacing& Pacing();
  Routines& AllRoutines();
  MainQueue& OnMainThread();
  Display& Screen();
  GuiSystem& Interface();
  TextEngine& Texts();
  Input& Inputs();
  Sound& Sounds();
  PhoneLayer& Phone();
  Preferences& Stored();
  const Arguments& Launch();

 private:
  struct Services;
  std::unique_ptr<Services> services_;
};

}  // namespace engine
