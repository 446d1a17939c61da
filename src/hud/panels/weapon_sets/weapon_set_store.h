#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace hud {

// What both hands hold, by item; 0: nothing.
struct WeaponSet {
  std::uint32_t Weapon = 0, Shield = 0;
  bool Empty() const { return Weapon == 0 && Shield == 0; }
  bool operator==(const WeaponSet&) const = default;
};

// The three sets of a character, counted from 0. One of them is the active one. A set that doesn't
// exist reads as an empty one.
class WeaponSetStore {
 public:
  static constexpr int Count = 3;

  // "1;3412;0;3398": the active one, the weapons, and the shields where there are any. Whatever
  // isn't written so reads as new sets.
  static WeaponSetStore ParseWeaponSets(std::string_view text);
  std::string FormatWeaponSets() const;

  int Active() const { return active_; }
  WeaponSet At(int set) const { return IsSet(set) ? sets_[Index(set)] : WeaponSet{}; }
  bool SelectSet(int set);  // false: it is, or there is none
  // A weapon lies in one set only, a shield in as many as it likes.
  void SetWeapon(int set, std::uint32_t weapon);
  void SetShield(int set, std::uint32_t shield);
  void ClearShield(int set);
  void ClearSet(int set);
  bool MoveShield(int from, int to);  // false: nothing has moved

 private:
  static bool IsSet(int set) { return set >= 0 && set < Count; }
  static std::size_t Index(int set) { return static_cast<std::size_t>(set); }
  WeaponSet& Changed(int set);  // throws where there is none

  std::array<WeaponSet, Count> sets_;
  int active_ = 0;
};

}  // namespace hud
