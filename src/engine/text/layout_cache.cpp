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

LayoutCache::Entry& LayoutCache::Find(const Query& query, bool& isNew) {
  const std::uint64_t hash = HashOf(query);
  const auto [first, last] = entries_.equal_range(hash);
  for (auto at = first; at != last; ++at) {
    if (!Same(at->second.query, query)) continue;
    at->second.lastUsed = frame_;
    isNew = false;
    return at->second;
  }
  isNew = true;
  Entry& entry = entries_.emplace(hash, Entry{})->second;
  entry.text = query.text;
  entry.spans.assign(query.spans.begin(), query.spans.end());
  entry.query = query;
  entry.query.text = entry.text;
  entry.query.spans = entry.spans;
  entry.lastUsed = frame_;
  return entry;
}

void LayoutCache::Drop(const Entry& entry) {
  std::erase_if(entries_, [&](const auto& item) { return &item.second == &entry; });
}

void LayoutCache::DropThoseOn(std::uint64_t sheets) {
  std::erase_if(entries_, [&](const auto& item) { return (item.second.sheets & sheets) != 0; });
}

void LayoutCache::EndFrame() {
  if (++frame_ % kSweepEvery == 0)
    std::erase_if(entries_,
                  [&](const auto& item) { return frame_ - item.second.lastUsed > kKeptFrames; });
}

}  // namespace engine
