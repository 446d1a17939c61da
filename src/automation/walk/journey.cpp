/*
 * Searches for the cheapest mix of walking and ferries between two points, best estimate first.
 * `Plan` readies the walk meshes, marks the doubtful spots and runs a `Search`. That one keeps a
 * list of stops, each reached by a ferry, and a queue of tries that lead on from them. A try
 * enters the queue with a straight line as its length, is measured on the mesh when it comes to
 * the top, and is queued again with its real cost. The meshes outlive a plan; the doubts don't.
 */
#include "automation/walk/journey.h"

#include <algorithm>
#include <cmath>
#include <exception>
#include <fmt/format.h>
#include <queue>
#include <set>

#include "engine/log/app_log.h"

namespace automation {

namespace {

using engine::Vec3;

constexpr float FerryCost = 3000;  // as far as somebody would rather walk, in units
// A fare of 5000 gold weighs as much as 500 units on foot, so that ferry costs 3500 in all.
constexpr float UnitsOfGold = 0.1f;

float Distance(const WalkPoint& a, const WalkPoint& b) {
  return std::hypot(a.At.x - b.At.x, a.At.z - b.At.z);
}

float CostOf(const Ferry& ferry) {
  return FerryCost + static_cast<float>(ferry.Fare) * UnitsOfGold;
}

}  // namespace

// Points on the land get their region's origin added, so that those of different regions can be
// compared. Points in a dungeon stay as they are, with the region as the dungeon's number.
WalkPoint WalkPoint::Of(const net::Place& place) {
  const Vec3 at(place.X, place.Y, place.Z);
  if (place.InDungeon()) return {at, place.Region};
  return {WalkMesh::LandFrame.OriginOf(world::RegionPlace::Of(place.Region)) + at, 0};
}

// The walks between gates are looked for only when nothing cheaper is left to try: a straight line
// is never longer than its walk.
class JourneyPlanner::Search {
 public:
  Search(JourneyPlanner& planner, const Errand& errand, const std::function<bool()>& goesOn)
      : planner_(planner), errand_(errand), goesOn_(goesOn) {}

  // A try that comes to the top with its walk already measured is beaten by nothing left in the
  // queue, since the others are estimated at their least. With the goal as its end, it is the
  // answer.
  std::vector<RouteLeg> Run() {
    Reach({.At = errand_.From});
    while (!open_.empty() && goesOn_()) {
      Try next = open_.top();
      open_.pop();
      // Several stops may have offered the same ferry. What follows it costs the same from each,
      // so the first to board it was the cheapest.
      if (next.By != ToGoal && arrived_.contains(next.By)) continue;
      if (!next.Walk) {
        if (!Measure(next)) continue;
        // Measured, it may have become dearer than others that are still estimates, so it has to
        // queue again.
        open_.push(std::move(next));
      } else if (next.By == ToGoal) {
        return LegsTo(next);
      } else {
        const Ferry& ferry = errand_.Ferries[next.By];
        // Before `Reach`, or the ferry would be offered again from its own arrival.
        arrived_.insert(next.By);
        Reach({.At = ferry.To,
               .Cost = next.Cost + CostOf(ferry),
               .Paid = stops_[next.From].Paid + ferry.Fare,
               .Before = next.From,
               .By = next.By,
               .Walk = next.Walk});
      }
    }
    return {};
  }

 private:
  static constexpr std::size_t ToGoal = ~std::size_t{0};
  using Walk = std::shared_ptr<const WalkMesh::Way>;
  struct Stop {  // where he may set out
    WalkPoint At;
    float Cost = 0;
    std::int64_t Paid = 0;
    std::size_t Before = 0, By = ToGoal;  // the ferry that has brought him, and from which stop
    Search::Walk Walk;                    // to that ferry
  };
  struct Try {
    float Total = 0;  // at least, to the goal
    std::size_t From = 0, By = ToGoal;
    float Cost = 0;     // at the ferry
    Search::Walk Walk;  // none: nobody knows yet whether there is one
    // Turned round, because a priority queue hands out its greatest element first and the least
    // total is wanted.
    bool operator<(const Try& other) const { return Total > other.Total; }
  };

  // The least that can still be needed: the straight line, or one ferry if that is less. A goal
  // 8000 units away counts as 3000, and so does one in another dungeon, where no walk leads.
  float Rest(const WalkPoint& from) const {
    return from.Dungeon == errand_.To.Dungeon ? std::min(Distance(from, errand_.To), FerryCost)
                                              : FerryCost;
  }
  float After(std::size_t by) const {
    if (by == ToGoal) return 0;
    const Ferry& ferry = errand_.Ferries[by];
    return CostOf(ferry) + Rest(ferry.To);
  }

