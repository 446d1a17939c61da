#pragma once

#include <string>

#include "net/records/spawn_record.h"

namespace gamedata {
struct ReferenceData;
}

namespace world {

// By what everybody may know somebody. Who wears the suit of a job goes by his alias alone.
std::string ShownNameOf(const net::SpawnRecord& somebody, const gamedata::ReferenceData& data);

constexpr bool WearsJobSuit(const net::SpawnRecord& player) {
  return player.JobSuit >= 1 && player.JobSuit <= 3;
}

}  // namespace world
