/*
 * Carries out the commands of an effect's pieces and works out where the pieces go. Do sets
 * places, speeds, turns and tracks; Move then applies them once a tick and calls MoveOnTracks
 * where a turn or a track is at work. StayBehind changes a piece to the world's axes for good,
 * while Follow works out anew where a following piece is seen. Tracks and graphs are kept as
 * pointers to their command, which must outlive its use by the piece.
 */
#include "render/effects/effect_instance.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>
#include <numbers>

namespace render {

using engine::Vec3;
using gamedata::EffectCommand;

namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;

Axes About(Vec3 axis, float degrees) {
  const float length = glm::length(axis);
  // An axis without length can't be divided by its length, so it gives no turn.
  if (length < 1e-6f) return Axes(1);
  return glm::mat3_cast(glm::angleAxis(glm::radians(degrees), axis / length));
}

engine::Vec2 Direction(float angle) {
  return {std::cos(angle), std::sin(angle)};
}

// About x, then y, then z.
Axes TurnsOf(Vec3 degrees) {
  return About({0, 0, 1}, degrees.z) * About({0, 1, 0}, degrees.y) * About({1, 0, 0}, degrees.x);
}

// Within so many degrees of straight up.
Vec3 InCone(float degrees, EffectRandomTable& chance) {
  const float around = FullTurn * chance.Next();
  // The root keeps pieces from crowding in the middle: with 40 degrees, a draw of 0.25 tilts by
  // 20, not by 10.
  const float tilt = glm::radians(degrees) * std::sqrt(chance.Next());
  return {std::sin(tilt) * std::cos(around), std::cos(tilt), std::sin(tilt) * std::sin(around)};
}

Vec3 InAnyDirection(EffectRandomTable& chance) {
  const float around = FullTurn * chance.Next();
  const float height = 2 * chance.Next() - 1;
  // Equal slices of height have equal area on a sphere, so an even height gives even directions.
  // Rounding must not put a negative number under the root.
  const float side = std::sqrt(std::max(1 - height * height, 0.0f));
  return {side * std::cos(around), height, side * std::sin(around)};
}

Vec3 InConeShape(float height, float radius, EffectRandomTable& chance) {
  const float around = FullTurn * chance.Next();
  // The tip is at 0 and the lower half holds an eighth of the volume, so a draw of 0.125 gives
  // 0.5.
  const float up = std::cbrt(chance.Next());  // even through the whole of it
  const float out = radius * up * std::sqrt(chance.Next());
  return {out * std::cos(around), height * up, out * std::sin(around)};
}

template <class Step>
const Step& StepOf(const std::vector<Step>& track, int tick) {
  // Past its end a track holds its last step. It must not be empty, which is why Do stores null
  // for an empty one.
  return track[static_cast<std::size_t>(std::clamp(tick, 0, static_cast<int>(track.size()) - 1))];
}

}  // namespace

float Vary(const gamedata::VaryingNumber& number, EffectRandomTable& chance) {
  return number.Spread == 0 ? number.Base : number.Base + number.Spread * (2 * chance.Next() - 1);
}

