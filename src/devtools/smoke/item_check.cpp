/*
 * Tries the game's usable things on a stage and compares the requests the client makes with bytes
 * written down here by hand. One thing of each type is laid into the bag and used by tap and,
 * where allowed, from a quick slot, while a hook on the session catches what would be sent. Sells,
 * buys and moves are built straight from their records instead. CheckItems stages pets and a
 * character for the uses that need them, and afterwards puts back bag, quick slots and selection.
 * The outcome goes to the log and to a text file.
 */
#include "devtools/smoke/item_check.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <map>
#include <optional>
#include <utility>

#include "devtools/staging/entity_staging.h"
#include "devtools/staging/pet_staging.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/files.h"
#include "features/pets/pet_list.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/shop_table.h"
#include "hud/game_hud.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/merchants.h"
#include "net/records/quick_slots.h"
#include "net/session/own_changed.h"
#include "rules/things.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace devtools {

namespace {

using gamedata::ObjectRow;

constexpr std::uint16_t Use = 0x704C, Move = 0x7034, Back = 0x7168;
constexpr std::uint8_t Slot = 18, Other = 22;  // where the thing lies, and a second one
// Their bytes differ from one another, so a wrong byte order or a swapped field shows up in the
// comparison.
constexpr std::uint32_t Npc = 0xABCDEF, Pet = 0x11223344;

// Bytes as a server wants them, written down without the records that the client builds its
// requests with.
class Wanted {
 public:
  explicit Wanted(std::uint16_t opcode) : packet_(opcode) {}
  Wanted& U8(std::uint8_t value) { return packet_.WriteUInt8(value), *this; }
  Wanted& U16(std::uint16_t value) { return packet_.WriteUInt16(value), *this; }
  Wanted& U32(std::uint32_t value) { return packet_.WriteUInt32(value), *this; }
  // Lets a whole chain such as Wanted(Move).U8(0) be passed where a packet is expected.
  operator const net::Packet&() const { return packet_; }  // NOLINT: it is one

