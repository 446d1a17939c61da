/*
 * Lets the player search a board of party listings, join a party or whisper to its leader, and
 * write the listing of the own party. AskRows copies the state behind Shown into board_ and makes
 * the list's rows from it; drawing, commands and StateLines all read that copy, and the last two
 * refresh it first. writes_ switches the left part and the footer between search and form, while
 * the own party stays at the right. wish_ holds what is searched for, terms_ what the form
 * contains. Actions leave through callbacks such as Search, Join and Register, and board_ itself
 * changes only in AskRows.
 */
#include "hud/windows/party_match/party_match_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "engine/platform/numbers.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Gui;
using engine::Rect;
using net::PartyMatchEntry;

namespace {

constexpr float Side = 220, Gap = 8, Button = 44;
// The upper end of the form's steppers and of the "level" command. A listing that reaches it
// counts as open upwards.
constexpr int HighestLevel = 140;
// The order is that of the values of net::MatchPurpose, since the code casts between the two in
// both directions. The "purpose" command takes the same indices, 0 to 4.
constexpr std::array<std::string_view, 5> Purposes{"Hunting", "Quests", "Trade", "Robbery", "All"};

// A value beyond the table reads as its last word: 9 gives "All". That keeps a listing with an
// unknown purpose from reading outside the array.
std::string_view NameOf(net::MatchPurpose purpose) {
  return Purposes[std::min<std::size_t>(static_cast<std::size_t>(purpose), Purposes.size() - 1)];
}

// 20 and 35 give "20–35", 20 and 140 give "20+".
std::string LevelsOf(std::uint8_t least, std::uint8_t greatest) {
  return greatest >= HighestLevel ? fmt::format("{}+", least)
                                  : fmt::format("{}–{}", least, greatest);
}

}  // namespace

PartyMatchWindow::PartyMatchWindow(HudKit& kit) : FramedWindow("PartyMatch", kit), list_(skin_) {}

// The wish outlives closing, so a reopened window repeats the last search instead of showing old
// rows.
void PartyMatchWindow::OnOpened() {
  Search(wish_);
}

// Search, form and choice belong to one character, so the next one starts with none of them. 0 is
// the number that stands for no chosen listing.
void PartyMatchWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  wish_ = {};
  terms_ = {};
  writes_ = false;
  list_.Choose(0);
}

void PartyMatchWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  // The list remembers the number of a listing and not its row, so the choice stays with the
  // listing when the rows change places.
  table.AddOperation("Press", [this](int row) { list_.Choose(list_.NumberAt(row)); });
  table.AddOperation("Form", [this] { OpenForm(); });
}

// The empty name is the search page, "register" the form. The form is closed first in any case, so
// an unknown name returns false but still leaves the search page showing.
bool PartyMatchWindow::Turn(std::string_view page) {
  writes_ = false;
  if (page == "register") OpenForm();
  return page.empty() || writes_;
}

// The result points into board_.Listings and is valid only until the next AskRows replaces the
// board. Null means that the number isn't on the page at hand.
const PartyMatchEntry* PartyMatchWindow::Find(std::uint32_t number) const {
  const auto found = std::ranges::find(board_.Listings, number, &PartyMatchEntry::Number);
  return found == board_.Listings.end() ? nullptr : &*found;
}

ListRow PartyMatchWindow::RowOf(const PartyMatchEntry& listing) const {
  ListRow row;
  const bool own = board_.Own && board_.Own->Number == listing.Number;
  // A listing he can't join is greyed, except his own, which stands out by the ink of its leader's
  // name instead.
  row.Grey = !own && !Fits(listing);
  // The cells stand in the order of the columns that AskRows sets; a change to one needs the same
  // change to the other.
  row.Cells = {ListCell(std::to_string(listing.Number), ink::Hint),
               ListCell(listing.LeaderName, own ? ink::Rare : ink::Linen),
               ListCell(listing.Title),
               ListCell(std::string(skin_.Word(NameOf(listing.Purpose))), ink::Second),
               ListCell(LevelsOf(listing.MinLevel, listing.MaxLevel), ink::Second),
               ListCell(fmt::format("{} / {}", listing.Members, listing.MaxMembers), ink::Saffron)};
  return row;
}

