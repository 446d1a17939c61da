#pragma once

#include "hud/body/body_preview.h"

namespace hud {
class GameHud;
}

namespace features {

class OwnCharacterSource;
class PeopleInView;

// Whom the player exchanges things with, as a picture beside what that one lays out. Owned by the
// app; main thread only.
class PartnerBody {
 public:
  static constexpr bool RunsInBackground = false;

  PartnerBody(world::ModelStore& models, OwnCharacterSource& own, const PeopleInView& people);

  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { body_.Release(); }

 private:
  OwnCharacterSource& own_;
  const PeopleInView& people_;
  hud::BodyPreview body_;
};

}  // namespace features
