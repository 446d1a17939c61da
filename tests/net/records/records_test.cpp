#include <gmock/gmock.h>
#include <limits>

#include "net/records/actions.h"
#include "net/records/buffs.h"
#include "net/records/characters.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/field_printer.h"
#include "net/records/field_reader.h"
#include "net/records/field_writer.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace net {
namespace {

template <class Record>
std::string Hex(const Record& record) {
  Packet packet(0x7001);
  FieldWriter writer(packet);
  ListFields(record, writer);
  return engine::ToHex(packet.GetBytes());
}

template <class Record>
Record Read(std::string_view hex, const RecordTables* tables = nullptr) {
  return ReadRecord<Record>(engine::FromHex(hex).value(), tables);
}

TEST(RecordsTest, TravelAsThePeerKnowsThem) {
  EXPECT_EQ(Hex(Walk{Place{0x6A61, 960, -20, 1500}}), "01616ac003ecffdc05");
  EXPECT_EQ(Hex(Walk{Place{0x8001, 70'000, -20, 1500}}), "01018070110100ecffffffdc050000");
  EXPECT_EQ(Hex(Walk{{}, 0x4000}), "00010040");

  EXPECT_EQ(Hex(PremiumState{3, 9278, 2'179'020, 7'200, 1'800}), "03013e240000cc3f2100201c080700");

  auto moved = Read<MovementRecord>(
      "07000000"
      "01616ac003ecffdc05"
      "01616a0100"
      "0000803f"
      "0200");
  EXPECT_EQ(moved.Destination, (Place{0x6A61, 960, -20, 1500}));
  EXPECT_EQ(static_cast<const Place&>(*moved.Source), (Place{0x6A61, 1, 1, 2}));
  EXPECT_EQ(DescribeRecord(moved),
            "UniqueId 7, Destination {Region 27233, X 960, Y -20, Z 1500}, "
            "Source {Region 27233, X 1, Y 1, Z 2}");
}

TEST(RecordsTest, AMessageWithManyBodiesSendsWhatItsKindHas) {
  constexpr std::uint32_t Npc = 0xABCDEF;
  const std::pair<ItemMove, const char*> moves[] = {
      {{.Source = 18, .Target = 22, .Count = 4}, "0012160400"},
      {{.Kind = MoveKind::Sell, .Source = 18, .Count = 3, .NpcId = Npc}, "09120300efcdab00"},
      {{.Kind = MoveKind::BuyIntoTransport, .Count = 5, .NpcId = Npc, .Tab = 1, .ShopSlot = 2},
       "130000000001020500efcdab00"},
      {{.Kind = MoveKind::AvatarOn, .Source = 18, .Target = 1}, "241201"}};
  for (const auto& [move, hex] : moves) {
    EXPECT_EQ(Hex(move), hex);
    EXPECT_EQ(Hex(Read<ItemMove>(hex)), hex);
  }
  EXPECT_THROW(Hex(ItemMove{.Kind = MoveKind::Gained}), std::invalid_argument);
  EXPECT_THROW(Read<ItemMove>("63"), FieldError);

  const auto word = [](int type3, int type4) {
    return static_cast<std::uint16_t>(3 << 2 | 3 << 5 | type3 << 7 | type4 << 11);
  };
  const std::pair<UseItem, const char*> uses[] = {
      {{.TypeWord = word(1, 1), .TargetId = 7}, ""},  // a draught says no more
      {{.TypeWord = word(3, 3)}, "02"},
      {{.TypeWord = word(3, 3), .ReturnTo = UseItem::ToPoint, .Point = 5}, "0705000000"},
      {{.TypeWord = word(3, 3), .ReturnTo = UseItem::ToShared, .Point = 5}, "2f05000000"},
      {{.TypeWord = word(3, 5), .Text = "hello"}, "050068656c6c6f"},
      {{.TypeWord = word(3, 6), .TargetId = 0x0A0B0C0D}, "0d0c0b0a"},
      {{.TypeWord = word(9, 1), .Point = 119}, "0300000077000000"},
      {{.TypeWord = word(9, 3), .Place = Place{0x5D9A, 1.5, 2.5, 3.5}},
       "030000009a5d0000c03f0000204000006040"},
      {{.TypeWord = word(13, 5), .ItemSlot = 22}, "16"},
      {{.TypeWord = word(13, 8), .TargetId = 0x11223344}, "44332211"},
      {{.TypeWord = word(13, 11), .ItemSlot = 22, .Becomes = 1920}, "1680070000"},
      {{.TypeWord = word(13, 12), .Becomes = 1920, .Scale = 2}, "8007000002"}};
  for (const auto& [use, tail] : uses) {
    EXPECT_EQ(Hex(use).substr(6), tail);
    EXPECT_EQ(Hex(Read<UseItem>(Hex(use))), Hex(use));
  }

  ActionRecord action;
  action.SkillId = 2;
  action.HitsPerTarget = 2;
  action.Hits = {{.TargetId = 7, .Damage = 9}, {.TargetId = 7, .Ends = true}};
  action.Heading = 90;
  const auto read = Read<ActionRecord>(Hex(action));
  ASSERT_EQ(read.Hits.size(), 2u);
  EXPECT_TRUE(read.Hits[1].Ends);
  EXPECT_EQ(Hex(read), Hex(action));
}

TEST(RecordsTest, PartyFollowsTheChangesOfItsMembers) {
  using enum PartyMemberChanged::Change;
  PartyInfo party;
  const auto change = [&party](PartyMemberChanged::Change what, const PartyMember& member) {
    const auto hex = Hex(PartyMemberChanged{what, member});
    ApplyChange(party, Read<PartyMemberChanged>(hex));
  };
  change(Whole, {.MemberId = 1, .Name = "Isolde", .Level = 33});
  change(Whole, {.MemberId = 2, .Name = "Tamsin", .Level = 34});
  change(Gauges, {.MemberId = 2, .Hp = 4, .Mp = 3});
  change(Level, {.MemberId = 2, .Level = 35});
  change(Place, {.MemberId = 2, .Position = PlaceF(net::Place{0x61A8, 1, 2, 3})});
  change(Leads, {.MemberId = 2});
  change(Left, {.MemberId = 1});
  change(Gauges, {.MemberId = 1, .Hp = 9});
  ASSERT_EQ(party.Members.size(), 1);
  EXPECT_EQ(
      DescribeRecord(party.Members[0]),
      "MemberId 2, UniqueId 0, RefId 0, Name \"Tamsin\", GuildName \"\", Level 35, Hp 4, Mp 3, "
      "Dead false, Position {Region 25000, X 1, Y 2, Z 3}, WorldId 0");
  EXPECT_EQ(party.LeaderId, 2);
}

TEST(RecordsTest, ReadBackWhatWasWrittenForEveryKindOfEntity) {
  for (int kind = 0; kind <= 7; ++kind) {
    SCOPED_TRACE(kind);
    SpawnRecord spawn;
    spawn.Kind = static_cast<EntityKind>(kind);
    spawn.UniqueId = 9;
    spawn.Position = Place{0x61A8, 1.5, 2, 3};
    spawn.Angle = 0xC000;
    spawn.Name = "Z\u00F6e";
    spawn.Buffs = {{1, 2, 3}};
    spawn.WornItems = {{4, 5}, {6, 7}};
    spawn.Amount = 8;
    auto hex = Hex(spawn);
    EXPECT_EQ(Hex(Read<SpawnRecord>(hex)), hex);
    // Cut anywhere, it is refused and never read past its end.
    for (std::size_t length = 0; length < hex.size(); length += 2)
      EXPECT_THROW(Read<SpawnRecord>(hex.substr(0, length)), FieldError);
  }
}

TEST(RecordsTest, SayWhereBrokenBytesAreBroken) {
  const std::string head =
      "01"
      "00000000"
      "00000000"
      "a861";
  struct {
    const char* What;
    std::function<void()> Reads;
    const char* Error;
  } cases[] = {
      {"cut", [] { Read<Walk>("01616ac003"); }, "Destination.Y at byte 5: the body ends"},
      {"not a number", [&] { Read<SpawnRecord>(head + "0000c07f"); },
       "Position.X at byte 11: not a finite number"},
      {"infinite", [] { Read<SpeedChanged>("010000000000807f"); },
       "Walk at byte 4: not a finite number"},
      {"above its limit", [] { Read<SpawnRecord>("08"); }, "Kind at byte 0: 8, at most 7"},
      {"a promise of 65,535 entries", [] { Read<EntitiesSpawned>("ffff"); },
       "Entities[0].Kind at byte 2: the body ends"},
      {"deep inside",
       [] {
         Read<EntitiesDespawned>(
             "0200"
             "01000000"
             "02");
       },
       "UniqueIds[1] at byte 6: the body ends"},
      {"a text longer than the body", [] { Read<JoinGame>("050061"); },
       "Name at byte 0: the body ends"},
      {"a text above its limit",
       [] {
         Read<SendChat>(
             "01"
             "e903");
       },
       "Text at byte 1: 1001 bytes, at most 1000"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.What);
    EXPECT_THAT(each.Reads, testing::ThrowsMessage<FieldError>(each.Error));
  }
  EXPECT_THAT([] { Hex(Gesture{7}); },
              testing::ThrowsMessage<std::invalid_argument>("Action: 7, at most 6"));
}

TEST(RecordsTest, ItemsThatTheTablesLackEndNoList) {
  struct Tables : RecordTables {
    std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override {
      return refId == 10 ? std::optional(ItemKind{3, false}) : std::nullopt;
    }
  } tables;
  OwnCharacterState own;
  own.Inventory.resize(7);
  for (std::size_t i = 0; i < own.Inventory.size(); ++i) {
    auto& item = own.Inventory[i];
    item.Slot = static_cast<std::uint8_t>(13 + i);
    item.RefId = static_cast<std::uint32_t>(10 + i);
    item.Count = 50;
  }
  own.Inventory[1].Class = own.Inventory[5].Class = ItemClass::Equipment;
  own.Inventory[1].Blues = own.Inventory[5].MagicOptions = {{1, 2}, {3, 4}};
  own.Inventory[2].HasOptions = true;
  own.Inventory[3].Class = own.Inventory[4].Class = ItemClass::Pet;
  own.Inventory[4].PetState = 1;
  own.Inventory[4].PetName = "Moss";
  own.Skills = {7, 8, 9};
  own.Position = Place{0x61A8, 820, 0, 680};
  own.PositionValid = true;
  auto hex = Hex(own);

  OwnCharacterState read;
  auto stopped = ReadKnown(read, engine::FromHex(hex).value(), &tables);
  ASSERT_TRUE(stopped);
  EXPECT_THAT(stopped->what(), testing::EndsWith("unknown item 11"));
  EXPECT_EQ(Hex(read), hex);

  // Nothing fits: what came before still counts.
  own = {};
  stopped = ReadKnown(own, engine::FromHex(hex + "00").value(), &tables);
  ASSERT_TRUE(stopped);
  ASSERT_EQ(own.Inventory.size(), 1u);
  EXPECT_EQ(own.Inventory[0].Count, 50);
  EXPECT_FALSE(own.PositionValid);
}

}  // namespace
}  // namespace net
