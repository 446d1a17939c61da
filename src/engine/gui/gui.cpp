/*
 * Carries the calls of the interface code to the shared internals behind `in_`. Calls that change
 * the drawing state copy it, change one part and return a `Scope`, whose destructor puts that part
 * back. Scopes must therefore be kept in a variable and end in reverse order; one that is dropped
 * ends with its statement. Input calls turn an id into a key and compare it with the records,
 * fingers and focus kept there, while layout calls pass through to `in_.Layout`.
 */
#include "engine/gui/gui.h"

#include <algorithm>
#include <glm/trigonometric.hpp>

#include "engine/gui/gui_internals.h"
#include "engine/gui/gui_scroller.h"

namespace engine {

const GuiEvent& Gui::Event() const {
  return in_.Event;
}
// Undoes the current matrix, so the point is in the same coordinates as the rectangles that
// callers pass in.
Vec2 Gui::Pointer() const {
  return in_.State.Matrix.Undo(in_.Event.Point);
}
Vec2 Gui::ScreenSize() const {
  return in_.Screen;
}
double Gui::RealTime() const {
  return in_.Now;
}
GuiSkin& Gui::Skin() {
  return in_.Skin;
}

void Gui::Use() {
  // Layout and repaint passes are not input, so they keep their kind and later controls still take
  // part in them.
  if (in_.Event.Kind != GuiEventKind::Layout && in_.Event.Kind != GuiEventKind::Repaint)
    in_.Event.Kind = GuiEventKind::Used;
}

// Puts back only what its kind changed, so that a scope for colour, say, leaves matrix and clip
// alone.
Gui::Scope::~Scope() {
  GuiState& now = in_.State;
  switch (kind_) {
    case Kind::Matrix:
      now.Matrix = before_.Matrix;
      break;
    case Kind::Color:
      now.Color = before_.Color;
      break;
    case Kind::Depth:
      now.Depth = before_.Depth;
      break;
    case Kind::Enabled:
      now.Enabled = before_.Enabled;
      break;
    case Kind::Names:
      now.Names = before_.Names;
      // The outermost scope of names has ended, so the name set for the whole is cleared as well.
      if (now.Names == GuiId()) in_.Whole = {};
      break;
    case Kind::Group:
      in_.Layout.Close();
      [[fallthrough]];
    case Kind::Clip:
      now.Clip = before_.Clip;
      now.Matrix = before_.Matrix;
      break;
    case Kind::Scroll:
      now.Clip = before_.Clip;
      now.Matrix = before_.Matrix;
      // The scroller ends only after the outer clip and matrix are back.
      GuiScroller(in_).End();
      break;
  }
}

Gui::Scope Gui::Move(Vec2 by) {
  const GuiState before = in_.State;
  // The step goes through the matrix, so it counts in local units: at a scale of 2, moving by 5
  // shifts the screen by 10.
  in_.State.Matrix.At = before.Matrix.Apply(by);
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Scale(Vec2 factors, Vec2 about) {
  const GuiState before = in_.State;
  // The shift keeps `about` in place: with factor 2 about 10 it is 10 - 20 = -10, and 10 lands on
  // 2 * 10 - 10 = 10.
  in_.State.Matrix =
      before.Matrix * GuiMatrix{{factors.x, 0}, {0, factors.y}, about - about * factors};
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Turn(float degrees, Vec2 about) {
  const GuiState before = in_.State;
  const float angle = glm::radians(degrees), c = std::cos(angle), s = std::sin(angle);
  GuiMatrix turn{{c, s}, {-s, c}, {0, 0}};
  // The shift is still zero here, so `Apply` only turns; the difference then brings `about` back
  // to where it was.
  turn.At = about - turn.Apply(about);
  in_.State.Matrix = before.Matrix * turn;
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Pixels() {
  const GuiState before = in_.State;
  in_.State.Matrix = {};
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Tint(Color color) {
  const GuiState before = in_.State;
  in_.State.Color = before.Color * color;
  return {in_, Scope::Kind::Color, before};
}

Gui::Scope Gui::Opacity(float alpha) {
  return Tint({1, 1, 1, alpha});
}

Gui::Scope Gui::Depth(int depth) {
  const GuiState before = in_.State;
  // Replaces the outer depth and isn't added to it, unlike tints, which multiply.
  in_.State.Depth = depth;
  return {in_, Scope::Kind::Depth, before};
}

Gui::Scope Gui::Clip(Rect to) {
  return Clip(to, {0, 0});
}

Gui::Scope Gui::Clip(Rect to, Vec2 offset) {
  const GuiState before = in_.State;
  // Cut with the matrix from before the offset: the offset moves the content, not the window it is
  // seen through.
  in_.State.Clip = in_.Next.Clips.Cut(before.Clip, before.Matrix, to);
  in_.State.Matrix.At = before.Matrix.Apply(offset);
  return {in_, Scope::Kind::Clip, before};
}

Gui::Scope Gui::Enabled(bool enabled) {
  const GuiState before = in_.State;
  // Something inside a disabled part can't enable itself again.
  in_.State.Enabled = before.Enabled && enabled;
  return {in_, Scope::Kind::Enabled, before};
}

Gui::Scope Gui::Names(GuiId outer) {
  const GuiState before = in_.State;
  in_.State.Names = outer.In(before.Names);
  // Only the outermost name is kept as the whole; nested ones just extend the names.
  if (before.Names == GuiId()) in_.Whole = outer;
  return {in_, Scope::Kind::Names, before};
}

const GuiMatrix& Gui::Matrix() const {
  return in_.State.Matrix;
}

Rect Gui::ToScreen(Rect local) const {
  const GuiMatrix& matrix = in_.State.Matrix;
  const Vec2 a = matrix.Apply({local.x, local.y}), b = matrix.Apply({local.Right(), local.y});
  // The fourth corner follows from the other three, as the matrix keeps parallel sides parallel.
  // The result is the upright box around all four: 10 x 4 turned by 90 degrees gives 4 x 10.
  const Vec2 c = matrix.Apply({local.x, local.Bottom()}), d = b + c - a;
  const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
  const auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
  return {left, top, right - left, bottom - top};
}

bool Gui::Hears(GuiId id, Rect at) {
  return in_.Hears(in_.KeyOf(id), at, GuiRecordKind::Control);
}

bool Gui::HitButton(GuiId id, Rect at) {
  if (!in_.Hears(in_.KeyOf(id), at, GuiRecordKind::Tap)) return false;
  // Only a release that wasn't cancelled and that `Holds` accepts counts as a hit. Other events
  // heard here are used up too, but return false.
  const bool done =
      in_.Event.Kind == GuiEventKind::Release && !in_.Event.Cancelled && in_.Holds(at);
  Use();
  return done;
}

void Gui::Block(Rect at) {
  if (Repainting()) in_.Record(at, 0, GuiRecordKind::Closed);
}

void Gui::Claim(Rect at, int claimLayer) {
  // Layers outside 0 to 30 are pulled to the nearest end.
  if (Repainting()) in_.Record(at, 0, GuiRecordKind::Claim, std::clamp(claimLayer, 0, 30));
}

Gui::Hold Gui::HoldOf(GuiId id) const {
  const GuiFinger* holder = in_.HolderOf(in_.KeyOf(id));
  if (!holder) return {};
  return {true, in_.Now - holder->Since, holder->Finger};
}

void Gui::LetGo(GuiId id) {
  const std::uint64_t key = in_.KeyOf(id);
  // Goes through all fingers, since several may have the same owner, and ends any scrolling tied
  // to them.
  for (GuiFinger& finger : in_.Fingers)
    if (finger.Owner == key) finger.Owner = finger.Scroller = 0;
}

bool Gui::IsHovered(GuiId id) const {
  return in_.Hovered == in_.KeyOf(id);
}

bool Gui::IsTopAt(GuiId id, Vec2 screenPoint) const {
  const GuiRecord* top = in_.Last.TopmostAt(screenPoint);
  return top && top->Key == in_.KeyOf(id);
}

std::uint32_t Gui::DrawnSoFar() const {
  return in_.Drawing.Quads();
}

bool Gui::IsCovered(Vec2 screenPoint) const {
  return in_.Last.TopmostAt(screenPoint) != nullptr;
}

bool Gui::HasFocus(GuiId id) const {
  return in_.Focus == in_.KeyOf(id);
}
void Gui::SetFocus(GuiId id) {
  in_.TakeFocus(in_.KeyOf(id));
}
void Gui::ClearFocus() {
  in_.Focus = 0;
}

Gui::Scope Gui::Area(Rect at) {
  // Copied before the clip is cut, so that the end of the scope brings the outer clip back.
  const GuiState before = in_.State;
  in_.Layout.Open(GuiLayout::Kind::Area, {}, at);
  in_.State.Clip = in_.Next.Clips.Cut(before.Clip, before.Matrix, at);
  return {in_, Scope::Kind::Group, before};
}

Gui::Scope Gui::Row(float width, float height) {
  // Rows and columns don't clip here; their scope is of the group kind so that its end closes what
  // `Open` began.
  in_.Layout.Open(GuiLayout::Kind::Row, {width, height});
  return {in_, Scope::Kind::Group, in_.State};
}

Gui::Scope Gui::Column(float width, float height) {
  in_.Layout.Open(GuiLayout::Kind::Column, {width, height});
  return {in_, Scope::Kind::Group, in_.State};
}

void Gui::Gap(float size) {
  // Given for both directions, so the same call serves rows and columns.
  in_.Layout.Take(GuiLayout::Kind::Gap, Vec2(size));
}
void Gui::FlexibleGap() {
  in_.Layout.Take(GuiLayout::Kind::FlexibleGap, {});
}
Rect Gui::Reserve(float width, float height) {
  return in_.Layout.Take(GuiLayout::Kind::Item, {width, height});
}
Rect Gui::ReserveText(std::string_view text, const GuiStyle& style, float width, float height) {
  // The scale of the matrix goes along, so the text is measured for the size at which it will be
  // drawn.
  return in_.Layout.TakeText(text, style, {width, height}, in_.State.Matrix.Factor());
}
void Gui::SetAutomaticLayout(bool on) {
  in_.Part->LayoutOff = !on;
}

}  // namespace engine
