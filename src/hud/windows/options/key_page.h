#pragma once

#include <optional>

#include "hud/keys/key_bindings.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// The keys of a keyboard, one for each action; a tapped row waits for its next key. Part of the
// `OptionsWindow`.
class KeyPage {
 public:
  explicit KeyPage(const SkinPainter& skin) : skin_(skin) {}

  bool Waits() const { return waiting_.has_value(); }
  void StopWaiting() { waiting_.reset(); }
  void Draw(engine::Gui& gui, engine::Rect at, KeyBindings& keys);

 private:
  void Hear(engine::Gui& gui, KeyBindings& keys);

  const SkinPainter& skin_;
  std::optional<int> waiting_;  // an action
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
