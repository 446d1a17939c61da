/*
 * Holds both maps and the name of the land against what the session and the world's entities say,
 * and fails the witness where they differ. Three of the rules go through LookAtMaps, which spaces
 * the looks and finds hud, maps, world and player before it calls them; the one for the land's
 * name runs in each frame itself, as it has to catch the change from one land to the next. A rule
 * sets up its hooks on the witness and returns, and what it remembers between frames lives in
 * their closures.
 */
#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <map>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "engine/gui/gui_system.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/minimap/minimap.h"
#include "hud/windows/map/world_map_window.h"
#include "login/world_loading.h"
#include "net/guard/map_pings.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/region_place.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

// A mark counts as the one looked for if it lies less than this away: for somebody at 100,100 one
// at 101,101 is found, 1.41 off, and one at 102,100 isn't.
constexpr float Near = 2;  // points of the map: between two frames

hud::GameHud* HudOf(Witness& see) {
  return see.Client.Get<app::WorldHud>().Hud();
}

// Looks every so many seconds, once it has been quiet for a while, and not below ground.
void LookAtMaps(Witness& see, double every, std::function<void(hud::GameHud& hud)> look) {
  // Apart from pauses, `next` moves on only when a look is made. One that was held up is therefore
  // made in the first frame that allows it, not a whole period later.
  see.EachFrame([&see, every, look = std::move(look), next = 0.0]() mutable {
    hud::GameHud* hud = HudOf(see);
    if (see.Client.Engine().Phone().IsPaused()) next = see.Now() + 1;  // nobody looks at a map
    if (see.Now() < next || !see.IsQuiet() || !hud || !hud->Minimap || !hud->WorldMap) return;
    const world::Surroundings& around = hud->World();
    // The callbacks follow hud, maps and world without asking again, so these guards have to stay
    // ahead of the call.
    if (!around.World || !around.Player || around.World->IsDungeon()) return;
    next = see.Now() + every;
    look(*hud);
  });
}

// Each of his party who is on the same land, wherever he is, on both maps.
void ShowsHisMates(Witness& see) {
  LookAtMaps(see, 3, [&see](hud::GameHud& hud) {
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const world::Surroundings& around = hud.World();
    if (!own.Party->InParty) return;
    std::vector<hud::MapMark> marks;
    hud.WorldMap->Around(marks);
    const auto mates = hud.Minimap->MinimapMates();
    for (const net::PartyMember& mate : own.Party->Members) {
      const net::Place& told = mate.Position;
      // Such a mate has no place that could be held against the marks of this land, or is the
      // player himself.
      if (mate.Name == own.Name || mate.WorldId != own.WorldId || told.Region == 0 ||
          told.InDungeon())
        continue;
      // The told X and Z belong to the mate's own region, so the frame is made from that one and
      // not from the player's.
      const world::MapFrame frame{world::RegionPlace::Of(told.Region)};
      engine::Vec2 at = frame.GameCoordinates({told.X, 0, told.Z});
      // Where the mate is in view, the entity's position takes the place of the told one. If he is
      // hidden there, neither map is judged for him.
      if (const auto* inView = around.Entities->Entities.Find(mate.UniqueId)) {
        if (inView->Hidden()) continue;
        at = around.World->GameCoordinates(inView->Position);
      }
      // Copies `at`, so it has to be made after the position in view has replaced the told one.
      const auto isThere = [at](const auto& mark) { return glm::distance(mark.At, at) < Near; };
      // Marks of the minimap are matched by place alone: two mates who stand together are both
      // satisfied by a single mark.
      if (std::ranges::none_of(mates, isThere))
        see.Fail(fmt::format("{} of his party is at {:.0f},{:.0f}, and not on the minimap",
                             mate.Name, at.x, at.y));
      // Here the label has to be his name as well, so a mate beside him can't stand in for him.
      if (std::ranges::none_of(marks, [&](const hud::MapMark& mark) {
            return mark.Label == mate.Name && isThere(mark);
          }))
        see.Fail(fmt::format("{} of his party is at {:.0f},{:.0f}, and not on the map", mate.Name,
                             at.x, at.y));
    }
  });
}

// Whoever lives and is in view.
void ShowsWhoIsNear(Witness& see) {
  LookAtMaps(see, 10, [&see](hud::GameHud& hud) {
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    std::vector<hud::MapMark> marks;
    hud.WorldMap->Around(marks);
    hud.World().Entities->Entities.Each([&](const world::EntityRecord& one) {
      using enum net::EntityKind;
      const bool belongs = one.Kind() == Character || one.Kind() == Npc || one.Kind() == Monster;
      // Marks are found by id and not by place, so it doesn't matter how far somebody has walked
      // since they were made.
      const bool shows =
          std::ranges::find(marks, std::int64_t{one.UniqueId()}, &hud::MapMark::Id) != marks.end();
      // Of his own party each shows, whatever has become of him.
      const bool mate = std::ranges::find(own.Party->Members, one.UniqueId(),
                                          &net::PartyMember::UniqueId) != own.Party->Members.end();
      // Equal means wrong: dead and shown, or alive and missing. Somebody alive who shows gives
      // true against false, and passes.
      if (belongs && !one.Hidden() && !mate && shows == one.Dead)
        see.Fail(fmt::format("{} {} is {}, and {} on the map", one.CodeName, one.UniqueId(),
                             one.Dead ? "dead" : "near", shows ? "shows" : "doesn't show"));
    });
  });
}

