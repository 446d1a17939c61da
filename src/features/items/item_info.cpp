#include "features/items/item_info.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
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
  return data.Data() ? data.Data()->ObjectById(refId) : nullptr;
}

std::string Grouped(std::int64_t number) {
  return std::string(std::string_view(hud::GroupedNumber(number)));
}

// Builds the lines of one item.
class ItemLines {
 public:
  ItemLines(const gamedata::GameDataContext& data, const net::InventoryItem& item,
            const ObjectRow& row, const net::OwnCharacterState* own)
      : data_(data), item_(item), row_(row), own_(own), worn_(WornInstead()) {}

  std::vector<InfoLine> Make(bool longForm) {
    lines_.push_back({.Is = Name, .Text = ItemName(data_, item_), .Ink = ItemInk(row_)});
    const ItemDetails& details = *row_.AsItem();
    if (details.Degree > 0) {
      const std::string_view rarity = row_.Class >= 2   ? Word("Rare")
                                      : row_.Class == 1 ? Word("Fine")
                                                        : std::string_view();
      lines_.push_back({.Is = Note,
                        .Text = fmt::format("{}{}{} {}", rarity, rarity.empty() ? "" : ", ",
                                            Word("Degree"), details.Degree),
                        .Ink = hud::ink::Second});
    }
    if (item_.Class == net::ItemClass::Equipment) AddFigures(details, longForm);
    AddTexts();
    AddNeeds(details);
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

  const ItemDetails* WornInstead() const {
    if (!own_ || item_.Class != net::ItemClass::Equipment) return nullptr;
    const int slot = row_.AsItem()->Slot;
    for (const net::InventoryItem& other : own_->Inventory) {
      if (other.Slot != slot || other.Slot == item_.Slot) continue;
      const ObjectRow* row = RowOf(data_, other.RefId);
      return row ? row->AsItem() : nullptr;
    }
    return nullptr;
  }

  void AddPair(std::string_view name, std::string value, std::int64_t change) {
    InfoLine line{.Is = Pair, .Text = std::string(name), .Value = std::move(value)};
    if (worn_ && change != 0) line.Change = fmt::format("{:+}", change);
    line.Better = change > 0;
    lines_.push_back(std::move(line));
  }
  void AddSpan(std::string_view name, ItemDetails::Span ItemDetails::*field) {
    const ItemDetails::Span span = row_.AsItem()->*field;
    if (span.Max <= 0) return;
    AddPair(name, fmt::format("{}–{}", span.Min, span.Max),
            worn_ ? span.Max - (worn_->*field).Max : 0);
  }
  void AddNumber(std::string_view name, std::int32_t ItemDetails::*field) {
    const std::int32_t value = row_.AsItem()->*field;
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
    if (details.MaxDurability <= 0) return;
    const bool broken = item_.Durability == 0;
    lines_.push_back({.Is = Pair,
                      .Text = std::string(Word("Durability")),
                      .Ink = broken ? hud::ink::Bad : hud::ink::Linen,
                      .Value = fmt::format("{} / {}", item_.Durability, details.MaxDurability)});
  }

  void AddTexts() {
    const std::string_view about =
        row_.DescriptionKey.empty() ? "" : data_.LookUpTextOr(row_.DescriptionKey, "");
    if (about.empty()) return;
    lines_.push_back({.Is = Rule});
    lines_.push_back({.Text = gamedata::ParseGameText(about).Text, .Ink = hud::ink::Second});
  }

  void AddNeeds(const ItemDetails& details) {
    const bool rented = item_.RentKind != 0 && item_.RemainingSeconds > 0;
    if (row_.Level <= 1 && !rented && details.SellPrice <= 0) return;
    lines_.push_back({.Is = Rule});
    if (row_.Level > 1) {
      const bool enough = !own_ || own_->Level >= row_.Level;
      lines_.push_back({.Is = Note,
                        .Text = fmt::format("{} {}", Word("From level"), row_.Level),
                        .Ink = enough ? hud::ink::Good : hud::ink::Bad});
    }
    if (rented)
      lines_.push_back(
          {.Is = Pair,
           .Text = std::string(Text("UIIT_STT_REMAIN_TIME", "Remaining time")),
           .Value = std::string(std::string_view(hud::CountdownText(item_.RemainingSeconds)))});
  }

  const gamedata::GameDataContext& data_;
  const net::InventoryItem& item_;
  const ObjectRow& row_;
  const net::OwnCharacterState* own_;
  const ItemDetails* worn_;
  std::vector<InfoLine> lines_;
};

}  // namespace

engine::Color ItemInk(const ObjectRow& row) {
  return row.Class >= 2 ? hud::ink::Rare : row.Class == 1 ? hud::ink::Fine : hud::ink::Linen;
}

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
  if (!row || !row->AsItem()) return {};
  return ItemLines(data, item, *row, own).Make(longForm);
}

}  // namespace features
