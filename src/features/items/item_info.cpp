/*
 * Builds the lines that describe one item, from its name and figures down to its needs and value.
 * ItemInfoLines finds the item's row and hands it to a short-lived ItemLines, whose Make runs the
 * Add methods in the order in which the lines appear. Figures are compared with what the own
 * character wears in the same place, which is looked up once at construction.
 */
#include "features/items/item_info.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/texts/game_text.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"

namespace features {

using gamedata::ItemDetails;
using gamedata::ObjectRow;
using hud::InfoLine;
using enum hud::InfoLine::Kind;

namespace {

const ObjectRow* RowOf(const gamedata::GameDataContext& data, std::uint32_t refId) {
  return data.Data().ObjectById(refId);
}

std::string Grouped(std::int64_t number) {
  return std::string(std::string_view(hud::GroupedNumber(number)));
}

// Builds the lines of one item.
class ItemLines {
 public:
  // WornInstead reads the other members, and members are set up in the order they are declared, so
  // worn_ has to stay below them.
  ItemLines(const gamedata::GameDataContext& data, const net::InventoryItem& item,
            const ObjectRow& row, const net::OwnCharacterState* own)
      : data_(data), item_(item), row_(row), own_(own), worn_(WornInstead()) {}

  // Gives its lines away at the end, so it is good for one call per object. The row must have item
  // details, which ItemInfoLines checks beforehand.
  std::vector<InfoLine> Make(bool longForm) {
    lines_.push_back({.Is = Name, .Text = ItemName(data_, item_), .Ink = ItemInk(row_)});
    const ItemDetails& details = *row_.AsItem();
    AddKind(details);
    if (item_.Class == net::ItemClass::Equipment) AddFigures(details, longForm);
    AddOptions();
    if (item_.Class == net::ItemClass::Pet) AddPet();
    AddTexts();
    AddNeeds(details);
    // The value of the whole stack: 5 things at 120 show 600. A count of 0 is taken as 1.
    if (details.SellPrice > 0)
      lines_.push_back({.Is = Pair,
                        .Text = std::string(Word("Value")),
                        .Ink = hud::ink::Rare,
                        .Value = Grouped(details.SellPrice * std::max<int>(1, item_.Count))});
    return std::move(lines_);
  }

 private:
  std::string_view Word(std::string_view english) const { return hud::WordOf(data_, english); }
  std::string_view Text(std::string_view key, std::string_view otherwise) const {
    return data_.LookUpTextOr(key, otherwise);
  }

  // What is worn in the place this item would go to. Null when there is nothing to compare with,
  // and then no changes are shown.
  const ItemDetails* WornInstead() const {
    if (!own_ || item_.Class != net::ItemClass::Equipment) return nullptr;
    const int slot = row_.AsItem()->Slot;
    for (const net::InventoryItem& other : own_->Inventory) {
      // When the item is itself the one worn there, it isn't compared with itself.
      if (other.Slot != slot || other.Slot == item_.Slot) continue;
      const ObjectRow* row = RowOf(data_, other.RefId);
      return row ? row->AsItem() : nullptr;
    }
    return nullptr;
  }

  // "Rare, Glaive, Degree 5"
  void AddKind(const ItemDetails& details) {
    std::string kind;
    const auto add = [&kind](std::string_view word) {
      if (!word.empty()) kind += (kind.empty() ? "" : ", ") + std::string(word);
    };
    // The same bounds as in ItemInk: 1 is "Fine", 2 and up "Rare", and 0 adds no word.
    if (row_.Class > 0) add(Word(row_.Class >= 2 ? "Rare" : "Fine"));
    if (const std::string_view weapon = WeaponKindName(details.WeaponKind); !weapon.empty())
      add(Word(weapon));
    if (details.Degree > 0) add(fmt::format("{} {}", Word("Degree"), details.Degree));
    if (!kind.empty())
      lines_.push_back({.Is = Note, .Text = std::move(kind), .Ink = hud::ink::Second});
  }

