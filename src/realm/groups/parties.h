#pragma once

#include <list>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "net/records/party.h"
#include "realm/groups/invitations.h"
#include "realm/world/entities.h"

namespace realm {

class Realm;

// People who hunt together. Each sees at once how the others are; who leaves the game leaves his
// party, and whose line is lost keeps his place for a minute.
class Parties {
 public:
  static constexpr std::chrono::minutes KeepsPlace{1};

  explicit Parties(Realm& realm);

  // As its members were told last; null: he is in none.
  const net::PartyInfo* Of(const PracticeCharacter& one) const;
  bool AreTogether(const PracticeCharacter& one, const PracticeCharacter& other) const;

  // `kind`: of the party that they would form.
  void Ask(PracticeCharacter& asker, std::uint32_t uniqueId, std::uint8_t kind);
  // 0, or one of the refusals: he hasn't joined. A host without a party forms one of that kind.
  std::uint16_t Join(PracticeCharacter& host, PracticeCharacter& guest, std::uint8_t kind);
  void Leave(PracticeCharacter& member);
  std::uint16_t Expel(PracticeCharacter& leader, std::uint32_t member);

  // Somebody has come or gone, or another one leads it; and who led it before. One that has a
  // single member left is about to part.
  engine::Event<const net::PartyInfo*, std::uint32_t> Changed;

  // Who learns from somebody beaten: whoever has done it, or all who share that and have seen it.
  std::vector<Entity*> LearnersOf(Entity& by, const Entity& beaten);
  template <class Message>
  void TellOthers(const PracticeCharacter& of, const Message& message) const {
    if (const net::PartyInfo* party = Of(of))
      for (const PracticeCharacter* member : MembersOf(*party))
        if (member != &of) member->Send(message);
  }

 private:
  using Change = net::PartyMemberChanged::Change;
  struct Party : net::PartyInfo {
    int Number = 0;  // no other one ever has it
  };
  Party* Find(std::uint32_t member);
  // Into which he is asked; 0: into one that the two would form.
  int NumberOf(const PracticeCharacter& one);
  // The host still leads there, on the terms that were told, and the guest is free.
  bool StillAsks(const PracticeCharacter& host, const PracticeCharacter& guest, int party,
                 std::uint8_t kind);
  std::vector<PracticeCharacter*> MembersOf(const net::PartyInfo& party) const;
  net::PartyMember Describe(const PracticeCharacter& one) const;
  void Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply,
            std::uint8_t kind);
  void Refresh(const PracticeCharacter& one);  // tells the others what has changed with him
  void Remove(PracticeCharacter& member, bool expelled);
  void PassOn(net::PartyInfo& party);
  void Dissolve(net::PartyInfo& party);
  void KeepPlaceOf(PracticeCharacter& lost);
  void Return(PracticeCharacter& one);
  void TellOthers(const net::PartyInfo& party, std::uint32_t about,
                  const net::PartyMemberChanged& change) const;
  void Notify(const net::PartyInfo& party, std::string_view key, const std::string& name) const;
  void Settle(const net::PartyInfo& party) const;  // what its members know of it themselves

  Realm& realm_;
  std::list<Party> all_;
  int last_ = 0;
};

}  // namespace realm
