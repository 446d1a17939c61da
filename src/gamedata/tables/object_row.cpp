/*
 * Reads characters, items and other objects from one wide table into ObjectRow. ReadObjectRow
 * takes the columns that all kinds share, then lets the first type number choose between item
 * details, creature details or neither. Texts go into the arena, so the rows are only good while
 * it lives. The type numbers are cut to fixed widths on reading, and TypeWord relies on that when
 * it packs them.
 */
#include "gamedata/tables/object_row.h"

#include <array>
#include <fmt/format.h>

#include "gamedata/file_layouts.h"
#include "gamedata/tables/icon_path.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {
namespace {

using Column = ObjectColumn;

// "class;number;level from;level to"
std::optional<CreatureDetails::InstanceNumbers> ReadInstance(std::string_view field) {
  std::array<int, 4> numbers{};
  const auto texts = SplitList(field);
  // Fewer than four parts count as no instance at all, while a part that isn't a number becomes 0.
  // Parts after the fourth are ignored.
  if (texts.size() < numbers.size()) return {};
  for (std::size_t i = 0; i < numbers.size(); ++i)
    numbers[i] = engine::ParseInteger<int>(texts[i]).value_or(0);
  return CreatureDetails::InstanceNumbers{numbers[0], numbers[1], numbers[2], numbers[3]};
}

CreatureDetails ReadCreature(const TextTableReader& table, TextArena& texts) {
  CreatureDetails details;
  details.MaxHp = table.IntField(Column::MaxHp);
  details.MaxMp = table.IntField(Column::MaxMp);
  details.DefaultSkill = table.UintField(Column::DefaultSkill);
  details.DownTime = table.IntField(Column::DownTime);
  details.Party = table.FlagField(Column::Party);
  details.Academy = table.IntField(Column::Academy);
  details.MayAttack = table.FlagField(Column::MayAttack);
  details.GrowthFactor = table.IntField(Column::GrowthFactor);
  details.AnimationGroup = texts.KeepShared(table.TextField(Column::AnimationGroup));
  // Keeps the three lowest bits, so 9 becomes 1.
  details.SceneFlags = table.ByteField(Column::SceneFlags) & 7;
  details.Instance = ReadInstance(table.Field(Column::InstanceNumbers));
  return details;
}

// "kind:value", or one number for both.
ItemDetails::Span ReadPair(std::string_view field) {
  // "5:120" gives 5 and 120, "120" gives 120 twice, and "5:" gives 5 and 0. Without a colon,
  // substr takes the whole field, as npos means up to the end.
  const std::size_t colon = field.find(':');
  const auto first = engine::ParseInteger<std::int32_t>(field.substr(0, colon));
  if (colon == std::string_view::npos) return {first.value_or(0), first.value_or(0)};
  return {first.value_or(0),
          engine::ParseInteger<std::int32_t>(field.substr(colon + 1)).value_or(0)};
}

ItemDetails ReadItem(const TextTableReader& table, TextArena& texts) {
  ItemDetails details;
  details.MaxStack = table.IntField(Column::MaxStack);
  // Prices are read as 64 bits, since they can outgrow the 32 bits of the other numbers; one that
  // can't be read counts as 0.
  details.Price = table.NumberField<std::int64_t>(Column::Price).value_or(0);
  details.SellPrice = table.NumberField<std::int64_t>(Column::SellPrice).value_or(0);
  // The fallback is -1 because 0 is a real slot.
  details.Slot = table.IntField(Column::Slot, -1);
  details.WeaponKind = table.IntField(Column::WeaponKind);
  details.Degree = table.IntField(Column::Degree);
  details.MaxDurability = table.IntField(Column::MaxDurability);
  details.PhysicalAttack = ReadPair(table.Field(Column::PhysicalAttack));
  details.MagicalAttack = ReadPair(table.Field(Column::MagicalAttack));
  details.PhysicalDefence = table.IntField(Column::PhysicalDefence);
  details.MagicalDefence = table.IntField(Column::MagicalDefence);
  details.Hit = table.IntField(Column::Hit);
  details.Parry = table.IntField(Column::Parry);
  details.Block = table.IntField(Column::Block);
  details.Critical = table.IntField(Column::Critical);
  details.Reach = table.IntField(Column::Reach);
  details.SkillCode = texts.KeepShared(table.TextField(Column::SkillCode));
  details.SetCode = texts.KeepShared(table.TextField(Column::SetCode));
  details.ScrollValue = static_cast<std::uint16_t>(table.IntField(Column::ScrollValue));
  details.StallLook = table.IntField(Column::StallLook);
  details.Duration = table.IntField(Column::Duration);
  return details;
}

}  // namespace

// The type numbers mean something only from the first one on: the same third number under another
// first or second one is a different kind of thing, so all three are compared.
bool ObjectRow::StacksWithOptions() const {
  constexpr int Item = 3, Stackable = 3, Elixir = 10, AlchemyStone = 11;
  return TypeId1 == Item && TypeId2 == Stackable && (TypeId3 == Elixir || TypeId3 == AlchemyStone);
}

