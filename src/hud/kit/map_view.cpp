/*
 * Shows a map that can be dragged and zoomed, and tells which mark or point was tapped. Zoom and
 * Middle, with the rectangle of the last Draw, define the one conversion between map and screen
 * that both input and drawing use; y is turned round in it, as north is up on the map while the
 * screen counts downwards. Draw stores the rectangle, brings the view into its limits, hears input
 * and, on a repaint, paints from the ground upwards. Labels placed in a repaint are kept, so that
 * a later tap can hit a name.
 */
#include "hud/kit/map_view.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/texts.h"
#include "hud/layout/rects.h"

namespace hud {
namespace {

using engine::Color;
using engine::Rect;
using engine::Vec2;

constexpr float TapMove = 12, TapReach = 24;
constexpr double TapTime = 0.5;  // seconds
// The factor is exp(-0.08 * delta): a step of 1 gives about 0.92 and one of -1 about 1.08, so
// steps there and back cancel out.
constexpr float WheelZoom = 0.08f;
constexpr Color Beyond = Color::Rgb(0x185563);  // the sea around all land

}  // namespace

Vec2 MapView::ToScreen(Vec2 point) const {
  const Vec2 way = (point - Middle) * Zoom;
  return at_.Center() + Vec2(way.x, -way.y);
}

Vec2 MapView::ToMap(Vec2 point) const {
  // The lower bound avoids a division by zero while Zoom is still 0, before the first Draw.
  const Vec2 way = (point - at_.Center()) / std::max(Zoom, 1e-6f);
  return Middle + Vec2(way.x, -way.y);
}

// Needs `at_` to be set. Land of 400 by 400 in a view of 800 by 600 fits at min(2, 1.5) = 1.5, the
// smallest zoom allowed.
void MapView::KeepInside() {
  const Rect& land = Ground.Bounds;
  const float fits =
      std::min(at_.width / std::max(land.width, 1e-3f), at_.height / std::max(land.height, 1e-3f));
  // Must come before the clamp, which lifts a Zoom of 0 to the fitting one; setting Zoom to 0 thus
  // also centres the map again.
  if (Zoom <= 0) Middle = land.Center();
  // On small land `fits` can exceed LongestZoom; the upper bound is raised with it, as std::clamp
  // needs its bounds in order.
  Zoom = std::clamp(Zoom, fits, std::max(fits, LongestZoom));
  const Vec2 half = Vec2(at_.width, at_.height) / Zoom / 2.0f;
  const auto keep = [](float value, float from, float size, float room) {
    // A view wider than the land centres it. Otherwise the middle stays half a view from the
    // edges: at zoom 4 a view of 800 has a half of 100, so on land from 0 to 400 it runs from 100
    // to 300.
    return room * 2 >= size ? from + size / 2 : std::clamp(value, from + room, from + size - room);
  };
  // Covered is in screen units, hence the division. With 200 covered at zoom 4 the land counts as
  // 50 wider, and its east edge can be pulled 200 units in from the right side.
  Middle = {keep(Middle.x, land.x, land.width + Covered / Zoom, half.x),
            keep(Middle.y, land.y, land.height, half.y)};
}

// What lay under `from` lies under `to` then.
void MapView::ZoomAbout(Vec2 from, Vec2 to, float factor) {
  const Vec2 point = ToMap(from);
  Zoom *= factor;
  // Settles the zoom within its limits before Middle is worked out from it; the second call then
  // keeps that Middle on the land, even if the point has to slip. A factor of 1 merely moves the
  // map.
  KeepInside();
  const Vec2 way = (to - at_.Center()) / Zoom;
  Middle = point - Vec2(way.x, -way.y);
  KeepInside();
}

bool MapView::Shows(const MapMark& mark) const {
  // Layers has 32 bits, so Layer must be below 32.
  return (Layers >> mark.Layer & 1) != 0 && Zoom >= mark.FromZoom;
}

// Whose name stands there.
const MapMark* MapView::Named(Vec2 point) const {
  // The labels are those of the last repaint, while Marks may have changed since. The mark is
  // therefore looked up by id, and among equal ids the one nearest to where the label's mark stood
  // is taken.
  const auto label = std::ranges::find_if(
      labels_, [&](const Label& one) { return !one.Alone && one.At.Contains(point); });
  if (label == labels_.end()) return nullptr;
  const MapMark* named = nullptr;  // it may have moved since
  for (const MapMark& mark : Marks)
    if (Shows(mark) && !mark.Picture.empty() && !mark.Label.empty() && mark.Id == label->Id &&
        (!named || glm::distance(mark.At, label->Point) < glm::distance(named->At, label->Point)))
      named = &mark;
  return named;
}

MapView::Event MapView::Tapped(Vec2 point) const {
  const MapMark* nearest = Named(point);
  // A name that was hit leaves no reach, so a mark beside it cannot take the tap.
  float reach = nearest ? 0 : TapReach;
  for (const MapMark& mark : Marks) {
    if (!Shows(mark) || (mark.Picture.empty() && !Picking)) continue;
    const float way = glm::length(ToScreen(mark.At) - point);
    // At equal distance the later mark wins, which is also the one drawn on top.
    if (way <= reach) nearest = &mark, reach = way;
  }
  if (nearest) return {Event::Kind::Mark, nearest->At, nearest->Id, nearest->Label};
  if (Picking) return {};
  return {.Is = Event::Kind::Point, .At = ToMap(point)};
}

MapView::Event MapView::Hear(engine::Gui& gui) {
  const engine::GuiEvent event = gui.Event();
  const Vec2 pointer = gui.Pointer();
  gui.Use();
  if (event.Kind == engine::GuiEventKind::Wheel) {
    ZoomAbout(pointer, pointer, std::exp(-WheelZoom * event.Delta.y));
    return {};
  }
  const auto finger = std::ranges::find(fingers_, event.Finger, &Finger::Number);
  if (event.Kind == engine::GuiEventKind::Press) {
    if (finger != fingers_.end()) fingers_.erase(finger);
    fingers_.push_back({event.Finger, pointer, pointer, gui.RealTime()});
    // Two at once are a zoom, never a tap.
    if (fingers_.size() > 1)
      for (Finger& other : fingers_) other.Moved = true;
    return {};
  }
  if (finger == fingers_.end()) return {};
  if (event.Kind == engine::GuiEventKind::Release) {
    // Copied, since the erase ends the iterator's life.
    const Finger lifted = *finger;
    fingers_.erase(finger);
    const bool tap = !event.Cancelled && !lifted.Moved && gui.RealTime() - lifted.Since < TapTime;
    return tap ? Tapped(pointer) : Event{};
  }
  if (event.Kind != engine::GuiEventKind::Drag) return {};
  // Stays set until the finger lifts, so coming back to the start does not make it a tap again.
  if (glm::length(pointer - finger->From) >= TapMove) finger->Moved = true;
  if (fingers_.size() == 2) {
    const Vec2 other = fingers_[finger == fingers_.begin() ? 1 : 0].At;
    const float before = glm::length(finger->At - other), now = glm::length(pointer - other);
    // Fingers going from 100 to 120 units apart zoom by 1.2. The point between them is passed as
    // well, so moving both drags the map. Distances of a unit or less are left out, as the
    // quotient would leap or divide by zero.
    if (before > 1 && now > 1)
      ZoomAbout((finger->At + other) / 2.0f, (pointer + other) / 2.0f, now / before);
  } else if (finger->Moved) {
    ZoomAbout(finger->At, pointer, 1);
  }
  // Kept up to date even before the finger counts as moved, so the map does not jump by those
  // first 12 units once dragging starts.
  finger->At = pointer;
  return {};
}

// Each edge on a whole pixel, so that no seam shows.
void MapView::DrawGround(engine::Gui& gui) const {
  gui.Fill(at_, Beyond);
  if (!Ground.Picture || Ground.Side <= 0) return;
  // The lower left and upper right corners of the view, as the rows count northwards.
  const Vec2 from = ToMap({at_.x, at_.Bottom()}), to = ToMap({at_.Right(), at_.y});
  const Rect& land = Ground.Bounds;
  const auto columns = static_cast<int>(std::ceil(land.width / Ground.Side));
  const auto rows = static_cast<int>(std::ceil(land.height / Ground.Side));
  const auto first = [&](float point, float start) {
    // With a Side of 200, a point 450 past the start lies in column 2. What lies before the start
    // gives 0.
    return std::max(0, static_cast<int>(std::floor((point - start) / Ground.Side)));
  };
  const auto pixelOf = [&](int column, int row) {
    // Neighbouring pictures round the same shared corner and so end on the same pixel.
    const Vec2 corner = ToScreen(Vec2(land.x, land.y) + Vec2(column, row) * Ground.Side);
    const Rect screen = gui.ToScreen({corner.x, corner.y, 0, 0});
    return glm::round(Vec2(screen.x, screen.y));
  };
  for (int row = first(from.y, land.y); row <= std::min(first(to.y, land.y), rows - 1); ++row)
    for (int column = first(from.x, land.x); column <= std::min(first(to.x, land.x), columns - 1);
         ++column) {
      const auto picture = Ground.Picture(column, row);
      if (!picture) continue;
      const Vec2 lower = pixelOf(column, row), upper = pixelOf(column + 1, row + 1);
      const auto pixels = gui.Pixels();
      // Without its outermost half pixels, which would blend with those of the other side.
      const float edge = 0.5f / static_cast<float>(std::max(1, picture->Width()));
      gui.Draw(picture, {lower.x, upper.y, upper.x - lower.x, lower.y - upper.y},
               {.Uv = {edge, edge, 1 - 2 * edge, 1 - 2 * edge}});
    }
}

void MapView::DrawWay(engine::Gui& gui) const {
  constexpr float Dot = 5, Between = 12;
  if (Route.empty()) return;
  // Dots at even distances over all its corners.
  float rest = 0;
  for (std::size_t i = 1; i < Route.size(); ++i) {
    const Vec2 from = ToScreen(Route[i - 1]), to = ToScreen(Route[i]);
    const float length = glm::length(to - from);
    if (!(length > 0)) continue;
    // `rest` is the way to the next dot and is carried over corners: on a stretch of 30 dots stand
    // at 0, 12 and 24, and the next one 6 into the following stretch. Dots out of view are counted
    // but not drawn.
    for (; rest < length; rest += Between) {
      const Vec2 point = glm::mix(from, to, rest / length);
      if (at_.Contains(point))
        gui.Box({point.x - Dot / 2, point.y - Dot / 2, Dot, Dot},
                {.Fill = ink::Saffron, .Line = ink::Sunk, .LineWidth = 1, .Radius = Dot / 2});
    }
    rest -= length;
  }
  const Vec2 goal = ToScreen(Route.back());
  gui.Box({goal.x - 8, goal.y - 8, 16, 16}, {.Line = ink::Saffron, .LineWidth = 2.4f, .Radius = 8});
}

void MapView::DrawMarks(engine::Gui& gui, const SkinPainter& skin) const {
  for (const MapMark& mark : Marks) {
    const Vec2 point = ToScreen(mark.At);
    const float half = mark.Size / 2;
    if (!mark.Picture.empty() && Shows(mark) && at_.Grown(half).Contains(point))
      skin.Draw(gui, mark.Picture, {point.x - half, point.y - half, mark.Size, mark.Size});
  }
}

// Names of the land come first, then those of the marks that were added last. One that finds no
// room waits until the map is nearer.
void MapView::DrawLabels(engine::Gui& gui) {
  // Rebuilt in full, since this list decides both which places are taken and which names can be
  // tapped.
  labels_.clear();
  for (const MapMark& mark : Marks)
    if (mark.Picture.empty()) DrawLabel(gui, mark);
  for (std::size_t i = Marks.size(); i-- > 0;)
    if (!Marks[i].Picture.empty()) DrawLabel(gui, Marks[i]);
}

void MapView::DrawLabel(engine::Gui& gui, const MapMark& mark) {
  constexpr float Most = 160, Height = 18;
  if (mark.Label.empty() || !Shows(mark) || Zoom < mark.LabelZoom) return;
  const Vec2 point = ToScreen(mark.At);
  // Labels are centred on the mark and at most 160 wide, so one whose mark lies further out cannot
  // reach into the view sideways.
  if (!at_.Grown(Most / 2).Contains(point)) return;
  const bool alone = mark.Picture.empty();
  const TextLook look{.Size = alone ? text_size::List : text_size::Count,
                      .Ink = mark.Ink,
                      .At = engine::Align::MiddleCenter,
                      .Bold = true,
                      .Effect = engine::GuiStyle::TextEffect::Outline};
  const float width = std::min(Most, gui.MeasureText(mark.Label, StyleOf(look)).x + 2);
  const float half = mark.Size / 2;
  const float below = alone ? point.y - Height / 2 : point.y + half - 1;
  // Below the picture first, then above. A mark of size 16 at y 100 tries 107 to 125, then 75 to
  // 93.
  for (const float top : {below, point.y - half - Height + 1}) {
    const Rect at{point.x - width / 2, top, width, Height};
    const bool taken = std::ranges::any_of(labels_, [&](const Label& other) {
      // The same words count as taken wherever they stand, so marks with equal labels show them
      // once.
      return other.Text == mark.Label || Overlap(other.At, at);
    });
    // Words without a picture ignore this and take their first place.
    if (taken && !alone) continue;
    labels_.push_back({at, mark.Label, mark.Id, mark.At, alone});
    return DrawText(gui, at, mark.Label, look);
  }
}

void MapView::Ping::Draw(engine::Gui& gui, Vec2 point, float size) const {
  const double age = gui.RealTime() - Since;
  // This also keeps a Lasts of 0 away from the division below.
  if (age < 0 || age >= Lasts) return;
  const auto wave = static_cast<float>(std::fmod(age, 1.0));
  const auto left = static_cast<float>(1 - age / Lasts);
  const auto around = [&](float reach) {
    return Rect{point.x - reach, point.y - reach, 2 * reach, 2 * reach};
  };
  // A ring starts anew each second. At age 1.5 of 6 `wave` is 0.5 and `left` 0.75: the ring
  // reaches 21 units at an alpha of 0.375.
  const float reach = (8 + 26 * wave) * size;
  gui.Box(around(reach),
          {.Line = Ink.WithAlpha((1 - wave) * left), .LineWidth = 3 * size, .Radius = reach});
  gui.Box(around(5 * size), {.Fill = Ink.WithAlpha(left),
                             .Line = ink::Sunk.WithAlpha(left),
                             .LineWidth = 1.2f,
                             .Radius = 5 * size});
}

void MapView::DrawPings(engine::Gui& gui) {
  std::erase_if(Pings, [&](const Ping& ping) { return gui.RealTime() - ping.Since > ping.Lasts; });
  for (const Ping& ping : Pings) ping.Draw(gui, ToScreen(ping.At), 1);
}

MapView::Event MapView::Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at) {
  // Comes first, as the limits, the input and the conversions all read it.
  at_ = at;
  KeepInside();
  Event event;
  // Before the painting, so a repaint shows the view as the input left it.
  if (gui.Hears(id, at)) event = Hear(gui);
  if (!gui.Repainting()) return event;
  if (!gui.HoldOf(id).Pressed) fingers_.clear();  // lifted while the map was closed
  const auto inside = gui.Clip(at);
  DrawGround(gui);
  DrawWay(gui);
  DrawMarks(gui, skin);
  DrawLabels(gui);
  DrawPings(gui);
  if (Own) {
    constexpr float Arrow = 26;
    const Vec2 point = ToScreen(Own->At);
    // Held to the end of this block, so the help line below is not turned with the arrow.
    const auto turned = gui.Turn(Own->Yaw, point);
    skin.Draw(gui, "interface/minimap/mm_sign_character",
              {point.x - Arrow / 2, point.y - Arrow / 2, Arrow, Arrow});
  }
  if (!Help.empty()) {
    const Rect line{at.Center().x - 210, at.y + 10, 420, 34};
    gui.Box(line, {.Fill = ink::Sunk.WithAlpha(0.86f), .Radius = 5});
    DrawText(gui, line.Grown(-6), Help, {.At = engine::Align::MiddleCenter});
  }
  return event;
}

}  // namespace hud
