/*
 * Reduces an error to a short digest that stays equal when it happens again. Kind, message and
 * stack become a category, a headline without changing details, and the three innermost functions;
 * these are joined with "|" and hashed. The smaller functions each prepare one of these parts and
 * keep no state but their patterns.
 */
#include "devtools/diagnostics/report_signature.h"

#include <algorithm>

#include "engine/platform/digests.h"
#include "engine/platform/patterns.h"
#include "engine/platform/texts.h"

namespace devtools {

namespace {

std::string_view FirstLine(std::string_view text) {
  return text.substr(0, text.find('\n'));
}

std::string_view WithoutBlanksBefore(std::string_view text) {
  // A text of blanks alone gives npos, which substr would answer with an exception; the smaller of
  // the two makes it an empty text.
  return text.substr(std::min(text.find_first_not_of(" \t"), text.size()));
}

bool OnlyLogs(std::string_view frame) {
  return frame.starts_with("engine::Log") || frame.starts_with("engine::StackTrace") ||
         frame.starts_with("engine::Guarded");
}

}  // namespace

std::string ReportCategory(std::string_view kind) {
  const std::string word = engine::ToLower(engine::Trim(kind));
  const std::string first = word.substr(0, word.find(' '));
  return first == "unhandled" || first == "error" ? first : "exception";
}

// Turns "Slot 12 of 'Bag 3' at 0x1F" into "Slot # of * at #". Quoted parts go first, together with
// their digits, and the cut comes last, so the length of a number doesn't move it.
std::string NormalizeHeadline(std::string_view text) {
  constexpr std::size_t MostLetters = 120;
  static const auto& quoted = *new engine::Pattern(R"('[^']*'|"[^"]*")");
  // The hexadecimal form must stand first, or 0x1F would become "#x#F".
  static const auto& number = *new engine::Pattern("0x[0-9A-Fa-f]+|[0-9]+");
  static const auto& blanks = *new engine::Pattern(R"(\s+)");
  std::string headline = quoted.Replace(FirstLine(text), "*");
  headline = blanks.Replace(number.Replace(headline, "#"), " ");
  return std::string(engine::FirstLetters(engine::Trim(headline), MostLetters));
}

// Gives the bare name: "net::GuardError: lost" becomes "GuardError". Empty when the message
// doesn't begin with such a name.
std::string ExceptionTypeName(std::string_view message) {
  static const auto& type =
      *new engine::Pattern(R"(^\s*([A-Za-z_][\w.:`+]*(?:[Ee]xception|[Ee]rror))\b)");
  const auto match = type.Find(message);
  if (!match) return {};
  const std::string_view name = match->Groups[1];
  const auto dot = name.find_last_of(".:");
  return std::string(dot == name.npos ? name : name.substr(dot + 1));
}

// Reduces "at net::Bag::Take (int slot) [0x0001a] in bag.cpp:12" to "net::Bag::Take()", so places
// and parameters don't count. Skipped lines don't use up atMost.
std::vector<std::string> TopFrames(std::string_view stack, std::size_t atMost) {
  std::vector<std::string> frames;
  for (const std::string_view line : engine::Split(stack, '\n')) {
    if (frames.size() == atMost) break;
    std::string_view frame = engine::Trim(line);
    if (frame.starts_with("at ")) frame = WithoutBlanksBefore(frame.substr(3));
    for (const char* end : {" (at ", " in ", " [0x"}) frame = frame.substr(0, frame.find(end));
    std::string name(frame);
    if (const auto open = frame.find('('); open != frame.npos && open > 0)
      name = std::string(engine::Trim(frame.substr(0, open))) + "()";
    std::erase(name, ' ');
    if (name.empty() || name == "()" || OnlyLogs(name)) continue;
    frames.push_back(std::move(name));
  }
  return frames;
}

std::string ReportSignature(std::string_view kind, std::string_view message,
                            std::string_view stack) {
  const std::string category = ReportCategory(kind);
  std::string headline = NormalizeHeadline(message);
  // Without a usable first line the kind must serve: "unhandled net::Lost" gives "net::Lost".
  if (headline.empty()) {
    const std::string_view trimmed = engine::Trim(kind);
    if (const auto blank = trimmed.find(' '); blank != trimmed.npos)
      headline = NormalizeHeadline(trimmed.substr(blank + 1));
  }
  const auto frames = TopFrames(stack, 3);
  std::string key = category + "|" + headline + "|";
  for (std::size_t i = 0; i < frames.size(); ++i) key += (i == 0 ? "" : "|") + frames[i];
  // The pattern also skips line breaks, so a type named after an empty first line still tells such
  // errors apart.
  if (headline.empty() && (frames.empty() || category != "exception"))
    key += "|" + ExceptionTypeName(message);
  const auto digest = engine::Sha1(engine::AsBytes(key));
  // Eight of the digest's twenty bytes make the 16 digits.
  return engine::ToHex(engine::ByteView(digest).first(8));
}

}  // namespace devtools
