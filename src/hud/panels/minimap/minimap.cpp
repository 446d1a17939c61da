/*
 * Draws a round map around the own character, with signs for entities, quests, party mates and
 * pings, and hears taps on the map and its buttons. Step, apart from drawing, moves the zoom
 * toward its target and composes the picture of the land; Draw then puts the layers over each
 * other and handles input. Distances come in three measures: world lengths, points of the game's
 * coordinates, and units of the panel. MinimapRegionPx, the width of a region on the map, ties
 * them together, so a change of zoom moves land and signs alike. The vertical axis is turned round
 * wherever a point of the map becomes a place on the panel, or back.
 */
#include "hud/panels/minimap/minimap.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/picture_buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"
#include "world/entities/entity_manager.h"
#include "world/entities/monster_rarity.h"
#include "world/player/player_controller.h"
#include "world/terrain/region_place.h"
#include "world/terrain/world_terrain.h"

namespace hud {

using engine::Align;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr Rect Window{0, 0, 140, 184}, Disc{14, 57, 105, 105};
constexpr float Rim = 47;  // where signs of what is farther away stand
constexpr float OwnSign = 20;
constexpr float PointSize = 10;  // of the map, in the world

Rect SquareAt(Vec2 middle, float side) {
  return {middle.x - side / 2, middle.y - side / 2, side, side};
}

}  // namespace

Minimap::Minimap(HudKit& kit) : HudPanel("Minimap", kit), image_(skin_.Data().Textures()) {}

void Minimap::Step(double now, double seconds) {
  AnimateMinimapZoom(seconds);
  // The zoom has moved already, so the picture is made for the same scale that the signs use.
  if (Around.World && Around.Player)
    image_.Compose(*Around.World, Around.Player->Position, kit_.MinimapRegionPx, now);
}

void Minimap::AnimateMinimapZoom(double seconds) {
  constexpr double ASecond = 50, AtOnce = 150;
  // At most 50 a second and 150 in one step: 0.1 seconds allow 5. The clamp below takes a smaller
  // rest whole, so the zoom never overshoots. Negative time counts as none.
  const auto step = static_cast<float>(std::min(std::max(0.0, seconds) * ASecond, AtOnce));
  const float way = kit_.MinimapRegionPxTarget - kit_.MinimapRegionPx;
  kit_.MinimapRegionPx += std::clamp(way, -step, step);
}

// World and Player must be there, here and in all that calls this; Draw tests both once for them.
Vec2 Minimap::OwnPoint() const {
  return Around.World->GameCoordinates(Around.Player->Position);
}
float Minimap::UnitsPerPoint() const {
  return kit_.MinimapRegionPx / world::RegionPlace::Size * PointSize;
}

Rect Minimap::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(screen.HudUnit());
  // Touches are kept from what lies behind down to 162 only, though the window's picture reaches
  // to 184.
  gui.Block({0, 0, Window.width, 162});
  const bool placed = Around.World && Around.Player;
  // The order makes the layers: land, entities and quest signs lie beneath the window's picture,
  // the own sign, pings and mates above it.
  if (gui.Repainting()) {
    if (placed) DrawLand(gui);
    skin_.Draw(gui, "interface/minimap/mm_window", Window);
    if (placed) {
      const auto turned = gui.Turn(Around.Player->Facing.Degrees, Disc.Center());
      skin_.Draw(gui, "interface/minimap/mm_sign_character", SquareAt(Disc.Center(), OwnSign));
    }
    if (placed) DrawPings(gui);
    if (placed) DrawMates(gui);
    DrawTitle(gui);
  }
  if (placed) HandleMinimapTap(gui);
  DrawButtons(gui);
  return MapPanelRect({{at.x, at.y}, screen.HudUnit()}, Window);
}

void Minimap::DrawLand(engine::Gui& gui) {
  disc_.Draw(gui, image_.Picture(), Disc, skin_.Picture("interface/minimap/mm_alpha"));
  DrawEntities(gui);
  DrawQuestSigns(gui);
}

std::string_view Minimap::MinimapSignFor(const world::EntityRecord& entity) const {
  switch (entity.Kind()) {
    case net::EntityKind::Character:
      // When MinimapMates is bound, DrawMates puts the party's signs on top later, so members need
      // none of their own here.
      return !MinimapMates && IsPartyMember(entity.Spawn.Name)
                 ? "interface/minimap/mm_sign_party"
                 : "interface/minimap/mm_sign_otherplayer";
    case net::EntityKind::Monster:
      return world::IsUniqueRarity(entity.Spawn.Rarity) ? "interface/minimap/mm_sign_unique"
                                                        : "interface/minimap/mm_sign_monster";
    case net::EntityKind::Npc:
      return "interface/minimap/mm_sign_npc";
    case net::EntityKind::Pet:
      return "interface/minimap/mm_sign_animal";
    default:
      // No sign: FindSigns leaves out an entity with an empty name.
      return {};
  }
}

