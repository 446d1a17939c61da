/*
 * Compares what a client believes about its character and surroundings with what the realm holds,
 * and tells each difference as a line of text; an empty text means that they agree. ViewOf writes
 * down the realm's side as named facts about the player, and a Neighbour for him and for the
 * entities he sees. One Disagreement builds the client's facts with the same Add functions, so
 * that equal keys meet and their texts can be compared; the other holds the figures shown against
 * the neighbours. What is left out, zeroed or sorted must be so on both sides, or it is told as a
 * difference.
 */
#include "dice/agreement.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <set>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/panels/buffs/buff_icon_row.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/academy.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "net/records/field_printer.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/party.h"
#include "net/records/stalls.h"
#include "net/records/world.h"
#include "realm/entry/accounts.h"
#include "realm/fights/fights.h"
#include "realm/groups/academy_hall.h"
#include "realm/groups/exchanges.h"
#include "realm/groups/guild_roll.h"
#include "realm/groups/parties.h"
#include "realm/groups/stalls.h"
#include "realm/life/buffs.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/item_uses.h"
#include "realm/things/ledger.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace dice {
namespace {

using Names = std::set<std::string_view>;

// The fields of a record as texts, in their order, but for some.
class FieldTexts {
 public:
  // Only a reference to the names is kept, so the set must outlive this object.
  explicit FieldTexts(const Names& leftOut) : leftOut_(leftOut) {}

  // A record's Fields calls this for its fields. Each gets a printer of its own, so that its text
  // stands alone and can become a fact or a line by itself.
  template <class Value>
  void operator()(const char* name, const Value& value, net::UpTo = {}) {
    if (leftOut_.contains(name)) return;
    net::FieldPrinter printer;
    printer(name, value);
    Texts.emplace_back(name, printer.Line());
  }
  // In no order: each side keeps its lists in one of its own.
  template <class Entry>
  void operator()(const char* name, const std::vector<Entry>& values, net::UpTo = {}) {
    if (leftOut_.contains(name)) return;
    std::vector<std::string> entries;
    // Entries are printed without a name and then sorted as texts, so {B, A} and {A, B} come out
    // alike, while an entry that is there twice stays twice.
    for (const Entry& value : values) {
      net::FieldPrinter printer;
      printer("", value);
      entries.push_back(printer.Line());
    }
    std::ranges::sort(entries);
    Texts.emplace_back(name, fmt::format("{}{}", name, fmt::join(entries, "")));
  }
  // Byte, Many and Chat only pass their field on to the operators, so the names left out hold for
  // them as well.
  template <class Value>
  void Byte(const char* name, const Value& value, net::UpTo = {}) {
    (*this)(name, value);
  }
  template <class Entry>
  void Many(const char* name, const std::vector<Entry>& values, net::UpTo = {}) {
    (*this)(name, values);
  }
  void Chat(const char* name, const std::string& text, net::UpTo = {}) { (*this)(name, text); }
  // Hands the record's own answer back, so the record alone decides whether more fields follow.
  bool More(bool wanted) const { return wanted; }

  std::vector<std::pair<const char*, std::string>> Texts;

