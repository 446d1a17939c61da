/*
 * Drives the model viewer in a running app as a user would: switches choose the model, gear and
 * clip, buttons are clicked where they lie on the screen, and the figure is read back for its
 * clip, parts and alpha. Start must come first, as it sets the `app_` and `viewer_` that Press and
 * the tests use.
 */
#include "devtools/viewer/model_viewer.h"

#include <gmock/gmock.h>

#include "devtools/dev_tools.h"
#include "engine/core/clock.h"
#include "engine/core/scene.h"
#include "engine/graphics/renderer.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "gamedata/tables/object_row.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "support/screen_test.h"

namespace devtools {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

class ModelViewerTest : public testing::Test {
 protected:
  // The app with the sample game's bodies, and these switches.
  void Start(std::vector<std::string> arguments) {
    arguments.insert(arguments.end(), {"-pk2dir", tests::SampleGame().string()});
    app_ = std::make_unique<tests::AppTester>(std::move(arguments), JoinDevTools,
                                              engine::ScreenKind::WhenRead);
    app_->Start();
    // Borrowed from the app's scene, so it is good only as long as `app_` lives.
    viewer_ = app_->Engine().Objects().FindAll<ModelViewer>().front();
    ASSERT_TRUE(app_->Until([&] { return viewer_->Shows(); }));
    // At 50 frames a second each step is worth 0.02 seconds, so 50 steps are one second.
    app_->Engine().Time().SetCaptureRate(50);
  }
  void Press(std::string_view control) {
    auto& engine = app_->Engine();
    engine.StepFrame();
    const auto point = engine.Interface().PointOn(*viewer_, control);
    ASSERT_TRUE(point) << control;
    // The click is only scripted here; the frames after it carry it out.
    engine.Inputs().Script().Click(engine::ScriptMoment::Frame(0), *point);
    for (int frame = 0; frame < 3; ++frame) engine.StepFrame();
  }

  std::unique_ptr<tests::AppTester> app_;
  ModelViewer* viewer_ = nullptr;
};

TEST_F(ModelViewerTest, ShowsADressedFigureThatDoesWhatItsButtonsSay) {
  Start({"-model", "1909", "-equip", "4866,4902,4038+9,9999999", "-anim", "DEATH"});
  EXPECT_THAT(viewer_->Report(), HasSubstr(" bones, "));
  // Four were asked for: 9999999 isn't counted, and doesn't keep the others from being worn.
  EXPECT_THAT(viewer_->Report(), HasSubstr("3 items worn, "));
  const world::BodyModel& body = *viewer_->Body();
  EXPECT_TRUE(body.IsPlaying(world::ClipId::Death));
  Press("attack");
  EXPECT_TRUE(body.IsPlaying(world::ClipId::Attack));
  Press("attack");
  EXPECT_TRUE(body.IsPlaying(world::ClipId::SecondAttack));
  tests::SavePicture("model-viewer", app_->Engine().Screen().Read());

  // Counted afresh at each call, since "gear" changes which renderers are found.
  const auto shownParts = [&] {
    return std::ranges::count_if(
        body.Root().OwnScene().FindAll<engine::Renderer>(),
        [&](const engine::Renderer* part) { return part->Owner().IsBelow(body.Root()); });
  };
  const auto dressed = shownParts();
  Press("gear");
  EXPECT_LT(shownParts(), dressed);
  Press("gear");
  EXPECT_EQ(shownParts(), dressed);
  Press("tint");
  Press("fade");
  for (int frame = 0; frame < 50; ++frame) app_->Engine().StepFrame();
  EXPECT_FLOAT_EQ(body.Alpha(), 0.3f);
  tests::SavePicture("model-viewer-faded", app_->Engine().Screen().Read());

  const float before = viewer_->Orbit().x;
  for (int frame = 0; frame < 50; ++frame) app_->Engine().StepFrame();
  // One second turns the view by 25 degrees. The remainder takes care of a full turn: from 350 to
  // 15 the difference is -335, which becomes 25.
  EXPECT_NEAR(std::remainder(viewer_->Orbit().x - before, 360), 25, 0.1);
  Press("back");
  EXPECT_FALSE(viewer_->Shows());
  // The viewer has let go of the figure, so `body` may not be used from here on.
  EXPECT_EQ(viewer_->Body(), nullptr);
}

TEST_F(ModelViewerTest, SaysWhyThereIsNothingToSee) {
  Start({"-model", "77"});
  EXPECT_EQ(viewer_->Report(), "This object has no 3D model.");
}

}  // namespace
}  // namespace devtools
