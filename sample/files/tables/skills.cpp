/*
 * Turns two tables kept as text, skills and masteries, into the game's skill data files and the
 * texts with their names. SkillTables hands each skill row to AddSkill, which adds to one shared
 * SkillFiles. OtherLevels then derives the levels up to 9 that the table leaves out, using the
 * arithmetic of Growth, and returns them as text with the same columns, so that AddSkill takes
 * them just like given rows. The masteries add their names to the same text, so the files are put
 * together last.
 */
#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <set>
#include <stdexcept>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/data_rows.h"
#include "sample/files/table_writer.h"
#include "sample/files/tables/subjects.h"

namespace sample {
namespace {

using Column = gamedata::SkillColumn;

// Titles whose fields are handed to the file as they are. AddSkill treats Code, English, Korean,
// About, Icon, On, Weapons and More by name and looks up every other title here, so a new plain
// column needs a title in Skills and an entry here.
constexpr ColumnTitle Columns[] = {
    {"Id", Column::Id},
    {"Group", Column::Group},
    {"Root", Column::RootSkill},
    {"Level", Column::Level},
    {"Next", Column::NextInChain},
    {"Cast", Column::CastTime},
    {"Action", Column::ActionTime},
    {"Cooldown", Column::Cooldown},
    {"Reach", Column::Reach},
    {"Hits", Column::Hits},
    {"Buff", Column::BuffCode},
    {"Radius", Column::GroundRadius},
    {"Mastery", Column::Mastery1},
    {"MasteryLevel", Column::MasteryLevel1},
    {"Points", Column::SkillPoints},
    {"Mp", Column::Mp},
};

// "On": t needs a target, s oneself, a allies, m monsters, p enemy players, g the ground; b a timed
// buff, f freezes, x passive.
constexpr std::pair<char, int> Uses[] = {
    {'t', Column::NeedsTarget}, {'s', Column::OnSelf},        {'a', Column::OnAlly},
    {'m', Column::OnMonster},   {'p', Column::OnEnemyPlayer}, {'g', Column::GroundTarget},
    {'b', Column::TimedBuff},   {'f', Column::Freezes},       {'x', Column::Passive},
};

// The first row holds the titles, and fields are found by them, so the columns may stand in any
// order. Where Root differs from Id, the ids just below must be free for missing lower levels: row
// 85 at level 9 leaves 80 to 84 for levels 4 to 8. AddSkill looks for KNOCKDOWN and RESURRECTION
// in Code, so renaming a code can change what its row holds.
constexpr std::string_view Skills = R"(
Id | Group | Root | Level | Code | English | Korean | On | Weapons | Next | Cast | Action | Cooldown | Reach | Hits | Radius | Buff | Mastery | MasteryLevel | Points | Mp | Icon | More | About
1 | 1 | 1 | 1 | SKILL_PUNCH_01 | Punch | 주먹 | tmp | 255 | 0 | 0 | 800 | 0 | 6 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | fist_walnut | | With bare hands.
2 | 2 | 2 | 1 | SKILL_CH_SWORD_BASE_01 | Strike | 베기 | tmp | 2.3 | 0 | 0 | 900 | 0 | 6 | 1 | 0 | 0 | 257 | 0 | 0 | 0 | slash_madder | | The plain stroke of sword and blade.
40 | 3 | 40 | 1 | SKILL_CH_SPEAR_BASE_01 | Thrust | 찌르기 | tmp | 4.5 | 0 | 0 | 1000 | 0 | 18 | 1 | 0 | 0 | 258 | 0 | 0 | 0 | thrust_madder | | The plain thrust of spear and glaive.
70 | 4 | 70 | 1 | SKILL_CH_BOW_BASE_01 | Shot | 쏘기 | tmp | 6 | 0 | 0 | 1100 | 0 | 180 | 1 | 0 | 0 | 259 | 0 | 0 | 0 | arrow_moss | | A single arrow.
7001 | 11 | 7001 | 1 | SKILL_EU_SWORD_BASE_01 | Western Strike | 서방 베기 | tmp | 7 | 0 | 0 | 900 | 0 | 6 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | blade_madder | |
7002 | 12 | 7002 | 1 | SKILL_EU_TSWORD_BASE_01 | Great Strike | 큰 베기 | tmp | 8 | 0 | 0 | 1100 | 0 | 9 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | great_blade_madder | |
7003 | 13 | 7003 | 1 | SKILL_EU_AXE_BASE_01 | Twin Axes | 쌍도끼 | tmp | 9 | 0 | 0 | 900 | 0 | 6 | 2 | 0 | 0 | 0 | 0 | 0 | 0 | axes_madder | |
7004 | 14 | 7004 | 1 | SKILL_EU_WAND_WARLOCK_BASE_01 | Dark Spark | 어둠 불꽃 | tmp | 10 | 0 | 0 | 1000 | 0 | 120 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | moon_violet | |
7005 | 15 | 7005 | 1 | SKILL_EU_STAFF_BASE_01 | Spark | 불꽃 | tmp | 11 | 0 | 0 | 1000 | 0 | 120 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | star_violet | |
7006 | 16 | 7006 | 1 | SKILL_EU_CROSSBOW_BASE_01 | Bolt | 석궁 쏘기 | tmp | 12 | 0 | 0 | 1100 | 0 | 170 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | crossbow_moss | |
7007 | 17 | 7007 | 1 | SKILL_EU_DAGGER_BASE_01 | Stab | 단검 찌르기 | tmp | 13 | 0 | 0 | 700 | 0 | 5 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | dagger_madder | |
7008 | 18 | 7008 | 1 | SKILL_EU_HARP_BASE_01 | Chord | 화음 | tmp | 14 | 0 | 0 | 1000 | 0 | 100 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | harp_ochre | |
7009 | 19 | 7009 | 1 | SKILL_EU_WAND_CLERIC_BASE_01 | Light | 빛 | tmp | 15 | 0 | 0 | 1000 | 0 | 110 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | sun_moss | |
77 | 21 | 77 | 1 | SKILL_CH_SWORD_SMASH_A_01 | Crescent | 초승달 베기 | tmp | 2.3 | 0 | 100 | 900 | 3000 | 8 | 1 | 0 | 0 | 257 | 1 | 1 | 14 | crescent_madder | | One wide stroke with all your weight.
78 | 21 | 77 | 2 | SKILL_CH_SWORD_SMASH_A_02 | Crescent | 초승달 베기 | tmp | 2.3 | 0 | 100 | 900 | 3000 | 8 | 1 | 0 | 0 | 257 | 3 | 2 | 18 | crescent_madder | | One wide stroke with all your weight.
79 | 21 | 77 | 3 | SKILL_CH_SWORD_SMASH_A_03 | Crescent | 초승달 베기 | tmp | 2.3 | 0 | 100 | 900 | 3000 | 8 | 1 | 0 | 0 | 257 | 5 | 4 | 22 | crescent_madder | | One wide stroke with all your weight.
85 | 21 | 77 | 9 | SKILL_CH_SWORD_SMASH_A_09 | Crescent | 초승달 베기 | tmp | 2.3 | 0 | 100 | 900 | 3000 | 8 | 1 | 0 | 0 | 257 | 24 | 40 | 46 | crescent_madder | | One wide stroke with all your weight.
90 | 22 | 90 | 1 | SKILL_CH_SWORD_CHAIN_A_01 | Two Steps | 두 걸음 | tmp | 2.3 | 91 | 100 | 700 | 5000 | 8 | 2 | 0 | 0 | 257 | 8 | 8 | 26 | two_cuts_madder | | Strike, step, and strike again.
91 | 22 | 90 | 1 | SKILL_CH_SWORD_CHAIN_A_01_2 | Two Steps | 두 걸음 | tmph | 2.3 | 0 | 0 | 800 | 0 | 8 | 2 | 0 | 0 | 257 | 8 | 0 | 0 | two_cuts_madder | |
95 | 23 | 93 | 3 | SKILL_CH_SWORD_KNOCKDOWN_A_03 | Millstone | 맷돌 | tmp | 2.3 | 0 | 200 | 1000 | 12000 | 8 | 1 | 0 | 0 | 257 | 12 | 14 | 38 | millstone_ochre | stns 1;stun 1500 | Throws the enemy to the ground.
100 | 24 | 100 | 1 | SKILL_CH_SPEAR_PIERCE_A_01 | Long Reach | 긴 찌르기 | tmp | 4.5 | 0 | 100 | 900 | 3500 | 22 | 1 | 0 | 0 | 258 | 1 | 1 | 16 | reach_madder | | Goes through the first and hurts the second.
104 | 25 | 104 | 1 | SKILL_CH_SPEAR_WHIRL_A_01 | Windmill | 풍차 | tmp | 4.5 | 0 | 200 | 1200 | 8000 | 18 | 4 | 60 | 0 | 258 | 8 | 9 | 34 | whirl_madder | | Sweeps away all around you.
107 | 47 | 107 | 1 | SKILL_CH_SPEAR_FURROW_A_01 | Furrow | 고랑 | tmp | 4.5 | 0 | 200 | 1000 | 9000 | 80 | 1 | 0 | 0 | 258 | 12 | 13 | 40 | furrow_madder | slow 5000 | The ground breaks open all the way to the enemy.
110 | 26 | 110 | 1 | SKILL_CH_BOW_CRITICAL_A_01 | Heron's Eye | 왜가리의 눈 | tmp | 6 | 0 | 400 | 900 | 4000 | 200 | 1 | 0 | 0 | 259 | 1 | 1 | 18 | aim_moss | | A slow, sure shot.
114 | 27 | 114 | 1 | SKILL_CH_BOW_RAIN_A_01 | Arrow Rain | 화살 비 | tmpg | 6 | 0 | 600 | 1200 | 15000 | 180 | 6 | 80 | 0 | 259 | 12 | 14 | 48 | rain_moss | | Many arrows on one place.
118 | 28 | 118 | 1 | SKILL_CH_BOW_CALL_A_01 | Hawk's Call | 매의 부름 | sb | 6 | 0 | 500 | 800 | 30000 | 0 | 0 | 0 | 50331649 | 259 | 16 | 18 | 40 | hawk_moss | dura 60000;hawk 60 | A hawk circles above you and sees for you.
130 | 31 | 130 | 1 | SKILL_CH_COLD_GIGONGTA_A_01 | Frost Leaf | 서리 잎 | tmpf | 255 | 0 | 500 | 800 | 6000 | 120 | 1 | 0 | 0 | 273 | 1 | 1 | 24 | ice_cold | fz 4000 | Freezes what it touches.
134 | 32 | 134 | 1 | SKILL_CH_COLD_SHIELD_A_01 | Ice Guard | 얼음 방패 | sab | 255 | 0 | 300 | 600 | 10000 | 0 | 0 | 0 | 33554433 | 273 | 4 | 4 | 30 | ice_guard_cold | dura 300000;nbuf 1 | A skin of ice takes a part of each blow.
140 | 33 | 140 | 1 | SKILL_CH_LIGHTNING_GYEONGGONG | Light Feet | 가벼운 발 | sb | 255 | 0 | 200 | 500 | 5000 | 0 | 0 | 0 | 16777217 | 274 | 1 | 1 | 20 | winged_boot_indigo | dura 300000;nbuf 1 | You run faster.
141 | 46 | 141 | 1 | SKILL_CH_LIGHTNING_GYEONGGONG_B_01 | Leap of the Heron | 왜가리 도약 | g | 255 | 0 | 0 | 500 | 4000 | 120 | 0 | 0 | 0 | 274 | 8 | 8 | 24 | leap_violet | tele 120 | You are there before the grass moves.
144 | 34 | 144 | 9 | SKILL_CH_LIGHTNING_STORM_C_09 | Storm over the Vale | 골짜기의 폭풍 | tmp | 255 | 0 | 900 | 1300 | 12000 | 150 | 5 | 90 | 0 | 274 | 40 | 60 | 120 | storm_violet | es 4000 | Lightning leaps from one to the next.
150 | 35 | 150 | 1 | SKILL_CH_FIRE_BOLT_A_01 | Seeking Ember | 쫓는 불씨 | tmp | 255 | 0 | 500 | 800 | 5000 | 160 | 1 | 0 | 0 | 275 | 1 | 1 | 26 | ember_ochre | bu 6000 | Follows its target round every corner.
154 | 36 | 154 | 1 | SKILL_CH_FIRE_TRAP_A_01 | Ember Trap | 불씨 덫 | g | 255 | 0 | 600 | 900 | 20000 | 60 | 1 | 40 | 0 | 275 | 8 | 9 | 36 | trap_ochre | dura 30000 | Waits in the grass.
160 | 37 | 159 | 2 | SKILL_CH_WATER_HARMONY_D_02 | Spring Rain | 봄비 | sa | 255 | 0 | 700 | 900 | 8000 | 100 | 0 | 60 | 0 | 276 | 12 | 12 | 60 | shower_moss | heal 640 | Heals everybody near you.
164 | 38 | 164 | 1 | SKILL_CH_WATER_CURE_A_01 | Clear Water | 맑은 물 | sa | 255 | 0 | 400 | 700 | 3000 | 100 | 0 | 0 | 0 | 276 | 1 | 1 | 22 | heal_moss | heal 180 | Heals one friend, or you.
168 | 39 | 168 | 1 | SKILL_CH_PASSIVE_VIGOR_01 | Deep Breath | 깊은 숨 | x | 255 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 276 | 4 | 4 | 0 | breath_moss | pmhp 120 | You have more health.
172 | 48 | 172 | 1 | SKILL_CH_WATER_RESURRECTION_A_01 | Wake the Fallen | 쓰러진 이를 깨우기 | ta | 255 | 0 | 1500 | 900 | 60000 | 120 | 0 | 0 | 0 | 276 | 6 | 8 | 80 | wake_moss | resu 50 | Calls a fallen friend back to life.
181 | 61 | 181 | 1 | SKILL_CH_COLD_CLOAK_A_01 | Cloak of Mist | 안개 망토 | sb | 255 | 0 | 300 | 600 | 15000 | 0 | 0 | 0 | 50331650 | 273 | 8 | 9 | 34 | cloak_indigo | dura 30000 | Only your party sees you.
182 | 62 | 182 | 1 | SKILL_CH_LIGHTNING_EYES_A_01 | Eyes of the Owl | 올빼미의 눈 | sb | 255 | 0 | 300 | 600 | 5000 | 0 | 0 | 0 | 33554435 | 274 | 12 | 12 | 30 | owl_violet | dura 60000 | You see who hides near you.
183 | 63 | 183 | 1 | SKILL_CH_FIRE_GIANT_A_01 | Shoulders of the Giant | 거인의 어깨 | sab | 255 | 0 | 400 | 700 | 20000 | 100 | 0 | 0 | 33554436 | 275 | 12 | 14 | 44 | giant_ochre | dura 60000 | You stand half as high again as before.
5412 | 41 | 5412 | 1 | SKILL_MALL_GOLD_TIME_01 | Golden Hours | 황금 시간 | sb | 255 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 67108865 | 0 | 0 | 0 | 0 | clock_ochre | dura 2415600000 | More experience from every fight.
5501 | 42 | 5501 | 1 | SKILL_MALL_MOVE_SPEED_UP_100_01 | Swift Feet | 날쌘 발 | sb | 255 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 16777218 | 0 | 0 | 0 | 0 | dash_indigo | dura 3600000;nbuf 1 | You run twice as fast.
5502 | 43 | 5502 | 1 | SKILL_MALL_TRAIL_01 | Trail of Leaves | 나뭇잎 자취 | sb | 255 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 83886081 | 0 | 0 | 0 | 0 | leaf_moss | dura 86400000 |
5503 | 44 | 5503 | 1 | SKILL_MALL_WING_01 | Wings of Paper | 종이 날개 | sb | 255 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 83886082 | 0 | 0 | 0 | 0 | up_indigo | dura 86400000 |
5504 | 45 | 5504 | 1 | SKILL_EU_WARLOCK_BLOODA_EXPLOSION_A | Red Mist | 붉은 안개 | tmp | 10 | 0 | 300 | 800 | 9000 | 120 | 1 | 30 | 0 | 0 | 0 | 0 | 40 | cloud_madder | ps 8000 |
5505 | 59 | 5505 | 1 | SKILL_ETC_FUSE_01 | Long Fuse | 긴 심지 | s | 255 | 0 | 3000 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | 0 | bomb_ochre | |
61001 | 51 | 61001 | 1 | SKILL_MOB_HEAVY_BLOW_01 | Heavy Blow | 강한 일격 | tp | 255 | 0 | 300 | 1000 | 4000 | 10 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | mace_walnut | |
61003 | 53 | 61003 | 1 | SKILL_MOB_ROBBER_THROW_01 | Thrown Knife | 던지는 칼 | tp | 255 | 0 | 200 | 700 | 5000 | 110 | 1 | 0 | 0 | 0 | 0 | 0 | 0 | knife_walnut | |
61002 | 52 | 61002 | 1 | SKILL_MOB_STRAW_GUARD_01 | Straw Guard | 짚 방패 | sb | 255 | 0 | 0 | 500 | 8000 | 0 | 0 | 0 | 33554434 | 0 | 0 | 0 | 0 | guard_indigo | dura 8000;bbuf 1;refl 35 |
)";

// There is no title row: SkillTables reads these fields by position, so their order is fixed. The
// first number is the one that skills give as their Mastery.
constexpr std::string_view Masteries = R"(
257 | MASTERY_SWORD | Way of the Sword | 검의 길 | Sword | 0 | slash_madder | Sword, blade and shield: close, steady, hard to move.
258 | MASTERY_SPEAR | Way of the Spear | 창의 길 | Spear | 0 | thrust_madder | Spear and glaive: keeps many at a distance.
259 | MASTERY_BOW | Way of the Bow | 활의 길 | Bow | 0 | arrow_moss | Sees first and strikes first.
273 | MASTERY_COLD | Winter | 겨울 | Cold | 1 | ice_cold | Slows, freezes and guards.
274 | MASTERY_LIGHTNING | Storm | 폭풍 | Storm | 1 | bolt_violet | Speed, and light that leaps.
275 | MASTERY_FIRE | Ember | 불씨 | Fire | 1 | star_ochre | Burns, lights and finds its way.
276 | MASTERY_WATER | Spring | 봄 | Water | 1 | heal_moss | Heals, cures and calls back.
)";