 private:
  const Names& leftOut_;
};

// Takes a copy, as the times are wiped before printing. They run on, and would make equal items
// differ; the end of a rented one is compared apart, with some leeway, through AddEnds.
std::string TextOf(net::InventoryItem item) {
  item.RemainingSeconds = 0;  // as it was told once
  item.EndTime = 0;
  for (net::PetService& service : item.Services) service.Milliseconds = 0;
  return "{" + net::DescribeRecord(item) + "}";
}

// What each side reckons by itself in between, and how far apart they may be. Nobody is told when
// the new time of a spirit ends: it begins as he hears of it, and a dead line lasts a minute.
constexpr std::string_view HungerOf = "The hunger of ", RestOf = "The seconds left of buff ",
                           EndOf = "The end of ";
// The beginning of a fact's name, and the greatest difference that still passes. With 10 for
// buffs, 40 and 50 seconds left agree, 40 and 51 don't.
constexpr std::pair<std::string_view, int> Reckoned[] = {
    {HungerOf, 300}, {RestOf, 10}, {EndOf, 70}};

// The text is the bare number, because AreNear has to parse it. Items that aren't rented get no
// such fact.
void AddEnds(Facts& facts, std::string_view bag, const std::vector<net::InventoryItem>& items) {
  for (const net::InventoryItem& item : items)
    if (item.RentKind != 0)
      facts[fmt::format("{}{} {}", EndOf, bag, item.Slot)] = fmt::format("{}", item.EndTime);
}

void AddBags(Facts& facts, const net::OwnCharacterState& own) {
  // Appended, not assigned: if two items claimed the same slot, both would show in the text
  // instead of the later one hiding the other.
  for (const net::InventoryItem& item : own.Inventory)
    facts[fmt::format("Bag {}", item.Slot)] += TextOf(item);
  for (const net::InventoryItem& item : own.AvatarItems)
    facts[fmt::format("Costumes {}", item.Slot)] += TextOf(item);
  AddEnds(facts, "Bag", own.Inventory);
  AddEnds(facts, "Costumes", own.AvatarItems);
  for (const auto& [id, bag] : own.Bags) {
    // Bags of other kinds are passed over on both sides.
    constexpr std::array Told{net::BagKind::Storage, net::BagKind::Pet, net::BagKind::BuyBack};
    if (std::ranges::find(Told, id.Kind) == Told.end()) continue;
    // The map puts the things in the order of their slots, whatever order the list has. The gold
    // comes first, so an empty bag still has a text, such as "0 gold".
    std::map<int, std::string> things;
    for (const net::InventoryItem& item : bag.Items) things[item.Slot] += TextOf(item);
    const std::string name = fmt::format("Other bag {} {}", static_cast<int>(id.Kind), id.Owner);
    std::string& text = facts[name];
    text = fmt::format("{} gold", bag.Gold);
    for (const auto& [slot, thing] : things) text += thing;
    AddEnds(facts, name, bag.Items);
  }
}

// The keys are `about` and the field's name, as in "Stats" and a field of it, so records with
// fields of the same name don't overwrite each other.
template <class Record>
void AddRecord(Facts& facts, const std::string& about, Record record, const Names& leftOut = {}) {
  FieldTexts fields(leftOut);
  record.Fields(fields);
  for (auto& [name, text] : fields.Texts) facts[about + " " + name] = std::move(text);
}

void AddParty(Facts& facts, const net::PartyInfo& party, std::string_view own) {
  // Without a party there is no fact at all; if the other side has one, it is told against
  // "nothing".
  if (!party.InParty) return;
  facts["Party"] =
      fmt::format("led by {}, of kind {} for {}", party.LeaderId, party.Kind, party.MaxMembers);
  for (const net::PartyMember& one : party.Members)  // nobody is told of himself
    facts[fmt::format("Mate {}", one.MemberId)] =
        one.Name == own ? one.Name : net::DescribeRecord(one);
}

void AddAcademy(Facts& facts, const net::AcademyInfo& academy) {
  if (academy.InAcademy) AddRecord(facts, "Academy", academy, {"Buffs", "MayPassBuff"});
}

// `theirs`: what the partner has laid out, by its place.
void AddExchange(Facts& facts, const net::ExchangeState& own, std::uint64_t gold,
                 const std::vector<net::InventoryItem>& theirs) {
  if (!own.Active) return;
  std::string& text = facts["Exchange"];
  // What he gives is written as slot numbers, what he gets by id, count and plus. The realm's side
  // fills the same text from the partner's state.
  text = fmt::format("{} gold and the slots {} for {} gold and", own.OwnGold,
                     fmt::join(own.OwnItemSlots, " "), gold);
  for (const net::InventoryItem& thing : theirs)
    if (thing.RefId != 0)
      text += fmt::format(" {} x{} +{}", thing.RefId, thing.Count, thing.PlusLevel);
}

void AddStall(Facts& facts, const net::StallInfo& stall) {
  // The goods become facts of their own, one for each place, so that a difference names the place
  // and not the whole stall.
  AddRecord(facts, "Stall", stall, {"OwnerId", "Slots"});
  for (const net::StallSlot& slot : stall.Slots)
    facts[fmt::format("Goods {}", slot.Index)] =
        fmt::format("{} of {} +{} for {} gold, {} silk", slot.Count, slot.Item.RefId,
                    slot.Item.PlusLevel, slot.Price, slot.MallPrice);
}

// What both keep in a state of the same kind.
Facts FactsOf(const net::OwnCharacterState& from) {
  // A copy, since empty quick slots are dropped from it: a slot listed as empty and one not listed
  // at all then count as the same.
  net::OwnCharacterData own = from;
  std::erase_if(own.QuickSlots, [](const net::QuickSlotRecord& slot) { return slot.Kind == 0; });
  // Bags, buffs and how he goes are compared apart.
  static const Names LeftOut{"ServerTime", "Inventory", "AvatarItems", "Buffs",
                             "Position",   "Angle",     "MotionState", "WalkMode"};
  FieldTexts fields(LeftOut);
  own.Fields(fields);
  Facts facts(fields.Texts.begin(), fields.Texts.end());
  facts["Greatest health and mana"] = fmt::format("{} {}", from.MaxHp, from.MaxMp);
  facts["Trade"] = fmt::format("{} {}", from.TradeFlag, from.TradeValue);
  AddBags(facts, from);
  // An empty list gives no facts, so it agrees with a side that has none.
  if (!from.Friends->Friends.empty()) AddRecord(facts, "Friends", *from.Friends);
  return facts;
}

// Null means that the fact has no leeway and its texts must be equal.
const std::pair<std::string_view, int>* ReckonedOf(std::string_view name) {
  const auto* found = std::ranges::find_if(
      Reckoned, [name](const auto& one) { return name.starts_with(one.first); });
  return found == std::end(Reckoned) ? nullptr : found;
}

// False also when either text isn't a number, so such a pair is told as a difference.
bool AreNear(std::string_view ours, std::string_view theirs, int most) {
  const auto one = engine::ParseInteger<int>(ours), other = engine::ParseInteger<int>(theirs);
  return one && other && std::abs(*one - *other) <= most;
}

// Hunger goes into a fact of its own, whose name begins with an entry of Reckoned; inside the
// record its exact number would have to match.
void AddPet(Facts& facts, const net::PetRecord& pet) {
  // Its things lie in a bag of its own.
  AddRecord(facts, fmt::format("Pet {}", pet.UniqueId), pet, {"BagItems", "Hunger", "TargetId"});
  facts[fmt::format("{}{}", HungerOf, pet.UniqueId)] = fmt::format("{}", pet.Hunger);
}

constexpr std::string_view WaitFor = "The wait for ";

// What he can't use again yet. `skill` and `thing` say it of such ones.
template <class Skill, class Thing>
void AddWaits(Facts& facts, const net::OwnCharacterState& own, const gamedata::ReferenceData& data,
              const Skill& skill, const Thing& thing) {
  // The text is the same for each wait, so only whether one goes on is compared, never how long.
  const auto add = [&facts](std::string_view what, std::uint32_t id) {
    facts[fmt::format("{}{} {}", WaitFor, what, id)] = "goes on";
  };
  for (const std::uint32_t id : own.Skills)
    if (const gamedata::SkillRow* row = data.SkillById(id); row && skill(*row)) add("skill", id);
  // Keyed by the kind of thing: two stacks of the same potion make one fact.
  for (const net::InventoryItem& item : own.Inventory)
    if (const auto* row = data.ObjectById(item.RefId); row && thing(*row)) add("thing", item.RefId);
}

template <class Buff>
std::string TextOf(const std::vector<Buff>& buffs) {
  // The set sorts the buffs, so the order in which each side got them doesn't matter.
  std::set<std::string> all;
  for (const Buff& buff : buffs) all.insert(fmt::format(" {} ({})", buff.SkillId, buff.Token));
  std::string text;
  for (const std::string& one : all) text += one;
  return text;
}

// Whole seconds, and never below zero: 12.7 becomes 12, and a buff that is overdue becomes 0. Here
// `buff` is its token, not the skill.
void AddRest(Facts& facts, std::uint32_t buff, std::chrono::duration<double> left) {
  facts[fmt::format("{}{}", RestOf, buff)] =
      fmt::format("{}", static_cast<int>(std::max(0.0, left.count())));
}

template <class Buff>
void AddBuffs(Facts& facts, const std::vector<Buff>& buffs) {
  // No buffs, no fact, so two sides without any agree.
  if (!buffs.empty()) facts["Buffs"] = TextOf(buffs);
}

// As somebody looks, a line for each field; places are compared apart.
std::string LookOf(net::SpawnRecord one) {
  // Nobody is told how much health another one has gained with a level; that a pet has just been
  // called is told only to who is there then.
  static const Names LeftOut{"Position", "Angle", "Destination", "MoveByAngle", "MotionState",
                             "Buffs",    "MaxHp", "LabelByte",   "PetMarker"};
  // Things are everybody's after a while, without a word; how creatures go, each reckons by
  // himself.
  if (one.Kind == net::EntityKind::Item) one.HasOwner = false;
  // Only characters are compared for running; `one` is a copy, so clearing the flag changes
  // nothing for the caller.
  if (one.Kind != net::EntityKind::Character) one.Running = false;
  FieldTexts fields(LeftOut);
  one.Fields(fields);
  std::string all;
  for (const auto& [name, text] : fields.Texts) all += text + "\n";
  // The buffs come last, on a line of their own, so that Compare can split two looks and set line
  // against line.
  return all + "Buffs" + TextOf(one.Buffs);
}

void AddGroups(Facts& facts, realm::Realm& realm, const realm::PracticeCharacter& one) {
  // Who has no guild gets no fact, as on the client's side, which asks InGuild first.
  if (const realm::Guild* guild = realm.Guilds.Of(one)) AddRecord(facts, "Guild", guild->Info);
  if (const realm::Academy* academy = realm.Use<realm::AcademyHall>().Of(one))
    AddAcademy(facts, academy->Info);
}

// As his partner has laid it out, and as the keeper has his stall.
void AddTrades(Facts& facts, realm::Realm& realm, const realm::PracticeCharacter& one) {
  if (const auto* partner = realm.Use<realm::Exchanges>().PartnerOf(one)) {
    // Seen from the partner: the gold and slots he calls his own are what the client holds as
    // PartnerGold and PartnerItems.
    const net::ExchangeState& other = *partner->State.Exchange;
    std::vector<net::InventoryItem> things;
    // Slot 0 is an empty place, and a slot without an item in it is passed over too.
    for (const std::uint8_t slot : other.OwnItemSlots)
      if (const auto* thing = slot == 0 ? nullptr : net::ItemIn(partner->State.Inventory, slot))
        things.push_back(*thing);
    AddExchange(facts, *one.State.Exchange, other.OwnGold, things);
  }
  const auto& stalls = realm.Use<realm::Stalls>();
  // A keeper and his visitors get the same facts, so all the characters are gone through to find
  // the stall where he is the one or the other.
  realm.Characters.Each([&](const realm::PracticeCharacter& keeper) {
    const net::StallInfo* stall = stalls.Of(keeper);
    if (stall && (&keeper == &one ||
                  std::ranges::find(stall->Visitors, one.State.UniqueId) != stall->Visitors.end()))
      AddStall(facts, *stall);
  });
}

// Until five seconds after the walk ends the place stays empty, with region 0, which Compare takes
// as nothing to compare. Who arrives at second 10 has a place from second 15 on.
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
                    const world::EntityManager& shown, bool places) {
  constexpr float Near = 30;  // both reckon by themselves
  // Whom the client shows but the realm doesn't is told at once, as there is nothing to compare
  // him with.
  const auto found = realm.Around.find(id);
  const std::string who = fmt::format("{} {}({})", id, ours.Spawn.Name, ours.Spawn.RefId);
  if (found == realm.Around.end())
    return who + " is there for the client, and the realm shows him to nobody here\n";
  const Neighbour& theirs = found->second;
  std::string all;
  // The spawn record holds what was told when he appeared. Health, states and the player's walking
  // are kept elsewhere since, so they are laid over a copy before the look is written.
  net::SpawnRecord seen = ours.Spawn;
  seen.Hp = ours.Hp;
  seen.MaxHp = ours.MaxHp;
  seen.StateBits = shown.States.BitsOf(id);
  // The cast relies on IsOwn: no other figure may be taken for a PlayerController.
  if (shown.IsOwn(id)) seen.Running = !static_cast<const world::PlayerController&>(ours).Walking;
  const std::string look = LookOf(std::move(seen));
  if (look != theirs.Look) {
    const auto mine = engine::SplitLines(look), its = engine::SplitLines(theirs.Look);
    // Both looks come from LookOf, so the same line is the same field. The shorter one ends the
    // loop, which keeps both indices in range.
    for (std::size_t line = 0; line < std::min(mine.size(), its.size()); ++line)
      if (mine[line] != its[line])
        all += fmt::format("{}: {} for the client, {} in the realm\n", who, mine[line], its[line]);
  }
  // Without a place, or with one that can't be turned into world coordinates, the distance is 0
  // and nothing is told.
  const auto at = theirs.At.Region == 0 ? std::nullopt : shown.RegionToWorld(theirs.At);
  // Measured on the ground alone; height plays no part.
  const float away = at ? std::hypot(at->x - ours.Position.x, at->z - ours.Position.z) : 0;
  if (away > Near && places)
    all += fmt::format(
        "{} is {:.0f} away from where the realm has it: at {:.0f} {:.0f}, not {:.0f} {:.0f}\n", who,
        away, ours.Position.x, ours.Position.z, at->x, at->z);
  return all;
}

