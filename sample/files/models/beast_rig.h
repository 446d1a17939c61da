#pragma once

#include <string>
#include <vector>

#include "gamedata/formats/model_file.h"
#include "sample/files/game_files.h"
#include "sample/files/models/rig.h"

namespace sample {

// Measures of something on four legs, at rest.
struct FourLegs {
  std::string Name;
  float Hips, Shoulders;    // where the legs stand along z; shoulders lie towards -z
  float Top;                // height of the joints at the body
  float Wide;               // from the middle to a leg
  Vec3 Neck, Head, Muzzle;  // joints, and the tip of the nose
  Vec3 Tail, TailTip;
  Vec3 Saddle{0};
  float Step = 4;        // half a step when it walks
  float Seconds = 0.9f;  // of two steps; running takes half
  bool Hops = false;     // all legs at once, in place of a trot

  Rig Bones() const;
};

// Standing, grazing, walking, running, butting, being hit, dying, lying. With the skeleton.
GameFiles FourLegsFiles(const FourLegs& beast);
gamedata::ModelFile FourLegsModel(const FourLegs& beast);

// On two thin legs, with wings.
struct Bird {
  std::string Name;
  Vec3 Body{0, 6, 0};
  Vec3 Neck, Head, Beak;
  float LegWide = 0.9f, WingSpan = 8;
  Vec3 Saddle{0};
  bool Flies = false;

  Rig Bones() const;
};
GameFiles BirdFiles(const Bird& bird);
gamedata::ModelFile BirdModel(const Bird& bird);

}  // namespace sample
