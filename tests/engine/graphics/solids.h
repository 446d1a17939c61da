#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/mesh.h"

namespace tests {

// Simple bodies for pictures. All are seen from outside.
std::unique_ptr<engine::Mesh> Box(engine::Vec3 size);
std::unique_ptr<engine::Mesh> Ball(float radius, int rings = 16);
// Flat on the ground, `cells` by `cells` squares around the origin.
std::unique_ptr<engine::Mesh> Ground(float size, int cells, float uvTimes = 1);
// Stands on the origin and bends at its bones, which lie one above the other.
std::unique_ptr<engine::Mesh> Tube(float radius, float height, int bones);

}  // namespace tests