// The client knows other bags only once they were opened, forgets its waits when it ends, and
// doesn't show each buff.
std::string Compare(const Facts& client, const Facts& realm) {
  std::string all;
  const auto tell = [&all](const std::string& name, std::string_view ours,
                           std::string_view theirs) {
    // Equal texts end it here. Otherwise leeway is given only if both sides have the fact: hunger
    // of 5000 and 4800 passes, but hunger on one side alone is told in full.
    if (ours == theirs) return;
    // Without the numbers, which are others the next time.
    if (const auto* reckoned = ReckonedOf(name); reckoned && !ours.empty() && !theirs.empty())
      all += AreNear(ours, theirs, reckoned->second)
                 ? ""
                 : fmt::format("{} is far from what the realm reckons\n", name);
    else
      all += fmt::format("{}: the client has {}, the realm {}\n", name,
                         ours.empty() ? "nothing" : ours, theirs.empty() ? "nothing" : theirs);
  };
  // This pass covers the facts the client has; the second takes only names the client lacks, so no
  // difference is told twice.
  for (const auto& [name, text] : client) {
    const auto theirs = realm.find(name);
    tell(name, text, theirs == realm.end() ? std::string_view() : theirs->second);
  }
  // Facts that begin so may be missing for the client. The other way round they still count: a
  // wait that only the client has is told.
  constexpr std::string_view Needless[] = {"Other bag", WaitFor, RestOf, EndOf};
  for (const auto& [name, text] : realm)
    if (!client.contains(name) && std::ranges::none_of(Needless, [&name](std::string_view about) {
          return name.starts_with(about);
        }))
      tell(name, {}, text);
  return all;
}

}  // namespace

