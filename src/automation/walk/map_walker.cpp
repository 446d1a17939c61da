/*
 * Walks the own character along a planned route, on foot and by ferry, until he has arrived, gives
 * up or the player takes over. An order comes in through `WalkTo`, `Plan` asks the finder for
 * legs, and `Step` takes the answer and works on the first leg: `Walk` goes from corner to corner,
 * `Travel` talks to the ferryman and pays. Whatever gets in the way leads back to `Plan` with new
 * doubts or closed ferries, or to `Fail`. The order, its legs, the corner and the boarding belong
 * together, and `End` clears them in one go. Callbacks are called after that, so they may give a
 * new order.
 */
#include "automation/walk/map_walker.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/core/clock.h"
#include "features/npc/destinations.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/targets/view_turn.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/windows/map/world_map_window.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/characters.h"
#include "net/records/merchants.h"
#include "net/session/game_session.h"
#include "rules/passages.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace automation {

namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float UnitsOfPoint = 10;              // of the world in one of X and Y
constexpr float Arrival = 1.5f * UnitsOfPoint;  // so near a corner he has been there
constexpr float LongestStretch = 900;           // the ground ahead is there, and its end in sight
constexpr float SamePlace = 1500;               // a change of place that leads so near is none
constexpr double Patience = 1;      // seconds in which the server's body may come around a corner
constexpr double LongPatience = 6;  // the same, as long as it hasn't answered the last order
constexpr double Behind = 0.2;      // seconds that it may be later than it seems
constexpr float AtStart = 2;        // so near the beginning of a way: he stands on it
constexpr float SetBack = 10;  // farther from where he goes than before: by a server, or a blow
// Seconds after which somebody who stands about without an order is sent to the same goal again.
constexpr double TellsAgain = 0.5;
// Seconds for one round with a ferryman, from the first try to the arrival, and between two
// attempts to talk to him.
constexpr double ArrivesWithin = 60, AsksAgain = 5;
constexpr int Attempts = 2;

// Heights are left out, as many points here come without one.
float Distance(Vec3 a, Vec3 b) {
  return std::hypot(a.x - b.x, a.z - b.z);
}

bool AreNear(const WalkPoint& a, const WalkPoint& b) {
  return a.Dungeon == b.Dungeon && Distance(a.At, b.At) <= SamePlace;
}

// A way that ends so far before its end.
void Shorten(std::vector<Vec3>& corners, float by) {
  // Shortened by 30, a way whose last piece is 20 long loses that piece and 10 of the one before.
  // If the whole way is shorter than that, its first corner remains.
  while (corners.size() > 1) {
    const Vec3 end = corners.back(), before = corners[corners.size() - 2];
    const float length = Distance(end, before);
    if (length > by) {
      corners.back() = end + (before - end) * (by / length);
      return;
    }
    by -= length;
    corners.pop_back();
  }
}

// Needs at least one corner. A piece of 2000 units becomes 3 parts of about 667, and each corner
// of the way stays a point.
std::vector<Vec3> InStretches(const std::vector<Vec3>& corners) {
  std::vector<Vec3> points{corners.front()};
  for (std::size_t i = 1; i < corners.size(); ++i) {
    const Vec3 from = corners[i - 1], way = corners[i] - from;
    const int parts = static_cast<int>(std::ceil(Distance(corners[i], from) / LongestStretch));
    for (int part = 1; part < parts; ++part)
      points.push_back(from + way * (static_cast<float>(part) / static_cast<float>(parts)));
    points.push_back(corners[i]);
  }
  return points;
}

// The own character has made his step when those that are added here are told.
class WalkSteps final : public world::EntityService {
 public:
  explicit WalkSteps(MapWalker& walker) : walker_(walker) {}
  void LateStep(double now, float) override { walker_.Step(now); }

 private:
  MapWalker& walker_;
};

}  // namespace

MapWalker::MapWalker(const Services& services)
    : services_(services),
      finder_(services.Land),
      progress_(3.0, 2.0f * UnitsOfPoint),
      stuck_(4, 2, 40.0f * UnitsOfPoint) {
  // Without a callback for failure, so the player is told if the way around can't be found.
  services_.Talk.GoAround = [this](Vec3 point, std::function<void()> arrived) {
    return GoAround(point, Beside, std::move(arrived));
  };
}

