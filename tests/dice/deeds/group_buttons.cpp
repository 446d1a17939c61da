/*
 * Presses the buttons of the friends' and the party's window as a finger would, by control ids. A
 * deed chooses a row by its place in the session's list, and chained steps then wait for the
 * window to follow. Each later step looks again at the session and the HUD, since friends, members
 * or questions may have changed in between. In the chained steps false means that it is to be
 * tried again, and true ends the step, also when it is given up.
 */
#include <fmt/format.h>

#include "dice/asking.h"
#include "dice/deeds.h"
#include "features/players/party_kind.h"
#include "hud/windows/academy/academy_window.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/friends/friends_window.h"
#include "hud/windows/party/party_window.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

// Names a control from the inside out: the row, within its list, within the window.
engine::GuiId Row(std::uint64_t row, engine::GuiId list, std::string_view window) {
  return engine::GuiId("row", row).In(list.In(engine::GuiId(window)));
}

// Whoever is named first is chosen first, and then something is done with him.
bool PressFriends(Player& player) {
  // The values are part of the control id "do" below, so they have to match the window's
  // numbering.
  enum Button : std::uint64_t { Whisper = 1, Delete = 2 };
  const auto& friends = player.Own().Friends->Friends;
  if (!player.Hud().Friends || friends.empty() || player.Hud().Questions.IsOpen() ||
      !player.HasFreeHands())
    return false;
  // Opening the window is all that this call does; the pressing is left to a later one.
  if (!player.Hud().Friends->Open) return player.Hud().OpenWindowByName("Community");
  // A copy, because the steps below run later, when the list may have changed.
  const net::FriendEntry one = *player.Any(friends);
  // Rows are named by their place in the list, so the place is found again by the friend's number.
  const auto at = static_cast<std::uint64_t>(
      std::ranges::find(friends, one.Number, &net::FriendEntry::Number) - friends.begin());
  if (!player.TapControl(Row(at, "friends", "Community"))) return false;
  player.With = one.Name;
  // Whispering needs a friend who is online, so one who is offline is deleted, as is an online one
  // in half of the calls.
  const Button button = one.Online && player.OneIn(2) ? Whisper : Delete;
  const auto has = [number = one.Number](Player& then) {
    return then.Own().Friends->Find(number) != nullptr;
  };
  player.Then("He has chosen a friend", [=, from = player.Sees.Now()](Player& then) {
    // Leaves the window a moment to take in the choice before a button is pressed.
    if (then.Sees.Now() - from < 0.2) return false;
    // Gives up quietly when the friend is gone or has come or gone online, the window has closed
    // or a question is in the way. The button was chosen for the earlier state.
    if (!has(then) || !then.Hud().Friends->Open || then.Hud().Questions.IsOpen() ||
        then.Own().Friends->Find(one.Number)->Online != one.Online ||
        !then.TapControl(engine::GuiId("do", button).In("Community")))
      return true;
    if (button == Delete)
      SayYesAndAsk<net::DeleteFriend>(
          then, "He parts from " + one.Name,
          [number = one.Number](const net::DeleteFriend& ask) { return ask.Number == number; },
          has);
    else
      then.Then("He whispers to " + one.Name, [=](Player& last) {
        const hud::ChatWindow& chat = *last.Hud().Chat;
        // The whisper channel must be open to just this friend. The wait also ends if he is
        // deleted or a question comes up meanwhile.
        return !has(last) || last.Hud().Questions.IsOpen() ||
               (chat.Unfolded && chat.Channel == net::ChatKind::Whisper &&
                chat.Partner == one.Name);
      });
    return true;
  });
  return true;
}

