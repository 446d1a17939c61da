/*
 * Lets a script talk to an NPC and choose from the menu. "talk" looks for the NPC among the
 * entities in sight and, failing that, walks across the map to where it stands; "npcmenu" lists
 * the lines of the open window or presses one. Talking takes many frames, so a routine or a
 * delayed reply reports how it ended. The descriptions of the window made here also serve other
 * commands and the "state" report.
 */
#include "devtools/console/town_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "automation/walk/map_walker.h"
#include "devtools/console/descriptions.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/state_commands.h"
#include "devtools/staging/stage.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/store/wanted.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/game_hud.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_window.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

TownCommands::TownCommands(DevConsole& console, StateCommands& state, Stage& stage)
    : console_(console), stage_(stage) {
  console.Add("talk", [this](const DevCommandLine& command) { DevCommandTalk(command); });
  console.Add("npcmenu", [this](const DevCommandLine& command) { DevCommandNpcMenu(command); });
  state.AddLine(StateCommands::Line::NpcWindow, [this] {
    return "npc window " + (stage_.Hud().Npc->Open ? "open: " + LinesNow() : "closed");
  });
}

// Labels and keys belong together by index, so both lists must have the same length. A first line
// "Buy" with the key "SHOP" becomes "1. Buy [SHOP]"; without a key the brackets are dropped.
std::vector<std::string> TownCommands::Lines() const {
  const hud::NpcWindow& window = *stage_.Hud().Npc;
  std::vector<std::string> lines = window.NpcOptionLabels();
  const std::vector<std::string> keys = window.NpcOptionKeys();
  for (std::size_t i = 0; i < lines.size(); ++i)
    lines[i] =
        fmt::format("{}. {}{}", i + 1, lines[i], keys[i].empty() ? "" : " [" + keys[i] + "]");
  return lines;
}

std::string TownCommands::LinesNow() const {
  return fmt::format("{}", fmt::join(Lines(), " | "));
}

std::string TownCommands::DescribeNpcWindow() const {
  return stage_.Hud().Npc->Open ? "window: " + LinesNow() : "no window";
}

bool TownCommands::AnyOpen() const {
  return std::ranges::any_of(
      std::initializer_list<std::string_view>{"Npc", "Storage", "Store"},
      [this](std::string_view name) { return stage_.Hud().IsWindowOpen(name); });
}

bool TownCommands::RewardOpen() const {
  return stage_.Hud().Quest && stage_.Hud().Quest->IsRewardOpen();
}

// Each part brings its own leading comma, so the result can be put behind another text and is
// empty if none of these windows is open.
std::string TownCommands::WindowsBeside() const {
  std::string open;
  if (RewardOpen()) open += ", reward window open";
  if (stage_.Hud().IsWindowOpen("Store")) open += ", store open";
  if (stage_.Hud().IsWindowOpen("Storage")) open += ", storage open";
  return open;
}

void TownCommands::DevCommandTalk(const DevCommandLine& command) {
  const std::string who = command.Rest(0);
  if (who.empty()) return console_.ReplyDevCommand(command, "fail: talk <npc>");
  const gamedata::Wanted wanted(stage_.Get<gamedata::GameDataContext>(), who);
  const std::uint32_t id = world::FindNpcByName(stage_.Entities(), stage_.Data(), wanted,
                                                {net::EntityKind::Npc, net::EntityKind::Gate});
  if (id != 0) {
    // The former talk is ended first, because the routine waits for its windows to close and gives
    // up if one stays open.
    stage_.Get<features::NpcTalk>().EndTalk();
    stage_.App().Start(MakeDevTalkRoutine(command, id));
    return;
  }
  // Nobody in sight goes by that name, so it is looked up as a reference id, which does not need
  // the NPC to be near.
  const std::uint32_t refId = FindNpcRefId(stage_, who);
  if (refId == 0) return console_.ReplyDevCommand(command, "fail: no NPC " + who);
  TalkAfterWalk(command, refId);
}

void TownCommands::TalkAfterWalk(const DevCommandLine& command, std::uint32_t refId) {
  constexpr double Longest = 180;  // seconds
  const std::string name = DisplayName(stage_, refId);
  auto& walker = stage_.Get<automation::MapWalker>();
  auto& talk = stage_.Get<features::NpcTalk>();
  // Called on arrival. Only then is the NPC in sight and its entity id to be found. If it is not
  // there, this only writes to the log; the wait below then sees neither a walk nor a talk and
  // sends the failure.
  const auto speak = [this, &talk, refId] {
    const std::uint32_t id = world::NearestEntityWithRef(stage_.Entities(), refId);
    if (id == 0)
      return engine::LogGame(fmt::format("DEVCMD talk: {} not in sight on arrival", refId));
    talk.EndTalk();
    stage_.Entities().Taps.SelectEntity(id);
    talk.TalkTo(id);
  };
  if (!walker.MapWalkToNpc(refId, speak))
    return console_.ReplyDevCommand(command, fmt::format("fail: {} has no place to walk to", name));
  engine::LogGame("DEVCMD talk: walking to " + name);
  const auto fail = [&walker] {
    return fmt::format("fail: no window after the walk ({})",
                       walker.IsWalking() ? "still walking" : "walk ended");
  };
  // The wait ends with an open window, or once neither a walk nor a talk is under way. The second
  // case is a failure, so the window is checked again for the reply. The same failure text serves
  // when 180 seconds have passed.
  stage_.App().Start(console_.ReplyDevCommandWhen(
      command, Longest,
      [this, &walker, &talk] {
        return stage_.Hud().Npc->Open || (!walker.IsWalking() && !talk.IsPending());
      },
      [this, name, fail] {
        return stage_.Hud().Npc->Open ? fmt::format("ok {} {}", name, DescribeNpcWindow()) : fail();
      },
      fail));
}

