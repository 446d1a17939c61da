/*
 * Brings made-up characters into the realm and takes them out again by order. Come fills a
 * character from a spawn record, enters it among the characters and in the guild hall, and then
 * gives it a body among the entities; Go undoes all of that and at last drops it from the list
 * that owns it. The order "person" switches between the two, and the deed "walk" sends somebody a
 * measured way from where he is.
 */
#include "realm/world/stand_ins.h"

#include <algorithm>

#include "net/records/guild.h"
#include "realm/groups/guild_hall.h"
#include "realm/pets/riding.h"
#include "realm/realm.h"
#include "realm/world/movement.h"
#include "realm/world/outfits.h"
#include "rules/things.h"

namespace realm {
namespace {

net::OwnCharacterState StateOf(const net::SpawnRecord& shown, const rules::Tables& tables) {
  constexpr std::uint8_t BagSize = 45;
  net::OwnCharacterState own;
  own.RefObjId = shown.RefId;
  own.UniqueId = shown.UniqueId;
  own.Name = shown.Name;
  own.Scale = shown.SizeByte;
  own.Level = own.HighestLevel = std::max<std::uint8_t>(1, shown.Level);
  own.Hp = shown.Hp;
  // A record with 500 Hp and a MaxHp of 0 gives 500 for MaxHp, Mp and MaxMp alike, so Hp doesn't
  // start above its limit.
  own.MaxHp = own.Mp = own.MaxMp = std::max(shown.Hp, shown.MaxHp);
  own.BagSize = BagSize;
  own.Inventory = rules::WornThings(tables.Data(), shown.WornItems);
  own.Position = shown.Position;
  own.PositionValid = true;
  own.Angle = shown.Angle;
  own.LifeState = shown.LifeState;
  own.WalkSpeed = shown.WalkSpeed;
  own.RunSpeed = shown.RunSpeed;
  own.JobKind = shown.JobSuit;
  own.JobLevel = shown.JobGrade;
  own.JobAlias = shown.JobName;
  own.PvpState = shown.PvpState;
  own.CapeKind = shown.Cape;
  own.Team = shown.Team;
  own.Guild->InGuild = !shown.GuildName.empty();
  own.Guild->Name = shown.GuildName;
  // He gets this entry even when GuildName is empty; InGuild is false then.
  net::GuildMember& member = own.Guild->Members.emplace_back();
  member.Nickname = shown.LabelText;
  member.Authority = static_cast<net::GuildPost>(shown.GuildGrade);
  return own;
}

}  // namespace

PracticeCharacter& StandIns::Come(const net::SpawnRecord& shown) {
  PracticeCharacter& one = all_.emplace_back();
  one.State = StateOf(shown, realm_.Tables);
  // A record without a number gets a new one. The body added below has to carry the same, or the
  // character and its entity would go by different numbers.
  if (one.State.UniqueId == 0) one.State.UniqueId = realm_.Entities.NewId();
  one.Entry.Name = one.State.Name;
  one.Entry.Level = one.State.Level;
  one.Entry.Worn = shown.WornItems;
  realm_.Characters.Add(one);
  realm_.Use<GuildHall>().Enlist(one);
  net::SpawnRecord body = shown;
  body.UniqueId = one.State.UniqueId;
  realm_.Entities.Add(std::move(body), &one);
  return one;
}

void StandIns::Go(PracticeCharacter& one) {
  realm_.Use<GuildHall>().Strike(one);
  if (one.Body) {
    // GetOff is handed the body, so the mount has to go before the body does.
    realm_.Entities.Remove(realm_.Use<Riding>().GetOff(*one.Body));  // nobody else looks after it
    realm_.Entities.Remove(one.Body->Id());
  }
  realm_.Away.Raise(one, false);
  realm_.Characters.Remove(one);
  // Comes last because it destroys the character: the steps above still use it, and the caller
  // must not touch it afterwards.
  all_.remove_if([&one](const PracticeCharacter& other) { return &other == &one; });
}

PracticeCharacter* StandIns::Find(std::string_view name) {
  const auto found = std::ranges::find_if(
      all_, [name](const PracticeCharacter& one) { return one.State.Name == name; });
  return found == all_.end() ? nullptr : &*found;
}

void StandIns::Each(const std::function<void(PracticeCharacter&)>& what) {
  for (PracticeCharacter& one : all_) what(one);
}

void AddStandIns(Realm& realm) {
  auto& people = realm.Use<StandIns>();
  // "!person Isolde 33 yes": she comes, and accepts what she is asked, or refuses it with "no";
  // once more, and she goes.
  realm.OnOrder("person", [&](Client& client, const Order& order) {
    if (order.Words.empty()) return;
    const std::string name(order.Words[0]);
    if (PracticeCharacter* there = people.Find(name)) return people.Go(*there);
    // A name that some other character bears is left alone, and "off" for somebody who isn't there
    // makes nobody.
    if (realm.Characters.Find(name) || order.Words.back() == "off") return;
    constexpr float Beside = 25;
    net::SpawnRecord shown = MadeUpPlayer(name);
    // Without a level above 0 he keeps the one MadeUpPlayer gave him.
    if (const auto level = order.Number<std::uint8_t>(1); level > 0) shown.Level = level;
    shown.Position =
        realm.Ground.OnGround(Aside(client.Body->Walk.At(realm.Now()), Beside, Beside));
    PracticeCharacter& one = people.Come(shown);
    const auto says = [&](std::string_view word) {
      return std::ranges::find(order.Words, word) != order.Words.end();
    };
    // With neither word Accepts stays empty; with both, "yes" wins.
    if (says("yes") || says("no")) one.Kept.Of<Manner>().Accepts = says("yes");
  });
  // "!as Isolde walk 40 0": so far to the east and north.
  realm.OnDeed("walk", [&realm](Entity& one, const Order& order) {
    // Counted from the point he has reached by now: "walk 40 0" given again halfway leads 40 from
    // there, not 80 from the start.
    realm.Use<Movement>().WalkTo(
        one, Aside(one.Walk.At(realm.Now()), order.Measure(0), order.Measure(1)),
        one.Own()->RunSpeed);
  });
}

}  // namespace realm
