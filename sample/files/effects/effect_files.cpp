/*
 * Builds the effects by path and turns each into a file of its own. The lambda add is the common
 * way in: it takes a finished effect, writes its fields and appends the bytes to the list. Marks
 * and states bring their own paths and go the same way; the two tables at the end are files
 * already and go straight into the list.
 */
#include "sample/files/effects/effect_files.h"

#include <string_view>

#include "engine/platform/texts.h"
#include "gamedata/formats/effect_file_layout.h"
#include "sample/files/effects/fight_effects.h"
#include "sample/files/effects/fire_effects.h"
#include "sample/files/effects/light_effects.h"
#include "sample/files/effects/mark_effects.h"
#include "sample/files/effects/skill_sets.h"
#include "sample/files/effects/state_effects.h"
#include "sample/files/models/format_writer.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

// As a rule a fight effect starts in the first colour, passes through the second and fades out in
// the third. The fourth value names the picture for scraps, so a dye can change shapes as well as
// colours; where it is left out, the default of Dyes stands.
constexpr Dyes Gold{0xFFF3CF, 0xFFC04A, 0xE06A18}, Moss{0xF2FFD0, 0xA8E05A, 0x2E8A4A},
    Smoke{0xFFF6E8, 0xE8DCCB, 0x9A7CC8}, Pearl{0xFFFFFF, 0xCFE4FF, 0x7FA6E8, "splinter"},
    Ember{0xFFE3B8, 0xFF7A4A, 0xC8241E}, Sea{0xE0F6FF, 0x58B4FF, 0x2348D8, "splinter"},
    Violet{0xF6E6FF, 0xB47CFF, 0x5A2CC8, "splinter"}, Madder{0xFFE0D0, 0xFF5A3C, 0xA01810};

}  // namespace

GameFiles EffectFiles() {
  GameFiles files;
  const auto add = [&](std::string_view path, gamedata::EffectFile effect) {
    // A fresh writer for each effect, since Take is called on a moved writer and nothing more may
    // be written to it after that.
    FormatWriter writer;
    gamedata::efp::FileFields(writer, effect);
    files.push_back({std::string(path) + ".efp", std::move(writer).Take(), Place::Particles});
  };
  add("system/levelup", RisingGlory(Gold));
  add("system/pet_levelup", SmallGlory(Moss));
  add("system/pet_appear", Appearing(Smoke));
  add("system/capture", Capture(Violet));
  add("system/warp", Warp(Sea));
  add("battle/knockback", Shockwave(Pearl));
  add("battle/hwan_1", Aura(Ember, 20));
  add("battle/hwan_2", Aura(Violet, 22));
  add("battle/hwan_link", Aura(Gold, 24));
  add("battle/hwan_link_start", RisingGlory(Violet));
  add("battle/hwan_g", Bolt(Moss, 5));
  add("battle/hwan_y", Bolt(Gold, 5));
  add("battle/hwan_v", Bolt(Violet, 5));
  add("battle/hwn_blue_indraft", Indraft(Sea));
  add("battle/hwn_red_indraft", Indraft(Madder));
  add("battle/hwn_violet_indraft", Indraft(Violet));
  // Tint, size and angle: hit_cri is about half as large again as hit, 28 against 19. The blows
  // named after characters are the smallest at 13, and at 170 degrees they are turned nearly
  // upside down.
  add("hiteffect/hit", Struck(0xFFFFFF, 19, 0));
  add("hiteffect/hit_cri", Struck(0xFFE4B4, 28, -20));
  // Whoever plays sees by shape and colour whether he struck or was struck.
  for (const std::string& code : CharacterCodes())
    add("hiteffect/" + engine::ToLower(code), Struck(0xFFA488, 13, 170));
  add("hiteffect/slash", Struck(0xEAF4FF, 22, 35));
  add("hiteffect/slash_deep", Struck(0xFFDCA8, 27, -50));
  add("hiteffect/pierce", Cut(Gold, 90));
  add("hiteffect/frost", Burst(Sea));
  add("hiteffect/ember", Burst(Ember));
  add("hiteffect/storm", Burst(Violet));
  add("battle/crescent", Crescent(Pearl, {.Roll = 14}));
  // ToRight mirrors the sweep and the roll leans the other way, -12 against 14, so this one
  // answers the crescent before it.
  add("battle/crescent_back", Crescent(Pearl, {.Roll = -12, .ToRight = true}));
  add("battle/crescent_wide", Crescent(Gold, {.Radius = 13, .Roll = 8}));
  add("battle/whirl", Whirl(Moss));
  add("battle/lance", Lance(Gold));
  add("battle/quake", Quake(Gold));
  add("battle/furrow", Furrow(Gold));
  // Effects belong together by dye and not by name: gather_sea, fly_frost below and
  // hiteffect/frost above are all Sea.
  add("battle/gather_sea", Gathered(Sea));
  add("battle/gather_ember", Gathered(Ember));
  add("battle/gather_violet", Gathered(Violet));
  add("battle/gather_moss", Gathered(Moss));
  add("battle/fly_frost", Bolt(Sea, 7));
  add("battle/fly_ember", Bolt(Ember, 8));
  add("battle/fly_violet", Bolt(Violet, 6));
  add("battle/fly_moss", Bolt(Moss, 6));
  add("battle/arrow_tail", Tail(Gold));
  add("battle/ember_trap", TrapInGrass(Ember));
  add("battle/bless_sea", Gleam(Sea));
  add("battle/bless_violet", Gleam(Violet));
  add("battle/bless_moss", Gleam(Moss));
  add("item/torch", Flame(Ember, 1));
  add("item/lantern", Flame(Ember, 0.45f));
  add("map/fire", Flame(Ember, 3));
  add("map/lantern", Halo(Gold, 36));
  add("item/equip", Gleam(Pearl));
  add("item/firework_gold", Firework(Gold));
  add("item/firework_sea", Firework(Sea));
  add("item/firework_madder", Firework(Madder));
  add("item/hp_potion", Healing(Ember));
  add("item/mp_potion", Healing(Sea));
  add("item/vigor_potion", Healing(Moss));
  add("item/set_on", Gleam(Gold));
  add("item/set_off", Gleam(Smoke));
  add("item/nasrun_1", Aura(Pearl, 18));
  add("item/nasrun_2", Aura(Gold, 18));
  add("item/weapon_glow_1", BladeLight(Sea, 9));
  add("item/weapon_moon", BladeLight(Pearl, 1));
  // The same effect as system/capture, under a second path.
  add("system/system_capture_play", Capture(Violet));
  add("buff/sea", Aura(Sea, 17));
  add("buff/violet", Aura(Violet, 17));
  add("buff/moss", Aura(Moss, 17));
  add("buff/hawk", Shimmer(Moss));
  add("buff/gold", Shimmer(Gold));
  add("buff/ember", Aura(Ember, 17));
  add("buff/eyes", Shimmer(Pearl));
  add("buff/wind", Shimmer(Violet));
  add("buff/leaves", Leaves(Gold));
  // The effects are moved out of the lists and not copied, so nothing may read them from there
  // afterwards.
  for (MarkEffect& mark : MarkEffects()) add(mark.Path, std::move(mark.Effect));
  for (MarkEffect& state : StateEffects()) add(state.Path, std::move(state.Effect));
  files.push_back(SkillEffectTable());
  files.push_back(ResourceInfoTable());
  return files;
}

}  // namespace sample
