/*
 * Judges his casts against the lists of the macro: whether a skill was wanted, whether another
 * should have come first, and whether a due buff or rage is left out. Look notes every frame since
 * when each listed skill could be cast. HearAsk judges a request by those notes and then changes
 * them, and HearAnswer closes the request when the cast begins. They share known_, which is kept
 * by group, so that all rows of one group count as one skill.
 */
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/rules/hunt_rules.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/actions.h"
#include "rules/berserk.h"
#include "rules/skill_use.h"

// What the hunt casts, in which order, and when.
namespace dice {
namespace {

using gamedata::SkillRow;

class SkillJudge {
 public:
  explicit SkillJudge(const HuntWatch& watch) : watch_(watch) {}

  void Look() {
    const auto& macro = watch_.Wishes().Macro();
    // Following comes before the two judgements below, as JudgeBuffs reads what Follow has just
    // written. Empty cells hold 0 and fall out in Learnt.
    for (const auto* list : {&macro.AttackSkills, &macro.BuffSkills})
      for (const std::uint32_t skill : *list) Follow(skill);
    JudgeBuffs();
    JudgeRage();
  }

  void HearAnswer(const net::ActionRecord& begun) {
    if (begun.Success && begun.CasterId == watch_.Own().UniqueId)
      if (const SkillRow* row = watch_.Data().SkillById(begun.SkillId)) {
        Known& known = known_[row->Group];
        constexpr double Late = 1.3, Rests = 12;  // the hunt may have given it up
        known.Begun = watch_.Now();
        // First asked for at 10 s and begun at 12, it is 2 s late and isn't expected in its order
        // until 24. A cast begun without any request has Tried at -1e9 and rests likewise.
        if (watch_.Now() - known.Tried > Late) known.Rests = watch_.Now() + Rests;
        known.Waits = false;
      }
  }

  void HearAsk(const net::CastSkill& ask) {
    constexpr double Settled = 10;
    const SkillRow* row = watch_.Data().SkillById(ask.Skill);
    if (!row) return;
    // This comes before HearTurn, which overwrites the last attack that the order is counted from.
    if (watch_.Alone() > Settled) Judge(*row, ask.TargetId);
    HearTurn(*row);
    Known& known = known_[row->Group];
    known.Asked = watch_.Now();
    // Repeated requests before an answer keep the time of the first, so lateness is measured from
    // there.
    if (!known.Waits) known.Tried = watch_.Now();
    known.Waits = true;
    // Follow sets it again in a later frame, once the skill can be cast.
    known.Ready = -1;
  }

  void HearRage() {
    constexpr double Settled = 10;
    if (watch_.Alone() > Settled && watch_.Wishes().Macro().BerserkIndex == 0)
      watch_.See.Fail("He rages by himself, and was never to do so");
  }

 private:
  // Nobody knows whose turn it is after he has cast by hand, or changed the list.
  void HearTurn(const SkillRow& skill) {
    constexpr double Settled = 10;
    const automation::SkillCells& cells = watch_.Wishes().Macro().AttackSkills;
    const bool counts = IsAmong(cells, skill);
    // An unlisted skill that doesn't strike leaves the turn alone; an unlisted strike makes it
    // unknown.
    if (!counts && !skill.Strikes()) return;
    lastAttack_ = counts && watch_.Alone() > Settled ? skill.Group : 0;
    turns_ = cells;
  }

  struct Known {
    double Asked = -1e9, Begun = -1e9;
    double Tried = -1e9, Rests = -1e9;  // first, since it was last begun; until then
    double Ready = -1;                  // since then; below 0: it isn't
    bool Waits = false;                 // for an answer, or was refused
  };

  // As he has learnt it; null: he hasn't.
  const SkillRow* Learnt(std::uint32_t skill) const {
    const SkillRow* wish = skill == 0 ? nullptr : watch_.Data().SkillById(skill);
    if (!wish) return nullptr;
    // Matches by group, so a wish for one row of a group is met by whichever row of it he has
    // learnt.
    for (const std::uint32_t id : watch_.Own().Skills)
      if (const SkillRow* row = watch_.Data().SkillById(id); row && row->Group == wish->Group)
        return row;
    return nullptr;
  }
  bool IsAmong(const automation::SkillCells& cells, const SkillRow& skill) const {
    return std::ranges::any_of(cells, [&](std::uint32_t cell) {
      const SkillRow* row = cell == 0 ? nullptr : watch_.Data().SkillById(cell);
      return row && row->Group == skill.Group;
    });
  }
  bool IsUnder(const SkillRow& skill) const {
    return std::ranges::any_of(watch_.Own().Buffs, [&](const net::OwnBuff& buff) {
      const SkillRow* row = watch_.Data().SkillById(buff.SkillId);
      // Another skill with the same buff code counts as well; code 0 is no code and matches
      // nothing.
      return row && (row->Group == skill.Group ||
                     (skill.BuffCode != 0 && row->BuffCode == skill.BuffCode));
    });
  }

