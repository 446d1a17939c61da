/*
 * Describes the messages by which the player asks to move and the server tells how entities move.
 * Each record hands its members to a visitor in a fixed order, and some fields are passed only
 * when an earlier one calls for them. Records of the same layout share a base but stay types of
 * their own, so that each can have its own opcode row.
 */
#pragma once

#include <cstdint>
#include <optional>

#include "net/records/places.h"
#include "net/records/result.h"

// How everybody moves. Angles are headings: 65,536 is a full turn, 0 is +x, growing towards +z.
namespace net {

// To a point, or on and on in a direction.
struct Walk {
  std::optional<Place> Destination;
  // A quarter turn is 65,536 / 4 = 16,384, which is +z. Stored sums wrap at a full turn by
  // themselves.
  std::uint16_t Angle = 0;
  void Fields(auto& f) {
    f("Destination", Destination);
    if (Destination) return;
    // Passed only without a destination, between the empty Destination and the angle; with one,
    // the message ends before it.
    f.Constant(std::uint8_t{1});
    f("Angle", Angle);
  }
};

struct Stop {
  std::uint16_t Angle = 0;
  void Fields(auto& f) { f("Angle", Angle); }
};

struct Turn {
  std::uint16_t Angle = 0;
  void Fields(auto& f) { f("Angle", Angle); }
};

struct RideWalk {
  std::uint32_t RideId = 0;
  Walk Way;
  void Fields(auto& f) {
    f("RideId", RideId);
    // Called directly, so that the walk's fields follow RideId, with the same choice between
    // destination and angle.
    Way.Fields(f);
  }
};

struct RideStop {
  std::uint32_t RideId = 0;
  std::uint16_t Angle = 0;
  void Fields(auto& f) {
    f("RideId", RideId);
    f("Angle", Angle);
  }
};

struct RideTurn : RideStop {};

struct Trace {
  std::uint32_t TargetId = 0;
  void Fields(auto& f) { f("TargetId", TargetId); }
};

enum class WalkMode : std::uint8_t { Walk = 2, Run = 3 };

struct SetWalkMode {
  WalkMode Mode = WalkMode::Run;
  // The limit is the number of Run, the highest mode; a higher one added to WalkMode needs it
  // raised.
  void Fields(auto& f) { f("Mode", Mode, UpTo(3)); }
};

struct SitOrStand : Empty {};

struct Gesture {
  std::uint8_t Action = 0;
  void Fields(auto& f) { f("Action", Action, UpTo(6)); }
};

// Where an entity stands, height with fractions.
struct SourcePlace : Place {
  // Hides the Fields of Place, so that the height goes through as it is while X and Z go through
  // Whole.
  void Fields(auto& f) {
    f("Region", Region);
    f.Whole("X", X, InDungeon());
    f("Y", Y);
    f.Whole("Z", Z, InDungeon());
  }
};

struct MovementRecord {
  std::uint32_t UniqueId = 0;
  std::optional<Place> Destination;
  bool KeepsMoving = false;  // without a destination: on in a direction, or only turned
  std::uint16_t Angle = 0;
  std::optional<SourcePlace> Source;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Destination", Destination);
    // With a destination neither field is passed, so a record just read keeps false and 0 here,
    // which then say nothing about the heading.
    if (!Destination) {
      f("KeepsMoving", KeepsMoving);
      f("Angle", Angle);
    }
    f("Source", Source);
  }
};

struct EntityStopRecord {
  std::uint32_t UniqueId = 0;
  PlaceF Position;
  std::uint16_t Angle = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Position", Position);
    f("Angle", Angle);
  }
};

struct EntityMoved : MovementRecord {};
struct EntityStopped : EntityStopRecord {};
struct EntityPlaced : EntityStopRecord {};  // at once, without walking

struct EntityTurned {
  std::uint32_t UniqueId = 0;
  std::uint16_t Angle = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Angle", Angle);
  }
};

struct SpeedChanged {
  std::uint32_t UniqueId = 0;
  float Walk = 0, Run = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Walk", Walk);
    f("Run", Run);
  }
};

struct EntityGesture {
  std::uint32_t UniqueId = 0;
  std::uint8_t Action = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Action", Action, UpTo(6));
  }
};

}  // namespace net
