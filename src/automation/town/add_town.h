#pragma once

namespace features {
class FeatureTable;
struct Basics;
}  // namespace features

namespace automation {

class TownLoop;

// Makes what has a hunt restock in town, once the hunt stands.
TownLoop& AddTown(features::FeatureTable& table, const features::Basics& basics);

}  // namespace automation
