#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "automation/hunt/death_answer.h"
#include "automation/hunt/way_to_town.h"
#include "automation/quest/quest_atlas.h"
#include "automation/quest/quest_visit.h"
#include "automation/quest/quest_walk.h"
#include "engine/core/event.h"

namespace features {
class GameMessages;
class QuestBook;
}  // namespace features
namespace net {
class GameSession;
struct QuestEntry;
}  // namespace net
namespace rules {
class Tables;
}
namespace world {
class EntityManager;
}

namespace automation {

// By the numbers that scripts know.
enum class AutoQuestState : std::uint8_t {
  Off,
  ToNpc,
  Taking,
  ToGoal,
  Working,
  LeavingDungeon,
  ReturnScroll,
  ToTurnIn,
  TurningIn,
  Reward
};
std::string_view NameOf(AutoQuestState state);

// Leads the own character to where a quest goes on, or has him do all of it, and the next ones: he
// takes it, hunts, talks, turns it in. What comes next is read from the server's list of quests
// each time, and never remembered. The player goes first. Owned by the app; main thread only.
class AutoQuest {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    QuestVisit::Services Visits;
    const rules::Tables& Tables;
    features::GameMessages& Messages;
    features::QuestBook& Book;
    AutoHunt& Hunt;
  };
  explicit AutoQuest(const Services& services);

  // ---- One way
  // Where a quest goes on, or is given; none: nobody knows a place, or he isn't in the world.
  std::optional<QuestWalkGoal> PlanQuestWalk(std::uint32_t quest);
  // `hunts`: once he is there; `byScroll`: he reads himself home first. False: `ReasonOf` says why.
  bool StartQuestWalk(std::uint32_t quest, bool hunts, bool byScroll = false);
  void StopQuestWalk(bool notify);
  std::uint32_t WalksFor() const { return whole_ ? 0 : quest_; }  // 0: he doesn't

  // ---- All of it
  // Empty: it runs; else why not. `chain`: the next ones, too.
  std::string TryStartAutoQuest(std::uint32_t quest, bool chain);
  void EndAutoQuestRun(const std::string& reason);
  void Stop();                // whatever runs, by the player's hand
  void SetChain(bool chain);  // of a run that is on
  bool IsAutoQuestRunning() const { return whole_ && quest_ != 0; }
  AutoQuestState State() const { return state_; }
  std::uint32_t Quest() const { return quest_; }
  std::string QuestName() const;
  const std::optional<QuestWalkGoal>& Goal() const { return goal_; }            // what he is at
  std::string NpcName() const { return goal_ ? goal_->Label : std::string(); }  // or of the prey

  engine::Event<> ChoiceWaits;  // a reward that only the player can choose, seen or not

  // Why it can't go on to there, for the player.
  std::string ReasonOf(const std::optional<QuestWalkGoal>& goal) const;

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnOtherCharacter() { Forget(); }
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld();
  void Tick(double now);
  void Check() const;
  void Forget();  // without a word

 private:
  void Begin(std::uint32_t quest, const HuntSelf& self);
  void BeginTask(QuestWalkGoal goal, const HuntSelf& self);
  void End();
  void Fail(const std::string& reason);
  void Complete(const HuntSelf& self);
  std::uint32_t FindNext(const HuntSelf& self);  // 0: none
  void SetState(AutoQuestState state);

  bool MayHunt() const;
  bool BeginHunt();                         // false: refused, which is told
  bool KeepsHunting(const HuntSelf& self);  // false: that was the end
  void LieDead();
  void Decide(const HuntSelf& self);
  bool Gathers(const HuntSelf& self);  // before he leaves the field
  bool Returns(const HuntSelf& self);  // by scroll; true: he is at it
  void Go(const HuntSelf& self);
  void Hunt();
  void Meet();
  void Talk();
  bool TakesReward();  // true: its page is open, or he waits for room

  const gamedata::GameDataContext& Data() const { return services_.Visits.Data; }
  std::string Text(std::string_view key) const;
  const QuestAtlas& Atlas();
  const net::OwnCharacterState* Own() const;
  const gamedata::QuestRow* Row(std::uint32_t quest) const;

  Services services_;
  std::vector<engine::Subscription> heard_;
  engine::Subscription taken_, tapped_;
  std::optional<QuestAtlas> atlas_;
  std::uint32_t generation_ = 0;  // of the data that it was made of
  QuestWalk walk_;
  QuestVisit visit_;
  WayToTown way_;
  DeathAnswer rising_;

  std::uint32_t quest_ = 0;  // 0: nothing runs
  bool whole_ = false, chain_ = false, hunts_ = false, byScroll_ = false;
  std::set<std::uint32_t> failed_;  // in this run
  AutoQuestState state_ = AutoQuestState::Off;
  std::optional<QuestWalkGoal> goal_;
  bool held_ = false;  // the quest, when he last looked

  double now_ = 0, next_ = 0, progressed_ = 0, waitsUntil_ = 0;
  bool ownHunt_ = false;  // he hunts for this
  bool works_ = false;    // in the field
  double gathersSince_ = 0;
  bool returns_ = false, dead_ = false;
  int deaths_ = 0, refusals_ = 0;
  enum class Pay : std::uint8_t { None, Asked, ByHand } pay_ = Pay::None;
  double needsRoom_ = 0;  // since when; 0: there is enough
};

}  // namespace automation
