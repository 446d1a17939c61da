/*
 * Chooses whom to fight from the app's list of monsters, using notes that run out by themselves:
 * who has struck him, whom he couldn't get at, and who strikes him from out of reach. The Hear
 * methods and LeaveAlone write these notes; Choose, MayGoOn, IsStruck and ShelterAt read them.
 * Since a note counts only while `now` is before its end, all callers must take their times from
 * the same clock.
 */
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

// Places with different `Dungeon` values are endlessly far apart, so that a comparison with a
// finite range fails without a check of its own.
float DistanceBetween(const HuntPlace& a, const HuntPlace& b) {
  return a.Dungeon == b.Dungeon ? glm::distance(a.At, b.At)
                                : std::numeric_limits<float>::infinity();
}

// Unlike DistanceBetween, this first asks the app for the places on land when the two lie in
// different dungeons, and measures between those.
float WayBetween(const AutoHuntCallbacks& app, const HuntPlace& a, const HuntPlace& b) {
  return a.Dungeon == b.Dungeon ? glm::distance(a.At, b.At)
                                : DistanceBetween(app.OnLand(a), app.OnLand(b));
}

void TargetFinder::Forget() {
  strikers_.clear();
  ForgetFailures();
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
  // The order of events matters: only a blow that comes after the failure makes an archer. Left
  // alone at 100 and striking at 130, he is noted as one until 190, although the failure itself is
  // over at 160.
  if (Has(failed_, striker, now)) Put(archers_, striker, now + FailedFor, now);
}
bool TargetFinder::StrikesUs(std::uint32_t id, double now) const {
  return Has(strikers_, id, now);
}
// Those that he has pulled are fought in the end.
bool TargetFinder::IsStruck(const HuntSelf& self, const HuntGround& ground,
                            const MacroSettings& settings, double now) const {
  // The note is checked first, so that the app is asked only about strikers who still count and
  // haven't been given up. A monster that the app no longer finds doesn't count either.
  return std::ranges::any_of(strikers_, [&](const Note& note) {
    const auto one =
        now < note.Until && !Has(failed_, note.Id, now) ? app_.Monster(note.Id) : std::nullopt;
    if (!one || !MayFight(*one, self, ground, settings, now)) return false;
    const TargetWord word = WordOf(*one);
    return word != TargetWord::Taken && word != TargetWord::Avoided;
  });
}
// Only the nearest archer counts, as a place is no better sheltered than its distance from him.
// Notes that have run out stay in the list until the next Put, and so are skipped here.
float TargetFinder::ShelterAt(engine::Vec2 place, double now) const {
  float nearest = std::numeric_limits<float>::infinity();
  for (const Note& note : archers_)
    if (const auto one = now < note.Until ? app_.Monster(note.Id) : std::nullopt)
      nearest = std::min(nearest, glm::distance(one->At, place));
  return nearest;
}
void TargetFinder::HearOwnHit(std::uint32_t id) {
  for (std::vector<Note>* notes : {&failed_, &archers_})
    std::erase_if(*notes, [id](const Note& note) { return note.Id == id; });
}
void TargetFinder::LeaveAlone(std::uint32_t id, double now) {
  Put(failed_, id, now + FailedFor, now);
}

// Helpers are asked in the order in which they joined, and the first word other than None settles
// it.
TargetWord TargetFinder::WordOf(const HuntMonster& monster) const {
  for (const HuntHelper* helper : helpers_)
    if (const TargetWord word = helper->WordOf(monster); word != TargetWord::None) return word;
  return TargetWord::None;
}

bool TargetFinder::MayGoOn(const HuntMonster& target, const HuntGround& ground, double now) const {
  const TargetWord word = WordOf(target);
  if (word == TargetWord::Leaders) return !Has(failed_, target.Id, now);
  // With a range of 20 m a fight goes on up to 30 m from the centre, so that a target at the edge
  // isn't dropped at each step. Whoever still strikes him may be followed further, and the
  // leader's target isn't measured at all.
  return word == TargetWord::None && !Has(failed_, target.Id, now) &&
         (glm::distance(target.At, ground.Centre.At) <= ground.Range + BeyondRange ||
          StrikesUs(target.Id, now));
}

bool TargetFinder::MayFight(const HuntMonster& one, const HuntSelf& self, const HuntGround& ground,
                            const MacroSettings& settings, double now) const {
  const bool inRange = self.Place.Dungeon == ground.Centre.Dungeon &&
                       glm::distance(one.At, ground.Centre.At) <= ground.Range;
  // Strikers are settled before kinds and rarity are looked at: with `FightBack` on they may be
  // fought anywhere, otherwise anywhere within range.
  if (StrikesUs(one.Id, now)) return settings.FightBack || inRange;
  if (!inRange) return false;
  if (!ground.Kinds.empty()) return std::ranges::find(ground.Kinds, one.Kind) != ground.Kinds.end();
  const MonsterSort sort = MonsterSort::Of(one.Rarity);
  // Whoever rages at everybody hasn't asked for these.
  const bool named = settings.BerserkIndex != BerserkForAll;
  // A unique one needs to be meant: by a skill list for its sort, or by a rage setting that names
  // it. Other sorts pass.
  return sort.Type != MonsterType::Unique || settings.HasListFor(sort) ||
         (named && BerserkIsFor(settings.BerserkIndex, sort));
}

std::uint32_t TargetFinder::Choose(const HuntSelf& self, const HuntGround& ground,
                                   const MacroSettings& settings, double now, bool attackersOnly) {
  monsters_.clear();
  candidates_.clear();
  app_.ListMonsters(monsters_);
  sawAny_ = false;
  for (const HuntMonster& one : monsters_) {
    const bool strikes = StrikesUs(one.Id, now);
    if ((attackersOnly && !strikes) || !MayFight(one, self, ground, settings, now)) continue;
    const TargetWord word = WordOf(one);
    if (word != TargetWord::None && word != TargetWord::Leaders) continue;
    // Set before failures are sorted out, so SawAny can be true although Choose returns 0: there
    // is prey, but he has given up on it for now.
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
  // Rank goes before distance: a striker at 15 m comes before a peaceful one at 3 m. The id
  // settles ties, so that equal candidates don't change places between calls. Only the first eight
  // are put in order, as no others are traced.
  std::ranges::partial_sort(candidates_, nearest, {}, [](const Candidate& one) {
    return std::tuple(one.Rank, one.Distance, one.Id);
  });
  const auto open = std::find_if(candidates_.begin(), nearest,
                                 [this](const Candidate& one) { return app_.IsWayOpen(one.At); });
  if (open != nearest) return open->Id;
  // With no open way among those traced, the best candidate is taken all the same; 0 is returned
  // only when there is none.
  return candidates_.empty() ? 0 : candidates_.front().Id;
}

}  // namespace automation
