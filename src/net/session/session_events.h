#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/session/session_state.h"

// What the session itself announces, besides the messages of the servers.
namespace net {

struct SessionLogLine {
  std::string Text;
};

struct SessionStateChanged {
  SessionState State;
};

// For the error line of the start screens: plain, or "@key|English" with a key of the game's texts.
struct SessionError {
  std::string Text;
  std::vector<std::string> Values;  // for "{0}" and so on
};

// A connection ended by itself. What the player or the app closes is not lost.
struct SessionLost {
  SessionState State;  // before it
  std::string Reason;
};

// A new login begins on the same session: whatever was kept of the last one goes.
struct SessionRestarted {
  int Login;
};

struct RequestSent {
  std::uint16_t Opcode;  // written to the agent's socket
};

}  // namespace net
