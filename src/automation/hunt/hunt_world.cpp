/*
 * Stands between the decisions of the hunt and the running game: questions are answered from the
 * live entities, the own character and the game data, and orders are passed on to the services
 * that carry them out. `OnWorld` brings the surroundings that nearly everything else reads, and
 * `Self` answers nothing until they and the own character are there, so it should be asked first.
 * Taps, foreign walks and talks leave marks that `OthersLead` sums up into whether the player
 * himself is in charge. World positions count 10 units to the metre, while a `HuntPlace` is in
 * metres.
 */
#include "automation/hunt/hunt_world.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "automation/hunt/auto_potion_rules.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/town/macro_towns.h"
#include "automation/walk/map_walker.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/platform/texts.h"
#include "features/death/revival.h"
#include "features/fights/fights.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/items/pick_ups.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "features/scrolls/scrolls.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "net/records/revival.h"
#include "net/session/game_session.h"
#include "rules/basic_attack.h"
#include "rules/berserk.h"
#include "rules/influences.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/revival.h"
#include "rules/skill_use.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace automation {

using engine::Vec2;
using engine::Vec3;
using gamedata::SkillRow;
using net::EntityKind;

namespace {

constexpr std::uint32_t Ink = 0xEFD25F25;
constexpr double AfterTap = 5, AfterWay = 1, LongestTalk = 60;  // seconds

// Knows the scroll by its code name alone. `HasLifeScroll` and `UseLifeScroll` share this test, so
// a further kind has to be added only here.
bool BringsBackToLife(const gamedata::ObjectRow& item) {
  return item.CodeName == "ITEM_MALL_RESURRECTION_100P_SCROLL";
}
constexpr float UnitsOfMetre = 10;
constexpr float PartyReach = 30, SameSpot = 10;  // m

}  // namespace

// ---- Joints

void HuntWorld::OnRegistry(world::EntityManager& registry) {
  taken_ = registry.Taps.TakesOver.Subscribe([this] { TakeOver(); });
  // A tap on a monster does not count as taking over here, nor does one on an id that is no longer
  // registered.
  tapped_ = registry.Taps.EntityTapped.Subscribe([this, &registry](std::uint32_t id, Vec2) {
    const auto* entity = registry.Entities.Find(id);
    if (entity && entity->Kind() != EntityKind::Monster) TakeOver();
  });
}

void HuntWorld::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // A tap or a talk from the former surroundings must not hold up the hunt in the new ones. -1
  // stands for no talk, as 0 could be a real time.
  byHand_ = false;
  talksSince_ = -1;
}

// Marks the hand and keeps the hunt off for at least 5 seconds. After a tap at 100 s that is until
// 105 s; if he walks until 110 s, `IsLedByHand` moves the end to about 111 s.
void HuntWorld::TakeOver() {
  byHand_ = true;
  handsOff_ = services_.Engine.Time().Time() + AfterTap;
}

// Needs an own character, as the pointer is followed unchecked. `Self` tests for it before it
// calls this.
const net::OwnCharacterState& HuntWorld::Own() const {
  return *services_.Own.OwnCharacter();
}
const gamedata::ObjectRow* HuntWorld::RowOf(const net::InventoryItem& item) const {
  return services_.Data.Data().ObjectById(item.RefId);
}

AutoHuntBlock HuntWorld::CheckAutoHuntAllowed(HuntFeature kind) const {
  return services_.Rights.CheckAutoHuntAllowed(kind);
}
void HuntWorld::ShowAutoHuntRefusal(HuntFeature kind, AutoHuntBlock block) {
  services_.Rights.ShowAutoHuntRefusal(kind, block);
}
void HuntWorld::Say(std::string_view key, std::string_view value) {
  std::string text(services_.Data.LookUpText(key));
  // `value` is a text key as well and is looked up before it is put into the text.
  if (!value.empty()) text = gamedata::FormatGameText(text, {services_.Data.LookUpText(value)});
  services_.Messages.AutoHuntSay(text, engine::Color::Argb(Ink));
}
float HuntWorld::Chance() {
  return services_.Engine.Dice().Float();
}

// ---- What he sees

HuntPlace HuntWorld::Here() const {
  return {around_.World->GameCoordinates(around_.Player->Position), around_.World->DungeonId()};
}