void PartyMatchWindow::AskRows() {
  board_ = Shown();
  list_.SetColumns({{"No.", 0.45f},
                    {"Leader", 0.95f},
                    {"Title", 2.35f},
                    {"Purpose", 0.85f},
                    {"Level", 0.75f, Align::MiddleCenter},
                    {"Members", 0.95f, Align::MiddleRight}});
  list_.Empty() = skin_.Word("Nobody looks for company there.");
  // Each row carries its listing's number, by which the list later reports a choice or a wish for
  // details.
  BoardList::Contents contents{
      .Rows = {}, .Page = board_.Page, .Pages = board_.Pages, .Waiting = board_.Waiting};
  for (const PartyMatchEntry& listing : board_.Listings)
    contents.Rows.push_back({listing.Number, RowOf(listing)});
  list_.Show(std::move(contents));
}

void PartyMatchWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect all = body.Contents;
  const Rect left{all.x, all.y, all.width - Side - Gap, all.height};
  writes_ ? DrawForm(gui, left) : DrawSearch(gui, left);
  DrawOwn(gui, {left.Right() + Gap, all.y, Side, all.height});
  // writes_ is read again here: a press on "Form" in DrawOwn brings the form's footer in this same
  // pass, and the form itself in the next one.
  writes_ ? DrawFormFooter(gui, body.Footer) : DrawFooter(gui, body.Footer);
}

// The ways to start a search are gathered in `searches`, so one pass sends a single request at
// most. A new purpose searches at once; a typed name waits until it is sent or "Search" is
// pressed.
void PartyMatchWindow::DrawSearch(Gui& gui, Rect at) {
  constexpr float Purpose = 196, Field = 36, Press = 92;
  int purpose = static_cast<int>(wish_.Purpose);
  std::array<std::string_view, Purposes.size()> words;
  std::ranges::transform(Purposes, words.begin(), [this](auto word) { return skin_.Word(word); });
  bool searches =
      form_.DropDown(gui, "purpose", {at.x, at.y, Purpose, FormRowHeight}, {}, words, purpose);
  wish_.Purpose = static_cast<net::MatchPurpose>(purpose);
  const float inset = (FormRowHeight - Field) / 2;
  // The name gets what the purpose and the two buttons leave: of 600 that is 600 - 196 - 2 * (92 +
  // 8) = 204.
  const Rect name{at.x + Purpose, at.y + inset, at.width - Purpose - 2 * (Press + Gap), Field};
  DrawTextField(gui, skin_, "name", name, wish_.Name,
                {.GreatestLength = net::MatchTerms::LongestTitle,
                 .TextSize = text_size::Note,
                 .Placeholder = skin_.Word("Leader or title")});
  searches |= SendsForm(gui);
  const Rect press{name.Right() + Gap, at.y + 2, Press, Button};
  searches |=
      DrawButton(gui, skin_, "search", press, skin_.Word("Search"), {.TextSize = text_size::Note});
  const bool again =
      DrawButton(gui, skin_, "refresh", {press.Right() + Gap, press.y, Press, Button},
                 skin_.Word("Refresh"), {.TextSize = text_size::Note});
  const float top = at.y + FormRowHeight + Gap;
  // The list answers with the number of the listing whose details are wanted, or 0.
  const std::uint32_t details = list_.Draw(gui, {at.x, top, at.width, at.Bottom() - top});
  if (details != 0) ShowDetails(details);
  // A new search wins over a refresh, which asks for the present page once more.
  if (searches)
    Search(wish_);
  else if (again)
    TurnTo(board_.Page);
}

// A number that is no longer on the board opens nothing.
void PartyMatchWindow::ShowDetails(std::uint32_t number) {
  const PartyMatchEntry* listing = Find(number);
  if (!listing) return;
  kit_.Questions.ShowMessageBox(
      row_.TitleKey,
      fmt::format("{}\n{}\n{} {}, {} {} / {}\n{}", listing->Title, listing->LeaderName,
                  skin_.Word("Level"), LevelsOf(listing->MinLevel, listing->MaxLevel),
                  skin_.Word("Members"), listing->Members, listing->MaxMembers,
                  TermsOf(listing->PartyKind)));
}

// With an own listing the form starts from its values and drops what was typed before. Without
// one, terms_ still holds the last entries, so an abandoned form comes back as it was left.
void PartyMatchWindow::OpenForm() {
  if (board_.Own)
    terms_ = {.Purpose = board_.Own->Purpose,
              .PartyKind = board_.Own->PartyKind,
              .MinLevel = board_.Own->MinLevel,
              .MaxLevel = board_.Own->MaxLevel,
              .Title = board_.Own->Title};
  // A listing may carry a greater upper level than the stepper allows; 200 becomes 140, which
  // LevelsOf shows in the same way.
  terms_.MaxLevel = std::min<std::uint8_t>(terms_.MaxLevel, HighestLevel);
  writes_ = true;
}

