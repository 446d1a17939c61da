#include "net/session/session_state.h"

#include <array>

namespace net {

std::string_view NameOf(SessionState state) {
  static constexpr std::array<std::string_view, 15> names = {"Disconnected",
                                                             "ConnectingGateway",
                                                             "VersionCheckSent",
                                                             "ShardListAsked",
                                                             "ReadyToLogin",
                                                             "ImageCodeAsked",
                                                             "LoggingIn",
                                                             "ConnectingAgent",
                                                             "Authenticating",
                                                             "CharacterListAsked",
                                                             "CharacterSelection",
                                                             "JoiningGame",
                                                             "LoadingWorld",
                                                             "InGame",
                                                             "Closed"};
  return names[static_cast<std::size_t>(state)];
}

}  // namespace net
