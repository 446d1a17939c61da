/*
 * Writes two text tables: one says what some monsters ride, wear and leave behind, the other what
 * is shown for skills and events. The contents stand in the raw strings above the functions, a row
 * to a line with bars between the fields; `DataRows` splits them and `TableWriter` collects the
 * cells and gives the bytes. The skill table consists of blocks, each opened by a heading row that
 * also names its section. Sets, lights and clips refer to each other by name across the strings,
 * so a name changed in one has to change in the others.
 */
#include "sample/files/effects/skill_sets.h"

#include <string_view>
#include <utility>

#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/effects/state_effects.h"
#include "sample/files/table_writer.h"

namespace sample {
namespace {

// What is played for what. Missing columns say nothing.
constexpr std::string_view Named = R"(
SYSTEM_LEVELUP | ACT_S | AT_ONE_FOLLOW | system/levelup.efp
SYSTEM_PET_LEVEL_UP | ACT_S | AT_ONE_FOLLOW | system/pet_levelup.efp
SYSTEM_PET_APPEAR | ACT_S | AT_SOURCE | system/pet_appear.efp
SYSTEM_MONSTER_CAPTURE | ACT_S | AT_ONE_FOLLOW | system/capture.efp
SYSTEM_KNOCKBACK | ACT_S | AT_SOURCE | battle/knockback.efp
SYSTEM_WARP | ACT_S | AT_SOURCE | system/warp.efp
DEATH_OF_STRAW | ACT_S | AT_SOURCE | system/pet_appear.efp
SYSTEM_CH_HWANMODE | ACT_L | AT_LOOP | battle/hwan_1.efp
SYSTEM_CH_HWAN2MODE | ACT_L | AT_LOOP | battle/hwan_2.efp
SYSTEM_CH_HWAN2LINKMODE | ACT_L | AT_LOOP | battle/hwan_link.efp
SYSTEM_CH_HWAN2LINK_START | ACT_S | AT_ONE_FOLLOW | battle/hwan_link_start.efp
ITEM_EQUIP | ACT_S | AT_ONE_FOLLOW | item/equip.efp
ITEM_UNEQUIP | ACT_S | AT_ONE_FOLLOW | item/set_off.efp
ITEM_HP_POTION | ACT_S | AT_ONE_FOLLOW | item/hp_potion.efp
ITEM_MP_POTION | ACT_S | AT_ONE_FOLLOW | item/mp_potion.efp
ITEM_VIGOR_POTION | ACT_S | AT_ONE_FOLLOW | item/vigor_potion.efp
ITEM_SETITEM_ACTIVE | ACT_S | AT_ONE_FOLLOW | item/set_on.efp
ITEM_SETITEM_DEACTIVE | ACT_S | AT_ONE_FOLLOW | item/set_off.efp
EFFECT_NASRUN_NASRUN_RUN_01 | ACT_L | AT_LOOP | item/nasrun_1.efp
EFFECT_NASRUN_NASRUN_RUN_02 | ACT_L | AT_LOOP | item/nasrun_2.efp
)";

// Of skills, by their name without the level. Events are the blows of the motion.
constexpr std::string_view Skills = R"(
Set | Event | Phase | Attach | Control | Effect | Z | Y | Light
SKILL_CH_SWORD_SMASH_A | 1 | SHOT | AT_ONE_FOLLOW | | battle/crescent_wide.efp | |
SKILL_CH_SWORD_CHAIN_A | 1 | SHOT | AT_ONE_FOLLOW | | battle/crescent.efp | |
SKILL_CH_SWORD_CHAIN_A | 2 | SHOT | AT_ONE_FOLLOW | | battle/crescent_back.efp | |
SKILL_CH_SWORD_CHAIN_A | 3 | SHOT | AT_ONE_FOLLOW | | battle/crescent.efp | |
SKILL_CH_SWORD_CHAIN_A | 4 | SHOT | AT_SOURCE | SCT_SHAKECAM0 | battle/quake.efp | -12 |
SKILL_CH_SWORD_KNOCKDOWN_A | 1 | SHOT | AT_SOURCE | SCT_SHAKECAM1 | battle/quake.efp | -13 |
SKILL_CH_SPEAR_PIERCE_A | 1 | SHOT | AT_ONE_FOLLOW | | battle/lance.efp | |
SKILL_CH_SPEAR_WHIRL_A | 0 | SHOT | AT_ONE_FOLLOW | | battle/whirl.efp | |
SKILL_CH_COLD_GIGONGTA_A | 0 | READY | AT_LOOP | | battle/gather_sea.efp | |
SKILL_CH_COLD_SHIELD_A | 0 | READY | AT_LOOP | | battle/gather_sea.efp | |
SKILL_CH_COLD_SHIELD_A | 1 | SHOT | AT_ONE_FOLLOW | | battle/bless_sea.efp | | 12 | BLUE
SKILL_CH_COLD_SHIELD_A | 0 | ACT_L | AT_LOOP | SCT_MAT,190,215,255,255,255,255,900 | buff/sea.efp | |
SKILL_CH_LIGHTNING_GYEONGGONG | 0 | ACT_L | AT_LOOP | | buff/violet.efp | |
SKILL_CH_BOW_CALL_A | 0 | ACT_L | AT_LOOP | | buff/hawk.efp | |
SKILL_CH_COLD_SHIELD_A | 0 | ACT_S | AT_ONE_FOLLOW | | item/mp_potion.efp | |
SKILL_CH_COLD_SHIELD_A | 0 | AT_STOP | AT_SOURCE | | item/set_off.efp | |
SKILL_CH_LIGHTNING_GYEONGGONG | 0 | ACT_S | AT_ONE_FOLLOW | | battle/bless_violet.efp | |
SKILL_CH_COLD_CLOAK_A | 0 | ACT_S | AT_SOURCE | | system/pet_appear.efp | |
SKILL_CH_COLD_CLOAK_A | 0 | AT_STOP | AT_SOURCE | | system/pet_appear.efp | |
SKILL_CH_LIGHTNING_EYES_A | 0 | ACT_S | AT_ONE_FOLLOW | | battle/bless_violet.efp | |
SKILL_CH_LIGHTNING_EYES_A | 0 | ACT_L | AT_LOOP | | buff/eyes.efp | |
SKILL_CH_FIRE_GIANT_A | 0 | ACT_S | AT_ONE_FOLLOW | | item/hp_potion.efp | |
SKILL_CH_FIRE_GIANT_A | 0 | ACT_L | AT_LOOP | SCT_MAT,255,225,190,255,170,110,1200 | buff/ember.efp | |
SKILL_MALL_GOLD_TIME | 0 | ACT_L | AT_LOOP | | buff/gold.efp | |
SKILL_MALL_MOVE_SPEED_UP_100 | 0 | ACT_S | AT_ONE_FOLLOW | | battle/bless_sea.efp | |
SKILL_MALL_MOVE_SPEED_UP_100 | 0 | ACT_L | AT_LOOP | | buff/wind.efp | |
SKILL_MALL_TRAIL | 0 | AT_MOV | AT_LOOP | | buff/leaves.efp | |
SKILL_MOB_STRAW_GUARD | 0 | ACT_L | AT_LOOP | SCT_MAT,255,255,255,240,215,130,700 | buff/gold.efp | |
SKILL_CH_LIGHTNING_GYEONGGONG | 1 | SHOT | AT_ONE_FOLLOW | | battle/bless_violet.efp | | | VIOLET
SKILL_CH_LIGHTNING_STORM_C | 0 | READY | AT_LOOP | | battle/gather_violet.efp | |
SKILL_CH_FIRE_BOLT_A | 0 | READY | AT_LOOP | | battle/gather_ember.efp | |
SKILL_CH_FIRE_TRAP_A | 0 | READY | AT_LOOP | | battle/gather_ember.efp | |
SKILL_CH_WATER_HARMONY_D | 0 | READY | AT_LOOP | | battle/gather_moss.efp | |
SKILL_CH_WATER_HARMONY_D | 0 | ACT_S | AT_ONE_FOLLOW | | item/vigor_potion.efp | |
SKILL_CH_WATER_CURE_A | 0 | READY | AT_LOOP | | battle/gather_moss.efp | |
SKILL_CH_WATER_CURE_A | 0 | ACT_S | AT_ONE_FOLLOW | | item/vigor_potion.efp | |
SKILL_CH_WATER_RESURRECTION_A | 0 | READY | AT_LOOP | | battle/gather_moss.efp | |
SKILL_CH_BOW_CALL_A | 1 | SHOT | AT_ONE_FOLLOW | | battle/bless_moss.efp | |
SKILL_EU_WARLOCK_BLOODA_EXPLOSION_A | 0 | READY | AT_LOOP | | battle/gather_ember.efp | |
SKILL_MOB_HEAVY_BLOW | 1 | SHOT | AT_SOURCE | SCT_SHAKECAM0 | battle/quake.efp | -12 |
SKILL_MOB_STRAW_GUARD | 1 | SHOT | AT_ONE_FOLLOW | | battle/bless_moss.efp | |
)";

