#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/component.h"
#include "engine/log/few_failures.h"
#include "hud/overlay/heads_on_screen.h"
#include "hud/overlay/plate_painter.h"
#include "hud/overlay/plate_room.h"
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

 private:
  using Head = HeadsOnScreen::Head;
  void LayOut(const engine::Gui& gui, const Head& head);
  void LayOutDrop(const engine::Gui& gui, const Head& head);
  // `bottom`: where there is room above the head; moves up with each line.
  void PutNames(const engine::Gui& gui, const Head& head, Plate& plate, float& bottom);
  void PutGauges(const Head& head, Plate& plate, float top) const;
  void PutSigns(const Head& head, Plate& plate, float& bottom) const;
  bool IsNamed(const world::Figure& figure) const;
  engine::Color InkOf(const world::Figure& figure) const;
  engine::Color GuildInkOf(const world::Figure& figure) const;
  std::optional<PlateGauges> GaugesOf(const Head& head) const;
  bool IsChosen(std::uint32_t uniqueId) const;
  void Report(const std::vector<HeadsOnScreen::Head>& heads) const;

  GameHud& hud_;
  PlateTexts texts_;
  PlatePainter painter_;
  PlateRoom room_;
  std::vector<Plate> plates_;
  engine::FewFailures failures_;
  std::uint32_t waitingDrop_ = 0;  // told in the log

  // While a repaint runs.
  world::EntityManager* registry_ = nullptr;
  const options::GameOptions* options_ = nullptr;
};

}  // namespace hud
