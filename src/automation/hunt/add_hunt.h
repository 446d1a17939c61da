#pragma once

namespace features {
class FeatureTable;
struct Basics;
}  // namespace features

namespace automation {

// The character who hunts by himself, drinks in time, and the windows in which he is told how.
void AddHunt(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
