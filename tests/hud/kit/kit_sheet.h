/*
 * Declares a component that shows the kit's lists, forms, logs, pages and maps, and the table of
 * words that puts the same sheet into four languages. A test sets the public fields, lets frames
 * run and reads the fields again, while the parts that keep their own state between frames stay
 * private. Sheet, Tab and Page are plain numbers, so a test can turn to a view without tapping its
 * way there.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "hud/kit/form.h"
#include "hud/kit/list_view.h"
#include "hud/kit/log_panel.h"
#include "hud/kit/map_view.h"
#include "hud/kit/page_view.h"
#include "hud/kit/tab_row.h"

namespace hud {

// The same sheet in another language: long words, from right to left, without blanks.
struct SheetWords {
  // These are views, so the text behind them has to live as long as the table does.
  std::string_view Language, Title;
  std::array<std::string_view, 5> Tabs;
  std::array<std::string_view, 3> Columns;
  std::array<std::string_view, 4> Names;
  std::array<std::string_view, 6> Rows;
  std::array<std::string_view, 3> Choices;
  std::array<std::string_view, 2> Buttons;
  std::string_view Sentence;
};
extern const std::array<SheetWords, 4> AllSheetWords;

// Lists, forms, logs, pages and maps of the kit, on two screens.
class KitParts : public engine::Component {
 public:
  explicit KitParts(const SkinPainter& skin);
  void Speak(const SheetWords& words);

  int Sheet = 0;
  int Tab = 0, Page = 2, Rows = 60, Formatted = 0;
  bool Warn = true;
  int Chosen = 1, Sound = 65, Level = 30, Kind = 1;
  std::string Name = "Isolde";
  std::vector<std::string> Heard;
  ListView List;
  LogPanel Log{1000};
  MapView Map;
  std::uint64_t Revision = 1;

  void OnGui(engine::Gui& gui) override;

 private:
  void DrawList(engine::Gui& gui, engine::Rect at);
  void DrawForm(engine::Gui& gui, engine::Rect at);
  void DrawGrid(engine::Gui& gui, engine::Rect at);

  // Held by reference, so the painter must outlive the component.
  const SkinPainter& skin_;
  // Null until a language is set, so code that reads it has to cope with having no words.
  const SheetWords* words_ = nullptr;
  TabRow tabs_, subTabs_;
  Form form_;
  ListView grid_;
  PageView page_;
};

}  // namespace hud