// ---- Orders

bool MapWalker::WalkTo(Order order) {
  if (!around_.World || !around_.Player || around_.Player->Dead) return false;
  End();
  order_ = std::move(order);
  stuck_ = QuestWalkStuckTracker(4, 2, 40.0f * UnitsOfPoint);
  Plan();
  return true;
}

bool MapWalker::GoAround(Vec3 point, float shortOf, std::function<void()> arrived,
                         std::function<void()> failed) {
  // Read before `failed` is moved away. Whoever wants to hear of a failure deals with it himself,
  // so the player isn't told.
  const bool quiet = failed != nullptr;
  return around_.World && WalkTo({.To = around_.World->GameCoordinates(point),
                                  .Dungeon = around_.World->DungeonId(),
                                  .Label = {},
                                  .Arrived = std::move(arrived),
                                  .Failed = std::move(failed),
                                  .Short = shortOf,
                                  .Quiet = quiet});
}

bool MapWalker::MapWalkToNpc(std::uint32_t refId, std::function<void()> arrived, bool quiet) {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const gamedata::ObjectRow* row = data.ObjectById(refId);
  if (!row || !around_.World || !around_.Player) return false;
  const WalkPoint here = Here();
  std::optional<WalkPoint> nearest;
  const auto offer = [&](const WalkPoint& at) {
    // Places on the land count from anywhere, those in a dungeon just for somebody who is inside
    // it.
    if (at.Dungeon && at.Dungeon != here.Dungeon) return;
    if (!nearest || Distance(at.At, here.At) < Distance(nearest->At, here.At)) nearest = at;
  };
  // These places come without a height, hence the 0.
  for (const gamedata::NpcPlace& place : data.QuestWalks->Npcs())
    if (place.Npc == row->CodeName && place.Usable)
      offer(WalkPoint::Of({place.Region, place.X, 0, place.Z}));
  if (!nearest)  // gates stand where they lead from
    for (const gamedata::TeleportPlaceRow& place : data.TeleportPlaces->All())
      if (place.Object == refId)
        offer(WalkPoint::Of({place.Region, place.Position.x, place.Position.y, place.Position.z}));
  return nearest && WalkTo({.To = Vec2(nearest->At.x, nearest->At.z) / UnitsOfPoint,
                            .Dungeon = nearest->Dungeon,
                            .Label = std::string(services_.Data.LookUpText(row->NameKey)),
                            .Arrived = std::move(arrived),
                            .Short = Beside,
                            .Quiet = quiet});
}

// Forgets the order without calling anybody and without stopping the character. Who wants him to
// stand uses `StopRoute`.
void MapWalker::End() {
  finder_.CallOff();
  order_.reset();
  legs_.clear();
  goal_.reset();
  boarding_.reset();
  doubts_.clear();
  closed_.clear();
  isAtWall_ = false;
  // A greeting that still waits for the view to turn finds another number here and doesn't begin
  // to talk.
  greets_ = 0;
}

void MapWalker::StopRoute() {
  if (!order_) return;
  world::PlayerController* player = around_.Player.Get();
  if (boarding_) services_.Talk.EndTalk();
  // Just when he goes where this walker has sent him. The server is told his place as well, or its
  // body would go on to the old goal.
  if (player && goal_ && player->HasOrder()) {
    player->StandStill();
    player->Server.WalkTo(player->Position, player->CurrentSpeed(), services_.Time.Time());
  }
  End();
}

void MapWalker::Fail() {
  const bool quiet = order_ && order_->Quiet;
  // Taken out first, because `StopRoute` destroys the order.
  const auto failed = order_ ? std::move(order_->Failed) : nullptr;
  StopRoute();
  // Called when all is cleared, so it may order another walk at once.
  if (failed) failed();
  if (quiet) return;
  const std::string_view why = services_.Data.LookUpText("WALK_NO_WAY");
  services_.Kit.AddSystemLogLine(why, 0);
  if (map_ && map_->Open) map_->Tell(std::string(why));  // it covers the log
}

