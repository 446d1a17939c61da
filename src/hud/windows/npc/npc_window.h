#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/texts/game_text.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What somebody of the town says, and what one can answer: his services, a gate's door, the pages
// of a quest. Features hand over one page after another; a row acts when it is pressed.
class NpcWindow final : public FramedWindow {
 public:
  struct Row {
    std::string Text;
    std::string Key;            // of its text, by which scripts find it in every language
    std::function<void()> Act;  // none: it is grey
    engine::Color Ink = ink::Linen;
  };
  struct Talk {
    std::string Name;                // who speaks
    std::vector<std::string> Notes;  // small, under the name
    gamedata::ParsedText Words;      // what he says; lines break as they stand
    std::vector<Row> Rows;
  };

  explicit NpcWindow(HudKit& kit) : FramedWindow("Npc", kit) {}

  void ShowTalk(Talk talk);  // and opens
  const Talk& Shown() const { return talk_; }
  // The server has been asked for something: until it answers, rows are deaf.
  bool Waits = false;

  // As fingers do, for scripts. Labels of grey rows end in "(grey)".
  std::vector<std::string> NpcOptionLabels() const;
  std::vector<std::string> NpcOptionKeys() const;
  // By its number from 1, its words or its key, as a whole or in part; -1: none.
  int FindNpcLine(std::string_view text) const;
  bool PressOptionAt(int index);  // from 0; false: there is none, or it is grey

  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;
  void ForgetCharacter() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  std::string_view Title() const override { return talk_.Name; }
  engine::Vec2 Size() const override;  // as high as what is said

 private:
  float HeightOfWords(const engine::Gui& gui, float width) const;
  void DrawWords(engine::Gui& gui, engine::Rect at) const;
  void DrawRow(engine::Gui& gui, std::size_t number, engine::Rect at) const;

  Talk talk_;
  engine::Vec2 scrolled_{0};
  float height_ = 0;  // of all that was last said, with the frame
};

// The number of the text that somebody means, from 0: its number as he would count, the whole text,
// or a part of it; -1: none.
int MatchOptionText(std::span<const std::string> texts, std::string_view meant);

}  // namespace hud
