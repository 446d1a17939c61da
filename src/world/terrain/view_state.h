#pragma once

#include "engine/core/geometry.h"

namespace world {

// What the view of the world tells other features, and they tell it. Owned by the app.
struct ViewState {
  static constexpr int Phases = 8;  // of the moon: 0 new, 4 full

  // A loading picture before the world. Behind one that rises it is drawn once it stands, so that
  // the driver has seen all of it before anybody does.
  enum class Curtain { Open, Rising, Closed };

  Curtain LoadingPicture = Curtain::Open;
  bool Away = false;         // another app is in front
  bool WorldHidden = false;  // nothing of it is drawn: it lies behind a full screen
  bool PowerSaveOn = false;  // the screen is dark, and the game goes on

  // Does anybody see the world? Whoever shows something asks here, and nowhere else: while nobody
  // does, only what moves goes on. Behind a loading picture somebody is about to.
  bool IsSeen() const { return !Away && !WorldHidden && !PowerSaveOn; }
  // Fights and the interface; music and wind go their own ways.
  bool IsHeard() const { return !Away && !PowerSaveOn; }
  bool Backdrop = false;  // the start screens' world: no lens flare
  int MoonPhase = 0;
  engine::Vec3 SunPosition{0};  // in the world
  bool SunShown = false;
  engine::Color Flash{0, 0, 0, 0};  // of lightning, over the whole picture; clear without one
};

}  // namespace world
