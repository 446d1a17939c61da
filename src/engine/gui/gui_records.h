#pragma once

#include <cstdint>
#include <vector>

#include "engine/gui/gui_clips.h"

namespace engine {

enum class GuiRecordKind : std::uint8_t {
  Control,  // hears everything that falls on it
  Field,    // the same; takes part in the round that Tab makes
  Tap,      // lets the wheel, and drags that scroll, pass to what lies behind it
  Closed,   // hears nothing, and neither does what lies behind it
  Claim,    // says something to the world only
};

// A control, a closed area or a claim as the last repaint left it.
struct GuiRecord {
  GuiMatrix Place;  // from the unit square to the screen
  std::uint64_t Key = 0;
  std::uint64_t Part = 0;  // id of its component
  std::uint32_t Clip = 0;
  std::int32_t Depth = 0;
  GuiRecordKind Kind = GuiRecordKind::Control;
  std::uint8_t ClaimLayer = 0;
};

// Everything that a finger can meet, recorded by one repaint. The interface and the world ask the
// same records.
class GuiRecords {
 public:
  void Reset(Vec2 screen) {
    Clips.Reset(screen);
    records_.clear();
  }
  void Add(const GuiRecord& record) { records_.push_back(record); }
  std::size_t Count() const { return records_.size(); }
  const std::vector<GuiRecord>& All() const { return records_; }
  std::size_t OrderOf(const GuiRecord& record) const {
    return static_cast<std::size_t>(&record - records_.data());
  }
  void BackTo(std::size_t count) { records_.resize(count); }

  // What lies on top at a point; none: nothing. `pastTaps` looks through `GuiRecordKind::Tap`.
  const GuiRecord* TopmostAt(Vec2 point, bool pastTaps = false) const;
  const GuiRecord* Find(std::uint64_t key) const;
  // The text field of the same component that was drawn next, or last before; round and round.
  const GuiRecord* FieldBeside(std::uint64_t key, bool before) const;
  // A bit for each claim layer with something at the point.
  std::uint32_t ClaimsAt(Vec2 point) const;

  GuiClips Clips;

 private:
  bool Holds(const GuiRecord& record, Vec2 point) const;
  std::vector<GuiRecord> records_;  // in the order of drawing
};

}  // namespace engine
