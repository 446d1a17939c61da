#pragma once

namespace app {

class FeatureTable;

// Hands the actions of the window of actions to the features that can do them.
void JoinActions(FeatureTable& features);

}  // namespace app
