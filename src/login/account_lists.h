#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/event.h"
#include "net/records/characters.h"
#include "net/records/login.h"
#include "net/session/captcha_image.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
}

namespace login {

// What the servers have listed in this login: shards, the picture of an image code, characters.
// Owned by the app; main thread only.
class AccountLists {
 public:
  explicit AccountLists(const engine::Clocks& time) : time_(time) {}

  std::vector<net::ShardEntry> Shards;
  std::uint32_t ShardRevision = 0;  // rises with each list
  std::vector<net::CharacterEntry> Characters;
  std::uint32_t CharacterRevision = 0;
  std::shared_ptr<const net::CaptchaImage> ImageCode;

  void OnSession(net::GameSession& session);
  // Until the character is gone, counted on since the list came; 0 once that is past.
  std::uint32_t MinutesLeft(const net::CharacterEntry& character) const;

 private:
  const engine::Clocks& time_;
  double listedAt_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace login
