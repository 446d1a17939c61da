/*
 * Turns launch text into option values, and options into log text and volume gains. The switch
 * parser splits the text into pairs of name and value, finds each name through `Fields` and lets
 * the type of that field choose how the value is read. A value that can't be read is logged and
 * leaves its field as it was. The values are normalized once, at the end.
 */
#include "options/game_options.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <stdexcept>
#include <type_traits>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace options {

namespace {

int ParseEntry(std::string_view text) {
  if (const auto number = engine::ParseInteger<int>(text)) return *number;
  throw std::invalid_argument("\"" + std::string(text) + "\" is no whole number");
}

template <class Value>
Value ParseAs(std::string_view text) {
  if constexpr (std::is_same_v<Value, bool>) {
    // A flag can't fail: whatever is neither 1 nor true counts as false.
    return text == "1" || engine::EqualIgnoringCase(text, "true");
  } else if constexpr (std::is_same_v<Value, int>) {
    return ParseEntry(text);
  } else {
    Value rows;
    // One bad entry throws away the whole list, so `1,x,2` assigns nothing.
    for (const auto part : engine::Split(text, ',')) rows.push_back(ParseEntry(part));
    return rows;
  }
}

}  // namespace

// Volume 70 gives 0.7; 150 counts as 100 and gives 1.
float GameOptions::VolumeGain(int volume, bool muted) {
  return muted ? 0 : static_cast<float>(ClampInt(volume, 0, 100)) / 100;
}

std::string GameOptions::DescribeOptions() const {
  const auto off = [](bool muted) { return muted ? " off" : ""; };
  const auto truth = engine::TruthText;
  return fmt::format(
      "bgm {}{} fx {}{} env {}{} video {} bright {} sens {} view {} scale {} fps {} lang {} stats "
      "{} zoom {} noitemfx {} noskillfx {} bgplay {}",
      Bgm, off(MuteBgm), Effects, off(MuteEffects), Environment, off(MuteEnvironment),
      fmt::join(Video, ","), Brightness, CameraSensitivity, CameraMode, RenderScaleIndex, FpsLimit,
      Language, truth(ShowStats), truth(InfiniteZoom), truth(NoItemEffects), truth(NoSkillEffects),
      truth(BackgroundPlay));
}

void GameOptions::ApplySetOptionSwitches(std::string_view pieces) {
  if (pieces.empty()) return;
  for (const std::string_view piece : engine::Split(pieces, ';')) {
    const std::size_t equals = piece.find('=');
    // A piece without `=`, or with it in first place, is skipped without a log line.
    if (equals == 0 || equals == piece.npos) continue;
    const std::string_view name = engine::Trim(piece.substr(0, equals));
    const std::string_view value = engine::Trim(piece.substr(equals + 1));
    bool known = false;
    Fields(static_cast<OptionValues&>(*this), [&](std::string_view field, auto& target) {
      if (field != name) return;
      known = true;
      try {
        // `target` is a reference, so its type is stripped to the plain one before it selects the
        // parser.
        target = ParseAs<std::remove_reference_t<decltype(target)>>(value);
        engine::AppendLogLine(fmt::format("-setoption {} = {}", name, value));
      } catch (const std::exception& error) {
        engine::AppendLogLine(fmt::format("-setoption {}: {}", piece, error.what()));
      }
    });
    if (!known) engine::AppendLogLine(fmt::format("-setoption: no {}", piece));
  }
  // Values are logged as given and limited only here: `Bgm=300` is logged as 300 and ends as 100.
  NormalizeValues();
}

}  // namespace options
