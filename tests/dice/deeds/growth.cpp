/*
 * Lets a character grow, use his slots, suffer, fall and rise, one small step per call. A deed
 * first looks at his state and at the windows, and returns false when there is nothing for it to
 * do; otherwise it acts through the hud or by an order in the chat. Where the outcome can be told
 * beforehand, it hands player.Sees an expectation before it acts, so that the ask finds it
 * waiting. Longer courses run over several calls, carried on by the windows and by LifeState: Fall
 * comes first, then WaitForHelp and Rise. GrowthDeeds hands out the table of them.
 */
#include "net/records/growth.h"

#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/deeds.h"
#include "features/growth/practice.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/player/player_frame.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/actions/action_window.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "hud/windows/growth/practice_window.h"
#include "hud/windows/growth/skill_withdrawal_window.h"
#include "hud/windows/premium/buff_tip_box.h"
#include "hud/windows/revive/resurrect_box.h"
#include "hud/windows/revive/revive_window.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/capes.h"
#include "net/records/chat.h"
#include "net/records/party.h"

namespace dice {
namespace {

// With this kind the slot's value is a skill id: FillSlot writes it so, and UseSlot looks it up
// so.
constexpr std::uint8_t OfSkills = 73;  // the kind of a quick slot

// The level that comes next of what the window shows. Some only press again.
bool Learn(Player& player) {
  constexpr double Lasts = 60;  // seconds, with one subject
  const auto& own = player.Own();
  const auto& data = player.Get<gamedata::GameDataContext>().Data();
  // Masteries must not be empty, since an index into them is drawn below. An empty list of skills
  // is caught on its own.
  if (!player.Hud().Practice || own.Masteries.empty()) return false;
  auto& practice = player.Get<features::Practice>();
  const std::uint32_t mastery = own.Masteries[player.Fancy(own.Masteries.size(), Lasts)].Mastery;
  const auto* skill = own.Skills.empty()
                          ? nullptr
                          : data.SkillById(own.Skills[player.Fancy(own.Skills.size(), Lasts)]);
  // An id without a row leaves skill null, and then the choice falls to the mastery.
  const bool ofSkill = skill && player.Fancy(2, Lasts) == 0;
  player.With = ofSkill ? fmt::format("skill {}", skill->Id) : fmt::format("mastery {}", mastery);
  // An open window is left as it stands half the time, and LevelUp is pressed again on what it
  // shows already. That may be something other than With says, so the name is compared before
  // anything is expected.
  if (!player.Hud().Practice->IsOpen() || player.OneIn(2))
    ofSkill ? practice.ShowNextSkillLevelInPractice(*skill)
            : practice.ShowMasteryInPractice(mastery);
  if (!player.Hud().Practice->IsOpen())
    player.Sees.Fail("He wants to see what comes next, and nothing opens: " + player.With);
  const std::string wanted = player.Hud().Practice->Chosen().Name;
  const bool rises = player.Hud().Practice->Chosen().MayRise;
  // Levels of one skill are rows of their own in a common group: from level 3, the ask must carry
  // the id of the row with level 4 in the same group.
  if (rises && ofSkill && wanted == data.Text(skill->NameKey))
    player.Sees.ExpectAsk<net::LearnSkill>(
        "He learns the next level of " + player.With,
        [&data, group = skill->Group, level = skill->Level + 1](const net::LearnSkill& ask) {
          const auto* row = data.SkillById(ask.Skill);
          return row && row->Group == group && row->Level == level;
        });
  if (rises && !ofSkill && wanted == data.Text(data.Masteries->Find(mastery)->NameKey))
    player.Sees.ExpectAsk<net::RaiseMastery>(
        "He raises " + player.With,
        [mastery](const net::RaiseMastery& ask) { return ask.Mastery == mastery; });
  if (rises) player.Hud().Practice->LevelUp();  // else its button is grey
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
  // Null when he knows no skill; the whole deed is refused then, for masteries too.
  const std::uint32_t* skill = player.Any(player.Own().Skills);
  if (!skills || !removal || !skill) return false;
  const auto* row = player.Get<gamedata::GameDataContext>().Data().SkillById(*skill);
  // The furthest step is tried first: a removal window with a level chosen, then a skills window
  // that waits for a choice, then the potion. One time in four an open removal window is passed
  // over, and the steps before it get their turn.
  if (const int level = removal->Chosen().Level;
      removal->IsOpen() && level > 0 && !player.OneIn(4)) {
    player.With = fmt::format("{}, from level {}", removal->Chosen().Name, level);
    // One level per call: from 5 it goes to 4, from 1 to 0. The check for a level above 0 keeps
    // the target from going below that.
    removal->Withdraw(level - 1);
  } else if (skills->IsOpen() && !skills->WithdrawalLine().empty() && row)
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
  const bool strength = player.OneIn(2);
  player.Sees.ExpectAsk<net::RaiseStat>(
      strength ? "He grows stronger" : "He grows wiser",
      [wanted = strength ? net::RaisedStat::Strength : net::RaisedStat::Intelligence](
          const net::RaiseStat& ask) { return ask.Stat == wanted; });
  // The count is read anew through the reference when this is checked, and held against the copy
  // taken now. Any change will do: after 3 points, both 2 and 8 satisfy it.
  player.Sees.Expect(
      "One of his points is spent",
      [&own = player.Own(), before = player.Own().StatPoints] { return own.StatPoints != before; });
  // The window and the message have enums of their own; both values hang on the same bool, so they
  // agree.
  player.Hud().CharacterInfo->RaiseStat(strength ? Stat::Strength : Stat::Intelligence);
  return true;
}

bool UseSlot(Player& player) {
  const auto* slot = player.Any(player.Own().QuickSlots);
  if (!slot || slot->Kind == 0) return false;
  player.With = fmt::format("{}: {} {}", slot->Slot, slot->Kind, slot->Value);
  // While the hunt runs by itself, no cast is looked for here; the check of the pressed slot below
  // still holds.
  if (slot->Kind == OfSkills && !player.Get<automation::AutoHunt>().Engine().IsHunting())
    player.Sees.ExpectAsk<net::CastSkill>(
        fmt::format("He casts what lies in slot {}", player.With),
        [skill = slot->Value](const net::CastSkill& ask) { return ask.Skill == skill; },
        Witness::Comes::Maybe, 0.1);
  // Stays null for other kinds, so the check of the pressed slot concerns skills alone, and of
  // those the ones that aren't passive.
  const auto* skill = slot->Kind == OfSkills
                          ? player.Get<gamedata::GameDataContext>().Data().SkillById(slot->Value)
                          : nullptr;
  const int number = slot->Slot;  // what is used may be gone then
  player.Hud().SlotPressed(number);
  if (skill && !skill->Passive && player.Hud().Quick->LastPressed != number)
    player.Sees.Fail(fmt::format("He has pressed slot {}, and another one shines", number));
  return true;
}

bool FillSlot(Player& player) {
  constexpr std::uint8_t BagItem = 70;
  const auto* skill = player.Any(player.Own().Skills);
  const auto* item = player.Any(player.Own().Inventory);
  // Without a skill it has to be a thing, so skill is never null where its id is read below.
  const bool thing = !skill || player.OneIn(2);
  // A thing that lies before the bag is refused: its offset below would be negative and wrap to a
  // huge number.
  if (thing && (!item || item->Slot < net::FirstBagSlot)) return false;
  const int slot = player.Dice.Integer(1, 50);
  const std::uint8_t kind = thing ? BagItem : OfSkills;
  // A thing is named by its place counted from the first bag slot: one in FirstBagSlot + 4 gives
  // 4. A skill is named by its id.
  const std::uint32_t what =
      thing ? static_cast<std::uint32_t>(item->Slot - net::FirstBagSlot) : *skill;
  if (!player.Hud().SlotFits(slot, kind, what)) return false;
  player.With = fmt::format("{}: {} {}", slot, kind, what);
  player.Hud().SetSlot(slot, kind, what);
  return true;
}

bool Gesture(Player& player) {
  if (!player.Hud().ActionPage) return false;
  // Any hands back a pointer to one of these, so they have to live until Run has had its id.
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
  // An open ticket box goes first and ends the deed in any case. A ticket whose TodayLeft is
  // negative isn't toggled, yet counts as done; without tickets the deed is refused.
  if (hud::BuffTipBox& tickets = *player.Hud().BuffTip; tickets.IsOpen()) {
    const auto all = tickets.Tickets();
    const hud::PremiumTicket* ticket = player.Any(all);
    if (ticket && ticket->TodayLeft >= 0) tickets.TogglePremiumBuff(*ticket);
    return ticket != nullptr;
  }
  if (!buff) return false;
  player.With = fmt::format("{}", buff->SkillId);
  if (icons.Opens(*buff)) return true;
  // One that was paid for asks first; so may another one have done.
  if (buff->Token == 0 || buff->EndedAt >= 0 || player.Hud().Questions.IsOpen()) return false;
  player.Sees.ExpectAsk<net::CancelBuff>(
      fmt::format("Buff {} is ended", buff->Token),
      [token = buff->Token](const net::CancelBuff& ask) { return ask.Token == token; },
      Witness::Comes::Maybe);
  // Cancel gets a copy, because buff points into the panel's own list, and that may change while
  // the buff is ended.
  icons.Cancel(hud::BuffIcon(*buff));
  // Meant for the question that Cancel may raise. The deed was refused above if another one stood
  // open, so the yes can't go to that.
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
                                    "!buff 3 900",    "!buff 134 900",    "!buff 130 20",
                                    "!hurt 300",      "!gauge 5",         "!spirit 60 3",
                                    "!wear 5",        "!letter",          "!boost 50 900"};
  if (!player.Hud().Chat) return false;
  player.Say(*player.Any(Orders));
  return true;
}

// While he hunts by himself, too, and has said what he does then.
bool Fall(Player& player) {
  // 2 is the state that WaitForHelp and Rise ask for, so he doesn't fall again before he has
  // risen.
  if (!player.Hud().Chat || player.Own().LifeState == 2) return false;
  // Here the hunt is only set up and started. A later call that finds him hunting goes straight on
  // to the order to die.
  if (!player.Get<automation::AutoHunt>().Engine().IsHunting() && player.OneIn(2)) {
    auto& settings = player.Get<automation::HuntSettings>();
    // Changed in a copy and handed back whole, so that the other macro settings stay as they were.
    automation::MacroSettings macro = settings.Macro();
    macro.ReviveIndex = player.Dice.Integer(0, 3);
    settings.AdoptMacroSettings(std::move(macro));
    player.Hud().TouchButtons->ToggleHunt();
    return true;
  }
  player.Say("!die");
  return true;
}

// Puts the window away, and waits, while others fight beside him.
bool WaitForHelp(Player& player) {
  if (player.Own().LifeState != 2 || !player.Hud().Revive || !player.Hud().Chat) return false;
  if (player.Hud().Revive->IsOpen()) {
    // The count of lines and the Waits below are both read before Close, for they must tell how
    // things stood while the window was open.
    const auto lines = player.Hud().SystemLog->Lines().Added();
    const bool waits = player.Hud().Revive->Waits;
    player.Hud().Revive->Close();
    // Only the count is compared, not the words: one new line is enough.
    if (!waits && player.Hud().SystemLog->Lines().Added() == lines)
      player.Sees.Fail("He puts his ways back away, and isn't told how to find them again");
    return true;
  }
  constexpr const char* Orders[] = {"!monster 1933 30 0", "!as Isolde fight", "!as Isolde fight"};
  // Without a companion nothing is said, and the deed still counts as done.
  if (player.Companion() != 0) player.Say(*player.Any(Orders));
  return true;
}

// By himself, or somebody calls him back.
bool Rise(Player& player) {
  if (player.Own().LifeState != 2 || !player.Hud().Revive) return false;
  if (player.Hud().Resurrect && player.Hud().Resurrect->IsOpen())
    return player.TapControl("Resurrect", player.OneIn(4) ? "no" : "yes");
  // 0 stands for a lost toss as well as for no companion; either way he goes on by himself.
  if (const std::uint32_t she = player.OneIn(3) ? player.Companion() : 0) {
    player.Say(fmt::format("!call {} {}", player.Dice.Integer(1, 3), she));
    return true;
  }
  if (!player.Hud().Revive->IsOpen() && player.OneIn(2)) {
    player.With = "by his portrait";
    // Read before the reopening, which may change it. It is a failure if nothing was pending, and
    // also if the window stays shut.
    const bool pending = player.Hud().PlayerFrame->RevivePending();
    player.Hud().PlayerFrame->ReopenRevive();
    if (!pending || !player.Hud().Revive->IsOpen())
      player.Sees.Fail("He lies there, and his portrait doesn't show how to rise");
    return true;
  }
  const auto ways = player.Hud().Revive->Ways();
  const auto* way = player.Any(ways);
  if (!way || player.Hud().Revive->Waits) return false;
  player.With = way->Text;
  // Choice 0 is the way that calls for help in the chat: to the party if he is in one now,
  // otherwise to all. Other ways are chosen below without an expectation.
  if (way->Choice == 0)
    player.Sees.ExpectAsk<net::SendChat>(
        "Others read that he needs help",
        [party = player.Own().Party->InParty](const net::SendChat& ask) {
          return ask.Kind == (party ? net::ChatKind::Party : net::ChatKind::All);
        });
  player.Hud().Revive->Choose(way->Choice);
  return true;
}

// The array has static storage, so the span that GrowthDeeds returns stays good after the call.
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
                         {"fall", 3, Fall},
                         {"wait for help", 40, WaitForHelp},
                         {"rise", 40, Rise}};

}  // namespace

std::span<const Deed> GrowthDeeds() {
  return Rows;
}

}  // namespace dice
