#pragma once

#include <list>
#include <map>

#include "gamedata/tables/object_row.h"
#include "net/records/pets.h"
#include "realm/client.h"
#include "realm/world/entities.h"
#include "rules/pets.h"

namespace realm {

class Realm;

// One that serves a player and is out. What it carries lies in its master's table of bags.
struct Servant {
  net::PetRecord Pet;  // as its master was told
  const gamedata::ObjectRow* Row = nullptr;
  rules::PetKind Kind = rules::PetKind::None;  // none: a soldier that the guild lends
  std::uint64_t Number = 0;                    // of its scroll; 0: it has none
  Time Fed{};                                  // since when it has been getting hungry,
  std::uint16_t FedTo = 0;                     // from there,
  std::uint16_t ToldHunger = 0;                // to what its master knows
  bool Warned = false;                         // he was told that it is hungry
  std::uint32_t Fetches = 0;                   // a thing on the ground
  bool Fetched = false;                        // by its master's order

  std::uint32_t Id() const { return Pet.UniqueId; }
  bool Fights() const { return Row->AsCreature() && Row->AsCreature()->MayAttack; }
};

// Who serves whom: they come when somebody calls, go with him from place to place, and what they
// have become stays with their scrolls.
class Servants {
 public:
  explicit Servants(Realm& realm);

  static std::list<Servant>& Of(Client& client) { return Of(*client.Character); }
  static std::list<Servant>& Of(PracticeCharacter& master);
  static Servant* Find(Client& client, std::uint32_t id);  // null: it isn't his
  static Servant* HiredBy(Client& client);                 // his horse or cart; null: none
  Entity* BodyOf(const Servant& servant) const;            // null: between two places
  // Whose it is; null: nobody's, or it isn't out.
  Servant* ServantOf(const Entity& body, Client*& master) const;

  // `scroll`: with which he calls it, unless that is used up.
  Servant& Call(Client& client, const gamedata::ObjectRow& whom, net::InventoryItem* scroll);
  // One that is as told, with what it carries; nothing when the game has no such creature.
  void Bring(Client& client, const net::PetSummoned& pet);
  void Dismiss(Client& client, std::uint32_t id);  // with all that it carries
  void PutAway(Client& client, std::uint32_t id);
  void LetGo(Client& client, std::uint32_t id);  // for good
  // Horses and carts wait where he left them; the others are put away. Whoever nobody plays any
  // more keeps them beside him until then.
  void GoHome(PracticeCharacter& master);
  // Those that are away, by the numbers of their scrolls.
  const std::map<std::uint64_t, net::PetRecord>& Resting() const { return kept_; }
  // Into its bag; false: there is no room.
  bool Load(Client& client, const Servant& servant, const net::InventoryItem& item) const;
  void Spill(Client& client, const Servant& servant) const;  // what it carries falls beside it

  // Where it belongs: they stand on both sides of their master, none in his way or in his back.
  net::Place PlaceBeside(Client& client, const Servant& servant) const;
  void Settle(Servant& servant) const;  // its record, before it is told, kept or changed
  void Feed(Servant& servant, std::uint16_t hunger) const;
  void TellAll(Client& client);
  // Its health, hunger and greatest health, as they are now.
  void TellHealth(Client& client, Servant& servant);
  static void TellBag(Client& client, const Servant& servant);
  static void TellScroll(Client& client, const Servant& servant);
  static net::InventoryItem* ScrollOf(PracticeCharacter& master, const Servant& servant);

 private:
  void Appear(Client& client, Servant& servant);
  void PutAway(PracticeCharacter& master, Servant& servant);
  void Vanish(PracticeCharacter& master, Servant& servant);
  void ComeAlong(Client& client);
  void StayBehind(Client& client);

  Realm& realm_;
  std::map<std::uint64_t, net::PetRecord> kept_;  // by the number of their scrolls
  std::uint64_t lastNumber_ = 0;
};

}  // namespace realm
