/*
 * Checks which pet gets an item that is given to pets, and how hunger falls with time, using three
 * kinds from the sample tables.
 */
#include "rules/pets.h"

#include <gtest/gtest.h>

#include "rules/things.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

const Tables& All = sample::GameTables::Get();

constexpr std::uint32_t Ram = 6106, Hare = 7493, Horse = 2190;

net::PetRecord Pet(std::uint32_t id, std::uint32_t refId, std::uint32_t hp, std::uint16_t hunger) {
  net::PetRecord pet;
  pet.UniqueId = id;
  pet.RefId = refId;
  pet.Hp = hp;
  pet.MaxHp = 100;
  pet.Hunger = hunger;
  return pet;
}

TEST(PetRulesTest, WhatIsGivenGoesToTheChosenOneOrToTheFirstWhoNeedsIt) {
  const std::vector<net::PetRecord> pets = {Pet(1, Horse, 40, 0), Pet(2, Ram, 100, 400),
                                            Pet(3, Ram, 60, FullHunger), Pet(4, Ram, 0, 50),
                                            Pet(5, Hare, 100, 0)};
  // Chosen 0 means nobody was picked. The picked pet gets it only if it helps: food for 3, which
  // is full, goes to 2, and a remedy for 4, which has no life left, goes to 1 with its 40 of 100.
  const struct {
    PetAid Aid;
    std::uint32_t Chosen, Gets;
  } cases[] = {
      {PetAid::Food, 0, 2},    {PetAid::Food, 3, 2},   {PetAid::Remedy, 0, 1},
      {PetAid::Remedy, 3, 3},  {PetAid::Remedy, 4, 1}, {PetAid::Revival, 0, 4},
      {PetAid::Revival, 1, 4}, {PetAid::Time, 1, 5},   {PetAid::None, 1, 0},
  };
  for (const auto& test : cases) {
    const net::PetRecord* gets = WhomItHelps(test.Aid, pets, test.Chosen, All);
    EXPECT_EQ(gets ? gets->UniqueId : 0, test.Gets)
        << static_cast<int>(test.Aid) << " for " << test.Chosen;
  }
}

TEST(PetRulesTest, HungerGoesByTheMinute) {
  const gamedata::ObjectRow& ram = *All.Data().ObjectById(Ram);
  using std::chrono::minutes;
  // A ram loses 100 a minute, so 70 minutes cost 7'000, and it stops at 0; a horse keeps its 50.
  EXPECT_EQ(HungerAfter(FullHunger, ram, minutes(70)), FullHunger - 7'000);
  EXPECT_EQ(HungerAfter(50, ram, minutes(9'999'999)), 0);
  EXPECT_EQ(HungerAfter(50, *All.Data().ObjectById(Horse), minutes(90)), 50);
}

}  // namespace
}  // namespace rules
