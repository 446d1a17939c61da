#pragma once

#include <array>
#include <cstdint>
#include <map>

#include "net/records/guild_relations.h"
#include "realm/groups/invitations.h"

namespace realm {

class GuildHall;
class Realm;
struct Guild;

// Two guilds go to war when both masters want it, for some hours and perhaps for a stake. Both pay
// it then; it lies here while they fight, and afterwards with the guild that it belongs to, until
// its master fetches it, or whoever leaves it last. Each deed answers with a refusal, or 0 when it
// is done.
class GuildWars {
 public:
  explicit GuildWars(Realm& realm);

  std::uint16_t Declare(PracticeCharacter& master, const net::DeclareWar& wish);
  std::uint16_t GiveUp(PracticeCharacter& master, std::uint32_t opponent);
  std::uint16_t TellGold(const PracticeCharacter& master);
  std::uint16_t TakeGold(PracticeCharacter& master);

  std::uint64_t Stakes() const;  // of all wars that go on

 private:
  struct War {
    std::array<std::uint32_t, 2> Guilds{};  // by their numbers
    std::uint64_t Stake = 0;                // of either
  };
  using Wars = std::map<int, War>;
  // One of the two, and who speaks for it.
  struct Side {
    PracticeCharacter& Master;
    std::uint32_t Guild = 0;
  };
  std::uint16_t WhyNoWar(const Side& own, const Side& other);
  void Hear(const Side& asker, const Side& asked, const net::WarTerms& terms,
            Invitations::Reply reply);
  void Begin(const Side& one, const Side& other, const net::WarTerms& terms);
  void End(Wars::iterator war, std::uint32_t loser = 0);  // its guild; 0: nobody has given up
  void LoseAll(const Guild& guild);
  static bool FetchGold(PracticeCharacter& who, Guild& guild);  // false: there is none
  // Whom they struck for a war alone they leave in peace, and so do their servants.
  void Calm(const Guild& guild);
  void Calm(const PracticeCharacter& one);

  Realm& realm_;
  GuildHall& hall_;
  Wars wars_;
  int last_ = 0;
};

}  // namespace realm
