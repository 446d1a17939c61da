/*
 * Keeps the latest lists from the servers by listening to the session's events. OnSession() has to
 * be called for each new session; others then read the public fields and watch the revisions to
 * see that a list is new.
 */
#include "login/account_lists.h"

#include "engine/core/clock.h"
#include "net/session/game_session.h"

namespace login {

void AccountLists::OnSession(net::GameSession& session) {
  // Lets go of what was subscribed for the session before.
  heard_.clear();
  heard_.push_back(session.On<net::SessionRestarted>([this](const net::SessionRestarted&) {
    Shards.clear();
    Characters.clear();
    ImageCode.reset();
  }));
  heard_.push_back(session.On<net::ShardListReceived>([this](const net::ShardListReceived& list) {
    Shards = list.Shards;
    ++ShardRevision;
  }));
  heard_.push_back(session.On<net::CaptchaImage>([this](const net::CaptchaImage& image) {
    ImageCode = std::make_shared<const net::CaptchaImage>(image);
  }));
  heard_.push_back(session.On<net::CharacterAnswer>([this](const net::CharacterAnswer& answer) {
    // Answers to other requests, and lists that failed, leave the last good list standing.
    if (answer.Action != net::CharacterAction::List || !answer.Result.Done()) return;
    Characters = answer.Characters;
    ++CharacterRevision;
    listedAt_ = time_.RealTime();
  }));
}

std::uint32_t AccountLists::MinutesLeft(const net::CharacterEntry& character) const {
  const double passed = (time_.RealTime() - listedAt_) / 60;
  const double left = character.MinutesToDeletion - passed;
  // Rounds up, so a started minute counts: 2.5 left gives 3, exactly 2 gives 2.
  return left > 0 ? static_cast<std::uint32_t>(left + 0.999) : 0;
}

}  // namespace login
