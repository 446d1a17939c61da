/*
 * Runs the smoke check, which stages the parts of the interface, draws them and reports a row for
 * each, inside a whole app. The fixture starts a sample world, steps frames until a check is done,
 * and can write down the state that a check must leave as it was. The tests cover a full run, a
 * run while joined to a server, and windows made to fail in known ways so that the reported reason
 * can be compared.
 */
#include <ctime>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <iostream>

#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "devtools/dev_tools.h"
#include "devtools/smoke/smoke_parts.h"
#include "devtools/smoke/smoke_run.h"
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/files.h"
#include "hud/game_hud.h"
#include "hud/registry/framed_window.h"
#include "hud/registry/window_rows.h"
#include "net/records/buffs.h"
#include "net/records/field_printer.h"
#include "net/records/own_character.h"
#include "options/options_store.h"
#include "support/app_tester.h"
#include "support/player.h"
#include "support/sample_game.h"
#include "world/entities/entity_manager.h"

namespace devtools {
namespace {

// Its clock is the test's own, so that no wait costs time.
class SmokeCheckTest : public testing::Test {
 protected:
  void SetUp() override {
    // Time moves on by a hundredth of a second at each reading, whatever the real time.
    app_.Clock = [this] { return now_ += 0.01; };
    app_.Start([](engine::Engine& engine) { engine.Screen().Resize(1280, 720); });
    ASSERT_TRUE(app_.Until([&] { return app_.Get<app::WorldHud>().Hud() != nullptr; }));
    // The interface can exist before it is fit to be checked, so the tests begin only once one
    // part passes.
    ASSERT_TRUE(app_.Until([&] { return Check({"PlayerInfo"}).IsSound(); }));
  }
  // All that a check may not change.
  std::string Kept() {
    const Stage& stage = app_.Get<Stage>();
    // A copy, so clearing the fields that change by themselves doesn't touch the game's own state.
    net::OwnCharacterState own = stage.Own();
    own.ServerTime = 0;                                                // it passes
    for (net::QuestMapMark& mark : own.QuestMarks) mark.EntityId = 0;  // who stands there is new
    std::string kept =
        fmt::format("{}\nselected {}\n", net::DescribeRecord<net::OwnCharacterData>(own),
                    stage.Entities().Selected);
    for (const hud::WindowRow& row : hud::WindowRows())
      if (const hud::HudWindow* window = Hud().Windows.Find(row.Name))
        kept += fmt::format("{} {} {},{}\n", row.Name, window->IsOpen(), window->Stands.MovedBy.x,
                            window->Stands.MovedBy.y);
    // Both must be saved before the file is read, or a change still held in memory would go
    // unnoticed.
    app_.Get<options::OptionsStore>().SaveOptions();
    app_.Engine().Stored().Save();
    return kept + engine::ReadTextFile(app_.Engine().Phone().Folders().Persistent / "preferences");
  }
  SmokeReport Check(std::vector<std::string> only) {
    SmokeReport report;
    // The routine fills report by reference, so this function must not return before the routine
    // has ended; the loop steps frames until then.
    const auto run = app_.App().Start(
        RunSmokeCheck(app_.Get<Stage>(), {.Only = std::move(only), .EveryWindow = true}, report));
    while (run) app_.Engine().StepFrame();
    return report;
  }
  hud::GameHud& Hud() { return *app_.Get<app::WorldHud>().Hud(); }

  // Declared before app_ and so destroyed after it, because the app's clock reads it.
  double now_ = 0;
  tests::AppTester app_{
      {"-world", "6418,1028", "-nostartcheck", "-pk2dir", tests::SampleGame().string()},
      JoinDevTools,
      engine::ScreenKind::WhenRead};
};

// Whoever breaks a part of the interface reads its name here.
TEST_F(SmokeCheckTest, EveryPartThatIsBuiltDraws) {
  const std::string before = Kept();
  const SmokeReport report = Check({});
  for (const SmokeRow& row : report.Rows)
    EXPECT_TRUE(row.IsOk() || row.Said == NotBuilt) << row.Key << ": " << row.Said;
  EXPECT_TRUE(report.IsSound()) << report.Summary();
  // There are more rows than listed parts because EveryWindow adds windows that have no entry of
  // their own.
  EXPECT_GT(report.Rows.size(), SmokeParts().size());
  std::cout << fmt::format("{}, {:.1f} s of processor time with the client's start\n",
                           report.Summary(), static_cast<double>(std::clock()) / CLOCKS_PER_SEC);

  EXPECT_EQ(Kept(), before);
  // A second run must end the same way for each row, which shows that the first left nothing
  // behind that matters to it.
  const SmokeReport again = Check({});
  ASSERT_EQ(again.Rows.size(), report.Rows.size());
  for (std::size_t i = 0; i < again.Rows.size(); ++i)
    EXPECT_EQ(again.Rows[i].IsOk(), report.Rows[i].IsOk()) << again.Rows[i].Key;
}

// Whoever plays on a server may run it too, and nobody there hears of what is staged.
TEST_F(SmokeCheckTest, LeavesAServerAlone) {
  const sample::PracticeServer server(sample::Quiet());
  const double behind = now_;
  app_.Session().Close();
  ASSERT_TRUE(app_.EnterWorld(server.Port(), "anna", "Aldis"));
  // Five seconds of the test's clock are about 500 readings. Starting earlier would let late
  // answers from the server change what Kept tells and look like the work of the check.
  ASSERT_TRUE(app_.Until([&] {
    return app_.Get<app::WorldHud>().Hud() && now_ > behind + 5 &&
           Kept().find("unsavedslots") == std::string::npos;  // it answers in its own time
  }));
  int sent = 0;
  app_.Session().PacketLogHook = [&](const net::Packet& packet, bool out) {
    constexpr int Ping = 0x8005;  // it only says that he is still there
    sent += out && packet.Opcode() != Ping;
  };
  const std::string before = Kept();
  const SmokeReport report = Check({});
  EXPECT_TRUE(report.IsSound()) << report.Summary();
  std::vector<std::string> onlyAlone;
  for (const SmokeRow& row : report.Rows)
    if (row.Said == OnlyAlone) onlyAlone.push_back(row.Key);
  // These two windows are staged only without a server. Their rows say so, and the report still
  // counts as sound.
  EXPECT_THAT(onlyAlone, testing::ElementsAre("win.PartyQuick", "win.Exchange"));
  EXPECT_EQ(sent, 0);
  EXPECT_EQ(Kept(), before);
  // Jumps past any delay and then steps frames, so that a message merely put off would be sent now
  // and counted.
  now_ += 10;  // what was put off doesn't come later either
  for (int i = 0; i < 20; ++i) app_.Engine().StepFrame();
  EXPECT_EQ(sent, 0);
}

// A window that can be spoilt in each way.
class SpoiltWindow final : public hud::FramedWindow {
 public:
  enum class Way { None, Sample, Drawing, Routine, Listener, OnlyFrame };
  explicit SpoiltWindow(hud::HudKit& kit) : FramedWindow("Storage", kit) {}

