/*
 * Moves a point from a chance start to an end that may shift on the way. The constructor draws
 * direction, speed, delay and strength; Advance then waits out the delay, bends the velocity
 * towards End and at last homes in on it. Two time limits, counted from the end of the delay,
 * force first the homing and then the arrival, so no flight circles for ever.
 */
#include "render/flight/flight_path.h"

#include <cmath>
#include <glm/geometric.hpp>

namespace render {

using engine::Vec3;

namespace {

constexpr int SteersLongest = 2200, Longest = 3500;  // ms after the delay
constexpr float Steering = 78.4f, Homing = 392;

Vec3 SafeNormalize(Vec3 way) {
  const float length = glm::length(way);
  return length > 0 ? way / length : Vec3(0);
}

}  // namespace

FlightPath::FlightPath(const Chance& chance, Vec3 from, Vec3 to) : End(to), position_(from) {
  const float turn = glm::radians(static_cast<float>(chance() % 120 - 60));
  const Vec3 back = from - to;
  // Aside, and a little up.
  Vec3 way = SafeNormalize({back.z * std::cos(turn) + back.x * std::sin(turn), 0,
                            back.z * std::sin(turn) - back.x * std::cos(turn)});
  // The sideways part has length 1, or 0 if both points share x and z; this rise then still gives
  // a direction.
  way.y = 0.1f + static_cast<float>(chance() % 400) / 1000;
  velocity_ = SafeNormalize(way) * static_cast<float>(50 + chance() % 25);
  delay_ = chance() % 800;
  strength_ = 0.9f + static_cast<float>(chance() % 400) / 1000;
}

bool FlightPath::Advance(int ms) {
  if (phase_ == Phase::Done) return false;
  if (ms == 0) return true;
  const float seconds = static_cast<float>(ms) / 1000;
  elapsed_ += ms;
  const Vec3 left = End - position_;
  if (glm::length(left) == 0) {
    phase_ = Phase::Done;
    return false;
  }
  const Vec3 way = SafeNormalize(left);
  const bool turned = elapsed_ > delay_ + SteersLongest;
  if (turned) {
    phase_ = Phase::Homes;
    velocity_ = way * glm::length(velocity_);
  }
  if (elapsed_ > delay_ + Longest) {
    position_ = End;
    phase_ = Phase::Done;
    // The step that arrives still answers true; the next call answers false.
    return true;
  }
  switch (phase_) {
    case Phase::Holds:
      if (elapsed_ >= delay_) phase_ = Phase::Steers;
      break;
    case Phase::Steers:
      // At a strength of 1 the cosine must pass 0.5: the velocity points within 60 degrees of the
      // way to End.
      if (glm::dot(SafeNormalize(velocity_), way) > strength_ * 0.5f) phase_ = Phase::Homes;
      velocity_ += way * (strength_ * Steering * seconds);
      position_ += velocity_ * seconds;
      break;
    default:
      Home(seconds, way, turned);
  }
  return true;
}

void FlightPath::Home(float seconds, Vec3 way, bool turned) {
  constexpr float Straight = 0.93f;
  velocity_ += way * (strength_ * Homing * seconds);
  const float speed = glm::length(velocity_);
  Vec3 heading = SafeNormalize(SafeNormalize(velocity_) + way);
  const bool aimed = !turned && glm::dot(heading, way) > Straight;
  if (aimed) heading = way;
  // A step long enough to reach End stops on it instead of flying past and turning back.
  if ((turned || aimed) && speed * seconds >= glm::distance(End, position_)) {
    position_ = End;
    phase_ = Phase::Done;
    return;
  }
  velocity_ = heading * speed;
  position_ += velocity_ * seconds;
}

}  // namespace render