void Minimap::FindSigns() {
  signs_.clear();
  // A crowd has few pictures: each is looked up once.
  struct Known {
    std::string_view Name;
    engine::Handle<engine::Texture> Picture;
  };
  // Six slots are enough for the six names that MinimapSignFor can answer. They fill from the
  // front, so the first empty one ends the search; with none left, the picture is looked up
  // directly.
  std::array<Known, 6> pictures;
  const auto pictureOf = [&](std::string_view name) {
    const auto known = std::ranges::find_if(
        pictures, [&](const Known& one) { return one.Name.empty() || one.Name == name; });
    if (known == pictures.end()) return skin_.Picture(name);
    if (known->Name.empty()) *known = {name, skin_.Picture(name)};
    return known->Picture;
  };
  const Vec2 own{Around.Player->Position.x, Around.Player->Position.z};
  const std::uint32_t ownId = Around.Entities->OwnUniqueId;
  // The radius of the disc turned into a world length, to compare with positions directly.
  const float reach = Disc.width / 2 * world::RegionPlace::Size / kit_.MinimapRegionPx;
  Around.Entities->Entities.Each([&](const world::EntityRecord& entity) {
    const Vec2 at{entity.Position.x, entity.Position.z};
    if (glm::distance(at, own) > reach || entity.Hidden() || entity.Dead) return;
    // The character's own pets and the like get no sign.
    if (entity.Spawn.HasOwner && entity.Spawn.OwnerId == ownId) return;
    const std::string_view name = MinimapSignFor(entity);
    if (const auto picture = name.empty() ? nullptr : pictureOf(name))
      signs_.push_back({at, static_cast<float>(picture->Width()), picture});
  });
}

void Minimap::DrawEntities(engine::Gui& gui) {
  if (!Around.Entities) return;
  // Until the next look nobody gets farther than a pixel of this map.
  constexpr double Gap = 0.1;
  // Going through all entities is the costly part, so it is done at most ten times a second.
  // Between, the kept signs are still placed by the character's present position and so glide
  // along with the land.
  if (const double now = gui.RealTime(); now - foundAt_ >= Gap) {
    foundAt_ = now;
    FindSigns();
  }
  const float scale = kit_.MinimapRegionPx / world::RegionPlace::Size;
  // A little less than the radius to which FindSigns collects, 50.4 against 52.5 units, so signs
  // near the rim are at hand before they come into sight.
  const float reach = 0.48f * Disc.width;
  const engine::Vec3 own = Around.Player->Position;
  for (const EntitySign& sign : signs_) {
    const Vec2 offset{(sign.At.x - own.x) * scale, (own.z - sign.At.y) * scale};
    if (glm::dot(offset, offset) <= reach * reach)
      gui.Draw(sign.Picture, SquareAt(Disc.Center() + offset, sign.Size));
  }
}

void Minimap::DrawSign(engine::Gui& gui, Vec2 point, std::string_view sign,
                       std::string_view arrow) const {
  const Vec2 way = (point - OwnPoint()) * UnitsPerPoint();
  const Vec2 offset{way.x, -way.y};
  const float length = glm::length(offset);
  if (length < Rim) {
    skin_.Draw(gui, sign, SquareAt(Disc.Center() + offset, 16));
    return;
  }
  // Length is at least Rim here, so never zero. A point 94 units to the right is drawn in to 47.
  const Vec2 place = Disc.Center() + offset * (Rim / length);
  // Measured from straight up, clockwise, hence x before y: a point due right gives 90 degrees.
  const auto turned = gui.Turn(glm::degrees(std::atan2(way.x, way.y)), place);
  skin_.Draw(gui, arrow, SquareAt(place, 32));
}

void Minimap::DrawQuestSigns(engine::Gui& gui) const {
  for (const Vec2 point : QuestSignPoints())
    DrawSign(gui, point, "interface/minimap/mm_sign_questnpc",
             "interface/minimap/mm_sign_questarrow");
}

void Minimap::DrawMates(engine::Gui& gui) const {
  for (const MinimapMate& mate : MinimapMates())
    if (mate.Academy)
      DrawSign(gui, mate.At, "interface/minimap/mm_sign_apprenticeship",
               "interface/minimap/mm_sign_apprenticeshiparrow");
    else
      DrawSign(gui, mate.At, "interface/minimap/mm_sign_party",
               "interface/minimap/mm_sign_partyarrow");
}

void Minimap::DrawPings(engine::Gui& gui) const {
  constexpr float Size = 0.7f;
  for (const MapView::Ping& ping : MinimapPings()) {
    const Vec2 way = (ping.At - OwnPoint()) * UnitsPerPoint();
    Vec2 offset{way.x, -way.y};
    // Pings beyond the rim are drawn in to it but keep their look, unlike the other signs, which
    // become arrows.
    if (const float length = glm::length(offset); length > Rim) offset *= Rim / length;
    ping.Draw(gui, Disc.Center() + offset, Size);
  }
}