// ---- What others read

std::string MapWalker::PointText(Vec2 point) {
  return fmt::format("X:{:.0f} Y:{:.0f}", point.x, point.y);
}

std::string MapWalker::TargetName() const {
  if (!order_) return {};
  return order_->Label.empty() ? PointText(order_->To) : order_->Label;
}

std::int64_t MapWalker::FareLeft() const {
  std::int64_t sum = 0;
  for (const RouteLeg& leg : legs_)
    if (leg.Is == RouteLeg::Kind::Teleport && !(boarding_ && boarding_->Paid))
      sum += leg.Takes.Fare;
  return sum;
}

// For the map of the land, so legs in dungeons are left out, and so is his own position while he
// is in one. Of the first leg, the corners behind him are skipped.
std::vector<Vec2> MapWalker::RoutePoints() const {
  std::vector<Vec2> points;
  if (!order_ || !around_.World || !around_.Player) return points;
  if (!around_.World->IsDungeon())
    points.push_back(around_.World->GameCoordinates(around_.Player->Position));
  for (const RouteLeg& leg : legs_)
    if (leg.Dungeon == 0)
      for (std::size_t i = &leg == &legs_.front() ? corner_ : 0; i < leg.Corners.size(); ++i)
        points.push_back(Vec2(leg.Corners[i].x, leg.Corners[i].z) / UnitsOfPoint);
  return points;
}

// ---- Joints

void MapWalker::OnSession(net::GameSession& session) {
  // A refusal names the request that it answers by its opcode. This one picks out those that
  // concern a teleport.
  const std::uint16_t teleport = net::OpcodeTable::Game().Build(net::Teleport{}).Opcode();
  // Drops the handlers of an earlier session before new ones are added.
  heard_.clear();
  heard_.push_back(session.On<net::LogoutDone>([this](const auto&) { End(); }));
  heard_.push_back(session.On<net::GateAnswered>([this](const net::GateAnswered& answer) {
    if (answer.Value != 1) HearRefused();
  }));
  heard_.push_back(
      session.On<net::RequestRefused>([this, teleport](const net::RequestRefused& refused) {
        if (refused.Request == teleport) HearRefused();
      }));
}

void MapWalker::OnRegistry(world::EntityManager& registry) {
  registry.AddService<WalkSteps>(*this);
  // Once the player steers by himself, the order ends silently: neither `Arrived` nor `Failed` is
  // called.
  taken_ = registry.Taps.TakesOver.Subscribe([this] { End(); });
  turned_ = registry.Taps.TurnsAway.Subscribe([this] { End(); });
  tapped_ = registry.Taps.EntityTapped.Subscribe([this, &registry](std::uint32_t id, Vec2) {
    const auto* entity = registry.Entities.Find(id);
    if (entity && entity->IsVisited()) End();  // he goes there now
  });
}

void MapWalker::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // Just noted here. The next `Step` decides whether this change of place belongs to the way.
  entered_ = true;
}

void MapWalker::OnHud(hud::GameHud& hud) {
  if (!hud.WorldMap) return;
  map_ = &*hud.WorldMap;
  // Holds the HUD by reference, for its quest window.
  hud.WorldMap->WalkTo = [this, &hud](Vec2 point, std::string name) {
    const bool isNamed = !name.empty();
    // Whoever was led to the map by his quests looks at the way now, and at whom he meets.
    if (isNamed && hud.Quest) hud.Quest->Close();
    WalkTo({.To = point,
            .Label = std::move(name),
            .Arrived =
                [this, point, isNamed] {
                  if (isNamed) map_->Close();  // to see whoever waits there
                  Meet(point);
                },
            .Short = SomebodyStandsAt(point) ? Beside : 0});
  };
  hud.WorldMap->RouteList = [this] { return RoutePoints(); };
  hud.WorldMap->RouteStop = [this] { StopRoute(); };
  hud.WorldMap->RouteTarget = [this] {
    const std::int64_t fare = FareLeft();
    if (fare == 0) return TargetName();
    return fmt::format("{}   {} {}", TargetName(), std::string_view(hud::GroupedNumber(fare)),
                       services_.Data.LookUpTextOr("UIIT_STT_GOLD", "Gold"));
  };
}

