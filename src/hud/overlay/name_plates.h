#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/component.h"
#include "engine/log/few_failures.h"
#include "hud/layout/hud_fade.h"
#include "hud/overlay/heads_on_screen.h"
#include "hud/overlay/plate_painter.h"
#include "hud/overlay/plate_room.h"
#include "hud/overlay/plate_sight.h"
#include "hud/overlay/plate_texts.h"

namespace options {
struct GameOptions;
}
namespace world {
class EntityManager;
}

namespace hud {

class GameHud;

// Names, titles and guilds over heads, with the signs beside them and the bars of health: of those
// whom the player wants to see named, near enough to be read. Things on the ground have theirs only
// when somebody looks for them. On the object of the HUD, behind all its parts.
//
// A plate is laid out when its head is due, and only moves with it in between: what changes may
// show up to eight frames late. Those that the player watches are laid out in each frame.
class NamePlates final : public engine::Component, public engine::CallbackOwner {
 public:
  explicit NamePlates(GameHud& hud);

  engine::Callback<const options::GameOptions*()> Options{*this, "Options"};
  // The mouse rests on it, or did a moment ago.
  engine::Callback<bool(std::uint32_t uniqueId)> IsHovered{*this, "IsHovered"};
  engine::Callback<bool()> DropNamesHeld{*this, "DropNamesHeld"};  // the player asks for all names
  engine::Callback<bool()> OnPhone{*this, "OnPhone"};              // no mouse can rest on anything
  // Of a player's country, in two letters; empty: none is known.
  engine::Callback<std::string_view(std::string_view name)> FlagOf{*this, "FlagOf"};

  void OnGui(engine::Gui& gui) override;

  PlateSight Sight;

 private:
  using Head = HeadsOnScreen::Head;
  bool IsWatched(std::uint32_t uniqueId) const;  // the own one, or the player points at it
  void LayOut(const engine::Gui& gui, Head& head);
  void LayOutFigure(const engine::Gui& gui, Head& head);
  void LayOutDrop(const engine::Gui& gui, Head& head);
  // Writes all that is to be said of him anew if that has changed; what is wider is cut.
  void Write(const engine::Gui& gui, Head& head, float most) const;
  // `bottom`: where there is room above the head; moves up with each line.
  void PutNames(const Head& head, Plate& plate, float& bottom) const;
  void PutGauges(Plate& plate, float top) const;
  void PutSigns(const net::SpawnRecord& look, Plate& plate, float& bottom) const;
  bool IsNamed(const world::Figure& figure) const;
  engine::Color InkOf(const world::Figure& figure) const;
  engine::Color GuildInkOf(const world::Figure& figure) const;
  std::optional<PlateGauges> GaugesOf(const world::Figure& figure) const;
  void ChooseShown(const std::vector<Head*>& heads, engine::Vec2 screen);
  bool Fights();  // the own character
  void Draw(engine::Gui& gui);
  void Report(const engine::Gui& gui) const;

  GameHud& hud_;
  PlateTexts texts_;
  PlatePainter painter_;
  PlateRoom room_;
  std::vector<const Head*> shown_;     // of which something is to be seen now
  engine::Vec2 sizes_{0};              // of the painter, that all plates are laid out for
  bool dropNames_ = false;             // the player asks for them now
  double struckAt_ = -60;              // game time
  HudFade atRest_ = SteadyHudFade(1);  // 0: the own character fights
  engine::FewFailures failures_;
  std::uint32_t waitingDrop_ = 0;  // told in the log

  // While a repaint runs.
  world::EntityManager* registry_ = nullptr;
  const options::GameOptions* options_ = nullptr;
};

}  // namespace hud
