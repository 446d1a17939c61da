#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

constexpr float FormRowHeight = 48;

// Rows with a label at the left and a control at the right. Each answers whether the player changed
// its value. Knows which drop-down is open and how long a "+" has been held, so every window that
// has such rows keeps one; `FramedWindow` does it for those made of the usual frame.
class Form {
 public:
  explicit Form(const SkinPainter& skin) : skin_(skin) {}

  // From where on a row's control stands, as a share of its width.
  float LabelShare = 0.42f;

  bool Check(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label, bool& on);
  bool Radio(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
             std::span<const std::string_view> choices, int& chosen);
  struct Range {
    int Least = 0, Greatest = 100, Step = 1;
  };
  // `shown` stands for the value where a number doesn't say it.
  bool Slider(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
              int& value, const Range& range, std::string_view shown = {});
  bool Stepper(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
               int& value, const Range& range);
  bool DropDown(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
                std::span<const std::string_view> choices, int& chosen);
  // Only its list, over whatever the caller has drawn there.
  bool List(engine::Gui& gui, engine::GuiId id, engine::Rect at,
            std::span<const std::string_view> choices, int& chosen) {
    return HearList(gui, id, at, at, choices, chosen);
  }
  bool TextLine(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
                std::string& text, std::size_t greatestLength = 0);

  // The list of an open drop-down, above everything else: last in the window, outside all clips.
  void DrawOpen(engine::Gui& gui);
  void Close() { open_ = {}; }
  // As a finger does, with that row first; for scripts.
  void Unfold(engine::GuiId id, int first = 0);
  bool IsOpen() const { return open_.Id != engine::GuiId(); }

 private:
  // Paints rule and label; answers the control's place.
  engine::Rect Begin(engine::Gui& gui, engine::Rect at, std::string_view label) const;
  int Step(engine::Gui& gui, engine::GuiId id, engine::Rect at, bool up, bool possible);
  bool HearList(engine::Gui& gui, engine::GuiId id, engine::Rect at, engine::Rect field,
                std::span<const std::string_view> choices, int& chosen);

  struct OpenList {
    engine::GuiId Id;
    std::vector<std::string> Choices;
    int Chosen = -1;
    int Picked = -1;
    engine::Rect Field;  // in screen pixels, at the last repaint
    engine::Vec2 Scrolled{0};
  };
  const SkinPainter& skin_;
  OpenList open_;
  int repeats_ = 0;  // of the button that is held
};

}  // namespace hud
