#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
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
    Query query;  // refers to `text` and `spans`
    std::int64_t lastUsed = 0;
    std::uint64_t sheets = 0;  // bits of the letter sheets it draws from
    std::string text;
    std::vector<TextSpan> spans;
    TextLayout layout;
    std::string shortened;
  };

  // An entry stays where it is until it goes. `isNew`: its layout is still to be made.
  Entry& Find(const Query& query, bool& isNew);
  void DropThoseOn(std::uint64_t sheets);
  void EndFrame();
  std::size_t Size() const { return count_; }

 private:
  struct Slot {
    std::uint64_t hash = 0;
    std::unique_ptr<Entry> entry;
  };
  Slot& SlotFor(std::uint64_t hash, const Query& query);
  void Rebuild(std::size_t slots);
  template <class Condition>
  void DropWhere(Condition condition);

  // A power of two, at most half full; the hashes stand apart from the entries, so that a look-up
  // touches little memory.
  std::vector<Slot> slots_;
  std::size_t count_ = 0;
  std::int64_t frame_ = 0;
};

}  // namespace engine
