#pragma once

#include "hud/windows/ask/ask_box.h"

namespace hud {

// Asks whoever has been hunted for very long whether he is still there.
class LoopAskPrompt final : public AskBox {
 public:
  explicit LoopAskPrompt(HudKit& kit) : AskBox("LoopAsk", kit) {}

  void Sample(std::string_view) override {
    Ask(std::string(skin_.Text("LOOP_ASK")), [](bool) {});
  }
};

}  // namespace hud