// The view stays empty if nobody of that name is there or he has no body yet; Disagreement reads
// empty facts as not being in the realm.
RealmView ViewOf(realm::Realm& realm, std::string_view name) {
  RealmView view;
  realm::Client* player = realm.FindPlayer(name);
  if (!player || !player->Body) return view;
  view.Own = FactsOf(player->Character->State);
  view.Counted = TallyOf(*player->Character, realm.Tables.Data());
  view.Casts = realm::Fights::Casts(*player->Body);
  for (realm::Servant servant : realm::Servants::Of(*player)) {
    // Comes before AddPet, which copies the record: what Settle changes in it has to be in the
    // facts.
    realm.Use<realm::Servants>().Settle(servant);
    AddPet(view.Own, servant.Pet);
  }
  // The predicates ask whether something still waits, so the realm's IsReady is turned round.
  AddWaits(
      view.Own, player->Character->State, realm.Tables.Data(),
      [&](const auto& skill) { return !realm.Use<realm::Fights>().IsReady(*player->Body, skill); },
      [&](const auto& thing) { return !realm.Use<realm::ItemUses>().IsReady(*player, thing); });
  AddBuffs(view.Own, player->Body->Shown.Buffs);
  // Keyed by token, as the client does it, since one skill can stand behind several buffs.
  for (const net::SpawnBuff& buff : player->Body->Shown.Buffs)
    AddRest(view.Own, buff.Token, realm.Use<realm::Buffs>().LeftOf(buff.Token));
  AddGroups(view.Own, realm, *player->Character);
  AddTrades(view.Own, realm, *player->Character);
  AddRecord<net::CharacterStats>(view.Own, "Stats",
                                 realm::StatsOf(*player->Character, realm.Tables));
  if (const net::PartyInfo* party = realm.Use<realm::Parties>().Of(*player->Character))
    AddParty(view.Own, *party, name);
  // He is put in by himself, so that his own figure finds its counterpart without relying on
  // `Sees`.
  view.Around[player->UniqueId()] = Describe(realm, *player->Body);
  // Ids whose entity is gone are passed over, and so count as not shown by the realm.
  for (const std::uint32_t id : player->Sees)
    if (const realm::Entity* one = realm.Entities.Find(id)) view.Around[id] = Describe(realm, *one);
  return view;
}

