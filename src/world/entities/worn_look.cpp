/*
 * Works out from a spawn record what a character wears and puts that on a body. WornItemsOf and
 * BuffLooksOf read the record; VisualRowsOf joins both with the uniform into visual rows,
 * WornModelsOf lists the model files these need, and LookKeysOf gives names to compare looks by.
 * Dressing puts on the items first and the visual rows after them, whether the body could be
 * changed in place or not.
 */
#include "world/entities/worn_look.h"

#include <algorithm>

#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_row.h"
#include "world/body/body_model.h"

namespace world {

namespace {

// Without a snapshot the empty tables stand in, so callers look things up without a null test.
const gamedata::ReferenceData& TablesOf(const ModelStore& models) {
  const gamedata::GameSnapshot* data = models.Data();
  return data ? *data->Reference : *gamedata::EmptyReferenceData();
}

// Names a row of the same table as items and skills do.
std::string UniformCode(int uniform) {
  return "FORTRESS_UNIFORM_" + std::to_string(uniform);
}

}  // namespace

const gamedata::ObjectRow* FindObject(const ModelStore& models, std::uint32_t refId) {
  const gamedata::ReferenceData& tables = TablesOf(models);
  return tables.ObjectById(refId);
}

// The results point at rows of the tables instead of copying them, so they must not outlive the
// game data. Rows that are no items, and items with a negative slot, are skipped.
std::vector<WornItem> WornItemsOf(const net::SpawnRecord& spawn, const ModelStore& models) {
  std::vector<WornItem> worn;
  if (spawn.Kind != net::EntityKind::Character) return worn;
  for (const net::WornItem& item : spawn.WornItems) {
    const gamedata::ObjectRow* row = FindObject(models, item.RefId);
    const gamedata::ItemDetails* details = row ? row->AsItem() : nullptr;
    if (details && details->Slot >= 0) worn.push_back({row, details->Slot, item.Plus});
  }
  return worn;
}

std::vector<std::string> BuffLooksOf(const net::SpawnRecord& spawn, const ModelStore& models) {
  std::vector<std::string> looks;
  const gamedata::ReferenceData& tables = TablesOf(models);
  for (const net::SpawnBuff& buff : spawn.Buffs) {
    const gamedata::SkillRow* skill = tables.SkillById(buff.SkillId);
    // A running skill counts only if the visual changes have a row under its code name. Two buffs
    // of the same skill give one look.
    if (skill && tables.VisualChanges->Find(skill->CodeName) &&
        std::ranges::find(looks, skill->CodeName) == looks.end())
      looks.emplace_back(skill->CodeName);
  }
  return looks;
}

std::vector<const gamedata::VisualChangeRow*> VisualRowsOf(const net::SpawnRecord& spawn,
                                                           const ModelStore& models, int uniform) {
  std::vector<const gamedata::VisualChangeRow*> rows;
  const gamedata::ReferenceData& tables = TablesOf(models);
  if (spawn.Kind != net::EntityKind::Character) return rows;
  const auto add = [&](std::string_view code) {
    if (const auto* row = tables.VisualChanges->Find(code)) rows.push_back(row);
  };
  // The setting drops the rows of items alone; buffs and the uniform still add theirs. PutRowsOn
  // applies the rows in the order built here: items, buffs, uniform.
  if (!models.Settings().NoWornRows)
    for (const WornItem& worn : WornItemsOf(spawn, models)) add(worn.Item->CodeName);
  for (const std::string& look : BuffLooksOf(spawn, models)) add(look);
  if (uniform != NoUniform) add(UniformCode(uniform));
  return rows;
}

std::vector<std::string> WornModelsOf(const net::SpawnRecord& spawn, const ModelStore& models,
                                      int uniform) {
  std::vector<std::string> paths;
  const auto add = [&](std::string path) {
    if (std::ranges::find(paths, path) == paths.end()) paths.push_back(std::move(path));
  };
  // Paths for both sexes are collected whatever the body is, and an item that uses one file for
  // both is listed once.
  for (const WornItem& worn : WornItemsOf(spawn, models))
    for (const bool woman : {false, true})
      for (std::string& path : ModelPathsOf(models, *worn.Item, worn.Slot, woman))
        add(std::move(path));
  for (const gamedata::VisualChangeRow* row : VisualRowsOf(spawn, models, uniform))
    for (const bool woman : {false, true})
      if (!row->Model.empty()) add(FittedPath(models, "res/" + std::string(row->Model), woman));
  return paths;
}

// The list is made without a uniform, so a uniform's model may still be unread when this says
// true. A body that the game data don't know isn't waited for either.
bool IsFigureReady(const net::SpawnRecord& spawn, ModelStore& models) {
  std::vector<std::string> missing = WornModelsOf(spawn, models);
  if (const gamedata::ObjectRow* body = FindObject(models, spawn.RefId))
    missing.push_back(ModelPathOf(*body));
  // Goes through every path instead of stopping at the first unread one, so a single call asks the
  // store for them all.
  std::erase_if(missing, [&](const std::string& path) { return models.IsReady(path); });
  return missing.empty();
}

std::vector<std::string> LookKeysOf(const net::SpawnRecord& spawn, const ModelStore& models,
                                    int uniform) {
  std::vector<std::string> keys;
  for (const WornItem& worn : WornItemsOf(spawn, models)) {
    std::string key(worn.Item->CodeName);
    // An item with code name A gives "A+3" at plus 3 but plain "A" at plus 0, so a change of plus
    // alone changes the key.
    if (worn.Plus > 0) key += "+" + std::to_string(worn.Plus);
    keys.push_back(std::move(key));
  }
  for (std::string& look : BuffLooksOf(spawn, models)) keys.push_back(std::move(look));
  if (uniform != NoUniform) keys.push_back(UniformCode(uniform));
  return keys;
}

namespace {

void PutRowsOn(BodyModel& body, const net::SpawnRecord& spawn, int uniform) {
  bool first = true;
  // The flag is true for the first row only. If there was no row it is still true afterwards, and
  // the rows of the former look are cleared instead.
  for (const gamedata::VisualChangeRow* row : VisualRowsOf(spawn, body.Store(), uniform))
    body.ApplyVisualRow(*row, std::exchange(first, false));
  if (first) body.ClearVisualRows();
}

}  // namespace

bool DressInPlace(BodyModel& body, const net::SpawnRecord& spawn, int uniform, LookChange& change) {
  // Read before the look is applied, to be compared with the group afterwards.
  const std::string group = body.LookGroup();
  // Has to come before the visual rows: on a refusal these are still untouched, as the caller is
  // promised.
  if (!body.ApplyLookInPlace(WornItemsOf(spawn, body.Store()), change)) return false;
  PutRowsOn(body, spawn, uniform);
  change.GroupChanged = body.LookGroup() != group;
  return true;
}

void Dress(BodyModel& body, const net::SpawnRecord& spawn, int uniform) {
  LookChange change;
  // When the change in place is refused, the items are worn one by one and the rows put on
  // afterwards.
  if (DressInPlace(body, spawn, uniform, change)) return;
  for (const WornItem& worn : WornItemsOf(spawn, body.Store()))
    body.WearItem(*worn.Item, worn.Slot, worn.Plus);
  PutRowsOn(body, spawn, uniform);
}

}  // namespace world
