#pragma once

#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct LearnSkill;
struct RaiseMastery;
struct RaiseStat;
struct Walk;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class OwnCharacterSource;

// What becomes of the own character's wishes for himself where no server answers them: he learns,
// goes berserk, walks and sits down. Owned by the app; main thread only.
class OwnAnswers {
 public:
  OwnAnswers(OwnCharacterSource& own, const rules::Tables& tables) : own_(own), tables_(tables) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void AnswerGrowth();
  void AnswerSteps();
  void Raise(const net::RaiseStat& wish);
  template <class Wish>
  void Learn(const Wish& wish);
  template <class Wish>
  void TakeBack(const Wish& wish);
  void GoBerserk();
  void Walk(std::uint32_t legs, const net::Walk& way);  // his own, or his mount's

  OwnCharacterSource& own_;
  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
