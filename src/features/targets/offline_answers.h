#pragma once

#include <cstdint>
#include <vector>

#include "net/records/selection.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
}

namespace features {

// What is known of whoever is chosen where no server tells it. Owned by the app; main thread only.
class TargetAnswers {
 public:
  // Of every NPC.
  std::vector<net::TalkOption> TalkOptions{net::TalkOption::Quests, net::TalkOption::Shop,
                                           net::TalkOption::Storage};

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Select(net::GameSession& session, std::uint32_t id) const;

  world::Surroundings around_;
};

}  // namespace features
