#pragma once

#include <cstdint>
#include <map>
#include <string_view>

namespace realm {

struct PracticeCharacter;

// Everybody who can be in the world, whether he is or not, by a number that he keeps for good:
// unique ids change with each login, and names by a scroll. Part of the `Realm`.
class CharacterRoll {
 public:
  void Add(PracticeCharacter& one);  // he stays where he is in memory
  void Remove(const PracticeCharacter& one);

  template <class Do>
  void Each(Do what) const {
    for (const auto& [number, one] : all_) what(*one);
  }
  // Null: there is no such one, or no more.
  PracticeCharacter* Find(std::uint32_t number) const;
  PracticeCharacter* Find(std::string_view name) const;
  std::uint32_t LastNumber() const { return last_; }  // of whoever came last, there or not

 private:
  std::map<std::uint32_t, PracticeCharacter*> all_;
  std::uint32_t last_ = 0;
};

}  // namespace realm
