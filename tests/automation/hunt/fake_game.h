/*
 * Takes the game's place behind the hunt engine's callbacks. Orders to move or fight only set
 * Struck, Goal or Led; Pass then carries them out step by step and reports back through OnHit and
 * OnCast. Requests are also written down in Casts, Wanted, Read, Said and Deeds, for tests to
 * compare. HuntBeside ties game, settings and engine together and moves the game before each tick
 * of the engine, so what the engine orders in a tick is carried out in the next step.
 */
#pragma once

#include <algorithm>
#include <glm/geometric.hpp>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace tests {

// A game of points on a plain: who is told to strike runs there and hits once a second, and three
// hits kill. The test decides what goes wrong.
struct FakeGame : automation::AutoHuntCallbacks {
  using Vec2 = engine::Vec2;
  struct Beast {
    Vec2 At;
    int Hits = 3;
    std::uint8_t Rarity = 0;
    // Without Reachable he neither runs to it nor hits it. Without Open only a way that ends
    // exactly at its place is closed.
    bool Reachable = true, Open = true;
    std::uint32_t Kind = 0;
  };

  automation::HuntSelf Me;
  bool World = true, Hand = false, Weapon = true, Scroll = false, InTown = false;
  // With false a cast is still accepted and listed, but OnCast never comes.
  bool AnswersCasts = true;
  int Draughts = 0, Kills = 0;
  float Luck = 0.5f;
  std::map<std::uint32_t, Beast> Beasts;
  std::map<std::uint32_t, Vec2> Things;
  std::set<std::uint32_t> Stuck;  // things that nobody gets
  float Wall = INFINITY;          // no straight way leads so far to the east
  std::set<std::uint32_t> Ready, Buffs;
  std::vector<std::uint32_t> Slots;  // skills
  bool Watched = false, ByHand = false;
  double RisesIn = 0;  // as he was told
  std::optional<automation::HuntPlace> Town, Led;
  std::optional<Vec2> Goal;
  Vec2 Door{0};  // of the only dungeon
  // With false LeadTo sets no Led. Switched off while he is being led, it holds him where he is,
  // and IsLed stays true.
  bool LedArrives = true;
  automation::AutoHuntBlock Block = automation::AutoHuntBlock::None;
  std::uint32_t Faced = 0, Struck = 0;
  std::map<std::uint32_t, automation::HuntStriker> Strikers;
  std::string LeadersName;
  automation::HuntLeader Leader;
  std::vector<std::uint32_t> Casts, Wanted, Read;
  std::vector<std::string> Said, Deeds;
  std::function<void()> OnHit = [] {}, OnCast = [] {};

  // Being led goes before walking, and walking before fighting, so a beast he is told to strike on
  // the way has to wait. Only At changes here: no walk takes him into another dungeon.
  void Pass(double seconds) {
    const auto go = [&](Vec2 to) {
      constexpr float Speed = 5;
      const Vec2 way = to - Me.Place.At;
      const float step = Speed * static_cast<float>(seconds), length = glm::length(way);
      // The last step lands exactly on the goal. A step of 0.1 s covers 0.5, and with no way left
      // the division by length isn't reached.
      Me.Place.At = length <= step ? to : Me.Place.At + way * (step / length);
      return length <= step;
    };
    // Cleared before the call, so that a cast made from within OnCast is answered in the next step
    // and not lost.
    if (std::exchange(asked_, false)) OnCast();
    Me.Walks = false;
    if (Led) {
      if (LedArrives && go(Led->At)) Led.reset();
    } else if (Goal) {
      Me.Walks = !go(*Goal);
      if (!Me.Walks) Goal.reset();
    } else if (const auto beast = Beasts.find(Struck); beast != Beasts.end()) {
      if (!beast->second.Reachable) return;
      if (glm::distance(beast->second.At, Me.Place.At) > 1.5f) {
        go(beast->second.At);
        return;
      }
      // Counts only time spent within reach, and a change of target doesn't reset it. Ten steps of
      // 0.1 add up to slightly less than 1 in doubles, so the blow falls on the eleventh.
      if ((since_ += seconds) < 1) return;
      since_ = 0;
      Hit(Struck);
    }
    // Only the last thing asked for is taken, from any distance. While he runs to a beast or waits
    // for his next blow, the returns above skip this.
    std::erase_if(Things, [&](const auto& thing) {
      return !Wanted.empty() && thing.first == Wanted.back() && !Stuck.contains(thing.first);
    });
  }
  // OnHit comes first, while the beast is still there, and mustn't remove it: operator[] would
  // make a new one with three hits. After a kill Struck keeps the old id, which Pass then no
  // longer finds.
  void Hit(std::uint32_t id) {
    OnHit();
    if (--Beasts[id].Hits > 0) return;
    Beasts.erase(id);
    ++Kills;
  }

  automation::AutoHuntBlock CheckAutoHuntAllowed(automation::HuntFeature) const override {
    return Block;
  }
  void ShowAutoHuntRefusal(automation::HuntFeature, automation::AutoHuntBlock block) override {
    Said.emplace_back(NameOf(block));
  }
  void Say(std::string_view key, std::string_view) override { Said.emplace_back(key); }
  float Chance() override { return Luck; }

