#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/geometry.h"

namespace devtools {

void StageWalk(const Stage& stage, engine::Vec2 point);  // as players read it
// On the ground, whoever stands in between, at a share of the screen from its lower left corner.
void StageGroundTap(const Stage& stage, engine::Vec2 share);
// Fingers tap one after another, and may meet a window or somebody as any other: "0.5,0.5" of the
// screen, or "mob:3,4" units east and north of the first monster; with ";" between them.
TakeBack StageTaps(const Stage& stage, const std::string& script);

void AddWalkStaging(Stage& stage);

}  // namespace devtools
