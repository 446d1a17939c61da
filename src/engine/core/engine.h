#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Clocks;
class MainQueue;
class Routines;
class Scene;

enum class ScreenKind {
  Window,     // a render target of our own where there is no display
  Offscreen,  // always such a target
  None,       // no graphics device at all: for tests of behaviour
};

struct EngineSettings {
  std::vector<std::string> arguments;  // of the launch, without the program's name
  std::string title = "Tornvale";
  int width = 1280, height = 720;
  ScreenKind screen = ScreenKind::Window;
};

// Owns every service of the layer and runs the frames in one fixed order. One at a time a process.
class Engine {
 public:
  explicit Engine(EngineSettings settings = {});
  ~Engine();

  // Before the first frame, in the order of adding.
  void AddLoadHook(std::string name, std::function<void(Engine&)> hook);
  int Run();         // until something quits; the exit status
  bool StepFrame();  // one frame, without waiting for the next; false once something has quit
  void BackgroundStep();
  void Quit(int status = 0);

  Scene& Objects();
  Clocks& Time();
  Routines& AllRoutines();
  MainQueue& OnMainThread();

 private:
  struct Services;
  std::unique_ptr<Services> services_;
};

}  // namespace engine
