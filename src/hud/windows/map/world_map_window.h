#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/map_view.h"
#include "hud/registry/hud_window.h"

namespace hud {

// The whole land on the whole screen, with everybody who is near, the own way, and the places that
// friends point at. Points are those that the player reads as X and Y.
class WorldMapWindow final : public HudWindow {
 public:
  enum Layers : std::uint8_t { Areas, Monsters, People, LayerCount };

  explicit WorldMapWindow(HudKit& kit);

  engine::Callback<std::optional<MapView::Person>()> OwnPlace{*this,
                                                              "OwnPlace"};  // none in a dungeon
  engine::Callback<void(std::vector<MapMark>& marks)> Around{*this,
                                                             "Around"};  // adds those in view
  // With the name that the place was shown by, if any.
  engine::Callback<void(engine::Vec2 point, std::string name)> WalkTo{*this, "WalkTo"};
  engine::Callback<std::vector<engine::Vec2>()> RouteList{*this, "RouteList"};
  engine::Callback<void()> RouteStop{*this, "RouteStop"};
  engine::Callback<std::string()> RouteTarget{*this, "RouteTarget"};
  engine::Callback<bool()> MayPingGuild{*this, "MayPingGuild"}, MayPingParty{*this, "MayPingParty"};
  engine::Callback<void(engine::Vec2 point)> PingGuild{*this, "PingGuild"},
      PingParty{*this, "PingParty"};
  // Seconds until the next one, of the party's or of the guild's.
  engine::Callback<double(bool party)> PingWait{*this, "PingWait"};
  engine::Callback<std::vector<MapView::Ping>()> Pings{*this, "Pings"};

  // Only these points answer, once; then the map closes.
  struct Point {
    std::int64_t Id = 0;
    engine::Vec2 At{0};
    std::string Name;
  };
  // At least one.
  void PickPoint(const std::vector<Point>& points, std::function<void(std::int64_t id)> picked);
  // Opens it there; without a name the place is told by its numbers.
  void ShowPlace(engine::Vec2 point, std::string name = {});
  // For a while, in place of the route: why there is none.
  void Tell(std::string text);
  // Where a finger would tap that point, in pixels from the lower left corner.
  engine::Vec2 PlaceOnScreen(engine::Vec2 point) const;

  void OnOpened() override;
  void OnClosed() override;
  bool HidesWorld() const override { return Open && covers_; }
  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;

 private:
  void FindLand();  // which parts of it have pictures
  void NameAreas();
  void ShowAll(const std::vector<Point>& points);
  void Refresh(double now);
  void DrawButtons(engine::Gui& gui, engine::Rect at);
  void DrawPoint(engine::Gui& gui, engine::Rect at);
  void DrawRoute(engine::Gui& gui, engine::Rect at);

  MapView map_;
  std::uint32_t generation_ = 0;
  int fromColumn_ = 0, fromRow_ = 0;
  std::vector<MapMark> areas_;
  std::optional<engine::Vec2> point_;  // that was tapped or shown
  std::string pointName_;
  std::string target_;  // of the route
  std::string told_;
  std::optional<double> toldSince_;  // none: nobody has seen it yet
  std::function<void(std::int64_t)> picked_;
  engine::Rect land_;            // where the map was drawn last
  float unit_ = 1, height_ = 0;  // of the screen, in pixels
  double refreshed_ = -1;
  bool centred_ = false;
  bool covers_ = false;  // the screen, since the last repaint
};

}  // namespace hud
