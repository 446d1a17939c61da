/*
 * Builds the fonts and settings files in memory and hands them back as paths with their bytes;
 * nothing is written to disk here. Plain text goes out byte for byte through Text, while the
 * server list is binary and the flight is UTF-16. Some constants name files that other entries
 * supply, so such paths have to change together.
 */
#include "sample/files/configuration.h"

#include <string>
#include <string_view>

#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "gamedata/format_keys.h"
#include "gamedata/version_file.h"
#include "sample/files/paint/lettering.h"

namespace sample {
namespace {

constexpr std::uint32_t GameVersion = 235;

engine::Bytes Text(std::string_view text) {
  const auto bytes = engine::AsBytes(text);
  return {bytes.begin(), bytes.end()};
}

// One division with its gateways, as the server list of the game's folder holds them.
engine::Bytes Divisions(std::string_view name, std::string_view address) {
  engine::Bytes bytes{std::byte{0}, std::byte{1}};
  const auto add = [&](std::string_view text) {
    // An index and not a pointer: resize may move the buffer, so the address for the length is
    // taken only after it.
    const std::size_t at = bytes.size();
    bytes.resize(at + 4);
    // The length leaves out the closing zero: "Tornvale" becomes 8 as four little-endian bytes,
    // its 8 letters and a zero, 13 bytes in all.
    engine::StoreLittle(bytes.data() + at, static_cast<std::int32_t>(text.size()));
    const auto letters = engine::AsBytes(text);
    bytes.insert(bytes.end(), letters.begin(), letters.end());
    bytes.push_back(std::byte{0});
  };
  add(name);
  bytes.push_back(std::byte{1});
  add(address);
  return bytes;
}

// IntroName has to match the path under which ConfigurationFiles hands out Intro, with the slashes
// turned round.
constexpr std::string_view Options =
    "IntroName = script\\intro\\china_wharf.txt\r\n"
    "IntroBGM = maintheme_cut.ogg\r\n";

// Time, region, place, pitch, yaw: up the river to the town, until the bridge, the quay and the
// mountains lie below and the sun rises ahead.
constexpr std::string_view Intro =
    "0 S_CameraInsert 0 167 97 900 215 170 0.20 1.04 0\r\n"
    "0 S_CameraInsert 8 167 97 1480 165 255 0.17 1.12 0\r\n"
    "0 S_CameraInsert 16 167 97 1860 120 345 0.14 1.22 0\r\n"
    "0 S_CameraInsert 24 168 97 240 92 425 0.11 1.30 0\r\n";

constexpr std::string_view LoginScreen =
    "# What the login screen shows.\r\n"
    "type = interface\\outer\\login_window_eu_located_eu.ddj\r\n"
    "race = interface\\outer\\race_ch.ddj\r\n";

constexpr std::string_view Features =
    "MenuRanking=1\r\nMenuUniqueHistory=1\r\nMenuSchedules=1\r\nMenuAchievements=1\r\n"
    "[Links]\r\n"
    "Website=https://tornvale.example/\r\n"
    "Discord=https://tornvale.example/chat\r\n";

}  // namespace

GameFiles Fonts() {
  // Each font is read once; basic then goes out under two names, with a copy of its bytes for
  // each.
  const engine::Bytes basic = engine::ReadFile(SystemFont("dejavu/DejaVuSansCondensed.ttf"));
  const engine::Bytes english =
      engine::ReadFile(SystemFont("liberation/LiberationSans-Regular.ttf"));
  // Their names are Korean, stored as if they were western letters.
  return {{"fonts/\u00b1\u00e2\u00ba\u00bb\u00bc\u00ad\u00e3\u00bc.ttf", basic},
          {"fonts/\u00bf\u00b5\u00b9\u00ae\u00bc\u00ad\u00e3\u00bc.ttf", english},
          {"fonts/\u00e3\u00a4\u00e6\u00e3\u00bc\u00ad\u00e3\u00bc.ttf", basic}};
}

GameFiles ConfigurationFiles() {
  // Intro alone becomes UTF-16. Its byte order mark is put in front before the conversion, so that
  // it is encoded along with the text.
  return {{"SV.T", gamedata::EncodeVersionFile(GameVersion, {})},
          {"gateport.txt", Text("15779")},
          {"divisioninfo.txt", Divisions("Tornvale", "127.0.0.1")},
          {"config/option.txt", Text(Options)},
          {"script/intro/china_wharf.txt", engine::ToUtf16Le("\uFEFF" + std::string(Intro))},
          {"ombrelis/loginscreen.txt", Text(LoginScreen)},
          {"setting/ombrelis_features.ini", Text(Features), Place::Beside}};
}

}  // namespace sample