 private:
  net::Packet packet_;
};

// The costume move, for example, reads "0x7034 [24 12 01]": the kind, slot 18 and target 1.
std::string Text(const net::Packet& packet) {
  std::string bytes;
  for (const std::byte byte : packet.GetBytes())
    bytes += fmt::format("{}{:02X}", bytes.empty() ? "" : " ", std::to_integer<int>(byte));
  return fmt::format("0x{:04X} [{}]", packet.Opcode(), bytes);
}

bool IsMatch(const net::Packet& ours, const net::Packet& wanted) {
  return ours.Opcode() == wanted.Opcode() && ours.GetBytes() == wanted.GetBytes();
}

std::string Line(bool right, std::string_view name, const net::Packet& ours,
                 const net::Packet& wanted) {
  std::string line = fmt::format("{}{}  ours {}", right ? "OK    " : "WRONG ", name, Text(ours));
  return right ? line : line + "  wanted " + Text(wanted);
}

// Things that are used alike, and the first of them.
struct Group {
  const ObjectRow* Row = nullptr;
  int Count = 0;
};
// The key is made of the three lower type numbers, such as "3/1/4". The lowest id stands for its
// group, so the choice doesn't depend on the order of the table.
std::map<std::string, Group> UsableThings(const gamedata::ReferenceData& data) {
  constexpr int Things = 3, Equipment = 1;
  std::map<std::string, Group> groups;
  for (const ObjectRow& row : data.Objects->All()) {
    if (row.TypeId1 != Things || row.TypeId2 == Equipment || !row.Usable || !row.AsItem()) continue;
    Group& group = groups[fmt::format("{}/{}/{}", row.TypeId2, row.TypeId3, row.TypeId4)];
    if (!group.Row || row.Id < group.Row->Id) group.Row = &row;
    ++group.Count;
  }
  return groups;
}

// What follows the slot and the type. Whom it is used on, and which other thing, is known only when
// it has been used.
enum class Tail { Nothing, Somebody, AnotherThing, LastReturn };
Tail TailOf(const ObjectRow& row) {
  constexpr int Consumable = 3;
  if (row.TypeId2 != Consumable) return Tail::Nothing;
  // Joins two type numbers into one: 13 and 8 give 1308. This is unambiguous as long as the second
  // stays below 100.
  switch (row.TypeId3 * 100 + row.TypeId4) {
    case 104:   // remedies,
    case 105:   // revival,
    case 109:   // food
    case 1308:  // and time for pets
    case 306:   // calls the fallen back
      return Tail::Somebody;
    case 1305:  // prolongs it
      return Tail::AnotherThing;
    case 303:
      return Tail::LastReturn;
    default:
      return Tail::Nothing;
  }
}

// The number at the end of a request, when it names what is there; else one that nothing has.
template <class Number>
Number Named(const net::Packet& ours, const std::function<bool(Number)>& there) {
  // One byte for the slot and two for the type word come before the number.
  constexpr std::size_t Before = 3;
  // All bits set, 0xFF or 0xFFFFFFFF. It goes into the wanted bytes, so a request that names
  // something unknown doesn't match and is shown as wrong.
  constexpr auto Nothing = static_cast<Number>(-1);
  if (ours.GetBytes().size() != Before + sizeof(Number)) return Nothing;
  const auto number = engine::LoadLittle<Number>(ours.GetBytes().data() + Before);
  return there(number) ? number : Nothing;
}

// Slot and type word are fixed in advance. The tail may borrow the number from our own request,
// but only after checking that it names something on the stage.
Wanted WantedUse(const Stage& stage, const ObjectRow& row, const net::Packet& ours) {
  constexpr std::uint8_t LastReturn = 2;
  Wanted wanted(Use);
  wanted.U8(Slot).U16(row.TypeWord());
  switch (TailOf(row)) {
    case Tail::Somebody:
      wanted.U32(Named<std::uint32_t>(ours, [&stage](std::uint32_t id) {
        return stage.Entities().Entities.Find(id) || stage.Get<features::PetList>().Find(id);
      }));
      break;
    case Tail::AnotherThing:
      wanted.U8(Named<std::uint8_t>(ours, [&stage](std::uint8_t slot) {
        // The thing itself doesn't count as the other one, nor does an empty slot.
        return slot != Slot && net::ItemIn(stage.Own().Inventory, slot);
      }));
      break;
    case Tail::LastReturn:
      wanted.U8(LastReturn);
      break;
    case Tail::Nothing:
      break;
  }
  return wanted;
}

// One for each need of theirs, and somebody whom he faces.
TakeBack StageOthers(Stage& stage) {
  constexpr std::uint32_t Player = 1911, Fallen = 0xFFFF0009;
  // Remembered before anything is staged, so the returned function can select it again.
  const std::uint32_t faced = stage.Entities().Selected;
  TakeBack servants = StageServants(stage);
  net::PetSummoned fallen;
  // Relies on StageServants having put at least one pet into the list. The copy then gets its own
  // id and no health, which makes it the fallen one.
  static_cast<net::PetRecord&>(fallen) = stage.Get<features::PetList>().All().front();
  fallen.UniqueId = Fallen;
  fallen.Hp = 0;
  const TakeBack others = AllOf({std::move(servants), StagePet(stage, fallen, {}),
                                 StageEntity(stage, net::EntityKind::Character, Player, {8, 8})});
  stage.Entities().Targets.SelectEntity(
      world::FirstUniqueIdOfKind(stage.Entities(), net::EntityKind::Character));
  return [&stage, faced, others] {
    // The selection moves back first, so it doesn't rest on the staged character when that is
    // taken away.
    stage.Entities().Targets.SelectEntity(faced);
    others();
  };
}

// Listens to the session for as long as it lives. The hook points to this object, so it can't be
// copied, and the destructor must put the earlier hook back.
class Check {
 public:
  explicit Check(Stage& stage) : stage_(stage), before_(stage.Session().CaptureRequests) {
    stage.Session().CaptureRequests = [this](const net::Packet& packet) {
      // Other requests that a use may cause are let go; of several that fit, the last one stays.
      if (packet.Opcode() == Use || packet.Opcode() == Move) asked_ = packet;
    };
  }
  Check(const Check&) = delete;
  ~Check() { stage_.Session().CaptureRequests = before_; }

