/*
 * Feeds hand-written tables to the row readers and checks which rows they keep, what stands in for
 * missing columns, and which row wins when keys repeat. `TableWriter` makes the bytes, `Read`
 * opens them as a `TextTableReader`, and the tables are built from that. Object and skill tables
 * take a list of parts, one for each file, whereas the others read from the reader directly.
 */
#include <gmock/gmock.h>

#include "gamedata/file_layouts.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_table.h"
#include "sample/files/table_writer.h"

namespace gamedata {
namespace {

using sample::TableWriter;
using testing::ElementsAre;
using testing::IsEmpty;

TextTableReader Read(const TableWriter& writer) {
  return TextTableReader(writer.Bytes());
}

// Parts keep the order of the files given, and that order decides between rows with the same id.
ObjectTable Objects(std::initializer_list<TableWriter> files) {
  std::vector<ObjectPart> parts;
  for (const TableWriter& file : files) {
    auto table = Read(file);
    parts.push_back(ReadObjectPart(table));
  }
  return ObjectTable(std::move(parts));
}

TEST(ObjectRows, ReadTheirColumnsAndDefaults) {
  using C = ObjectColumn;
  TableWriter file;
  file.Row({"1", "7", "SHORT"});
  file.Row()
      .Set(0, {"1", "8", "ITEM_EU_SWORD"})
      .Set(C::MallItem, {3, 1, 11, 5, 22, 35})  // only the lowest bits of types count
      .Set(C::Icon, "item\\sword.ddj")
      .Set(C::MaxStack, {1, "5000000000"})
      .Set(C::PhysicalAttack, "12:34");
  file.Row()
      .Set(0, {"1", "9", "MOB"})
      .Set(C::TypeId1, 1)
      .Set(C::MaxHp, 80)
      .Set(C::AnimationGroup, "xxx");
  file.Row({"1", "-1", "NO_ID"});
  file.Row({"1", "what", "NO_ID"});
  const ObjectTable objects = Objects({file});
  // The ids "-1" and "what" are no ids, so their rows are left out.
  ASSERT_EQ(objects.All().size(), 3u);

  const ObjectRow& bare = *objects.Find(7);
  EXPECT_EQ(bare.CodeName, "SHORT");
  // The row ends after its code name, so these are defaults: the three permissions are on. Without
  // types it is neither item nor creature.
  EXPECT_EQ(bare.CanSell + bare.CanTrade + bare.Usable, 3);
  EXPECT_EQ(bare.Allowed, 255);
  EXPECT_EQ(bare.PickWidth, 2);
  EXPECT_EQ(bare.IconPath, "");
  EXPECT_FALSE(bare.AsItem() || bare.AsCreature());

  const ObjectRow& sword = *objects.FindByCode("ITEM_EU_SWORD");
  EXPECT_EQ(ToText(sword), "8 ITEM_EU_SWORD [3,1,6,3]");
  EXPECT_EQ(sword.TypeWord(), 1 | 1 << 1 | 3 << 2 | 1 << 5 | 6 << 7 | 3 << 11);
  EXPECT_EQ(sword.Country, ObjectRow::Origin::European);
  EXPECT_EQ(sword.IconPath, "icon/item/sword.ddj");
  ASSERT_TRUE(sword.AsItem());
  // The price is beyond 32 bits, so it needs a wider field.
  EXPECT_EQ(sword.AsItem()->Price, 5000000000);
  EXPECT_EQ(sword.AsItem()->Slot, -1);
  EXPECT_EQ(sword.AsItem()->PhysicalAttack.Max, 34);

  ASSERT_TRUE(objects.Find(9)->AsCreature());
  EXPECT_EQ(objects.Find(9)->AsCreature()->MaxHp, 80);
  EXPECT_EQ(objects.Find(9)->AsCreature()->AnimationGroup, "");
}

TEST(ObjectRows, OfOneIdTheOneInServiceWinsElseTheFirst) {
  TableWriter first, second;
  first.Row({"0", "1", "OUT"}).Row({"1", "2", "FIRST"}).Row({"0", "3", "OUT_FIRST"});
  second.Row({"1", "1", "IN"}).Row({"1", "2", "SECOND"}).Row({"0", "3", "OUT_SECOND"});
  second.Row({"1", "4", "FIRST"});
  const ObjectTable objects = Objects({first, second});
  std::vector<std::string_view> codes;
  for (const ObjectRow& row : objects.All()) codes.push_back(row.CodeName);
  // Id 1 goes to the second file, whose row is in service; id 2 is in service twice and id 3 not
  // at all, so the first file keeps both. Row 4 repeats the code "FIRST", and a search by code
  // still finds id 2.
  EXPECT_THAT(codes, ElementsAre("IN", "FIRST", "OUT_FIRST", "FIRST"));
  EXPECT_EQ(objects.FindByCode("FIRST")->Id, 2u);
  EXPECT_FALSE(objects.FindByCode("SECOND"));
}

TEST(SkillRows, ReadTheirParametersByTag) {
  using C = SkillColumn;
  TableWriter file;
  // The return type has to be spelled out: a plain lambda would return a copy of the row, and the
  // later `Set` calls would be lost.
  const auto add = [&](int id, int level) -> sample::TableRow& {
    return file.Row()
        .Set(0, {"1", id})
        .Set(C::CodeName, "SKILL")
        .Set(C::Level, level)
        .Set(C::SecondCode, "xxx");
  };
  add(10, 1);
  // Replaces the level 1 row, since for skills the later row with the same id wins. The buff code
  // is 0xF0000001, and its top byte is the kind 0xF0. Values belong to the tag before them: "reqn"
  // keeps its last 0 because another tag follows, while the zeros that end the list after "efr"
  // are dropped.
  add(10, 2)
      .Set(C::BuffCode, "4026531841")
      .Set(C::Weapon1, {6, 255})
      .Set(C::Parameters, {SkillTag("dura"), 60000, SkillTag("reqn"), 6, 2, 4, 0, SkillTag("cbuf"),
                           3, SkillTag("efr"), 7, 0, 9, 0, 0});
  // More than 2147483647, the most that a signed 32-bit number holds.
  add(12, 1).Set(C::Parameters, {SkillTag("dura")}).Set(C::Parameters + 1, "2415600000");
  // This row doesn't become a skill, yet its "efta" tag is still noticed, and 11 shows up among
  // the creator's buffs.
  file.Row().Set(0, {"1", 11}).Set(C::NameKey, "too short").Set(40, SkillTag("efta"));
  file.Row().Set(0, {"1", "x"}).Set(C::SecondCode, "no id");
  auto table = Read(file);
  std::vector<SkillPart> parts;
  parts.push_back(ReadSkillPart(table));
  const SkillTable skills(std::move(parts));

  ASSERT_EQ(skills.All().size(), 2u);
  EXPECT_EQ(skills.Find(12)->Duration, 2'415'600'000) << "four weeks";
  const SkillRow& skill = *skills.Find(10);
  EXPECT_EQ(ToText(skill), "10 SKILL lv2");
  EXPECT_EQ(skill.BuffKind, 0xF0);
  EXPECT_EQ(skill.Duration, 60000);
  EXPECT_THAT(skill.Parameters.Values(SkillTag("reqn")), ElementsAre(6, 2, 4, 0));
  EXPECT_THAT(skill.Parameters.Values(SkillTag("efr")), ElementsAre(7, 0, 9));
  EXPECT_THAT(skill.Parameters.Values(SkillTag("heal")), IsEmpty());
  EXPECT_TRUE(skill.FitsWeapon(14));
  EXPECT_THAT(skills.CreatorBuffSkills(), ElementsAre(11u));
}

TEST(LevelTables, TakeWhatEachRowHolds) {
  TableWriter levels, gold;
  // A bad or missing number costs just its own field: level 2 has no experience but keeps its 6
  // skill points and 70 gold. A row whose level is "x" or 0 is dropped whole.
  levels.Row({"1", "18446744073", "5"}).Row({"2", "none", 6, 0, 0, 70, 1, 2, 3});
  levels.Row({"x", 1, 1, 1, 1, 1, 1, 1, 1}).Row({"0", 0, 9});
  gold.Row({"1", 40}).Row({"2"});
  LevelTable table;
  auto levelRows = Read(levels), goldRows = Read(gold);
  table.ReadLevels(levelRows);
  table.ReadGold(goldRows);
  EXPECT_EQ(table.Experience(1), 18446744073u);
  EXPECT_EQ(table.Experience(2), 0u);
  EXPECT_EQ(table.SkillPoints(1), 5);
  EXPECT_EQ(table.SkillPoints(2), 6);
  EXPECT_EQ(table.SkillPoints(0), 0);
  EXPECT_EQ(table.DeathGold(1), 0);
  EXPECT_EQ(table.DeathGold(2), 70);
  EXPECT_EQ(table.JobExperience(2, LevelTable::Hunter), 3);
  EXPECT_EQ(table.DropGold(1), 40);
  EXPECT_EQ(table.DropGold(2), 0);
}

TEST(MasteryTables, TakeOnlyWholeRows) {
  TableWriter masteries(13), short12(12), groups(7);
  masteries.Row({257, 0, "VI_SWORD", 0, "NAME", "xxx", 1})
      .Row({258, 0, "xxx"})
      .Row({"x", 0, "CODE"});
  // Row 259 has an id and a code like 257, but its table is one column narrower, so nothing is
  // taken from it.
  short12.Row({259, 0, "SHORT"});
  groups.Row({"1", 0, 2, 0, "SMASH", "about", "name"}).Row({"0", 0, 2, 0, "OUT", "about", "name"});
  MasteryTable table;
  auto whole = Read(masteries), cut = Read(short12), groupRows = Read(groups);
  table.ReadMasteries(whole);
  table.ReadMasteries(cut);
  table.ReadGroups(groupRows);
  ASSERT_EQ(table.All().size(), 1u);
  EXPECT_EQ(table.Find(257)->NameKey, "NAME");
  EXPECT_EQ(table.Find(257)->ShortKey, "");
  EXPECT_EQ(table.FindGroup("2", "SMASH")->DescriptionKey, "about");
  EXPECT_FALSE(table.FindGroup("2", "OUT"));
}

TEST(RowTables, KeepTheOrderOfTheirFileWithinAKey) {
  TableWriter file;
  file.Row({"1", 2, 1, "B1", 5})
      .Row({"1", 1, 1, "A1"})
      .Row({"0", 2, 9, "OUT"})
      .Row({"1", 2, 0, "B2"});
  auto rows = Read(file);
  const RowTable<FortressRewardRow> rewards(rows);
  std::vector<std::string_view> items;
  for (const FortressRewardRow& row : rewards.Of(2u)) items.push_back(row.Item);
  EXPECT_THAT(items, ElementsAre("B1", "B2"));
  // `Of` gives both rows in file order, while `Find` answers with the later one.
  EXPECT_EQ(rewards.Find(2u)->Item, "B2");
  EXPECT_FALSE(rewards.Find(3u));
}

}  // namespace
}  // namespace gamedata
