#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/spawn_record.h"
#include "world/body/body_dress.h"
#include "world/entities/side_questions.h"

namespace gamedata {
struct VisualChangeRow;
}

// What a player wears and what that looks like: items, running skills that change their looks, and
// the uniforms of fortress wars.
namespace world {

class BodyModel;

// Null when the game data don't know it.
const gamedata::ObjectRow* FindObject(const ModelStore& models, std::uint32_t refId);
// What a player wears, as rows of the game data; what isn't worn or known is left out.
std::vector<WornItem> WornItemsOf(const net::SpawnRecord& spawn, const ModelStore& models);
// What changes how that shows.
std::vector<const gamedata::VisualChangeRow*> VisualRowsOf(const net::SpawnRecord& spawn,
                                                           const ModelStore& models, int uniform);
// The names of the looks that running skills give somebody, each once.
std::vector<std::string> BuffLooksOf(const net::SpawnRecord& spawn, const ModelStore& models);
// The models that show all of it, for every body that may wear it.
std::vector<std::string> WornModelsOf(const net::SpawnRecord& spawn, const ModelStore& models,
                                      int uniform = NoUniform);
// Its body and all of that are read, pictures too; the first call begins it beside the frames.
bool IsFigureReady(const net::SpawnRecord& spawn, ModelStore& models);
// The names by which a look is told from another one: code names, with the plus where there is one.
std::vector<std::string> LookKeysOf(const net::SpawnRecord& spawn, const ModelStore& models,
                                    int uniform = NoUniform);

// Puts all of it on, in place of what the body wore. False, with nothing changed, when it takes a
// new body.
bool DressInPlace(BodyModel& body, const net::SpawnRecord& spawn, int uniform, LookChange& change);
// The same on a body that has just been made.
void Dress(BodyModel& body, const net::SpawnRecord& spawn, int uniform = NoUniform);

}  // namespace world
