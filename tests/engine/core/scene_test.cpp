/*
 * Steps an engine without a screen frame by frame and checks which calls components get, in what
 * order, and when objects come and go. Told components append to one shared list; CallsOfFrame
 * empties it, steps a frame and hands back what that frame added, while calls made outside a frame
 * are read from the list directly. The clock is set to ten frames a second, so results don't
 * depend on how fast the test runs.
 */
#include "engine/core/scene.h"

#include <gmock/gmock.h>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/log.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Shared by the Told of any engine. The fixture empties it, as the end of an earlier test's engine
// may have added to it.
std::vector<std::string> calls;

// Writes down each call under its name.
struct Told : Component {
  std::string Name = "?";
  // The apostrophe tells a clone's calls from those of its model: a copy of p speaks as p'.
  void CopyFields(const Told& from) { Name = from.Name + "'"; }
  void Say(const char* what) const { calls.push_back(Name + " " + what); }
  void OnCreated() override { Say("created"); }
  void OnEnabled() override { Say("enabled"); }
  void OnStart() override { Say("start"); }
  void OnFrame() override { Say("frame"); }
  void OnLateStep() override { Say("late"); }
  void OnQuitting() override { Say("quitting"); }
  void OnDisabled() override { Say("disabled"); }
  void OnDestroyed() override { Say("destroyed"); }
};

struct Early : Told {
  // Below the order of a plain Told, so its frame step comes first; 900 puts its late step last,
  // and the step added at 100 falls between.
  static constexpr int FrameOrder = -10;
  static constexpr int LateOrder = 900;
  void OnCreated() override {
    AddLateStep(100, [this] { Say("late 100"); });
  }
};

class SceneTest : public testing::Test {
 protected:
  SceneTest() {
    engine.Time().SetCaptureRate(10);
    calls.clear();
  }
  std::vector<std::string> CallsOfFrame() {
    calls.clear();
    engine.StepFrame();
    return std::exchange(calls, {});
  }
  Engine engine{{.Screen = ScreenKind::None}};
  Scene& scene = engine.Objects();
};

TEST_F(SceneTest, TellsAComponentItsLife) {
  Object& object = scene.Create("object");
  Told& told = object.Add<Told>();
  // Add makes both calls before it returns, hence the question mark: the name is set afterwards.
  EXPECT_THAT(calls, ElementsAre("? created", "? enabled"));
  told.Name = "a";
  EXPECT_THAT(CallsOfFrame(), ElementsAre("a start", "a frame", "a late"));
  told.SetEnabled(false);
  EXPECT_THAT(calls, ElementsAre("a disabled"));
  EXPECT_THAT(CallsOfFrame(), IsEmpty());
  told.SetEnabled(true);
  // No second start: that call came in the first frame and isn't repeated.
  EXPECT_THAT(CallsOfFrame(), ElementsAre("a frame", "a late"));
  const Handle<Told> handle = told;
  object.Destroy();
  // Handles and Find forget the object at once, while disabled and destroyed are told in the next
  // frame.
  EXPECT_FALSE(handle);
  EXPECT_EQ(scene.Find("object"), nullptr);
  EXPECT_THAT(CallsOfFrame(), ElementsAre("a disabled", "a destroyed"));
  EXPECT_EQ(scene.LiveObjects(), 0u);
}

TEST_F(SceneTest, CreatesPartsOfAnInactiveObjectOnceItIsActive) {
  Object& templates = scene.Create("Templates");
  templates.SetActive(false);
  Object& below = scene.Create("prototype", &templates);
  below.Add<Told>().Name = "p";
  EXPECT_THAT(CallsOfFrame(), IsEmpty());
  Object& clone = scene.Clone(below);
  // The clone isn't held back by the inactive templates, and its fields are copied before it is
  // told created: the name already has its apostrophe.
  EXPECT_THAT(calls, ElementsAre("p' created", "p' enabled"));
  EXPECT_THAT(CallsOfFrame(), ElementsAre("p' start", "p' frame", "p' late"));
  clone.Destroy();
  below.Destroy();
  // Nothing from p itself: it was never created, so it has no end to tell.
  EXPECT_THAT(CallsOfFrame(), ElementsAre("p' disabled", "p' destroyed"));
}

TEST_F(SceneTest, RunsStepsByOrderThenByAdding) {
  Object& object = scene.Create("object");
  object.Add<Told>().Name = "a";
  object.Add<Told>().Name = "b";
  object.Add<Early>().Name = "early";
  EXPECT_THAT(CallsOfFrame(),
              ElementsAre("early start", "a start", "b start", "early frame", "a frame", "b frame",
                          "a late", "b late", "early late 100", "early late"));
}

