/*
 * Finds finished layouts again, if possible without hashing. Find first guesses that the entry
 * which followed the last one follows again, then tries the last one itself, and only then goes to
 * the hash table through LookUp. Entries are held by pointer, so they stay in place while Rebuild
 * moves the slots. The Next links are bare pointers, which is why DropWhere clears them all
 * whenever entries may go.
 */
#include "engine/text/layout_cache.h"

#include <algorithm>
#include <bit>
#include <functional>

namespace engine {
namespace {

// Whatever else a span holds may differ from the entry's copy, which comes from whoever asked
// first.
bool ShapedAlike(const TextSpan& a, const TextSpan& b) {
  return a.Begin == b.Begin && a.End == b.End && a.Bold == b.Bold && a.SizeFactor == b.SizeFactor;
}

bool Same(const LayoutCache::Query& a, const LayoutCache::Query& b) {
  return a.Text == b.Text && a.Font == b.Font && a.Size == b.Size && a.WrapWidth == b.WrapWidth &&
         a.ShortenedTo == b.ShortenedTo && a.Column == b.Column && a.Bold == b.Bold &&
         std::equal(a.Spans.begin(), a.Spans.end(), b.Spans.begin(), b.Spans.end(), ShapedAlike);
}

// Queries that are the same must hash alike, but not the reverse: a width of 100 hashes the same
// as wrap or as shortening, and Same tells them apart.
std::uint64_t HashOf(const LayoutCache::Query& query) {
  std::uint64_t hash = std::hash<std::string_view>()(query.Text);
  const auto mix = [&](std::uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 29;
  };
  mix(query.Font << 8 | static_cast<unsigned>(query.Column) << 1 | (query.Bold ? 1u : 0u));
  mix(std::uint64_t{std::bit_cast<std::uint32_t>(query.Size)} << 32 |
      std::bit_cast<std::uint32_t>(query.WrapWidth + query.ShortenedTo));
  for (const TextSpan& span : query.Spans) mix(std::uint64_t{span.Begin} << 32 | span.End);
  return hash;
}

// They lie all over the memory, and the way there takes longer than what is done with them: so what
// comes next is on its way meanwhile.
void FetchAfter(const LayoutCache::Entry& entry) {
  constexpr std::size_t Line = 64;
  const LayoutCache::Entry* const next = entry.Next;
  if (!next) return;
  // The next entry itself was fetched one call earlier, as the second one; now its glyphs follow.
  __builtin_prefetch(next->Layout.Glyphs.data());
  if (const auto* second = reinterpret_cast<const char*>(next->Next))
    for (std::size_t at = 0; at < sizeof(LayoutCache::Entry); at += Line)
      __builtin_prefetch(second + at);
}

}  // namespace

// Steps on from the hash's place, past the end back to 0, to the match or the first free slot. The
// mask needs a power of two, and the loop ends because half the slots are free.
LayoutCache::Slot& LayoutCache::SlotFor(std::uint64_t hash, const Query& query) {
  const std::size_t mask = slots_.size() - 1;
  for (std::size_t at = hash & mask;; at = (at + 1) & mask) {
    Slot& slot = slots_[at];
    if (!slot.Entry || (slot.Hash == hash && Same(slot.Entry->Query, query))) return slot;
  }
}

// An interface is drawn anew from the same texts in the same order, so the next one is mostly known.
// Who measures a text or draws its rims asks for the last one again.
LayoutCache::Entry& LayoutCache::Find(const Query& query, bool& isNew) {
  isNew = false;
  Entry* found = last_ ? last_->Next : nullptr;
  if (!found || !Same(found->Query, query)) {
    // Returns without touching the links: otherwise the entry would become its own successor and
    // the guess for the next text would be lost.
    if (last_ && Same(last_->Query, query)) return *last_;
    found = &LookUp(query, isNew);
    if (last_) last_->Next = found;
  }
  found->LastUsed = frame_;
  FetchAfter(*found);
  last_ = found;
  return *found;
}

LayoutCache::Entry& LayoutCache::LookUp(const Query& query, bool& isNew) {
  // Must come before SlotFor, since it moves the slots. With 128 entries in 256 slots the next
  // look-up makes 512, even for a known text.
  if (slots_.size() < 2 * (count_ + 1)) Rebuild(std::max<std::size_t>(256, slots_.size() * 2));
  const std::uint64_t hash = HashOf(query);
  Slot& slot = SlotFor(hash, query);
  isNew = !slot.Entry;
  if (isNew) {
    slot.Hash = hash;
    slot.Entry = std::make_unique<Entry>();
    ++count_;
    Entry& entry = *slot.Entry;
    entry.Text = query.Text;
    entry.Spans.assign(query.Spans.begin(), query.Spans.end());
    entry.Query = query;
    // The query still points at the caller's text and spans, which may go after the call, so it is
    // turned to the entry's copies.
    entry.Query.Text = entry.Text;
    entry.Query.Spans = entry.Spans;
  }
  return *slot.Entry;
}

void LayoutCache::Rebuild(std::size_t slots) {
  std::vector<Slot> old(slots);
  old.swap(slots_);
  for (Slot& slot : old)
    if (slot.Entry) SlotFor(slot.Hash, slot.Entry->Query) = std::move(slot);
}

// An emptied slot would end the search for entries that had stepped past it, so after a loss all
// are placed anew at the same table size.
template <class Condition>
void LayoutCache::DropWhere(Condition condition) {
  last_ = nullptr;
  const std::size_t before = count_;
  for (Slot& slot : slots_) {
    if (!slot.Entry) continue;
    slot.Entry->Next = nullptr;
    if (!condition(*slot.Entry)) continue;
    slot.Entry.reset();
    --count_;
  }
  if (count_ != before) Rebuild(slots_.size());
}

void LayoutCache::DropThoseOn(std::uint64_t sheets) {
  DropWhere([&](const Entry& entry) { return (entry.Sheets & sheets) != 0; });
}

// Forgetting the last entry makes each frame's first text go through the table. As sweeps come
// every 64 frames, an unused entry goes 301 to 364 frames after its last use.
void LayoutCache::EndFrame() {
  last_ = nullptr;
  if (++frame_ % SweepEvery == 0)
    DropWhere([&](const Entry& entry) { return frame_ - entry.LastUsed > KeptFrames; });
}

}  // namespace engine
