#pragma once

namespace realm {
class Realm;
}

// What only a server for many has: features of the realm as those in realm/features.h.
namespace sample {

void AddLogin(realm::Realm& realm);
void AddCharacters(realm::Realm& realm);
void AddGuard(realm::Realm& realm);
void AddCrests(realm::Realm& realm);

inline constexpr void (*Doors[])(realm::Realm&) = {AddLogin, AddCharacters, AddGuard, AddCrests};

}  // namespace sample
