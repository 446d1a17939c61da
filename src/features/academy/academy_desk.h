#pragma once

#include <vector>

#include "engine/core/event.h"
#include "hud/windows/npc/npc_window.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

class GameMessages;
class GuildDesk;
class NpcMenu;
class NpcTalk;

// The guild scribe keeps the academies' books as well. Owned by the app; main thread only.
class AcademyDesk {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const net::GuardValueTable& Guard;
    GuildDesk& Scribe;
    NpcTalk& Talk;
    NpcMenu& Menu;
  };
  explicit AcademyDesk(const Services& services);

  void OnSession(net::GameSession& session);

 private:
  void AddRows(std::vector<hud::NpcWindow::Row>& rows);
  void AskToFound();

  const Services services_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
};

}  // namespace features
