#pragma once

#include <cstdint>
#include <list>
#include <string>
#include <vector>

#include "realm/groups/invitations.h"

namespace realm {

class GuildHall;
class Realm;
struct Guild;

// Guilds that stand together: each in one union at most. It is called like the guild that has begun
// it, also when that one has gone, and ends when only one is left. Each deed answers with a
// refusal, or 0 when it is done; then all of them have heard of it.
class Unions {
 public:
  explicit Unions(Realm& realm);

  bool AreTogether(const Guild& one, const Guild& other);

  std::uint16_t Invite(PracticeCharacter& master, const PracticeCharacter* asked);
  std::uint16_t Leave(PracticeCharacter& master);
  std::uint16_t Expel(PracticeCharacter& master, std::uint32_t guild);

 private:
  struct Union {
    std::string Name;
    std::vector<std::uint32_t> Guilds;  // by their numbers, as they have come
  };
  Union* Of(const Guild& guild);  // null: it is in none
  // Why these two can't be in one; `asked` answers for the other one.
  std::uint16_t WhyNot(const Guild& own, const Guild* other, const PracticeCharacter& asked);
  std::uint16_t Join(const PracticeCharacter& host, std::uint32_t own,
                     const PracticeCharacter& guest, std::uint32_t other);
  void Remove(const Guild& guild, std::string_view news);
  void TellNews(const Union& all, std::string_view key, const std::string& argument);
  void Follow();  // whatever its members see of each other

  Realm& realm_;
  GuildHall& hall_;
  std::list<Union> all_;
};

}  // namespace realm