// A place that somebody points at shows for as long as he has said, until he points at another.
void ShowsWhatOthersPointAt(Witness& see) {
  struct Ping {
    engine::Vec2 At;
    double Until;
  };
  // Pings belong to the character who heard them; another name in the session empties the list.
  struct Known {
    std::map<std::string, Ping> All;
    std::string Whose;  // that hears of them
  };
  const auto known = std::make_shared<Known>();
  // Runs before a ping is stored as well as before the maps are judged, so what a former character
  // heard is never mixed with the new one's.
  const auto look = [&see, known] {
    const std::string& own = see.Client.Session().OwnCharacter().Name;
    if (std::exchange(known->Whose, own) != own) known->All.clear();
  };
  // The key joins kind and sender, so a second ping of the same sender replaces his first, while
  // one to the party and one to the guild stand side by side. With 5000 ms, heard at 100, it lasts
  // until 105.
  const auto hear = [&see, known, look](const net::MapPing& ping, std::string_view kind) {
    look();
    known->All[std::string(kind) + ping.Sender] = {{ping.X, ping.Y},
                                                   see.Now() + ping.Milliseconds / 1000.0};
  };
  see.Hears<net::PartyPinged>([hear](const auto& ping) { hear(ping, "party "); });
  see.Hears<net::GuildPinged>([hear](const auto& ping) { hear(ping, "guild "); });
  LookAtMaps(see, 2, [&see, known, look](hud::GameHud& hud) {
    look();
    constexpr double Moment = 1;
    const auto shown = hud.WorldMap->Pings();
    // Leaves a second of slack on both sides of the end: a ping until 105 has to show before 104,
    // may show or not up to 106, and is forgotten after that.
    std::erase_if(known->All,
                  [&see](const auto& one) { return one.second.Until < see.Now() - Moment; });
    for (const auto& [who, ping] : known->All)
      if (ping.Until > see.Now() + Moment && std::ranges::none_of(shown, [&](const auto& one) {
            return glm::distance(one.At, ping.At) < Near;
          }))
        see.Fail(fmt::format("{} has pointed at {:.0f},{:.0f}, which doesn't show", who, ping.At.x,
                             ping.At.y));
    // Only the number is compared, which catches marks that outlive their time or were never
    // replaced: with two remembered, a third one fails.
    if (shown.size() > known->All.size())
      see.Fail(
          fmt::format("{} places are pointed at, and {} show", known->All.size(), shown.size()));
  });
}

// The land that he is in has its name beside the minimap's; whoever comes to another one reads it
// across the screen, unless he has just come from there.
void NamesTheLand(Witness& see) {
  // Name is the land of the frame before, Awaited the name still to be read across the screen,
  // empty if none is due, and Left tells when he went out of each land.
  struct Land {
    std::string Name, Awaited;
    std::map<std::string, double> Left;
    double Since = 0;  // nothing covers it
  };
  const auto land = std::make_shared<Land>();
  see.EachFrame([&see, land] {
    hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->World().World || !hud->World().Player) return;
    const auto& data = see.Client.Get<gamedata::GameDataContext>();
    const world::WorldTerrain& world = *hud->World().World;
    // A dungeon's id is looked up in the same table as the regions of the open land.
    const std::uint16_t region =
        world.IsDungeon() ? world.DungeonId() : world.RegionOf(hud->World().Player->Position).Id();
    const gamedata::RegionRow* row = data.Data().Regions->Find(region);
    // The text is copied in this very statement, as the empty row that stands in for a missing one
    // ends with it.
    const std::string name(data.LookUpText((row ? *row : gamedata::RegionRow()).ZoneKey));
    if (see.IsQuiet() && hud->ZoneName != name)
      see.Fail(fmt::format("He is in {}, and reads {}", name, hud->ZoneName));
    if (name != land->Name) {
      constexpr double Remembered = 130;
      const auto left = land->Left.find(name);
      // Back in a land after 100 s he needn't read its name again; after 140 s, which is more than
      // 130, he has to.
      const bool fresh = left == land->Left.end() || see.Now() - left->second > Remembered;
      // The exchange hands over the old name as the key, so it is the land he leaves that gets the
      // time.
      land->Left[std::exchange(land->Name, name)] = see.Now();
      // A land without a row or without a text of its own has nothing to show across the screen.
      land->Awaited = fresh && row && !data.Data().Text(row->ZoneKey).empty() ? name : "";
      land->Since = see.Now();
    }
    if (land->Awaited.empty()) return;
    const bool covered = hud->UiHidden || hud->SceneShows || hud->Notices->DrawnAt.width > 0 ||
                         see.Client.Get<login::WorldLoading>().Builds ||
                         see.Client.Engine().Interface().Alone || !see.IsQuiet() ||
                         !see.Client.Get<world::ViewState>().IsSeen();
    // Covered for a single frame, the name is given up for this visit, not put off.
    if (covered) return land->Awaited.clear();
    if (see.Now() - land->Since < 1.5) return;
    // The place is judged with the words, so the same name elsewhere in the picture doesn't count:
    // a centre at 690 will do, one at 705 won't.
    const auto picture = see.Client.Engine().Interface().RepaintAgain();
    constexpr float Middle = 640, High = 200;
    if (std::ranges::none_of(picture, [&](const engine::GuiShown& one) {
          return one.What == land->Awaited && std::abs(one.At.Center().x - Middle) < 60 &&
                 one.At.y < High;
        }))
      see.Fail(fmt::format("He comes to {}, and doesn't read its name", land->Awaited));
    // One look settles it, found or not; otherwise the same miss would be reported frame after
    // frame.
    land->Awaited.clear();
  });
}

constexpr Rule Rows[] = {ShowsHisMates, ShowsWhoIsNear, ShowsWhatOthersPointAt, NamesTheLand};

}  // namespace

std::span<const Rule> MapRules() {
  return Rows;
}

}  // namespace dice
