#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// How a character hunts, as he says it. Each record is kept as one text, by its prefix and his
// name; numbers of choices are places in the lists of labels.
namespace automation {

using SkillCells = std::vector<std::uint32_t>;  // 0: an empty cell
bool IsEmpty(const SkillCells& skills);
inline constexpr std::size_t SkillCellCount = 24, MostBuffScrolls = 10;

enum class MonsterType : std::uint8_t { General, Champion, Unique, Giant, Elite, Strong };
inline constexpr std::size_t MonsterTypes = 6;  // each has a party variant besides
struct MonsterSort {
  MonsterType Type = MonsterType::General;
  bool OfParty = false;
  std::size_t List() const { return static_cast<std::size_t>(Type) + (OfParty ? MonsterTypes : 0); }
  static MonsterSort Of(std::uint8_t rarity);
};

inline constexpr std::array<int, 13> HuntRanges{5,  10,  15,  20,  25,  30, 50,
                                                70, 100, 125, 150, 175, 200};  // m
std::string HuntRangeLabel(int index);                                         // "20 m"
inline constexpr std::array<std::string_view, 11> BerserkLabels{
    "None",          "All",    "General",         "Champion",
    "Giant",         "Unique", "General (Party)", "Champion (Party)",
    "Giant (Party)", "Elite",  "Strong"};
inline constexpr int BerserkForAll = 1;
bool BerserkIsFor(int choice, MonsterSort monster);
enum class ReviveChoice : std::int32_t { Scroll, Town, Wait };
inline constexpr std::array<std::string_view, 3> ReviveLabels{
    "Use resurrection scroll", "Resurrect in town", "Wait for resurrection"};

struct PotionSettings {
  static constexpr std::string_view Prefix = "MacroPotion_";
  bool On = false;
  bool Hp = true, Mp = true, Cure = true, PetHp = true;
  int HpPercent = 60, MpPercent = 40, PetHpPercent = 50;  // 1 to 100
  std::uint32_t HpItem = 0, MpItem = 0, PetHpItem = 0;    // 0: any that fits

  void Normalize();
  std::string ToText() const;  // "on True hp 60 mp 40 pet 50"
  static void Fields(auto& one, auto&& field) {
    field("on", one.On);
    field("hp", one.Hp);
    field("mp", one.Mp);
    field("cure", one.Cure);
    field("petHp", one.PetHp);
    field("hpPercent", one.HpPercent);
    field("mpPercent", one.MpPercent);
    field("petHpPercent", one.PetHpPercent);
    field("hpItem", one.HpItem);
    field("mpItem", one.MpItem);
    field("petHpItem", one.PetHpItem);
  }
};

struct MacroSettings {
  static constexpr std::string_view Prefix = "Macro_";
  SkillCells AttackSkills = SkillCells(SkillCellCount), BuffSkills = SkillCells(SkillCellCount);
  std::vector<SkillCells> TypeSkills;    // by `MonsterSort::List`; empty: as everybody
  std::vector<std::uint32_t> FightOnly;  // buffs that wait for a fight
  std::uint32_t ImbueSkill = 0;
  int OrderIndex = 0;  // 0: the first that is ready; 1: one after the other
  int RangeIndex = 3, ReviveIndex = 1, BerserkIndex = 0;
  bool ReturnToCentre = true, FightBack = true, PickLoot = true, SleepMode = true;
  int SleepMinutes = 5;
  std::vector<std::uint32_t> Scrolls;  // things that are used while their buff is missing
  PotionSettings Potion;               // kept as a text of its own

