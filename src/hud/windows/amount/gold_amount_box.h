#pragma once

#include <cstdint>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// The head of the box that asks for gold: what happens to it, and how much there is.
struct GoldAmountBox {
  enum class Mode : std::uint8_t { Drop = 0, Deposit = 1, Take = 2, Offer = 3 };

  Mode Is = Mode::Drop;

  std::string_view Title(const SkinPainter& skin) const;
  void Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, std::int64_t limit) const;
};

}  // namespace hud