  void Uses() {
    for (const auto& [key, group] : UsableThings(stage_.Data())) {
      const std::string name = fmt::format("{} [{} x{}]", group.Row->CodeName, key, group.Count);
      TryUse(*group.Row, "tap " + name, [this] { stage_.Hud().Inventory->TapSlot(Slot); });
      constexpr int Quick = 1;
      constexpr auto Kind = static_cast<std::uint8_t>(net::QuickSlotKind::BagItem);
      // Quick slots count places from the first bag slot, not from the start of the inventory.
      constexpr std::uint32_t Place = Slot - net::FirstBagSlot;
      auto& slots = stage_.Get<features::QuickSlots>();
      // The thing has to lie in its place before the quick slots are asked about it. TryUse lays
      // it afresh, since the tap may have changed the bag.
      Lay(*group.Row);
      // A thing that quick slots don't take counts neither as right nor as wrong.
      if (!slots.CheckQuickSlotKind(Quick, Kind, Place)) continue;
      TryUse(*group.Row, "quick " + name, [&] {
        slots.PutIntoQuickSlot(Quick, Kind, Place);
        slots.UseQuickSlot(Quick);
      });
    }
  }

  void Moves() {
    using enum net::MoveKind;
    // Builds the request from the record and compares it. Everything is counted, but with tells
    // off only the wrong ones are listed.
    const auto same = [this](std::string_view name, const auto& record, const Wanted& wanted,
                             bool tells = true) {
      const net::Packet ours = net::OpcodeTable::Game().Build(record);
      const bool right = IsMatch(ours, wanted);
      ++(right ? Found.MovesRight : Found.MovesWrong);
      if (tells || !right) Found.Lines.push_back(Line(right, name, ours, wanted));
    };
    constexpr std::uint16_t Some = 3;
    // Wanted are the kind 9, slot 18, the count 3 as two bytes and the merchant's id as four.
    same("sell", net::ItemMove{.Kind = Sell, .Source = Slot, .Count = Some, .NpcId = Npc},
         Wanted(Move).U8(9).U8(Slot).U16(Some).U32(Npc));
    same("buy back", net::BuyBack{Npc, 1}, Wanted(Back).U32(Npc).U8(1));
    same("bag move", net::ItemMove{.Source = Slot, .Target = Other, .Count = Some},
         Wanted(Move).U8(0).U8(Slot).U8(Other).U16(Some));
    same("buy into a cart",
         net::ItemMove{.Kind = BuyIntoTransport,
                       .Count = Some,
                       .NpcId = Npc,
                       .PetId = Pet,
                       .Tab = 1,
                       .ShopSlot = 2},
         Wanted(Move).U8(0x13).U32(Pet).U8(1).U8(2).U16(Some).U32(Npc));
    same("pet drops", net::ItemMove{.Kind = DropFromPet, .Source = 4, .PetId = Pet},
         Wanted(Move).U8(0x12).U32(Pet).U8(4));
    same("costume", net::ItemMove{.Kind = AvatarOn, .Source = Slot, .Target = 1},
         Wanted(Move).U8(0x24).U8(Slot).U8(1));
    for (const ObjectRow& who : stage_.Data().Objects->All()) {
      if (!who.CodeName.starts_with("NPC_")) continue;
      // The number sent is the tab's position in the merchant's list, so goods of the second tab
      // go out with 1.
      std::uint8_t tab = 0;
      for (const gamedata::ShopTab& shop : stage_.Data().Shops->TabsOf(who.CodeName)) {
        // Quiet when right, because there is one comparison for each good of each tab and the list
        // would drown in them.
        for (const gamedata::ShopGood& good : shop.Goods)
          same(fmt::format("buy from {}", who.CodeName),
               net::ItemMove{
                   .Kind = Buy, .Count = Some, .NpcId = Npc, .Tab = tab, .ShopSlot = good.Slot},
               Wanted(Move).U8(8).U8(tab).U8(good.Slot).U16(Some).U32(Npc), false);
        ++tab;
      }
    }
  }

  ItemCheckReport Found;

 private:
  // Alone in its slot. Nobody has to know: requests go nowhere here.
  void Lay(const ObjectRow& row) const {
    constexpr std::uint16_t Stack = 5;
    auto& things = stage_.Session().ChangeOwn({net::OwnPart::Bag}).Inventory;
    // Clears the second slot as well, so nothing in either is left from an earlier use.
    std::erase_if(things, [](const auto& item) { return item.Slot == Slot || item.Slot == Other; });
    things.push_back(rules::NewItem(row, Slot, Stack));
  }