std::optional<HuntSelf> HuntWorld::Self() const {
  // The one place where all four are checked together. Most methods below follow these pointers
  // without asking again.
  if (!around_.World || !around_.Player || !around_.Entities || !services_.Own.OwnCharacter())
    return std::nullopt;
  const world::PlayerController& player = *around_.Player;
  const net::OwnCharacterState& own = Own();
  // Either source is enough: the player in the world or the record of the own character may say
  // it.
  const bool dead = player.Dead || rules::IsDead(own);
  constexpr int Rages = 1;
  // A dead one is not called busy, whatever else is locked. With a `MaxHp` of 0 the health counts
  // as full, which avoids a division by zero and a false alarm; 150 of 600 gives 0.25.
  return HuntSelf{
      .Place = Here(),
      .Dead = dead,
      .Sits = player.Posture.Sits(),
      .Rides = around_.Entities->OwnMount != 0,
      .Walks = player.HasOrder(),
      .Busy = !dead && (player.ActionLocked() || !services_.Fights.MayAct()),
      .IsSent = IsSent(),
      .Reads = services_.Scrolls.IsReading(),
      .BagFull = !net::FirstFreeSlot(own),
      .MayRage = own.BerserkGauge >= rules::FullGauge && player.Spawn.ShowLevel != Rages,
      .Health = own.MaxHp == 0 ? 1 : static_cast<float>(own.Hp) / static_cast<float>(own.MaxHp)};
}

// For as long as he goes where a finger has sent him, and a moment longer.
bool HuntWorld::IsLedByHand(double now) {
  const world::PlayerController& player = *around_.Player;
  // Each call while he still moves pushes the end to at least 1 second from now, and `max` keeps a
  // later end set by a tap. The mark goes only when he stands and that time has passed.
  if (byHand_ && (player.IsWalking() || player.HasOrder()))
    handsOff_ = std::max(handsOff_, now + AfterWay);
  else if (now >= handsOff_)
    byHand_ = false;
  return byHand_;
}

// Where the player has had himself led he wants to hunt; at somebody's he wants to talk.
bool HuntWorld::IsLedElsewhere() {
  const MapWalker& walker = services_.Walker;
  // Only walks that `LeadTo` has not begun count. Their goal is noted anew at each call, so the
  // last one known is there when the walk ends.
  if (walker.IsWalking() && !IsLed()) {
    goal_ = HuntPlace{walker.Destination()};
    return true;
  }
  // The goal is used up by the first call after the walk, so a centre is proposed once at most. If
  // he stopped more than 10 m from it, or a talk is going on, the old centre stays.
  const auto goal = std::exchange(goal_, std::nullopt);
  const HuntPlace here = Here();
  if (goal && talksSince_ < 0 && glm::distance(goal->At, here.At) <= SameSpot) newCentre_ = here;
  return false;
}

bool HuntWorld::OthersLead() {
  const double now = services_.Engine.Time().Time();
  const features::NpcTalk& talk = services_.Talk;
  // `talksSince_` must be settled before `IsLedElsewhere` is called, which reads it to tell an
  // arrival at somebody from one at a hunting place.
  if (!talk.IsPending() && !talk.Current())
    talksSince_ = -1;
  else if (talksSince_ < 0)
    talksSince_ = now;
  // A window left open holds the hunt up for 60 seconds only: begun at 200 s, it no longer counts
  // from 260 s on. The start stays noted until the talk ends, so the time doesn't begin again.
  const bool talks = talksSince_ >= 0 && now - talksSince_ < LongestTalk;
  // Called on a line of its own, because within the chain below a true first part would skip it,
  // and with it the noting of the goal.
  const bool elsewhere = IsLedElsewhere();
  return IsLedByHand(now) || elsewhere || talks || Own().Exchange->Active;
}

std::optional<HuntPlace> HuntWorld::TakeNewCentre() {
  // Hands the centre out once; the next call finds nothing until another walk has ended.
  return std::exchange(newCentre_, std::nullopt);
}