// What flies, from the n-th blow of the motion on. An arc and a turn in thousandths and degrees.
constexpr std::string_view Flying = R"(
Set | Event | Attach | Control | Effect | SpeedMin | Arc | TiltMin | TiltMax | EndMode | Bone | X | Y | Z | Travel | Spacing
SKILL_CH_BOW_BASE | 1 | AT_MOV_1TAR | | skill/arrow.bsr | 300 | 30 | 0 | 0 | -1 | Bip01 L Hand | 0 | 0 | -2
SKILL_CH_BOW_CRITICAL_A | 1 | AT_MOV_1TAR | SCT_ARROW | skill/arrow.bsr | 300 | 20 | 0 | 0 | -1 | Bip01 L Hand | 0 | 0 | -2
SKILL_CH_BOW_RAIN_A | 1 | AT_MOV_OPTION | SCT_ARROW | skill/arrow.bsr | 300 | 0 | 0 | 0 | -1 | | 14 | 110 | -30
SKILL_CH_BOW_RAIN_A | 1 | AT_MOV_OPTION | SCT_ARROW | skill/arrow.bsr | 250 | 0 | 0 | 0 | -1 | | -10 | 120 | -24
SKILL_CH_BOW_RAIN_A | 1 | AT_MOV_OPTION | SCT_ARROW | skill/arrow.bsr | 210 | 0 | 0 | 0 | -1 | | 2 | 130 | -36
SKILL_CH_COLD_GIGONGTA_A | 1 | AT_MOV_1TAR | | battle/fly_frost.efp | 240 | 0 | 0 | 0 | -1 | Bip01 R Hand | 2 | 0 | -3
SKILL_CH_FIRE_BOLT_A | 1 | AT_MOV_1TAR | | battle/fly_ember.efp | 170 | 220 | -80 | 80 | -1 | Bip01 R Hand | 2 | 0 | -3
SKILL_CH_LIGHTNING_STORM_C | 1 | AT_MOV_OPTION | SCT_SHAKECAM_MOV0 | battle/fly_violet.efp | 700 | 0 | 0 | 0 | -1 | | 0 | 160 | 0
SKILL_MOB_ROBBER_THROW | 1 | AT_MOV_1TAR | | skill/knife.bsr | 220 | 40 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -2
SKILL_EU_CROSSBOW_BASE | 1 | AT_MOV_1TAR | | skill/arrow.bsr | 300 | 10 | 0 | 0 | -1 | Bip01 L Hand | 0 | 0 | -2
SKILL_EU_WAND_WARLOCK_BASE | 1 | AT_MOV_1TAR | | battle/fly_violet.efp | 300 | 0 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -4
SKILL_EU_STAFF_BASE | 1 | AT_MOV_1TAR | | battle/fly_ember.efp | 300 | 0 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -4
SKILL_EU_WAND_CLERIC_BASE | 1 | AT_MOV_1TAR | | battle/fly_moss.efp | 300 | 0 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -4
SKILL_EU_HARP_BASE | 1 | AT_MOV_1TAR | | battle/fly_moss.efp | 300 | 0 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -4
SKILL_EU_WARLOCK_BLOODA_EXPLOSION_A | 1 | AT_MOV_1TAR | | battle/fly_ember.efp | 260 | 0 | 0 | 0 | -1 | Bip01 R Hand | 0 | 0 | -4
SKILL_CH_SPEAR_FURROW_A | 1 | AT_MOV_OPTION | SCT_SHAKECAM_MOV0 | battle/furrow.efp | 190 | 0 | 0 | 0 | -1 | | 0 | 1 | 0 | 90 | 9
)";

