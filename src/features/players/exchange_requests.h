#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "rules/exchanges.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;
class ItemUse;
class PeopleInView;
class PlayerQuestions;

// Who would like to exchange things with whom. Owned by the app; main thread only.
class ExchangeRequests {
 public:
  struct Services {
    GameMessages& Messages;
    options::OptionsStore& Options;
    const net::GuardValueTable& Guard;
    const ItemUse& Use;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit ExchangeRequests(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  static constexpr bool RunsInBackground = false;
  void Tick(double now);

  void AskExchangeRequest(std::uint32_t id);  // the player, or whose pet it is; 0: nobody is there

 private:
  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  rules::ExchangeTime now_{0};
  std::optional<rules::ExchangeTime> askedAt_;  // the last one that was sent
};

}  // namespace features
