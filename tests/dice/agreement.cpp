#include "dice/agreement.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <set>

#include "features/pets/pet_list.h"
#include "net/records/academy.h"
#include "net/records/exchange.h"
#include "net/records/field_printer.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "realm/groups/parties.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "rules/academies.h"
#include "world/entities/entity_scope.h"

namespace dice {
namespace {

// The fields of a record as texts, by their names.
class FieldTexts {
 public:
  template <class Value>
  void operator()(const char* name, const Value& value, net::UpTo = {}) {
    static const std::set<std::string_view> Compared{
        "Level",          "HighestLevel",      "Exp",          "SkillExp", "Gold",
        "SkillPoints",    "StatPoints",        "BerserkGauge", "Hp",       "Mp",
        "BagSize",        "GuildPointBalance", "Masteries",    "Skills",   "Quests",
        "FinishedQuests", "LifeState",         "CapeKind",     "Name",     "UniqueId"};
    if (!Compared.contains(name)) return;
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

  Facts Texts;
};

std::string TextOf(net::InventoryItem item) {
  item.RemainingSeconds = 0;  // as it was told once
  for (net::PetService& service : item.Services) service.Milliseconds = 0;
  return "{" + net::DescribeRecord(item) + "}";
}

void AddBags(Facts& facts, const net::OwnCharacterState& own) {
  for (const net::InventoryItem& item : own.Inventory)
    facts[fmt::format("Bag {}", item.Slot)] += TextOf(item);
  for (const net::InventoryItem& item : own.AvatarItems)
    facts[fmt::format("Costumes {}", item.Slot)] += TextOf(item);
  for (const auto& [id, bag] : own.Bags) {
    if (id.Kind != net::BagKind::Storage && id.Kind != net::BagKind::Pet) continue;
    std::map<int, std::string> things;
    for (const net::InventoryItem& item : bag.Items) things[item.Slot] += TextOf(item);
    std::string& text = facts[fmt::format("Other bag {} {}", static_cast<int>(id.Kind), id.Owner)];
    text = fmt::format("{} gold", bag.Gold);
    for (const auto& [slot, thing] : things) text += thing;
  }
}

void AddParty(Facts& facts, const net::PartyInfo& party, std::string_view own) {
  if (!party.InParty) return;
  facts["Party"] = fmt::format("led by {}", party.LeaderId);
  for (const net::PartyMember& one : party.Members)  // nobody is told of himself
    facts[fmt::format("Mate {}", one.MemberId)] =
        one.Name == own ? one.Name : net::DescribeRecord(one);
}

// Both keep their lists in an order of their own.
Facts FactsOf(const net::OwnCharacterState& from) {
  net::OwnCharacterData own = from;
  std::ranges::sort(own.Skills);
  std::ranges::sort(own.FinishedQuests);
  std::ranges::sort(own.Masteries, {}, &net::MasteryLevel::Mastery);
  std::ranges::sort(own.Quests, {}, &net::QuestEntry::QuestId);
  FieldTexts fields;
  own.Fields(fields);
  AddBags(fields.Texts, from);
  // The realm's state holds of a guild what he is in it, the client has all of it.
  if (const net::GuildMember* self = net::OwnMembership(from)) {
    fields.Texts["Guild"] = from.Guild->Name + ": " + net::DescribeRecord(*self);
    if (!from.Guild->UnionName.empty()) fields.Texts["Union"] = from.Guild->UnionName;
    for (const net::GuildWar& war : from.Guild->WarOpponents)
      fields.Texts["War with " + war.Name] = "goes on";
  }
  if (const net::AcademyMember* self = rules::OwnPupilage(from))
    fields.Texts["Academy"] = from.Academy->Guardian + ": " + net::DescribeRecord(*self);
  if (!from.Friends->Friends.empty()) fields.Texts["Friends"] = net::DescribeRecord(*from.Friends);
  if (from.Exchange->Active) fields.Texts["Exchange"] = "is open";
  return std::move(fields.Texts);
}

void AddPet(Facts& facts, const net::PetRecord& pet) {
  facts[fmt::format("Pet {}", pet.UniqueId)] = fmt::format(
      "{} {} health {} level {} options {:x}", pet.RefId, pet.Name, pet.Hp, pet.Level, pet.Options);
}

template <class Buff>
std::string TextOf(const std::vector<Buff>& buffs) {
  std::set<std::string> all;
  for (const Buff& buff : buffs) all.insert(fmt::format(" {} ({})", buff.SkillId, buff.Token));
  std::string text;
  for (const std::string& one : all) text += one;
  return text;
}

template <class Buff>
void AddBuffs(Facts& facts, const std::vector<Buff>& buffs) {
  if (!buffs.empty()) facts["Buffs"] = TextOf(buffs);
}

Neighbour Describe(const realm::Realm& realm, const realm::Entity& one) {
  constexpr std::chrono::seconds Settled{5};  // who walked just now is still on his way there
  Neighbour neighbour{.Name = one.Shown.Name,
                      .Buffs = TextOf(one.Shown.Buffs),
                      .IsThing = one.Kind() == net::EntityKind::Item,
                      .Alive = one.Alive(),
                      .At = {}};
  if (realm.Now() >= one.Walk.Arrives() + Settled) neighbour.At = one.Walk.At(realm.Now());
  return neighbour;
}

std::string Compare(std::uint32_t id, const world::Figure& ours, const RealmView& realm,
                    const world::EntityScope& shown) {
  constexpr float Near = 30;  // both reckon by themselves
  const auto found = realm.Around.find(id);
  const std::string who = fmt::format("{} {}({})", id, ours.Spawn.Name, ours.Spawn.RefId);
  if (found == realm.Around.end())
    return who + " is there for the client, and the realm shows him to nobody here\n";
  const Neighbour& theirs = found->second;
  std::string all;
  if (ours.Dead == theirs.Alive && !theirs.IsThing)
    all += fmt::format("{} is {} for the client, and not in the realm\n", who,
                       ours.Dead ? "dead" : "alive");
  const std::string buffs = TextOf(ours.Spawn.Buffs);
  if (!shown.IsOwn(id) && buffs != theirs.Buffs)
    all += fmt::format("{} has the buffs{} for the client, and{} in the realm\n", who, buffs,
                       theirs.Buffs);
  const auto at = theirs.At.Region == 0 ? std::nullopt : shown.RegionToWorld(theirs.At);
  const float away = at ? std::hypot(at->x - ours.Position.x, at->z - ours.Position.z) : 0;
  if (away > Near)
    all += fmt::format(
        "{} is {:.0f} away from where the realm has it: at {:.0f} {:.0f}, not {:.0f} {:.0f}\n", who,
        away, ours.Position.x, ours.Position.z, at->x, at->z);
  return all;
}

// The client knows other bags only once they were opened.
std::string Compare(const Facts& client, const Facts& realm) {
  std::string all;
  const auto tell = [&all](const std::string& name, std::string_view ours,
                           std::string_view theirs) {
    if (ours != theirs)
      all += fmt::format("{}: the client has {}, the realm {}\n", name,
                         ours.empty() ? "nothing" : ours, theirs.empty() ? "nothing" : theirs);
  };
  for (const auto& [name, text] : client) {
    const auto theirs = realm.find(name);
    tell(name, text, theirs == realm.end() ? std::string_view() : theirs->second);
  }
  for (const auto& [name, text] : realm)
    if (!client.contains(name) && !name.starts_with("Other bag")) tell(name, {}, text);
  return all;
}

}  // namespace

RealmView ViewOf(realm::Realm& realm, std::string_view name) {
  RealmView view;
  realm::Client* player = realm.FindPlayer(name);
  if (!player || !player->Body) return view;
  view.Own = FactsOf(player->Character->State);
  view.Kills = realm::Ledger::KillsOf(*player->Character);
  for (const realm::Servant& servant : realm::Servants::Of(*player)) {
    net::PetRecord pet = servant.Pet;
    if (const realm::Entity* body = realm.Entities.Find(servant.Id())) pet.Hp = body->Hp();
    AddPet(view.Own, pet);
  }
  AddBuffs(view.Own, player->Body->Shown.Buffs);
  if (const net::PartyInfo* party = realm.Use<realm::Parties>().Of(*player->Character))
    AddParty(view.Own, *party, name);
  view.Around[player->UniqueId()] = Describe(realm, *player->Body);
  for (const std::uint32_t id : player->Sees)
    if (const realm::Entity* one = realm.Entities.Find(id)) view.Around[id] = Describe(realm, *one);
  return view;
}

std::string Disagreement(const net::OwnCharacterState& own, const features::PetList& pets,
                         const RealmView& realm) {
  if (realm.Own.empty()) return own.Name + " isn't in the realm\n";
  Facts facts = FactsOf(own);
  for (const net::PetRecord& pet : pets.All()) AddPet(facts, pet);
  AddBuffs(facts, own.Buffs);
  AddParty(facts, *own.Party, own.Name);
  return Compare(facts, realm.Own);
}

std::string Disagreement(const world::EntityScope& shown, const RealmView& realm) {
  std::string all;
  shown.Entities.First([&](const world::EntityRecord& one) {
    all += Compare(one.UniqueId(), one, realm, shown);
    return false;
  });
  if (const world::Figure* figure = shown.OwnFigure())
    all += Compare(shown.OwnUniqueId, *figure, realm, shown);
  // Things on the ground go after their own time, whatever the realm does.
  for (const auto& [id, one] : realm.Around)
    if (!one.IsThing && id != shown.OwnUniqueId && !shown.Entities.Find(id))
      all += fmt::format("The realm shows {} {}, the client doesn't\n", id, one.Name);
  return all;
}

}  // namespace dice