std::string IconPath(std::string_view name) {
  return fmt::format("skill/{}.ddj", name);
}

// What one level more adds. Rows may begin above the first level, or leave some out: the missing
// ones follow from them.
struct Growth {
  int Level = 1, From = 1;  // and the level whose row is given

  // A straight line on which each level adds a tenth of the value at level 1. Multiplying first
  // leaves only the final rounding down: heal 180 given at level 1 is 180 * 18 / 10 = 324 at level
  // 9, and 46 mana given at level 9 is 46 * 13 / 18 = 33 at level 4.
  int Steadily(int value) const {  // mana, and what skills do
    return value * (9 + Level) / (9 + From);
  }
  // Two more of the mastery for each level: 12 at level 3 gives 8 at level 1. It stays at 1 or
  // above, since 0 marks a skill without a mastery, for which AddSkill works out no att.
  int Need(int mastery) const { return std::max(1, mastery + 2 * (Level - From)); }
  // Below the given row the points shrink in proportion, to no less than 1; above it each level
  // adds the same step. 14 points at level 3 give 14 * 1 / 3 = 4 at level 1, while 9 points at
  // level 1 give steps of 1 + 9 / 3 = 4, so 41 at level 9.
  int Points(int points) const {
    if (Level <= From) return std::max(1, points * Level / From);
    return points + (Level - From) * (1 + points / 3);
  }
};

