#pragma once

#include <cstdint>
#include <initializer_list>

#include "net/records/spawn_record.h"

namespace gamedata {
struct ReferenceData;
class Wanted;
}  // namespace gamedata

// Who in view is meant, for scripts and for whoever goes to somebody by name. Distances are over
// flat land, from the own character; the dead are passed over.
namespace world {

struct EntityScope;

// A unique id names whoever has it, also the dead; else the nearest whose object or name fits. Of
// these kinds, or of any when none is given. 0: nobody.
std::uint32_t FindNpcByName(const EntityScope& scope, const gamedata::ReferenceData& data,
                            const gamedata::Wanted& wanted,
                            std::initializer_list<net::EntityKind> kinds = {});
std::uint32_t NearestEntityOfKind(const EntityScope& scope, net::EntityKind kind);  // 0: none
std::uint32_t NearestEntityWithRef(const EntityScope& scope, std::uint32_t refId);  // the same
// He has something for the own character: a quest, or what it brings.
bool HasQuestSign(const EntityScope& scope, std::uint32_t uniqueId);
float DistanceToEntity(const EntityScope& scope, std::uint32_t uniqueId);  // below 0: not there

}  // namespace world
