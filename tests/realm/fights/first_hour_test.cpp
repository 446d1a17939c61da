/*
 * Plays a character through the first part of the game by itself, then judges how long that took
 * and what happened on the way. Play moves simulated time on in half-second steps, and in each
 * step Do picks at most one deed besides drinking, in order of urgency. The handlers set up by the
 * constructor bring the answers back: they fill page_ for Talk and start Claim when a quest ends.
 * What has to last from step to step lies in target_, busyUntil_ and now_. The test reads the
 * public fields afterwards and adds the diary to each failure.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "adventurer.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/actions.h"
#include "net/records/growth.h"
#include "net/records/movement.h"
#include "net/records/own_groups.h"
#include "net/records/quest_talks.h"
#include "realm/fights/fights.h"
#include "rules/quests/quest_goals.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

// FirstSword and FordSword are ids of things, while Coat is the id of a quest, the one for which
// Claim has to choose a reward.
constexpr std::uint32_t FirstSword = 3632, FordSword = 71, Coat = 61;
// Its Z is also the border between the two banks: Do takes a greater Z for the town's side, and
// GoesTo compares Z to learn whether the river lies in between.
const net::Place Ford{0x61A8, 470, 0, 430};  // only the bridge leads over the river

// Whoever knows nothing, and does what people ask of him, one thing after the other. He takes his
// time to read, drinks when he has to and wears what he gets.
class Newcomer : public Adventurer {
 public:
  Newcomer() : Adventurer({{3637, 0}, {3638, 0}, {3639, 0}, {FirstSword, 0}}) {
    // Talk looks at page_ directly after asking, so it counts on this handler having run by then.
    heard_.push_back(session_.On<net::TalkPage>([this](const auto& page) { page_ = page; }));
    heard_.push_back(
        session_.On<net::QuestTalk>([this](const auto& talk) { Claim(talk.QuestId); }));
    Say("!people");
    Say("!herds 10");
    // Comes after the herds, because it can only take away monsters that already stand in the
    // world.
    RemoveFolded();
  }

  // Ends when the level is reached or the time is up, whichever comes first. The world and now_
  // advance by the same Step, so 60 minutes are at most 7,200 rounds.
  void Play(int level, milliseconds longest) {
    while (Own().Level < level && now_ < longest) {
      const int before = Own().Level;
      Do();
      lone_.Pass(Step);
      now_ += Step;
      if (Own().Level > before) Note(fmt::format("level {}", Own().Level));
    }
  }

  // Zero stands for "not yet" in both. FirstReward is set when Claim first puts FordSword into his
  // hand.
  milliseconds FirstVictory{}, FirstReward{};
  int Deaths = 0;
  bool Idled = false;
  std::string Diary;

 private:
  static constexpr milliseconds Step{500}, ToRead{10'000};

  // With now_ at 61,500 ms the line begins with "  1:01", as both divisions drop the remainder.
  void Note(std::string_view what) {
    Diary += fmt::format("{:>3}:{:02} {}, {} gold, {} draughts\n", now_ / 1min, now_ / 1s % 60,
                         what, Own().Gold, Count(RedDraught));
  }
  // No fence stands on the flat land of this realm.
  void RemoveFolded() {
    // The ids are gathered first, so that nothing is removed while the entities found are still
    // being gone through.
    std::vector<std::uint32_t> folded;
    for (const gamedata::HuntingArea& fold : Quests().Folds())
      for (const Entity* one : World().Entities.Near(ToWorld(PlaceOnMap(fold.X, fold.Y)), 100))
        if (one->Kind() == net::EntityKind::Monster) folded.push_back(one->Id());
    for (const std::uint32_t id : folded) World().Entities.Remove(id);
  }
  WorldPoint At() { return Player().Body->Walk.PointAt(World().Now()); }
  const gamedata::QuestWalkTable& Quests() { return *World().Tables.Data().QuestWalks; }

  // A fallen one does nothing but rise in this step. Drinking doesn't use up the step, everything
  // after it does.
  void Do() {
    if (!Player().Body->Alive()) {
      ++Deaths;
      Note("fallen");
      return Say("!rise");
    }
    if (Own().Hp * 2 < Own().MaxHp) Drink();
    // The order matters: while he reads he neither strikes back nor picks up, and an open fight
    // goes before things on the ground.
    if (now_ < busyUntil_ || Fights() || PicksUp()) return;
    // The loop ends only because the answer lowers StatPoints, so Answer has to stay inside it.
    while (Own().StatPoints > 0) {
      session_.Send(net::RaiseStat{net::RaisedStat::Strength});
      lone_.Answer();
    }
    // In town errands go before hunting, elsewhere hunting goes first, which spares him walking
    // back over the river after each goal. He idles only when both have failed.
    const bool inTown = At().Z > ToWorld(Ford).Z;
    if (!(inTown && RunsErrand()) && !Hunts() && !RunsErrand()) Idles();
  }

  // Whoever strikes him, or whom he has chosen.
  bool Fights() {
    // One order to attack has to last until the foe falls, since nothing is sent again while it
    // lives. Once it is dead or gone, target_ is cleared, and whoever has him as a target becomes
    // the next foe; of several, the last one found.
    Entity* foe = World().Entities.Find(target_);
    if (foe && foe->Alive()) return true;
    if (std::exchange(target_, 0) != 0 && FirstVictory == 0ms) {
      FirstVictory = now_;
      Note("first victory");
    }
    World().Entities.Each([this](Entity& one) {
      if (one.Alive() && realm::Fights::TargetOf(one) == Player().Body->Id()) target_ = one.Id();
    });
    if (target_ != 0) session_.Send(net::Attack{target_});
    return target_ != 0;
  }
  bool PicksUp() {
    constexpr float Near = 150;
    const Entity* thing = Nearest([this](const Entity& one) {
      return one.Kind() == net::EntityKind::Item &&
             net::PickRightOf(Own(), one.Shown) == net::PickRight::Free;
    });
    // If the nearest free thing is farther than 150, so are all the others, and it isn't worth the
    // way.
    if (!thing || Distance(thing->Walk.PointAt(World().Now()), At()) > Near) return false;
    if (GoesTo(thing->Walk.At(World().Now()))) session_.Send(net::PickUp{thing->Id()});
    return true;
  }
  template <class Fits>
  Entity* Nearest(Fits fits) {
    // Measures where both stand at this moment, not where they are going. Of two equally far the
    // first one found stays; nullptr means that nothing fits.
    Entity* nearest = nullptr;
    float least = 0;
    World().Entities.Each([&](Entity& one) {
      if (!fits(one)) return;
      const float far = Distance(one.Walk.PointAt(World().Now()), At());
      if (!nearest || far < least) nearest = &one, least = far;
    });
    return nearest;
  }
  // True once he is there.
  bool GoesTo(net::Place goal) {
    // Straight has to stay greater than Near. The goal is replaced by the ford only from more than
    // 60 away, so the check against 20 can't take the ford for the goal and return true there.
    constexpr float Near = 20, Straight = 60;
    const WorldPoint ford = ToWorld(Ford);
    if ((At().Z > ford.Z) != (ToWorld(goal).Z > ford.Z) && Distance(At(), ford) > Straight)
      goal = Ford;
    if (Distance(ToWorld(goal), At()) < Near) return true;
    // Only a new goal is sent, or he would repeat the same order every half second.
    if (Distance(Player().Body->Walk.Goal(), goal) > 1) session_.Send(net::Walk{goal});
    return false;
  }

  // To whoever pays, asks for something or is asked for: the nearest one.
  bool RunsErrand() {
    // Gathers names from three sources: takers of finished quests, people named by open goals that
    // aren't hunts, and givers of quests he may take. A name may occur twice, as only membership
    // counts.
    std::vector<std::string_view> people;
    const auto add = [&people](const auto& all) {
      people.insert(people.end(), all.begin(), all.end());
    };
    for (const net::QuestEntry& held : Own().Quests) {
      const gamedata::QuestRow& quest = *Quests().Quests().Find(held.QuestId);
      if (rules::IsFinished(held)) add(quest.Takers);
      for (const net::QuestGoal& goal : held.Goals)
        if (goal.Open && !quest.Goal(goal.Step)->IsHunt()) add(quest.Goal(goal.Step)->Codes);
    }
    for (const gamedata::QuestRow& quest : Quests().Quests().All())
      if (!rules::HeldQuest(Own(), quest.Id) && rules::CanTakeQuest(Own(), quest))
        add(quest.Givers);
    const Entity* one = Nearest([&](const Entity& npc) {
      const auto* row = World().Tables.Items().Find(npc.Shown.RefId);
      return npc.Kind() == net::EntityKind::Npc && row && rules::Names(people, row->CodeName);
    });
    if (!one) return false;
    if (GoesTo(one->Walk.At(World().Now()))) Talk(one->Shown.RefId);
    return true;
  }
  void Talk(std::uint32_t whom) {
    // Forgets the last page, so that an old one isn't taken for the answer.
    page_ = {};
    Ask(whom, net::TalkOption::Quests);
    // Set before the early returns, so a talk that leads to nothing also costs ten seconds, which
    // is 20 steps.
    busyUntil_ = now_ + ToRead;
    if (page_.AnswerKeys.empty()) return;
    // Has to be read before the next Answer, which can replace page_ by the question.
    const std::string about(World().Tables.Data().Text(page_.AnswerKeys.front()));
    Answer(net::AnswerTalkPage::FirstOfList);
    if (page_.Kind != net::TalkPage::Shape::Question) return;
    Answer(net::AnswerTalkPage::Accept);
    Note("takes " + about);
  }
  void Answer(std::uint8_t answer) {
    session_.Send(net::AnswerTalkPage{answer});
    lone_.Answer();
  }
  void Claim(std::uint32_t quest) {
    net::ChooseQuestReward wish{quest, {}};
    // Other quests are claimed with an empty list of wishes.
    if (quest == Coat) wish.Items = {FordSword};
    session_.Send(wish);
    lone_.Answer();
    Note("ends " + std::string(World().Tables.Data().Text(Quests().Quests().Find(quest)->NameKey)));
    // Nothing more to do if he has no such sword or holds it already, as after every later quest.
    const auto sword = std::ranges::find(Own().Inventory, FordSword, &net::InventoryItem::RefId);
    if (sword == Own().Inventory.end() || sword->Slot == net::WeaponSlot) return;
    session_.Send(net::ItemMove{.Kind = net::MoveKind::Inside,
                                .Source = sword->Slot,
                                .Target = net::WeaponSlot,
                                .Count = 1});
    lone_.Answer();
    if (FirstReward == 0ms) FirstReward = now_;
  }

  bool Hunts() {
    for (const net::QuestEntry& held : Own().Quests)
      for (const net::QuestGoal& goal : held.Goals) {
        const gamedata::QuestGoalRow& row = *Quests().Quests().Find(held.QuestId)->Goal(goal.Step);
        // The first open hunt decides. If none of its monsters is found, Do turns to errands.
        if (goal.Open && row.IsHunt()) return Hunt(row.Hunted);
      }
    return false;
  }
  bool Hunt(const std::vector<std::string_view>& kinds) {
    const Entity* foe = Nearest([&](const Entity& one) {
      const auto* row = World().Tables.Items().Find(one.Shown.RefId);
      return one.Kind() == net::EntityKind::Monster && one.Alive() && row &&
             one.Shown.Rarity == row->Class && rules::Names(kinds, row->CodeName);
    });
    if (!foe) return false;
    constexpr float InSight = 200;
    // From beyond 200 he only walks and leaves target_ alone, so Fights can still pick whoever
    // strikes him on the way.
    if (Distance(foe->Walk.PointAt(World().Now()), At()) > InSight) {
      GoesTo(foe->Walk.At(World().Now()));
      return true;
    }
    target_ = foe->Id();
    session_.Send(net::Attack{target_});
    return true;
  }
  // Nobody has anything for him.
  void Idles() {
    // The diary gets this once, while Idled stays true and fails the test at the end.
    if (!std::exchange(Idled, true)) Note("has nothing to do");
    Hunt({Own().Level < 3   ? "MOB_CH_REEDHOPPER"
          : Own().Level < 5 ? "MOB_CH_MANGNYANG"
                            : "MOB_CH_MANGNYANG_STRONG"});
  }

  std::vector<engine::Subscription> heard_;
  net::TalkPage page_;
  milliseconds now_{}, busyUntil_{};
  std::uint32_t target_ = 0;
};

TEST(FirstHourTest, LeadsANewcomerToLevelEight) {
  Newcomer one;
  one.Play(8, 60min);
  RecordProperty("diary", one.Diary);
  EXPECT_EQ(one.Own().Level, 8) << one.Diary;
  EXPECT_LT(one.FirstVictory, 3min) << one.Diary;
  EXPECT_LT(one.FirstReward, 3min) << one.Diary;
  EXPECT_EQ(one.Deaths, 0) << one.Diary;
  EXPECT_FALSE(one.Idled) << "each quest leads to the next one: " << one.Diary;
}

}  // namespace
}  // namespace realm
