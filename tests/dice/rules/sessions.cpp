#include <fmt/format.h>

#include "dice/rules.h"
#include "login/connection/reconnection.h"
#include "net/records/characters.h"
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
  see.Hears<net::OfflineStallAnswer>([leaves](const net::OfflineStallAnswer& answer) {
    *leaves |= answer.Result == net::OfflineStallAnswer::Outcome::Started;
  });
  see.Hears<net::SessionLost>([&see, leaves](const net::SessionLost& lost) {
    const bool back = see.Client.Get<login::Reconnection>().IsReconnecting();
    if (net::InWorld.Has(lost.State) && back == *leaves)
      see.Fail(fmt::format("His line has broken, he {} to leave, and {} brings him back",
                           *leaves ? "has asked" : "hasn't asked", back ? "something" : "nothing"));
  });
}

constexpr Rule Rows[] = {ComesBack};

}  // namespace

std::span<const Rule> SessionRules() {
  return Rows;
}

}  // namespace dice
