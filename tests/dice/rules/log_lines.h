#pragma once

#include <memory>

#include "app/world/world_hud.h"
#include "dice/witness.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"

namespace dice {

// Whether he has been told something in this frame: what is heard is said at once. Copies know the
// same.
class LogLines {
 public:
  explicit LogLines(Witness& see) : see_(see), before_(std::make_shared<std::uint64_t>(0)) {
    see.EachFrame([*this] { *before_ = Added(); });
  }
  bool AreFresh() const { return Added() != *before_; }
  // Nothing is expected while bad luck may keep it from him.
  void Expect(const std::string& what) const {
    if (see_.IsQuiet() && !AreFresh()) see_.Fail(what + ", and no line says so");
  }

 private:
  std::uint64_t Added() const {
    const hud::GameHud* hud = see_.Client.Get<app::WorldHud>().Hud();
    return hud && hud->SystemLog ? hud->SystemLog->Lines().Added() : 0;
  }

  Witness& see_;
  std::shared_ptr<std::uint64_t> before_;
};

}  // namespace dice
