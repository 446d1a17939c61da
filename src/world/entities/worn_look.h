#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/spawn_record.h"
#include "world/body/body_dress.h"

namespace world {

// Null when the game data don't know it.
const gamedata::ObjectRow* FindObject(const ModelStore& models, std::uint32_t refId);
// What a player wears, as rows of the game data; what isn't worn or known is left out.
std::vector<WornItem> WornItemsOf(const net::SpawnRecord& spawn, const ModelStore& models);
// The models that show it, for every body that may wear it.
std::vector<std::string> WornModelsOf(const net::SpawnRecord& spawn, const ModelStore& models);
// The names by which a look is told from another one: code names, with the plus where there is one.
std::vector<std::string> LookKeysOf(const net::SpawnRecord& spawn, const ModelStore& models);

}  // namespace world
