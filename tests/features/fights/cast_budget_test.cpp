/*
 * Checks how much of a fight is shown for each fighter. Fight fills the registry and asks the
 * budget about everybody, and the tests then read DetailOf at chosen ranks. Target, own character,
 * switch and player's option are changed one after another on the same fight.
 */
#include "features/fights/cast_budget.h"

#include "options/options_store.h"
#include "../../world/entities/entity_tester.h"

namespace features {
namespace {

using combat::CastDetail;

class CastBudgetTest : public tests::EntityTester {
 protected:
  static constexpr std::uint32_t Own = 1000;

  CastBudgetTest() { PlayAs(Own); }
  // They stand in a row, the nearest first, and all of them fight.
  void Fight(std::uint32_t many) {
    // The id is also the distance, so fighter 5 is the fifth nearest.
    for (std::uint32_t id = 1; id <= many; ++id) {
      net::SpawnRecord one = tests::Somebody(id, net::EntityKind::Character);
      one.Position = tests::At(static_cast<float>(id), 0);
      Spawn(one);
    }
    // Asking for the detail is all the fighting there is here. The second round comes after time
    // has passed, when the budget has already heard of all of them.
    for (int round = 0; round < 2; ++round) {
      for (std::uint32_t id = 1; id <= many; ++id) budget_.DetailOf(id);
      Play(1);
    }
  }

  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  CastBudget budget_{registry_, options_, engine_.Time()};
};

TEST_F(CastBudgetTest, AFightOfAFewIsShownInFull) {
  Fight(CastBudget::InFull);
  EXPECT_EQ(budget_.DetailOf(CastBudget::InFull), CastDetail::All);
}

TEST_F(CastBudgetTest, OfManyTheNearestAreShownInFullAndWhoeverMatters) {
  constexpr std::uint32_t Full = CastBudget::InFull, Coarse = Full + CastBudget::Coarsely,
                          Many = 90;
  Fight(Many);
  EXPECT_EQ(budget_.DetailOf(1), CastDetail::All);
  // Two places past each limit, not right at it.
  EXPECT_EQ(budget_.DetailOf(Full + 2), CastDetail::Coarse);
  EXPECT_EQ(budget_.DetailOf(Coarse + 2), CastDetail::Blows);
  EXPECT_EQ(budget_.DetailOf(Own), CastDetail::All);
  registry_.Selected = Many;
  EXPECT_EQ(budget_.DetailOf(Many), CastDetail::All) << "he is the target";
  budget_.On = false;
  // Many is still selected and would be shown in full anyway, so his neighbour is asked about.
  EXPECT_EQ(budget_.DetailOf(Many - 1), CastDetail::All);

  budget_.On = true;
  options::GameOptions options = options_.Current();
  options.OtherEffects = 2;
  options_.SetCurrentOptions(options, false);
  EXPECT_EQ(budget_.DetailOf(1), CastDetail::Nothing)
      << "the player wants to see nothing of others";
  EXPECT_EQ(budget_.DetailOf(Own), CastDetail::All);
}

}  // namespace
}  // namespace features
