/*
 * Types, selects, copies and pastes in a text field by scripted keys and fingers. The fixture
 * draws one field over text_ with the look in look_, counts the changes it reports, and keeps in
 * heard_ the key presses that are still visible after the field had its turn. Focus must come
 * before typing, because a field without the keyboard ignores keys. Keys wait until the next
 * frame, so a test may queue several and check once.
 */
#include <gmock/gmock.h>

#include "engine/input/keys.h"
#include "gui_tester.h"

namespace engine {
namespace {

constexpr Rect Field{10, 10, 200, 30};
// Points near the two ends of the field, which set the caret before the first or after the last
// letter of a short text.
constexpr Vec2 Begin{12, 25}, End{205, 25};

class TextFieldTest : public testing::Test {
 protected:
  void SetUp() override {
    // Reads and writes a plain string, which keeps the tests away from the clipboard of the
    // system.
    gui_.System.SetClipboard(
        {[this] { return clipboard_; }, [this](const std::string& text) { clipboard_ = text; }});
    gui_.Add([&](Gui& gui) {
      if (gui.TextField("field", Field, text_, look_)) ++changes_;
      if (gui.Event().Kind == GuiEventKind::KeyDown) heard_.push_back(gui.Event().Key);
    });
  }
  void Focus(Vec2 at = End) {
    // Draws the field once before the tap, so that there is something to hit; the second frame
    // lets it take the focus.
    gui_.Frame();
    gui_.Tap(at);
    gui_.Frame();
  }

  GuiTester gui_;
  std::string text_, clipboard_;
  FieldLook look_;
  int changes_ = 0;
  std::vector<int> heard_;
};

TEST_F(TextFieldTest, TypesWhereTheCaretStands) {
  text_ = "vale";
  gui_.Type(U"x");
  Focus();
  EXPECT_EQ(text_, "vale") << "without the focus";
  EXPECT_TRUE(gui_.System.HasKeyboard());
  EXPECT_EQ(gui_.System.KeyboardField(), Field);
  // Drops what was heard before the field had the focus.
  heard_.clear();

  // A key without a character types nothing. The text goes from "vales" to "Đa vales", the caret
  // steps behind the v, Delete takes the a and Backspace the v. Four letters and two removals make
  // six changes.
  gui_.Key('s');
  gui_.Type(U"s");
  gui_.Key(Key::Home);
  gui_.Type(U"Đa ");
  gui_.Key(Key::Right);
  gui_.Key(Key::Delete);
  gui_.Key(Key::Backspace);
  gui_.Frame();
  EXPECT_EQ(text_, "Đa les");
  EXPECT_EQ(changes_, 6);
  EXPECT_TRUE(heard_.empty()) << "what the field took is nobody else's";

  // A field of one line has no use for these two and leaves them to others.
  gui_.Key(Key::Return);
  gui_.Key(Key::Escape);
  gui_.Frame();
  EXPECT_THAT(heard_, testing::ElementsAre(Key::Return, Key::Escape));
  gui_.Tap({300, 200});
  gui_.Type(U"x");
  gui_.Frame();
  EXPECT_EQ(text_, "Đa les") << "a press beside it puts the keyboard away";
}

TEST_F(TextFieldTest, SelectsCopiesAndPastes) {
  text_ = "upper vale";
  Focus(Begin);
  // Shift extends the selection over "upper", which is then cut and pasted behind the rest.
  for (int i = 0; i < 5; ++i) gui_.Key(Key::Right, false, true);
  gui_.Key('x', true);
  gui_.Key(Key::End);
  gui_.Key('v', true);
  gui_.Frame();
  EXPECT_EQ(clipboard_, "upper");
  EXPECT_EQ(text_, " valeupper");

  gui_.Press(Begin);
  gui_.Drag(End);
  gui_.Release(End);
  gui_.Frame();
  gui_.Type(U"y");
  gui_.Frame();
  EXPECT_EQ(text_, "y") << "a drag marks";
}

TEST_F(TextFieldTest, WhatIsComposedIsNotYetPartOfTheText) {
  text_ = "ab";
  Focus(Begin);
  gui_.System.SetComposition("かな");
  // The tap still moves the caret to the end while something is being composed, so the finished
  // letters land behind "ab".
  gui_.Tap(End);
  gui_.Frame();
  EXPECT_EQ(text_, "ab");
  gui_.System.SetComposition("");
  gui_.Type(U"仮名");
  gui_.Frame();
  EXPECT_EQ(text_, "ab仮名");
}

TEST_F(TextFieldTest, KeepsItsLimits) {
  look_.GreatestLength = 5;
  Focus();
  // The line break turns into a space, and the limit of five drops everything after "cd".
  clipboard_ = "ab\ncd\tef";
  gui_.Key('v', true);
  gui_.Frame();
  EXPECT_EQ(text_, "ab cd") << "one line, without control characters";
  gui_.Type(U"z");
  gui_.Frame();
  EXPECT_EQ(text_, "ab cd");

  look_.Lines = true;
  gui_.Key(Key::Backspace);
  // With several lines allowed, Return is text. It fits because Backspace made room for a fifth
  // character.
  gui_.Key(Key::Return);
  gui_.Frame();
  EXPECT_EQ(text_, "ab c\n");
}

TEST_F(TextFieldTest, TabGoesRoundTheFieldsOfOneComponent) {
  std::string texts[3], other;
  GuiTester gui;
  gui.Add([&](Gui& each) { each.TextField("field", {0, 200, 100, 30}, other); });
  gui.Add([&](Gui& each) {
    for (std::uint64_t i = 0; i < 3; ++i) {
      // The middle field is switched off, so Tab must pass over it, as it does over the buttons.
      const auto live = each.Enabled(i != 1);
      const float top = static_cast<float>(i) * 40;
      each.TextField({"row", i}, {0, top, 100, 30}, texts[i]);
      each.HitButton({"button", i}, {200, top, 50, 30});
    }
  });
  gui.Frame();
  gui.Tap({50, 15});
  for (const char32_t letter : U"abc") {
    // The literal ends with a zero character, which the loop would otherwise type.
    if (!letter) break;
    gui.Type({&letter, 1});
    // Tab leads from the first field to the third, and after 'b' Shift+Tab leads back, so 'c'
    // joins 'a'. The field of the other component is never reached.
    gui.Key(Key::Tab, false, letter == 'b');
  }
  gui.Frame();
  EXPECT_THAT(texts, testing::ElementsAre("ac", "", "b"));
  EXPECT_EQ(other, "");
}

TEST_F(TextFieldTest, APasswordIsNeitherShownNorCopied) {
  look_.Mask = U'•';
  text_ = "sécret";
  Focus();
  gui_.Key('a', true);
  gui_.Key('c', true);
  gui_.Frame();
  EXPECT_EQ(clipboard_, "");
  // End drops the selection. Four steps back from the end of six letters stand behind the é, which
  // Backspace removes whole although it is two bytes long.
  gui_.Key(Key::End);
  for (int i = 0; i < 4; ++i) gui_.Key(Key::Left);
  gui_.Key(Key::Backspace);
  gui_.Frame();
  EXPECT_EQ(text_, "scret");
}

}  // namespace
}  // namespace engine
