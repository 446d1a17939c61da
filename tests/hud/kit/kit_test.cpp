/*
 * Puts windows, fields, buttons, slots and bars on one sheet and works them with scripted taps and
 * keys. The sheet counts what it hears in public fields, and the test compares these after each
 * step. Input is written for the coming frame and then two frames are run, so the results are
 * there when a helper returns. The steps of the test build on each other: the tap on the name
 * field gives it the keyboard, and Tab carries that on to the note.
 */
#include <gmock/gmock.h>
#include <thread>

#include "engine/core/clock.h"
#include "engine/core/component.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/message_box.h"
#include "hud/kit/picture_buttons.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "support/sample_game.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"

namespace hud {
namespace {

using engine::Rect;

// Everything that windows are made of, on one screen.
class KitSheet : public engine::Component {
 public:
  // Keeps a reference to the painter, which therefore has to outlive the sheet.
  explicit KitSheet(const SkinPainter& skin) : skin_(skin) {}

  GameMessageBox Questions;
  std::string Name = "Isolde", Note;
  int Pressed = 0, Sent = 0, Zoomed = 0;

  void OnGui(engine::Gui& gui) override {
    const engine::Vec2 screen = gui.ScreenSize();
    // The sheet is laid out in units of which 525 fill the height. At 1600 by 900 a unit is about
    // 1.71 pixels, which makes the sheet about 933 units wide.
    const float unit = screen.y / 525;
    const auto scaled = gui.Scale(unit);
    const Rect all{0, 0, screen.x / unit, 525};
    // While a question is open, passes that don't paint reach the box alone, so nothing beneath it
    // can be tapped. The painting pass goes on and draws the whole sheet, with the box last so
    // that it lies on top.
    if (Questions.IsOpen() && !gui.Repainting()) return Questions.Draw(gui, skin_, all);
    gui.Fill(all, engine::Color::Rgb(0x8FA06A));
    DrawParty(gui);
    DrawRest(gui);
    Questions.Draw(gui, skin_, all);
  }

 private:
  void DrawParty(engine::Gui& gui) {
    DrawWindow(gui, skin_, "close", {24, 20, 388, 330},
               {.Title = "Party", .Strip = Dye::Indigo, .Cross = true});
    DrawTextField(gui, skin_, "name", {44, 80, 200, 36}, Name, {.GreatestLength = 12});
    DrawTextField(gui, skin_, "note", {44, 126, 200, 36}, Note, {.Masked = true});
    if (SendsForm(gui)) ++Sent;
    DrawText(gui, {260, 80, 90, 36}, "A line that is far too long for its column");
    DrawButton(gui, skin_, "expel", {40, 290, 104, 38}, "Expel", {.Enabled = false});
    DrawButton(gui, skin_, "leave", {180, 290, 106, 38}, "Leave");
    if (DrawButton(gui, skin_, "invite", {294, 290, 106, 38}, "Invite", {.Main = Dye::Indigo}))
      ++Pressed;
  }
  void DrawRest(engine::Gui& gui) {
    const SlotItem items[] = {{},
                              {.RefId = 71, .Plus = 7, .Frame = SlotFrame::Rare},
                              {.RefId = 251, .Frame = SlotFrame::Fine, .Waiting = 0.6f},
                              {.RefId = 3637, .Count = 148},
                              {.RefId = 80, .Broken = true},
                              {.RefId = 113, .Frame = SlotFrame::Chosen, .Held = true}};
    // Six slots at steps of 52 units, from 440 to 700. The first is an empty item, so the bare
    // slot is drawn as well.
    float x = 440;
    for (const SlotItem& item : items) {
      DrawSlot(gui, skin_, {x, 30, SlotSide, SlotSide}, item);
      x += 52;
    }
    DrawBar(gui, {440, 100, 300, 20}, BarKind::Health, 0.72f, "4,318 / 5,960");
    DrawBar(gui, {440, 128, 300, 20}, BarKind::Mana, 0.55f, "1,204 / 2,180");
    DrawBar(gui, {440, 156, 300, 20}, BarKind::Experience, 0.45f, "45.60 %");
    DrawBar(gui, {440, 184, 300, 20}, BarKind::Work, 0.64f, "Weaving  2.4 s");
    if (round_.DrawRoundImageButton(gui, skin_, "zoom", {760, 100, 48, 48},
                                    "interface/minimap/mm_zoomin"))
      ++Zoomed;
    // Windows 62 high at steps of 74 leave gaps of 12. The last begins at 442 and ends at 504,
    // within the 525 units.
    float y = 220;
    for (const Dye dye : {Dye::Madder, Dye::Moss, Dye::Plum, Dye::Walnut}) {
      DrawWindow(gui, skin_, "small", {440, y, 300, 62}, {.Title = "Smith Oswin", .Strip = dye});
      y += 74;
    }
  }

