/*
 * Lets the player fight: he picks targets, casts skills, uses his rage and switches the automatic
 * hunt. The target deeds call the targeting feature and compare the selection with FoesNear, an
 * independent search for monsters that should have been found. Cast works out beforehand which
 * request a skill should send and then uses it through the skills' window. Rage fills the gauge by
 * chat orders until it can be spent, while the hunt deeds just press their buttons.
 */
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <set>

#include "automation/hunt/auto_hunt.h"
#include "dice/deeds.h"
#include "features/targets/targeting.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/actions.h"
#include "rules/berserk.h"

namespace dice {
namespace {

// Monsters that the buttons must find.
std::set<std::uint32_t> FoesNear(const world::EntityManager& around) {
  // Keeps a margin of a tenth, so that a monster at the edge of the range doesn't count as one
  // that was missed. Were the range 50, those nearer than 45 would count.
  constexpr float Reach = world::EntityTargets::ButtonRange * 0.9f;  // they walk
  std::set<std::uint32_t> foes;
  const world::Figure* own = around.OwnFigure();
  // Without an own figure there is no distance to measure, and in the players' mode monsters
  // aren't what the buttons look for. An empty set means that nothing is demanded.
  if (!own || around.Targets.Mode() == world::TargetMode::Players) return foes;
  around.Entities.Each([&](const world::EntityRecord& one) {
    // Leaves out the dead, the hidden and his own servants, none of which he could be blamed for
    // passing over.
    if (one.Kind() == net::EntityKind::Monster && !one.Dead && !around.IsEntityHidden(one.Spawn) &&
        !around.IsOwnServant(one.Spawn) && glm::distance(one.Position, own->Position) < Reach)
      foes.insert(one.UniqueId());
  });
  return foes;
}

bool Attack(Player& player) {
  const bool any = player.Anybody([](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Monster;
  }) != 0;
  // With no monster about he goes hunting now and then, which needs the chat.
  if (!any) {
    if (!player.Hud().Chat || !player.OneIn(8)) return false;
    player.GoToHunt();
    return true;
  }
  player.Get<features::Targeting>().AttackTarget();
  const world::EntityRecord* foe = player.Registry().Entities.Find(player.Registry().Selected);
  player.With = fmt::format("{}", player.Registry().Selected);
  // A missing or dead target is a failure just when a living monster is near enough. Otherwise
  // there may be nobody to face.
  if ((!foe || foe->Dead) && !FoesNear(player.Registry()).empty())
    player.Sees.Fail("He wants to fight, and faces nobody alive: " + player.With);
  return true;
}

// The nearest who can be fought, and then one after the other; never a corpse.
bool NextTarget(Player& player) {
  const world::EntityManager& around = player.Registry();
  // Both are taken before the switch, so the outcome is judged by what was there when he pressed.
  const auto foes = FoesNear(around);
  const std::uint32_t before = around.Selected;
  player.Get<features::Targeting>().SwitchTarget();
  const world::EntityRecord* now = around.Entities.Find(around.Selected);
  player.With = fmt::format("{}, then {}", before, around.Selected);
  if (around.Selected != before && (!now || now->Dead))
    player.Sees.Fail("He switches to somebody who is dead: " + player.With);
  // Other players come first.
  const bool another = foes.size() > 1 && now && now->Kind() == net::EntityKind::Monster;
  // Two cases fail: nobody is selected although there are foes, or the selection stays on a
  // monster while several are near. With foes 7 and 9 and 7 selected, staying at 7 fails; with 7
  // alone it is fine.
  if (!foes.empty() && (!now || (another && around.Selected == before)))
    player.Sees.Fail("He wants the next target, and there is one: " + player.With);
  return true;
}

// One that he knows, by the skills' window; some are for whom he has chosen, some need a weapon.
bool Cast(Player& player) {
  constexpr double Lasts = 20;  // seconds
  const auto& skills = player.Own().Skills;
  const auto& data = player.Get<gamedata::GameDataContext>().Data();
  // An empty list of skills would leave nothing to draw from, so it is handled first. A skill that
  // the data doesn't know gives null as well.
  const auto* skill =
      skills.empty() ? nullptr : data.SkillById(skills[player.Fancy(skills.size(), Lasts)]);
  if (!skill || skill->Passive || !player.Hud().Skills) return false;
  player.With = fmt::format("{} at {}", skill->Id, player.Registry().Selected);
  // A striking skill that needs a target gets one before the expectation reads the selection.
  if (skill->Strikes() && skill->NeedsTarget && player.Registry().Selected == 0)
    player.Get<features::Targeting>().SwitchTarget();
  // Whom it is for, if it is cast at all: a hunt casts others meanwhile.
  const std::uint32_t selected = player.Registry().Selected;
  const world::Figure* target = player.Registry().FigureOf(selected);
  const bool forFoe = skill->Strikes() && skill->NeedsTarget;
  // Skills for allies go to the selected character if he is no enemy. With a monster selected,
  // such a skill is expected with target 0 instead.
  const bool forFriend = !skill->Strikes() && skill->OnAlly && target &&
                         target->Kind() == net::EntityKind::Character &&
                         !player.Registry().Targets.IsEnemy(target->Spawn);
  // During a hunt the engine sends casts of its own, which could be mistaken for this one.
  if (!player.Get<automation::AutoHunt>().Engine().IsHunting())
    player.Sees.ExpectAsk<net::CastSkill>(
        "He casts " + player.With,
        [id = skill->Id, at = forFoe || forFriend ? selected : 0](const net::CastSkill& ask) {
          return ask.Skill == id && ask.TargetId == at;
        },
        Witness::Comes::Maybe, 0.1);
  player.Hud().Skills->UseSkill(*skill);
  return true;
}

// A full gauge comes of many fights, and some die with it.
bool Rage(Player& player) {
  // Below a full gauge he asks for more of it. With a full one he spends it in seven of eight
  // calls, and in the eighth he dies with it.
  const bool full = player.Own().BerserkGauge >= rules::FullGauge;
  if (!full || player.OneIn(8)) {
    if (!player.Hud().Chat) return false;
    player.Say(full ? "!die" : "!gauge 5");
  } else {
    player.Hud().UseBerserk();
  }
  return true;
}

// A toggle: the same deed starts the hunt and, when drawn again, stops it.
bool Hunt(Player& player) {
  player.Hud().TouchButtons->ToggleHunt();
  return true;
}

// The buttons on its pages are pressed like any others then.
bool SayHowToHunt(Player& player) {
  player.Hud().TouchButtons->OpenHuntOptions();
  return true;
}

constexpr Deed Rows[] = {{"attack", 20, Attack},     {"next target", 8, NextTarget},
                         {"cast a skill", 20, Cast}, {"rage", 3, Rage},
                         {"hunt", 6, Hunt},          {"say how to hunt", 3, SayHowToHunt}};

}  // namespace

// The table is static, so the view may outlive the call.
std::span<const Deed> FightDeeds() {
  return Rows;
}

}  // namespace dice