// Models that go along.
constexpr std::string_view Companions = R"(
Set | Phase | Attach | Control | Effect
SKILL_CH_BOW_CALL_A | ACT_L | AT_LOOP | SCT_HAWK | skill/hawk.bsr
)";

// What is sent back flies the same way again.
constexpr std::string_view Returning = R"(
Set | Event | Attach | Effect | SpeedMin | Arc | EndMode | Y | Travel | Spacing
SKILL_CH_BOW_CRITICAL_A | 0 | AT_MOV_1TAR | skill/arrow.bsr | 300 | 40 | -1 | 12
SKILL_CH_COLD_GIGONGTA_A | 0 | AT_MOV_1TAR | battle/fly_frost.efp | 240 | 0 | -1 | 12
SKILL_CH_FIRE_BOLT_A | 0 | AT_MOV_1TAR | battle/fly_ember.efp | 170 | 120 | -1 | 12
SKILL_CH_SPEAR_FURROW_A | 0 | AT_MOV_OPTION | battle/furrow.efp | 190 | 0 | -1 | 1 | 90 | 9
)";

// Clips before the blows, while the server thinks, and of the blows.
constexpr std::string_view Motions = R"(
Name | R | W | S | DamageEfp | ArrowTail | Light | Trail | TrailColor | TrailAdd | TrailMs
SKILL_PUNCH |  |  | 2,5
SKILL_CH_SWORD_BASE |  |  | 2,5 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_CH_SPEAR_BASE |  |  | 2,5 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_EU_SWORD_BASE |  |  | 2,5 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_EU_TSWORD_BASE |  |  | 2,5 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_EU_DAGGER_BASE |  |  | 2,5 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_EU_AXE_BASE |  |  | 117 |  |  |  | trail.ddj | 0x80FFFFFF | 1 | 180
SKILL_CH_SWORD_SMASH_A | 110 | 111 | 112 | hiteffect/slash_deep.efp |  | GOLD | trail.ddj | 0xFFFFD070 | 1 | 180
SKILL_CH_SWORD_CHAIN_A | 110 | 111 | 113 | hiteffect/slash.efp |  | WHITE | trail.ddj | 0xFFCFE4FF | 1 | 180
SKILL_CH_SWORD_KNOCKDOWN_A | 114 | 115 | 116 | hiteffect/slash_deep.efp |  | RED | trail.ddj | 0xFFFF8A4A | 1 | 180
SKILL_CH_SPEAR_PIERCE_A | 120 | 121 | 122 | hiteffect/pierce.efp |  | GOLD | trail.ddj | 0xFFFFD070 | 1 | 180
SKILL_CH_SPEAR_WHIRL_A | 120 | 121 | 123 | hiteffect/slash.efp |  | WHITE | trail.ddj | 0xFFC0F080 | 1 | 180
SKILL_CH_SPEAR_FURROW_A | 120 | 121 | 122 | hiteffect/slash_deep.efp |  | GOLD | trail.ddj | 0xFFFFD070 | 1 | 180
SKILL_CH_BOW_BASE |  |  | 2,5 | hiteffect/pierce.efp
SKILL_CH_BOW_CRITICAL_A | 130 | 131 | 132 | hiteffect/pierce.efp | battle/arrow_tail.efp
SKILL_CH_BOW_RAIN_A | 130 | 131 | 132 | hiteffect/pierce.efp | battle/arrow_tail.efp
SKILL_CH_BOW_CALL_A | 101 | 102 | 100
SKILL_CH_COLD_GIGONGTA_A | 101 | 102 | 103 | hiteffect/frost.efp |  | BLUE
SKILL_CH_COLD_SHIELD_A | 101 | 102 | 100
SKILL_CH_LIGHTNING_GYEONGGONG | 101 | 102 | 100
SKILL_CH_LIGHTNING_STORM_C | 101 | 102 | 100 | hiteffect/storm.efp |  | VIOLET
SKILL_CH_FIRE_BOLT_A | 101 | 102 | 103 | hiteffect/ember.efp |  | RED
SKILL_CH_FIRE_TRAP_A | 101 | 102 | 103
SKILL_CH_WATER_HARMONY_D | 101 | 102 | 100
SKILL_CH_WATER_CURE_A | 101 | 102 | 100
SKILL_CH_WATER_RESURRECTION_A | 101 | 102 | 100
SKILL_EU_WARLOCK_BLOODA_EXPLOSION_A | 101 | 102 | 103 | hiteffect/ember.efp |  | RED
SKILL_MOB_HEAVY_BLOW | 114 | 115 | 116 | hiteffect/slash_deep.efp |  | RED
SKILL_MOB_ROBBER_THROW |  |  | 2,5 | hiteffect/pierce.efp
SKILL_MOB_STRAW_GUARD | 101 | 102 | 100
SKILL_CH_LIGHTNING_GYEONGGONG_B |  |  | 103
)";

