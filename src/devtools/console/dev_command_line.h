#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/geometry.h"

namespace devtools {

// One line for the console, with its words. Quotes keep blanks in a word.
struct DevCommandLine {
  std::string Text;  // as typed
  std::string Verb;  // lower case
  std::vector<std::string> Args;

  std::optional<std::string> Arg(std::size_t index) const;
  std::string Rest(std::size_t index) const;  // from there to the end

  // What was answered; none yet.
  std::shared_ptr<std::optional<std::string>> Answered =
      std::make_shared<std::optional<std::string>>();
};

// None for blank lines and comments.
std::optional<DevCommandLine> ParseDevCommandLine(std::string_view line);
std::vector<std::string> SplitDevCommandWords(std::string_view text);

// What handlers read from their arguments; none where the text isn't of that kind.
std::optional<bool> ParseDevBool(std::string_view text);
std::optional<float> ParseDevFloat(std::string_view text);
// "x,y", "x, y" or "x y", from `index` on.
std::optional<engine::Vec2> ParseDevPoint(std::span<const std::string> arguments,
                                          std::size_t index);
std::optional<std::pair<std::string, std::string>> SplitDevKeyValue(std::string_view text);
// By number from 1, else by whole text, else by a part of it; -1: none.
int PickDevIndex(std::span<const std::string> items, std::string_view text);

std::string InOneLine(std::string_view text);  // whatever a player has written there
std::string FormatDevCommandReply(std::string_view command, std::string_view reply);

}  // namespace devtools
