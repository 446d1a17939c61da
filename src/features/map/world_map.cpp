/*
 * Gathers the marks that the world map window draws over the open land. The window calls Around,
 * which adds the entities in view, then the party, then the quest signs, into one list; OwnPlace
 * gives the own character's position and facing apart from these. The order matters, since the
 * party's marks replace those of mates already added from view. In a dungeon both callbacks give
 * nothing.
 */
#include "features/map/world_map.h"

#include <algorithm>
#include <optional>

#include "features/map/map_points.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/hud_kit.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

using hud::WorldMapWindow;
using net::EntityKind;

constexpr float NameZoom = 1.6f;
constexpr int Unique = 3;  // rarity
constexpr std::string_view TownsPeople = "interface/minimap/mm_sign_npc";

// None for what the map doesn't show.
std::optional<hud::MapMark> MarkOf(const world::EntityRecord& entity) {
  const auto mark = [](std::string_view picture, WorldMapWindow::Layers layer) {
    return hud::MapMark{.Picture = picture, .LabelZoom = NameZoom, .Layer = layer};
  };
  switch (entity.Kind()) {
    case EntityKind::Character:
      return mark("interface/minimap/mm_sign_otherplayer", WorldMapWindow::People);
    case EntityKind::Npc:
      return mark(TownsPeople, WorldMapWindow::People);
    case EntityKind::Monster:
      // Only the low four bits tell the rarity: 0x13 & 0xF is 3 and so counts as unique, while
      // 0x12 gives 2 and gets the common sign.
      return mark((entity.Spawn.Rarity & 0xF) == Unique ? "interface/minimap/mm_sign_unique"
                                                        : "interface/minimap/mm_sign_monster",
                  WorldMapWindow::Monsters);
    default:
      return std::nullopt;
  }
}

// Each stands there once, also while he is in view.
void AddMates(const world::Surroundings& around, const net::OwnCharacterState& own,
              std::vector<hud::MapMark>& marks) {
  EachMate(around, own, [&](const net::PartyMember& mate, engine::Vec2 at) {
    // A mate in view already has a mark as a character under the same id. It must go first, or he
    // would stand there twice with two pictures. This works only once the entities have been
    // added.
    std::erase_if(marks, [&](const hud::MapMark& mark) { return mark.Id == mate.UniqueId; });
    marks.push_back({.At = at,
                     .Picture = "interface/minimap/mm_sign_party",
                     .Label = mate.Name,
                     .Id = mate.UniqueId,
                     .Size = 24,
                     .Layer = WorldMapWindow::People});
  });
}

}  // namespace

WorldMap::WorldMap(hud::HudKit& kit) : kit_(kit), window_(kit) {
  // All three conditions are checked at each call, since the surroundings are empty until OnWorld
  // has come.
  window_.OwnPlace = [this]() -> std::optional<hud::MapView::Person> {
    if (!around_.World || !around_.Player || around_.World->IsDungeon()) return std::nullopt;
    return hud::MapView::Person{around_.World->GameCoordinates(around_.Player->Position),
                                around_.Player->Facing.Degrees};
  };
  // The game data is bound by reference once, here, while the surroundings are read anew through
  // this object at each call.
  window_.Around = [this, &data = kit.Skin().Data()](std::vector<hud::MapMark>& marks) {
    if (!around_.World || !around_.Entities || around_.World->IsDungeon()) return;
    around_.Entities->Entities.Each([&](const world::EntityRecord& entity) {
      // The dead and the hidden are dropped before their kind is looked at; kinds without a
      // picture drop out in MarkOf.
      auto mark = entity.Dead || entity.Hidden() ? std::nullopt : MarkOf(entity);
      if (!mark) return;
      mark->At = around_.World->GameCoordinates(entity.Position);
      mark->Label = world::ShownNameOf(entity.Spawn, data.Data());
      mark->Id = entity.UniqueId();
      marks.push_back(std::move(*mark));
    });
    // Whoever comes last has his name first: the town's people, and those with a quest.
    std::ranges::stable_partition(
        marks, [](const hud::MapMark& mark) { return mark.Picture != TownsPeople; });
    // Entities in view need no own character, so their marks remain even when the callback ends
    // here.
    const net::OwnCharacterState* own = kit_.OwnCharacter();
    if (!own) return;
    AddMates(around_, *own, marks);
    AddQuestSigns(*own, marks);
  };
}

// Each under its name: the quest's where a field or a door is meant, else that of whoever waits.
void WorldMap::AddQuestSigns(const net::OwnCharacterState& own, std::vector<hud::MapMark>& marks) {
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  for (const net::QuestMapMark& sign : own.QuestMarks) {
    const auto* inView = around_.Entities->Entities.Find(sign.EntityId);
    // Three things leave a sign out: the mark itself doesn't show, its entity is in view but
    // hidden, or its reported place lies outside the loaded world.
    const auto at = sign.Shows() ? PointOf(around_, inView, sign.Position) : std::nullopt;
    if (!at) continue;
    // A RefId without an object row means that nobody waits there, and the label then comes from
    // the quest found at that point.
    const gamedata::ObjectRow* somebody = data.Data().ObjectById(sign.RefId);
    marks.push_back({.At = *at,
                     .Picture = "interface/minimap/mm_sign_questnpc",
                     .Label = somebody ? std::string(data.LookUpText(somebody->NameKey))
                                       : NameOfQuestAt(data, own, *at),
                     .Ink = hud::ink::Saffron,
                     .Size = 24,
                     .Layer = WorldMapWindow::LayerCount});
  }
}

void WorldMap::OnHud(hud::GameHud& hud) {
  hud.WorldMap = window_;
}

}  // namespace features
