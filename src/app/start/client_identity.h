#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "gamedata/file_layouts.h"
#include "gamedata/format_keys.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace app {

// The language of the game's texts: the one given at the launch, else that of the options.
gamedata::TextLanguage ChosenLanguage(std::string_view launched, int option);

// Which version the session tells the gateway: the one given at the launch, else that of the game's
// files, else the one this client was made for. Follows each new load of the files.
class ClientVersion {
 public:
  static constexpr bool RunsInBackground = false;

  ClientVersion(const gamedata::GameDataContext& data, gamedata::FormatKeys keys)
      : data_(data), keys_(std::move(keys)) {}
  std::string Launched;

  std::uint32_t ReadClientVersion() const;
  void OnSession(net::GameSession& session);
  void Tick();

 private:
  const gamedata::GameDataContext& data_;
  gamedata::FormatKeys keys_;
  net::GameSession* session_ = nullptr;
  std::uint32_t generation_ = 0;
};

}  // namespace app