// ---- The way

bool MapWalker::SomebodyStandsAt(Vec2 point) const {
  // In world units, so one point of the map's coordinates.
  constexpr float Room = 10;
  return std::ranges::any_of(
      services_.Data.Data().QuestWalks->Npcs(), [&](const gamedata::NpcPlace& place) {
        const WalkPoint at = WalkPoint::Of({place.Region, place.X, 0, place.Z});
        return at.Dungeon == 0 && Distance(at.At, Vec3(point.x, 0, point.y) * UnitsOfPoint) < Room;
      });
}

// Greets the nearest visible NPC within 30 units, which are 3 points on the map. If there is none,
// nothing happens. He talks at once to one with a quest sign; others are just selected.
void MapWalker::Meet(Vec2 point) {
  constexpr float Room = 30;
  const Vec3 place = around_.World->PointOfGame(point.x, point.y);
  const world::EntityRecord* nearest = nullptr;
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() != net::EntityKind::Npc || one.Hidden() || Distance(one.Position, place) > Room)
      return;
    if (!nearest || Distance(one.Position, place) < Distance(nearest->Position, place))
      nearest = &one;
  });
  if (nearest)
    Greet(nearest->UniqueId(), world::HasQuestSign(*around_.Entities, nearest->UniqueId()));
}

// Both are seen: beside the buttons for the right thumb, or beside the window of the talk.
void MapWalker::Greet(std::uint32_t somebody, bool talks) {
  constexpr float LeftOfButtons = 30, RightOfWindow = -15;
  const world::EntityRecord* him = around_.Entities->Entities.Find(somebody);
  if (!him || !around_.Player) return;
  around_.Player->Turned(world::Yaw::Of(him->Position - around_.Player->Position));
  around_.Entities->Taps.SelectEntity(somebody);
  std::function<void()> then;
  greets_ = somebody;
  if (talks)
    then = [this, somebody] {
      // The view takes a while to turn. If the order was ended or somebody else greeted meanwhile,
      // the talk is dropped.
      if (greets_ == somebody) services_.Talk.TalkTo(somebody);
    };
  services_.View.Toward(him->Position, talks ? RightOfWindow : LeftOfButtons, std::move(then));
}

WalkPoint MapWalker::Here() const {
  return PointOf(around_.Player->Position);
}

// From the world's frame into that of the planner, in which the legs are kept; `InWorld` leads
// back. The height passes through both unchanged.
WalkPoint MapWalker::PointOf(Vec3 at) const {
  const Vec2 point = around_.World->GameCoordinates(at) * UnitsOfPoint;
  return {{point.x, at.y, point.y}, around_.World->DungeonId()};
}

Vec3 MapWalker::InWorld(Vec3 corner) const {
  Vec3 point = around_.World->PointOfGame(corner.x / UnitsOfPoint, corner.z / UnitsOfPoint);
  point.y = corner.y;
  return point;
}

// Where there is more room. He may stand so close to a wall that the nearest ground on which ways
// lead lies behind it.
Vec3 MapWalker::OffTheWall() const {
  constexpr int Directions = 16;
  constexpr float Reach = 30;
  const Vec3 at = around_.Player->Position;
  // How far he gets in a direction before something stops him.
  const auto reached = [&](Vec3 way) { return around_.World->TraceWalk(at, at + way).End - at; };
  Vec3 room(0), farthest(0);
  for (int i = 0; i < Directions; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / Directions;
    const Vec3 way = reached(Vec3(std::cos(angle), 0, std::sin(angle)) * Reach);
    // Weighted by its own length: a free direction of 30 counts 900, one that ends after 3 counts
    // 9. The sum so points away from the walls.
    room += way * glm::length(way);
    if (glm::length(way) > glm::length(farthest)) farthest = way;
  }
  const float length = glm::length(room);
  // A sum near zero has no direction, as in the middle of a room, and dividing by it would give
  // nonsense.
  const Vec3 middle = length < 1 ? Vec3(0) : reached(room * (Reach / 2 / length));
  // With 30 free in the best direction, the middle is taken if it gets farther than 14. In a
  // narrow corner it may get just 5, and then half of the farthest way is better.
  return at + (glm::length(middle) > glm::length(farthest) / 2 - 1 ? middle : farthest / 2.0f);
}