  // As a player who says yes, and takes the first choice.
  void AnswerQuestions() const {
    auto& questions = stage_.Hud().Questions;
    // An answer may bring up the next question, so up to three are answered; the limit keeps a
    // question that returns from holding the check forever.
    for (int i = 0; i < 3 && questions.IsOpen(); ++i) {
      // A copy, because its answer is called after the questions have been closed.
      const auto shown = questions.Shown();
      if (shown.Choices.empty()) {
        questions.Confirm();
      } else {
        questions.CloseAll();
        shown.Filled(shown, 0);
      }
    }
    questions.CloseAll();
  }

  template <class Act>
  void TryUse(const ObjectRow& row, const std::string& name, const Act& act) {
    Lay(row);
    // Windows are closed and the last request is forgotten first, so whatever is found after the
    // act comes from this use.
    stage_.Hud().Windows.CloseAll();
    asked_.reset();
    try {
      act();
      AnswerQuestions();
    } catch (const std::exception& error) {
      // One thing that throws is noted as wrong, and the check goes on with the next.
      ++Found.UsesWrong;
      return Found.Lines.push_back(fmt::format("ERROR {}: {}", name, error.what()));
    }
    // The order decides: a request is judged by its bytes even if a window opened too. Without
    // one, an open window or a bell counts as asking first, and a thing without a use as later.
    // What is left should have sent something.
    if (asked_) {
      const Wanted wanted = WantedUse(stage_, row, *asked_);
      const bool right = IsMatch(*asked_, wanted);
      ++(right ? Found.UsesRight : Found.UsesWrong);
      Found.Lines.push_back(Line(right, name, *asked_, wanted));
    } else if (stage_.Hud().Windows.CloseTopWindow() || rules::IsBell(row)) {
      ++Found.Asking;
      Found.Lines.push_back(fmt::format("WINDOW {}  (sends when its window answers)", name));
    } else if (!rules::HasUse(row)) {
      ++Found.Later;
      Found.Lines.push_back(fmt::format("LATER {}  (nothing comes of it yet)", name));
    } else {
      ++Found.UsesWrong;
      // With an empty packet to borrow from, a number at the end is shown as FF in every byte.
      Found.Lines.push_back(fmt::format("WRONG {}  sent nothing  wanted {}", name,
                                        Text(WantedUse(stage_, row, net::Packet(Use)))));
    }
  }

  Stage& stage_;
  const std::function<void(const net::Packet&)> before_;
  std::optional<net::Packet> asked_;  // by the last use
};

}  // namespace

// Uses that threw are among the WRONG ones.
std::string ItemCheckReport::Summary() const {
  return fmt::format(
      "ITEMCHECK uses: {} OK, {} WRONG, {} open a window first, {} later; buys, sells and moves: "
      "{} OK, {} WRONG",
      UsesRight, UsesWrong, Asking, Later, MovesRight, MovesWrong);
}

ItemCheckReport CheckItems(Stage& stage) {
  // Copies taken before anything is staged; they are put back at the end.
  const auto things = stage.Own().Inventory;
  const auto slots = stage.Own().QuickSlots;
  const TakeBack others = StageOthers(stage);
  ItemCheckReport report;
  {
    // The inner block ends the check, and with it the hook, before the stage is cleared and the
    // bag restored.
    Check check(stage);
    check.Uses();
    check.Moves();
    report = std::move(check.Found);
  }
  others();
  net::OwnCharacterState& own = stage.Session().ChangeOwn({net::OwnPart::Bag});
  own.Inventory = things;
  own.QuickSlots = slots;
  return report;
}

namespace {

engine::Routine CheckAndWrite(Stage& stage) {
  const ItemCheckReport report = CheckItems(stage);
  const auto path = stage.App().OwnEngine().Phone().Folders().Persistent / "itemcheck.txt";
  // Logged before the file is tried, so the results are there even if it can't be written.
  for (const std::string& line : report.Lines) engine::LogGame("ITEMCHECK " + line);
  engine::LogGame(report.Summary());
  try {
    engine::WriteFile(path, engine::AsBytes(fmt::format("{}\n{}\n", fmt::join(report.Lines, "\n"),
                                                        report.Summary())));
    engine::LogGame("ITEMCHECK written to " + path.string());
  } catch (const std::exception& error) {
    engine::LogGame(fmt::format("ITEMCHECK could not write {}: {}", path.string(), error.what()));
  }
  co_return;
}

}  // namespace

void AddItemCheck(Stage& stage) {
  // The run keeps a reference to the stage, which therefore has to outlive it.
  AddRun(stage, "-itemcheck", 4, [&stage](const Words&) { return CheckAndWrite(stage); });
}

}  // namespace devtools