// The form closes at once, without waiting for an answer. terms_ keeps its contents.
void PartyMatchWindow::SendForm() {
  Register(terms_);
  writes_ = false;
}

void PartyMatchWindow::DrawForm(Gui& gui, Rect at) {
  Rect row{at.x, at.y, at.width, FormRowHeight};
  // Hands out the present row and moves on to the next. After the four fields `row` lies just
  // below them, which is where the note is placed.
  const auto next = [&row] {
    const Rect now = row;
    row.y += FormRowHeight;
    return now;
  };
  form_.TextLine(gui, "title", next(), skin_.Word("Title"), terms_.Title,
                 net::MatchTerms::LongestTitle);
  std::array<std::string_view, Purposes.size()> words;
  std::ranges::transform(Purposes, words.begin(), [this](auto word) { return skin_.Word(word); });
  int purpose = static_cast<int>(terms_.Purpose);
  if (form_.DropDown(gui, "for", next(), skin_.Word("Purpose"), words, purpose))
    terms_.Purpose = static_cast<net::MatchPurpose>(purpose);
  // The two levels push each other so that the range can't turn round: at 40 to 60, raising the
  // first to 61 gives 61 to 61, and lowering the second to 39 gives 39 to 39. The steppers work on
  // int; their limit of 140 fits the byte the values go back to.
  int least = terms_.MinLevel, greatest = terms_.MaxLevel;
  if (form_.Stepper(gui, "from", next(), skin_.Word("From level"), least, {1, HighestLevel}))
    greatest = std::max(least, greatest);
  if (form_.Stepper(gui, "to", next(), skin_.Word("To level"), greatest, {1, HighestLevel}))
    least = std::min(least, greatest);
  terms_.MinLevel = static_cast<std::uint8_t>(least);
  terms_.MaxLevel = static_cast<std::uint8_t>(greatest);
  DrawText(gui, {at.x + 10, row.y + Gap, at.width - 20, 60},
           skin_.Word("Whoever finds you here asks you first, wherever you are."),
           {.Size = text_size::Note, .Ink = ink::Hint, .At = Align::UpperLeft, .Wrap = true});
}

void PartyMatchWindow::DrawFormFooter(Gui& gui, Rect at) {
  constexpr float Wide = 160;
  const float top = at.y + (at.height - Button) / 2;
  const bool back = DrawButton(gui, skin_, "back", {at.Right() - 2 * Wide - Gap, top, Wide, Button},
                               skin_.Word("Back"));
  // MayList is tested here too, since the player may lose the lead while he writes.
  const bool sends =
      DrawButton(gui, skin_, "register", {at.Right() - Wide, top, Wide, Button},
                 skin_.Word(board_.Own ? "Save" : "Register"),
                 {.Main = row_.Strip, .Enabled = !terms_.Title.empty() && board_.MayList});
  if (back) writes_ = false;
  if (sends) SendForm();
}

void PartyMatchWindow::DrawOwn(Gui& gui, Rect at) {
  constexpr float Pad = 10, Row = 26;
  gui.Box(at, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 3});
  const Rect in = at.Grown(-Pad);
  DrawText(gui, {in.x, in.y, in.width, 24}, skin_.Word("Your party"),
           {.Size = text_size::List, .Ink = ink::Saffron, .Bold = true});
  const auto& own = board_.Own;
  const Rect text{in.x, in.y + 30, in.width, 84};
  if (own) {
    DrawText(gui, text, own->Title, {.At = Align::UpperLeft, .Wrap = true});
    Rect row{in.x, text.Bottom(), in.width, Row};
    DrawPair(gui, row, skin_.Word("Purpose"), skin_.Word(NameOf(own->Purpose)));
    row.y += Row;
    DrawPair(gui, row, skin_.Word("Level"), LevelsOf(own->MinLevel, own->MaxLevel));
    row.y += Row;
    DrawPair(gui, row, skin_.Word("Members"), ShortText("{} / {}", own->Members, own->MaxMembers),
             ink::Saffron);
  } else {
    DrawText(gui, text,
             skin_.Word(board_.MayList ? "Nobody finds it here yet."
                                       : "Its leader decides whether it is listed."),
             {.Size = text_size::Note, .Ink = ink::Second, .At = Align::UpperLeft, .Wrap = true});
  }
  // With a listing "Change" and "Delete" share the width, 96 each out of 200; without one "Form"
  // takes all of it.
  const float half = own ? (in.width - Gap) / 2 : in.width, top = in.Bottom() - Button;
  // Disabled while the form is open, because OpenForm would overwrite what has been typed with the
  // values of the own listing.
  const bool opens =
      DrawButton(gui, skin_, "form", {in.x, top, half, Button}, skin_.Word(own ? "Change" : "Form"),
                 {.TextSize = text_size::Note, .Enabled = board_.MayList && !writes_});
  const bool deletes =
      own && DrawButton(gui, skin_, "delete", {in.Right() - half, top, half, Button},
                        skin_.Word("Delete"), {.TextSize = text_size::Note});
  if (opens) OpenForm();
  if (deletes) Delete();
}

