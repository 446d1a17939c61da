#pragma once

namespace features {
struct Basics;
class FeatureTable;
}  // namespace features

namespace automation {

// Whoever helps the hunt. After it, and before its windows.
void AddCompany(features::FeatureTable& table, const features::Basics& basics);
// After the dark screen and what it counts.
void AddSleepMode(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
