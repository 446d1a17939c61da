#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>

namespace features {

// The unique monsters that a character wants to hear of when they appear somewhere.
class UniqueAlertSelection {
 public:
  // What was stored of it; parts that are no number are skipped.
  void Load(std::string character, std::string_view text);
  const std::string& Character() const { return character_; }  // empty: nobody yet
  bool IsTicked(std::uint32_t refId) const { return ticked_.contains(refId); }
  void SetTicked(std::uint32_t refId, bool on);
  std::string TickedText() const;  // "1954,1982"
  static std::string KeyFor(std::string_view character);

 private:
  std::string character_;
  std::set<std::uint32_t> ticked_;
};

}  // namespace features