  Way Spoilt = Way::None;
  engine::Component* Runner = nullptr;
  std::function<void()> Hear;  // a message that somebody can't stand

  void Sample(std::string_view) override {
    if (Spoilt == Way::Sample) throw std::runtime_error("no sample");
    // Opened before the two faults below, so they strike a window that is already open.
    Open = true;
    if (Spoilt == Way::Listener) Hear();
    if (Spoilt == Way::Routine)
      Runner->Start([]() -> engine::Routine {
        co_await engine::NextFrame();
        throw std::runtime_error("no routine");
      });
  }

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override {
    if (Spoilt == Way::Drawing) throw std::runtime_error("no drawing");
    // With OnlyFrame the body stays empty, which throws nothing and can only be noticed by looking
    // at what was drawn.
    if (Spoilt != Way::OnlyFrame) gui.Fill({0, 50, size.x, 20}, {1, 1, 1, 1});
  }
};

class FarWindow final : public hud::HudWindow {
 public:
  explicit FarWindow(hud::HudKit& kit) : HudWindow("Deal", kit) {}
  void Sample(std::string_view) override { Open = true; }
  engine::Rect Draw(engine::Gui&, const hud::HudScreen&) override {
    // At -300 with a width of 200 the right edge is at -100, wholly off the screen. No drawing
    // call is made at either position.
    return Open ? engine::Rect{Left, 20, 200, 100} : engine::Rect{};
  }
  float Left = -300;
};

TEST_F(SmokeCheckTest, TellsWhyAPartFails) {
  using enum SpoiltWindow::Way;
  for (const char* name : {"Storage", "Deal"})  // the game's own make room
    if (hud::HudWindow* real = Hud().Windows.Find(name)) Hud().Windows.Unbind(*real);
  SpoiltWindow window(Hud());
  window.Runner = &app_.App();
  window.Hear = [this] {
    // The listener lasts only as long as this handle, so it hears the one packet injected below
    // and doesn't disturb later checks.
    const auto broken = app_.Session().On<net::BuffEnded>(
        [](const auto&) { throw std::runtime_error("no listener"); });
    app_.Session().InjectIncomingPacket(net::OpcodeTable::Game().Build(net::BuffEnded{}));
  };
  Hud().Windows.Bind(window);
  // The unspoilt window must pass first, or the failures below would prove nothing about their
  // causes.
  EXPECT_TRUE(Check({"win.storage"}).IsSound());
  const std::pair<SpoiltWindow::Way, std::string_view> Ways[] = {{Sample, "no sample"},
                                                                 {Drawing, "no drawing"},
                                                                 {Routine, "no routine"},
                                                                 {Listener, "no listener"},
                                                                 {OnlyFrame, "than its frame"}};
  for (const auto& [way, why] : Ways) {
    window.Spoilt = way;
    const SmokeReport report = Check({"win.storage"});
    ASSERT_EQ(report.Rows.size(), 1u);
    EXPECT_NE(report.Rows[0].Said.find(why), std::string::npos) << report.Rows[0].Said;
    EXPECT_TRUE(report.Summary().starts_with("SMOKE 0 ok, 1 failed: win.Storage"));
    EXPECT_FALSE(report.IsSound());
  }
  // The window is a local that dies before the app does, so it has to leave the list of windows
  // first.
  Hud().Windows.Unbind(window);
  FarWindow far(Hud());
  Hud().Windows.Bind(far);
  EXPECT_EQ(Check({"win.deal"}).Rows[0].Said, "it stands off the screen, at -300,20,200,100");
  far.Left = 300;
  EXPECT_EQ(Check({"win.deal"}).Rows[0].Said, "no more than its frame is drawn") << "nothing is";
  Hud().Windows.Unbind(far);
  // A name that matches no part makes the report unsound, so a mistyped name can't pass for a
  // success.
  EXPECT_FALSE(Check({"no such part"}).IsSound());
}

}  // namespace
}  // namespace devtools