  void Normalize();
  int Range() const { return HuntRanges[static_cast<std::size_t>(RangeIndex)]; }
  ReviveChoice Revive() const { return static_cast<ReviveChoice>(ReviveIndex); }
  // What to strike such a monster with.
  const SkillCells& AttackList(MonsterSort monster) const;
  bool HasListFor(MonsterSort monster) const;
  // "range 20 m berserk None revive Resurrect in town attack 1,2 buffs 3"
  std::string ToText() const;
  static void Fields(auto& one, auto&& field) {
    field("attack", one.AttackSkills);
    field("buffs", one.BuffSkills);
    field("types", one.TypeSkills);
    field("fightOnly", one.FightOnly);
    field("imbue", one.ImbueSkill);
    field("order", one.OrderIndex);
    field("range", one.RangeIndex);
    field("revive", one.ReviveIndex);
    field("berserk", one.BerserkIndex);
    field("returnToCentre", one.ReturnToCentre);
    field("fightBack", one.FightBack);
    field("pickLoot", one.PickLoot);
    field("sleepMode", one.SleepMode);
    field("sleepMinutes", one.SleepMinutes);
    field("scrolls", one.Scrolls);
  }
};

struct PartyBuffSettings {
  static constexpr std::string_view Prefix = "MacroParty_";
  struct Row {
    std::string Member;  // empty: everybody
    std::uint32_t Skill = 0;
    bool ForDead = false;
    static void Fields(auto& one, auto&& field) {
      field("member", one.Member);
      field("skill", one.Skill);
      field("forDead", one.ForDead);
    }
  };
  std::vector<Row> Rows;
  void Normalize();
  static void Fields(auto& one, auto&& field) { field("rows", one.Rows); }
};

struct AutoPartySettings {
  static constexpr std::string_view Prefix = "MacroAutoParty_";
  bool On = false;
  std::vector<std::string> Names;
  int AcceptFrom = 1;  // 0 nobody, 1 the names, 2 everybody
  bool InviteNames = true;
  std::string Leader;  // empty: any
  void Normalize();
  static void Fields(auto& one, auto&& field) {
    field("on", one.On);
    field("names", one.Names);
    field("acceptFrom", one.AcceptFrom);
    field("inviteNames", one.InviteNames);
    field("leader", one.Leader);
  }
};

struct MacroExtras {
  static constexpr std::string_view Prefix = "MacroExtras_";
  struct FollowPart {
    bool On = false, ByName = false;
    std::string Name;
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("byName", one.ByName);
      field("name", one.Name);
    }
  } Follow;
  struct LurePart {
    bool On = false;
    int Count = 3;
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("count", one.Count);
    }
  } Lure;
  struct KillStealPart {
    bool On = false;
    int Window = 10;  // seconds
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("window", one.Window);
    }
  } KillSteal;
  struct AlertPart {
    bool On = false;
    std::vector<int> Actions = std::vector<int>(6);  // 0 to 3
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("actions", one.Actions);
    }
  } Alerts;
  struct StatPart {
    bool On = false;
    int Plan = 2;  // 0 strength, 1 intellect, 2 by the two sides
    int Strength = 1, Intellect = 1;
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("plan", one.Plan);
      field("strength", one.Strength);
      field("intellect", one.Intellect);
    }
  } Stats;
  struct SkillUpPart {
    struct Goal {
      bool Mastery = false;
      std::uint32_t Id = 0;
      int Level = 0;
      static void Fields(auto& one, auto&& field) {
        field("mastery", one.Mastery);
        field("id", one.Id);
        field("level", one.Level);
      }
    };
    bool On = false;
    std::vector<Goal> Goals;
    static void Fields(auto& one, auto&& field) {
      field("on", one.On);
      field("goals", one.Goals);
    }
  } SkillUp;
  std::vector<std::string> Avoid;  // monsters, by name or code
  bool Statistics = false;
  void Normalize();
  static void Fields(auto& one, auto&& field) {
    field("follow", one.Follow);
    field("lure", one.Lure);
    field("killSteal", one.KillSteal);
    field("alerts", one.Alerts);
    field("stats", one.Stats);
    field("skillUp", one.SkillUp);
    field("avoid", one.Avoid);
    field("statistics", one.Statistics);
  }
};

// A place on the map that he has marked.
struct SavedWorldSpot {
  bool Valid = false;
  std::string Label;
  float X = 0, Y = 0;
  std::uint16_t Dungeon = 0;
  static void Fields(auto& one, auto&& field) {
    field("valid", one.Valid);
    field("label", one.Label);
    field("x", one.X);
    field("y", one.Y);
    field("dungeon", one.Dungeon);
  }
};

struct TownLoopSettings {
  static constexpr std::string_view Prefix = "MacroTown_";
  struct Purchase {
    int Kind = 0;  // 0 none, 1 health, 2 mana, 3 cures, 4 ammunition, 5 return scrolls, 6 other
    std::uint32_t Item = 0;
    int Count = 0;
    static void Fields(auto& one, auto&& field) {
      field("kind", one.Kind);
      field("item", one.Item);
      field("count", one.Count);
    }
  };
  bool On = false;
  int FreeSlots = 5;
  bool WhenFull = true, WhenPotionsAreLow = true, Repairs = true, WalksBack = false;
  // Arrows count for whoever holds a bow.
  std::vector<Purchase> Buys{{1, 0, 200}, {2, 0, 200}, {4, 0, 1000}, {5, 0, 3}, {}, {}};
  std::uint64_t Sells = 0;  // kinds of things, as the pet's filter counts them
  // Draughts, scrolls and ammunition stay with him.
  std::uint64_t Stores = ((std::uint64_t{1} << 17) - 1) & ~std::uint64_t{0b111011};
  static constexpr std::size_t MostPoints = 256;
  std::vector<SavedWorldSpot> Path;  // from town to the field
  SavedWorldSpot Area;
  int AreaRangeIndex = 10;
  void Normalize();
  static void Fields(auto& one, auto&& field) {
    field("on", one.On);
    field("freeSlots", one.FreeSlots);
    field("whenFull", one.WhenFull);
    field("whenPotionsAreLow", one.WhenPotionsAreLow);
    field("repairs", one.Repairs);
    field("walksBack", one.WalksBack);
    field("buys", one.Buys);
    field("sells", one.Sells);
    field("stores", one.Stores);
    field("path", one.Path);
    field("area", one.Area);
    field("areaRange", one.AreaRangeIndex);
  }
};

// Into the first empty cell. False for 0, for what is there already and for a full list.
bool AddToMacroList(std::span<std::uint32_t> list, std::uint32_t id);
// Each part between commas that reads as a number.
void FillUintsFromText(std::vector<std::uint32_t>& list, std::optional<std::string_view> text);
std::string JoinIds(std::span<const std::uint32_t> list);  // "1,2", without empty cells

}  // namespace automation
