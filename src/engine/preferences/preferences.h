#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

// Small values that outlive the app: numbers and texts by key. Keys hold any characters. Changes
// reach the file with `Save`, which only its owner can read. Owned by the `Engine`; main thread
// only.
class Preferences {
 public:
  // A missing file is an empty one. Throws when it can't be read.
  explicit Preferences(std::filesystem::path file);

  bool Has(std::string_view key) const { return values_.find(key) != values_.end(); }
  // The default also stands for a value of the other kind.
  std::int32_t Number(std::string_view key, std::int32_t otherwise = 0) const;
  std::string Text(std::string_view key, std::string otherwise = {}) const;
  void SetNumber(std::string_view key, std::int32_t value) { Set(key, value); }
  void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
  void Delete(std::string_view key);
  std::vector<std::string> KeysFrom(std::string_view beginning) const;  // all that begin so

  // Replaces the file as a whole: whoever ends the app meanwhile leaves the old one or the new one.
  // A full disk ends no deed: what fails is logged, once until it works again, and the values stay
  // for the next call.
  void Save();

 private:
  using Value = std::variant<std::int32_t, std::string>;
  void Set(std::string_view key, Value value);

  std::filesystem::path file_;
  std::map<std::string, Value, std::less<>> values_;
  bool changed_ = false;
  bool failed_ = false;  // the last time
};

}  // namespace engine
