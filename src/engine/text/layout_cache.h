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
  static constexpr std::int64_t KeptFrames = 300;  // without use
  static constexpr std::int64_t SweepEvery = 64;   // frames

  struct Query {
    std::string_view Text;
    std::uint64_t Font = 0;
    float Size = 0;
    float WrapWidth = 0;    // 0: not wrapped
    float ShortenedTo = 0;  // 0: the whole text
    int Column = 0;         // of the alignment
    bool Bold = false;
    std::span<const TextSpan> Spans;
  };
  struct Entry {
    LayoutCache::Query Query;  // refers to `text` and `spans`
    std::int64_t LastUsed = 0;
    std::uint64_t Sheets = 0;  // bits of the letter sheets it draws from
    Entry* Next = nullptr;     // who was asked for after this one
    std::string Text;
    std::vector<TextSpan> Spans;
    TextLayout Layout;
    std::unique_ptr<TextLayout> Rims;  // once somebody has asked for them
    std::string Shortened;
  };

  // An entry stays where it is until it goes. `isNew`: its layout is still to be made.
  Entry& Find(const Query& query, bool& isNew);
  void DropThoseOn(std::uint64_t sheets);
  void EndFrame();
  std::size_t Size() const { return count_; }

 private:
  struct Slot {
    std::uint64_t Hash = 0;
    std::unique_ptr<Entry> Entry;
  };
  Entry& LookUp(const Query& query, bool& isNew);
  Slot& SlotFor(std::uint64_t hash, const Query& query);
  void Rebuild(std::size_t slots);
  template <class Condition>
  void DropWhere(Condition condition);

  // A power of two, at most half full; the hashes stand apart from the entries, so that a look-up
  // touches little memory.
  std::vector<Slot> slots_;
  Entry* last_ = nullptr;  // found
  std::size_t count_ = 0;
  std::int64_t frame_ = 0;
};

}  // namespace engine
