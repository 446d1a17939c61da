#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string_view>
#include <utility>

#include "gamedata/file_layouts.h"

namespace gamedata {

class GameTexts;
class LevelTable;
class MasteryTable;
class GoodsTree;
class ObjectTable;
class QuestWalkTable;
class RegionSoundTable;
class ShopTable;
class SkillTable;
class TableFiles;
struct AbuseWordRow;
struct ActionRow;
struct FormatKeys;
struct ForcedObjectRow;
struct FortressRewardRow;
struct FortressRow;
struct FortressServiceRow;
struct GroupWorldRow;
struct HwanLevelRow;
struct ItemEffectRow;
struct MagicOptionRow;
struct MarketGroupRow;
struct ObjectRow;
struct QuestRewardItemRow;
struct QuestRewardRow;
struct RegionRow;
struct SkillRow;
struct SpiritSkillRow;
struct TeleportPlaceRow;
class StructureTable;
struct UsableStructureRow;
struct VisualChangeRow;
template <class Row>
class RowTable;

// The game's tables and texts. Never changes once it's loaded; a missing table is an empty one.
struct ReferenceData {
  ReferenceData();

  // An empty one until it is read.
  template <class Table>
  struct Shared : std::shared_ptr<const Table> {
    using Pointer = std::shared_ptr<const Table>;
    using Pointer::Pointer;
    Shared() : Pointer(std::make_shared<const Table>()) {}
    Shared(Pointer table) : Pointer(std::move(table)) {}
  };
  template <class Row>
  using Rows = Shared<RowTable<Row>>;

  Shared<ObjectTable> Objects;
  Shared<SkillTable> Skills;
  Shared<GameTexts> Texts;
  Shared<LevelTable> Levels;
  Shared<MasteryTable> Masteries;

  Shared<StructureTable> Structures;
  Shared<QuestWalkTable> QuestWalks;
  Shared<ShopTable> Shops;
  Shared<GoodsTree> Goods;
  Shared<RegionSoundTable> Areas;

  Rows<RegionRow> Regions;
  Rows<TeleportPlaceRow> TeleportPlaces;
  Rows<FortressRow> Fortresses;
  Rows<FortressRewardRow> FortressRewards;
  Rows<FortressServiceRow> FortressServices;
  Rows<QuestRewardRow> QuestRewards;
  Rows<QuestRewardItemRow> QuestRewardItems;
  Rows<ItemEffectRow> ItemEffects;
  Rows<MagicOptionRow> MagicOptions;
  Rows<MarketGroupRow> MarketGroups;
  Rows<VisualChangeRow> VisualChanges;
  Rows<ForcedObjectRow> ForcedObjects;
  Rows<UsableStructureRow> UsableStructures;
  Rows<HwanLevelRow> HwanLevels;
  Rows<AbuseWordRow> AbuseWords;
  Rows<ActionRow> Actions;
  Rows<SpiritSkillRow> SpiritSkills;
  Rows<GroupWorldRow> GroupWorlds;

  int CharacterCount = 0, ItemCount = 0;  // rows read
  std::chrono::milliseconds LoadTime{0};

  // Null when there's none.
  const ObjectRow* ObjectById(std::uint32_t id) const;
  const ObjectRow* ObjectByCodeName(std::string_view codeName) const;
  const SkillRow* SkillById(std::uint32_t id) const;
  const SkillRow* SkillByCodeName(std::string_view codeName) const;
  std::string_view Text(std::string_view key) const;  // empty: none
};

// Reads all tables side by side. Throws when one that the game can't do without is missing or
// damaged.
std::shared_ptr<const ReferenceData> LoadReferenceData(const TableFiles& files,
                                                       const FormatKeys& keys,
                                                       TextLanguage language);
// The same data with the texts of another language.
std::shared_ptr<const ReferenceData> ChangeLanguage(const ReferenceData& data,
                                                    const TableFiles& files, TextLanguage language);

}  // namespace gamedata
