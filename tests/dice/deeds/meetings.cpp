#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "features/players/own_party.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/party.h"

namespace dice {
namespace {

// Where friends find each other.
bool Meet(Player& player) {
  const auto* keeper =
      player.Get<gamedata::GameDataContext>().Data().ObjectByCodeName("NPC_CH_WAREHOUSE_M");
  return keeper && player.Get<automation::MapWalker>().MapWalkToNpc(keeper->Id, {});
}

bool Invite(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0) return false;
  player.Hud().PlayerMenu->InviteToParty(who);
  return true;
}

bool Befriend(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0) return false;
  player.Hud().PlayerMenu->AskFriend(who);
  return true;
}

bool LeaveParty(Player& player) {
  if (!player.Own().Party->InParty) return false;
  player.Get<features::OwnParty>().LeaveParty();
  return true;
}

constexpr Deed Rows[] = {{"meet", 6, Meet},
                         {"invite", 10, Invite},
                         {"befriend", 2, Befriend},
                         {"leave the party", 2, LeaveParty}};

}  // namespace

std::span<const Deed> MeetingDeeds() {
  return Rows;
}

}  // namespace dice