// Asks for a way from where he is now; the answer comes in a later `Step`. Old legs stay until
// then, but nobody walks them while the finder seeks. May end the order through `Fail`, so callers
// have to look at `order_` afterwards.
void MapWalker::Plan() {
  generation_ = services_.Data.Generation();
  goal_.reset();
  boarding_.reset();
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto files = services_.Data.Snapshot();
  if (!own || !files || !files->Map) return Fail();
  const gamedata::ReferenceData& data = services_.Data.Data();
  // Used up at once, so that a later plan starts from his real place again unless he is stopped at
  // the beginning once more.
  asked_ = std::exchange(isAtWall_, false) ? PointOf(OffTheWall()) : Here();
  JourneyPlanner::Errand errand{
      .From = asked_,
      .To = {Vec3(order_->To.x, 0, order_->To.y) * UnitsOfPoint, order_->Dungeon},
      .Ferries = {},
      .Gold = static_cast<std::int64_t>(own->Gold),
      .Doubts = doubts_};
  for (const gamedata::TeleportLinkRow& way : data.QuestWalks->Ways().All()) {
    const auto* from = data.TeleportPlaces->Find(way.Place);
    const auto* to = data.TeleportPlaces->Find(way.Destination);
    // Left out are links with a missing end, those that nobody serves or that are marked odd,
    // those closed to this character, and those that have failed during this order.
    if (!from || !to || from->Object == 0 || way.Odd || !rules::IsOpenTo(*own, way) ||
        std::ranges::find(closed_, std::pair(from->Object, to->Id)) != closed_.end())
      continue;
    errand.Ferries.push_back({.Object = from->Object,
                              .Destination = to->Id,
                              .Fare = services_.Ferries.FareOf(from->Object, way),
                              .From = WalkPoint::Of({from->Region, from->Position.x,
                                                     from->Position.y, from->Position.z}),
                              .To = WalkPoint::Of(rules::ArrivalAt(*to))});
  }
  finder_.Ask(files, services_.Settings.YawSign, std::move(errand));
}

// An empty answer means that there is no way. Otherwise each walk is shortened first, to end
// beside the ferryman or as near as the order wants, and then cut into stretches; the other way
// round, a cut could be left close to the end.
void MapWalker::Take(std::vector<RouteLeg> legs, double now) {
  if (legs.empty()) return Fail();
  legs_ = std::move(legs);
  for (std::size_t i = 0; i < legs_.size(); ++i) {
    if (legs_[i].Is != RouteLeg::Kind::Walk) continue;
    Shorten(legs_[i].Corners, i + 1 < legs_.size() ? Beside : order_->Short);
    legs_[i].Corners = InStretches(legs_[i].Corners);
  }
  Pause();
  // He may have gone on since he was asked. Who stood where no way begins goes to its beginning.
  corner_ = 0;
  const std::vector<Vec3>& corners = legs_.front().Corners;
  if (corners.size() < 2 || Distance(corners[0], asked_.At) > AtStart) return;
  const Vec3 at = around_.Player->Position, next = InWorld(corners[1]);
  // Corner 0 may be skipped if the straight line to the next one is free, for him and for the
  // server's body. Else he would go back a little for nothing.
  if (HasGround(at, next) && !around_.World->TraceWalk(at, next).Stopped() &&
      BodyReaches(next, now))
    corner_ = 1;
}

// A change of place that belongs to the way, or none at all: a line was lost for a while.
bool MapWalker::GoesOnHere() {
  const WalkPoint here = Here();
  // He has paid and stands near the ferry's end, so this leg is done. Its boarding is cleared by
  // the plan that follows in `Step`.
  if (boarding_ && boarding_->Paid && AreNear(here, legs_.front().Takes.To)) {
    legs_.erase(legs_.begin());
    return true;
  }
  return last_ && AreNear(here, *last_);
}

