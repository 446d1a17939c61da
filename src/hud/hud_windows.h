/*
 * Lists the windows and panels that the HUD has room for, and ties each field to the registry of
 * its kind. A feature makes its part and calls `HudKit::Show`, which looks for the field by the
 * part's class, first in `Windows.Fields` and then in `Panels.Fields`, and hands the part over.
 * Opening, closing and asking for a window later take the same way, but through `Windows.Fields`
 * alone. Both registries write to one draw log. A class without a field here makes `Show` throw,
 * so a new kind of part starts with a line in this struct.
 */
#pragma once

#include "hud/panels/hud_panels.h"
#include "hud/registry/hud_draw_log.h"
#include "hud/registry/hud_window_registry.h"
#include "hud/registry/part_field.h"

namespace hud {

// The third argument is the base class by which the registry knows its parts. `HudKit::FindWindow`
// casts what it finds in `Windows.Fields` down to `HudWindow` without a check, so fields given
// `Windows` must be declared through this alias.
template <class Window>
using WindowField = PartField<Window, HudWindowRegistry, HudWindow>;
// The counterpart for panels. `HudKit::Open`, `Close` and `IsOpen` don't search these fields;
// asking them for a panel's class throws once there is a HUD.
template <class Panel>
using PanelField = PartField<Panel, HudPanels, HudPanel>;

// All parts that the HUD can have, each in a field of its own that is empty until a feature hands
// its part over. Those to come stand here already: whoever makes one rebuilds nothing else.
struct HudWindows {
  // `Panels` may take `DrawLog` here because that member is declared before it; the order of
  // declaration counts, not the order of the initializers.
  explicit HudWindows(const HudLayout& layout) : Panels(layout, DrawLog) {}

  // Must stay above the two registries, which receive it while they are made. The registries in
  // turn must stay above the fields, which receive them. Destruction runs the other way: fields
  // first, the log last.
  HudDrawLog DrawLog;
  HudWindowRegistry Windows{DrawLog};
  HudPanels Panels;

  // The main windows.
  WindowField<class CharacterInfoWindow> CharacterInfo{Windows};
  // The word `class` inside the brackets declares the window's class in this namespace on the
  // spot. That is why no window's header is included here, and why a change to a window doesn't
  // rebuild the users of this struct.
  WindowField<class InventoryWindow> Inventory{Windows};
  WindowField<class SkillsWindow> Skills{Windows};
  WindowField<class ActionWindow> ActionPage{Windows};
  WindowField<class PartyWindow> Party{Windows};
  // Called a panel, but declared as a window like several below, so `HudKit::Open` and `Close` can
  // reach it. The alias decides what a part is, not the name of its class.
  WindowField<class PartyQuickPanel> PartyQuick{Windows};
  WindowField<class QuestWindow> Quest{Windows};
  WindowField<class AcademyWindow> Academy{Windows};
  WindowField<class FriendsWindow> Friends{Windows};
  WindowField<class GuildWindow> Guild{Windows};
  WindowField<class GuildLevelUpWindow> GuildLevelUp{Windows};
  WindowField<class PracticeWindow> Practice{Windows};
  // The field's name plays no part in the lookup, which goes by class alone: `Show` with a
  // `SkillWithdrawalWindow` lands here. Fields can be renamed without touching the features that
  // hand their parts over.
  WindowField<class SkillWithdrawalWindow> Removal{Windows};

  // People of the town.
  WindowField<class NpcWindow> Npc{Windows};
  WindowField<class StoreWindow> Store{Windows};
  WindowField<class RemoteShopWindow> RemoteShop{Windows};
  WindowField<class StorageWindow> Storage{Windows};
  WindowField<class DealWindow> Deal{Windows};
  WindowField<class TradeInfoPanel> TradeInfo{Windows};

  // Things.
  WindowField<class AlchemyWindow> Alchemy{Windows};
  WindowField<class AutoAlchemyWindow> AutoAlchemy{Windows};
  WindowField<class GrantMagicWindow> GrantMagic{Windows};
  WindowField<class MagicPopWindow> MagicPop{Windows};
  WindowField<class MoonSwapWindow> MoonSwap{Windows};
  WindowField<class SkinChangeWindow> SkinChange{Windows};
  WindowField<class CompositeWindow> Composite{Windows};
  WindowField<class CheckConfirmWindow> CheckConfirm{Windows};
  WindowField<class ItemChestWindow> ItemChest{Windows};
  WindowField<class CollectionWindow> Collection{Windows};
  WindowField<class QuickSlotPicker> Picker{Windows};
  // Field and class share a name. Within this struct the plain name then means the field, so the
  // word `class` is needed to say the type; the same holds for `OpenMarketAlarm`, `Minimap` and
  // others below.
  WindowField<class WeaponSetBox> WeaponSetBox{Windows};

  // Pets and potions.
  WindowField<class CosPageWindow> CosPage{Windows};
  WindowField<class PetFilterWindow> PetFilter{Windows};
  WindowField<class AutoPotionWindow> AutoPotion{Windows};
  WindowField<class BuffTipBox> BuffTip{Windows};

  // Trade between players.
  WindowField<class ExchangeWindow> Exchange{Windows};
  WindowField<class StallWindow> Stall{Windows};
  WindowField<class StallNetworkWindow> StallNet{Windows};
  WindowField<class OpenMarketWindow> OpenMarket{Windows};
  WindowField<class OpenMarketAlarm> OpenMarketAlarm{Windows};
  WindowField<class ItemMallWindow> Mall{Windows};

