/*
 * Shows the academy the player belongs to on three pages: members, members ranked by honour, and
 * the guardian's notice. AskRows turns the current record into what drawing needs: the row order,
 * the columns, the head texts and the player's own standing. DrawBody then draws from these, but
 * reads the members themselves afresh through Shown(), so order_ has to belong to the same member
 * list. The choice is kept as a member's number and not as a row, because rows move when the page
 * or the list changes. Without an academy only a hint and the way to the matching board are drawn.
 */
#include "hud/windows/academy/academy_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <numeric>

#include "hud/hud_kit.h"
#include "hud/kit/button_column.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Rect;
using net::AcademyMember;
using enum net::AcademyGrade;

namespace {

constexpr float HeadHeight = 30, ButtonsWide = 110, Gap = 8;
// Indexed by the grade's number, so the order of the names must follow the numbers of the grades.
constexpr std::array<std::string_view, 4> Grades{"Guardian", "Assistant", "Student", "Graduated"};

std::string_view NameOfGrade(std::uint8_t grade) {
  // A number past the end takes the last name instead of reading beyond the array: grade 7 gives
  // min(7, 3) = 3, "Graduated".
  return Grades[std::min<std::size_t>(grade, Grades.size() - 1)];
}

}  // namespace

AcademyWindow::AcademyWindow(HudKit& kit) : FramedWindow("Academy", kit) {
  list_.Fill = [this](int row, ListRow& made) { FillRow(row, made); };
}

// Null stands both for nobody playing and for a character without an academy, so callers need only
// one check.
const net::AcademyInfo* AcademyWindow::Shown() const {
  const net::AcademyInfo* own = Academy();
  return own && own->InAcademy ? own : nullptr;
}

// The pointer leads into the record's own member list, so it is to be used at once and not kept
// across a change of that list.
const AcademyMember* AcademyWindow::Find(std::uint32_t number) const {
  const net::AcademyInfo* academy = Shown();
  if (!academy) return nullptr;
  const auto found = std::ranges::find(academy->Members, number, &AcademyMember::Number);
  return found == academy->Members.end() ? nullptr : &*found;
}

void AcademyWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Press", [this](int row) {
    // A row is a place in order_, not in Members: with order_ {2, 0, 1}, row 0 is Members[2]. When
    // AskRows finds no academy order_ is empty, and then this check refuses any row.
    if (row < 0 || row >= std::ssize(order_)) return;
    chosen_ = Shown()->Members[order_[static_cast<std::size_t>(row)]].Number;
    Changed();
  });
  table.AddOperation("Dialog", [this](std::string_view key) {
    if (key == "notice" && leads_) EditNotice();
    // The same choice as the last button of the column: a guardian dissolves the academy, anybody
    // else leaves it.
    if (key == "leave") leads_ ? Dissolve() : Leave();
  });
}

void AcademyWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  // A number left over from the last character could match a member of the next one's academy.
  chosen_ = 0;
  page_ = People;
  list_.ScrollToTop();
}

bool AcademyWindow::Turn(std::string_view page) {
  page_ = page == "honor" ? Honour : page == "notice" ? Notice : People;
  Changed();
  // An unknown word also lands on People, but is reported as false; only "" and "members" may end
  // there and still count as found.
  return page.empty() || page == "members" || page_ != People;
}

