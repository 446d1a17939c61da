/*
 * Gives the console its words for windows of the interface. A table pairs each word with a window
 * name and hands the state commands a check and a closing action for it; "npc" covers three
 * windows as one; CloseOthers sweeps the registry of windows; "open" goes to the console itself.
 * Callbacks fetch the HUD through WorldHud each time they run, so a HUD made later is found; those
 * that close a single word need one to exist.
 */
#include "devtools/console/hud_commands.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>

#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/member_path.h"
#include "devtools/console/state_commands.h"
#include "engine/platform/texts.h"
#include "features/npc/npc_talk.h"
#include "hud/game_hud.h"
#include "hud/registry/window_rows.h"

namespace devtools {

void AddHudCommands(DevConsole& console, StateCommands& state, app::TornvaleApp& app) {
  const auto& hud = app.Features.Get<app::WorldHud>();
  constexpr std::pair<const char*, std::string_view> Windows[] = {
      {"quest", "Quest"},         {"skills", "Skills"},        {"party", "Party"},
      {"inventory", "Inventory"}, {"character", "Character"},  {"action", "Action"},
      {"friends", "Community"},   {"worldmap", "WorldMap"},    {"system", "System"},
      {"macro", "MacroOptions"},  {"autopotion", "AutoPotion"}};
  // The callbacks outlive this loop: name is copied as a view of a string literal, which stays
  // valid, and hud refers to a feature that must live as long as they do.
  for (const auto& [word, name] : Windows)
    state.AddWindow(
        word, [&hud, name] { return hud.Hud() && hud.Hud()->IsWindowOpen(name); },
        [&hud, name] { hud.Hud()->Windows.CloseWindow(name); });
  // They belong to one talk, and end with it.
  constexpr std::string_view Talk[] = {"Npc", "Store", "Storage"};
  state.AddWindow(
      "npc",
      [&hud, Talk] {
        // One open window of the three is enough for "npc" to count as open.
        return hud.Hud() && std::ranges::any_of(Talk, [&](std::string_view name) {
                 return hud.Hud()->IsWindowOpen(name);
               });
      },
      [&hud, &app, Talk] {
        app.Features.Get<features::NpcTalk>().EndTalk();
        for (const std::string_view name : Talk) hud.Hud()->Windows.CloseWindow(name);
      });
  state.CloseOthers = [&hud] {
    std::vector<std::string> closed;
    if (!hud.Hud()) return closed;
    for (const hud::WindowRow& row : hud::WindowRows()) {
      // A row that stays gives null just like a window that isn't found, so the next line skips
      // both.
      const hud::HudWindow* window = row.Stays ? nullptr : hud.Hud()->Windows.Find(row.Name);
      if (!window || !window->IsOpen()) continue;
      hud.Hud()->Windows.CloseWindow(row.Name);
      closed.push_back(engine::ToLower(row.Name));
    }
    return closed;
  };
  // Also without a server.
  const auto open = [&console, &hud, &app](const DevCommandLine& command) {
    const std::string what = command.Rest(0);
    hud::GameHud* shown = hud.Hud();
    if (!shown) return console.ReplyDevCommand(command, "fail: no interface");
    try {
      // A window's name is tried first, and only what isn't one is taken as a member path. A bad
      // path throws, which becomes the "fail: " reply below.
      if (!shown->OpenWindowByName(what)) InvokeDevMethodPath(*shown, app, what);
      console.ReplyDevCommand(command, "ok");
    } catch (const std::exception& error) {
      console.ReplyDevCommand(command, std::string("fail: ") + error.what());
    }
  };
  console.Add("open", open, true);
}

}  // namespace devtools