// Over the place where somebody stood.
constexpr std::string_view Fireworks = R"(
Set | Phase | Attach | Effect | X | Y | Z
EFFECT_FIREWORK_MEADOW | ACT_S | AT_SOURCE | item/firework_gold.efp | 0 | 46 | 0
EFFECT_FIREWORK_MEADOW | ACT_S | AT_SOURCE | item/firework_sea.efp | 16 | 58 | -6
EFFECT_FIREWORK_MEADOW | ACT_S | AT_SOURCE | item/firework_madder.efp | -14 | 66 | 8
)";

// What lies on the ground, 1 a model, 2 an effect; and what lasting skills make of people.
constexpr std::string_view Looks = R"(
GroundLook | GroundKind | Look | ResizeScale | ResizeMs
SKILL_CH_FIRE_TRAP_A | battle/ember_trap.efp | 2
SKILL_CH_COLD_CLOAK_A | | 0 | hide
SKILL_CH_LIGHTNING_EYES_A | | 0 | dtt,dttp
SKILL_CH_FIRE_GIANT_A | | 0 | | 1.5 | 800
)";

// The heading has five fields and the rows have six, because `addNamed` writes "Name" in front of
// the heading. The Light columns of `Skills` and `Motions` use these five names; a new one there
// needs a row here. The three colours go up to 255, and the last two columns are how long it takes
// and how far it reaches.
constexpr std::string_view Lights = R"(
Red | Green | Blue | Seconds | Range
WHITE | 200 | 215 | 255 | 0.3 | 45
GOLD | 255 | 200 | 110 | 0.35 | 50
RED | 255 | 110 | 60 | 0.45 | 60
BLUE | 110 | 180 | 255 | 0.5 | 60
VIOLET | 180 | 120 | 255 | 0.5 | 70
)";

}  // namespace

