#pragma once

#include "engine/core/handle.h"
#include "engine/core/routine.h"

namespace engine {

class Camera;
class Engine;
class Gui;
class Object;
class Scene;

// Behaviour of one `Object`, which owns it. The scene calls the functions below in the order of the
// frame; a class overrides those it needs, and only those cost time. An exception that leaves any
// of them is logged, and everything else goes on. Main thread only.
class Component : public Mortal {
 public:
  virtual ~Component() = default;

  Object& Owner() const { return *owner_; }
  Scene& OwnScene() const;
  Engine& OwnEngine() const;
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  // Its routines end, `OnDisabled` and `OnDestroyed` follow at the end of the frame.
  void Destroy();
  // Runs the first step at once. The routine ends with this component at the latest.
  RoutineHandle Start(Routine routine);
  int LiveRoutines() const;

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

 private:
  friend class Object;
  friend class Scene;
  Object* owner_ = nullptr;
  bool enabled_ = true;
};

}  // namespace engine