bool HuntWorld::IsPrey(const world::EntityRecord& one) const {
  // The kind alone doesn't tell prey from servants, so his own and those of the party are ruled
  // out by name of their spawn data.
  return one.Kind() == EntityKind::Monster && !one.Dead && !one.Spawn.Unseen &&
         !around_.Entities->IsOwnServant(one.Spawn) &&
         !world::IsPartyServant(*around_.Entities, one.Spawn);
}

HuntMonster HuntWorld::Seen(const world::EntityRecord& one) const {
  bool strikesParty = false;
  // Blows at himself are not counted as blows at the party. If the one struck is out of sight, his
  // name can't be checked and the answer stays false.
  if (one.ActsOn != 0 && !around_.Entities->IsOwn(one.ActsOn) && Own().Party->InParty) {
    const world::EntityRecord* other = around_.Entities->Entities.Find(one.ActsOn);
    strikesParty = other && around_.Entities->IsInParty(other->Spawn.Name);
  }
  return {.Id = one.UniqueId(),
          .Kind = one.Spawn.RefId,
          .At = around_.World->GameCoordinates(one.Position),
          .Rarity = one.Spawn.Rarity,
          .StrikesParty = strikesParty};
}

// Adds to what `into` already holds; emptying it is up to the caller.
void HuntWorld::ListMonsters(std::vector<HuntMonster>& into) const {
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (IsPrey(one)) into.push_back(Seen(one));
  });
}

std::optional<HuntMonster> HuntWorld::Monster(std::uint32_t id) const {
  const world::EntityRecord* one = around_.Entities->Entities.Find(id);
  // Looked up afresh each time, so a monster that has died or vanished since it was listed gives
  // nothing. An id should be kept between calls, not a record.
  return one && IsPrey(*one) ? std::optional(Seen(*one)) : std::nullopt;
}

void HuntWorld::ListThings(std::vector<HuntThing>& into, float reach) const {
  const Vec3 here = around_.Player->Position;
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    // `reach` is in metres and the positions in world units, so a reach of 20 allows 200. Things
    // that he has no free right to pick up are left out altogether.
    if (one.Kind() != EntityKind::Item ||
        glm::distance(one.Position, here) > reach * UnitsOfMetre ||
        net::PickRightOf(Own(), one.Spawn) != net::PickRight::Free)
      return;
    constexpr int Money = 5;
    // A kind without a row is still listed, only not as gold.
    const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(one.Spawn.RefId);
    into.push_back({.Id = one.UniqueId(),
                    .Kind = one.Spawn.RefId,
                    .At = around_.World->GameCoordinates(one.Position),
                    .Gold = row && row->TypeId3 == Money && row->TypeId4 == 0,
                    .Liked = services_.Gathering.Wants(one)});
  });
}

bool HuntWorld::IsThere(std::uint32_t id) const {
  return around_.Entities->Entities.Find(id) != nullptr;
}

bool HuntWorld::IsWayOpen(Vec2 to) const {
  const Vec3 from = around_.Player->Position;
  // The way counts as open only if the traced straight walk is not stopped before its end.
  return !around_.World->TraceWalk(from, around_.World->PointOfGame(to.x, to.y)).Stopped();
}

// ---- Fights

// He may be told to stop between two places, too.
std::uint32_t HuntWorld::Selected() const {
  return around_.Entities ? around_.Entities->Selected : 0;
}
void HuntWorld::Select(std::uint32_t id) {
  if (around_.Entities) around_.Entities->Taps.SelectEntity(id);
}
void HuntWorld::Strike(std::uint32_t id) {
  around_.Entities->Taps.AttackRequested(id);
}
void HuntWorld::BreakOff() {
  services_.Own.Session().Send(net::CancelAction{});
}
void HuntWorld::Rage() {
  services_.Kit.UseBerserk();
}

const SkillRow* HuntWorld::Learned(std::uint32_t skill) const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  // The row returned may belong to another id than the one asked for. Whoever casts or asks for
  // waiting times must go on with `row->Id`, as `MayCast` and `Cast` do.
  const SkillRow* row = data.SkillById(skill);
  if (!row) return nullptr;
  const auto& known = Own().Skills;
  if (std::ranges::find(known, skill) != known.end()) return row;
  // He has learned more of it since.
  for (const std::uint32_t id : known)
    if (const SkillRow* other = data.SkillById(id); other && other->Group == row->Group)
      return other;
  // The basic attack of the weapon in hand is accepted even if it isn't among the learned skills.
  // Comparing pointers is enough, since both rows come from the same data.
  if (rules::BasicAttack(data, rules::WornWeaponKind(Own(), data)) == row) return row;
  const auto granted = services_.Things.Skills();
  return std::ranges::find(granted, skill) != granted.end() ? row : nullptr;
}