  // Whether he could cast it now, for all that he sees.
  void Follow(std::uint32_t skill) {
    const SkillRow* row = Learnt(skill);
    if (!row) return;
    const net::OwnCharacterState& own = watch_.Own();
    const auto& slots = *watch_.See.Client.Get<app::WorldHud>().Kit().Quick;
    const bool plain = row->Strikes() && row->Mp == 0;  // he does that without being told, too
    const bool rides = watch_.Entities().OwnMount != 0;
    // A negative Mp is raised to 0 before it becomes unsigned, as it would otherwise turn into a
    // huge cost.
    const bool can = !rides && !row->Passive && !plain && slots.WaitOfSkill(row->Id).Left <= 0 &&
                     own.Mp >= static_cast<std::uint32_t>(std::max(0, row->Mp)) &&
                     !rules::IsCastOnPlace(*row) &&
                     rules::SkillUsableWithEquipment(*row, own, watch_.Data()) &&
                     rules::RefusalOfWeapon(*row, own, watch_.Data()) == 0;
    Known& known = known_[row->Group];
    // Ready keeps the start of an unbroken spell: castable from 50 s to 55, it stays at 50, and
    // one frame without enough Mp sets it back to -1.
    if (!can || (row->TimedBuff && IsUnder(*row)))
      known.Ready = -1;
    else if (known.Ready < 0)
      known.Ready = watch_.Now();
  }
  bool WasReady(std::uint32_t skill) const {
    constexpr double Moment = 1, Proven = 120;
    const SkillRow* row = Learnt(skill);
    const auto found = row ? known_.find(row->Group) : known_.end();
    // Without a row, found is the end, so the first test guards the use of row in the second.
    if (found == known_.end() || IsUnder(*row)) return false;
    const Known& known = found->second;
    // Begun starts at -1e9, so a skill is expected only after he has been seen to begin it within
    // the last 120 s.
    return known.Ready >= 0 && watch_.Now() - known.Ready > Moment && !known.Waits &&
           watch_.Now() - known.Begun < Proven && watch_.Now() > known.Rests;
  }

  void Judge(const SkillRow& skill, std::uint32_t at) {
    const automation::MacroSettings& macro = watch_.Wishes().Macro();
    const auto name = [&](const SkillRow& row) { return std::string(row.CodeName); };
    if (!watch_.Engine().UsesSkills())
      return watch_.See.Fail("He casts " + name(skill) + ", and was to strike plainly");
    // Buffs wished for the party are let through before the checks on his own, which would blame a
    // repeat while he is under the buff himself.
    const bool forParty =
        std::ranges::any_of(watch_.Wishes().PartyBuffs().Rows, [&](const auto& wish) {
          const SkillRow* row = watch_.Data().SkillById(wish.Skill);
          return row && row->Group == skill.Group;
        });
    if (forParty) return;
    const bool isBuff = IsAmong(macro.BuffSkills, skill);
    const SkillRow* imbue = watch_.Data().SkillById(macro.ImbueSkill);
    if ((isBuff || (imbue && imbue->Group == skill.Group)) && IsUnder(skill))
      return watch_.See.Fail("He casts " + name(skill) + ", which he is under already");
    if (isBuff) {
      const bool waits = std::ranges::any_of(macro.FightOnly, [&](std::uint32_t one) {
        const SkillRow* row = watch_.Data().SkillById(one);
        return row && row->Group == skill.Group;
      });
      if (waits && watch_.Engine().Target() == 0)
        watch_.See.Fail("He casts " + name(skill) + " with nobody to fight");
      return;
    }
    if (imbue && imbue->Group == skill.Group) return;
    const auto* target = watch_.Entities().Entities.Find(at);
    if (target && target->Kind() == net::EntityKind::Monster) JudgeAttack(skill, *target);
  }

  // Against whoever has a list of his own that one counts.
  automation::SkillCells ListFor(const world::EntityRecord& target) const {
    using enum automation::MonsterType;
    constexpr std::uint8_t OfParty = 16;
    constexpr std::array Kinds{General, Champion, General, Unique, Giant, Elite, Elite, Strong};
    const automation::MacroSettings& macro = watch_.Wishes().Macro();
    const std::uint8_t rarity = target.Spawn.Rarity;
    // Rarity 17 has 1 in its low three bits, which is Champion, and the bit of 16, so its list
    // lies MonsterTypes places further on.
    const auto list = static_cast<std::size_t>(Kinds[rarity & 7]) +
                      ((rarity & OfParty) != 0 ? automation::MonsterTypes : 0);
    // A list with nothing but zeros is as good as none, and the common attack list takes its
    // place.
    const bool own =
        list < macro.TypeSkills.size() &&
        std::ranges::any_of(macro.TypeSkills[list], [](std::uint32_t one) { return one != 0; });
    const automation::SkillCells& cells = own ? macro.TypeSkills[list] : macro.AttackSkills;
    // Without any, what he has laid into his quick slots.
    return automation::IsEmpty(cells) ? rules::AttacksInSlots(watch_.Own(), watch_.Data()) : cells;
  }