TEST_F(SceneTest, GoesOnWhenAComponentThrows) {
  struct Broken : Component {
    void OnFrame() override { throw std::out_of_range("no such gate"); }
  };
  std::vector<std::string> logged;
  std::string stack;
  const auto hearing = ReceiveLog(LogThread::Logging, [&](const LogLine& line) {
    logged.push_back(line.Text);
    stack = line.Stack();
  });
  Object& object = scene.Create("object");
  object.Add<Broken>();
  object.Add<Told>().Name = "a";
  // The throw ends Broken's own step; the component after it still gets its calls in the same
  // frame.
  EXPECT_THAT(CallsOfFrame(), ElementsAre("a start", "a frame", "a late"));
  EXPECT_THAT(logged, ElementsAre("out_of_range: no such gate"));
  EXPECT_THAT(stack, testing::HasSubstr("Broken::OnFrame () in tests/engine/core/scene_test.cpp:"));
  EXPECT_THAT(stack, testing::Not(testing::HasSubstr("0x")));
}

TEST_F(SceneTest, TellsWhatTheStepsOfEachClassTake) {
  scene.Create("a").Add<Told>();
  scene.Create("b").Add<Told>();
  scene.MeasureSteps(true);
  for (int i = 0; i < 2; ++i) engine.StepFrame();
  const auto times = scene.StepTimes();
  ASSERT_EQ(times.size(), 1u);
  EXPECT_EQ(times[0].Name, "Told");
  EXPECT_GT(times[0].Frame, 0);
}

TEST_F(SceneTest, DestroysAndAddsInTheMiddleOfAStep) {
  struct Restless : Component {
    void OnFrame() override {
      // Walks the children while it destroys them, and adds others meanwhile.
      for (Object* child : Owner().Children()) {
        child->Destroy();
        // Each turn adds a child to the list being walked, and the walk must still come to an end.
        OwnScene().Create("new", &Owner()).Add<Told>().Name = "new";
      }
      Owner().Parent()->Destroy();
    }
    void OnLateStep() override { calls.push_back("never"); }
  };
  Object& root = scene.Create("root");
  Object& restless = scene.Create("restless", &root);
  restless.Add<Restless>();
  for (int i = 0; i < 9; ++i) scene.Create("old", &restless).Add<Told>().Name = "old";
  scene.Create("later").Add<Told>().Name = "other";
  CallsOfFrame();
  // Root, restless and what hung below them are gone within that one frame; later is left.
  EXPECT_EQ(scene.LiveObjects(), 1u);
  EXPECT_THAT(CallsOfFrame(), ElementsAre("other frame", "other late"));
}

TEST_F(SceneTest, DestroysAfterScaledSeconds) {
  scene.Create("short").DestroyAfter(0.3);
  scene.Create("gone before").DestroyAfter(0.3);
  // Its time is still to run out, and must then do no harm to anything else.
  scene.Find("gone before")->Destroy();
  for (int i = 0; i < 2; ++i) engine.StepFrame();
  // Two frames make 0.2 s, short of 0.3; four make 0.4. The third is left open, as sums of 0.1
  // round.
  EXPECT_NE(scene.Find("short"), nullptr);
  for (int i = 0; i < 2; ++i) engine.StepFrame();
  EXPECT_EQ(scene.LiveObjects(), 0u);
}

TEST_F(SceneTest, ClearsAllButWhatSurvives) {
  Object& kept = scene.Create("kept", &scene.Create("above"));
  scene.Create("below", &kept);
  kept.SurviveClear(true);
  scene.Create("beside", kept.Parent());
  scene.Create("other");
  scene.Clear();
  engine.StepFrame();
  // Above stays because kept hangs from it, and below because it hangs from kept; beside and other
  // go.
  EXPECT_EQ(scene.LiveObjects(), 3u);
  EXPECT_NE(scene.Find("below"), nullptr);
}

TEST_F(SceneTest, FindsWhatIsActive) {
  struct Other : Component {};
  Object& root = scene.Create("root");
  Object& left = scene.Create("left", &root);
  Object& deep = scene.Create("deep", &left);
  Told& told = deep.Add<Told>();
  Other& other = root.Add<Other>();
  EXPECT_EQ(root.FindInChildren<Told>(), &told);
  EXPECT_EQ(deep.FindInAncestors<Other>(), &other);
  EXPECT_EQ(root.FindBelow("deep"), &deep);
  EXPECT_TRUE(deep.IsBelow(root));
  EXPECT_THAT(scene.FindAll<Component>(), ElementsAre(&told, &other));
  left.SetActive(false);
  EXPECT_EQ(root.FindInChildren<Told>(), nullptr);
  EXPECT_EQ(root.FindInChildren<Told>(true), &told);
  EXPECT_THAT(scene.FindAll<Component>(), ElementsAre(&other));
  // This would close a ring, as deep is below root.
  EXPECT_THROW(root.SetParent(&deep), std::invalid_argument);
}

TEST_F(SceneTest, EndsEverythingWithTheEngine) {
  {
    Engine other{{.Screen = ScreenKind::None}};
    other.Objects().Create("object").Add<Told>().Name = "a";
    other.StepFrame();
    // Leaves just what the engine's destructor tells at the closing brace.
    calls.clear();
  }
  EXPECT_THAT(calls, ElementsAre("a quitting", "a disabled", "a destroyed"));
}

}  // namespace
}  // namespace engine
