#include "sample/files/effects/effect_files.h"

#include <string_view>

#include "gamedata/file_layouts.h"
#include "gamedata/formats/effect_file_layout.h"
#include "sample/files/data_rows.h"
#include "sample/files/effects/light_effects.h"
#include "sample/files/effects/mark_effects.h"
#include "sample/files/models/format_writer.h"
#include "sample/files/table_writer.h"

namespace sample {
namespace {

constexpr Dyes Gold{0xFFF3CF, 0xFFC04A, 0xE06A18}, Moss{0xF2FFD0, 0xA8E05A, 0x2E8A4A},
    Smoke{0xFFF6E8, 0xE8DCCB, 0x9A7CC8}, Pearl{0xFFFFFF, 0xCFE4FF, 0x7FA6E8},
    Ember{0xFFE3B8, 0xFF7A4A, 0xC8241E}, Sea{0xE0F6FF, 0x58B4FF, 0x2348D8},
    Violet{0xF6E6FF, 0xB47CFF, 0x5A2CC8}, Madder{0xFFE0D0, 0xFF5A3C, 0xA01810};

// What is played for what. Missing columns say nothing.
constexpr std::string_view Sets = R"(
SYSTEM_LEVELUP | ACT_S | AT_ONE_FOLLOW | system/levelup.efp
SYSTEM_PET_LEVEL_UP | ACT_S | AT_ONE_FOLLOW | system/pet_levelup.efp
SYSTEM_PET_APPEAR | ACT_S | AT_SOURCE | system/pet_appear.efp
SYSTEM_MONSTER_CAPTURE | ACT_S | AT_ONE_FOLLOW | system/capture.efp
SYSTEM_KNOCKBACK | ACT_S | AT_SOURCE | battle/knockback.efp
SYSTEM_WARP | ACT_S | AT_SOURCE | system/warp.efp
SYSTEM_CH_HWANMODE | ACT_L | AT_LOOP | battle/hwan_1.efp
SYSTEM_CH_HWAN2MODE | ACT_L | AT_LOOP | battle/hwan_2.efp
SYSTEM_CH_HWAN2LINKMODE | ACT_L | AT_LOOP | battle/hwan_link.efp
SYSTEM_CH_HWAN2LINK_START | ACT_S | AT_ONE_FOLLOW | battle/hwan_link_start.efp
ITEM_EQUIP | ACT_S | AT_ONE_FOLLOW | item/equip.efp
ITEM_HP_POTION | ACT_S | AT_ONE_FOLLOW | item/hp_potion.efp
ITEM_MP_POTION | ACT_S | AT_ONE_FOLLOW | item/mp_potion.efp
ITEM_VIGOR_POTION | ACT_S | AT_ONE_FOLLOW | item/vigor_potion.efp
ITEM_SETITEM_ACTIVE | ACT_S | AT_ONE_FOLLOW | item/set_on.efp
ITEM_SETITEM_DEACTIVE | ACT_S | AT_ONE_FOLLOW | item/set_off.efp
EFFECT_NASRUN_NASRUN_RUN_01 | ACT_L | AT_LOOP | item/nasrun_1.efp
EFFECT_NASRUN_NASRUN_RUN_02 | ACT_L | AT_LOOP | item/nasrun_2.efp
)";

GameFile SetTable() {
  TableWriter table;
  table.Row({"#skilleffectset", "Set", "Phase", "Attach", "Kind", "Effect"});
  for (const DataRow& row : DataRows(Sets)) table.Row({row[0], row[1], row[2], 2, row[3]});
  return {std::string(gamedata::TextDataFolder) + "skilleffect.txt", table.Bytes()};
}

}  // namespace

GameFiles EffectFiles() {
  GameFiles files;
  const auto add = [&](std::string_view path, gamedata::EffectFile effect) {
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
  add("hiteffect/hit", HitSpark(Gold, 9));
  add("hiteffect/hit_cri", HitSpark(Madder, 15));
  add("item/equip", Gleam(Pearl));
  add("item/hp_potion", Healing(Ember));
  add("item/mp_potion", Healing(Sea));
  add("item/vigor_potion", Healing(Moss));
  add("item/set_on", Gleam(Gold));
  add("item/set_off", Gleam(Smoke));
  add("item/nasrun_1", Aura(Pearl, 18));
  add("item/nasrun_2", Aura(Gold, 18));
  add("item/weapon_glow_1", BladeLight(Sea, 9));
  add("item/weapon_moon", BladeLight(Pearl, 1));
  add("system/system_capture_play", Capture(Violet));
  for (MarkEffect& mark : MarkEffects()) add(mark.Path, std::move(mark.Effect));
  files.push_back(SetTable());
  return files;
}

}  // namespace sample
