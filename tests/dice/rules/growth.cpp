/*
 * Checks what he reads about his growth: the log lines on gains and refusals, the prices and
 * reasons in the practice window, the rest after a fight, his own frame, the boost, and the skills
 * taken back. The rules on prices remember at the ask what the window promised and compare it with
 * his points when the answer comes. Whatever makes that comparison doubtful, such as a second ask
 * or points gained meanwhile, drops the remembered wish instead of failing. Most checks that
 * depend on a window are skipped while it is missing.
 */
#include "net/records/growth.h"

#include <algorithm>
#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "dice/rules/log_lines.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/windows/growth/practice_window.h"
#include "hud/windows/growth/skill_withdrawal_window.h"
#include "hud/windows/skills/skills_window.h"
#include "net/guard/exp_boost.h"
#include "net/guard/skill_pause.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/quick_slots.h"
#include "net/records/withdrawal.h"

namespace dice {
namespace {

constexpr std::uint8_t Learning = 8;  // the messages' category

// May be null; the callers here test it, and the window they want, before they use either.
hud::GameHud* HudOf(const Witness& see) {
  return see.Client.Get<app::WorldHud>().Hud();
}
const net::OwnCharacterState& OwnOf(const Witness& see) {
  return see.Client.Session().OwnCharacter();
}

// What he gains and loses, and why he can't learn something, stands in the log at once.
void IsToldOfHisGrowth(Witness& see) {
  const LogLines lines(see);
  see.Hears<net::ExpChanged>([lines](const net::ExpChanged& change) {
    // Experience can also fall, and a loss has to be told as well; skill experience counts only
    // when it rises.
    if (change.Experience != 0 || change.SkillExperience > 0)
      lines.Expect("He has learnt something");
  });
  see.Hears<net::SkillUpPaused>([lines](const auto&) { lines.Expect("He can't learn yet"); });
  // One generic handler for four kinds of answer; each needs a Result. A code without a known
  // reason expects no line.
  const auto refused = [&see, lines](const auto& answer) {
    const net::Result result = answer.Result;
    if (!result.Done() &&
        !see.Client.Get<features::GameMessages>().ReasonOf(Learning, result.Code).empty())
      lines.Expect(fmt::format("His wish was refused by {}", result.Code));
  };
  see.Hears<net::SkillLearned>(refused);
  see.Hears<net::MasteryRaised>(refused);
  see.Hears<net::SkillWithdrawn>(refused);
  see.Hears<net::MasteryWithdrawn>(refused);
}

// The window says before what the next level takes, and whether he has it.
void KnowsWhatItTakes(Witness& see) {
  // What the window said when he asked, kept until the answer is heard.
  struct Wish {
    int Open = 0;  // so many wait for their answers
    bool Shown = false, Lacks = false;
    std::uint32_t Points = 0;
    std::string Price;
  };
  const auto wish = std::make_shared<Wish>();
  const auto ask = [&see, wish](std::string_view nameKey) {
    const hud::GameHud* hud = HudOf(see);
    wish->Shown = false;
    // Counted before the window is looked at, so that asks made with a closed window count as
    // well. Two asks make Open 2: the first answer sets it to 0 and isn't alone, the second finds
    // 0, and neither is judged.
    if (++wish->Open > 1 || !hud || !hud->Practice || !hud->Practice->IsOpen()) return;
    const hud::SkinPainter& skin = hud->Skin();
    // The window may have something else chosen than what is asked for. Shown is true only if the
    // names agree, and without it the answer isn't compared with these needs.
    const auto shown = hud->Practice->Chosen();
    *wish = {1, shown.Name == skin.Text(nameKey), false, OwnOf(see).SkillPoints, {}};
    for (const hud::InfoLine& need : shown.Needs) {
      // A need drawn in the bad ink is one he doesn't meet, so a refusal is then no surprise. The
      // line on skill points is kept whole, since its end is compared with what was really spent.
      wish->Lacks |= need.Ink == hud::ink::Bad;
      if (need.Text.starts_with(skin.Word("Skill points"))) wish->Price = need.Text;
    }
  };
  const auto& data = see.Client.Get<gamedata::GameDataContext>();
  see.Asks<net::LearnSkill>([ask, &data](const net::LearnSkill& wanted) {
    const auto* row = data.Data().SkillById(wanted.Skill);
    if (row) ask(row->NameKey);
  });
  see.Asks<net::RaiseMastery>([ask, &data](const net::RaiseMastery& wanted) {
    const auto* row = data.Data().Masteries->Find(wanted.Mastery);
    if (row) ask(row->NameKey);
  });
  // Points gained between ask and answer would spoil the subtraction below. Open stays as it is,
  // because the answer is still to come.
  see.Hears<net::ExpChanged>([wish](const auto&) { wish->Shown = false; });
  // After a pause no ask counts as waiting, so an answer that still comes finds 0 and isn't
  // judged.
  see.Hears<net::SkillUpPaused>([wish](const auto&) { wish->Open = 0; });
  const auto hear = [&see, wish](const auto& answer) {
    // Emptied by each answer before any return, so that no old ask is counted along with the next
    // one.
    const bool alone = std::exchange(wish->Open, 0) == 1;
    if (!alone || !wish->Shown || !see.IsQuiet()) return;
    const net::Result result = answer.Result;
    if (!result.Done() && !wish->Lacks)
      see.Fail(
          fmt::format("He has all that the next level takes, and is refused by {}", result.Code));
    // With 120 points at the ask and 100 now, 20 were spent, and the price must end in " 20". The
    // blank keeps a price of 120 from passing for 20. After a refusal the number isn't used.
    const std::uint32_t spent = wish->Points - OwnOf(see).SkillPoints;
    if (result.Done() && !wish->Price.empty() && !wish->Price.ends_with(fmt::format(" {}", spent)))
      see.Fail(fmt::format("\"{}\" were to be paid, and {} are", wish->Price, spent));
  };
  see.Hears<net::SkillLearned>(hear);
  see.Hears<net::MasteryRaised>(hear);
}

// After a fight nobody learns for a while, and the window counts that down.
void KnowsHowLongHeMustRest(Witness& see) {
  // A missing window reads as no wait at all.
  const auto wait = [&see] {
    const hud::GameHud* hud = HudOf(see);
    return hud && hud->Practice ? hud->Practice->WaitSeconds() : 0;
  };
  see.Hears<net::SkillUpPaused>([&see, wait](const net::SkillUpPaused& refused) {
    // The window may read a second less than the refusal says, and a second more than the greater
    // of that and 6. For 3 s it may show 2 to 7, for 20 s only 19 to 21.
    constexpr double Late = 1, Whole = 6;  // another fight may have begun meanwhile
    const double left = wait();
    if (see.IsQuiet() &&
        (left < refused.Seconds - Late || left > std::max<double>(Whole, refused.Seconds) + Late))
      see.Fail(fmt::format("He may learn again in {} s, and reads {:.1f}", refused.Seconds, left));
  });
  // Since he could learn, no long rest can be due; up to 6 s are let pass.
  const auto learnt = [&see, wait](const auto& answer) {
    constexpr double Whole = 6;  // a blow that never lands counts here alone
    const double left = wait();
    if (see.IsQuiet() && answer.Result.Done() && left > Whole)
      see.Fail(fmt::format("He learns, and reads that he must wait {:.1f} s", left));
  };
  see.Hears<net::SkillLearned>(learnt);
  see.Hears<net::MasteryRaised>(learnt);
}

// His frame says how he is, and how much more he learns for a while.
void ReadsHowHeIs(Witness& see) {
  // Both sides go through the same form and are compared as text, so percentages agree once they
  // round to the same tenth: 12.31 and 12.34 both read 12.3.
  see.EachFrame([&see, last = std::string(), wrongSince = 0.0]() mutable {
    constexpr double Late = 2;
    constexpr std::string_view Form = "level {}, {} of {} health, {} of {} mana, {:.1f} %";
    const net::OwnCharacterState& own = OwnOf(see);
    const hud::HudKit& kit = see.Client.Get<app::WorldHud>().Kit();
    const auto& levels = *see.Client.Get<gamedata::GameDataContext>().Data().Levels;
    const std::string shown =
        fmt::format(Form, kit.Level, kit.Hp, kit.MaxHp, kit.Mp, kit.MaxMp, kit.ExpPercent);
    std::string now = fmt::format(Form, own.Level, own.Hp, own.MaxHp, own.Mp, own.MaxMp,
                                  levels.PercentOf(own.Level, own.Exp));
    // What comes late in a frame shows in the next one.
    if (!see.IsQuiet() || shown == now || shown == last || see.Client.Engine().Phone().IsPaused())
      wrongSince = see.Now();
    // Replaced only after the comparison, which needs the values of the frame before. From here on
    // it holds those of this frame, and so the message prints it.
    last = std::move(now);
    if (see.Now() - wrongSince > Late)
      see.Fail(fmt::format("His frame says {}; he has {}", shown, last));
  });
  see.Hears<net::BoostRecord>([&see](const net::BoostRecord& boost) {
    const hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->Buffs) return;
    const hud::ExpBoostBar& bar = hud->Buffs->Boost;
    // Until lies on the engine's real time, so what is left is the difference to now. A boost that
    // ran out at 100 gives -30 at 130; it is raised to 0 for the comparison and then agrees with a
    // record of 0 seconds.
    const double left = bar.Until - see.Client.Engine().Time().RealTime();
    if (bar.Experience != boost.Experience || std::abs(std::max(0.0, left) - boost.SecondsLeft) > 1)
      see.Fail(fmt::format("He learns {} % more for {} s, and reads {} % and {:.0f} s",
                           boost.Experience, boost.SecondsLeft, bar.Experience, left));
  });
}

// Why the last wish was refused stands in the window until the next one.
void ReadsWhyNot(Witness& see) {
  const auto reason = std::make_shared<std::string>();
  // True only if the window is open and one of its lines is exactly the reason. An empty reason
  // stands nowhere, so nothing is judged before the first refusal.
  const auto stands = [&see, reason] {
    hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->Practice || !hud->Practice->IsOpen() || reason->empty()) return false;
    const auto needs = hud->Practice->Chosen().Needs;
    return std::ranges::find(needs, *reason, &hud::InfoLine::Text) != needs.end();
  };
  // What he learns by himself changes nothing in the window.
  const auto ask = [&see, reason, stands](const auto&) {
    // Idle for 0 seconds means that his own hand has just asked; the old reason must be gone by
    // the time this is called.
    if (see.HandsIdle() == 0 && stands())
      see.Fail(fmt::format("He tries it once more, and still reads \"{}\"", *reason));
  };
  see.Asks<net::LearnSkill>(ask);
  see.Asks<net::RaiseMastery>(ask);
  // A success leaves the remembered reason alone; the next refusal replaces it. If the code has no
  // reason, it becomes empty and nothing is looked for.
  const auto hear = [&see, reason, stands](const net::Result& answer) {
    if (answer.Done()) return;
    *reason = see.Client.Get<features::GameMessages>().ReasonOf(Learning, answer.Code);
    hud::GameHud* hud = HudOf(see);
    if (hud && hud->Practice && hud->Practice->IsOpen() && !reason->empty() && !stands())
      see.Fail("He can't learn it, and doesn't read why");
  };
  see.Hears<net::SkillLearned>([hear](const auto& answer) { hear(answer.Result); });
  see.Hears<net::MasteryRaised>([hear](const auto& answer) { hear(answer.Result); });
}

