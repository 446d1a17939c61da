/*
 * Writes lines into the chat window as a player would and checks where they go. Send and Command
 * both add to Sent, so one list shows the order of spoken lines and commands, with channel and
 * receiver. The first sign of a line chooses the channel, which then stays for the lines after it.
 * Other tests cover who gets the keyboard: while a line is written, neither the game's keys nor an
 * open question may take what is typed.
 */
#include "hud/windows/chat/chat_window.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <set>

#include "engine/input/keys.h"
#include "hud/windows/ask/battery_ask_box.h"
#include "hud/windows/chat/chat_drawers.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using net::ChatKind;
using testing::ElementsAre;
using testing::IsEmpty;

class ChatWindowTest : public tests::HudScreen {
 protected:
  ChatWindowTest() {
    engine_.Time().SetCaptureRate(60);
    chat_.Send = [this](const ChatWindow::Message& message) {
      // Written as kind, receiver and text: "4 :to the bridge" went to the party, "2 Tamsin:now"
      // to one player. 1 is everybody, 5 the guild and 6 the global channel.
      Sent.push_back(
          fmt::format("{} {}:{}", static_cast<int>(message.Kind), message.Receiver, message.Text));
    };
    chat_.Command = [this](std::string_view line) { Sent.emplace_back(line); };
    // Looked up at each call, so a test can let him join or leave a channel while the window is in
    // use.
    chat_.IsMember = [this](ChatKind kind) { return Channels.contains(kind); };
    chat_.IsRefused = [](std::string_view text) { return text == "rude"; };
    hud_.Chat = chat_;
    hud_.Drawers = drawers_;
    Frames(2);
  }
  engine::Vec2 At(GuiId control) { return On(control, "Chat"); }
  void Say(const std::string& text) {
    // Return opens the line only if nothing has the keyboard yet. In an open line the same key
    // would send what already stands there.
    if (!engine_.Interface().HasKeyboard()) {
      Script().Tap(Now(), engine::Key::Return);
      Frames(3);
    }
    Script().Type(Now(), text);
    Frames(2);
    Script().Tap(Now(), engine::Key::Return);
    Frames(3);
  }

  std::set<ChatKind> Channels{ChatKind::Party};
  std::vector<std::string> Sent;
  ChatWindow chat_{hud_};
  // Refers to chat_ and therefore has to be declared after it.
  ChatDrawers drawers_{hud_, chat_};
};

TEST_F(ChatWindowTest, TheFirstLetterChoosesTheChannel) {
  chat_.Sample("folded");
  Frames(3);
  Photograph("chat-folded");
  Tap(At("unfold"));
  EXPECT_TRUE(chat_.Unfolded);
  EXPECT_LT(At("fold").y, 0.4f * 738) << "it hides the own character";
  Tap(At("line"));
  Say("Hello there");
  Say("#to the bridge");
  Say("and heal");  // the channel stays
  Say("$Tamsin are you there?");
  Say("/stall");
  // He is in no guild, so this isn't sent. The channel and the text are set back by hand below, so
  // that "rude" is held up by IsRefused alone.
  Say("@nobody hears it");
  chat_.Channel = ChatKind::All;
  chat_.SetInput("");
  Say("rude");
  Photograph("chat");
  EXPECT_THAT(Sent, ElementsAre("1 :Hello there", "4 :to the bridge", "4 :and heal",
                                "2 Tamsin:are you there?", "/stall"));
}

TEST_F(ChatWindowTest, ALineSaysOnceToWhomItGoes) {
  Channels.insert(ChatKind::Guild);
  chat_.Unfolded = true;
  Frames(2);
  Tap(At("line"));
  Say("$Tamsin @home in ten minutes");
  // Set as a whole and not typed letter by letter, yet read alike: after the name, the slash and
  // the # are plain text.
  chat_.SetInput("$Tamsin /home #soon");
  chat_.SendInput();
  Say("@guild news");
  // Behind a channel sign the slash starts no command; the party reads it.
  Say("#/stall at noon");
  Say("...");
  Say(".hello");
  // Whoever thinks better of it names somebody else.
  Script().Type(Now(), "@n");
  Frames(3);
  // Takes away the n. The @ typed before it must not keep the next sign from choosing Tamsin.
  Script().Tap(Now(), engine::Key::Backspace);
  Frames(3);
  Say("$Tamsin not yet");
  // A sign with nothing behind it sends nothing, and the next line may still choose anew.
  Say("#");
  Say("$Tamsin now");
  EXPECT_THAT(Sent, ElementsAre("2 Tamsin:@home in ten minutes", "2 Tamsin:/home #soon",
                                "5 :guild news", "4 :/stall at noon", "4 :...", "4 :.hello",
                                "2 Tamsin:not yet", "2 Tamsin:now"));
}

