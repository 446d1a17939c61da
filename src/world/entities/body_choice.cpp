/*
 * Chooses model, scale and turn for something that spawns, from its table row and spawn record.
 * Items take their ground model, or gold's own; everybody else takes the row's model, which an
 * event look may replace for an NPC. Where a row lists several models, one is drawn by chance.
 */
#include "world/entities/body_choice.h"

#include <string_view>

#include "engine/core/random.h"
#include "engine/platform/texts.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/object_row.h"
#include "world/body/figure_size.h"

namespace world {

namespace {

constexpr std::string_view Gold = "res/item/etc/drop_ch_money_ing.bsr";

std::string_view OneOf(std::string_view models, engine::Random& dice) {
  // A single model returns here without a throw of the dice; "a;b" gives one of the two.
  if (models.find(';') == models.npos) return models;
  const auto variants = engine::Split(models, ';');
  return variants[static_cast<std::size_t>(dice.Integer(0, static_cast<int>(variants.size())))];
}

}  // namespace

bool BodyChoice::IsGold(const gamedata::ObjectRow& row) {
  return row.TypeId1 == 3 && row.TypeId2 == 3 && row.TypeId3 == 5 && row.TypeId4 == 0;
}

const gamedata::EventNpcLookRow* BodyChoice::EventLookOf(std::string_view npc,
                                                         const gamedata::GameSnapshot& data) {
  // The table is read once for each snapshot, told apart by its address. An empty one is set
  // first, so a missing file isn't tried again at every call.
  if (readFrom_ != &data) {
    readFrom_ = &data;
    eventNpcLooks_ = std::make_unique<EventLooks>();
    if (auto file =
            data.Texts ? data.Texts->TryOpenFile(gamedata::EventNpcLookRow::Path) : std::nullopt) {
      gamedata::TextTableReader table(std::move(*file));
      eventNpcLooks_ = std::make_unique<EventLooks>(table);
    }
  }
  return eventNpcLooks_->Find(npc);
}

BodyChoice::Look BodyChoice::Of(const net::SpawnRecord& spawn, const gamedata::ObjectRow* row,
                                const gamedata::GameSnapshot& data) {
  // Without a row the look stays as it begins, with no model chosen.
  if (!row) return {};
  Look look;
  if (spawn.Kind == net::EntityKind::Item) {
    if (IsGold(*row)) return {std::string(Gold)};
    const std::string_view models = row->GroundModel.empty() ? row->Model : row->GroundModel;
    if (!models.empty()) look.Model = "res/" + std::string(OneOf(models, dice_));
    return look;
  }
  std::string_view model = OneOf(row->Model, dice_);
  // Scales multiply: a row's size of 1.2 and an event's 0.5 together make 0.6 times the initial
  // scale.
  look.Scale *= row->Size();
  if (spawn.Kind == net::EntityKind::Character) look.Scale *= FigureSize(spawn.SizeByte);
  if (spawn.Kind == net::EntityKind::Npc)
    if (const auto* event = EventLookOf(row->CodeName, data)) {
      // Replaces the model drawn above and is taken whole, not split into variants.
      model = event->Model;
      look.Yaw = event->Yaw;
      look.Scale *= event->Scale;
    }
  if (!model.empty()) look.Model = "res/" + std::string(model);
  return look;
}

}  // namespace world
