/*
 * Builds and draws a sample sheet with parts of the hud kit, filled with made-up content. The
 * constructor sets up rows, tiles and marks, Speak puts in the words of one language, and OnGui
 * draws one of two sheets in each pass. What a tap did is written as a short text to Heard, or
 * shows in fields such as Level and Chosen that are handed to the controls. Speak must have run
 * before a pass, since rows and titles read their words through the pointer it sets.
 */
#include "kit_sheet.h"

#include <fmt/format.h>

#include "hud/kit/buttons.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/layout/hud_screen.h"

namespace hud {

using engine::Rect;

// Entries are filled by position, so each language must give its groups in the same order. The tab
// words serve again as sub tabs and as the choices of the drop-down.
const std::array<SheetWords, 4> AllSheetWords{{
    {"english",
     "Party",
     {"Members", "Matching", "Settings", "Storage", "Log"},
     {"Name", "Level", "Place"},
     {"Old Corwin", "Tamsin", "Isolde", "Maren"},
     {"Warn at low HP", "Loot", "Sound", "Level from", "Purpose", "Name"},
     {"Shared", "Free", "Leader"},
     {"Leave", "Invite"},
     "The weavers wait for their wool at the bridge, and the crag rams won't give it away."},
    {"german",
     "Gemeinschaftsverwaltung",
     {"Mitgliederverzeichnis", "Gruppenvermittlung", "Voreinstellungen", "Aufbewahrung",
      "Protokoll"},
     {"Charaktername", "Erfahrungsstufe", "Aufenthaltsort"},
     {"Donaudampfschifffahrtskapitän", "Tamsin", "Isolde von der Reiherküste", "Maren"},
     {"Warnung bei niedrigen Lebenspunkten", "Beuteverteilung", "Umgebungslautstärke",
      "Mindesterfahrungsstufe", "Verwendungszweck", "Charaktername"},
     {"Gemeinschaftlich", "Freigegeben", "Gruppenführung"},
     {"Gruppe verlassen", "Einladen"},
     "Die Webergenossenschaft erwartet ihre Wolllieferung an der Brücke, und die Felswidder "
     "geben sie nicht freiwillig her."},
    {"arabic",
     "المجموعة",
     {"الأعضاء", "البحث", "الإعدادات", "المخزن", "السجل"},
     {"الاسم", "المستوى", "المكان"},
     {"كوروين العجوز", "تامسين", "إيزولد", "مارين"},
     {"تحذير عند انخفاض الصحة", "الغنائم", "الصوت", "المستوى من", "الغرض", "الاسم"},
     {"مشتركة", "حرة", "القائد"},
     {"مغادرة", "دعوة"},
     "ينتظر النساجون الصوف عند الجسر، ولن تتخلى عنه كباش الصخور."},
    {"chinese",
     "队伍",
     {"成员", "匹配", "设置", "仓库", "记录"},
     {"名字", "等级", "地点"},
     {"老科温", "塔姆辛", "伊索尔德", "玛伦"},
     {"生命值低时警告", "战利品", "声音", "最低等级", "目的", "名字"},
     {"共享", "自由", "队长"},
     {"离开", "邀请"},
     "织工们在桥边等待羊毛，而岩羊不会轻易交出来。"},
}};

KitParts::KitParts(const SkinPainter& skin) : skin_(skin), form_(skin) {
  // The callback keeps this, so the sheet must stay where it was made.
  List.Fill = [this](int row, ListRow& made) {
    ++Formatted;
    const auto name = static_cast<std::size_t>(row) % 4;
    // Row 2 shows level 33 and, as 2 % 3 is 2, a health bar at 0.2 + 0.1 * 2 = 0.4 in place of a
    // word; bars run from 0.2 to 0.9. Levels go down from 35 to 29 and start again with row 7.
    made.Cells = {ListCell(std::string(words_->Names[name]), engine::Color::Rgb(0x9AFFD0)),
                  ListCell(std::to_string(35 - row % 7)),
                  row % 3 == 2
                      ? ListCell::Bar(BarKind::Health, 0.2f + 0.1f * static_cast<float>(row % 8))
                      : ListCell(std::string(words_->Columns[2]))};
    made.Grey = row % 5 == 4;
  };
  grid_.Tile = {76, 76};
  grid_.Columns.resize(2);
  grid_.Selected = 1;
  grid_.Fill = [](int row, ListRow& made) {
    constexpr std::string_view Signs[] = {"party", "npc", "unique", "monster", "questnpc"};
    made.Cells = {ListCell::Picture(fmt::format("interface/minimap/mm_sign_{}", Signs[row % 5])),
                  ListCell(fmt::format("{}/12", row))};
    made.Grey = row == 3;
  };
  // Column 2, row 3 asks for minimap/168x98, the tile that the page shows as its picture too.
  Map.Ground = {.Bounds = {0, 0, 5, 6}, .Side = 1, .Picture = [this](int column, int row) {
                  return skin_.Picture(ShortText("minimap/{}x{}", 166 + column, 95 + row));
                }};
  Map.LongestZoom = 400;
  Map.Zoom = 240;
  Map.Middle = {2.5f, 3.4f};
  Map.Marks = {{.At = {2.3f, 3.6f}, .Picture = "interface/minimap/mm_sign_party", .Id = 7},
               {.At = {2.9f, 3.2f}, .Picture = "interface/minimap/mm_sign_npc", .Id = 8},
               {.At = {2.0f, 3.0f}, .Picture = "interface/minimap/mm_sign_unique", .Id = 9}};
  Map.Route = {{2.5f, 3.4f}, {2.7f, 3.6f}, {3.1f, 3.5f}};
  Map.Own = MapView::Person{{2.5f, 3.4f}, 60};
  // Comes last because it labels the marks set above; it also sets words_, which Fill reads for
  // each row.
  Speak(AllSheetWords[0]);
}

void KitParts::Speak(const SheetWords& words) {
  // Only the address is kept, so the words have to outlive the sheet, as those in AllSheetWords
  // do.
  words_ = &words;
  // Handed to List.Draw beside the number of rows: the words change while that number doesn't, so
  // the list needs this to know that its rows are stale.
  ++Revision;
  constexpr float Shares[] = {2.2f, 1, 1.5f};
  List.Columns.clear();
  for (std::size_t i = 0; i < 3; ++i)
    List.Columns.push_back({std::string(words.Columns[i]), Shares[i]});
  // The orders must use the same formulas as Fill, or they wouldn't match the cells. Rows 0 and 4
  // share a name, so neither comes before the other; the third column is given no order.
  List.Columns[0].Before = [this](int a, int b) {
    return words_->Names[static_cast<std::size_t>(a) % 4] <
           words_->Names[static_cast<std::size_t>(b) % 4];
  };
  List.Columns[1].Before = [](int a, int b) { return 35 - a % 7 < 35 - b % 7; };
  List.Selected = 1;
  for (std::size_t i = 0; i < Map.Marks.size(); ++i) Map.Marks[i].Label = words.Names[i];
  Log.Clear();
  const auto say = [&](int kind, std::string_view name, std::uint32_t ink) {
    const std::string line = fmt::format("{}: {}", name, words.Sentence);
    Log.Add({kind, line, engine::Color::Rgb(ink), {}});
  };
  say(1, words.Names[0], 0x9AFFD0);
  say(2, words.Names[1], 0xFFB541);
  const std::string line = fmt::format("{}: [Heronbill] +7", words.Names[2]);
  // Looked up because the name before it differs in length from language to language. In English
  // the line starts with "Isolde: ", so the link runs from 8 to 19, as [Heronbill] is 11 bytes
  // long.
  const auto begin = static_cast<std::uint32_t>(line.find('['));
  Log.Add({1,
           line,
           ink::Linen,
           {{.Begin = begin,
             .End = begin + 11,
             .Color = ink::Rare,
             .OwnColor = true,
             .Bold = true,
             .Link = 77}}});
  const std::string text(words.Sentence);
  using Kind = PageBlock::Kind;
  std::vector<PageBlock> blocks;
  blocks.push_back({.Is = Kind::Heading, .Text = std::string(words.Title)});
  blocks.push_back({.Text = text});
  blocks.push_back({.Is = Kind::Item, .Text = std::string(words.Rows[0])});
  blocks.push_back({.Is = Kind::Item, .Text = std::string(words.Rows[3])});
  blocks.push_back({.Is = Kind::Quote, .Text = text});
  blocks.push_back({.Is = Kind::Picture, .Text = "minimap/168x98", .Size = {150, 150}});
  page_.Show(std::move(blocks));
}

void KitParts::DrawList(engine::Gui& gui, Rect at) {
  DrawWindow(gui, skin_, "list close", at,
             {.Title = words_->Title, .Strip = Dye::Indigo, .Cross = true});
  const Rect inner{at.x + 12, at.y + 40, at.width - 24, 40};
  if (tabs_.Draw(gui, "tabs", inner, words_->Tabs, Tab))
    Heard.push_back(fmt::format("tab {}", Tab));
  // With a window of 490 units, 40 go to the title, 40 to the tabs, 2 to the gap and 108 to the
  // page turner and buttons, which leaves the list 300.
  const Rect list{inner.x, inner.Bottom() + 2, inner.width, at.height - 40 - 40 - 2 - 108};
  if (const auto event = List.Draw(gui, skin_, "list", list, Rows, Revision))
    Heard.push_back(
        fmt::format("{} {}", event.Did == ListView::Act::Details ? "details" : "row", event.Row));
  DrawPageTurner(gui, "pages", {at.Center().x - 90, list.Bottom() + 4, 180, 44}, Page, 7);
  const float top = at.Bottom() - 52;
  DrawButton(gui, skin_, "off", {at.x + 12, top, 100, 40}, "Expel", {.Enabled = false});
  DrawButton(gui, skin_, "leave", {at.Right() - 246, top, 112, 40}, words_->Buttons[0]);
  DrawButton(gui, skin_, "invite", {at.Right() - 124, top, 112, 40}, words_->Buttons[1],
             {.Main = Dye::Indigo});
}

void KitParts::DrawForm(engine::Gui& gui, Rect at) {
  DrawWindow(gui, skin_, "form close", at,
             {.Title = words_->Title, .Strip = Dye::Walnut, .Cross = true});
  Rect row{at.x + 12, at.y + 44, at.width - 24, FormRowHeight};
  // Hands out the present row and moves on to the next, so the controls stand in the order of the
  // calls; call it once for each control.
  const auto next = [&] {
    const Rect now = row;
    row.y += row.height;
    return now;
  };
  form_.Check(gui, "warn", next(), words_->Rows[0], Warn);
  form_.Radio(gui, "loot", next(), words_->Rows[1], words_->Choices, Chosen);
  form_.Slider(gui, "sound", next(), words_->Rows[2], Sound, {});
  form_.Stepper(gui, "level", next(), words_->Rows[3], Level, {1, 1'000'000});
  form_.DropDown(gui, "purpose", next(), words_->Rows[4], words_->Tabs, Kind);
  form_.TextLine(gui, "name", next(), words_->Rows[5], Name, 12);
}

void KitParts::DrawGrid(engine::Gui& gui, Rect at) {
  DrawGround(gui, skin_, at);
  const Rect inner = at.Grown(-8);
  // Starts at 1 again in each pass, so a tap on a sub tab doesn't last.
  int chosen = 1;
  subTabs_.Draw(gui, "sub tabs", {inner.x, inner.y, inner.width, TabRow::SubHeight}, words_->Tabs,
                chosen, TabRow::Kind::Sub);
  // The revision stays 1 because the tiles depend on nothing but their number.
  grid_.Draw(gui, skin_, "grid", {inner.x, inner.y + 38, inner.width, inner.height - 38}, 14, 1);
}

void KitParts::OnGui(engine::Gui& gui) {
  const engine::Vec2 screen = gui.ScreenSize();
  const float unit = HudRefHeight(screen) / 525;
  // Kept in a variable so that the scale holds for all that is drawn below.
  const auto units = gui.Scale(unit);
  gui.Fill({0, 0, screen.x / unit, screen.y / unit}, engine::Color::Rgb(0x8FA06A));
  if (Sheet == 0) {
    DrawList(gui, {16, 16, 388, 490});
    DrawForm(gui, {420, 16, 440, 340});
    DrawGrid(gui, {420, 372, 440, 134});
    // Last on this sheet, so that an open drop-down lies over the other windows.
    form_.DrawOpen(gui);
    return;
  }
  DrawGround(gui, skin_, {16, 16, 388, 180});
  // A link of 0 stands for no link tapped, so links in the log need other numbers.
  if (const auto tap = Log.Draw(gui, "log", {26, 24, 368, 164}); tap.Link != 0)
    Heard.push_back(fmt::format("link {}", tap.Link));
  DrawGround(gui, skin_, {16, 212, 388, 294});
  page_.Draw(gui, skin_, "page", {28, 222, 364, 274});
  const auto event = Map.Draw(gui, skin_, "map", {420, 16, 480, 490});
  if (event.Is == MapView::Event::Kind::Mark) Heard.push_back(fmt::format("mark {}", event.Mark));
  if (event.Is == MapView::Event::Kind::Point) Heard.push_back("point");
}

}  // namespace hud
