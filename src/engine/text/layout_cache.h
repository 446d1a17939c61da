#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/text_layout.h"

namespace engine {

// Keeps layouts by all that shapes them, which leaves out colours and links. Finding one again
// allocates nothing.
class LayoutCache {
 public:
  static constexpr std::int64_t kKeptFrames = 300;  // without use
  static constexpr std::int64_t kSweepEvery = 64;   // frames

  struct Query {
    std::string_view text;
    std::uint64_t font = 0;
    float size = 0;
    float wrapWidth = 0;    // 0: not wrapped
    float shortenedTo = 0;  // 0: the whole text
    int column = 0;         // of the alignment
    bool bold = false;
    std::span<const TextSpan> spans;
  };
  struct Entry {
    std::string text;
    std::vector<TextSpan> spans;
    Query query;  // refers to the two above
    TextLayout layout;
    std::string shortened;
    std::uint64_t sheets = 0;  // bits of the letter sheets it draws from
    std::int64_t lastUsed = 0;
  };

  // An entry stays where it is until it goes. `isNew`: its layout is still to be made.
  Entry& Find(const Query& query, bool& isNew);
  void Drop(const Entry& entry);
  void DropThoseOn(std::uint64_t sheets);
  void EndFrame();
  std::size_t Size() const { return entries_.size(); }

 private:
  std::unordered_multimap<std::uint64_t, Entry> entries_;  // by hash
  std::int64_t frame_ = 0;
};

}  // namespace engine
