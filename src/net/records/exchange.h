#pragma once

#include <array>
#include <bitset>
#include <chrono>
#include <cstdint>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// Two players lay things before each other. Each confirms what he offers, then approves what he
// gets, and the server hands over.
namespace net {

struct ItemMoveRecord;
struct OwnCharacterState;

constexpr std::size_t ExchangePlaces = 12;  // of each side

struct AskExchange {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};
// To both; or, to whoever has asked, that the other one doesn't want to.
struct ExchangeOpened {
  net::Result Result;
  std::uint32_t PartnerId = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("PartnerId", PartnerId);
  }
};

struct ConfirmExchange : Empty {};
struct ApproveExchange : Empty {};
struct CancelExchange : Empty {};

struct ExchangeAgreed {
  void Fields(auto& f) { f.Constant(std::uint8_t{1}); }
};
struct OwnConfirmed : ExchangeAgreed {};
struct OwnApproved : ExchangeAgreed {};
struct PartnerConfirmed : Empty {};

struct ExchangeDone : Empty {};  // what has changed hands follows
struct ExchangeEnded {
  std::uint16_t Code = 0;
  bool Success = false;
  void Fields(auto& f) {
    f("Code", Code);
    f("Success", Success);
  }
};
struct ExchangeError {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

// All that the other one offers now.
struct PartnerOffer {
  struct Offered {
    std::uint8_t Place = 0;
    InventoryItem Thing;
    void Fields(auto& f) {
      f("Place", Place);
      f("Thing", Thing);
    }
  };
  std::uint64_t Gold = 0;
  std::vector<Offered> Things;
  void Fields(auto& f) {
    f("Gold", Gold);
    f("Things", Things);
  }
};

// How it stands, as one of the two knows it. Client and server keep it by the same messages.
struct ExchangeState {
  using Time = std::chrono::milliseconds;

  bool Active = false, OwnConfirmed = false, PartnerConfirmed = false;
  bool Pending = false, Approved = false;  // the own approval: on its way, heard
  std::uint32_t PartnerId = 0;
  std::uint64_t OwnGold = 0, PartnerGold = 0;
  // The own things stay in these slots of the bag; 0: nothing lies in that place.
  std::array<std::uint8_t, ExchangePlaces> OwnItemSlots{};
  std::vector<InventoryItem> PartnerItems;  // by their places
  // Where the partner has taken something away that lay there, and whether he gives less gold.
  std::bitset<ExchangePlaces> TakenBack;
  bool LessGold = false;

  // By the clock of whoever shows it. A change of the own offer waits for its answer.
  Time LockedUntil{0}, PartnerChangedAt{0}, OpenedAt{0};
};

// What each message makes of the own side. One that comes too late, or again, changes nothing.
void ApplyExchange(OwnCharacterState& own, const ExchangeOpened& opened);
void ApplyExchange(OwnCharacterState& own, const PartnerOffer& offer);
void ApplyExchange(OwnCharacterState& own, const OwnConfirmed&);
void ApplyExchange(OwnCharacterState& own, const PartnerConfirmed&);
void ApplyExchange(OwnCharacterState& own, const OwnApproved&);
void ApplyExchange(OwnCharacterState& own, const ExchangeDone&);
void ApplyExchange(OwnCharacterState& own, const ExchangeEnded&);
void ApplyOwnOffer(OwnCharacterState& own, const ItemMoveRecord& moved);
void EndExchange(OwnCharacterState& own);  // nothing is held any more

}  // namespace net