// Strokes that need a mastery are so many percent as strong as a plain one.
int StrengthOf(int level, int mastery, int hits) {
  // Mastery 1 at level 1 with one hit makes 130 + 4 + 6 = 140. More than one hit leaves three
  // fifths, whatever their number: mastery 8 at level 1 with two hits makes 168 * 3 / 5 = 100,
  // rounded down.
  const int all = 130 + 4 * mastery + 6 * level;
  return hits > 1 ? all * 3 / 5 : all;
}

// A field that cannot be read as a number counts as 0, so callers cannot tell it from a written 0.
int NumberIn(std::string_view field) {
  return engine::ParseInteger<int>(field).value_or(0);
}

// Works out More for another level: only the numbers after heal and pmhp grow, the others stay as
// given. Each number passes through int here, so one as big as the dura 2415600000 of row 5412
// must not get this far; its MasteryLevel of 0 keeps that row out.
std::string Grown(std::string_view parameters, const Growth& growth) {
  std::string grown;
  for (const std::string_view parameter : engine::Split(parameters, ';')) {
    const auto words = engine::Split(engine::Trim(parameter), ' ');
    const bool grows = words.front() == "heal" || words.front() == "pmhp";
    grown += grown.empty() ? "" : ";";
    grown += words.front();
    for (std::size_t i = 1; i < words.size(); ++i)
      grown += fmt::format(" {}", grows ? growth.Steadily(NumberIn(words[i])) : NumberIn(words[i]));
  }
  return grown;
}

