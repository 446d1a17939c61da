/*
 * Fills a party, lets its members act and parts from them again. InviteMate either brings up a new
 * person by a chat order or passes somebody nearby on to Invite, which foresees the message by the
 * state of the party. MateActs gives orders to the others by name, and PartFromMates works through
 * the party window.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/players/party_kind.h"
#include "hud/windows/party/party_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/party.h"

namespace dice {
namespace {

constexpr const char* People[] = {Player::CompanionsName, "Piers", "Anwen"};
constexpr const char* Others[] = {"Piers", "Anwen"};  // who may refuse

// Into his party, or into a new one on the terms that he has chosen.
void Invite(Player& player, std::uint32_t whom) {
  // There are three cases. Without a party a new one must be formed, of the kind set for new ones.
  // In a party with room, the leader, or anyone if the party's kind allows it, must send an
  // invitation. In a full party, say 4 of 4, or without the right, he still presses the button,
  // but nothing is expected. With must hold the name of the one invited, as Somebody leaves it.
  const net::PartyInfo& party = *player.Own().Party;
  const bool may = party.LeaderId == party.OwnMemberId || (party.Kind & net::AnyoneInvites) != 0;
  const std::string what = player.With + " is asked into his party";
  if (!party.InParty)
    player.Sees.ExpectAsk<net::FormParty>(
        what, [whom, kind = player.Get<features::PartyKind>().OfNewParty()](const auto& ask) {
          return ask.UniqueId == whom && ask.Kind == kind;
        });
  else if (may && party.Members.size() < party.MaxMembers)
    player.Sees.ExpectAsk<net::InviteToParty>(
        what, [whom](const net::InviteToParty& ask) { return ask.UniqueId == whom; });
  player.Hud().PlayerMenu->InviteToParty(whom);
}

// Somebody comes or goes, or is asked along.
bool InviteMate(Player& player) {
  constexpr const char* Answers[] = {"yes", "yes", "no", ""};
  const std::uint32_t there = player.Somebody();
  if (there == 0 || player.OneIn(4))
    player.Say(fmt::format("!person {} 33 {}", *player.Any(Others), *player.Any(Answers)));
  else
    Invite(player, there);
  return true;
}

bool MateActs(Player& player) {
  constexpr const char* Deeds[] = {"die",         "rise",          "hurt 500", "walk 90 40",
                                   "party leave", "finds 61401 5", "finds 71"};
  const std::string who = *player.Any(People);
  // One in three asks for him by name, one in six names somebody to expel or to ask, and the other
  // half draws from Deeds. Who acts and who is named are drawn apart, so they may be the same.
  const std::string order =
      player.OneIn(3) ? "party " + player.Own().Name
      : player.OneIn(4)
          ? std::string(player.OneIn(2) ? "party expel " : "party ") + *player.Any(People)
          : *player.Any(Deeds);
  // He may be anywhere when the others hear of what he has found.
  if (order.starts_with("finds") && player.OneIn(2)) player.Say("!as " + who + " travel 6600 1052");
  player.Say("!as " + who + " " + order);
  return true;
}

bool PartFromMates(Player& player) {
  // With no members Any gives null, and there is nobody to part from. With names the member drawn
  // even when he leaves by himself.
  const net::PartyMember* member = player.Any(player.Own().Party->Members);
  if (!member) return false;
  player.With = member->Name;
  if (player.OneIn(2))
    player.Hud().Party->Leave();
  else
    player.Hud().Party->Expel(member->MemberId);
  return true;
}

constexpr Deed Rows[] = {{"invite a mate", 8, InviteMate},
                         {"a mate acts", 16, MateActs},
                         {"part from mates", 3, PartFromMates}};

}  // namespace

std::span<const Deed> PartyDeeds() {
  return Rows;
}

}  // namespace dice
