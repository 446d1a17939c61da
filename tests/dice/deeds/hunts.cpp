/*
 * Lets the played character hunt by itself, and sets, disturbs and watches that hunt. PlanHunt
 * hands over whole macro settings, while TickBox changes one setting by taps in the hunt's window.
 * LookOn starts a hunt, or lets time pass while one runs; ComesBetween and SleepOnIt return false
 * until one does. HuntDeeds hands out the table of these deeds as a span over static storage, so
 * it stays valid after the call.
 */
#include <algorithm>
#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/window/hunt_windows.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"
#include "world/terrain/view_state.h"

// Hunting by itself, as he has it go on, and whatever comes between. What must come of it the rules
// say.
namespace dice {
namespace {

automation::AutoHuntEngine& HuntOf(Player& player) {
  return player.Get<automation::AutoHunt>().Engine();
}

// As the hunt's window has it set.
bool PlanHunt(Player& player) {
  auto& settings = player.Get<automation::HuntSettings>();
  const gamedata::ReferenceData& data = player.Get<gamedata::GameDataContext>().Data();
  const auto any = [&player](int below) { return player.Dice.Integer(0, below); };
  // Works on a copy of what is set, so whatever is not thrown below, the potions for one, stays as
  // it was. The skill lists are emptied first, or an earlier plan would linger in them.
  automation::MacroSettings macro = settings.Macro();
  macro.AttackSkills.assign(automation::SkillCellCount, 0);
  macro.BuffSkills.assign(automation::SkillCellCount, 0);
  macro.FightOnly.clear();
  for (const std::uint32_t skill : player.Own().Skills) {
    const gamedata::SkillRow* row = data.SkillById(skill);
    // Unknown and passive skills are left out, and one in three of the rest, so that plans differ
    // for the same character. A skill that neither strikes nor is a timed buff lands in no list.
    if (!row || row->Passive || player.OneIn(3)) continue;
    if (row->Strikes()) {
      automation::AddToMacroList(macro.AttackSkills, skill);
    } else if (row->TimedBuff) {
      automation::AddToMacroList(macro.BuffSkills, skill);
      if (player.OneIn(3)) macro.FightOnly.push_back(skill);
    }
  }
  if (player.OneIn(2)) std::ranges::reverse(macro.AttackSkills);
  macro.OrderIndex = any(2);
  // The bound itself is not drawn: any(8) gives 0 to 7, and the index is 1 to 8.
  macro.RangeIndex = 1 + any(8);
  macro.ReviveIndex = any(3);
  macro.BerserkIndex = any(3);
  macro.PickLoot = !player.OneIn(5);
  macro.FightBack = !player.OneIn(5);
  macro.ReturnToCentre = !player.OneIn(4);
  macro.SleepMode = !player.OneIn(3);
  macro.SleepMinutes = 1 + any(3);
  // The text has to be taken before the settings are moved away.
  player.With = macro.ToText();
  settings.AdoptMacroSettings(std::move(macro));
  return true;
}

// He leaves his character to itself for a while, where there is something to hunt.
bool LookOn(Player& player) {
  if (player.Own().LifeState == 2) return false;
  const bool prey = player.Anybody([](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Monster;
  }) != 0;
  // One call starts the hunt or walks to where there is one, and a later call looks on. The button
  // toggles, so it is pressed only while no hunt runs.
  if (!HuntOf(player).IsHunting()) {
    if (prey)
      player.Hud().TouchButtons->ToggleHunt();
    else
      player.GoToHunt();
    return true;
  }
  const float seconds = player.Dice.Float(30, 240);
  player.With = fmt::format("for {:.0f} s", seconds);
  player.Sees.LookOn(seconds);
  return true;
}

// While he hunts, and nobody looks after him.
bool ComesBetween(Player& player) {
  if (!HuntOf(player).IsHunting()) return false;
  constexpr const char* Orders[] = {"!gauge 5",
                                    "!drop 61401",
                                    "!drop 61401",
                                    "!monster 1933 8 5",
                                    "!monster 1933 20 -10 champion",
                                    "!hurt 500",
                                    "!as Isolde fight",
                                    "!die",
                                    "!level",
                                    "!give 71 60",  // they fill his bag
                                    "!gold 500000"};
  player.Say(*player.Any(Orders));
  player.Sees.LookOn(player.Dice.Float(20, 60));
  return true;
}

// The screen is dark for a while, and he hunts on.
bool SleepOnIt(Player& player) {
  if (!HuntOf(player).IsHunting() || player.Get<world::ViewState>().PowerSaveOn) return false;
  player.Hud().TouchButtons->EnterPowerSave();
  player.Sees.LookOn(player.Dice.Float(15, 120));
  return true;
}

// What a box of the hunt's window is about.
struct Box {
  int Page, Part;
  std::string_view Control;
  bool (*Now)(const automation::HuntSettings& settings);
};
using Settings = automation::HuntSettings;
constexpr Box Boxes[] = {
    {0, 0, "drinks", [](const Settings& all) { return all.Macro().Potion.On; }},
    {0, 0, "cure", [](const Settings& all) { return all.Macro().Potion.Cure; }},
    {2, 0, "centre", [](const Settings& all) { return all.Macro().ReturnToCentre; }},
    {2, 0, "fight back", [](const Settings& all) { return all.Macro().FightBack; }},
    {2, 0, "loot", [](const Settings& all) { return all.Macro().PickLoot; }},
    {2, 0, "sleep", [](const Settings& all) { return all.Macro().SleepMode; }},
    {3, 0, "on", [](const Settings& all) { return all.AutoParty().On; }},
    {3, 0, "invite", [](const Settings& all) { return all.AutoParty().InviteNames; }},
    {4, 0, "goes", [](const Settings& all) { return all.Town().On; }},
    {4, 0, "full", [](const Settings& all) { return all.Town().WhenFull; }},
    {4, 0, "low", [](const Settings& all) { return all.Town().WhenPotionsAreLow; }},
    {4, 0, "mends", [](const Settings& all) { return all.Town().Repairs; }},
    {4, 4, "walks", [](const Settings& all) { return all.Town().WalksBack; }},
    {6, 0, "stats", [](const Settings& all) { return all.Extras().Stats.On; }},
    {6, 1, "learns", [](const Settings& all) { return all.Extras().SkillUp.On; }},
    {6, 2, "alerts", [](const Settings& all) { return all.Extras().Alerts.On; }},
    {6, 3, "steals", [](const Settings& all) { return all.Extras().KillSteal.On; }},
    {6, 4, "counts", [](const Settings& all) { return all.Extras().Statistics; }},
    {6, 6, "lures", [](const Settings& all) { return all.Extras().Lure.On; }}};

// Opens its page, and the next time ticks it and saves: then it counts, and stays so.
bool TickBox(Player& player) {
  constexpr double Holds = 30;
  auto& window = player.Get<automation::HuntWindows>().Window();
  // The choice has to last from the call that opens the page to the one that ticks, so Fancy is
  // told how long to hold it.
  const Box& box = Boxes[player.Fancy(std::size(Boxes), Holds)];
  player.With = box.Control;
  const engine::GuiId in("MacroOptions");
  const auto at =
      player.Engine().Interface().PointOn(player.Hud(), engine::GuiId(box.Control).In(in));
  const auto save = player.Engine().Interface().PointOn(player.Hud(), engine::GuiId("save").In(in));
  if (!window.IsOpen() || window.Page != box.Page || !at || !save) {
    window.OpenOnPage(box.Page, box.Part);
    return true;
  }
  // Asked only once the page is open: without premium time he may look at it, but ticks nothing.
  if (player.Get<automation::HuntRights>().PremiumSeconds() <= 0 || player.Hud().Questions.IsOpen())
    return false;
  const std::int64_t begun = player.Engine().Time().Frame();
  engine::InputScript& script = player.Engine().Inputs().Script();
  // Presses in one frame and lets go in the next. With begun at 100 the three taps go down at 101,
  // 105 and 109 and up at 102, 106 and 110.
  const auto tap = [&](engine::Vec2 point, int after) {
    script.Press(engine::ScriptMoment::Frame(begun + after), 1, point);
    script.Release(engine::ScriptMoment::Frame(begun + after + 1), 1, point);
  };
  // Without this save a box ticked but not saved would spoil the test: the setting is off, the tap
  // clears the box, and the last save leaves the setting off, with no change to see.
  tap(*save, 1);  // what he had changed before
  tap(*at, 5);
  tap(*save, 9);
  // Up to frame begun + 4 the old value is read anew at each look, because the first save may
  // still change it, and the expectation can't come true. From begun + 5, when the box is pressed,
  // it stays fixed and the setting must come to differ from it. The check runs after this call has
  // ended, so it holds the engine, the settings and the static table, but not player.
  player.Sees.Expect(fmt::format("What he ticks counts: {}", box.Control),
                     [&engine = player.Engine(), &settings = player.Get<Settings>(), &box, begun,
                      was = box.Now(player.Get<Settings>())]() mutable {
                       if (engine.Time().Frame() <= begun + 4) was = box.Now(settings);
                       return box.Now(settings) != was;
                     });
  return true;
}

constexpr Deed Rows[] = {{"plan the hunt", 6, PlanHunt},
                         {"tick a box of the hunt", 10, TickBox},
                         {"look on as he hunts", 30, LookOn},
                         {"something comes between", 20, ComesBetween},
                         {"sleep while he hunts", 6, SleepOnIt}};

}  // namespace

std::span<const Deed> HuntDeeds() {
  return Rows;
}

}  // namespace dice
