/*
 * Plays effect files and item looks on the own character for launch switches that fire when the
 * world is entered. Each acting switch hands its text value to one of three routines, which the
 * player controller runs; without a controller nothing starts. The routines wait first, then play,
 * and write to the log what could not be played or what was found.
 */
#include "devtools/staging/staged_effects.h"

#include <fmt/format.h>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "engine/core/routine.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "features/items/item_look.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Vec3;
using world::PlayerController;

namespace {

// Seconds.
constexpr double BeforeEffect = 1.5, BeforeShow = 13, BeforeItems = 3, EachItem = 6;
constexpr float EffectLasts = 4;

// The file name is taken by value because the routine goes on after the switch callback, and the
// string it was given, are gone.
engine::Routine PlayFile(app::TornvaleApp& app, PlayerController& own, std::string file) {
  co_await engine::Seconds(BeforeEffect);
  const Vec3 offset(0, app.Switches.SwitchNumber("-fakeefpy", 0), 0);
  auto* effect = render::EffectPlayer::PlayEffect(app.Features.Get<render::EffectStore>(), file,
                                                  own.Owner(), 1, offset);
  // A null effect means nothing was made, so there is nothing to end and only the log tells of it.
  if (effect)
    effect->EndEffectAfter(EffectLasts);
  else
    engine::Log("[fakeefp] not loaded " + file);
}

engine::Routine ShowFile(app::TornvaleApp& app, PlayerController& own, std::string file) {
  co_await engine::Seconds(BeforeShow);
  // Without a model the right side is not evaluated, so PlayEffect is not called and the log says
  // "not made".
  const bool made =
      own.Model() && render::EffectPlayer::PlayEffect(app.Features.Get<render::EffectStore>(), file,
                                                      own.Model()->Root(), 1, Vec3(0, 10, -25));
  engine::Log(fmt::format("[Tornvale] Show effect {}: {}", file, made ? "made" : "not made"));
}

// "ITEM_CH_SWORD_01_A,ITEM_ETC_HP_POTION_01", one after another.
engine::Routine ShowItems(app::TornvaleApp& app, PlayerController& own, std::string names) {
  co_await engine::Seconds(BeforeItems);
  for (const std::string_view name : engine::Split(names, ',')) {
    const auto& data = app.Features.Get<gamedata::GameDataContext>();
    const gamedata::ObjectRow* item = data.Data()->ObjectByCodeName(engine::Trim(name));
    engine::Log(item ? fmt::format("[Tornvale] FAKEITEMEFFECT {} ref {} type word 0x{:04x}", name,
                                   item->Id, item->TypeWord())
                     : fmt::format("[Tornvale] FAKEITEMEFFECT {} not in itemdata", name));
    if (item)
      app.Features.Get<features::ItemLookShow>().ShowItemLook(
          app.Features.Get<app::SessionOwner>().Registry()->OwnUniqueId, item->Id);
    // An unknown name takes its full turn too, so the timing depends only on the position in the
    // list: the third name comes 3 + 6 + 6 = 15 seconds after the start.
    co_await engine::Seconds(EachItem);
  }
}

}  // namespace

void AddEffectStaging(app::TornvaleApp& app) {
  // Has no action of its own: PlayFile reads it as the height of its effect, 0 if absent.
  app.Switches.Add({.Name = "-fakeefpy"});
  using Play = engine::Routine (*)(app::TornvaleApp&, PlayerController&, std::string);
  constexpr std::pair<const char*, Play> all[] = {
      {"-fakeefp", PlayFile}, {"-showefp", ShowFile}, {"-fakeitemeffect", ShowItems}};
  for (const auto& [name, play] : all)
    app.Switches.Add({.Name = name,
                      .At = app::SwitchMoment::WorldEntered,
                      .Act = [&app, play = play](const std::string& value) {
                        if (PlayerController* own = app.Features.Get<app::WorldEntry>().Player())
                          own->Start(play(app, *own, value));
                      }});
}

}  // namespace devtools
