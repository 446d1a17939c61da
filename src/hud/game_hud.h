#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "hud/hud_callbacks.h"
#include "hud/hud_values.h"
#include "hud/hud_windows.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/question_boxes.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout_editor.h"
#include "hud/overlay/hud_world_overlay.h"

namespace gamedata {
class GameDataContext;
}
namespace world {
class EntityManager;
class PlayerController;
class WorldTerrain;
struct ViewState;
}  // namespace world

namespace hud {

class QuickSlotBar;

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
    const world::ViewState* View = nullptr;  // none: neither sun nor lightning
  };
  explicit GameHud(Services services);
  ~GameHud() override;

  const SkinPainter& Skin() const { return skin_; }
  const Services& World() const { return services_; }
  HudScreen Screen() const;

  // By names from menus, links and scripts: "worldmap", "3", "Inventory". False: not understood, or
  // nobody has made that window.
  bool OpenWindowByName(std::string_view name);
  // One of the main windows, by its number, and closes the others; 0 only closes them.
  void OpenMenuEntry(int mainKind);
  // In place of all windows. False: it was open, and what was changed in it is forgotten.
  bool ToggleLayoutEditor();
  // As Escape and the phone's back key do: the chat folds last, then the system menu opens.
  void CloseTopWindow();
  bool IsWindowOpen(std::string_view name) const { return Windows.IsWindowOpen(name); }
  // The main window that is open, by its number, and where it stands; 0 without one. Quests don't
  // count: no tabs hang beside them.
  int GetOpenWindowRect(engine::Rect& at) const;
  // Everything that is reached by name: its own switches, each window and each panel.
  void Members(MemberTable& table);
  // Nobody answers these yet: "MenuAction", "Inventory.DropGold".
  std::vector<std::string> UnfilledCallbacks();

  // Does what the key is for, or hands it on. False: it is for nothing.
  bool HandlePcKey(const KeyStroke& key);

  void OnGui(engine::Gui& gui) override;

 private:
  void HearKey(engine::Gui& gui);
  void DrawQuestions(engine::Gui& gui, const HudScreen& screen);
  void OnWindowToggled(std::string_view name, bool opened);
  void PlaceJoystick(double now);
  void DrawSystemTabs(engine::Gui& gui, const HudScreen& screen);

  Services services_;
  std::int64_t soundedAt_[2]{-1, -1};  // frames: of the last closing and opening
  HudFade stick_ = SteadyHudFade(1);
  SkinPainter skin_;
  HudWorldOverlay overlay_{skin_};

 public:
  QuestionBoxes Questions{skin_};  // over all windows
  ItemDragState Drag;              // shared by whatever has slots
  HudLayoutEditor LayoutEditor{skin_, Layout};
  std::unique_ptr<QuickSlotBar> Quick;
};

}  // namespace hud
