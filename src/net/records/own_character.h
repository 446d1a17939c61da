/*
 * Holds all that is known of the own character, in two layers. OwnCharacterData is the message
 * that brings him whole, passed field by field through a visitor. OwnCharacterState adds what
 * arrives by other messages, such as his groups and further bags, and is what functions like
 * ApplyRepaired change and those of own_groups.cpp ask.
 */
#pragma once

#include <bitset>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/apart.h"
#include "net/records/bags.h"
#include "net/records/items.h"
#include "net/records/places.h"
#include "net/records/quests.h"

namespace net {

// Names are enough for the members below. Code that reaches into one of these must include its own
// header, as own_groups.cpp does for the guild and the party.
struct AcademyInfo;
struct ExchangeState;
struct FriendList;
struct GuildInfo;
struct PartyInfo;

struct MasteryLevel {
  std::uint32_t Mastery = 0;
  std::uint8_t Level = 0;
  void Fields(auto& f) {
    f("Mastery", Mastery);
    f("Level", Level);
  }
};

struct OwnBuff {
  std::uint32_t SkillId = 0, Token = 0, DurationMs = 0;
  std::uint8_t Flag = 0;
  void Fields(auto& f) {
    f("SkillId", SkillId);
    f("Token", Token);
    f("DurationMs", DurationMs);
    f("Flag", Flag);
  }
};

struct QuickSlotRecord {
  std::uint8_t Slot = 0, Kind = 0;
  std::uint32_t Value = 0;
  void Fields(auto& f) {
    f("Slot", Slot);
    f("Kind", Kind);
    f("Value", Value);
  }
  // The slot counts too: the same kind and value in another slot is not equal.
  friend bool operator==(const QuickSlotRecord&, const QuickSlotRecord&) = default;
};

struct CollectionItem {
  std::uint32_t Theme = 0;
  std::uint8_t Slot = 0;
  void Fields(auto& f) {
    f("Theme", Theme);
    f("Slot", Slot);
  }
};

// The own character, as the server sends it whole before the world opens, at each change of place
// again.
struct OwnCharacterData {
  std::uint32_t ServerTime = 0, RefObjId = 0;  // Unix seconds
  std::uint8_t Scale = 0, Level = 1, HighestLevel = 0;
  std::uint64_t Exp = 0;
  std::uint32_t SkillExp = 0;
  std::uint64_t Gold = 0;
  std::uint32_t SkillPoints = 0;
  std::uint16_t StatPoints = 0;
  std::uint8_t BerserkGauge = 0;
  std::uint32_t GuildPointBalance = 0, Hp = 0, Mp = 0;

  std::uint32_t UniqueId = 0;
  std::string Name;
  std::uint8_t BagSize = 0;
  // These two lists stand apart from the Bags of OwnCharacterState; ApplyRepaired, for one, looks
  // up its slots in Inventory.
  std::vector<InventoryItem> Inventory, AvatarItems;

  std::vector<MasteryLevel> Masteries;
  std::vector<std::uint32_t> Skills;
  std::vector<OwnBuff> Buffs;
  std::vector<QuickSlotRecord> QuickSlots;

  std::vector<std::uint32_t> FinishedQuests;
  std::vector<QuestEntry> Quests;
  std::vector<QuestMapMark> QuestMarks;
  std::vector<CollectionItem> Collection;

  // Tells whether the latter part of the message, from the position on, is there; until then the
  // members passed after it hold only their defaults.
  bool PositionValid = false;  // not sent
  PlaceF Position;
  std::uint16_t Angle = 0;

  // The 3 of WalkMode is the number of Run in the enum of that name in movement.h, kept here as a
  // plain byte.
  std::uint8_t LifeState = 1, MotionState = 0, WalkMode = 3, StateByte = 0;
  float WalkSpeed = 16, RunSpeed = 50, BerserkSpeed = 100, SpeedValue = 100;

  std::uint8_t JobKind = 4, JobLevel = 0;
  std::string JobAlias;
  std::uint32_t JobExp = 0;
  std::uint8_t PvpState = 0, PkToday = 0;
  std::uint32_t PkPenalty = 0;
  std::uint16_t PkPenaltyLevel = 0;
  std::uint8_t CapeKind = 0, Team = 255, ZoneByte = 255;
  bool IsGameMaster = false;
  std::uint8_t BerserkLevel = 0;
  std::uint32_t WorldId = 0, OwnFortressId = 0;
  std::uint8_t OptionFlags = 0;

  std::vector<std::uint32_t> FiredGuides;

