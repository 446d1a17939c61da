/*
 * Plays an academy from both sides, as guardian and as student, through the hud's windows and
 * through chat orders that make a companion act. Each deed first looks whether its window and the
 * state of the academy allow it, and returns false where they don't. Steps that build on each
 * other are spread over several calls: one call founds the academy, and a later one finds him in
 * it and puts it on the board. Where a request is expected, the expectation is set up before the
 * button is pressed, so that the request can't slip by.
 */
#include "rules/academies.h"

#include <array>

#include "dice/deeds.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/windows/academy/academy_window.h"
#include "hud/windows/academy/guardian_window.h"
#include "net/records/academy.h"

namespace dice {
namespace {

// What can't be taken back asks first, so that whoever answers questions decides. Only a guardian
// has most of its buttons.
bool Lead(Player& player) {
  const net::AcademyInfo& academy = *player.Own().Academy;
  const auto* member = player.Any(academy.Members);
  // Any gives null for an empty list, so without members there is nobody to pick and the deed is
  // declined.
  if (!player.Hud().Academy || !member) return false;
  player.With = member->Name;
  hud::AcademyWindow& window = *player.Hud().Academy;
  // Whoever isn't guardian can only act on himself: he leaves one time in three, and otherwise
  // takes one of two grades.
  if (!rules::IsGuardian(player.Own())) {
    if (player.OneIn(3))
      window.Leave();
    else
      window.SetGrade(player.OneIn(2) ? net::AcademyGrade::Assistant
                                      : net::AcademyGrade::Graduated);
    return true;
  }
  // Expelling and dissolving have one number each, the next three cases have two, and whatever is
  // left from 8 up invites. That keeps the academy alive long enough for the other deeds to find
  // it.
  switch (player.Dice.Integer(0, 12)) {
    case 0:
      window.Expel(member->Name);
      break;
    case 1:
      window.Dissolve();
      break;
    case 2:
    case 3:
      window.Graduate(member->Name);
      break;
    case 4:
    case 5:
      window.SetNotice("Lessons", *player.Any(std::array{"At the mill", "By the ford", ""}));
      break;
    case 6:
    case 7:
      // With no buffs the pick is null and nothing is pressed; the turn still counts as used,
      // since the function returns true below.
      if (const auto& passOn = player.Hud().Buffs->Icons.PassOn;
          const auto* buff = player.Any(player.Hud().Buffs->Buffs))
        if (passOn.May(*buff)) passOn.Act();
      break;
    default:
      // Invite takes no name, so the companion has to be selected first. Without a companion
      // nothing happens here.
      if (const std::uint32_t she = player.Companion()) {
        player.Registry().Taps.SelectEntity(she);
        window.Invite();
      }
  }
  return true;
}

// She has an academy and asks him into it, or he finds it on the board; or it is the other way.
// Whoever is grown up comes as an assistant, by the board alone.
bool Learn(Player& player) {
  // Orders go through the chat, so without one the companion counts as absent, and a single test
  // against 0 covers both.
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
  // Once he is in an academy any order may come, even one that makes no sense just then. Outside,
  // three times in four, the pair below is said, which can really lead him into one.
  if (player.Own().Academy->InAcademy || player.OneIn(4)) {
    player.Say(orders + *player.Any(deeds));
  } else {
    // Founding comes first, because an invitation needs an academy to invite into. Up to the last
    // student level he is invited by name; above it she seeks helpers on the board instead.
    player.Say(orders + "found");
    player.Say(orders + (player.Own().Level <= rules::LastStudentLevel
                             ? "invite " + player.Own().Name
                             : "seek Who helps?"));
  }
  return true;
}

bool PressBoard(Player& player) {
  if (!player.Hud().Guardian) return false;
  hud::GuardianWindow& window = *player.Hud().Guardian;
  // A copy, which the test at the end relies on: after Delete it still holds the old number, so a
  // new listing isn't registered in the same call.
  const hud::GuardianWindow::Board board = window.Shown();
  const auto* listing = player.Any(board.Listings);
  // An empty page leaves nothing to press, so he turns to page 0. Somebody else's listing he asks
  // to join; his own he deletes or changes, with equal chances.
  if (!listing || player.OneIn(3))
    window.TurnTo(0);
  else if (listing->Number != board.Own)
    window.Join(listing->Number);
  else if (player.OneIn(2))
    window.Delete(board.Own);
  else
    window.Modify(board.Own, {net::AcademyTerms::Assistants, "Who helps?"});
  if (board.MayList && board.Own == 0) window.Register({.Title = "Come and learn"});
  return true;
}

// Whoever is old enough has an academy of his own; then others find it.
bool Teach(Player& player) {
  // Below the guardian's level he couldn't found one, so the deed is declined before any gold is
  // asked for.
  if (!player.Hud().Guardian || player.Own().Level < rules::FirstGuardianLevel) return false;
  const std::string& own = player.Own().Name;
  // Gold comes before the founding that needs it. The call ends here, and a later one goes on once
  // he is seen to be in the academy.
  if (!player.Own().Academy->InAcademy) {
    player.Say("!gold 5000000");
    player.Say("!as " + own + " academy found");
    return true;
  }
  if (!rules::IsGuardian(player.Own())) return false;
  const auto board = player.Hud().Guardian->Shown();
  // Own is 0 while he has no listing. With one already there, or on the other half of the rolls,
  // he fills the academy with his companion instead.
  if (board.Own == 0 && player.OneIn(2)) {
    player.Sees.ExpectAsk<net::RegisterAcademy>(
        "His academy is on the board", [](const auto& ask) { return ask.Title == "Who learns?"; });
    player.Hud().Guardian->Register({.Title = "Who learns?"});
  } else if (player.Companion() != 0) {
    const std::string orders = std::string("!as ") + Player::CompanionsName + " academy ";
    // She leaves first, as she may still be in another academy, perhaps one of her own from the
    // other deeds.
    player.Say(orders + "leave");
    player.Say(orders + "joins " + own);
  }
  return true;
}

// Of all that would take him; she has one where there is none.
bool FindTeacher(Player& player) {
  if (!player.Hud().Guardian || player.Own().Academy->InAcademy) return false;
  hud::GuardianWindow& window = *player.Hud().Guardian;
  std::vector<std::uint32_t> fit;
  for (const net::AcademyMatchEntry& listing : window.Shown().Listings)
    if (window.Fits(listing)) fit.push_back(listing.Number);
  // If nothing fits, or the window still waits, he goes on to the steps below rather than asking
  // again.
  if (const std::uint32_t* number = player.Any(fit); number && !window.Waits()) {
    // The number is copied into the check, because the pointer leads into a local vector that is
    // gone when the check runs later.
    player.Sees.ExpectAsk<net::JoinAcademy>(
        "He asks to be taken into an academy",
        [wish = *number](const net::JoinAcademy& ask) { return ask.Number == wish; });
    window.Join(*number);
    return true;
  }
  if (player.Companion() != 0) {
    const std::string orders = std::string("!as ") + Player::CompanionsName + " academy ";
    player.Say(orders + "found");
    player.Say(orders +
               (player.Own().Level <= rules::LastStudentLevel ? "list Come" : "seek Who helps?"));
  }
  // Reached after the companion's orders too, so that the board is turned to again and a later
  // call can find her listing.
  window.TurnTo(0);
  return true;
}

// All that its window says.
bool ReadAcademy(Player& player) {
  if (!player.Hud().Academy || !player.Own().Academy->InAcademy) return false;
  // Opening the window is all for this call; the tabs are tapped by a later one, which finds it
  // open.
  if (!player.Hud().Academy->Open) return player.Hud().OpenWindowByName("Academy");
  // Page 2 is favoured: it comes up on half of the calls outright, and can also be rolled in the
  // other half.
  const auto page = static_cast<std::uint64_t>(player.OneIn(2) ? 2 : player.Dice.Integer(0, 3));
  return player.TapControl(engine::GuiId("tab", page).In(engine::GuiId("pages").In("Academy")));
}

constexpr Deed Rows[] = {{"teach", 10, Teach},
                         {"find a teacher", 8, FindTeacher},
                         {"read of the academy", 10, ReadAcademy},
                         {"lead the academy", 6, Lead},
                         {"learn in an academy", 8, Learn},
                         {"the board of academies", 8, PressBoard}};

}  // namespace

std::span<const Deed> AcademyDeeds() {
  return Rows;
}

}  // namespace dice