// Of those that end each other one is enough.
template <class Buffs>
bool HuntWorld::IsAmong(const Buffs& buffs, const SkillRow& skill) const {
  // Two buffs match by group or by a shared code. A code of 0 means none; without that test all
  // skills without a code would seem to end each other.
  return std::ranges::any_of(buffs, [&](const auto& buff) {
    const SkillRow* row = services_.Data.Data().SkillById(buff.SkillId);
    return row &&
           (row->Group == skill.Group || (skill.BuffCode != 0 && row->BuffCode == skill.BuffCode));
  });
}

bool HuntWorld::HasBuff(std::uint32_t skill) const {
  const SkillRow* row = services_.Data.Data().SkillById(skill);
  // A skill that strikes is not taken for a buff, even if something of its group is on him.
  return row && !row->Strikes() && IsAmong(Own().Buffs, *row);
}

// What is laid before somebody's feet waits until he is near enough.
bool HuntWorld::ReachesSelected(const SkillRow& skill) const {
  const world::EntityRecord* target = around_.Entities->Entities.Find(Selected());
  // `Reach` is compared with world units as it stands, without the factor for metres. With nobody
  // selected the answer is false.
  return target && glm::distance(target->Position, around_.Player->Position) <=
                       static_cast<float>(skill.Reach);
}

std::vector<std::uint32_t> HuntWorld::SlotAttacks() const {
  return rules::AttacksInSlots(Own(), services_.Data.Data());
}

bool HuntWorld::MayCast(std::uint32_t skill) const {
  const SkillRow* row = Learned(skill);
  const gamedata::ReferenceData& data = services_.Data.Data();
  // The test for `row` has to come first, as the rest reads from it. A negative cost is raised to
  // 0 before the cast, because -1 as an unsigned number would be more than anybody's mana. Skills
  // cast on the spot pass only if they are laid for enemies and the selected one is within reach.
  return row && !row->Passive && services_.Kit.Quick->WaitOfSkill(row->Id).Left <= 0 &&
         Own().Mp >= static_cast<std::uint32_t>(std::max(0, row->Mp)) &&
         rules::SkillUsableWithEquipment(*row, Own(), data) &&
         rules::RefusalOfWeapon(*row, Own(), data) == 0 &&
         (!rules::IsCastOnPlace(*row) || (rules::IsLaidForEnemies(*row) && ReachesSelected(*row)));
}

bool HuntWorld::Cast(std::uint32_t skill) {
  const SkillRow* row = Learned(skill);
  const world::EntityRecord* target = around_.Entities->Entities.Find(Selected());
  // `TryCast` answers with a refusal, so anything but an empty answer means that nothing was cast.
  // `askedSkill_` is thus set only for a cast that went through, and to the id really used.
  if (!row || services_.Fights.TryCast(*row, target ? &target->Position : nullptr)) return false;
  askedSkill_ = row->Id;
  return true;
}

// Healing is for who is hurt, anything else for who isn't under it yet.
bool HuntWorld::Needs(const world::EntityRecord& member, const SkillRow& skill) const {
  constexpr int Hurt = 7;  // tenths of his health
  if (skill.TimedBuff) return !IsAmong(member.Spawn.Buffs, skill);
  // The health comes from the party's list, matched by name, and is in tenths: 7 still counts as
  // hurt, 8 doesn't.
  return std::ranges::any_of(Own().Party->Members, [&](const net::PartyMember& one) {
    return one.Name == member.Spawn.Name && one.Hp <= Hurt;
  });
}

