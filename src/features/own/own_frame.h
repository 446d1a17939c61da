#pragma once

#include "hud/body/portrait.h"
#include "hud/panels/player/player_frame.h"
#include "world/player/surroundings.h"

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
  static constexpr bool RunsInBackground = false;

  struct Services {
    hud::HudKit& Kit;
    const OwnCharacterSource& Own;
    options::OptionsStore& Options;
    world::ModelStore& Models;
    render::SoundPlayer& Sounds;
  };
  explicit OwnFrame(const Services& services);

  void OnWorld(const world::Surroundings& around);
  void Tick(double now);
  void OnLeaveWorld();

  const hud::Portrait& Face() const { return portrait_; }

 private:
  void FillValues() const;

  Services services_;
  hud::Portrait portrait_;
  bool portraitSeen_ = false;  // since the last tick
  world::Surroundings around_;
  hud::PlayerFrame frame_;
};

}  // namespace features
