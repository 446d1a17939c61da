#include "dice/deeds.h"
#include "hud/windows/guild/guild_window.h"
#include "net/records/guild.h"

namespace dice {
namespace {

// Each asks first, so that whoever answers questions decides.
bool Govern(Player& player) {
  const auto* member = player.Any(player.Own().Guild->Members);
  if (!player.Hud().Guild || !member) return false;
  player.With = member->Name;
  hud::GuildWindow& window = *player.Hud().Guild;
  const engine::Callback<void(std::uint32_t)>* const withHim[] = {
      &window.GivePost, &window.Elect, &window.Expel, &window.GiveNickname};
  const engine::Callback<void()>* const alone[] = {&window.WriteNotice, &window.Donate,
                                                   &window.Leave};
  if (player.OneIn(2))
    (**player.Any(withHim))(member->Number);
  else
    (**player.Any(alone))();
  return true;
}

// She joins the own guild, or founds one and asks him into it.
bool Join(Player& player) {
  const std::uint32_t she = player.Hud().Chat ? player.Companion() : 0;
  if (she == 0) return false;
  const std::string orders = std::string("!as ") + Player::CompanionsName + " guild ";
  if (player.Own().Guild->InGuild && player.OneIn(2)) {
    player.Registry().Taps.SelectEntity(she);
    player.Hud().Guild->Invite();
  } else {
    const std::string deeds[] = {"found Larks", "invite " + player.Own().Name, "leave", "disband",
                                 "expel " + player.Own().Name};
    player.Say(orders + *player.Any(deeds));
  }
  return true;
}

bool EarnPoints(Player& player) {
  if (!player.Hud().Chat) return false;
  player.Say("!guild points 1000");
  return true;
}

constexpr Deed Rows[] = {{"govern the guild", 12, Govern},
                         {"join a guild", 8, Join},
                         {"earn guild points", 1, EarnPoints}};

}  // namespace

std::span<const Deed> GuildDeeds() {
  return Rows;
}

}  // namespace dice
