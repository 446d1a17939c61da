#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

// The readers of bytes from outside, each with something to begin from. A new record needs nothing:
// the table of opcodes lists it. A new table, format or list joins by a row.
namespace fuzz {

struct Row {
  std::string_view Name;  // also of its folder in seeds/
  // Reads, and does at once what the game does with it. An exception means that it was refused.
  void (*Read)(engine::ByteView bytes);
  std::vector<engine::Bytes> (*Seeds)() = nullptr;
};

std::span<const Row> FileRows();     // the game's files
std::span<const Row> TableRows();    // its text tables
std::span<const Row> MessageRows();  // what servers send
std::span<const Row> ListRows();  // what comes from the files host, and what this client has kept

}  // namespace fuzz
