/*
 * Drives a text field through scripted keys and typed text and checks its content, caret and
 * closing state. Type and Tap put their events into the Input's script at the same moment, and the
 * field shows their effect after Frame has begun a frame.
 */
#include "engine/input/text_input.h"

#include <gmock/gmock.h>

#include "engine/input/input.h"

namespace engine {
namespace {

using State = TextInput::State;

class TextInputTest : public testing::Test {
 protected:
  void Type(std::string_view text) { input_.Script().Type(now_, text); }
  void Tap(std::initializer_list<int> keys) {
    for (int key : keys) input_.Script().Tap(now_, key);
  }
  void Frame() { input_.BeginFrame(0, 0); }
  static constexpr ScriptMoment now_ = ScriptMoment::Frame(0);
  Input input_;
};

// From "né" with the caret at its end, Left goes before é, ü is typed and the line break is
// dropped. The two Deletes take é and n, which leaves "ü". The key 'x' writes nothing, as text
// comes from Type alone, so Backspace removes the typed x.
TEST_F(TextInputTest, EditsAtTheCaret) {
  TextInput text(input_, TextInputKind::Text, "né");
  Tap({Key::Left});
  Type("ü\n");
  Tap({Key::Delete, Key::Home, Key::Delete, Key::End});
  Type("中x");
  Tap({'x', Key::Backspace});
  Frame();
  EXPECT_EQ(text.Text(), "ü中");
  // The caret counts characters: "ü中" takes five bytes in UTF-8.
  EXPECT_EQ(text.Caret(), 2u);
  // The field keeps the key presses to itself but lets the releases through.
  EXPECT_THAT(input_.GuiEvents(),
              testing::Each(testing::Field(&GuiEvent::Kind, GuiEventKind::KeyUp)));
  Tap({Key::Return});
  Frame();
  EXPECT_EQ(text.HowItStands(), State::Done);
  Type("late");
  Frame();
  EXPECT_EQ(text.Text(), "ü中");
  EXPECT_EQ(input_.Typed(), "late");
  EXPECT_EQ(input_.GuiEvents().size(), 4u);
}

// An accent written as its own code point, or two emoji with a joiner, go with one key press.
TEST_F(TextInputTest, LettersWithMarksGoAsOne) {
  TextInput text(input_, TextInputKind::Text, "ae\u0301\U0001F468\u200D\U0001F469b");
  Tap({Key::Left, Key::Backspace, Key::Left, Key::Delete});
  Frame();
  EXPECT_EQ(text.Text(), "ab");
}

TEST_F(TextInputTest, EndsInItsDifferentWays) {
  TextInput first(input_, TextInputKind::Number, "", true);
  Type("1a-2");
  Frame();
  EXPECT_EQ(first.Text(), "1-2");
  EXPECT_EQ(first.ShownText(), "•••");
  // Opening a second field takes the input away from the first.
  TextInput second(input_, TextInputKind::Text, "");
  EXPECT_EQ(first.HowItStands(), State::Lost);
  Tap({Key::Escape});
  Frame();
  EXPECT_EQ(second.HowItStands(), State::Cancelled);
  TextInput third(input_, TextInputKind::Text, "");
  input_.LoseFocus();
  EXPECT_EQ(third.HowItStands(), State::Lost);
  EXPECT_FALSE(third.IsOpen());
}

}  // namespace
}  // namespace engine
