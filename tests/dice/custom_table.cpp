/*
 * Sums up what many runs have counted and judges how often each effect follows its cause. AddRun
 * folds one run after another into causes_, and both Learnt and Broken read these sums, so the
 * runs have to be added first. Learnt writes means and variances as text; Broken reads such a text
 * and holds it against the runs of its own table. Of gives both of them the variance that tells a
 * change from chance.
 */
#include "dice/custom_table.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <vector>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace dice {
namespace {

constexpr std::string_view Minute = "a minute", Screen = "the screen", Shows = "shows ",
                           His = "his ";

// Lines of a cause, and below each those of its effects, which begin with two blanks.
template <class OnCause, class OnEffect>
void ReadLines(std::string_view text, OnCause onCause, OnEffect onEffect) {
  for (std::string_view line : engine::SplitLines(text)) {
    const bool isEffect = line.starts_with("  ");
    if (isEffect) line.remove_prefix(2);
    // Each call takes one number off the front of `line`, which is also the name that is handed
    // on, so a callback has to read its numbers before it uses the name. What can't be read as a
    // number counts as 0.
    const auto number = [&line] {
      const auto end = std::min(line.find(' '), line.size());
      const double value = engine::ParseNumber(line.substr(0, end)).value_or(0);
      line.remove_prefix(std::min(end + 1, line.size()));
      return value;
    };
    if (line.empty()) continue;
    isEffect ? onEffect(number, line) : onCause(number, line);
  }
}

}  // namespace

void CustomTable::AddRun(std::string_view counted) {
  struct Sum {
    double Times = 0;
    std::map<std::string, double, std::less<>> Came;
  };
  // A cause may stand in the text once for each player, but squares need the total of the run: 30
  // and 40 times give 70 * 70 = 4900, not 900 + 1600.
  std::map<std::string, Sum, std::less<>> run;  // of all its players
  Sum* cause = nullptr;
  ReadLines(
      counted,
      [&](auto& number, std::string_view& name) {
        const double times = number();
        cause = &run[std::string(name)];
        cause->Times += times;
      },
      [&](auto& number, std::string_view& name) {
        const double came = number();
        cause->Came[std::string(name)] += came;
      });
  for (const auto& [name, sum] : run) {
    Cause& all = causes_[name];
    all.Times += sum.Times;
    all.Squares += sum.Times * sum.Times;
    for (const auto& [what, came] : sum.Came) {
      Effect& effect = all.Effects[what];
      effect.Came += came;
      effect.Squares += came * came;
      effect.WithTimes += came * sum.Times;
    }
  }
}

// So many as would tell as much if each had the same share in it.
double CustomTable::RunsOf(const Cause& cause) {
  // Three runs of 100 times each give 90000 / 30000 = 3; runs of 280, 10 and 10 give 90000 /
  // 78600, hardly more than one.
  return cause.Times * cause.Times / cause.Squares;
}

bool CustomTable::IsOfPictures(const Cause& cause) {
  const auto shown = cause.Effects.lower_bound(Shows);
  return shown != cause.Effects.end() && shown->first.starts_with(Shows);
}

CustomTable::Custom CustomTable::Of(const Cause& cause, const Effect& effect) {
  constexpr double Least = 0.01;  // nothing is so sure that no variance is left
  const double mean = effect.Came / cause.Times;
  // This is the sum of the squares of `came - mean * times` over the runs, multiplied out so that
  // no run has to be kept. Two runs of 10 times with 2 and 8 effects: (68 - 2 * 0.5 * 100 + 0.25 *
  // 200) / 20 = 0.9.
  const double betweenRuns =
      (effect.Squares - 2 * mean * effect.WithTimes + mean * mean * cause.Squares) / cause.Times;
  // What never came in 50 times gets a share of 1/52 instead of 0, and so still some variance. An
  // effect may come more than once each time, hence the limit of 1.
  const double share = std::min(1.0, (effect.Came + 1) / (cause.Times + 2));
  return {mean, std::max({betweenRuns, share * (1 - share), Least})};
}

