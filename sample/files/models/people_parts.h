#pragma once

#include "sample/files/models/people_paint.h"
#include "sample/files/models/shape.h"

namespace sample {

// The pieces that people and their clothes are cut from, on the bones of `PeopleRig`.
struct Build {
  bool Woman = false;
  float Bulk = 0;  // how much wider than the body: what lies over other things
};

void AddFace(Shape& shape, Face face);
enum class HairCut : std::uint8_t { Short, Cropped, Long, Tail, Braid, Bun, Knot, Wild, Bald };
enum class Beard : std::uint8_t { None, Chin, Full, Long, Moustache };
struct Hair {
  Cloth Ink = Cloth::BrownHair;
  HairCut Cut = HairCut::Short;
  Beard Chin = Beard::None;
};
void AddHair(Shape& shape, const Hair& hair);
void AddBeard(Shape& shape, const Hair& hair);
void AddHands(Shape& shape, const Patch& patch, const Build& build);
// From the shoulders to the waist, and a skirt that hangs `skirt` units below it.
void AddTunic(Shape& shape, Cloth cloth, const Build& build, float skirt);
// The same for women, with a skirt that swings.
void AddGown(Shape& shape, Cloth cloth, const Build& build, float skirt);
void AddSleeves(Shape& shape, Cloth cloth, const Build& build);
void AddBelt(Shape& shape, const Build& build);
void AddTrousers(Shape& shape, Cloth cloth, const Build& build);
void AddBoots(Shape& shape, Cloth cloth, const Build& build);
void AddPads(Shape& shape, const Patch& patch, const Build& build);
void AddCloak(Shape& shape, Cloth cloth);
void AddHood(Shape& shape, Cloth cloth);
void AddHelm(Shape& shape, const Patch& patch, bool horns);
void AddWings(Shape& shape);
void AddHat(Shape& shape, Cloth cloth);  // wide and flat, as NPCs and feasts have it

}  // namespace sample
