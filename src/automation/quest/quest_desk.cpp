/*
 * Ties the quest window and the quest info panel to the runner that walks to quests and does them.
 * Clicks arrive through the callbacks that OnHud sets, new quests through the event that OnSession
 * listens to, and both end in calls to services_.Run, with refusals written to the system log.
 * What the player chose lives in the preferences and is read afresh each time. For display, Now
 * and Doing put the state together from the runner and the hunt whenever the window asks.
 */
#include "automation/quest/quest_desk.h"

#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <utility>

#include "automation/hunt/auto_hunt.h"
#include "automation/quest/auto_quest.h"
#include "automation/walk/map_walker.h"
#include "engine/preferences/preferences.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/windows/quest/quest_info_panel.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/quest_talks.h"
#include "net/session/game_session.h"

namespace automation {

namespace {

using Kind = QuestWalkGoal::Kind;

struct Stored {
  const char* Key;
  std::int32_t AtFirst;
};
// Who leaves his quests to themselves means the next ones, too, until he says otherwise.
constexpr Stored Choices[] = {
    {"tornvale.autoquest", 0}, {"tornvale.autoquest.chain", 1}, {"tornvale.questwalk.hunt", 1}};

// The choice's number is the index, so the rows must stand in the order of the enum.
const Stored& KeyOf(QuestDesk::Choice choice) {
  return Choices[static_cast<std::size_t>(choice)];
}

}  // namespace

// ---- What he has chosen

bool QuestDesk::Has(Choice choice) const {
  // Whatever was never stored falls back to AtFirst: the automatic run is off, chaining and
  // hunting are on. Any number but 0 counts as on.
  return services_.Stored.Number(KeyOf(choice).Key, KeyOf(choice).AtFirst) != 0;
}

// Stores first and acts afterwards, because Start reads the chain choice back from the
// preferences. A new chain choice reaches a run that is on; the hunting choice is only read when a
// walk is started from here.
void QuestDesk::Choose(Choice choice, bool on, std::uint32_t quest) {
  services_.Stored.SetNumber(KeyOf(choice).Key, on);
  services_.Stored.Save();
  services_.Book.Window().Changed();
  if (choice == Choice::Chain) services_.Run.SetChain(on);
  if (choice != Choice::Auto) return;
  on ? Start(quest) : services_.Run.Stop();
}

// Quest 0 means that he may pick: the first held quest with a place he can walk to. If the first
// of three has no data and the second can be walked, the second is started.
void QuestDesk::Start(std::uint32_t quest) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (quest == 0 && own && !own->Quests.empty()) {
    const auto leads = std::ranges::find_if(own->Quests, [this](const net::QuestEntry& held) {
      const auto goal = services_.Run.PlanQuestWalk(held.QuestId);
      return goal && goal->CanWalk();
    });
    // If none can be walked to, the first held one is tried all the same, so that the player is
    // told why it can't run.
    quest = (leads == own->Quests.end() ? own->Quests.front() : *leads).QuestId;
  }
  if (quest == 0) return;
  const std::string why = services_.Run.TryStartAutoQuest(quest, Has(Choice::Chain));
  if (!why.empty()) services_.Messages.AddSystemLogLine(why);
}

// ---- Joints

void QuestDesk::OnSession(net::GameSession& session) {
  heard_ = session.On<net::QuestChanged>([this](const net::QuestChanged& change) {
    // A run takes quests itself, and those must not start it over. A mere walk isn't such a run,
    // so a quest added during one does start it.
    const bool byHand =
        change.Change == net::QuestChanged::What::Added && !services_.Run.IsAutoQuestRunning();
    if (byHand && Has(Choice::Auto)) Start(change.Quest.QuestId);
  });
}

// The callbacks hold this desk by its bare pointer, so it must live as long as they can be called.
void QuestDesk::OnHud(hud::GameHud& hud) {
  hud::QuestWindow& window = services_.Book.Window();
  window.QuestWalkAction = [this](std::uint32_t quest) { QuestWalkAction(quest); };
  window.WalkToQuestPlace = [this](std::uint32_t quest, int goal) {
    WalkToQuestPlace(quest, goal);
  };
  window.Auto.Now = [this] { return Now(); };
  window.Auto.Choose = [this](Choice choice, bool on, std::uint32_t quest) {
    Choose(choice, on, quest);
  };
  window.Auto.Start = [this](std::uint32_t quest) { Start(quest); };
  window.Auto.Stop = [this] { services_.Run.Stop(); };
  hud.QuestInfo->GoToGiver = [this](std::uint32_t quest) { DrawQuestInfoGo(quest, Way::Ask); };
}

// Rebuilds the window only while it is open and what its panel shows has gone out of date.
void QuestDesk::Tick() {
  hud::QuestWindow& window = services_.Book.Window();
  if (window.Open && window.Auto.IsStale()) window.Changed();
}

hud::AutoQuestPanel::State QuestDesk::Now() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // True for a single walk as well as for a whole run, unlike IsAutoQuestRunning.
  const bool runs = services_.Run.Quest() != 0;
  hud::AutoQuestPanel::State state{.Auto = Has(Choice::Auto),
                                   .Chain = Has(Choice::Chain),
                                   .Hunts = Has(Choice::Hunts),
                                   .Quest = services_.Run.QuestName(),
                                   .Doing = Doing()};
  // Switched on and holding quests, yet with nothing under way, as after a run that has ended.
  state.Rests = state.Auto && !runs && own && !own->Quests.empty();
  return state;
}