  std::optional<automation::HuntSelf> Self() const override {
    return World ? std::optional(Me) : std::nullopt;
  }
  bool OthersLead() override { return Hand; }
  std::optional<automation::HuntPlace> TakeNewCentre() override { return {}; }
  void ListMonsters(std::vector<automation::HuntMonster>& into) const override {
    for (const auto& [id, beast] : Beasts) into.push_back(*Monster(id));
  }
  std::optional<automation::HuntMonster> Monster(std::uint32_t id) const override {
    const auto found = Beasts.find(id);
    if (found == Beasts.end()) return std::nullopt;
    return automation::HuntMonster{.Id = id,
                                   .Kind = found->second.Kind,
                                   .At = found->second.At,
                                   .Rarity = found->second.Rarity};
  }
  void ListThings(std::vector<automation::HuntThing>& into, float reach) const override {
    for (const auto& [id, at] : Things)
      if (glm::distance(at, Me.Place.At) <= reach) into.push_back({.Id = id, .Kind = id, .At = at});
  }
  bool IsThere(std::uint32_t id) const override {
    return Beasts.contains(id) || Things.contains(id);
  }
  bool IsWayOpen(Vec2 to) const override {
    return to.x < Wall && std::ranges::none_of(Beasts, [&](const auto& beast) {
             return !beast.second.Open && beast.second.At == to;
           });
  }

  std::uint32_t Selected() const override { return Faced; }
  void Select(std::uint32_t id) override { Faced = id; }
  void Strike(std::uint32_t id) override {
    Struck = id;
    Goal.reset();
    Deeds.emplace_back("strike");
  }
  void BreakOff() override { Struck = 0; }
  bool MayCast(std::uint32_t skill) const override { return Ready.contains(skill); }
  bool Cast(std::uint32_t skill) override {
    Casts.push_back(skill);
    asked_ = AnswersCasts;
    return true;
  }
  bool HasBuff(std::uint32_t skill) const override { return Buffs.contains(skill); }
  std::vector<std::uint32_t> SlotAttacks() const override { return Slots; }
  void Rage() override { Deeds.emplace_back("rage"); }
  std::uint32_t MemberFor(std::uint32_t, std::string_view, bool) const override { return 0; }

  automation::HuntStriker StrikerBehind(std::uint32_t id) const override {
    const auto known = Strikers.find(id);
    return known == Strikers.end() ? automation::HuntStriker() : known->second;
  }
  std::string PartyLeader() const override { return LeadersName; }
  automation::HuntLeader FindLeader(std::string_view name) const override {
    return name == LeadersName ? Leader : automation::HuntLeader();
  }

  // Walks is set at once, so whoever asks Self before the next step already sees him walking.
  void WalkTo(Vec2 point) override {
    Struck = 0;
    Goal = point;
    Me.Walks = true;
  }
  // Towards a place in another dungeon he is led only as far as Door; a place on land is taken as
  // it is.
  void LeadTo(const automation::HuntPlace& to, float) override {
    Struck = 0;
    Goal.reset();
    if (LedArrives) Led = to.Dungeon == Me.Place.Dungeon ? to : OnLand(to);
    Deeds.emplace_back("lead");
  }
  bool IsLed() const override { return Led.has_value(); }
  void StopWalking() override {
    Led.reset();
    Goal.reset();
  }
  void StandUp() override { Me.Sits = false; }
  void GetOff() override { Me.Rides = false; }
  void GetOn() override { Me.Rides = true; }
  automation::HuntPlace OnLand(const automation::HuntPlace& place) const override {
    return place.Dungeon == 0 ? place : automation::HuntPlace{Door};
  }
  std::optional<automation::HuntPlace> NearestTown() const override { return Town; }
  bool IsInTown() const override { return InTown; }

  void PickUp(std::uint32_t id) override { Wanted.push_back(id); }
  bool PetPicks() const override { return false; }
  int HealthDraughts() const override { return Draughts; }
  bool WeaponWorks() const override { return Weapon; }
  bool HasReturnScroll() const override { return Scroll; }
  bool ReadReturnScroll() override {
    Deeds.emplace_back("scroll");
    return Scroll;
  }
  bool UseBuffScroll(std::uint32_t item) override {
    Read.push_back(item);
    return true;
  }

  bool IsWatched() const override { return Watched; }
  bool LeavesRising(automation::ReviveChoice, double seconds) override {
    RisesIn = seconds;
    return ByHand;
  }
  bool HasLifeScroll() const override { return false; }
  bool UseLifeScroll() override { return false; }
  // Without a town he rises where he fell.
  void Rise() override {
    Deeds.emplace_back("rise");
    Me.Dead = false;
    if (Town) Me.Place = *Town;
  }
  void AcceptCall() override {}

 private:
  double since_ = 0;
  bool asked_ = false;
};

// Stored, Settings and Engine are each built from members above them, so the order of declaration
// must stay. The handlers hold this, so a copy would go on telling the first one's engine.
struct HuntBeside {
  TemporaryFolder Folder;
  engine::Preferences Stored{Folder.Path() / "stored"};
  FakeGame Game;
  automation::HuntSettings Settings{Stored};
  automation::AutoHuntEngine Engine{Game, Settings};
  double Now = 0;

  HuntBeside() {
    Settings.Load("Aldis");
    Game.OnHit = [this] { Engine.HearOwnHit(Game.Struck); };
    Game.OnCast = [this] { Engine.HearCastBegun(); };
  }
  // Steps add up in doubles, so it may go one step past the time given: Pass(1) from 0 takes
  // eleven steps.
  void Pass(double seconds, double step = 0.1) {
    for (double end = Now + seconds; Now < end;) {
      Now += step;
      Game.Pass(step);
      Engine.Tick(Now);
    }
  }
  void Change(const std::function<void(automation::MacroSettings&)>& how) {
    automation::MacroSettings settings = Settings.Macro();
    how(settings);
    Settings.AdoptMacroSettings(settings);
  }
};

}  // namespace tests
