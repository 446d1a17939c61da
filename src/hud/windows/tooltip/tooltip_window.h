#pragma once

#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "hud/kit/info_lines.h"
#include "hud/kit/skin_painter.h"
#include "hud/registry/hud_window.h"

namespace hud {

// What a thing is, beside its slot. Opened by a finger it stays until the next press outside and
// offers what one can do with the thing; under a resting mouse it shows as long as that rests. Part
// of the `GameHud`, shared by all windows.
class TooltipWindow final : public HudWindow {
 public:
  struct Button {
    std::string Text;
    std::function<void()> Act;
    bool Main = false;
  };

  explicit TooltipWindow(HudKit& kit) : HudWindow("Tooltip", kit) {}

  engine::Callback<bool()> Hidden{*this, "Hidden"};  // while something in front asks for a number

  // The window, in screen pixels, that the next slot lies in: it stays free where there is room.
  void KeepOff(engine::Rect window) { window_ = window; }
  // `slot` in the current units of `gui`.
  void Show(const engine::Gui& gui, engine::Rect slot, std::vector<InfoLine> lines,
            std::vector<Button> buttons);
  // In each repaint while the mouse rests there. True: the lines are wanted, as they are now.
  bool Rests(const engine::Gui& gui, engine::Rect slot);
  void Fill(std::vector<InfoLine> lines);
  const std::vector<InfoLine>& Lines() const { return lines_; }
  const std::vector<Button>& Buttons() const { return buttons_; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Close() override;
  void Sample(std::string_view text) override;

 private:
  void WatchMouse(const engine::Gui& gui);
  engine::Rect PlaceFor(engine::Vec2 size, const HudScreen& screen) const;
  void DrawButtons(engine::Gui& gui, engine::Rect at);

  std::vector<InfoLine> lines_;
  std::vector<Button> buttons_;
  engine::Rect slot_;  // in screen pixels
  engine::Rect window_, beside_;
  bool underMouse_ = false;  // else a finger has opened it
  // Where the mouse has stood since it last pressed, or since the interface showed. What has come
  // under it meanwhile doesn't explain itself.
  std::optional<engine::Vec2> still_;
  double drawnAt_ = std::numeric_limits<double>::lowest();  // in real seconds
  bool rested_ = false;                                     // since the last repaint
  bool fresh_ = false;                                      // opened since then
};

}  // namespace hud