std::uint32_t HuntWorld::MemberFor(std::uint32_t skill, std::string_view name, bool dead) const {
  const SkillRow* row = services_.Data.Data().SkillById(skill);
  if (!row || !Own().Party->InParty) return 0;
  // Takes the first that fits, not the nearest. An empty name admits any member within 30 m, which
  // is 300 world units. For the dead the need isn't asked, since being dead is reason enough. 0
  // means nobody.
  const auto* member = around_.Entities->Entities.First([&](const world::EntityRecord& one) {
    return one.Kind() == EntityKind::Character && one.Dead == dead &&
           (name.empty() || one.Spawn.Name == name) &&
           around_.Entities->IsInParty(one.Spawn.Name) &&
           glm::distance(one.Position, around_.Player->Position) <= PartyReach * UnitsOfMetre &&
           (dead || Needs(one, *row));
  });
  return member ? member->UniqueId() : 0;
}

// ---- Company

// Of those without one it answers nothing.
template <class NameOf>
std::vector<std::string> HuntWorld::NamesNear(const NameOf& nameOf) const {
  constexpr std::size_t Most = 12;
  std::vector<std::pair<float, std::string>> found;
  // Between two places there may be no entities or no player, so this answers with an empty list.
  if (!around_.Entities || !around_.Player) return {};
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (std::string name = nameOf(one); !name.empty())
      found.emplace_back(glm::distance(one.Position, around_.Player->Position), std::move(name));
  });
  // Pairs sort by distance first and by name second. Taken in this order, a name borne by several
  // is kept at its nearest bearer and doesn't use up another of the 12 places.
  std::ranges::sort(found);
  std::vector<std::string> names;
  for (auto& [away, name] : found)
    if (names.size() < Most && std::ranges::find(names, name) == names.end())
      names.push_back(std::move(name));
  return names;
}

std::vector<std::string> HuntWorld::PeopleNear() const {
  return NamesNear([](const world::EntityRecord& one) {
    return one.Kind() == EntityKind::Character ? one.Spawn.Name : std::string();
  });
}

std::vector<std::string> HuntWorld::MonstersNear() const {
  return NamesNear([this](const world::EntityRecord& one) {
    const auto* row = IsPrey(one) ? services_.Data.Data().ObjectById(one.Spawn.RefId) : nullptr;
    return row ? std::string(services_.Data.LookUpText(row->NameKey)) : std::string();
  });
}

HuntStriker HuntWorld::StrikerBehind(std::uint32_t id) const {
  using enum HuntStriker::Side;
  const world::EntityManager& registry = *around_.Entities;
  const world::EntityRecord* one = registry.Entities.Find(id);
  // The own side comes first and without needing a record, so he and his mount are known even when
  // `Find` gives nothing. An `OwnMount` of 0 means that he has none, hence the test that keeps an
  // id of 0 from matching it. Own servants must be caught before the test for monsters.
  if (registry.IsOwn(id) || (id != 0 && id == registry.OwnMount) ||
      (one && registry.IsOwnServant(one->Spawn)))
    return {Own, registry.OwnUniqueId};
  if (!one) return {};
  if (one->Kind() == EntityKind::Monster) return {Monster, id};
  // A blow from a mount or a servant is put down to the one behind it, so the id returned is that
  // of the rider or owner and not the one passed in.
  if (const world::Figure* rider = registry.RiderOf(id))
    return {registry.IsInParty(rider->Spawn.Name) ? Party : Stranger, rider->UniqueId()};
  if (one->Spawn.HasOwner)
    return {registry.IsInParty(one->Spawn.OwnerName) ? Party : Stranger, one->Spawn.OwnerId};
  if (one->Kind() != EntityKind::Character) return {};
  return {registry.IsInParty(one->Spawn.Name) ? Party : Stranger, id};
}

std::string HuntWorld::PartyLeader() const {
  const net::PartyInfo& party = *Own().Party;
  // Empty also when he leads the party himself, so he isn't told to follow himself.
  if (!party.InParty || party.LeaderId == party.OwnMemberId) return {};
  const auto leader = std::ranges::find(party.Members, party.LeaderId, &net::PartyMember::MemberId);
  return leader == party.Members.end() ? std::string() : leader->Name;
}

