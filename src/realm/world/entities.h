#pragma once

#include <map>
#include <vector>

#include "net/records/own_character.h"
#include "net/records/spawn_record.h"
#include "net/session/opcode_table.h"
#include "realm/client.h"
#include "realm/desk/keepsakes.h"
#include "realm/desk/timetable.h"
#include "realm/world/walker.h"

namespace realm {

// Somebody or something in the world. What a character takes along when he leaves stands in his
// own state, all else in the record that others see; the functions know where.
class Entity {
 public:
  Entity(net::SpawnRecord shown, PracticeCharacter* character)
      : Shown(std::move(shown)),
        Walk(Shown.Position),
        Character(character),
        Player(character ? character->Player : nullptr) {}

  net::SpawnRecord Shown;
  Walker Walk;
  PracticeCharacter* const Character;  // null: a creature, a thing, or somebody who only walks by
  Client* Player;                      // null: nobody plays it; made-up people have characters too
  float Size = 1;                      // in times of its kind's; `Entities::Resize` tells it
  Keepsakes Kept;                      // of the features, as long as it is there

  std::uint32_t Id() const { return Shown.UniqueId; }
  net::EntityKind Kind() const { return Shown.Kind; }
  net::OwnCharacterState* Own() const { return Character ? &Character->State : nullptr; }
  std::uint32_t Hp() const { return Own() ? Own()->Hp : Shown.Hp; }
  std::uint32_t MaxHp() const { return Own() ? Own()->MaxHp : Shown.MaxHp; }
  bool KeepsStall() const { return !Shown.StallTitle.empty(); }
  bool Alive() const { return (Own() ? Own()->LifeState : Shown.LifeState) != 2; }
  std::uint16_t Angle() const { return Own() ? Own()->Angle : Shown.Angle; }
  void SetHp(std::uint32_t hp) { (Own() ? Own()->Hp : Shown.Hp) = hp; }
  void SetLife(std::uint8_t state) { (Own() ? Own()->LifeState : Shown.LifeState) = state; }
  void SetAngle(std::uint16_t angle) { (Own() ? Own()->Angle : Shown.Angle) = angle; }

  template <class Message>
  void Send(const Message& message) const {  // to whoever plays it
    if (Player) Player->Send(message);
  }

  // As somebody sees it who meets it now.
  net::SpawnRecord AsSeen(Time now) const;
};

// Everybody and everything in the world, and who sees whom.
class Entities {
 public:
  static constexpr float SeenWithin = 1'500, LostBeyond = 1'600;

  explicit Entities(const Timetable& clock) : clock_(clock) {}

  // Those near see it at once. Who has no id gets one.
  Entity& Add(net::SpawnRecord shown, PracticeCharacter* character = nullptr);
  void Remove(std::uint32_t id);
  void LetGo(Entity& one);  // nobody plays it any more; it stays, and others see no difference
  std::uint32_t NewId() { return nextId_++; }

  Entity* Find(std::uint32_t id);  // null: it isn't there any more
  Entity* DoerOf(Entity* one);     // what a servant does is his master's doing
  Client* FindPlayer(std::uint32_t id);
  const std::vector<Entity*>& Players() const { return players_; }
  std::size_t Count() const { return all_.size(); }
  template <class Do>
  void Each(Do what) {
    for (auto& [id, entity] : all_) what(entity);
  }
  std::vector<Entity*> Near(const WorldPoint& at, float distance);

  // To whoever sees it, and to itself.
  template <class Message>
  void Tell(const Entity& about, const Message& message, const Client* except = nullptr) const {
    std::optional<net::Packet> packet;
    for (const Entity* one : players_) {
      Client& client = *one->Player;
      if (&client == except || (one != &about && !client.Sees.contains(about.Id()))) continue;
      if (!packet) packet = net::OpcodeTable::Game().Build(message);
      client.SendPacket(*packet);
    }
  }

  void Resize(Entity& one, float size);

  // Who comes into view, and who has gone too far.
  void Look();
  void LookAround(Client& client);

 private:
  const Timetable& clock_;
  std::map<std::uint32_t, Entity> all_;
  std::vector<Entity*> players_;
  std::uint32_t nextId_ = 100'000;
};

}  // namespace realm