GameFile ResourceInfoTable() {
  // Columns counted from 0. Cells are set by number because a row fills just a few of them; column
  // 0 gets a 1 in each row, and column 2 is left alone.
  constexpr int Key = 1, Seat = 3, Ride = 4, Body = 5, EffectSet = 6;
  // Rows are all that goes in: unlike the skill table, this one gets no heading, so the numbers
  // above are the only record of which column is which.
  TableWriter table;
  // The first one falls off his horse and lies there on foot; the other one stays in his saddle.
  table.Row()
      .Set(0, 1)
      .Set(Key, "MOB_CH_TOLLRIDER")
      .Set(Ride, "res/cos/horse.bsr")
      .Set(Body, "res/mob/china/rider.bsr");
  // Sets `Seat` where the row before sets `Body`. Each of the two riders has one of these columns
  // and not the other, and both name what they ride.
  table.Row()
      .Set(0, 1)
      .Set(Key, "MOB_CH_OUTRIDER")
      .Set(Seat, "RT_FIXED")
      .Set(Ride, "res/cos/ram.bsr");
  // The three share one set, DEATH_OF_STRAW, which `Named` defines and `SkillEffectTable` writes
  // into the other table. If it were renamed there alone, these rows would name a set that no
  // longer exists.
  for (const std::string_view code : {"MOB_CH_SCARECROW", "MOB_CH_TOMBSTONE", "MOB_KK_ISYUTARU"})
    table.Row().Set(0, 1).Set(Key, code).Set(EffectSet, "DEATH_OF_STRAW");
  return {"resinfo/resourceinfo.txt", table.Bytes()};
}

