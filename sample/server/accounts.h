#pragma once

#include <string>
#include <vector>

#include "net/records/characters.h"
#include "net/records/own_character.h"
#include "net/records/world.h"

// Who may log in, as plain data. Nothing is kept over a restart.
namespace sample {

struct PracticeCharacter {
  net::CharacterEntry Entry;                                 // as the list shows it
  net::OwnCharacterState State;                              // as the world knows it
  std::uint16_t RaisedStrength = 0, RaisedIntelligence = 0;  // by free points
};

struct Account {
  std::string User, Password;
  std::vector<PracticeCharacter> Characters;
  int FailedLogins = 0;
};

net::OwnStats StatsOf(const PracticeCharacter& character);

std::vector<Account> SampleAccounts();

// A new character at the start of the road.
PracticeCharacter MakeCharacter(const std::string& name, std::uint32_t model, std::uint8_t scale,
                                const std::vector<net::WornItem>& worn);

}  // namespace sample
