#pragma once

#include <cstdint>
#include <string>

#include "automation/hunt/hunt_rules.h"
#include "engine/gui/gui.h"

namespace automation {

class HuntRights;

// Why what a page sets doesn't work now. Its settings stay as they are. Windows own one.
class HuntLock {
 public:
  explicit HuntLock(const HuntRights& rights) : rights_(rights) {}

  // In each pass. True: nobody may change anything there.
  bool Ask(HuntFeature kind);
  void Forget() { kind_ = {}; }  // the language has changed
  bool Says() const { return !text_.empty(); }
  void Draw(engine::Gui& gui, engine::Rect at) const;  // a lock and the reason

 private:
  const HuntRights& rights_;
  HuntFeature kind_{};
  AutoHuntBlock block_ = AutoHuntBlock::None;
  std::string text_;
};

}  // namespace automation
