#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace gamedata {
class GameDataContext;
}

namespace features {

// The name of the land that the own character comes to, for a few seconds across the screen. Lives
// on his object.
class ZoneBanner : public engine::Component {
 public:
  struct Room {
    std::function<bool()> IsCovered;                // nobody can see it yet
    std::function<float(float screenWidth)> Width;  // that is free in the middle
    std::function<void(engine::Rect)> Takes = {};   // told in each frame in which it shows
  };
  ZoneBanner(const gamedata::GameDataContext& data, Room room)
      : data_(data), room_(std::move(room)) {}

  // What the region is called; empty: nothing.
  std::string RegionName(std::uint16_t region) const;
  // Of that region's zone, once for each change of zone; whoever goes to and fro over a border
  // knows them both.
  void EnterRegion(std::uint16_t region);
  void ShowZoneBanner(std::string_view zoneKey);

  void OnGui(engine::Gui& gui) override;

 private:
  const gamedata::GameDataContext& data_;
  Room room_;
  std::string zone_, left_, lines_[3];
  double leftAt_ = 0;
  double since_ = -1;  // -1: not seen yet
};

}  // namespace features
