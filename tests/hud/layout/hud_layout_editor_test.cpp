/*
 * Moves elements of the HUD about in the layout editor with a scripted pointer, and compares the
 * layout before and after. The fixture opens the editor and catches the text of the profile that
 * is handed out on saving. Tests then leave the editor by saving, by cancelling or by closing the
 * top window, and check what remains of the changes. The last two open another window beside it,
 * to see which of the two gives way.
 */
#include "hud/layout/hud_layout_editor.h"

#include "hud/windows/exchange/exchange_window.h"
#include "hud/windows/stall/stall_window.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

class HudLayoutEditorTest : public tests::HudScreen {
 protected:
  HudLayoutEditorTest() {
    hud_.LayoutEditor.Saved = [this](const LayoutProfile& profile) { saved_ = profile.Text(); };
    hud_.ToggleLayoutEditor();
    Frames(2);
  }
  // Looks within the editor, since the HUD may use the same names for controls of its own.
  engine::Vec2 At(engine::GuiId control) { return On(control, "layout editor"); }

  // Stays empty until something is saved, so an empty text shows that nothing was.
  std::string saved_;
};

TEST_F(HudLayoutEditorTest, ElementsArePushedResizedAndSaved) {
  const engine::Rect before = hud_.Layout.RectOf("bag");
  const engine::Vec2 from = At("bag");
  // The pointer's y runs upwards and that of a rectangle downwards, so 60 less here becomes 60
  // more in the layout.
  Pull(from, from + engine::Vec2(-80, -60));  // from the lower left corner
  LetGo(from + engine::Vec2(-80, -60));
  const engine::Rect after = hud_.Layout.RectOf("bag");
  EXPECT_NEAR(after.x, before.x - 80, 1);
  EXPECT_NEAR(after.y, before.y + 60, 1);
  Photograph("layout-editor");
  const engine::Vec2 far = At("bag");
  Pull(far, far + engine::Vec2(5000, 0));
  LetGo(far);
  EXPECT_LE(hud_.Layout.RectOf("bag").Center().x, 1601) << "it stays within reach";
  Tap(At("save"));
  EXPECT_FALSE(hud_.LayoutEditor.IsOpen());
  EXPECT_NE(saved_.find(R"("bag")"), std::string::npos);
}

TEST_F(HudLayoutEditorTest, WhileNothingIsChosenTheStyleOfAllIsSet) {
  Photograph("layout-editor-style");
  // The three taps set the preset, the shape of the slots and the stick. No element is chosen, so
  // "el" stays empty in the text below.
  for (const char* control : {"rows", "square", "stick"}) Tap(At(control));
  EXPECT_EQ(hud_.Layout.Profile.Text(),
            R"({"v":1,"name":"","joy":"fixed","preset":"grid","slot":"square","el":{}})");
  // The editor's own panel is pulled aside by its title.
  const engine::Vec2 title = At("title");
  Pull(title, title + engine::Vec2(-200, 0));
  LetGo(title + engine::Vec2(-200, 0));
  EXPECT_NEAR(At("title").x, title.x - 200, 1) << "what lies below can be reached";
  Tap(At("default"));
  EXPECT_TRUE(hud_.Layout.Profile.FloatingStick);
}

TEST_F(HudLayoutEditorTest, AllButTheMenusButtonCanBeHidden) {
  for (const char* element : {"bag", "burger"}) {
    const engine::Vec2 at = At(element);
    Tap(at);
    // A std::string on one side makes this compare the letters and not two pointers. The switch
    // must be there for the bag and missing for the burger.
    EXPECT_EQ(
        engine_.Interface().PointOn(hud_, engine::GuiId("shown").In("layout editor")).has_value(),
        element == std::string("bag"))
        << element;
    // Written straight into the profile, past the editor, so the layout itself has to ignore the
    // mark on the burger.
    hud_.Layout.Profile.Elements[element].Hidden = true;  // as older layouts have it
  }
  EXPECT_TRUE(hud_.Layout.IsHidden("bag"));
  EXPECT_FALSE(hud_.Layout.IsHidden("burger"));
}

TEST_F(HudLayoutEditorTest, WhatIsCalledOffComesBack) {
  const engine::Vec2 from = At("chat");
  Pull(from, from + engine::Vec2(0, 90));
  LetGo(from + engine::Vec2(0, 90));
  EXPECT_TRUE(hud_.Layout.FindChange("chat"));
  // Closing the top window counts as cancelling: the change to the chat is gone, the editor is
  // shut and nothing was saved.
  hud_.CloseTopWindow();
  EXPECT_FALSE(hud_.Layout.FindChange("chat") || hud_.LayoutEditor.IsOpen());
  EXPECT_EQ(saved_, "");
}

// Others may be in it.
TEST_F(HudLayoutEditorTest, AnOpenStallRestsBehindIt) {
  // The fixture has opened the editor, and the stall must first be drawn without it to learn its
  // usual place.
  hud_.LayoutEditor.Cancel();
  StallWindow stall(hud_);
  int closed = 0;
  stall.Laid = [] { return StallWindow::Contents{.Own = true, .Title = "Fresh bread"}; };
  stall.CloseOrLeaveStall = [&closed] { ++closed; };
  stall.ShowOfflineStallButton = [] { return false; };
  hud_.Windows.Bind(stall);
  stall.Open = true;
  Settle();
  const engine::Rect before = stall.DrawnAt;
  EXPECT_GT(before.width, 0);
  hud_.ToggleLayoutEditor();
  Settle();
  Photograph("layout-editor-stall");
  // A width of 0 means that the stall wasn't drawn. It is merely out of sight: the count of
  // closings stays 0, and it returns as wide as before.
  EXPECT_EQ(stall.DrawnAt.width, 0) << "he sees what he moves";
  Tap(At("cancel"));
  Settle();
  EXPECT_EQ(closed, 0);
  EXPECT_EQ(stall.DrawnAt.width, before.width);
  // The stall dies with this test while the HUD lives on, so it has to be taken out first.
  hud_.Windows.Unbind(stall);
}

TEST_F(HudLayoutEditorTest, AnExchangeComesFirstAndWhatWasMovedStays) {
  const engine::Vec2 from = At("chat");
  Pull(from, from + engine::Vec2(0, 90));
  LetGo(from + engine::Vec2(0, 90));
  ExchangeWindow exchange(hud_);
  exchange.Laid = [] { return ExchangeWindow::Offers{}; };
  hud_.Windows.Bind(exchange);
  exchange.Begin("Isolde", "");
  Settle();
  Photograph("layout-editor-exchange");
  EXPECT_GT(exchange.DrawnAt.width, 0) << "somebody waits for him there";
  // Now the editor gives way. Its save button can't be reached until the exchange is shut, and the
  // pull made before must still be in what is saved then.
  EXPECT_FALSE(
      engine_.Interface().PointOn(hud_, engine::GuiId("save").In("layout editor")).has_value());
  exchange.Open = false;
  Settle();
  Tap(At("save"));
  EXPECT_NE(saved_.find(R"("chat")"), std::string::npos);
  hud_.Windows.Unbind(exchange);
}

}  // namespace
}  // namespace hud
