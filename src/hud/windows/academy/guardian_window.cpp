/*
 * Shows a board of academies that look for members, or in its place the form for the player's own
 * listing. AskRows copies the current page of the board into board_, and the list, the footer and
 * the form all work from that copy. writes_ decides which of the two views DrawBody draws. The
 * form edits terms_, which go out through Register or Modify, while the other buttons pass on the
 * number or guardian of a listing.
 */
#include "hud/windows/academy/guardian_window.h"

#include <algorithm>
#include <array>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Gui;
using engine::Rect;
using net::AcademyMatchEntry;

namespace {

constexpr float Gap = 8, Button = 44;
// Indexed by a listing's Rank and by the Kind of the terms: 0 for students, 1 for assistants. The
// list and the radio buttons share it.
constexpr std::array<std::string_view, 2> Kinds{"Students", "Assistants"};

}  // namespace

GuardianWindow::GuardianWindow(HudKit& kit) : FramedWindow("Guardian", kit), list_(skin_) {}

void GuardianWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  // The draft and the open form belong to the character that is left; 0 chooses no listing.
  terms_ = {};
  writes_ = false;
  list_.Choose(0);
}

void GuardianWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  // The list keeps its choice by listing number, so the row is translated first.
  table.AddOperation("Press", [this](int row) { list_.Choose(list_.NumberAt(row)); });
  table.AddOperation("Form", [this] { OpenForm(); });
}

bool GuardianWindow::Turn(std::string_view page) {
  // Cleared first, so that any page but "register" leads back to the list. An unknown word does so
  // too, but returns false.
  writes_ = false;
  if (page == "register") OpenForm();
  return page.empty() || writes_;
}

// Searches only the page held in board_. The pointer ends with the next AskRows, which replaces
// the listings.
const AcademyMatchEntry* GuardianWindow::Find(std::uint32_t number) const {
  const auto found = std::ranges::find(board_.Listings, number, &AcademyMatchEntry::Number);
  return found == board_.Listings.end() ? nullptr : &*found;
}

ListRow GuardianWindow::RowOf(const AcademyMatchEntry& listing) const {
  const bool own = board_.Own == listing.Number;
  ListRow row;
  // Grey marks what he couldn't join; his own listing is exempt, and Fits isn't even asked for it.
  row.Grey = !own && !Fits(listing);
  // Six cells in the order of the six columns set in AskRows. A Rank above 1 is shown as the last
  // kind: 5 gives min(5, 1) = 1, "Assistants".
  row.Cells = {
      ListCell(std::to_string(listing.Number), ink::Hint),
      ListCell(listing.Guardian, own ? ink::Rare : ink::Linen),
      ListCell(listing.Title),
      ListCell(std::string(skin_.Word(Kinds[std::min<std::size_t>(listing.Rank, 1)])), ink::Second),
      ListCell(std::to_string(listing.Level), ink::Second),
      ListCell(std::to_string(listing.MemberCount), ink::Saffron)};
  return row;
}

void GuardianWindow::AskRows() {
  board_ = Shown();
  list_.SetColumns({{"No.", 0.45f},
                    {"Guardian", 1},
                    {"Title", 2.6f},
                    {"Looks for", 1},
                    {"Level", 0.6f, Align::MiddleCenter},
                    {"Members", 0.8f, Align::MiddleRight}});
  list_.Empty() = skin_.Word("No academy looks for anybody now.");
  BoardList::Contents contents{
      .Rows = {}, .Page = board_.Page, .Pages = board_.Pages, .Waiting = board_.Waiting};
  // Each row carries its listing's number, by which Chosen() is later looked up with Find.
  for (const AcademyMatchEntry& listing : board_.Listings)
    contents.Rows.push_back({listing.Number, RowOf(listing)});
  list_.Show(std::move(contents));
}

void GuardianWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  // The form replaces the list and its footer together, so Join or Delete can't be pressed while
  // he writes.
  if (writes_) {
    DrawForm(gui, body.Contents);
    DrawFormFooter(gui, body.Footer);
    return;
  }
  list_.Draw(gui, body.Contents);
  DrawFooter(gui, body.Footer);
}

void GuardianWindow::OpenForm() {
  // An own listing on this page fills the form with what it says now. If it isn't found, terms_
  // keeps what was last written.
  if (const AcademyMatchEntry* own = Find(board_.Own))
    terms_ = {.Kind = own->Rank, .Title = own->Title};
  writes_ = true;
}

