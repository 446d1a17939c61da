#pragma once

namespace features {
class FeatureTable;
struct Basics;
}  // namespace features

namespace automation {

// Makes the walker across the map, once all that players themselves use stands.
void AddWalk(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
