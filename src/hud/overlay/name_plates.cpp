#include "hud/overlay/name_plates.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "hud/overlay/plate_rules.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "options/game_options.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"

namespace hud {

using engine::Color;
using engine::Gui;
using engine::Rect;
using net::EntityKind;
using world::Figure;

namespace {

constexpr int BehindHud = 10;
constexpr Color TitleInk = Color::Rgb(0xFFE65B), NpcInk = Color::Rgb(0xF0D9A4),
                PetInk = Color::Rgb(0xFEB5FF), White{1, 1, 1, 1};
constexpr float NameWidth = 200;  // units; what is longer is cut
constexpr float Gap = 4;          // between name and title
constexpr float FadeOver = 40;    // world units, where names end

// Beasts of an event show how well they are, whatever the player has chosen.
bool IsEventBeast(const gamedata::ObjectRow* row) {
  return row && row->TypeId1 == 1 && row->TypeId2 == 2 && row->TypeId3 == 1 && row->TypeId4 == 5;
}

float Share(std::uint32_t now, std::uint32_t most) {
  return most == 0 ? 0 : std::min(1.0f, static_cast<float>(now) / static_cast<float>(most));
}

}  // namespace

NamePlates::NamePlates(GameHud& hud) : hud_(hud), texts_(hud.Skin().Data()), painter_(hud.Skin()) {}

void NamePlates::OnGui(Gui& gui) {
  if (!gui.Repainting()) return;
  registry_ = hud_.World().Entities.Get();
  options_ = Options();
  if (!registry_ || !options_) return;
  const std::vector<Head>& heads = hud_.Heads.All(gui);
  plates_.clear();
  if (!heads.empty()) {
    painter_.Begin(gui, hud_.Screen().HudUnit());
    for (const Head& head : heads)
      failures_.Guard([&] {
        if (head.Of->Kind() == EntityKind::Item)
          LayOutDrop(gui, head);
        else
          LayOut(gui, head);
      });
  }
  texts_.Sweep();
  room_.Share(plates_, gui.RealTime());
  const auto behind = gui.Depth(BehindHud);
  for (const Plate& plate : plates_) painter_.DrawSigns(gui, plate);
  for (const Plate& plate : plates_) {
    if (plate.Below.At.width > 0 && registry_->FigureOf(plate.UniqueId)->Spawn.GuildId != 0)
      registry_->GetCrestStore().DrawCrest(gui, plate.UniqueId, plate.Below.At);
  }
  for (const Plate& plate : plates_) painter_.DrawWords(gui, plate);
  if (hud_.DrawLog.Recording) Report(heads);
}

bool NamePlates::IsChosen(std::uint32_t uniqueId) const {
  return uniqueId == registry_->Selected || IsHovered(uniqueId);
}

void NamePlates::LayOut(const Gui& gui, const Head& head) {
  const Figure& figure = *head.Of;
  const std::uint32_t id = figure.UniqueId();
  const bool own = registry_->IsOwn(id), chosen = IsChosen(id);
  hud_.Heads.PutAbove(id, 0);
  if (figure.Kind() == EntityKind::Gate || figure.Kind() == EntityKind::SkillObject) return;
  if (figure.Kind() == EntityKind::Monster && figure.Dead) return;
  if (!own && !InDrawRange(head.Distance, chosen)) return;
  if (registry_->Riders.IsRiddenMount(id) && id != registry_->Selected) return;

  Plate plate{.UniqueId = id,
              .Shown = head.Shown,
              .Keeps = own || chosen || registry_->IsInParty(figure.Spawn.Name)};
  if (!own && !chosen) plate.Shown *= std::clamp((400 - head.Distance) / FadeOver, 0.25f, 1.0f);
  plate.Bold = figure.Kind() == EntityKind::Character;
  plate.Gauges = GaugesOf(head);
  float bottom = head.At.y;
  const float unit = painter_.Unit;
  if (own && plate.Gauges) {  // between name and head, where one looks at them
    PutGauges(head, plate, bottom - (PlatePainter::GaugesHeight(true) + 2) * unit);
    bottom = std::floor(plate.GaugesAt.y - unit);
  }
  if (IsNamed(figure)) {
    PutNames(gui, head, plate, bottom);
    plate.Underlined = chosen && !own;
  }
  if (!own && plate.Gauges) {
    const float middle = bottom + painter_.Line / 2;  // of the line above the head
    const float height = PlatePainter::GaugesHeight(plate.Gauges->Mana.has_value());
    PutGauges(head, plate, middle - (height + 13.4f) * unit);
    bottom = std::floor(plate.GaugesAt.y);
  }
  PutSigns(head, plate, bottom);
  plate.Keeps |= plate.Countdown > 0;
  if (bottom == head.At.y) return;  // there is nothing to say of him
  hud_.Heads.PutAbove(id, head.At.y - bottom);
  plates_.push_back(plate);
}

void NamePlates::PutNames(const Gui& gui, const Head& head, Plate& plate, float& bottom) {
  const Figure& figure = *head.Of;
  const PlateText& text = texts_.Of(*registry_, figure);
  const float line = painter_.Line, most = NameWidth * painter_.Unit;
  const auto put = [&](Plate::Words& words, float middle, float width, Color ink) {
    words.At = {std::floor(middle - width / 2), bottom - line, width, line};
    words.Ink = ink;
  };
  const bool guild = figure.Kind() != EntityKind::Character || options_->GuildName;
  if (guild && !text.Below.empty()) {
    const float width = painter_.Fit(gui, plate.Below, text.Below, false, most);
    put(plate.Below, head.At.x, width, GuildInkOf(figure));
    bottom -= line;
  }
  if (text.Main.empty()) return;
  const float first = painter_.Fit(gui, plate.Main, text.Main, plate.Bold, most);
  const float second = painter_.Fit(gui, plate.Second, text.Second, false, most);
  const PlatePair middles = PlateLayout(head.At.x, first, second, Gap * painter_.Unit);
  put(plate.Main, middles.First, first, InkOf(figure));
  put(plate.Second, middles.Second, second, TitleInk);
  bottom -= line;

  if (figure.Kind() != EntityKind::Character) return;
  const net::SpawnRecord& look = figure.Spawn;
  const bool own = registry_->IsOwn(look.UniqueId);
  plate.State = look.StateByte;
  plate.Job = world::WearsJobSuit(look) ? look.JobSuit : 0;
  plate.PartyMark = !own && registry_->IsInParty(look.Name);
  plate.BeginnerMark = own && options_->BeginnerMark;
  if (plate.Job == 0 && (own || options_->OtherFlags)) plate.Flag = FlagOf(look.Name);
}

void NamePlates::PutGauges(const Head& head, Plate& plate, float top) const {
  const float unit = painter_.Unit;
  plate.GaugesAt = {std::round(head.At.x - 38 * unit), std::round(top),
                    std::round(PlatePainter::GaugesWidth * unit),
                    std::round(PlatePainter::GaugesHeight(plate.Gauges->Mana.has_value()) * unit)};
}

void NamePlates::PutSigns(const Head& head, Plate& plate, float& bottom) const {
  const net::SpawnRecord& look = head.Of->Spawn;
  const float unit = painter_.Unit;
  const auto above = [&](float size) {
    bottom -= std::round((size + 2) * unit);
    return Rect{std::round(head.At.x - size / 2 * unit), bottom, std::round(size * unit),
                std::round(size * unit)};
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
          look.Name, {.Attackable = !oneself && !member && registry_->Targets.IsEnemy(look),
                      .InParty = member,
                      .OwnGuild = !oneself && look.GuildId != 0 && look.GuildId == own.GuildId});
      return oneself && ink == White ? ink::Rare : ink;
    }
    case EntityKind::Monster: {
      const gamedata::ObjectRow* row = hud_.Skin().Data().Data().ObjectById(look.RefId);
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
  const Figure* bearer =
      figure.Kind() == EntityKind::Pet ? registry_->FigureOf(figure.Spawn.OwnerId) : &figure;
  if (!bearer || bearer->Spawn.GuildName.empty()) return White;
  const std::string& guild = bearer->Spawn.GuildName;
  return GuildColor(registry_->OwnState && net::IsAtWarWith(*registry_->OwnState, guild),
                    guild == registry_->OwnLook().GuildName);
}

std::optional<PlateGauges> NamePlates::GaugesOf(const Head& head) const {
  const Figure& figure = *head.Of;
  const net::SpawnRecord& look = figure.Spawn;
  if (registry_->IsOwn(look.UniqueId)) {
    if (!options_->OwnBars || hud_.MaxHp == 0) return std::nullopt;
    return PlateGauges{Share(hud_.Hp, hud_.MaxHp), Share(hud_.Mp, hud_.MaxMp)};
  }
  if (look.Kind == EntityKind::Monster) {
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
  if (look.Kind != EntityKind::Character || !options_->PartyBars || !own || !own->Party.InParty)
    return std::nullopt;
  constexpr std::uint32_t Full = 10;
  for (const net::PartyMember& member : own->Party.Members)
    if (member.Name == look.Name)
      return PlateGauges{Share(member.Hp, Full), Share(member.Mp, Full)};
  return std::nullopt;
}

void NamePlates::LayOutDrop(const Gui& gui, const Head& head) {
  const net::SpawnRecord& drop = head.Of->Spawn;
  const Figure* dropper = drop.DropperId != 0 ? registry_->Entities.Find(drop.DropperId) : nullptr;
  const bool hovered = IsHovered(drop.UniqueId);
  const DropFacts facts{
      .DropperInView = dropper && !dropper->Hidden(),
      .Chosen = hovered || registry_->Taps.TappedDropId == drop.UniqueId,
      .NamesHeld = DropNamesHeld(),
      .OnPhone = OnPhone(),
      .Rarity = drop.DropRarity,
      .Distance = registry_->OwnFigure() ? head.Distance : std::numeric_limits<float>::max()};
  if (hovered && facts.DropperInView && waitingDrop_ != drop.UniqueId) {
    waitingDrop_ = drop.UniqueId;
    engine::Log(
        fmt::format("[Tornvale] Drop label: item {} under the mouse waits for its dropper {}",
                    drop.UniqueId, drop.DropperId));
  }
  if (!DropLabelShown(facts)) return;
  const PlateText& text = texts_.Of(*registry_, *head.Of);
  if (text.Main.empty()) return;
  Plate plate{.UniqueId = drop.UniqueId, .Shown = head.Shown, .OnBox = true};
  const float width = painter_.WidthOf(gui, text.Main, false);
  plate.Main = {text.Main,
                {std::floor(head.At.x - width / 2), head.At.y - std::floor(painter_.Line / 2),
                 width, painter_.Line},
                DropRarityColor(drop.DropRarity)};
  plates_.push_back(plate);
}

// For checks: what of all this is on the screen, and where. The signs for quests stand in the world
// itself, above whatever is written there.
void NamePlates::Report(const std::vector<Head>& heads) const {
  const std::int64_t frame = OwnEngine().Time().Frame();
  const auto drew = [&](std::string_view part, const auto& rectOf) {
    Rect all;
    for (const Plate& plate : plates_)
      if (const Rect at = rectOf(plate); at.width > 0)
        all = all.width > 0 ? UnionRect(all, at) : at;
    if (all.width > 0) hud_.DrawLog.Drew("hud", part, all, frame);
  };
  const auto own = [this](const Plate& plate) { return registry_->IsOwn(plate.UniqueId); };
  const auto when = [](bool shows, const Rect& at) { return shows ? at : Rect{}; };
  drew("OwnNamePlate", [&](const Plate& one) { return when(own(one), one.Main.At); });
  drew("OwnHeadBar", [&](const Plate& one) { return when(own(one), one.GaugesAt); });
  drew("NamePlates", [&](const Plate& one) { return when(!own(one) && !one.OnBox, one.Main.At); });
  drew("HeadHpBars", [&](const Plate& one) { return when(!own(one), one.GaugesAt); });
  drew("DropLabels", [&](const Plate& one) { return when(one.OnBox, one.Main.At); });
  drew("HeadCountdown", [](const Plate& one) { return one.CountdownAt; });
  if (!registry_->OwnState) return;
  for (const net::QuestMapMark& mark : registry_->OwnState->QuestMarks) {
    constexpr float Size = 12;  // world units
    const auto head =
        std::ranges::find(heads, mark.EntityId, [](const Head& one) { return one.Of->UniqueId(); });
    if (!mark.Shows() || head == heads.end() || registry_->Attached.CountOn(mark.EntityId) == 0)
      continue;
    const float tall = std::max(1.0f, head->Of->Head().y - head->Of->Position.y);
    const float side = Size * (head->Feet.y - head->At.y) / tall;
    const Rect at{head->At.x - side / 2, head->At.y - side, side, side};
    hud_.DrawLog.Drew("world", "QuestMarks", at, frame);
  }
}

}  // namespace hud
