#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/gui/gui_event.h"
#include "engine/gui/gui_id.h"
#include "engine/gui/gui_state.h"
#include "engine/gui/gui_style.h"
#include "engine/text/text_layout.h"

namespace engine {

struct GuiInternals;
class Material;

// How a picture is laid into its rectangle.
struct PictureLook {
  Rect Uv{0, 0, 1, 1};  // from the lower left corner; outside 0 to 1 a repeating texture tiles
  engine::Color Color{1, 1, 1, 1};
  bool KeepAspect = false;
  Edges Border;           // nine-slice: these pixels of the picture are not stretched
  float BorderScale = 1;  // units for each of them
  const engine::Material* Material = nullptr;
};

struct BoxLook {
  Color Fill{0, 0, 0, 0};
  Color FillBelow{0, 0, 0, 0};  // with `gradient`: the colour at the lower edge
  bool Gradient = false;
  Color Line{0, 0, 0, 0};  // inside the edge
  float LineWidth = 0;
  float Radius = 0;  // at most half the height counts
};

struct FieldLook {
  std::size_t GreatestLength = 0;  // letters; 0: unlimited
  bool Lines = false;              // several, wrapped
  char32_t Mask = 0;               // shown for every letter of a password
  std::string_view Placeholder;
  const GuiStyle* Style = nullptr;
};

// The interface, as one pass of calls. A component's `OnGui` runs once for each event: controls
// test it, drawing happens at `Repaint` only. All points are in the current matrix, which starts as
// screen pixels from the upper left corner, y down.
//
// Only what the last repaint left on top under a finger hears it, whichever component and line of
// code that comes from, and the finger that pressed a control stays with it until release.
class Gui {
 public:
  explicit Gui(GuiInternals& internals) : in_(internals) {}
  // The one whose `OnGui` is running; none: there is no event.
  static Gui* Current();

  const GuiEvent& Event() const;
  bool Repainting() const { return Event().Kind == GuiEventKind::Repaint; }
  Vec2 Pointer() const;  // of this event, in the current matrix
  Vec2 ScreenSize() const;
  double RealTime() const;
  // Ends the event for all later code. Does nothing on layout and repaint.
  void Use();

  // What a scope changes holds until it goes, also when an exception takes it. They end in reverse
  // order, as locals do.
  class [[nodiscard]] Scope {
   public:
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
    ~Scope();

   private:
    friend class Gui;
    enum class Kind : std::uint8_t { Matrix, Color, Depth, Clip, Enabled, Names, Group, Scroll };
    Scope(GuiInternals& in, Kind kind, const GuiState& before)
        : in_(in), before_(before), kind_(kind) {}
    GuiInternals& in_;
    GuiState before_;
    Kind kind_;
  };
  Scope Move(Vec2 by);
  Scope Scale(float factor, Vec2 about = {0, 0}) { return Scale(Vec2(factor), about); }
  Scope Scale(Vec2 factors, Vec2 about = {0, 0});
  Scope Turn(float degrees, Vec2 about);  // clockwise
  Scope Pixels();                         // back to screen pixels
  Scope Tint(Color color);                // multiplies everything drawn
  Scope Opacity(float alpha);
  Scope Depth(int depth);  // lower is in front and hears first; 0 at the start of each call
  Scope Clip(Rect to);     // cuts drawing and presses; nested ones intersect
  Scope Clip(Rect to, Vec2 offset);  // and moves what is inside
  Scope Enabled(bool enabled);       // false: grey and deaf, pictures too
  Scope Names(GuiId outer);          // controls inside are named within it: `id.In(outer)`
  const GuiMatrix& Matrix() const;
  Rect ToScreen(Rect local) const;  // the upright box around it, in screen pixels

