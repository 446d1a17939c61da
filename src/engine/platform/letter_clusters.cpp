/*
 * Finds the nearest letter cluster boundary before or behind a byte offset, by ICU's character
 * breaks. Each call opens the UTF-8 text and an iterator anew. Offsets count bytes: in "e" with a
 * combining acute, 3 bytes long, the break behind 0 is 3.
 */
#include <memory>
#include <unicode/ubrk.h>

#include "engine/platform/texts.h"

namespace engine {
namespace {

// `ask` is told the breaks of the text and answers one; without any, `otherwise` holds.
template <class Ask>
std::size_t AskBreaks(std::string_view text, std::size_t otherwise, const Ask& ask) {
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<UText, decltype(&utext_close)> opened(
      utext_openUTF8(nullptr, text.data(), static_cast<std::int64_t>(text.size()), &status),
      utext_close);
  const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> breaks(
      ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &status), ubrk_close);
  ubrk_setUText(breaks.get(), opened.get(), &status);
  // ICU calls do nothing once `status` holds a failure, so one check covers all three.
  if (U_FAILURE(status)) return otherwise;
  const std::int32_t found = ask(breaks.get());
  return found == UBRK_DONE ? otherwise : static_cast<std::size_t>(found);
}

}  // namespace

std::size_t ClusterBefore(std::string_view text, std::size_t offset) {
  return AskBreaks(text, 0, [&](UBreakIterator* breaks) {
    return ubrk_preceding(breaks, static_cast<std::int32_t>(offset));
  });
}

std::size_t ClusterBehind(std::string_view text, std::size_t offset) {
  return AskBreaks(text, text.size(), [&](UBreakIterator* breaks) {
    return ubrk_following(breaks, static_cast<std::int32_t>(offset));
  });
}

}  // namespace engine
