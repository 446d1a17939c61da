/*
 * Puts effects on things as bodies put them on, and switches them all with one setting. The `Worn`
 * event leads to `Light`, which picks the table rows that fit the thing, and `Play` starts an
 * effect for each on the models shown. `Tick` compares the setting with the last one and turns the
 * effects collected in `playing_` on or off.
 */
#include "render/effects/item_effects.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_tuning.h"
#include "world/body/body_model.h"

namespace render {

using engine::Object;

ItemEffects::ItemEffects(world::ModelStore& models, EffectStore& effects,
                         std::function<bool()> wanted)
    : models_(models), effects_(effects), wanted_(std::move(wanted)) {
  worn_ = models_.Worn.Subscribe(
      [this](world::BodyModel* body, std::string_view code, int plus, const auto& models) {
        // `Thing` holds references into the event's arguments, so it must not be kept beyond this
        // call. The handler captures `this`, so the object must stay where it was made.
        Light({*body, code, plus, models});
      });
}

void ItemEffects::Tick() {
  const bool on = wanted_();
  if (on == on_) return;
  on_ = on;
  std::erase_if(playing_, [](const auto& effect) { return !effect; });
  for (const auto& effect : playing_) effect->SetActive(on);
  engine::LogGame(fmt::format("item effects {}: {} item(s)", on ? "on" : "off", playing_.size()));
}

void ItemEffects::Light(const Thing& thing) {
  const gamedata::GameSnapshot* data = models_.Data();
  if (!data) return;
  const gamedata::ObjectRow* row = data->Reference->ObjectByCodeName(thing.Code);
  if (!row) return;
  const std::string kind = fmt::format("{}:{}", row->TypeId3, row->TypeId4);
  // Rows are looked up under the code name and under the kind, such as "6:2", and those of both
  // play. A higher plus only displaces rows under the same key.
  for (const std::string_view key : {thing.Code, std::string_view(kind)}) {
    // Of those on one bone, the one for the highest plus that is reached.
    const auto rows = data->Reference->ItemEffects->Of(key);
    for (const gamedata::ItemEffectRow& one : rows) {
      const bool reached = one.PlusFrom <= thing.Plus;
      // With rows from 3, 5 and 7 on one bone, a plus of 6 plays the one from 5. Rows with an
      // equal `PlusFrom` don't displace each other.
      const bool passed = std::ranges::any_of(rows, [&](const gamedata::ItemEffectRow& other) {
        return other.Bone == one.Bone && other.PlusFrom > one.PlusFrom &&
               other.PlusFrom <= thing.Plus;
      });
      if (reached && !passed) Play(thing, one);
    }
  }
}

void ItemEffects::Play(const Thing& thing, const gamedata::ItemEffectRow& row) {
  bool found = false;
  for (const world::ShownModel& model : thing.Models) {
    Object* const node = row.Bone.empty() ? &model.Base() : model.FindOwnNode(row.Bone);
    if (!node) continue;
    // Set before playing, so that the log line below means a missing bone and not an effect that
    // didn't start.
    found = true;
    EffectPlayer* const player =
        EffectPlayer::PlayEffect(effects_, row.Effect, *node, 1, engine::Vec3(0), ItemEffectSight);
    if (!player) continue;
    player->Of = thing.Body;
    player->OnlyWithBody = true;
    // Effects are made even while switched off, so that `Tick` has them at hand when they are
    // wanted again.
    player->Owner().SetActive(on_);
    // Handles of effects that are gone are swept out only when the list would have to grow, not on
    // every call.
    if (playing_.size() == playing_.capacity())
      std::erase_if(playing_, [](const auto& effect) { return !effect; });
    playing_.emplace_back(player->Owner());
  }
  if (!found) engine::LogGame(fmt::format("item effect {}: no bone {}", thing.Code, row.Bone));
}

}  // namespace render