// The order of the checks is their precedence: death hides restocking, that hides a fight on the
// way, and only then does the runner's state speak.
std::string QuestDesk::Doing() const {
  const std::optional<QuestWalkGoal>& goal = services_.Run.Goal();
  if (!goal) return {};
  const features::GameMessages& messages = services_.Messages;
  const AutoHuntEngine& hunt = services_.Hunt.Engine();
  const auto self = services_.Hunt.World().Self();
  if (self && self->Dead) return messages.TextOf("TVM_AQ_FALLEN");
  if (hunt.IsHunting() && hunt.Now() == AutoHuntEngine::Mode::Town)
    return messages.TextOf("TVM_AQ_RESTOCKS");
  using enum AutoQuestState;
  const AutoQuestState state = services_.Run.State();
  // Working also covers talking to somebody. Only with a hunt as the goal is a target the prey
  // itself; otherwise a fight counts as defence.
  const bool hunts = state == Working && goal->Is == Kind::Hunt;
  if (!hunts && hunt.IsHunting() && hunt.Target() != 0) return messages.TextOf("TVM_AQ_DEFENDS");
  switch (state) {
    case LeavingDungeon:
    case ReturnScroll:
      return messages.TextOf("TVM_AQ_RETURNS");
    case Reward:
      return messages.TextOf("TVM_AQ_REWARD_WEAPON");
    case Taking:
    case Working:
    case TurningIn:
      return hunts ? messages.TextOf("TVM_AQ_HUNTS",
                                     {goal->Label, fmt::format("{} / {}", goal->Had, goal->Needed)})
                   : messages.TextOf("TVM_AQ_TALKS", {goal->Label});
    case Off:
    case ToNpc:
    case ToGoal:
    case ToTurnIn:
      break;
  }
  // The four states that break out of the switch end here, as he is still under way or about to
  // be.
  return messages.TextOf("TVM_AQ_GOES", {goal->Label});
}

// ---- Ways

void QuestDesk::QuestWalkAction(std::uint32_t quest) {
  const auto goal = services_.Run.PlanQuestWalk(quest);
  if (!goal || !goal->CanWalk())
    return services_.Messages.AddSystemLogLine(services_.Run.ReasonOf(goal));
  std::string question = services_.Messages.TextOf("TVM_QW_ASK", {goal->Label});
  // Where he only has to talk there is nothing to hunt, so a plain yes or no will do.
  if (goal->Is != Kind::Hunt)
    return services_.Kit.Questions.AskYesNo(std::move(question), {},
                                            [this, quest] { Go(quest, false); });
  // There is a single tick, so a list that isn't empty means "hunt". The tick starts as he last
  // left it, and his answer is kept for the next time.
  services_.Kit.Questions.AskTicks(
      std::move(question),
      {{std::string(services_.Kit.Skin().Word("Hunt there")), true, Has(Choice::Hunts)}},
      [this, quest](const std::vector<int>& ticked) {
        Choose(Choice::Hunts, !ticked.empty());
        Go(quest, !ticked.empty());
      });
}

// Whoever goes looks at the way, and not at his quests.
void QuestDesk::Go(std::uint32_t quest, bool hunts) {
  if (services_.Run.StartQuestWalk(quest, hunts)) services_.Book.Window().Close();
}

// Runs twice when it has to ask: first with Way::Ask, then with the answer. The place is planned
// anew the second time, for things may have changed while the question was open.
void QuestDesk::DrawQuestInfoGo(std::uint32_t quest, Way way) {
  const auto goal = services_.Run.PlanQuestWalk(quest);
  if (!goal || !goal->CanWalk())
    return services_.Messages.AddSystemLogLine(services_.Run.ReasonOf(goal));
  // Whoever is near has no use for a scroll.
  constexpr float Far = 200;
  const auto self = services_.Hunt.World().Self();
  // Asks only if he carries a scroll and the place is more than 200 away; at 180 he simply walks.
  // Way::Ask then goes on as walking, since only ByScroll is tested below.
  if (way == Way::Ask && services_.Hunt.World().HasReturnScroll() &&
      DistanceBetween(self->Place, goal->Ground.Centre) > Far) {
    const hud::SkinPainter& skin = services_.Kit.Skin();
    return services_.Kit.Questions.AskChoice(
        services_.Messages.TextOf("TVM_QW_HOW", {goal->Label}),
        {{std::string(skin.Word("On foot"))}, {std::string(skin.Word("By return scroll"))}},
        [this, quest](int chosen) {
          // Below 0 nothing was chosen, and he stays. Otherwise the line's index becomes the Way,
          // so both lines must keep the order of the enum.
          if (chosen >= 0) DrawQuestInfoGo(quest, static_cast<Way>(chosen));
        });
  }
  // The panel closes only if the walk has begun. Whether he hunts there comes from the stored
  // choice, without asking.
  if (services_.Run.StartQuestWalk(quest, Has(Choice::Hunts), way == Way::ByScroll))
    static_cast<void>(services_.Kit.Close<hud::QuestInfoPanel>());
}

// Goes straight to the map walker and past the runner, so no hunt or talk follows on arrival. An
// unknown quest, a goal without a place and a refused walk all give the same message.
bool QuestDesk::WalkToQuestPlace(std::uint32_t quest, int goal) {
  const gamedata::QuestRow* row = services_.Data.Data().QuestWalks->Quests().Find(quest);
  const gamedata::QuestGoalRow* wanted = row ? row->Goal(goal) : nullptr;
  const auto place = wanted ? features::GoalPlace(services_.Data, *wanted) : std::nullopt;
  if (place &&
      services_.Walker.WalkTo({.To = *place,
                               .Label = features::QuestText(services_.Data, wanted->TextKey),
                               .Arrived = {}}))
    return true;
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf("UIIT_MSG_MAP_ERR"));
  return false;
}

}  // namespace automation
