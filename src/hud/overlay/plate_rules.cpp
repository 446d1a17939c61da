/*
 * Decides colours, marks and places of names from plain values, keeping no state. Where several
 * conditions hold at once, the order of the tests settles which one counts.
 */
#include "hud/overlay/plate_rules.h"

#include "hud/kit/colors.h"
#include "hud/panels/target/target_view.h"

namespace hud {

using engine::Color;

namespace {

constexpr Color Foe = Color::Rgb(0xFF3A3A), Friend = Color::Rgb(0x9ED0FF), White{1, 1, 1, 1};

}  // namespace

Color PlayerNameColor(std::string_view name, const Standing& standing) {
  // The prefix beats every standing. After it the party comes before attackable, so a party member
  // who can be attacked is still shown as a friend.
  if (name.starts_with("[GM]")) return Color::Rgb(0x62F5B1);
  if (standing.InParty) return Friend;
  if (standing.Attackable) return Foe;
  return standing.OwnGuild ? Color::Rgb(0xFFFF55) : White;
}

Color GuildColor(bool atWar, bool own) {
  if (atWar) return Foe;
  return own ? Friend : White;
}

Color FoeColor(int levelGap) {
  constexpr std::uint32_t Grades[] = {0x87D2FF, 0xA5E0CE, 0xFFFFFF, 0xFFB387, 0xFF8787};
  // The grade picks one of five colours, so it has to lie within 0 to 4.
  return Color::Rgb(Grades[GemGradeOfLevelGap(levelGap)]);
}

std::string_view FortressMarkPath(bool wanted, std::optional<world::FortressRelation> relation,
                                  std::uint8_t guildGrade) {
  constexpr std::uint8_t Master = 1;
  constexpr std::string_view Paths[][2] = {
      {"icon/etc/mark_defensive2", "icon/etc/mark_defensive3"},
      {"icon/etc/mark_aggressive2", "icon/etc/mark_aggressive3"},
      {"icon/etc/mark_fortress2", "icon/etc/mark_fortress3"}};
  if (!wanted || !relation) return {};
  // The relation's number picks the row, so the rows must keep the order of that enum. The second
  // column is for guild grade 1.
  return Paths[static_cast<std::size_t>(*relation)][guildGrade == Master];
}

PlatePair PlateLayout(float middle, float firstWidth, float secondWidth, float gap) {
  // With one text missing, the other stands right over the middle, without a gap.
  if (firstWidth <= 0 || secondWidth <= 0) return {middle, middle};
  // Around 100, widths of 40 and 20 with a gap of 4 start at 68, and their middles are 88 and 122.
  const float left = middle - (firstWidth + gap + secondWidth) / 2;
  return {left + firstWidth / 2, left + firstWidth + gap + secondWidth / 2};
}

Color DropRarityColor(std::uint8_t rarity) {
  return rarity == 0 ? White : rarity == 1 ? ink::Fine : ink::Rare;
}

bool DropLabelShown(const DropFacts& drop) {
  constexpr float HeldReach = 300;
  // Comes first, so neither pointing at the drop nor holding the names key shows its label while
  // the dropper is in view.
  if (drop.DropperInView) return false;
  return drop.Chosen || (drop.OnPhone && RarityPasses(drop.Rarity)) ||
         (drop.NamesHeld && drop.Distance < HeldReach);
}

}  // namespace hud
