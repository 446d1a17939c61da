#include "engine/preferences/trial.h"

#include <algorithm>
#include <vector>

#include "engine/preferences/preferences.h"

namespace engine {
namespace {

std::vector<const Preferences*> tried;

}  // namespace

PreferencesTrial::PreferencesTrial(Preferences& stored) : stored_(stored) {
  for (const std::string& key : stored.KeysFrom("")) {
    // A number reads as the default of a text.
    const bool isNumber = stored.Text(key, "a") != stored.Text(key, "b");
    if (isNumber)
      before_[key] = stored.Number(key);
    else
      before_[key] = stored.Text(key);
  }
  tried.push_back(&stored);
}

PreferencesTrial::~PreferencesTrial() {
  for (const std::string& key : stored_.KeysFrom(""))
    if (!before_.contains(key)) stored_.Delete(key);
  for (const auto& [key, value] : before_)
    if (const auto* number = std::get_if<std::int32_t>(&value))
      stored_.SetNumber(key, *number);
    else
      stored_.SetText(key, std::get<std::string>(value));
  tried.erase(std::ranges::find(tried, &stored_));
}

bool PreferencesTrial::IsOn(const Preferences& stored) {
  return std::ranges::find(tried, &stored) != tried.end();
}

}  // namespace engine
