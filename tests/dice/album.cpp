/*
 * Reads the texts the interface paints, keeps them by window and page, and tells which pages
 * differ between two pairs of such albums. LeafThrough opens one window after another, lets a
 * moment pass so that it is painted, and takes what lies within it; with the windows shut it reads
 * the fixed parts of the screen. What changes by itself is dropped: whole texts by IsPassing,
 * numbers by Lasting. The client may end while a moment passes, so the hud is asked for anew after
 * it.
 */
#include "dice/album.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "app/world/world_hud.h"
#include "engine/gui/gui_system.h"
#include "hud/game_hud.h"
#include "hud/hud_kit.h"
#include "hud/layout/default_places.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/registry/framed_window.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/chat/chat_window.h"

namespace dice {
namespace {

constexpr int MostPages = 8;
constexpr std::string_view Frame = "interface/frame/mframe_wnd_";

// What he has chosen in a list, in what order he has that, how far away others are, how long
// something lasts, and what lies over the window.
bool IsPassing(std::string_view what) {
  constexpr std::string_view Button = "interface/ifcommon/com_button";
  constexpr std::string_view Title = "interface/frame/";
  // "12:05" and "35 m" pass, "Level 12" doesn't. An empty text passes too, since it holds nothing
  // but digits and colons. A text that ends with " m" has at least two letters, so its first may
  // be read unchecked.
  return what == "torn edge" || what == "Skill points" || what.starts_with(Button) ||
         what.starts_with(Title) || what.find_first_not_of("0123456789:") == what.npos ||
         (what.ends_with(" m") && what[0] >= '0' && what[0] <= '9');
}

// Numbers are compared with the realm's; whom a button means is who was chosen last.
std::string Lasting(std::string text) {
  // "Price: 1,200" loses its digits and comma, then everything from the first colon and blank:
  // "Price" is left. So a change in numbers alone never shows in an album.
  std::erase_if(text, [](char letter) {
    return (letter >= '0' && letter <= '9') || letter == ',' || letter == '.';
  });
  return text.substr(0, text.find(": "));
}

using Picture = std::vector<engine::GuiShown>;

Picture PictureOf(Client& client, const hud::GameHud& hud) {
  Picture shown = client.Engine().Interface().RepaintAgain();
  std::erase_if(
      shown, [&](const engine::GuiShown& one) { return one.By != hud.Id() || one.What.empty(); });
  return shown;
}

// A text belongs where its middle lies, so one that merely juts in from outside isn't taken. The
// order of painting is kept, as Changed compares text by text.
std::vector<std::string> TextsIn(const Picture& shown, engine::Rect at) {
  std::vector<std::string> texts;
  for (const engine::GuiShown& one : shown)
    if (!IsPassing(one.What) && at.Contains(one.At.Center())) texts.push_back(Lasting(one.What));
  return texts;
}

// Of the window in front, which is drawn last and begins with its frame.
std::vector<std::string> TextsInFront(Picture shown, engine::Rect at) {
  const auto isSorted = [](const engine::GuiShown& one) {
    return one.What == "▲" || one.What == "▼";
  };
  if (std::ranges::any_of(shown, isSorted)) return {};  // as he has wanted it
  const auto isFrame = [](const engine::GuiShown& one) { return one.What.starts_with(Frame); };
  // The search runs from the back, and base() points just behind what it finds: the last piece of
  // a frame goes, along with all that was painted before it. Without a frame base() is the
  // beginning, and nothing is erased.
  shown.erase(shown.begin(), std::find_if(shown.rbegin(), shown.rend(), isFrame).base());
  return TextsIn(shown, at);
}

// But for what others say and do.
void AddScreen(Album& album, Client& client, const hud::GameHud& hud) {
  constexpr std::string_view Passing[] = {"buffs",    "chat",    "system", "notices",
                                          "joystick", "minimap", "clock",  "pets"};
  constexpr std::string_view News = "g_";
  const auto isPassing = [&](std::string_view element) {
    return element.starts_with(News) || std::ranges::find(Passing, element) != std::end(Passing);
  };
  Picture shown = PictureOf(client, hud);
  // While he moves its parts about there is none.
  if (TextsIn(shown, hud.Layout.RectOf("burger")).empty()) return;
  const auto isWindow = [](const engine::GuiShown& one) { return one.What.starts_with(Frame); };
  if (std::ranges::any_of(shown, isWindow)) return;  // one has opened by itself
  // He may have moved one over the other.
  for (const hud::HudElement& element : hud::HudElements())
    if (isPassing(element.Name))
      std::erase_if(shown, [at = hud.Layout.RectOf(element.Name)](const engine::GuiShown& one) {
        return at.Contains(one.At.Center());
      });
  for (const hud::HudElement& element : hud::HudElements())
    if (!isPassing(element.Name))
      album[fmt::format("The screen at {}", element.Name)] =
          TextsIn(shown, hud.Layout.RectOf(element.Name));
}

bool IsLeafedThrough(const hud::WindowRow& row) {
  constexpr std::string_view Others[] = {"AutoPotion", "MacroOptions", "PetFilter"};
  return row.MainKind != 0 || std::ranges::find(Others, row.Name) != std::end(Others);
}

}  // namespace

Album LeafThrough(Client& client, const std::function<void()>& pass) {
  Album album;
  // The client has to run already when this is called. The quick slots go to their first page so
  // that albums taken at different times show the same one.
  client.Get<app::WorldHud>().Kit().Quick->SetPage(0);
  const auto hud = [&client] {
    return client.Runs() ? client.Get<app::WorldHud>().Hud() : nullptr;
  };
  for (const hud::WindowRow& row : hud::WindowRows()) {
    if (!hud()) return {};
    hud()->Windows.CloseAll();
    if (hud()->Questions.BoxShown()) hud()->Questions.CloseBox();
    if (!IsLeafedThrough(row) || !hud()->OpenWindowByName(row.Name)) continue;
    // On the page that somebody else would find it.
    if (auto* framed = dynamic_cast<hud::FramedWindow*>(hud()->Windows.Find(row.Name)))
      framed->ForgetCharacter(), framed->Changed();
    std::vector<std::string> last;
    for (int page = 0; page < MostPages; ++page) {
      pass();
      if (!hud()) return {};
      auto* framed = dynamic_cast<hud::FramedWindow*>(hud()->Windows.Find(row.Name));
      if (!framed || !framed->IsOpen() || framed->DrawnAt.width <= 0) break;
      std::vector<std::string> texts = TextsInFront(PictureOf(client, *hud()), framed->DrawnAt);
      // A window ends with a page that has nothing to read, that reads like the one before, or
      // whose number the window has itself changed. For page 0 only the first holds, as there is
      // nothing to compare it with.
      if (texts.empty() || (page > 0 && (texts == last || framed->Page != page))) break;
      album[fmt::format("{} {}", row.Name, page)] = last = std::move(texts);
      framed->Page = page + 1;
      framed->Changed();
    }
    if (!hud()) return {};
    if (auto* framed = dynamic_cast<hud::FramedWindow*>(hud()->Windows.Find(row.Name)))
      framed->Page = 0;
    hud()->Windows.CloseWindow(row.Name);
  }
  hud()->Chat->Close();  // else it covers more than its place
  pass();
  // Even the windows read so far are given up here, whereas AddScreen leaves them in the album
  // when it can't read the screen.
  if (!hud() || hud()->UiHidden || hud()->SceneShows || hud()->Questions.BoxShown()) return {};
  AddScreen(album, client, *hud());
  return album;
}

std::string Changed(const Album& before, const Album& again, const Album& after,
                    const Album& afterwards) {
  // A page missing on either side counts as different. So whatever passes both tests below is in
  // `after`, and find() there needs no check; if any of the four albums is empty, nothing is
  // reported.
  const auto same = [](const Album& one, const Album& other, const std::string& page) {
    const auto a = one.find(page), b = other.find(page);
    return a != one.end() && b != other.end() && a->second == b->second;
  };
  std::string all;
  for (const auto& [page, texts] : before) {
    if (!same(before, again, page) || !same(after, afterwards, page)) continue;
    const std::vector<std::string>& now = after.find(page)->second;
    if (texts == now) continue;
    // Stops where the lists part, or at the end of the shorter one. From [a, b, c] and [a, x, c]
    // come "b | c" and "x | c"; if one list only goes on further, the other shows nothing. At most
    // six texts of each are told.
    const auto differs = std::ranges::mismatch(texts, now);
    const auto from = [](const auto& list, auto at) {
      return fmt::format("{}",
                         fmt::join(at, at + std::min<std::ptrdiff_t>(6, list.end() - at), " | "));
    };
    all += fmt::format("{} shows: {}\nand once the game was started anew: {}\n", page,
                       from(texts, differs.in1), from(now, differs.in2));
  }
  return all;
}

}  // namespace dice
