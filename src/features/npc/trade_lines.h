#pragma once

#include <vector>

#include "engine/core/event.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class NpcMenu;
class NpcTalk;

// Under a merchant's name: whose taxes he takes, and how today's safe trades go. That he says by
// himself, too. Owned by the app; main thread only.
class TradeLines {
 public:
  TradeLines(NpcMenu& menu, const NpcTalk& talk, const gamedata::GameDataContext& data,
             GameMessages& messages);

  void OnSession(net::GameSession& session);

 private:
  GameMessages& messages_;
  std::vector<engine::Subscription> heard_;
  bool over_ = false;  // whoever was talked to last makes no more of them
};

}  // namespace features
