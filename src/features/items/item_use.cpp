/*
 * Asks the server to use an item and follows the request until it is answered or given up. TryUse
 * checks the item, lets Takers and then Askers claim it, and otherwise sends it through Request,
 * which notes it in asked_. HearUsed matches the answer to that note: success goes to TellUsed, a
 * refusal puts the item into refused_ for a while. Tick supplies the clock for the deadlines of
 * both lists and clears what has run out.
 */
#include "features/items/item_use.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "features/check_wait.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/revival.h"
#include "rules/things.h"

namespace features {

namespace {

constexpr std::uint8_t Items = 1;  // the category of their game messages
constexpr double Patience = 15;    // seconds; then an answer has got lost
constexpr double RestsFor = 3;     // seconds, once the server has refused it

bool IsDraught(const gamedata::ObjectRow& row) {
  return static_cast<bool>(rules::DraughtOf(row));
}

}  // namespace

void ItemUse::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // Requests of an earlier session get no answer in this one, so both lists start empty.
  OnLeaveWorld();
  heard_.push_back(
      session.On<net::ItemUsed>([this](const net::ItemUsed& used) { HearUsed(used); }));
  heard_.push_back(
      session.On<net::ItemGained>([this](const net::ItemGained& gained) { HearGained(gained); }));
}

void ItemUse::OnLeaveWorld() {
  asked_.clear();
  refused_.clear();
}

void ItemUse::Tick(double now) {
  // Kept because Request and HearUsed have no clock of their own. A request made at 100 ends at
  // 115, and the first tick at 115 or later drops it.
  now_ = now;
  const auto isOver = [now](const Asked& one) { return now >= one.Until; };
  std::erase_if(asked_, isOver);
  std::erase_if(refused_, isOver);
}

void ItemUse::Check() const {
  for (const Asked& one : asked_) CheckWait("The wait for the use of a thing", one.Until, now_);
}

const gamedata::ObjectRow* ItemUse::RowOf(std::uint32_t refId) const {
  return data_.Data().ObjectById(refId);
}

// The order of the checks decides which refusal is given. Refusal::None also covers an item that a
// Taker or Asker has claimed, where nothing need have been sent from here.
ItemUse::Refusal ItemUse::TryUse(const Item& item, std::uint32_t pet) {
  const gamedata::ObjectRow* row = RowOf(item.RefId);
  if (!row) return Refusal::Unsaid;
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (own && rules::IsLaidOut(*own, item.Slot)) return Refusal::Busy;
  // Takers come before the checks for the bag slot and for Usable, so they are also offered worn
  // things and things with no use of their own.
  for (const auto& take : Takers)
    if (take(item, *row)) return Refusal::None;
  if (item.Slot < net::FirstBagSlot || !row->Usable) return Refusal::Unsaid;
  // The dead are refused everything except what calls them back to life.
  if (Busy() || (own && rules::IsDead(*own) && !rules::CallsBack(*row))) return Refusal::Busy;
  if (!rules::HasUse(*row)) return Refusal::NoUse;
  if (kit_.Quick->WaitOf(*row).Left > 0) return Refusal::Waits;
  // Askers are passed over when a pet is named, and the request goes out at once with that pet as
  // its target.
  if (pet == 0)
    for (const auto& ask : Askers)
      if (ask(item, *row)) return Refusal::None;
  // Plays when the request is made and doesn't wait for the server's answer.
  if (IsDraught(*row)) PlayPotion();
  Request(item, {.TargetId = pet});
  return Refusal::None;
}

bool ItemUse::Awaits(std::uint8_t slot) const {
  return std::ranges::find(asked_, slot, &Asked::Slot) != asked_.end();
}

bool ItemUse::MayChoose(const Item& item) const {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Slot and id must both match, so another item that has moved into the refused slot can be
  // chosen at once.
  return own && rules::IsAtHand(*own, item) &&
         std::ranges::none_of(refused_, [&item](const Asked& one) {
           return one.Slot == item.Slot && one.RefId == item.RefId;
         });
}

void ItemUse::UseItem(const Item& item) {
  switch (TryUse(item)) {
    case Refusal::Busy:
      return kit_.ShowGameMessage(Items, rules::CannotLieThere);
    case Refusal::NoUse:
      return kit_.AddSystemLogLine(kit_.Skin().Word("This is not possible now."), 0);
    case Refusal::Waits:
      return kit_.AddSystemLogLine(
          data_.LookUpTextOr("UIIT_MSG_STRGERR_WAIT_FOR_REUSE_DELAY", "This is not ready yet."), 0);
    // None needs no word, and Unsaid is silent by design of the enum.
    default:
      return;
  }
}

void ItemUse::Request(const Item& item, net::UseItem wish) {
  const gamedata::ObjectRow* row = RowOf(item.RefId);
  if (!row) return;
  // Slot and type word are set here over whatever the asker left in them; the other fields of the
  // wish go out as given.
  wish.Slot = item.Slot;
  wish.TypeWord = row->TypeWord();
  // Noted only if it was sent, so a failed send leaves nothing to wait for.
  if (session_->Send(wish)) asked_.push_back({item.Slot, item.RefId, now_ + Patience});
}

// Two uses may be on their way: the answer names its slot, a refusal means the older one.
void ItemUse::HearUsed(const net::ItemUsed& used) {
  // With slots 20 and 25 asked in that order, a success for 25 finds the second entry, while a
  // refusal takes the first. If nothing is awaited, begin equals end and no entry is touched.
  const auto asked =
      used.Result.Done() ? std::ranges::find(asked_, used.Slot, &Asked::Slot) : asked_.begin();
  if (asked != asked_.end()) {
    if (used.Result.Done())
      TellUsed(asked->RefId);
    else
      refused_.push_back({asked->Slot, asked->RefId, now_ + RestsFor});
    asked_.erase(asked);
  }
  // Runs even without a matching entry, so a refusal that comes after the wait has run out is
  // still shown.
  if (used.Result.Done()) return;
  engine::AppendLogLine(fmt::format("Item use error {}", used.Result.Code));
  kit_.ShowGameMessage(Items, used.Result.Code);
}

void ItemUse::TellUsed(std::uint32_t refId) const {
  const gamedata::ObjectRow* row = RowOf(refId);
  if (!row) return;
  kit_.Quick->StartWait(*row);
  // Something that is read or cast has merely begun: its wait starts, but Used and the line in the
  // log are left out.
  if (rules::ReadingTime(*row).count() > 0 || rules::CastingTime(*row, data_.Data()).count() > 0)
    return Begun(*row);
  Used(*row);
  const std::string_view text = IsDraught(*row)
                                    ? data_.LookUpTextOr("TVM_USED_DRAUGHT", "You drank %s.")
                                    : data_.LookUpTextOr("TVM_USED_ITEM", "You used %s.");
  kit_.AddSystemLogLine(gamedata::FormatGameText(text, {data_.LookUpText(row->NameKey)}), 0);
}

void ItemUse::HearGained(const net::ItemGained& gained) const {
  const gamedata::ObjectRow* row = RowOf(gained.RefId);
  const std::string_view text = data_.LookUpTextOr("UIIT_MSG_STATE_GET_ITEM_EXPENDABLE", "");
  // The fallback text is empty, so without a text in the game data no line is written.
  if (!row || text.empty()) return;
  constexpr int Gains = 1;
  kit_.AddSystemLogLine(
      gamedata::FormatGameText(text, {data_.LookUpText(row->NameKey), gained.Count}), Gains);
}

}  // namespace features