  // The change is written with its sign, as "+5" or "-5", and left out when it is 0 or nothing is
  // worn there.
  void AddPair(std::string_view name, std::string value, std::int64_t change) {
    InfoLine line{.Is = Pair, .Text = std::string(name), .Value = std::move(value)};
    if (worn_ && change != 0) line.Change = fmt::format("{:+}", change);
    line.Better = change > 0;
    lines_.push_back(std::move(line));
  }
  // The pointer to member lets one field be read from both items. Only the upper ends are
  // compared: 40–55 against a worn 45–50 shows "+5".
  void AddSpan(std::string_view name, ItemDetails::Span ItemDetails::*field) {
    const ItemDetails::Span span = row_.AsItem()->*field;
    if (span.Max <= 0) return;
    AddPair(name, fmt::format("{}–{}", span.Min, span.Max),
            worn_ ? span.Max - (worn_->*field).Max : 0);
  }
  void AddNumber(std::string_view name, std::int32_t ItemDetails::*field) {
    const std::int32_t value = row_.AsItem()->*field;
    // A figure this item lacks gets no line, even if the worn one has it. The member access binds
    // tighter than the minus, so the worn value is what is subtracted.
    if (value > 0) AddPair(name, Grouped(value), worn_ ? value - worn_->*field : 0);
  }

  void AddFigures(const ItemDetails& details, bool longForm) {
    lines_.push_back({.Is = Rule});
    AddSpan(Text("UIIT_STT_PHYSICAL_ATTACK", "P. attack"), &ItemDetails::PhysicalAttack);
    AddSpan(Text("UIIT_STT_MAGICAL_ATTACK", "M. attack"), &ItemDetails::MagicalAttack);
    AddNumber(Text("UIIT_STT_PHYSICAL_DEFENCE", "P. defence"), &ItemDetails::PhysicalDefence);
    AddNumber(Text("UIIT_STT_MAGICAL_DEFENCE", "M. defence"), &ItemDetails::MagicalDefence);
    AddNumber(Word("Critical"), &ItemDetails::Critical);
    AddNumber(Text("UIIT_STT_HIT_RATIO", "Hit rate"), &ItemDetails::Hit);
    AddNumber(Text("UIIT_STT_PARRY_RATIO", "Parry rate"), &ItemDetails::Parry);
    if (longForm) {
      AddNumber(Word("Block"), &ItemDetails::Block);
      AddNumber(Word("Range"), &ItemDetails::Reach);
    }
    // Durability has to come last, as things without it leave the method here.
    if (details.MaxDurability <= 0) return;
    const bool broken = item_.Durability == 0;
    lines_.push_back({.Is = Pair,
                      .Text = std::string(Word("Durability")),
                      .Ink = broken ? hud::ink::Bad : hud::ink::Linen,
                      .Value = fmt::format("{} / {}", item_.Durability, details.MaxDurability)});
  }

  // What alchemy, sockets and its makers have put into it.
  void AddOptions() {
    const std::size_t before = lines_.size();
    lines_.push_back({.Is = Rule});
    const auto add = [this](std::uint32_t id, std::uint32_t value) {
      const auto* option = data_.Data().MagicOptions->Find(id);
      if (option)
        lines_.push_back({.Is = Note,
                          .Text = fmt::format("{} +{}", data_.LookUpText(option->TextKey), value),
                          .Ink = hud::ink::Fine});
    };
    for (const net::ItemOption& option : item_.MagicOptions) add(option.Id, option.Value);
    for (const net::ItemOption& option : item_.Blues) add(option.Id, option.Value);
    for (const net::ItemSocket& socket : item_.Sockets) add(socket.Option, socket.Value);
    // The rule went in before it was known whether an option would follow. With 4 lines before, a
    // size of 5 means that none was found, and the rule goes again.
    if (lines_.size() == before + 1) lines_.pop_back();
  }

