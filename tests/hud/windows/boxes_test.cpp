/*
 * Drives the number box and the question boxes by keys, typed text and taps, and checks what their
 * callbacks receive. Both belong to the HUD, so a test can ask several times in a row and gather
 * the answers in one list, in the order they come. Input is scripted for a coming frame, so frames
 * have to run before a result is looked at.
 */
#include <gmock/gmock.h>

#include "engine/input/keys.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using engine::Key;
using testing::ElementsAre;

class BoxesTest : public tests::HudScreen {
 protected:
  void Press(int key) {
    Script().Tap(Now(), key);
    Frames(2);
  }
  void PressKey(std::uint64_t key) { Tap(On({"key", key}, "NumberBox")); }
};

TEST_F(BoxesTest, NumbersStayWithinTheirLimits) {
  std::vector<std::int64_t> given;
  const auto take = [&](std::int64_t number) { given.push_back(number); };
  StoreAmountBox& box = *hud_.StoreBox;

  box.AskTrade({"Red Draught", 61402}, "UIIT_STT_BUY", 150, 12, 250, take);
  Frames(2);
  Photograph("amount");
  PressKey(3);
  // Key 10 makes 300 of the 3, which is cut to the limit of 250.
  PressKey(10);
  EXPECT_EQ(box.Value(), 250) << "300 is above the limit; the first digit replaces what was there";
  for (const int left : {25, 2, 0}) {
    Press(Key::Backspace);
    EXPECT_EQ(box.Value(), left);
  }
  // At 0 a trade offers no key 15, the one that confirms; AskAmount below lets 0 through.
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("key", 15).In("NumberBox")));
  Script().Type(Now(), "47");
  Frames(2);
  Press(Key::Return);
  EXPECT_FALSE(box.Open);

  // The largest 64-bit number: twenty nines would overflow it, so the value has to stop there and
  // not wrap round.
  constexpr std::int64_t Most = 9'223'372'036'854'775'807;
  box.AskAmount(0, Most, take);
  Script().Type(Now(), "99999999999999999999");
  Frames(2);
  EXPECT_EQ(box.Value(), Most);
  // Asking anew while the box is open drops the question before it unanswered: neither the huge
  // number nor the 5 gets into the list.
  box.AskAmount(0, 5, take);
  Script().Type(Now(), "9");
  Frames(2);
  EXPECT_EQ(box.Value(), 5);
  box.AskAmount(0, 5, take);
  Frames(2);
  PressKey(15);
  EXPECT_THAT(given, ElementsAre(47, 0));

  StoreAmountBox::StallPrice price;
  box.AskStallPrice({"Red Draught", 61402}, true, 20, 148, [&](const auto& at, std::int64_t count) {
    price = at;
    given.push_back(count);
  });
  Script().Type(Now(), "1500");
  Frames(2);
  // The silk button changes the currency and leaves the typed 1500 alone; the count of 20 comes
  // back beside the price.
  Tap(On("silk", "NumberBox"));
  Photograph("stall-price");
  PressKey(15);
  EXPECT_TRUE(price.Valid && price.InSilk);
  EXPECT_EQ(price.Price, 1500);
  EXPECT_THAT(given, ElementsAre(47, 0, 20));
}

TEST_F(BoxesTest, AFewThingsAreCountedWithoutDigits) {
  std::int64_t bought = 0;
  StoreAmountBox& box = *hud_.StoreBox;
  box.AskTrade({"Ash Sword", 71}, "UIIT_STT_BUY", 900, 1, 5,
               [&](std::int64_t count) { bought = count; });
  Frames(2);
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("key", 7).In("NumberBox")));
  // Key 14 counts up and stops at 5 however often it is pressed; the one step down by key 13 then
  // gives 4.
  for (int i = 0; i < 6; ++i) PressKey(14);
  PressKey(13);
  Photograph("amount-few");
  EXPECT_EQ(box.Value(), 4) << "it ends at the most that one may take";
  PressKey(15);
  EXPECT_EQ(bought, 4);
}

TEST_F(BoxesTest, QuestionsWaitForEachOtherAndForAnswers) {
  std::vector<std::string> said;
  const auto say = [&](const char* word) { return [&said, word] { said.push_back(word); }; };
  QuestionBoxes& ask = hud_.Questions;

  // All five questions are asked before a frame runs. They are shown one after another in this
  // order, and each answer brings up the next.
  ask.AskText("How shall the pet be called?", "", 12, QuestionBoxes::TextMode::PlayerName,
              [&](const std::string& name) { said.push_back(name); });
  ask.AskChoice("Which way?", {{"Reverse return scroll", false}, {"Walk"}, {"Stay here"}},
                [&](int choice) { said.push_back(std::to_string(choice)); });
  ask.EditTwoTexts("Notice", "", "", [&](const std::string& title, const std::string& text) {
    said.push_back("[" + title + text + "]");
  });
  // It serves by its address; the number in it means nothing.
  const int key = 0;
  // It runs out behind the others and calls neither of its answers, so no "late" and no "never" is
  // found in the list.
  ask.AskYesNoTimed(&key, 0.001, "Too late", "", say("late"), say("never"));
  ask.AskYesNo("Drop the rare glaive?", "Anyone can pick it up.", say("yes"), say("no"));
  Frames(3);
  Photograph("question-text");
  Press(Key::Return);
  EXPECT_TRUE(said.empty()) << "an empty name is no name";
  // A player's name takes neither the blank nor the exclamation mark, which leaves "Moss".
  Script().Type(Now(), "Mo ss!");  // without a tap on the field
  Frames(2);
  Press(Key::Return);
  Photograph("question-choice");
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, {"choice", 0})) << "it is grey";
  Tap(On({"choice", 1}));
  Press(Key::Return);  // a notice may be taken down
  EXPECT_EQ(ask.BoxText(), "Drop the rare glaive?") << "the timed one has ended while it waited";
  Photograph("question");
  Press(Key::Escape);
  EXPECT_THAT(said, ElementsAre("Moss", "1", "[]", "no"));
  EXPECT_FALSE(ask.IsOpen());
}

// Somebody fights while it comes: what he was about to press is no answer.
TEST_F(BoxesTest, AnUnexpectedQuestionHearsNothingAtFirst) {
  const int key = 0;
  int answers = 0;
  QuestionBoxes& ask = hud_.Questions;
  ask.Ask({.Text = "Corvin asks you along",
           .Answers = ask.YesNo([&] { ++answers; }, [&] { ++answers; }),
           .Key = &key,
           .SecondsLeft = 30,
           .Unexpected = true});
  Frames(2);
  Tap(On({"answer", 0}));
  Press(Key::Return);
  Press(Key::Escape);
  // One wait of 0.6 seconds and then a key: Return still answers nothing. After a second wait
  // without keys the tap counts, and it counts once, so nothing pressed earlier was kept for
  // later.
  Pass(0.6);
  Press('o');  // he goes on with a line of chat, and sends it
  Press(Key::Return);
  EXPECT_EQ(answers, 0);
  Pass(0.6);
  Tap(On({"answer", 0}));
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(ask.IsOpen());
}

}  // namespace
}  // namespace hud
