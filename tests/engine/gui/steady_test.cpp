/*
 * Proves that the interface stops allocating memory once nothing changes. Two components use
 * layout, scrolling, text fields, a turn and a clip; some frames warm everything up, and then the
 * allocation count must stand still over three more.
 */
#include <gmock/gmock.h>

#include "engine/core/allocations.h"
#include "gui_tester.h"

namespace engine {
namespace {

TEST(SteadyState, AnUnchangedPassAllocatesNothing) {
  GuiTester gui;
  std::string name = "Isolde", password = "harrow", letter = "several\nlines";
  Vec2 position{0};
  gui.Add([&](Gui& g) {
    const auto area = g.Area({0, 0, 300, 280});
    const auto view = g.Scroll("view", position);
    {
      const auto row = g.Row();
      g.Button("buy", g.Reserve(0, 30), "Buy");
      g.Toggle("warn", g.Reserve(0, 30), true, "Warn at low HP");
      g.Slider("volume", g.Reserve(0, 30), 3, 0, 10);
    }
    g.TextField("name", g.Reserve(0, 30), name);
    g.TextField("password", g.Reserve(0, 30), password, {.Mask = U'•'});
    g.TextField("letter", g.Reserve(0, 60), letter, {.Lines = true});
    g.Label(g.ReserveText("a text that wraps over several lines", g.Skin().Label, 80),
            "a text that wraps over several lines");
  });
  gui.Add([&](Gui& g) {
    g.SetAutomaticLayout(false);
    const auto depth = g.Depth(-1);
    const auto turned = g.Turn(10, {200, 100});
    // Of the 20 buttons about the first six lie inside this clip, so cut-off controls are covered
    // as well.
    const auto cut = g.Clip({180, 80, 60, 60});
    for (std::uint64_t i = 0; i < 20; ++i)
      g.Button({"turned", i}, {180, 80 + 10 * static_cast<float>(i), 50, 10}, "Turned");
  });
  gui.Frame();
  // Puts the keyboard into the name field, and the control key with 'a' marks its text, so a field
  // being edited is part of the measurement.
  gui.Press({20, 45});
  gui.Release({200, 45});
  gui.Key('a', true);
  for (int i = 0; i < 4; ++i) gui.Frame(), gui.Texts.EndFrame();
  ASSERT_TRUE(gui.System.HasKeyboard());

  const auto before = Allocations::SoFar().Count;
  // Shows that allocations are being counted at all; otherwise the comparison below would hold
  // without meaning anything.
  ASSERT_GT(before, 0);
  for (int i = 0; i < 3; ++i) gui.Frame(), gui.Texts.EndFrame();
  EXPECT_EQ(Allocations::SoFar().Count, before);
  EXPECT_TRUE(gui.Failures.empty());
}

}  // namespace
}  // namespace engine
