#pragma once

// Numbers that tune how cloth moves. Lengths are world units.
namespace world::cloth {

inline constexpr float StepMs = 50, MostBehindMs = 200;
inline constexpr float Heaviness = 5, StepSquared = 0.0004f;
inline constexpr int Pulls = 7;                     // at the edges in a step, at most
inline constexpr float Slack = 0.01f;               // an edge may be longer by so much
inline constexpr float Breeze = 100;                // blows always
inline constexpr float Storm = 900, Draught = 180;  // of running, and of slow steps
inline constexpr float SlowStep = 0.2f;             // units in a sixtieth of a second
inline constexpr float Reach = 1000;                // of the camera; farther away cloth rests
inline constexpr double RestsAfter = 1;  // seconds without a step: then it begins at its pose

}  // namespace world::cloth
