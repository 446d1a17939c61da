/*
 * Picks the two start screen choices out of lines like "IntroName = a\b.txt"; a key that is
 * missing keeps the header's default.
 */
#include "gamedata/option_file.h"

#include "engine/platform/texts.h"
#include "gamedata/archives/game_archive.h"

namespace gamedata {

OptionFile OptionFile::Read(std::string_view text) {
  constexpr std::string_view Ending = ".ogg";
  OptionFile file;
  for (std::string_view line : engine::SplitLines(text)) {
    line = engine::Trim(line);
    const std::size_t equals = line.find('=');
    // A line without "=" is skipped, and of a key given twice the last one counts.
    if (equals == std::string_view::npos) continue;
    const std::string_view key = engine::Trim(line.substr(0, equals));
    std::string value = engine::ReplaceAll(engine::Trim(line.substr(equals + 1)), "\\", "/");
    if (key == "IntroName") file.IntroName = std::move(value);
    if (key != "IntroBGM") continue;
    // Compared in lower case but cut from the value itself: "Theme.OGG" becomes "Theme".
    if (engine::ToLower(value).ends_with(Ending)) value.resize(value.size() - Ending.size());
    file.IntroMusic = std::move(value);
  }
  return file;
}

OptionFile OptionFile::Of(const GameArchive* media) {
  const auto file = media ? media->TryReadFile("config/option.txt") : std::nullopt;
  return file ? Read(engine::AsText(*file)) : OptionFile();
}

}  // namespace gamedata
