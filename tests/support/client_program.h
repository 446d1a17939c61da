/*
 * Builds a small Windows program in memory, for code that reads mouse pointers out of such files.
 * The constructor writes the headers, then the folders of the resources, then the picture, each at
 * a fixed offset. Bytes is open and Put is public, so a test can spoil single places afterwards.
 */
#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <utility>

#include "engine/platform/bytes.h"

namespace tests {

// The smallest program for Windows that has pointers: two by two pixels under the number 149, and
// the same picture under 150. Its resources begin at `Root`.
class ClientProgram {
 public:
  // Link is the second half of the first entry in the top folder, behind 16 bytes of header and a
  // number of 4: the place that leads further down.
  static constexpr std::size_t Root = 0x400, Cursor = Root + 0x400, Link = Root + 20;

  ClientProgram() : Bytes(0x1000) {
    constexpr std::size_t Head = 0x80, Options = Head + 24, Section = Options + 0xE0;
    constexpr std::uint32_t Address = 0x1000, CursorKind = 1, GroupKind = 12, Picture = 7;
    Put<std::uint16_t>(0, 0x5A4D);
    Put<std::uint32_t>(0x3C, Head);
    Put<std::uint32_t>(Head, 0x4550);
    Put<std::uint16_t>(Head + 6, 1);
    Put<std::uint16_t>(Head + 20, 0xE0);
    Put<std::uint16_t>(Options, 0x10B);
    Put<std::uint32_t>(Options + 96 + 16, Address);
    // Maps address 0x1000 to offset 0x400 in the file. So the picture's address, 0x1000 + 0x400,
    // is Cursor at 0x800.
    PutAll<std::uint32_t>(Section + 8, {0xC00, Address, 0xC00, Root});

    PutFolder(0, {{CursorKind, 0x100}, {GroupKind, 0x140}});
    PutFolder(0x100, {{Picture, 0x180}});
    // Both numbers lead to the same folder, hence to the same picture.
    PutFolder(0x140, {{149, 0x1A0}, {150, 0x1A0}});
    PutFolder(0x180, {{1033, 0x200}});
    PutFolder(0x1A0, {{1033, 0x210}});
    PutAll<std::uint32_t>(Root + 0x200, {Address + 0x400, 72});
    PutAll<std::uint32_t>(Root + 0x210, {Address + 0x800, 20});
    Put<std::uint16_t>(Root + 0x800 + 18, Picture);

    PutAll<std::uint16_t>(Cursor, {1, 0});  // the pixel that points
    // The height is 4 for two rows, since it counts the colours and the mask together.
    PutAll<std::uint32_t>(Cursor + 4, {40, 2, 4});
    Put<std::uint16_t>(Cursor + 18, 32);
    constexpr std::uint32_t Red = 0xFFFF0000, Blue = 0xFF0000FF;
    PutAll<std::uint32_t>(Cursor + 44, {Blue, Blue, Red, Red});  // the lowest row first
    Put<std::uint8_t>(Cursor + 44 + 16, 0x40);                   // the mask hides the second one
  }

  template <class Number>
  void Put(std::size_t at, Number value) {
    // Low byte first, as the format wants it: 0x5A4D becomes 4D 5A.
    for (std::size_t i = 0; i < sizeof(Number); ++i)
      Bytes[at + i] = static_cast<std::byte>(static_cast<std::uint64_t>(value) >> (8 * i) & 0xFF);
  }

  engine::Bytes Bytes;

 private:
  template <class Number>
  void PutAll(std::size_t at, std::initializer_list<Number> values) {
    for (const Number value : values) {
      Put(at, value);
      at += sizeof(Number);
    }
  }
  void PutFolder(std::size_t at,
                 std::initializer_list<std::pair<std::uint32_t, std::uint32_t>> entries) {
    Put(Root + at + 14, static_cast<std::uint16_t>(entries.size()));
    std::size_t place = Root + at + 16;
    for (const auto& [number, below] : entries) {
      Put(place, number);
      Put(place + 4, below | 0x80000000);
      place += 8;
    }
  }
};

}  // namespace tests
