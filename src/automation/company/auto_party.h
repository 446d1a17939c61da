#pragma once

#include <map>
#include <string>
#include <vector>

#include "automation/hunt/hunt_permit.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace features {
class OwnCharacterSource;
class OwnParty;
class PeopleInView;
class PlayerQuestions;
}  // namespace features
namespace net {
class GameSession;
}

namespace automation {

class HuntSettings;

// Forms a party with those whom the player has listed, and joins theirs. Leaves none, and expels
// nobody. Owned by the app; main thread only.
class AutoParty {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    AutoHuntCallbacks& App;
    const HuntSettings& Settings;
    features::OwnCharacterSource& Own;
    features::OwnParty& Party;
    features::PlayerQuestions& Questions;
    const features::PeopleInView& People;
  };
  explicit AutoParty(const Services& services)
      : services_(services), permit_(services.App, HuntFeature::AutoParty) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  void OnOtherCharacter();
  void Tick(double now);

 private:
  bool IsListed(const std::string& name) const;
  bool Accepts(const std::string& asker) const;
  void Answer();
  void Invite();

  Services services_;
  HuntPermit permit_;
  world::Surroundings around_;
  double now_ = 0, looked_ = 0;
  std::uint32_t asker_ = 0;  // as last seen
  double asked_ = 0;
  std::string invited_;                  // the last one
  std::map<std::string, double> rests_;  // by name; until then
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
