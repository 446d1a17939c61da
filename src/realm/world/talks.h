#pragma once

#include "engine/core/event.h"
#include "net/records/selection.h"
#include "realm/client.h"
#include "realm/desk/answers.h"

namespace gamedata {
struct ObjectRow;
}

namespace realm {

class Realm;

// Whom players talk to. What somebody offers them, and what comes of it, is the business of whoever
// knows that option.
class Talks : public Answers<net::TalkOption, Client&, Entity& /*of the town*/> {
 public:
  explicit Talks(Realm& realm);

  using Offers = std::function<bool(const gamedata::ObjectRow& npc)>;
  // The answer comes behind the one that grants the option. None: it needs no more than that.
  void Offer(
      net::TalkOption option, Offers offers, Answer answer = [](Client&, Entity&) {});

  void Begin(Client& client, std::uint32_t npc);
  void End(Client& client, std::uint32_t npc);
  Entity* PartnerOf(const Client& client, std::uint32_t npc);      // null: they don't talk
  std::vector<net::TalkOption> OffersOf(const Entity& npc) const;  // in the order of the menu
  bool IsOffered(const Entity& npc, net::TalkOption option) const;

  engine::Event<net::NpcSelectAnswer&, Entity&> Described;  // what he offers; others may add to it
  engine::Event<Client&, std::uint32_t> Ended;

  void Describe(Entity& npc, net::NpcSelectAnswer& answer) const;
  void Choose(Client& client, const net::ChooseTalkOption& choice);

 private:
  Realm& realm_;
  std::vector<std::pair<net::TalkOption, Offers>> offers_;  // in the order of the menu
};

}  // namespace realm
