#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "net/guard/mall_prices.h"
#include "net/records/stalls.h"
#include "realm/world/entities.h"

namespace net {
struct ChatLineReceived;
}

namespace realm {

class Realm;

// Characters who sell what they have. The goods stay in their keeper's bag, as they are, until
// somebody buys them: then thing and gold change hands in one step. Whatever moves the keeper or
// takes him away closes his stall first.
class Stalls {
 public:
  explicit Stalls(Realm& realm);

  engine::Event<PracticeCharacter&> Closed;                         // his stall
  const net::StallInfo* Of(const PracticeCharacter& keeper) const;  // null: he has none

  // What is wished for at the wrong time is refused.
  void Open(PracticeCharacter& keeper, const std::string& title);
  void Close(PracticeCharacter& keeper);
  void Update(PracticeCharacter& keeper, const net::UpdateStall& wish);
  void Enter(PracticeCharacter& visitor, std::uint32_t ownerId);
  void Leave(PracticeCharacter& visitor);
  void Buy(PracticeCharacter& buyer, std::uint8_t slot);
  // As it is now, whichever way the buyer has come, for what he has promised. Why not: a message
  // about purchases, or stalls.
  std::uint16_t Sell(PracticeCharacter& keeper, PracticeCharacter& buyer, std::uint8_t slot,
                     const std::optional<net::BuyWithCurrency>& promised);

  // What stands in the network. A serial is that of a thing at its price; any change ends it.
  using Goods = std::function<void(PracticeCharacter& keeper, const net::StallSlot& slot,
                                   std::uint64_t serial)>;
  void EachInNetwork(const Goods& what) const;
  std::uint64_t SerialOf(std::uint32_t keeperId, std::uint8_t slot) const;  // 0: nobody can buy it
  net::PriceQuote QuoteOf(const net::PricedThing& thing) const;
  void AskSilk(PracticeCharacter& keeper, std::uint8_t slot, std::uint32_t price);  // of one

  // To all others in the same stall; false: he is in none.
  bool Say(const PracticeCharacter& speaker, const net::ChatLineReceived& line) const;
  void ChooseLooks(PracticeCharacter& keeper, const net::UseStallAvatar& wish) const;

 private:
  struct Stall {
    net::StallInfo Shown;
    Time TradesFrom{};  // whoever looks on has a moment to see what has changed
    std::array<std::uint64_t, net::StallPlaces> Serials{};
  };
  bool MayOpen(const PracticeCharacter& one) const;
  bool IsBeside(const PracticeCharacter& one, const PracticeCharacter& keeper,
                float distance) const;
  std::uint16_t Change(PracticeCharacter& keeper, Stall& stall, const net::UpdateStall& wish);
  std::uint16_t PutIn(PracticeCharacter& keeper, Stall& stall, const net::UpdateStall& wish);
  void ShowGoods(PracticeCharacter& keeper, Stall& stall, net::StallChange what) const;
  void ShowSign(const PracticeCharacter& keeper, const std::string& title,
                std::uint32_t decoration) const;
  void HandOver(PracticeCharacter& keeper, PracticeCharacter& buyer, const net::StallSlot& goods);
  const Stall* Find(std::uint32_t keeperId) const;  // null: he has none
  void Watch();
  void TellLooks(PracticeCharacter& one) const;
  template <class Message>
  void Tell(const PracticeCharacter& keeper, const Message& message,
            const PracticeCharacter* except = nullptr) const;

  Realm& realm_;
  std::map<std::uint32_t, Stall> stalls_;  // by the numbers of their keepers
  std::uint64_t lastSerial_ = 0;
  std::map<std::uint32_t, std::uint32_t> visits_;  // whose stall somebody is in, by numbers
};

}  // namespace realm
