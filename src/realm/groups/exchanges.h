#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "net/records/item_moves.h"
#include "realm/groups/invitations.h"
#include "rules/exchanges.h"

namespace realm {

class Realm;

// Two characters lay things before each other. Those stay in their bags until both have approved;
// then they change hands in one step, as they lie there. Whatever comes between ends it, and leaves
// both with what they had. Whoever nobody plays, and who accepts what he is asked, does as his
// partner does.
class Exchanges {
 public:
  explicit Exchanges(Realm& realm);

  void Ask(PracticeCharacter& asker, std::uint32_t uniqueId);
  // Whoever plays has to wait in between: each question closes the other one's windows.
  std::int32_t SecondsToWait(PracticeCharacter& asker) const;
  // Null: he exchanges with nobody.
  PracticeCharacter* PartnerOf(const PracticeCharacter& one) const;

  // What he does at the wrong time is refused, or has no effect.
  void LayOut(PracticeCharacter& one, std::uint8_t slot);
  void TakeBack(PracticeCharacter& one, std::uint8_t place);
  void OfferGold(PracticeCharacter& one, std::uint64_t gold);
  void Confirm(PracticeCharacter& one);
  void Approve(PracticeCharacter& one);
  void CallOff(const PracticeCharacter& one);

 private:
  struct Parcel {
    std::vector<net::InventoryItem> Things;
    std::uint64_t Gold = 0;
  };
  static Parcel Pack(const PracticeCharacter& one);
  bool AreNear(const PracticeCharacter& one, const PracticeCharacter& other, float distance) const;
  bool MayBegin(const PracticeCharacter& one) const;
  void Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply);
  void Open(PracticeCharacter& one, PracticeCharacter& other);
  void Change(PracticeCharacter& one, const net::ItemMoveRecord& change);
  void ShowOffer(const PracticeCharacter& one) const;
  void HandOver(PracticeCharacter& one, PracticeCharacter& other);
  void Settle(PracticeCharacter& one, const Parcel& gives, Parcel gets) const;
  void End(PracticeCharacter& one, std::uint16_t code, bool success = false);
  void LetFollow(const PracticeCharacter& one, void (Exchanges::*step)(PracticeCharacter&));
  void Watch();

  Realm& realm_;
  struct Side {
    std::uint32_t Partner = 0;
    int Exchange = 0;  // no other one has its number
  };
  std::map<std::uint32_t, Side> sides_;  // by the numbers of the characters
  int last_ = 0;
};

}  // namespace realm
