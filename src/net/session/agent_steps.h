#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"

namespace net {

class GameSession;
struct AuthenticateAnswer;
struct CharacterAnswer;
struct JoinAnswer;
struct OwnCharacterReceived;
struct OwnIdReceived;
struct OwnValue;
struct PlaceChanged;

// Leads the session from the agent's first word into the world, and keeps the own character.
class AgentSteps {
 public:
  explicit AgentSteps(GameSession& session);
  void JoinGame(const std::string& character);

 private:
  void HearAuthentication(const AuthenticateAnswer& answer);
  void HearCharacters(const CharacterAnswer& answer);
  void HearJoin(const JoinAnswer& answer);
  void HearOwnCharacter(const OwnCharacterReceived& character);
  void HearOwnId(const OwnIdReceived& id);
  void HearPlace(const PlaceChanged& place);
  void HearValue(const OwnValue& value);

  GameSession& session_;
  bool joined_ = false;  // since the last time the world was entered
  std::vector<engine::Subscription> heard_;
};

}  // namespace net