  void JudgeAttack(const SkillRow& skill, const world::EntityRecord& target) {
    const automation::SkillCells cells = ListFor(target);
    const auto fail = [&](const std::string& why) {
      watch_.See.Fail(
          fmt::format("He casts {} at a {}, and {}", skill.CodeName, watch_.NameOf(target), why));
    };
    // Past this line the skill has a place in cells, so their size isn't zero and the search below
    // ends at that place.
    if (!IsAmong(cells, skill)) return fail("nobody has told him to");
    // Gives the index of the first cell of that group, or the size if there is none.
    const auto placeOf = [&](std::uint32_t group) {
      return std::ranges::find_if(cells,
                                  [&](std::uint32_t cell) {
                                    const SkillRow* row =
                                        cell == 0 ? nullptr : watch_.Data().SkillById(cell);
                                    return row && row->Group == group;
                                  }) -
             cells.begin();
    };
    const auto place = placeOf(skill.Group);
    const bool inTurn = watch_.Wishes().Macro().OrderIndex == 1;

    const auto size = static_cast<std::ptrdiff_t>(cells.size());
    std::ptrdiff_t next = 0;
    if (inTurn) {
      next = placeOf(lastAttack_) + 1;
      // A last attack that isn't in cells yields size + 1 and ends here. turns_ is a copy of
      // AttackSkills, so a list with other cells isn't judged by turn.
      if (lastAttack_ == 0 || cells != turns_ || next > size) return;
    }
    // Of four cells with the second cast last, next is 2; casting the first then tests cells 2 and
    // 3 and stops at 4 % 4 = 0. Without turns it starts at 0 and tests the cells before the place.
    for (; next % size != place; ++next)
      if (const std::uint32_t cell = cells[static_cast<std::size_t>(next % size)]; WasReady(cell))
        return fail(fmt::format("{} was ready, and comes before it",
                                watch_.Data().SkillById(cell)->CodeName));
  }

  void JudgeBuffs() {
    constexpr double Longest = 40;
    const automation::MacroSettings& macro = watch_.Wishes().Macro();
    if (std::min(watch_.Alone(), watch_.InFieldFor()) < Longest || !watch_.Engine().UsesSkills())
      return;
    for (const std::uint32_t skill : macro.BuffSkills) {
      const SkillRow* row = Learnt(skill);
      if (!row || !row->TimedBuff || row->Strikes() || IsUnder(*row) ||
          std::ranges::find(macro.FightOnly, skill) != macro.FightOnly.end())
        continue;
      const Known& known = known_[row->Group];
      // Counts from the later of readiness and request: last asked for at 90 s and ready since
      // 100, it is overdue after 140.
      if (known.Ready >= 0 && watch_.Now() - std::max(known.Ready, known.Asked) > Longest)
        return watch_.See.Fail(fmt::format("He hunts, and hasn't cast {} for {:.0f} s",
                                           row->CodeName, watch_.Now() - known.Ready));
    }
  }

  void JudgeRage() {
    constexpr double Longest = 15;
    constexpr std::uint8_t Rages = 1;
    const world::Figure* self = watch_.Entities().OwnFigure();
    const bool may = self && watch_.Own().BerserkGauge >= rules::FullGauge &&
                     self->Spawn.ShowLevel != Rages && watch_.Engine().Target() != 0 &&
                     watch_.Wishes().Macro().BerserkIndex == automation::BerserkForAll &&
                     watch_.IsInField() && watch_.Alone() > Longest;
    // A frame in which one condition fails starts the count anew, so rage must be due for more
    // than 15 s on end.
    if (!may) calm_ = watch_.Now();
    if (watch_.Now() - calm_ > Longest)
      watch_.See.Fail("He fights, may rage and was to, and doesn't");
  }

  const HuntWatch& watch_;
  std::map<std::uint32_t, Known> known_;  // by group
  std::uint32_t lastAttack_ = 0;          // the next one is that after it; 0: unknown
  automation::SkillCells turns_;          // of this list
  double calm_ = 0;
};

}  // namespace

void JudgeSkills(const SharedWatch& watch) {
  const auto judge = std::make_shared<SkillJudge>(*watch);
  watch->See.Hears<net::ActionStarted>(
      [judge](const net::ActionStarted& begun) { judge->HearAnswer(begun); });
  watch->See.Asks<net::CastSkill>([judge](const net::CastSkill& ask) { judge->HearAsk(ask); });
  watch->See.Asks<net::Berserk>([judge](const auto&) { judge->HearRage(); });
  watch->See.EachFrame([watch, judge] { judge->Look(); });
}

}  // namespace dice