TEST_F(ChatWindowTest, GoesBackFromABell) {
  Channels.insert(ChatKind::Global);
  chat_.SpeakTo(ChatKind::Party);
  chat_.SpeakTo(ChatKind::Global);
  // Choosing the same channel twice must not make it the one to go back to: after one global line
  // the party has its turn again.
  chat_.SpeakTo(ChatKind::Global);
  for (const char* line : {"to everybody", "to the party"}) {
    chat_.SetInput(line);
    Frames(2);
    chat_.SendInput();
  }
  EXPECT_THAT(Sent, ElementsAre("6 :to everybody", "4 :to the party"));
}

TEST_F(ChatWindowTest, ALineForFewNeverGoesToAllByItself) {
  const auto wipe = [this](int letters) {
    // One Backspace for each letter, with frames between them so that each is heard.
    for (int i = 0; i < letters; ++i) {
      Script().Tap(Now(), engine::Key::Backspace);
      Frames(3);
    }
  };
  chat_.Unfolded = true;
  Frames(2);
  Tap(At("line"));
  Say("#now");
  Channels.clear();  // he is put out, and doesn't notice
  Pass(10);
  Photograph("chat-closed");
  // He thinks better of a line, and then writes another one.
  Script().Type(Now(), "no");
  Frames(3);
  wipe(2);
  // The line was begun for the party. Sent to everybody instead, it would reach people it wasn't
  // meant for, so it stays in the field and a notice tells why.
  Say("go");
  EXPECT_THAT(Sent, ElementsAre("4 :now"));
  EXPECT_EQ(chat_.Input(), "go") << "and for nobody else";
  EXPECT_TRUE(chat_.Shows("You have no such channel."));
  // Once he has been told and has emptied the line, the next one goes to everybody.
  wipe(2);
  Say("hello");
  Say("@ab");  // nor has he a guild
  wipe(2);
  Say("bye");
  EXPECT_THAT(Sent, ElementsAre("4 :now", "1 :hello", "1 :bye"));
}

TEST_F(ChatWindowTest, WhoeverWritesSeesHisLine) {
  // A reference into the layout, so the changes below move the chat itself.
  auto& place = hud_.Layout.Profile.Elements["chat"];
  place.Offset = {0.4f, -0.9f};  // near the upper edge
  chat_.SetInput("Hello");
  Settle();
  // Drawn where the offset puts it, the open line could stick out above the screen; a tenth of a
  // unit is left for rounding.
  EXPECT_GT(chat_.DrawnAt.y, -0.1f);
  Photograph("chat-above");
  place.Turn = 90;
  Frames(2);
  EXPECT_GT(chat_.DrawnAt.y, -0.1f);
  // A fresh element, which drops the offset and the turn as well.
  place = {.Hidden = true};
  chat_.Close();
  Frames(2);
  EXPECT_EQ(chat_.DrawnAt.width, 0);
  // Return brings even a hidden chat back, and the "Hello" from before it was closed is still in
  // the line.
  Script().Tap(Now(), engine::Key::Return);
  Frames(3);
  EXPECT_GT(chat_.DrawnAt.width, 0);
  Script().Type(Now(), " you");
  Frames(3);
  EXPECT_EQ(chat_.Input(), "Hello you") << "no letter is a key";
}

TEST_F(ChatWindowTest, ARestrictionRefusesWordsButNoCommands) {
  chat_.Unfolded = true;
  chat_.Restrict(25);
  Frames(2);
  chat_.SetInput("Hello");
  chat_.SendInput();
  EXPECT_THAT(Sent, IsEmpty());
  // Takes the place of the "Hello" that was held back; commands go through Command and not through
  // Send.
  chat_.SetInput("/help");
  chat_.SendInput();
  EXPECT_THAT(Sent, ElementsAre("/help"));
}

