#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// Points of a map lie to the east and to the north, in whatever measure its window uses.
struct MapMark {
  engine::Vec2 At{0};
  std::string_view Picture;  // of the game, without ".ddj"; a literal; empty: only words
  std::string Label;
  engine::Color Ink = {1, 1, 1, 1};
  std::int64_t Id = 0;
  float Size = 16;      // of the picture, in units
  float FromZoom = 0;   // shown from this zoom on
  float LabelZoom = 0;  // its words too
  std::uint8_t Layer = 0;
};

// A map that is moved by a finger and zoomed by two or by the wheel, with marks, a way and the
// player's own arrow. Whoever shows it owns it; main thread only.
class MapView {
 public:
  // Square pictures in a grid.
  struct Land {
    engine::Rect Bounds;  // x and y are the lower left corner; columns and rows begin there
    float Side = 1;
    std::function<engine::Handle<engine::Texture>(int column, int row)> Picture;
  };
  Land Ground;
  std::vector<MapMark> Marks;
  std::uint32_t Layers = ~0u;  // of the marks that show, a bit for each
  std::vector<engine::Vec2> Route;
  struct Ping {
    engine::Vec2 At{0};
    double Since = 0;  // real time
    engine::Color Ink;
    double Lasts = 6;  // seconds, over which it fades
    // Rings that widen around a point of the screen. `size`: 1 on large maps.
    void Draw(engine::Gui& gui, engine::Vec2 point, float size) const;
  };
  std::vector<Ping> Pings;
  struct Person {
    engine::Vec2 At{0};
    float Yaw = 0;
  };
  std::optional<Person> Own;
  std::string Help;      // a line on top
  bool Picking = false;  // only marks answer

  float Zoom = 0;  // units for each measure of the map; 0: the whole map fits
  engine::Vec2 Middle{0};
  float LongestZoom = 8;
  float Covered = 0;  // units at the east side, from where the land can be moved away

  struct Event {
    enum class Kind : std::uint8_t { None, Point, Mark } Is = Kind::None;
    engine::Vec2 At{0};
    std::int64_t Mark = 0;  // its id
    std::string Name;       // what stands under it
  };
  Event Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at);

  engine::Vec2 ToScreen(engine::Vec2 point) const;  // in the units of the last `Draw`
  engine::Vec2 ToMap(engine::Vec2 point) const;

 private:
  struct Finger {
    int Number = 0;
    engine::Vec2 At{0}, From{0};
    double Since = 0;
    bool Moved = false;
  };
  Event Hear(engine::Gui& gui);
  Event Tapped(engine::Vec2 point) const;
  void ZoomAbout(engine::Vec2 from, engine::Vec2 to, float factor);
  void KeepInside();
  bool Shows(const MapMark& mark) const;
  void DrawGround(engine::Gui& gui) const;
  void DrawWay(engine::Gui& gui) const;
  void DrawMarks(engine::Gui& gui, const SkinPainter& skin) const;
  void DrawLabels(engine::Gui& gui);
  void DrawLabel(engine::Gui& gui, const MapMark& mark);
  void DrawPings(engine::Gui& gui);

  struct Label {
    engine::Rect At;
    std::string_view Text;  // of this repaint's marks
    std::int64_t Id = 0;
    engine::Vec2 Point{0};
    bool Alone = false;  // of no picture
  };
  const MapMark* Named(engine::Vec2 point) const;

  engine::Rect at_;
  std::vector<Label> labels_;  // of the last repaint
  std::vector<Finger> fingers_;
};

}  // namespace hud
