#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
struct ActionRecord;
}  // namespace net

namespace features {

// Everything that is done to somebody in view, each with who does it: what lands later says only of
// which cast it is. Owned by the app; main thread only.
class ActionWatch {
 public:
  void OnSession(net::GameSession& session);

  engine::Event<const net::ActionRecord&> Seen;

 private:
  struct Cast {
    std::uint32_t Id = 0, Caster = 0, Target = 0;
  };
  std::array<Cast, 64> casts_{};  // the latest ones, in turn
  std::size_t next_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
