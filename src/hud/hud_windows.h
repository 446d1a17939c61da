#pragma once

#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panels.h"
#include "hud/registry/hud_draw_log.h"
#include "hud/registry/hud_window_registry.h"
#include "hud/registry/part_field.h"

namespace hud {

class ActionWindow;
class AvatarStrip;
class BuffsPanel;
class CharacterInfoWindow;
class ChatDrawers;
class ChatWindow;
class ExperienceBar;
class InventoryWindow;
class MainMenuWindow;
class MenuButtons;
class Minimap;
class NoticesPanel;
class OptionsWindow;
class PlayerFrame;
class PlayerMenuPanel;
class QuestTracker;
class QuickSlotPicker;
class QuickSlotsPanel;
class SideNotices;
class SkillsWindow;
class StatusLine;
class StoreAmountBox;
class SystemLogPanel;
class SystemMenuWindow;
class TargetFrame;
class TargetModesPanel;
class TooltipWindow;
class TouchButtons;
class WorldMapWindow;
class WornWarning;

template <class Window>
using WindowField = PartField<Window, HudWindowRegistry, HudWindow>;
template <class Panel>
using PanelField = PartField<Panel, HudPanels, HudPanel>;

// All parts of the HUD, each in a field of its own that is empty until a feature hands it over.
struct HudWindows {
  HudLayout Layout;
  HudDrawLog DrawLog;
  HudWindowRegistry Windows{DrawLog};
  HudPanels Panels{Layout, DrawLog};

  WindowField<CharacterInfoWindow> CharacterInfo{Windows};
  WindowField<ChatWindow> Chat{Windows};
  WindowField<ChatDrawers> Drawers{Windows};  // of the chat
  WindowField<ActionWindow> ActionPage{Windows};
  WindowField<QuickSlotPicker> Picker{Windows};
  WindowField<InventoryWindow> Inventory{Windows};
  WindowField<MainMenuWindow> Menu{Windows};
  WindowField<OptionsWindow> Options{Windows};
  WindowField<PlayerMenuPanel> PlayerMenu{Windows};
  WindowField<SkillsWindow> Skills{Windows};
  WindowField<StoreAmountBox> StoreBox{Windows};
  WindowField<SystemMenuWindow> SystemMenu{Windows};
  WindowField<TooltipWindow> Tooltip{Windows};
  WindowField<WorldMapWindow> WorldMap{Windows};

  PanelField<hud::PlayerFrame> PlayerFrame{Panels};
  PanelField<hud::WornWarning> WornWarning{Panels};
  PanelField<hud::AvatarStrip> AvatarStrip{Panels};
  PanelField<BuffsPanel> Buffs{Panels};
  PanelField<hud::TargetFrame> TargetFrame{Panels};
  PanelField<hud::Minimap> Minimap{Panels};
  PanelField<hud::SideNotices> SideNotices{Panels};
  PanelField<hud::QuestTracker> QuestTracker{Panels};
  PanelField<ExperienceBar> Underbar{Panels};
  PanelField<QuickSlotsPanel> DraughtSlots{Panels}, QuickSlots{Panels};
  PanelField<TargetModesPanel> TargetModes{Panels};
  PanelField<NoticesPanel> Notices{Panels};
  PanelField<hud::StatusLine> StatusLine{Panels};
  PanelField<SystemLogPanel> SystemLog{Panels};
  PanelField<hud::MenuButtons> MenuButtons{Panels};
  PanelField<hud::TouchButtons> TouchButtons{Panels};
};

}  // namespace hud
