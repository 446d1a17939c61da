#include "dice/agreement.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <map>
#include <set>
#include <string_view>

#include "net/records/field_printer.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "realm/realm.h"
#include "world/entities/entity_scope.h"

namespace dice {
namespace {

// The fields of a record as texts, by their names.
class FieldTexts {
 public:
  template <class Value>
  void operator()(const char* name, const Value& value, net::UpTo = {}) {
    net::FieldPrinter printer;
    printer(name, value);
    Texts[name] = printer.Line();
  }
  template <class Value>
  void Byte(const char* name, const Value& value, net::UpTo = {}) {
    (*this)(name, value);
  }
  template <class Entry>
  void Many(const char* name, const std::vector<Entry>& values, net::UpTo = {}) {
    (*this)(name, values);
  }
  bool More(bool wanted) const { return wanted; }

  std::map<std::string_view, std::string> Texts;
};

// Both keep their lists in an order of their own.
net::OwnCharacterData InOrder(const net::OwnCharacterData& from) {
  net::OwnCharacterData own = from;
  std::ranges::sort(own.Inventory, {}, &net::InventoryItem::Slot);
  std::ranges::sort(own.AvatarItems, {}, &net::InventoryItem::Slot);
  std::ranges::sort(own.Skills);
  std::ranges::sort(own.FinishedQuests);
  std::ranges::sort(own.Masteries, {}, &net::MasteryLevel::Mastery);
  std::ranges::sort(own.Quests, {}, &net::QuestEntry::QuestId);
  for (auto* items : {&own.Inventory, &own.AvatarItems})
    for (net::InventoryItem& item : *items) {
      item.RemainingSeconds = 0;  // as it was told once
      for (net::PetService& service : item.Services) service.Milliseconds = 0;
    }
  return own;
}

// Slot by slot, where only one of them differs.
std::string Compare(std::string_view name, const std::vector<net::InventoryItem>& client,
                    const std::vector<net::InventoryItem>& realm) {
  const auto bySlot = [](const std::vector<net::InventoryItem>& items) {
    std::map<int, std::string> texts;
    for (const net::InventoryItem& item : items)
      texts[item.Slot] += "{" + net::DescribeRecord(item) + "}";
    return texts;
  };
  auto ours = bySlot(client), theirs = bySlot(realm);
  std::string all;
  for (int slot = 0; slot < 256; ++slot)
    if (ours[slot] != theirs[slot])
      all += fmt::format("{}: the client has {}, the realm {}\n", name, ours[slot], theirs[slot]);
  return all;
}

}  // namespace

std::string Disagreement(const net::OwnCharacterState& clientOwn,
                         const net::OwnCharacterState& realmOwn) {
  static const std::set<std::string_view> Compared{"Level",
                                                   "HighestLevel",
                                                   "Exp",
                                                   "SkillExp",
                                                   "Gold",
                                                   "SkillPoints",
                                                   "StatPoints",
                                                   "BerserkGauge",
                                                   "Hp",
                                                   "Mp",
                                                   "BagSize",
                                                   "Masteries",
                                                   "Skills",
                                                   "Quests",
                                                   "FinishedQuests",
                                                   "GuildPointBalance",
                                                   "LifeState",
                                                   "CapeKind",
                                                   "Name",
                                                   "UniqueId"};
  net::OwnCharacterData client = InOrder(clientOwn), realm = InOrder(realmOwn);
  std::string all = Compare("Bag", client.Inventory, realm.Inventory) +
                    Compare("Costumes", client.AvatarItems, realm.AvatarItems);
  FieldTexts ours, theirs;
  client.Fields(ours);
  realm.Fields(theirs);
  for (const auto& [name, text] : ours.Texts)
    if (Compared.contains(name) && text != theirs.Texts[name])
      all += fmt::format("the client has {}, the realm {}\n", text, theirs.Texts[name]);
  // The realm's state holds of a guild what he is in it, the client has all of it.
  const auto belongs = [](const net::OwnCharacterState& one) {
    const net::GuildMember* self = net::OwnMembership(one);
    return self ? one.Guild->Name + ": " + net::DescribeRecord(*self) : std::string("no guild");
  };
  if (belongs(clientOwn) != belongs(realmOwn))
    all += fmt::format("the client is in {}, for the realm in {}\n", belongs(clientOwn),
                       belongs(realmOwn));
  if (clientOwn.Friends->Friends != realmOwn.Friends->Friends)
    all += fmt::format("the client's friends are {}, the realm's {}\n",
                       net::DescribeRecord(*clientOwn.Friends),
                       net::DescribeRecord(*realmOwn.Friends));
  return all;
}

std::string Disagreement(const net::OwnCharacterState& client, const net::PartyInfo* realm) {
  const net::PartyInfo& party = *client.Party;
  const auto listOf = [&client](const net::PartyInfo& one) {
    std::string list = fmt::format("led by {}", one.LeaderId);
    std::map<std::uint32_t, std::string> members;
    for (const net::PartyMember& member : one.Members)  // nobody is told of himself
      members[member.MemberId] =
          member.Name == client.Name ? member.Name : net::DescribeRecord(member);
    for (const auto& [number, text] : members) list += fmt::format("\n{}: {}", number, text);
    return list;
  };
  const std::string ours = party.InParty ? listOf(party) : "none";
  const std::string theirs = realm ? listOf(*realm) : "none";
  return ours == theirs ? std::string()
                        : fmt::format("The client's party is {}\nthe realm's {}\n", ours, theirs);
}

std::string Disagreement(const world::EntityScope& client, realm::Realm& realm,
                         const realm::Client& seer) {
  constexpr float Near = 200;                 // both reckon by themselves
  constexpr std::chrono::seconds Settled{5};  // who walked just now is still on his way there
  std::string all;
  const auto compare = [&](std::uint32_t id, const world::Figure& ours) {
    const realm::Entity* theirs = realm.Entities.Find(id);
    if (!theirs) {
      all +=
          fmt::format("{} {} is there for the client, and not in the realm\n", id, ours.Spawn.Name);
      return;
    }
    if (ours.Dead == theirs->Alive() && theirs->Kind() != net::EntityKind::Item)
      all += fmt::format("{} {} is {} for the client, and not in the realm\n", id, ours.Spawn.Name,
                         ours.Dead ? "dead" : "alive");
    if (realm.Now() < theirs->Walk.Arrives() + Settled) return;
    const auto at = client.RegionToWorld(theirs->Walk.At(realm.Now()));
    if (at && std::hypot(at->x - ours.Position.x, at->z - ours.Position.z) > Near)
      all += fmt::format("{} {} is {:.0f} away from where the realm has it\n", id, ours.Spawn.Name,
                         std::hypot(at->x - ours.Position.x, at->z - ours.Position.z));
  };
  client.Entities.First([&](const world::EntityRecord& one) {
    compare(one.UniqueId(), one);
    return false;
  });
  if (const world::Figure* own = client.OwnFigure()) compare(client.OwnUniqueId, *own);
  // Things on the ground go after their own time, whatever the realm does.
  for (const std::uint32_t id : std::set(seer.Sees.begin(), seer.Sees.end()))
    if (const realm::Entity* one = realm.Entities.Find(id);
        one && !client.Entities.Find(id) && one->Kind() != net::EntityKind::Item)
      all += fmt::format("The realm shows {}, the client doesn't: {}\n", id,
                         net::DescribeRecord(one->Shown));
  return all;
}

}  // namespace dice
