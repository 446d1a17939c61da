#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "hud/hud_kit.h"
#include "hud/hud_windows.h"
#include "hud/layout/hud_layout_editor.h"
#include "hud/overlay/heads_on_screen.h"
#include "hud/overlay/hud_world_overlay.h"
#include "world/player/surroundings.h"

namespace world {
struct ViewState;
}

namespace hud {

// The interface while a character is in the world. Shows values and windows that others hand over,
// and answers through callbacks; never talks to a server. Made once by the app, on the object
// "Hud": it rests while no world is open, and what the player has begun is still there in the next
// one. Main thread only.
class GameHud : public engine::Component,
                public HudKit,
                public HudWindows,
                public engine::NamedMembers {
 public:
  // Without a view there is neither sun nor lightning.
  explicit GameHud(gamedata::GameDataContext& data, const world::ViewState* view = nullptr);
  ~GameHud() override;

  const world::Surroundings& World() const { return around_; }
  // Shows itself over that world until it is left: then all windows close.
  void EnterWorld(const world::Surroundings& around);
  void LeaveWorld();
  // Before another character shows: what belonged to the last one goes.
  void ForgetCharacter();

  HudScreen Screen() const;

  // By names from menus, links and scripts: "worldmap", "3", "Inventory"; also on a page of it:
  // "Guild relations". False: not understood, or nobody has made that window.
  bool OpenWindowByName(std::string_view name);
  // One of the main windows, by its number, and closes the others; 0 only closes them.
  void OpenMenuEntry(int mainKind);
  // In place of all windows; what he is at with others goes on behind it. False: it was open, and
  // what was changed in it is forgotten.
  bool ToggleLayoutEditor();
  // Before another player's question, say: all but what he is at with others, and a text that he
  // writes.
  void CloseOpenWindows();
  // As Escape and the phone's back key do: the chat folds last, then the system menu opens.
  void CloseTopWindow();
  bool IsWindowOpen(std::string_view name) const { return Windows.IsWindowOpen(name); }
  // The main window that is open, by its number, and where it stands; 0 without one. Quests don't
  // count: no tabs hang beside them.
  int GetOpenWindowRect(engine::Rect& at) const;
  // Whether taps are for it alone, wherever they fall.
  bool TakesTaps() const;
  // Everything that is reached by name: its own switches, each window and each panel.
  void Members(MemberTable& table) override;
  // Nobody answers these yet: "PcKey", "Inventory.DropGold".
  std::vector<std::string> UnfilledCallbacks();

  // Does what the key is for, or hands it on. False: it is for nothing.
  bool HandlePcKey(const KeyStroke& key);

  // A told scene has the whole screen: nothing here draws or hears, and questions wait.
  bool SceneShows = false;

  void OnGui(engine::Gui& gui) override;

 private:
  void HearKey(engine::Gui& gui);
  void HearWhileHidden(engine::Gui& gui);
  void DrawQuestions(engine::Gui& gui, const HudScreen& screen);
  void OnWindowToggled(std::string_view name, bool opened);
  void PlaceJoystick(double now);
  void DrawSystemTabs(engine::Gui& gui, const HudScreen& screen);

  world::Surroundings around_;
  const world::ViewState* view_;
  std::int64_t soundedAt_[2]{-1, -1};  // frames: of the last closing and opening
  HudFade stick_ = SteadyHudFade(1);
  HudWorldOverlay overlay_{Skin()};
  std::unique_ptr<hud::QuestTracker> quests_;

 public:
  HudLayoutEditor LayoutEditor{Skin(), Layout};
  HeadsOnScreen Heads{*this};
};

}  // namespace hud
