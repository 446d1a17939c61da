/*
 * Reads the game's tables and texts in a thread pool and joins them into one `ReferenceData`.
 * Large tables are split into parts: a Begin function queues one job per file, and `Wait` collects
 * the answers in the same order, which the counting of rows and of texts relies on. Small tables
 * are read one after another in a single job. Shops come last, because they are built from the
 * finished objects. `ChangeLanguage` repeats just the text part on a copy.
 */
#include <fmt/format.h>
#include <future>

#include "engine/log/app_log.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/action_row.h"
#include "gamedata/tables/buff_rows.h"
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
#include "gamedata/tables/shop_table.h"
#include "gamedata/tables/skill_cipher.h"
#include "gamedata/tables/skill_table.h"
#include "gamedata/tables/structure_table.h"
#include "gamedata/tables/table_files.h"
#include "gamedata/tables/teleport_rows.h"
#include "gamedata/texts/game_texts.h"

namespace gamedata {
namespace {

using Names = std::vector<std::string>;
template <class Part>
using Parts = std::vector<std::future<Part>>;

// The answers in the order of asking.
template <class Part>
std::vector<Part> Wait(Parts<Part>& running) {
  std::vector<Part> parts;
  // `get` blocks until that part is done and throws again what its reader threw, so one damaged
  // part ends the whole load.
  for (auto& part : running) parts.push_back(part.get());
  return parts;
}

// Puts the reading of each part into the pool; a missing part is an empty one.
template <class Read>
auto Begin(engine::ThreadPool& pool, const TableFiles& files, const Names& names, Read read) {
  // The jobs hold `files` by reference, so it has to outlive them. `name` and `read` are copied,
  // since the loop and this call may be over before a job runs.
  Parts<std::invoke_result_t<Read, TextTableReader&>> running;
  for (const std::string& name : names)
    running.push_back(pool.Run([&files, name, read] {
      auto table = files.Open(name);
      // The empty part keeps its place in the row, so positions still match `names` when a file is
      // missing.
      return table ? read(*table) : std::invoke_result_t<Read, TextTableReader&>();
    }));
  return running;
}

void Append(Names& names, Names more) {
  names.insert(names.end(), std::make_move_iterator(more.begin()),
               std::make_move_iterator(more.end()));
}

// Those that `list` names, else the ones with fixed names.
Names PartsOr(const TableFiles& files, std::string_view list, Names otherwise) {
  Names parts = files.PartsIfThere(list);
  // A list that is missing and a list that names nothing are treated alike: both lead to the fixed
  // names.
  return parts.empty() ? otherwise : parts;
}

// ---- skills

Names PlainSkillFiles(const TableFiles& files) {
  Names numbered;
  // Gives twelve names, skilldata_5000.txt to skilldata_60000.txt. Those that don't exist become
  // empty parts in `Begin`.
  for (int number = 5000; number <= 60000; number += 5000)
    numbered.push_back(fmt::format("skilldata_{}.txt", number));
  return PartsOr(files, "skilldata.txt", numbered);
}

// Deciphers the bytes in place before the reader takes them over. A missing file or one without a
// key gives an empty part, and only the latter is logged; neither stops the load.
SkillPart ReadEncipheredSkills(const TableFiles& files, const std::string& name,
                               const FormatKeys& keys) {
  auto bytes = files.Read(name);
  if (!bytes) return {};
  if (!DecipherSkillData(*bytes, keys)) {
    engine::LogGameWarning("no key for the enciphered skills of " + name);
    return {};
  }
  TextTableReader table(std::move(*bytes));
  return ReadSkillPart(table);
}

Parts<SkillPart> BeginSkills(engine::ThreadPool& pool, const TableFiles& files,
                             const FormatKeys& keys) {
  // The enciphered files go first. `keys` is held by reference in these jobs, just as `files` is,
  // so both must last until the jobs are done.
  Parts<SkillPart> running;
  for (const std::string& name : files.PartsIfThere("skilldataenc.txt"))
    running.push_back(
        pool.Run([&files, &keys, name] { return ReadEncipheredSkills(files, name, keys); }));
  // Plain files are read only when the enciphered list names no parts. Enciphered parts that turn
  // out unreadable don't lead back to them, as that is known only later, in the jobs.
  if (running.empty()) running = Begin(pool, files, PlainSkillFiles(files), ReadSkillPart);
  auto more = Begin(pool, files, {"skilldata_virtual.txt"}, ReadSkillPart);
  // `Begin` gives one future for one name, whether the file exists or not, so `front` is there.
  running.push_back(std::move(more.front()));
  return running;
}

// ---- texts

// The client's own file comes last, and counts for no translation.
Names TextFiles(const TableFiles& files) {
  // The order matters to `JoinTexts`, which sets the last part apart by its position. New files
  // belong before texttornvale.txt.
  Names names{"textuisystem.txt", "textzonename.txt"};
  Append(names, PartsOr(files, "textquest.txt",
                        {"textquest_otherstring.txt", "textquest_queststring.txt",
                         "textquest_speech&name.txt"}));
  Append(names,
         PartsOr(files, "textdataname.txt", {"textdata_object.txt", "textdata_equip&skill.txt"}));
  Append(names, {"texthelp.txt", "textevent.txt", "texttornvale.txt"});
  return names;
}

Parts<TextPart> BeginTexts(engine::ThreadPool& pool, const TableFiles& files,
                           TextLanguage language) {
  // The language is copied into the reader, so the jobs don't depend on this call's parameter.
  return Begin(pool, files, TextFiles(files),
               [language](TextTableReader& table) { return ReadTextPart(table, language); });
}

std::shared_ptr<const GameTexts> JoinTexts(Parts<TextPart>& running, TextLanguage language) {
  auto parts = Wait(running);
  // All parts but the last count. With the fixed names there are 2 + 3 + 2 + 3 = 10 parts, so 9
  // count. `TextFiles` always ends with fixed names, so there is at least one part and the
  // subtraction can't wrap around.
  const std::size_t counted = parts.size() - 1;
  return std::make_shared<GameTexts>(std::move(parts), counted, language);
}

// ---- small tables

template <class Row>
void ReadRows(const TableFiles& files, std::string_view name,
              std::shared_ptr<const RowTable<Row>>& into) {
  // When the file is missing, `into` keeps the empty table that `ReferenceData` gave it, so
  // readers needn't check for null.
  if (auto table = files.Open(name)) into = std::make_shared<RowTable<Row>>(*table);
}

std::shared_ptr<const RegionSoundTable> ReadAreas(const TableFiles& files) {
  const auto areas = files.ReadBeside("regioninfo.txt");
  // Without region info the table starts empty, and the area music is still loaded into it.
  auto table = areas ? RegionSoundTable::ParseRegionInfo(*areas) : RegionSoundTable();
  if (const auto music = files.Read("effectenvsnd.txt")) table.LoadAreaMusic(*music);
  return std::make_shared<RegionSoundTable>(std::move(table));
}

// Runs in a pool thread while `LoadReferenceData` fills other members of the same object. It must
// not touch Objects, Shops, Texts, Skills, the counts or the load time, or the two threads would
// race.
void ReadSmallTables(const TableFiles& files, ReferenceData& data) {
  // Two files fill this one table, and either may be missing. It is filled while still mutable,
  // then shared as const.
  auto levels = std::make_shared<LevelTable>();
  if (auto table = files.Open("leveldata.txt")) levels->ReadLevels(*table);
  if (auto table = files.Open("levelgold.txt")) levels->ReadGold(*table);
  data.Levels = levels;
  auto masteries = std::make_shared<MasteryTable>();
  if (auto table = files.Open("skillmasterydata.txt")) masteries->ReadMasteries(*table);
  if (auto table = files.Open("skillgroup.txt")) masteries->ReadGroups(*table);
  data.Masteries = masteries;
  auto spots = files.Open("siegestructupgradedata.txt"), places = files.Open("eventzonedata.txt");
  // The table needs both files; with one of them alone the empty table stays.
  if (spots && places) data.Structures = std::make_shared<StructureTable>(*spots, *places);
  data.QuestWalks = std::make_shared<QuestWalkTable>(files);
  if (auto goods = files.Open("fmncategorytreedata.txt"))
    data.Goods = std::make_shared<GoodsTree>(*goods);
  data.Areas = ReadAreas(files);
  ReadRows(files, "regioncode.txt", data.Regions);
  ReadRows(files, "teleportplace.txt", data.TeleportPlaces);
  ReadRows(files, "siegefortress.txt", data.Fortresses);
  ReadRows(files, "siegefortressreward.txt", data.FortressRewards);
  ReadRows(files, "siegeservice.txt", data.FortressServices);
  ReadRows(files, "refqusetreward.txt", data.QuestRewards);
  ReadRows(files, "refquestrewarditems.txt", data.QuestRewardItems);
  ReadRows(files, "itemeffect.txt", data.ItemEffects);
  ReadRows(files, "magicoption.txt", data.MagicOptions);
  ReadRows(files, "fmntidgroupmapdata.txt", data.MarketGroups);
  ReadRows(files, "charactervisualchange.txt", data.VisualChanges);
  ReadRows(files, "force_addobject.txt", data.ForcedObjects);
  ReadRows(files, "usableresobjiddata.txt", data.UsableStructures);
  ReadRows(files, "hwanleveldata.txt", data.HwanLevels);
  ReadRows(files, "abusefilter.txt", data.AbuseWords);
  ReadRows(files, "spiritskill.txt", data.SpiritSkills);
  ReadRows(files, "groupworld_config_forclient.txt", data.GroupWorlds);
  ReadRows(files, "actionwnddata.txt", data.Actions);
}

// Sums the rows of the parts given, so the caller picks the kind of object by the range it passes.
int CountRows(std::span<const ObjectPart> parts) {
  std::size_t count = 0;
  for (const ObjectPart& part : parts) count += part.Rows.size();
  return static_cast<int>(count);
}

}  // namespace

std::shared_ptr<const ReferenceData> LoadReferenceData(const TableFiles& files,
                                                       const FormatKeys& keys,
                                                       TextLanguage language) {
  const auto start = std::chrono::steady_clock::now();
  auto data = std::make_shared<ReferenceData>();
  const Names characterFiles = files.PartsOf("characterdata.txt");
  const Names itemFiles = files.PartsOf("itemdata.txt");
  // Character files come first, then item files, then the teleport buildings. The counts below cut
  // the parts by these positions.
  Names objectFiles = characterFiles;
  Append(objectFiles, itemFiles);
  objectFiles.emplace_back("teleportbuilding.txt");

  // Declared before the pool, so they outlive it: the joining jobs refer to them, even when an
  // exception leaves this function early.
  Parts<SkillPart> skillParts;
  Parts<TextPart> textParts;
  // Joining stands in the pool behind all parts, so it waits only for what has begun.
  engine::ThreadPool pool("GameTables");
  textParts = BeginTexts(pool, files, language);
  skillParts = BeginSkills(pool, files, keys);
  auto objectParts = Begin(pool, files, objectFiles, ReadObjectPart);
  // Shares `data` with this thread, which meanwhile writes only members that this job leaves
  // alone.
  auto small = pool.Run([&] { ReadSmallTables(files, *data); });
  auto texts = pool.Run([&] { return JoinTexts(textParts, language); });
  auto skills = pool.Run([&] { return std::make_shared<SkillTable>(Wait(skillParts)); });

  auto objects = Wait(objectParts);
  // Counted before the parts are moved into the table. With 3 character files and 2 item files,
  // parts 0 to 2 are characters, 3 and 4 are items, and part 5, the teleport buildings, counts for
  // neither.
  data->CharacterCount = CountRows(std::span(objects).first(characterFiles.size()));
  data->ItemCount = CountRows(std::span(objects).subspan(characterFiles.size(), itemFiles.size()));
  data->Objects = std::make_shared<ObjectTable>(std::move(objects));
  // Queued only now, since the shops read `data->Objects`, which must be complete and stay in
  // place until the job is done.
  auto shops = pool.Run([&] { return std::make_shared<ShopTable>(files, *data->Objects); });
  // Each `get` waits for its job and passes on its exception. `data` may be returned only after
  // all of them, as the small tables are written straight into it.
  small.get();
  data->Shops = shops.get();
  data->Texts = texts.get();
  data->Skills = skills.get();
  data->LoadTime = std::chrono::duration_cast<std::chrono::milliseconds>(
      std::chrono::steady_clock::now() - start);
  return data;
}

std::shared_ptr<const ReferenceData> ChangeLanguage(const ReferenceData& data,
                                                    const TableFiles& files,
                                                    TextLanguage language) {
  engine::ThreadPool pool("GameTexts");
  auto parts = BeginTexts(pool, files, language);
  // The copy shares the tables with the old data, so only the texts are new. Whoever holds the old
  // object keeps its texts, and the counts and load time stay those of the first load.
  auto changed = std::make_shared<ReferenceData>(data);
  changed->Texts = JoinTexts(parts, language);
  return changed;
}

}  // namespace gamedata
