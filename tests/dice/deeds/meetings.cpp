#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/player_menu/player_menu_panel.h"

namespace dice {
namespace {

// Where friends find each other.
bool Meet(Player& player) {
  const auto* keeper =
      player.Get<gamedata::GameDataContext>().Data().ObjectByCodeName("NPC_CH_WAREHOUSE_M");
  return keeper && player.Get<automation::MapWalker>().MapWalkToNpc(keeper->Id, {});
}

bool Befriend(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0) return false;
  player.Hud().PlayerMenu->AskFriend(who);
  return true;
}

constexpr Deed Rows[] = {{"meet", 10, Meet}, {"befriend", 2, Befriend}};

}  // namespace

std::span<const Deed> MeetingDeeds() {
  return Rows;
}

}  // namespace dice
