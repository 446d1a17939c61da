#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/party.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

class Chat;
class GameMessages;
class PartyKind;

// What the player does with others: the menu over one who was tapped twice, invitations to parties
// and friendship, and the questions when they come from others. Owned by the app; main thread only.
class PlayerMenu {
 public:
  struct Services {
    hud::HudKit& Kit;
    Chat& Talks;
    GameMessages& Messages;
    options::OptionsStore& Options;
    const PartyKind& Parties;
  };
  explicit PlayerMenu(const Services& services);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);

  void InviteToPartyById(std::uint32_t id);
  void InviteToGuildById(std::uint32_t id);
  void Trace(std::uint32_t id);
  void LeaveParty();
  void AskFriend(const std::string& name);
  void AskExchange(std::uint32_t id);
  std::uint32_t IdOf(const std::string& name) const;  // 0: not in view
  std::uint32_t FacedPlayer() const;                  // 0: none

 private:
  void Open(std::uint32_t id, engine::Vec2 point);
  void HearInvitation(const net::Invited& invited);
  void AskIntoGuild(std::uint32_t askerId);
  void Decline(const net::Invited& invited);
  void Answer(bool accepts);
  std::string NameOf(std::uint32_t id) const;  // as the server knows him
  std::string ShownNameOf(std::uint32_t id) const;

  hud::HudKit& kit_;
  Chat& chat_;
  GameMessages& messages_;
  options::OptionsStore& options_;
  const PartyKind& parties_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  hud::GameHud* hud_ = nullptr;
  hud::PlayerMenuPanel menu_;
  std::string wantedFriend_;  // who hasn't answered yet
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
