#pragma once

#include <cstdint>
#include <string_view>

// Numbers and names of the game's own files, shared by the readers and by the sample game's
// writers.
namespace gamedata {

// An archive: a header, then anywhere in the file blocks of 20 entries, each block enciphered as a
// whole, and plain file bytes. Little-endian.
struct ArchiveLayout {
  static constexpr std::string_view Mark = " File Manager!";
  static constexpr int MarkOffset = 6;
  static constexpr int HeaderSize = 256;
  static constexpr int RootBlock = 256;
  static constexpr int EntrySize = 128;
  static constexpr int EntriesPerBlock = 20;
  static constexpr int BlockSize = EntrySize * EntriesPerBlock;
  // Within an entry.
  static constexpr int Kind = 0;
  static constexpr int Name = 1;
  static constexpr int NameLength = 81;
  static constexpr int Time = 98;
  static constexpr int Position = 106;
  static constexpr int Size = 114;
  static constexpr int NextBlock = 118;  // counts in the last entry only
};

enum class ArchiveEntryKind : std::uint8_t { Empty = 0, Folder = 1, File = 2 };

inline constexpr std::string_view TextDataFolder = "server_dep/dezozoru/textdata/";
inline constexpr std::string_view VersionFilePath = "sv.t";
inline constexpr int VersionFileSize = 1024;
// In Media: the basic font, that of English texts, that of the chat.
inline constexpr std::string_view FontPaths[] = {
    "fonts/\u00b1\u00e2\u00ba\u00bb\u00bc\u00ad\u00e3\u00bc.ttf",
    "fonts/\u00bf\u00b5\u00b9\u00ae\u00bc\u00ad\u00e3\u00bc.ttf",
    "fonts/\u00e3\u00a4\u00e6\u00e3\u00bc\u00ad\u00e3\u00bc.ttf",
};

// Columns of the object tables.
struct ObjectColumn {
  enum : int {
    Service = 0,
    Id = 1,
    CodeName = 2,
    ResourceKey = 4,
    NameKey = 5,
    DescriptionKey = 6,
    MallItem = 7,
    Creature = 8,
    TypeId1 = 9,
    TypeId2 = 10,
    TypeId3 = 11,
    TypeId4 = 12,
    DecayTime = 13,
    Country = 14,
    Class = 15,
    CanSell = 16,
    CanTrade = 17,
    Allowed = 19,
    Usable = 22,
    Bound = 24,
    WalkSpeed = 46,
    RunSpeed = 47,
    Scale = 48,
    PlateHeight = 49,
    CastTime = 50,
    Model = 52,
    GroundModel = 53,
    Icon = 54,
    EffectSet = 55,
    Level = 57,
    PickWidth = 58,
    GroundTilt = 59,
    Range = 61,
    // Creatures.
    MaxHp = 62,
    MaxMp = 63,
    DefaultSkill = 64,
    PassiveSkill = 65,
    DownTime = 66,
    Party = 67,
    Academy = 68,
    MayAttack = 69,
    GrowthFactor = 70,
    ShopGroup = 71,
    AnimationGroup = 72,
    ZoneCode = 73,
    SceneFlags = 74,
    InstanceNumbers = 75,
    // Items.
    MaxStack = 62,
    Price = 63,
    SellPrice = 64,
    Slot = 65,
    WeaponKind = 66,
    Degree = 67,
    MaxDurability = 68,
    Requirements = 69,
    PhysicalAttack = 70,
    MagicalAttack = 71,
    PhysicalDefence = 72,
    MagicalDefence = 73,
    Hit = 74,
    Parry = 75,
    Block = 76,
    Critical = 77,
    Reach = 78,
    SkillCode = 79,
    SetCode = 80,
    OptionMaximum = 81,
    ScrollValue = 82,
    StallLook = 83,
    Duration = 84,
    Count = 85,
  };
};

// Columns of the skill tables; parameters (a tag, then its values) fill the row from `Parameters`
// on.
struct SkillColumn {
  enum : int {
    Service = 0,
    Id = 1,
    Group = 2,
    CodeName = 3,
    SoundKind = 4,
    GroupCode = 5,
    RootSkill = 6,
    Level = 7,
    Passive = 8,
    NextInChain = 9,
    PreparationTime = 11,
    CastTime = 12,
    ActionTime = 13,
    Cooldown = 14,
    Reach = 15,
    Hits = 16,
    BuffCode = 18,
    Exclusion = 19,
    GroundRadius = 21,
    NeedsTarget = 22,
    OnSelf = 23,
    OnAlly = 24,
    OnMonster = 25,
    OnEnemyPlayer = 26,
    GroundTarget = 28,
    TimedBuff = 29,
    Freezes = 30,
    NeedsNoBody = 33,
    Mastery1 = 34,
    Mastery2 = 35,
    MasteryLevel1 = 36,
    MasteryLevel2 = 37,
    Strength = 38,
    Intellect = 39,
    RequiredGroups = 40,       // three
    RequiredGroupLevels = 43,  // three
    SkillPoints = 46,
    Weapon1 = 50,
    Weapon2 = 51,
    MpPercent = 52,
    Mp = 53,
    HpPercent = 54,
    Hp = 55,
    Hidden = 57,
    AimHeight = 58,
    SortKey = 59,
    ListFlag = 60,
    Icon = 61,
    NameKey = 62,
    DescriptionKey = 64,
    SecondCode = 65,
    Parameters = 69,
  };
};

// The number that a short word of letters stands for in a skill's parameters: "dura" is 1685418593.
constexpr std::uint32_t SkillTag(std::string_view letters) {
  std::uint32_t tag = 0;
  for (char letter : letters) tag = tag << 8 | static_cast<unsigned char>(letter);
  return tag;
}

// A language is the column that it has in the text tables.
enum class TextLanguage : std::uint8_t {
  Korean = 2,
  Chinese = 5,
  Unnamed = 6,
  Japanese = 7,
  English = 8,
  Vietnamese = 9,
  Thai = 10,
  Russian = 11,
  Turkish = 12,
  Spanish = 13,
  Arabic = 14,
  German = 15,
};
inline constexpr int TextColumns = 16;

}  // namespace gamedata
