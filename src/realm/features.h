#pragma once

namespace realm {

class Realm;

// All that a realm can do. The list stands in features.cpp, which alone reads it.
void AddFeatures(Realm& realm);

}  // namespace realm
