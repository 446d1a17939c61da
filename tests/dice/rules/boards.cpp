/*
 * Holds the windows of parties and academies to what the server has told and what the player has
 * asked for. Each rule only registers listeners; what they must remember lies in shared pointers,
 * because they outlive the call. A listener mostly states an expectation with a condition that may
 * come true later. Such a condition is also met once newer news has overtaken it, so that a quick
 * second message doesn't make the first one fail.
 */
#include <algorithm>
#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "hud/game_hud.h"
#include "hud/windows/academy/guardian_window.h"
#include "hud/windows/party_match/party_match_window.h"
#include "net/records/academy.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace dice {
namespace {

// May be null, so the conditions ask for it anew each time and check it, instead of keeping a
// pointer.
const hud::GameHud* HudOf(Witness& see) {
  return see.Client.Get<app::WorldHud>().Hud();
}

template <class Listings>
bool Lists(const Listings& listings, std::uint32_t number) {
  return std::ranges::any_of(listings, [number](const auto& one) { return one.Number == number; });
}

// His own listing stands there as long as the server has it, and no ended one.
void KnowsItsListings(Witness& see) {
  // Without a window this is an empty board: it can't satisfy the expectation of a new listing,
  // but it does satisfy that of an ended one.
  const auto shown = [&see] {
    const hud::GameHud* hud = HudOf(see);
    return hud && hud->PartyMatch ? hud->PartyMatch->Shown() : hud::PartyMatchWindow::Board();
  };
  // The number of his own listing, 0 for none. The listeners and their open conditions share it.
  const auto own = std::make_shared<std::uint32_t>(0);
  const auto listed = [=, &see](const net::MatchRegistered& told) {
    if (!told.Result.Done()) return;
    *own = told.Number;
    // Drops out as soon as his number is another: if 9 follows 7, the condition for 7 is met at
    // once.
    see.Expect(fmt::format("His party is listed as \"{}\"", told.Terms.Title),
               [=, title = told.Terms.Title, number = told.Number] {
                 const auto board = shown();
                 return *own != number ||
                        (board.Own && board.Own->Number == number && board.Own->Title == title);
               });
  };
  see.Hears<net::MatchRegistered>(listed);
  see.Hears<net::MatchModified>(listed);
  see.Hears<net::MatchDeleted>([=, &see](const net::MatchDeleted& told) {
    if (!told.Result.Done()) return;
    // The zero also settles an expectation still open for this number, which would otherwise wait
    // for a listing that is gone. The end of somebody else's listing leaves his own number alone.
    if (*own == told.Number) *own = 0;
    see.Expect("A listing has ended, and is off the board", [=, number = told.Number] {
      const auto board = shown();
      return (!board.Own || board.Own->Number != number) && !Lists(board.Listings, number);
    });
  });
}

// While he waits for somebody's word he reads for whom; once that has come he waits no more.
void WaitsForAnAnswer(Witness& see) {
  const auto parties = [&see] {
    const hud::GameHud* hud = HudOf(see);
    return hud && hud->PartyMatch && hud->PartyMatch->Waits().has_value();
  };
  const auto academies = [&see] {
    const hud::GameHud* hud = HudOf(see);
    return hud && hud->Guardian && hud->Guardian->Waits().has_value();
  };
  // First for parties, second for academies: the time of the last request, or the negative time of
  // the last answer. A request at 20 puts 20 here and its answer at 21 puts -21; the condition
  // that remembered 20 sees another value and is met.
  const auto asks = std::make_shared<std::pair<double, double>>(-1, -1);
  see.Asks<net::JoinMatch>([=, &see](const net::JoinMatch&) {
    asks->first = see.Now();
    see.Expect("He waits for the leader of a party",
               [=, at = asks->first] { return parties() || asks->first != at; });
  });
  see.Hears<net::MatchJoinAnswer>([=, &see](const net::MatchJoinAnswer&) {
    // The request made in this same moment keeps its mark, and he rightly goes on waiting.
    if (asks->first == see.Now()) return;  // he has asked the next one at once
    const double at = asks->first = -see.Now();
    see.Expect("A leader has answered, and he waits no more",
               [=] { return !parties() || asks->first != at; });
  });
  see.Asks<net::JoinAcademy>([=, &see](const net::JoinAcademy&) {
    asks->second = see.Now();
    see.Expect("He waits for a guardian",
               [=, at = asks->second] { return academies() || asks->second != at; });
  });
  // Only marks the request as over, which releases the expectation that he waits; nothing is asked
  // of the window here.
  see.Hears<net::AcademyFailed>(
      [=, &see](const net::AcademyFailed&) { asks->second = -see.Now(); });
  see.Hears<net::AcademyMatchResult>([=, &see](const net::AcademyMatchResult& told) {
    // Any other result leaves the mark alone, so the request still counts as open.
    if (!told.EndsWaiting) return;
    const double at = asks->second = -see.Now();
    see.Expect("A guardian has answered, and he waits no more",
               [=] { return !academies() || asks->second != at; });
  });
}

// Both boards show the page that has come.
void ShowsThePage(Witness& see) {
  // Pages count from 0: of three, only page 2 passes, since 2 + 1 reaches 3. Before that the board
  // may still be waiting.
  see.Hears<net::MatchPageReceived>([&see](const net::MatchPageReceived& page) {
    // Who looks for something is sent all pages, one after another.
    if (page.Result.Done() && page.Page + 1 >= page.Pages)
      see.Expect("The board of parties has come", [&see] {
        const hud::GameHud* hud = HudOf(see);
        return !hud || !hud->PartyMatch || !hud->PartyMatch->Shown().Waiting;
      });
  });
  see.Hears<net::AcademyPageReceived>([&see](const net::AcademyPageReceived& page) {
    see.Expect("The board of academies shows who is on it",
               [&see, listings = page.Listings, number = page.Page] {
                 const hud::GameHud* hud = HudOf(see);
                 if (!hud || !hud->Guardian) return true;
                 const auto board = hud->Guardian->Shown();
                 // A board that waits again or has turned to another page is no longer judged by
                 // this one. Otherwise each number sent must be there; further entries don't
                 // matter.
                 return board.Waiting || board.Page != number ||
                        std::ranges::all_of(listings, [&board](const auto& one) {
                          return Lists(board.Listings, one.Number);
                        });
               });
  });
}

constexpr Rule Rows[] = {KnowsItsListings, WaitsForAnAnswer, ShowsThePage};

}  // namespace

std::span<const Rule> BoardRules() {
  return Rows;
}

}  // namespace dice