void AcademyWindow::AskRows() {
  // Handed to list_.Draw, so that the list gets another number after each rebuild.
  ++revision_;
  order_.clear();
  list_.Selected = -1;
  const net::AcademyInfo* academy = Shown();
  if (!academy) {
    // The early return leaves name_, count_ and leads_ as they were; DrawBody doesn't draw the
    // head or the buttons in that case.
    chosen_ = 0;
    return;
  }
  const auto& members = academy->Members;
  order_.resize(members.size());
  // Starts as the record's own order, which the People page keeps.
  std::iota(order_.begin(), order_.end(), std::size_t{0});
  // Most points first, and the stable sort leaves equals in the record's order: points {5, 9, 5}
  // give order_ {1, 0, 2}.
  if (page_ == Honour)
    std::ranges::stable_sort(order_, std::greater(),
                             [&members](std::size_t at) { return members[at].Points; });
  const auto column = [this](std::string_view word, float share, Align at) {
    return ListColumn{
        .Label = std::string(skin_.Word(word)), .Share = share, .At = at, .Before = {}};
  };
  // FillRow makes its three cells by the same test of page_, so columns and cells have to be
  // changed together.
  if (page_ == Honour)
    list_.Columns = {column("No.", 0.35f, Align::MiddleLeft),
                     column("Name", 1.4f, Align::MiddleLeft),
                     column("Honour", 0.8f, Align::MiddleRight)};
  else
    list_.Columns = {column("Name", 1.6f, Align::MiddleLeft),
                     column("Level", 1, Align::MiddleCenter),
                     column("Grade", 1.4f, Align::MiddleLeft)};
  // The row is looked up again by number, since sorting or a changed list may have moved the
  // member.
  for (std::size_t row = 0; row < order_.size(); ++row)
    if (members[order_[row]].Number == chosen_) list_.Selected = static_cast<int>(row);
  // The chosen member is gone, so the choice goes too, and with it what Graduate and Expel would
  // act on.
  if (list_.Selected < 0) chosen_ = 0;

  const std::string name = OwnName();
  const auto self = std::ranges::find(members, name, &AcademyMember::Name);
  // Leading is decided by the guardian's name, not by the grade. The test for an empty name keeps
  // an unknown player from matching a record whose guardian is empty too.
  leads_ = !name.empty() && academy->Guardian == name;
  // If the own name isn't among the members he counts as a student, for whom the button to help
  // out is disabled.
  own_ = self == members.end() ? std::uint8_t{Student} : self->Grade;
  name_ = academy->Guardian;
  count_ = fmt::format("{}: {}   {}: {}", skin_.Word("Members"), members.size(),
                       skin_.Word("Honour"), std::string_view(GroupedNumber(academy->Honour)));
  // Both parts are joined only to notice a change, so an unchanged notice isn't laid out again.
  // Even an empty notice gives "\n", which differs from the empty string at the start, so the
  // first one does reach Show.
  if (std::string notice = academy->NoticeTitle + '\n' + academy->NoticeText;
      notice != noticeShown_) {
    noticeShown_ = std::move(notice);
    notice_.Show(NoticeBlocks(academy->NoticeTitle, academy->NoticeText));
  }
}

void AcademyWindow::FillRow(int row, ListRow& made) const {
  const net::AcademyInfo* academy = Shown();
  if (!academy) return;
  const AcademyMember& member = academy->Members[order_[static_cast<std::size_t>(row)]];
  made.Grey = !member.Online;
  // The rank is simply the row plus one, so two members with equal points still get different
  // numbers.
  if (page_ == Honour)
    made.Cells = {
        ListCell(std::to_string(row + 1), ink::Hint), ListCell(member.Name),
        ListCell(std::string(std::string_view(GroupedNumber(member.Points))), ink::Saffron)};
  else
    made.Cells = {ListCell(member.Name), ListCell(std::to_string(member.Level), ink::Second),
                  ListCell(std::string(skin_.Word(NameOfGrade(member.Grade))), ink::Saffron)};
}

void AcademyWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const Rect all = DivideWindow(size).Contents;
  if (!Shown()) return DrawNobody(gui, all);
  DrawHead(gui, {all.x, all.y, all.width, HeadHeight});
  // In the order of the enum Page, because page_ serves as the index of the tab.
  const std::array labels{skin_.Word("Members"), skin_.Word("Honour"), skin_.Word("Notice")};
  const float left = all.width - ButtonsWide - Gap;
  if (tabs_.Draw(gui, "pages", {all.x, all.y + HeadHeight, left, TabRow::SubHeight}, labels, page_,
                 TabRow::Kind::Sub)) {
    // The rows are rebuilt at once because the page is drawn further down in this same pass;
    // otherwise it would appear once with the order and columns of the page before.
    list_.ScrollToTop();
    Changed();
    AskRows();
  }
  const float top = all.y + HeadHeight + TabRow::SubHeight + Gap;
  const Rect page{all.x, top, left, all.Bottom() - top};
  if (page_ != Notice) {
    const auto touched =
        list_.Draw(gui, skin_, "members", page, static_cast<int>(order_.size()), revision_);
    // The row is turned into the member's number right away, through the order it was drawn with.
    if (touched.Did == ListView::Act::Chosen)
      chosen_ = Shown()->Members[order_[static_cast<std::size_t>(touched.Row)]].Number;
  } else {
    gui.Box(page, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 3});
    if (notice_.Blocks().empty())
      DrawText(gui, page, skin_.Word("No notice"),
               {.Size = text_size::Note, .Ink = ink::Hint, .At = Align::MiddleCenter});
    else
      notice_.Draw(gui, skin_, "notice", page.Grown(-10));
  }
  // The buttons begin beside the tabs and not beside the page, so their column is taller than the
  // page by TabRow::SubHeight + Gap.
  const float first = all.y + HeadHeight;
  DrawButtons(gui, {page.Right() + Gap, first, ButtonsWide, all.Bottom() - first});
}

