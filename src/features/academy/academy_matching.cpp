/*
 * Runs the board on which academies look for members. Pages of listings come from the session into
 * `pages_`, the window reads them through callbacks, and its buttons send requests back. Only one
 * request to join is open at a time: `asked_` holds it until a result, a failed request, the
 * deadline in `Tick` or a `Forget` clears it. The callbacks use the session directly, so
 * `OnSession` has to come before the window asks for its content.
 */
#include "features/academy/academy_matching.h"

#include <algorithm>
#include <fmt/format.h>

#include "features/academy/own_academy.h"
#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/players/player_questions.h"
#include "hud/hud_kit.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "net/session/session_events.h"
#include "rules/academies.h"

namespace features {
namespace {

constexpr double Patience = 30, Grace = 5;  // seconds: a guardian's, and until nothing comes

}  // namespace

// The page request reads `session_` when it is called, so it goes to the current session without
// being set again.
AcademyMatching::AcademyMatching(const Services& services)
    : services_(services),
      pages_([this](std::uint8_t page) { session_->Send(net::AcademyPage{page}); }),
      window_(services.Kit) {
  FillWindow();
}

void AcademyMatching::FillWindow() {
  window_.Shown = [this] { return Shown(); };
  // The same rule that `Join` applies, so a listing marked as fitting is not refused there unless
  // the character has changed meanwhile.
  window_.Fits = [this](const Listing& listing) {
    return rules::WhyNoAcademyMatch(session_->OwnCharacter(), listing) == 0;
  };
  window_.Waits = [this]() -> std::optional<hud::BoardWait> {
    if (!asked_) return std::nullopt;
    // The grace time is left out of the countdown. Asked at 100, `Until` is 135: the window gets
    // 135 - 5 - 100 = 30 seconds at first, 0 at 130, and negative values from then until the
    // waiting ends.
    return hud::BoardWait{asked_->Guardian, Patience, asked_->Until - Grace - now_};
  };
  window_.TurnTo = [this](int page) { Turn(page); };
  window_.Join = [this](std::uint32_t number) { Join(number); };
  window_.Delete = [this](std::uint32_t number) {
    session_->Send(net::DeleteAcademyListing{{number}});
  };
  window_.Whisper = [this](const std::string& guardian) { services_.Talks.WhisperTo(guardian); };
  window_.Register = [this](const net::AcademyTerms& terms) {
    if (IsAllowed(terms)) session_->Send(net::RegisterAcademy{terms});
  };
  window_.Modify = [this](std::uint32_t number, const net::AcademyTerms& terms) {
    if (IsAllowed(terms)) session_->Send(net::ModifyAcademy{number, terms});
  };
  services_.Kit.Show(window_);
}

void AcademyMatching::OnSession(net::GameSession& session) {
  session_ = &session;
  // Listings and an open request belong to the former session and mean nothing to this one.
  Forget();
  heard_.clear();
  heard_.push_back(
      session.On<net::AcademyPageReceived>([this](const net::AcademyPageReceived& page) {
        pages_.Hear(page.Page, page.Pages, page.Listings);
        window_.Changed();
      }));
  heard_.push_back(
      session.On<net::AcademyListingDeleted>([this](const net::AcademyListingDeleted& deleted) {
        // A refused deletion leaves the listing on the page and only tells the reason.
        if (!deleted.Result.Done()) return services_.Academy.Refuse(deleted.Result.Code);
        pages_.Remove(deleted.Number);
        window_.Changed();
      }));
  heard_.push_back(session.On<net::AcademyMatchResult>(
      [this](const net::AcademyMatchResult& result) { Hear(result); }));
  heard_.push_back(session.On<net::AcademyJoinAsked>(
      [this](const net::AcademyJoinAsked& request) { Hear(request); }));
  // Why he may not ask there: `OwnAcademy` says it.
  heard_.push_back(session.On<net::AcademyFailed>([this](const net::AcademyFailed& failed) {
    // The failure names the request it answers. Only one of joining ends the waiting; any other
    // leaves the open question running.
    if (failed.Request == net::OpcodeTable::Game().RowOf<net::JoinAcademy>().Opcode) asked_.reset();
    window_.Changed();
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (!changed.Has(net::OwnPart::Academy)) return;
    // The listings may no longer fit the changed academy. A closed window turns no page, but is
    // still told of the change.
    if (window_.Open) Turn(pages_.Page);
    window_.Changed();
  }));
  // Nobody is left who could answer.
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { Forget(); }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Forget(); }));
}

