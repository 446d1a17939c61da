#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "world/body/model_store.h"
#include "world/body/shown_model.h"

namespace gamedata {
struct ObjectRow;
}

namespace world {

struct WornItem {
  const gamedata::ObjectRow* Item;
  int Slot;
  int Plus = 0;
};

// What a change of clothes has cost.
struct LookChange {
  int RowsOff = 0, RowsOn = 0, Parts = 0;
  double SecondsOff = 0, SecondsOn = 0;
  bool StanceSwapped = false, GroupChanged = false;
};

// The places of the body that clothes cover; also the names of its bare meshes there.
inline constexpr std::string_view SlotNames[] = {"head",  "chest", "shoulders",
                                                 "hands", "legs",  "feet"};
inline constexpr int WeaponSlot = 6, ShieldSlot = 7;
// Costumes lie over the clothes, what a look adds over everything. The parts of a compound stay.
inline constexpr int FirstCostumeSlot = 100, VisualSlot = 200, CompoundSlot = 201;

// "x_f.bsr" for women where there is one, else "x.bsr".
std::string FittedPath(const ModelStore& store, const std::string& path, bool woman);

// The slot that the body keeps an item in.
int DressSlotOf(const gamedata::ObjectRow& item, int slot);

// The models that an item brings:
//  - clothes: the one that fits
//  - a weapon: "x_r.bsr" and "x_l.bsr" for each hand that has one, else "x.bsr"
//  - a shield: "x_l.bsr" where there is one, else "x.bsr"
// Empty when nothing of it shows.
std::vector<std::string> ModelPathsOf(const ModelStore& store, const gamedata::ObjectRow& item,
                                      int slot, bool woman);
// The same, read and ready.
std::vector<std::shared_ptr<const Model>> ModelsOf(ModelStore& store,
                                                   const gamedata::ObjectRow& item, int slot,
                                                   bool woman);

// Under "res/", where the models of objects lie; the first one of several.
std::string ModelPathOf(const gamedata::ObjectRow& row);

}  // namespace world