  const SkinPainter& skin_;
  RoundImageButtons round_;
};

class KitTest : public testing::Test {
 protected:
  // The data loads in the background and moves on through Tick, so the loop has to keep calling
  // it. The two frames afterwards draw the sheet, without which no control would have a point to
  // tap.
  KitTest() {
    data_.BeginLoad(gamedata::TextLanguage::English);
    while (data_.State() == gamedata::StoreState::Loading) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      data_.Tick();
    }
    Frames(2);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) engine_.StepFrame();
  }
  // The current frame has already run, so input has to be set down for the next one.
  engine::ScriptMoment Now() { return engine::ScriptMoment::Frame(engine_.Time().Frame() + 1); }
  // Finds the control where it was last drawn, so it must have been on screen in an earlier frame.
  // Press and release fall into the same frame. A control that can't be reached fails the test
  // here.
  void Tap(engine::GuiId control) {
    const auto point = engine_.Interface().PointOn(sheet_, control);
    ASSERT_TRUE(point);
    engine_.Inputs().Script().Press(Now(), 1, *point);
    engine_.Inputs().Script().Release(Now(), 1, *point);
    Frames(2);
  }
  void Press(int key) {
    engine_.Inputs().Script().Tap(Now(), key);
    Frames(2);
  }

  // The order of these members matters: the engine takes its folder from the first, the data takes
  // the engine's texts, the painter takes the data, and the sheet takes the painter. They are
  // destroyed the other way round.
  tests::TemporaryFolder folder_;
  engine::Engine engine_{{.width = 1600,
                          .height = 900,
                          .Screen = engine::ScreenKind::WhenRead,
                          .Folder = folder_ / "user"}};
  gamedata::GameDataContext data_{
      {.Places = [] { return gamedata::GamePlaces{.Candidates = {tests::SampleGame()}}; }},
      engine_.Texts()};
  SkinPainter skin_{data_};
  KitSheet& sheet_ = engine_.Objects().Create("sheet").Add<KitSheet>(skin_);
};

TEST_F(KitTest, DrawsAndHearsWhatWindowsAreMadeOf) {
  Tap("name");
  tests::SavePicture("kit", engine_.Screen().Read());
  // The field holds 12 characters at most. "Isolde" has 6, so the first 6 of these fit and the
  // rest is dropped.
  engine_.Inputs().Script().Type(Now(), " of the Vale");
  Frames(2);
  EXPECT_EQ(sheet_.Name, "Isolde of th");
  Press(engine::Key::Tab);
  engine_.Inputs().Script().Type(Now(), "second");
  Frames(2);
  // The field is masked on screen, but the string behind it keeps the plain text.
  EXPECT_EQ(sheet_.Note, "second");
  Press(engine::Key::Return);
  EXPECT_EQ(sheet_.Sent, 1);
  Tap("invite");
  EXPECT_EQ(sheet_.Pressed, 1);
  Tap("zoom");
  EXPECT_EQ(sheet_.Zoomed, 1);
  EXPECT_FALSE(engine_.Interface().PointOn(sheet_, "expel")) << "what is off hears nothing";

  std::vector<int> answers;
  // The answers run long after this function has returned, so they take the number by value. Only
  // the list, which outlives them, is taken by reference. Yes adds the number itself and No its
  // negative, which tells both the question and the answer.
  const auto question = [&](const char* text, int first) {
    return GameMessageBox::Question{.Text = text,
                                    .Answers = {{"Yes", [&, first] { answers.push_back(first); }},
                                                {"No", [&, first] { answers.push_back(-first); }}}};
  };
  // Three are asked at once and wait in line; each answer brings up the next.
  for (int i = 1; i <= 3; ++i) sheet_.Questions.Ask(question("Drop the rare glaive?", i));
  Frames(2);
  tests::SavePicture("kit-question", engine_.Screen().Read());
  EXPECT_FALSE(engine_.Interface().PointOn(sheet_, "invite")) << "the box covers everything";
  // The tap says Yes to the first, Escape says No to the second and Return says Yes to the third,
  // hence 1, -2, 3.
  Tap({"answer", 0});
  Press(engine::Key::Escape);
  Press(engine::Key::Return);
  EXPECT_THAT(answers, testing::ElementsAre(1, -2, 3));
  EXPECT_FALSE(sheet_.Questions.IsOpen());
}

}  // namespace
}  // namespace hud
