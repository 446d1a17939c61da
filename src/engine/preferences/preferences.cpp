/*
 * Keeps numbers and texts in a map and stores them in a file, one value a line. The constructor
 * parses the file into the map; from then on reading and setting touch only the map, and what
 * really alters it raises `changed_`. `Save` writes the whole map anew when that flag is up and no
 * `PreferencesTrial` is on for this object. `Append` and `Plain` undo each other, so keys and
 * texts may hold line breaks and equals signs.
 */
#include "engine/preferences/preferences.h"

#include <algorithm>
#include <charconv>
#include <exception>
#include <optional>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "engine/preferences/trial.h"

namespace engine {

namespace {

// One value a line: "number", "text" or their like, the key, "=", the value. Whatever would end a
// part too early is written as "\n", "\e" (for "=") or "\\".
constexpr std::string_view NumberMark = "number ";
constexpr std::string_view TextMark = "text ";

void Append(std::string& line, std::string_view part) {
  for (const char letter : part) {
    if (letter == '\\')
      line += "\\\\";
    else if (letter == '\n')
      line += "\\n";
    else if (letter == '=')
      line += "\\e";
    else
      line += letter;
  }
}

// Reads back what `Append` wrote: `a\eb` becomes `a=b`. A backslash at the very end stands for
// itself; one before any other letter goes and the letter stays, which also makes one backslash of
// two.
std::string Plain(std::string_view part) {
  std::string plain;
  for (std::size_t i = 0; i < part.size(); ++i) {
    if (part[i] != '\\' || i + 1 == part.size()) {
      plain += part[i];
      continue;
    }
    const char mark = part[++i];
    plain += mark == 'n' ? '\n' : mark == 'e' ? '=' : mark;
  }
  return plain;
}

// The whole text has to be a number that fits 32 bits: "12x", "3000000000" and an empty text all
// give nothing.
std::optional<std::int32_t> NumberIn(std::string_view text) {
  std::int32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) : file_(std::move(file)) {
  const auto bytes = ReadFileIfThere(file_);
  if (!bytes) return;
  std::string_view rest(reinterpret_cast<const char*>(bytes->data()), bytes->size());
  while (!rest.empty()) {
    std::string_view line = rest.substr(0, rest.find('\n'));
    // The line break goes, too. A last line without one would take this a step past the end, hence
    // the `min`.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    const bool isNumber = line.starts_with(NumberMark);
    // The first "=" ends the key, as `Append` never leaves one inside it.
    const auto equals = line.find('=');
    if ((isNumber || line.starts_with(TextMark)) && equals != std::string_view::npos) {
      const std::size_t mark = isNumber ? NumberMark.size() : TextMark.size();
      std::string key = Plain(line.substr(mark, equals - mark));
      const std::string_view value = line.substr(equals + 1);
      if (!isNumber) {
        // If a key comes twice, the later line wins.
        values_[std::move(key)] = Plain(value);
        continue;
      }
      if (const auto number = NumberIn(value)) {
        values_[std::move(key)] = *number;
        continue;
      }
    }
    // This doesn't raise `changed_`, so the line stays in the file until a real change is saved.
    LogWarning("A line of the preferences makes no sense and is left out");
  }
}

std::int32_t Preferences::Number(std::string_view key, std::int32_t otherwise) const {
  const auto found = values_.find(key);
  const auto* number = found == values_.end() ? nullptr : std::get_if<std::int32_t>(&found->second);
  return number ? *number : otherwise;
}

std::string Preferences::Text(std::string_view key, std::string otherwise) const {
  const auto found = values_.find(key);
  const auto* text = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
  return text ? *text : otherwise;
}

void Preferences::Set(std::string_view key, Value value) {
  const auto found = values_.find(key);
  // Setting what is already there costs no write. The number 1 and the text "1" are different, as
  // variants compare their kind, too.
  if (found != values_.end() && found->second == value) return;
  if (found != values_.end())
    found->second = std::move(value);
  else
    values_.emplace(key, std::move(value));
  changed_ = true;
}

void Preferences::Delete(std::string_view key) {
  const auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_ = true;
}

std::vector<std::string> Preferences::KeysFrom(std::string_view beginning) const {
  std::vector<std::string> keys;
  // Keys are sorted, so those that begin alike stand together, and the first that doesn't ends the
  // search. An empty beginning gives all keys.
  for (auto it = values_.lower_bound(beginning);
       it != values_.end() && it->first.starts_with(beginning); ++it)
    keys.push_back(it->first);
  return keys;
}

void Preferences::Save() {
  // `changed_` stays as it is during a trial, so a change from before it is written by the first
  // call afterwards.
  if (!changed_ || PreferencesTrial::IsOn(*this)) return;
  std::string lines;
  for (const auto& [key, value] : values_) {
    const auto* number = std::get_if<std::int32_t>(&value);
    lines += number ? NumberMark : TextMark;
    Append(lines, key);
    lines += '=';
    if (number)
      lines += std::to_string(*number);
    else
      Append(lines, std::get<std::string>(value));
    lines += '\n';
  }
  try {
    MakeFolders(file_.parent_path());
    ReplaceFile(file_, AsBytes(lines), FileRights::OwnerOnly);
    // Reached only when nothing threw: after a failure `changed_` is still up, and the next call
    // tries again.
    changed_ = failed_ = false;
  } catch (const std::exception& error) {
    if (!std::exchange(failed_, true))
      AppendLogLine(std::string("The settings hold for this run only: ") + error.what());
  }
}

}  // namespace engine
