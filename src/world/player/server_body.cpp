/*
 * Reckons where the server's body is at a given time: from at_ at since_ it replays orders_,
 * sorted by start. Add appends, Report moves the starting place on and drops what is over, and
 * StateAt only computes. Its State points into orders_, so it holds only until they change.
 */
#include "world/player/server_body.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace world {

using engine::Vec2;

namespace {

constexpr std::size_t MostOrders = 64;  // a server that never answers

Vec2 Walked(Vec2 from, Vec2 goal, float way) {
  const float left = glm::distance(from, goal);
  return way >= left ? goal : from + (goal - from) * (way / left);
}

}  // namespace

void ServerBody::Place(Vec2 at, double when) {
  at_ = at;
  since_ = when;
  orders_.clear();
}

void ServerBody::WalkTo(Vec2 goal, float speed, double when) {
  Add({when, goal, speed});
}

void ServerBody::Stop(double when) {
  Add({when, std::nullopt});
}

void ServerBody::ChangeSpeed(float speed, double when) {
  // Settles the way walked so far at the old speed before the orders get the new one.
  if (when > since_) Report(At(when), when);
  for (Order& order : orders_) order.Speed = speed;
}

void ServerBody::Add(Order order) {
  // Orders don't overtake each other, however the delay changes.
  if (!orders_.empty()) order.From = std::max(order.From, orders_.back().From);
  orders_.push_back(order);
  if (orders_.size() > MostOrders) {
    // With 65 orders, the reckoned place at the middle one becomes the start, and those before it
    // go.
    const double middle = orders_[MostOrders / 2].From;
    Report(At(middle), middle);
  }
}

void ServerBody::Report(Vec2 at, double when) {
  at_ = at;
  since_ = when;
  const auto coming = std::ranges::find_if(orders_, [&](const Order& o) { return o.From > when; });
  // The last order begun stays, as it is still carried out: of orders from 1, 2 and 5, a report at
  // 3 drops only the first.
  if (coming - orders_.begin() > 1) orders_.erase(orders_.begin(), coming - 1);
}

ServerBody::State ServerBody::StateAt(double when) const {
  Vec2 at = at_;
  double time = since_;
  const Order* current = nullptr;
  const auto walkUntil = [&](double end) {
    if (current && current->Goal && end > time)
      at = Walked(at, *current->Goal, current->Speed * static_cast<float>(end - time));
    // Orders from before since_ mustn't turn time back, or their way would be walked twice.
    time = std::max(time, end);
  };
  for (const Order& order : orders_) {
    if (order.From > when) break;
    walkUntil(order.From);
    current = &order;
  }
  walkUntil(when);
  return {at, current};
}

Vec2 ServerBody::At(double when) const {
  return StateAt(when).At;
}

bool ServerBody::Walks(double when) const {
  const State state = StateAt(when);
  return state.Current && state.Current->Goal && *state.Current->Goal != state.At;
}

}  // namespace world
