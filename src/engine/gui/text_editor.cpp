/*
 * Moves a caret and an anchor through a string that the caller owns, and edits the bytes between
 * them. Typing replaces the selection, and the erasing keys first stretch an empty selection over
 * one step between cluster edges, then remove it. Edits use the offsets as they are, so
 * `KeepInside` has to run first where the string may have changed elsewhere.
 */
#include "engine/gui/text_editor.h"

#include <algorithm>

#include "engine/platform/texts.h"

namespace engine {
namespace {

bool IsInsideLetter(char byte) {
  return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

}  // namespace

void TextEditor::MoveTo(std::uint32_t offset, bool selecting) {
  caret_ = offset;
  if (!selecting) anchor_ = offset;
}

void TextEditor::SelectAll(std::string_view text) {
  anchor_ = 0;
  caret_ = static_cast<std::uint32_t>(text.size());
}

// In "aé", bytes 61 C3 A9, offset 2 steps back to 1, where the letter starts.
void TextEditor::KeepInside(std::string_view text) {
  for (std::uint32_t* offset : {&caret_, &anchor_}) {
    *offset = std::min(*offset, static_cast<std::uint32_t>(text.size()));
    while (*offset < text.size() && IsInsideLetter(text[*offset])) --*offset;
  }
}

bool TextEditor::Insert(std::string& text, std::string_view added, std::size_t greatestLength,
                        bool lines) {
  const bool erased = EraseSelection(text);
  // Counted after erasing, so replaced letters make room. The `min` keeps the unsigned difference
  // from wrapping when the text is already longer than allowed.
  std::size_t room =
      greatestLength ? greatestLength - std::min(greatestLength, CountLetters(text)) : added.size();
  std::string clean;
  bool skipping = false;  // the rest of a letter that stays out
  for (char byte : added) {
    if (IsInsideLetter(byte)) {
      if (!skipping) clean += byte;
      continue;
    }
    if (byte == '\n' && !lines) byte = ' ';
    // Decided at a letter's first byte; its following bytes share the outcome, so no letter is cut
    // in half.
    skipping = room == 0 || (static_cast<unsigned char>(byte) < 32 && byte != '\n') || byte == 127;
    if (skipping) continue;
    --room;
    clean += byte;
  }
  text.insert(caret_, clean);
  MoveTo(caret_ + static_cast<std::uint32_t>(clean.size()), false);
  return erased || !clean.empty();
}

bool TextEditor::EraseSelection(std::string& text) {
  if (!HasSelection()) return false;
  text.erase(SelectionBegin(), SelectionEnd() - SelectionBegin());
  MoveTo(SelectionBegin(), false);
  return true;
}

bool TextEditor::EraseBefore(std::string& text, Clusters clusters) {
  // Only the caret moves: what it passes becomes the selection. At the text's start nothing is
  // passed and the result is false.
  if (!HasSelection()) caret_ = Before(caret_, clusters);
  return EraseSelection(text);
}

bool TextEditor::EraseAfter(std::string& text, Clusters clusters) {
  if (!HasSelection()) caret_ = After(caret_, clusters);
  return EraseSelection(text);
}

std::uint32_t TextEditor::Before(std::uint32_t offset, Clusters clusters) {
  std::uint32_t best = 0;
  for (const auto& cluster : clusters)
    for (std::uint32_t edge : {cluster.Begin, cluster.End})
      if (edge < offset) best = std::max(best, edge);
  return best;
}

std::uint32_t TextEditor::After(std::uint32_t offset, Clusters clusters) {
  std::uint32_t best = UINT32_MAX;
  for (const auto& cluster : clusters)
    for (std::uint32_t edge : {cluster.Begin, cluster.End})
      if (edge > offset) best = std::min(best, edge);
  return best == UINT32_MAX ? offset : best;
}

}  // namespace engine