GameFile SkillEffectTable() {
  // The same 2 that is passed as text for `Skills` and `Fireworks` below; the models in
  // `Companions` get 1.
  constexpr int Effect = 2;  // the kind of what is shown
  TableWriter table;
  // The heading starts with the section, so it is one cell longer than the rows under it. "Set"
  // stands in column 1 here, but its values stand in column 0. To find the name of a value, count
  // from the cell after the section. `Named` has no heading of its own, which is why this one is
  // written by hand.
  table.Row({"#skilleffectset", "Set", "Phase", "Attach", "Kind", "Effect"});
  // Kept in a variable because the loop below reads it through a view; a view of a temporary
  // string would point at freed memory by the time the rows are split.
  const std::string states = StateEffectSets();
  // Both texts have four fields in a row, and the kind goes in before the last: SYSTEM_WARP,
  // ACT_S, AT_SOURCE, system/warp.efp is written as SYSTEM_WARP, ACT_S, AT_SOURCE, 2,
  // system/warp.efp. The fields are taken by index, so a row with fewer than four must not get in
  // here, and a fifth would be lost.
  for (const std::string_view rows : {Named, std::string_view(states)})
    for (const DataRow& row : DataRows(rows)) table.Row({row[0], row[1], row[2], Effect, row[3]});
  // Writes one block whose rows share a value, so that the text needn't repeat it. The first row
  // of `rows` has to be its heading: it gets `section` and `title` in front, and each later row
  // gets `same`. For `Companions` that makes "#skilleffectset, Kind, Set, Phase" and so on, above
  // "1, SKILL_CH_BOW_CALL_A, ACT_L".
  const auto add = [&](std::string_view section, std::string_view rows, std::string_view title,
                       std::string_view same) {
    // Starts afresh with each call, so each block gets a heading of its own.
    bool first = true;
    for (const DataRow& row : DataRows(rows)) {
      TableRow& out = table.Row();
      // Counts the cells written so far, since the heading has one more in front than the other
      // rows.
      int column = 0;
      // Just the heading gets this cell. If the other rows had it too, each value would slide one
      // name to the right.
      if (first) out.Set(column++, section);
      out.Set(column++, first ? title : same);
      // Counts on for an empty field as well. In "AT_LOOP | | battle/gather_sea.efp" the blank
      // Control keeps its column, and the effect stays under Effect. Fields left out at the end of
      // a line simply make the row shorter.
      for (const std::string_view field : row) out.Set(column++, field);
      // Cleared after the heading. With no rows at all the loop doesn't run, and not even the
      // section is written.
      first = false;
    }
  };
  // The section is the one already opened above, now with other columns. The blocks differ in what
  // they list and in which order, so each relies on its own heading.
  add("#skilleffectset", Skills, "Kind", "2");
  // Here the shared value is the phase. There is no Kind column, and one value for the block
  // wouldn't fit, as it mixes models (.bsr) with effects (.efp).
  add("#skilleffectset", Flying, "Phase", "SHOT");
  // Models only, hence 1.
  add("#skilleffectset", Companions, "Kind", "1");
  // Mixed like `Flying`, with a phase of its own, so the same skill can have one row for the way
  // there and another for the way back.
  add("#skilleffectset", Returning, "Phase", "S_RETURN");
  // Three rows belong to one set and differ in effect and place, so a single name brings three
  // bursts at heights of 46, 58 and 66.
  add("#skilleffectset", Fireworks, "Kind", "2");
  // Another section, for the clips; its shared column is Group, with a dash in it. Fields end at
  // bars and not at commas, so "2,5" stays a single cell. The two blank fields before it hold the
  // places of R and W.
  add("#skillaniset2", Motions, "Group", "-");
  // For texts whose rows begin with a name that their heading leaves out. It adds "Name" to the
  // heading and no shared value to the rows. `Looks` thus gives "#skilleffect, Name, GroundLook,
  // GroundKind" above "SKILL_CH_FIRE_TRAP_A, battle/ember_trap.efp, 2".
  const auto addNamed = [&](std::string_view section, std::string_view rows) {
    bool first = true;
    for (const DataRow& row : DataRows(rows)) {
      TableRow& out = table.Row();
      int column = 0;
      // Reads the flag and clears it in one step, so this is true for the first row alone. The two
      // cells move the rest of the heading along by two, while a data row starts at 0 with its
      // name.
      if (std::exchange(first, false)) out.Set(column++, section).Set(column++, "Name");
      for (const std::string_view field : row) out.Set(column++, field);
    }
  };
  // Blank fields count here too: SKILL_CH_FIRE_GIANT_A has an empty GroundLook and an empty Look,
  // and only with them do 1.5 and 800 come to stand under ResizeScale and ResizeMs.
  addNamed("#skilleffect", Looks);
  // Last, and in a section of its own; the blocks before refer to these lights by name.
  addNamed("#skilllight", Lights);
  // Nothing is put between folder and file name, so the folder has to end with its separator. It
  // is made a string first so that the name can be added to it.
  return {std::string(gamedata::TextDataFolder) + "skilleffect.txt", table.Bytes()};
}

}  // namespace sample