  // Pictures and shapes.
  void Draw(const Handle<Texture>& texture, Rect at, const PictureLook& look = {});
  void Fill(Rect at, Color color);
  void Box(Rect at, const BoxLook& look);
  void Line(Vec2 from, Vec2 to, float width, Color color);
  // Pictures, boxes and letters of this repaint until now.
  std::uint32_t DrawnSoFar() const;

  // Texts. The colour is `style.normal.text`.
  void Text(Rect at, std::string_view text, const GuiStyle& style,
            std::span<const TextSpan> spans = {});
  Vec2 MeasureText(std::string_view text, const GuiStyle& style, float maxWidth = 0,
                   std::span<const TextSpan> spans = {}) const;
  // As much of it as fits, with "…" behind. Valid for this pass.
  std::string_view ShortenText(std::string_view text, const GuiStyle& style, float width) const;
  // The link of the tappable span under a released finger; 0: none.
  std::int64_t TappedLink(GuiId id, Rect at, std::string_view text, const GuiStyle& style,
                          std::span<const TextSpan> spans);

  // Controls. They answer on every event and draw at repaint.
  void Label(Rect at, std::string_view text);
  // Invisible; true once, on release inside after a press inside.
  bool HitButton(GuiId id, Rect at);
  bool Button(GuiId id, Rect at, std::string_view text, const GuiStyle* style = nullptr);
  // Answers whether it is on now.
  bool Toggle(GuiId id, Rect at, bool on, std::string_view text, const GuiStyle* style = nullptr);
  float Slider(GuiId id, Rect at, float value, float least, float greatest);
  // True when `text` changed.
  bool TextField(GuiId id, Rect at, std::string& text, const FieldLook& look = {});
  // Shown beside the pointer while that rests on the rectangle.
  void Hint(Rect at, std::string_view text);
  // Closes an area to whatever lies behind it, without being a control.
  void Block(Rect at);
  // For controls of one's own: records the rectangle, and is true for the events that belong to it:
  // a press or the wheel on it, then the drags and the release of the finger that pressed it.
  bool Hears(GuiId id, Rect at);

  struct Hold {
    bool Pressed = false;  // a finger holds it now
    double Since = 0;      // for so many real seconds
    int Finger = -1;
  };
  Hold HoldOf(GuiId id) const;
  void LetGo(GuiId id);  // a hold that has fired: the release will press nothing
  bool IsHovered(GuiId id) const;
  // For what is carried from one control to another: whether the last repaint left this one on top
  // at a point of the screen, in pixels; and whether it left anything at all there.
  bool IsTopAt(GuiId id, Vec2 screenPoint) const;
  bool IsCovered(Vec2 screenPoint) const;

  // Automatic layout. What stands inside a group takes its places from `Reserve`, in order; a
  // component must ask for the same places on every event. One that places everything itself can
  // switch the layout events off.
  Scope Area(Rect at);
  Scope Row(float width = 0, float height = 0);
  Scope Column(float width = 0, float height = 0);
  void Gap(float size);
  void FlexibleGap();
  // 0: its share of all there is.
  Rect Reserve(float width, float height);
  // As much as the text needs with its style's padding, unless a size is given.
  Rect ReserveText(std::string_view text, const GuiStyle& style, float width = 0, float height = 0);
  void SetAutomaticLayout(bool on);

  // A window onto larger contents, which start at 0, 0 inside the scope. `position` is kept by the
  // caller and stays within the contents; the largest float means the end, where it rests.
  Scope Scroll(GuiId id, Rect at, Vec2& position, Vec2 contents);
  Scope Scroll(GuiId id, Vec2& position, float width = 0, float height = 0);  // a group

  // Keyboard focus.
  bool HasFocus(GuiId id) const;
  void SetFocus(GuiId id);
  void ClearFocus();

  // Presses in the rectangle stay away from the world until this component's next repaint. Controls
  // and closed areas claim layer 0 by themselves.
  void Claim(Rect at, int claimLayer = 0);

  GuiSkin& Skin();

 private:
  GuiInternals& in_;
};

}  // namespace engine
