/*
 * Holds the rules of an exchange between two players, from the request to the last approval. A
 * request is judged by its target and the pause since the last one, then things are placed while
 * the offer may still change, and then NextStep leads from confirming the own offer to approving
 * both. The functions read the exchange state and the clock they are given and change neither, so
 * the caller carries out what they allow.
 */
#include "rules/exchanges.h"

#include <algorithm>
#include <limits>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_groups.h"
#include "net/records/spawn_record.h"
#include "rules/laid_out.h"
#include "rules/pets.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

using std::chrono::seconds;

namespace {

constexpr ExchangeVerdict Allowed{.Allowed = true}, Silently{.Silent = true};
constexpr seconds Rest{1};

// A 0 marks an empty place, so what is laid out is the number of places less the zeros.
std::size_t CountLaidOut(const net::ExchangeState& exchange) {
  return exchange.OwnItemSlots.size() -
         static_cast<std::size_t>(std::ranges::count(exchange.OwnItemSlots, 0));
}

}  // namespace

ExchangeTime ExchangePause(std::optional<std::int32_t> value) {
  // A missing or negative setting means no pause.
  return seconds(std::max(0, value.value_or(0)));
}

std::uint64_t MostExchangeGold(std::optional<std::int32_t> gold) {
  constexpr std::int32_t Usual = 1'000'000'000;
  // A setting can just lower the limit: none, 0, a negative one or one above a billion gives a
  // billion.
  return static_cast<std::uint64_t>(gold && *gold > 0 && *gold < Usual ? *gold : Usual);
}

ExchangeVerdict VerdictOnRequest(const net::ExchangeState& exchange, std::uint32_t target,
                                 std::uint32_t own, ExchangeTime now,
                                 std::optional<ExchangeTime> last, ExchangeTime pause) {
  if (target == 0 || target == own || exchange.Active) return Silently;
  // With a pause of 10 s and a last request 7 s ago, 3 s are left. A started second is told as a
  // whole one, so whoever is refused never reads 0.
  const ExchangeTime left = last ? pause - (now - *last) : ExchangeTime{0};
  if (left.count() < 1) return Allowed;
  return {.WaitSeconds = static_cast<std::int32_t>(std::chrono::ceil<seconds>(left).count())};
}

bool MayBeTraded(const gamedata::ObjectRow& row, const net::InventoryItem& item, TradedBy way) {
  return row.CanTrade != 0 && (row.Allowed & static_cast<std::uint8_t>(way)) != 0 &&
         row.Bound == 0 && item.RentKind == 0 && !IsOut(item);
}

std::optional<std::uint8_t> FreePlace(const net::ExchangeState& exchange) {
  const auto free = std::ranges::find(exchange.OwnItemSlots, 0);
  if (free == exchange.OwnItemSlots.end()) return {};
  return static_cast<std::uint8_t>(free - exchange.OwnItemSlots.begin());
}

ExchangeVerdict VerdictOnPlacing(const net::OwnCharacterState& own, const Tables& tables,
                                 std::uint8_t slot, ExchangeTime now) {
  const net::InventoryItem* item = net::ItemIn(own.Inventory, slot);
  // The item is tested before its row is looked up, and own.Exchange must be set. These cases stay
  // without a word; a thing that can't be traded, or has no row, gets a message.
  if (!MayChangeOffer(*own.Exchange, now) || !item || slot < net::FirstBagSlot ||
      IsLaidOut(own, slot) || !FreePlace(*own.Exchange))
    return Silently;
  const gamedata::ObjectRow* row = tables.Data().ObjectById(item->RefId);
  if (row && MayBeTraded(*row, *item, TradedBy::Exchange)) return Allowed;
  return {.MessageCategory = 1, .MessageCode = NotThisThing};
}

bool MayChangeOffer(const net::ExchangeState& exchange, ExchangeTime now) {
  return exchange.Active && !exchange.OwnConfirmed && !exchange.Pending &&
         now >= exchange.LockedUntil;
}

ExchangeStep NextStep(const net::ExchangeState& exchange) {
  // The own confirmation comes first whatever the partner has done. Approving needs both
  // confirmations and no answer outstanding.
  if (!exchange.OwnConfirmed) return ExchangeStep::Confirm;
  return exchange.PartnerConfirmed && !exchange.Approved && !exchange.Pending
             ? ExchangeStep::Approve
             : ExchangeStep::Wait;
}

bool MayTakeStep(const net::ExchangeState& exchange, ExchangeTime now) {
  return exchange.Active && NextStep(exchange) != ExchangeStep::Wait &&
         now >= exchange.LockedUntil && now >= exchange.PartnerChangedAt + Rest;
}

bool HasRoomFor(const net::OwnCharacterState& own, std::size_t things, std::uint64_t gold) {
  constexpr std::uint64_t FullPurse = std::numeric_limits<std::int64_t>::max();
  const auto free = static_cast<std::size_t>(net::CountFreeBagSlots(own));
  // What is laid out leaves the bag, so its slots count as free: 2 free ones and 3 things laid out
  // take 5. Gold is held against the room left in the purse, since adding the two amounts could
  // overflow.
  return things <= free + CountLaidOut(*own.Exchange) && gold <= FullPurse - FreeGold(own);
}

// By names: whoever changes his guild is told of by its name alone, and none has none.
bool IsKnown(const net::OwnCharacterState& own, const net::SpawnRecord& partner) {
  const net::GuildInfo& guild = *own.Guild;
  const auto names = [](const auto& list, std::string_view name) {
    return std::ranges::any_of(list, [name](const auto& one) { return one.Name == name; });
  };
  // A friend is known even to somebody without a guild; the guild's lists count just while he is
  // in one.
  if (names(own.Friends->Friends, partner.Name)) return true;
  if (!guild.InGuild) return false;
  return names(guild.Members, partner.Name) ||
         (!partner.GuildName.empty() &&
          (partner.GuildName == guild.Name || names(guild.UnionGuilds, partner.GuildName)));
}

}  // namespace rules
