#pragma once

#include "hud/windows/ask/ask_box.h"

namespace hud {

// Somebody else calls the own character back to life.
class ResurrectBox final : public AskBox {
 public:
  explicit ResurrectBox(HudKit& kit) : AskBox("Resurrect", kit) {}

  void Sample(std::string_view) override;

 protected:
  std::string_view Title() const override;
};

}  // namespace hud
