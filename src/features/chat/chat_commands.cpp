/*
 * Turns a typed line into a command by trying a table of words from top to bottom; the first that
 * fits wins. Each row can be called by its English word or by a text of the game, which the
 * caller's `textOf` looks up. What follows the word is split into a name and the rest, or kept
 * whole where no name is expected. The kind alone doesn't promise a name: it stays empty if
 * nothing follows the word.
 */
#include "features/chat/chat_commands.h"

#include <algorithm>

#include "engine/platform/texts.h"

namespace features {
namespace {

using Kind = ChatCommand::Kind;

struct Word {
  Kind Is;
  std::string_view Key, English;
};
// Several rows may share a kind, which gives it more spellings. The order counts where words
// collide: the game's text of an upper row is tried before the English word of a lower one.
constexpr Word Words[] = {
    {Kind::FindUser, "UIIT_STT_CHAT_COMMAND_FINDUSER", "/Acquire"},
    {Kind::Exchange, "UIIT_STT_CHAT_COMMAND_TRADE", "/Exchange"},
    {Kind::Exchange, "UIIT_STT_CHAT_COMMAND_TRADE2", "/trade"},
    {Kind::ProposePvp, "UIIT_STT_CHAT_COMMAND_PVP_PROPOSAL", "/Fight"},
    {Kind::InviteToParty, "UIIT_STT_CHAT_COMMAND_PARTY_INVITE", "/InviteToParty"},
    {Kind::ExpelFromParty, "UIIT_STT_CHAT_COMMAND_PARTY_EXPEL", "/BanishFromParty"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_SECRET_TALK", "/Whisper"},
    {Kind::OpenStall, "UIIT_STT_CHAT_COMMAND_STREETSTORE", "/Stall"},
    {Kind::LeaveParty, "UIIT_STT_CHAT_COMMAND_PARTY_EXIT", "/LeaveTheParty"},
    {Kind::Return, "UIIT_STT_PREMIUM_COMMAND_RETURN_HIGH_SPEED", "/Return"},
    {Kind::ReverseReturn, "UIIT_STT_PREMIUM_COMMAND_REVERSE_RETURN", "/Reverse Return"},
    {Kind::Resurrection, "UIIT_STT_PREMIUM_COMMAND_RESURRECTION_100%", "/Resurrection"},
    {Kind::PetAttack, "UIIT_KEY_COS_ATTACK", "/attack"},
    {Kind::PetReturn, "UIIT_KEY_COS_RETURN", "/unsummon"},
    {Kind::PetRide, "UIIT_KEY_COS_RIDING", "/board"},
    {Kind::PetDismount, "UIIT_KEY_COS_DISMOUNT", "/dismount"},
    {Kind::PetLeave, "UIIT_KEY_COS_LEAVEOUT", "/vanish"},
    {Kind::PetFollow, "UIIT_KEY_COS_FOLLOW", "/follow"},
    {Kind::PetAggressive, "UIIT_KEY_COS_AGGRESSIVE", "/offensive"},
    {Kind::PetDefensive, "UIIT_KEY_COS_DEFENSIVE", "/defensive"},
    {Kind::PetCharm, "UIIT_KEY_COS_CHARM", "/charm"},
    {Kind::AskFriend, "UIIT_STT_CHAT_COMMAND_FRIEND_INVITE1", "/invite"},
    {Kind::AskFriend, "UIIT_STT_CHAT_COMMAND_FRIEND_INVITE2", "/friend"},
    {Kind::InviteToGuild, "UIIT_STT_CHAT_COMMAND_GUILD_INVITE1", "/join"},
    {Kind::InviteToGuild, "UIIT_STT_CHAT_COMMAND_GUILD_INVITE2", "/guild"},
    {Kind::Block, "UIIT_STT_CHAT_COMMAND_BLOCK", "/ban"},
    {Kind::Unblock, "UIIT_STT_CHAT_COMMAND_ADMISSION", "/unban"},
    {Kind::BlockWhispers, "UIIT_STT_CHAT_COMMAND_WHISPER_BLOCK", "/mute"},
    {Kind::AllowWhispers, "UIIT_STT_CHAT_COMMAND_WHISPER_ADMISSION", "/unmute"},
    {Kind::Reply, "UIIT_STT_CHAT_COMMAND_REPLY1", "/Reply"},
    {Kind::Reply, "UIIT_STT_CHAT_COMMAND_REPLY2", "/r"},
    {Kind::Reply, "UIIT_STT_CHAT_COMMAND_REPLY3", "/re"},
    {Kind::Reply, "UIIT_STT_CHAT_COMMAND_REPLY4", "/R"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_WHISPER1", "/whisper"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_WHISPER2", "/W"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_WHISPER3", "/w"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_WHISPER4", "/w"},
    {Kind::Whisper, "UIIT_STT_CHAT_COMMAND_WHISPER5", "/w"},
    {Kind::GameMaster, "", "/cs"},
};

// The word must be followed by a blank or the end of the line: "/w Bob" begins with "/w", but
// "/re" doesn't begin with "/r". An empty word, as from a missing text, is refused, since it would
// fit an empty line.
bool BeginsWith(std::string_view line, std::string_view word) {
  return !word.empty() && line.starts_with(word) &&
         (line.size() == word.size() || line[word.size()] == ' ');
}

// Some commands have blanks in them.
std::string_view CommandIn(std::string_view line, const Word& word, std::string_view text) {
  // What comes back is the word that fitted, because the caller cuts the line by its length and
  // the two spellings may differ in that.
  if (BeginsWith(line, word.English)) return word.English;
  return BeginsWith(line, text) ? text : std::string_view();
}

}  // namespace

ChatCommand ParseChatCommand(std::string_view line,
                             const std::function<std::string_view(std::string_view key)>& textOf) {
  line = engine::Trim(line);
  for (const Word& word : Words) {
    // A row without a key has no text to look up, so "/cs" is known by its English form alone.
    const std::string_view said =
        CommandIn(line, word, word.Key.empty() ? std::string_view() : textOf(word.Key));
    if (said.empty()) continue;
    ChatCommand command{.Is = word.Is, .Name = {}, .Rest = {}};
    // "/w Bob  hi there" leaves "Bob  hi there" here; the name becomes "Bob" and the rest "hi
    // there".
    line = engine::Trim(line.substr(said.size()));
    // These two take the whole remainder: "/r hi there" has the rest "hi there" and no name.
    if (word.Is != Kind::Reply && word.Is != Kind::GameMaster) {
      // Without a blank `find` answers `npos`, and `substr` would throw when it starts there; the
      // size of the line gives an empty rest instead.
      const std::size_t end = std::min(line.find(' '), line.size());
      command.Name = line.substr(0, end);
      line = engine::Trim(line.substr(end));
    }
    command.Rest = line;
    return command;
  }
  return {};
}

}  // namespace features
