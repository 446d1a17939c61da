#pragma once

#include "engine/core/handle.h"
#include "hud/body/portrait.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}
namespace options {
class OptionsStore;
}
namespace render {
class SoundPlayer;
}

namespace features {

class OwnCharacterSource;

// Shows the own character in the corner: its values as the session has them, and its portrait in
// the clothes that it wears now. Owned by the app; main thread only.
class OwnFrame {
 public:
  struct Services {
    const OwnCharacterSource& Own;
    options::OptionsStore& Options;
    world::ModelStore& Models;
    render::SoundPlayer& Sounds;
  };
  explicit OwnFrame(const Services& services) : services_(services), portrait_(services.Models) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld();

  const hud::Portrait& Face() const { return portrait_; }

 private:
  void FillValues() const;

  Services services_;
  hud::Portrait portrait_;
  bool portraitSeen_ = false;  // since the last tick
  world::Surroundings around_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
