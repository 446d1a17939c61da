#pragma once

#include <cstddef>
#include <string_view>

#include "engine/core/geometry.h"

namespace engine {
class Camera;
}

namespace world {

class WorldTerrain;

// Looks at the own character from behind and above, as the player turns and zooms it. Part of the
// `PlayerController`.
class OrbitCamera {
 public:
  float Yaw = 0;  // where it looks
  float Pitch = 10.886198f;
  float Distance = 40;
  float MountHeight = 0;  // of what carries the character; 0: it walks
  bool Resting = false;   // somebody else moves the picture

  // `drag` in heights of the screen, `sensitivity` from 0 to 100.
  void Turn(engine::Vec2 drag, int sensitivity);
  void Zoom(float factor, float farthest);
  // As the player wants it: turned by him alone, coming round behind whoever walks, or from above.
  enum Mode : int { Free, ThirdPerson, QuarterView };
  void Follow(int mode, float facing, bool walks, float seconds);
  // Nearer than wished where ground or houses stand between: at once, and slowly back.
  void Place(engine::Camera& camera, const WorldTerrain& world, engine::Vec3 feet);
  // Somebody would hide the own character from it, unless it looked down at least so steeply. It
  // rises soon, and sinks again a while after; 0: nobody does. Told in each frame.
  void LookOver(float pitch) { over_ = pitch; }
  // As the game data name it: "SCT_SHAKECAM0" to 3, and "SCT_SHAKECAM_MOV0" to 3 for what arrives.
  // Others do nothing.
  void ShakeCamera(std::string_view name, bool moving = false);
  // How much of the own body shows; it would fill a near picture.
  float BodyAlpha() const;

  static constexpr float MostPitch = 61.352093f, Nearest = 10, EyeHeight = 14.2f;
  // The point that it looks at, above the feet. Over a saddle it sinks as the camera comes nearer.
  static float TargetHeight(float distance, float mountHeight);

 private:
  struct Felt {  // how free it was from there
    engine::Vec3 Eye{0}, Back{0};
    float Wished = 0;
    std::size_t Colliders = 0;
    float Free = 0;
    float Room = 1;  // share of the distance from which nothing beside it fills the picture
    float Age = 0;   // seconds
  };
  const Felt& Feel(const WorldTerrain& world, engine::Vec3 eye, engine::Vec3 back, float seconds);
  static float FeelRoom(engine::Vec3 eye, engine::Vec3 back, float wished);
  static float FeelFreeDistance(const WorldTerrain& world, engine::Vec3 eye, engine::Vec3 back,
                                float wished);
  float RiseOn(float seconds);          // how steeply it looks now
  engine::Vec3 ShakeOn(float seconds);  // how far aside it is now; right, up

  struct Shake {
    float Length = 1, Left = 0;  // ms
    float Strength = 0;          // world units
  };
  Shake shake_;
  Felt felt_;
  float eye_ = EyeHeight;  // on its way to the one wanted
  float free_ = 40;
  float held_ = 0;  // so much nearer than wished
  float room_ = 1;
  float over_ = 0;
  float risen_ = 0, rises_ = 0;  // degrees above what the player has chosen, now and soon
  float since_ = 0;              // seconds in which it should have been another height
};

}  // namespace world