// The order counts. A change of place is judged against `last_` before that is set anew, and new
// data leads to a new plan before an answer is taken.
void MapWalker::Step(double now) {
  if (!around_.World || !around_.Player) return;
  if (order_ && std::exchange(entered_, false)) {
    if (!GoesOnHere()) return End();
    Plan();
  }
  // Also without an order, or an old change of place would be held against the next one.
  entered_ = false;
  last_ = Here();
  if (!order_) return;
  if (around_.Player->Dead) return End();
  if (generation_ != services_.Data.Generation()) Plan();
  // `Plan` may have failed and ended the order.
  if (!order_) return;
  if (auto legs = finder_.TakeAnswer()) Take(std::move(*legs), now);
  if (legs_.empty() || finder_.Seeks()) return;
  legs_.front().Is == RouteLeg::Kind::Teleport ? Travel() : Walk(now);
}

// ---- On foot

// Whether it is there yet, between two points that lie less than a region apart.
bool MapWalker::HasGround(Vec3 from, Vec3 to) const {
  if (around_.World->IsDungeon()) return true;
  // Two such points touch at most four regions, and the corners of the rectangle between them lie
  // in all of these.
  return std::ranges::all_of(
      std::initializer_list<Vec3>{from, to, {from.x, 0, to.z}, {to.x, 0, from.z}},
      [this](Vec3 point) {
        const auto region = around_.World->RegionOf(point);
        return around_.World->IsRegionLoaded(region.Column, region.Row);
      });
}

// Asked for now and for 0.2 seconds ago, since the server's body may lag. If just the later place
// had a free line, the body could still catch on the corner.
bool MapWalker::BodyReaches(Vec3 point, double now) const {
  const auto reaches = [&](double when) {
    const Vec2 body = around_.Player->Server.BodyThen(when);
    return !around_.World->TraceWalk({body.x, around_.Player->Position.y, body.y}, point).Stopped();
  };
  return reaches(now) && reaches(now - Behind);
}

void MapWalker::SetOut(Vec3 goal, double now) {
  told_ = now;
  // That a goal is set also says that the present order of the character is this walker's.
  goal_ = goal;
  around_.Player->WalkToSpot(goal);
}

// Forgets how far away he was, so that time spent waiting doesn't count as being stuck, and a new
// corner not as being set back.
void MapWalker::Pause() {
  progress_.Restart();
  away_.reset();
}

void MapWalker::Walk(double now) {
  const world::WorldTerrain& land = *around_.World;
  world::PlayerController& player = *around_.Player;
  if (player.Rooted() || player.ActionLocked()) return Pause();
  const std::vector<Vec3>& corners = legs_.front().Corners;
  const Vec3 at = player.Position, next = InWorld(corners[corner_]);
  // Without an earlier distance the present one stands in, and no setback can be found in this
  // step.
  const float away = Distance(at, next), before = away_.value_or(away);
  away_ = away;
  // The server's body hangs at something, or somebody has put him elsewhere.
  if (away > before + SetBack) return Heed(stuck_.Stop({at.x, at.z}));
  const bool waits = !player.HasOrder(), last = corner_ + 1 == corners.size();
  if (!waits) moved_ = now;
  // Near isn't enough at the end: he has to have come to a stand.
  if (last && away <= Arrival && waits) return FinishLeg();

  // At the beginning of a way he must be within 2 units, at later corners within 15.
  if (!last && away <= (corner_ == 0 ? AtStart : Arrival)) {
    const Vec3 after = InWorld(corners[corner_ + 1]);
    if (!HasGround(at, after)) return Pause();
    const world::WalkTrace trace = land.TraceWalk(at, after);
    // Sent on too early, it would leave the way before the corner, for the next wall.
    const bool heard = player.Server.HasHeardAll(now);
    const double patience = heard ? Patience : LongPatience;
    // He turns the corner if the server's body could follow him. Otherwise he stands and waits, 1
    // second if the server has heard everything and 6 if not, and then goes anyway.
    if (!trace.Stopped() &&
        ((heard && BodyReaches(after, now)) || (waits && now - moved_ > patience))) {
      ++corner_;
      stuck_.ComesNearer();
      // The next corner may be 600 units away where this one was 10, which would look like a
      // setback.
      Pause();
      return SetOut(trace.End, now);
    }
    if (!waits) return;
    // So near it he had begun, and only from the corner itself the way on is free.
    if (trace.Stopped() && !goal_) return SetOut(land.TraceWalk(at, next).End, now);
    if (trace.Stopped()) {
      // The plan held this stretch to be free, but the world doesn't. The next plan gets the spot
      // as a doubt and looks for another way.
      doubts_.push_back({corners[corner_ + 1], legs_.front().Dungeon});
      return Heed(stuck_.Stop({at.x, at.z}));
    }
  } else if (!goal_ || (waits && now - told_ > TellsAgain)) {
    if (!HasGround(at, next)) return Pause();
    const world::WalkTrace trace = land.TraceWalk(at, next);
    if (trace.Stopped()) {
      isAtWall_ = corner_ == 0;  // or somebody has set him aside
      return Heed(stuck_.Stop({at.x, at.z}));
    }
    return SetOut(trace.End, now);
  }
  // Reached while he is under way, or stands but was told just now. Too little progress counts as
  // a miss.
  if (progress_.Misses(now, away)) return Heed(stuck_.Miss({at.x, at.z}));
}