  // The order of the calls is the order of the message, across the helpers too: values, lists,
  // position, state, guides. A field moved within a helper moves in the message as well, whatever
  // the order of the members above.
  void Fields(auto& f) {
    ValueFields(f);
    ListedFields(f);
    // The message may end here, after the lists. Position, Angle, the state and FiredGuides are
    // then left as they were.
    if (!f.More(PositionValid)) return;
    f("Position", Position);
    f("Angle", Angle);
    // Comes after the position and angle have been passed; an object that is marked already is not
    // written to.
    if (!PositionValid) PositionValid = true;
    StateFields(f);
    f("FiredGuides", FiredGuides);
  }

 private:
  void ValueFields(auto& f) {
    f("ServerTime", ServerTime);
    f("RefObjId", RefObjId);
    f("Scale", Scale);
    f("Level", Level);
    f("HighestLevel", HighestLevel);
    f("Exp", Exp);
    f("SkillExp", SkillExp);
    f("Gold", Gold);
    f("SkillPoints", SkillPoints);
    f("StatPoints", StatPoints);
    f("BerserkGauge", BerserkGauge);
    f("GuildPointBalance", GuildPointBalance);
    f("Hp", Hp);
    f("Mp", Mp);
    f("UniqueId", UniqueId);
    f("Name", Name);
  }
  void ListedFields(auto& f) {
    f("BagSize", BagSize);
    f("Inventory", Inventory);
    f("AvatarItems", AvatarItems);
    f("Masteries", Masteries);
    // Skills and FinishedQuests go through Many, but FiredGuides, also a list of 32-bit numbers,
    // goes through f itself. The type of a list does not tell which call it needs.
    f.Many("Skills", Skills);
    f("Buffs", Buffs);
    f("QuickSlots", QuickSlots);
    f.Many("FinishedQuests", FinishedQuests);
    f("Quests", Quests);
    f("QuestMarks", QuestMarks);
    f("Collection", Collection);
  }
  void StateFields(auto& f) {
    f("LifeState", LifeState);
    f("MotionState", MotionState);
    f("WalkMode", WalkMode);
    f("StateByte", StateByte);
    f("WalkSpeed", WalkSpeed);
    f("RunSpeed", RunSpeed);
    f("BerserkSpeed", BerserkSpeed);
    f("SpeedValue", SpeedValue);
    f("JobKind", JobKind);
    f("JobLevel", JobLevel);
    f("JobAlias", JobAlias);
    f("JobExp", JobExp);
    f("PvpState", PvpState);
    f("PkToday", PkToday);
    f("PkPenalty", PkPenalty);
    f("PkPenaltyLevel", PkPenaltyLevel);
    f("CapeKind", CapeKind);
    f("Team", Team);
    f("ZoneByte", ZoneByte);
    f("IsGameMaster", IsGameMaster);
    f("BerserkLevel", BerserkLevel);
    f("WorldId", WorldId);
    f("OwnFortressId", OwnFortressId);
    f("OptionFlags", OptionFlags);
  }
};

// The same with all that comes by messages of its own, and stays at a change of place. The session
// keeps it and changes it in place.
struct OwnCharacterState : OwnCharacterData {
  // The types inside Apart are still incomplete here, so these bodies belong where they are
  // complete. As the copies are declared, there are no implicit moves: std::move on a state copies
  // it.
  OwnCharacterState();
  OwnCharacterState(const OwnCharacterState&);
  OwnCharacterState& operator=(const OwnCharacterState&);
  ~OwnCharacterState();

  // Fields is inherited and covers the base alone, so nothing from here on passes through it.
  // Assigning new data to the base part leaves these members as they are.
  std::uint32_t MaxHp = 0, MaxMp = 0;
  std::uint8_t TradeFlag = 0;
  std::uint32_t TradeValue = 0;  // of what is carried to another town
  // Party and Guild are dereferenced in own_groups.cpp without a test, so they must hold an object
  // even when he belongs to none. InParty and InGuild tell whether he does.
  engine::Apart<PartyInfo> Party;
  engine::Apart<GuildInfo> Guild;
  engine::Apart<AcademyInfo> Academy;
  engine::Apart<FriendList> Friends;
  engine::Apart<ExchangeState> Exchange;
  // Slots of the bag whose things lie before others, in an exchange or a stall. They stay as they
  // are until that ends: `rules/laid_out.h`.
  std::bitset<256> LaidOut;
  // Indexing adds an empty bag where there is none, as ApplyBoughtBack may do; use find to look
  // without adding. References to a bag stay valid while others come and go.
  std::map<BagId, Bag> Bags;  // all but the own one and the costumes

  std::string ToString() const;
};

}  // namespace net
