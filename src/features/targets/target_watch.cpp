/*
 * Fills the view of the target frame from the registry's selection at each tick. Tick chooses
 * between nobody, the own character and another entity, where a UniqueId of 0 in the view stands
 * for nobody. For another entity, hit points and buffs are refreshed each time, but name, level,
 * job and rank are made anew only when something they depend on has changed. OnHud ties the frame
 * to the HUD and passes its menu entries on to the requests of the player menu.
 */
#include "features/targets/target_watch.h"

#include <array>

#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/kit/skin_painter.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/own_character.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"
#include "world/entities/monster_rarity.h"
#include "world/entities/shown_names.h"

namespace features {

using net::EntityKind;

namespace {

// The same as in the menu over a player.
const engine::Callback<void(std::uint32_t)>* RequestOf(const hud::PlayerMenuPanel& menu,
                                                       int entry) {
  // The place in this list is the entry's number: 0 whispers, 4 traces. A number outside it gives
  // null, which callers have to check. The pointers lead into the menu and are good only as long
  // as it lives.
  const engine::Callback<void(std::uint32_t)>* all[] = {
      &menu.Whisper, &menu.AskExchange, &menu.AskFriend, &menu.InviteToParty, &menu.Trace};
  return entry >= 0 && entry < 5 ? all[entry] : nullptr;
}

}  // namespace

TargetWatch::TargetWatch(hud::HudKit& kit, const RunningBuffs& buffs)
    : kit_(kit), buffs_(buffs), frame_(kit) {
  frame_.Deselect = [this] {
    // Only the registry is told here; the frame follows from its selection in Tick.
    if (world::EntityManager* entities = around_.Entities.Get()) entities->Taps.SelectEntity(0);
  };
  frame_.Buffs.TipLines = [this](const hud::BuffIcon& buff) { return buffs_.TipLines(buff); };
}

void TargetWatch::OnHud(hud::GameHud& hud) {
  frame_.PlayerMenuOffered = [&hud](int entry) {
    const auto* request = hud.PlayerMenu ? RequestOf(*hud.PlayerMenu, entry) : nullptr;
    // An entry is offered only if its request has a handler, not merely because the entry exists.
    return request && *request;
  };
  // To be called only for entries that were offered above: it takes the menu as present.
  frame_.PlayerMenu = [&hud](int entry, std::uint32_t id) {
    if (const auto* request = RequestOf(*hud.PlayerMenu, entry)) (*request)(id);
  };
  hud.TargetFrame = frame_;
}

void TargetWatch::Tick(double) {
  const world::EntityManager* entities = around_.Entities.Get();
  hud::TargetView& target = frame_.Target;
  if (!entities || entities->Selected == 0) {
    target.UniqueId = 0;
  } else if (entities->IsOwn(entities->Selected)) {
    ShowOwn();
  } else if (const world::EntityRecord* entity = entities->Entities.Find(entities->Selected)) {
    Show(*entity);
  } else {
    // The selected entity may have left the registry while its id is still selected; that shows as
    // nobody.
    target.UniqueId = 0;
  }
}

std::string TargetWatch::NameOf(const world::EntityRecord& entity) const {
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  // An empty shown name falls through to the substitutes below: a pet's comes from the game texts,
  // anybody else gets the fixed words.
  if (std::string name = world::ShownNameOf(entity.Spawn, data.Data()); !name.empty()) return name;
  const bool pet = entity.Kind() == EntityKind::Pet;
  return std::string(pet ? data.LookUpTextOr("UIIT_STT_COSNEWUI_TITLE", "No name") : "No name");
}

void TargetWatch::Show(const world::EntityRecord& entity) {
  hud::TargetView& target = frame_.Target;
  const net::SpawnRecord& spawn = entity.Spawn;
  const std::uint32_t generation = kit_.Skin().Data().Generation();
  // Filled by position, so the order must match the fields of Looks; two swapped bytes would still
  // compile. The generation of the game data is among them, so that the words are made anew when
  // it changes, though the entity stays the same.
  Looks looks{entity.UniqueId(), spawn.RefId,    generation,   spawn.Name, spawn.Level,
              spawn.JobSuit,     spawn.JobGrade, spawn.Rarity, spawn.Grade};
  // Comparing looks_ alone isn't enough, since Tick and ShowOwn change the view without touching
  // it. If 5 is selected, then nobody, then 5 again, looks_ still matches, but the view's id is 0
  // and the words are made anew.
  const bool same = target.UniqueId == entity.UniqueId() && looks == looks_;
  target.Hp = entity.Dead ? 0 : entity.Hp;
  target.MaxHp = entity.MaxHp;
  // Buffs and states can change while the looks stay the same, so they are gathered before the
  // early return. The abnormal states come first, then the buffs of skills.
  target.Buffs.clear();
  world::EachAbnormalState(
      around_.Entities->States.BitsOf(entity.UniqueId()),
      [&target](const auto& state) { target.Buffs.push_back({.State = &state}); });
  for (const net::SpawnBuff& buff : spawn.Buffs) target.Buffs.push_back({.SkillId = buff.SkillId});
  if (same) return;
  looks_ = std::move(looks);

  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  const gamedata::ObjectRow* row = data.ObjectById(spawn.RefId);
  target.UniqueId = entity.UniqueId();
  target.Kind = entity.Kind();
  target.Own = false;
  target.Name = NameOf(entity);
  // A character's level comes from its spawn record, anybody else's from the object row, or is 0
  // without a row.
  target.Level = target.Kind == EntityKind::Character ? spawn.Level : row ? row->Level : 0;
  target.European = row && row->Country == gamedata::ObjectRow::Origin::European;
  target.Job = spawn.JobSuit;
  target.JobGrade = spawn.JobGrade;
  target.JobTitle.clear();
  // The check keeps the index within the array: job 3 takes Jobs[2], and 0 or anything above 3
  // leaves the title empty.
  if (target.Job >= 1 && target.Job <= 3) {
    constexpr std::string_view Jobs[] = {"Trader", "Thief", "Hunter"};
    target.JobTitle = hud::WordOf(kit_.Skin().Data(), Jobs[target.Job - 1]);
  }
  target.Rank.clear();
  if (target.Kind == EntityKind::Monster) ShowRank(entity, target);
}

void TargetWatch::ShowRank(const world::EntityRecord& monster, hud::TargetView& target) const {
  const world::MonsterRarity* rarity = world::RarityOf(monster.Spawn.Rarity);
  // An unknown rarity ends it here, so such a monster gets neither a rank nor the word for a
  // strong one.
  if (!rarity) return;
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  target.RankIcon = rarity->Kind;
  target.Rank = data.LookUpTextOr(rarity->TextKey, rarity->Otherwise);
  if (world::IsPartyMonster(monster.Spawn.Rarity))
    target.Rank.append(" ").append(data.LookUpTextOr("UIIT_STT_PARTYMOB_TARGET", "(Party)"));
  // This puts a word before the name that Show has just set, so it must run after that and once
  // for each rebuilding; otherwise the words would pile up.
  if (world::GradeIsStrong(monster.Spawn.Grade))
    target.Name = std::string(data.LookUpTextOr("UIIT_STT_MOB_STRONG", "")) + " " + target.Name;
}

void TargetWatch::ShowOwn() {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  hud::TargetView& target = frame_.Target;
  // Without an own character's state the view stays as it was.
  if (!own) return;
  target.UniqueId = own->UniqueId;
  target.Kind = EntityKind::Character;
  target.Own = true;
  target.Name = own->Name;
  target.Level = own->Level;
  target.Hp = own->Hp;
  target.MaxHp = own->MaxHp;
  target.Job = 4;
  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  const gamedata::ObjectRow* row = data.ObjectById(own->RefObjId);
  target.European = row && row->Country == gamedata::ObjectRow::Origin::European;
  target.Buffs.clear();
}

}  // namespace features
