/*
 * Shows the player's guild on three pages: members, union and war. AskRows prepares texts, rights
 * and the marked row, and hands the guild to United and Wars, which draw their own pages and
 * buttons. DrawBody draws the head and the current page, or a note when there is no guild. The
 * chosen member is kept by number in chosen_, with 0 for nobody, and the actions on a single
 * member use it. The guild record itself is asked anew through Shown and isn't kept.
 */
#include "hud/windows/guild/guild_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "hud/hud_kit.h"
#include "hud/kit/button_column.h"
#include "hud/kit/buttons.h"
#include "hud/kit/post_name.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Rect;

// Named only as the template argument of Open, so the declaration is enough.
class FriendsWindow;

namespace {

constexpr float HeadHeight = 104, ForOneHigh = 44, ButtonsWide = 122, Gap = 8;
constexpr std::size_t Places = 9;  // for buttons

}  // namespace

GuildWindow::GuildWindow(HudKit& kit) : FramedWindow("Guild", kit) {
  list_.Fill = [this](int row, ListRow& made) { FillRow(row, made); };
}

// Null both when there is no record and when the record says that he is in no guild, so callers
// have a single case to check.
const net::GuildInfo* GuildWindow::Shown() const {
  const net::GuildInfo* guild = Guild();
  return guild && guild->InGuild ? guild : nullptr;
}

void GuildWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Press", [this](int row) {
    const net::GuildInfo* guild = Shown();
    // The row comes from outside and is checked before it is used as an index.
    if (!guild || row < 0 || row >= std::ssize(guild->Members)) return;
    // The number stays with the member when others join or leave; a row would not.
    chosen_ = guild->Members[static_cast<std::size_t>(row)].Number;
    Changed();
  });
  table.AddOperation("Dialog", [this](std::string_view key) { RunDialog(key); });
}

// Runs an action by its key, beside the buttons that lead to the same callbacks. An unknown key
// does nothing.
void GuildWindow::RunDialog(std::string_view key) {
  if (key == "notice") WriteNotice();
  if (key == "leave") Leave();
  if (key == "donate") Donate();
  // Gives up the war with the first opponent in the record. It needs no chosen member, so it
  // stands before the check below.
  if (const net::GuildInfo* guild = Shown();
      key == "confirm" && guild && !guild->WarOpponents.empty())
    Wars.GiveUp(guild->WarOpponents.front().GuildId);
  // The keys from here on act on a member, and 0 is nobody.
  if (chosen_ == 0) return;
  if (key == "election") Elect(chosen_);
  if (key == "position") GivePost(chosen_);
  if (key == "nickname") GiveNickname(chosen_);
  if (key == "expel") Expel(chosen_);
}

void GuildWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  chosen_ = 0;
  list_.ScrollToTop();
  Wars.Forget();
}

bool GuildWindow::Turn(std::string_view page) {
  // A word that is neither of these two leads to the members.
  Page = page == "relations" ? Union : page == "war" ? War : People;
  Changed();
  // Tells whether the word was known. An unknown one still turns to the members but returns false,
  // while an empty one counts as the members' page.
  return page.empty() || page == "members" || Page != People;
}

// The list stays as the server has it, so that nobody moves under the finger when others come.
void GuildWindow::AskRows() {
  ++revision_;
  const net::GuildInfo* guild = Shown();
  // Builds a column that sorts by one field of the member, given as a pointer to it. The two rows
  // to compare are indices into the guild's members.
  const auto column = [this](std::string_view word, float share, Align at, auto field) {
    return ListColumn{.Label = std::string(skin_.Word(word)),
                      .Share = share,
                      .At = at,
                      .Before = [this, field](int a, int b) {
                        // Asked at each comparison, not captured, so the order never rests on an
                        // old record. There is no null check, which holds because DrawBody draws
                        // the list only with a guild.
                        const auto& members = Shown()->Members;
                        return members[static_cast<std::size_t>(a)].*field <
                               members[static_cast<std::size_t>(b)].*field;
                      }};
  };
  using net::GuildMember;
  // The order must match that of the cells in FillRow.
  list_.Columns = {column("Name", 1.25f, Align::MiddleLeft, &GuildMember::Name),
                   column("Nickname", 1.15f, Align::MiddleLeft, &GuildMember::Nickname),
                   column("Level", 0.6f, Align::MiddleCenter, &GuildMember::Level),
                   column("Post", 1, Align::MiddleLeft, &GuildMember::Position),
                   column("Points", 0.75f, Align::MiddleRight, &GuildMember::Points)};
  // Stops before the record is read. The texts keep their old values, but DrawBody shows none of
  // them without a guild.
  if (!guild) {
    chosen_ = 0;
    list_.Selected = -1;
    return;
  }
  const auto& members = guild->Members;
  const auto chosen = std::ranges::find(members, chosen_, &GuildMember::Number);
  // The member has left the guild, so the choice goes with him.
  if (chosen == members.end()) chosen_ = 0;
  // A row for the list, -1 for none: the third member gives 2. It tests chosen_, since the line
  // above has set that to 0 if the search failed, and the distance would then be one past the last
  // row.
  list_.Selected = chosen_ == 0 ? -1 : static_cast<int>(chosen - members.begin());
  rights_ = Rights();
  United.Show(*guild);
  Wars.Show(*guild);
  // MayExpel isn't asked about nobody. DrawPeople asks again when another member is touched.
  mayExpel_ = chosen_ != 0 && MayExpel(chosen_);
  name_ = guild->Name;
  level_ = fmt::format("{} {}", skin_.Word("Level"), guild->Level);
  const auto here = std::ranges::count(members, true, &GuildMember::Online);
  // The limit shown is never below the present number: with a limit of 50 and 52 members it reads
  // 52 / 52.
  count_ = fmt::format("{}: {} / {}   {}: {}", skin_.Word("Members"), members.size(),
                       std::max<int>(MostMembers(guild->Level), static_cast<int>(members.size())),
                       skin_.Word("online"), here);
  wealth_ = fmt::format("{}: {}", skin_.Word("Guild points"),
                        std::string_view(GroupedNumber(guild->Points)));
  // The blocks are built again only when the title or text has changed; noticeShown_ holds both,
  // joined, for this comparison.
  if (std::string notice = guild->NoticeTitle + '\n' + guild->NoticeText; notice != noticeShown_) {
    noticeShown_ = std::move(notice);
    notice_.Show(NoticeBlocks(guild->NoticeTitle, guild->NoticeText));
  }
}

