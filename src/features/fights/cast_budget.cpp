/*
 * Decides at each cast how much of it is shown, from the player's options and from how near the
 * caster is among recent fighters. DetailOf notes the caster, and at most every half second of
 * game time LookAround forgets old fighters and sets two distance limits. Between these looks,
 * casters are measured against the limits of the last one.
 */
#include "features/fights/cast_budget.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace features {

using combat::CastDetail;

CastDetail CastBudget::DetailOf(std::uint32_t casterId) {
  // Noted before the look around, so that a new caster already counts in it.
  Remember(casterId);
  if (time_.Time() >= looksAgain_) LookAround();
  const CastDetail wanted = Wanted(casterId);
  const world::Figure* caster = registry_.FigureOf(casterId);
  if (!On || !caster || registry_.IsOwn(casterId) || casterId == registry_.Selected ||
      registry_.IsInParty(caster->Spawn.Name))
    return wanted;
  const float away = AwayFromOwn(casterId);
  // The minimum means that distance can only lower what the options allow.
  return std::min(wanted, away <= fullWithin_     ? CastDetail::All
                          : away <= coarseWithin_ ? CastDetail::Coarse
                                                  : CastDetail::Blows);
}

// Others' skills show less where the player wants it so, always or where many are about.
CastDetail CastBudget::Wanted(std::uint32_t casterId) const {
  constexpr int ManyOthers = 25, AllEffects = 2;
  const options::GameOptions& options = options_.Current();
  int quality = options.EffectQuality();
  if (!registry_.IsOwn(casterId)) {
    // With OtherEffects at 1, others get at most quality 1, which is Blows; a crowd of over 25
    // then makes it 0, Nothing.
    quality = std::min(quality, AllEffects - options.OtherEffects);
    if (options.FewerEffectsInCrowds() && players_ > ManyOthers) --quality;
  }
  return quality >= AllEffects ? CastDetail::All
         : quality == 1        ? CastDetail::Blows
                               : CastDetail::Nothing;
}

void CastBudget::Remember(std::uint32_t casterId) {
  const auto known = std::ranges::find(fighters_, casterId, &Fighter::Id);
  if (known != fighters_.end())
    known->Since = time_.Time();
  else
    fighters_.push_back({casterId, time_.Time()});
}

void CastBudget::LookAround() {
  constexpr double Often = 0.5, Remembered = 4;  // seconds
  const double now = time_.Time();
  looksAgain_ = now + Often;
  players_ = 0;
  registry_.Entities.Each([&](const world::EntityRecord& one) {
    players_ += one.Kind() == net::EntityKind::Character ? 1 : 0;
  });
  // Goes before measuring, so that whoever hasn't cast for over 4 seconds takes no place among the
  // nearest.
  std::erase_if(fighters_, [&](const Fighter& one) { return one.Since + Remembered < now; });
  away_.clear();
  for (const Fighter& one : fighters_) away_.push_back(AwayFromOwn(one.Id));
  const auto within = [&](std::size_t count) {
    // With 16 fighters or fewer there is no limit for full detail, and with 40 or fewer none for
    // coarse.
    if (away_.size() <= count) return Everywhere;
    const auto last = away_.begin() + static_cast<std::ptrdiff_t>(count);
    // Only the element at this index has to be in its sorted place, so a full sort isn't needed.
    std::ranges::nth_element(away_, last);
    return *last;
  };
  fullWithin_ = within(InFull);
  coarseWithin_ = within(InFull + Coarsely);
}

// 0 if either figure is missing. The limits are squared as well, so no root is needed.
float CastBudget::AwayFromOwn(std::uint32_t id) const {
  const world::Figure *own = registry_.OwnFigure(), *one = registry_.FigureOf(id);
  const engine::Vec3 way = own && one ? one->Position - own->Position : engine::Vec3(0);
  return glm::dot(way, way);
}

}  // namespace features
