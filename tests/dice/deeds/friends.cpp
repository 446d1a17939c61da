/*
 * Makes and parts friends with the companion, and shares places with her. Befriend and
 * ShareLocation each draw between his part, done through the HUD, and hers, ordered by chat.
 * TellWhere goes on over later frames, since the question whom to tell has to appear and be tapped
 * first.
 */
#include "net/records/friends.h"

#include <algorithm>

#include "dice/deeds.h"
#include "features/players/location_sharing.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/friends/friends_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/guard/shared_locations.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace dice {
namespace {

// He asks her, or she him; or one of them isn't a friend any more.
bool Befriend(Player& player) {
  const std::uint32_t she = player.Hud().Chat ? player.Companion() : 0;
  if (she == 0) return false;
  const auto* known = player.Any(player.Own().Friends->Friends);
  // Null when he has no friends, and then nobody can be deleted. With one, he deletes in half of
  // the calls and asks or is asked in a quarter each.
  if (known && player.OneIn(2))
    player.Hud().Friends->Delete(*known);
  else if (player.OneIn(2))
    player.Hud().PlayerMenu->AskFriend(she);
  else
    player.Say(std::string("!as ") + Player::CompanionsName + " friend " + player.Own().Name);
  return true;
}

// To the first of those whom he may tell.
void TellWhere(Player& player) {
  const net::OwnCharacterState& own = player.Own();
  // The party's list includes himself, so it takes more than one member before there is somebody
  // to tell.
  const bool knows = own.Party->Members.size() > 1 ||
                     std::ranges::count(own.Friends->Friends, true, &net::FriendEntry::Online) > 0;
  // Noted before the press, because a question that was already open would be taken for the one
  // that this press brings.
  const bool alone = !player.Hud().Questions.IsOpen();
  player.Hud().Chat->ShareLocation();
  if (!knows || !alone) return;
  player.Then("He is asked whom he tells where he is", [at = player.Sees.Now()](Player& then) {
    const hud::QuestionBoxes& boxes = then.Hud().Questions;
    if (!boxes.IsOpen() || boxes.Shown().Choices.empty()) return true;
    const std::string first = boxes.Shown().Choices[0].Text;
    // Retries until the choice can be tapped, and gives up after a time of 1.
    if (!then.TapControl({"choice", 0})) return then.Sees.Now() - at > 1;
    then.Sees.ExpectAsk<net::ShareLocation>(
        "He tells where he is to " + first, [first](const net::ShareLocation& ask) {
          // The choice reads as a name followed by more in brackets. For "Mira (party)" the name
          // "Mira" fits, but "Mir" doesn't, because the bracket must follow at once.
          return !ask.Name.empty() && first.starts_with(ask.Name + " (");
        });
    return true;
  });
}

// One tells the other where he is, or goes where he was told of.
bool ShareLocation(Player& player) {
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  if (player.OneIn(3)) {
    TellWhere(player);
    return true;
  }
  // Reached in two of three calls, so telling, using the newest place and having her tell come
  // about equally often.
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
