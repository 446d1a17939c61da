#pragma once

#include <map>
#include <string>
#include <variant>

namespace engine {

class Preferences;

// As long as it is there, nothing reaches the file of the preferences; then all values are those of
// before. Main thread only.
class PreferencesTrial {
 public:
  explicit PreferencesTrial(Preferences& stored);
  PreferencesTrial(const PreferencesTrial&) = delete;
  ~PreferencesTrial();

  static bool IsOn(const Preferences& stored);

 private:
  Preferences& stored_;
  std::map<std::string, std::variant<std::int32_t, std::string>> before_;
};

}  // namespace engine
