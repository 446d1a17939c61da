/*
 * Checks the list of blocked names, in memory and in its file, and the reading of typed chat
 * commands. The list tests change one ChatBlockList and look at the file through a second one made
 * by Again, so they see what was really stored. The command test needs no file and runs a table of
 * lines through ParseChatCommand.
 */
#include "features/chat/chat_block_list.h"

#include <gmock/gmock.h>

#include "engine/platform/files.h"
#include "features/chat/chat_commands.h"
#include "support/temporary_folder.h"

namespace features {
namespace {

using net::ChatKind;
using testing::ElementsAre;
using testing::IsEmpty;

class ChatBlockListTest : public testing::Test {
 protected:
  tests::TemporaryFolder folder_;
  std::filesystem::path file_ = folder_.Path() / "names.dat";
  // A fresh list that knows only what the file says, as after a restart of the app.
  ChatBlockList Again() {
    ChatBlockList list(file_);
    list.Read();
    return list;
  }
};

TEST_F(ChatBlockListTest, EveryChangeOutlivesTheApp) {
  ChatBlockList list(file_);
  EXPECT_EQ(list.AddName("Zo\u00EB"), ChatBlockList::Added::Yes);
  EXPECT_EQ(list.AddName(std::string(300, 'x')), ChatBlockList::Added::Yes);
  EXPECT_EQ(list.AddName("Zo\u00EB"), ChatBlockList::Added::Already);
  EXPECT_EQ(list.AddName(""), ChatBlockList::Added::NoName);
  // The long name was cut to 255 bytes, and the one added twice is there once.
  EXPECT_THAT(Again().Names(), ElementsAre("Zo\u00EB", std::string(255, 'x')));
  EXPECT_TRUE(list.RemoveName("Zo\u00EB"));
  EXPECT_FALSE(list.RemoveName("Zo\u00EB"));
  EXPECT_EQ(Again().Names().size(), 1u);
}

TEST_F(ChatBlockListTest, AFileThatNobodyUnderstandsIsKeptAside) {
  const engine::Bytes other = *engine::FromHex("0200000001000000024142");
  engine::WriteFile(file_, other);
  ChatBlockList list = Again();
  EXPECT_THAT(list.Names(), IsEmpty());
  // Adding writes the file anew, so the bytes nobody understood must have been copied aside by
  // then or they would be lost.
  list.AddName("Isolde");
  EXPECT_THAT(Again().Names(), ElementsAre("Isolde"));
  EXPECT_EQ(engine::ReadFile(file_.string() + ".unreadable"), other);
}

TEST_F(ChatBlockListTest, NamesBeforeACutEndCount) {
  // The bytes end in the middle of a later name; the complete one before it is still returned.
  EXPECT_THAT(ChatBlockList::NamesIn(*engine::FromHex("01000000030000000241420443")),
              ElementsAre("AB"));
  // Too short even for the beginning of a list, which throws and does not pass for an empty list.
  EXPECT_THROW(ChatBlockList::NamesIn(*engine::FromHex("0100")), std::runtime_error);
}

TEST_F(ChatBlockListTest, OnlyTalkIsBlocked) {
  ChatBlockList list(file_);
  list.AddName("Isolde");
  EXPECT_TRUE(list.IsBlocked(ChatKind::Whisper, "Isolde", "Maren"));
  EXPECT_FALSE(list.IsBlocked(ChatKind::Global, "Isolde", "Maren"));
  // The third argument is the player's own name, which is let through even when it is on the list.
  EXPECT_FALSE(list.IsBlocked(ChatKind::All, "Isolde", "Isolde")) << "never oneself";
  // Names are compared with upper and lower case kept apart.
  EXPECT_FALSE(list.IsBlocked(ChatKind::All, "isolde", "Maren"));
}

TEST(ChatCommandsTest, AreKnownInEnglishAndInTheWordsOfTheGame) {
  using Kind = ChatCommand::Kind;
  // Stands in for the game's texts. The other keys give an empty word, which must not match any
  // line, so the English commands have to work without them.
  const auto words = [](std::string_view key) -> std::string_view {
    return key == "UIIT_STT_CHAT_COMMAND_WHISPER1" ? "/sag" : "";
  };
  // Spaces within the rest of a line are kept as typed, and case does not matter for the command.
  // Longer commands must win over shorter ones: /Return is not /R, and /Reverse Return is one
  // command in spite of its space.
  const struct {
    std::string_view Line;
    Kind Is;
    std::string_view Name, Rest;
  } cases[] = {{"/w Isolde come  here", Kind::Whisper, "Isolde", "come  here"},
               {"/sag Isolde", Kind::Whisper, "Isolde", ""},
               {"/r on my way", Kind::Reply, "", "on my way"},
               {"/ban Isolde", Kind::Block, "Isolde", ""},
               {"/LeaveTheParty", Kind::LeaveParty, "", ""},
               {"/Reverse Return", Kind::ReverseReturn, "", ""},
               {"/Return", Kind::Return, "", ""},
               {"/R come", Kind::Reply, "", "come"},
               {"/cs make gold 5", Kind::GameMaster, "", "make gold 5"},
               {"/wisper Isolde", Kind::None, "", ""}};
  for (const auto& test : cases) {
    const ChatCommand command = ParseChatCommand(test.Line, words);
    EXPECT_EQ(command.Is, test.Is) << test.Line;
    EXPECT_EQ(command.Name, test.Name) << test.Line;
    EXPECT_EQ(command.Rest, test.Rest) << test.Line;
  }
}

}  // namespace
}  // namespace features
