#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>

namespace engine {

class Preferences;

// All of them at one moment.
using StoredValues = std::map<std::string, std::variant<std::int32_t, std::string>>;
StoredValues ValuesOf(const Preferences& stored);
// Takes back what has changed from the first of these moments to the second, and was still so at
// the third.
void ReturnValues(Preferences& stored, const StoredValues& before, const StoredValues& then,
                  const StoredValues& now);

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
  const StoredValues before_;
};

}  // namespace engine
