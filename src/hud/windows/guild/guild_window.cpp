#include "hud/windows/guild/guild_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/post_name.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Rect;

class FriendsWindow;

namespace {

constexpr float HeadHeight = 74, ButtonsWide = 122, Gap = 8;

}  // namespace

GuildWindow::GuildWindow(HudKit& kit) : FramedWindow("Guild", kit) {
  list_.Fill = [this](int row, ListRow& made) { FillRow(row, made); };
}

const net::GuildInfo* GuildWindow::Shown() const {
  if (const net::GuildInfo* guild = Guild(); guild && guild->InGuild) return guild;
  return sample_.InGuild ? &sample_ : nullptr;
}

void GuildWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Press", [this](int row) {
    const net::GuildInfo* guild = Shown();
    if (!guild || row < 0 || row >= std::ssize(guild->Members)) return;
    chosen_ = guild->Members[static_cast<std::size_t>(row)].Number;
    Changed();
  });
  table.AddOperation("Dialog", [this](std::string_view key) { RunDialog(key); });
}

void GuildWindow::RunDialog(std::string_view key) {
  if (key == "notice") WriteNotice();
  if (key == "leave") Leave();
  if (key == "donate") Donate();
  if (chosen_ == 0) return;
  if (key == "election") Elect(chosen_);
  if (key == "position") GivePost(chosen_);
  if (key == "nickname") GiveNickname(chosen_);
  if (key == "expel") Expel(chosen_);
}

void GuildWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  chosen_ = 0;
  sample_ = {};
  list_.ScrollToTop();
}

void GuildWindow::Sample(std::string_view text) {
  Open = true;
  Changed();
  if (text == "none" || Shown()) return;
  sample_.InGuild = true;
  sample_.Name = "Weavers";
  sample_.Level = 3;
  sample_.Points = 41'250;
  sample_.NoticeTitle = "Fortress war on Saturday";
  sample_.NoticeText = "We meet at the ford at eight. Bring draughts, and somebody who can mend.";
  const auto add = [this](const char* name, const char* nickname, std::uint8_t level,
                          net::GuildPost post, std::uint32_t points, bool online) {
    net::GuildMember& member = sample_.Members.emplace_back();
    member.Number = static_cast<std::uint32_t>(sample_.Members.size());
    member.Name = name;
    member.Nickname = nickname;
    member.Level = level;
    member.Authority = post;
    member.Points = points;
    member.Online = online;
  };
  using enum net::GuildPost;
  add("Aldis", "", 40, Master, 1'200, true);
  add("Isolde", "the Swift", 38, Deputy, 340, true);
  add("Corvin", "", 33, Commander, 85, false);
  add("Tamsin", "Wool-hand", 35, Smith, 120, true);
  add("Edda", "", 21, None, 10, true);
  add("Piers", "", 36, None, 0, false);
  add("Anwen", "", 30, None, 45, false);
  add("Joss", "the Late", 34, None, 5, false);
}

// The list stays as the server has it, so that nobody moves under the finger when others come.
void GuildWindow::AskRows() {
  ++revision_;
  const net::GuildInfo* guild = Shown();
  const auto column = [this](std::string_view word, float share, Align at, auto field) {
    return ListColumn{.Label = std::string(skin_.Word(word)),
                      .Share = share,
                      .At = at,
                      .Before = [this, field](int a, int b) {
                        const auto& members = Shown()->Members;
                        return members[static_cast<std::size_t>(a)].*field <
                               members[static_cast<std::size_t>(b)].*field;
                      }};
  };
  using net::GuildMember;
  list_.Columns = {column("Name", 1.25f, Align::MiddleLeft, &GuildMember::Name),
                   column("Nickname", 1.15f, Align::MiddleLeft, &GuildMember::Nickname),
                   column("Level", 0.6f, Align::MiddleCenter, &GuildMember::Level),
                   column("Post", 1, Align::MiddleLeft, &GuildMember::Position),
                   column("Points", 0.75f, Align::MiddleRight, &GuildMember::Points)};
  if (!guild) {
    chosen_ = 0;
    list_.Selected = -1;
    return;
  }
  const auto& members = guild->Members;
  const auto chosen = std::ranges::find(members, chosen_, &GuildMember::Number);
  if (chosen == members.end()) chosen_ = 0;
  list_.Selected = chosen_ == 0 ? -1 : static_cast<int>(chosen - members.begin());
  rights_ = Rights();
  mayExpel_ = chosen_ != 0 && MayExpel(chosen_);
  name_ = guild->Name;
  level_ = fmt::format("{} {}", skin_.Word("Level"), guild->Level);
  const auto here = std::ranges::count(members, true, &GuildMember::Online);
  count_ = fmt::format("{}: {} / {}   {}: {}", skin_.Word("Members"), members.size(),
                       std::max<int>(MostMembers(guild->Level), static_cast<int>(members.size())),
                       skin_.Word("online"), here);
  wealth_ = fmt::format("{}: {}", skin_.Word("Guild points"),
                        std::string_view(GroupedNumber(guild->Points)));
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
  const float top = all.y + HeadHeight + Gap;
  const Rect list{all.x, top, all.width - ButtonsWide - Gap, all.Bottom() - top};
  const auto touched =
      list_.Draw(gui, skin_, "members", list, static_cast<int>(guild->Members.size()), revision_);
  if (touched.Did == ListView::Act::Chosen) {
    chosen_ = guild->Members[static_cast<std::size_t>(touched.Row)].Number;
    mayExpel_ = MayExpel(chosen_);
  }
  DrawButtons(gui, {list.Right() + Gap, top, ButtonsWide, list.height});
}

void GuildWindow::DrawHead(engine::Gui& gui, Rect at) {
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
  Open = !kit_.Open<FriendsWindow>();
}

void GuildWindow::DrawButtons(engine::Gui& gui, Rect at) {
  struct Button {
    std::string_view Word;
    bool On;
    std::function<void()> Act;
  };
  const bool chosen = chosen_ != 0;
  const std::uint32_t member = chosen_;
  const std::array buttons{
      Button{"Invite", rights_.Invite && FacesSomebody(), [this] { Invite(); }},
      Button{"Nickname", rights_.Nicknames && chosen, [this, member] { GiveNickname(member); }},
      Button{"Positions", rights_.Posts && chosen, [this, member] { GivePost(member); }},
      Button{"Election", rights_.PassMaster && chosen, [this, member] { Elect(member); }},
      Button{"Expel", mayExpel_, [this, member] { Expel(member); }},
      Button{"Notice", rights_.Notice, [this] { WriteNotice(); }},
      Button{"Donate", true, [this] { Donate(); }},
      Button{"Leave", true, [this] { Leave(); }},
      Button{"Friends", true, [this] { ShowFriends(); }}};
  const float step = (at.height + 4) / static_cast<float>(buttons.size());
  const Button* pressed = nullptr;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    const Button& one = buttons[i];
    ButtonLook look{.TextSize = text_size::Note, .Enabled = one.On};
    if (i == 0) look.Main = row_.Strip;
    if (DrawButton(gui, skin_, {"do", i},
                   {at.x, at.y + step * static_cast<float>(i), at.width, step - 4},
                   skin_.Word(one.Word), look))
      pressed = &one;
  }
  if (pressed) pressed->Act();
}

}  // namespace hud
