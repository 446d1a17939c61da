#pragma once

#include <string>
#include <string_view>

namespace gamedata {

class GameArchive;

// What the game itself chooses for its start screens: "config/option.txt".
struct OptionFile {
  std::string IntroName = "script/intro/china_wharf.txt";  // the way of the camera
  std::string IntroMusic = "maintheme_cut";                // without its ".ogg"

  static OptionFile Read(std::string_view text);
  static OptionFile Of(const GameArchive* media);  // null, or without the file: the usual choice
};

}  // namespace gamedata
