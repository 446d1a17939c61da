#include "engine/platform/member_table.h"

#include <gmock/gmock.h>
#include <memory>

namespace engine {
namespace {

enum class Page : std::uint8_t { Held, Done = 4 };

struct Row {
  float Scale = 1;
  static void Members(auto&& list) { list("Scale", &Row::Scale); }
};

struct Window {
  bool Open = false;
  Page Shown = Page::Held;
  std::string Title = "Quests";
  const int Kind = 3;
  Row First;
  std::unique_ptr<Row> Second;
  int Refreshed = 0;

  void Refresh() { ++Refreshed; }
  void Turn(Page to) { Shown = to; }

  static void Members(auto&& list) {
    list("Open", &Window::Open);
    list("Shown", &Window::Shown);
    list("Title", &Window::Title);
    list("Kind", &Window::Kind);
    list("First", &Window::First);
    list("Second", &Window::Second);
    list("Refresh", &Window::Refresh);
    list("Refresh", [](Window& window, int times) { window.Refreshed += times; });
    list("Turn", &Window::Turn);
  }
};

std::string ErrorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

TEST(MemberTable, ReadsWritesAndCallsByName) {
  Window window;
  const NamedObject named(window);
  named.Write("Open", " true");
  named.Write("Shown", "done");
  named.Write("Title", "a b");
  named.Inner("First")->Write("Scale", "1.5");
  EXPECT_TRUE(window.Open);
  EXPECT_EQ(named.Read("Open") + named.Read("Shown") + named.Read("Title"), "TrueDonea b");
  EXPECT_EQ(window.First.Scale, 1.5f);

  EXPECT_FALSE(named.Inner("Second"));
  window.Second = std::make_unique<Row>();
  EXPECT_EQ(named.Inner("Second")->Address(), window.Second.get());

  named.Call("Refresh");
  named.Call("Refresh", "5");
  named.Call("Turn", "0");
  EXPECT_EQ(window.Refreshed, 6);
  EXPECT_EQ(window.Shown, Page::Held);
}

TEST(MemberTable, SaysWhatItMisses) {
  Window window;
  const NamedObject named(window);
  const struct {
    std::function<void()> Call;
    const char* Error;
  } cases[] = {
      {[&] { named.Write("Foo", "1"); }, "no member Foo on Window"},
      {[&] { named.Write("Kind", "1"); }, "no member Kind on Window"},
      {[&] { (void)named.Read("First"); }, "no member First on Window"},
      {[&] { named.Call("Turn"); }, "no method Turn()"},
      {[&] { named.Call("Close", "3"); }, "no method Close(3)"},
      {[&] { named.Write("Open", "no"); }, "\"no\" is no truth value"},
      {[&] { named.Write("Shown", "Lost"); }, "\"Lost\" is no choice here"},
      {[&] { named.Call("Refresh", "1.5"); }, "\"1.5\" is no whole number that fits"},
  };
  for (const auto& each : cases) EXPECT_EQ(ErrorOf(each.Call), each.Error);
}

}  // namespace
}  // namespace engine
