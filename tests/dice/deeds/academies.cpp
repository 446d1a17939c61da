#include "dice/deeds.h"
#include "hud/windows/academy/academy_window.h"
#include "hud/windows/academy/guardian_window.h"
#include "net/records/academy.h"

namespace dice {
namespace {

// What can't be taken back asks first, so that whoever answers questions decides.
bool Lead(Player& player) {
  const auto* member = player.Any(player.Own().Academy->Members);
  if (!player.Hud().Academy || !member) return false;
  player.With = member->Name;
  hud::AcademyWindow& window = *player.Hud().Academy;
  switch (player.Dice.Integer(0, 6)) {
    case 0:
      window.Expel(member->Name);
      break;
    case 1:
      window.Graduate(member->Name);
      break;
    case 2:
      window.SetGrade(player.OneIn(2) ? net::AcademyGrade::Assistant
                                      : net::AcademyGrade::Graduated);
      break;
    case 3:
      window.SetNotice("Lessons", "At the mill");
      break;
    case 4:
      window.Leave();
      break;
    default:
      window.Dissolve();
  }
  return true;
}

// She has an academy and asks him into it, or he finds it on the board; or it is the other way.
bool Learn(Player& player) {
  const std::uint32_t she = player.Hud().Chat ? player.Companion() : 0;
  if (she == 0 || !player.Hud().Guardian) return false;
  const std::string orders = std::string("!as ") + Player::CompanionsName + " academy ";
  const std::string deeds[] = {"found",
                               "list Come and learn",
                               "invite " + player.Own().Name,
                               "joins " + player.Own().Name,
                               "expel " + player.Own().Name,
                               "bless",
                               "leave",
                               "dissolve"};
  if (player.Own().Academy->InAcademy || player.OneIn(4)) {
    player.Say(orders + *player.Any(deeds));
  } else {
    player.Say(orders + "found");
    player.Say(orders + "invite " + player.Own().Name);
  }
  return true;
}

bool PressBoard(Player& player) {
  if (!player.Hud().Guardian) return false;
  hud::GuardianWindow& window = *player.Hud().Guardian;
  const hud::GuardianWindow::Board board = window.Shown();
  const auto* listing = player.Any(board.Listings);
  if (!listing || player.OneIn(3))
    window.Turn(0);
  else if (listing->Number != board.Own)
    window.Join(listing->Number);
  else if (player.OneIn(2))
    window.Delete(board.Own);
  else
    window.Modify(board.Own, {net::AcademyTerms::Assistants, "Who helps?"});
  if (board.MayList && board.Own == 0) window.Register({.Title = "Come and learn"});
  return true;
}

constexpr Deed Rows[] = {{"lead the academy", 6, Lead},
                         {"learn in an academy", 8, Learn},
                         {"the board of academies", 8, PressBoard}};

}  // namespace

std::span<const Deed> AcademyDeeds() {
  return Rows;
}

}  // namespace dice
