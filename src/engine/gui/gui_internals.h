#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/gui/gui_draw_list.h"
#include "engine/gui/gui_layout.h"
#include "engine/gui/gui_records.h"
#include "engine/gui/gui_sheet.h"
#include "engine/gui/gui_state.h"
#include "engine/gui/gui_style.h"
#include "engine/gui/gui_system.h"
#include "engine/gui/text_editor.h"

namespace engine {

// A finger or mouse button that is down, as the interface sees it.
struct GuiFinger {
  int finger = 0, button = 0;
  std::uint64_t owner = 0;     // the control that it pressed
  std::uint64_t part = 0;      // the component that this belongs to
  std::uint64_t scroller = 0;  // what may take it over when it moves
  double since = 0;
  Vec2 pressedAt{0}, point{0};
};

// The same as the world sees it: earlier in the frame, when the interface has not heard it yet.
struct GuiTouch {
  int finger = 0, button = 0;
  bool down = false, captured = false;
  std::uint32_t claims = 0;
};

// What is known of a component from one frame to the next.
struct GuiPart {
  Handle<Component> component;
  std::int32_t frontDepth = 0;  // of what it drew last
  bool usesLayout = false, layoutOff = false;
};

// A scroll view that a finger moves, or that still coasts.
struct GuiMotion {
  std::uint64_t key = 0;
  Vec2 speed{0}, moved{0};
  bool held = false;
};

// A scroll view whose scope is open.
struct GuiOpenScroll {
  std::uint64_t barKey = 0;
  Rect bar, thumb;  // empty: everything is in view
  bool group = false;
};

// Shared by `GuiSystem`, which runs the calls, and `Gui`, which the calls talk to.
struct GuiInternals {
  explicit GuiInternals(TextEngine& textEngine) : texts(textEngine) {}

  TextEngine& texts;
  GuiSkin skin;
  GuiSystem::Clipboard clipboard;
  std::vector<GuiEvent> waiting;
  std::vector<GuiTouch> touches;

  // The call that is running.
  GuiEvent event;
  GuiState state;
  GuiPart* part = nullptr;
  bool repainting = false;
  Vec2 screen{0};
  double now = 0, frameTime = 0;
  std::int64_t passes = 0;

  std::vector<GuiPart> parts, oldParts;
  std::vector<std::uint32_t> order;  // parts from front to back
  GuiRecords last;                   // as the last repaint left them
  GuiRecords next;                   // of the running one; its clips serve every call
  GuiDrawList drawing;
  GuiSheet sheet;  // of its pictures
  GuiLayout layout;

  std::vector<GuiFinger> fingers;
  std::vector<GuiMotion> motions;
  std::vector<GuiOpenScroll> openScrolls;
  std::uint64_t hearer = 0;  // who hears this press or wheel
  std::uint64_t hovered = 0;
  Vec2 pointer{std::numeric_limits<float>::lowest()};  // of the mouse
  double pointerRests = 0;                             // since when

  std::uint64_t focus = 0, focusPart = 0;
  const GuiEvent* offered = nullptr;  // a key for the focused control alone
  bool keyTaken = false;
  TextEditor editor;         // of the focused text field
  bool editorFresh = false;  // the focus has just come
  std::string composition;
  float editorScroll = 0;  // how far the field's text is moved to show the caret
  double editedAt = 0;     // the caret blinks from here on
  std::string shownText;   // with mask and composition
  std::vector<TextLayout::Cluster> maskClusters;
  std::uint64_t keyboardKey = 0;  // the text field that had the focus last
  Rect keyboardField;
  int focusUnseen = 0;  // repaints without the focused control

  static std::uint64_t KeyOf(GuiId id, std::uint64_t component) {
    return (id.Value() ^ component * 0x9E3779B97F4A7C15u) | 1;
  }
  std::uint64_t KeyOf(GuiId id) const { return KeyOf(id.In(state.names), part->component.Id()); }
  // The move of the same finger that `later` goes on with; none when something else came between.
  GuiEvent* WaitingMove(const GuiEvent& later);
  void TakeFocus(std::uint64_t key);
  GuiFinger* FingerOf(const GuiEvent& of);
  const GuiFinger* HolderOf(std::uint64_t key) const;
  // Sets depth, sheet and material of what is drawn next.
  void Paint(const Handle<Texture>& texture, const Material* material = nullptr);
  void PaintBoxes();
  void PaintLetters(std::int32_t page);
  void Record(const Rect& at, std::uint64_t key, GuiRecord::Kind kind, int claimLayer = 0);
  // Whether the running event belongs to the control.
  bool Hears(std::uint64_t key, const Rect& at, GuiRecord::Kind kind);
  bool Holds(const Rect& at) const;  // the event's point, after clipping
};

}  // namespace engine
