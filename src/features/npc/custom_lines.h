#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "features/npc/npc_menu.h"
#include "net/records/merchants.h"

namespace features {

// Rows that the server's operator adds to somebody's menu, in their own colours. Owned by the app;
// main thread only.
class NpcCustomLines {
 public:
  NpcCustomLines(NpcTalk& talk, NpcMenu& menu);

  void OnSession(net::GameSession& session);

 private:
  void AddTo(NpcMenu::Rows& rows);
  void PickNpcCustomLine(std::uint8_t line);

  NpcTalk& talk_;
  NpcMenu& menu_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::map<std::uint32_t, std::vector<net::CustomMenuEntry>> lines_;  // by who has them
};

}  // namespace features
