#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "dice/wire.h"
#include "dice/world.h"
#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "net/records/own_character.h"
#include "support/temporary_folder.h"

namespace dice {

// The whole client on a folder of its own, whose frames are made here. It draws nothing, and
// speaks with the world's server over a line.
class Client {
 public:
  Client(World& world, std::uint64_t seed);
  ~Client();

  void Start();  // also once more, on the same folder
  void Kill();   // without a word to it
  bool Runs() const { return engine_ != nullptr; }
  // A frame, or what the phone lets happen in its place.
  void Step();

  dice::Network Network;
  double DataComeAt = 0;  // a start before then waits for the game's files
  void CutLine(const std::string& why);
  // Buffs, by token, whose word was long on its way, or waited while the phone let nothing go on:
  // the client can't know how long.
  std::set<std::uint32_t> ToldLate;
  double SlotsChangedAt = 0;  // the quick slots; in seconds of the world

  engine::Engine& Engine() { return *engine_; }
  app::TornvaleApp& App() { return *app_; }
  template <class Feature>
  Feature& Get() {
    return App().Features.Get<Feature>();
  }
  net::GameSession& Session() { return Get<app::SessionOwner>().Session(); }

 private:
  void NoteBuffs(const std::vector<net::OwnBuff>& before, bool late);  // told in this frame

  World& world_;
  engine::Random dice_;
  tests::TemporaryFolder folder_;
  std::weak_ptr<Wire> wire_;  // the last one
  bool away_ = false;
  std::unique_ptr<engine::Engine> engine_;
  app::TornvaleApp* app_ = nullptr;  // lives as long as its engine
};

}  // namespace dice
