#include "automation/hunt/target_finder.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>
#include <tuple>

#include "automation/hunt/hunt_records.h"

namespace automation {

namespace {

constexpr double StruckFor = 5, FailedFor = 60;  // seconds
constexpr float BeyondRange = 10;                // m, in which a fight goes on
constexpr std::ptrdiff_t Traced = 8;             // whether the way there is open costs time

}  // namespace

float DistanceBetween(const HuntPlace& a, const HuntPlace& b) {
  return a.Dungeon == b.Dungeon ? glm::distance(a.At, b.At)
                                : std::numeric_limits<float>::infinity();
}

void TargetFinder::Forget() {
  strikers_.clear();
  failed_.clear();
  sawAny_ = false;
}

bool TargetFinder::Has(const std::vector<Note>& notes, std::uint32_t id, double now) {
  const auto found = std::ranges::find(notes, id, &Note::Id);
  return found != notes.end() && now < found->Until;
}

// What is over goes with the next one, so that no list grows through a night.
void TargetFinder::Put(std::vector<Note>& notes, std::uint32_t id, double until, double now) {
  std::erase_if(notes, [&](const Note& note) { return note.Id == id || now >= note.Until; });
  notes.push_back({id, until});
}

void TargetFinder::HearBlow(std::uint32_t striker, double now) {
  Put(strikers_, striker, now + StruckFor, now);
}
bool TargetFinder::StrikesUs(std::uint32_t id, double now) const {
  return Has(strikers_, id, now);
}
bool TargetFinder::IsStruck(double now) const {
  return std::ranges::any_of(strikers_, [&](const Note& note) {
    return now < note.Until && app_.Monster(note.Id).has_value();
  });
}
void TargetFinder::HearOwnHit(std::uint32_t id) {
  std::erase_if(failed_, [id](const Note& note) { return note.Id == id; });
}
void TargetFinder::LeaveAlone(std::uint32_t id, double now) {
  Put(failed_, id, now + FailedFor, now);
}

TargetWord TargetFinder::WordOf(const HuntMonster& monster) const {
  for (const HuntHelper* helper : helpers_)
    if (const TargetWord word = helper->WordOf(monster); word != TargetWord::None) return word;
  return TargetWord::None;
}

bool TargetFinder::MayGoOn(const HuntMonster& target, const HuntGround& ground, double now) const {
  const TargetWord word = WordOf(target);
  if (word == TargetWord::Leaders) return !Has(failed_, target.Id, now);
  return word == TargetWord::None && !Has(failed_, target.Id, now) &&
         (glm::distance(target.At, ground.Centre.At) <= ground.Range + BeyondRange ||
          StrikesUs(target.Id, now));
}

std::uint32_t TargetFinder::Choose(const HuntSelf& self, const HuntGround& ground,
                                   const MacroSettings& settings, double now, bool attackersOnly) {
  monsters_.clear();
  candidates_.clear();
  app_.ListMonsters(monsters_);
  const bool here = self.Place.Dungeon == ground.Centre.Dungeon;
  sawAny_ = false;
  for (const HuntMonster& one : monsters_) {
    const bool strikes = StrikesUs(one.Id, now);
    const bool inRange = here && glm::distance(one.At, ground.Centre.At) <= ground.Range;
    if (strikes ? !settings.FightBack && !inRange : !inRange || attackersOnly) continue;
    const MonsterSort sort = MonsterSort::Of(one.Rarity);
    // Whoever rages at everybody hasn't asked for these.
    const bool named = settings.BerserkIndex != BerserkForAll;
    const bool wanted = ground.Kinds.empty()
                            ? sort.Type != MonsterType::Unique || settings.HasListFor(sort) ||
                                  (named && BerserkIsFor(settings.BerserkIndex, sort))
                            : std::ranges::find(ground.Kinds, one.Kind) != ground.Kinds.end();
    if (!strikes && !wanted) continue;
    const TargetWord word = WordOf(one);
    if (word != TargetWord::None && word != TargetWord::Leaders) continue;
    sawAny_ = true;
    if (Has(failed_, one.Id, now)) continue;
    candidates_.push_back({one.Id, one.At,
                           strikes            ? 0
                           : one.StrikesParty ? 1
                                              : 2,
                           glm::distance(one.At, self.Place.At)});
  }
  const auto nearest =
      candidates_.begin() + std::min(Traced, static_cast<std::ptrdiff_t>(candidates_.size()));
  std::ranges::partial_sort(candidates_, nearest, {}, [](const Candidate& one) {
    return std::tuple(one.Rank, one.Distance, one.Id);
  });
  const auto open = std::find_if(candidates_.begin(), nearest,
                                 [this](const Candidate& one) { return app_.IsWayOpen(one.At); });
  if (open != nearest) return open->Id;
  return candidates_.empty() ? 0 : candidates_.front().Id;
}

}  // namespace automation
