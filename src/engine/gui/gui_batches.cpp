#include "engine/gui/gui_batches.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int MostCompared = 96;  // runs that one looks past

bool IsPlain(const GuiDrawList::Run& run) {
  return run.Page < 0 && run.Texture.Id() == 0 && run.Material.Id() == 0;
}

bool ShareSheet(const GuiDrawList::Run& a, const GuiDrawList::Run& b) {
  if (a.Material.Id() != 0 || b.Material.Id() != 0) return false;
  return IsPlain(a) || IsPlain(b) || (a.Page == b.Page && a.Texture == b.Texture);
}

}  // namespace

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

std::int32_t GuiBatches::GroupFor(const std::vector<GuiDrawList::Run>& runs,
                                  const GuiDrawList::Run& run, const Box& box) const {
  int compared = 0;
  for (auto i = static_cast<std::int32_t>(groups_.size()) - 1; i >= 0; --i) {
    const Group& group = groups_[static_cast<std::size_t>(i)];
    if (ShareSheet(runs[group.Run], run)) return i;
    for (std::int32_t j = group.First; j >= 0; j = placed_[static_cast<std::size_t>(j)].Next)
      if (++compared > MostCompared || placed_[static_cast<std::size_t>(j)].Box.Touches(box))
        return -1;
  }
  return -1;
}

std::span<const GuiBatches::Batch> GuiBatches::Arrange(GuiDrawList& list) {
  placed_.clear();
  groups_.clear();
  batches_.clear();
  indices_.clear();
  const std::vector<GuiDrawList::Run>& runs = list.Sorted();
  for (std::uint32_t i = 0; i < runs.size(); ++i) {
    const Box box = BoxOf(list, runs[i]);
    const std::int32_t found = GroupFor(runs, runs[i], box);
    const auto at = static_cast<std::int32_t>(placed_.size());
    placed_.push_back({box, -1, i});
    if (found < 0) {
      groups_.push_back({at, at, i});
      continue;
    }
    Group& group = groups_[static_cast<std::size_t>(found)];
    placed_[static_cast<std::size_t>(group.Last)].Next = at;
    group.Last = at;
    if (IsPlain(runs[group.Run])) group.Run = i;
  }
  indices_.reserve(list.Quads() * 6);
  for (const Group& group : groups_) {
    const auto first = static_cast<std::uint32_t>(indices_.size());
    for (std::int32_t j = group.First; j >= 0; j = placed_[static_cast<std::size_t>(j)].Next) {
      const GuiDrawList::Run& run = runs[placed_[static_cast<std::size_t>(j)].Run];
      for (std::uint32_t corner = run.First * 4; corner < (run.First + run.Count) * 4; corner += 4)
        for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) indices_.push_back(corner + next);
    }
    batches_.push_back(
        {&runs[group.Run], first, static_cast<std::uint32_t>(indices_.size()) - first});
  }
  return batches_;
}

}  // namespace engine
