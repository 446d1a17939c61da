#pragma once

namespace render {

// Smooth noise, 0 to 1, always the same. With whole-numbered periods it repeats after so many
// units.
float PaperNoise(float x, float y, int periodX = 256, int periodY = 256);
// Several layers of it, each finer than the one before.
float PaperLayers(float x, float y, int layers, int periodX = 256, int periodY = 256);

}  // namespace render
