/*
 * Finds the model files that belong to an item and the slot a body keeps it in. The path comes
 * from the item's row, gets a mark for a hand or for women where the store has such a file, and is
 * then read from the store. Slots matter twice: the one passed in chooses which files to look for,
 * while `DressSlotOf` may move the item to a costume slot. Nothing is kept between calls.
 */
#include "world/body/body_dress.h"

#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"

namespace world {
namespace {

constexpr std::string_view Ending = ".bsr";
constexpr int Equipment = 3, Costume = 13;

}  // namespace

std::string ModelPathOf(const gamedata::ObjectRow& row) {
  // Without a ";" `find` gives `npos`, and `substr` then takes the whole text.
  const std::string_view first = row.Model.substr(0, row.Model.find(';'));
  return first.empty() ? "" : "res/" + std::string(first);
}

// Only rows with type ids 3 and 1 can move. With a third id of 13, a fourth id of 2 gives slot
// 102; a third id of 14 gives 109 whatever the fourth is. Anything else stays in `slot`.
int DressSlotOf(const gamedata::ObjectRow& item, int slot) {
  constexpr int Spirit = 14, SpiritSlot = FirstCostumeSlot + 9;
  if (item.TypeId1 != Equipment || item.TypeId2 != 1) return slot;
  return item.TypeId3 == Costume  ? FirstCostumeSlot + item.TypeId4
         : item.TypeId3 == Spirit ? SpiritSlot
                                  : slot;
}

namespace {

// "x.bsr" becomes "x_r.bsr".
std::string Marked(const std::string& path, std::string_view mark) {
  // Cuts the last four characters without looking at them, so callers first make sure that `path`
  // ends in `Ending`.
  return path.substr(0, path.size() - Ending.size()) + std::string(mark) + std::string(Ending);
}

}  // namespace

std::string FittedPath(const ModelStore& store, const std::string& path, bool woman) {
  if (!woman || !path.ends_with(Ending)) return path;
  std::string fitted = Marked(path, "_f");
  return store.Exists(fitted) ? fitted : path;
}

std::vector<std::string> ModelPathsOf(const ModelStore& store, const gamedata::ObjectRow& item,
                                      int slot, bool woman) {
  const std::string path = ModelPathOf(item);
  // Also catches a row without a model, whose path is empty.
  if (!path.ends_with(Ending)) return {};
  std::vector<std::string> paths;
  if (slot == WeaponSlot) {
    for (const char* hand : {"_r", "_l"})
      if (store.Exists(Marked(path, hand))) paths.push_back(Marked(path, hand));
  } else if (slot == ShieldSlot) {
    if (store.Exists(Marked(path, "_l"))) paths.push_back(Marked(path, "_l"));
  }
  const bool clothes = slot != WeaponSlot && slot != ShieldSlot;
  // Reached by clothes, and by weapons and shields without a file for a hand. Those never get the
  // women's form, since `clothes` is false for them. Whether the plain file exists is not asked
  // here; `ModelsOf` finds out when it reads it.
  if (paths.empty()) paths.push_back(FittedPath(store, path, woman && clothes));
  return paths;
}

// A model that can't be read is logged and left out while the others stay, so the list may be
// shorter than that of the paths, or empty.
std::vector<std::shared_ptr<const Model>> ModelsOf(ModelStore& store,
                                                   const gamedata::ObjectRow& item, int slot,
                                                   bool woman) {
  std::vector<std::shared_ptr<const Model>> models;
  for (const std::string& one : ModelPathsOf(store, item, slot, woman)) {
    std::string error;
    if (auto model = store.Get(one, error))
      models.push_back(std::move(model));
    else
      engine::LogGame("worn item " + std::string(item.CodeName) + ": " + error);
  }
  return models;
}

}  // namespace world
