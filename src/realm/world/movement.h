#pragma once

#include "engine/core/event.h"
#include "realm/world/entities.h"

namespace realm {

class Realm;

// How everybody gets about; whoever sees it is told.
class Movement {
 public:
  explicit Movement(Realm& realm) : realm_(realm) {}

  // Who rides is carried: what moves, and is told, is his ride.
  Entity& LegsOf(Entity& one) const;
  void TakeAlong(const Entity& legs);  // whoever sits there

  // At the pace that he has chosen, also on a ride.
  float SpeedOf(Entity& who) const;
  // Whoever sees it moves it as fast as its motion says.
  void SetPace(Entity& one, bool runs);

  // As far as the land lets him.
  void WalkTo(Entity& one, const net::Place& goal, float speed);
  void Stop(Entity& one, std::uint16_t angle);
  void Turn(Entity& one, std::uint16_t angle);
  void Put(Entity& one, const net::Place& at);  // at once
  void Rise(Entity& one);                       // whoever sits
  // As through a gate: the client opens the new place as it did the first one.
  void Travel(Client& client, const net::Place& to);

  engine::Event<Client&> Walked;  // by himself, nobody has led him

  static constexpr std::uint8_t Stands = 0, Walks = 2, Runs = 3, Seated = 4;  // motions

 private:
  Realm& realm_;
};

}  // namespace realm
