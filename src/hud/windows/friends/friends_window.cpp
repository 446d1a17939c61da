/*
 * Lists the player's friends with their state and offers what can be done with the chosen one. The
 * entries aren't kept here: Friends is asked for them whenever they are needed, and only the
 * chosen friend's number is remembered. AskRows prepares the columns, the marked row and the count
 * line, and DrawBody draws them with the buttons beside the list. A touched row and the Press
 * operation both go through Choose.
 */
#include "hud/windows/friends/friends_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

// Named only as the template argument of HasWindow and Open, so the declaration is enough.
class GuildWindow;

using engine::Rect;

FriendsWindow::FriendsWindow(HudKit& kit) : FramedWindow("Community", kit) {
  list_.Fill = [this](int row, ListRow& made) {
    const net::FriendEntry& one = Friends()[static_cast<std::size_t>(row)];
    made.Grey = !one.Online;
    made.Cells = {ListCell(one.Name),
                  ListCell(std::string(skin_.Word(one.Online ? "online" : "offline")), ink::Good)};
  };
}

// Looks the number up anew each time. The pointer leads into the storage behind the span from
// Friends, so use it at once and don't keep it; it is null when the friend is gone or nobody is
// chosen.
const net::FriendEntry* FriendsWindow::Chosen() const {
  const auto friends = Friends();
  const auto found = std::ranges::find(friends, chosen_, &net::FriendEntry::Number);
  return found == friends.end() ? nullptr : &*found;
}

// Keeps the number, not the row, so the choice stays with the friend when rows shift. A row out of
// range changes nothing.
void FriendsWindow::Choose(int row) {
  const auto friends = Friends();
  if (row >= 0 && row < std::ssize(friends))
    chosen_ = friends[static_cast<std::size_t>(row)].Number;
}

void FriendsWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Press", [this](int row) {
    Choose(row);
    Changed();
  });
  // Adding needs no chosen friend; deleting does nothing without one.
  table.AddOperation("Dialog", [this](std::string_view key) {
    if (key == "add") Add();
    if (const net::FriendEntry* one = Chosen(); one && key == "delete") Delete(*one);
  });
}

void FriendsWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  chosen_ = 0;
  list_.ScrollToTop();
}

// The list stays as the server has it, so that nobody moves under the finger when others come.
void FriendsWindow::AskRows() {
  ++revision_;
  list_.Columns = {{.Label = std::string(skin_.Word("Name")), .Share = 2}, {.Label = ""}};
  list_.Empty = skin_.Word("No friends yet");
  const auto friends = Friends();
  const net::FriendEntry* chosen = Chosen();
  if (!chosen) chosen_ = 0;
  // The distance between the pointers is the row: the third friend gives 2. This holds only while
  // both calls of Friends view the same storage.
  list_.Selected = chosen ? static_cast<int>(chosen - friends.data()) : -1;
  count_ =
      fmt::format("{}: {}   {}: {}", skin_.Word("Friends"), friends.size(), skin_.Word("online"),
                  std::ranges::count(friends, true, &net::FriendEntry::Online));
}

void FriendsWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float HeadHeight = 26, ButtonsWide = 122, Gap = 8;
  const Rect all = DivideWindow(size).Contents;
  DrawText(gui, {all.x, all.y, all.width, HeadHeight}, count_,
           {.Size = text_size::Note, .Ink = ink::Second});
  const float top = all.y + HeadHeight;
  const Rect list{all.x, top, all.width - ButtonsWide - Gap, all.Bottom() - top};
  const auto touched =
      list_.Draw(gui, skin_, "friends", list, static_cast<int>(Friends().size()), revision_);
  if (touched.Did == ListView::Act::Chosen) Choose(touched.Row);
  DrawButtons(gui, {list.Right() + Gap, top, ButtonsWide, list.height});
}

void FriendsWindow::DrawButtons(engine::Gui& gui, Rect at) {
  constexpr float Height = 44, Step = 50;
  const net::FriendEntry* chosen = Chosen();
  const std::array buttons{skin_.TextOr("UIIT_CTL_FRIENDADD", "Add friend"),
                           skin_.TextOr("UIIT_STT_GET_WHISPER", "Whisper"), skin_.Word("Delete"),
                           skin_.TextOr("UIIT_CTL_GUILD", "Guild")};
  // Goes by the same index as the labels above, so both must keep one order. Whisper and Delete
  // use the chosen friend without a null check further down, and rely on these flags for it.
  const std::array may{true, chosen && chosen->Online, chosen != nullptr,
                       kit_.HasWindow<GuildWindow>()};
  int pressed = -1;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    ButtonLook look{.TextSize = text_size::Note, .Enabled = may[i]};
    if (i == 0) look.Main = row_.Strip;
    if (DrawButton(gui, skin_, {"do", i},
                   {at.x, at.y + Step * static_cast<float>(i), at.width, Height}, buttons[i], look))
      pressed = static_cast<int>(i);
  }
  if (pressed == 0) Add();
  if (pressed == 1) Whisper(std::string(chosen->Name));
  if (pressed == 2) Delete(*chosen);
  // If the guild window opens, this one closes; otherwise it stays.
  if (pressed == 3) Open = !kit_.Open<GuildWindow>();
}

}  // namespace hud
