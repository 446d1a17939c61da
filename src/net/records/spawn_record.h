/*
 * Keeps one entity that comes into view in a single flat record, with the fields of all kinds side
 * by side, and lists those that belong to its kind. Fields names a common head first, then the
 * body shared by the living kinds, then the part of the one kind. Whatever visitor is passed in
 * meets the fields in this order, so moving a line changes the layout for all visitors at once.
 * Some members serve several kinds, and a field that isn't named for a kind is simply never
 * touched.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/records/characters.h"
#include "net/records/places.h"

namespace net {

// The order of the values matters: SpawnRecord::Fields takes everything up to Pet (3) as living,
// and 7, SkillObject, as the highest kind. A new kind in the middle would shift the numbers after
// it and could move across that border.
enum class EntityKind : std::uint32_t {
  Character,  // every player
  Monster,
  Npc,
  Pet,   // also rides, transports and captured monsters
  Item,  // also gold
  Gate,
  Structure,
  SkillObject,
};

struct SpawnBuff {
  std::uint32_t SkillId = 0, Token = 0;
  std::uint8_t Flag = 0;
  void Fields(auto& f) {
    f("SkillId", SkillId);
    f("Token", Token);
    f("Flag", Flag);
  }
};

// One entity as it comes into view. Only the groups of its kind are sent; the others keep their
// defaults.
struct SpawnRecord {
  EntityKind Kind = EntityKind::Character;
  std::uint32_t RefId = 0, UniqueId = 0;
  PlaceF Position;
  std::uint16_t Angle = 0;

  // Whatever lives.
  std::optional<Place> Destination;
  // Listed only when there is no Destination.
  bool MoveByAngle = false;
  std::uint8_t LifeState = 1, MotionState = 0;  // life: 2 dead
  bool Running = false;
  float WalkSpeed = 16, RunSpeed = 50, BerserkSpeed = 100;
  std::string Name;  // also of gates and structures
  // Structures list Hp and MaxHp too, but not StateBits.
  std::uint32_t Hp = 0, MaxHp = 0, StateBits = 0;
  std::vector<SpawnBuff> Buffs;
  std::uint8_t StateByte = 0, HeadCountdown = 0, ShowLevel = 0;

  // Players.
  std::uint8_t SizeByte = 0, Level = 0;
  std::vector<WornItem> WornItems;
  std::string GuildName;  // also of structures
  // Structures list the id as well, together with GuildName; grade and flag are for players alone.
  std::uint32_t GuildId = 0;
  std::uint8_t GuildGrade = 0, GuildFlag = 0;
  std::string LabelText;
  std::uint8_t LabelByte = 0;
  std::string UnionName;
  std::uint8_t JobSuit = 4, JobGrade = 0;  // the suit also of transports
  std::string JobName;
  std::uint8_t PvpState = 0, Cape = 0, OwnNameByte = 0, WarByte = 255, Team = 255, TitleByte = 0;
  std::uint32_t RideId = 0, CarrierId = 0, LookId = 0;
  std::uint8_t LookFlag = 0;
  std::string StallTitle;
  std::uint32_t StallDecoration = 0;
  std::uint8_t FortressUniform = 0, BerserkLevel = 0, HeadMark = 0;

  // Monsters.
  std::uint8_t Rarity = 0, SecondRarity = 0, Grade = 0, Mate = 0, Wander = 0;

  // Pets; the owner also of items.
  std::uint8_t PetMarker = 0, PetType = 0;
  // The id and the name are listed whether or not this is true.
  bool HasOwner = false;
  std::uint32_t OwnerId = 0;
  std::string OwnerName;
  std::uint8_t CaptureState = 0;

  // Items.
  std::uint8_t Plus = 0;
  std::uint32_t Amount = 0, DropperId = 0;
  std::uint8_t DropRarity = 0, ItemFlag = 0;

  // Gates and structures.
  std::uint32_t GateInstanceRef = 0;
  std::uint8_t GateType = 0, GateFlag = 0;
  std::uint32_t StructureEntryId = 0;
  std::uint8_t StructureFlag = 0;
  std::uint16_t StructureState = 0;

  // Skill objects.
  std::uint32_t SkillId = 0, CasterId = 0, RemainingMs = 0;

  bool Unseen = false;  // not sent: he hides by a skill, and the player doesn't see through it

  // Anything but 2 counts as alive. The default of 1 does too, so an item or a gate, which never
  // lists LifeState, also answers true.
  bool Alive() const { return LifeState != 2; }
  std::string ToString() const;

  void Fields(auto& f) {
    // The enum is 32 bits wide but is named through Byte, with a bound of 7 for the last of eight
    // kinds counted from 0. For a value beyond them the switch below would match nothing, and the
    // list would end after Angle.
    f.Byte("Kind", Kind, UpTo(7));
    f("RefId", RefId);
    f("UniqueId", UniqueId);
    f("Position", Position);
    f("Angle", Angle);
    // Monster (1) passes this test and Item (4) doesn't. The body has to precede the switch, as
    // most of its cases return with the last fields of the record.
    if (Kind <= EntityKind::Pet) BodyFields(f);
    switch (Kind) {
      case EntityKind::Character:
        return PlayerFields(f);
      case EntityKind::Monster:
        return MonsterFields(f);
      // A Npc has nothing beyond the shared body.
      case EntityKind::Npc:
        return;
      case EntityKind::Pet:
        f("PetMarker", PetMarker);
        f("PetType", PetType);
        OwnerFields(f);
        f("CaptureState", CaptureState);
        f("JobSuit", JobSuit);
        return;
      case EntityKind::Item:
        f("Plus", Plus);
        f("Amount", Amount);
        // The three owner fields stand between Amount and DropperId; for pets the same three
        // follow PetType.
        OwnerFields(f);
        f("DropperId", DropperId);
        f("DropRarity", DropRarity);
        f("ItemFlag", ItemFlag);
        return;
      case EntityKind::Gate:
        f("Name", Name);
        f("GateInstanceRef", GateInstanceRef);
        f("GateType", GateType);
        f("GateFlag", GateFlag);
        return;
      case EntityKind::Structure:
        return StructureFields(f);
      case EntityKind::SkillObject:
        f("SkillId", SkillId);
        f("CasterId", CasterId);
        f("RemainingMs", RemainingMs);
        return;
    }
  }

 private:
  void BodyFields(auto& f) {
    f("Destination", Destination);
    // Relies on the line above: whether a destination is there decides if the flag follows, so a
    // visitor that fills the record must have set Destination by now.
    if (!Destination) f("MoveByAngle", MoveByAngle);
    f("LifeState", LifeState);
    f("MotionState", MotionState);
    f("Running", Running);
    f("WalkSpeed", WalkSpeed);
    f("RunSpeed", RunSpeed);
    f("BerserkSpeed", BerserkSpeed);
    f("Name", Name);
    f("Hp", Hp);
    f("MaxHp", MaxHp);
    f("StateBits", StateBits);
    f("Buffs", Buffs);
    f("StateByte", StateByte);
    f("HeadCountdown", HeadCountdown);
    f("ShowLevel", ShowLevel);
  }
  void PlayerFields(auto& f) {
    f("SizeByte", SizeByte);
    f("Level", Level);
    f("WornItems", WornItems);
    f("GuildName", GuildName);
    f("GuildId", GuildId);
    f("GuildGrade", GuildGrade);
    f("GuildFlag", GuildFlag);
    f("LabelText", LabelText);
    f("LabelByte", LabelByte);
    f("UnionName", UnionName);
    f("JobSuit", JobSuit);
    f("JobGrade", JobGrade);
    f("JobName", JobName);
    f("PvpState", PvpState);
    f("Cape", Cape);
    f("OwnNameByte", OwnNameByte);
    f("WarByte", WarByte);
    f("Team", Team);
    f("TitleByte", TitleByte);
    f("RideId", RideId);
    f("CarrierId", CarrierId);
    f("LookId", LookId);
    f("LookFlag", LookFlag);
    // The one string of this record that goes through Chat, as the titles of stalls do in their
    // own messages.
    f.Chat("StallTitle", StallTitle);
    f("StallDecoration", StallDecoration);
    f("FortressUniform", FortressUniform);
    f("BerserkLevel", BerserkLevel);
    f("HeadMark", HeadMark);
  }
  void MonsterFields(auto& f) {
    f("Rarity", Rarity);
    f("SecondRarity", SecondRarity);
    f("Grade", Grade);
    f("Mate", Mate);
    f("Wander", Wander);
  }
  // Shared by pets and items. It has no condition on HasOwner, so the number of fields is the same
  // with and without an owner.
  void OwnerFields(auto& f) {
    f("HasOwner", HasOwner);
    f("OwnerId", OwnerId);
    f("OwnerName", OwnerName);
  }
  // Structures don't pass through BodyFields, so Name, Hp and MaxHp are listed here instead, and
  // the guild fields are the same members that players use. No kind lists any of them twice.
  void StructureFields(auto& f) {
    f("Name", Name);
    f("Hp", Hp);
    f("MaxHp", MaxHp);
    f("StructureEntryId", StructureEntryId);
    f("StructureFlag", StructureFlag);
    f("StructureState", StructureState);
    f("GuildName", GuildName);
    f("GuildId", GuildId);
  }
};

}  // namespace net
