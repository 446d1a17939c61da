/*
 * Turns a typed chat line into a ChatCommand. The first word is cut off and looked up in a table
 * of commands, the next word becomes the name for kinds that take one, and the remainder is the
 * rest. A word that matches no row gives the default command, of Kind::None.
 */
#include "features/social/chat_commands.h"

#include "engine/platform/texts.h"

namespace features {
namespace {

using Kind = ChatCommand::Kind;

struct Word {
  Kind Is;
  std::string_view Key, English;  // the key without its beginning
};
// Several rows may share a kind, and the comparison is exact, so "/r" and "/R" need a row each.
constexpr Word Words[] = {
    {Kind::Exchange, "TRADE", "/Exchange"},
    {Kind::Exchange, "TRADE2", "/trade"},
    {Kind::InviteToParty, "PARTY_INVITE", "/InviteToParty"},
    {Kind::LeaveParty, "PARTY_EXIT", "/LeaveTheParty"},
    {Kind::Whisper, "SECRET_TALK", "/Whisper"},
    {Kind::OpenStall, "STREETSTORE", "/Stall"},
    {Kind::AskFriend, "FRIEND_INVITE1", "/invite"},
    {Kind::AskFriend, "FRIEND_INVITE2", "/friend"},
    {Kind::Block, "BLOCK", "/ban"},
    {Kind::Unblock, "ADMISSION", "/unban"},
    {Kind::BlockWhispers, "WHISPER_BLOCK", "/mute"},
    {Kind::AllowWhispers, "WHISPER_ADMISSION", "/unmute"},
    {Kind::Reply, "REPLY1", "/Reply"},
    {Kind::Reply, "REPLY2", "/r"},
    {Kind::Reply, "REPLY3", "/re"},
    {Kind::Reply, "REPLY4", "/R"},
    {Kind::Whisper, "WHISPER1", "/whisper"},
    {Kind::Whisper, "WHISPER2", "/W"},
    {Kind::Whisper, "WHISPER3", "/w"},
};

// The first word, which then is gone from the line.
std::string_view TakeWord(std::string_view& line) {
  // Without a space, find gives npos and min turns that into the whole length, which leaves an
  // empty line.
  const std::size_t end = std::min(line.find(' '), line.size());
  const std::string_view word = line.substr(0, end);
  line = engine::Trim(line.substr(end));
  return word;
}

}  // namespace

ChatCommand ParseChatCommand(std::string_view line,
                             const std::function<std::string_view(std::string_view key)>& textOf) {
  line = engine::Trim(line);
  const std::string_view said = TakeWord(line);
  for (const Word& word : Words) {
    if (said != word.English && said != textOf("UIIT_STT_CHAT_COMMAND_" + std::string(word.Key)))
      continue;
    ChatCommand command{.Is = word.Is, .Name = {}, .Rest = {}};
    // A reply carries no name: "/r hello there" keeps "hello there" as Rest, while "/w Ann hello"
    // gives Name "Ann" and Rest "hello".
    if (word.Is != Kind::Reply) command.Name = TakeWord(line);
    command.Rest = line;
    return command;
  }
  return {};
}

}  // namespace features
