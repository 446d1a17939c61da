#include "combat/hits/blow_show.h"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

#include "combat/effects/skill_effect_player.h"
#include "engine/core/clock.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/worn_look.h"

namespace combat {

using engine::Vec3;
using net::HitRecord;
using world::Figure;
using Way = HitRecord::Way;

namespace {

constexpr float Near = 200;           // of the own character: numbers are shown
constexpr float NumberHeight = 20;    // above the feet
constexpr double KnockSeconds = 0.3;  // of sliding
constexpr std::uint8_t BerserkLevel = 1;

bool IsCritical(const HitRecord& hit) {
  return (hit.Flags & HitRecord::Critical) != 0;
}
bool Hurts(const HitRecord& hit) {
  return hit.Damage != 0 && hit.Kind != Way::Blocked && hit.Kind != Way::Unseen &&
         ClassifyFloatingText(hit) != NumberKind::Resisted;
}

double KnockdownSeconds(const gamedata::ObjectRow* row) {
  constexpr int Usual = 3000, GettingUp = 500;  // ms
  const gamedata::CreatureDetails* creature = row ? row->AsCreature() : nullptr;
  const int down = creature && creature->DownTime > 0 ? creature->DownTime : Usual;
  return (down + GettingUp) / 1000.0;
}

}  // namespace

std::string_view WeaponTypeName(int weaponKind) {
  constexpr std::array<std::string_view, 16> Names{
      "",       "",        "SWORD", "BLADE", "SPEAR",    "SPEAR",  "BOW",  "EUSWORD",
      "TSWORD", "DUELAXE", "WAND",  "STAFF", "CROSSBOW", "DAGGER", "HARP", "WAND"};
  const bool known = weaponKind > 1 && weaponKind < static_cast<int>(Names.size());
  return known ? Names[static_cast<std::size_t>(weaponKind)] : "PUNCH";
}

void BlowShow::Land(const Blow& blow, bool last) {
  Figure* target = services_.Scope.FigureOf(blow.Hit.TargetId);
  if (!target) return;
  // What nobody sees changes states only.
  if (!services_.Time.BackgroundStepsRunning()) {
    AddHitNumber(blow);
    if (target->Body) {
      PlaySounds(blow, *target);
      if (Hurts(blow.Hit)) services_.Effects.ShowHit(*target, IsCritical(blow.Hit));
    }
  }
  if (Hurts(blow.Hit)) target->ShownHp -= std::min(target->ShownHp, blow.Hit.Damage);
  target->ShownHp = last ? target->Hp : std::max(target->ShownHp, target->Hp);
  React(blow.Hit, *target);
}

bool BlowShow::IsNearOwnCharacter(std::uint32_t uniqueId, std::uint32_t otherId) const {
  const world::EntityScope& scope = services_.Scope;
  const Figure* own = scope.OwnFigure();
  if (scope.IsOwn(uniqueId) || scope.IsOwn(otherId) || !own) return true;
  const Figure* figure = scope.FigureOf(uniqueId);
  return figure && glm::distance(figure->Position, own->Position) < Near;
}

void BlowShow::AddHitNumber(const Blow& blow) {
  const HitRecord& hit = blow.Hit;
  if (hit.Damage == 0 || hit.Kind == Way::Unseen ||
      !IsNearOwnCharacter(hit.TargetId, blow.CasterId))
    return;
  const world::EntityScope& scope = services_.Scope;
  Numbers.Add(
      {.UniqueId = hit.TargetId,
       .Kind = ClassifyFloatingText(hit),
       .Digits = std::to_string(hit.Damage),
       .Ink = world::FloatingTextColor(scope.IsOwn(hit.TargetId), scope.IsOwn(blow.CasterId)),
       .Start = services_.Time.Time(),
       .Height = NumberHeight});
}

void BlowShow::AddOwnNumber(std::uint32_t value) {
  const Figure* own = services_.Scope.OwnFigure();
  if (!own || value == 0) return;
  Numbers.Add({.UniqueId = own->UniqueId(),
               .Kind = NumberKind::Plain,
               .Digits = std::to_string(value),
               .Ink = engine::Color::Rgb(0x3A3AFF),
               .Start = services_.Time.Time(),
               .Height = own->PlateHeight / 2});
}

const gamedata::SkillRow* BlowShow::SkillOf(const Blow& blow) const {
  const gamedata::GameSnapshot* data = services_.Models.Data();
  return data && data->Reference ? data->Reference->SkillById(blow.SkillId) : nullptr;
}

int BlowShow::WeaponKindOf(const Figure& figure) const {
  for (const net::WornItem& worn : figure.Spawn.WornItems) {
    const gamedata::ObjectRow* row = world::FindObject(services_.Models, worn.RefId);
    const gamedata::ItemDetails* item = row ? row->AsItem() : nullptr;
    if (item && item->Slot == world::WeaponSlot) return item->WeaponKind;
  }
  return 0;
}

std::string_view BlowShow::SoundSetOf(const Figure& figure) {
  if (figure.Kind() == net::EntityKind::Character) return {};
  const auto [set, isNew] = soundSets_.try_emplace(figure.Spawn.RefId);
  const gamedata::ObjectRow* row =
      isNew ? world::FindObject(services_.Models, figure.Spawn.RefId) : nullptr;
  if (row) set->second = services_.Sounds.ResolveSoundCategory("", row->CodeName);
  return set->second;
}

void BlowShow::PlaySounds(const Blow& blow, const Figure& target) {
  const HitRecord& hit = blow.Hit;
  render::SoundPlayer& sounds = services_.Sounds;
  const bool critical = IsCritical(hit);
  if (hit.Kind == Way::Blocked) {
    if (target.Kind() == net::EntityKind::Character &&
        IsNearOwnCharacter(hit.TargetId, blow.CasterId))
      sounds.FindEffectSoundRow(
          {"PLAYER", "SND_BLOCKING", "-", "-", critical ? "CRITYCAL" : "NORMAL", "-"},
          target.Position);
    return;
  }
  if (!Hurts(hit)) return;
  if (const std::string_view set = SoundSetOf(target); !set.empty())
    sounds.PlayVoice(
        {.Category = set, .Event = hit.Ends ? "voc_death" : "voc_moan", .Critical = critical},
        target.Position);
  if (const Figure* caster = services_.Scope.FigureOf(blow.CasterId)) PlayHitSound(blow, *caster);
}

void BlowShow::PlayHitSound(const Blow& blow, const Figure& caster) {
  render::SoundPlayer& sounds = services_.Sounds;
  const bool critical = IsCritical(blow.Hit);
  const gamedata::SkillRow* skill = SkillOf(blow);
  const auto play = [&](const render::SoundKeys& keys) {
    return sounds.FindEffectSoundRow(keys, caster.Position);
  };
  if (caster.Kind() != net::EntityKind::Character) {
    const std::string_view set = SoundSetOf(caster);
    if (set.empty() || !skill) return;
    if (critical && play({set, "SND_CRIDMG", skill->CodeName, "-", "-", "-"})) return;
    play({set, "SND_DMG", skill->CodeName, "-", "-", "-"});
    return;
  }
  const bool berserk = caster.Spawn.ShowLevel == BerserkLevel;
  if (critical && play({"PLAYER", "SND_CRIDMG", "-", berserk ? "HWAN" : "-", "-", "-"})) return;
  if (berserk) {
    play({"PLAYER", "SND_DMG", "-", "HWAN", "-", "-"});
    return;
  }
  if (skill && !skill->SoundKind.empty() &&
      play({"PLAYER", "SND_DMG", skill->SoundKind, "-", "-", "-"}))
    return;
  play({"PLAYER", "SND_DMG", "-", WeaponTypeName(WeaponKindOf(caster)), "-", "NORMAL"});
}

void BlowShow::React(const HitRecord& hit, Figure& target) {
  Knock(hit, target);
  if (hit.Ends) return target.Die(hit.Kind == Way::KnockedDown || target.Posture.Lies());
  if (hit.Kind == Way::KnockedDown)
    target.FallFor(KnockdownSeconds(world::FindObject(services_.Models, target.Spawn.RefId)));
  else if (hit.Kind == Way::KnockedBack)
    target.Flinch(world::ClipId::KnockedBack);
  else if (Hurts(hit))
    target.Flinch();
}

void BlowShow::Knock(const HitRecord& hit, Figure& target) {
  if (hit.Kind == Way::KnockedBack && !services_.Time.BackgroundStepsRunning())
    services_.Effects.PlayNamedEffect(hit.TargetId, "SYSTEM_KNOCKBACK");
  const auto to = hit.Knock ? services_.Scope.RegionToWorld(*hit.Knock) : std::nullopt;
  if (!to) return;
  const Vec3 way = *to - target.Position;
  target.SlideTo(*to, KnockSeconds);
  if (glm::length(way) > 0.001f) target.FaceYaw(world::Yaw::Of(way));
}

}  // namespace combat
