/*
 * Holds two rules about the end of a session: when a broken line is to be mended, and that nothing
 * goes on by itself after a logout. Both remember in shared state what the session has announced
 * and judge by it later. The first judges at the moment the line is lost, the second whenever the
 * character is sent to move or fight.
 */
#include <fmt/format.h>
#include <optional>
#include <string_view>
#include <utility>

#include "dice/rules.h"
#include "login/connection/reconnection.h"
#include "net/records/actions.h"
#include "net/records/characters.h"
#include "net/records/movement.h"
#include "net/records/stalls.h"
#include "net/session/session_events.h"

namespace dice {
namespace {

// Whoever plays and hasn't asked to leave is brought back when his line breaks.
void ComesBack(Witness& see) {
  const auto leaves = std::make_shared<bool>(false);
  see.Hears<net::SessionRestarted>([leaves](const auto&) { *leaves = false; });
  see.Hears<net::LogoutCountdown>(
      [leaves](const net::LogoutCountdown& answer) { *leaves = answer.Result.Done(); });
  see.Hears<net::LogoutCancelled>([leaves](const auto&) { *leaves = false; });
  // An answer that starts no offline stall leaves the flag as it is, so it can't undo a logout
  // that has already been granted.
  see.Hears<net::OfflineStallAnswer>([leaves](const net::OfflineStallAnswer& answer) {
    *leaves |= answer.Result == net::OfflineStallAnswer::Outcome::Started;
  });
  see.Hears<net::SessionLost>([&see, leaves](const net::SessionLost& lost) {
    const bool back = see.Client.Get<login::Reconnection>().IsReconnecting();
    // Being brought back must be the opposite of having asked to leave, so equal values are the
    // failure: asked and brought back, or not asked and left alone. A line lost outside the world
    // isn't judged.
    if (net::InWorld.Has(lost.State) && back == *leaves)
      see.Fail(fmt::format("His line has broken, he {} to leave, and {} brings him back",
                           *leaves ? "has asked" : "hasn't asked", back ? "something" : "nothing"));
  });
}

// Whoever has logged out has ended all that went on by itself: he stands until he does something.
void BeginsAnew(Witness& see) {
  constexpr double Looks = 12;  // seconds
  struct Farewell {
    std::optional<double> At;
    bool Back = false;
  };
  const auto farewell = std::make_shared<Farewell>();
  see.Hears<net::LogoutDone>([&see, farewell](const auto&) { *farewell = {.At = see.Now()}; });
  see.EachFrame([&see, farewell] {
    // The exchange makes this happen once for each logout, since a new farewell starts with Back
    // unset.
    if (farewell->At && !std::exchange(farewell->Back, true)) see.LookOn(Looks);
  });
  const auto judge = [&see, farewell](std::string_view what) {
    // Idle for longer than the logout is past means that his last input came before it. With a
    // logout at 100 and a walk at 108, 20 idle seconds fail, while 5 mean that he did something at
    // 103.
    if (farewell->At && see.HandsIdle() > see.Now() - *farewell->At)
      see.Fail(fmt::format("He has logged in again and done nothing yet, and {} by himself", what));
  };
  see.Asks<net::Walk>([judge](const auto&) { judge("walks"); });
  see.Asks<net::RideWalk>([judge](const auto&) { judge("rides"); });
  see.Asks<net::Attack>([judge](const auto&) { judge("strikes"); });
  see.Asks<net::CastSkill>([judge](const auto&) { judge("casts"); });
  see.Asks<net::CastSkillAt>([judge](const auto&) { judge("casts"); });
}

constexpr Rule Rows[] = {ComesBack, BeginsAnew};

}  // namespace

std::span<const Rule> SessionRules() {
  return Rows;
}

}  // namespace dice
