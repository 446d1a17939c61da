/*
 * Answers which recorded areas lie under a screen point and finds records by key or in drawing
 * order.
 */
#include "engine/gui/gui_records.h"

#include <algorithm>

namespace engine {

const GuiRecord* GuiRecords::TopmostAt(Vec2 point, bool pastTaps) const {
  const GuiRecord* top = nullptr;
  for (const GuiRecord& record : records_) {
    if (record.Kind == GuiRecordKind::Claim) continue;
    if (pastTaps && record.Kind == GuiRecordKind::Tap) continue;
    // Smaller depths win; at equal depth the later record replaces the earlier, as it was drawn
    // over it.
    if (top && record.Depth > top->Depth) continue;
    if (Holds(record, point)) top = &record;
  }
  return top;
}

const GuiRecord* GuiRecords::Find(std::uint64_t key) const {
  const auto found = std::ranges::find(records_, key, &GuiRecord::Key);
  return found != records_.end() ? &*found : nullptr;
}

const GuiRecord* GuiRecords::FieldBeside(std::uint64_t key, bool before) const {
  const GuiRecord* const from = Find(key);
  if (!from) return nullptr;
  // A step of count - 1 goes back by one: of 5 records, 0 leads to (0 + 4) % 5 = 4. A field alone
  // in its component comes round to itself.
  const std::size_t count = records_.size(), step = before ? count - 1 : 1;
  for (std::size_t at = (OrderOf(*from) + step) % count;; at = (at + step) % count)
    if (records_[at].Kind == GuiRecordKind::Field && records_[at].Part == from->Part)
      return &records_[at];
}

std::uint32_t GuiRecords::ClaimsAt(Vec2 point) const {
  std::uint32_t layers = 0;
  for (const GuiRecord& record : records_)
    if (Holds(record, point)) layers |= 1u << record.ClaimLayer;
  return layers;
}

bool GuiRecords::Holds(const GuiRecord& record, Vec2 point) const {
  // A matrix scaled to nothing yields NAN, which fails each comparison.
  const Vec2 inside = record.Place.Undo(point);
  return inside.x >= 0 && inside.x < 1 && inside.y >= 0 && inside.y < 1 &&
         Clips.Holds(record.Clip, point);
}

}  // namespace engine