  // Chat and other players.
  WindowField<class ChatWindow> Chat{Windows};
  WindowField<class ChatDrawers> Drawers{Windows};
  WindowField<class WholeChatBox> WholeChat{Windows};
  WindowField<class PlayerMenuPanel> PlayerMenu{Windows};
  WindowField<class PartyMatchWindow> PartyMatch{Windows};
  WindowField<class GuardianWindow> Guardian{Windows};
  WindowField<class PartySummonWindow> PartySummon{Windows};
  WindowField<class ReputationWindow> Reputation{Windows};
  WindowField<class FreePvpWindow> FreePvp{Windows};
  WindowField<class JobAliasWindow> JobAlias{Windows};
  WindowField<class JobRanksWindow> JobRanks{Windows};
  WindowField<class PreviousJobWindow> PreviousJob{Windows};
  WindowField<class TeamGamesWindow> TeamGames{Windows};
  WindowField<class GhostHuntWindow> GhostHunt{Windows};

  // Guides and progress.
  WindowField<class GameGuideWindow> GameGuide{Windows};
  WindowField<class QuestInfoPanel> QuestInfo{Windows};
  WindowField<class OmbrelisMenuPanel> ObMenu{Windows};
  WindowField<class AutoHuntWindow> MacroOptions{Windows};
  WindowField<class RankingWindow> Ranking{Windows};
  WindowField<class UniqueHistoryWindow> UniqueHistory{Windows};
  WindowField<class UniqueDamagePanel> UniqueDamage{Windows};
  WindowField<class ChangeLogWindow> ChangeLog{Windows};
  WindowField<class SchedulesWindow> Schedules{Windows};
  WindowField<class AttendanceWindow> Attendance{Windows};
  WindowField<class AchievementsWindow> Achievements{Windows};
  WindowField<class TitlesManagerWindow> TitlesManager{Windows};
  WindowField<class SpDailyWindow> SpDaily{Windows};
  WindowField<class GmToolsWindow> GmTools{Windows};
  WindowField<class GmConsoleWindow> GmConsole{Windows};

  // Fortresses.
  WindowField<class FortressTaxWindow> FortressTax{Windows};
  WindowField<class FortressBusinessWindow> FortressBusiness{Windows};
  WindowField<class FortressWarApplyWindow> FortressWarApply{Windows};
  WindowField<class FortressMakeItemWindow> FortressMakeItem{Windows};
  WindowField<class FortressMapWindow> FortressMap{Windows};
  WindowField<class FortressGuildIntroWindow> FortressGuildIntro{Windows};
  WindowField<class FortressGpHistoryWindow> FortressGpHistory{Windows};

  // The game itself, the map, death.
  WindowField<class MainMenuWindow> Menu{Windows};
  WindowField<class SystemMenuWindow> SystemMenu{Windows};
  WindowField<class OptionsWindow> Options{Windows};
  WindowField<class WorldMapWindow> WorldMap{Windows};
  WindowField<class ReverseExtraWindow> ReverseExtra{Windows};
  WindowField<class ReviveWindow> Revive{Windows};
  WindowField<class ResurrectBox> Resurrect{Windows};
  WindowField<class BatteryAskBox> BatteryAsk{Windows};
  WindowField<class LoopAskPrompt> LoopAsk{Windows};

  // From here on the fields belong to `Panels`. `HudKit::ShowPart` comes to them only after it has
  // found no window of that class.
  PanelField<class PlayerFrame> PlayerFrame{Panels};
  PanelField<class PetFrame> PetFrame{Panels};
  PanelField<class TargetFrame> TargetFrame{Panels};
  // A panel in spite of its class's name: it must derive from `HudPanel`, and `HudKit::HasWindow`
  // doesn't find it but throws.
  PanelField<class TargetEquipmentWindow> TargetEquip{Panels};
  PanelField<class SiegeHudPanel> SiegeHud{Panels};
  PanelField<class BuffsPanel> Buffs{Panels};
  PanelField<class Minimap> Minimap{Panels};
  PanelField<class EventWordPanel> EventWord{Panels};
  PanelField<class ServerEventPanel> ServerEvent{Panels};
  PanelField<class SystemLogPanel> SystemLog{Panels};
  PanelField<class SideNotices> SideNotices{Panels};
  PanelField<class WornWarning> WornWarning{Panels};
  PanelField<class AvatarStrip> AvatarStrip{Panels};
  PanelField<class NoticesPanel> Notices{Panels};
  PanelField<class AutoAlchemyBadge> AutoAlchemyBadge{Panels};
  // This field and the next have the same class, so the type alone doesn't tell them apart. Code
  // that means one of the two has to name the field.
  PanelField<class CastingBar> Casting{Panels};
  PanelField<class CastingBar> QuestGather{Panels};
  PanelField<class CosBarPanel> CosBar{Panels};
  PanelField<class QuestTracker> QuestTracker{Panels};
  PanelField<class StatusLine> StatusLine{Panels};
  PanelField<class MenuButtons> MenuButtons{Panels};
  PanelField<class ExperienceBar> Underbar{Panels};
  PanelField<class TouchButtons> TouchButtons{Panels};
  PanelField<class TargetModesPanel> TargetModes{Panels};
  // Again two fields of one class, `DraughtSlots` and `QuickSlots`, told apart by their names and
  // not by their type.
  PanelField<class QuickSlotsPanel> DraughtSlots{Panels};
  PanelField<class QuickSlotsPanel> QuickSlots{Panels};
  PanelField<class WeaponSetsPanel> WeaponSets{Panels};
  PanelField<class BerserkPanel> Berserk{Panels};
  PanelField<class SpiritButton> Spirit{Panels};
};

}  // namespace hud
