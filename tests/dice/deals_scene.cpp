#include <fmt/format.h>

#include "dice/scene.h"
#include "hud/game_hud.h"

// A day at the market: exchanges, stalls, goods and pets take many steps each, of which somebody
// who does everything seldom comes to the last.
namespace dice {
namespace {

constexpr std::array Subjects{ExchangeDeeds, StallDeeds,  TradeDeeds,   PetDeeds,
                              ErrandDeeds,   PersonDeeds, ExchangeDeeds};

// One subject for some minutes, and now and then whatever a finger finds.
bool Deal(Player& player) {
  constexpr double Lasts = 240;  // seconds
  constexpr int Attempts = 12, Fingers = 8;
  // The dice of one deed go on where those of the one before began.
  player.Dice.Seed(player.Dice.Next());
  const auto rows = player.OneIn(Fingers) ? HandDeeds()
                    : player.OneIn(4)     ? TownDeeds()
                                          : Subjects[player.Fancy(Subjects.size(), Lasts)]();
  for (int attempt = 0; attempt < Attempts; ++attempt) {
    const Deed& deed = *player.Any(rows);
    player.With.clear();
    if (!player.OneIn(1 + 40 / deed.Often) || !deed.Do(player)) continue;
    player.With = fmt::format("{} {}", deed.Name, player.With);
    return true;
  }
  return false;
}

constexpr Deed Rows[] = {{"deal", 1, Deal}};

class Deals final : public Scene {
 public:
  std::span<const Deed> Deeds() const override { return Rows; }
  void Watch(Player&, double, bool) override {}
};

}  // namespace

std::unique_ptr<Scene> MakeDeals() {
  return std::make_unique<Deals>();
}

}  // namespace dice
