/*
 * Lays out, chooses and draws what stands over heads and over things on the ground. In each
 * repaint `OnGui` fetches the registry and the options that the other methods rely on, lays out
 * the heads that are due or watched, lets `room_` share the space, and then `ChooseShown` fills
 * `shown_` for `Draw` and `Report`. A plate is kept in its head between layouts, in pixels
 * relative to the head, so drawing only has to move it. Its words are views into the head's
 * `PlateText`, so whoever rewrites that text must lay out the plate again.
 */
#include "hud/overlay/name_plates.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>
#include <utility>

#include "combat/actions/action_playback.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "hud/overlay/plate_rules.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "options/game_options.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"

namespace hud {

using engine::Color;
using engine::Gui;
using engine::Rect;
using engine::Vec2;
using net::EntityKind;
using world::Figure;

namespace {

constexpr int BehindHud = 10, BeforeNumbers = 8;
constexpr Color TitleInk = Color::Rgb(0xFFE65B), NpcInk = Color::Rgb(0xF0D9A4),
                PetInk = Color::Rgb(0xFEB5FF), White{1, 1, 1, 1};
constexpr float NameWidth = 200;  // units; what is longer is cut
constexpr float Gap = 4;          // between name and title
constexpr float FadeOver = 40;    // world units, where names end

// Beasts of an event show how well they are, whatever the player has chosen.
bool IsEventBeast(const gamedata::ObjectRow* row) {
  return row && row->TypeId1 == 1 && row->TypeId2 == 2 && row->TypeId3 == 1 && row->TypeId4 == 5;
}

// An unknown or zero maximum gives an empty bar, and more than the maximum gives a full one: 150
// of 120 is 1, not 1.25.
float Share(std::uint32_t now, std::uint32_t most) {
  return most == 0 ? 0 : std::min(1.0f, static_cast<float>(now) / static_cast<float>(most));
}

}  // namespace

NamePlates::NamePlates(GameHud& hud) : hud_(hud), texts_(hud.Skin().Data()), painter_(hud.Skin()) {}

void NamePlates::OnGui(Gui& gui) {
  if (!gui.Repainting()) return;
  // Both are fetched anew in each repaint, and the private methods use them without a test. Call
  // those only after the check below.
  registry_ = hud_.World().Entities.Get();
  options_ = Options();
  if (!registry_ || !options_) return;
  painter_.Begin(gui, hud_.Screen().HudUnit());
  const Vec2 sizes{painter_.Line, painter_.Unit};
  // Plates and text widths are in pixels of the old size. They have to go before the heads are
  // asked for, or plates that aren't due would keep the wrong size.
  if (std::exchange(sizes_, sizes) != sizes) hud_.Heads.ForgetAll();
  const bool dropNames = DropNamesHeld();
  // True only in the frame in which the player starts or stops asking, so that labels of things
  // appear and vanish at once instead of when their heads are next due.
  const bool thingsDue = std::exchange(dropNames_, dropNames) != dropNames;
  const std::vector<Head*>& heads = hud_.Heads.All(gui);
  // `Plate.Watched` is the answer of the last layout, `IsWatched` that of now. Asking both gives a
  // head one more layout when the player looks away, which takes the marks of being watched off
  // it.
  for (Head* head : heads)
    if (head->Due || head->Plate.Watched || IsWatched(head->Of->UniqueId()) ||
        (thingsDue && head->Of->Kind() == EntityKind::Item))
      failures_.Guard([&] { LayOut(gui, *head); });
  room_.Share(heads, *registry_, gui.ScreenSize(), gui.RealTime());
  ChooseShown(heads, gui.ScreenSize());
  Draw(gui);
  if (hud_.DrawLog.Recording) Report(gui);
}

void NamePlates::ChooseShown(const std::vector<Head*>& heads, Vec2 screen) {
  constexpr float Faintest = 0.02f;
  if (const engine::Camera* camera = engine::MainCamera())
    Sight.Begin(camera->Owner().Position(), OwnEngine().Time().RealTime());
  const Rect inView = Rect{0, 0, screen.x, screen.y}.Grown(3 * painter_.Line);  // with crests
  shown_.clear();
  for (Head* head : heads) {
    Plate& plate = head->Plate;
    // Stands before the question of sight, so that none is asked for plates that are empty or
    // crowded out.
    if (plate.Room.height <= 0 || head->Free < Faintest) continue;
    plate.Shown = head->Shown * head->Free;
    if (!registry_->IsOwn(head->Of->UniqueId())) plate.Shown *= Sight.ClearOf(*head);
    // Full up to 360 world units, half at 380, and a quarter from 390 on. Watched plates and
    // labels of things don't fade with distance.
    if (!plate.Watched && !plate.OnBox)
      plate.Shown *= std::clamp((400 - head->Distance) / FadeOver, 0.25f, 1.0f);
    // Tested again, since sight and distance may have dimmed the plate below what can be seen.
    // `Room` is relative to the head and needs moving before it is compared with the screen.
    if (plate.Shown >= Faintest && Overlap(Moved(plate.Room, head->At), inView))
      shown_.push_back(head);
  }
}

// As long as numbers rise over him, and a moment longer.
bool NamePlates::Fights() {
  constexpr double Lasts = 4;  // seconds
  const double now = OwnEngine().Time().Time();
  const auto* actions = registry_->FindService<combat::ActionPlayback>();
  if (actions && std::ranges::any_of(actions->Show.Numbers.All(), [this](const auto& number) {
        return registry_->IsOwn(number.UniqueId);
      }))
    struckAt_ = now;
  // Each frame with a number over the own character sets `struckAt_` again, so the four seconds
  // count from the last such frame. The field starts at -60, so that a clock near 0 doesn't count
  // as a fight.
  return now < struckAt_ + Lasts;
}

void NamePlates::Draw(Gui& gui) {
  constexpr double Fade = 0.25;  // seconds
  // While the own character fights, his signs, crest and words fade out. The bars are drawn
  // without this factor and stay. For anybody else it is 1.
  atRest_.Turn(Fights() ? 0.0f : 1.0f, gui.RealTime(), Fade);
  const auto restOf = [this, rest = atRest_.At(gui.RealTime())](const Figure& of) {
    return registry_->IsOwn(of.UniqueId()) ? rest : 1;
  };
  const auto behind = gui.Depth(BehindHud);
  // One pass over all plates for each kind of thing, so where plates overlap, the words of all lie
  // over the signs and crests of all. `moved` holds the shift to the head until the end of its
  // turn.
  const auto each = [&](const auto& draw) {
    for (const Head* head : shown_) {
      const auto moved = gui.Move(head->At);
      draw(head->Plate, *head->Of);
    }
  };
  each([&](const Plate& plate, const Figure& of) { painter_.DrawSigns(gui, plate, restOf(of)); });
  each([&](const Plate& plate, const Figure& of) {
    // The line below the name can also tell whom somebody belongs to, so having one isn't enough
    // for a crest: the bearer needs a guild of his own.
    if (plate.Below.At.width <= 0 || of.Spawn.GuildId == 0) return;
    const auto faint = gui.Opacity(plate.Shown * restOf(of));
    registry_->GetCrestStore().DrawCrest(gui, of.UniqueId(), plate.Below.At);
  });
  each([&](const Plate& plate, const Figure& of) { painter_.DrawWords(gui, plate, restOf(of)); });
  // Numbers of blows rise behind them.
  const auto before = gui.Depth(BeforeNumbers);
  each([&](const Plate& plate, const Figure&) { painter_.DrawGauges(gui, plate); });
}

bool NamePlates::IsWatched(std::uint32_t uniqueId) const {
  return registry_->IsOwn(uniqueId) || uniqueId == registry_->Selected ||
         uniqueId == registry_->Taps.TappedDropId || IsHovered(uniqueId);
}

// Empties the plate first, so that each early return further down means that nothing is shown.
// `Above` goes back to 0 as well, since the chat lines are lifted by it and would otherwise float
// over a plate that is gone.
void NamePlates::LayOut(const Gui& gui, Head& head) {
  head.Plate = {};
  head.Above = 0;
  if (head.Of->Kind() == EntityKind::Item)
    LayOutDrop(gui, head);
  else
    LayOutFigure(gui, head);
}

// Builds the plate from the head upwards. `bottom` starts at 0, the head, and gets more negative
// with each part put on, so the order of the calls is the order of the stack. The plate is a local
// one until the end, and the returns on the way leave the head with an empty one.
void NamePlates::LayOutFigure(const Gui& gui, Head& head) {
  const Figure& figure = *head.Of;
  const std::uint32_t id = figure.UniqueId();
  const bool own = registry_->IsOwn(id), watched = IsWatched(id);
  if (figure.Kind() == EntityKind::Gate || figure.Kind() == EntityKind::SkillObject) return;
  if (figure.Kind() == EntityKind::Monster && figure.Dead) return;
  if (!own && !InDrawRange(head.Distance, watched)) return;
  // The rider's plate stands there already; a mount that the player has selected still gets its
  // own.
  if (registry_->Riders.IsRiddenMount(id) && id != registry_->Selected) return;

  Plate plate{.Keeps = watched || registry_->IsInParty(figure.Spawn.Name),
              .Watched = watched,
              .Bold = figure.Kind() == EntityKind::Character,
              .Gauges = GaugesOf(figure)};
  float bottom = 0;
  const float unit = painter_.Unit;
  // With a unit of 1 and bars h high, the bars start at -(h + 2) and the name ends one pixel above
  // them, at -(h + 3), if h is whole.
  if (own && plate.Gauges) {  // between name and head, where one looks at them
    PutGauges(plate, bottom - (PlatePainter::GaugesHeight(true) + 2) * unit);
    bottom = std::floor(plate.GaugesAt.y - unit);
  }
  if (IsNamed(figure)) {
    Write(gui, head, NameWidth * unit);
    PutNames(head, plate, bottom);
    plate.Underlined = watched && !own;
  }
  // For others the bars go over the name, so this has to follow `PutNames`. With a unit of 1 and
  // one line of 16, `bottom` is -16 and the middle of the line -8; the lower edge of the bars is
  // then at about -21.4, some 5 pixels clear of the line.
  if (!own && plate.Gauges) {
    const float middle = bottom + painter_.Line / 2;  // of the line above the head
    const float height = PlatePainter::GaugesHeight(plate.Gauges->Mana.has_value());
    PutGauges(plate, middle - (height + 13.4f) * unit);
    bottom = std::floor(plate.GaugesAt.y);
  }
  PutSigns(figure.Spawn, plate, bottom);
  // Only `PutSigns` fills in the countdown, so this can't be part of the initial values above.
  plate.Keeps |= plate.Countdown > 0;
  if (bottom == 0) return;  // there is nothing to say of him
  head.Above = -bottom;
  plate.Room = PlateRoom::For(plate);
  head.Plate = std::move(plate);
}

void NamePlates::Write(const Gui& gui, Head& head, float most) const {
  PlateText& text = head.Text;
  // Measuring is done only for texts that have changed. A new `most` alone doesn't bring a new
  // measurement; that relies on `OnGui` forgetting the heads when the sizes change.
  if (!texts_.Renew(*registry_, *head.Of, text)) return;
  // Has to agree with `Plate::Bold`, or the width is measured in another weight than the name is
  // drawn in.
  const bool bold = head.Of->Kind() == EntityKind::Character;
  text.MainWidth = painter_.Fit(gui, text.Main, bold, most);
  text.SecondWidth = painter_.Fit(gui, text.Second, false, most);
  text.BelowWidth = painter_.Fit(gui, text.Below, false, most);
}

// Stacks the guild first and the name with its title over it. From a `bottom` of 0 and lines of
// 16, the guild covers -16 to 0 and the name -32 to -16, and -32 is handed on to what comes above.
void NamePlates::PutNames(const Head& head, Plate& plate, float& bottom) const {
  const Figure& figure = *head.Of;
  const PlateText& text = head.Text;
  const float line = painter_.Line;
  const auto put = [&](std::string_view words, float middle, float width, Color ink) {
    return Plate::Words{words, {std::floor(middle - width / 2), bottom - line, width, line}, ink};
  };
  // The option is about guilds of characters; for others this line is written whenever there is
  // text for it.
  const bool guild = figure.Kind() != EntityKind::Character || options_->GuildName;
  if (guild && !text.Below.empty()) {
    plate.Below = put(text.Below, 0, text.BelowWidth, GuildInkOf(figure));
    bottom -= line;
  }
  // The marks set further down stand beside the name, so without a name there are none.
  if (text.Main.empty()) return;
  const PlatePair middles = PlateLayout(0, text.MainWidth, text.SecondWidth, Gap * painter_.Unit);
  plate.Main = put(text.Main, middles.First, text.MainWidth, InkOf(figure));
  plate.Second = put(text.Second, middles.Second, text.SecondWidth, TitleInk);
  bottom -= line;

  if (figure.Kind() != EntityKind::Character) return;
  const net::SpawnRecord& look = figure.Spawn;
  const bool own = registry_->IsOwn(look.UniqueId);
  plate.State = look.StateByte;
  plate.Job = world::WearsJobSuit(look) ? look.JobSuit : 0;
  plate.PartyMark = !own && registry_->IsInParty(look.Name);
  plate.BeginnerMark = own && options_->BeginnerMark;
  // A job suit takes the place of the flag. The own flag doesn't depend on the option for others.
  if (plate.Job == 0 && (own || options_->OtherFlags)) plate.Flag = FlagOf(look.Name);
}

// Needs `plate.Gauges` to be filled, which both callers test. Each edge is rounded by itself, so
// that the bars lie on whole pixels.
void NamePlates::PutGauges(Plate& plate, float top) const {
  const float unit = painter_.Unit;
  plate.GaugesAt = {ToPixel(-38 * unit), ToPixel(top), std::round(PlatePainter::GaugesWidth * unit),
                    std::round(PlatePainter::GaugesHeight(plate.Gauges->Mana.has_value()) * unit)};
}

void NamePlates::PutSigns(const net::SpawnRecord& look, Plate& plate, float& bottom) const {
  const float unit = painter_.Unit;
  // Puts a square on top of the stack with 2 units of air below it. With a unit of 1 and `bottom`
  // at -16, a size of 32 covers -50 to -18; a countdown of 26 after it covers -78 to -52.
  const auto above = [&](float size) {
    bottom -= std::round((size + 2) * unit);
    const float side = std::round(size * unit);
    return Rect{ToPixel(-size / 2 * unit), bottom, side, side};
  };
  if (look.Kind == EntityKind::Character && look.GuildId != 0) {
    plate.FortressMark = FortressMarkPath(
        options_->FortressMark, registry_->Side.FortressRelationOf(look.GuildId), look.GuildGrade);
    if (!plate.FortressMark.empty()) plate.FortressMarkAt = above(32);
  }
  plate.Countdown = registry_->Countdowns.SecondsLeft(look.UniqueId);
  if (plate.Countdown > 0) plate.CountdownAt = above(26);
}

bool NamePlates::IsNamed(const Figure& figure) const {
  const net::SpawnRecord& look = figure.Spawn;
  switch (look.Kind) {
    case EntityKind::Character:
      return registry_->IsOwn(look.UniqueId) ? options_->OwnName : options_->OtherName;
    case EntityKind::Monster:
      return options_->MonsterName;
    case EntityKind::Npc:
      return options_->NpcName;
    case EntityKind::Pet:
      // A pet goes by the choice made for its owner: the own one by that for the own name, others
      // by that for other players.
      return registry_->IsOwn(look.OwnerId) ? options_->OwnName : options_->OtherName;
    default:
      return true;
  }
}

Color NamePlates::InkOf(const Figure& figure) const {
  const net::SpawnRecord& look = figure.Spawn;
  const net::SpawnRecord& own = registry_->OwnLook();
  switch (look.Kind) {
    case EntityKind::Character: {
      const bool oneself = registry_->IsOwn(look.UniqueId);
      const bool member = !oneself && registry_->IsInParty(look.Name);
      const Color ink = PlayerNameColor(
          look.Name, {.Attackable = !oneself && registry_->Targets.IsEnemy(look),
                      .InParty = member,
                      .OwnGuild = !oneself && look.GuildId != 0 && look.GuildId == own.GuildId});
      // Only the plain colour is replaced, so any other that the rules give the own name is kept.
      return oneself && ink == White ? ink::Rare : ink;
    }
    case EntityKind::Monster: {
      const gamedata::ObjectRow* row = hud_.Skin().Data().Data().ObjectById(look.RefId);
      // The difference in levels decides: a beast of 25 seen by somebody of 20 gives 5. One
      // without a row counts as level 0.
      return FoeColor((row ? row->Level : 0) - own.Level);
    }
    case EntityKind::Npc:
      return NpcInk;
    case EntityKind::Pet:
      return PetInk;
    default:
      return White;
  }
}

Color NamePlates::GuildInkOf(const Figure& figure) const {
  // A pet is coloured by the guild of its owner, and stays white while the owner can't be found
  // among the figures.
  const Figure* bearer =
      figure.Kind() == EntityKind::Pet ? registry_->FigureOf(figure.Spawn.OwnerId) : &figure;
  if (!bearer || bearer->Spawn.GuildId == 0) return White;
  const std::uint32_t guild = bearer->Spawn.GuildId;
  return GuildColor(registry_->OwnState && net::IsAtWarWith(*registry_->OwnState, guild),
                    guild == registry_->OwnLook().GuildId);
}

// No value means no bars at all, which is not the same as an empty bar. The own health comes from
// the HUD, that of a beast from its figure, and that of a party member from the party's list.
std::optional<PlateGauges> NamePlates::GaugesOf(const Figure& figure) const {
  const net::SpawnRecord& look = figure.Spawn;
  if (registry_->IsOwn(look.UniqueId)) {
    if (!options_->OwnBars || hud_.MaxHp == 0) return std::nullopt;
    return PlateGauges{Share(hud_.Hp, hud_.MaxHp), Share(hud_.Mp, hud_.MaxMp)};
  }
  if (look.Kind == EntityKind::Monster) {
    // A maximum of 0 means that the health isn't known. Ordinary beasts then get no bar, while
    // those of an event get a full one.
    const bool known = figure.MaxHp != 0;
    if ((!known || !options_->MonsterBars) &&
        !IsEventBeast(hud_.Skin().Data().Data().ObjectById(look.RefId)))
      return std::nullopt;
    return PlateGauges{known ? Share(figure.ShownHp, figure.MaxHp) : 1, std::nullopt};
  }
  if (look.Kind == EntityKind::Pet && options_->CosBars) {
    if (const auto share = registry_->Side.OwnCosHp(look.UniqueId))
      return PlateGauges{*share, std::nullopt};
    return std::nullopt;
  }
  const net::OwnCharacterState* own = registry_->OwnState;
  if (look.Kind != EntityKind::Character || !options_->PartyBars || !own || !own->Party->InParty)
    return std::nullopt;
  // The party's list counts in tenths: 7 fills 0.7 of the bar.
  constexpr std::uint32_t Full = 10;
  for (const net::PartyMember& member : own->Party->Members)
    if (member.Name == look.Name)
      return PlateGauges{Share(member.Hp, Full), Share(member.Mp, Full)};
  return std::nullopt;
}

void NamePlates::LayOutDrop(const Gui& gui, Head& head) {
  const net::SpawnRecord& drop = head.Of->Spawn;
  const Figure* dropper = drop.DropperId != 0 ? registry_->Entities.Find(drop.DropperId) : nullptr;
  const bool hovered = IsHovered(drop.UniqueId);
  // Without an own figure there is nothing to measure from, so the thing counts as endlessly far
  // away.
  const DropFacts facts{
      .DropperInView = dropper && !dropper->Hidden(),
      .Chosen = hovered || registry_->Taps.TappedDropId == drop.UniqueId,
      .NamesHeld = dropNames_,
      .OnPhone = OnPhone(),
      .Rarity = drop.DropRarity,
      .Distance = registry_->OwnFigure() ? head.Distance : std::numeric_limits<float>::max()};
  // Layout runs in each frame while the mouse rests on the thing; remembering the id keeps this to
  // one entry in the log until another waiting thing is pointed at.
  if (hovered && facts.DropperInView && waitingDrop_ != drop.UniqueId) {
    waitingDrop_ = drop.UniqueId;
    engine::LogGame(fmt::format("Drop label: item {} under the mouse waits for its dropper {}",
                                drop.UniqueId, drop.DropperId));
  }
  if (!DropLabelShown(facts)) return;
  Write(gui, head, std::numeric_limits<float>::max());
  const PlateText& text = head.Text;
  if (text.Main.empty()) return;
  // Filled in place, unlike that of a figure. `Room` comes last, and until it has a height
  // `ChooseShown` passes the plate over.
  Plate& plate = head.Plate;
  plate.OnBox = true;
  plate.Watched = facts.Chosen;
  plate.Main = {text.Main,
                {std::floor(-text.MainWidth / 2), -std::floor(painter_.Line / 2), text.MainWidth,
                 painter_.Line},
                DropRarityColor(drop.DropRarity)};
  plate.Room = PlateRoom::For(plate);
}

// For checks: what of all this is on the screen, and where. The signs for quests stand in the world
// itself, above whatever is written there.
void NamePlates::Report(const Gui& gui) const {
  const std::int64_t frame = OwnEngine().Time().Frame();
  // Joins the places of one part over all shown heads into one rectangle. The first is taken as it
  // is, since a union with the empty one would reach to the corner of the screen.
  const auto drew = [&](std::string_view part, const auto& rectOf) {
    Rect all;
    for (const Head* head : shown_)
      if (const Rect at = rectOf(head->Plate, registry_->IsOwn(head->Of->UniqueId())); at.width > 0)
        all = all.width > 0 ? UnionRect(all, Moved(at, head->At)) : Moved(at, head->At);
    if (all.width > 0) hud_.DrawLog.Drew("hud", part, all, frame);
  };
  const auto when = [](bool shows, const Rect& at) { return shows ? at : Rect{}; };
  drew("OwnNamePlate", [&](const Plate& one, bool own) { return when(own, one.Main.At); });
  drew("OwnHeadBar", [&](const Plate& one, bool own) { return when(own, one.GaugesAt); });
  drew("NamePlates",
       [&](const Plate& one, bool own) { return when(!own && !one.OnBox, one.Main.At); });
  drew("HeadHpBars", [&](const Plate& one, bool own) { return when(!own, one.GaugesAt); });
  drew("DropLabels", [&](const Plate& one, bool) { return when(one.OnBox, one.Main.At); });
  drew("HeadCountdown", [](const Plate& one, bool) { return one.CountdownAt; });
  if (!registry_->OwnState) return;
  for (const net::QuestMapMark& mark : registry_->OwnState->QuestMarks) {
    constexpr float Size = 12;  // world units
    const Head* head = mark.Shows() ? hud_.Heads.Of(gui, mark.EntityId) : nullptr;
    if (!head || registry_->Attached.CountOn(mark.EntityId) == 0) continue;
    // Pixels per world unit come from the figure itself: 18 units tall and 90 pixels from feet to
    // head make 5, so a sign of 12 is 60 pixels wide. The minimum of 1 keeps the division sound
    // for flat figures.
    const float tall = std::max(1.0f, head->Of->Head().y - head->Of->Position.y);
    const float side = Size * (head->Feet.y - head->At.y) / tall;
    const Rect at{head->At.x - side / 2, head->At.y - side, side, side};
    hud_.DrawLog.Drew("world", "QuestMarks", at, frame);
  }
}

}  // namespace hud
