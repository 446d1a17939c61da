/*
 * Checks how a text path finds, writes and calls members that objects list by name in a member
 * table. Two small structs stand for a window and the interface holding it, and failures are
 * compared by the text of their exception.
 */
#include "devtools/console/member_path.h"

#include <gmock/gmock.h>

namespace devtools {
namespace {

struct Panel : engine::NamedMembers {
  bool Open = false;
  int Page = 0, Refreshed = 0;
  float Scale = 1;
  Panel* Inner = nullptr;
  void Members(engine::MemberTable& table) override {
    table.Add("Open", Open);
    table.Add("Scale", Scale);
    // Both operations share a name and differ in their arguments. Refresh() adds 1 and Refresh(5)
    // adds 5, which makes the 6 expected below.
    table.AddOperation("Refresh", [this](int times) { Refreshed += times; });
    table.AddOperation("Refresh", [this] { ++Refreshed; });
    table.AddOperation("SetPage", [this](int page) { Page = page; });
    if (Inner) table.Add("Inner", *Inner);
  }
};

struct Hud : engine::NamedMembers {
  Panel Quest, List, Row, Deep;
  void Members(engine::MemberTable& table) override { table.Add("Quest", Quest); }
};

struct MemberPathTest : testing::Test {
  Hud Shown;
  Panel App;
  MemberPathTest() {
    // The panels form a ring, Quest to List to Row to Deep and back, so a walk without a limit or
    // a memory of its visits would never end.
    Shown.Quest.Inner = &Shown.List;
    Shown.List.Inner = &Shown.Row;
    Shown.Row.Inner = &Shown.Deep;
    Shown.Deep.Inner = &Shown.Quest;
  }
  std::string Invoke(std::string_view path) {
    try {
      InvokeDevMethodPath(Shown, App, path);
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  }
};

TEST_F(MemberPathTest, OpensWritesAndRunsByName) {
  // A path starts at Shown, and a leading @ makes it start at App instead.
  for (const char* path : {"Quest", "@Open=true", "Quest.Inner.Scale=1.5", "Quest.SetPage(2)",
                           "Quest.Refresh()", "Quest.Refresh(5)"})
    EXPECT_EQ(Invoke(path), "");
  EXPECT_TRUE(Shown.Quest.Open && App.Open);
  EXPECT_EQ(Shown.List.Scale, 1.5f);
  EXPECT_EQ(Shown.Quest.Page, 2);
  EXPECT_EQ(Shown.Quest.Refreshed, 6);
}

TEST_F(MemberPathTest, SaysWhatItMisses) {
  // Dots split a path even inside parentheses, so SetScale(1.5) is looked up as the member
  // "SetScale(1". A dot after an equals sign belongs to the value, as Scale=1.5 shows above.
  const std::pair<const char*, const char*> cases[] = {
      {"@", "no member  on Panel"},
      {"=1", "no member =1 on Hud"},
      {"Quest.Open.On", "nothing at Quest.Open.On"},
      {"Quest.Open=no", "\"no\" is no truth value"},
      {"Quest.SetPage()", "no method SetPage()"},
      {"Quest.Close(3)", "no method Close(3)"},
      {"Quest)", "no method Quest)"},
      {"SetScale(1.5)", "no member SetScale(1 on Hud"}};
  for (const auto& [path, error] : cases) EXPECT_EQ(Invoke(path), error);
}

TEST_F(MemberPathTest, ClosesWhatIsHeldButNothingDeeper) {
  for (Panel* panel : {&Shown.Quest, &Shown.List, &Shown.Row}) panel->Open = true;
  std::set<engine::NamedMembers*> visited;
  // From depth 0 it closes Quest, which the Hud holds, and List, which Quest holds, but leaves Row
  // one step further down.
  CloseOpenFlagsByReflection(Shown, 0, visited);
  EXPECT_FALSE(Shown.Quest.Open || Shown.List.Open);
  EXPECT_TRUE(Shown.Row.Open);
}

}  // namespace
}  // namespace devtools
