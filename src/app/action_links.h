#pragma once

namespace features {
class FeatureTable;
}

namespace app {

// Hands the actions of the window of actions to the features that can do them.
void JoinActions(features::FeatureTable& features);

}  // namespace app
