/*
 * Keeps one character's ticked monsters as a sorted set and turns them into stored text and back,
 * so the ids are written in ascending order.
 */
#include "features/alerts/unique_alert_selection.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace features {

void UniqueAlertSelection::Load(std::string character, std::string_view text) {
  character_ = std::move(character);
  ticked_.clear();
  // From "1954,x,1982" the "x" becomes 0, which SetTicked ignores; both numbers stay. Zero is
  // therefore no usable id.
  for (const std::string_view part : engine::Split(text, ','))
    SetTicked(engine::ParseInteger<std::uint32_t>(engine::Trim(part)).value_or(0), true);
}

void UniqueAlertSelection::SetTicked(std::uint32_t refId, bool on) {
  if (refId == 0) return;
  if (on)
    ticked_.insert(refId);
  else
    ticked_.erase(refId);
}

std::string UniqueAlertSelection::TickedText() const {
  return fmt::format("{}", fmt::join(ticked_, ","));
}

std::string UniqueAlertSelection::KeyFor(std::string_view character) {
  return fmt::format("tornvale.uniquealerts.{}", character);
}

}  // namespace features