// With any other advice he goes on as before.
void MapWalker::Heed(QuestWalkStuckTracker::Advice advice) {
  using enum QuestWalkStuckTracker::Advice;
  if (advice == NewPlan) Plan();
  if (advice == GiveUp) Fail();
}

void MapWalker::FinishLeg() {
  legs_.erase(legs_.begin());
  corner_ = 0;
  goal_.reset();
  Pause();
  if (!legs_.empty()) return;
  // Moved out before `End` destroys the order, and called last, since it may begin the next walk.
  const auto arrived = std::move(order_->Arrived);
  End();
  if (arrived) arrived();
}

// ---- By ferry

void MapWalker::Travel() {
  const Ferry ferry = legs_.front().Takes;
  // Boarding is timed by this clock, not by the time that `Step` was given, so the two mustn't be
  // mixed.
  const double now = services_.Time.RealTime();
  if (!boarding_) boarding_ = Boarding{.Since = now};
  if (now - boarding_->Since >= ArrivesWithin) {
    // Tries count from 0, so there are up to three rounds of 60 seconds before the ferry is given
    // up.
    if (boarding_->Tries >= Attempts) return CloseFerry();
    BoardAgain();
  }
  if (boarding_->Paid) return;
  if (services_.Talk.NpcRef() == ferry.Object) return MapWalkAutoPay(ferry);
  if (services_.Talk.IsPending() || now - boarding_->Asked < AsksAgain) return;
  boarding_->Asked = now;
  const std::uint32_t him = world::NearestEntityWithRef(*around_.Entities, ferry.Object);
  if (him == 0) return;  // he may still come
  services_.Talk.EndTalk();
  services_.Talk.TalkTo(him);
}

void MapWalker::MapWalkAutoPay(const Ferry& ferry) {
  // If the journey can't even be asked for, another round wouldn't help, and the ferry is closed
  // at once.
  if (!services_.Ferries.TravelTo(ferry.Destination)) return CloseFerry();
  boarding_->Paid = true;
}

void MapWalker::HearRefused() {
  // Refusals before he has paid belong to something else.
  if (!boarding_ || !boarding_->Paid) return;
  // Somebody has closed the window meanwhile, and with it the talk: the ferryman would still go.
  if (services_.Talk.NpcRef() != legs_.front().Takes.Object && boarding_->Tries < Attempts)
    return BoardAgain();
  CloseFerry();
}

// Starts the 60 seconds anew and keeps count of the tries. The old talk is ended, so that the next
// step opens a new one.
void MapWalker::BoardAgain() {
  services_.Talk.EndTalk();
  boarding_ = Boarding{.Since = services_.Time.RealTime(), .Tries = boarding_->Tries + 1};
}

// The ferry is noted before `Plan` runs, which leaves it out of the new errand. It stays closed
// until this order ends.
void MapWalker::CloseFerry() {
  const Ferry& ferry = legs_.front().Takes;
  closed_.emplace_back(ferry.Object, ferry.Destination);
  services_.Talk.EndTalk();
  Plan();
}

}  // namespace automation
