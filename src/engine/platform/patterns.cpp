/*
 * Compares texts with wildcards in a loop of its own and with regular expressions through RE2.
 * `FindAll` calls `Find` repeatedly, each time from behind the last match; positions count bytes
 * from the start of the whole text.
 */
#include "engine/platform/patterns.h"

#include <re2/re2.h>
#include <stdexcept>

#include "engine/platform/texts.h"

namespace engine {

bool FitsWildcard(std::string_view text, std::string_view pattern) {
  // On a mismatch, the last "*" takes one letter more.
  std::size_t at = 0, in = 0, star = pattern.npos, starAt = 0;
  // "aab" with "*ab": the star first takes nothing, "a" fits, then "a" meets "b". The star takes
  // the first "a", and the rest fits.
  while (at < text.size()) {
    if (in < pattern.size() && pattern[in] == '*') {
      star = in++;
      starAt = at;
      continue;
    }
    if (in < pattern.size()) {
      std::size_t nextAt = at, nextIn = in;
      const char32_t letter = TakeLetter(text, nextAt), wanted = TakeLetter(pattern, nextIn);
      if (pattern[in] == '?' || ToUpper(letter) == ToUpper(wanted)) {
        at = nextAt;
        in = nextIn;
        continue;
      }
    }
    // Remembering one star is enough: whatever an earlier one could take more, the later one can
    // take as well.
    if (star == pattern.npos) return false;
    TakeLetter(text, starAt);
    at = starAt;
    in = star + 1;
  }
  // Once the text is used up, only stars may be left: "ab" fits "ab**" but not "ab?".
  return pattern.find_first_not_of('*', in) == pattern.npos;
}

struct Pattern::Program {
  re2::RE2 Expression;
};

Pattern::Pattern(std::string_view expression, Case letters) {
  re2::RE2::Options options;
  // The error goes out with the exception below, so RE2 needn't log it.
  options.set_log_errors(false);
  options.set_case_sensitive(letters == Case::Exact);
  program_.reset(new Program{{re2::StringPiece(expression.data(), expression.size()), options}});
  if (!program_->Expression.ok())
    throw std::invalid_argument("no valid expression: " + program_->Expression.error());
}

// Defaulted here, where `Program` is complete, since `unique_ptr` has to delete it.
Pattern::Pattern(Pattern&&) noexcept = default;
Pattern& Pattern::operator=(Pattern&&) noexcept = default;
Pattern::~Pattern() = default;

bool Pattern::Fits(std::string_view text) const {
  return re2::RE2::FullMatchN({text.data(), text.size()}, program_->Expression, nullptr, 0);
}

std::optional<Pattern::Match> Pattern::Find(std::string_view text, std::size_t from) const {
  if (from > text.size()) return std::nullopt;
  std::vector<re2::StringPiece> pieces(
      static_cast<std::size_t>(program_->Expression.NumberOfCapturingGroups()) + 1);
  // Gets the whole text and a start instead of a shortened text, so a plain `^` doesn't fit in the
  // middle.
  if (!program_->Expression.Match({text.data(), text.size()}, from, text.size(),
                                  re2::RE2::UNANCHORED, pieces.data(),
                                  static_cast<int>(pieces.size())))
    return std::nullopt;
  Match match;
  match.Position = static_cast<std::size_t>(pieces[0].data() - text.data());
  for (const auto& piece : pieces) match.Groups.emplace_back(piece.data(), piece.size());
  return match;
}

std::vector<Pattern::Match> Pattern::FindAll(std::string_view text) const {
  std::vector<Match> found;
  std::size_t from = 0;
  while (auto match = Find(text, from)) {
    from = match->Position + match->Groups[0].size();
    // An empty match would be found again at the same place, so the search moves on by one whole
    // letter. "x*" in "ab" matches at 0, 1 and 2; then `from` becomes 3, past the end, and `Find`
    // gives none.
    if (match->Groups[0].empty()) {
      if (from >= text.size())
        from = text.size() + 1;
      else
        TakeLetter(text, from);
    }
    found.push_back(std::move(*match));
  }
  return found;
}

std::string Pattern::Replace(std::string_view text, std::string_view with) const {
  std::string result(text);
  re2::RE2::GlobalReplace(&result, program_->Expression, {with.data(), with.size()});
  return result;
}

}  // namespace engine
