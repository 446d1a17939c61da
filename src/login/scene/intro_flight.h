#pragma once

#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"
#include "world/terrain/region_place.h"

namespace login {

// Where the camera behind the login stands at a moment, as the game's script says it.
struct IntroCameraKey {
  float Time = 0;  // seconds from the start
  world::RegionPlace Region;
  engine::Vec3 Local{0};     // within the region
  float Pitch = 0, Yaw = 0;  // radians
  float Extra = 0;           // kept, used by nothing here
};

// The keys of a script in UTF-16 or ASCII, in the order of their times. Throws what is wrong; a way
// needs two of them.
std::vector<IntroCameraKey> ReadIntroScript(engine::ByteView file, std::string_view path);

// The camera's way, a smooth curve through its keys.
class IntroFlight {
 public:
  struct Pose {
    engine::Vec3 Position{0};  // in the world whose frame it is
    float Pitch = 0, Yaw = 0;  // radians
  };
  explicit IntroFlight(std::vector<IntroCameraKey> keys) : keys_(std::move(keys)) {}

  Pose SampleIntroPath(const world::MapFrame& frame, float time) const;
  float IntroDuration() const { return keys_.back().Time; }
  const std::vector<IntroCameraKey>& Keys() const { return keys_; }

 private:
  std::vector<IntroCameraKey> keys_;
};

// `wide` degrees from bottom to top on broad screens; narrower ones show as much from side to side.
float FovForAspect(float aspect, float wide);

}  // namespace login