  void AddPet() {
    // A lent pet's services aren't listed, so without a name it has nothing to show, just like one
    // without services.
    if (item_.PetName.empty() && (item_.Services.empty() || IsLent())) return;
    lines_.push_back({.Is = Rule});
    if (!item_.PetName.empty())
      lines_.push_back({.Is = Pair, .Text = std::string(Word("Name")), .Value = item_.PetName});
    if (IsLent()) return;  // with him his services end
    for (const net::PetService& service : item_.Services)
      AddTime(static_cast<double>(service.Milliseconds) / 1000);
  }
  // Both are needed: once the time has run out, the item no longer counts as lent.
  bool IsLent() const { return item_.RentKind != 0 && item_.RemainingSeconds > 0; }
  void AddTime(double seconds) {
    lines_.push_back({.Is = Pair,
                      .Text = std::string(Text("UIIT_STT_REMAIN_TIME", "Remaining time")),
                      .Value = std::string(std::string_view(hud::CountdownText(seconds)))});
  }

  void AddTexts() {
    const std::string_view about =
        row_.DescriptionKey.empty() ? "" : data_.LookUpTextOr(row_.DescriptionKey, "");
    if (about.empty()) return;
    lines_.push_back({.Is = Rule});
    lines_.push_back({.Text = gamedata::ParseGameText(about).Text, .Ink = hud::ink::Second});
  }

  void AddNeeds(const ItemDetails& details) {
    const bool rented = IsLent();
    const bool bound = row_.CanTrade == 0;
    // The price counts here although Make adds its line later: it then stands below this rule,
    // even with no needs above it. This test has to agree with the one in Make, or the price would
    // lose its rule.
    if (row_.Level <= 1 && !rented && !bound && details.SellPrice <= 0) return;
    lines_.push_back({.Is = Rule});
    if (row_.Level > 1) {
      // Without an own character to compare with, the level is shown as reached.
      const bool enough = !own_ || own_->Level >= row_.Level;
      lines_.push_back({.Is = Note,
                        .Text = fmt::format("{} {}", Word("From level"), row_.Level),
                        .Ink = enough ? hud::ink::Good : hud::ink::Bad});
    }
    if (rented) AddTime(item_.RemainingSeconds);
    if (bound)
      lines_.push_back(
          {.Is = Note, .Text = std::string(Word("Can't be traded")), .Ink = hud::ink::Second});
  }

  const gamedata::GameDataContext& data_;
  const net::InventoryItem& item_;
  const ObjectRow& row_;
  const net::OwnCharacterState* own_;
  const ItemDetails* worn_;
  std::vector<InfoLine> lines_;
};

}  // namespace

// Gives English words, which AddKind still passes through Word. Numbers outside 0 to 15 give an
// empty name; they are tested as int, since a negative one would become a huge index after the
// cast.
std::string_view WeaponKindName(int kind) {
  constexpr std::array<std::string_view, 16> Names{
      "",     "",     "Sword", "Blade",    "Spear",  "Glaive", "Bow", "Sword", "Two-handed sword",
      "Axes", "Wand", "Staff", "Crossbow", "Dagger", "Harp",   "Wand"};
  return kind >= 0 && kind < static_cast<int>(Names.size()) ? Names[static_cast<std::size_t>(kind)]
                                                            : std::string_view();
}

engine::Color ItemInk(const ObjectRow& row) {
  return row.Class >= 2 ? hud::ink::Rare : row.Class == 1 ? hud::ink::Fine : hud::ink::Linen;
}

// Falls back step by step: the name's text, then CodeName, and the bare RefId when there is no
// row. A PlusLevel above 0 is appended, as in "Blade (+3)".
std::string ItemName(const gamedata::GameDataContext& data, const net::InventoryItem& item) {
  const ObjectRow* row = RowOf(data, item.RefId);
  if (!row) return fmt::format("{}", item.RefId);
  std::string name(data.LookUpTextOr(row->NameKey, row->CodeName));
  if (item.PlusLevel > 0) name += fmt::format(" (+{})", item.PlusLevel);
  return name;
}

std::vector<InfoLine> ItemInfoLines(const gamedata::GameDataContext& data,
                                    const net::InventoryItem& item,
                                    const net::OwnCharacterState* own, bool longForm) {
  const ObjectRow* row = RowOf(data, item.RefId);
  // A row without item details gives no lines at all, since ItemLines reads the details without
  // asking.
  if (!row || !row->AsItem()) return {};
  return ItemLines(data, item, *row, own).Make(longForm);
}

}  // namespace features
