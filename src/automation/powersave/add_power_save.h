/*
 * Declares the call that adds the power save screen and its journal to the feature table.
 */
#pragma once

namespace features {
struct Basics;
class FeatureTable;
}  // namespace features

namespace automation {

void AddPowerSave(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
