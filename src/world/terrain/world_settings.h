#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "engine/core/geometry.h"

namespace world {

// How the world is read and lit. Launch switches set them before the first world stands; the app
// owns them.
struct WorldSettings {
  float TileCells = 4;   // ground cells that one picture of a tile spans
  float YawSign = -1;    // how stored headings turn an object
  float ShadowMode = 0;  // 0 baked shade, 1 none, 2 shade alone
  float ShadowFlip = 0;  // 1: rows of the shade in reverse
  float ShadowAmount = 0.6f;
  float LightPower = 1;
  float LightGain = 1.3f;
  float TimeOfDay = 0.5f;         // fraction of the day
  bool TimeFixedLocally = false;  // the server's clock doesn't move it
  float Reflection = 1;           // above 0.5: water mirrors
  float ReflectionAmount = 0.8f;
  float GlowLog = 0;  // seconds in which the lights near the camera tell of themselves
};

// Where the camera of the world's viewer stands, if not behind the player.
struct PoseSettings {
  // Region x and y, local x, height and z; the last three are the viewer's own.
  std::optional<std::array<float, 8>> Pose;
  float PitchSign = 1, YawSign = 1;
  bool FreeCamera = false;  // steered by hand, even when somebody plays

  // Eight numbers with "," between them; anything else changes nothing.
  void Read(std::string_view text);
  engine::Vec2 MapPosition() const;  // of a pose that is there
};

}  // namespace world
