#pragma once

#include <string>

#include "gamedata/file_layouts.h"
#include "sample/files/archive_writer.h"
#include "sample/files/table_writer.h"

namespace tests {

// The least of a "Media.pk2" that is a game, and so many bytes that no packing makes smaller.
inline sample::ArchiveWriter SmallestMedia(std::size_t noise = 0) {
  sample::ArchiveWriter media;
  for (const char* list : {"characterdata.txt", "itemdata.txt"})
    media.Add(std::string(gamedata::TextDataFolder) + list, sample::TableWriter().Bytes());
  engine::Bytes bytes(noise);
  std::uint32_t state = 1;
  for (auto& byte : bytes) byte = static_cast<std::byte>((state = state * 214013 + 2531011) >> 16);
  if (noise > 0) media.Add("noise.bin", std::move(bytes));
  return media;
}

}  // namespace tests
