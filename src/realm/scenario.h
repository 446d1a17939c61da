#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "net/packet/packet.h"
#include "net/records/places.h"
#include "net/records/selection.h"

namespace gamedata {
struct GameSnapshot;
}

namespace realm {

std::int64_t UnixNow();
void PrintError(const std::string& line);

// How a realm behaves. Whoever makes one fills it, and may change it while the realm lives.
struct Scenario {
  net::Place Square, Arrival;  // the middle of the town, and where one comes into it
  // The files whose ground and walls hold, asked for when somebody first walks; none: all is flat.
  std::function<std::shared_ptr<const gamedata::GameSnapshot>()> Files;

  // What a client is sent, and when.
  std::chrono::milliseconds Delay{0};   // before each message leaves
  std::chrono::milliseconds Jitter{0};  // up to so much more, without changing the order
  std::set<std::uint16_t> Drop;         // opcodes that are never sent
  std::set<std::uint16_t> Cut;          // these end the connection in place of being sent
  std::vector<net::Packet> OnEntry;     // to whoever enters the world
  std::chrono::seconds Patience{0};     // with a client that says nothing; 0: without end

  // Who is there.
  int Crowd = 12;          // creatures that walk about in the town
  int Outside = 0;         // as many more before the gate, behind one's back
  bool People = true;      // at their places, and gates at theirs
  bool Gates = false;      // without people too
  int Monsters = 10;       // in each of their fields
  std::uint32_t Seed = 1;  // of their ways
  int Companies = 0;       // made-up parties that look for people on the board

  int LogoutSeconds = 5;              // until a logout is done,
  std::optional<int> RestartSeconds;  // or one that only leads back to the start; none: as long
  std::uint32_t OwnId = 0;            // of whoever plays; 0: each one gets his own
  std::uint32_t FirstBlow = 0;  // what the first hit of a player's skill costs, each next one 1
                                // more; 0: as strong as he is
  bool Obeys = true;            // players who say "!give 61401"
  bool HasGuard = true;         // which grants features, and adds to what people offer
  bool Guides = true;           // are given out, each once
  bool AnyKillCounts = false;   // for every hunt
  bool SafeTrade = false;       // is what merchants offer, too
  // What people of the town say that they do: first what all of them do who lead nowhere, or, if
  // there is any, nothing but this. It is granted whoever they are.
  std::vector<net::TalkOption> Offers, OnlyOffers;

  std::function<std::chrono::steady_clock::time_point()> Clock = std::chrono::steady_clock::now;
  std::function<std::int64_t()> Date = UnixNow;  // Unix seconds
  std::function<void(const std::string&)> Log = PrintError;
};

// "4283 0A 00": an opcode and a body, in hex. Throws when it is something else.
net::Packet ParseMessage(std::string_view text);

}  // namespace realm
