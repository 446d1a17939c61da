#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace net {

// How far the session has come. The start screens, the login and the world entry decide by it.
enum class SessionState : std::uint8_t {
  Disconnected,
  ConnectingGateway,
  VersionCheckSent,
  ShardListAsked,
  ReadyToLogin,
  ImageCodeAsked,
  LoggingIn,
  ConnectingAgent,
  Authenticating,
  CharacterListAsked,
  CharacterSelection,
  JoiningGame,
  LoadingWorld,
  InGame,
  Closed,
};

std::string_view NameOf(SessionState state);

class StateSet {
 public:
  constexpr StateSet(std::initializer_list<SessionState> states) {
    for (auto state : states) bits_ |= 1u << static_cast<int>(state);
  }
  constexpr explicit StateSet(std::uint32_t bits) : bits_(bits) {}
  constexpr bool Has(SessionState state) const { return bits_ >> static_cast<int>(state) & 1; }

 private:
  std::uint32_t bits_ = 0;
};

inline constexpr StateSet AnyState(0x7FFF);
// From the join on: the world is there or is coming.
inline constexpr StateSet InWorld{SessionState::LoadingWorld, SessionState::InGame};
inline constexpr StateSet InGameOnly{SessionState::InGame};
// The login panel shows.
inline constexpr StateSet LoginPanelStates(0x43DF);

}  // namespace net
