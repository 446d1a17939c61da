#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/sleep_journal.h"
#include "dice/finding.h"
#include "dice/scene.h"
#include "engine/core/clock.h"
#include "engine/input/keys.h"
#include "features/pets/pet_pick_up.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/market.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// He hunts alone, one trip to town after the other: each has to bring home what he went for.
namespace dice {
namespace {

using Mode = automation::AutoHuntEngine::Mode;
constexpr std::uint64_t Enough = 200'000;  // gold, for all that he wishes

automation::AutoHuntEngine& HuntOf(Player& player) {
  return player.Get<automation::AutoHunt>().Engine();
}

bool GoHunting(Player& player) {
  const auto areas = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Areas();
  const gamedata::HuntingArea* area = player.Any(areas);
  if (!area) return false;
  player.With = area->Monster;
  player.Say(area->Dungeon != 0
                 ? fmt::format("!go {} {:.0f} 0 {:.0f}", area->Dungeon, area->X, area->Y)
                 : fmt::format("!go {:.0f} {:.0f}", area->X, area->Y));
  return true;
}

// Nothing is hunted there.
bool IsInTown(Player& player) {
  const world::Surroundings& around = player.Hud().World();
  return rules::IsTown(player.Get<gamedata::GameDataContext>().Data(),
                       around.World->ToRegion(around.Player->Position).Region);
}

// One step at a time.
bool SetOut(Player& player) {
  auto& settings = player.Get<automation::HuntSettings>();
  if (HuntOf(player).IsHunting() || player.Own().Name.empty()) return false;
  if (player.Own().LifeState == 2) return player.Say("!rise"), true;
  if (player.Own().Gold < 2 * Enough) return player.Say("!gold 1000000"), true;
  if (!settings.Town().On) {
    automation::TownLoopSettings town = settings.Town();
    town.On = true;
    town.Sells = ~std::uint64_t{0};  // the smith mends, too: he is visited twice
    settings.Adopt(std::move(town));
    return GoHunting(player);
  }
  // Too many deaths, or nobody who is there, end a hunt in town.
  return IsInTown(player) ? GoHunting(player) : HuntOf(player).StartAutoHunt();
}

// What he has bought is gone; the few that he finds on the way are no reason for another trip. Not
// again within a minute: his slots would never be at rest.
bool Needs(Player& player) {
  constexpr int Bought = 50, Every = 60, Within = 10;  // seconds
  return static_cast<int>(player.Engine().Time().RealTime()) % Every < Within &&
         HuntOf(player).Now() == Mode::Fight && DraughtsOf(player).Count >= Bought &&
         RunDry(player);
}

bool Suffer(Player& player) {
  constexpr const char* Deeds[] = {"!hurt 2000", "!hurt 500", "!die", "!level"};
  player.Say(*player.Any(Deeds));
  return true;
}

// A look at how it goes on in town; then he leaves it to itself again.
bool LookIn(Player& player) {
  constexpr double Moment = 15;  // seconds
  if (!HuntOf(player).RunsErrands() || player.Sees.HandsWereIdle() < Moment ||
      HuntOf(player).StateText() == "waits for the player")
    return false;
  player.Press(engine::Key::Escape);
  return true;
}

// Worth a way to the smith.
bool Find(Player& player) {
  constexpr double Seldom = 200;
  if (HuntOf(player).Now() != Mode::Fight || player.Sees.HandsWereIdle() < Seldom) return false;
  player.Say("!give 71 1");
  return true;
}

// It brings nothing any more: he picks up himself, and the next trip empties its bag.
bool FillHare(Player& player) {
  constexpr double Seldom = 300;
  if (HuntOf(player).Now() != Mode::Fight || player.Sees.HandsWereIdle() < Seldom) return false;
  player.Say(player.Get<features::PetPickUp>().HasPet() ? "!pack 3632" : "!hare");
  return true;
}

// With nothing to shoot: a reason to go to town.
bool TakeBow(Player& player) {
  constexpr double Seldom = 300;
  constexpr std::string_view Bow = "ITEM_CH_BOW_01_A";
  const auto* row = player.Get<gamedata::GameDataContext>().Data().ObjectByCodeName(Bow);
  const net::InventoryItem* held = net::ItemIn(player.Own().Inventory, net::WeaponSlot);
  if (!row || (held && held->RefId == row->Id) || HuntOf(player).Now() != Mode::Fight ||
      player.Sees.HandsWereIdle() < Seldom)
    return false;
  player.UseThing(row->Id);
  return true;
}

constexpr Deed Rows[] = {{"he goes hunting", 0, SetOut},        {"he has run dry", 20, Needs},
                         {"he looks in", 30, LookIn},           {"he finds a sword", 3, Find},
                         {"his hare has no room", 2, FillHare}, {"he takes a bow", 1, TakeBow},
                         {"he suffers alone", 2, Suffer}};

// Too many deaths would end the hunt.
constexpr Deed OfNight[] = {Rows[0], Rows[1], Rows[2], Rows[3], Rows[4], Rows[5]};

class Trips final : public Scene {
 public:
  explicit Trips(std::span<const Deed> deeds) : deeds_(deeds) {}
  std::span<const Deed> Deeds() const override { return deeds_; }

  void Watch(Player& player, double now, bool harmed) override {
    constexpr double LongestHunt = 900;  // seconds without a kill
    const double passed = now - std::exchange(now_, now);
    harmed |= passed > 10;  // he was away
    const automation::AutoHuntEngine& hunt = HuntOf(player);
    const Mode mode = hunt.Now();
    const bool back = std::exchange(mode_, mode) == Mode::Town && mode == Mode::Travel;
    if (back && hunt.IsRestocked()) {
      Seen["= trips to town"] += 1;
      if (!harmed_ && !harmed && player.Own().Gold >= Enough && DraughtsOf(player).Count == 0)
        throw Finding(fmt::format("He comes home from town without draughts, though he has {} gold",
                                  player.Own().Gold));
    }
    harmed_ = harmed || (mode == Mode::Town && harmed_);
    const int kills = player.Get<automation::SleepJournal>().HuntStats.Kills;
    if (std::exchange(kills_, kills) != kills || mode != Mode::Fight || harmed) killed_ = now;
    Seen[fmt::format("= hunts: {}", hunt.ModeName())] += passed;
    if (now - killed_ > LongestHunt)
      throw Finding(fmt::format("He has hunted for {:.0f} s without a kill; he {}", now - killed_,
                                hunt.StateText()));
  }

 private:
  const std::span<const Deed> deeds_;
  double now_ = 0, killed_ = 0;
  int kills_ = 0;
  Mode mode_ = Mode::Stopped;
  bool harmed_ = false;  // since he set out for town
};

}  // namespace

std::unique_ptr<Scene> MakeTrips() {
  return std::make_unique<Trips>(Rows);
}

std::unique_ptr<Scene> MakeNight() {
  return std::make_unique<Trips>(OfNight);
}

}  // namespace dice
