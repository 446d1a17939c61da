#pragma once

namespace world {

struct EntityScope;

// What always holds of those in view. Throws with its values where it doesn't; for tests.
void CheckEntities(const EntityScope& scope);

}  // namespace world