void PartyMatchWindow::DrawFooter(Gui& gui, Rect at) {
  constexpr float Pages = 170, Wide = 128;
  const float top = at.y + (at.height - Button) / 2;
  // A turned page is only noted here, and both ways out of the method have to pass it on.
  const auto page = list_.DrawPages(gui, {at.x, top, Pages, Button});
  // Counts from the right edge, beginning with 1: place(3) starts 3 * 128 + 2 * 8 = 400 before it.
  const auto place = [&](int fromRight) {
    return Rect{at.Right() - Wide * static_cast<float>(fromRight) - Gap * (fromRight - 1), top,
                Wide, Button};
  };
  // While a leader is being asked, the wait takes the place of the three buttons, so no second
  // request can start from the footer. Pages can still be turned.
  if (const auto wait = Waits()) {
    const Rect all{at.x + Pages + Gap, top + 6, at.width - Pages - Gap, Button - 12};
    DrawBoardWait(gui, skin_, all, *wait);
    if (page) TurnTo(*page);
    return;
  }
  // `chosen` may be null and is used below without another test. That rests on a disabled button
  // reporting no press, as "Whisper" and "Join" are enabled only with a listing.
  const PartyMatchEntry* chosen = ChosenOther();
  const bool whispers = DrawButton(gui, skin_, "whisper", place(3), skin_.Word("Whisper"),
                                   {.TextSize = text_size::Note, .Enabled = chosen != nullptr});
  const bool any = DrawButton(gui, skin_, "auto", place(2), skin_.Word("Auto"),
                              {.TextSize = text_size::Note, .Enabled = !board_.InParty});
  const bool joins = DrawButton(gui, skin_, "join", place(1), skin_.Word("Join"),
                                {.Main = row_.Strip, .Enabled = chosen && Fits(*chosen)});
  if (whispers) Whisper(chosen->LeaderName);
  if (joins) Join(chosen->Number);
  if (any) AskToJoinAny();
  if (page) TurnTo(*page);
}

// Also null if the chosen listing isn't on the present page, since Find looks only there.
const PartyMatchEntry* PartyMatchWindow::ChosenOther() const {
  const PartyMatchEntry* listing = Find(list_.Chosen());
  return listing && board_.Own && board_.Own->Number == listing->Number ? nullptr : listing;
}

// The wish is read when "Yes" is pressed, not when the question appears, so a change made in
// between counts. The key lets the "autook" command find this question again.
void PartyMatchWindow::AskToJoinAny() {
  kit_.Questions.Ask(
      {.Text = std::string(skin_.Word("Ask all parties that fit, one after another?")),
       .Answers = kit_.Questions.YesNo([this] { JoinAny(wish_); }),
       .Key = this});
}

