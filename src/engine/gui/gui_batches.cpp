/*
 * Gathers the sorted runs of one repaint into shared draws and writes the indices for them.
 * `Arrange` gives the box of a run to `groups_`, which asks `Takes` whether a batch can hold it,
 * and the batch then notes the run that names its sheet or page. The batches point into the list's
 * runs, so these must stay unchanged while the batches are in use.
 */
#include "engine/gui/gui_batches.h"

#include <algorithm>

namespace engine {

// As soon as a material is involved, on either side, material and texture must both match and
// letters stay out. Without one, a batch can hold one texture and one page at once, and a plain
// run that has neither fits in beside them.
bool GuiBatches::Takes(const Batch& batch, const GuiDrawList::Run& run) {
  const GuiDrawList::Run* pictures = batch.Pictures;
  if (run.Material.Id() != 0 || (pictures && pictures->Material.Id() != 0))
    return pictures && !batch.Letters && pictures->Material == run.Material &&
           pictures->Texture == run.Texture;
  if (run.Page >= 0) return !batch.Letters || batch.Letters->Page == run.Page;
  return run.Texture.Id() == 0 || !pictures || pictures->Texture == run.Texture;
}

// A run without quads gives Left 65535 and Right 0, a box that touches nothing.
GuiBatches::Box GuiBatches::BoxOf(const GuiDrawList& list, const GuiDrawList::Run& run) {
  Box box{UINT16_MAX, UINT16_MAX, 0, 0};
  const GuiVertex* vertex = list.Vertices() + run.First * 4;
  for (const GuiVertex* end = vertex + run.Count * 4; vertex != end; ++vertex) {
    const auto x = static_cast<std::uint16_t>(vertex->Place);
    const auto y = static_cast<std::uint16_t>(vertex->Place >> 16);
    box = {std::min(box.Left, x), std::min(box.Top, y), std::max(box.Right, x),
           std::max(box.Bottom, y)};
  }
  return box;
}

std::span<const GuiBatches::Batch> GuiBatches::Arrange(GuiDrawList& list) {
  groups_.Clear();
  batches_.clear();
  indices_.clear();
  const std::vector<GuiDrawList::Run>& runs = list.Sorted();
  for (const GuiDrawList::Run& run : runs) {
    const std::size_t group = groups_.Add(
        BoxOf(list, run), [&](std::size_t other) { return Takes(batches_[other], run); });
    if (group == batches_.size()) batches_.emplace_back();
    if (run.Page >= 0)
      batches_[group].Letters = &run;
    else if (run.Texture.Id() != 0 || run.Material.Id() != 0)
      batches_[group].Pictures = &run;
  }
  indices_.reserve(list.Quads() * 6);
  // A second pass, because the runs of a group may lie apart in the list while a draw needs its
  // indices in one piece.
  for (std::size_t group = 0; group < groups_.Count(); ++group) {
    Batch& batch = batches_[group];
    batch.FirstIndex = static_cast<std::uint32_t>(indices_.size());
    groups_.VisitGroup(group, [&](std::size_t number) {
      const GuiDrawList::Run& run = runs[number];
      // Four vertices make two triangles: the quad at corner 8 gives 8, 9, 10 and 8, 10, 11.
      for (std::uint32_t corner = run.First * 4; corner < (run.First + run.Count) * 4; corner += 4)
        for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) indices_.push_back(corner + next);
    });
    batch.Indices = static_cast<std::uint32_t>(indices_.size()) - batch.FirstIndex;
  }
  return batches_;
}

}  // namespace engine
