/*
 * Lets preferences be changed for a while and then puts them back, by comparing copies of all
 * values. A trial takes one copy when it begins and one when it ends, and `ReturnValues` writes
 * back only the keys that differ. `Preferences::Save` asks `IsOn`, which looks through `tried`,
 * and writes nothing meanwhile.
 */
#include "engine/preferences/trial.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/preferences/preferences.h"

namespace engine {
namespace {

// One entry for each trial: two of the same preferences enter it twice, and `IsOn` holds until
// both are gone.
std::vector<const Preferences*> tried;

}  // namespace

StoredValues ValuesOf(const Preferences& stored) {
  StoredValues values;
  for (const std::string& key : stored.KeysFrom("")) {
    // A number reads as the default of a text.
    if (stored.Text(key, "a") != stored.Text(key, "b"))
      values[key] = stored.Number(key);
    else
      values[key] = stored.Text(key);
  }
  return values;
}

void ReturnValues(Preferences& stored, const StoredValues& before, const StoredValues& then,
                  const StoredValues& now) {
  const auto in = [](const StoredValues& values, const std::string& key) {
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
  };
  StoredValues all = before;
  // Only the keys of `all` count. Those of `then` join so that keys new since `before` are
  // deleted.
  all.insert(then.begin(), then.end());
  for (const auto& [key, any] : all) {
    const auto value = in(before, key);
    // Skips keys that didn't change, and those that changed again after `then`.
    if (value == in(then, key) || in(then, key) != in(now, key)) continue;
    if (!value)
      stored.Delete(key);
    else if (const auto* number = std::get_if<std::int32_t>(&*value))
      stored.SetNumber(key, *number);
    else
      stored.SetText(key, std::get<std::string>(*value));
  }
}

PreferencesTrial::PreferencesTrial(Preferences& stored)
    : stored_(stored), before_(ValuesOf(stored)) {
  tried.push_back(&stored);
}

PreferencesTrial::~PreferencesTrial() {
  const StoredValues now = ValuesOf(stored_);
  ReturnValues(stored_, before_, now, now);
  tried.erase(std::ranges::find(tried, &stored_));
}

bool PreferencesTrial::IsOn(const Preferences& stored) {
  return std::ranges::find(tried, &stored) != tried.end();
}

}  // namespace engine
