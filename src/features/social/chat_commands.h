#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace features {

// A line that begins with "/", understood.
struct ChatCommand {
  enum class Kind {
    None,  // no command, or one that this client doesn't have
    Whisper,
    Reply,
    InviteToParty,
    LeaveParty,
    AskFriend,
    Block,
    Unblock,
    BlockWhispers,
    AllowWhispers,
    Exchange,
    OpenStall,
  };
  Kind Is = Kind::None;
  std::string Name, Rest;  // whom it is about, and what follows
};

// Commands are called in the words of the game's texts, or in English.
ChatCommand ParseChatCommand(std::string_view line,
                             const std::function<std::string_view(std::string_view key)>& textOf);

}  // namespace features