// Far means more than 150 beyond the talking reach: with a reach of 50, anything over 200. An
// entity that is gone is not far, so true also means that it was found.
bool TownCommands::IsFar(std::uint32_t id) const {
  constexpr float Farther = 150;  // than one talks
  const world::EntityRecord* one = stage_.Entities().Entities.Find(id);
  return one && world::DistanceToEntity(stage_.Entities(), id) >
                    features::NpcTalk::ReachOf(one->Kind()) + Farther;
}

// The last steps are the talk's own business, so are a refusal and a second try.
engine::Routine TownCommands::MakeDevTalkRoutine(DevCommandLine command, std::uint32_t id) {
  constexpr double Closes = 3, Opens = 60;  // seconds
  const engine::Clocks& time = stage_.App().OwnEngine().Time();
  const double asked = time.RealTime();
  // Asked again around each wait, since the character may leave the world between two frames.
  const auto gone = [this] { return !console_.IsInWorld(); };
  while (!gone() && AnyOpen() && time.RealTime() - asked < Closes) co_await engine::NextFrame();
  if (gone()) {
    console_.ReplyDevCommand(command, DevConsole::NotInWorld);
    co_return;
  }
  if (AnyOpen()) {
    console_.ReplyDevCommand(command, "fail: another NPC window is still open");
    co_return;
  }
  auto& talk = stage_.Get<features::NpcTalk>();
  auto& walker = stage_.Get<automation::MapWalker>();
  // Described before the walk, so the replies can still name the NPC if the entity is gone by
  // then.
  const std::string who = DescribeEntity(stage_, id);
  if (IsFar(id)) {
    // Find can be followed unchecked, as IsFar has just found the entity and no frame has passed
    // since. Both references are used up before the next co_await, after which they might no
    // longer hold.
    const world::EntityRecord& one = *stage_.Entities().Entities.Find(id);
    const world::WorldTerrain& land = *stage_.Hud().World().World;
    // Shared with the walker's callback, which may still be kept, or even run, after this routine
    // has ended; a reference to a local would then be dangling.
    const auto arrived = std::make_shared<bool>(false);
    walker.WalkTo({.To = land.GameCoordinates(one.Position),
                   .Dungeon = land.DungeonId(),
                   .Label = DisplayName(stage_, one.Spawn.RefId),
                   .Arrived = [arrived] { *arrived = true; },
                   .Short = automation::MapWalker::Beside});
    while (!gone() && walker.Seeks()) co_await engine::NextFrame();
    if (walker.IsWalking()) engine::LogGame("DEVCMD talk: map walk to " + who);
    // Decided between the two waits. If the search has led to a walk, a later failure means that
    // the NPC was not reached; if it has not, there was no way at all.
    const std::string why = walker.IsWalking() ? "no window from " : "no way to ";
    while (!gone() && walker.IsWalking()) co_await engine::NextFrame();
    if (!*arrived) {
      console_.ReplyDevCommand(command, "fail: " + why + who);
      co_return;
    }
  }
  stage_.Entities().Taps.SelectEntity(id);
  talk.TalkTo(id);
  // The open window counts only if the talk is with this very NPC. Sixty seconds leave time for
  // the last steps and another try.
  co_await stage_.App().Start(console_.ReplyDevCommandWhen(
      command, Opens, [this, &talk, id] { return talk.NpcId() == id && stage_.Hud().Npc->Open; },
      [this, who] { return fmt::format("ok {} {}", who, DescribeNpcWindow()); },
      [&talk, &walker, who] {
        return fmt::format("fail: no window from {}{}", who,
                           talk.IsPending() || walker.IsWalking() ? " (still walking up)" : "");
      }));
}

void TownCommands::DevCommandNpcMenu(const DevCommandLine& command) {
  constexpr double Settles = 1.5;
  hud::NpcWindow& window = *stage_.Hud().Npc;
  if (!window.Open)
    return console_.ReplyDevCommand(
        command, std::string("fail: no NPC window") +
                     (RewardOpen() ? " (the reward window is open: quest reward)" : ""));
  if (command.Args.empty()) {
    console_.LogDevCommandLines(Lines());
    return console_.ReplyDevCommand(command, "ok " + LinesNow());
  }
  // The lines before the press are kept for the failure text, and the labels below for the log,
  // because pressing may change what the window shows.
  const std::string before = LinesNow();
  const int pressed = window.FindNpcLine(command.Rest(0));
  const std::vector<std::string> labels = window.NpcOptionLabels();
  if (!window.PressOptionAt(pressed))
    return console_.ReplyDevCommand(command,
                                    fmt::format("fail: no line {} in {}", command.Rest(0), before));
  engine::LogGame(
      fmt::format("NPCACT press {}. {}", pressed + 1, labels[static_cast<std::size_t>(pressed)]));
  // Waits for the window to react before describing it. Other windows are told as well, because a
  // line may open the store, the storage or a reward instead of a further menu.
  stage_.App().Start(console_.ReplyDevCommandAfter(command, Settles, [this, pressed] {
    return fmt::format("ok pressed {}, now {}{}", pressed + 1, DescribeNpcWindow(),
                       WindowsBeside());
  }));
}

}  // namespace devtools
