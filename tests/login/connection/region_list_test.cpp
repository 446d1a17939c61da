/*
 * Checks how lists of server regions are read, written and chosen from. Parsed and Described turn
 * a result, or the exception thrown instead of it, into one line of text, so a table row can hold
 * good and refused input alike. Lists come in as JSON, as the binary division data with its port
 * text, or as a short typed line. The last test picks an index out of such a list from a saved
 * name and measured pings.
 */
#include "login/connection/region_list.h"

#include <gmock/gmock.h>

namespace login {
namespace {

std::string Described(const RegionList& regions) {
  std::string all;
  for (const GatewayRegion& region : regions) all += (all.empty() ? "" : ", ") + region.ToString();
  return all;
}

// The "!! " in front keeps a refusal apart from a list that was read but kept nothing, which gives
// "".
std::string Parsed(const std::string& json) {
  try {
    return Described(ParseRegionsJson(json));
  } catch (const std::exception& error) {
    return std::string("!! ") + error.what();
  }
}

std::string WithEntries(const std::string& entries) {
  return R"({"format":1,"regions":[)" + entries + "]}";
}

// Unusable entries are dropped one by one, while a wrong outer shape throws. In the first row port
// 15779.9 is cut to 15779, "eu" repeats " EU " once case and blanks are ignored, and EU stays
// before Same because equal orders keep their place.
TEST(RegionListTest, KeepsTheEntriesThatCanBeUsed) {
  const struct {
    std::string Json, Regions;
  } cases[] = {
      {WithEntries(R"({"name":" EU ","host":"eu.example","port":15779.9,"order":2},
                      {"name":"eu","host":"other","port":1},
                      {"name":"Asia","host":"1.2.3.4","port":15780,"order":1},
                      {"name":"Same","host":"::1","port":1,"order":2})"),
       "Asia 1.2.3.4:15780, EU eu.example:15779, Same ::1:1"},
      {WithEntries(R"({"name":"A","host":"a b","port":1}, {"name":"A","host":"a_b","port":1},
                      {"name":"A","host":"a","port":0}, {"name":"A","host":"a","port":70000},
                      {"name":"A","host":"a","port":"1"}, {"name":" ","host":"a","port":1},
                      {"name":"A","host":"a","port":1,"enabled":false}, 7, null,
                      {"name":"A","host":")" +
                   std::string(254, 'a') + R"(","port":1})"),
       ""},
      {"[]", "!! not an object"},
      {"{}", "!! no regions list"},
      {R"({"format":2,"regions":[]})", "!! format 2 is newer than 1"},
  };
  for (const auto& [json, regions] : cases) EXPECT_EQ(Parsed(json), regions) << json;
  // The rest of this message is the JSON reader's own wording, so just the prefix is compared.
  EXPECT_THAT(Parsed("{"), testing::StartsWith("!! "));

  std::string many;
  for (int i = 0; i < 25; ++i)
    many += (i ? "," : "") + std::string(R"({"name":"R)") + std::to_string(i) +
            R"(","host":"h","port":1,"order":)" + std::to_string(-i) + "}";
  // The limit of 20 works on the order in the file, before sorting: R0 to R19 are kept, and R19
  // leads with order -19. Sorting first would have put R24 in front.
  const RegionList kept = ParseRegionsJson(WithEntries(many));
  EXPECT_EQ(kept.size(), 20u);
  EXPECT_EQ(kept.front().Name, "R19");
}

TEST(RegionListTest, WritesWhatItReadsBack) {
  const RegionList regions{{"A \"b\" \\ \n", "a.example", 1, -3}, {"Zo\u00EB", "::1", 2, 0}};
  const std::string json = RegionsToJson(regions);
  EXPECT_EQ(json,
            R"({"format":1,"regions":[{"name":"A \"b\" \\ \u000a","host":"a.example","port":1,)"
            R"("order":-3,"enabled":true},{"name":"Zoë","host":"::1","port":2,"order":0,)"
            R"("enabled":true}]})");
  // The name comes back without its trailing blank and line break, since reading trims it.
  EXPECT_EQ(Described(ParseRegionsJson(json)), "A \"b\" \\ a.example:1, Zo\u00EB ::1:2");
}

// A length in four bytes, lowest first, then the text and a zero byte that the length leaves out.
// Just the lowest byte is filled, so the text may have at most 255 bytes.
std::string Text(std::string_view text) {
  return std::string{static_cast<char>(text.size()), 0, 0, 0} + std::string(text) + '\0';
}

// A division takes its first usable host, so "bad host" is passed over for one.example. Cutting
// three bytes off the end breaks the last text: Two is lost and One stays. A length of four 0xFF
// bytes must end the reading instead of running past the data.
TEST(RegionListTest, ReadsTheDivisionsOfTheGameAsFarAsTheyAreWhole) {
  const std::string two = std::string("\x16\x02") + Text("One") + "\x02" + Text("bad host") +
                          Text("one.example") + Text("Two") + "\x01" + Text("two.example");
  const struct {
    std::string Divisions, Port, Regions;
  } cases[] = {
      {two, "15779\r\n", "One one.example:15779, Two two.example:15779"},
      {two.substr(0, two.size() - 3), "15779", "One one.example:15779"},
      {two, "65536", ""},
      {two, "", ""},
      {"\x16", "15779", ""},
      {std::string("\x16\x01") + "\xFF\xFF\xFF\xFF", "15779", ""},
      {std::string("\x16\x01") + Text("One") + "\x01" + Text("bad host"), "15779", ""},
  };
  for (const auto& [divisions, port, regions] : cases)
    EXPECT_EQ(Described(RegionsFromDivisionInfo(engine::AsBytes(divisions), engine::AsBytes(port))),
              regions);
  // The last @ parts name from host, which lets a name contain one. Entries without a name, an @
  // or a numeric port are left out.
  EXPECT_EQ(Described(ParseRegionList("A@b@host:1;@x:2;B:3;C@c:x;D@d:4")), "A@b host:1, D d:4");
}

// A saved name wins whatever the pings say: "asia" gives 1 although that region has no ping.
// Otherwise the lowest ping counts, the earlier region wins a tie, and with no pings the first is
// taken. An empty list gives -1.
TEST(RegionListTest, PicksTheSavedRegionElseTheFastest) {
  const RegionList regions{{"EU", "a", 1}, {"Asia", "b", 1}, {"US", "c", 1}};
  const struct {
    const char* Saved;
    std::vector<Ping> Pings;
    int Index;
  } cases[] = {{"asia", {1, {}, 2}, 1},
               {"", {80, {}, 80}, 0},
               {"", {{}, 90, 80}, 2},
               {"gone", {{}, {}, {}}, 0},
               {"", {}, 0}};
  for (const auto& [saved, pings, index] : cases)
    EXPECT_EQ(PickRegion(regions, saved, pings), index) << saved;
  EXPECT_EQ(PickRegion({}, "EU", {}), -1);
  EXPECT_EQ((std::array{PingClass(99), PingClass(100), PingClass(200), PingClass(201)}),
            (std::array{0, 1, 1, 2}));
}

}  // namespace
}  // namespace login
