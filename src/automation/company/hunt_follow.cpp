#include "automation/company/hunt_follow.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <stdexcept>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "features/fights/action_watch.h"
#include "net/records/actions.h"
#include "net/records/characters.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace automation {

using engine::Vec2;

namespace {

constexpr double Every = 0.5, StrikesFor = 8, GoesOnFor = 1.5, PosesAgain = 3;  // seconds
constexpr double LongestWait = 60, AsksAgain = 2;
constexpr double RightsComeWithin = 10, MakesRoomAfter = 2, IsOnHisWayAfter = 3;
constexpr float Far = 6, Behind = 3, Step = 2, Beside = 1.5f, InHisWay = 1, RidesUpTo = 12;  // m

}  // namespace

HuntFollow::HuntFollow(const HelperServices& services) : services_(services) {
  services_.Hunt.Join(*this);
  seen_ = services_.Actions.Seen.Subscribe(
      [this](const net::ActionRecord& action) { ObserveFollowAction(action); });
}

void HuntFollow::OnSession(net::GameSession& session) {
  left_ = session.On<net::LogoutDone>([this](const auto&) { StopFollow(false); });
}

void HuntFollow::OnRegistry(world::EntityManager& registry) {
  taken_ = registry.Taps.TakesOver.Subscribe([this] { StopFollow(false); });
}

// A lost line that is back tells what he may do only a moment later.
void HuntFollow::OnWorld(const world::Surroundings&) {
  entered_ = services_.Time.Time();
}

void HuntFollow::OnOtherCharacter() {
  Marks = {};
  name_.clear();
  leader_ = {};
  last_.reset();
  target_ = 0;
  goes_ = hurries_ = rode_ = staysUp_ = false;
  heeds_ = true;
}

void HuntFollow::Check() const {
  if (Marks.Running && name_.empty()) throw std::logic_error("He follows somebody without a name");
}

// ---- On and off

void HuntFollow::Turn(bool on) {
  services_.Settings.Switch(HuntFeature::Follow, on);
}

std::string HuntFollow::NameOfLeader() const {
  const auto& part = services_.Settings.Extras().Follow;
  if (!part.ByName) return services_.App.PartyLeader();
  const bool isHimself = engine::EqualIgnoringCase(part.Name, services_.Settings.Character());
  return isHimself ? std::string() : part.Name;
}

bool HuntFollow::StartFollow() {
  const AutoHuntBlock block = services_.App.CheckAutoHuntAllowed(HuntFeature::Follow);
  const auto self = services_.App.Self();
  const std::string name = block == AutoHuntBlock::None && self ? NameOfLeader() : std::string();
  if (name.empty()) {
    if (block == AutoHuntBlock::None)
      services_.App.Say("FOLLOW_NOBODY");
    else
      services_.App.ShowAutoHuntRefusal(HuntFeature::Follow, block);
    Turn(false);
    return false;
  }
  OnOtherCharacter();
  Marks = {.Running = true, .Stopped = false};
  name_ = name;
  waits_ = now_;
  ordered_ = now_ - AsksAgain;
  stood_ = self->Place;
  Turn(true);
  services_.App.Say("FOLLOW_STARTED", name_);
  return true;
}

void HuntFollow::StopFollow(bool tell) {
  if (!Marks.Running) return;
  if (goes_ && services_.Hunt.MayBeLed()) services_.App.StopWalking();
  const std::string name = name_;
  OnOtherCharacter();
  Marks.Stopped = true;
  Turn(false);
  if (tell) services_.App.Say("FOLLOW_LOST", name);
}

// The switch of the window is the only one. Whoever enters the game follows nobody yet.
bool HuntFollow::HeedSwitch() {
  const HuntSettings& settings = services_.Settings;
  if (whose_ != settings.Character()) {
    whose_ = settings.Character();
    Turn(false);
  }
  const bool on = settings.Extras().Follow.On;
  if (on && !Marks.Running) return StartFollow();
  if (!on && Marks.Running) StopFollow(false);
  return Marks.Running;
}

// ---- The leader

void HuntFollow::ObserveFollowAction(const net::ActionRecord& action) {
  if (!Marks.Running || leader_.Id == 0 || !services_.App.Self()) return;
  if (services_.App.StrikerBehind(action.CasterId).Id != leader_.Id) return;
  const auto isPrey = [this](std::uint32_t id) { return services_.App.Monster(id).has_value(); };
  const std::uint32_t target =
      action.TargetId != 0 || action.Hits.empty() ? action.TargetId : action.Hits.front().TargetId;
  if (!isPrey(target)) return;
  if (target != target_) LookAtTarget();  // he may kill several between two looks
  target_ = target;
  struck_ = now_;
}

std::uint32_t HuntFollow::CurrentFollowTarget() const {
  return now_ - struck_ < StrikesFor ? target_ : 0;
}

TargetWord HuntFollow::WordOf(const HuntMonster& monster) const {
  return monster.Id == CurrentFollowTarget() ? TargetWord::Leaders : TargetWord::None;
}

std::optional<HuntLead> HuntFollow::Lead() const {
  if (!Marks.Running || !last_) return std::nullopt;
  return HuntLead{
      .Centre = last_, .Hurries = hurries_, .Rides = staysUp_, .Target = CurrentFollowTarget()};
}

// Who only helps may kill nobody himself for hours.
void HuntFollow::LookAtTarget() {
  if (target_ == 0 || services_.App.Monster(target_)) return;
  if (CurrentFollowTarget() != 0) services_.Hunt.HearKill();
  target_ = 0;
}

