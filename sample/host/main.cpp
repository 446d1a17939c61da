/*
 * Command line for a files host, with two uses: --pack writes the tree for a folder of archives
 * and ends, while a folder as first argument is served until a signal ends the program.
 * ReadSettings turns the remaining arguments into the port and the faults that the server is to
 * play. The exit code is 0 for success or help, 2 for a wrong use of --pack and 1 for an
 * exception.
 */
#include <cstdio>
#include <fmt/format.h>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/platform/numbers.h"
#include "engine/platform/signals.h"
#include "gamefiles/local/local_game_files_server.h"
#include "sample/host/host_tree.h"

namespace {

constexpr const char* Usage =
    "files-host --pack GAME FOLDER     writes what a host of the archives in GAME serves\n"
    "files-host FOLDER [--name=value]  serves that folder to this machine\n"
    "  port    15780; 0: a free one\n"
    "  speed   bytes a second\n"
    "  delay   milliseconds before each answer\n"
    "  drop    bytes after which each connection ends\n"
    "  spoil   place of a byte that once arrives changed\n"
    "  lose    place where the connection breaks once\n";

struct Settings {
  gamefiles::HostFaults Faults;
  std::uint16_t Port = 15780;
};

Settings ReadSettings(int count, char** arguments) {
  Settings settings;
  // The setters write into settings by reference, so a name given twice keeps its last value.
  const std::map<std::string_view, std::function<void(std::int64_t)>> setters = {
      {"--port", [&](auto value) { settings.Port = static_cast<std::uint16_t>(value); }},
      {"--speed", [&](auto value) { settings.Faults.BytesPerSecond = value; }},
      {"--delay", [&](auto value) { settings.Faults.Delay = std::chrono::milliseconds(value); }},
      {"--drop", [&](auto value) { settings.Faults.DropAfter = value; }},
      {"--spoil", [&](auto value) { settings.Faults.SpoilAt = value; }},
      {"--lose", [&](auto value) { settings.Faults.LoseAt = value; }},
  };
  // Places 0 and 1 hold the program and the folder.
  for (int i = 2; i < count; ++i) {
    const std::string_view argument = arguments[i];
    // Without an equals sign the last character stands in for it: "--port" is looked up as
    // "--por", which is not in the map, and so is refused. "--port=8080" splits at 6 into "--port"
    // and "8080".
    const auto equals = std::min(argument.find('='), argument.size() - 1);
    const auto setter = setters.find(argument.substr(0, equals));
    const auto value = engine::ParseWhole(argument.substr(equals + 1));
    if (setter == setters.end() || !value || *value < 0)
      throw std::invalid_argument("not understood: " + std::string(argument));
    setter->second(*value);
  }
  return settings;
}

}  // namespace

int main(int count, char** arguments) {
  const std::string_view first = count > 1 ? arguments[1] : "--help";
  if (first == "--help" || (first == "--pack" && count != 4)) {
    fmt::print("{}", Usage);
    return first == "--help" ? 0 : 2;
  }
  try {
    if (first == "--pack") {
      sample::WriteHostTree(arguments[2], arguments[3]);
      return 0;
    }
    // Made before the host and so destroyed after it.
    const engine::EndSignals ends;
    const auto settings = ReadSettings(count, arguments);
    const gamefiles::LocalGameFilesServer host(arguments[1], settings.Faults, settings.Port);
    fmt::print("{}\n", host.Address());
    // Output to a pipe is buffered, so a program waiting for the address would not see it before
    // the end without this.
    std::fflush(stdout);
    ends.Wait();
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "files-host: {}\n", error.what());
    return 1;
  }
}
