#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "automation/powersave/hunt_exp_statistics.h"
#include "automation/powersave/sleep_logs.h"
#include "automation/powersave/sleep_snapshot.h"
#include "automation/powersave/sleep_status.h"
#include "engine/core/event.h"
#include "features/chat/chat.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
}
namespace features {
class PeopleInView;
class UniqueNews;
}  // namespace features
namespace hud {
class HudKit;
}
namespace net {
class GuardValueTable;
struct OwnCharacterState;
}  // namespace net
namespace world {
struct ViewState;
}

namespace automation {

class HuntSettings;
class HuntSpoils;
struct HuntEnd;
struct HuntWarning;
class PhoneBuzz;

// What befalls a character while nobody looks, from his entry into the world until another one
// comes. Listens and looks around a few times a second; it draws nothing, and others only read it.
// Owned by the app; main thread only.
class SleepJournal {
 public:
  struct Services {
    engine::Engine& Engine;
    const world::ViewState& View;
    const hud::HudKit& Kit;
    const net::GuardValueTable& Values;
    const features::PeopleInView& People;
    features::UniqueNews& Uniques;
    features::Chat& Talks;
    HuntSpoils& Spoils;
    PhoneBuzz& Buzz;
    const AutoHuntEngine& Hunt;
    const HuntSettings& Settings;
    features::OwnCharacterSource& Own;
    const gamedata::GameDataContext& Data;
    SleepStatusSource Source;
  };
  explicit SleepJournal(const Services& services);

  SleepMessageLog MessageLog;
  SleepSalesLog SalesLog;
  SleepEventLog EventLog;
  NetworkOutageTracker Outages;
  int UniqueCount = 0;
  HuntExpStatistics HuntStats;
  PotionUseCounters PotionUse;
  std::map<std::uint32_t, std::int64_t> PickedItems;  // pieces, by their kind
  std::optional<SleepEvent> LastWarning;              // of this sleep

  // As of the last look.
  HuntProgress Progress;
  int HpPotions = 0, MpPotions = 0, FreeBagSlots = -1;  // slots: negative: unknown
  SleepSnapshot LastSnapshot;
  SleepStatusData Status;
  std::uint32_t Looks = 0;  // so many until now

  const std::string& SessionName() const { return session_; }  // whose it is; empty: nobody's yet
  double SleepElapsedSeconds() const;                          // since it began
  bool JustWarned() const;                                     // he comes to see of what
  std::string TextOf(const SleepEvent& event) const;           // in the present language
  std::string ThreatText(const SleepThreatEntry& threat) const;
  std::string_view RegionName(std::uint16_t region) const;  // empty: nobody knows it
  std::string NameOfThing(std::uint32_t thing) const;       // else its number

  void AddSleepMessage(net::ChatKind channel, const std::string& name, const std::string& text);
  void AddOwnReply(const std::string& name, const std::string& text);
  void LogPrivateMessage(bool fromGameMaster, const std::string& name);
  void LogInvite(const std::string& name);
  void LogUniqueNotice(const net::UniqueMonsterNotice& notice);
  void LogSale(std::uint32_t thing, int count, const std::string& buyer, std::uint64_t gold,
               std::uint32_t silk);
  void LogSilkEarned(std::uint32_t amount);
  void LogHuntEnd(const HuntEnd& end);
  void LogWarning(const HuntWarning& warning);
  void LogNetworkDown();
  void LogNetworkBack();
  void AddSleepEvent(SleepEvent event, bool alert);

  // Why he hunts no more since then; empty: he does, or the player has ended it.
  std::string HuntEndSince(NightTime then) const;

  // In place of asking the features, when a night is staged.
  std::function<void(SleepStatusData&)> StagedStatus;

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { EndSession(); }
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  static constexpr bool RunsInBackground = true;
  void Tick(double now);
  void LogGameEvent();  // looks around at once: what has changed since the last time
  void Check() const;

 private:
  void EndSession();
  void BeginSleepSession(const net::OwnCharacterState& own);
  void NoticeLife(const net::OwnCharacterState& own);
  SleepEvent HappensHere(SleepEventKind kind, std::string_view key) const;
  void CountFind(std::uint32_t thing, int pieces);
  void LookIntoBag(const net::OwnCharacterState& own);
  void LookAtParty(const net::OwnCharacterState& own);
  void LookAround(const net::OwnCharacterState& own);
  void PollSleepStatus();
  void AlertVibrate();

  Services services_;
  world::Surroundings around_;
  std::string session_;
  double startedAt_ = 0, nextAt_ = 0, alertedAt_ = -100;
  bool dead_ = false, inTown_ = false;
  bool bagWarned_ = false, potionsWarned_ = false, gearWarned_ = false, petBagWarned_ = false;
  std::optional<SleepEvent> huntEnd_;
  std::map<std::string, bool, std::less<>> memberDead_;
  std::vector<std::uint32_t> threats_;  // that are told already
  std::vector<engine::Subscription> joined_, heard_;
};

}  // namespace automation
