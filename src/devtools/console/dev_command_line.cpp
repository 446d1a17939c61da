/*
 * Takes console lines apart and puts answers into one line. ParseDevCommandLine makes a command of
 * a line, with the words from SplitDevCommandWords; handlers then read their arguments with the
 * small parsers, which return nothing for text that doesn't fit and leave it to the caller to
 * complain.
 */
#include "devtools/console/dev_command_line.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/windows/npc/npc_window.h"

namespace devtools {

std::optional<std::string> DevCommandLine::Arg(std::size_t index) const {
  return index < Args.size() ? std::optional(Args[index]) : std::nullopt;
}

// Joins the words with single blanks, so quotes and wider gaps of the typed line are lost; Text
// still has them. Past the last word it gives an empty string.
std::string DevCommandLine::Rest(std::size_t index) const {
  std::string rest;
  for (std::size_t i = index; i < Args.size(); ++i) rest += (i > index ? " " : "") + Args[i];
  return rest;
}

std::optional<DevCommandLine> ParseDevCommandLine(std::string_view line) {
  constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
  std::string_view text = engine::Trim(line);
  while (text.starts_with(ByteOrderMark)) text.remove_prefix(ByteOrderMark.size());
  // Tested after the byte order mark is removed, or a comment in the first line of a file would be
  // run as a command.
  if (text.starts_with('#') || text.starts_with("//")) return std::nullopt;
  auto words = SplitDevCommandWords(text);
  if (words.empty()) return std::nullopt;
  DevCommandLine command;
  command.Text = text;
  command.Verb = engine::ToLower(words.front());
  command.Args.assign(words.begin() + 1, words.end());
  return command;
}

// A quote switches quoting on or off anywhere in a word and is itself dropped: say "a b"c gives
// the words say and a bc. A quote that is never closed runs to the end of the text.
std::vector<std::string> SplitDevCommandWords(std::string_view text) {
  std::vector<std::string> words;
  std::string word;
  bool quoted = false, started = false;
  const auto end = [&] {
    if (started) words.push_back(std::exchange(word, {}));
    started = false;
  };
  for (const char letter : text) {
    if (letter == '"') {
      quoted = !quoted;
      // A quote alone begins a word, so "" counts as an empty argument and doesn't vanish.
      started = true;
    } else if (!quoted && std::string_view(" \t\r\n\v\f").find(letter) != std::string_view::npos) {
      end();
    } else {
      word += letter;
      started = true;
    }
  }
  end();
  return words;
}

std::optional<bool> ParseDevBool(std::string_view text) {
  const std::string word = engine::ToLower(engine::Trim(text));
  for (const char* yes : {"1", "on", "yes", "true"})
    if (word == yes) return true;
  for (const char* no : {"0", "off", "no", "false"})
    if (word == no) return false;
  return std::nullopt;
}

std::optional<float> ParseDevFloat(std::string_view text) {
  const auto number = engine::ParseNumber(text);
  return number ? std::optional(static_cast<float>(*number)) : std::nullopt;
}

std::optional<engine::Vec2> ParseDevPoint(std::span<const std::string> arguments,
                                          std::size_t index) {
  if (index >= arguments.size()) return std::nullopt;
  const std::string_view first = arguments[index];
  const auto comma = first.find(',');
  std::string_view second = comma == first.npos ? std::string_view() : first.substr(comma + 1);
  // Nothing after the comma, or no comma at all: y is the next argument. "3,4" is complete in
  // itself, while "3," "4" and "3" "4" both go on to the second word.
  if (second.empty()) {
    if (index + 1 == arguments.size()) return std::nullopt;
    second = arguments[index + 1];
  }
  const auto x = ParseDevFloat(first.substr(0, comma)), y = ParseDevFloat(second);
  return x && y ? std::optional(engine::Vec2(*x, *y)) : std::nullopt;
}

// Splits at the first equals sign, so the value may contain more: "Key = a=b" gives "key" and
// "a=b". The value may be empty, the key may not.
std::optional<std::pair<std::string, std::string>> SplitDevKeyValue(std::string_view text) {
  const auto equals = text.find('=');
  if (equals == text.npos) return std::nullopt;
  std::string key = engine::ToLower(engine::Trim(text.substr(0, equals)));
  if (key.empty()) return std::nullopt;
  return std::pair(std::move(key), std::string(engine::Trim(text.substr(equals + 1))));
}

int PickDevIndex(std::span<const std::string> items, std::string_view text) {
  return hud::MatchOptionText(items, text);
}

std::string FormatDevCommandReply(std::string_view command, std::string_view reply) {
  return "DEVCMD " + std::string(command) + " -> " + InOneLine(reply);
}

// Keeps an answer on one line of the log. Line breaks become " | " and carriage returns are
// dropped, so "\r\n" gives one separator and not two.
std::string InOneLine(std::string_view text) {
  std::string line;
  for (const char letter : text) {
    if (letter == '\n')
      line += " | ";
    else if (letter != '\r')
      line += letter;
  }
  return line;
}

}  // namespace devtools
