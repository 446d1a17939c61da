/*
 * Adds up, frame by frame, how long the session has stood in a state that only a server's answer
 * ends.
 */
#include "net/session/answer_watch.h"

#include <algorithm>
#include <utility>

namespace net {
namespace {

using enum SessionState;

constexpr StateSet ForAnAnswer{
    ConnectingGateway, VersionCheckSent,   ShardListAsked, LoggingIn,    ConnectingAgent,
    Authenticating,    CharacterListAsked, JoiningGame,    LoadingWorld, InGame};
constexpr std::chrono::seconds LongestFrame{1};

}  // namespace

void AnswerWatch::Look(SessionState state, bool busy, Time now) {
  // A frame counts for at most one second: after a pause of 40 s, waited_ grows by 1 s.
  const Length passed = std::min<Length>(now - std::exchange(last_, now), LongestFrame);
  if (std::exchange(state_, state) != state || busy || !ForAnAnswer.Has(state))
    waited_ = Length(0);
  else
    waited_ += passed;
}

}  // namespace net