// Whoever takes skills back for him shows them to him.
void IsShownWhatGoesBack(Witness& see) {
  // The line must be there as soon as the offer is heard, without any delay. A closed window is a
  // fault, a missing one isn't judged.
  see.Hears<net::WithdrawalOffered>([&see](const auto&) {
    const hud::GameHud* hud = HudOf(see);
    if (see.IsQuiet() && hud && hud->Skills &&
        (!hud->Skills->IsOpen() || hud->Skills->WithdrawalLine().empty()))
      see.Fail("Somebody takes skills back for him, and he doesn't see them");
  });
  see.EachFrame([&see] {
    const hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->Removal || !hud->Removal->IsOpen()) return;
    const auto shown = hud->Removal->Chosen();
    const auto& data = see.Client.Get<gamedata::GameDataContext>();
    // The potion is known here only by its shown name, so different objects with the same name add
    // up. A count of 0 still stands for one piece: stacks of 20 and 5 and one item with 0 make 26.
    int held = 0;
    for (const net::InventoryItem& item : OwnOf(see).Inventory)
      if (const auto* row = data.Data().ObjectById(item.RefId);
          row && data.LookUpText(row->NameKey) == shown.Potion)
        held += std::max<int>(1, item.Count);
    // Without a potion's name there is nothing to compare the number with.
    if (shown.Held != held && !shown.Potion.empty())
      see.Fail(fmt::format("He has {} {}, and reads {}", held, shown.Potion, shown.Held));
  });
}