std::string Disagreement(const OwnView& client, const RealmView& realm) {
  const net::OwnCharacterState& own = client.Own;
  // Has to come first: further down a fact is fetched from the realm with `at`, which throws if it
  // is missing.
  if (realm.Own.empty()) return own.Name + " isn't in the realm\n";
  Facts facts = FactsOf(own);
  constexpr double Told = 5;  // seconds: the realm hears of quick slots once they rest
  // Quick slots changed less than five seconds ago take over the realm's text, so they agree for
  // now. After 3 seconds a change isn't compared yet, after 6 it is.
  if (client.SlotsRest < Told) facts["QuickSlots"] = realm.Own.at("QuickSlots");
  for (const net::PetRecord& pet : client.Pets.All()) AddPet(facts, pet);
  constexpr double Late = 2;  // seconds: it hears of them later
  // Waits with two seconds or less to go are left out here, as the realm may have ended them
  // already. If it hasn't, no harm is done: Compare doesn't tell waits that only the realm has.
  AddWaits(
      facts, own, client.Data,
      [&](const auto& skill) { return client.Slots.WaitOfSkill(skill.Id).Left > Late; },
      [&](const auto& thing) { return client.Slots.WaitOf(thing).Left > Late; });
  AddBuffs(facts, own.Buffs);
  // Only buffs that have a token and an end and are still running are reckoned. One left out here
  // raises nothing, since the time left may be missing for the client.
  for (const hud::BuffIcon& buff : client.Buffs)
    if (buff.Token != 0 && buff.EndedAt < 0 && buff.Until > 0 &&
        !client.ToldLate.contains(buff.Token))
      AddRest(facts, buff.Token, std::chrono::duration<double>(buff.Until - client.Now));
  AddParty(facts, *own.Party, own.Name);
  if (own.Guild->InGuild) AddRecord(facts, "Guild", *own.Guild);
  AddAcademy(facts, *own.Academy);
  // The counterpart to AddTrades: here the partner's gold and items are as the client was told of
  // them.
  AddExchange(facts, *own.Exchange, own.Exchange->PartnerGold, own.Exchange->PartnerItems);
  if (client.Stall.Open) AddStall(facts, client.Stall);
  if (client.Stats) AddRecord(facts, "Stats", *client.Stats);
  return Compare(facts, realm.Own);
}

// Goes both ways: first the client's figures against the realm, then what the realm shows and the
// client lacks. The second way leaves out things, the player himself and ids for which `Skills`
// knows an owner. With `places` false, distances aren't told, but looks still are.
std::string Disagreement(const world::EntityManager& shown, const RealmView& realm, bool places) {
  std::string all;
  // Returning false lets First go on, so each entity gets compared instead of stopping at one.
  shown.Entities.First([&](const world::EntityRecord& one) {
    all += Compare(one.UniqueId(), one, realm, shown, places);
    return false;
  });
  if (const world::Figure* figure = shown.OwnFigure())
    all += Compare(shown.OwnUniqueId, *figure, realm, shown, places);
  // Things on the ground go after their own time, whatever the realm does.
  for (const auto& [id, one] : realm.Around)
    if (!one.IsThing && id != shown.OwnUniqueId && !shown.Entities.Find(id) &&
        shown.Skills.OwnerOf(id) == 0)
      all += fmt::format("The realm shows {} {}, the client doesn't\n", id, one.Name);
  return all;
}

}  // namespace dice
