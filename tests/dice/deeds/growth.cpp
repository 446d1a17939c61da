#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/growth/practice.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/windows/actions/action_window.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "hud/windows/growth/practice_window.h"
#include "hud/windows/growth/skill_withdrawal_window.h"
#include "hud/windows/premium/buff_tip_box.h"
#include "hud/windows/revive/resurrect_box.h"
#include "hud/windows/revive/revive_window.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/bag_rules.h"
#include "net/records/capes.h"

namespace dice {
namespace {

// Whoever has no points left gets some by an order, as from a quest.
bool Learn(Player& player) {
  const auto* mastery = player.Any(player.Own().Masteries);
  const std::uint32_t* skill = player.Any(player.Own().Skills);
  if (!player.Hud().Practice || !mastery) return false;
  auto& practice = player.Get<features::Practice>();
  const auto& data = player.Get<gamedata::GameDataContext>().Data();
  const auto* row = skill ? data.SkillById(*skill) : nullptr;
  if (!row || player.OneIn(2)) {
    player.With = fmt::format("mastery {}", mastery->Mastery);
    practice.ShowMasteryInPractice(mastery->Mastery);
  } else {
    player.With = fmt::format("skill {}", *skill);
    practice.ShowNextSkillLevelInPractice(*row);
  }
  player.Hud().Practice->LevelUp();
  return true;
}

bool Grow(Player& player) {
  if (!player.Hud().Chat) return false;
  player.Say(player.OneIn(3) ? "!level"
                             : fmt::format("!exp {} 20000", player.Dice.Integer(1, 5'000)));
  return true;
}

// One step after the other, for a potion.
bool TakeBack(Player& player) {
  constexpr std::uint32_t Potion = 61606;
  auto& skills = player.Hud().Skills;
  auto& removal = player.Hud().Removal;
  const std::uint32_t* skill = player.Any(player.Own().Skills);
  if (!skills || !removal || !skill) return false;
  const auto* row = player.Get<gamedata::GameDataContext>().Data().SkillById(*skill);
  if (removal->IsOpen() && removal->Chosen().Level > 0 && !player.OneIn(4))
    removal->Withdraw(removal->Chosen().Level - 1);
  else if (skills->IsOpen() && !skills->WithdrawalLine().empty() && row)
    player.OneIn(3) && !player.Own().Masteries.empty()
        ? skills->WithdrawMastery(player.Any(player.Own().Masteries)->Mastery)
        : skills->WithdrawSkill(*row);
  else if (player.OneIn(4))
    player.UseThing(Potion);
  else
    return false;
  return true;
}

bool RaiseStat(Player& player) {
  using Stat = hud::CharacterInfoWindow::Stat;
  if (player.Own().StatPoints == 0 || !player.Hud().CharacterInfo) return false;
  player.Hud().CharacterInfo->RaiseStat(player.OneIn(2) ? Stat::Strength : Stat::Intelligence);
  return true;
}

bool UseSlot(Player& player) {
  const auto* slot = player.Any(player.Own().QuickSlots);
  if (!slot || slot->Kind == 0) return false;
  player.With = fmt::format("{}: {} {}", slot->Slot, slot->Kind, slot->Value);
  player.Hud().SlotPressed(slot->Slot);
  return true;
}

bool FillSlot(Player& player) {
  constexpr std::uint8_t BagItem = 70, Skill = 73;
  const auto* skill = player.Any(player.Own().Skills);
  const auto* item = player.Any(player.Own().Inventory);
  const bool thing = !skill || player.OneIn(2);
  if (thing && (!item || item->Slot < net::FirstBagSlot)) return false;
  const int slot = player.Dice.Integer(1, 50);
  const std::uint8_t kind = thing ? BagItem : Skill;
  const std::uint32_t what =
      thing ? static_cast<std::uint32_t>(item->Slot - net::FirstBagSlot) : *skill;
  if (!player.Hud().SlotFits(slot, kind, what)) return false;
  player.With = fmt::format("{}: {} {}", slot, kind, what);
  player.Hud().SetSlot(slot, kind, what);
  return true;
}

bool Gesture(Player& player) {
  if (!player.Hud().ActionPage) return false;
  const auto entries = player.Hud().ActionPage->Entries();
  const hud::GridEntry* entry = player.Any(entries);
  if (!entry) return false;
  player.With = entry->Name;
  player.Hud().ActionPage->Run(entry->Id);
  return true;
}

// As the icon's tip has it.
bool TouchBuff(Player& player) {
  const hud::BuffIconRow& icons = player.Hud().Buffs->Icons;
  const hud::BuffIcon* buff = player.Any(player.Hud().Buffs->Buffs);
  if (hud::BuffTipBox& tickets = *player.Hud().BuffTip; tickets.IsOpen()) {
    const auto all = tickets.Tickets();
    const hud::PremiumTicket* ticket = player.Any(all);
    if (ticket && ticket->TodayLeft >= 0) tickets.TogglePremiumBuff(*ticket);
    return ticket != nullptr;
  }
  if (!buff) return false;
  player.With = fmt::format("{}", buff->SkillId);
  if (icons.Opens(*buff)) return true;
  if (buff->Token == 0 || !player.OneIn(3)) return false;
  icons.Cancel(hud::BuffIcon(*buff));
  player.SayYes();
  return true;
}

bool WearCape(Player& player) {
  if (!player.Hud().FreePvp || !player.Hud().FreePvp->WhyNot().empty()) return false;
  const auto cape = static_cast<std::uint8_t>(player.Dice.Integer(0, 6));
  player.Sees.ExpectAsk<net::SetCape>("He changes to the cape that he has chosen",
                                      [cape](const auto& ask) { return ask.Cape == cape; });
  player.Hud().FreePvp->Choose(cape);
  return true;
}

// What the others see over him, and what he is under.
bool Befall(Player& player) {
  constexpr const char* Orders[] = {"!state burn 20", "!state poison 30", "!buff 274 60",
                                    "!buff 3 40",     "!hurt 300",        "!gauge 5",
                                    "!spirit 60 3",   "!wear 5",          "!letter"};
  if (!player.Hud().Chat) return false;
  player.Say(*player.Any(Orders));
  return true;
}

bool Fall(Player& player) {
  if (!player.Hud().Chat || player.Own().LifeState == 2) return false;
  player.Say("!die");
  return true;
}

// By himself, or somebody calls him back.
bool Rise(Player& player) {
  if (player.Own().LifeState != 2 || !player.Hud().Revive) return false;
  if (player.Hud().Resurrect && player.Hud().Resurrect->IsOpen())
    return player.TapControl("Resurrect", player.OneIn(4) ? "no" : "yes");
  if (const std::uint32_t she = player.OneIn(3) ? player.Companion() : 0) {
    player.Say(fmt::format("!call {} {}", player.Dice.Integer(1, 3), she));
    return true;
  }
  const auto ways = player.Hud().Revive->Ways();
  const auto* way = player.Any(ways);
  if (!way || player.Hud().Revive->Waits) return false;
  player.With = way->Text;
  player.Hud().Revive->Choose(way->Choice);
  return true;
}

constexpr Deed Rows[] = {{"learn", 8, Learn},
                         {"grow", 4, Grow},
                         {"take a skill back", 20, TakeBack},
                         {"raise a stat", 6, RaiseStat},
                         {"use a slot", 24, UseSlot},
                         {"fill a slot", 6, FillSlot},
                         {"make a gesture", 4, Gesture},
                         {"touch a buff", 8, TouchBuff},
                         {"wear a cape", 3, WearCape},
                         {"something befalls him", 8, Befall},
                         {"fall", 1, Fall},
                         {"rise", 40, Rise}};

}  // namespace

std::span<const Deed> GrowthDeeds() {
  return Rows;
}

}  // namespace dice
