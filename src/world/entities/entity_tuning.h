#pragma once

// How the bodies of others behave, wherever the servers leave it to the client. World units and
// seconds.
namespace world::tuning {

inline constexpr float TurnSpeed = 540;  // degrees a second

inline constexpr float SnapDistance = 50;    // farther from its place than this, a body jumps there
inline constexpr float NearEnough = 5;       // somebody who stands doesn't set out for less
inline constexpr float OwnTolerance = 1;     // the own place is corrected beyond this
inline constexpr float MostCatchUp = 3;      // times the usual speed
inline constexpr float AlwaysRunsFrom = 20;  // speed of those whose kind runs whenever it can
inline constexpr float AngleWalkReach = 1000;
inline constexpr float SpeedWithoutOne = 50;

// In a frame, for a crowd comes in one after another; the second in seconds.
inline constexpr int MostNewBodies = 32;
inline constexpr double LongestDressing = 0.004;

inline constexpr double ExpiryInterval = 1;
inline constexpr double ExpiryGrace = 15;  // after a ground item's own time
inline constexpr double LongestFade = 1.5;

inline constexpr float GatePlateHeight = 30;
inline constexpr float LegsInSaddle = 0.42f;  // of the height; so much less rises above a mount
inline constexpr float LeastPlateHeight = 3, MostPlateHeight = 80;

inline constexpr float SlopeReach = 3;     // the ground is felt this far from a thing that lies
inline constexpr float MostSlope = 35;     // degrees
inline constexpr float LeastSlope = 0.5f;  // degrees; below it lies level
// Heights farther from the thing than this belong to another floor.
inline constexpr float SlopeTolerance = 5.2f;

}  // namespace world::tuning
