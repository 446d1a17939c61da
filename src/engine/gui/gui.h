#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/gui/gui_event.h"
#include "engine/gui/gui_style.h"
#include "engine/text/text_layout.h"

namespace engine {

class GuiSystem;
class Material;

// Names a control between events, whatever text it shows and wherever it stands.
class GuiId {
 public:
  constexpr GuiId() = default;
  constexpr GuiId(const char* name) : GuiId(std::string_view(name)) {}
  constexpr GuiId(std::string_view name, std::uint64_t index = 0) : value_(14695981039346656037u) {
    for (char letter : name)
      value_ = (value_ ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    value_ = (value_ ^ index) * 1099511628211u;
  }
  constexpr std::uint64_t Value() const { return value_; }
  friend constexpr bool operator==(GuiId, GuiId) = default;

 private:
  std::uint64_t value_ = 0;
};

// How a picture is laid into its rectangle.
struct PictureLook {
  Rect uv{0, 0, 1, 1};  // from the lower left corner; outside 0 to 1 a repeating texture tiles
  Color color{1, 1, 1, 1};
  bool keepAspect = false;
  Edges border;           // nine-slice: these pixels of the picture are not stretched
  float borderScale = 1;  // screen pixels for each of them
  const Material* material = nullptr;
};

struct BoxLook {
  Color fill{0, 0, 0, 0};
  Color fillBelow{0, 0, 0, 0};  // with `gradient`: the colour at the lower edge
  bool gradient = false;
  Color line{0, 0, 0, 0};
  float lineWidth = 0;
  float radius = 0;  // at most half the height counts
};

struct FieldLook {
  std::size_t greatestLength = 0;  // letters; 0: unlimited
  bool lines = false;
  char32_t mask = 0;  // shown for every letter of a password
  std::string_view placeholder;
  const GuiStyle* style = nullptr;
};

// The interface, as one pass of calls. A component's `OnGui` runs once for each event: controls
// test it, drawing happens at `Repaint` only. All points are in the current matrix, which starts as
// screen pixels from the upper left corner, y down.
class Gui {
 public:
  const GuiEvent& Event() const;
  bool Repainting() const { return Event().kind == GuiEventKind::Repaint; }
  Vec2 Pointer() const;  // of this event, in the current matrix
  Vec2 ScreenSize() const;
  double RealTime() const;
  // Ends the event for all later code. Does nothing on layout and repaint.
  void Use();

  // Each holds until the returned object goes, also when an exception takes it.
  class [[nodiscard]] Scope {
   public:
    Scope(Scope&& other) noexcept;
    ~Scope();

   private:
    friend class Gui;
    enum class Kind : std::uint8_t { Matrix, Color, Depth, Clip, Enabled };
    Scope(Gui& gui, Kind kind) : gui_(&gui), kind_(kind) {}
    Gui* gui_;
    Kind kind_;
  };
  Scope Move(Vec2 by);
  Scope Scale(float factor, Vec2 about = {0, 0});
  Scope Turn(float degrees, Vec2 about);
  Scope Pixels();  // back to screen pixels
  Scope Tint(Color color);
  Scope Opacity(float alpha);
  Scope Depth(int depth);  // lower is in front and hears first; 0 at the start of each call
  Scope Clip(Rect to);     // cuts drawing and presses; nested ones intersect
  Scope Enabled(bool enabled);

  // Pictures and shapes.
  void Draw(const Handle<Texture>& texture, Rect at, const PictureLook& look = {});
  void Fill(Rect at, Color color);
  void Box(Rect at, const BoxLook& look);
  void Line(Vec2 from, Vec2 to, float width, Color color);

  // Texts. The style's colour is `style.normal.text`.
  void Text(Rect at, std::string_view text, const GuiStyle& style,
            std::span<const TextSpan> spans = {});
  Vec2 MeasureText(std::string_view text, const GuiStyle& style, float maxWidth = 0) const;
  // The link of the tappable span under a released finger; 0: none.
  std::int64_t TappedLink(Rect at, std::string_view text, const GuiStyle& style,
                          std::span<const TextSpan> spans);

  // Controls. They answer on every event and draw at repaint.
  void Label(Rect at, std::string_view text);
  bool HitButton(GuiId id,
                 Rect at);  // invisible; true once, on release inside after a press inside
  bool Button(GuiId id, Rect at, std::string_view text, const GuiStyle* style = nullptr);
  bool Toggle(GuiId id, Rect at, bool on, std::string_view text, const GuiStyle* style = nullptr);
  float Slider(GuiId id, Rect at, float value, float least, float greatest);
  // True when `text` changed.
  bool TextField(GuiId id, Rect at, std::string& text, const FieldLook& look = {});
  void Hint(Rect at, std::string_view text);
  // Closes an area to whatever lies behind it, without being a control.
  void Block(Rect at);
  struct Hold {
    bool pressed = false;  // a finger holds it now
    double since = 0;      // for so many real seconds
    int finger = -1;
    bool inside = false;
  };
  Hold HoldOf(GuiId id) const;
  void LetGo(GuiId id);  // a hold that has fired: the release will press nothing
  bool IsHovered(GuiId id) const;

  // Automatic layout, for components that left it on.
  void BeginArea(Rect at);
  void EndArea();
  void BeginRow();
  void EndRow();
  void BeginColumn();
  void EndColumn();
  void Gap(float size);
  void FlexibleGap();
  // The next control's place. 0: as much as the content of `text` needs, or all there is.
  Rect Reserve(float width, float height);
  Rect ReserveText(std::string_view text, const GuiStyle& style, float width = 0);
  Vec2 BeginScroll(GuiId id, Vec2 position, float width = 0, float height = 0);
  void EndScroll();
  Vec2 BeginScroll(GuiId id, Rect at, Vec2 position, Vec2 contents);

  // Keyboard focus.
  GuiId Focus() const;
  void SetFocus(GuiId id);
  void ClearFocus();

  // Presses in the rectangle stay away from the world until this component's next repaint.
  void Claim(Rect at, int claimLayer);

  GuiSkin& Skin();

 private:
  friend class GuiSystem;
  explicit Gui(GuiSystem& system) : system_(system) {}
  GuiSystem& system_;
};

}  // namespace engine
