/*
 * Joins the tables about quest places into lookup maps once, in the constructor, and then answers
 * from them where a quest is given, worked or turned in. PlanQuestWalk reads the server's entry of
 * a quest and hands it to PlanTo for people or to PlanHunt for prey, and both keep the place that
 * ranks best from where he stands. Planning changes nothing here. The maps hold views and pointers
 * into the reference data, so that must outlive them. An empty plan means that no place was found;
 * a plan with an obstacle says what bars the way.
 */
#include "automation/quest/quest_atlas.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <tuple>
#include <utility>

#include "automation/town/macro_towns.h"
#include "automation/walk/journey.h"
#include "automation/walk/map_walker.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/own_character.h"
#include "rules/passages.h"
#include "rules/quests/quests.h"

namespace automation {

namespace {

using engine::Vec2;
using gamedata::ObjectRow;
using Kind = QuestWalkGoal::Kind;
using Obstacle = QuestWalkGoal::Obstacle;

// Divides coordinates into metres: 1250 units become 125.
constexpr float UnitsOfMetre = 10;

// Height is dropped, for plans compare places on the flat. The dungeon's number stays beside the
// point, since the same coordinates mean another place in another dungeon.
HuntPlace PlaceOf(const net::Place& place) {
  const WalkPoint at = WalkPoint::Of(place);
  return {Vec2(at.At.x, at.At.z) / UnitsOfMetre, at.Dungeon};
}

}  // namespace

// Both lists are indexed by the enum's number, so they must follow the order of Kind and Obstacle
// and grow with them.
std::string ToText(const QuestWalkGoal& goal) {
  constexpr std::string_view Kinds[] = {"hunt", "talk to", "turn in at"};
  constexpr std::string_view Reasons[] = {"", "no data", "no door to the dungeon",
                                          "too young for the dungeon"};
  // Has to come first: a plan without data carries neither label nor ground to print.
  if (!goal.CanWalk()) return std::string(Reasons[static_cast<std::size_t>(goal.Why)]);
  std::string text = fmt::format("{} {} at {}", Kinds[static_cast<std::size_t>(goal.Is)],
                                 goal.Label, MapWalker::PointText(goal.Ground.Centre.At));
  if (goal.Ground.Centre.Dungeon != 0) text += " below the ground";
  // With 3 had of 10 needed this adds ", 3/10"; a goal that needs only one gets no count.
  if (goal.Needed > 1) text += fmt::format(", {}/{}", goal.Had, goal.Needed);
  return text;
}

// ---- The tables

std::size_t QuestAtlas::TownNear(Vec2 point) const {
  const auto towns = data_.QuestWalks->Towns();
  const auto nearest = std::ranges::min_element(towns, {}, [point](const gamedata::TownPlace& one) {
    return glm::distance(Vec2(one.X, one.Y), point);
  });
  // Without towns this is 0 for everyone, so all count as being of the same town. The number is
  // only compared, never used to look a town up.
  return static_cast<std::size_t>(nearest - towns.begin());
}

QuestAtlas::QuestAtlas(const gamedata::ReferenceData& data) : data_(data) {
  for (const gamedata::QuestWalkStep& step : data.QuestWalks->Steps()) known_.insert(step.Quest);
  for (const gamedata::NpcPlace& place : data.QuestWalks->Npcs()) {
    // Whoever has no object row is left out here, and PlanTo relies on that when it reads the name
    // of the one it chose.
    const ObjectRow* row = place.Usable ? data.ObjectByCodeName(place.Npc) : nullptr;
    if (!row) continue;
    const HuntPlace at = PlaceOf({place.Region, place.X, 0, place.Z});
    people_[place.Npc].push_back({row->Id, at, TownNear(at.At)});
  }
  for (const gamedata::HuntingArea& area : data.QuestWalks->Areas()) {
    // Those below the ground are in the dungeon's own units.
    const Vec2 at = Vec2(area.X, area.Y) / (area.Dungeon != 0 ? UnitsOfMetre : 1);
    fields_[area.Monster].push_back({{at, area.Dungeon}, area.Radius});
  }
  for (const gamedata::TeleportLinkRow& way : data.QuestWalks->Ways().All()) {
    const auto* from = data.TeleportPlaces->Find(way.Place);
    const auto* to = data.TeleportPlaces->Find(way.Destination);
    if (!from || !to) continue;
    const HuntPlace outside =
        PlaceOf({from->Region, from->Position.x, from->Position.y, from->Position.z});
    const HuntPlace inside = PlaceOf({to->Region, to->Position.x, to->Position.y, to->Position.z});
    // Only ways from the land into a dungeon are doors; those leading out or from one dungeon to
    // another are not. A dungeon may have several, hence the multimap.
    if (inside.Dungeon != 0 && outside.Dungeon == 0) doors_.emplace(inside.Dungeon, &way);
  }
}

// ---- Plans

// Of his own town first: the nearest one as the crow flies may live across the river, in another
// one.
std::optional<QuestWalkGoal> QuestAtlas::PlanTo(const Codes& people, const HuntPlace& from) const {
  const HuntPlace start = OnLand(data_, from);
  const std::size_t town = TownNear(start.At);
  const Stand* best = nullptr;
  // Compared from left to right: same dungeon or land, then same town, then distance. One of his
  // own town 300 m away, (0, 0, 300), beats a stranger at 120 m, (0, 1, 120).
  const auto rank = [&](const Stand& one) {
    const bool here = one.At.Dungeon == from.Dungeon;
    return std::tuple(here ? 0 : 1, one.Town == town ? 0 : 1,
                      glm::distance(one.At.At, here ? from.At : start.At));
  };
  // People in a dungeon count only if he is in that one already, as no door is looked up for them.
  // Of equals the first found stays.
  for (const std::string_view code : people)
    if (const auto places = people_.find(code); places != people_.end())
      for (const Stand& one : places->second)
        if ((one.At.Dungeon == 0 || one.At.Dungeon == from.Dungeon) &&
            (!best || rank(one) < rank(*best)))
          best = &one;
  if (!best) return {};
  QuestWalkGoal goal{.Is = Kind::Npc, .Ground = {}, .ObjectId = best->RefId, .Label = {}};
  goal.Ground.Centre = best->At;
  goal.Label = data_.Text(data_.ObjectById(best->RefId)->NameKey);
  return goal;
}

// Collects all kinds of prey and all items of the goal, but takes centre, range, label and
// obstacle from the single best field.
std::optional<QuestWalkGoal> QuestAtlas::PlanHunt(const net::OwnCharacterState& own,
                                                  const gamedata::QuestGoalRow& goal,
                                                  const HuntPlace& from) const {
  QuestWalkGoal plan{.Is = Kind::Hunt, .Ground = {}, .Label = {}};
  for (const std::string_view code : goal.Codes)
    if (const ObjectRow* row = data_.ObjectByCodeName(code); row && row->AsItem())
      plan.Ground.Things.push_back(row->Id);
  const HuntPlace start = OnLand(data_, from);
  std::optional<std::tuple<Obstacle, int, float>> best;
  for (const std::string_view code : goal.Hunted) {
    const ObjectRow* row = data_.ObjectByCodeName(code);
    if (!row) continue;
    // Added before the fields are looked up, so prey without a known field is still hunted if met
    // at the field of another.
    plan.Ground.Kinds.push_back(row->Id);
    const auto fields = fields_.find(code);
    if (fields == fields_.end()) continue;
    for (const Field& field : fields->second) {
      const bool here = field.At.Dungeon == from.Dungeon;
      Obstacle why = Obstacle::Free;
      if (!here && field.At.Dungeon != 0) {
        const auto [first, last] = doors_.equal_range(field.At.Dungeon);
        const bool open = std::any_of(
            first, last, [&](const auto& door) { return rules::IsOpenTo(own, *door.second); });
        // One door that is open to him is enough; Level is the answer only if there are doors and
        // none lets him in.
        why = first == last ? Obstacle::Dungeon : open ? Obstacle::Free : Obstacle::Level;
      }
      // The obstacle weighs most, by its number in the enum, so a free field 900 m away beats a
      // barred one at 50 m. A barred field wins only when no free one exists.
      const std::tuple rank(why, here ? 0 : 1,
                            glm::distance(OnLand(data_, field.At).At, here ? from.At : start.At));
      if (best && rank >= *best) continue;
      best = rank;
      plan.Why = why;
      plan.Ground.Centre = field.At;
      plan.Ground.Range = field.Radius;
      plan.ObjectId = row->Id;
      plan.Label = data_.Text(row->NameKey);
    }
  }
  return best ? std::optional(std::move(plan)) : std::nullopt;
}

// A quest without written ways gives an obstacle, whereas a known one whose giver has no place
// gives nothing at all.
std::optional<QuestWalkGoal> QuestAtlas::PlanToGiver(const gamedata::QuestRow& quest,
                                                     const HuntPlace& from) const {
  if (!known_.contains(quest.CodeName))
    return QuestWalkGoal{.Why = Obstacle::NoData, .Ground = {}, .Label = {}};
  auto goal = PlanTo(quest.Givers, from);
  if (goal) goal->Step = gamedata::QuestWalkStep::Take;
  return goal;
}

std::optional<QuestWalkGoal> QuestAtlas::PlanQuestWalk(const net::OwnCharacterState& own,
                                                       const net::QuestEntry& entry,
                                                       const HuntPlace& from) const {
  const gamedata::QuestRow* quest = data_.QuestWalks->Quests().Find(entry.QuestId);
  if (!quest || !known_.contains(quest->CodeName))
    return QuestWalkGoal{.Why = Obstacle::NoData, .Ground = {}, .Label = {}};
  const auto open = std::ranges::find(entry.Goals, true, &net::QuestGoal::Open);
  // Nothing left open means turning in, even if the entry isn't marked as finished.
  if (rules::IsFinished(entry) || open == entry.Goals.end()) {
    Codes takers;
    for (const std::uint32_t id : entry.TurnInNpcs)
      if (const ObjectRow* row = data_.ObjectById(id)) takers.push_back(row->CodeName);
    // The server's own list of takers goes first; the table's serves when that list is empty or
    // names nobody known.
    auto goal = PlanTo(takers.empty() ? quest->Takers : takers, from);
    if (!goal) return goal;
    goal->Is = Kind::TurnIn;
    goal->Step = gamedata::QuestWalkStep::TurnIn;
    return goal;
  }
  const gamedata::QuestGoalRow* wanted = quest->Goal(open->Step);
  if (!wanted) return {};
  auto goal = wanted->IsHunt() ? PlanHunt(own, *wanted, from) : PlanTo(wanted->Codes, from);
  if (!goal) return goal;
  goal->Step = open->Step;
  goal->Needed = wanted->Wanted();
  // Only the first count is read: counts of {7} with 20 wanted show as 7 of 20.
  goal->Had = open->Counts.empty() ? 0 : static_cast<int>(open->Counts[0]);
  return goal;
}

}  // namespace automation
