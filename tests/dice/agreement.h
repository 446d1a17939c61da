#pragma once

#include <string>

#include "net/records/own_character.h"

namespace realm {
class Client;
class Realm;
}  // namespace realm
namespace world {
struct EntityScope;
}

namespace dice {

// What the client takes its character to be, beside what the realm knows: once it is quiet, both
// say the same. Empty: they do.
std::string Disagreement(const net::OwnCharacterState& client, const net::OwnCharacterState& realm);

// The same of his party, as its members were told; null: he is in none.
std::string Disagreement(const net::OwnCharacterState& client, const net::PartyInfo* realm);

// The same of everybody in view.
std::string Disagreement(const world::EntityScope& client, realm::Realm& realm,
                         const realm::Client& seer);

}  // namespace dice
