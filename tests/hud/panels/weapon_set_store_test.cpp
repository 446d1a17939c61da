/*
 * Text goes through ParseWeaponSets, is changed by the setters and is compared as FormatWeaponSets
 * writes it back.
 */
#include "hud/panels/weapon_sets/weapon_set_store.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace hud {
namespace {

TEST(WeaponSetStoreTest, KeepsItsTextAndTakesNoOther) {
  for (const char* text : {"0;0;0;0", "2;11;22;33", "0;3412;0;0;3521;0;0", "1;0;5;0;0;0;9"})
    EXPECT_EQ(WeaponSetStore::ParseWeaponSets(text).FormatWeaponSets(), text);
  EXPECT_EQ(WeaponSetStore::ParseWeaponSets(" +1 ;7;0;0").Active(), 1);
  // One bad field spoils the whole text: six or eight fields, an active set of 3 or a letter give
  // empty sets, not partly read ones.
  for (const char* text : {"", "0;1;2", "3;1;2;3", "-1;1;2;3", "0;1;2;3;4;5", "0;1;x;3", "0;-1;2;3",
                           "0;1;2;99999999999", "0;1;2;3;4;5;6;7"})
    EXPECT_EQ(WeaponSetStore::ParseWeaponSets(text).FormatWeaponSets(), "0;0;0;0") << text;
}

TEST(WeaponSetStoreTest, AWeaponLiesInOneSetAShieldInMany) {
  auto sets = WeaponSetStore::ParseWeaponSets("0;11;22;33");
  // 22 lay in set 1, so that set is left with 0 when set 0 takes it.
  sets.SetWeapon(0, 22);
  EXPECT_EQ(sets.FormatWeaponSets(), "0;22;0;33");
  sets.SetShield(0, 5);
  sets.SetShield(1, 5);
  EXPECT_TRUE(sets.MoveShield(1, 2));
  // The first move emptied set 1, and an empty set has nothing to give.
  EXPECT_FALSE(sets.MoveShield(1, 2));
  EXPECT_FALSE(sets.MoveShield(0, 0));
  EXPECT_FALSE(sets.MoveShield(0, 3));
  EXPECT_EQ(sets.FormatWeaponSets(), "0;22;0;33;5;0;5");
  EXPECT_TRUE(sets.SelectSet(2));
  EXPECT_FALSE(sets.SelectSet(2));
  EXPECT_FALSE(sets.SelectSet(3));
  EXPECT_EQ(sets.Active(), 2);
  EXPECT_THROW(sets.SetWeapon(3, 1), std::out_of_range);
  sets.ClearSet(3);
  EXPECT_EQ(sets.At(3), WeaponSet{});
}

}  // namespace
}  // namespace hud
