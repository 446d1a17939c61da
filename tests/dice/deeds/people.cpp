/*
 * Deals with the people around the played character: he taps them, chooses from their menu,
 * challenges them or is asked by them. TapSomebody opens the menu that ChooseFromHisMenu then
 * needs in a later call. ChallengeToDuel and SomebodyAsks both stay away while another question is
 * open, as they reckon with a question of their own.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "engine/gui/gui_system.h"
#include "hud/panels/target/target_frame.h"
#include "hud/windows/options/options_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/guard/duels.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/movement.h"
#include "net/records/party.h"

namespace dice {
namespace {

// What he can do with somebody is a menu beside the finger, for whoever has chosen so.
bool TapSomebody(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0 || !player.Hud().Options) return false;
  options::GameOptions options = player.Hud().Options->Current();
  // exchange switches the option on in the copy and gives back what it was, so Apply is called
  // only when it had been off.
  if (!std::exchange(options.ActionShortcut, true)) player.Hud().Options->Apply(options);
  player.Registry().Taps.SelectEntity(who);
  player.Registry().Taps.PlayerMenu(who, {640, 360});
  // The menu has to be open as soon as the tap returns, so this is checked at once and not left to
  // an expectation.
  if (!player.Hud().PlayerMenu->Open)
    player.Sees.Fail("He taps somebody, and his menu doesn't open");
  return true;
}

// By its rows; most act on whom he has just tapped, or say why not.
bool ChooseFromHisMenu(Player& player) {
  // The numbers are those of the rows in the menu, since they make up the ids looked up below. A
  // row added or moved there has to be followed here.
  enum Row : std::uint64_t { Whisper, Exchange, Friend, Party, Guild, Follow };
  hud::PlayerMenuPanel& menu = *player.Hud().PlayerMenu;
  const std::uint32_t who = menu.Whose();
  // The menu may still be open for somebody who has gone, so he is looked up anew and must be a
  // character.
  const auto* one = player.Registry().Entities.Find(who);
  if (!menu.Open || !one || one->Kind() != net::EntityKind::Character) return false;
  // The upper bound is not drawn, hence the 1 added: rows 0 to 5.
  const auto row = static_cast<std::uint64_t>(player.Dice.Integer(0, Follow + 1));
  const auto at = player.Engine().Interface().PointOn(
      player.Hud(), engine::GuiId("row", row).In(engine::GuiId("PlayerMenu")));
  if (!at) return false;
  player.With = fmt::format("row {} for {}", row, one->Spawn.Name);
  // None of these messages has to come, as the row may answer with a reason instead. Whisper and
  // Guild are tapped without any expectation.
  const auto comes = Witness::Comes::Maybe;
  if (row == Exchange)
    player.Sees.ExpectAsk<net::AskExchange>(
        "Whom he has tapped is asked for an exchange",
        [who](const auto& ask) { return ask.UniqueId == who; }, comes, 1);
  if (row == Friend)
    player.Sees.ExpectAsk<net::AskFriend>(
        "Whom he has tapped is asked to be his friend",
        [name = one->Spawn.Name](const auto& ask) { return ask.Name == name; }, comes, 1);
  if (row == Party)
    player.Sees.ExpectAsk<net::InviteToParty>(
        "Whom he has tapped is asked into his party",
        [who](const auto& ask) { return ask.UniqueId == who; }, comes, 1);
  if (row == Follow)
    player.Sees.ExpectAsk<net::Trace>(
        "He follows whom he has tapped", [who](const auto& ask) { return ask.TargetId == who; },
        comes, 1);
  player.Tap(*at);
  return true;
}

// For gold, by the button beside the target's name.
bool ChallengeToDuel(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0) return false;
  player.Registry().Taps.SelectEntity(who);
  // An open question would pass for the challenge's own in the check below, and the answer would
  // go to it.
  if (player.Hud().Questions.IsOpen()) return false;
  player.Hud().TargetFrame->BountyChallenge(who);
  // Only when the challenge has put its question is there something to foresee. The amount must be
  // the 50 typed into it, and the name the one that Somebody left in With.
  if (player.Hud().Questions.IsOpen())
    player.Sees.ExpectAsk<net::BountyChallenge>(
        "Somebody is challenged for what he has typed",
        [name = player.With](const auto& ask) { return ask.Name == name && ask.Amount == 50; },
        Witness::Comes::Maybe);
  player.SayYes("50");
  return true;
}

// She would exchange things, or fight him; his own dice answer her.
bool SomebodyAsks(Player& player) {
  if (!player.Hud().Chat || player.Hud().Questions.IsOpen()) return false;
  const std::uint32_t she = player.Companion();
  if (she == 0) return false;
  // "!partner ask" names nobody, so she is selected before either order is given.
  player.Registry().Taps.SelectEntity(she);
  player.Say(player.OneIn(2)
                 ? "!partner ask"
                 : fmt::format("!as {} duel {} 50", Player::CompanionsName, player.Own().Name));
  return true;
}

constexpr Deed Rows[] = {{"somebody asks him", 6, SomebodyAsks},
                         {"tap somebody", 6, TapSomebody},
                         {"choose from his menu", 40, ChooseFromHisMenu},
                         {"challenge to a duel", 3, ChallengeToDuel}};

}  // namespace

std::span<const Deed> PersonDeeds() {
  return Rows;
}

}  // namespace dice
