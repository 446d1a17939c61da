/*
 * Turns plain text rows into object rows and keeps their texts apart. Add takes the first row as
 * titles and sends each later field to the column of its title, so calls with different columns
 * can fill one table. English, Korean and About don't go into the object row: it gets keys made
 * from the code, and the words collect under these keys in names_. File and Names then write the
 * two halves, with whatever the earlier Add calls have left there.
 */
#include "sample/files/tables/object_table.h"

#include <stdexcept>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"

namespace sample {
namespace {

using Column = gamedata::ObjectColumn;

// Titles whose field goes unchanged into one column. Those that Add treats itself, such as Code,
// Types and About, aren't listed; another plain column needs just a line here.
constexpr ColumnTitle Columns[] = {
    {"Mall", Column::MallItem},
    {"Country", Column::Country},
    {"Class", Column::Class},
    {"CanSell", Column::CanSell},
    {"CanTrade", Column::CanTrade},
    {"Allowed", Column::Allowed},
    {"Bound", Column::Bound},
    {"Walk", Column::WalkSpeed},
    {"Run", Column::RunSpeed},
    {"Scale", Column::Scale},
    {"PlateHeight", Column::PlateHeight},
    {"CastTime", Column::CastTime},
    {"Model", Column::Model},
    {"Ground", Column::GroundModel},
    {"Icon", Column::Icon},
    {"Effects", Column::EffectSet},
    {"Level", Column::Level},
    {"Range", Column::Range},
    {"Tilt", Column::GroundTilt},
    {"Hp", Column::MaxHp},
    {"Mp", Column::MaxMp},
    {"Skill", Column::DefaultSkill},
    {"Growth", Column::GrowthFactor},
    {"Shop", Column::ShopGroup},
    {"Animation", Column::AnimationGroup},
    {"Zone", Column::ZoneCode},
    {"Attacks", Column::MayAttack},
    {"Instance", Column::InstanceNumbers},
    {"Stack", Column::MaxStack},
    {"Price", Column::Price},
    {"SellPrice", Column::SellPrice},
    {"Slot", Column::Slot},
    {"WeaponKind", Column::WeaponKind},
    {"Degree", Column::Degree},
    {"Durability", Column::MaxDurability},
    {"Needs", Column::Requirements},
    {"Attack", Column::PhysicalAttack},
    {"Magic", Column::MagicalAttack},
    {"Defence", Column::PhysicalDefence},
    {"MagicDefence", Column::MagicalDefence},
    {"Hit", Column::Hit},
    {"Parry", Column::Parry},
    {"Block", Column::Block},
    {"Critical", Column::Critical},
    {"Reach", Column::Reach},
    {"UseSkill", Column::SkillCode},
    {"Set", Column::SetCode},
    {"Options", Column::OptionMaximum},
    {"Scroll", Column::ScrollValue},
    {"StallLook", Column::StallLook},
    {"Seconds", Column::Duration},
};

constexpr int GroundMs = 60'000;  // that an item lies there

}  // namespace

void ObjectTable::Add(std::string_view rows) {
  const std::vector<DataRow> data = DataRows(rows);
  const DataRow& titles = data.front();
  for (std::size_t r = 1; r < data.size(); ++r) {
    const DataRow& row = data[r];
    // A longer row would read titles past their end in the loop below. A shorter one is fine and
    // leaves its last columns unset.
    if (row.size() > titles.size())
      throw std::invalid_argument("Too many fields: " + std::string(row[1]));
    TableRow& out = objects_.Row();
    out.Set(Column::Service, 1);
    std::string code, english, korean, about;
    for (std::size_t i = 0; i < row.size(); ++i) {
      const std::string_view title = titles[i], field = row[i];
      if (title == "English") {
        english = field;
      } else if (title == "Korean") {
        korean = field;
      } else if (title == "About") {
        about = field;
      } else if (title == "Id") {
        out.Set(Column::Id, field);
      } else if (title == "Code") {
        code = field;
      } else if (title == "Types") {
        int type = Column::TypeId1;
        for (const std::string_view part : engine::Split(field, '.')) out.Set(type++, part);
        if (field.front() == '3') {
          // Fields are taken from left to right, so a Ground title has to stand to the right of
          // Types, or the pouch set here would replace its model.
          out.Set(Column::DecayTime, GroundMs);
          out.Set(Column::GroundModel, "item/etc/drop_pouch.bsr");
        } else {
          out.Set(Column::Creature, 1);
        }
      } else if (!field.empty()) {
        out.Set(ColumnTitled(Columns, title), field);
      }
    }
    // This waits until the loop is over, when code and texts are known wherever their titles
    // stand. ITEM_ETC_GOLD_01 has a name but no About, so it gets the keys SN_ITEM_ETC_GOLD_01 and
    // xxx, and names_ gains one line.
    out.Set(Column::CodeName, code);
    out.Set(Column::ResourceKey, code);
    out.Set(Column::NameKey, english.empty() ? "xxx" : "SN_" + code);
    out.Set(Column::DescriptionKey, about.empty() ? "xxx" : "SN_" + code + "_TT_DESC");
    if (!english.empty()) names_ += "SN_" + code + " | " + english + " | " + korean + "\n";
    if (!about.empty()) names_ += "SN_" + code + "_TT_DESC | " + about + "\n";
  }
}

GameFile ObjectTable::File(std::string_view name) const {
  return {std::string(gamedata::TextDataFolder) + std::string(name), objects_.Bytes()};
}

GameFile ObjectTable::Names(std::string_view name) const {
  return TextFile(name, names_);
}

}  // namespace sample
