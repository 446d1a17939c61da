#pragma once

#include <cstdint>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// A number as it is typed. It never leaves its limits: more than the limit gives the limit.
struct TypedNumber {
  std::int64_t Value = 0, Least = 1, Limit = 0;
  bool Fresh = true;  // the first digit replaces what was offered

  void Type(int digit);
  void Erase();
  void Add(std::int64_t steps);
  void Set(std::int64_t value);
  bool IsAllowed() const { return Value >= Least && Value <= Limit; }
};

// Keys 1 to 9, "00", 0 and "⌫", and beside them "Max", "−", "+" and "OK"; those of a keyboard too.
class NumberKeypad {
 public:
  static constexpr engine::Vec2 Size{360, 210};

  explicit NumberKeypad(const SkinPainter& skin) : skin_(skin) {}

  // True once, on OK. `mayConfirm`: whatever else it depends on.
  bool Draw(engine::Gui& gui, engine::Vec2 corner, TypedNumber& number, bool mayConfirm = true);

 private:
  void Press(TypedNumber& number, int key) const;
  bool HearKeys(engine::Gui& gui, TypedNumber& number) const;

  const SkinPainter& skin_;
  double steppedAt_ = 0;  // while "−" or "+" is held
};

}  // namespace hud