void AcademyMatching::Forget() {
  pages_.Forget();
  asked_.reset();
  window_.Changed();
}

void AcademyMatching::Turn(int page) {
  pages_.Turn(page);
  window_.Changed();
}

std::uint32_t AcademyMatching::OwnListing() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (!rules::IsGuardian(own)) return 0;
  const auto found = std::ranges::find(pages_.Listings, own.Name, &Listing::Guardian);
  return found == pages_.Listings.end() ? 0 : found->Number;
}

hud::GuardianWindow::Board AcademyMatching::Shown() const {
  return {.Listings = pages_.Listings,
          .Page = pages_.Page,
          .Pages = pages_.Pages,
          .Waiting = pages_.Waiting,
          .Own = OwnListing(),
          .MayList = rules::IsGuardian(session_->OwnCharacter())};
}

// A refused title replaces whatever code the terms gave, so the player sees one reason at most,
// even if both are wrong.
bool AcademyMatching::IsAllowed(const net::AcademyTerms& terms) {
  std::uint16_t code = rules::WhyNoAcademyListing(terms);
  if (services_.Talks.IsRefused(terms.Title)) code = net::BadAcademyListing;
  if (code != 0) services_.Academy.Refuse(code);
  return code == 0;
}

void AcademyMatching::Join(std::uint32_t number) {
  const Listing* listing = pages_.Find(number);
  // A number that is not on the current page, or a second request while one is open, is dropped
  // without a word.
  if (!listing || asked_) return;
  if (const std::uint16_t code = rules::WhyNoAcademyMatch(session_->OwnCharacter(), *listing))
    return services_.Academy.Refuse(code);
  // The waiting starts only if the request was sent; otherwise the player would be blocked for 35
  // seconds with nobody to answer. The name is kept as a copy because the page that holds the
  // listing can be replaced meanwhile.
  if (session_->Send(net::JoinAcademy{{number}}))
    asked_ = Waiting{listing->Guardian, now_ + Patience + Grace};
}

// The time is kept for `Join` and the countdown, which have no clock of their own. A passed
// deadline is reported as a result like one from the session, and since it ends the waiting, it
// comes once and not with each tick.
void AcademyMatching::Tick(double now) {
  now_ = now;
  if (asked_ && now >= asked_->Until)
    Hear(net::AcademyMatchResult{std::string(net::AcademyMatchResult::NoReply), true});
}

// The waiting ends before the key is looked at, so a result without a text can still end it
// silently. The key then chooses the place: those with the board's prefix go to the party's log
// and reload an open page, a declined or unanswered request becomes a notice, the rest go to the
// system log.
void AcademyMatching::Hear(const net::AcademyMatchResult& result) {
  if (result.EndsWaiting) asked_.reset();
  window_.Changed();
  if (result.Key.empty()) return;
  const std::string text = services_.Messages.TextOf(result.Key);
  if (result.Key.starts_with(net::AcademyMatchResult::Board)) {
    services_.Messages.AddSystemLogLine(text, hud::SystemLogPanel::Party);
    if (window_.Open) Turn(pages_.Page);
  } else if (result.Key == net::AcademyMatchResult::Declined ||
             result.Key == net::AcademyMatchResult::NoReply) {
    services_.Messages.AddNoticeLine(text);
  } else {
    services_.Messages.AddSystemLogLine(text);
  }
}

// The request is captured by value because the answer comes after the event is gone, and both its
// ids go back with it. The question gets the same 30 seconds that the asker's countdown shows; his
// 5 seconds of grace leave a late answer time to arrive.
void AcademyMatching::Hear(const net::AcademyJoinRequest& request) {
  services_.Questions.Ask(
      net::AskedOnAcademyBoard,
      {{services_.Messages.TextOf("TVM_ACADEMY_REQUEST", {request.Name}),
        fmt::format("{} {}", services_.Kit.Skin().Word("Level"), request.Level)},
       [this, request](bool accepts) {
         session_->Send(net::AnswerAcademyJoin{request.RequestId, request.SecondId, accepts});
       },
       Patience,
       services_.Messages.TextOf("UIIT_STT_TC_MACHING_TITLE")});
}

}  // namespace features
