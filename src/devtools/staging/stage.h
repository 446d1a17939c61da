#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/tornvale_app.h"
#include "net/records/own_character.h"
#include "net/records/spawn_record.h"
#include "net/session/game_session.h"

namespace gamedata {
struct ReferenceData;
}
namespace hud {
class GameHud;
}
namespace options {
struct OptionValues;
}
namespace realm {
class Client;
class Realm;
}  // namespace realm
namespace world {
class EntityManager;
class PlayerController;
class WorldTerrain;
}  // namespace world

namespace devtools {

// Makes undone what was staged. Calling it late, or twice, does no harm.
using TakeBack = std::function<void()>;

// The running app for all that stages something in it. What is staged is a function of its own, in
// the file of its subject: a launch switch, a tour of pictures or a check may call it as often as
// it likes. Owned by the app; main thread only.
class Stage {
 public:
  explicit Stage(app::TornvaleApp& app) : app_(app) {}

  app::TornvaleApp& App() const { return app_; }
  template <class Feature>
  Feature& Get() const {
    return app_.Features.Get<Feature>();
  }
  net::GameSession& Session() const;
  const net::OwnCharacterState& Own() const;
  const gamedata::ReferenceData& Data() const;

  bool InWorld() const;  // a character is; these need one
  world::PlayerController& Player() const;
  world::EntityManager& Entities() const;
  world::WorldTerrain& Land() const;
  hud::GameHud& Hud() const;

  // What stands in the world and what the own character is changes through these two alone. Where
  // no server is, the realm that answers in its place does it, and all is as told when they return;
  // else it is only the client that sees it.
  // Somebody or something comes; taken back, it goes.
  TakeBack Bring(const net::SpawnRecord& made) const;
  void Change(const std::function<void(net::OwnCharacterState&)>& how) const;
  // By something that the realm can do itself. Whoever is logged in hears these in place of it, as
  // if his server had said so.
  using Deed = std::function<void(realm::Realm& realm, realm::Client& player)>;
  template <class... Message>
  void Change(const Deed& deed, const Message&... inPlace) const {
    if (!Ask(deed)) (Hear(net::OpcodeTable::Game().Build(inPlace)), ...);
  }

  // What is staged only where no server is: by a deed of the realm, or by an order, like "!die",
  // that players may give as well. False: a server is there, or nobody plays.
  bool Ask(const Deed& deed) const;
  bool Order(std::string_view order) const;
  std::uint32_t NewId() { return nextId_++; }  // for somebody made up

  // Switches that stage something for a character in the world, at once or some seconds later;
  // without one they do nothing. A value that was left out is empty.
  void Flag(std::string_view name, app::SwitchMoment at, std::function<void()> act,
            double seconds = 0);
  void Value(std::string_view name, app::SwitchMoment at,
             std::function<void(const std::string& value)> act, double seconds = 0);

 private:
  using Act = std::function<void(const std::string& value)>;
  realm::Realm* Realm() const;  // null: a server is there, or nobody plays
  void CatchUp() const;         // what it has decided has been told
  void Hear(net::Packet packet) const;
  void Add(std::string_view name, app::SwitchRow::Kind takes, app::SwitchMoment at, Act act,
           double seconds);

  app::TornvaleApp& app_;
  std::uint32_t nextId_ = 1000;
};

// Gives a field this value until it is taken back; a newer one stays.
template <class Field>
TakeBack Put(Field& field, std::type_identity_t<Field> value) {
  Field before = std::exchange(field, value);
  return [&field, before = std::move(before), value = std::move(value)] {
    if (field == value) field = before;
  };
}

// The same for a field of the own character's state.
template <class Field, class Owner>
TakeBack PutOwn(const Stage& stage, Field Owner::*field, std::type_identity_t<Field> value) {
  Field before{};
  stage.Change([&](auto& own) { before = std::exchange(own.*field, value); });
  return [&stage, field, before, value] {
    stage.Change([&](auto& own) {
      if (own.*field == value) own.*field = before;
    });
  };
}

// The same for an option of the player, for this run.
TakeBack PutOption(const Stage& stage, bool options::OptionValues::*option, bool on);

inline TakeBack AllOf(std::vector<TakeBack> staged) {
  return [staged = std::move(staged)] {
    for (auto one = staged.rbegin(); one != staged.rend(); ++one) (*one)();
  };
}

}  // namespace devtools
