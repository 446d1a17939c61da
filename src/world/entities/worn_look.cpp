#include "world/entities/worn_look.h"

#include <algorithm>

#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace world {

const gamedata::ObjectRow* FindObject(const ModelStore& models, std::uint32_t refId) {
  const gamedata::GameSnapshot* data = models.Data();
  return data && data->Reference ? data->Reference->ObjectById(refId) : nullptr;
}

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

std::vector<std::string> WornModelsOf(const net::SpawnRecord& spawn, const ModelStore& models) {
  std::vector<std::string> paths;
  for (const WornItem& worn : WornItemsOf(spawn, models))
    for (const bool woman : {false, true})
      for (std::string& path : ModelPathsOf(models, *worn.Item, worn.Slot, woman))
        if (std::ranges::find(paths, path) == paths.end()) paths.push_back(std::move(path));
  return paths;
}

std::vector<std::string> LookKeysOf(const net::SpawnRecord& spawn, const ModelStore& models) {
  std::vector<std::string> keys;
  for (const WornItem& worn : WornItemsOf(spawn, models)) {
    std::string key(worn.Item->CodeName);
    if (worn.Plus > 0) key += "+" + std::to_string(worn.Plus);
    keys.push_back(std::move(key));
  }
  return keys;
}

}  // namespace world
