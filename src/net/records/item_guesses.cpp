#include "net/records/item_guesses.h"

#include <algorithm>

namespace net {
namespace {

constexpr RecordTables::ItemKind Shapes[] = {{1, false}, {3, false}, {3, true}, {2, false}};
// No body may hold up a frame.
constexpr std::size_t MostBytesRead = 4 << 20;

}  // namespace

ItemGuesses::ItemGuesses(const RecordTables& known, std::size_t bodySize)
    : known_(known), triesLeft_(MostBytesRead / (bodySize + 1)) {}

std::optional<RecordTables::ItemKind> ItemGuesses::ItemKindOf(std::uint32_t refId) const {
  if (auto kind = known_.ItemKindOf(refId)) return kind;
  if (refId == 0) return {};
  auto guess = std::ranges::find(guesses_, refId, &Guess::RefId);
  if (guess == guesses_.end()) guess = guesses_.insert(guess, {refId, 0});
  return Shapes[guess->Shape];
}

// The last one met is the first to blame.
bool ItemGuesses::TryNext() {
  while (!guesses_.empty() && ++guesses_.back().Shape == std::size(Shapes)) guesses_.pop_back();
  return !guesses_.empty() && triesLeft_-- > 0;
}

}  // namespace net
