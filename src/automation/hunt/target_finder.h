#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"
#include "automation/hunt/hunt_helper.h"

namespace automation {

struct MacroSettings;

// Where he hunts, and what for.
struct HuntGround {
  HuntPlace Centre;
  float Range = 20;                   // m
  std::vector<std::uint32_t> Kinds;   // of monsters; empty: whatever his settings say
  std::vector<std::uint32_t> Things;  // kinds that he fetches in any case
};

// Whom to fight next: those who strike him, then those who strike his party, then whoever is
// nearest. Part of the `AutoHuntEngine`.
class TargetFinder {
 public:
  explicit TargetFinder(AutoHuntCallbacks& app) : app_(app) {}

  void Join(const HuntHelper& helper) { helpers_.push_back(&helper); }

  void Forget();
  void HearBlow(std::uint32_t striker, double now);  // at the own character
  bool StrikesUs(std::uint32_t id, double now) const;
  // By anybody whom he may and can fight. Whoever asks whether he has to defend himself asks here.
  bool IsStruck(const HuntSelf& self, const HuntGround& ground, const MacroSettings& settings,
                double now) const;
  // How far it is from there to whoever strikes him though he doesn't get at them; endless: nobody
  // does.
  float ShelterAt(engine::Vec2 place, double now) const;
  // He couldn't be got at.
  void LeaveAlone(std::uint32_t id, double now);
  void ForgetFailures() { failed_.clear(), archers_.clear(); }
  void HearOwnHit(std::uint32_t id);  // he can be got at after all

  // 0: nobody. `attackersOnly`: he is on his way.
  std::uint32_t Choose(const HuntSelf& self, const HuntGround& ground,
                       const MacroSettings& settings, double now, bool attackersOnly = false);
  bool MayGoOn(const HuntMonster& target, const HuntGround& ground, double now) const;
  bool SawAny() const { return sawAny_; }  // at the last choice, be they out of reach

 private:
  struct Note {
    std::uint32_t Id;
    double Until;
  };
  struct Candidate {
    std::uint32_t Id;
    engine::Vec2 At;
    int Rank;
    float Distance;
  };
  // By his settings, wherever it grazes; another question is whether he gets at it.
  bool MayFight(const HuntMonster& one, const HuntSelf& self, const HuntGround& ground,
                const MacroSettings& settings, double now) const;
  TargetWord WordOf(const HuntMonster& monster) const;
  static bool Has(const std::vector<Note>& notes, std::uint32_t id, double now);
  static void Put(std::vector<Note>& notes, std::uint32_t id, double until, double now);

  AutoHuntCallbacks& app_;
  std::vector<const HuntHelper*> helpers_;  // the first who says something is right
  std::vector<Note> strikers_, failed_;
  std::vector<Note> archers_;  // strike him from where he doesn't get
  std::vector<HuntMonster> monsters_;
  std::vector<Candidate> candidates_;
  bool sawAny_ = false;
};

}  // namespace automation
