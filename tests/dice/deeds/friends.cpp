#include "net/records/friends.h"

#include "dice/deeds.h"
#include "features/players/location_sharing.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/friends/friends_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"

namespace dice {
namespace {

// He asks her, or she him; or one of them isn't a friend any more.
bool Befriend(Player& player) {
  const std::uint32_t she = player.Hud().Chat ? player.Companion() : 0;
  if (she == 0) return false;
  const auto* known = player.Any(player.Own().Friends->Friends);
  if (known && player.OneIn(2))
    player.Hud().Friends->Delete(*known);
  else if (player.OneIn(2))
    player.Hud().PlayerMenu->AskFriend(she);
  else
    player.Say(std::string("!as ") + Player::CompanionsName + " friend " + player.Own().Name);
  return true;
}

// One tells the other where he is, or goes where he was told of.
bool ShareLocation(Player& player) {
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  if (player.OneIn(3)) {
    player.Hud().Chat->ShareLocation();
    return true;
  }
  if (player.OneIn(2)) return player.Get<features::LocationSharing>().UseNewest();
  player.Say(std::string("!as ") + Player::CompanionsName + " location " + player.Own().Name);
  return true;
}

constexpr Deed Rows[] = {{"make friends", 5, Befriend}, {"share a location", 4, ShareLocation}};

}  // namespace

std::span<const Deed> FriendDeeds() {
  return Rows;
}

}  // namespace dice
