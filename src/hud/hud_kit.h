#pragma once

#include <memory>

#include "hud/hud_callbacks.h"
#include "hud/hud_values.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/question_boxes.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout.h"

namespace hud {

class QuickSlotBar;
class StoreAmountBox;
class TooltipWindow;

// What all windows and panels share, and may refer to for as long as they live: pictures and words,
// the thing under the finger, tips, questions, numbers, the places on the screen, and what the
// features answer. The `GameHud` is the one that the app has; main thread only.
class HudKit : public HudValues, public HudCallbacks {
 public:
  explicit HudKit(gamedata::GameDataContext& data);
  ~HudKit();

  const SkinPainter& Skin() const { return skin_; }

 private:
  SkinPainter skin_;

 public:
  HudLayout Layout;
  ItemDragState Drag;              // shared by whatever has slots
  QuestionBoxes Questions{skin_};  // over all windows
  const std::unique_ptr<StoreAmountBox> StoreBox;
  const std::unique_ptr<TooltipWindow> Tooltip;
  const std::unique_ptr<QuickSlotBar> Quick;
};

}  // namespace hud
