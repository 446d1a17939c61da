#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "realm/client.h"

namespace realm {

class Realm;

// What has become of a character's things and coins since he last asked. Whoever changes them says
// for what as long as he does it; the books then hold what has really changed.
class Ledger {
 public:
  enum Kind : std::uint8_t {
    Found,  // on the ground
    Given,
    Bought,
    Back,  // bought of whoever he had sold it to
    Sold,
    Stored,
    Used,
    Lost,  // thrown away
    Exchanged,
    Otherwise,
    Kinds
  };
  struct Change {
    std::int64_t Gold = 0;
    std::map<std::uint32_t, int> Things;  // by their kind
  };
  struct Pages {
    std::array<Change, Kinds> Changes;
    std::map<std::uint32_t, int> Killed;  // by their kind
    std::int64_t Experience = 0;
    int Levels = 0;
  };

  explicit Ledger(Realm& realm);

  Pages Close(PracticeCharacter& one);  // and begin new ones
  Pages Close(Client& client) { return Close(*client.Character); }
  // What has come to be, or is no more, without ever being in anybody's bag.
  void Appears(const net::InventoryItem& item, std::uint64_t gold);
  void Vanishes(const net::InventoryItem& item, std::uint64_t gold);
  Change CloseNobodys() { return std::exchange(nobodys_, {}); }
  // What was ever his.
  struct Life {
    int Kills = 0, Deaths = 0;
    int Finds = 0;  // pieces that lay on the ground, also those that his pets carry
    int Gains = 0;  // pieces that have come into his bag otherwise
    int Sales = 0;  // in a stall of his own
  };
  static const Life& LifeOf(PracticeCharacter& one);
  static void Loads(PracticeCharacter& one, const net::InventoryItem& item);  // a pet that finds it
  static void Sells(PracticeCharacter& one);
  std::string Describe(const Pages& pages) const;
  static void Learnt(PracticeCharacter& one, std::int64_t experience, int levels);

  // Lives while things change. Whoever did it for a reason of his own says it first, and is right.
  class Entry {
   public:
    Entry(PracticeCharacter& character, Kind kind);
    Entry(Client& client, Kind kind) : Entry(*client.Character, kind) {}
    ~Entry();
    Entry(const Entry&) = delete;
    Entry& operator=(const Entry&) = delete;

   private:
    PracticeCharacter& character_;
    const Kind kind_;
    const bool first_;
  };

 private:
  Realm& realm_;
  Change nobodys_;
};

}  // namespace realm
