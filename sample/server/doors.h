#pragma once

#include <cstdint>

#include "net/records/login.h"

namespace realm {
class Realm;
}

// What only a server for many has: features of its realm, as those in realm/features.h.
namespace sample {

struct Scenario;

struct Entrance {
  const Scenario& Settings;
  net::PatchInfo Update;  // asked of older clients
  std::uint16_t AgentPort = 0;
};

void AddLogin(realm::Realm& realm, const Entrance& entrance);
void AddCharacters(realm::Realm& realm, const Entrance& entrance);
void AddGuard(realm::Realm& realm, const Entrance& entrance);
void AddCrests(realm::Realm& realm, const Entrance& entrance);

inline constexpr void (*Doors[])(realm::Realm&, const Entrance&) = {AddLogin, AddCharacters,
                                                                    AddGuard, AddCrests};

}  // namespace sample