  // Offers the goal and the ferries that start on the same land or in the same dungeon. Fares add
  // up along the chain: with 1000 gold and 700 spent, a ferry for 400 is left out.
  void Reach(Stop stop) {
    stops_.push_back(std::move(stop));
    const std::size_t from = stops_.size() - 1;
    const auto offer = [&](std::size_t by, const WalkPoint& to) {
      const Stop& here = stops_[from];
      if (to.Dungeon != here.At.Dungeon) return;
      open_.push({.Total = here.Cost + Distance(here.At, to) + After(by), .From = from, .By = by});
    };
    offer(ToGoal, errand_.To);
    for (std::size_t i = 0; i < errand_.Ferries.size(); ++i)
      if (!arrived_.contains(i) && stops_[from].Paid + errand_.Ferries[i].Fare <= errand_.Gold)
        offer(i, errand_.Ferries[i].From);
  }

  // False drops the try for good: there is no mesh, no way, or the search was called off. The goal
  // is looked for by X and Z, as its height isn't used.
  bool Measure(Try& next) {
    const Stop& from = stops_[next.From];
    WalkMesh* mesh = planner_.MeshOf(from.At.Dungeon);
    if (!mesh) return false;
    const auto start = mesh->SpotOf(from.At.At);
    const auto end = next.By == ToGoal ? mesh->GroundNear({errand_.To.At.x, errand_.To.At.z}, start)
                                       : mesh->SpotOf(errand_.Ferries[next.By].From.At);
    auto way = mesh->Find(start, end, goesOn_);
    // Who has got onto a roof or behind a wall gets out to the ground beside it.
    if (!way) way = mesh->Find(mesh->GroundNear({from.At.At.x, from.At.At.z}, {}), end, goesOn_);
    if (!way) return false;
    next.Cost = from.Cost + way->Length;
    next.Total = next.Cost + After(next.By);
    next.Walk = std::make_shared<const WalkMesh::Way>(std::move(*way));
    return true;
  }

  // Follows `Before` from the last stop to the first, which no ferry has brought him to. One ferry
  // gives walk, teleport, walk, gathered backwards and then turned round.
  std::vector<RouteLeg> LegsTo(const Try& goal) const {
    std::vector<RouteLeg> legs;  // the last one first
    const auto walk = [&](const Search::Walk& way, std::size_t from) {
      legs.push_back({.Dungeon = stops_[from].At.Dungeon, .Corners = way->Corners, .Takes = {}});
    };
    walk(goal.Walk, goal.From);
    for (std::size_t at = goal.From; stops_[at].By != ToGoal; at = stops_[at].Before) {
      legs.push_back({.Is = RouteLeg::Kind::Teleport,
                      .Dungeon = stops_[stops_[at].Before].At.Dungeon,
                      .Corners = {},
                      .Takes = errand_.Ferries[stops_[at].By]});
      walk(stops_[at].Walk, stops_[at].Before);
    }
    std::ranges::reverse(legs);
    return legs;
  }

  JourneyPlanner& planner_;
  const Errand& errand_;
  const std::function<bool()>& goesOn_;
  std::vector<Stop> stops_;
  std::priority_queue<Try> open_;
  std::set<std::size_t> arrived_;
};

WalkMesh* JourneyPlanner::MeshOf(std::uint16_t dungeon) {
  // The entry is made before the mesh. If making it throws, the null stays, and the files aren't
  // tried again at the next call.
  const auto [known, isNew] = meshes_.try_emplace(dungeon);
  if (isNew) try {
      known->second = dungeon ? std::make_unique<WalkMesh>(files_, yawSign_, dungeon)
                              : std::make_unique<WalkMesh>(files_, yawSign_, kept_);
    } catch (const std::exception& error) {
      engine::LogGame(fmt::format("No walks in dungeon {:04x}: {}", dungeon, error.what()));
    }
  // A mesh that is made in the middle of a plan has missed the `BeginSearch` at its start.
  if (known->second && isNew) known->second->BeginSearch();
  return known->second.get();
}

std::size_t JourneyPlanner::KnownRegions() const {
  std::size_t count = 0;
  for (const auto& [dungeon, mesh] : meshes_) count += mesh ? mesh->TileCount() : 0;
  return count;
}

std::size_t JourneyPlanner::Bytes() const {
  std::size_t sum = 0;
  for (const auto& [dungeon, mesh] : meshes_) sum += mesh ? mesh->Bytes() : 0;
  return sum;
}

std::vector<RouteLeg> JourneyPlanner::Plan(const Errand& errand,
                                           const std::function<bool()>& goesOn) {
  for (const auto& [dungeon, mesh] : meshes_)
    if (mesh) mesh->BeginSearch();
  for (const WalkPoint& doubt : errand.Doubts)
    if (WalkMesh* mesh = MeshOf(doubt.Dungeon)) mesh->Doubt(doubt.At);
  std::vector<RouteLeg> legs = Search(*this, errand, goesOn).Run();
  // Doubts belong to one errand. The next may come from elsewhere, so the meshes have to be
  // without them again.
  for (const auto& [dungeon, mesh] : meshes_)
    if (mesh) {
      mesh->TrustAll();
      mesh->ForgetGround();
    }
  return legs;
}

}  // namespace automation
