#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/text/text_layout.h"

namespace engine {

// Caret and selection in a text that somebody edits. Offsets count bytes and stand between letter
// clusters, which the text's layout tells.
class TextEditor {
 public:
  using Clusters = std::span<const TextLayout::Cluster>;

  std::uint32_t Caret() const { return caret_; }
  std::uint32_t SelectionBegin() const { return caret_ < anchor_ ? caret_ : anchor_; }
  std::uint32_t SelectionEnd() const { return caret_ < anchor_ ? anchor_ : caret_; }
  bool HasSelection() const { return caret_ != anchor_; }

  // `selecting` leaves the other end of the selection where it is.
  void MoveTo(std::uint32_t offset, bool selecting);
  void SelectAll(std::string_view text);
  // Somebody else may have changed the text: the caret stays inside it.
  void KeepInside(std::string_view text);

  // In place of the selection; only as much as fits into `greatestLength` letters (0: unlimited).
  // Control characters stay out; line feeds too, unless `lines`.
  bool Insert(std::string& text, std::string_view added, std::size_t greatestLength, bool lines);
  bool EraseSelection(std::string& text);
  bool EraseBefore(std::string& text, Clusters clusters);
  bool EraseAfter(std::string& text, Clusters clusters);

  static std::uint32_t Before(std::uint32_t offset, Clusters clusters);
  static std::uint32_t After(std::uint32_t offset, Clusters clusters);

 private:
  std::uint32_t caret_ = 0, anchor_ = 0;
};

}  // namespace engine