std::string PartyMatchWindow::PartyMatchCommand(std::string_view word,
                                                std::span<const std::string> arguments) {
  // A missing argument and one that is no number both give nullopt, so each command treats them
  // alike.
  const auto number = [&](std::size_t index) {
    return index < arguments.size() ? engine::ParseInteger<int>(arguments[index]) : std::nullopt;
  };
  const auto done = [](bool may, std::string_view otherwise) {
    return may ? std::string("ok") : fmt::format("fail: {}", otherwise);
  };
  // The board is fetched first, so that a command judges the present state even if the window
  // hasn't been drawn.
  AskRows();
  if (word == "open" || word == "close") {
    Open = word == "open";
  } else if (word == "search") {
    Search(wish_);
  } else if (word == "refresh") {
    TurnTo(board_.Page);
  } else if (word == "page") {
    // Scripts count pages from 1, the board from 0: "page 3" turns to 2.
    if (!number(0) || *number(0) < 1 || *number(0) > board_.Pages) return "fail: page n";
    TurnTo(*number(0) - 1);
  } else if (word == "select") {
    // Rows also count from 1 here. Without a number the index becomes -1, and a NumberAt of 0 is
    // reported as a failure.
    const std::uint32_t listing = list_.NumberAt(number(0).value_or(0) - 1);
    if (listing == 0) return "fail: row";
    list_.Choose(listing);
  } else if (word == "join" || word == "whisper") {
    const PartyMatchEntry* chosen = ChosenOther();
    if (!chosen) return "fail: no row chosen";
    // Only joining is held back while a leader is being asked; a whisper may go out meanwhile.
    if (word == "join" && Waits()) return "fail: somebody is asked already";
    word == "join" ? Join(chosen->Number) : Whisper(chosen->LeaderName);
  } else if (word == "auto") {
    AskToJoinAny();
  } else if (word == "autook") {
    // Does what "Yes" would do, but closes the box first, so that the same question can't be
    // answered a second time.
    if (!kit_.Questions.IsAsked(this)) return "fail: no question";
    kit_.Questions.CloseBoxByKey(this);
    JoinAny(wish_);
  } else if (word == "form" || word == "change") {
    // "form" needs that there is no own listing and "change" that there is one; the comparison
    // refuses both mismatches at once.
    if (!board_.MayList || (word == "change") != board_.Own.has_value()) return "fail: not now";
    OpenForm();
  } else if (word == "register") {
    if (!writes_) return "fail: no form";
    SendForm();
  } else if (word == "delete") {
    if (!board_.Own) return "fail: no own listing";
    Delete();
  } else if (word == "accept" || word == "refuse") {
    return done(AnswerJoin(word == "accept"), "nobody asks");
  } else if (word == "name") {
    (writes_ ? terms_.Title : wish_.Name) = fmt::format("{}", fmt::join(arguments, " "));
  } else if (word == "purpose") {
    // Like "name", this fills the form if it is open and the search otherwise. Neither sends
    // anything: "register" or "search" has to follow.
    const int purpose = number(0).value_or(-1);
    if (purpose < 0 || purpose >= std::ssize(Purposes)) return "fail: purpose 0..4";
    (writes_ ? terms_.Purpose : wish_.Purpose) = static_cast<net::MatchPurpose>(purpose);
  } else if (word == "level") {
    // Missing numbers become 0 and fail the test: "level 20" has a greatest of 0, below its least.
    // The check comes before the casts, so only 1 to 140 reaches the bytes.
    const int least = number(0).value_or(0), greatest = number(1).value_or(0);
    if (!writes_ || least < 1 || least > greatest || greatest > HighestLevel)
      return "fail: level min max";
    terms_.MinLevel = static_cast<std::uint8_t>(least);
    terms_.MaxLevel = static_cast<std::uint8_t>(greatest);
  } else {
    return fmt::format("fail: unknown '{}'", word);
  }
  return "ok";
}

// Describes the window in text for scripts, from a freshly fetched board. The lines for listing,
// form and wait appear only when there is something to tell.
std::vector<std::string> PartyMatchWindow::StateLines() {
  AskRows();
  std::vector<std::string> lines{fmt::format("match: {}, page {} of {}, purpose {}, name [{}]{}",
                                             Open ? "open" : "closed", board_.Page + 1,
                                             board_.Pages, NameOf(wish_.Purpose), wish_.Name,
                                             board_.Waiting ? ", loading" : "")};
  // Rows are numbered from 1, as "select" expects them, and the chosen one bears a star.
  int row = 0;
  for (const PartyMatchEntry& listing : board_.Listings)
    lines.push_back(fmt::format(
        "row {}{}: {} {} [{}] {} {} {}/{}", ++row, listing.Number == list_.Chosen() ? "*" : "",
        listing.Number, listing.LeaderName, listing.Title, NameOf(listing.Purpose),
        LevelsOf(listing.MinLevel, listing.MaxLevel), listing.Members, listing.MaxMembers));
  if (board_.Own)
    lines.push_back(fmt::format("own: {} [{}] {}", board_.Own->Number, board_.Own->Title,
                                NameOf(board_.Own->Purpose)));
  if (writes_)
    lines.push_back(fmt::format("form: [{}] {} {}", terms_.Title, NameOf(terms_.Purpose),
                                LevelsOf(terms_.MinLevel, terms_.MaxLevel)));
  if (const auto wait = Waits()) lines.push_back("waits for " + wait->Leader);
  return lines;
}

}  // namespace hud