// Packs the type into 16 bits: one each for MallItem and Creature, then 3, 2, 4 and 5 for the type
// numbers. With both flags 0, the type 3, 1, 6, 2 gives 12 + 32 + 768 + 4096 = 4908. The widths
// match the masks in ReadObjectRow; a larger number would spill into its neighbour.
std::uint16_t ObjectRow::TypeWord() const {
  return static_cast<std::uint16_t>(MallItem | Creature << 1 | TypeId1 << 2 | TypeId2 << 5 |
                                    TypeId3 << 7 | TypeId4 << 11);
}

// Gives a line such as "7 ITEM_A [3,1,6,2]".
std::string ToText(const ObjectRow& row) {
  return fmt::format("{} {} [{},{},{},{}]", row.Id, row.CodeName, row.TypeId1, row.TypeId2,
                     row.TypeId3, row.TypeId4);
}

// The order of the steps matters: the texts build on each other, Country looks at CodeName, and
// Details depends on TypeId1.
ObjectRow ReadObjectRow(const TextTableReader& table, TextArena& texts) {
  ObjectRow row;
  row.Id = table.UintField(Column::Id);
  // A row out of service is still read in full; this flag is how a caller can tell.
  row.Service = table.InService();
  // Mostly the keys are the code name with something around it.
  row.DescriptionKey = texts.Keep(table.TextField(Column::DescriptionKey));
  // Each call passes the text kept just before it, so the chain has to run from the description
  // key over the name key and the code name to the resource key. Moved up, a call would search a
  // text that is still empty.
  row.NameKey = texts.KeepWithin(row.DescriptionKey, table.TextField(Column::NameKey));
  row.CodeName = texts.KeepWithin(row.NameKey, table.Field(Column::CodeName));
  row.ResourceKey = texts.KeepWithin(row.CodeName, table.TextField(Column::ResourceKey));
  // Only the lowest bit counts, as the flag takes one bit in the type word: 1 and 3 set it, 2
  // doesn't.
  row.MallItem = table.IntField(Column::MallItem) & 1;
  row.Creature = table.IntField(Column::Creature) & 1;
  // The masks allow 0 to 7, 0 to 3, 0 to 15 and 0 to 31. Higher bits are dropped, not capped, so a
  // 9 in the first column becomes 1.
  row.TypeId1 = table.ByteField(Column::TypeId1) & 7;
  row.TypeId2 = table.ByteField(Column::TypeId2) & 3;
  row.TypeId3 = table.ByteField(Column::TypeId3) & 15;
  row.TypeId4 = table.ByteField(Column::TypeId4) & 31;
  row.DecayTime = table.IntField(Column::DecayTime);
  // Either sign is enough: a country of 1, or "_EU_" inside the code name. Otherwise Country keeps
  // the default of the row.
  if (table.ByteField(Column::Country) == 1 || row.CodeName.find("_EU_") != std::string_view::npos)
    row.Country = ObjectRow::Origin::European;
  row.Class = table.ByteField(Column::Class);
  // Here and in the next three lines the row's own default is passed as the fallback, so the
  // defaults stay in one place, the struct.
  row.CanSell = table.ByteField(Column::CanSell, row.CanSell);
  row.CanTrade = table.ByteField(Column::CanTrade, row.CanTrade);
  row.Allowed = table.ByteField(Column::Allowed, row.Allowed);
  row.Usable = table.ByteField(Column::Usable, row.Usable);
  row.Bound = table.ByteField(Column::Bound);
  row.WalkSpeed = table.IntField(Column::WalkSpeed);
  row.RunSpeed = table.IntField(Column::RunSpeed);
  row.Scale = table.IntField(Column::Scale);
  row.PlateHeight = table.IntField(Column::PlateHeight);
  row.CastTime = table.IntField(Column::CastTime);
  row.Model = texts.KeepShared(table.TextField(Column::Model));
  row.GroundModel = texts.KeepShared(table.TextField(Column::GroundModel));
  row.IconPath = KeepIconPath(table.TextField(Column::Icon), texts);
  row.EffectSet = texts.KeepShared(table.TextField(Column::EffectSet));
  row.Level = table.ByteField(Column::Level);
  row.PickWidth = table.IntField(Column::PickWidth, row.PickWidth);
  row.GroundTilt = table.UintField(Column::GroundTilt);
  row.Range = table.IntField(Column::Range);
  // Tests the number after masking. 3 is an item, 1 and 4 are creatures; for any other, Details
  // stays as the row was created, so check which kind it holds before using it.
  if (row.TypeId1 == 3)
    row.Details = ReadItem(table, texts);
  else if (row.TypeId1 == 1 || row.TypeId1 == 4)
    row.Details = ReadCreature(table, texts);
  return row;
}

}  // namespace gamedata
