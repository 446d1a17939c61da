#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "realm/client.h"

namespace realm {

class Realm;

// What has become of a character's things and coins since he last asked. Whoever changes them says
// for what as long as he does it; the books then hold what has really changed.
class Ledger {
 public:
  enum Kind : std::uint8_t { Found, Bought, Sold, Stored, Used, Lost, Exchanged, Otherwise, Kinds };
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

  Pages Close(Client& client);  // and begin new ones
  std::string Describe(const Pages& pages) const;
  static void Learnt(PracticeCharacter& one, std::int64_t experience, int levels);

  // Lives while things change.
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
  };

 private:
  Realm& realm_;
};

}  // namespace realm
