/*
 * Tests that the options window works on a copy of the settings. It reads them through Current and
 * CurrentKeys and hands them back through Apply and ApplyKeys, here to stored_ and hud_.Keys,
 * while Preview merely notes the music volume in heard_. A test shows a page, taps its rows, then
 * applies, cancels or closes, and compares what was stored.
 */
#include "hud/windows/options/options_window.h"

#include <gmock/gmock.h>

#include "engine/input/keys.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using options::VideoEntry;

class OptionsWindowTest : public tests::HudScreen {
 protected:
  OptionsWindowTest() {
    stored_.NormalizeValues();
    window_.Current = [this] { return stored_; };
    window_.Apply = [this](const options::GameOptions& chosen) { stored_ = chosen; };
    window_.Preview = [this](const options::GameOptions& heard) { heard_ = heard.Bgm; };
    window_.CurrentKeys = [this] { return hud_.Keys; };
    window_.ApplyKeys = [this](const KeyBindings& keys) { hud_.Keys = keys; };
    hud_.Options = window_;
  }
  // The frames after opening give the page's controls their places, without which At has nothing
  // to find.
  void Show(int page) {
    window_.Page = page;
    window_.Open = true;
    Frames(3);
  }
  engine::Vec2 At(GuiId control) { return On(control, "Options"); }

  options::GameOptions stored_;
  // No volume the tests expect, so a preview that never came can't pass for 30 or 100.
  int heard_ = -1;
  OptionsWindow window_{hud_};
};

TEST_F(OptionsWindowTest, EditsACopyThatCountsWhenApplied) {
  Show(OptionsWindow::Display);
  Photograph("options-display");
  Tap(At("Party invitations"));
  EXPECT_TRUE(stored_.PartyInvites);
  Tap(At("cancel"));
  Show(OptionsWindow::Display);
  // Nothing was touched since the window was reopened. Had the copy kept the cancelled tap, this
  // would store false.
  Tap(At("apply"));
  EXPECT_TRUE(stored_.PartyInvites) << "what was cancelled is forgotten";
  Tap(At("Party invitations"));
  Tap(At("apply"));
  EXPECT_FALSE(stored_.PartyInvites);
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("Open the guide by itself").In("Options")))
      << "nothing goes by it yet";
}

TEST_F(OptionsWindowTest, SoundsAreHeardBeforeTheyCount) {
  Show(OptionsWindow::Sound);
  Photograph("options-sound");
  const engine::Vec2 slider = At("Music");
  // The pull ends far beyond the slider, and the value stops at 100.
  Pull(slider, slider + engine::Vec2(400, 0));
  LetGo(slider + engine::Vec2(400, 0));
  EXPECT_EQ(heard_, 100);
  EXPECT_EQ(stored_.Bgm, 30);
  window_.Close();
  Frames(2);
  EXPECT_EQ(heard_, 30) << "closing takes it back";
}

TEST_F(OptionsWindowTest, ALevelAndItsRowsFollowEachOther) {
  Show(OptionsWindow::Graphics);
  Photograph("options-graphics");
  Tap(At("Quality"));
  Photograph("options-list");
  // Row 1 of the list is level 1, which goes together with the battery saver.
  Tap(On({"row", 1}, GuiId("open list").In("Options")));
  Frames(2);
  Tap(At("apply"));
  EXPECT_EQ(stored_.GraphicsLevel, 1);
  EXPECT_TRUE(stored_.BatterySaver);
  // One row changed by hand takes the level off 1: it becomes the custom level, and the preset row
  // shows 4.
  Tap(At("Water reflection"));
  Tap(At("apply"));
  EXPECT_EQ(stored_.GraphicsLevel, options::CustomGraphicsLevel);
  EXPECT_EQ(stored_.Video[static_cast<int>(VideoEntry::Preset)], 4) << "the player's own rows";
}

TEST_F(OptionsWindowTest, ARowWaitsForItsKey) {
  Show(OptionsWindow::Keys);
  Tap(At({"action", 1}));
  EXPECT_TRUE(window_.OptionsKeyWait());
  Photograph("options-keys");
  Script().Tap(Now(), engine::Key::Escape);
  Frames(3);
  EXPECT_TRUE(window_.Open && !window_.OptionsKeyWait()) << "it ends the choosing alone";
  Tap(At({"action", 1}));
  // This key belonged to action 0, so giving it to action 1 must leave action 0 with no key at
  // all.
  Script().Tap(Now(), 'c');
  Frames(3);
  EXPECT_FALSE(window_.OptionsKeyWait());
  Tap(At("apply"));
  EXPECT_EQ(hud_.Keys.ActionOf({'c'}), KeyAction{1}) << "the other action has lost it";
  EXPECT_EQ(hud_.Keys.KeyOf(0), KeyStroke{});
  EXPECT_EQ(KeyBindings::FromText(hud_.Keys.Text()), hud_.Keys);
  // Text that can't be read yields the default bindings instead of half a set.
  EXPECT_EQ(KeyBindings::FromText("x,99999,,"), KeyBindings());
}

}  // namespace
}  // namespace hud