// The rows of all levels that the table leaves out.
std::string OtherLevels(const std::vector<DataRow>& rows) {
  constexpr int Last = 9;
  const DataRow& titles = rows.front();
  // A title that is not found gives titles.size(), an index past the end of the row, so each title
  // asked for below has to stay in Skills.
  const auto at = [&titles](std::string_view title) {
    return static_cast<std::size_t>(std::ranges::find(titles, title) - titles.begin());
  };
  const std::size_t id = at("Id"), group = at("Group"), root = at("Root"), level = at("Level"),
                    code = at("Code"), mastery = at("MasteryLevel"), points = at("Points"),
                    mp = at("Mp"), more = at("More"), on = at("On");
  std::set<std::pair<std::string_view, int>> given;  // group and level
  // The title row goes in as well, as a group at level 0, and matches nothing, since levels start
  // at 1. The set holds views of the group fields, so rows must outlive it.
  for (const DataRow& row : rows) given.emplace(row[group], NumberIn(row[level]));
  std::string text;
  // First the gaps below a row, which has left ids for them.
  for (const bool below : {true, false})
    for (std::size_t r = 1; r < rows.size(); ++r) {
      const DataRow& row = rows[r];
      // The number at the end of the code is replaced for each new level, so it must be the level
      // of the row. SKILL_CH_LIGHTNING_GYEONGGONG ends in a word, which reads as 0, and so gets no
      // other levels. Without an underscore npos + 1 wraps to 0, and the whole code is taken.
      const std::size_t number = row[code].find_last_of('_') + 1;
      const int from = NumberIn(row[level]);
      // An h marks the hidden second part of a chain. The levels derived from row 90 copy its
      // Next, so they all lead to the one row 91, which needs no levels itself.
      if (NumberIn(row[mastery]) == 0 || row[on].find('h') != std::string_view::npos ||
          NumberIn(row[code].substr(number)) != from)
        continue;
      // The order of the two passes decides which row a level comes from. Group 21 has levels 1,
      // 2, 3 and 9, and the pass downwards derives 4 to 8 from the row at 9. If the pass upwards
      // came first, the row at level 1 would take them, and their ids would not be 80 to 84.
      for (int now = 1; now <= Last; ++now) {
        // emplace both asks and claims, so a level is written once even if several rows of the
        // group could give it. The pass must be tested before it, or a row would claim levels that
        // it then skips. The row's own level is in the set already.
        if ((now < from) != below || !given.emplace(row[group], now).second) continue;
        const Growth growth{now, from};
        // When Root is another id, the row stands further up in a run of ids, and lower levels
        // count back: row 95 at level 3 gives 93, its root, for level 1. Other levels get 10000 +
        // group * 100 + level, such as 12304 for level 4 of group 23. With groups below 100 and
        // levels below 10 these ids meet neither each other nor those in the table.
        const bool counts = now < from && row[root] != row[id];
        // What is not replaced below is copied, such as Root, Next, Cooldown and Hits. Row 160 at
        // level 2 gives a level 1 with id 159, mastery 10, 6 points, 54 mana and heal 581.
        std::vector<std::string> fields(row.begin(), row.end());
        fields[id] = std::to_string(counts ? NumberIn(row[id]) + now - from
                                           : 10'000 + NumberIn(row[group]) * 100 + now);
        fields[level] = std::to_string(now);
        fields[code] = fmt::format("{}{:02}", row[code].substr(0, number), now);
        fields[mastery] = std::to_string(growth.Need(NumberIn(row[mastery])));
        fields[points] = std::to_string(growth.Points(NumberIn(row[points])));
        fields[mp] = std::to_string(growth.Steadily(NumberIn(row[mp])));
        if (!row[more].empty()) fields[more] = Grown(row[more], growth);
        text += fmt::format("{}\n", fmt::join(fields, " | "));
      }
    }
  return text;
}

// Puts tags and values one after the other, starting at Column::Parameters, with no column between
// two parameters: att 184;slow 5000 takes four. Values are handed over as text, so they may be
// larger than an int.
void SetParameters(TableRow& out, std::string_view parameters) {
  int column = Column::Parameters;
  for (const std::string_view parameter : engine::Split(parameters, ';')) {
    const auto words = engine::Split(engine::Trim(parameter), ' ');
    out.Set(column++, gamedata::SkillTag(words.front()));
    for (std::size_t i = 1; i < words.size(); ++i) out.Set(column++, words[i]);
  }
}

// Gathers the output of all skills: each call of AddSkill adds one row to Rows, one to Groups, and
// one or two lines to Names.
struct SkillFiles {
  TableWriter Rows{Column::Parameters}, Groups;
  std::string Names;
};

// Titles and fields are matched by position. A row with more fields than titles ends in an
// exception from titles.at, while a shorter one leaves its last columns unset.
void AddSkill(SkillFiles& files, const DataRow& titles, const DataRow& row) {
  TableRow& out = files.Rows.Row();
  out.Set(Column::Service, 1);
  std::string_view code, english, korean, about, group, level, on, more;
  int mastery = 0, hits = 0;
  for (std::size_t i = 0; i < row.size(); ++i) {
    const std::string_view title = titles.at(i), field = row[i];
    if (title == "Code") {
      code = field;
    } else if (title == "English") {
      english = field;
    } else if (title == "Korean") {
      korean = field;
    } else if (title == "About") {
      about = field;
    } else if (title == "Icon") {
      out.Set(Column::Icon, IconPath(field));
    } else if (title == "On") {
      on = field;
      // Each letter is searched for, so their order in On does not matter: tmpg sets four columns.
      // h is not in Uses and is handled after the loop.
      for (const auto& [letter, column] : Uses)
        if (field.find(letter) != std::string_view::npos) out.Set(column, 1);
      if (field.find('h') != std::string_view::npos) out.Set(Column::Hidden, 1);
    } else if (title == "Weapons") {
      // A single kind is both front and back, so 6 fills both columns with 6, while 2.3 gives 2
      // and 3.
      const auto kinds = engine::Split(field, '.');
      out.Set(Column::Weapon1, kinds.front()).Set(Column::Weapon2, kinds.back());
    } else if (title == "More") {
      more = field;
    } else {
      // Four of these fields are also kept, because the steps after the loop need them together,
      // and the columns may come in any order.
      out.Set(ColumnTitled(Columns, title), field);
      if (title == "Group") group = field;
      if (title == "Level") level = field;
      if (title == "MasteryLevel") mastery = NumberIn(field);
      if (title == "Hits") hits = NumberIn(field);
    }
  }
  // att is worked out here, not written in the table, so that derived levels get their own: level
  // 4 of group 21 has mastery 14 and so att 130 + 56 + 24 = 210. kd brings its semicolon along, so
  // att or More must stand before it, as in row 95: att 196;stns 1;stun 1500;kd 80.
  std::string parameters(more);
  if (mastery > 0 && hits > 0 && on.find('m') != std::string_view::npos)
    parameters = fmt::format("att {}{}{}", StrengthOf(NumberIn(level), mastery, hits),
                             more.empty() ? "" : ";", more);
  // Unless a blow is blocked or critical.
  if (code.find("KNOCKDOWN") != std::string_view::npos) parameters += ";kd 80";
  if (!parameters.empty()) SetParameters(out, parameters);
  if (code.find("RESURRECTION") != std::string_view::npos) out.Set(Column::SoundKind, "AWAKEN");
  // Without an About the tables get xxx, and no description line is written to Names below.
  const std::string description = about.empty() ? "xxx" : fmt::format("SN_{}_TT_DESC", code);
  const std::string groupCode = fmt::format("GROUP_{}", group);
  out.Set(Column::CodeName, code).Set(Column::GroupCode, groupCode).Set(Column::SortKey, group);
  out.Set(Column::NameKey, fmt::format("SN_{}", code)).Set(Column::DescriptionKey, description);
  // One row for each skill, not for each group: the levels of a group repeat its number and code.
  files.Groups.Row({1, group, groupCode, english, level, description, fmt::format("SN_{}", code)});
  files.Names += fmt::format("SN_{}|{}|{}\n", code, english, korean);
  if (!about.empty()) files.Names += fmt::format("{}|{}\n", description, about);
}

}  // namespace

