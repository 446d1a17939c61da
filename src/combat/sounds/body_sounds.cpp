/*
 * Chooses the sounds for hits, blocks, skills and clip events by building keys for the sound
 * player. Characters share the "PLAYER" set and are told apart by berserk, skill, weapon or
 * ground; other figures use a set found from their own object row. Where several keys could fit,
 * the more specific are tried first, and whether a row was found decides if the next is tried.
 * Clip events come in through `ClipEvent` and are sorted by `PlayEntitySound`.
 */
#include "combat/sounds/body_sounds.h"

#include <array>

#include "engine/platform/texts.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_scope.h"
#include "world/entities/worn_look.h"

namespace combat {

using net::HitRecord;
using world::Figure;

namespace {

constexpr std::uint8_t BerserkLevel = 1;

bool IsBerserk(const Figure& figure) {
  return figure.Spawn.ShowLevel == BerserkLevel;
}
bool IsCharacter(const Figure& figure) {
  return figure.Kind() == net::EntityKind::Character;
}

}  // namespace

// Kinds below 2 or beyond the table give "PUNCH". That covers bare hands, for which `WeaponKindOf`
// returns 0.
std::string_view WeaponTypeName(int weaponKind) {
  constexpr std::array<std::string_view, 16> Names{
      "",       "",        "SWORD", "BLADE", "SPEAR",    "SPEAR",  "BOW",  "EUSWORD",
      "TSWORD", "DUELAXE", "WAND",  "STAFF", "CROSSBOW", "DAGGER", "HARP", "WAND"};
  const bool known = weaponKind > 1 && weaponKind < static_cast<int>(Names.size());
  return known ? Names[static_cast<std::size_t>(weaponKind)] : "PUNCH";
}

// Null stands for no skill, whether the id is 0, the data isn't there or the row is unknown;
// callers here pass it on or test for it.
const gamedata::SkillRow* BodySounds::Skill(std::uint32_t id) const {
  const gamedata::GameSnapshot* data = models_.Data();
  return data && data->Reference && id != 0 ? data->Reference->SkillById(id) : nullptr;
}

// Climbs from skill to root until one has no root or names itself: 30 with root 20, whose root is
// 10, ends at the code of 10. A root that can't be found leaves the last skill reached, and the
// limit of steps ends a chain that runs in a circle.
std::string_view BodySounds::SkillChainRootCode(const gamedata::SkillRow* skill) const {
  constexpr int MostSteps = 8;
  for (int i = 0; skill && i < MostSteps; ++i) {
    if (skill->RootSkill == 0 || skill->RootSkill == skill->Id) break;
    const gamedata::SkillRow* const root = Skill(skill->RootSkill);
    if (!root) break;
    skill = root;
  }
  return skill ? skill->CodeName : std::string_view();
}

int BodySounds::WeaponKindOf(const Figure& figure) const {
  for (const net::WornItem& worn : figure.Spawn.WornItems) {
    const gamedata::ObjectRow* row = world::FindObject(models_, worn.RefId);
    const gamedata::ItemDetails* item = row ? row->AsItem() : nullptr;
    if (item && item->Slot == world::WeaponSlot) return item->WeaponKind;
  }
  return 0;
}

std::string_view BodySounds::EntitySoundSetName(const Figure& figure) {
  // Looked up once for each `RefId`. An empty name is kept as well, so a figure without a row or a
  // set stays silent without a new search each time.
  const auto [set, isNew] = soundSets_.try_emplace(figure.Spawn.RefId);
  const gamedata::ObjectRow* row = isNew ? world::FindObject(models_, figure.Spawn.RefId) : nullptr;
  if (row)
    set->second =
        sounds_.ResolveSoundCategory(models_.Data()->Reference->Text(row->NameKey), row->CodeName);
  return set->second;
}

void BodySounds::PlayVoice(const Figure& figure, std::string_view event, bool critical) {
  const std::string_view set = EntitySoundSetName(figure);
  if (set.empty()) return;
  sounds_.PlayVoice({.Category = set,
                     .Event = event,
                     .OfPlayer = IsCharacter(figure),
                     .Critical = critical,
                     .SkillSound = SkillChainRootCode(Skill(figure.ActsBy))},
                    figure.Position);
}

// The target's voice comes first and needs no caster; the sound of the blow comes from where the
// caster stands, so without him it ends there.
void BodySounds::PlayHitSound(const HitRecord& hit, const Figure* caster,
                              const gamedata::SkillRow* skill) {
  if (const Figure* target = scope_.FigureOf(hit.TargetId))
    PlayVoice(*target, hit.Ends ? "voc_death" : "voc_moan", hit.IsCritical());
  if (!caster) return;
  if (IsCharacter(*caster)) return PlayCharacterHit(hit, *caster, skill);
  const std::string_view set = EntitySoundSetName(*caster), code = SkillChainRootCode(skill);
  if (set.empty() || code.empty()) return;
  const auto play = [&](std::string_view event) {
    return sounds_.FindEffectSoundRow({set, event, code, "-", "-", "-"}, caster->Position);
  };
  // A critical hit without a row of its own falls back to the plain one.
  if (!hit.IsCritical() || !play("SND_CRIDMG")) play("SND_DMG");
}

// Tried in this order: critical, berserk, the skill's kind, the weapon. Berserk ends the search
// even if no row is found. A plain hit with weapon kind 2 and no skill sound asks for "SND_DMG"
// with "SWORD" and "NORMAL".
void BodySounds::PlayCharacterHit(const HitRecord& hit, const Figure& caster,
                                  const gamedata::SkillRow* skill) {
  const auto play = [&](const render::SoundKeys& keys) {
    return sounds_.FindEffectSoundRow(keys, caster.Position);
  };
  const std::string_view berserk = IsBerserk(caster) ? "HWAN" : "-";
  if (hit.IsCritical() && play({"PLAYER", "SND_CRIDMG", "-", berserk, "-", "-"})) return;
  if (IsBerserk(caster)) {
    play({"PLAYER", "SND_DMG", "-", berserk, "-", "-"});
    return;
  }
  if (skill && !skill->SoundKind.empty() &&
      play({"PLAYER", "SND_DMG", skill->SoundKind, "-", "-", "-"}))
    return;
  play({"PLAYER", "SND_DMG", "-", WeaponTypeName(WeaponKindOf(caster)), "-", "NORMAL"});
}

void BodySounds::PlayBlockSound(const HitRecord& hit, const Figure& target) {
  if (IsCharacter(target))
    sounds_.FindEffectSoundRow(
        {"PLAYER", "SND_BLOCKING", "-", "-", hit.IsCritical() ? "CRITYCAL" : "NORMAL", "-"},
        target.Position);
}

void BodySounds::PlayActivationSound(const Figure& caster, const gamedata::SkillRow* skill) {
  if (skill && !skill->SoundKind.empty())
    sounds_.FindEffectSoundRow({"PLAYER", "SND_ACTIVATE", skill->SoundKind, "*", "*", "*"},
                               caster.Position);
}

void BodySounds::ClipEvent(Figure& figure, const Event& event) {
  const bool sounds = event.What == Event::Kind::Sound || event.What == Event::Kind::LeftStep ||
                      event.What == Event::Kind::RightStep;
  // Other kinds of event make no sound here, nor does a body that isn't shown.
  if (sounds && figure.Body->IsShown()) PlayEntitySound(figure, event.Value);
}

void BodySounds::PlaySwing(const Figure& figure, std::string_view event) {
  const gamedata::SkillRow* skill = Skill(figure.ActsBy);
  render::EffectSoundTable::SwingKeys keys;
  // Nothing is played if no keys could be built; otherwise the five keys follow "PLAYER" in the
  // order they were filled in.
  if (render::EffectSoundTable::BuildSwingSoundKeys(
          event, skill ? skill->SoundKind : std::string_view(),
          WeaponTypeName(WeaponKindOf(figure)), IsBerserk(figure), keys))
    sounds_.FindEffectSoundRow(
        {"PLAYER", keys.Keys[0], keys.Keys[1], keys.Keys[2], keys.Keys[3], keys.Keys[4]},
        figure.Position);
}

// Steps by the ground, swings by the weapon, voices; whatever else a beast is heard to do stands in
// its own set.
void BodySounds::PlayEntitySound(const Figure& figure, std::string_view event) {
  // Swings and voices are sorted out first, with the event as the clip spells it; only what
  // remains is looked up in capitals.
  if (render::IsSwingSound(event)) return PlaySwing(figure, event);
  if (render::IsVoiceSound(event)) return PlayVoice(figure, event, false);
  const std::string name = engine::ToUpper(event);
  if (IsCharacter(figure)) {
    // The ground is part of the key, so a character's steps need a world to ask. His other events
    // end here in silence.
    if (scope_.World && (render::FootstepSound(event) || render::IsStandSound(event)))
      sounds_.FindEffectSoundRow(
          {"PLAYER", name, "-", "FIELD", scope_.World->GroundKindAt(figure.Position), "-"},
          figure.Position);
    return;
  }
  const std::string_view set = EntitySoundSetName(figure);
  if (set.empty()) return;
  const std::string_view code = SkillChainRootCode(Skill(figure.ActsBy));
  const auto play = [&](std::string_view third) {
    return sounds_.FindEffectSoundRow({set, name, third, "-", "-", "-"}, figure.Position);
  };
  // The row for the skill he acts by goes first; without a skill, or a row for it, "-" asks for
  // the general one.
  if (code.empty() || !play(code)) play("-");
}

}  // namespace combat
