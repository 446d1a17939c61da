#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "dice/accomplished.h"
#include "dice/client.h"
#include "dice/customs.h"
#include "dice/deeds.h"
#include "dice/finding.h"
#include "dice/scene.h"
#include "dice/wishes.h"
#include "dice/witness.h"
#include "engine/core/event.h"

namespace login {
class PasscodeForm;
}

namespace dice {

// What is played. The same plan plays the same run again.
struct Plan {
  std::uint64_t Seed = 1;
  double Hours = 1;
  using Names = std::set<std::string, std::less<>>;
  std::optional<int> Players;  // who meet in one world; none: the seed chooses
  std::optional<Names> Luck;   // the kinds that strike; none: the seed chooses
  // Nothing but these, as the diary calls them: "12.0:talk". None: whatever comes up. They stay
  // what they were when others are left out, or when the game gets new ones.
  std::optional<Names> Deeds;
  std::string About;  // the name of a scene; empty: everything
  // Each deed is told as it is done, and what the client logs.
  bool Aloud = false, Logs = false;
};
int PlayersOf(const Plan& plan);

// What a player made of dice lives through. `number`: which of them, from 0.
class Run {
 public:
  // `tell` hears of each thing as it happens, so that it is known even if the client dies: "tries"
  // and "done", a deed as plans call it; "diary", a line behind twelve letters of seconds.
  using Teller = std::function<void(std::string_view what, const std::string& value)>;
  Run(const Plan& plan, World& world, int number, Teller tell);
  ~Run();

  std::optional<std::string> Play();  // what didn't hold

  struct Count {
    int Tried = 0, Done = 0;
  };
  // Of deeds, of bad luck, and of what has come of them.
  std::map<std::string, Count, std::less<>> Counts() const;
  const Plan::Names& Luck() const { return luck_; }
  double Hours() const { return world_.Seconds() / 3600; }
  int Deeds() const { return deeds_; }
  std::uint64_t Checksum() const { return checksum_; }
  std::string Customary() const { return customs_.Counted(); }

 private:
  void Start();
  bool IsInWorld();
  void Enter();
  void EnterPin(login::PasscodeForm& pad);
  void Act();
  void ActScene();
  void WatchScene(engine::Random& dice);
  bool Do(const Deed& deed, int attempt);
  void BadLuck();
  void Rest();  // and then all must be whole
  OwnView Own();
  void LeaveGoing();
  void CompareWithRealm();
  void CompareWithFresh();  // the game, started anew
  std::string WrongNow();
  void Watch();  // what he has and is, also while he plays
  void ComparePictures();
  void CompareTallies(Tally theirs);
  void WatchHold();  // only while the realm has him cast may he not act
  void LogOut();     // and nothing stays behind
  void Pass(double seconds, double frame);
  void HaveItHappen();
  void SeeItCome();
  void AwaitPromises();
  void CheckWishes();
  void Check();
  void Note(const std::string& text);
  engine::Random DiceOf(int deed, std::string_view whose) const;
  double HarmedUntil() const { return std::max(harmUntil_, world_.HarmedUntil()); }

  const Plan plan_;
  const int number_;
  const Teller tell_;
  std::vector<std::string> failures_;  // that the client has logged
  engine::Subscription log_;
  World& world_;
  Customs customs_;  // hears the client until that has ended
  Client client_;
  Witness witness_;
  const std::unique_ptr<Scene> scene_;
  Wishes wishes_;
  std::map<std::string, Count, std::less<>> counts_;
  Accomplished accomplished_;
  int deeds_ = 0;
  int pins_ = 0;           // so many he has typed
  std::string chosen_;     // the character whom he has entered as
  std::size_t begun_ = 0;  // the subject of his last deed
  double inWorld_ = 0;     // when he was there last
  Plan::Names luck_;
  std::map<std::string, double> left_;  // what lives while nobody is logged in
  int logouts_ = 0;
  bool hears_ = false;  // something has come in the last frame
  double struckAt_ = 0, harmUntil_ = 0, restAt_ = 600, watchAt_ = 0;
  std::optional<double> heldAt_;  // since when he may not act, or was looked at for that
  bool heldInVain_ = false;       // so it was the last time
  std::set<std::string> doubts_;  // of the last time that he was watched
  Tallies tallies_;
  std::uint64_t checksum_ = 0;
};

}  // namespace dice