void GuardianWindow::DrawForm(Gui& gui, Rect at) {
  form_.TextLine(gui, "title", {at.x, at.y, at.width, FormRowHeight}, skin_.Word("Title"),
                 terms_.Title, net::AcademyTerms::LongestTitle);
  const std::array words{skin_.Word(Kinds[0]), skin_.Word(Kinds[1])};
  // The radio buttons work on an int while Kind is a single byte, hence the local, written back
  // only after a change.
  int kind = terms_.Kind;
  if (form_.Radio(gui, "kind", {at.x, at.y + FormRowHeight, at.width, FormRowHeight},
                  skin_.Word("Looks for"), words, kind))
    terms_.Kind = static_cast<std::uint8_t>(kind);
  DrawText(gui, {at.x + 10, at.y + 2 * FormRowHeight + Gap, at.width - 20, 60},
           skin_.Word("Whoever finds you here asks you first, wherever you are."),
           {.Size = text_size::Note, .Ink = ink::Hint, .At = Align::UpperLeft, .Wrap = true});
}

void GuardianWindow::DrawFormFooter(Gui& gui, Rect at) {
  constexpr float Wide = 160;
  // Centres the buttons: a footer 60 high leaves (60 - 44) / 2 = 8 above them.
  const float top = at.y + (at.height - Button) / 2;
  const bool back = DrawButton(gui, skin_, "back", {at.Right() - 2 * Wide - Gap, top, Wide, Button},
                               skin_.Word("Back"));
  // Nothing can be sent without a title or by somebody who may not list.
  const bool sends =
      DrawButton(gui, skin_, "send", {at.Right() - Wide, top, Wide, Button},
                 skin_.Word(board_.Own != 0 ? "Save" : "Register"),
                 {.Main = row_.Strip, .Enabled = !terms_.Title.empty() && board_.MayList});
  // Any number but 0 means a listing exists, which is modified instead of registered again. The
  // form closes without waiting for an answer.
  if (sends) board_.Own != 0 ? Modify(board_.Own, terms_) : Register(terms_);
  if (back || sends) writes_ = false;
}

void GuardianWindow::DrawFooter(Gui& gui, Rect at) {
  constexpr float Pages = 170, Wide = 128;
  const float top = at.y + (at.height - Button) / 2;
  const auto page = list_.DrawPages(gui, {at.x, top, Pages, Button});
  // While he waits, the wait takes the place of the four buttons, but the pages can still be
  // turned.
  if (const auto wait = Waits()) {
    DrawBoardWait(gui, skin_, {at.x + Pages + Gap, top + 6, at.width - Pages - Gap, Button - 12},
                  *wait);
    if (page) TurnTo(*page);
    return;
  }
  const std::uint32_t chosen = list_.Chosen();
  const AcademyMatchEntry* listing = Find(chosen);
  // Null if nothing is chosen or the chosen listing isn't on this page. The own one can be neither
  // joined nor whispered to.
  const bool other = listing && chosen != board_.Own;
  struct Press {
    std::string_view Id, Word;
    bool On;
  };
  // Fits is asked only when `other` holds, so the null listing is never dereferenced.
  const std::array presses{Press{"join", "Join", other && Fits(*listing)},
                           Press{"whisper", "Whisper", other},
                           Press{"form", board_.Own != 0 ? "Change" : "Register", board_.MayList},
                           Press{"delete", "Delete", board_.Own != 0}};
  std::string_view pressed;
  for (std::size_t i = 0; i < presses.size(); ++i) {
    const Press& one = presses[i];
    // Counted from the right edge: i = 0 starts 136 - 8 = 128 before it, i = 1 starts 272 - 8 =
    // 264 before it. So "Join" stands outermost.
    const float left = at.Right() - (Wide + Gap) * static_cast<float>(i + 1) + Gap;
    ButtonLook look{.TextSize = text_size::Note, .Enabled = one.On};
    if (i == 0) look.Main = row_.Strip;
    if (DrawButton(gui, skin_, one.Id, {left, top, Wide, Button}, skin_.Word(one.Word), look))
      pressed = one.Id;
  }
  // The press is only remembered in the loop and acted on here, after all four buttons are drawn.
  // "whisper" is enabled only with `other`, so listing isn't null there.
  if (page) TurnTo(*page);
  if (pressed == "join") Join(chosen);
  if (pressed == "whisper") Whisper(std::string(listing->Guardian));
  if (pressed == "form") OpenForm();
  if (pressed == "delete") Delete(board_.Own);
}

}  // namespace hud
