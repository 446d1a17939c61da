/*
 * Draws the world map over the whole screen, with the route, the own place, names and signs, and
 * lets a place be chosen to walk to or to ping. `FindLand` works out once for each state of the
 * game data which pictures exist, and the area names follow from that. `Draw` refreshes what
 * moves, draws the map and then what lies over it, and deals with a tap on the map last.
 * `PickPoint` turns the same window into a question, whose marks replace the usual ones until it
 * closes. Places are held in points of the map, and sizes in window units.
 */
#include "hud/windows/map/world_map_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <map>
#include <utility>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/kit/window_frame.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr float Region = 192;                  // points of the map
constexpr int ZeroColumn = 135, ZeroRow = 92;  // whose corner is 0, 0
constexpr int Columns = 256, Rows = 128;
constexpr double RefreshTime = 0.5, ToldTime = 5;  // seconds
constexpr float ButtonWidth = 132, ButtonHeight = 40, Edge = 12, Filter = 44;
constexpr float FirstZoom = 3.6f;                  // a town fills most of the screen
constexpr float LineWidth = 360, LineHeight = 40;  // of what is said about a place or a way

// Column 136 and row 91 give 192, -192: one region past the zero column and one before the zero
// row.
Vec2 CornerOf(int column, int row) {
  return Vec2(column - ZeroColumn, row - ZeroRow) * Region;
}

