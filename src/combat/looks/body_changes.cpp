/*
 * Works out anew in each Step how buffs and abnormal states change every figure: held still,
 * hidden or pale, or resized. What the own character's buffs reveal is gathered first, and then
 * each figure is judged against it by LookModeFor. Only size needs a memory, resized_, because a
 * resize runs over time and must start and end once.
 */
#include "combat/looks/body_changes.h"

#include <glm/geometric.hpp>

#include "combat/looks/skill_traits.h"
#include "world/entities/entity_manager.h"

namespace combat {

using net::EntityKind;
using world::Figure;

namespace {

constexpr std::uint32_t Frozen = 0x1;  // of the abnormal states
constexpr float Pale = 80 / 255.0f;    // whoever is seen though he hides
constexpr float RevealsWithin = 300;

}  // namespace

LookMode LookModeFor(const LookFacts& facts) {
  // Kinds beyond Pet are shown normally whatever their buffs say, so this relies on the order of
  // EntityKind.
  if (!facts.Hides || facts.Kind > EntityKind::Pet) return LookMode::Normal;
  const bool reveals =
      facts.Reveals || (facts.RevealsPlayers && facts.Kind == EntityKind::Character);
  // A friend is seen through at any distance. Others need a skill that reveals them and a distance
  // of at most 300: at 300 they are SeenThrough, at 301 Hidden.
  return facts.IsFriend || (reveals && facts.Distance <= RevealsWithin) ? LookMode::SeenThrough
                                                                        : LookMode::Hidden;
}

void BodyChanges::Step(double, float) {
  const Figure* const own = registry_.OwnFigure();
  LookFacts seer;
  if (own)
    for (const net::SpawnBuff& buff : own->Spawn.Buffs) {
      seer.Reveals |= traits_.Of(buff.SkillId).Reveals;
      seer.RevealsPlayers |= traits_.Of(buff.SkillId).RevealsPlayers;
    }
  const auto change = [&](Figure& figure) {
    net::SpawnRecord& look = figure.Spawn;
    bool frozen = (registry_.States.BitsOf(look.UniqueId) & Frozen) != 0;
    LookFacts facts = seer;
    std::uint32_t resizes = 0;
    for (const net::SpawnBuff& buff : look.Buffs) {
      const SkillTraits& traits = traits_.Of(buff.SkillId);
      frozen |= traits.Freezes;
      facts.Hides |= traits.Hides;
      // If several buffs resize, the last one in the list counts.
      if (traits.Scale > 0) resizes = buff.SkillId;
    }
    figure.Held = frozen && !figure.Dead;
    // LookModeFor doesn't read the rest for somebody who doesn't hide, so the party lookup and the
    // distance are spared. Without an own figure the distance of 0 reveals nobody, since `seer`
    // has no skills then.
    if (facts.Hides) {
      facts.Kind = figure.Kind();
      facts.IsFriend = &figure == own || registry_.IsInParty(look.Name);
      facts.Distance = own ? glm::distance(own->Position, figure.Position) : 0;
    }
    const LookMode mode = LookModeFor(facts);
    // Set without a body too, whereas the sight below needs one: 1, 0, or 80 / 255, about 0.31.
    look.Unseen = mode == LookMode::Hidden;
    if (figure.Body)
      figure.Body->SetSight(world::BodyModel::Sight::Look, mode == LookMode::Normal   ? 1
                                                           : mode == LookMode::Hidden ? 0
                                                                                      : Pale);
    Resize(figure, resizes);
  };
  registry_.Entities.EachInTurn([&](world::EntityRecord& entity) { change(entity); });
  if (Figure* self = registry_.OwnFigure()) change(*self);
}

void BodyChanges::Resize(const Figure& figure, std::uint32_t skill) {
  const auto known = resized_.find(figure.UniqueId());
  const std::uint32_t before = known == resized_.end() ? 0 : known->second;
  // Step calls this every time, so an unchanged skill must stop here, or the growth would start
  // over and over.
  if (before == skill) return;
  if (skill == 0) {
    // `before` isn't 0 here, so `known` points at a real entry. The skill that ends sets how long
    // shrinking takes. A change from one skill to another doesn't pass here: it starts the new
    // size directly.
    registry_.Resizes.EndBodyResize(figure.UniqueId(), traits_.Of(before).ScaleSeconds);
    resized_.erase(known);
    return;
  }
  resized_[figure.UniqueId()] = skill;
  // Whoever comes into view has his size already.
  const SkillTraits& traits = traits_.Of(skill);
  registry_.Resizes.StartBodyResize(figure.UniqueId(), traits.Scale,
                                    figure.Body ? traits.ScaleSeconds : 0);
}

}  // namespace combat
