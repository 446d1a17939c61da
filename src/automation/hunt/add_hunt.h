#pragma once

namespace features {
class FeatureTable;
struct Basics;
}  // namespace features

namespace automation {

void AddHunt(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
