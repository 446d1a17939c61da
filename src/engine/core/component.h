#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/handle.h"
#include "engine/core/routine.h"

namespace engine {

class Camera;
class Engine;
class Gui;
class Object;
class Scene;
struct ComponentType;

// Behaviour of one `Object`, which owns it. The scene calls the functions below in the order of the
// frame; a class overrides those it needs, as public ones, and only those cost time. An exception
// that leaves any of them is logged, and everything else goes on. Main thread only.
//
// A class whose clones need its public fields has `void CopyFields(const ItsType& from)`; it runs
// before `OnCreated`.
class Component : public Mortal {
 public:
  // Lower runs first, equal ones in the order of adding. A class hides these with its own.
  static constexpr int FrameOrder = 0;
  static constexpr int LateOrder = 0;

  Component();
  virtual ~Component();

  Object& Owner() const { return *owner_; }
  Scene& OwnScene() const;
  Engine& OwnEngine() const;
  // While it is off, no steps and no render hooks run; routines go on.
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  // Whether steps and interface calls reach it now: started, enabled, active, not destroyed.
  bool HearsSteps() const { return stepped_; }
  // Its routines end, `OnDisabled` and `OnDestroyed` follow at the end of the frame.
  void Destroy();

  // Runs the first step at once, also while the object is inactive; later ones wait until it is
  // active. The routine ends with this component at the latest.
  RoutineHandle Start(Routine routine);
  // Keeps what a lambda has captured for as long as its routine lives.
  template <class Body>
    requires std::is_invocable_r_v<Routine, Body&>
  RoutineHandle Start(Body body) {
    return Start(Keeping(std::move(body)));
  }
  int LiveRoutines() const { return static_cast<int>(routines_.size()); }

  virtual void OnCreated() {}  // inside `Object::Add`; public fields are set right after
  virtual void OnEnabled() {}
  virtual void OnStart() {}  // before the first frame step
  virtual void OnFrame() {}
  virtual void OnLateStep() {}
  virtual void OnGui(Gui&) {}  // once for each interface event, and once to draw
  virtual void OnPaused(bool) {}
  virtual void OnFocus(bool) {}
  virtual void OnQuitting() {}  // `OnDestroyed` follows: closing twice must be harmless
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  // Only on the object that carries the camera.
  virtual void OnBeforeCull(Camera&) {}
  virtual void OnAfterRender(Camera&) {}
  // Only on an object with a renderer, before each camera that draws it.
  virtual void OnBeforeDrawn(Camera&) {}

 protected:
  // One more late step of its own order, for a class that has work at several moments.
  void AddLateStep(int order, std::function<void()> step);

 private:
  friend class Object;
  friend class Scene;
  friend class Routines;
  template <class Body>
  static Routine Keeping(Body body) {
    co_await body();
  }
  bool IsLive() const { return live_; }

  Object* owner_ = nullptr;
  const ComponentType* type_ = nullptr;
  std::vector<RoutineState*> routines_;
  bool live_ = true;      // not destroyed
  bool created_ = false;  // `OnCreated` has run
  bool enabled_ = true;   // as it was set
  bool running_ = false;  // told `OnEnabled`: enabled, on an active object
  bool started_ = false;  // told `OnStart`
  bool stepped_ = false;  // running and started: the one question before each step
};

}  // namespace engine