// How often each effect comes, whatever came before: on any picture, or after anything that
// happens.
CustomTable::Means CustomTable::Anyway() const {
  Means means;
  double pictures = 0, moments = 0;
  for (const auto& [name, cause] : causes_) {
    if (name.starts_with(Minute)) continue;
    (IsOfPictures(cause) ? pictures : moments) += cause.Times;
    for (const auto& [what, effect] : cause.Effects) means[what] += effect.Came;
  }
  for (auto& [what, mean] : means) mean /= what.starts_with(Shows) ? pictures : moments;
  return means;
}

// What is rare shows in no series, and what comes anyway comes of nothing.
std::string CustomTable::Learnt() const {
  constexpr double Runs = 8, Times = 40;
  constexpr double Often = 0.1, OftenShown = 0.3, More = 2, Less = 0.25;
  const Means anyway = Anyway();
  std::string text;
  for (const auto& [name, cause] : causes_) {
    if (RunsOf(cause) < Runs || cause.Times < Times) continue;
    const bool isWhole = name.starts_with(Minute) || name == Screen;
    std::string effects;
    const auto tell = [&](const std::string& what, const Effect& effect) {
      const Custom custom = Of(cause, effect);
      effects += fmt::format("  {:.3g} {:.2g} {}\n", custom.Mean, custom.Variance, what);
    };
    for (const auto& [what, effect] : cause.Effects) {
      const double mean = effect.Came / cause.Times;
      if (mean < (what.starts_with(Shows) ? OftenShown : Often)) continue;
      // With 0.1 as usual, 0.3 is told and 0.15 is not. An effect that only minutes have is
      // missing from `anyway`, where at() would throw; isWhole, tested first, keeps the minutes
      // away from it.
      if (isWhole || what.starts_with(His) || mean > More * anyway.at(what)) tell(what, effect);
    }
    // An option may also take something off the screen.
    if (IsOfPictures(cause) && !isWhole)
      for (const auto& [what, usual] : anyway) {
        if (!what.starts_with(Shows) || usual < OftenShown) continue;
        const auto here = cause.Effects.find(what);
        // What never came here counts as zeros, so that its absence can be learnt too: a mean of 0
        // with the variance that Of leaves to it.
        const Effect effect = here == cause.Effects.end() ? Effect() : here->second;
        if (effect.Came / cause.Times < Less * usual) tell(what, effect);
      }
    if (!effects.empty()) text += fmt::format("{} {}\n{}", cause.Times, name, effects);
  }
  return text;
}

std::string CustomTable::Broken(std::string_view learnt) const {
  constexpr double Sure = 6;  // standard deviations: there are thousands of customs
  constexpr double Runs = 6, Times = 20;
  constexpr std::size_t Most = 20;
  std::vector<std::pair<double, std::string>> broken;
  double timesThen = 0;
  const Cause* cause = nullptr;
  std::string_view of;
  ReadLines(
      learnt,
      [&](auto& number, std::string_view& name) {
        timesThen = number();
        of = name;
        const auto found = causes_.find(of);
        cause =
            found == causes_.end() || RunsOf(found->second) < Runs || found->second.Times < Times
                ? nullptr
                : &found->second;
      },
      [&](auto& number, std::string_view& name) {
        if (!cause) return;
        const double meanThen = number(), varianceThen = number();
        const auto found = cause->Effects.find(name);
        // An effect that no longer comes at all is compared as 0. One that is new since the text
        // was learnt has no line there and isn't looked at.
        const Custom now = Of(*cause, found == cause->Effects.end() ? Effect() : found->second);
        // Take 0.9 learnt from 1000 times and 0.5 now from 100, with 0.25 as the larger variance:
        // chance is sqrt(0.25 * 0.011) = 0.052, and 0.4 / 0.052 is more than 7, so it is told.
        // From 25 times now it would be about 4, and nothing is said.
        const double chance =
            std::sqrt(std::max(varianceThen, now.Variance) * (1 / timesThen + 1 / cause->Times));
        const double apart = std::abs(now.Mean - meanThen) / chance;
        if (apart > Sure)
          broken.emplace_back(
              -apart, fmt::format("\"{}\": \"{}\" {:.2f} times each; it used to be {:.2f}\n", of,
                                  name, now.Mean, meanThen));
      });
  // The distances were stored as negative numbers, so the greatest comes first and survives the
  // cut at Most.
  std::ranges::sort(broken);
  std::string text;
  for (std::size_t i = 0; i < std::min(broken.size(), Most); ++i) text += broken[i].second;
  return text;
}

}  // namespace dice