// They change with the area, never with the frame.
void Minimap::NameArea() {
  // Each dungeon counts its own from the first one on.
  const bool elsewhere =
      std::exchange(dungeon_, Around.World->DungeonId()) != Around.World->DungeonId();
  // Without a current area the last one stays, except after a change of dungeon, where its number
  // would mean something else.
  const int area = Around.World->CurrentArea().value_or(elsewhere ? 0 : area_);
  const gamedata::GameDataContext& data = skin_.Data();
  // The texts are looked up again only for another dungeon, another area or newly loaded data.
  if (!elsewhere && area == area_ && areaData_ == data.Generation()) return;
  area_ = area;
  areaData_ = data.Generation();
  const auto text = [&data](std::string_view key) {
    return key.empty() ? std::string() : std::string(data.LookUpTextOr(key, ""));
  };
  title_ = text(Around.World->AreaNameKey(area));
  floor_ = text(Around.World->AreaFloorKey(area));
}

void Minimap::DrawTitle(engine::Gui& gui) {
  if (Around.World) NameArea();
  DrawText(gui, {10, 7, 112, 15}, Around.World ? title_ : kit_.ZoneName,
           {.Size = 12.2f,
            .Ink = engine::Color::Rgb(0xF0D9A4),
            .At = Align::MiddleCenter,
            .Bold = true,
            .LeastSize = 9,
            .Effect = engine::GuiStyle::TextEffect::Shadow});
  // The title needs only the world, but the coordinates below need the player too.
  if (!Around.World || !Around.Player) return;
  const TextLook look{.Size = 10.6f, .At = Align::MiddleCenter};
  if (Around.World->IsDungeon()) {
    skin_.Draw(gui, "interface/minimap/mm_dungeonfloor", {1, 42, 32, 32});
    DrawText(gui, {1, 52, 32, 12}, floor_, look);
    return;
  }
  // The small addition keeps a value just short of a whole number from showing one less: 99.995
  // gives 100. Floor, unlike a plain cast, also rounds down below zero, so -0.5 gives -1.
  const Vec2 point = glm::floor(OwnPoint() + 0.01f);
  DrawText(gui, {8, 31, 56, 13}, ShortText("X:{:>3}", static_cast<int>(point.x)), look);
  DrawText(gui, {67, 31, 56, 13}, ShortText("Y:{:>3}", static_cast<int>(point.y)), look);
}

void Minimap::DrawButtons(engine::Gui& gui) {
  // They reach beyond their pictures, as fingers do, as far as the neighbours leave room.
  const auto button = [&](engine::GuiId id, Rect drawn, Rect heard, std::string_view picture) {
    // Asked on every event and before the picture is chosen, whose look depends on the button's
    // state.
    const bool pressed = gui.HitButton(id, heard);
    if (gui.Repainting()) gui.Draw(ButtonPicture(skin_, picture, StateOf(gui, id)), drawn);
    return pressed;
  };
  // Only the target changes here, within Farthest and Nearest; AnimateMinimapZoom brings the map
  // there.
  float& zoom = kit_.MinimapRegionPxTarget;
  // The areas that hear touch but do not overlap: this one begins at 106, where that of the other
  // zoom button ends.
  if (button("zoom in", {107, 136, 20, 20}, {106, 120, 34, 36}, "interface/minimap/mm_zoomin"))
    zoom = std::min(Nearest, zoom + ZoomStep);
  if (button("zoom out", {90, 152, 20, 20}, {76, 148, 30, 36}, "interface/minimap/mm_zoomout"))
    zoom = std::max(Farthest, zoom - ZoomStep);
  constexpr Rect Map{99, 47, 24, 24};
  if (button("map", Map, {94, 38, 46, 38}, "interface/minimap/mm_map_button")) ToggleWorldMap();
  gui.Hint(Map, skin_.TextOr("UIIT_STT_TOGGLE_WORLD_MAP", "Whole area map"));
}

// A tap is a press and a release inside the circle, at most 15.75 units apart; anything longer is
// a drag and does nothing.
void Minimap::HandleMinimapTap(engine::Gui& gui) {
  if (!gui.Hears("disc", Disc)) return;
  const engine::GuiEvent event = gui.Event();
  const Vec2 offset = gui.Pointer() - Disc.Center();
  const bool inside = glm::length(offset) <= Disc.width / 2;
  // A press in a corner of the square, outside the circle, is noted so far away that no release
  // can match it.
  if (event.Kind == engine::GuiEventKind::Press) pressedAt_ = inside ? offset : Vec2(1e9f);
  if (event.Kind == engine::GuiEventKind::Release && !event.Cancelled && inside &&
      glm::length(offset - pressedAt_) <= 0.15f * Disc.width)
    Tapped(OwnPoint() + Vec2(offset.x, -offset.y) / UnitsPerPoint());
  // Also for corners and drags, so that whatever the disc hears goes no further.
  gui.Use();
}

}  // namespace hud
