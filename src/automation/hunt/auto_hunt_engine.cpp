/*
 * Decides, at most five times a second, what the character does next, and has it done through
 * AutoHuntCallbacks. Tick lets what is more urgent go first: rights, death, errands, others who
 * lead him, the player's selection, a helper's lead. What remains goes to Hunt, which keeps up
 * buffs, fights, picks up and looks for a new target. ground_ says where he hunts, fight_ whom he
 * fights and mode_ which kind of step is due. Without a hunt but with casts_ on, Help only casts.
 * A task borrows the hunt with LendHunt and Take and gives it back with ReturnHunt.
 */
#include "automation/hunt/auto_hunt_engine.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>
#include <utility>

#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/town_trips.h"

namespace automation {

namespace {

using engine::Vec2;

constexpr double Every = 0.2;  // seconds, like all of these
constexpr double Yields = 5, PosesAgain = 3, ScrollsAgain = 1, StrollsAfter = 5, FleesAfter = 1,
                 HeedsAgain = 3;
constexpr double ReadsAgain = 60;  // the same scroll: each costs its price, whatever comes of it
constexpr double TakesHeart = 5 * 60, Despair = 15 * 60;
constexpr float AreaCounts = 200, AwayFromCentre = 10;  // m
constexpr float LostFrom = 30;                          // m beyond his range
constexpr float Bearable = 0.5f;                        // of his health
constexpr float ArrowsFly = 25;                         // m

}  // namespace

AutoHuntEngine::AutoHuntEngine(AutoHuntCallbacks& app, HuntSettings& settings)
    : app_(app),
      settings_(settings),
      skills_(app),
      finder_(app),
      fight_(app, skills_),
      loot_(app),
      death_(app),
      town_(app) {}

// Only the pointer is kept, so a helper has to outlive its use here. Whoever joins first is also
// asked first for a lead.
void AutoHuntEngine::Join(const HuntHelper& helper) {
  helpers_.push_back(&helper);
  finder_.Join(helper);
}

// Picked by the value of mode_, so the names have to stand in the order of Mode.
std::string_view AutoHuntEngine::ModeName() const {
  constexpr std::string_view Names[] = {"Fight", "Stopped", "Dead", "Travel", "Town"};
  return Names[static_cast<std::size_t>(mode_)];
}

std::string_view AutoHuntEngine::StateText() const {
  switch (mode_) {
    case Mode::Stopped:
      return "stopped";
    case Mode::Dead:
      return "waits to rise";
    case Mode::Travel:
      return "goes back";
    case Mode::Town:
      return errands_ ? trips_->StateText() : "goes to town";
    case Mode::Fight:
      return fight_.Target() != 0 ? "fights" : "looks around";
  }
  return "";
}

// ---- On and off

bool AutoHuntEngine::IsAllowed(HuntFeature kind) const {
  return app_.CheckAutoHuntAllowed(kind) == AutoHuntBlock::None;
}

bool AutoHuntEngine::IsStruck(const HuntSelf& self) const {
  return finder_.IsStruck(self, ground_, settings_.Macro(), now_) && app_.WeaponWorks();
}
bool AutoHuntEngine::IsStruck() const {
  const auto self = app_.Self();
  return self && IsStruck(*self);
}

void AutoHuntEngine::ToggleAutoHunt() {
  if (hunts_) {
    StopAutoHunt();
    app_.Say("HUNT_STOPPED");
  } else if (StartAutoHunt()) {
    app_.Say("HUNT_STARTED");
  }
}

// Sets up a fresh hunt, or shows why there can't be one and changes nothing. Whatever the last
// hunt learned of monsters, skills, loot and deaths is forgotten.
bool AutoHuntEngine::StartAutoHunt() {
  const AutoHuntBlock block = app_.CheckAutoHuntAllowed(HuntFeature::Hunt);
  const auto self = app_.Self();
  if (block != AutoHuntBlock::None || !self) {
    app_.ShowAutoHuntRefusal(HuntFeature::Hunt, self ? block : AutoHuntBlock::NotInWorld);
    return false;
  }
  const SavedWorldSpot& area = settings_.Town().Area;
  const HuntPlace spot{{area.X, area.Y}, area.Dungeon};
  // The saved area counts only within 200 m of him. One in another dungeon is endlessly far away
  // and so never counts; then he hunts around the place where he stands.
  hasArea_ = !isOrdered_ && area.Valid && DistanceBetween(spot, self->Place) <= AreaCounts;
  own_ = hasArea_ ? spot : self->Place;
  hadArea_ = hasArea_;
  if (!isOrdered_) ground_.Centre = own_;
  app_.TakeNewCentre();  // from before
  settings_.BeginWithPotions();
  finder_.Forget();
  skills_.Forget();
  loot_.Forget();
  death_.Forget();
  hunts_ = casts_ = true;
  hadDraughts_ = tookHeart_ = arrived_ = ownChoice_ = hurries_ = false;
  leaders_ = forsaken_ = 0;
  restocks_ = false;
  needsSeen_ = 0;
  idle_ = 0;
  // A monster that he faces already comes first.
  selected_ = app_.Monster(app_.Selected()) ? 0 : app_.Selected();
  yieldsUntil_ = next_ = 0;
  SetMode(Mode::Fight);
  return true;
}

// Gives the hunt a task's ground or, without an order, his own again. The own centre is put aside
// only at the first order: a second one that replaces it finds isOrdered_ set and doesn't
// overwrite what he goes back to.
void AutoHuntEngine::Take(std::optional<HuntGround> order) {
  if (!order && !isOrdered_) return;
  if (!isOrdered_) {
    own_ = ground_.Centre;
    hadArea_ = hasArea_;
  }
  isOrdered_ = order.has_value();
  hasArea_ = !order && hadArea_;
  ground_ = order ? std::move(*order) : HuntGround{.Centre = own_, .Kinds = {}, .Things = {}};
}

void AutoHuntEngine::StopAutoHunt() {
  // The walk and the blows are ended while hunts_ and the target still tell that there are any;
  // EndFight comes after them.
  if (hunts_) app_.StopWalking();
  if (hunts_ && fight_.Target() != 0) app_.BreakOff();
  EndFight();
  hunts_ = casts_ = restocks_ = huntedBefore_ = false;
  Take({});
  SetMode(Mode::Stopped);
}

// Notes whether he was hunting or only casting, so that ReturnHunt can put it back, and starts a
// hunt if none is on. Each loan needs its return. False means that the start was refused.
bool AutoHuntEngine::LendHunt() {
  huntedBefore_ = hunts_;
  castBefore_ = casts_ && !hunts_;
  return hunts_ || StartAutoHunt();
}

// He goes on where the task has led him, but for a town.
void AutoHuntEngine::ReturnHunt() {
  if (std::exchange(huntedBefore_, false) && hunts_) {
    EndFight();
    Take({});
    arrived_ = true;
    return;
  }
  StopAutoHunt();
  casts_ = castBefore_;
}

void AutoHuntEngine::SetAutoHuntFeature(HuntFeature kind, bool on) {
  if (kind == HuntFeature::Hunt) {
    if (on == hunts_) return;
    // Starting switches the casting on and stopping switches it off, so the player's own choice is
    // carried across either.
    const bool casts = casts_;
    on ? static_cast<void>(StartAutoHunt()) : StopAutoHunt();
    casts_ = casts;
    return;
  }
  const bool skills = kind == HuntFeature::SkillUse;
  if (skills && on == casts_) return;
  const AutoHuntBlock block = app_.CheckAutoHuntAllowed(kind);
  if (on && block != AutoHuntBlock::None) return app_.ShowAutoHuntRefusal(kind, block);
  skills ? static_cast<void>(casts_ = on) : settings_.Switch(kind, on);
}

void AutoHuntEngine::OnOtherCharacter() {
  hunts_ = casts_ = restocks_ = false;
  fight_.Begin(0, now_);
  finder_.Forget();
  skills_.Forget();
  loot_.Forget();
  death_.Forget();
  // Only another character clears what has been read. OnArrived leaves it alone, so a gate doesn't
  // make him pay for the same scroll twice within its minute.
  read_ = {};
  selected_ = leaders_ = forsaken_ = 0;
  lead_.reset();
  Take({});
  SetMode(Mode::Stopped);
}

// Forgets all that belonged to the old place, but leaves the hunt on. arrived_ puts off the look
// around until a tick finds him in the new world.
void AutoHuntEngine::OnArrived() {
  arrived_ = true;
  farthest_ = INFINITY;  // on this side of a gate
  town_.ChangePlace();
  fight_.Begin(0, now_);
  finder_.Forget();
  skills_.Forget();
  loot_.Forget();
  selected_ = 0;
}

void AutoHuntEngine::SetMode(Mode mode) {
  // What he has looked at while he couldn't hunt is no target for afterwards.
  if (mode_ == Mode::Town || mode_ == Mode::Dead) selected_ = app_.Selected();
  mode_ = mode;
  restocked_ = false;
  // trips_ may be null, but errands_ is set only with trips at hand; the flag is cleared first, so
  // End is called once.
  if (std::exchange(errands_, false)) trips_->End();
  strolled_ = looked_ = now_;
  // So far back that whatever waits for some time after them may happen at once.
  led_ = defends_ = -1e9;
  ways_ = 0;
  farthest_ = INFINITY;
}

void AutoHuntEngine::HearOwnHit(std::uint32_t target) {
  finder_.HearOwnHit(target);
  if (target == fight_.Target()) fight_.HearHit(now_);
}

// ---- A decision

void AutoHuntEngine::Tick(double now) {
  // Each return below ends this decision, so the order of the checks is the order of importance.
  // now_ is set even when nothing is due, for the events that are heard between two decisions.
  now_ = now;
  if ((!hunts_ && !casts_) || now < next_) return;
  next_ = now + Every;
  isFree_ = false;
  const auto self = app_.Self();
  if (!self) return;  // between two places
  if (!hunts_) return Help(*self);
  if (const auto block = app_.CheckAutoHuntAllowed(HuntFeature::Hunt);
      block != AutoHuntBlock::None) {
    // Stopped first, so that whoever hears Ended finds no hunt running.
    StopAutoHunt();
    app_.ShowAutoHuntRefusal(HuntFeature::Hunt, block);
    return Ended.Raise({RefusalKey(block), "TVM_W_AUTO_HUNT", {}});
  }
  if (self->Dead) {
    // The first tick after his death ends the fight and changes the mode; the ones that follow
    // only go on with the rising.
    if (!death_.IsDead()) {
      EndFight();
      SetMode(Mode::Dead);
    }
    return death_.Step(settings_.Macro().Revive(), now);
  }
  if (death_.IsDead()) return Rise(*self);
  if (std::exchange(arrived_, false)) LookAround(*self);
  if (errands_ && !self->Sits && !self->Rides && RunErrands()) return;
  if (app_.OthersLead()) {
    ownChoice_ = false;
    return fight_.Begin(0, now);
  }
  // The new centre is taken even during an order, and then dropped, or it would move his ground
  // once the task is over.
  if (const auto centre = app_.TakeNewCentre(); centre && !isOrdered_) {
    ground_.Centre = *centre;
    hasArea_ = restocks_ = false;
    SetMode(Mode::Fight);
  }
  if (!isOrdered_)
    ground_.Range = static_cast<float>(
        hasArea_ ? HuntRanges[static_cast<std::size_t>(settings_.Town().AreaRangeIndex)]
                 : settings_.Macro().Range());
  // Comes after the range has been set, since a lead may replace both the centre and the range.
  // During an order there is none.
  lead_ = AskForLead();
  if (lead_ && lead_->Centre) {
    ground_.Centre = *lead_->Centre;
    hasArea_ = false;
  }
  if (lead_ && lead_->Range > 0) ground_.Range = lead_->Range;
  // He stays on his horse only while the one he follows rides too; for anything else he has to get
  // off first.
  const bool isCarried =
      self->Rides && lead_ && lead_->Rides && (mode_ == Mode::Fight || mode_ == Mode::Travel);
  const bool mustGetOff = self->Rides && !isCarried;
  if ((self->Sits || mustGetOff) && now - posed_ >= PosesAgain) {
    posed_ = now;
    self->Sits ? app_.StandUp() : app_.GetOff();
  }
  if (self->Sits || mustGetOff || errands_) return;
  if (mode_ == Mode::Town) return GoToTown(*self);
  // Before the lead is heeded: a monster that the player picks sets ownChoice_, and that keeps the
  // leader's target from replacing it.
  HeedSelection();
  if (now_ < yieldsUntil_) return;
  if (isCarried) return GoAlong(*self);
  HeedLead();
  if (mode_ == Mode::Travel) return GoBack(*self);
  if (lead_ && lead_->Hurries) return GoAlong(*self);
  hurries_ = false;
  Hunt(*self);
}

std::optional<HuntLead> AutoHuntEngine::AskForLead() const {
  if (isOrdered_) return std::nullopt;
  for (const HuntHelper* helper : helpers_)
    if (auto lead = helper->Lead()) return lead;
  return std::nullopt;
}

// Each new target of the leader's is fought; then he stays with it. Two who lead each other would
// change places for ever: the one that he has left is fought only after this one.
void AutoHuntEngine::HeedLead() {
  const std::uint32_t target = lead_ ? lead_->Target : 0;
  // Say he fights 10 and the leader turns to 20: he faces 20, and 10 is the forsaken one. If the
  // leader then turns to 10, that is passed over for as long as 20 lives.
  if (target == 0 || target == leaders_ || ownChoice_ || now_ - heeded_ < HeedsAgain ||
      (target == forsaken_ && app_.Monster(fight_.Target())))
    return;
  leaders_ = target;
  heeded_ = now_;
  if (target == fight_.Target() || !app_.Monster(target)) return;
  forsaken_ = fight_.Target();
  EndFight();
  Face(target);
}

// Casts for a player who fights himself. The target is whatever monster the player has selected;
// none is looked for here, and the party gets no buffs, since that would change his selection.
void AutoHuntEngine::Help(const HuntSelf& self) {
  if (self.Dead || self.Busy || self.Reads || self.IsSent || !IsAllowed(HuntFeature::SkillUse))
    return;
  const auto target = app_.Monster(app_.Selected());
  if (target && target->Id != fight_.Target()) fight_.Begin(target->Id, now_);
  if (!target) fight_.Begin(0, now_);
  if (skills_.Waits(now_, false) || CastBuff() || !target) return;
  fight_.Step(self, *target, settings_.Macro(), false, true, now_);
}

// One step of the hunt, with the first thing that has something to do ending it. Buffs go before
// blows, and looking for a new target comes last, once there is nothing to fight, to fetch or to
// pick up.
void AutoHuntEngine::Hunt(const HuntSelf& self) {
  if (self.Reads) return;  // the player does
  if (Despairs(self)) return;
  if (!self.Busy && KeepsUp(self)) return loot_.BreakOff();
  if (Fight(self)) return loot_.PutOff();
  if (self.Busy || Restocks()) return;
  // Where one comes after the other he would leave all of it: he stoops between two of them.
  const bool struck = IsStruck(self);
  if ((!struck || self.Health >= Bearable) &&
      loot_.Step(self, settings_.Macro().PickLoot, ground_.Things,
                 struck ? LootPicker::AtHisFeet : LootPicker::Reach, now_))
    return;
  ChooseTarget(self, false);
  if (fight_.Target() == 0) return Stroll(self);
  if (!KeepsUp(self)) Fight(self);  // some buffs wait for a fight
}

// The player goes first: a monster that he faces is the next target, and at anybody else he may
// look for a while.
void AutoHuntEngine::HeedSelection() {
  const std::uint32_t selected = app_.Selected();
  // selected_ holds the last selection that was heeded or that the engine made itself, so only a
  // change by the player gets past this line.
  if (selected == 0 || std::exchange(selected_, selected) == selected) return;
  if (app_.Monster(selected)) {
    fight_.Begin(selected, now_);
    ownChoice_ = true;
    defends_ = now_;
  } else {
    yieldsUntil_ = now_ + Yields;
  }
}

// True if a buff or a scroll was used in this step, so that the caller does nothing else with it.
bool AutoHuntEngine::KeepsUp(const HuntSelf&) {
  if (casts_ && IsAllowed(HuntFeature::SkillUse) && !skills_.Waits(now_, false) &&
      (CastBuff() || BuffParty()))
    return true;
  if (now_ - scrolled_ < ScrollsAgain || !IsAllowed(HuntFeature::BuffScrolls)) return false;
  // Set before the town is asked about, so that a refusal, too, waits a second.
  scrolled_ = now_;
  if (app_.IsInTown()) return false;  // they would run out before he is in his field
  const std::vector<std::uint32_t>& scrolls = settings_.Macro().Scrolls;
  for (std::size_t i = 0; i < std::min(scrolls.size(), read_.size()); ++i) {
    // The wait belongs to the place in the list and the scroll in it: another scroll put there is
    // tried at once.
    if (read_[i].Item == scrolls[i] && now_ < read_[i].Until) continue;
    if (!app_.UseBuffScroll(scrolls[i])) continue;
    read_[i] = {scrolls[i], now_ + ReadsAgain};
    return true;
  }
  return false;
}

bool AutoHuntEngine::CastBuff() {
  const MacroSettings& macro = settings_.Macro();
  for (const std::uint32_t skill : macro.BuffSkills) {
    const bool waitsForFight =
        fight_.Target() == 0 && std::ranges::find(macro.FightOnly, skill) != macro.FightOnly.end();
    if (waitsForFight || skill == 0 || app_.HasBuff(skill) || !skills_.IsReady(skill, now_))
      continue;
    const bool asked = skills_.Ask(skill, now_);
    skills_.Rest(skill, now_);  // two that end each other would take turns for ever
    if (asked) return true;
  }
  return false;
}

bool AutoHuntEngine::BuffParty() {
  if (!IsAllowed(HuntFeature::PartyBuffs)) return false;
  for (const PartyBuffSettings::Row& row : settings_.PartyBuffs().Rows) {
    if (!skills_.IsReady(row.Skill, now_)) continue;
    const std::uint32_t member = app_.MemberFor(row.Skill, row.Member, row.ForDead);
    if (member == 0) continue;
    const std::uint32_t before = app_.Selected();
    // A cast goes to whoever is selected, so the member is selected for it and the old selection
    // put back before anything returns. selected_ stays as it was, so HeedSelection doesn't take
    // this for a choice of the player's.
    app_.Select(member);
    const bool asked = skills_.Ask(row.Skill, now_);
    skills_.Rest(row.Skill, now_);
    app_.Select(before);
    if (asked) return true;
  }
  return false;
}

bool AutoHuntEngine::Fight(const HuntSelf& self) {
  if (fight_.Target() == 0) return false;
  const auto target = app_.Monster(fight_.Target());
  // A target that is gone counts as a kill only if he has hit it lately; otherwise it may have
  // gone out of view or died by others.
  if (!target && fight_.HitLately(now_)) HearKill();
  // What the player has picked himself is fought without asking the finder whether it is still
  // worth it.
  if (!target || (!ownChoice_ && !finder_.MayGoOn(*target, ground_, now_))) {
    if (target) {  // or he goes on striking it, and runs there for it
      app_.BreakOff();
      app_.StopWalking();
    }
    EndFight();
    return false;
  }
  // selected_ changes along with it, or the next tick would take this for the player's choice.
  if (app_.Selected() != target->Id) app_.Select(selected_ = target->Id);
  const MacroSettings& macro = settings_.Macro();
  const bool casts = casts_ && IsAllowed(HuntFeature::SkillUse);
  if (self.MayRage && BerserkIsFor(macro.BerserkIndex, MonsterSort::Of(target->Rarity)) &&
      now_ - raged_ >= Yields) {
    raged_ = now_;
    app_.Rage();
  }
  if (fight_.Step(self, *target, macro, true, casts, now_)) return true;
  // The fight has given up on it. Without this the finder could choose the same monster again in
  // the next step.
  finder_.LeaveAlone(target->Id, now_);
  EndFight();
  return false;
}

void AutoHuntEngine::EndFight() {
  // Read before the fight ends, to tell afterwards whether the selection is still this monster. If
  // the player has meanwhile selected somebody else, that stays.
  const std::uint32_t target = fight_.Target();
  fight_.End();
  ownChoice_ = false;
  strolled_ = now_;
  if (target == 0 || app_.Selected() != target) return;
  app_.Select(0);
  selected_ = 0;
}

void AutoHuntEngine::ChooseTarget(const HuntSelf& self, bool attackersOnly) {
  const std::uint32_t target =
      finder_.Choose(self, ground_, settings_.Macro(), now_, attackersOnly);
  if (target != 0) Face(target);
}

// Ends a walk along a led way, begins the fight and selects the target. ownChoice_ goes off, so
// the finder may call him away from it again.
void AutoHuntEngine::Face(std::uint32_t target) {
  if (app_.IsLed()) app_.StopWalking();
  fight_.Begin(target, now_);
  ownChoice_ = false;
  if (app_.Selected() != target) app_.Select(target);
  selected_ = target;
}

// Nobody is there: back to the middle, and about the field, where others may come into view. He
// keeps away from whoever strikes him from where he doesn't get.
void AutoHuntEngine::Stroll(const HuntSelf& self) {
  if (lead_ && lead_->Centre) {
    isFree_ = true;
    return;
  }
  if (self.Walks || app_.IsLed() || ground_.Range <= 0) return;  // or he is to stay there
  const float away = DistanceBetween(self.Place, ground_.Centre);
  // With a range of 50 m he still strolls at 80 m from the centre; farther away, he travels back.
  if (away > ground_.Range + LostFrom) return SetMode(Mode::Travel);
  const auto shelterAt = [this](Vec2 place) {
    // More than 25 m from danger is no better than 25, so any such place is as good as another and
    // the search below may end at the first.
    return std::min(finder_.ShelterAt(place, now_), ArrowsFly);
  };
  if (settings_.Macro().ReturnToCentre && away > AwayFromCentre && now_ - led_ >= StrollsAfter &&
      shelterAt(ground_.Centre.At) == ArrowsFly) {
    led_ = strolled_ = now_;
    if (app_.IsWayOpen(ground_.Centre.At)) return app_.WalkTo(ground_.Centre.At);
    return app_.LeadTo(ground_.Centre, 0);
  }
  float shelter = shelterAt(self.Place.At);
  // Under fire he looks for another place after 1 s, otherwise after 5.
  if (now_ - strolled_ < (shelter < ArrowsFly ? FleesAfter : StrollsAfter)) return;
  strolled_ = now_;
  std::optional<Vec2> goal;
  constexpr int Tries = 8;
  for (int i = 0; i < Tries && !(goal && shelter == ArrowsFly); ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * app_.Chance();
    // The root spreads the points evenly over the field; without it they would crowd around the
    // centre. A chance of 0.25 gives half the range.
    const float far = ground_.Range * std::sqrt(app_.Chance());
    const Vec2 point = ground_.Centre.At + Vec2(std::cos(angle), std::sin(angle)) * far;
    const float there = shelterAt(point);
    // A point has to be at least as sheltered as the best so far, beginning with where he stands,
    // so fleeing never takes him to a worse one.
    if (there < shelter || !app_.IsWayOpen(point)) continue;
    shelter = there;
    goal = point;
  }
  if (goal) app_.WalkTo(*goal);
}

// Only a hunt that has had health potions can run out of them; one begun without any goes on.
bool AutoHuntEngine::IsDry() const {
  const PotionSettings& potion = settings_.Macro().Potion;
  return potion.On && potion.Hp && hadDraughts_ && app_.HealthDraughts() == 0;
}

bool AutoHuntEngine::Despairs(const HuntSelf& self) {
  // Has to come before IsDry, which relies on it.
  hadDraughts_ |= app_.HealthDraughts() > 0;
  const bool works = app_.WeaponWorks();
  if (!works || IsDry()) {
    // For a broken weapon the trip only has to be possible; for potions it has to be worth it as
    // well. Otherwise he leaves for town.
    const bool mayGo = trips_ && trips_->MayGo() && (!works || trips_->IsWorthIt());
    mayGo ? SetOutToRestock() : LeaveForTown("HUNT_SUPPLIES");
    return true;
  }
  // A phone that wakes him seldom lets him do little: that isn't his fault.
  constexpr double LongestStep = 1;
  // Woken after 30 s, he is charged with 1 s and not with 30.
  idle_ += std::min(now_ - std::exchange(looked_, now_), LongestStep);
  const bool atHome = DistanceBetween(self.Place, ground_.Centre) <= ground_.Range + LostFrom;
  // An empty field is no failure: the time counts only if there was something to fight or he is
  // away from his ground.
  if (atHome && fight_.Target() == 0 && !finder_.SawAny()) idle_ = 0;
  if (idle_ >= Despair) {
    LeaveForTown("HUNT_NO_KILLS");
    return true;
  }
  // After 5 minutes without success he forgets his failures and goes back to the centre, once
  // until tookHeart_ is cleared; at 15 minutes the check above sends him to town.
  if (idle_ < TakesHeart || std::exchange(tookHeart_, true)) return false;
  finder_.ForgetFailures();
  EndFight();
  SetMode(Mode::Travel);
  return true;
}

}  // namespace automation