// The sign that it is about, in a ring that is lit while such signs show.
bool DrawFilter(engine::Gui& gui, const SkinPainter& skin, Rect at, int layer, bool on) {
  using enum WorldMapWindow::Layers;
  // Read with the layer's number, so the words have to stand in the order of `Layers`.
  constexpr std::array<std::string_view, LayerCount> Words{"Areas", "Monsters", "People"};
  const auto number = static_cast<std::size_t>(layer);
  // A tap is reported before any painting, and the caller flips the layer. The passes that do not
  // paint have no more to do than this.
  if (gui.HitButton({"layer", number}, at)) return true;
  if (!gui.Repainting()) return false;
  DrawTouchDisc(gui, at, on);
  const auto faint = gui.Opacity(on ? 1 : 0.45f);
  const Vec2 middle = at.Center();
  // The wider line lies from 6 to 2 above the middle, the shorter from 2 to 6 below it.
  if (layer == Areas) {  // lines of writing
    for (const float wide : {20.0f, 12.0f})
      gui.Box({middle.x - wide / 2, middle.y - (wide > 15 ? 6 : -2), wide, 4},
              {.Fill = ink::Linen, .Radius = 2});
  } else {
    constexpr float Radius = 8;
    gui.Box({middle.x - Radius, middle.y - Radius, 2 * Radius, 2 * Radius},
            {.Fill = layer == Monsters ? engine::Color::Rgb(0xFF7A5C) : ink::Linen,
             .Line = ink::Sunk,
             .LineWidth = 1.6f,
             .Radius = Radius});
  }
  // The word ends 8 before the ring and grows to the left, so its length does not shift the column
  // of rings.
  DrawText(gui, {at.x - 128, at.y, 120, at.height}, skin.Word(Words[number]),
           {.Size = text_size::Note,
            .At = engine::Align::MiddleRight,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
  return false;
}

}  // namespace

WorldMapWindow::WorldMapWindow(HudKit& kit) : HudWindow("WorldMap", kit) {
  map_.Ground.Side = Region;
  map_.Ground.Bounds = {0, 0, Region, Region};  // until the land is known
  map_.Covered = ButtonWidth + 2 * Edge;
  // The map counts from the corner of the land, the picture names from that of the whole grid. If
  // the land begins at column 120, the map's column 3 is picture column 123.
  map_.Ground.Picture = [this](int column, int row) {
    return skin_.Picture(ShortText("minimap/{}x{}", fromColumn_ + column, fromRow_ + row));
  };
}

void WorldMapWindow::FindLand() {
  // The search asks for 32,768 names, so it runs again just when the data are others. The
  // generation is noted first, so a search that finds nothing is not repeated at each opening
  // either.
  if (generation_ == skin_.Data().Generation()) return;
  generation_ = skin_.Data().Generation();
  const gamedata::GameArchive* media = skin_.Data().Media();
  if (!media) return;
  // The bounds start the wrong way round, so that the first picture found sets all four of them.
  int left = Columns, below = Rows, right = -1, above = -1;
  for (int row = 0; row < Rows; ++row)
    for (int column = 0; column < Columns; ++column) {
      if (!media->Exists(ShortText("minimap/{}x{}.ddj", column, row))) continue;
      left = std::min(left, column), right = std::max(right, column);
      below = std::min(below, row), above = std::max(above, row);
    }
  // Still the wrong way round: there was no picture, and the bounds from before stay.
  if (right < left) return;
  fromColumn_ = left;
  fromRow_ = below;
  // One is added because the land ends at the far side of its last region: columns 130 to 140 are
  // 11 regions, or 2112 points.
  const Vec2 corner = CornerOf(left, below), end = CornerOf(right + 1, above + 1);
  map_.Ground.Bounds = {corner.x, corner.y, end.x - corner.x, end.y - corner.y};
  NameAreas();
}

// Each name once: where people arrive there, as towns rarely lie in the middle of their land; else
// in the middle of its regions.
void WorldMapWindow::NameAreas() {
  areas_.clear();
  const gamedata::ReferenceData& tables = skin_.Data().Data();
  constexpr std::uint16_t Dungeon = 0x8000;
  // `Get` divides by the count, so it must have been given a point. A zone comes into being with
  // its first land, so `Land` has one; `Places` may have none and is checked before use.
  struct Mean {
    Vec2 Sum{0};
    float Count = 0;
    void Add(Vec2 point) { Sum += point, Count += 1; }
    Vec2 Get() const { return Sum / Count; }
  };
  struct Zone {
    Mean Land, Places;
  };
  // The keys are views into the table's rows, which have to stay in place until the labels are
  // made below.
  std::map<std::string_view, Zone> zones;
  // The low byte is the column, the high one the row: 0x5C87 is column 135 and row 92, whose
  // corner is 0, 0.
  const auto cornerOf = [](std::uint16_t region) { return CornerOf(region & 0xFF, region >> 8); };
  for (const gamedata::RegionRow& row : tables.Regions->All()) {
    const Vec2 middle = cornerOf(row.Region) + Vec2(Region / 2);
    if ((row.Region & Dungeon) != 0 || !map_.Ground.Bounds.Contains(middle)) continue;
    zones[row.ZoneKey].Land.Add(middle);
  }
  constexpr float UnitsAPoint = 10;  // of the world
  // A place counts for a zone that the land above has already named, so this loop has to come
  // second. Positions run from the corner of their region: 960 units are 96 points, the middle of
  // one that is 192 wide.
  for (const gamedata::TeleportPlaceRow& place : tables.TeleportPlaces->All()) {
    const gamedata::RegionRow* row = tables.Regions->Find(place.Region);
    const auto zone = row ? zones.find(row->ZoneKey) : zones.end();
    if (zone != zones.end() && (place.Region & Dungeon) == 0)
      zone->second.Places.Add(cornerOf(place.Region) +
                              Vec2(place.Position.x, place.Position.z) / UnitsAPoint);
  }
  for (const auto& [key, zone] : zones)
    areas_.push_back({.At = (zone.Places.Count > 0 ? zone.Places : zone.Land).Get(),
                      .Label = std::string(skin_.Text(key)),
                      .Ink = ink::Linen,
                      .Layer = Areas});
}

void WorldMapWindow::OnOpened() {
  FindLand();
  // Below zero, it makes the next `Refresh` ask at once instead of waiting out its half second.
  refreshed_ = -1;
  const auto own = OwnPlace();
  // Unless he has left what it showed last, it shows that again.
  const bool left = own && !point_ && !map_.Picking && !land_.Contains(map_.ToScreen(own->At));
  // `land_` is the area of the last drawing, so this tells whether his place would still be in
  // sight. A chosen place, or a question, keeps the map where it is. On the first opening the
  // lines below set zoom and middle; later ones leave the zoom as the player had it.
  if (centred_ && left) map_.Middle = own->At;
  if (centred_) return;
  centred_ = true;
  map_.Zoom = FirstZoom;
  if (own)
    map_.Middle = own->At;
  else
    map_.Zoom = 0;
}

// A question that is closed without an answer is dropped and its callback is not called. That is
// why `Draw` takes the callback out before it closes the window.
void WorldMapWindow::OnClosed() {
  picked_ = nullptr;
  told_.clear();
  point_.reset();
  pointName_.clear();
  map_.Picking = false;
  map_.Help.clear();
}

void WorldMapWindow::ShowPlace(Vec2 point, std::string name) {
  Open = centred_ = true;
  // Comes nearer if need be, but does not take away a nearer view.
  map_.Zoom = std::max(map_.Zoom, FirstZoom);
  map_.Middle = point;
  point_ = point;
  pointName_ = std::move(name);
}

void WorldMapWindow::Tell(std::string text) {
  told_ = std::move(text);
  // The time starts with the next `DrawRoute`, not here, so a text that is told while the map is
  // closed still gets its full five seconds.
  toldSince_.reset();
}

Vec2 WorldMapWindow::PlaceOnScreen(Vec2 point) const {
  // Uses the unit and height of the last `Draw`, so it needs one to have run. The map counts
  // downwards and the result upwards: at a height of 1080 and a unit of 1.5, a place at 300 comes
  // out at 630.
  const Vec2 place = map_.ToScreen(point) * unit_;
  return {place.x, height_ - place.y};
}

// As near as all of them fit, with their names.
void WorldMapWindow::ShowAll(const std::vector<Point>& points) {
  // Takes the first point unasked, so the list must not be empty. `Least` keeps a single point
  // from dividing by zero: 560 / 60 and 300 / 60 give about 9.3 and 5, and the smaller, 5, becomes
  // the zoom.
  constexpr Vec2 Room(560, 300), Least(60, 60);  // window units; units of the map
  Vec2 least = points.front().At, most = least;
  for (const Point& point : points) {
    least = glm::min(least, point.At);
    most = glm::max(most, point.At);
  }
  const Vec2 zoom = Room / glm::max(most - least, Least);
  map_.Zoom = std::min(zoom.x, zoom.y);
  map_.Middle = (least + most) / 2.0f;
}

void WorldMapWindow::PickPoint(const std::vector<Point>& points,
                               std::function<void(std::int64_t)> picked) {
  Open = centred_ = true;
  map_.Picking = true;
  map_.Help = skin_.Word("Choose a place.");
  FindLand();
  ShowAll(points);
  // The areas and signs give way to the places to choose from. `Refresh` leaves the marks alone
  // while `Picking` is set, or it would overwrite these within half a second.
  map_.Marks.clear();
  for (const Point& point : points)
    map_.Marks.push_back({.At = point.At,
                          .Picture = "interface/minimap/mm_sign_questnpc",
                          .Label = point.Name,
                          .Id = point.Id,
                          .Size = 24});
  picked_ = std::move(picked);
}

// What moves is asked for twice a second, the own arrow in every pass.
void WorldMapWindow::Refresh(double now) {
  map_.Own = OwnPlace();
  if (refreshed_ >= 0 && now - refreshed_ < RefreshTime) return;
  refreshed_ = now;
  map_.Route = RouteList();
  target_ = RouteTarget();
  if (Pings) map_.Pings = Pings();
  if (map_.Picking) return;
  // The areas replace the whole old list, and `Around` is handed it afterwards; the other way
  // round, its signs would be lost.
  map_.Marks.assign(areas_.begin(), areas_.end());
  Around(map_.Marks);
}

void WorldMapWindow::DrawButtons(engine::Gui& gui, Rect at) {
  constexpr float Gap = 8;
  Rect button{at.Right() - ButtonWidth - Edge, at.y + Edge, ButtonWidth, ButtonHeight};
  // Draws one button and moves the place down for the next, so the order of the calls is the order
  // on the screen.
  const auto next = [&](engine::GuiId id, std::string_view text, const ButtonLook& look) {
    const bool tapped = DrawButton(gui, skin_, id, button, text, look);
    button.y += ButtonHeight + Gap;
    return tapped;
  };
  for (int layer = 0; layer < LayerCount; ++layer) {
    // One bit stands for each layer: with 7 all three show, and a tap on layer 1 leaves 5.
    if (DrawFilter(gui, skin_, {at.Right() - Edge - Filter, button.y, Filter, Filter}, layer,
                   (map_.Layers >> layer & 1) != 0))
      map_.Layers ^= 1u << layer;
    button.y += Filter + Gap;
  }
  // Without an own place the button is disabled, which is what allows `Own` to be read after a
  // tap.
  const ButtonLook plain{.TextSize = text_size::Note, .Enabled = map_.Own.has_value()};
  if (next("own", skin_.Word("Own place"), plain)) {
    map_.Middle = map_.Own->At;
    map_.Zoom = std::max(map_.Zoom, FirstZoom);
  }
  const auto ping = [&](const char* id, std::string_view text, bool party, const auto& may,
                        const auto& send) {
    // Who may not ping gets no button, and the next one moves up into its place.
    if (!may()) return;
    const double wait = PingWait(party);
    const ShortText left = CountdownText(wait);
    // While the wait runs, it stands in place of the word. The button also needs a chosen place,
    // and `send` relies on that when it reads the point.
    if (next(id, wait > 0 ? std::string_view(left) : text,
             {.TextSize = text_size::Note, .Enabled = wait <= 0 && point_.has_value()}))
      send(*point_);
  };
  ping("guild", skin_.TextOr("TVM_GUILD_PING_BUTTON", "Ping guild"), false, MayPingGuild,
       PingGuild);
  ping("party", skin_.TextOr("TVM_PARTY_PING_BUTTON", "Ping party"), true, MayPingParty, PingParty);
}

void WorldMapWindow::DrawRoute(engine::Gui& gui, Rect at) {
  if (!toldSince_) toldSince_ = gui.RealTime();
  // A told text gives way to a chosen place, whose line would lie on the same spot, and to a
  // route, which takes this line for itself.
  const bool tells = !told_.empty() && !point_ && gui.RealTime() - *toldSince_ < ToldTime;
  if (map_.Route.empty() && !tells) return;
  const Rect line{at.x + Edge, at.Bottom() - LineHeight - Edge, LineWidth, LineHeight};
  gui.Box(line, {.Fill = ink::Sunk.WithAlpha(0.86f), .Radius = 5});
  if (map_.Route.empty())
    return DrawText(gui, {line.x + 12, line.y, line.width - 24, line.height}, told_);
  DrawText(gui, {line.x + 12, line.y, line.width - 112, line.height}, target_);
  if (DrawButton(gui, skin_, "stop", {line.Right() - 92, line.y + 3, 88, 34}, skin_.Word("Stop"),
                 {.TextSize = text_size::Note, .Enabled = static_cast<bool>(RouteStop)}))
    RouteStop();
}

// The chosen place has a ring; what can be done with it stands at the edge, where it covers nothing
// that one looks for.
void WorldMapWindow::DrawPoint(engine::Gui& gui, Rect at) {
  if (!point_ || map_.Picking) return;
  const Vec2 place = map_.ToScreen(*point_);
  if (at.Contains(place))
    gui.Box({place.x - 12, place.y - 12, 24, 24},
            {.Line = ink::Saffron, .LineWidth = 2.4f, .Radius = 12});
  // The route's line has the lowest place; with one, this line moves up by 46.
  const float above = map_.Route.empty() ? 0 : LineHeight + 6;
  const Rect line{at.x + Edge, at.Bottom() - LineHeight - Edge - above, LineWidth, LineHeight};
  gui.Block(line);
  gui.Box(line, {.Fill = ink::Sunk.WithAlpha(0.86f), .Radius = 5});
  const Rect words{line.x + 12, line.y, line.width - 112, line.height};
  // A place without a name is given by its rounded point: 12.6 and -3.2 read "13, -3".
  if (pointName_.empty())
    DrawText(gui, words, ShortText("{:.0f}, {:.0f}", point_->x, point_->y));
  else
    DrawText(gui, words, pointName_, {.LeastSize = text_size::Count});
  if (DrawButton(gui, skin_, "go", {line.Right() - 92, line.y + 3, 88, 34}, skin_.Word("Go"),
                 {.Main = Dye::Madder,
                  .TextSize = text_size::Note,
                  .Enabled = static_cast<bool>(WalkTo)})) {
    // The old text would show again once the point is gone, so it is cleared, and the next pass
    // asks for the new route at once. Point and name are taken out before `WalkTo` runs, so
    // whatever that sets in this window is not wiped afterwards.
    told_.clear();
    refreshed_ = -1;
    const Vec2 point = *std::exchange(point_, std::nullopt);
    WalkTo(point, std::exchange(pointName_, {}));
  }
}

Rect WorldMapWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  // Closed within this frame, it still hides the world that nobody has drawn.
  const bool hides = gui.Repainting() && std::exchange(covers_, Open);
  // `covers_` changes in painting passes alone, so the pass that follows a closing still draws
  // once and the one after it returns nothing.
  if (!Open && !hides) return {};
  if (gui.Repainting()) Refresh(gui.RealTime());
  const float unit = screen.WindowUnit();
  unit_ = unit;
  height_ = screen.Size.y;
  const auto units = gui.Scale(unit);
  // Everything below is laid out in window units: a screen 1620 high with a unit of 1.5 is 1080 of
  // them.
  const Rect all{0, 0, screen.Size.x / unit, screen.Size.y / unit};
  const Rect safe{screen.Safe.x / unit, screen.Safe.y / unit, screen.Safe.width / unit,
                  screen.Safe.height / unit};
  gui.Block(all);
  gui.Fill(all, ink::Window);
  // The map first: the strip's torn edge lies over it.
  const Rect land{all.x, safe.y + TitleHeight - 4, all.width,
                  all.height - safe.y - TitleHeight + 4};
  // Kept for the next opening, which compares the own place with it.
  land_ = land;
  const MapView::Event event = map_.Draw(gui, skin_, "map", land);
  const Rect inner{safe.x, land.y + 8, safe.width, safe.Bottom() - land.y - 8};
  DrawPoint(gui, inner);
  DrawRoute(gui, inner);
  if (!map_.Picking) DrawButtons(gui, inner);
  // The strip's round corners would show the ground behind it.
  gui.Fill({all.x, safe.y, all.width, 10}, engine::Color::Rgb(0x5C4635));
  if (DrawTitleStrip(gui, skin_, "close", {all.x, safe.y, all.width, all.height - safe.y},
                     {.Title = skin_.TextOr("UIIT_STT_WORLDMAP", "World map"), .Cross = true}))
    Close();
  // The tap waited until now, so the point and the buttons above were drawn from one state; what
  // it chooses shows from the next pass on.
  if (event.Is == MapView::Event::Kind::None) return gui.ToScreen(all);
  if (map_.Picking) {
    // Taken out first, as closing clears it, and called last, so that the answer may open the map
    // with another question without being closed again.
    const auto picked = std::exchange(picked_, nullptr);
    Close();
    if (picked) picked(event.Mark);
  } else {
    // Marks and bare ground are treated alike; with an empty name `DrawPoint` falls back on the
    // numbers.
    point_ = event.At;
    pointName_ = event.Name;
  }
  return gui.ToScreen(all);
}

}  // namespace hud
