#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/log/few_failures.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace world {
class EntityManager;
struct Surroundings;
}  // namespace world

namespace features {

// Everything that the app owns, in the order in which it was made: services and features alike.
// Each may have any of these doors, and is called through them in that order:
//
//   void OnHud(hud::GameHud&);  // once, when all stand: join other parts of the interface
//   void OnSession(net::GameSession&);  // subscribe to its events; no values are there yet
//   void OnRegistry(world::EntityManager&);  // once, before the first world: join it, answer it
//   void OnOtherCharacter();  // than the one before enters: forget what was his
//   void OnWorld(const world::Surroundings&);  // a world is open; keep the handles, there's no HUD
//   void Tick(double now);      // once a frame; real seconds since the start; or without
//   void OnLeaveWorld();        // let go of the world
//   static constexpr bool RunsInBackground = true;  // `Tick` also runs behind another app, where
//       no frame is drawn. Whoever ticks says so, or false: what only shows there needn't.
//   void Check() const;         // what always holds of its state: throws with its values where it
//       doesn't. Tests ask after a step; players never pay for it.
//
// What a feature uses it gets as references through its constructor, never this table: only those
// who make features know it (subjects.h). Owned by the `TornvaleApp`; main thread only.
class FeatureTable {
 public:
  FeatureTable() = default;
  FeatureTable(const FeatureTable&) = delete;
  FeatureTable& operator=(const FeatureTable&) = delete;
  ~FeatureTable();  // the last one made goes first

  template <class Feature, class... Arguments>
  Feature& Make(std::string_view name, Arguments&&... arguments) {
    auto made = std::make_shared<Feature>(std::forward<Arguments>(arguments)...);
    Feature& feature = *made;
    rows_.push_back({std::string(name), std::move(made), KeyOf<Feature>(), DoorsOf<Feature>()});
    return feature;
  }
  // None when there is no such feature (yet).
  template <class Feature>
  Feature* Find() const {
    for (const Row& row : rows_)
      if (row.Key == KeyOf<Feature>()) return static_cast<Feature*>(row.Feature.get());
    return nullptr;
  }
  template <class Feature>
  Feature& Get() const {
    if (Feature* found = Find<Feature>()) return *found;
    throw std::logic_error("the app has no such feature");
  }

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnOtherCharacter();
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void TickInBackground(double now);
  void OnLeaveWorld();
  void Check() const;

 private:
  // Null: the feature has no such door.
  struct Doors {
    void (*OnSession)(void*, net::GameSession&) = nullptr;
    void (*OnRegistry)(void*, world::EntityManager&) = nullptr;
    void (*OnOtherCharacter)(void*) = nullptr;
    void (*OnWorld)(void*, const world::Surroundings&) = nullptr;
    void (*OnHud)(void*, hud::GameHud&) = nullptr;
    void (*Tick)(void*, double) = nullptr;
    void (*OnLeaveWorld)(void*) = nullptr;
    void (*Check)(const void*) = nullptr;
    bool RunsInBackground = false;
  };
  struct Row {
    std::string Name;
    std::shared_ptr<void> Feature;
    const void* Key;
    FeatureTable::Doors Doors;
    engine::FewFailures Failures;
  };

  template <class Feature>
  static inline char mark_ = 0;
  template <class Feature>
  static const void* KeyOf() {
    return &mark_<Feature>;
  }
  template <class Feature>
  static constexpr bool Ticks =
      requires(Feature& f) { f.Tick(0.0); } || requires(Feature& f) { f.Tick(); };
  template <class Feature>
  static Doors DoorsOf() {
    Doors doors;
    if constexpr (requires(Feature& f, net::GameSession& session) { f.OnSession(session); })
      doors.OnSession = [](void* f, net::GameSession& s) {
        static_cast<Feature*>(f)->OnSession(s);
      };
    if constexpr (requires(Feature& f, world::EntityManager& all) { f.OnRegistry(all); })
      doors.OnRegistry = [](void* f, world::EntityManager& all) {
        static_cast<Feature*>(f)->OnRegistry(all);
      };
    if constexpr (requires(Feature& f) { f.OnOtherCharacter(); })
      doors.OnOtherCharacter = [](void* f) { static_cast<Feature*>(f)->OnOtherCharacter(); };
    if constexpr (requires(Feature& f, const world::Surroundings& around) { f.OnWorld(around); })
      doors.OnWorld = [](void* f, const world::Surroundings& around) {
        static_cast<Feature*>(f)->OnWorld(around);
      };
    if constexpr (requires(Feature& f, hud::GameHud& hud) { f.OnHud(hud); })
      doors.OnHud = [](void* f, hud::GameHud& h) { static_cast<Feature*>(f)->OnHud(h); };
    if constexpr (requires(Feature& f) { f.Tick(0.0); })
      doors.Tick = [](void* f, double now) { static_cast<Feature*>(f)->Tick(now); };
    else if constexpr (requires(Feature& f) { f.Tick(); })
      doors.Tick = [](void* f, double) { static_cast<Feature*>(f)->Tick(); };
    if constexpr (Ticks<Feature>)
      static_assert(
          requires { Feature::RunsInBackground; },
          "a feature that ticks says whether it RunsInBackground");
    if constexpr (requires(Feature& f) { f.OnLeaveWorld(); })
      doors.OnLeaveWorld = [](void* f) { static_cast<Feature*>(f)->OnLeaveWorld(); };
    if constexpr (requires(const Feature& f) { f.Check(); })
      doors.Check = [](const void* f) { static_cast<const Feature*>(f)->Check(); };
    if constexpr (requires { Feature::RunsInBackground; })
      doors.RunsInBackground = Feature::RunsInBackground;
    return doors;
  }

  // Each feature alone: what fails in one is logged, and the others go on.
  template <class... Values>
  void Call(void (*Doors::*door)(void*, Values...), std::type_identity_t<Values>... values);
  void TickRow(Row& row, double now);

  std::deque<Row> rows_;  // a feature may make another one while it is called
};

// For what needs no class of its own: a service of the registry, or an answer to it.
struct RegistryJoin {
  std::function<void(world::EntityManager&)> OnRegistry;
};

}  // namespace features
