#include "engine/text/layout_cache.h"

#include <algorithm>
#include <bit>
#include <functional>

namespace engine {
namespace {

bool ShapedAlike(const TextSpan& a, const TextSpan& b) {
  return a.begin == b.begin && a.end == b.end && a.bold == b.bold && a.sizeFactor == b.sizeFactor;
}

bool Same(const LayoutCache::Query& a, const LayoutCache::Query& b) {
  return a.text == b.text && a.font == b.font && a.size == b.size && a.wrapWidth == b.wrapWidth &&
         a.shortenedTo == b.shortenedTo && a.column == b.column && a.bold == b.bold &&
         std::equal(a.spans.begin(), a.spans.end(), b.spans.begin(), b.spans.end(), ShapedAlike);
}

std::uint64_t HashOf(const LayoutCache::Query& query) {
  std::uint64_t hash = std::hash<std::string_view>()(query.text);
  const auto mix = [&](std::uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 29;
  };
  mix(query.font << 8 | static_cast<unsigned>(query.column) << 1 | (query.bold ? 1u : 0u));
  mix(std::uint64_t{std::bit_cast<std::uint32_t>(query.size)} << 32 |
      std::bit_cast<std::uint32_t>(query.wrapWidth + query.shortenedTo));
  for (const TextSpan& span : query.spans) mix(std::uint64_t{span.begin} << 32 | span.end);
  return hash;
}

}  // namespace

LayoutCache::Slot& LayoutCache::SlotFor(std::uint64_t hash, const Query& query) {
  const std::size_t mask = slots_.size() - 1;
  for (std::size_t at = hash & mask;; at = (at + 1) & mask) {
    Slot& slot = slots_[at];
    if (!slot.entry || (slot.hash == hash && Same(slot.entry->query, query))) return slot;
  }
}

LayoutCache::Entry& LayoutCache::Find(const Query& query, bool& isNew) {
  if (slots_.size() < 2 * (count_ + 1)) Rebuild(std::max<std::size_t>(256, slots_.size() * 2));
  const std::uint64_t hash = HashOf(query);
  Slot& slot = SlotFor(hash, query);
  isNew = !slot.entry;
  if (isNew) {
    slot.hash = hash;
    slot.entry = std::make_unique<Entry>();
    ++count_;
    Entry& entry = *slot.entry;
    entry.text = query.text;
    entry.spans.assign(query.spans.begin(), query.spans.end());
    entry.query = query;
    entry.query.text = entry.text;
    entry.query.spans = entry.spans;
  }
  slot.entry->lastUsed = frame_;
  return *slot.entry;
}

void LayoutCache::Rebuild(std::size_t slots) {
  std::vector<Slot> old(slots);
  old.swap(slots_);
  for (Slot& slot : old)
    if (slot.entry) SlotFor(slot.hash, slot.entry->query) = std::move(slot);
}

template <class Condition>
void LayoutCache::DropWhere(Condition condition) {
  const std::size_t before = count_;
  for (Slot& slot : slots_) {
    if (!slot.entry || !condition(*slot.entry)) continue;
    slot.entry.reset();
    --count_;
  }
  if (count_ != before) Rebuild(slots_.size());
}

void LayoutCache::DropThoseOn(std::uint64_t sheets) {
  DropWhere([&](const Entry& entry) { return (entry.sheets & sheets) != 0; });
}

void LayoutCache::EndFrame() {
  if (++frame_ % kSweepEvery == 0)
    DropWhere([&](const Entry& entry) { return frame_ - entry.lastUsed > kKeptFrames; });
}

}  // namespace engine