TEST_F(ChatWindowTest, KeysMeanNothingElseWhileALineIsWritten) {
  int deeds = 0;
  // Counts each key that gets past the chat to the game.
  hud_.PcKey = [&deeds](const KeyAction&) { ++deeds; };
  Script().Tap(Now(), engine::Key::Return);
  Frames(4);
  ASSERT_TRUE(chat_.Unfolded);
  Script().Tap(Now(), engine::Key::Tab);  // by which he would go berserk
  Frames(2);
  EXPECT_EQ(deeds, 0);
  Say("Hello");
  EXPECT_THAT(Sent, ElementsAre("1 :Hello"));
  EXPECT_FALSE(chat_.Unfolded) << "it was opened for this line";
  Script().Tap(Now(), engine::Key::Tab);
  Frames(2);
  EXPECT_EQ(deeds, 1);

  // All between two frames: the key that opens it, the line and the key that sends it.
  Script().Tap(Now(), engine::Key::Return);
  // The line has been asked for but no frame has drawn it yet. Tab must not slip through to the
  // game in between, nor may a letter of "Quick" be lost.
  Script().Tap(Now(), engine::Key::Tab);
  Script().Type(Now(), "Quick");
  Frames(3);
  Script().Tap(Now(), engine::Key::Return);
  Frames(3);
  EXPECT_EQ(deeds, 1);
  EXPECT_THAT(Sent, ElementsAre("1 :Hello", "1 :Quick"));

  // Unfolded by hand this time, so sending a line doesn't fold it again.
  Tap(At("unfold"));
  Tap(At("line"));
  Say("And goodbye");
  EXPECT_TRUE(chat_.Unfolded) << "he wants to read it";
  Script().Tap(Now(), engine::Key::Tab);
  Frames(2);
  EXPECT_EQ(deeds, 2);
}

TEST_F(ChatWindowTest, ItMakesRoomForWhatOpensAndQuestionsHearReturn) {
  bool answered = false;
  BatteryAskBox question(hud_);
  hud_.Windows.Bind(question);
  Tap(At("unfold"));
  question.Ask("May the game go on?", [&answered](bool yes) { answered = yes; });
  Pass(0.6);
  EXPECT_FALSE(chat_.Unfolded);
  // Goes to the question and must not open a line as well.
  Script().Tap(Now(), engine::Key::Return);
  Frames(3);
  EXPECT_TRUE(answered);
  EXPECT_FALSE(chat_.Unfolded);

  chat_.SetInput("Half a li");
  Frames(3);
  // Asked while a line is half written, so the chat stays until that line is sent and makes room
  // afterwards.
  question.Ask("And now?", {});
  Frames(3);
  EXPECT_TRUE(chat_.Unfolded) << "he is writing";
  Say("ne");
  EXPECT_FALSE(chat_.Unfolded);
  hud_.Windows.Unbind(question);
}

// Somebody asks him something, and he goes on with his line: Return sends it, and is no answer.
TEST_F(ChatWindowTest, TheEndOfALineAnswersNobody) {
  int answers = 0;
  const auto count = [&answers] { ++answers; };
  BatteryAskBox leisurely(hud_);
  hud_.Windows.Bind(leisurely);
  Tap(At("unfold"));
  Tap(At("line"));
  Script().Type(Now(), "Wait");
  Frames(2);
  leisurely.Ask("May the game go on?", [&answers](bool) { ++answers; });
  hud_.Questions.Ask({.Text = "War for 50,000 gold?",
                      .Answers = hud_.Questions.YesNo(count, count),
                      .Unexpected = true});
  // Long enough for both questions to be listening. What holds Return back from here on is the
  // line, not their being new.
  Pass(2);
  Script().Tap(Now(), engine::Key::Escape);  // he puts the line aside, and takes it up again
  Frames(2);
  EXPECT_FALSE(engine_.Interface().HasKeyboard());
  chat_.SetInput("Wait");
  Frames(2);
  Say(" for me");
  ASSERT_EQ(Sent.size(), 1u);
  EXPECT_TRUE(Sent[0].ends_with("Wait for me"));
  // Pressed right after the line was sent, as by someone who is still typing; only after a pause
  // does Return count as an answer.
  Script().Tap(Now(), engine::Key::Return);  // the next one
  Frames(2);
  EXPECT_EQ(answers, 0);
  Pass(0.6);
  Script().Tap(Now(), engine::Key::Return);
  Frames(2);
  EXPECT_EQ(answers, 1) << "the one in front";
  hud_.Questions.CloseAll();
  hud_.Windows.Unbind(leisurely);
}

TEST_F(ChatWindowTest, DrawersChooseChannelsAndSayPhrases) {
  chat_.Sample("");
  Frames(3);
  Tap(At("channel"));
  Settle();
  Photograph("chat-drawer");
  // Channel 5 is the guild, and the fixture has put him in the party alone.
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("channel", 5).In("ChatDrawers")))
      << "no guild, no channel";
  Tap(On({"partner", 0}, "ChatDrawers"));
  EXPECT_EQ(chat_.Partner, "Isolde");
  Tap(At("phrases"));
  Settle();
  // A phrase is sent by the tap itself, to the partner chosen before, and the drawer closes.
  Tap(On({"phrase", 1}, "ChatDrawers"));
  EXPECT_THAT(Sent, ElementsAre("2 Isolde:Thank you!"));
  EXPECT_FALSE(hud_.Drawers->IsOpen());
}

}  // namespace
}  // namespace hud