GameFiles SkillTables() {
  SkillFiles files;
  const std::vector<DataRow> rows = DataRows(Skills);
  for (std::size_t i = 1; i < rows.size(); ++i) AddSkill(files, rows.front(), rows[i]);
  const std::string others = OtherLevels(rows);
  // The derived text has no title row, so the loop starts at its first row and borrows the titles
  // of Skills.
  for (const DataRow& row : DataRows(others)) AddSkill(files, rows.front(), row);
  TableWriter masteries(13);
  for (const DataRow& row : DataRows(Masteries)) {
    masteries.Row()
        .Set(0, row[0])
        .Set(2, row[1])
        .Set(4, {fmt::format("SN_{}", row[1]), fmt::format("SN_{}_SHORT", row[1]), row[5]})
        .Set(11, {IconPath(row[6]), fmt::format("SN_{}_TT_DESC", row[1])});
    files.Names += fmt::format("SN_{0}|{1}|{2}\nSN_{0}_SHORT|{3}\nSN_{0}_TT_DESC|{4}\n", row[1],
                               row[2], row[3], row[4], row[7]);
  }
  const std::string folder(gamedata::TextDataFolder);
  // skilldata.txt holds only the name of the file with the rows, so the two names must change
  // together.
  return {{folder + "skilldata.txt", TableWriter().Row({"skilldata_5000.txt"}).Bytes()},
          {folder + "skilldata_5000.txt", files.Rows.Bytes()},
          {folder + "skillgroup.txt", files.Groups.Bytes()},
          {folder + "skillmasterydata.txt", masteries.Bytes()},
          TextFile("textdata_skills.txt", files.Names)};
}

}  // namespace sample
