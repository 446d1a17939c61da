#pragma once

#include <deque>
#include <string>
#include <vector>

#include "net/records/characters.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "realm/desk/keepsakes.h"

namespace rules {
class Tables;
}

// Who may log in, and what is kept of them between two logins. All is gone with the server.
namespace realm {

struct PracticeCharacter {
  net::CharacterEntry Entry;                                 // as the list shows it
  net::OwnCharacterState State;                              // as the world knows it
  std::uint16_t RaisedStrength = 0, RaisedIntelligence = 0;  // by free points
  Keepsakes Kept;                                            // of the features
};

struct Account {
  std::string User, Password;
  std::deque<PracticeCharacter> Characters;  // they stay where they are in memory
  int FailedLogins = 0;
  Keepsakes Kept;
};

// The list and the others see what he wears now.
void ShowClothes(PracticeCharacter& character);

net::OwnStats StatsOf(const PracticeCharacter& character, const rules::Tables& tables);

}  // namespace realm
