/*
 * Watches his fights: whom he strikes, what the log tells him, how long his skills wait, how his
 * rage shows and whom the target frame names. The rules note something when an ask goes by and
 * judge it when the answer is heard, or compare the HUD with the world in each frame and allow for
 * a short delay. State that two callbacks need lies in a shared pointer, and state of a single one
 * in its mutable captures.
 */
#include <fmt/format.h>
#include <memory>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "dice/rules/log_lines.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/panels/target/target_frame.h"
#include "net/records/actions.h"
#include "net/records/buffs.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "rules/berserk.h"
#include "rules/revival.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/view_state.h"

namespace dice {
namespace {

// Nobody strikes at a corpse, at a friend or at himself, whoever has chosen the target.
void StrikesFoes(Witness& see) {
  // His own death is reported even if the target is unknown; the target itself is judged only
  // while it is among the entities.
  const auto check = [&see](std::uint32_t id, std::string_view how) {
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const world::EntityRecord* one = registry ? registry->Entities.Find(id) : nullptr;
    if (rules::IsDead(see.Client.Session().OwnCharacter()))
      see.Fail(fmt::format("He is dead, and {} {}", how, id));
    if (!one) return;
    if (one->Dead) see.Fail(fmt::format("He {} {}, who is dead", how, id));
    if (registry->IsInParty(one->Spawn.Name) || registry->IsOwnServant(one->Spawn))
      see.Fail(fmt::format("He {} {} of his own side", how, one->Spawn.Name));
  };
  see.Asks<net::Attack>(
      [check](const net::Attack& ask) { check(ask.TargetId, "wants to strike"); });
  see.Asks<net::CastSkill>([&see, check](const net::CastSkill& ask) {
    const auto* skill = see.Client.Get<gamedata::GameDataContext>().Data().SkillById(ask.Skill);
    // A skill that doesn't strike may be cast at his own side, so it isn't checked.
    if (skill && skill->Strikes()) check(ask.TargetId, "wants to cast at");
  });
}

// Why a blow or a skill was refused, and what comes over him, is said at once.
void IsToldOfHisFights(Witness& see) {
  constexpr std::uint8_t Skills = 4;  // the messages' category
  const LogLines lines(see);
  see.Hears<net::ActionStarted>([&see, lines](const net::ActionStarted& begun) {
    // A code for which the messages know no reason gives no line to wait for, and is passed over.
    if (!begun.Success &&
        !see.Client.Get<features::GameMessages>().ReasonOf(Skills, begun.ErrorCode).empty())
      lines.Expect(fmt::format("His skill was refused by {}", begun.ErrorCode));
  });
  see.Hears<net::BuffBegan>([&see, lines](const net::BuffBegan& buff) {
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    // A caster who isn't among the entities is left out, so no line is expected for him.
    if (registry && registry->IsOwn(buff.TargetId) && registry->Entities.Find(buff.CasterId))
      lines.Expect(fmt::format("Somebody has cast {} at him", buff.SkillId));
  });
}

// A skill has to wait once it was begun, and not because it was refused.
void WaitsForWhatHeHasUsed(Witness& see) {
  struct Cast {
    std::uint32_t Skill = 0;
    bool Waits = false;  // by right
  };
  // The wait is read when the skill is asked for. Only so can a refusal later be told from a wait
  // that was running already.
  const auto last = std::make_shared<Cast>();
  const auto left = [&see](std::uint32_t skill) {
    return see.Client.Get<app::WorldHud>().Kit().Quick->WaitOfSkill(skill).Left;
  };
  see.Asks<net::CastSkill>([last, left](const net::CastSkill& ask) {
    *last = {ask.Skill, left(ask.Skill) > 0};
  });
  see.Hears<net::ActionStarted>([&see, last, left](const net::ActionStarted& begun) {
    if (!begun.Success) {
      // The refusal is taken to be that of the last skill asked for. If 3 s were left at the ask,
      // Waits is true and the wait may go on; if nothing was left and now something is, the
      // refusal has caused it.
      if (last->Skill != 0 && !last->Waits && left(last->Skill) > 0)
        see.Fail(fmt::format("Skill {} was refused, and has to wait", last->Skill));
      return;
    }
    const auto* skill = see.Client.Get<gamedata::GameDataContext>().Data().SkillById(begun.SkillId);
    if (!skill || skill->Cooldown <= 0 ||
        begun.CasterId != see.Client.Session().OwnCharacter().UniqueId)
      return;
    // He may ask for the same skill twice before the first answer comes. The start then makes the
    // wait rightful, so the refusal of the second ask isn't blamed for it.
    if (begun.SkillId == last->Skill) last->Waits = true;
    // Cooldown counts milliseconds: 8000 makes 8 s, and the slot may read from 7 to 9.
    const double wait = left(begun.SkillId), whole = skill->Cooldown / 1000.0;
    if (std::abs(wait - whole) > 1)
      see.Fail(fmt::format("Skill {} has begun, and is ready in {:.1f} s, not in {:.1f}",
                           begun.SkillId, wait, whole));
  });
}

// His rage shows for as long as the others see it, and a full gauge begins it.
void Rages(Witness& see) {
  const auto rages = [&see] { return see.Client.Get<app::WorldHud>().Kit().BerserkOn; };
  // Several who fall at once may fill it again before anybody looks.
  const auto emptied = std::make_shared<bool>(false);
  // Once the gauge was seen below full, the flag stays set until the next ask, even if the gauge
  // is full again by then.
  see.Hears<net::OwnValue>([&see, emptied](const net::OwnValue& told) {
    *emptied |= told.Kind == net::OwnValue::Which::BerserkGauge &&
                see.Client.Session().OwnCharacter().BerserkGauge < rules::FullGauge;
  });
  see.Asks<net::Berserk>([&see, rages, emptied](const net::Berserk&) {
    // Without a full gauge no rage is owed. Otherwise the flag is cleared first, since an emptying
    // from before the ask would count for this one.
    if (see.Client.Session().OwnCharacter().BerserkGauge < rules::FullGauge) return;
    *emptied = false;
    see.Expect("He rages, and his gauge is empty",
               [rages, emptied] { return rages() && *emptied; });
  });
  see.EachFrame([&see, rages, differs = 0.0]() mutable {
    constexpr double Late = 2;
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const bool shown = registry && registry->OwnFigure() && registry->OwnLook().ShowLevel == 1;
    // Holds the last moment at which both agreed; a time that isn't quiet counts as agreement, so
    // the two seconds start anew after it.
    if (!see.IsQuiet() || shown == rages()) differs = see.Now();
    if (see.Now() - differs > Late)
      see.Fail(shown ? "He rages, and nothing shows it" : "He rages no more, and it still shows");
  });
}

// Whom he has chosen stands above, as healthy as he is or was a frame ago; who isn't chosen
// doesn't.
void SeesWhomHeHasChosen(Witness& see) {
  struct Chosen {
    std::uint32_t Id = 0, Hp = 0;
    bool operator==(const Chosen&) const = default;
  };
  see.EachFrame([&see, before = Chosen(), wrongFor = 0]() mutable {
    constexpr int Late = 8;  // frames
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    const auto* around = see.Client.Get<app::SessionOwner>().Registry();
    if (!hud || !hud->TargetFrame || !around || !see.IsQuiet() ||
        !see.Client.Get<world::ViewState>().IsSeen()) {
      wrongFor = 0;
      return;
    }
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    Chosen now;
    // His own health comes from the character's state, that of others from their entity. If nobody
    // is found, this stays at 0 and 0, which is how an empty frame reads below.
    if (around->Selected != 0 && around->IsOwn(around->Selected))
      now = {around->Selected, own.Hp};
    else if (const world::EntityRecord* one = around->Entities.Find(around->Selected))
      now = {one->UniqueId(), one->Dead ? 0 : one->Hp};
    const hud::TargetView& target = hud->TargetFrame->Target;
    // Without a target the health still standing in the view means nothing, and is taken as 0.
    const Chosen shown{target.UniqueId, target.UniqueId == 0 ? 0 : target.Hp};
    // When a blow takes the chosen one from 80 to 60, the frame may still show 80 in that frame.
    // In the next one 60 is the older value too, and 80 is wrong.
    const bool right = shown == now || shown == before;
    before = now;
    // Only an unbroken run counts: the ninth wrong frame in a row fails, and a single right one
    // starts again from 0.
    wrongFor = right ? 0 : wrongFor + 1;
    if (wrongFor > Late)
      see.Fail(fmt::format("He has chosen {} with {} health, and sees {} with {}", now.Id, now.Hp,
                           shown.Id, shown.Hp));
  });
}

constexpr Rule Rows[] = {SeesWhomHeHasChosen, StrikesFoes, IsToldOfHisFights, WaitsForWhatHeHasUsed,
                         Rages};

}  // namespace

std::span<const Rule> FightRules() {
  return Rows;
}

}  // namespace dice
