/*
 * Reads damaged bytes as the game's text tables and map lists. Most rows wrap the input in a
 * TextTableReader by way of Table and build the finished table from it, so that what happens after
 * the reading, such as joining parts, is tried as well. The readers of map lists and options take
 * the bytes directly. LongRows gives all rows of this file the same seeds, and TableRows hands the
 * rows to the runner.
 */
#include "fuzz/rows.h"
#include "gamedata/format_keys.h"
#include "gamedata/formats/map_lists.h"
#include "gamedata/option_file.h"
#include "gamedata/tables/action_row.h"
#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/market_rows.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/quest_reward_rows.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/region_sound_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_cipher.h"
#include "gamedata/tables/skill_table.h"
#include "gamedata/tables/structure_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "gamedata/texts/game_text.h"
#include "gamedata/texts/game_texts.h"

namespace fuzz {
namespace {

using engine::Bytes;
using engine::ByteView;
using gamedata::TextTableReader;

// Copies the input, so the reader owns its bytes. Readers are passed on as changeable objects, so
// callers make a new one for each table instead of sharing one.
TextTableReader Table(ByteView bytes) {
  return TextTableReader(Bytes(bytes.begin(), bytes.end()));
}
// The parameter Row hides fuzz::Row in here. Building the RowTable is the whole test; its rows are
// dropped.
template <class Row>
void ReadRows(ByteView bytes) {
  auto table = Table(bytes);
  const gamedata::RowTable<Row> rows(table);
}

// Rows long enough for every table, in both ways to write them.
std::vector<Bytes> LongRows() {
  std::vector<Bytes> seeds;
  // Four fillings, a whole number, a negative one, a word and a fraction, so that a column of any
  // of these kinds finds something it can read. Each filling is written in two ways, which makes
  // eight seeds.
  for (const std::string_view field : {"1", "-7", "xxx", "0.5"}) {
    std::string row = "1";
    // Together with the leading "1" a row has 181 columns. A table with more columns than that
    // needs a higher count here.
    for (int column = 0; column < 180; ++column) row.append("\t").append(field);
    // The same row stands twice, so tables also meet a repeated first column. The remark between
    // them tries a line that isn't data, and the last row has no line end.
    const std::string text = row + "\r\n// a remark\r\n" + row;
    const auto plain = engine::AsBytes(text);
    seeds.emplace_back(plain.begin(), plain.end());
    // The same text as little-endian UTF-16: the mark FF FE, then each letter followed by a zero
    // byte. This holds because the text is plain ASCII.
    Bytes wide{std::byte{0xFF}, std::byte{0xFE}};
    for (const std::byte letter : plain) wide.insert(wide.end(), {letter, std::byte{0}});
    seeds.push_back(std::move(wide));
  }
  return seeds;
}

void ReadTexts(ByteView bytes) {
  auto table = Table(bytes);
  std::vector<gamedata::TextPart> parts;
  parts.push_back(gamedata::ReadTextPart(table, gamedata::TextLanguage::English));
  // Has to come before the parts are moved into GameTexts, since parts must not be read after
  // that.
  for (const auto& row : parts[0].Rows) gamedata::ParseGameText(row.Text);
  const gamedata::GameTexts texts(std::move(parts), 1, gamedata::TextLanguage::English);
}

constexpr Row Rows[] = {
    {"objects",
     [](ByteView bytes) {
       auto table = Table(bytes);
       // ObjectTable is built from a list of parts, so the single part is wrapped in one. The list
       // is moved in, as for the skills below.
       std::vector<gamedata::ObjectPart> parts;
       parts.push_back(gamedata::ReadObjectPart(table));
       const gamedata::ObjectTable objects(std::move(parts));
     },
     LongRows},
    {"skills",
     [](ByteView bytes) {
       auto table = Table(bytes);
       std::vector<gamedata::SkillPart> parts;
       parts.push_back(gamedata::ReadSkillPart(table));
       const gamedata::SkillTable skills(std::move(parts));
     },
     LongRows},
    {"skill-cipher",
     [](ByteView bytes) {
       // A copy to work on, because the library's input must stay unchanged.
       Bytes file(bytes.begin(), bytes.end());
       gamedata::FormatKeys keys;
       keys.SkillDataCipher.assign(2 * gamedata::FormatKeys::SkillCipherSize, '7');
       gamedata::DecipherSkillData(file, keys);
     },
     LongRows},
    {"texts", ReadTexts, LongRows},
    {"levels",
     [](ByteView bytes) {
       gamedata::LevelTable levels;
       // Both readings get the same bytes, but through a reader of their own, so the second starts
       // at the beginning however far the first has come.
       auto first = Table(bytes), second = Table(bytes);
       levels.ReadLevels(first);
       levels.ReadGold(second);
     },
     LongRows},
    {"masteries",
     [](ByteView bytes) {
       gamedata::MasteryTable masteries;
       auto first = Table(bytes), second = Table(bytes);
       masteries.ReadMasteries(first);
       masteries.ReadGroups(second);
     },
     LongRows},
    {"structures",
     [](ByteView bytes) {
       // The constructor takes spots and places as two sources, here two readers over the same
       // bytes.
       auto spots = Table(bytes), places = Table(bytes);
       const gamedata::StructureTable structures(spots, places);
     },
     LongRows},
    {"small-tables",
     [](ByteView bytes) {
       // These tables take the same bytes in turn, and the first exception ends the read for this
       // input.
       ReadRows<gamedata::RegionRow>(bytes);
       ReadRows<gamedata::FortressRow>(bytes);
       ReadRows<gamedata::FortressRewardRow>(bytes);
       ReadRows<gamedata::FortressServiceRow>(bytes);
       ReadRows<gamedata::QuestRewardRow>(bytes);
       ReadRows<gamedata::QuestRewardItemRow>(bytes);
       ReadRows<gamedata::ItemEffectRow>(bytes);
       ReadRows<gamedata::MagicOptionRow>(bytes);
       ReadRows<gamedata::MarketGroupRow>(bytes);
       ReadRows<gamedata::VisualChangeRow>(bytes);
       ReadRows<gamedata::ForcedObjectRow>(bytes);
       ReadRows<gamedata::UsableStructureRow>(bytes);
       ReadRows<gamedata::HwanLevelRow>(bytes);
       ReadRows<gamedata::EventNpcLookRow>(bytes);
       ReadRows<gamedata::AbuseWordRow>(bytes);
       ReadRows<gamedata::ActionRow>(bytes);
       ReadRows<gamedata::TeleportPlaceRow>(bytes);
       auto walks = Table(bytes);
       const gamedata::QuestWalkTable places(walks);
       auto goods = Table(bytes);
       const gamedata::GoodsTree tree(goods);
     },
     LongRows},
    {"map-lists",
     [](ByteView bytes) {
       gamedata::ReadTileList(bytes);
       gamedata::ReadObjectList(bytes);
       gamedata::ReadObjectNames(bytes);
       gamedata::ReadEnvironments(bytes);
       gamedata::OptionFile::Read(engine::AsText(bytes));
       // The region info read from the bytes is at once given the same bytes again as its area
       // music, so both readers work on one object.
       gamedata::RegionSoundTable::ParseRegionInfo(bytes).LoadAreaMusic(bytes);
     },
     LongRows},
};

}  // namespace

std::span<const Row> TableRows() {
  return Rows;
}

}  // namespace fuzz