HuntLeader HuntWorld::FindLeader(std::string_view name) const {
  const auto* seen = around_.Entities->Entities.First([name](const world::EntityRecord& one) {
    return one.Kind() == EntityKind::Character && engine::EqualIgnoringCase(one.Spawn.Name, name);
  });
  // One in sight comes with an id. One known only from the party's list has just a place: he can
  // be walked towards, but `Id` stays at its default.
  if (seen)
    return {.Id = seen->UniqueId(),
            .Place = HuntPlace{around_.World->GameCoordinates(seen->Position),
                               around_.World->DungeonId()},
            .Rides = seen->Spawn.RideId != 0};
  const net::PartyInfo& party = *Own().Party;
  const auto member = std::ranges::find_if(party.Members, [name](const net::PartyMember& one) {
    return engine::EqualIgnoringCase(one.Name, name);
  });
  // A region of 0 is taken for a position not known, and the answer is then empty.
  if (!party.InParty || member == party.Members.end() || member->Position.Region == 0) return {};
  const WalkPoint at = WalkPoint::Of(member->Position);
  // The map plane is x and z, since y is the height. Dividing by 10 gives metres: 5000 units
  // become 500.
  return {.Place = HuntPlace{Vec2(at.At.x, at.At.z) / UnitsOfMetre, at.Dungeon}};
}

// ---- Ways

void HuntWorld::WalkTo(Vec2 point) {
  const Vec3 goal = around_.World->PointOfGame(point.x, point.y);
  // Walks to where the trace ends, so before an obstacle he stops short of the point instead of
  // running against it.
  around_.Player->WalkToSpot(around_.World->TraceWalk(around_.Player->Position, goal).End);
}

void HuntWorld::LeadTo(const HuntPlace& to, float shortBy) {
  // A fresh token for each walk. The walker's callback holds the second reference to it, so the
  // token shows whether the walker still has this route; a callback left from an earlier walk
  // holds another token and doesn't count.
  led_ = std::make_shared<int>();
  services_.Walker.WalkTo({.To = to.At,
                           .Dungeon = to.Dungeon,
                           .Label = {},
                           .Arrived = [kept = led_] {},
                           .Short = shortBy * UnitsOfMetre,
                           .Quiet = true});
}

bool HuntWorld::IsLed() const {
  // A count of 1 means that only this object still holds the token and the route has been dropped.
  // Then whatever the walker does now was ordered by somebody else.
  return led_.use_count() > 1 && services_.Walker.IsWalking();
}

bool HuntWorld::IsSent() const {
  return (services_.Walker.IsWalking() && !IsLed()) || services_.Talk.IsPending();
}

void HuntWorld::StopWalking() {
  // Own routes are ended through the walker. A walk that the player ordered, by hand, by the
  // walker or towards a talk, is left alone by the test below.
  if (IsLed()) return services_.Walker.StopRoute();
  world::PlayerController* player = around_.Player.Get();
  if (byHand_ || IsSent() || !player || !player->HasOrder()) return;
  player->StandStill();
  // After he has been halted here, the server is told to walk him to the spot where he stands, so
  // that it doesn't go on with the old goal.
  player->Server.WalkTo(player->Position, player->CurrentSpeed(), services_.Engine.Time().Time());
}

void HuntWorld::StandUp() {
  around_.Player->RiseToWalk();
}
void HuntWorld::GetOff() {
  services_.Pets.CarryAny({hud::PetCommand::GetOff});
}
void HuntWorld::GetOn() {
  services_.Pets.CarryAny({hud::PetCommand::Mount});
}

HuntPlace HuntWorld::OnLand(const HuntPlace& place) const {
  // The qualifier reaches the free function; a plain `OnLand` would find this method itself.
  return automation::OnLand(services_.Data.Data(), place);
}
std::optional<HuntPlace> HuntWorld::NearestTown() const {
  // The place is first carried over to the land, so that a town is found from within a dungeon
  // too.
  const auto middle = MiddleOfNearestTown(services_.Data.Data(), OnLand(Here()).At);
  return middle ? std::optional(HuntPlace{*middle}) : std::nullopt;
}
bool HuntWorld::IsInTown() const {
  const HuntPlace here = Here();
  // The dungeon is tested first, because the town check is given the coordinates alone.
  return here.Dungeon == 0 && automation::IsInTown(services_.Data.Data(), here.At);
}

// ---- Things

