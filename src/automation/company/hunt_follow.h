#pragma once

#include <string>

#include "automation/company/helper_services.h"
#include "automation/hunt/hunt_helper.h"
#include "engine/core/event.h"

namespace net {
class GameSession;
struct ActionRecord;
}  // namespace net
namespace world {
class EntityManager;
struct Surroundings;
}  // namespace world

namespace automation {

struct FollowMarks {
  bool Running = false, Stopped = false;
};

// Goes with a friend, on foot, on a horse and by ferry, and has the hunt fight what he fights. The
// friend is the one whom the player has named, or whoever leads the party. Owned by the app; main
// thread only.
class HuntFollow final : public HuntHelper {
 public:
  static constexpr bool RunsInBackground = true;

  explicit HuntFollow(const HelperServices& services);

  FollowMarks Marks;
  bool StartFollow();  // false: there is nobody, or he may not; the player is told
  void StopFollow(bool tell);
  std::uint32_t CurrentFollowTarget() const;  // 0: none
  void ObserveFollowAction(const net::ActionRecord& action);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around);
  void OnOtherCharacter();
  void Tick(double now);
  void Check() const;

  TargetWord WordOf(const HuntMonster& monster) const override;
  std::optional<HuntLead> Lead() const override;

 private:
  void Turn(bool on);  // the switch that the window shows
  bool HeedSwitch();   // false: he follows nobody
  std::string NameOfLeader() const;
  void LookAtTarget();
  void LookFor(const HuntSelf& self);
  void Mount(const HuntSelf& self, float away);
  void Walk(const HuntSelf& self, float away);
  void MakeRoom(const HuntSelf& self, float away);
  bool MustSetOut(float away) const;
  void SetOut(const HuntSelf& self, float away);

  HelperServices services_;
  engine::Subscription seen_, taken_, left_;
  double now_ = 0, entered_ = -1e9;
  std::string whose_;  // whose switch is known
  std::string name_;   // of whom he follows

  HuntLeader leader_;
  std::optional<HuntPlace> last_;  // where the leader was then
  double began_ = 0, moved_ = 0;   // when he was seen to set out, and last to have gone on
  HuntPlace stood_;
  std::uint32_t target_ = 0;  // his
  double struck_ = 0;

  bool goes_ = false, hurries_ = false;
  HuntPlace goal_;   // of the last order
  float aside_ = 0;  // of the line between the two, for each metre of it
  double ordered_ = 0;
  bool rides_ = false;  // for the leader's sake
  bool staysUp_ = false;
  bool rode_ = false;  // the leader, when he was last looked at
  bool heeds_ = true;  // he has yet to do as the leader does
  double poses_ = 0;   // from then on
  double waits_ = 0;   // since he was last beside him, or got on
  HuntPlace rested_;
};

}  // namespace automation
