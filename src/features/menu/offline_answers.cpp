/*
 * Answers logout wishes within the session itself: a wish raises a countdown and later its end,
 * unless a cancel or a newer wish comes in between.
 */
#include "features/menu/offline_answers.h"

#include "net/records/characters.h"
#include "net/session/game_session.h"

namespace features {

void LogoutAnswers::OnSession(net::GameSession& session) {
  session.Answer<net::Logout>([this, &session](const net::Logout& wish) {
    // Back to the login there is nothing to wait for.
    constexpr std::uint8_t Leaving = 4;
    const std::uint8_t seconds = wish.Mode == net::LogoutMode::Leave ? Leaving : 0;
    session.Raise(net::LogoutCountdown{{}, seconds, wish.Mode});
    // Each wish keeps its number: if 1 is pending and a cancel makes asked_ 2, the timer finds
    // them unequal and raises nothing.
    session.After(std::chrono::seconds(seconds), [this, &session, wish, asked = ++asked_] {
      if (asked == asked_) session.Raise(net::LogoutDone{wish.Mode});
    });
  });
  session.Answer<net::CancelLogout>([this, &session](const net::CancelLogout&) {
    ++asked_;
    session.Raise(net::LogoutCancelled{});
  });
}

}  // namespace features
