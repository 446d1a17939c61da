#pragma once

#include <bitset>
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
#include "engine/input/keys.h"

namespace engine {

// A finger or mouse button that is down, as the interface sees it.
struct GuiFinger {
  int Finger = 0, Button = 0;
  std::uint64_t Owner = 0;     // the control that it pressed
  std::uint64_t Part = 0;      // the component that this belongs to
  std::uint64_t Scroller = 0;  // what may take it over when it moves
  double Since = 0;
  Vec2 PressedAt{0}, Point{0};
};

// The same as the world sees it: earlier in the frame, when the interface has not heard it yet.
struct GuiTouch {
  int Finger = 0, Button = 0;
  bool Down = false, Captured = false;
  std::uint32_t Claims = 0;
};

// What is known of a component from one frame to the next.
struct GuiPart {
  Handle<engine::Component> Component;
  std::int32_t FrontDepth = 0;  // of what it drew last
  bool UsesLayout = false, LayoutOff = false;
};

// A scroll view that a finger moves, or that still coasts.
struct GuiMotion {
  std::uint64_t Key = 0;
  Vec2 Speed{0}, Moved{0};
  bool Held = false;
};

// A scroll view whose scope is open.
struct GuiOpenScroll {
  std::uint64_t BarKey = 0;
  Rect Bar, Thumb;  // empty: everything is in view
  bool Group = false;
};

// Shared by `GuiSystem`, which runs the calls, and `Gui`, which the calls talk to.
struct GuiInternals {
  explicit GuiInternals(TextEngine& textEngine) : Texts(textEngine) {}

  TextEngine& Texts;
  GuiSkin Skin;
  GuiSystem::Clipboard Clipboard;
  std::vector<GuiEvent> Waiting;
  std::vector<GuiTouch> Touches;

  // The call that is running.
  GuiEvent Event;
  GuiState State;
  GuiId Whole;  // the outermost of `State.Names`, such as a window
  GuiPart* Part = nullptr;
  bool Repainting = false;
  Vec2 Screen{0};
  double Now = 0, FrameTime = 0;
  std::int64_t Passes = 0;

  std::vector<GuiPart> Parts, OldParts;
  std::vector<std::uint32_t> Order;  // parts from front to back
  GuiRecords Last;                   // as the last repaint left them
  GuiRecords Next;                   // of the running one; its clips serve every call
  GuiDrawList Drawing;
  GuiSheet Sheet;                          // of its pictures
  std::vector<GuiShown>* Shown = nullptr;  // takes all that is drawn; null: nobody asks
  GuiLayout Layout;

  std::vector<GuiFinger> Fingers;
  std::vector<GuiMotion> Motions;
  std::vector<GuiOpenScroll> OpenScrolls;
  std::uint64_t Hearer = 0;   // who hears this press or wheel
  std::uint64_t Pressed = 0;  // the same of the last press, whichever component it belongs to
  std::uint64_t Hovered = 0;
  Vec2 Pointer{std::numeric_limits<float>::lowest()};  // of the mouse
  double PointerRests = 0;                             // since when

  std::uint64_t Focus = 0, FocusPart = 0;
  GuiId FocusWhole;
  bool PressedLast = false;  // since the focused text field has heard anything
  double KeyAt = std::numeric_limits<double>::lowest(), KeyRest = 0;  // see `GuiKeys`
  const GuiEvent* Offered = nullptr;  // a key for the focused control alone
  bool KeyTaken = false;
  std::bitset<Key::Count> HeldKeys;
  TextEditor Editor;         // of the focused text field
  bool EditorFresh = false;  // the focus has just come
  std::string Composition;
  float EditorScroll = 0;  // how far the field's text is moved to show the caret
  double EditedAt = 0;     // the caret blinks from here on
  std::string ShownText;   // with mask and composition
  std::vector<TextLayout::Cluster> MaskClusters;
  std::uint64_t KeyboardKey = 0;  // the text field that had the focus last
  Rect KeyboardField;
  int FocusUnseen = 0;  // repaints without the focused control

  // Done twice it leads back to the id.
  static std::uint64_t KeyOf(std::uint64_t id, std::uint64_t component) {
    return (id ^ component * 0x9E3779B97F4A7C15u) | 1;
  }
  static std::uint64_t KeyOf(GuiId id, std::uint64_t component) {
    return KeyOf(id.Value(), component);
  }
  std::uint64_t KeyOf(GuiId id) const { return KeyOf(id.In(State.Names), Part->Component.Id()); }
  // The move of the same finger that `later` goes on with; none when something else came between.
  GuiEvent* WaitingMove(const GuiEvent& later);
  void TakeFocus(std::uint64_t key);
  GuiFinger* FingerOf(const GuiEvent& of);
  const GuiFinger* HolderOf(std::uint64_t key) const;
  // Sets depth, sheet and material of what is drawn next.
  void Paint(const Handle<Texture>& texture, const Material* material = nullptr);
  void PaintBoxes();
  void PaintLetters(std::int32_t page);
  void Tell(std::string_view what, const Rect& at, std::uint32_t above, std::uint32_t below) {
    if (!Shown) return;
    const Vec2 corner = State.Matrix.Apply({at.x, at.y});
    const Vec2 end = State.Matrix.Apply({at.Right(), at.Bottom()});
    Shown->push_back({std::string(what),
                      {corner.x, corner.y, end.x - corner.x, end.y - corner.y},
                      above,
                      below,
                      !State.Enabled,
                      Part ? Part->Component.Id() : 0});
  }
  void Record(const Rect& at, std::uint64_t key, GuiRecordKind kind, int claimLayer = 0);
  // Whether the running event belongs to the control.
  bool Hears(std::uint64_t key, const Rect& at, GuiRecordKind kind);
  bool Holds(const Rect& at) const;  // the event's point, after clipping
};

}  // namespace engine
