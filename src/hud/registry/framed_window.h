#pragma once

#include <string_view>

#include "hud/kit/form.h"
#include "hud/registry/hud_window.h"
#include "hud/registry/window_rows.h"

namespace hud {

// A window with the usual frame, title strip and cross, in its row's place and dye. What derives
// from it writes its body, its members, and how it turns to its pages.
class FramedWindow : public HudWindow {
 public:
  // `name` must have a row.
  FramedWindow(std::string_view name, HudKit& kit);

  int Page = 0;

  // What it shows has changed: it is asked for anew before the next drawing. So it is by itself
  // with each opening, and when the game's data change.
  void Changed() { changed_ = true; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) final;
  void Members(MemberTable& table) override;
  void OnClosed() override { form_.Close(); }
  void ForgetCharacter() override { Page = 0; }

 protected:
  // Once after each change, before the body is drawn: the place to ask for rows and keep them.
  virtual void AskRows() {}
  // On every event, in window units from the window's corner; the body begins below the title.
  // Also drawn while the closed window fades out.
  virtual void DrawBody(engine::Gui& gui, engine::Vec2 size) = 0;
  virtual std::string_view Title() const;                           // the row's, unless it depends
  virtual engine::Vec2 Size() const { return SizeOf(row_.Place); }  // the same
  // Where it stands unless the player has moved it.
  virtual engine::Vec2 UsualCorner(const HudScreen& screen, engine::Vec2 size) const;

  const WindowRow& row_;
  Form form_;  // its open list is drawn after the body

 private:
  engine::Vec2 Corner(const HudScreen& screen, engine::Vec2 size);
  void DragByTitle(engine::Gui& gui, const HudScreen& screen, float width);
  void Refresh();
  float LiftOver(const engine::Gui& gui, float unit);

  bool changed_ = true;
  std::uint32_t generation_ = 0;  // of the data that the rows were made of
  float lift_ = 0;                // above its place, in pixels
};

}  // namespace hud
