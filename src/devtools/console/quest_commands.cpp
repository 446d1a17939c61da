#include "devtools/console/quest_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "devtools/console/dev_console.h"
#include "devtools/console/town_commands.h"
#include "devtools/staging/stage.h"
#include "engine/platform/texts.h"
#include "features/quests/quest_dumps.h"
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

bool QuestCommands::Holds(const gamedata::QuestRow* quest) const {
  return quest && rules::HeldQuest(stage_.Own(), quest->Id);
}

std::string QuestCommands::HeldCount() const {
  return fmt::format("{} quests held", stage_.Own().Quests.size());
}

// Nobody walks by himself yet, so the verbs for that find no place.
void QuestCommands::DevCommandQuest(const DevCommandLine& command) {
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
  if (verb == "walk" || verb == "box") {
    if (!Holds(Find(command.Rest(1)))) return reply("fail: not held: " + command.Rest(1));
    return reply(verb == "walk" ? "fail: no place" : "ok no box (see the notice)");
  }
  if (verb == "auto") {
    const bool chain =
        command.Args.size() >= 3 && engine::EqualIgnoringCase(command.Args.back(), "chain");
    const std::string words =
        chain ? fmt::format("{}", fmt::join(command.Args.begin() + 1, command.Args.end() - 1, " "))
              : command.Rest(1);
    return reply(Find(words) ? "fail: no place" : "fail: no quest " + words);
  }
  if (verb == "stop") return reply("ok nothing ran");
  reply("fail: quest list|state|accept|turnin|reward|walk|box|auto|stop");
}

void QuestCommands::ShowState(const DevCommandLine& command) {
  const std::string words = command.Rest(1);
  const gamedata::QuestRow* quest = Find(words);
  const auto& finished = stage_.Own().FinishedQuests;
  if (!Holds(quest)) {
    const bool done = quest && std::ranges::find(finished, quest->Id) != finished.end();
    return console_.ReplyDevCommand(command,
                                    "fail: not held: " + words + (done ? " (completed)" : ""));
  }
  const auto lines = features::DumpQuestState(stage_.Get<gamedata::GameDataContext>(),
                                              *rules::HeldQuest(stage_.Own(), quest->Id));
  console_.LogDevCommandLines(lines);
  console_.ReplyDevCommand(command, fmt::format("ok {}", fmt::join(lines, " | ")));
}

int QuestCommands::PickQuestOption(Line kind, std::string_view code) const {
  const std::vector<std::string> keys = stage_.Hud().Npc->NpcOptionKeys();
  const auto find = [&keys](auto fits) {
    const auto found = std::ranges::find_if(keys, fits);
    return found == keys.end() ? -1 : static_cast<int>(found - keys.begin());
  };
  if (kind != Line::Confirm) {
    const auto quests = stage_.Data().QuestWalks->Quests().All();
    return find([&](const std::string& key) {
      if (!code.empty()) return key.find(code) != std::string::npos;
      const auto quest = std::ranges::find(quests, key, &gamedata::QuestRow::NameKey);
      const auto* held =
          quest == quests.end() ? nullptr : rules::HeldQuest(stage_.Own(), quest->Id);
      return held && rules::IsFinished(*held);
    });
  }
  for (const std::string_view wanted :
       {"SN_TALK_COMMON_ACCEPT", "UIIT_CTL_CONFIRM", "SN_TALK_COMMON_OK", "UIIT_CTL_YES",
        "QUESTPAGE_NEXT", "UIIT_STT_NPC_CHATTING_WND_TALKSTART"})
    if (const int line = find([&](const std::string& key) { return key == wanted; }); line >= 0)
      return line;
  return -1;
}

void QuestCommands::Press(const DevCommandLine& command, bool turnsIn) {
  constexpr std::string_view Names[] = {"Accept", "TurnIn", "Confirm"};
  const std::string words = command.Rest(1);
  if (!stage_.Hud().Npc->Open)
    return console_.ReplyDevCommand(command, "fail: no NPC window (talk first)");
  const gamedata::QuestRow* quest = Find(words);
  if (!quest && !words.empty()) return console_.ReplyDevCommand(command, "fail: no quest " + words);
  const Line kind = turnsIn ? Line::TurnIn : quest ? Line::Accept : Line::Confirm;
  const std::string_view code = quest ? quest->CodeName : "";
  const int line = PickQuestOption(kind, code);
  if (!stage_.Hud().Npc->PressOptionAt(line))
    return console_.ReplyDevCommand(
        command, fmt::format("fail: no line for {} {} in {}", Names[static_cast<std::size_t>(kind)],
                             code, town_.DescribeNpcWindow()));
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
    return fmt::format("ok {}, {}",
                       stage_.Hud().Quest->IsRewardOpen() ? "the window waits for a pick" : "taken",
                       HeldCount());
  }));
}

}  // namespace devtools