void HuntFollow::LookFor(const HuntSelf& self) {
  // Another one may lead the party now.
  if (const std::string name = NameOfLeader(); !name.empty()) name_ = name;
  leader_ = services_.App.FindLeader(name_);
  if (leader_.Place) {
    last_ = leader_.Place;
    if (DistanceBetween(*last_, stood_) >= 1) {
      if (now_ - moved_ >= GoesOnFor) began_ = now_;
      stood_ = *last_;
      moved_ = now_;
    }
  }
  LookAtTarget();
  const float away = last_ ? DistanceBetween(self.Place, *last_) : 0;
  staysUp_ = leader_.Rides || (rides_ && away > RidesUpTo);
  const bool goesOn = now_ - moved_ < GoesOnFor;
  // The few steps to his next prey are no reason to leave one's own.
  hurries_ = CurrentFollowTarget() == 0 && ((goesOn && now_ - began_ >= IsOnHisWayAfter) ||
                                            away > std::max(Far, services_.Hunt.Ground().Range));
}

// ---- Behind him

// Once each time that his friend does it: then the player may do otherwise.
void HuntFollow::Mount(const HuntSelf& self, float away) {
  if (now_ < poses_) return;
  if (leader_.Id == 0 || std::exchange(rode_, leader_.Rides) != leader_.Rides) heeds_ = true;
  if (leader_.Id == 0) return;
  rides_ = rides_ && self.Rides;
  if (self.Rides == leader_.Rides) heeds_ = false;
  if (!heeds_ || (self.Rides && (!rides_ || away > RidesUpTo))) return;
  // Two who follow each other would take turns for ever, if both took the same time for it.
  poses_ = now_ + PosesAgain + services_.App.Chance();
  if (!leader_.Rides) return services_.App.GetOff();
  rides_ = true;
  services_.App.GetOn();
}

// Several who follow the same one spread out behind him: each takes his own side each time.
void HuntFollow::SetOut(const HuntSelf& self, float away) {
  constexpr float Widest = 1.2f;  // for each metre behind him
  goal_ = *last_;
  ordered_ = now_;
  if (!std::exchange(goes_, true)) aside_ = Widest * (services_.App.Chance() - 0.5f);
  const float shortBy = leader_.Place ? Behind : Beside;
  if (leader_.Id != 0) {
    const Vec2 back = (self.Place.At - goal_.At) * (shortBy / away);
    for (const float aside : {aside_, 0.0f})
      if (const Vec2 point = goal_.At + back + Vec2(back.y, -back.x) * aside;
          services_.App.IsWayOpen(point))
        return services_.App.WalkTo(point);
  }
  services_.App.LeadTo(goal_, shortBy);
}

// Out of his friend, where a fight has led them both.
void HuntFollow::MakeRoom(const HuntSelf& self, float away) {
  constexpr Vec2 East(1, 0);
  ordered_ = now_;
  const Vec2 out = away > 0.1f ? (self.Place.At - last_->At) / away : East;
  for (const Vec2 way : {out, Vec2(out.y, -out.x), Vec2(-out.y, out.x), -out})
    if (const Vec2 point = last_->At + way * Behind; services_.App.IsWayOpen(point))
      return services_.App.WalkTo(point);
}

bool HuntFollow::MustSetOut(float away) const {
  const float enough = leader_.Place && !goes_ ? Far : Behind;
  if (away <= enough) return false;
  const float gone = DistanceBetween(goal_, *last_);
  // Where he didn't get to he is sent again only after a while.
  if (!goes_) return gone >= Step || now_ - ordered_ >= AsksAgain;
  // A way that has to be found isn't found anew for each of his steps.
  return services_.App.IsLed() ? now_ - ordered_ >= AsksAgain && gone >= std::max(Step, away / 5)
                               : gone >= Step;
}

void HuntFollow::Walk(const HuntSelf& self, float away) {
  goes_ = goes_ && (self.Walks || services_.App.IsLed());
  if ((leader_.Place && away <= Far) || DistanceBetween(self.Place, rested_) >= Step) {
    rested_ = self.Place;
    waits_ = now_;
  }
  if (now_ - waits_ >= LongestWait) return StopFollow(true);
  if (!last_) return;
  if (MustSetOut(away)) return SetOut(self, away);
  if (goes_ && away < Beside) return services_.App.StopWalking();
  if (leader_.Id != 0 && away < InHisWay && !self.Walks && now_ - moved_ >= MakesRoomAfter &&
      now_ - ordered_ >= AsksAgain)
    MakeRoom(self, away);
}

void HuntFollow::Tick(double) {
  const double now = services_.Time.Time();
  if (now - now_ < Every && now >= now_) return;
  now_ = now;
  const auto self = services_.App.Self();
  if (!self || !HeedSwitch()) return;
  if (const auto block = services_.App.CheckAutoHuntAllowed(HuntFeature::Follow);
      block != AutoHuntBlock::None) {
    if (now_ - entered_ < RightsComeWithin) return;
    services_.App.ShowAutoHuntRefusal(HuntFeature::Follow, block);
    return StopFollow(false);
  }
  LookFor(*self);
  // On foot again, and not because he wanted it.
  if (self->Dead || services_.Hunt.Now() == AutoHuntEngine::Mode::Town) heeds_ = true;
  const bool isFree =
      services_.Hunt.IsHunting() ? services_.Hunt.MayBeLed() : !services_.App.OthersLead();
  if (self->Dead || self->Busy || self->Reads || !isFree) {
    goes_ = false;
    waits_ = now_;
    return;
  }
  if (self->Sits) return services_.App.StandUp();
  const float away = last_ ? DistanceBetween(self->Place, *last_) : 0;
  Mount(*self, away);
  Walk(*self, away);
}

}  // namespace automation
