/*
 * Once a frame asks every kind what a figure with a body is to carry, compares that with what it
 * carries, and puts on or ends the difference. Then whatever shows follows the figure. The lists
 * are kept by unique id, and only for those who carry something.
 */
#include "world/entities/attachments.h"

#include <algorithm>
#include <utility>

namespace world {

std::size_t Attachments::CountOn(std::uint32_t uniqueId) const {
  const auto found = carried_.find(uniqueId);
  if (found == carried_.end()) return 0;
  return static_cast<std::size_t>(std::ranges::count_if(
      found->second, [](const Carried& one) { return one.Shown != nullptr; }));
}

void Attachments::LateShow(double, float) {
  scope_.Entities.EachInTurn([this](EntityRecord& entity) { Keep(entity); });
  if (Figure* own = scope_.OwnFigure()) Keep(*own);
}

void Attachments::Keep(Figure& figure) {
  if (!figure.Body) return;
  const auto found = carried_.find(figure.UniqueId());
  // Most carry nothing, and cost no more than the questions.
  std::vector<Carried>& carried = found == carried_.end() ? none_ : found->second;
  for (Row& kind : kinds_) kind.Failures.Guard([&] { Keep(kind, figure, carried); });
  for (const Carried& one : carried)
    if (one.Shown) one.Shown->Follow(figure);
  if (&carried == &none_) {
    // The list moves into the map, which leaves none_ empty for the next figure.
    if (!none_.empty()) carried_[figure.UniqueId()] = std::exchange(none_, {});
  } else if (carried.empty()) {
    carried_.erase(found);
  }
}

void Attachments::Keep(Row& kind, Figure& figure, std::vector<Carried>& carried) {
  wanted_.clear();
  kind.Kind.Wanted(figure, wanted_);
  const BodyModel* body = figure.Body.get();
  // Carrying 3 and 5 and wanting 5 and 7, he ends 3, keeps 5 and gets 7 below. What was on an
  // earlier body goes without End and, if still wanted, is put on anew.
  std::erase_if(carried, [&](const Carried& one) {
    if (one.Kind != &kind) return false;
    const bool worn = one.On.Get() == body;
    const bool wanted = std::ranges::find(wanted_, one.What) != wanted_.end();
    if (worn && !wanted && one.Shown) one.Shown->End(figure);
    return !worn || !wanted;
  });
  for (const std::uint64_t what : wanted_) {
    const bool there = std::ranges::any_of(
        carried, [&](const Carried& one) { return one.Kind == &kind && one.What == what; });
    // An entry is kept even when PutOn gives null, so the next frame finds it and doesn't ask
    // again.
    if (!there) carried.push_back({&kind, what, *figure.Body, kind.Kind.PutOn(figure, what)});
  }
}

void Attachments::Leaves(EntityRecord& entity, bool) {
  const auto found = carried_.find(entity.UniqueId());
  if (found == carried_.end()) return;
  // The entries stay until Forget.
  for (const Carried& one : found->second)
    if (one.Shown) one.Shown->Leave();
}

}  // namespace world
