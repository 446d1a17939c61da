#pragma once

#include <cstdint>
#include <string_view>

namespace features {

// How a message that the server names by a category and a code is shown.
struct GameMessage {
  std::uint8_t Category = 0;
  std::uint16_t Code = 0;
  std::string_view Key;  // of its text; empty: it is never shown
  bool AsNotice = false;
};
// Null: unknown.
const GameMessage* FindGameMessage(std::uint8_t category, std::uint16_t code);

// The text that a message without a category stands for; empty: unknown.
std::string_view KeyOfServerText(std::uint16_t code);
// Of the chat: nobody by that name, and a level that one needs to be heard.
inline constexpr std::uint16_t NobodyThere = 0x2002, NeedsLevel = 0x200D;

}  // namespace features
