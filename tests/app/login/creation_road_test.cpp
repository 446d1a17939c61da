/*
 * Follows the making of a character from the list, past the idols, into the creation window and
 * back to the list with the new one in it. Its stages run from Idols to Open, and end in Closed by
 * way of a cancel or a finished character. RequestOut marks a question that the server has yet to
 * answer, and the tests wait for it to fall before they read the message or NameConfirmed. The
 * last test counts live objects over several logins to find any that stay behind.
 */
#include <gmock/gmock.h>

#include "engine/core/scene.h"
#include "hud/overlay/screen_fade.h"
#include "login/characters/character_creation.h"
#include "support/login_road.h"
#include "world/terrain/world_terrain.h"

namespace tests {
namespace {

using login::StartScreen;
using testing::HasSubstr;
using Stage = login::CharacterCreation::Stage;

class CreationRoad : public LoginRoad {
 protected:
  login::CharacterCreation& Creation() { return app_->Get<login::CharacterCreation>(); }
  bool Reach(Stage stage) {
    return app_->Until([&] { return Creation().CreationStage() == stage; });
  }
  // Expects the character list to be on the screen and ends with the window ready for input. The
  // second call to SetUpCharacterCreation must do no harm while the stage is already on its way.
  void Open() {
    Tap("create");
    ASSERT_EQ(Creation().CreationStage(), Stage::Idols);
    Creation().SetUpCharacterCreation();  // a second press
    ASSERT_TRUE(app_->Until([&] { return Scene().Idols().IdolStageReached(); }));
    Frames(2);
    Tap("idols");
    ASSERT_TRUE(Reach(Stage::Open));
    Frames(3);
  }
  // Also true at once when no question went out, so each caller checks the message or
  // NameConfirmed afterwards.
  bool Answered() {
    return app_->Until([&] { return !Creation().RequestOut; });
  }
};

TEST_F(CreationRoad, MakesACharacterThatTakesItsPlace) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  LogIn("ben", "ben");
  ASSERT_TRUE(ReachCharacters(1));
  Tap("create");
  Tap("back");
  ASSERT_EQ(Creation().CreationStage(), Stage::Returning) << "the idols let one go";
  Open();
  ASSERT_TRUE(app_->Until([&] { return Creation().Darkness() == 0; }));
  Photograph("creation");

  Fill("name", "Aldis");
  Tap("overlap");
  ASSERT_TRUE(Answered());
  EXPECT_THAT(Creation().MessageText, HasSubstr("already in use"));
  EXPECT_TRUE(Creation().MessageIsError);
  EXPECT_TRUE(Errors().empty()) << "the window has said it";
  // The hyphen is enough for the client to refuse the name by itself, so no request may go out.
  Fill("name", "no-body");
  Tap("overlap");
  EXPECT_FALSE(Creation().RequestOut) << "no server takes such a name";

  // One that never comes leaves the window usable, and the next one counts.
  Creation().RequestOut = true;
  // One tick of 11 goes past the time the window waits for an answer. RequestOut was set by hand,
  // so no real answer can arrive and spoil the check.
  Creation().TickCharacterCreation(11);
  EXPECT_FALSE(Creation().RequestOut);
  EXPECT_THAT(Creation().MessageText, HasSubstr("No answer yet"));
  Fill("name", "Robin");
  Tap("overlap");
  ASSERT_TRUE(Answered());
  EXPECT_TRUE(Creation().NameConfirmed);

  // The answer to a question that was given up says nothing about a later name.
  Fill("name", "Wren");
  Tap("overlap");
  // Cancels with the question about Wren still out. If its late answer were taken, the reopened
  // window would show a name as confirmed that nobody has typed there.
  Creation().CancelCharacterCreation();
  ASSERT_TRUE(Reach(Stage::Closed));
  ASSERT_TRUE(SeeCharacters());
  Open();
  EXPECT_FALSE(Creation().NameConfirmed);
  EXPECT_EQ(Creation().MessageText, "");

  // The spaces around the name have to be dropped on the way, since the finished character is
  // called plain "Wren".
  Fill("name", " Wren ");
  Tap("confirm");
  EXPECT_EQ(Creation().MessageText, "Select a Weapon.");
  Tap({"weapon", 1});
  Tap("female");
  Tap("overlap");
  ASSERT_TRUE(Answered());
  EXPECT_TRUE(Creation().NameConfirmed);
  Tap("confirm");
  Photograph("create-question", false);
  Tap({"answer", 0});
  ASSERT_TRUE(Reach(Stage::Closed));
  // Ben came with one character, so the new one makes two and stands at index 1.
  ASSERT_TRUE(ReachCharacters(2));
  const net::CharacterEntry& made = Scene().Characters()[1].Entry;
  EXPECT_EQ(made.Name, "Wren");
  EXPECT_EQ(made.ModelId, 1920u);
  Choose(1);
}

// The stage goes on growing light behind it.
TEST_F(CreationRoad, BeginsWhileTheStageIsStillDark) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  LogIn("ben", "ben");
  // Waits for the list and its one character but not for the light, so that creation begins while
  // the fade is still running.
  ASSERT_TRUE(app_->Until([&] {
    return Screens().Shown() == StartScreen::Characters && Scene().Characters().size() == 1;
  }));
  Creation().SetUpCharacterCreation();
  EXPECT_TRUE(app_->Until([&] { return Scene().Idols().IdolStageReached(); }));
  const auto& fade = *Screens().Owner().Find<hud::ScreenFade>();
  EXPECT_TRUE(app_->Until([&] { return fade.Alpha == 0; }));
}

// Counts the object itself too: one with two childless children gives 3.
int CountWithBelow(const engine::Object& object) {
  int count = 1;
  for (const engine::Object* child : object.Children()) count += CountWithBelow(*child);
  return count;
}

TEST_F(CreationRoad, LoginsAndLogoutsLeaveNothingBehind) {
  Begin();
  int objects = 0;
  for (int visit = 0; visit < 3; ++visit) {
    ASSERT_TRUE(ReachScreen(StartScreen::Login));
    // The land itself comes and goes with the camera.
    const int now = static_cast<int>(app_->Engine().Objects().LiveObjects()) -
                    CountWithBelow(*Scene().World()->Root());
    // Visit 0 is counted before any login and visit 1 after the first logout, when things made
    // once and kept may have been added. So visit 1 sets the number that visit 2 must match.
    if (visit > 1) EXPECT_EQ(now, objects) << "after visit " << visit;
    objects = now;
    LogIn("anna", "anna");
    ASSERT_TRUE(ReachCharacters(2));
    Flow().Close();
  }
}

}  // namespace
}  // namespace tests
