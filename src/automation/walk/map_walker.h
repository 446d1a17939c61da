#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "automation/walk/progress.h"
#include "automation/walk/way_finder.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace features {
class Destinations;
class NpcTalk;
class OwnCharacterSource;
class ViewTurn;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
class WorldMapWindow;
}  // namespace hud
namespace net {
class GameSession;
}
namespace world {
struct WorldSettings;
}

namespace automation {

// Leads the own character to any place on the map, by ferry too, which it pays. He walks as after a
// tap on the ground, from corner to corner. The order outlasts the changes of place that belong to
// the way. Owned by the app; main thread only.
class MapWalker {
 public:
  struct Services {
    hud::HudKit& Kit;
    const engine::Clocks& Time;
    const gamedata::GameDataContext& Data;
    const world::WorldSettings& Settings;
    features::OwnCharacterSource& Own;
    features::NpcTalk& Talk;
    features::Destinations& Ferries;
    features::ViewTurn& View;
    KeptTiles Land;
  };
  explicit MapWalker(const Services& services);

  static constexpr float Beside = 40;  // how near one goes to somebody
  struct Order {
    engine::Vec2 To{0};  // X and Y, as the player reads them
    std::uint16_t Dungeon = 0;
    std::string Label;  // empty: the place's numbers
    std::function<void()> Arrived;
    std::function<void()> Failed = {};  // there is no way, or he is stuck on it
    float Short = 0;                    // so far before the goal he has arrived
    bool Quiet = false;  // nobody asked for it who wants to read that there is no way
  };
  // In place of a walk that runs. False: nobody is there to walk.
  bool WalkTo(Order order);
  // To a point of the loaded world, straight ahead of which something stands. With `failed` nobody
  // is told that there is no way.
  bool GoAround(engine::Vec3 point, float shortOf, std::function<void()> arrived,
                std::function<void()> failed = {});
  // To the nearest place where somebody of that kind stands. False, and nothing has changed, when
  // there is none.
  bool MapWalkToNpc(std::uint32_t refId, std::function<void()> arrived, bool quiet = false);
  void StopRoute();
  // Turns to somebody beside him, and has him seen.
  void Greet(std::uint32_t somebody, bool talks);

  bool IsWalking() const { return order_.has_value(); }
  bool Seeks() const {
    return order_ && finder_.Seeks();
  }  // nobody knows yet whether there's a way
  engine::Vec2 Destination() const { return order_ ? order_->To : engine::Vec2(0); }
  std::string TargetName() const;
  const std::vector<RouteLeg>& Legs() const { return legs_; }  // those that are left
  std::size_t LegCount() const { return legs_.size(); }
  std::vector<engine::Vec2> RoutePoints() const;  // from his place on
  std::int64_t FareLeft() const;
  static std::string PointText(engine::Vec2 point);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnOtherCharacter() { End(); }
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { around_ = {}; }
  void Step(double now);  // once the own character has made his

 private:
  // With whoever takes him along. Real seconds: a server has to answer.
  struct Boarding {
    double Since;
    int Tries = 1;
    double Asked = -1e9;  // for a talk
    bool Paid = false;
  };
  void End();  // without a word to anybody
  void Fail();
  bool GoesOnHere();
  void Plan();
  void Take(std::vector<RouteLeg> legs, double now);
  void Pause();  // nobody expects him to come nearer
  void Walk(double now);
  void SetOut(engine::Vec3 goal, double now);
  void FinishLeg();
  void Heed(QuestWalkStuckTracker::Advice advice);
  void Travel();
  void MapWalkAutoPay(const Ferry& ferry);
  void HearRefused();
  void BoardAgain();
  void CloseFerry();

  WalkPoint Here() const;
  WalkPoint PointOf(engine::Vec3 at) const;
  engine::Vec3 OffTheWall() const;
  bool SomebodyStandsAt(engine::Vec2 point) const;
  void Meet(engine::Vec2 point);  // whoever of the town stands there
  engine::Vec3 InWorld(engine::Vec3 corner) const;
  bool BodyReaches(engine::Vec3 point, double now) const;  // the server's
  bool HasGround(engine::Vec3 from, engine::Vec3 to) const;

  Services services_;
  hud::WorldMapWindow* map_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  engine::Subscription taken_, turned_, tapped_;

  std::optional<Order> order_;
  WayFinder finder_;
  std::uint32_t generation_ = 0;  // of the data that the way was found with
  WalkPoint asked_;               // where he stood then, or near there
  bool isAtWall_ = false;         // the last one began behind it
  std::uint32_t greets_ = 0;      // whom he turns to; 0: nobody, or he has gone on
  std::vector<RouteLeg> legs_;
  std::size_t corner_ = 0;            // of the first leg; where he goes now
  std::optional<engine::Vec3> goal_;  // the same in the world, once he has been told
  double told_ = 0, moved_ = 0;       // when, and when he last had an order
  std::optional<float> away_;         // from the next corner, when it was last looked at
  QuestWalkProgressTracker progress_;
  QuestWalkStuckTracker stuck_;
  std::vector<WalkPoint> doubts_;

  std::optional<WalkPoint> last_;  // where he was seen last
  bool entered_ = false;           // a world, and hasn't looked around yet
  std::optional<Boarding> boarding_;
  std::vector<std::pair<std::uint32_t, std::uint32_t>> closed_;  // who, and where to: not this time
};

}  // namespace automation