void HuntWorld::PickUp(std::uint32_t id) {
  services_.PickUps.PickUpGroundItem(id);
}
bool HuntWorld::PetPicks() const {
  return services_.Gathering.Gathers();
}

int HuntWorld::HealthDraughts() const {
  // Counts draughts and not stacks: 50 and 20 in two slots make 70. Those that are not at hand are
  // left out.
  int count = 0;
  for (const net::InventoryItem& item : Own().Inventory) {
    const gamedata::ObjectRow* row = RowOf(item);
    if (row && rules::IsAtHand(Own(), item) &&
        AutoPotionRules::IsOf(*row, AutoPotionRules::Kind::Health))
      count += item.Count;
  }
  return count;
}

bool HuntWorld::WeaponWorks() const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const SkillRow* stroke = rules::BasicAttack(data, rules::WornWeaponKind(Own(), data));
  // Without a basic attack for the weapon worn there is nothing that could be refused, so the
  // answer is true.
  return !stroke || rules::RefusalOfWeapon(*stroke, Own(), data) == 0;
}

template <class Fits>
bool HuntWorld::UseFirst(const Fits& fits) {
  for (const net::InventoryItem& item : Own().Inventory) {
    const gamedata::ObjectRow* row = RowOf(item);
    // Things that don't fit or may not be chosen are passed over. The first one that passes is the
    // only one tried.
    if (!row || !fits(*row) || !services_.Use.MayChoose(item)) continue;
    const net::InventoryItem thing = item;  // what happens to it may move it
    // A refusal ends the search, so false may mean that the one chosen was refused and not that
    // there is none.
    return services_.Use.TryUse(thing) == features::ItemUse::Refusal::None;
  }
  return false;
}

bool HuntWorld::HasReturnScroll() const {
  return std::ranges::any_of(Own().Inventory, [this](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = RowOf(item);
    // A scroll whose waiting time still runs isn't reported, though it lies in the bag.
    return row && rules::LeadsHome(*row) && services_.Use.MayChoose(item) &&
           services_.Kit.Quick->WaitOf(*row).Left <= 0;
  });
}

// The ordinary ones first: others were paid for dearly.
bool HuntWorld::ReadReturnScroll() {
  const auto leads = [](bool mall) {
    return [mall](const gamedata::ObjectRow& row) {
      return rules::LeadsHome(row) && row.MallItem == mall;
    };
  };
  // The second pass also runs if an ordinary scroll was there but was refused.
  return UseFirst(leads(false)) || UseFirst(leads(true));
}

bool HuntWorld::UseBuffScroll(std::uint32_t item) {
  return UseFirst([&](const gamedata::ObjectRow& row) {
    const SkillRow* skill = rules::SkillOfItem(services_.Data.Data(), row);
    // `item` is the id of a kind, not of a single thing in the bag. A scroll whose effect is
    // already on him is passed over, so none is wasted.
    return row.Id == item && skill && !IsAmong(Own().Buffs, *skill);
  });
}

// ---- Death

bool HuntWorld::IsWatched() const {
  return around_.Entities->IsSeen();
}

bool HuntWorld::LeavesRising(ReviveChoice plan, double seconds) {
  constexpr std::string_view Keys[] = {"TVM_RISES_BY_SCROLL", "TVM_RISES_IN_TOWN",
                                       "TVM_RISES_BY_CALL"};
  // The plan's number is the index, so the keys must keep the order of `ReviveChoice` and have one
  // for each of its values.
  return services_.Revival.Announce(Keys[static_cast<std::size_t>(plan)], seconds);
}

bool HuntWorld::HasLifeScroll() const {
  return std::ranges::any_of(Own().Inventory, [this](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = RowOf(item);
    return row && BringsBackToLife(*row) && rules::IsAtHand(Own(), item);
  });
}

bool HuntWorld::UseLifeScroll() {
  // Gives false if no scroll may be chosen and also if the first was refused, so after a true
  // `HasLifeScroll` the result still has to be looked at.
  return UseFirst(BringsBackToLife);
}
void HuntWorld::Rise() {
  services_.Revival.Choose(net::ReviveChoice::AtPoint);
}
void HuntWorld::AcceptCall() {
  services_.Revival.AcceptCall();
}

}  // namespace automation
