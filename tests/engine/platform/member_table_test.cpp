/*
 * Registers the fields of a struct by name, then reads and writes them as texts through the table.
 * The table's entries reach into the struct itself, so a Set through the table changes window.
 * Wrong names and unreadable texts are expected to throw with an exact message.
 */
#include "engine/platform/member_table.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

enum class Page : std::uint8_t { Held, Done = 4 };

TEST(MemberTable, ReadsAndWritesValuesAsTexts) {
  struct Window : NamedMembers {
    bool Open = false;
    Page Shown = Page::Held;
    std::string Title = "Quests";
    float Scale = 1;
    const int Kind = 3;
    void Members(MemberTable& table) override {
      table.Add("Open", Open);
      table.Add("Shown", Shown);
      table.Add("Title", Title);
      table.Add("Scale", Scale);
      // A const field can be read, but its Set stays empty, so callers have to test Set before
      // calling it.
      table.Add("Kind", Kind);
    }
  } window;
  const MemberTable table(window);
  // Blanks around a truth value are skipped, and the next line shows that the case of a choice
  // doesn't matter.
  table.Find("Open").Set(" true");
  table.Find("Shown").Set("done");
  table.Find("Title").Set("a b");
  std::string read;
  for (const Member& member : table.Members) read += member.Get() + ";";
  EXPECT_EQ(read, "True;Done;a b;1;3;");
  EXPECT_FALSE(table.Find("Kind").Set);

  const struct {
    const char *Name, *Text, *Error;
  } cases[] = {{"Foo", "1", "no member Foo on Window"},
               {"Open", "no", "\"no\" is no truth value"},
               {"Shown", "Lost", "\"Lost\" is no choice here"},
               {"Scale", "wide", "\"wide\" is no number"}};
  for (const auto& each : cases)
    EXPECT_THAT([&] { table.Find(each.Name).Set(each.Text); },
                testing::Throws<std::exception>(
                    testing::Property(&std::exception::what, testing::StrEq(each.Error))));
  // The refused text "no" has left the earlier value in place.
  EXPECT_TRUE(window.Open);
}

}  // namespace
}  // namespace engine
