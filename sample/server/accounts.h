#pragma once

#include <string>
#include <vector>

#include "net/records/characters.h"
#include "net/records/own_character.h"

// Who may log in, as plain data. Nothing is kept over a restart.
namespace sample {

struct PracticeCharacter {
  net::CharacterEntry Entry;     // as the list shows it
  net::OwnCharacterState State;  // as the world knows it
};

struct Account {
  std::string User, Password;
  std::vector<PracticeCharacter> Characters;
  int FailedLogins = 0;
};

std::vector<Account> SampleAccounts();

// A new character at the start of the road.
PracticeCharacter MakeCharacter(const std::string& name, std::uint32_t model, std::uint8_t scale,
                                const std::vector<net::WornItem>& worn);

}  // namespace sample