void AcademyWindow::DrawNobody(engine::Gui& gui, Rect at) {
  // The parts are placed from the centre: the title from -84 to -54, the hint from -48 to 48, the
  // button from 56 to 100.
  DrawText(gui, {at.x, at.Center().y - 84, at.width, 30}, skin_.Word("You are in no academy."),
           {.Size = text_size::Title, .At = Align::MiddleCenter, .Bold = true});
  DrawText(gui, {at.x + 60, at.Center().y - 48, at.width - 120, 96},
           skin_.TextOr("TVM_ACADEMY_HINT", "A guardian takes students below level 40."),
           {.Size = text_size::Note, .Ink = ink::Second, .At = Align::UpperCenter, .Wrap = true});
  constexpr float Wide = 180, High = 44;
  const Rect press{at.Center().x - Wide / 2, at.Center().y + 56, Wide, High};
  if (DrawButton(gui, skin_, "matching", press, skin_.Word("Matching"), {.Main = row_.Strip}))
    OpenMatching();
}

// Uses only the texts AskRows prepared. The name has a fixed 150 and the count takes what is left:
// of a width of 500 that is 500 - 150 - 8 = 342.
void AcademyWindow::DrawHead(engine::Gui& gui, Rect at) const {
  constexpr float Name = 150;
  DrawText(gui, {at.x, at.y, Name, 26}, name_,
           {.Size = text_size::Heading, .Bold = true, .LeastSize = text_size::Note});
  DrawText(gui, {at.x + Name + Gap, at.y, at.width - Name - Gap, 26}, count_,
           {.Size = text_size::Note,
            .Ink = ink::Second,
            .At = Align::MiddleRight,
            .LeastSize = text_size::Count});
}

void AcademyWindow::EditNotice() {
  // Requires an academy; whoever calls this has to know that Shown() isn't null.
  const net::AcademyInfo& academy = *Shown();
  kit_.Questions.EditTwoTexts(
      std::string(skin_.Word("Notice")), academy.NoticeTitle, academy.NoticeText,
      [this](const std::string& title, const std::string& text) { SetNotice(title, text); });
}

void AcademyWindow::DrawButtons(engine::Gui& gui, Rect at) {
  const AcademyMember* chosen = Find(chosen_);
  // A copy, so that the name stays whole even if the action changes the member list `chosen`
  // points into. The buttons below capture it by reference and therefore must not outlive this
  // call.
  const std::string name = chosen ? chosen->Name : std::string();
  // The guardian can't be expelled or graduated. Where this is true `chosen` isn't null, which the
  // test for Graduate relies on.
  const bool mayBeSent = leads_ && chosen && chosen->Grade != Guardian;
  // Helping goes back and forth between two grades: an assistant becomes Graduated again, and a
  // graduate becomes Assistant. Others see "Help out" disabled.
  const bool helps = own_ == Assistant;
  const std::array buttons{
      ColumnButton{"Matching", true, [this] { OpenMatching(); }},
      ColumnButton{"Invite", leads_ && FacesSomebody(), [this] { Invite(); }},
      ColumnButton{"Graduate", mayBeSent && chosen->Grade == Student, [&] { Graduate(name); }},
      ColumnButton{"Expel", mayBeSent, [&] { Expel(name); }},
      ColumnButton{"Notice", leads_, [this] { EditNotice(); }},
      ColumnButton{helps ? "Stop helping" : "Help out", helps || own_ == Graduated,
                   [&] { SetGrade(helps ? Graduated : Assistant); }},
      leads_ ? ColumnButton{"Dissolve", true, [this] { Dissolve(); }}
             : ColumnButton{"Leave", true, [this] { Leave(); }}};
  DrawButtonColumn(gui, skin_, at, row_.Strip, buttons);
}

}  // namespace hud
