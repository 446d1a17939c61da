#pragma once

#include <cstdint>
#include <string_view>

// Small tables that change how bodies and names look.
namespace gamedata {

class TextArena;
class TextTableReader;

// An effect that items wear from some plus on; "itemeffect.txt".
struct ItemEffectRow {
  std::string_view Item;  // a code name, or the last two type numbers as "6:3"
  std::int32_t PlusFrom = 0;
  std::string_view Bone, Effect;

  std::string_view Key() const { return Item; }
  static ItemEffectRow Read(const TextTableReader& table, TextArena& texts);
};

// What an item or skill does to the clothes of its wearer; "charactervisualchange.txt".
struct VisualChangeRow {
  std::string_view Code;
  std::int32_t Priority = 0;
  std::uint16_t HiddenSlots = 0;  // one bit a slot
  std::string_view Model;         // worn instead
  std::string_view FullSet;       // code of the whole set

  std::string_view Key() const { return Code; }
  static VisualChangeRow Read(const TextTableReader& table, TextArena& texts);
};

// An object that always stands with another; "force_addobject.txt".
struct ForcedObjectRow {
  std::uint32_t Object = 0, Added = 0;

  std::uint32_t Key() const { return Object; }
  static ForcedObjectRow Read(const TextTableReader& table, TextArena& texts);
};

// Items that set up a structure; "usableresobjiddata.txt".
struct UsableStructureRow {
  std::uint32_t Item = 0;
  std::string_view Kind;  // "BARRICADE"

  std::uint32_t Key() const { return Item; }
  static UsableStructureRow Read(const TextTableReader& table, TextArena& texts);
};

// What an option of an item is; "magicoption.txt".
struct MagicOptionRow {
  std::uint32_t Id = 0;
  std::string_view Code, TextKey;

  std::uint32_t Key() const { return Id; }
  static MagicOptionRow Read(const TextTableReader& table, TextArena& texts);
};

// Titles by Hwan level; "hwanleveldata.txt".
struct HwanLevelRow {
  std::int32_t Level = 0;
  std::string_view TitleKey;
  std::int32_t Country = 0;

  std::int32_t Key() const { return Level; }
  static HwanLevelRow Read(const TextTableReader& table, TextArena& texts);
};

// How an NPC looks while there's a feast; "event_npc_look.txt" of the events.
struct EventNpcLookRow {
  static constexpr std::string_view Path = "server_dep/dezozoru/event/event_npc_look.txt";
  std::string_view Npc, Model;  // the model as in the object tables
  float Yaw = 0, Scale = 1;

  std::string_view Key() const { return Npc; }
  static EventNpcLookRow Read(const TextTableReader& table, TextArena& texts);
};

// Words that chat or names may not hold; "abusefilter.txt".
struct AbuseWordRow {
  enum class Place : std::uint8_t { Chat, Name };
  Place Where = Place::Chat;
  std::string_view Word;

  Place Key() const { return Where; }
  static AbuseWordRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
