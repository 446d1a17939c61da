/*
 * Reads launch words against the table of known switch names. Each public lookup first checks
 * through MustKnow that its name has a row, so a mistyped name in the code throws instead of
 * looking like an absent switch.
 */
#include "app/start/words.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "app/start/launch_switches.h"
#include "engine/platform/texts.h"

namespace app {

Words::Words(std::vector<std::string> all, const LaunchSwitches& names)
    : all_(std::move(all)), names_(&names) {}

// A leading dash alone makes no name: "-5" has no row, so it can still be a value.
bool Words::IsName(std::string_view word) const {
  return word.starts_with('-') && std::ranges::any_of(names_->Rows(), [word](const SwitchRow& row) {
           return engine::EqualIgnoringCase(row.Name, word);
         });
}

Words Words::For(std::string_view name) const {
  Words his = *this;
  his.name_ = name;
  return his;
}

void Words::MustKnow(std::string_view name) const {
  if (!IsName(name))
    throw std::logic_error("the launch switch " + std::string(name) + " has no row");
}

bool Words::Has(std::string_view name) const {
  MustKnow(name);
  return std::ranges::find(all_, name) != all_.end();
}

std::optional<std::string> Words::ValueOf(std::string_view name) const {
  MustKnow(name);
  // Only the first match counts, and the last word has nothing behind it.
  for (std::size_t i = 0; i + 1 < all_.size(); ++i) {
    if (!engine::EqualIgnoringCase(all_[i], name)) continue;
    const std::string& behind = all_[i + 1];
    return IsName(behind) ? std::nullopt : std::optional(behind);
  }
  return std::nullopt;
}

}  // namespace app
