/*
 * Draws the square icons for skills, actions, notices and states, plus two marks for items. Each
 * table row gives a path, a sign and a dye; DeedIcons hands the tables to Add one by one, and Add
 * draws a row and puts its full path together. The states come from StateSigns, the table that
 * also feeds the state effects, so a row added there yields an icon here as well.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/icons/icon_files.h"
#include "sample/files/icons/state_signs.h"
#include "sample/files/skins/parts.h"

namespace sample {
namespace {

// Used for the canvas and for the deed drawn on it, so that the drawing fills the icon to its
// edges. Change both together.
constexpr double Side = 32;

// The first field becomes the file name, the second picks the drawing, the third its colour. The
// name often repeats the other two, but nothing derives it from them: `star_ochre` draws the sign
// `flame`, while `star_violet` draws `star`, and `ember_ochre`, `trap_ochre` and `giant_ochre`
// have a colour of their own instead of dye::Ochre. To change a picture, edit the second or third
// field; a new first field renames the file, and whoever asks for the old path no longer finds it.
constexpr Deed Skills[] = {{"slash_madder", "slash", dye::Madder},
                           {"thrust_madder", "thrust", dye::Madder},
                           {"whirl_madder", "whirl", dye::Madder},
                           {"star_ochre", "flame", dye::Ochre},
                           {"arrow_moss", "arrow", dye::Moss},
                           {"rain_moss", "rain", dye::Moss},
                           {"heal_moss", "heal", dye::Moss},
                           {"up_indigo", "up", dye::Indigo},
                           {"guard_indigo", "guard", dye::Indigo},
                           {"dash_indigo", "dash", dye::Indigo},
                           {"ice_cold", "ice", dye::Cold},
                           {"bolt_violet", "bolt", dye::Violet},
                           {"fist_walnut", "fist", dye::Walnut},
                           {"crescent_madder", "crescent", dye::Madder},
                           {"two_cuts_madder", "two_cuts", dye::Madder},
                           {"millstone_ochre", "millstone", dye::Ochre},
                           {"reach_madder", "reach", dye::Madder},
                           {"furrow_madder", "furrow", dye::Madder},
                           {"aim_moss", "aim", dye::Moss},
                           {"hawk_moss", "hawk", dye::Moss},
                           {"ice_guard_cold", "ice_guard", dye::Cold},
                           {"cloak_indigo", "cloak", dye::Indigo},
                           {"winged_boot_indigo", "winged_boot", dye::Indigo},
                           {"leap_violet", "leap", dye::Violet},
                           {"storm_violet", "storm", dye::Violet},
                           {"owl_violet", "owl", dye::Violet},
                           {"ember_ochre", "ember", Rgb(0x94481E)},
                           {"trap_ochre", "trap", Rgb(0x94481E)},
                           {"giant_ochre", "giant", Rgb(0x94481E)},
                           {"shower_moss", "shower", dye::Moss},
                           {"breath_moss", "breath", dye::Moss},
                           {"wake_moss", "wake", dye::Moss},
                           {"blade_madder", "blade", dye::Madder},
                           {"great_blade_madder", "great_blade", dye::Madder},
                           {"axes_madder", "axes", dye::Madder},
                           {"moon_violet", "moon", dye::Violet},
                           {"star_violet", "star", dye::Violet},
                           {"crossbow_moss", "crossbow", dye::Moss},
                           {"dagger_madder", "dagger", dye::Madder},
                           {"harp_ochre", "harp", dye::Ochre},
                           {"sun_moss", "sun", dye::Moss},
                           {"clock_ochre", "clock", dye::Ochre},
                           {"leaf_moss", "leaf", dye::Moss},
                           {"cloud_madder", "cloud", dye::Madder},
                           {"bomb_ochre", "bomb", dye::Ochre},
                           {"mace_walnut", "mace", dye::Walnut},
                           {"knife_walnut", "knife", dye::Walnut}};

// Signs are shared freely, and often the dye alone tells two actions apart: `hand` is walnut for
// picking up and ochre for greeting. Where sign and dye both agree, as with `icon_cha_attack` and
// `cos_cmd_aggressive`, two files hold the same picture. The disabled form of `cos_cmd_embark` is
// the same saddle in a dark brown, written as a row of its own because nothing here dims an icon.
constexpr Deed Actions[] = {{"icon_cha_sit", "sit", dye::Walnut},
                            {"icon_cha_walk", "walk", dye::Walnut},
                            {"icon_cha_pickup", "hand", dye::Walnut},
                            {"icon_cha_attack", "slash", dye::Madder},
                            {"icon_cha_trace", "dash", dye::Walnut},
                            {"icon_cha_exchange", "swap", dye::Moss},
                            {"icon_cha_party", "party", dye::Indigo},
                            {"icon_cha_stall", "mall", dye::Moss},
                            {"icon_cha_freepvp", "crossed", dye::Madder},
                            {"icon_cha_assist", "thrust", dye::Madder},
                            {"icon_cha_matching", "eye", dye::Indigo},
                            {"icon_cha_guild", "flag", dye::Plum},
                            {"icon_act_greet", "hand", dye::Ochre},
                            {"icon_act_laugh", "smile", dye::Ochre},
                            {"icon_act_bow", "person", dye::Ochre},
                            {"icon_act_rush", "flag", dye::Ochre},
                            {"icon_act_yes", "check", dye::Ochre},
                            {"icon_act_no", "cross", dye::Ochre},
                            {"cos_cmd_coswindow", "paw", dye::Walnut},
                            {"cos_cmd_embark_disable", "saddle", Rgb(0x332C26)},
                            {"cos_cmd_embark", "saddle", dye::Walnut},
                            {"cos_cmd_unsummon", "house", dye::Walnut},
                            {"cos_cmd_follower", "dash", dye::Walnut},
                            {"cos_cmd_skill_page", "fist", dye::Madder},
                            {"cos_cmd_aggressive", "slash", dye::Madder},
                            {"cos_cmd_defensive", "guard", dye::Indigo}};

// The two letters share the sign `mail` and the two winter guides the sign `ice`; the second of
// each pair differs in colour only. The marks ending in 2 and 3 differ by sign instead.
constexpr Deed Notices[] = {
    {"icon_rudiment", "school", dye::Indigo},     {"stwin_pk", "skull", dye::Madder},
    {"eventguide_1", "quest", dye::Ochre},        {"letteralarm_1", "mail", dye::Indigo},
    {"letteralarm_2", "mail", Rgb(0x4C7CB0)},     {"wintereventguide_1", "ice", dye::Cold},
    {"wintereventguide_2", "ice", Rgb(0x66A2C4)}, {"mark_aggressive2", "slash", dye::Madder},
    {"mark_aggressive3", "crossed", dye::Madder}, {"mark_defensive2", "guard", dye::Indigo},
    {"mark_defensive3", "house", dye::Indigo},    {"mark_fortress2", "flag", dye::Plum},
    {"mark_fortress3", "crown", dye::Plum}};

// The pieces are joined without anything between them, so `folder` has to bring its own slash at
// the end: "skill/" and `ice_cold` give icon/skill/ice_cold. `before` and `behind` wrap the name
// for tables whose paths are not yet file names. No ending is added, and equal paths are not
// noticed, so rows that share a folder need different ones.
void Add(Paintings& paintings, std::string_view folder, std::span<const Deed> deeds,
         std::string_view before = "", std::string_view behind = "") {
  for (const Deed& deed : deeds) {
    Canvas icon(Side, Side);
    DrawDeed(icon, 0, 0, Side, deed.Dye, deed.Sign);
    std::string path = "icon/";
    for (const std::string_view part : {folder, before, deed.Path, behind}) path += part;
    paintings.push_back({path, std::move(icon)});
  }
}

}  // namespace

// The paintings come in the order of these calls and, within a call, in the order of the rows. The
// paths in StateSigns are bare, since the state effects put other words before them; here `s_` and
// `_icon` make the file name, so a path `x` becomes icon/stateodd/s_x_icon.
Paintings DeedIcons() {
  Paintings paintings;
  Add(paintings, "skill/", Skills);
  Add(paintings, "action/", Actions);
  Add(paintings, "etc/", Notices);
  Add(paintings, "stateodd/", StateSigns, "s_", "_icon");
  // These two lie among the item icons but are drawn like deeds. The table may be local, because
  // Add builds strings of its own and is done with the rows when it returns.
  constexpr Deed Marks[] = {{"europe_partymob", "party", dye::Madder},
                            {"mall_sp_100up_1time", "up", dye::Ochre}};
  Add(paintings, "item/etc/", Marks);
  return paintings;
}

}  // namespace sample
