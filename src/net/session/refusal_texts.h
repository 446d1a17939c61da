#pragma once

#include <cstdint>
#include <string>

#include "net/session/session_events.h"

// Why a server said no, by its code.
namespace net {

struct LoginAnswer;

SessionError LoginRefusal(const LoginAnswer& answer);
SessionError EntryRefusal(std::uint8_t code);
SessionError CharacterRefusal(std::uint16_t code);

}  // namespace net