void GuildWindow::FillRow(int row, ListRow& made) const {
  const net::GuildInfo* guild = Shown();
  if (!guild) return;
  const net::GuildMember& member = guild->Members[static_cast<std::size_t>(row)];
  made.Grey = !member.Online;
  const std::string_view post = NameOfPost(member.Authority);
  // An empty post name stays empty and isn't looked up as a word.
  made.Cells = {ListCell(member.Name), ListCell(member.Nickname, ink::Rare),
                ListCell(std::to_string(member.Level), ink::Second),
                ListCell(std::string(post.empty() ? post : skin_.Word(post)), ink::Saffron),
                ListCell(std::string(std::string_view(GroupedNumber(member.Points))), ink::Second)};
}

void GuildWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const Rect all = DivideWindow(size).Contents;
  const net::GuildInfo* guild = Shown();
  if (!guild) {
    DrawText(gui, {all.x, all.Center().y - 44, all.width, 30}, skin_.Word("You are in no guild."),
             {.Size = text_size::Title, .At = Align::MiddleCenter, .Bold = true});
    DrawText(gui, {all.x + 60, all.Center().y - 8, all.width - 120, 60},
             skin_.Word("Found one at the guild scribe's, or wait until somebody asks you."),
             {.Size = text_size::Note, .Ink = ink::Second, .At = Align::UpperCenter, .Wrap = true});
    const Rect friends{all.Right() - ButtonsWide, all.Bottom() - 40, ButtonsWide, 40};
    if (DrawButton(gui, skin_, "friends", friends, skin_.Word("Friends"),
                   {.TextSize = text_size::Note}))
      ShowFriends();
    return;
  }
  DrawHead(gui, {all.x, all.y, all.width, HeadHeight});
  const std::array labels{skin_.Word("Members"), skin_.Word("Union"), skin_.Word("War")};
  const float top = all.y + HeadHeight + Gap, left = all.width - ButtonsWide - Gap;
  tabs_.Draw(gui, "pages", {all.x, top - 4, left, TabRow::SubHeight}, labels, Page,
             TabRow::Kind::Sub);
  const float under = top + TabRow::SubHeight;
  const Rect page{all.x, under, left, all.Bottom() - under};
  // The buttons start beside the tabs, the page only below them.
  const Rect buttons{page.Right() + Gap, top, ButtonsWide, all.Bottom() - top};
  if (Page == Union) {
    United.Draw(gui, page);
    United.DrawButtons(gui, buttons, row_.Strip, Places, rights_.Unions, FacesSomebody());
  } else if (Page == War) {
    Wars.Draw(gui, page, rights_.Wars);
    Wars.DrawButtons(gui, buttons, row_.Strip, Places, rights_.Wars);
  } else {
    // With a member chosen, the list leaves room for the row of buttons that act on him: it ends
    // 52 units above the bottom, the row takes 44, and 8 stay between.
    const float room = chosen_ != 0 ? ForOneHigh + Gap : 0;
    DrawPeople(gui, {page.x, page.y, page.width, page.height - room}, *guild);
    // Gets the whole width, as it fills both the column at the side and the row below the list.
    DrawButtons(gui, {all.x, top, all.width, all.Bottom() - top});
  }
}

