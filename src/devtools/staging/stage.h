#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "app/start/words.h"
#include "app/tornvale_app.h"
#include "engine/core/routine.h"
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

using app::Words;

// The running app for all that stages something in it, and the scenes that are on. What is staged
// is a function in the file of its subject; its row gives it the one name by which a launch, the
// console, a tour and a check say it. Owned by the app; main thread only.
class Stage {
 public:
  explicit Stage(app::TornvaleApp& app);
  ~Stage();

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

  // A scene for the character in the world. At the launch it begins at that moment and so many
  // seconds later, said at any other time at once. `begin` may take the words that were said, and
  // answers with nothing, with its way back, or with a routine, which goes on until the scene ends.
  // Who has come with it, the windows that it has opened and what it has made of the own things
  // (`Moment`) need no way back.
  template <class Begin>
  void Scene(std::string_view name, app::SwitchMoment at, Begin begin, double seconds = 0) {
    AddScene(name, at, seconds, [begin = std::move(begin)](const Stage& stage, const Words& said) {
      const auto answer = [&]() -> decltype(auto) {
        if constexpr (std::is_invocable_v<const Begin&, const Words&>)
          return begin(said);
        else
          return begin();
      };
      if constexpr (std::is_void_v<decltype(answer())>)
        return answer(), TakeBack();
      else
        return stage.Run(answer());
    });
  }
  // By lines of the console, and those that undo them.
  void Scene(std::string_view name, app::SwitchMoment at, std::vector<std::string> lines,
             std::vector<std::string> undo, double seconds = 0);
  // Words that only say more about a scene, as "-fakerarity" does about "-fakespawn".
  void Details(std::initializer_list<std::string_view> names) const;
  // For a scene that does more than that.
  TakeBack Run(engine::Routine routine) const;
  TakeBack Run(TakeBack back) const { return back; }

  Words Launched() const;  // what the app was started with

  // All scenes of the line begin; one that is on ends first. Throws why it can't be: by then
  // nothing of it is left.
  void Say(const std::vector<std::string>& line);
  // That scene ends, or all, the last one first; what has come after it begins again. Answers with
  // the names of those that have ended.
  std::vector<std::string_view> Back(std::string_view name = {});
  std::vector<std::string_view> Scenes() const;  // that there are, by their names
  void OnLeaveWorld();                           // through a gate they go on

  std::function<void(const std::string& line)> RunLine;  // by the console
  bool ActsOnline = false;  // a `StagedRun` sees to it that no server hears of it

 private:
  using Begins = std::function<TakeBack(const Stage&, const Words&)>;
  struct Row {
    std::string_view Name;
    Begins Begin;
  };
  struct Playing;
  void AddScene(std::string_view name, app::SwitchMoment at, double seconds, Begins begin);
  void Begin(const Row& scene, const Words& said);
  void End(Playing& scene) const;
  realm::Realm* Realm() const;  // null: a server is there, or nobody plays
  void CatchUp() const;         // what it has decided has been told
  void Hear(net::Packet packet) const;

  app::TornvaleApp& app_;
  std::uint32_t nextId_ = 1000;
  std::deque<Row> rows_;
  std::vector<Playing> playing_;             // the first one first
  std::vector<TakeBack>* begins_ = nullptr;  // of the scene that begins now
  mutable bool lasts_ = false;               // it has started a routine
  bool left_ = false;                        // the world has ended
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
    for (auto one = staged.rbegin(); one != staged.rend(); ++one)
      if (*one) (*one)();
  };
}

// Takes it back at the end of its block.
class Staged {
 public:
  explicit Staged(TakeBack back) : back_(std::move(back)) {}
  Staged(const Staged&) = delete;
  ~Staged() {
    if (back_) back_();
  }

 private:
  const TakeBack back_;
};

}  // namespace devtools
