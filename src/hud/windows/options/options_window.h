#pragma once

#include "engine/core/callback.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/options/game_settings_page.h"
#include "hud/windows/options/graphics_settings_page.h"
#include "hud/windows/options/key_page.h"
#include "options/game_options.h"

namespace hud {

// All choices of the player. Edits a copy, which counts with "Apply"; sounds are heard before that.
class OptionsWindow final : public FramedWindow {
 public:
  enum Pages { Graphics, Sound, Display, Game, Keys };

  explicit OptionsWindow(HudKit& kit);

  GraphicsSettingsPage GraphicsPage;
  GameSettingsPage GamePage;

  engine::Callback<options::GameOptions()> Current{*this, "Current"};
  engine::Callback<void(const options::GameOptions&)> Apply{*this, "Apply"};  // and store
  engine::Callback<void(const options::GameOptions&)> Preview{
      *this, "Preview"};  // while a slider of sound moves
  engine::Callback<KeyBindings()> CurrentKeys{*this, "CurrentKeys"};
  engine::Callback<void(const KeyBindings&)> ApplyKeys{*this, "ApplyKeys"};
  engine::Callback<int()> OwnLevel{*this, "OwnLevel"};

  bool OptionsKeyWait() const { return IsOpen() && keyPage_.Waits(); }
  bool StopChoosing();  // false: no key was being chosen

  void OnOpened() override;
  void OnClosed() override;
  // "graphics", "sound", "display", "game" or "keys".
  bool Turn(std::string_view page) override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawPage(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);
  std::string_view Note() const;
  void UseDefaults();
  void Adopt();   // the copy becomes what counts
  void Forget();  // and the other way round

  TabRow tabs_;
  OptionList sounds_, names_;
  KeyPage keyPage_;
  options::GameOptions edited_, before_;
  KeyBindings keys_;
  bool heard_ = false;  // sounds differ from what is stored
};

}  // namespace hud
