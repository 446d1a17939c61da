/*
 * Does a quest step by step: `Tick` looks twice a second, and `Decide` plans the goal anew and
 * then walks, hunts, talks or takes the reward. A run with `whole_` goes from taking the quest to
 * its reward, and with `chain_` on to the next one; without `whole_` it is a walk for a single
 * task. Both starts go through `Begin` and `BeginTask`, and `End` gives back whatever was
 * borrowed. A `quest_` of 0 means that nothing is done, and `Check` holds the other fields to
 * that.
 */
#include "automation/quest/auto_quest.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

#include "automation/hunt/auto_hunt.h"
#include "engine/log/app_log.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "net/records/characters.h"
#include "net/records/exchange.h"
#include "net/session/game_session.h"
#include "rules/quests/quests.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"

namespace automation {

namespace {

using enum AutoQuestState;
using Kind = QuestWalkGoal::Kind;
using Mode = AutoHuntEngine::Mode;

constexpr double Every = 0.5, Breath = 2, LongestWork = 30 * 60;  // seconds
constexpr double SetsOutWithin = 10;
// Attempts are counted anew for each task, deaths for each quest.
constexpr int Attempts = 3, MostDeaths = 3;
constexpr float InView = 30, LeastField = 15;  // m

}  // namespace

std::string_view NameOf(AutoQuestState state) {
  // The value of the state is the index, so the names must keep the order of the enum.
  constexpr std::string_view Names[] = {"Off",       "ToNpc",          "Taking",       "ToGoal",
                                        "Working",   "LeavingDungeon", "ReturnScroll", "ToTurnIn",
                                        "TurningIn", "Reward"};
  return Names[static_cast<std::size_t>(state)];
}

AutoQuest::AutoQuest(const Services& services)
    : services_(services),
      walk_(services.Visits.Errand.Walker, services.Hunt),
      visit_(services.Visits),
      way_(services.Hunt.World()),
      rising_(services.Hunt.World()) {}

// ---- Joints

void AutoQuest::OnSession(net::GameSession& session) {
  heard_.clear();
  // A logout goes through `Forget` and not `End` alone, so that no hunt is given back.
  heard_.push_back(session.On<net::LogoutDone>([this](const auto&) { Forget(); }));
}

void AutoQuest::OnRegistry(world::EntityManager& registry) {
  taken_ = registry.Taps.TakesOver.Subscribe([this] { Stop(); });
  tapped_ = registry.Taps.EntityTapped.Subscribe([this, &registry](std::uint32_t id, engine::Vec2) {
    const auto* entity = registry.Entities.Find(id);
    // Only a tap on somebody who can be visited ends the run. Any other tap, or an id that is no
    // longer known, leaves it alone.
    if (entity && entity->IsVisited()) Stop();  // he goes there now
  });
}

void AutoQuest::OnWorld(const world::Surroundings& around) {
  visit_.OnWorld(around);
  way_.ChangePlace();
  // The quest itself outlives the change of place, and the next decision plans from here. Only the
  // way back is over, whether by scroll or on foot.
  returns_ = false;
  pay_ = Pay::None;  // its page has closed with the other place
}

void AutoQuest::OnLeaveWorld() {
  visit_.OnLeaveWorld();
}

void AutoQuest::Check() const {
  // Without a quest there may be no visit, no borrowed hunt and no state but `Off`. A path that
  // clears `quest_` without the rest of `End` is caught here.
  if (quest_ == 0 && (visit_.Runs() || ownHunt_ || state_ != Off))
    throw std::logic_error(fmt::format("No quest is done, and he is at one: {}", NameOf(state_)));
}

// ---- What there is to do

std::string AutoQuest::Text(std::string_view key) const {
  return services_.Messages.TextOf(key);
}

const net::OwnCharacterState* AutoQuest::Own() const {
  return services_.Visits.Own.OwnCharacter();
}

const gamedata::QuestRow* AutoQuest::Row(std::uint32_t quest) const {
  return Data().Data().QuestWalks->Quests().Find(quest);
}

const QuestAtlas& AutoQuest::Atlas() {
  // Built on the first call and again when the generation of the data changes, so a reference to
  // it must not be kept beyond that.
  if (!atlas_ || generation_ != Data().Generation()) {
    generation_ = Data().Generation();
    atlas_.emplace(Data().Data());
  }
  return *atlas_;
}

std::string AutoQuest::QuestName() const {
  const gamedata::QuestRow* row = Row(quest_);
  return row ? features::QuestText(Data(), row->NameKey) : std::string();
}

std::optional<QuestWalkGoal> AutoQuest::PlanQuestWalk(std::uint32_t quest) {
  const auto self = services_.Hunt.World().Self();
  const gamedata::QuestRow* row = Row(quest);
  // Empty without a character in the world or a row for the quest. A goal that comes back may
  // still be one he cannot walk to, so callers ask `CanWalk` as well. A quest he holds leads to
  // its next task, any other to its giver.
  if (!self || !row) return {};
  const net::QuestEntry* held = rules::HeldQuest(*Own(), quest);
  return held ? Atlas().PlanQuestWalk(*Own(), *held, self->Place)
              : Atlas().PlanToGiver(*row, self->Place);
}

std::string AutoQuest::ReasonOf(const std::optional<QuestWalkGoal>& goal) const {
  if (!goal) return Text("TVM_QW_NO_PLACE");
  // The order must be that of the values of `Why`, which is used as the index. A goal that is
  // missing altogether has its own text above.
  constexpr std::string_view Keys[] = {"", "TVM_QW_NO_DATA", "TVM_QW_NO_DOOR", "TVM_QW_TOO_YOUNG"};
  return Text(Keys[static_cast<std::size_t>(goal->Why)]);
}

// What he has taken upon himself already comes before anything new.
std::uint32_t AutoQuest::FindNext(const HuntSelf& self) {
  const bool mayHunt = MayHunt();
  for (const net::QuestEntry& held : Own()->Quests) {
    const auto goal = Atlas().PlanQuestWalk(*Own(), held, self.Place);
    // The first held quest that can go on wins, in the order in which he holds them. Those in
    // `failed_` are passed over, or a chain would come back to what it has just given up.
    if (!failed_.contains(held.QuestId) && goal && goal->CanWalk() &&
        (mayHunt || goal->Is != Kind::Hunt))
      return held.QuestId;
  }
  const gamedata::QuestRow* best = nullptr;
  for (const gamedata::QuestRow& row : Data().Data().QuestWalks->Quests().All()) {
    // The highest starting level wins, and of equals the first: of 20, 35, 35 and 30 it is the
    // second. The cheap tests come first, so a way is planned only for a row that could replace
    // the best.
    if ((best && row.LevelFrom <= best->LevelFrom) || failed_.contains(row.Id) ||
        !rules::CanTakeQuest(*Own(), row) ||
        !rules::IsOfCountry(*Own(), services_.Tables, row.Country) ||
        (!mayHunt && std::ranges::any_of(row.Goals, &gamedata::QuestGoalRow::IsHunt)))
      continue;
    const auto giver = Atlas().PlanToGiver(row, self.Place);
    if (giver && giver->CanWalk()) best = &row;
  }
  return best ? best->Id : 0;
}

// ---- Begin and end

bool AutoQuest::StartQuestWalk(std::uint32_t quest, bool hunts, bool byScroll) {
  const auto self = services_.Hunt.World().Self();
  const auto goal = PlanQuestWalk(quest);
  // There is a goal only if `Self()` had a value, so `self` may be read below. A run under way is
  // ended only after this test, so a request that fails does not disturb it.
  if (!goal || !goal->CanWalk()) return false;
  // Must come before the flags are set: `End` still reads `whole_` of the old run to decide
  // whether to log.
  End();
  whole_ = chain_ = false;
  hunts_ = hunts;
  byScroll_ = byScroll;
  Begin(quest, *self);
  return true;
}

std::string AutoQuest::TryStartAutoQuest(std::uint32_t quest, bool chain) {
  const auto self = services_.Hunt.World().Self();
  const gamedata::QuestRow* row = Row(quest);
  if (!self || !row) return Text("TVM_QW_NO_PLACE");
  // A quest he already holds passes, although he could not take it again.
  if (!rules::HeldQuest(*Own(), quest) && !rules::CanTakeQuest(*Own(), *row))
    return Text("TVM_AQ_NOT_FOR_YOU");
  const auto goal = PlanQuestWalk(quest);
  if (!goal || !goal->CanWalk()) return ReasonOf(goal);
  End();
  whole_ = hunts_ = true;
  chain_ = chain;
  byScroll_ = false;
  // A new start gives every quest another chance. An empty text as the result means that the run
  // has begun.
  failed_.clear();
  Begin(quest, *self);
  return {};
}

// Does not end the quest before it, so within a chain the borrowed hunt goes on from one quest to
// the next. `held_` is noted here so that `Decide` can later tell a quest he gave up from one he
// has not taken yet.
void AutoQuest::Begin(std::uint32_t quest, const HuntSelf& self) {
  quest_ = quest;
  held_ = rules::HeldQuest(*Own(), quest) != nullptr;
  deaths_ = 0;
  // Lets the next tick decide at once instead of waiting out the half second.
  next_ = 0;
  if (auto goal = PlanQuestWalk(quest)) BeginTask(std::move(*goal), self);
}

void AutoQuest::BeginTask(QuestWalkGoal goal, const HuntSelf& self) {
  visit_.End();
  walk_.Begin(now_);
  engine::LogGame("QUESTWALK " + ToText(goal));
  progressed_ = now_;
  // For both of these times 0 means "not set".
  waitsUntil_ = needsRoom_ = 0;
  refusals_ = 0;
  pay_ = Pay::None;
  works_ = false;
  gathersSince_ = 0;
  // Dungeon 0 is the world outside. From dungeon 3 to a goal outside or in dungeon 5 he has to
  // leave, from outside into dungeon 3 he does not.
  const bool leaves = self.Place.Dungeon != 0 && goal.Ground.Centre.Dungeon != self.Place.Dungeon;
  // The wish for a scroll is used up by this exchange and so holds for one task only. A whole run
  // asks for the scroll by itself whenever it has to leave a dungeon; without one in the bag he
  // walks.
  returns_ = (std::exchange(byScroll_, false) || (whole_ && leaves)) &&
             services_.Hunt.World().HasReturnScroll();
  if (returns_) way_.Begin(now_);
  goal_ = std::move(goal);
  SetState(!held_ ? ToNpc : goal_->Is == Kind::TurnIn ? ToTurnIn : ToGoal);
}

void AutoQuest::SetState(AutoQuestState state) {
  // Calls with the same state are common, as `Go` sets it at each step; only a change in a whole
  // run is logged.
  if (std::exchange(state_, state) == state || !whole_) return;
  engine::LogGame(fmt::format("AUTOQUEST {} quest {}", NameOf(state), quest_));
}

void AutoQuest::End() {
  if (quest_ == 0) return;
  visit_.End();
  walk_.End();
  // Only a hunt that this run has borrowed is given back, so one he began himself goes on.
  if (std::exchange(ownHunt_, false)) services_.Hunt.Engine().ReturnHunt();
  // Comes before `quest_` is cleared, as the log line names the quest.
  SetState(Off);
  quest_ = 0;
  goal_.reset();
  returns_ = dead_ = false;
  rising_.Forget();
}

void AutoQuest::Forget() {
  ownHunt_ = false;  // the hunt has forgotten him itself
  End();
}

void AutoQuest::StopQuestWalk(bool notify) {
  if (WalksFor() == 0) return;
  End();
  if (notify) services_.Messages.AddSystemLogLine(Text("TVM_QW_STOPPED"));
}

void AutoQuest::EndAutoQuestRun(const std::string& reason) {
  if (!IsAutoQuestRunning()) return;
  End();
  services_.Messages.AddSystemLogLine(reason);
}

void AutoQuest::Stop() {
  // Each of the two returns early if its kind of run is not under way, so `Stop` may be called at
  // any time.
  StopQuestWalk(true);
  EndAutoQuestRun(Text("TVM_AQ_STOPPED"));
}

void AutoQuest::SetChain(bool chain) {
  chain_ = chain && whole_;
}

// Without a reason: it has been told already.
void AutoQuest::Fail(const std::string& reason) {
  engine::LogGame(fmt::format("AUTOQUEST gives up quest {}: {}", quest_, reason));
  if (!reason.empty())
    services_.Messages.AddSystemLogLine(fmt::format("{}: {}", QuestName(), reason));
  // Has to be noted before the search below, which would otherwise find the same quest again.
  // After this method `quest_` and `goal_` may belong to the next quest, so callers return at
  // once.
  failed_.insert(quest_);
  const auto self = services_.Hunt.World().Self();
  const std::uint32_t next = chain_ && self ? FindNext(*self) : 0;
  next != 0 ? Begin(next, *self) : End();
}

void AutoQuest::Complete(const HuntSelf& self) {
  const std::uint32_t next = chain_ ? FindNext(self) : 0;
  if (next != 0) return Begin(next, self);
  End();
  // `End` leaves `chain_` as it is, so it can still be asked here. A single quest ends without
  // this line.
  if (chain_) services_.Messages.AddSystemLogLine(Text("TVM_AQ_NO_MORE"));
}

// ---- A decision

void AutoQuest::Tick(double now) {
  // Kept up even when nothing is done, because a start from outside the tick takes its times from
  // it.
  now_ = now;
  Atlas();  // the tables are joined before anybody waits for them
  if (quest_ == 0 || now < next_) return;
  next_ = now + Every;
  const auto self = services_.Hunt.World().Self();
  // Between two places, or while he exchanges things with somebody.
  if (!self || Own()->Exchange->Active) return;
  if (self->Dead) return LieDead();
  if (std::exchange(dead_, false)) rising_.Forget();
  // May have ended the run or gone on to another quest, so nothing more is decided in this tick.
  if (!KeepsHunting(*self)) return;
  const AutoHuntEngine& hunt = services_.Hunt.Engine();
  if (hunt.IsHunting() && hunt.Now() == Mode::Town) {  // he restocks first
    // While the hunt is on its way to town, walk and visit are dropped so that they do not steer
    // against it. The trip does not count as time without progress.
    visit_.End();
    walk_.End();
    progressed_ = now;
    return;
  }
  Decide(*self);
}

void AutoQuest::LieDead() {
  // The flag makes each death count once, however many ticks he lies there. The limit is looked at
  // in `KeepsHunting`, after he has risen.
  if (!std::exchange(dead_, true)) {
    ++deaths_;
    visit_.End();
    walk_.End();
    if (!whole_ && !works_) return StopQuestWalk(true);
  }
  // Who hunts rises by himself.
  if (!services_.Hunt.Engine().IsHunting()) rising_.Step(ReviveChoice::Town, now_);
}

bool AutoQuest::MayHunt() const {
  return services_.Hunt.World().CheckAutoHuntAllowed(HuntFeature::Hunt) == AutoHuntBlock::None;
}

bool AutoQuest::BeginHunt() {
  // A hunt already borrowed is not asked for twice. False means that none could be had.
  return ownHunt_ = ownHunt_ || services_.Hunt.Engine().LendHunt();
}

// He hunts for as long as a run goes on, if only to defend himself: so his phone, the dark screen
// and his death are taken care of.
bool AutoQuest::KeepsHunting(const HuntSelf& self) {
  const bool ended = ownHunt_ && !services_.Hunt.Engine().IsHunting();
  if (ended) ownHunt_ = false;  // it has said why, or he has stopped it
  // If the hunt has ended as well it has told the reason, so none is given here.
  if (deaths_ >= MostDeaths) {
    Fail(ended ? std::string() : Text("TVM_AQ_DEATHS"));
    return false;
  }
  // The hunt was over although it is still allowed, so the quest run stops with it. If it is no
  // longer allowed, the run goes on without one, as far as its tasks need no hunting.
  if (ended && MayHunt()) {
    Stop();
    return false;
  }
  if (!whole_ || ownHunt_ || !MayHunt()) return true;
  walk_.StandGuard(self);
  BeginHunt();
  return true;
}

void AutoQuest::Decide(const HuntSelf& self) {
  const net::QuestEntry* held = rules::HeldQuest(*Own(), quest_);
  const auto& finished = Own()->FinishedQuests;
  // Must be asked before the next line, as a finished quest is no longer held either and would
  // look like one he gave up.
  if (!held && std::ranges::find(finished, quest_) != finished.end()) return Complete(self);
  if (!held && held_) return Stop();  // he has given it up
  held_ = held != nullptr;
  auto goal = PlanQuestWalk(quest_);
  if (!goal || !goal->CanWalk()) return Fail(ReasonOf(goal));
  if (!goal_ || !goal_->IsSameTask(*goal)) {
    // `goal_` stays the old one while he gathers, so the next tick finds the same difference and
    // comes here again.
    if (Gathers(self)) return;
    if (goal_ && !whole_) return End();  // that was all he wanted
    BeginTask(std::move(*goal), self);
  } else if (std::exchange(goal_->Had, goal->Had) != goal->Had) {
    // The same task with another count, say 4 after 3, is progress and starts the half hour anew.
    progressed_ = now_;
  }
  if (now_ - progressed_ >= LongestWork) return Fail(Text("TVM_AQ_STUCK"));
  // The reward goes before a talk, since it may end the visit or keep everything else waiting.
  if (whole_ && TakesReward()) return;
  if (visit_.Runs()) return Talk();
  if (now_ < waitsUntil_ || Returns(self)) return;
  // A hunting task without a borrowed hunt goes straight to `Hunt`, which tries to borrow one and
  // gives the quest up if it cannot. So he does not first walk to a ground where he may not hunt.
  const bool isRefused = whole_ && !ownHunt_ && goal_->Is == Kind::Hunt;
  works_ || isRefused ? Hunt() : Go(self);
}

// What the last one has left behind is his, too.
bool AutoQuest::Gathers(const HuntSelf& self) {
  constexpr double Falls = 1.5, Longest = 12;  // seconds
  const AutoHuntEngine& hunt = services_.Hunt.Engine();
  if (!works_ || !hunt.IsHunting()) return false;
  if (gathersSince_ == 0) gathersSince_ = now_;
  walk_.StandGuard(self);
  const double passed = now_ - gathersSince_;
  // He waits 1.5 seconds in any case, then for as long as the hunt is busy, but no more than 12 in
  // all. If it is idle after 2 seconds he goes on; if busy after 5 he stays.
  return passed < Falls || (hunt.IsBusy() && passed < Longest);
}

bool AutoQuest::Returns(const HuntSelf& self) {
  if (!returns_) return false;
  if (ownHunt_) walk_.StandGuard(self);
  if (walk_.Defends(self, now_)) {
    SetState(LeavingDungeon);
    return true;
  }
  const auto state = way_.Step(self, false, now_);
  // Any state but these two ends the way back, and the next decision walks on with `Go`.
  returns_ = state == WayToTown::State::Fights || state == WayToTown::State::Goes;
  if (returns_) SetState(self.Reads ? ReturnScroll : LeavingDungeon);
  return returns_;
}

void AutoQuest::Go(const HuntSelf& self) {
  if (ownHunt_) walk_.StandGuard(self);
  SetState(!held_ ? ToNpc : goal_->Is == Kind::TurnIn ? ToTurnIn : ToGoal);
  const bool hunts = goal_->Is == Kind::Hunt;
  // To hunt he goes well into the ground, half its range: 20 m for a range of 40, and 7.5 m for
  // one of 10, which counts as 15. To meet somebody 30 m are near enough.
  const float near = hunts ? std::max(goal_->Ground.Range, LeastField) / 2 : InView;
  switch (walk_.Step(*goal_, near, self, now_)) {
    case QuestWalk::State::Goes:
      return;
    case QuestWalk::State::Elsewhere:
      return Stop();
    case QuestWalk::State::NoWay:
      return Fail(Text("WALK_NO_WAY"));
    case QuestWalk::State::Arrived:
      break;
  }
  if (!hunts) return Meet();
  // A walk that was asked for without hunting is over on arrival.
  hunts_ ? Hunt() : End();
}

void AutoQuest::Hunt() {
  if (walk_.IsElsewhere()) return Stop();
  SetState(Working);
  // A copy, so that the wider range does not get into `goal_`, which is compared with each new
  // plan.
  HuntGround ground = goal_->Ground;
  ground.Range = std::max(ground.Range, LeastField);
  services_.Hunt.Engine().Take(std::move(ground));
  // From now on `Decide` comes straight here and no longer walks to the ground.
  works_ = true;
  if (!BeginHunt()) Fail({});
}

// ---- Talks

void AutoQuest::Meet() {
  // Read before `End` below, which clears `goal_`.
  const std::uint32_t whom = goal_->ObjectId;
  if (whole_) {
    SetState(!held_ ? Taking : goal_->Is == Kind::TurnIn ? TurningIn : Working);
    const auto kind = goal_->Is == Kind::TurnIn ? features::QuestTalkKind::TurnIn
                                                : features::QuestTalkKind::Accept;
    // The row is there, as the plan that led here was made from it in the same tick.
    return visit_.Begin(whom, kind, Row(quest_)->CodeName, now_);
  }
  End();
  visit_.Greet(whom);
}

void AutoQuest::Talk() {
  switch (visit_.Step(now_)) {
    case Errand::State::Idle:
    case Errand::State::Runs:
      return;
    case Errand::State::NoWay:
      return Fail(Text("WALK_NO_WAY"));
    case Errand::State::Silent:
      return Fail(Text("TVM_AQ_NO_ANSWER"));
    case Errand::State::Done:
    case Errand::State::NotOffered:
    case Errand::State::Refused:
      // Even a talk that is done counts as a try: that it worked shows only when the next plan has
      // another task, which sets the count back to 0. Two seconds leave time for that; the third
      // try without a change gives up.
      waitsUntil_ = now_ + Breath;
      if (++refusals_ == Attempts) Fail(Text("TVM_AQ_NOT_OFFERED"));
  }
}

// What he has to choose himself waits for him, however long.
bool AutoQuest::TakesReward() {
  hud::QuestWindow& page = services_.Book.Window();
  const bool hasRoom = net::FirstFreeSlot(*Own()).has_value();
  if (page.RewardFor() != quest_) {
    // He was to choose for himself, and the page is gone while the quest is still unfinished, so
    // the run stops.
    if (std::exchange(pay_, Pay::None) == Pay::ByHand) {
      Stop();
      return true;
    }
    if (hasRoom) needsRoom_ = 0;
    // A full bag holds up all other steps until a slot is free, for 10 seconds at most.
    if (needsRoom_ == 0) return false;
    // The hunt goes to town by itself, if it may.
    if (now_ - needsRoom_ >= SetsOutWithin) Fail(Text("TVM_AQ_NO_ROOM"));
    return true;
  }
  SetState(Reward);
  // The page may stay open for long while he chooses, and that must not count as being stuck.
  progressed_ = now_;
  if (pay_ == Pay::ByHand || (pay_ == Pay::Asked && page.Waits)) return true;
  // The request is no longer waiting, the page is still open and the bag is full: the page closes,
  // and the wait for room begins.
  if (pay_ == Pay::Asked && !hasRoom) {
    needsRoom_ = now_;
    pay_ = Pay::None;
    page.Close();
    return true;
  }
  if (pay_ == Pay::Asked && ++refusals_ == Attempts) {
    Fail(Text("TVM_AQ_NO_ANSWER"));
    return true;
  }
  visit_.End();
  pay_ = page.AutoPickQuestReward() ? Pay::Asked : Pay::ByHand;
  // Told and raised once, since the test for `ByHand` above returns early on the following ticks.
  if (pay_ == Pay::ByHand) {
    services_.Messages.AddSystemLogLine(Text("TVM_AQ_REWARD_WEAPON"));
    ChoiceWaits.Raise();
  }
  return true;
}

}  // namespace automation
