#pragma once

#include <memory>

#include "hud/hud_callbacks.h"
#include "hud/hud_values.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/question_boxes.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout.h"
#include "hud/registry/part_field.h"

namespace hud {

struct HudWindows;
class HudWindow;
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

  // A window or a panel shows itself: by its feature's constructor, and for good. A kit without a
  // HUD, as tests have it, shows nothing.
  template <class Part>
  void Show(Part& part) {
    ShowPart(PartTypeOf<Part>(), &part, part);
  }
  // Other windows, asked for by their class, which needn't be known. All answer false for one that
  // nobody has made yet.
  template <class Window>
  bool HasWindow() const {
    return FindWindow(PartTypeOf<Window>()) != nullptr;
  }
  template <class Window>
  bool IsOpen() const {
    return IsOpen(FindWindow(PartTypeOf<Window>()));
  }
  template <class Window>
  bool Open() const {
    return Open(FindWindow(PartTypeOf<Window>()));
  }
  template <class Window>
  bool Close() const {  // false as well when it isn't open
    return Close(FindWindow(PartTypeOf<Window>()));
  }
  // Whether an open window has some of the own things: those stay in their places.
  bool WindowsHoldThings() const;

 protected:
  HudWindows* parts_ = nullptr;  // null: there is no HUD

 private:
  void ShowPart(PartType type, void* part, HudPart& base);
  HudWindow* FindWindow(PartType type) const;
  static bool IsOpen(const HudWindow* window);
  static bool Open(HudWindow* window);
  static bool Close(HudWindow* window);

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