void GuildWindow::DrawPeople(engine::Gui& gui, Rect at, const net::GuildInfo& guild) {
  const auto touched =
      list_.Draw(gui, skin_, "members", at, static_cast<int>(guild.Members.size()), revision_);
  if (touched.Did != ListView::Act::Chosen) return;
  // Choice and right to expel change together, so the Expel button fits the new member without
  // waiting for AskRows.
  chosen_ = guild.Members[static_cast<std::size_t>(touched.Row)].Number;
  mayExpel_ = MayExpel(chosen_);
}

void GuildWindow::DrawHead(engine::Gui& gui, Rect at) {
  // The left part is 236 wide: 162 for the name, 66 for the level and 8 up to the notice.
  constexpr float Left = 236;
  DrawText(gui, {at.x, at.y, Left - 74, 30}, name_,
           {.Size = text_size::Heading, .Bold = true, .LeastSize = text_size::Note});
  DrawText(gui, {at.x + Left - 74, at.y, 66, 30}, level_,
           {.Size = text_size::Note, .Ink = ink::Saffron, .At = Align::MiddleRight});
  const TextLook small{.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count};
  DrawText(gui, {at.x, at.y + 32, Left - 8, 20}, count_, small);
  DrawText(gui, {at.x, at.y + 52, Left - 8, 20}, wealth_, small);
  const Rect paper{at.x + Left, at.y, at.width - Left, at.height};
  gui.Box(paper, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 3});
  if (notice_.Blocks().empty())
    DrawText(gui, paper, skin_.Word("No notice"),
             {.Size = text_size::Note, .Ink = ink::Hint, .At = Align::MiddleCenter});
  else
    notice_.Draw(gui, skin_, "notice", paper.Grown(-6));
}

// One page of the community takes the other's place.
void GuildWindow::ShowFriends() {
  // If the friends' window doesn't open, this one stays.
  Open = !kit_.Open<FriendsWindow>();
}

// What is done for all stands at the side, what is done to the chosen one below the list, and the
// ways out apart from both. What is pressed acts once all are drawn.
void GuildWindow::DrawButtons(engine::Gui& gui, Rect at) {
  const Rect side{at.Right() - ButtonsWide, at.y, ButtonsWide, at.height},
      below{at.x, at.Bottom() - ForOneHigh, at.width - ButtonsWide - Gap, ForOneHigh};
  constexpr float High = 48;
  // A copy for the actions below, so each gets the member its button was drawn for.
  const std::uint32_t member = chosen_;
  // Points into the arrays below, which live until the end of the method, so the action can still
  // be called there.
  const ColumnButton* pressed = nullptr;
  const auto draw = [&](std::uint64_t id, Rect at, const ColumnButton& button, bool main = false) {
    ButtonLook look{.TextSize = text_size::Note, .Enabled = button.On};
    if (main) look.Main = row_.Strip;
    if (DrawButton(gui, skin_, {"do", id}, at, skin_.Word(button.Word), look)) pressed = &button;
  };
  const std::array<ColumnButton, 3> forAll{
      {{"Invite", rights_.Invite && FacesSomebody(), [this] { Invite(); }},
       {"Notice", rights_.Notice, [this] { WriteNotice(); }},
       {"Donate", true, [this] { Donate(); }}}};
  // Ids under "do" must differ within the window: these three, 1 to 4 for the chosen member, and 7
  // and 8 for the ways out.
  constexpr std::uint64_t ForAll[] = {0, 5, 6};
  for (std::size_t i = 0; i < forAll.size(); ++i)
    draw(ForAll[i], {side.x, side.y + static_cast<float>(i) * (High + Gap), side.width, High},
         forAll[i], i == 0);
  const std::array<ColumnButton, 2> ways{
      {{"Leave", true, [this] { Leave(); }}, {"Friends", true, [this] { ShowFriends(); }}}};
  // Placed from the bottom upwards: Leave lies lowest, Friends 56 units above it.
  for (std::size_t i = 0; i < ways.size(); ++i)
    draw(7 + i,
         {side.x, side.Bottom() - High - static_cast<float>(i) * (High + Gap), side.width, High},
         ways[i]);
  const std::array<ColumnButton, 4> forOne{
      {{"Nickname", rights_.Nicknames, [this, member] { GiveNickname(member); }},
       {"Positions", rights_.Posts, [this, member] { GivePost(member); }},
       {"Election", rights_.PassMaster, [this, member] { Elect(member); }},
       {"Expel", mayExpel_, [this, member] { Expel(member); }}}};
  // The gap is added once because each of the four steps includes one: a width of 392 gives steps
  // of 100 and buttons of 92, and the last ends exactly at the right edge.
  const float wide = (below.width + Gap) / static_cast<float>(forOne.size());
  // With nobody chosen the loop doesn't run, and the row is left out.
  for (std::size_t i = 0; i < forOne.size() && member != 0; ++i)
    draw(1 + i, {below.x + wide * static_cast<float>(i), below.y, wide - Gap, below.height},
         forOne[i]);
  if (pressed) pressed->Act();
}

}  // namespace hud
