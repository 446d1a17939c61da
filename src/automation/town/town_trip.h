#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string_view>
#include <utility>
#include <vector>

#include "automation/town/errand.h"
#include "automation/town/household.h"
#include "engine/core/event.h"

namespace net {
class GameSession;
struct ItemMoveRecord;
}  // namespace net

namespace automation {

// Sells, stores, has things mended and buys, from door to door. Part of the `TownLoop`; main thread
// only.
class TownTrip {
 public:
  explicit TownTrip(const TownServices& services);

  enum class Step : std::uint8_t { Sell, Store, Repair, Buy };
  enum class State : std::uint8_t { Runs, Done, Failed };
  void SetOut();
  State Go(double now);  // real seconds
  void End() { errand_.End(); }
  void HandOver() { errand_.HandOver(); }
  bool IsAtIt() const { return errand_.Runs(); }
  bool HoldsTalk() const { return errand_.HoldsTalk(); }
  Step Now() const { return step_; }
  std::string_view WhyFailed() const { return why_; }  // the key of a text
  Household& Home() { return home_; }

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld();

 private:
  void BeginStep(Step step);
  bool Judge(Errand::State came);  // false: that was one failure too many
  std::optional<Errand::Visit> NextVisit();
  std::uint32_t Whom(std::vector<std::uint32_t> TownPeople::*who, net::TalkOption option, bool far);
  std::uint32_t NextSeller();
  bool Unload(Household::Chore chore);  // false: there is nothing for that
  Errand::Deed Sell();
  Errand::Deed Store();
  Errand::Deed Mend();
  Errand::Deed Buy();
  // What is asked for next; false: once more, though it has changed nothing so far.
  bool MayAsk(Household::Chore chore, const net::InventoryItem& item, std::uint64_t as);
  void Hear(const net::ItemMoveRecord& moved);

  TownServices services_;
  std::vector<engine::Subscription> heard_;
  Household home_;
  Errand errand_;

  Step step_ = Step::Sell;
  Household::Needs needs_;  // that he has set out for
  double now_ = 0, waitsUntil_ = 0;
  int failures_ = 0;
  std::string_view why_;
  std::set<std::uint32_t> shunned_, served_;                   // in this step
  std::set<std::pair<std::uint32_t, net::TalkOption>> lacks_;  // who doesn't do what
  struct {
    std::uint32_t Item = 0;
    int Slot = -1;
    std::uint64_t As = 0;
    int Times = 0;
  } asked_;
};

}  // namespace automation
