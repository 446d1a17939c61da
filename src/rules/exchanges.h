#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "net/records/exchange.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
struct SpawnRecord;
}

// What two players may lay before each other, and when. Server and client decide by the same.
namespace rules {

class Tables;

inline constexpr std::uint16_t ExchangeCalledOff = 0x182C, ExchangeRefused = 0x182D,
                               PartnersBagFull = 0x182E;

// It is allowed, or refused with a game message, without a word, or for some seconds.
struct ExchangeVerdict {
  bool Allowed = false, Silent = false;
  std::uint8_t MessageCategory = 0;
  std::uint16_t MessageCode = 0;
  std::int32_t WaitSeconds = 0;
};
using ExchangeTime = net::ExchangeState::Time;

// By the operator's settings; none: he has set nothing.
ExchangeTime ExchangePause(std::optional<std::int32_t> seconds);
std::uint64_t MostExchangeGold(std::optional<std::int32_t> gold);

// `last`: when he has asked before; none: never.
ExchangeVerdict VerdictOnRequest(const net::ExchangeState& exchange, std::uint32_t target,
                                 std::uint32_t own, ExchangeTime now,
                                 std::optional<ExchangeTime> last, ExchangeTime pause);
ExchangeVerdict VerdictOnPlacing(const net::OwnCharacterState& own, const Tables& tables,
                                 std::uint8_t slot, ExchangeTime now);
bool MayChangeOffer(const net::ExchangeState& exchange, ExchangeTime now);

// The main button: first for the own offer, then for what both have laid out.
enum class ExchangeStep : std::uint8_t { Confirm, Approve, Wait };
ExchangeStep NextStep(const net::ExchangeState& exchange);
// It rests after each change of the partner's: a finger that taps on must not agree to that.
bool MayTakeStep(const net::ExchangeState& exchange, ExchangeTime now);

enum class TradedBy : std::uint8_t { Exchange = 8, Stall = 16 };  // as the tables allow it
bool MayBeTraded(const gamedata::ObjectRow& row, const net::InventoryItem& item, TradedBy way);

// The first place of the own side where nothing lies yet.
std::optional<std::uint8_t> FreePlace(const net::ExchangeState& exchange);
// For what the partner gives, with what goes out at the same time.
bool HasRoomFor(const net::OwnCharacterState& own, std::size_t things, std::uint64_t gold);

// Somebody of the own guild or its union. Others one is warned of.
bool IsKnown(const net::OwnCharacterState& own, const net::SpawnRecord& partner);

}  // namespace rules
