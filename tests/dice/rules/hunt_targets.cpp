/*
 * Checks each new target, and that he doesn't stand idle among prey. When the watch raises Chose,
 * JudgeChoice asks WhyNot whether the target was allowed and Better whether another had a stronger
 * claim; every frame Idleness adds up how long suitable prey has been left alone. Range settles
 * doubt in his favour: the wider range for what he took, the narrower for what he missed.
 */
#include <fmt/format.h>

#include "dice/rules/hunt_rules.h"
#include "net/records/party.h"

// Whom the hunt turns to, and that it turns to anybody.
namespace dice {
namespace {

constexpr double Struck = 8;  // seconds: whoever has struck him since may be fought anywhere
// A rarity of 0x13 has 3 in its low four bits and so is unique; the higher bits don't change the
// kind.
constexpr std::uint8_t Kind = 0xF, Unique = 3;  // of a rarity

bool IsPlain(const world::EntityRecord& one) {
  return (one.Spawn.Rarity & Kind) == 0;
}

// As he has said it; a place that he has marked has a range of its own.
int Range(const HuntWatch& watch, bool greatest) {
  const auto& town = watch.Wishes().Town();
  const int usual = watch.Wishes().Macro().Range();
  // Read before Valid is tested, so AreaRangeIndex must fit the table even without a marked place.
  const int marked = automation::HuntRanges[static_cast<std::size_t>(town.AreaRangeIndex)];
  if (!town.Area.Valid) return usual;
  // With 50 usual and 30 marked, a choice is blamed beyond 50 + 12 m, but a better one must lie
  // within 30 - 3.
  return greatest ? std::max(usual, marked) : std::min(usual, marked);
}

bool MayHunt(const HuntWatch& watch, const world::EntityRecord& one) {
  const auto& extras = watch.Wishes().Extras();
  // TakenFor answers 1e9 where no stranger counts, and real times lie far below 1e6, so one known
  // blow of a stranger rules the monster out.
  return watch.IsPrey(one) && !watch.IsAvoided(one) &&
         (!extras.KillSteal.On || watch.TakenFor(one.UniqueId()) > 1e6);
}

// Empty: he was right.
std::string WhyNot(const HuntWatch& watch, const world::EntityRecord& one) {
  constexpr float Steps = 12;  // m that it has gone since
  const automation::MacroExtras& extras = watch.Wishes().Extras();
  if (watch.IsAvoided(one)) return "he was to leave it alone";
  // With a window of 10 s, a stranger's blow is held against him only until 8.5 s have passed.
  if (extras.KillSteal.On && watch.TakenFor(one.UniqueId()) < extras.KillSteal.Window - 1.5)
    return "somebody else fights it";
  // Whatever has struck him lately is exempt from the rules of the field below, but not from those
  // above.
  if (!watch.GoesAlone() || watch.SinceBlowOf(one.UniqueId()) < Struck) return {};
  if (!watch.IsInField()) return "he is on his way, and it hasn't touched him";
  const int range = Range(watch, true);
  if (const float away = watch.FromMiddle(one); away > static_cast<float>(range) + Steps)
    return fmt::format("it is {:.0f} m from the middle of his field, and he hunts within {} m",
                       away, range);
  const automation::MacroSettings& macro = watch.Wishes().Macro();
  const bool plans = macro.BerserkIndex > automation::BerserkForAll ||
                     std::ranges::any_of(macro.TypeSkills, [](const auto& list) {
                       return std::ranges::any_of(list, [](auto skill) { return skill != 0; });
                     });
  if ((one.Spawn.Rarity & Kind) == Unique && !plans) return "nobody has asked for a unique one";
  return {};
}

// Whom he should have turned to; null: nobody.
const world::EntityRecord* Better(const HuntWatch& watch, const world::EntityRecord& chosen) {
  if (!watch.GoesAlone() || !watch.IsInField() || watch.SinceBlowOf(chosen.UniqueId()) < Struck)
    return nullptr;
  const float away = watch.Away(chosen), range = static_cast<float>(Range(watch, false));
  return watch.Entities().Entities.First([&](const world::EntityRecord& one) {
    constexpr double Fresh = 4;
    constexpr float Edge = 3;  // m
    if (one.UniqueId() == chosen.UniqueId() || watch.WasTarget(one.UniqueId()) || !IsPlain(one) ||
        !MayHunt(watch, one) || watch.FromMiddle(one) > range - Edge)
      return false;
    const bool strikes = watch.SinceBlowOf(one.UniqueId()) < Fresh;
    // For a target 20 m away, another must be nearer than 20 * 0.6 - 3 = 9 m; in a party only
    // blows count.
    const bool nearer = !watch.Own().Party->InParty && watch.Away(one) < away * 0.6f - Edge;
    return (strikes || nearer) && watch.SinceSeen(one.UniqueId()) > 1 && watch.IsWayOpen(one);
  });
}

void JudgeChoice(const HuntWatch& watch, const world::EntityRecord& chosen) {
  if (const std::string why = WhyNot(watch, chosen); !why.empty())
    watch.See.Fail(fmt::format("He turns to a {}, and {}", watch.NameOf(chosen), why));
  if (const auto* better = Better(watch, chosen))
    watch.See.Fail(fmt::format(
        "He turns to a {} {:.0f} m away, and a {} {:.0f} m away {}", watch.NameOf(chosen),
        watch.Away(chosen), watch.NameOf(*better), watch.Away(*better),
        watch.SinceBlowOf(better->UniqueId()) < Struck ? "strikes him" : "stands in between"));
}

// Among prey he does something.
class Idleness {
 public:
  void Look(const HuntWatch& watch) {
    constexpr double Longest = 30;
    const double passed = watch.Now() - std::exchange(last_, watch.Now());
    // A gap of more than a second between frames clears the waits too, so that it isn't added to
    // them as one long step.
    if (watch.Alone() < Longest || !watch.IsInField() || !watch.GoesAlone() ||
        watch.Engine().Target() != 0 || passed > 1)
      return waits_.clear();
    const auto range = static_cast<float>(Range(watch, false));
    std::map<std::uint32_t, double> waits;
    watch.Entities().Entities.Each([&](const world::EntityRecord& one) {
      constexpr float Edge = 5;  // m
      if (one.Kind() != net::EntityKind::Monster || !IsPlain(one) ||
          watch.WasTarget(one.UniqueId()) || !MayHunt(watch, one) ||
          watch.FromMiddle(one) > range - Edge || !watch.IsWayOpen(one))
        return;
      // Prey that fails a test for one frame is missing from the new map, and starts again from 0.
      const double waited = waits[one.UniqueId()] = waits_[one.UniqueId()] + passed;
      if (waited > Longest)
        watch.See.Fail(fmt::format("He hunts, and has left a {} alone for {:.0f} s, {:.0f} m away",
                                   watch.NameOf(one), waited, watch.Away(one)));
    });
    waits_ = std::move(waits);
  }

 private:
  double last_ = 0;
  std::map<std::uint32_t, double> waits_;
};

}  // namespace

void JudgeTargets(const SharedWatch& watch) {
  watch->See.Keep(watch->Chose.Subscribe(
      [watch](const world::EntityRecord& chosen) { JudgeChoice(*watch, chosen); }));
  // The tally lives inside the handler itself, hence mutable; the pointer beside it keeps the
  // watch alive.
  watch->See.EachFrame([watch, idle = Idleness()]() mutable { idle.Look(*watch); });
}

}  // namespace dice
