/*
 * Keeps everything that is in the world and tells each player what enters or leaves his sight. A
 * client's `Sees` is the record of what it has been shown: `Add`, `Remove` and `LookAround` change
 * it together with the messages they send, and `Tell` relies on it. Entities stay at one address
 * in the map until removed, so bodies and the list of players can point to them.
 */
#include "realm/world/entities.h"

#include <algorithm>

#include "net/records/entities.h"
#include "net/records/guild.h"
#include "net/records/outward_changes.h"
#include "net/records/own_groups.h"

namespace realm {

// Starts from the shared record and sets the current position. For a character, his own state then
// overrides what the record says, as that is where changes to him are kept; it must have its
// `Guild` set.
net::SpawnRecord Entity::AsSeen(Time now) const {
  net::SpawnRecord seen = Shown;
  seen.Position = Walk.At(now);
  if (Walk.Walks(now)) seen.Destination = Walk.Goal();
  const net::OwnCharacterState* own = Own();
  if (!own) return seen;
  constexpr std::uint8_t Runs = 3;
  seen.Angle = own->Angle;
  seen.LifeState = own->LifeState;
  seen.MotionState = own->MotionState;
  seen.Running = own->WalkMode == Runs;
  seen.WalkSpeed = own->WalkSpeed;
  seen.RunSpeed = own->RunSpeed;
  seen.Name = own->Name;
  seen.Hp = own->Hp;
  seen.MaxHp = own->MaxHp;
  seen.SizeByte = own->Scale;
  seen.Level = own->Level;
  seen.GuildId = own->Guild->GuildId;
  seen.GuildName = own->Guild->Name;
  seen.UnionName = own->Guild->UnionName;
  const net::GuildMember* member = net::OwnMembership(*own);
  // Without a membership he has no post and no nickname, and the label byte stays 0.
  seen.GuildGrade = static_cast<std::uint8_t>(member ? member->Authority : net::GuildPost::None);
  seen.LabelText = member ? member->Nickname : std::string();
  seen.LabelByte = seen.LabelText.empty() ? 0 : 1;
  seen.JobSuit = own->JobKind;
  seen.JobGrade = own->JobLevel;
  seen.JobName = own->JobAlias;
  seen.PvpState = own->PvpState;
  seen.Cape = own->CapeKind;
  seen.Team = own->Team;
  seen.BerserkLevel = own->BerserkLevel;
  const net::CharacterEntry& clothes = Character->Entry;
  seen.WornItems = clothes.Worn;
  seen.WornItems.insert(seen.WornItems.end(), clothes.Avatar.begin(), clothes.Avatar.end());
  return seen;
}

Entity& Entities::Add(net::SpawnRecord shown, PracticeCharacter* character) {
  if (shown.UniqueId == 0) shown.UniqueId = NewId();
  const std::uint32_t id = shown.UniqueId;
  Entity& entity = all_.try_emplace(id, std::move(shown), character).first->second;
  const WorldPoint at = ToWorld(entity.Shown.Position);
  // Built for the first player near enough and reused for the others; if nobody is near, it is
  // never built.
  std::optional<net::Packet> spawned;
  for (const Entity* one : players_) {
    if (Distance(one->Walk.PointAt(clock_.Now()), at) >= SeenWithin) continue;
    if (!spawned)
      spawned = net::OpcodeTable::Game().Build(net::EntitiesSpawned{{entity.AsSeen(clock_.Now())}});
    one->Player->Sees.insert(id);
    one->Player->SendPacket(*spawned);
  }
  if (character) character->Body = &entity;
  // He joins the list only after the loop, so he isn't told of himself. His emptied `Sees` makes
  // the next `LookAround` send him all that is near.
  if (entity.Player) {
    players_.push_back(&entity);
    entity.Player->Sees.clear();
  }
  return entity;
}

void Entities::Remove(std::uint32_t id) {
  const auto found = all_.find(id);
  if (found == all_.end()) return;
  // Pointers to the entity must go before it is erased; afterwards only the id is used.
  std::erase(players_, &found->second);
  if (found->second.Character) found->second.Character->Body = nullptr;
  all_.erase(found);
  for (const Entity* one : players_)
    if (one->Player->Sees.erase(id) > 0) one->Player->Send(net::EntitiesDespawned{{id}});
}

void Entities::LetGo(Entity& one) {
  // Whoever is in `players_` must have a `Player`, since `Tell` and `Look` use it unchecked.
  std::erase(players_, &one);
  one.Player = nullptr;
}

Entity* Entities::Find(std::uint32_t id) {
  const auto found = all_.find(id);
  return found == all_.end() ? nullptr : &found->second;
}

// Goes up one step only. If the master isn't there any more, the servant counts as the doer.
Entity* Entities::DoerOf(Entity* one) {
  Entity* master = one && one->Shown.HasOwner ? Find(one->Shown.OwnerId) : nullptr;
  return master ? master : one;
}

Client* Entities::FindPlayer(std::uint32_t id) {
  const Entity* entity = Find(id);
  return entity ? entity->Player : nullptr;
}

std::vector<Entity*> Entities::Near(const WorldPoint& at, float distance) {
  std::vector<Entity*> near;
  for (auto& [id, entity] : all_)
    if (Distance(entity.Walk.PointAt(clock_.Now()), at) <= distance) near.push_back(&entity);
  return near;
}

void Entities::Resize(Entity& one, float size) {
  one.Size = size;
  Tell(one, net::EntityResized{one.Id(), size});
}

void Entities::Look() {
  for (const Entity* one : players_) LookAround(*one->Player);
}

// Between 1500 and 1600 nothing changes: at 1550 one already seen stays in sight, and one not yet
// seen stays out. This keeps somebody at the edge from flickering. The client must have a body.
void Entities::LookAround(Client& client) {
  const Time now = clock_.Now();
  const WorldPoint eyes = client.Body->Walk.PointAt(now);
  net::EntitiesSpawned come;
  net::EntitiesDespawned gone;
  std::vector<net::EntityResized> sizes;  // a record doesn't say them
  for (const auto& [id, entity] : all_) {
    if (&entity == client.Body) continue;
    const float distance = Distance(eyes, entity.Walk.PointAt(now));
    if (distance < SeenWithin) {
      if (!client.Sees.insert(id).second) continue;
      come.Entities.push_back(entity.AsSeen(now));
      if (entity.Size != 1) sizes.push_back({id, entity.Size});
    } else if (distance > LostBeyond && client.Sees.erase(id) > 0) {
      gone.UniqueIds.push_back(id);
    }
  }
  if (!gone.UniqueIds.empty()) client.Send(gone);
  if (!come.Entities.empty()) client.Send(come);
  // Sizes go last, since the client must know an entity before it can resize it.
  for (const net::EntityResized& one : sizes) client.Send(one);
}

}  // namespace realm
