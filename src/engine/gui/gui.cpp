#include "engine/gui/gui.h"

#include <algorithm>
#include <glm/trigonometric.hpp>

#include "engine/gui/gui_internals.h"
#include "engine/gui/gui_scroller.h"

namespace engine {

const GuiEvent& Gui::Event() const {
  return in_.event;
}
Vec2 Gui::Pointer() const {
  return in_.state.matrix.Undo(in_.event.point);
}
Vec2 Gui::ScreenSize() const {
  return in_.screen;
}
double Gui::RealTime() const {
  return in_.now;
}
GuiSkin& Gui::Skin() {
  return in_.skin;
}

void Gui::Use() {
  if (in_.event.kind != GuiEventKind::Layout && in_.event.kind != GuiEventKind::Repaint)
    in_.event.kind = GuiEventKind::Used;
}

Gui::Scope::~Scope() {
  GuiState& now = in_.state;
  switch (kind_) {
    case Kind::Matrix:
      now.matrix = before_.matrix;
      break;
    case Kind::Color:
      now.color = before_.color;
      break;
    case Kind::Depth:
      now.depth = before_.depth;
      break;
    case Kind::Enabled:
      now.enabled = before_.enabled;
      break;
    case Kind::Names:
      now.names = before_.names;
      break;
    case Kind::Group:
      in_.layout.Close();
      [[fallthrough]];
    case Kind::Clip:
      now.clip = before_.clip;
      now.matrix = before_.matrix;
      break;
    case Kind::Scroll:
      now.clip = before_.clip;
      now.matrix = before_.matrix;
      GuiScroller(in_).End();
      break;
  }
}

Gui::Scope Gui::Move(Vec2 by) {
  const GuiState before = in_.state;
  in_.state.matrix.at = before.matrix.Apply(by);
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Scale(Vec2 factors, Vec2 about) {
  const GuiState before = in_.state;
  in_.state.matrix =
      before.matrix * GuiMatrix{{factors.x, 0}, {0, factors.y}, about - about * factors};
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Turn(float degrees, Vec2 about) {
  const GuiState before = in_.state;
  const float angle = glm::radians(degrees), c = std::cos(angle), s = std::sin(angle);
  GuiMatrix turn{{c, s}, {-s, c}, {0, 0}};
  turn.at = about - turn.Apply(about);
  in_.state.matrix = before.matrix * turn;
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Pixels() {
  const GuiState before = in_.state;
  in_.state.matrix = {};
  return {in_, Scope::Kind::Matrix, before};
}

Gui::Scope Gui::Tint(Color color) {
  const GuiState before = in_.state;
  in_.state.color = before.color * color;
  return {in_, Scope::Kind::Color, before};
}

Gui::Scope Gui::Opacity(float alpha) {
  return Tint({1, 1, 1, alpha});
}

Gui::Scope Gui::Depth(int depth) {
  const GuiState before = in_.state;
  in_.state.depth = depth;
  return {in_, Scope::Kind::Depth, before};
}

Gui::Scope Gui::Clip(Rect to) {
  return Clip(to, {0, 0});
}

Gui::Scope Gui::Clip(Rect to, Vec2 offset) {
  const GuiState before = in_.state;
  in_.state.clip = in_.next.clips.Cut(before.clip, before.matrix, to);
  in_.state.matrix.at = before.matrix.Apply(offset);
  return {in_, Scope::Kind::Clip, before};
}

Gui::Scope Gui::Enabled(bool enabled) {
  const GuiState before = in_.state;
  in_.state.enabled = before.enabled && enabled;
  return {in_, Scope::Kind::Enabled, before};
}

Gui::Scope Gui::Names(GuiId outer) {
  const GuiState before = in_.state;
  in_.state.names = outer.In(before.names);
  return {in_, Scope::Kind::Names, before};
}

const GuiMatrix& Gui::Matrix() const {
  return in_.state.matrix;
}

Rect Gui::ToScreen(Rect local) const {
  const GuiMatrix& matrix = in_.state.matrix;
  const Vec2 a = matrix.Apply({local.x, local.y}), b = matrix.Apply({local.Right(), local.y});
  const Vec2 c = matrix.Apply({local.x, local.Bottom()}), d = b + c - a;
  const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
  const auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
  return {left, top, right - left, bottom - top};
}

bool Gui::Hears(GuiId id, Rect at) {
  return in_.Hears(in_.KeyOf(id), at, GuiRecord::Kind::Control);
}

bool Gui::HitButton(GuiId id, Rect at) {
  if (!in_.Hears(in_.KeyOf(id), at, GuiRecord::Kind::Tap)) return false;
  const bool done =
      in_.event.kind == GuiEventKind::Release && !in_.event.cancelled && in_.Holds(at);
  Use();
  return done;
}

void Gui::Block(Rect at) {
  if (Repainting()) in_.Record(at, 0, GuiRecord::Kind::Closed);
}

void Gui::Claim(Rect at, int claimLayer) {
  if (Repainting()) in_.Record(at, 0, GuiRecord::Kind::Claim, std::clamp(claimLayer, 0, 30));
}

Gui::Hold Gui::HoldOf(GuiId id) const {
  const GuiFinger* holder = in_.HolderOf(in_.KeyOf(id));
  if (!holder) return {};
  return {true, in_.now - holder->since, holder->finger};
}

void Gui::LetGo(GuiId id) {
  const std::uint64_t key = in_.KeyOf(id);
  for (GuiFinger& finger : in_.fingers)
    if (finger.owner == key) finger.owner = finger.scroller = 0;
}

bool Gui::IsHovered(GuiId id) const {
  return in_.hovered == in_.KeyOf(id);
}

bool Gui::IsTopAt(GuiId id, Vec2 screenPoint) const {
  const GuiRecord* top = in_.last.TopmostAt(screenPoint);
  return top && top->key == in_.KeyOf(id);
}

std::uint32_t Gui::DrawnSoFar() const {
  return in_.drawing.Quads();
}

bool Gui::IsCovered(Vec2 screenPoint) const {
  return in_.last.TopmostAt(screenPoint) != nullptr;
}

bool Gui::HasFocus(GuiId id) const {
  return in_.focus == in_.KeyOf(id);
}
void Gui::SetFocus(GuiId id) {
  in_.TakeFocus(in_.KeyOf(id));
}
void Gui::ClearFocus() {
  in_.focus = 0;
}

Gui::Scope Gui::Area(Rect at) {
  const GuiState before = in_.state;
  in_.layout.Open(GuiLayout::Kind::Area, {}, at);
  in_.state.clip = in_.next.clips.Cut(before.clip, before.matrix, at);
  return {in_, Scope::Kind::Group, before};
}

Gui::Scope Gui::Row(float width, float height) {
  in_.layout.Open(GuiLayout::Kind::Row, {width, height});
  return {in_, Scope::Kind::Group, in_.state};
}

Gui::Scope Gui::Column(float width, float height) {
  in_.layout.Open(GuiLayout::Kind::Column, {width, height});
  return {in_, Scope::Kind::Group, in_.state};
}

void Gui::Gap(float size) {
  in_.layout.Take(GuiLayout::Kind::Gap, Vec2(size));
}
void Gui::FlexibleGap() {
  in_.layout.Take(GuiLayout::Kind::FlexibleGap, {});
}
Rect Gui::Reserve(float width, float height) {
  return in_.layout.Take(GuiLayout::Kind::Item, {width, height});
}
Rect Gui::ReserveText(std::string_view text, const GuiStyle& style, float width, float height) {
  return in_.layout.TakeText(text, style, {width, height}, in_.state.matrix.Factor());
}
void Gui::SetAutomaticLayout(bool on) {
  in_.part->layoutOff = !on;
}

}  // namespace engine
