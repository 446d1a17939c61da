/*
 * Plays effect files and item looks on the own character. The two effect functions start an effect
 * and hand back EndOf, which ends it if it is still running; item looks and footprints are merely
 * set off and have nothing to take back. Each switch waits a while after the world is entered
 * before it shows anything. Several items are shown in turn by a routine.
 */
#include "devtools/staging/effect_staging.h"

#include <fmt/format.h>

#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "features/items/item_look.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "render/scene/footprints.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Vec3;
using render::EffectPlayer;

namespace {

// Seconds.
constexpr double BeforeEffect = 1.5, BeforeShow = 13, BeforeItems = 3, EachItem = 6;
// For "-fakeefp" alone; "-showefp" sets no end.
constexpr float EffectLasts = 4;

// The handle turns false once the effect is gone, as when its seconds ran out before this is
// called. It also takes null, so callers needn't check whether the effect was made.
TakeBack EndOf(EffectPlayer* effect) {
  return [effect = engine::Handle<EffectPlayer>(effect)] {
    if (effect) EffectPlayer::EndEffect(&effect->Owner());
  };
}

// "ITEM_CH_SWORD_01_A,ITEM_ETC_HP_POTION_01", one after another.
engine::Routine ShowItems(const Stage& stage, std::string names) {
  // The names are pieces of the routine's own string and stay valid across the waits; a reference
  // to the caller's text might not.
  for (const std::string_view name : engine::Split(names, ',')) {
    StageItemLook(stage, engine::Trim(name));
    co_await engine::Seconds(EachItem);
  }
}

}  // namespace

TakeBack StageEffect(const Stage& stage, const std::string& file, float higher, float seconds) {
  auto* effect = EffectPlayer::PlayEffect(stage.Get<render::EffectStore>(), file,
                                          stage.Player().Owner(), 1, Vec3(0, higher, 0));
  if (!effect) engine::Log("[fakeefp] not loaded " + file);
  // At 0 seconds no end is set, and the effect is left to the TakeBack.
  if (effect && seconds > 0) effect->EndEffectAfter(seconds);
  return EndOf(effect);
}

TakeBack StageEffectBehind(const Stage& stage, const std::string& file) {
  // Without a body there is no root to hang the effect on; that is logged as "not made", just like
  // a file that fails to load.
  const world::BodyModel* body = stage.Player().Body.get();
  auto* effect = body ? EffectPlayer::PlayEffect(stage.Get<render::EffectStore>(), file,
                                                 body->Root(), 1, Vec3(0, 10, -25))
                      : nullptr;
  engine::LogGame(fmt::format("Show effect {}: {}", file, effect ? "made" : "not made"));
  return EndOf(effect);
}

void StageItemLook(const Stage& stage, std::string_view codeName) {
  const gamedata::ObjectRow* item = stage.Data().ObjectByCodeName(codeName);
  engine::LogGame(item ? fmt::format("FAKEITEMEFFECT {} ref {} type word 0x{:04x}", codeName,
                                     item->Id, item->TypeWord())
                       : fmt::format("FAKEITEMEFFECT {} not in itemdata", codeName));
  // A code name that isn't in the data is logged above and shows nothing.
  if (item)
    stage.Get<features::ItemLookShow>().ShowItemLook(stage.Entities().OwnUniqueId, item->Id);
}

void AddEffectStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Details({"-fakeefpy"});
  stage.Scene(
      "-fakeefp", WorldEntered,
      [&stage](const Words& words) {
        // The default is written as 0.0f so that the height is read as a float.
        return StageEffect(stage, words.Value(), words.NumberOr("-fakeefpy", 0.0f), EffectLasts);
      },
      BeforeEffect);
  stage.Scene(
      "-showefp", WorldEntered,
      [&stage](const Words& words) { return StageEffectBehind(stage, words.Value()); }, BeforeShow);
  stage.Scene(
      "-fakefootprints", WorldEntered,
      [&stage] {
        // Without the footprints service nothing happens.
        if (auto* prints = stage.Entities().FindService<render::Footprints>())
          prints->StampFootprints(stage.Player());
      },
      BeforeShow);
  stage.Scene(
      "-fakeitemeffect", WorldEntered,
      [&stage](const Words& words) { return ShowItems(stage, words.Value()); }, BeforeItems);
}

}  // namespace devtools
