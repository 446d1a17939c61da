#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"

namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
class GuardValueTable;
struct BountyChallengeRecord;
}  // namespace net

namespace features {

class GameMessages;
class PeopleInView;
class PlayerQuestions;

// A bet in silk on who is the stronger one. Owned by the app; main thread only.
class Duels {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const net::GuardValueTable& Guard;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit Duels(const Services& services) : services_(services) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

  bool IsBountyOffered() const;  // by the server
  void AskBountyBet(std::uint32_t player);
  // None: it is no bet. `most` 0: there is no limit.
  static std::optional<std::int32_t> CheckBetText(std::string_view text, std::int32_t most);

 private:
  void OnBountyBetTyped(const std::string& name, std::string_view text);
  void AskBountyChallenge(const net::BountyChallengeRecord& challenge);
  std::string BountyCurrencyName(std::int32_t currency) const;

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
