#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/guild/guild_level_up_window.h"
#include "hud/windows/npc/npc_window.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class NpcMenu;
class NpcTalk;
class OwnGuild;
class Storage;

// What the guild scribe does: he founds guilds, raises and ends them, and keeps their things. Owned
// by the app; main thread only.
class GuildDesk {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    OwnGuild& Guild;
    NpcTalk& Talk;
    NpcMenu& Menu;
    features::Storage& Storage;
  };
  explicit GuildDesk(const Services& services);

  void OnSession(net::GameSession& session);

  // More rows than the guild's own, below them.
  void AddRows(std::function<void(std::vector<hud::NpcWindow::Row>&)> add) {
    more_.push_back(std::move(add));
  }

  void AskGuildName();
  void ConfirmGuildName(std::string name);
  void ConfirmGuildDisband();

 private:
  void ShowServices();
  bool RejectBadGuildName(const std::string& name);  // and says why
  hud::GuildLevelUpWindow::Contents NextLevel() const;

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::GuildLevelUpWindow window_;
  std::vector<std::function<void(std::vector<hud::NpcWindow::Row>&)>> more_;
};

}  // namespace features
