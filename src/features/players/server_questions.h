#pragma once

#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/server_questions.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class PlayerQuestions;

// Where the server would bring the own character: into the place of a quest, or to whoever calls
// his guild. Owned by the app; main thread only.
class ServerQuestions {
 public:
  ServerQuestions(GameMessages& messages, PlayerQuestions& questions, const engine::Clocks& time)
      : messages_(messages), questions_(questions), time_(time) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }
  void OnOtherCharacter() { recall_.reset(); }

 private:
  void AskEnterInstance(double deadline);  // real time
  void AnswerGuildRecall(const net::GuildRecallRecord& recall);
  void CountDownRecall() const;
  void EndRecall();

  GameMessages& messages_;
  PlayerQuestions& questions_;
  const engine::Clocks& time_;
  hud::GameHud* hud_ = nullptr;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::optional<net::GuildRecallRecord> recall_;  // the last one
};

}  // namespace features
