#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "devtools/staging/stage.h"
#include "engine/core/event.h"
#include "net/records/spawn_record.h"
#include "world/player/surroundings.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
struct ActionStarted;
struct Place;
struct QuestChanged;
}  // namespace net

namespace devtools {

// Whoever gives quests or leads on stands at his place, and what is hunted comes near and falls:
// with the client's own answers that is a quest from its offer to its reward, without a server.
class LoneQuests {
 public:
  static constexpr bool RunsInBackground = true;

  explicit LoneQuests(Stage& stage) : stage_(stage) {}

  void BeginQuests();  // with the gates
  bool Fights() const { return quests_; }
  bool Gates = false;  // without quests
  double Delay = 1.5;  // seconds until they stand in a new world

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings&) { since_ = -1; }
  void Tick(double now);

  // Four of what the first hunt that is open asks for, around the own character.
  void SpawnHunt();
  // Whether that is a gate or a ferry of the game's map.
  bool IsFakeGateEntity(std::uint32_t uniqueId) const;

 private:
  // Answers how many were missing there.
  int PlacePeople(float farthest);
  int PlaceGates(float farthest);
  bool Place(const gamedata::ObjectRow& row, net::EntityKind kind, const net::Place& at,
             float farthest);
  void Strike(std::uint32_t monster);  // until it falls, or something else is wanted
  void CountBlows(const net::ActionStarted& action);
  void Hear(const net::QuestChanged& change);

  Stage& stage_;
  bool quests_ = false;
  std::vector<engine::Subscription> heard_;
  std::map<std::uint32_t, int> blows_;
  double since_ = -1, next_ = 0;  // the world was seen first; the next look
  bool placed_ = false;
};

// The launch switches "-fakequestserver", "-fakegates", "-fakequestanykill" and the like.
void AddLoneQuests(Stage& stage);

}  // namespace devtools
