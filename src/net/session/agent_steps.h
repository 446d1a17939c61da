#pragma once

#include <string>
#include <utility>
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
  void MeetServer() { answersPings_ = pinged_ = false; }  // perhaps another one

  // In play the server owes no answer but those to pings: once it has given one, it hangs when it
  // says nothing at all after another.
  void TellPing() { pinged_ = answersPings_; }
  void HearAnything() { spoke_ = true; }
  bool OwesAnAnswer() { return !std::exchange(spoke_, false) && pinged_; }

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
  bool answersPings_ = false, pinged_ = false;
  bool spoke_ = false;  // since somebody asked
  std::vector<engine::Subscription> heard_;
};

}  // namespace net
