#pragma once

#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "hud/hud_callbacks.h"
#include "hud/hud_values.h"
#include "hud/hud_windows.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/question_boxes.h"
#include "hud/kit/skin_painter.h"

namespace gamedata {
class GameDataContext;
}
namespace world {
class EntityManager;
class PlayerController;
class WorldTerrain;
}  // namespace world

namespace hud {

// The interface while a character is in the world. Shows values and windows that others hand over,
// and answers through callbacks; never talks to a server. On the object "Hud", new with each entry
// into the world; main thread only.
class GameHud : public engine::Component, public HudWindows, public HudValues, public HudCallbacks {
 public:
  struct Services {
    gamedata::GameDataContext& Assets;
    engine::Handle<world::WorldTerrain> World;
    engine::Handle<world::PlayerController> Player;
    engine::Handle<world::EntityManager> Entities;
  };
  explicit GameHud(Services services);
  ~GameHud() override;

  const SkinPainter& Skin() const { return skin_; }
  const Services& World() const { return services_; }
  HudScreen Screen() const;

  // By names from menus, links and scripts: "worldmap", "3", "Inventory". False: not understood, or
  // nobody has made that window.
  bool OpenWindowByName(std::string_view name);
  bool IsWindowOpen(std::string_view name) const { return Windows.IsWindowOpen(name); }
  // Nobody answers these yet: "Inventory.DropGold".
  std::vector<std::string> UnfilledCallbacks();

  void OnGui(engine::Gui& gui) override;

 private:
  void DrawQuestions(engine::Gui& gui, const HudScreen& screen);

  Services services_;
  SkinPainter skin_;

 public:
  QuestionBoxes Questions{skin_};  // over all windows
  ItemDragState Drag;              // shared by whatever has slots
};

}  // namespace hud