void EffectInstance::Do(const EffectCommand& command, EffectRandomTable& chance) {
  using enum EffectCommand::Kind;
  float n[4] = {};
  // All four are varied before the command is looked at, so numbers it doesn't use still draw from
  // the table if they have a spread.
  for (int i = 0; i < 4; ++i) n[i] = Vary(command.Numbers[static_cast<std::size_t>(i)], chance);
  const Vec3 vector(n[0], n[1], n[2]);
  const auto turnEachTick = [&](const Axes& turn) {
    TurnEachTick = turn;
    Turns = true;
  };
  switch (command.Does) {
    case Unknown:
      break;
    case SetPosition:
      Place = vector;
      break;
    case SetSpherePos: {
      const Vec3 direction = InAnyDirection(chance);
      Place = direction * (n[0] == n[1] ? n[0] : n[0] + (n[1] - n[0]) * chance.Next());
      break;
    }
    case SetConePos:
      Place = InConeShape(n[0], n[1], chance);
      break;
    case SetBANPos:
      // The track counts from the present age and place; an empty one ends the track before it.
      PlaceTrack = command.Places.empty() ? nullptr : &command;
      TrackPlace = Place;
      PlaceTrackFrom = Age;
      break;
    case SetBANRot:
      TurnTrack = command.Turns.empty() ? nullptr : &command;
      TrackTurned = Turned;
      TurnTrackFrom = Age;
      break;
    case SetVelocity:
      Velocity = vector;
      break;
    case SetConeVel:
      Velocity = InCone(n[1], chance) * n[0];
      break;
    case Force:
      Velocity += vector;
      break;
    case ConeForce:
      Velocity += InCone(n[1], chance) * n[0];
      break;
    case Attraction: {
      const Vec3 way = vector - Place;
      // The push is n[3] long at any distance; at the point itself there is no direction to push
      // in.
      if (const float length = glm::length(way); length > 1e-4f) Velocity += way * (n[3] / length);
      break;
    }
    case SetRotation:
      Turn(TurnsOf(vector));
      break;
    case SetRotationAxis:
      Turn(About(vector, n[3]));
      break;
    case SetRotationMat:
      Turn(Axes(command.Matrix));
      break;
    case SetRVelocity:
      turnEachTick(TurnsOf(vector));
      break;
    case SetRVelocityAxis:
      turnEachTick(About(vector, n[3]));
      break;
    case SetRVelocityMat:
      turnEachTick(Axes(command.Matrix));
      break;
    case SetShapeRot:
      ShapeTurn = Direction(glm::radians(n[0]));
      break;
    case SetShapeRotVel:
      ShapeTurnEachTick = Direction(glm::radians(n[0]));
      break;
    case SetGraphDiffuse:
      Colors = command.Colors.empty() ? nullptr : &command;
      break;
    case SetGraphScale:
    case SetGraphRandomScale:
      Sizes = command.Sizes.empty() ? nullptr : &command;
      SizeFactor = 1;
      if (command.Does == SetGraphRandomScale)
        SizeFactor = command.Factors.x + (command.Factors.y - command.Factors.x) * chance.Next();
      break;
    case TextureSlide:
      SlideEachTick = {n[0], n[1]};
      break;
  }
}

// Seen like this at once, unless it follows.
void EffectInstance::Turn(const Axes& to) {
  Turned = Orientation = to;
}

void EffectInstance::MoveOnTracks() {
  if (PlaceTrack) {
    // Move has already added the speed to Place, but Place is overwritten here, so the start of
    // the track has to drift instead.
    TrackPlace += Velocity;
    const Vec3 step = StepOf(PlaceTrack->Places, Age - PlaceTrackFrom);
    Place = TrackPlace + (Follows ? step : Born * step);
  }
  if (Turns) Turn(Turned * TurnEachTick);
  // Starts from TrackTurned and comes last, so it replaces the turn made just above.
  if (TurnTrack) Turn(TrackTurned * glm::mat3_cast(StepOf(TurnTrack->Turns, Age - TurnTrackFrom)));
}

void EffectInstance::StayBehind(const EffectFrame& emitter) {
  Place = emitter.Place + emitter.Turned * Place;
  TrackPlace = emitter.Place + emitter.Turned * TrackPlace;
  Velocity = emitter.Turned * Velocity;
  Turn(emitter.Turned * Turned);
  TrackTurned = emitter.Turned * TrackTurned;
  // The steps of a place track stay in the emitter's axes, so MoveOnTracks needs these to turn
  // them.
  Born = emitter.Turned;
  Follows = false;
}

void EffectInstance::Follow(const EffectFrame& emitter) {
  Position = emitter.Place + emitter.Turned * Place;
  Motion = emitter.Turned * Velocity;
  Orientation = emitter.Turned * Turned;
}

}  // namespace render
