#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace features {

// A line that begins with "/", understood.
struct ChatCommand {
  enum class Kind {
    None,  // no command
    Whisper,
    Reply,
    BlockWhispers,
    AllowWhispers,
    Block,
    Unblock,

    // About another player.
    FindUser,
    Exchange,
    ProposePvp,
    InviteToParty,
    ExpelFromParty,
    AskFriend,
    InviteToGuild,

    LeaveParty,
    OpenStall,

    // Scrolls of the bag.
    Return,
    ReverseReturn,
    Resurrection,

    // To the own pets.
    PetAttack,
    PetReturn,
    PetRide,
    PetDismount,
    PetLeave,
    PetFollow,
    PetAggressive,
    PetDefensive,
    PetCharm,

    GameMaster,  // "/cs" and whatever follows
  };
  Kind Is = Kind::None;
  std::string Name, Rest;  // whom it is about, and what follows
};

// Commands are called in the words of the game's texts, or in English. Their case counts.
ChatCommand ParseChatCommand(std::string_view line,
                             const std::function<std::string_view(std::string_view key)>& textOf);

}  // namespace features
