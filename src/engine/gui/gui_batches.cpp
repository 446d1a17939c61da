#include "engine/gui/gui_batches.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kMostCompared = 96;  // runs that one looks past

bool IsPlain(const GuiDrawList::Run& run) {
  return run.page < 0 && run.texture.Id() == 0 && run.material.Id() == 0;
}

bool ShareSheet(const GuiDrawList::Run& a, const GuiDrawList::Run& b) {
  if (a.material.Id() != 0 || b.material.Id() != 0) return false;
  return IsPlain(a) || IsPlain(b) || (a.page == b.page && a.texture == b.texture);
}

}  // namespace

GuiBatches::Box GuiBatches::BoxOf(const GuiDrawList& list, const GuiDrawList::Run& run) {
  Box box{UINT16_MAX, UINT16_MAX, 0, 0};
  const GuiVertex* vertex = list.Vertices() + run.first * 4;
  for (const GuiVertex* end = vertex + run.count * 4; vertex != end; ++vertex) {
    const auto x = static_cast<std::uint16_t>(vertex->place);
    const auto y = static_cast<std::uint16_t>(vertex->place >> 16);
    box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x),
           std::max(box.bottom, y)};
  }
  return box;
}

std::int32_t GuiBatches::GroupFor(const std::vector<GuiDrawList::Run>& runs,
                                  const GuiDrawList::Run& run, const Box& box) const {
  int compared = 0;
  for (auto i = static_cast<std::int32_t>(groups_.size()) - 1; i >= 0; --i) {
    const Group& group = groups_[static_cast<std::size_t>(i)];
    if (ShareSheet(runs[group.run], run)) return i;
    for (std::int32_t j = group.first; j >= 0; j = placed_[static_cast<std::size_t>(j)].next)
      if (++compared > kMostCompared || placed_[static_cast<std::size_t>(j)].box.Touches(box))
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
    placed_[static_cast<std::size_t>(group.last)].next = at;
    group.last = at;
    if (IsPlain(runs[group.run])) group.run = i;
  }
  indices_.reserve(list.Quads() * 6);
  for (const Group& group : groups_) {
    const auto first = static_cast<std::uint32_t>(indices_.size());
    for (std::int32_t j = group.first; j >= 0; j = placed_[static_cast<std::size_t>(j)].next) {
      const GuiDrawList::Run& run = runs[placed_[static_cast<std::size_t>(j)].run];
      for (std::uint32_t corner = run.first * 4; corner < (run.first + run.count) * 4; corner += 4)
        for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) indices_.push_back(corner + next);
    }
    batches_.push_back(
        {&runs[group.run], first, static_cast<std::uint32_t>(indices_.size()) - first});
  }
  return batches_;
}

}  // namespace engine
