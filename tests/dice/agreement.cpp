#include "dice/agreement.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <set>

#include "engine/platform/texts.h"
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
#include "world/player/player_controller.h"

namespace dice {
namespace {

using Names = std::set<std::string_view>;

// The fields of a record as texts, in their order, but for some.
class FieldTexts {
 public:
  explicit FieldTexts(const Names& leftOut) : leftOut_(leftOut) {}

  template <class Value>
  void operator()(const char* name, const Value& value, net::UpTo = {}) {
    if (leftOut_.contains(name)) return;
    net::FieldPrinter printer;
    printer(name, value);
    Texts.emplace_back(name, printer.Line());
  }
  template <class Value>
  void Byte(const char* name, const Value& value, net::UpTo = {}) {
    (*this)(name, value);
  }
  template <class Entry>
  void Many(const char* name, const std::vector<Entry>& values, net::UpTo = {}) {
    (*this)(name, values);
  }
  void Chat(const char* name, const std::string& text, net::UpTo = {}) { (*this)(name, text); }
  bool More(bool wanted) const { return wanted; }

  std::vector<std::pair<const char*, std::string>> Texts;

 private:
  const Names& leftOut_;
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
  std::erase_if(own.QuickSlots, [](const net::QuickSlotRecord& slot) { return slot.Kind == 0; });
  std::ranges::sort(own.QuickSlots, {}, &net::QuickSlotRecord::Slot);
  // Bags, buffs and how he goes are compared apart.
  static const Names LeftOut{"ServerTime", "Inventory", "AvatarItems", "Buffs",
                             "Position",   "Angle",     "MotionState", "WalkMode"};
  FieldTexts fields(LeftOut);
  own.Fields(fields);
  Facts facts(fields.Texts.begin(), fields.Texts.end());
  AddBags(facts, from);
  // The realm's state holds of a guild what he is in it, the client has all of it.
  if (const net::GuildMember* self = net::OwnMembership(from)) {
    facts["Guild"] = from.Guild->Name + ": " + net::DescribeRecord(*self);
    if (!from.Guild->UnionName.empty()) facts["Union"] = from.Guild->UnionName;
    for (const net::GuildWar& war : from.Guild->WarOpponents)
      facts["War with " + war.Name] = "goes on";
  }
  if (const net::AcademyMember* self = rules::OwnPupilage(from))
    facts["Academy"] = from.Academy->Guardian + ": " + net::DescribeRecord(*self);
  if (!from.Friends->Friends.empty()) facts["Friends"] = net::DescribeRecord(*from.Friends);
  if (from.Exchange->Active) facts["Exchange"] = "is open";
  return facts;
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

// As somebody looks, a line for each field; places are compared apart.
std::string LookOf(net::SpawnRecord one) {
  static const Names LeftOut{"Position",    "Angle",       "Destination",
                             "MoveByAngle", "MotionState", "Buffs"};
  // Things are everybody's after a while, without a word; how creatures go, each reckons by
  // himself.
  if (one.Kind == net::EntityKind::Item) one.HasOwner = false;
  if (one.Kind != net::EntityKind::Character) one.Running = false;
  FieldTexts fields(LeftOut);
  one.Fields(fields);
  std::string all;
  for (const auto& [name, text] : fields.Texts) all += text + "\n";
  return all + "Buffs" + TextOf(one.Buffs);
}

Neighbour Describe(const realm::Realm& realm, const realm::Entity& one) {
  constexpr std::chrono::seconds Settled{5};  // who walked just now is still on his way there
  Neighbour neighbour{.Name = one.Shown.Name,
                      .Look = LookOf(one.AsSeen(realm.Now())),
                      .IsThing = one.Kind() == net::EntityKind::Item,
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
  net::SpawnRecord seen = ours.Spawn;
  seen.Hp = ours.Hp;
  seen.MaxHp = ours.MaxHp;
  if (shown.IsOwn(id)) seen.Running = !static_cast<const world::PlayerController&>(ours).Walking;
  const std::string look = LookOf(std::move(seen));
  if (look != theirs.Look) {
    const auto mine = engine::SplitLines(look), its = engine::SplitLines(theirs.Look);
    for (std::size_t line = 0; line < std::min(mine.size(), its.size()); ++line)
      if (mine[line] != its[line])
        all += fmt::format("{}: {} for the client, {} in the realm\n", who, mine[line], its[line]);
  }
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
  for (const realm::Servant& servant : realm::Servants::Of(*player)) AddPet(view.Own, servant.Pet);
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
