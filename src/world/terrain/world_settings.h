#pragma once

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
};

// How bodies are drawn.
struct BodySettings {
  float Cutoff = 0.03f;  // less opaque pixels are left out
  bool SphereMap = false;
  float Culling = 2;
};

// Where a viewer stands: eight numbers, of which it reads the last three itself.
struct PoseSettings {
  float Pose[8] = {};
  bool HasPose = false;
  float PitchSign = 1, YawSign = 1;
};

}  // namespace world
