#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/guild/war_page.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
struct WarDeclared;
struct WarTerms;
}  // namespace net

namespace features {

class GameMessages;
class GuildDesk;
class NpcTalk;
class OwnGuild;
class PlayerQuestions;
class ServerTime;

// The own master goes to war, is asked for one, gives up, and fetches at the scribe's what is his
// guild's. Owned by the app; main thread only.
class GuildWars {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    PlayerQuestions& Questions;
    OwnGuild& Guild;
    GuildDesk& Desk;
    NpcTalk& Talk;
    const ServerTime& Time;
  };
  explicit GuildWars(const Services& services);

  void OnSession(net::GameSession& session);
  void Check() const;  // nobody is foe and friend at once

 private:
  void AskDeclaration(const hud::WarPage::Terms& wish);
  void AskGivingUp(std::uint32_t guild);
  void HearDeclared(const net::WarDeclared& asks);
  void OfferGold(std::uint32_t amount);
  std::string Describe(const net::WarTerms& terms) const;

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
