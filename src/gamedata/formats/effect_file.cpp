/*
 * Tells when the pieces of an effect come and go. An element's programs rule this, with shared
 * defaults where it has none; the length of a run is found by going through the elements in order,
 * each placed within the span of what emits it.
 */
#include "gamedata/formats/effect_file.h"

#include <algorithm>

namespace gamedata {

using Run = EffectProgram::Kind;

const EffectProgram* EffectElement::Find(Run kind) const {
  const auto found = std::ranges::find(Programs, kind, &EffectProgram::Is);
  return found == Programs.end() ? nullptr : &*found;
}

const EffectProgram& EffectElement::Emission() const {
  // One burst of one piece, at once.
  static const EffectProgram once{.Is = Run::StaticEmit, .Numbers = {0, 1, 1, 1, 0}};
  const EffectProgram* own = Find(Run::StaticEmit);
  return own ? *own : once;
}

const EffectProgram& EffectElement::LifeRule() const {
  static const EffectProgram plain{.Is = Run::NormalTimeLife, .Numbers = {20}};
  // With several such programs this order decides, not that of the file.
  for (const Run kind :
       {Run::NormalTimeLife, Run::NormalTimeLoop, Run::NormalTimeLoopLife, Run::NeverExtinct})
    if (const EffectProgram* own = Find(kind)) return *own;
  return plain;
}

bool EffectElement::IsEndless() const {
  const Run rule = LifeRule().Is;
  return rule == Run::NormalTimeLoop || rule == Run::NeverExtinct;
}

bool EffectFile::IsDrawable() const {
  return std::ranges::any_of(Elements, &EffectElement::IsDrawable);
}

int EffectFile::LengthTicks(int rootLife) const {
  struct Span {
    int LastCome, LastGone;  // ticks
  };
  std::vector<Span> spans;
  int length = 1;
  for (const EffectElement& element : Elements) {
    const EffectProgram &emits = element.Emission(), &lives = element.LifeRule();
    // A parent must stand before its children, since `spans` holds only the elements done so far.
    const Span from = element.Parent < 0 ? Span{1, rootLife + 1}
                                         : spans[static_cast<std::size_t>(element.Parent)];
    const int start = emits.Numbers[EffectProgram::Start];
    const int every = std::max(emits.Numbers[EffectProgram::Every], 1);
    const int lastAge = from.LastGone - from.LastCome - 1;  // in which anything can be emitted
    // Bursts after the first: with `rootLife` 20, start 4 and every 5, `lastAge` is 19 and 15 / 5
    // = 3 more follow, the last in tick 1 + 4 + 15 = 20.
    int bursts = std::max(lastAge - start, 0) / every;
    if (const int most = emits.Numbers[EffectProgram::Bursts]; most > 0)
      bursts = std::min(bursts, most - 1);
    const int come = from.LastCome + std::max(start, 0) + bursts * every;
    const int life =
        std::max(lives.Numbers[EffectProgram::Life] +
                     (lives.Is == Run::NormalTimeLife || lives.Is == Run::NormalTimeLoopLife
                          ? std::abs(lives.Numbers[EffectProgram::Spread])
                          : 0),
                 1);
    const int gone = !element.IsEndless() ? come + life
                     : element.Parent < 0 ? rootLife
                                          : from.LastGone;
    spans.push_back({come, gone});
    // An element that starts too late emits nothing and doesn't count, yet its span is kept so
    // that indices match `Elements`.
    if (start <= lastAge) length = std::max(length, spans.back().LastGone);
  }
  return length;
}

}  // namespace gamedata
