#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/hud_values.h"
#include "hud/kit/map_view.h"
#include "hud/kit/masked_picture.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/minimap/minimap_image.h"
#include "world/player/surroundings.h"

namespace world {
struct EntityRecord;
}

namespace hud {

// Somebody of the party or the academy, wherever he is. Points are those that the player reads as X
// and Y.
struct MinimapMate {
  engine::Vec2 At{0};
  bool Academy = false;
};

// The land around the own character, in the upper right corner: who is near, and in which direction
// everything else lies.
class Minimap final : public HudPanel {
 public:
  static constexpr float Nearest = 256, Farthest = 64, ZoomStep = 19.2f;  // units a region

  explicit Minimap(HudKit& kit);

  world::Surroundings Around;  // written with each world

  // These answers hold until the next one.
  engine::Callback<std::span<const engine::Vec2>()> QuestSignPoints{*this, "QuestSignPoints"};
  engine::Callback<std::span<const MinimapMate>()> MinimapMates{*this, "MinimapMates"};
  engine::Callback<std::vector<MapView::Ping>()> MinimapPings{*this, "MinimapPings"};
  engine::Callback<bool(std::string_view name)> IsPartyMember{*this, "IsPartyMember"};
  engine::Callback<void()> ToggleWorldMap{*this, "ToggleWorldMap"};
  engine::Callback<void(engine::Vec2 point)> Tapped{*this, "Tapped"};

  // Once a frame, before the interface is drawn.
  void Step(double now, double seconds);
  int Compositions() const { return image_.Compositions(); }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  void AnimateMinimapZoom(double seconds);
  void DrawLand(engine::Gui& gui);
  void DrawEntities(engine::Gui& gui);
  void FindSigns();
  std::string_view MinimapSignFor(const world::EntityRecord& entity) const;
  void DrawQuestSigns(engine::Gui& gui) const;
  void DrawMates(engine::Gui& gui) const;
  void DrawPings(engine::Gui& gui) const;
  // At its place, or as an arrow at the rim that points there.
  void DrawSign(engine::Gui& gui, engine::Vec2 point, std::string_view sign,
                std::string_view arrow) const;
  void DrawTitle(engine::Gui& gui);
  void NameArea();
  void DrawButtons(engine::Gui& gui);
  void HandleMinimapTap(engine::Gui& gui);
  engine::Vec2 OwnPoint() const;
  float UnitsPerPoint() const;  // of the map on the disc

  struct EntitySign {
    engine::Vec2 At;  // x and z in the world
    float Size;
    engine::Handle<engine::Texture> Picture;
  };
  std::vector<EntitySign> signs_;  // of whoever is near, as of the last look
  double foundAt_ = -1;

  MinimapImage image_;
  MaskedPicture disc_;
  int area_ = -1;  // whose names these are, with the dungeon that it belongs to
  std::uint16_t dungeon_ = 0;
  std::uint32_t areaData_ = 0;
  std::string title_, floor_;
  engine::Vec2 pressedAt_{0};
};

}  // namespace hud
