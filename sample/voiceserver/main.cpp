/*
 * Runs a room server from the command line until a signal ends it. The arguments become a Launch,
 * the server starts with its settings, and a token is printed for each name. At the end the counts
 * of packets are printed. Whatever is thrown on the way goes to the error output and gives exit
 * code 1.
 */
#include <cstdio>
#include <fmt/format.h>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/signals.h"
#include "voiceserver/room_server.h"

namespace {

constexpr const char* Usage =
    "room-server [--name=value]... NAME...\n"
    "A room where clients of this machine talk. It prints a token for each name; each starts one\n"
    "client: ./play -fakeroom \"ADDRESS|TOKEN full\" -fakeroomtrust FILE\n"
    "  port         (15790; 0: a free one)\n"
    "  certificate  the file that clients must trust is written there (room-server.pem)\n"
    "  room         that the tokens are for (dev)\n"
    "  minutes      how long they let somebody in (720)\n"
    "  plain        1: the streams aren't sealed\n"
    "  lose repeat  percent of the voices' packets\n"
    "  delay        milliseconds at most, for each another time\n";

struct Launch {
  sample::RoomSettings Settings{.Port = 15790};
  std::string Certificate = "room-server.pem", Room = "dev";
  int Minutes = 720;
  std::vector<std::string> Names;

  // The value is read as a number before the name is looked at; text that is no number counts as
  // 0, so a port of "x" asks for a free one. An unknown name throws, which ends the program before
  // a server is made.
  void Set(std::string_view name, const std::string& value) {
    const double number = engine::ParseNumber(value).value_or(0);
    if (name == "port")
      Settings.Port = engine::ToInteger<std::uint16_t>(number);
    else if (name == "certificate")
      Certificate = value;
    else if (name == "room")
      Room = value;
    else if (name == "minutes")
      Minutes = engine::ToInteger<int>(number);
    else if (name == "plain")
      Settings.Sealed = number == 0;
    else if (name == "lose")
      Settings.Lose = number;
    else if (name == "repeat")
      Settings.Repeat = number;
    else if (name == "delay")
      Settings.Delay = engine::ToInteger<int>(number);
    else
      throw std::runtime_error(fmt::format("no setting is called {}", name));
  }
};

// Whatever doesn't begin with "--" is a name. In "--port=0" the equals sign is at 6, so the
// setting is the 4 characters from 2, "port", and the value is what follows from 7. Without an
// equals sign the length is huge and substr stops at the end of the argument.
Launch ReadArguments(int count, char** arguments) {
  Launch launch;
  for (int i = 1; i < count; ++i) {
    const std::string_view argument = arguments[i];
    const auto equals = argument.find('=');
    if (!argument.starts_with("--"))
      launch.Names.emplace_back(argument);
    else
      launch.Set(argument.substr(2, equals - 2),
                 equals == argument.npos ? "" : std::string(argument.substr(equals + 1)));
  }
  return launch;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1 && std::string_view(arguments[1]) == "--help") {
    fmt::print("{}", Usage);
    return 0;
  }
  const engine::EndSignals ends;
  engine::IgnoreBrokenPipes();
  try {
    const Launch launch = ReadArguments(count, arguments);
    const sample::RoomServer server(launch.Settings);
    // Written before the tokens are printed, so that whoever starts a client with one finds the
    // certificate. Plain streams need none.
    if (launch.Settings.Sealed)
      engine::WriteFile(launch.Certificate, engine::AsBytes(server.Certificate()));
    for (const std::string& name : launch.Names)
      fmt::print("{} {}|{}\n", name, server.Address(),
                 server.Token(name, launch.Room, std::chrono::minutes(launch.Minutes)));
    fmt::print("The room listens at {}\n", server.Address());
    // Output to a pipe or file is buffered, and the tokens would stay there as long as the program
    // waits.
    std::fflush(stdout);
    ends.Wait();
    // The server still runs here; it ends with this block.
    const auto counts = server.Counted();
    fmt::print("{} packets of {} bytes, {} lost, {} refused\n", counts.Heard, counts.Bytes,
               counts.Lost, counts.Refused);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
