/*
 * Runs the practice server as a console program. The arguments become a Scenario, the server is
 * built from it, and the main thread then sleeps until an end signal arrives. The server works on
 * threads of its own, so main has only to keep it alive; leaving the try block destroys it. A
 * std::exception from reading the arguments or from starting goes to stderr, and the exit code is
 * 1.
 */
#include <cstdio>
#include <fmt/format.h>
#include <string_view>

#include "engine/platform/files.h"
#include "engine/platform/signals.h"
#include "sample/server/practice_server.h"

namespace {

constexpr const char* Usage =
    "practice-server [FILE] [--name=value]...\n"
    "A game server to practise on, for clients on this machine. FILE holds lines \"name value\".\n"
    "  port          of the gateway (15779; 0: a free one)\n"
    "  version       older clients are asked to update (235)\n"
    "  land          the folder of a game whose heights and walls hold; else all is flat\n"
    "  update        a folder with what they get, as Media/interface/...\n"
    "  image-code    digits that a login must type\n"
    "  delay jitter  milliseconds before each message leaves\n"
    "  drop cut      an opcode that is never sent, or ends the connection\n"
    "  lose flip     one byte in so many is lost on the line, or has a wrong bit\n"
    "  crowd seed    creatures that walk about in the town, and what chance brings\n"
    "  outside       as many more before the gate, whom nobody sees on the quay\n"
    "  people        0: nobody stands at his place\n"
    "  monsters      in each of their fields (10)\n"
    "  logout        seconds until a logout is done\n"
    "  pin           that accounts must enter before they play; \"new\": they create one\n"
    "  pin-at-join   1: asked once a character joins, not at the login\n"
    "  pin-silent    1: no PIN is ever answered\n"
    "  min-build     the oldest build of the app that may play, with the build-link to a newer "
    "one\n"
    "  security      the flags of the handshake (14)\n"
    "  send          \"opcode body\", in hex, to whoever enters the world\n"
    "Who is in the world may say:\n"
    "  !go X Y             to another place of the map; !go ID,X,Y,Z into a dungeon\n"
    "  !monster 1933 40 0  calls a monster, so far to the east and north\n"
    "  !give 61401 20      gets so many of that item\n"
    "  and much more: see docs/driving.md\n"
    "Accounts: anna, ben, cleo and dora, each with its name as password.\n";

// Applies files and options in the order in which they are given. Whatever does not begin with
// "--" is taken as the path of a file.
sample::Scenario ReadArguments(int count, char** arguments) {
  sample::Scenario scenario;
  for (int i = 1; i < count; ++i) {
    std::string_view argument = arguments[i];
    if (!argument.starts_with("--")) {
      scenario.Read(engine::ReadTextFile(argument));
      continue;
    }
    auto equals = argument.find('=');
    // For "--port=5000" equals is 6, so the name is the 4 characters from 2 and the value starts
    // at 7. Without a "=" the length is huge, substr cuts it at the end, and the value is empty.
    scenario.Set(argument.substr(2, equals - 2),
                 equals == argument.npos ? "" : argument.substr(equals + 1));
  }
  return scenario;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1 && std::string_view(arguments[1]) == "--help") {
    fmt::print("{}", Usage);
    return 0;
  }
  // Stands before the server, whose constructor starts threads, and outside the try block, so it
  // outlives the server.
  const engine::EndSignals ends;
  try {
    sample::PracticeServer server(ReadArguments(count, arguments));
    fmt::print("The gateway listens on 127.0.0.1:{}\n", server.Port());
    // Into a pipe stdout is usually buffered, so without this a program waiting for the port would
    // not see the line while main sleeps.
    std::fflush(stdout);
    ends.Wait();
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