// What is taken back brings as many points as the window has said.
void GetsHisPointsBack(Witness& see) {
  // His points at the ask and what the window promised to bring; Open only while exactly one
  // answer can be judged.
  struct Wish {
    std::uint32_t Points = 0, Price = 0;
    bool Open = false;
  };
  const auto wish = std::make_shared<Wish>();
  // The old Open is read before the new wish replaces it: the first ask sets it, and a second one
  // before the answer clears it, so neither of the two answers is judged.
  const auto ask = [&see, wish](std::uint8_t level) {
    hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->Removal) return;
    *wish = {OwnOf(see).SkillPoints, hud->Removal->PriceOf(level).Points,
             !wish->Open};  // two at once can't be told apart
  };
  const auto hear = [&see, wish](const net::Result& answer) {
    const std::uint32_t now = OwnOf(see).SkillPoints;
    // The exchange stands first, so that a refusal closes the wish too. With 40 points and a
    // promise of 15 he must have 55 now, neither more nor less.
    if (std::exchange(wish->Open, false) && answer.Done() && now != wish->Points + wish->Price)
      see.Fail(fmt::format("{} points were promised for what he took back, and he has {} after {}",
                           wish->Price, now, wish->Points));
  };
  see.Asks<net::WithdrawSkill>([ask](const auto& wanted) { ask(wanted.Level); });
  see.Asks<net::WithdrawMastery>([ask](const auto& wanted) { ask(wanted.Level); });
  // Others come and go meanwhile.
  see.Hears<net::ExpChanged>([wish](const auto&) { wish->Open = false; });
  // Learning spends points, so the sum noted at the ask no longer holds.
  see.Hears<net::SkillLearned>([wish](const auto&) { wish->Open = false; });
  see.Hears<net::MasteryRaised>([wish](const auto&) { wish->Open = false; });
  see.Hears<net::SkillWithdrawn>([&see, hear](const net::SkillWithdrawn& gone) {
    hear(gone.Result);
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto* skill = gone.Result.Done() ? data.SkillById(gone.Skill) : nullptr;
    // With a level left the skill isn't forgotten and may stay in its slot.
    if (!skill || gone.Level > 0) return;
    // A slot's value is looked up as a skill only if its kind says so. Skills are compared by
    // group, so another id of the same group in a slot counts as well.
    for (const net::QuickSlotRecord& slot : OwnOf(see).QuickSlots)
      if (const auto* other = slot.Kind == static_cast<std::uint8_t>(net::QuickSlotKind::Skill)
                                  ? data.SkillById(slot.Value)
                                  : nullptr;
          other && other->Group == skill->Group)
        see.Fail(
            fmt::format("Skill {} is forgotten, and lies in quick slot {}", skill->Id, slot.Slot));
  });
  see.Hears<net::MasteryWithdrawn>([hear](const auto& answer) { hear(answer.Result); });
}

constexpr Rule Rows[] = {IsToldOfHisGrowth,   KnowsWhatItTakes,       ReadsWhyNot,
                         IsShownWhatGoesBack, KnowsHowLongHeMustRest, ReadsHowHeIs,
                         GetsHisPointsBack};

}  // namespace

// The table has static storage, so the span stays valid after the return.
std::span<const Rule> GrowthRules() {
  return Rows;
}

}  // namespace dice
