/*
 * Has the hunt gather several monsters, run back to the centre of its ground with them and fight
 * them there. Tick goes through the phases Gathers, Returns and Fights and then begins again,
 * while Hear adds to pulled_ whatever exchanges blows with him. The hunt learns of the phase
 * through WordOf and Lead. If the hunt stops fighting, the permit is gone or he dies, Forget drops
 * everything and the next round starts from nothing.
 */
#include "automation/company/lure_state.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "features/fights/action_watch.h"
#include "net/records/actions.h"

namespace automation {

namespace {

constexpr double Every = 0.5, FindsWithin = 3, LongestWay = 40, AsksAgain = 3;  // seconds
constexpr double ComesWithin = 6;  // or it has lost interest
constexpr float LeastReach = 40, LostFrom = 50, IsHome = 4, Nearer = 0.5f;  // m
constexpr float Enough = 0.5f;                                              // of his health

}  // namespace

LureState::LureState(const HelperServices& services)
    : services_(services), permit_(services.App, HuntFeature::Lure) {
  services_.Hunt.Join(*this);
  seen_ =
      services_.Actions.Seen.Subscribe([this](const net::ActionRecord& action) { Hear(action); });
}

void LureState::Forget() {
  pulled_.clear();
  phase_ = Phase::Off;
}

std::vector<std::uint32_t> LureState::Pulled() const {
  std::vector<std::uint32_t> ids;
  for (const One& one : pulled_) ids.push_back(one.Id);
  return ids;
}

// Whoever strikes him comes along by itself.
void LureState::Hear(const net::ActionRecord& action) {
  if (phase_ == Phase::Off || !services_.App.Self()) return;
  using enum HuntStriker::Side;
  const HuntStriker by = services_.App.StrikerBehind(action.CasterId);
  const auto atHim = [this](std::uint32_t id) { return services_.App.StrikerBehind(id).Of == Own; };
  if (by.Of == Monster && (atHim(action.TargetId) ||
                           std::ranges::any_of(action.Hits, atHim, &net::HitRecord::TargetId)))
    return Pull(by.Id);
  if (by.Of != Own) return;
  for (const net::HitRecord& hit : action.Hits) Pull(hit.TargetId);
}

// Each further blow renews distance and time, so a monster that keeps fighting him isn't let go.
// Targets that aren't monsters fall out here, which is why Hear passes on all that he hits.
void LureState::Pull(std::uint32_t id) {
  const auto monster = services_.App.Monster(id);
  const auto self = services_.App.Self();
  if (!monster || !self) return;
  const One seen{id, glm::distance(monster->At, self->Place.At), now_};
  const auto known = std::ranges::find(pulled_, id, &One::Id);
  if (known == pulled_.end())
    pulled_.push_back(seen);
  else
    *known = seen;
}

// Drops monsters that are gone or too far away and, in the fight, those that don't come. One whose
// nearest was 12 m has to get below 11.5 m within 6 seconds, or else be struck, strike him or be
// the current target.
void LureState::LetGo(const HuntSelf& self) {
  std::erase_if(pulled_, [&](One& one) {
    const auto monster = services_.App.Monster(one.Id);
    if (!monster) return true;
    const float away = glm::distance(monster->At, self.Place.At);
    if (away > LostFrom) return true;
    // While he runs it is enough that it is there.
    if (phase_ != Phase::Fights || away < one.Nearest - Nearer) {
      one.Nearest = away;
      one.Since = now_;
    }
    return now_ - one.Since >= ComesWithin && services_.Hunt.Target() != one.Id;
  });
}

void LureState::Turn(Phase phase) {
  phase_ = phase;
  // Starts both the limit for the way home and the wait for a new target afresh; ordered_ at 0
  // lets the first order to walk go out without delay.
  turned_ = busy_ = now_;
  ordered_ = 0;
}

TargetWord LureState::WordOf(const HuntMonster& monster) const {
  // On the way back every monster gets this word, whether it comes along or not.
  if (phase_ == Phase::Off || phase_ == Phase::Returns)
    return phase_ == Phase::Off ? TargetWord::None : TargetWord::Pulled;
  const bool pulled = std::ranges::find(pulled_, monster.Id, &One::Id) != pulled_.end();
  // There he has enough to do with those.
  if (phase_ == Phase::Fights)
    return pulled || pulled_.empty() ? TargetWord::None : TargetWord::Avoided;
  return pulled ? TargetWord::Pulled : TargetWord::None;
}

std::optional<HuntLead> LureState::Lead() const {
  if (phase_ == Phase::Gathers)
    return HuntLead{
        .Centre = {},
        .Range = std::max(LeastReach, 2 * static_cast<float>(services_.Settings.Macro().Range()))};
  if (phase_ == Phase::Returns) return HuntLead{.Centre = {}, .Hurries = true};
  return std::nullopt;
}

void LureState::GoHome(const HuntSelf& self) {
  const HuntPlace& home = services_.Hunt.Ground().Centre;
  // After 40 seconds he fights where he stands, so a way that can't be finished doesn't hold him
  // in this phase.
  if (DistanceBetween(self.Place, home) <= IsHome || now_ - turned_ >= LongestWay) {
    services_.App.StopWalking();
    return Turn(Phase::Fights);
  }
  // A way under way isn't ordered again, and a failed one only after 3 seconds.
  if (!services_.Hunt.MayBeLed() || self.Walks || services_.App.IsLed() ||
      now_ - ordered_ < AsksAgain)
    return;
  ordered_ = now_;
  if (services_.App.IsWayOpen(home.At)) return services_.App.WalkTo(home.At);
  services_.App.LeadTo(home, 0);
}

void LureState::Tick(double) {
  const double now = services_.Time.Time();
  if (now - now_ < Every && now >= now_) return;
  now_ = now;
  const bool on = permit_.Ask(services_.Settings.Extras().Lure.On);
  const auto self = services_.App.Self();
  if (!self) return;
  const AutoHuntEngine& hunt = services_.Hunt;
  if (!on || !hunt.IsHunting() || hunt.Now() != AutoHuntEngine::Mode::Fight || self->Dead)
    return Forget();
  if (phase_ == Phase::Off) Turn(Phase::Gathers);
  // Has to come before the phases are looked at, as they decide by how many are still with him.
  LetGo(*self);
  const bool isWell = self->Health >= Enough;
  // Having a target puts off the 3 seconds after which he is taken to find no more.
  if (hunt.Target() != 0) busy_ = now_;
  switch (phase_) {
    case Phase::Gathers: {
      const auto count = static_cast<std::size_t>(services_.Settings.Extras().Lure.Count);
      const bool findsNone = now_ - busy_ >= FindsWithin;
      // Low health sends him home even with nothing pulled. Finding no more does so only if he has
      // at least one; otherwise he goes on looking.
      if (!isWell || pulled_.size() >= count || (findsNone && !pulled_.empty()))
        Turn(Phase::Returns);
      break;
    }
    case Phase::Returns:
      GoHome(*self);
      break;
    case Phase::Fights:
      // He sets out again only with half of his health or more, since Gathers would send him
      // straight back.
      if (pulled_.empty() && isWell) Turn(Phase::Gathers);
      break;
    case Phase::Off:
      break;
  }
}

}  // namespace automation
