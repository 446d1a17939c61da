/*
 * Checks two rules that depend on nothing but their arguments: whether a dropped thing shows its
 * label, and which colour a player's name has. Each case starts from plain facts and changes what
 * it is about.
 */
#include "hud/overlay/plate_rules.h"

#include <gtest/gtest.h>

namespace hud {
namespace {

TEST(PlateRulesTest, ThingsAreNamedForWhoeverLooksForThem) {
  constexpr DropFacts Plain{.Distance = 50};
  // Changes a copy, so no case carries over into the next.
  const auto with = [&](auto change) {
    DropFacts facts = Plain;
    change(facts);
    return DropLabelShown(facts);
  };
  EXPECT_FALSE(DropLabelShown(Plain));
  EXPECT_TRUE(with([](DropFacts& f) { f.Chosen = true; }));
  EXPECT_TRUE(with([](DropFacts& f) { f.NamesHeld = true; }));
  EXPECT_FALSE(with([](DropFacts& f) { f.OnPhone = true; })) << "it is nothing special";
  EXPECT_TRUE(with([](DropFacts& f) {
    f.OnPhone = true;
    f.Rarity = 1;
  }));
  EXPECT_FALSE(with([](DropFacts& f) { f.Rarity = 2; })) << "a mouse can look for itself";
  // The monster in view outweighs both reasons that were enough on their own above.
  EXPECT_FALSE(with([](DropFacts& f) { f.Chosen = f.NamesHeld = f.DropperInView = true; }))
      << "its monster still lies there";
}

TEST(PlateRulesTest, NamesTellFriendFromFoe) {
  const engine::Color plain = PlayerNameColor("Corvin", {});
  const engine::Color foe = PlayerNameColor("Corvin", {.Attackable = true}),
                      party = PlayerNameColor("Corvin", {.InParty = true}),
                      guild = PlayerNameColor("Corvin", {.OwnGuild = true}),
                      master = PlayerNameColor("[GM]Orla", {});
  const engine::Color all[] = {plain, foe, party, guild, master};
  // Each colour must occur once in the list, which makes all five differ from each other.
  for (const engine::Color& one : all)
    EXPECT_EQ(std::count(std::begin(all), std::end(all), one), 1);
  // Someone in both the party and the guild gets the colour of the party.
  EXPECT_EQ(PlayerNameColor("Corvin", {.InParty = true, .OwnGuild = true}), party);
}

}  // namespace
}  // namespace hud
