/*
 * Sets the character walking over the map and answers once the outcome of the route search is
 * known. Both verbs give the walker a callback that sets a shared arrival flag, then leave the
 * answer to one common waiting step, which reads that flag together with the walker's own state. A
 * walk the walker turns down at once is answered at once, without the wait. The state line reads
 * the same walker, and the automatic quest run as well.
 */
#include "devtools/console/walk_commands.h"

#include <fmt/format.h>

#include "automation/quest/auto_quest.h"
#include "automation/walk/map_walker.h"
#include "devtools/console/descriptions.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/state_commands.h"
#include "devtools/staging/stage.h"
#include "engine/log/app_log.h"

namespace devtools {

using automation::MapWalker;

WalkCommands::WalkCommands(DevConsole& console, StateCommands& state, Stage& stage)
    : console_(console), stage_(stage) {
  // The handlers capture this, so the object has to live as long as the console can call them.
  console.Add("walkto", [this](const DevCommandLine& command) { DevCommandWalkTo(command); });
  console.Add("walknpc", [this](const DevCommandLine& command) { DevCommandWalkNpc(command); });
  state.AddLine(StateCommands::Line::Walk, [this] { return DescribeWalk(); });
}

std::string WalkCommands::DescribeWalk() const {
  const auto& walker = stage_.Get<MapWalker>();
  const engine::Vec2 to = walker.Destination();
  const auto& quests = stage_.Get<automation::AutoQuest>();
  // The quest state reads as Off when no run is going, whatever State() still holds; the quest and
  // its NPC are added just for a run in progress.
  std::string text = fmt::format(
      "walk {}, quest walk {}, auto quest {}",
      walker.IsWalking() ? fmt::format("to {:.0f},{:.0f}", to.x, to.y) : "none", quests.WalksFor(),
      NameOf(quests.IsAutoQuestRunning() ? quests.State() : automation::AutoQuestState::Off));
  if (quests.IsAutoQuestRunning())
    text +=
        fmt::format(" quest {} {} npc {}", quests.Quest(), quests.QuestName(), quests.NpcName());
  return text;
}

// `found`: what to answer once he is on his way, or there already.
void WalkCommands::ReplyOnceFound(const DevCommandLine& command, const Arrival& arrived,
                                  std::function<std::string()> found, std::string none) {
  constexpr double LongestSearch = 60;
  auto& walker = stage_.Get<MapWalker>();
  stage_.App().Start(console_.ReplyDevCommandWhen(
      command, LongestSearch, [&walker] { return !walker.Seeks(); },
      [&walker, arrived, found = std::move(found), none] {
        // A short walk can be over before this looks: IsWalking() is then false, and the flag
        // alone tells success from a search that found no way.
        return walker.IsWalking() || *arrived ? found() : none;
      },
      [none] { return none; }));
}

void WalkCommands::DevCommandWalkTo(const DevCommandLine& command) {
  const auto point = ParseDevPoint(command.Args, 0);
  if (!point) return console_.ReplyDevCommand(command, "fail: walkto x,y (game coordinates)");
  auto& walker = stage_.Get<MapWalker>();
  // The flag is shared because both the arrival callback and the waiting reply outlive this
  // method.
  const Arrival arrived = std::make_shared<bool>(false);
  const std::string none = "fail: no way (see the notice)";
  if (!walker.WalkTo(
          {.To = *point, .Label = {}, .Arrived = [text = command.Text, at = *point, arrived] {
             *arrived = true;
             engine::LogGame(
                 fmt::format("DEVCMD {} arrived at {}", text, MapWalker::PointText(at)));
           }}))
    return console_.ReplyDevCommand(command, none);
  ReplyOnceFound(
      command, arrived,
      [&walker] { return fmt::format("ok walking, route of {} legs", walker.LegCount()); }, none);
}

void WalkCommands::DevCommandWalkNpc(const DevCommandLine& command) {
  const std::uint32_t refId = FindNpcRefId(stage_, command.Rest(0));
  if (refId == 0) return console_.ReplyDevCommand(command, "fail: no NPC " + command.Rest(0));
  // The name is fetched now and copied into the answers, so the later reply needs no second
  // lookup.
  const std::string name = DisplayName(stage_, refId);
  const std::string none = fmt::format("fail: {} has no place in this world or no way", name);
  const Arrival arrived = std::make_shared<bool>(false);
  if (!stage_.Get<MapWalker>().MapWalkToNpc(refId, [text = command.Text, arrived] {
        *arrived = true;
        engine::LogGame(fmt::format("DEVCMD {} arrived", text));
      }))
    return console_.ReplyDevCommand(command, none);
  ReplyOnceFound(
      command, arrived, [name] { return "ok walking to " + name; }, none);
}

}  // namespace devtools
