/*
 * Answers the "quest" console command: the first word is a verb, the words after it name a quest.
 * Lists and states are read from the character's own data and told at once. Accepting, turning in
 * and taking a reward press what the open windows offer, and the reply follows after a delay,
 * because the outcome shows only later. Walking and doing quests unattended is handed to
 * AutoQuest, while "box" goes through QuestDesk. The handler keeps a pointer to this object, so
 * the object must live as long as the console can run the command.
 */
#include "devtools/console/quest_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/town_commands.h"
#include "devtools/staging/stage.h"
#include "engine/platform/texts.h"
#include "features/quests/quest_dumps.h"
#include "features/quests/quest_lines.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_window.h"
#include "rules/quests/quests.h"

namespace devtools {

namespace {

constexpr double Settles = 1.5;  // seconds until a reply can tell what came of it

}  // namespace

QuestCommands::QuestCommands(DevConsole& console, const TownCommands& town, Stage& stage)
    : console_(console), town_(town), stage_(stage) {
  console.Add("quest", [this](const DevCommandLine& command) { DevCommandQuest(command); });
}

const gamedata::QuestRow* QuestCommands::Find(std::string_view text) const {
  return features::FindQuest(stage_.Get<gamedata::GameDataContext>(), &stage_.Own(), text);
}

// Takes the result of Find unchecked, null included. True also proves that the pointer is set,
// which is why callers read quest->Id right after it.
bool QuestCommands::Holds(const gamedata::QuestRow* quest) const {
  return quest && rules::HeldQuest(stage_.Own(), quest->Id);
}

std::string QuestCommands::HeldCount() const {
  return fmt::format("{} quests held", stage_.Own().Quests.size());
}

void QuestCommands::DevCommandQuest(const DevCommandLine& command) {
  // The verb is compared in lower case, and a bare "quest" counts as "quest list".
  const std::string verb = engine::ToLower(command.Arg(0).value_or("list"));
  const auto reply = [&](const std::string& text) { console_.ReplyDevCommand(command, text); };
  if (verb == "list") {
    const auto lines =
        features::DumpCharacterQuests(stage_.Get<gamedata::GameDataContext>(), &stage_.Own());
    console_.LogDevCommandLines(lines);
    return reply(
        fmt::format("ok {} quests | {}", stage_.Own().Quests.size(), fmt::join(lines, " | ")));
  }
  if (verb == "state") return ShowState(command);
  if (verb == "accept" || verb == "turnin") return Press(command, verb == "turnin");
  if (verb == "reward") return TakeReward(command);
  if (verb == "walk" || verb == "box") return Walk(command, verb == "box");
  if (verb == "auto") return StartAuto(command);
  if (verb == "stop") {
    auto& run = stage_.Get<automation::AutoQuest>();
    // Read before Stop, since the reply tells whether anything was running. Stop itself is called
    // either way.
    const bool ran = run.Quest() != 0;
    run.Stop();
    return reply(ran ? "ok stopped" : "ok nothing ran");
  }
  reply("fail: quest list|state|accept|turnin|reward|walk|box|auto|stop");
}

void QuestCommands::ShowState(const DevCommandLine& command) {
  const std::string words = command.Rest(1);
  const gamedata::QuestRow* quest = Find(words);
  const auto& finished = stage_.Own().FinishedQuests;
  if (!Holds(quest)) {
    // Tells a quest that is known and finished apart from one that was never found; only the first
    // gets " (completed)" after the words typed.
    const bool done = quest && std::ranges::find(finished, quest->Id) != finished.end();
    return console_.ReplyDevCommand(command,
                                    "fail: not held: " + words + (done ? " (completed)" : ""));
  }
  const auto lines = features::DumpQuestState(stage_.Get<gamedata::GameDataContext>(),
                                              *rules::HeldQuest(stage_.Own(), quest->Id));
  console_.LogDevCommandLines(lines);
  console_.ReplyDevCommand(command, fmt::format("ok {}", fmt::join(lines, " | ")));
}

// With asks set, the walk is requested through the desk, which may put up a confirm box; otherwise
// the run is started directly, without a question.
void QuestCommands::Walk(const DevCommandLine& command, bool asks) {
  const auto reply = [&](const std::string& text) { console_.ReplyDevCommand(command, text); };
  const std::string words = command.Rest(1);
  const gamedata::QuestRow* quest = Find(words);
  if (!Holds(quest)) return reply("fail: not held: " + words);
  auto& desk = stage_.Get<automation::QuestDesk>();
  if (asks) {
    // A box that was open before the call does not count as its result, so its state is noted
    // first and only a change from shut to open is reported as opened.
    const bool before = stage_.Hud().Questions.BoxShown();
    desk.QuestWalkAction(quest->Id);
    const bool shows = !before && stage_.Hud().Questions.BoxShown();
    return reply(shows ? "ok the confirm box is open" : "ok no box (see the notice)");
  }
  auto& run = stage_.Get<automation::AutoQuest>();
  // The goal is planned first, because both the refusal and the success reply name it.
  const auto goal = run.PlanQuestWalk(quest->Id);
  if (!goal) return reply("fail: no place");
  if (!run.StartQuestWalk(quest->Id, desk.Has(automation::QuestDesk::Choice::Hunts)))
    return reply("fail: " + ToText(*goal));
  reply("ok walking: " + ToText(*goal));
}

void QuestCommands::StartAuto(const DevCommandLine& command) {
  // "chain" is a switch only as the last word after a quest. "quest auto wolves chain" has three
  // arguments and sets it; "quest auto chain" has two, so "chain" is looked up as a quest.
  const bool chain =
      command.Args.size() >= 3 && engine::EqualIgnoringCase(command.Args.back(), "chain");
  // Cuts the verb from the front and "chain" from the end, which leaves just the words naming the
  // quest.
  const std::string words =
      chain ? fmt::format("{}", fmt::join(command.Args.begin() + 1, command.Args.end() - 1, " "))
            : command.Rest(1);
  const gamedata::QuestRow* quest = Find(words);
  if (!quest) return console_.ReplyDevCommand(command, "fail: no quest " + words);
  auto& run = stage_.Get<automation::AutoQuest>();
  // An empty answer means the run has started; otherwise it is the reason for the refusal.
  if (const std::string why = run.TryStartAutoQuest(quest->Id, chain); !why.empty())
    return console_.ReplyDevCommand(command, "fail: " + why);
  console_.ReplyDevCommand(
      command,
      fmt::format("ok auto quest {} {} {} to {}{}", quest->Id, quest->CodeName, NameOf(run.State()),
                  run.NpcName().empty() ? "?" : run.NpcName(), chain ? ", next quests too" : ""));
}

void QuestCommands::Press(const DevCommandLine& command, bool turnsIn) {
  const std::string words = command.Rest(1);
  if (!stage_.Hud().Npc->Open)
    return console_.ReplyDevCommand(command, "fail: no NPC window (talk first)");
  const gamedata::QuestRow* quest = Find(words);
  // Naming no quest is allowed here, but words that match no quest are an error.
  if (!quest && !words.empty()) return console_.ReplyDevCommand(command, "fail: no quest " + words);
  using enum features::QuestTalkKind;
  // "turnin" is TurnIn with or without a quest. "accept" with a quest is Accept, and without one
  // it is Confirm, with an empty code.
  const auto kind = turnsIn ? TurnIn : quest ? Accept : Confirm;
  const std::string_view code = quest ? quest->CodeName : "";
  const int line = features::PickQuestOption(stage_.Get<gamedata::GameDataContext>(), stage_.Own(),
                                             stage_.Hud().Npc->NpcOptionKeys(), kind, code);
  // Labels and keys are copied before the press, because the press may change the lines of the
  // window and the log entry is about the line as it was.
  const std::vector<std::string> labels = stage_.Hud().Npc->NpcOptionLabels();
  const std::vector<std::string> keys = stage_.Hud().Npc->NpcOptionKeys();
  if (!stage_.Hud().Npc->PressOptionAt(line))
    return console_.ReplyDevCommand(command,
                                    fmt::format("fail: no line for {} {} in {}", NameOf(kind), code,
                                                town_.DescribeNpcWindow()));
  const auto at = static_cast<std::size_t>(line);
  features::LogQuestOption(kind, code, line, labels[at], keys[at]);
  stage_.App().Start(console_.ReplyDevCommandAfter(command, Settles, [this, line] {
    return fmt::format("ok pressed {}, now {}{}, {}", line + 1, town_.DescribeNpcWindow(),
                       stage_.Hud().Quest->IsRewardOpen() ? ", reward window open" : "",
                       HeldCount());
  }));
}

void QuestCommands::TakeReward(const DevCommandLine& command) {
  if (!stage_.Hud().Quest || !stage_.Hud().Quest->IsRewardOpen())
    return console_.ReplyDevCommand(command, "fail: no reward window");
  stage_.Hud().Quest->ConfirmQuestReward();
  stage_.App().Start(console_.ReplyDevCommandAfter(command, Settles, [this] {
    // If the reward window is still open after the delay, the confirmation alone was not enough
    // and a reward has to be picked; if it is shut, the reward counts as taken.
    return fmt::format("ok {}, {}",
                       stage_.Hud().Quest->IsRewardOpen() ? "the window waits for a pick" : "taken",
                       HeldCount());
  }));
}

}  // namespace devtools
