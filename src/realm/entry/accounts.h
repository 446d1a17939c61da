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

class Client;
class Entity;

// Somebody with a name, a bag and a purse. Most are played, some are made up.
struct PracticeCharacter {
  std::uint32_t Number = 0;   // nobody else ever has it, whatever either is called: `CharacterRoll`
  net::CharacterEntry Entry;  // as the list shows it
  net::OwnCharacterState State;                              // as the world knows it
  std::uint16_t RaisedStrength = 0, RaisedIntelligence = 0;  // by free points
  Keepsakes Kept;                                            // of the features

  Client* Player = nullptr;  // who has joined with him; null: nobody plays him now
  Entity* Body = nullptr;    // while he is in the world

  template <class Message>
  void Send(const Message& message) const;  // to whoever plays him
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