// What the members of his next party shall share: he changes one of three terms.
void ChangeTerms(Player& player) {
  player.Then("He is asked for the terms of his parties", [](Player& then) {
    const hud::QuestionBoxes& boxes = then.Hud().Questions;
    if (!boxes.IsOpen()) return false;
    // Another question may be open instead. The one for the terms is known by its ticks and its
    // three choices.
    if (!boxes.Shown().Ticks || boxes.Shown().Choices.size() != 3) return true;
    const int term = then.Dice.Integer(0, 3);
    // Kept from before the tap, so that the later step can see the tick flip, in whichever
    // direction.
    const bool before = boxes.Shown().Choices[static_cast<std::size_t>(term)].Ticked;
    then.Then("He can tick a term", [=, at = then.Sees.Now()](Player& next) {
      if (!next.TapControl({"choice", static_cast<std::uint64_t>(term)}))
        return next.Sees.Now() - at > 1;
      next.Then("He has ticked a term, and it holds", [=](Player& last) {
        hud::QuestionBoxes& box = last.Hud().Questions;
        if (!box.IsOpen() || !box.Shown().Ticks) return true;
        // Waits until the tick differs from before. Confirming earlier would take over the old
        // terms.
        if (box.Shown().Choices[static_cast<std::size_t>(term)].Ticked == before) return false;
        int kind = 0;
        // Puts the ticks into one number, a bit for each choice: the first and third ticked give 1
        // + 4 = 5. This has to happen before Confirm, after which the box may no longer show them.
        for (int bit = 0; bit < 3; ++bit)
          kind |= box.Shown().Choices[static_cast<std::size_t>(bit)].Ticked << bit;
        box.Confirm();
        last.Then("His next party has the terms that he has ticked", [kind](Player& end) {
          return end.Get<features::PartyKind>().OfNewParty() == kind;
        });
        return true;
      });
      return true;
    });
    return true;
  });
}

bool PressParty(Player& player) {
  if (!player.Hud().Party || player.Hud().Questions.IsOpen() || !player.HasFreeHands())
    return false;
  const hud::PartyWindow& window = *player.Hud().Party;
  if (!window.Open) return player.Hud().OpenWindowByName("Party");
  const net::PartyInfo& party = *player.Own().Party;
  // Without a party there are no members to draw from, so he goes to the settings, as he does in a
  // third of the other calls.
  if (!party.InParty || player.OneIn(3)) {
    if (!player.TapControl("Party", "settings")) return false;
    player.With = "settings";
    ChangeTerms(player);
    return true;
  }
  const net::PartyMember mate = *player.Any(party.Members);
  const auto row = static_cast<std::uint64_t>(
      std::ranges::find(party.Members, mate.MemberId, &net::PartyMember::MemberId) -
      party.Members.begin());
  if (!player.TapControl(engine::GuiId("mate", row).In("Party"))) return false;
  player.With = mate.Name;
  // Just the leader can expel, and not himself. Drawn once here, so the later step doesn't decide
  // anew each time it is tried.
  const bool expels =
      party.LeaderId == party.OwnMemberId && mate.MemberId != party.OwnMemberId && player.OneIn(3);
  const auto isWithHim = [id = mate.MemberId](Player& then) {
    const auto& members = then.Own().Party->Members;
    return std::ranges::count(members, id, &net::PartyMember::MemberId) > 0;
  };
  player.Then(
      "He faces " + mate.Name + " of his party", [=, from = player.Sees.Now()](Player& then) {
        // The member may have left since he was tapped, which ends the step without a failure.
        if (!isWithHim(then) || then.Hud().Questions.IsOpen()) return true;
        if (then.Sees.Now() - from < 0.2) return false;
        const net::PartyInfo& now = *then.Own().Party;
        // The leadership is checked again, as it may have passed to another during the wait.
        if (!expels || now.LeaderId != now.OwnMemberId || !then.TapControl("Party", "expel"))
          return true;
        then.Sees.ExpectAsk<net::ExpelFromParty>(
            "He expels " + mate.Name,
            [id = mate.MemberId](const net::ExpelFromParty& ask) { return ask.MemberId == id; });
        return true;
      });
  return true;
}

constexpr Deed Rows[] = {{"press the friends' buttons", 10, PressFriends},
                         {"press the party's buttons", 16, PressParty}};

}  // namespace

// A view of the static table above, valid for as long as the program runs.
std::span<const Deed> GroupButtonDeeds() {
  return Rows;
}

}  // namespace dice
