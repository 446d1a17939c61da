/*
 * Checks how records turn into JSON and back, and how broken JSON is refused. A record names its
 * members once in Fields, and that list serves both directions. Reading begins with a default
 * record and replaces what the text holds in a fitting kind.
 */
#include <gmock/gmock.h>
#include <stdexcept>

#include "engine/platform/json_record.h"

namespace engine {
namespace {

enum class Kind { None, Sword = 3 };

struct Slot {
  // Defaults other than zero show whether reading has left a missing member alone.
  int Count = 7;
  std::string Name = "none";
  // auto& takes a constant record for writing as well as a changeable one for reading.
  static void Fields(auto& slot, auto&& field) {
    field("count", slot.Count);
    field("name", slot.Name);
  }
  friend bool operator==(const Slot&, const Slot&) = default;
};

// Has one member for each kind of value the records are tested with, a nested record among them.
struct Bag {
  std::uint8_t Size = 1;
  float Weight = 0.1f;
  bool Open = false;
  Kind What = Kind::None;
  std::vector<Slot> Slots;
  std::map<std::string, int> Marks;
  std::optional<int> Owner;
  static void Fields(auto& bag, auto&& field) {
    field("size", bag.Size);
    field("weight", bag.Weight);
    field("open", bag.Open);
    field("what", bag.What);
    field("slots", bag.Slots);
    field("marks", bag.Marks);
    field("owner", bag.Owner);
  }
  friend bool operator==(const Bag&, const Bag&) = default;
};

TEST(JsonRecord, WritesInOrderAndReadsBack) {
  const Bag bag{5, 0.3f, true, Kind::Sword, {{2, "é"}}, {{"b", 1}}, 9};
  const std::string text = RecordText(bag);
  // Members come in the order of Fields, an enum as its number, and 0.3f in its shortest form, not
  // as 0.30000001.
  EXPECT_EQ(text, R"({"size":5,"weight":0.3,"open":true,"what":3,"slots":[{"count":2,"name":"é"}],)"
                  R"("marks":{"b":1},"owner":9})");
  EXPECT_EQ(ReadRecord<Bag>(text), bag);
}

TEST(JsonRecord, KeepsDefaultsForWhatIsMissingOrOfAnotherKind) {
  // Nothing is converted between kinds: "9" is no number, true no weight and 1 no bool. The
  // unknown "new" is passed over.
  EXPECT_EQ(ReadRecord<Bag>(R"({"size":"9","weight":true,"open":1,"slots":{},"new":0})"), Bag());
  EXPECT_EQ(ReadRecord<Bag>("[]"), Bag());
  const Bag bag = ReadRecord<Bag>(R"({"size":300,"slots":[{"name":"x"},{"count":-1e99}]})");
  // Numbers out of range go to the nearest limit: 300 becomes 255.
  EXPECT_EQ(bag.Size, 255);
  EXPECT_EQ(bag.Slots[0], (Slot{7, "x"}));
  EXPECT_EQ(bag.Slots[1].Count, std::numeric_limits<int>::min());
}

TEST(Json, RefusesWhatIsBroken) {
  // The long row of brackets must end in an exception, not in an exhausted stack.
  for (const std::string& bad : {std::string(), std::string("{"), std::string("{\"a\":1,}"),
                                 std::string("\"\xFF\""), std::string(100'000, '[')})
    EXPECT_THROW(ParseJson(bad), std::runtime_error);
  try {
    ParseJson("[1 2]");
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_THAT(error.what(), testing::StartsWith("no valid JSON: parse error at line 1"));
  }
  // Writing is milder than reading: a byte that is no UTF-8 becomes the replacement character.
  EXPECT_EQ(JsonText("\xFF"), "\"\uFFFD\"");
}

}  // namespace
}  // namespace engine
