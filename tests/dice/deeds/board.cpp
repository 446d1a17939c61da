/*
 * Puts the player before the board where parties are listed: one deed presses its commands at
 * random, the other has people around him act through chat lines that begin with "!". Both look
 * first at what the board shows as his own, since a listed party changes which presses and which
 * answers make sense. Each deed returns false when it could do nothing.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "hud/windows/party_match/party_match_window.h"

namespace dice {
namespace {

// Presses in an order that mostly leads nowhere, as a child's would.
bool PressBoard(Player& player) {
  struct Press {
    const char* Word;
    int Most = 0;  // of its number; 0: it has none
  };
  constexpr Press Presses[] = {
      {"open"},     {"search"},     {"refresh"}, {"page", 3}, {"select", 6}, {"select", 6},
      {"join"},     {"join"},       {"auto"},    {"autook"},  {"form"},      {"change"},
      {"register"}, {"purpose", 4}, {"delete"},  {"name", 9}, {"accept"},    {"refuse"}};
  if (!player.Hud().PartyMatch) return false;
  constexpr Press OfOwn[] = {
      {"change"}, {"register"}, {"accept"}, {"delete"}};  // while it is listed
  const bool listed = player.Hud().PartyMatch->Shown().Own.has_value();
  // While his own party is listed, half of the presses come from the short list, so that changing,
  // accepting and deleting get their share.
  const Press& press = listed && player.OneIn(2) ? *player.Any(OfOwn) : *player.Any(Presses);
  std::vector<std::string> numbers;
  // The upper bound is exclusive, so "page" with Most 3 gets a number from 0 to 3.
  if (press.Most > 0) numbers.push_back(std::to_string(player.Dice.Integer(0, press.Most + 1)));
  player.With = fmt::format("{} {}", press.Word, numbers.empty() ? "" : numbers[0]);
  return player.Hud().PartyMatch->PartyMatchCommand(press.Word, numbers).starts_with("ok");
}

bool OthersAsk(Player& player) {
  constexpr const char* Deeds[] = {"!as Isolde list Rams",
                                   "!as Isolde list",
                                   "!as Isolde joins {}",
                                   "!as Isolde joins {}",
                                   "!as Isolde duel {} 50",
                                   "!as Isolde recall {} 5",
                                   "!instance",
                                   "!as Isolde party leave"};
  if (!player.Hud().Chat) return false;
  if (player.Hud().PartyMatch->Shown().Own && player.Companion() != 0) {
    // With his own party listed, she first leaves whatever party she is in and then asks to join
    // his by his name.
    player.Say("!as Isolde party leave");
    player.Say("!as Isolde joins " + player.Own().Name);
    return true;
  }
  // The line is chosen while running, hence fmt::runtime; lines without braces ignore the name.
  player.Say(fmt::format(fmt::runtime(*player.Any(Deeds)), player.Own().Name));
  return true;
}

constexpr Deed Rows[] = {{"the board of parties", 14, PressBoard}, {"others ask", 5, OthersAsk}};

}  // namespace

std::span<const Deed> BoardDeeds() {
  return Rows;
}

}  // namespace dice
