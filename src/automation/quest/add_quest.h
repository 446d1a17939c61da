#pragma once

namespace features {
class FeatureTable;
struct Basics;
}  // namespace features

namespace automation {

// Makes what does quests by itself, once the hunt and the walker stand.
void AddQuest(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
