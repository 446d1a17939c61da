#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "net/records/messages.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;

// Unique monsters that come and fall, as the server announces them to all. Whoever else wants to
// know of them hears it here. Owned by the app; main thread only.
class UniqueNews {
 public:
  UniqueNews(const gamedata::GameDataContext& data, GameMessages& messages,
             options::OptionsStore& options)
      : data_(data), messages_(messages), options_(options) {}

  void OnSession(net::GameSession& session);

  engine::Event<net::UniqueMonsterNotice, std::string> Told;  // and in which words
  std::string TextOf(const net::UniqueMonsterNotice& notice) const;

 private:
  void OnUniqueMonsterNotice(const net::UniqueMonsterNotice& notice);

  const gamedata::GameDataContext& data_;
  GameMessages& messages_;
  options::OptionsStore& options_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
