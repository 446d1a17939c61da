/*
 * Keeps one entry for each row of the window table, holding the windows bound under that name, and
 * beside it a list of indices from back to front. Opening and closing only change a window's own
 * state; `TellChanges` compares that with `WasOpen`, settles conflicts and places, then calls the
 * hooks. `Draw` raises what is pressed, tells the changes and draws along the list. Hit tests and
 * covering go by `DrawnAt`, so they speak of the last repaint.
 */
#include "hud/registry/hud_window_registry.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>
#include <string>
#include <utility>

#include "hud/layout/rects.h"

namespace hud {

// `entries_` runs parallel to the table, which `EntryOf` relies on, so only the indices in
// `order_` are sorted. The sort is stable: within Behind, Pressed and Front the order of the rows
// remains.
HudWindowRegistry::HudWindowRegistry(HudDrawLog& log) : log_(log) {
  for (const WindowRow& row : WindowRows()) entries_.push_back({&row, {}});
  order_.resize(entries_.size());
  std::iota(order_.begin(), order_.end(), 0);
  std::ranges::stable_sort(order_, {}, [this](std::size_t i) {
    const WindowOrder order = entries_[i].Row->Order;
    return order == WindowOrder::Behind ? 0 : order == WindowOrder::Pressed ? 1 : 2;
  });
}

HudWindowRegistry::Entry* HudWindowRegistry::EntryOf(std::string_view name) {
  const WindowRow* row = FindWindowRow(name);
  return row ? &entries_[static_cast<std::size_t>(row - WindowRows().data())] : nullptr;
}

void HudWindowRegistry::Bind(HudWindow& window) {
  Entry* entry = EntryOf(window.Name());
  if (!entry) throw std::logic_error("no row for the window " + std::string(window.Name()));
  entry->Windows.push_back(&window);
}

void HudWindowRegistry::Unbind(HudWindow& window) {
  if (Entry* entry = EntryOf(window.Name())) std::erase(entry->Windows, &window);
}

bool HudWindowRegistry::IsOpen(const Entry& entry) {
  return std::ranges::any_of(entry.Windows, [](HudWindow* window) { return window->IsOpen(); });
}

HudWindow* HudWindowRegistry::Find(std::string_view name) const {
  const Entry* entry = const_cast<HudWindowRegistry*>(this)->EntryOf(name);
  return entry && !entry->Windows.empty() ? entry->Windows.front() : nullptr;
}

// Sets only the flag of the first window bound; placing, raising and `OnOpened` follow in the next
// `TellChange`. True also when it was open before.
bool HudWindowRegistry::OpenWindow(std::string_view name) {
  HudWindow* window = Find(name);
  if (window) window->Open = true;
  return window != nullptr;
}

bool HudWindowRegistry::IsWindowOpen(std::string_view name) const {
  const Entry* entry = const_cast<HudWindowRegistry*>(this)->EntryOf(name);
  return entry && entry->Row->Counted && IsOpen(*entry);
}

std::vector<std::string_view> HudWindowRegistry::Missing() const {
  std::vector<std::string_view> names;
  for (const Entry& entry : entries_)
    if (entry.Windows.empty()) names.push_back(entry.Row->Name);
  return names;
}

// Moves the index after the other Pressed ones but before the first Front one: of 1, 2, 3, F,
// raising 1 leaves 2, 3, 1, F. So the three groups from the constructor never mix.
void HudWindowRegistry::Raise(std::size_t index) {
  if (entries_[index].Row->Order != WindowOrder::Pressed) return;
  const auto place = std::ranges::find(order_, index);
  const auto top = std::find_if(place, order_.end(), [this](std::size_t other) {
    return entries_[other].Row->Order == WindowOrder::Front;
  });
  std::rotate(place, place + 1, top);
}

// By what the last repaint has shown: the finger aims at that.
void HudWindowRegistry::RaisePressed(const engine::Gui& gui) {
  // Searched from the front, so only the topmost of overlapping windows counts. If that one is
  // Behind or Front, `Raise` does nothing, and nothing beneath it comes up instead.
  const auto hit = std::find_if(order_.rbegin(), order_.rend(), [&](std::size_t index) {
    return std::ranges::any_of(entries_[index].Windows, [&](HudWindow* window) {
      return window->IsOpen() && window->DrawnAt.Contains(gui.Event().Point);
    });
  });
  if (hit != order_.rend()) Raise(*hit);
}

// A main window beside another one makes room for it. One of those beside the bag may have been
// sent into the bag's place, for as long as another one stands in theirs; one that needs no bag
// goes there by itself, beside the main window that has made room.
void HudWindowRegistry::Place(Entry& entry) {
  const WindowPlace place = entry.Row->Place;
  const bool taken = place == WindowPlace::Right && !OpensBag(*entry.Row) &&
                     std::ranges::any_of(entries_, [](const Entry& other) {
                       return other.Row->Place == WindowPlace::Left && IsOpen(other) &&
                              other.Windows.front()->Stands.Aside;
                     });
  const bool beside = std::ranges::any_of(entries_, [&](const Entry& other) {
    return &other != &entry && other.Row->Place == place && IsOpen(other) &&
           !other.Windows.front()->Stands.Aside;
  });
  // Unless `taken`, a Left window steps aside for an open one in its place, while a Right one
  // merely keeps an `Aside` it already had, for as long as its place is occupied.
  for (HudWindow* window : entry.Windows)
    window->Stands.Aside =
        taken || (beside && (place == WindowPlace::Left ||
                             (place == WindowPlace::Right && window->Stands.Aside)));
}

void HudWindowRegistry::TellChange(std::size_t index, double now) {
  constexpr double FadeIn = 0.14, FadeOut = 0.1;
  Entry& entry = entries_[index];
  const bool opens = !entry.WasOpen && IsOpen(entry);
  // `WithOthers` goes by `WasOpen`, still false for this entry, so Stall, which has both flags,
  // doesn't shut itself out. A window closed here is closed before `open` is read, so its hooks
  // hear nothing.
  if (opens && entry.Row->HoldsThings && WithOthers()) Close(entry);
  if (opens && entry.Row->WithOthers)
    for (Entry& other : entries_)
      if (&other != &entry && other.Row->HoldsThings) Close(other);
  for (HudWindow* window : entry.Windows) {
    const bool shown = window->IsOpen();
    window->Stands.Shown.Turn(shown ? 1.0f : 0.0f, now, shown ? FadeIn : FadeOut);
  }
  const bool open = IsOpen(entry);
  if (open == entry.WasOpen) return;
  // Set before the hooks run, so that one that throws isn't told the same change again on the next
  // pass.
  entry.WasOpen = open;
  if (open) {
    Place(entry);
    // Whatever opens below a map that covers all would be seen by nobody.
    const WindowRow& row = *entry.Row;
    // Lower depth is in front: WorldMap at -5 is closed by a window at 0, since -5 < 0, but not by
    // NumberBox, which is also at -5.
    if (!row.Stays && !row.Asks && !row.Tip)
      for (Entry& other : entries_)
        if (&other != &entry && other.WasOpen && other.Row->Place == WindowPlace::Full &&
            other.Row->Depth < row.Depth)
          Close(other);
    Raise(index);
    const bool replaced = std::ranges::any_of(entries_, [](const Entry& other) {
      return OpensBag(*other.Row) && IsOpen(other) && other.Windows.front()->Stands.Aside;
    });
    // The bag is told at once, because its row comes before all Right ones and the loop in
    // `TellChanges` has already passed it. The recursion ends there: Inventory is a Left row, and
    // if it was open before, the call returns early.
    if (OpensBag(*entry.Row) && !replaced && OpenWindow("Inventory"))
      TellChange(static_cast<std::size_t>(EntryOf("Inventory") - entries_.data()), now);
  }
  Toggled(entry.Row->Name, open);
  for (HudWindow* window : entry.Windows) open ? window->OnOpened() : window->OnClosed();
}

void HudWindowRegistry::TellChanges(double now) {
  for (std::size_t i = 0; i < entries_.size(); ++i)
    if (!entries_[i].Windows.empty()) entries_[i].Failures.Guard([&] { TellChange(i, now); });
}

// As panels do.
float HudWindowRegistry::FadeUnderWindows(HudWindow& window, double now) const {
  constexpr double FadeTime = 0.15;
  // Takes the place where it was last shown, not `DrawnAt`: that is emptied once the fade reaches
  // 0, and the part would then count as uncovered and fade in again.
  const bool covered = !window.IsBusy() && Covers(window.Stands.At);
  window.Stands.Uncovered.Turn(covered ? 0.0f : 1.0f, now, FadeTime);
  return window.Stands.Uncovered.At(now);
}

void HudWindowRegistry::DrawEntry(Entry& entry, engine::Gui& gui, const HudScreen& screen,
                                  std::int64_t frame) {
  // The chat belongs to the HUD, though it is opened and raised as windows are.
  const std::string_view kind = entry.Row->Name == "Chat" ? "hud" : "win";
  for (HudWindow* window : entry.Windows) {
    const auto names = gui.Names(window->Name());
    const auto depth = gui.Depth(entry.Row->Depth);
    const float shown = entry.Row->Stays           ? FadeUnderWindows(*window, gui.RealTime())
                        : Rest && !entry.Row->Asks ? 0.0f
                                                   : 1.0f;
    // No finger means what it can hardly see; whoever types at once loses no letter.
    if (shown <= 0 || (shown < 1 && engine::IsPointerEvent(gui.Event().Kind))) {
      window->DrawnAt = {};
      continue;
    }
    const auto faint = gui.Opacity(shown);
    const std::uint32_t before = gui.DrawnSoFar();
    const engine::Rect covered = window->Draw(gui, screen);
    // Other events leave `DrawnAt` as the last repaint set it, so that hits agree with what is on
    // the screen.
    if (!gui.Repainting()) {
      if (window->IsOpen()) log_.Passed(kind, window->Name());
      continue;
    }
    window->DrawnAt = covered;
    if (covered.width > 0) window->Stands.At = covered;
    const bool contents = window->HasContents && gui.DrawnSoFar() > before;
    if (covered.width > 0) log_.Drew(kind, window->Name(), covered, frame, contents);
  }
}

void HudWindowRegistry::Draw(engine::Gui& gui, const HudScreen& screen, std::int64_t frame) {
  // The press is judged first, while `DrawnAt` still describes what the player saw. Changes are
  // told before the loop, since opening a window reorders `order_` too.
  if (gui.Event().Kind == engine::GuiEventKind::Press) RaisePressed(gui);
  TellChanges(gui.RealTime());
  for (const std::size_t index : order_) {
    Entry& entry = entries_[index];
    if (!entry.Windows.empty()) entry.Failures.Guard([&] { DrawEntry(entry, gui, screen, frame); });
  }
}

void HudWindowRegistry::Close(Entry& entry) {
  for (HudWindow* window : entry.Windows)
    if (window->IsOpen()) window->Close();
}

bool HudWindowRegistry::CloseWindow(std::string_view name) {
  Entry* entry = EntryOf(name);
  if (!entry || !IsOpen(*entry)) return false;
  Close(*entry);
  return true;
}

// The lowest rank that has an open window wins, and its whole group closes. With Inventory (9) and
// WorldMap (4) open, `first` goes from 9 to 4 and just the map closes; Inventory and Character,
// both 9, go together.
bool HudWindowRegistry::CloseFirst() {
  int first = 0;
  for (const Entry& entry : entries_)
    if (const int rank = entry.Row->ClosesFirst; rank != 0 && (first == 0 || rank < first))
      if (IsOpen(entry)) first = rank;
  if (first == 0) return false;
  for (Entry& entry : entries_)
    if (entry.Row->ClosesFirst == first) Close(entry);
  return true;
}

bool HudWindowRegistry::CloseTopWindow() {
  if (CloseFirst()) return true;
  const auto top = std::find_if(order_.rbegin(), order_.rend(), [this](std::size_t index) {
    return !entries_[index].Row->Stays && IsOpen(entries_[index]);
  });
  if (top == order_.rend()) return false;
  Close(entries_[*top]);
  return true;
}

void HudWindowRegistry::CloseAll() {
  for (Entry& entry : entries_) Close(entry);
}

void HudWindowRegistry::LeaveWorld() {
  for (Entry& entry : entries_) {
    if (entry.Row->Stays) continue;
    entry.Failures.Guard([&] {
      Close(entry);
      // With `WasOpen` cleared here, the next `TellChange` finds no difference and reports
      // nothing. `Toggled` is skipped, but the windows of an entry that was open still get
      // `OnClosed`.
      const bool wasOpen = std::exchange(entry.WasOpen, false);
      for (HudWindow* window : entry.Windows) {
        window->DrawnAt = {};
        window->Stands.Shown = {};
        if (wasOpen) window->OnClosed();
      }
    });
  }
}

// Guarded for each window rather than each entry, so one that throws doesn't keep others of the
// same name from forgetting.
void HudWindowRegistry::ForgetCharacter() {
  for (Entry& entry : entries_)
    for (HudWindow* window : entry.Windows)
      entry.Failures.Guard([&] { window->ForgetCharacter(); });
}

bool HudWindowRegistry::BlocksWorld() const {
  return std::ranges::any_of(
      entries_, [](const Entry& entry) { return !entry.Row->LeavesWorld && IsOpen(entry); });
}

bool HudWindowRegistry::Asks() const {
  return std::ranges::any_of(entries_,
                             [](const Entry& entry) { return entry.Row->Asks && IsOpen(entry); });
}

bool HudWindowRegistry::HoldThings() const {
  return std::ranges::any_of(
      entries_, [](const Entry& entry) { return entry.Row->HoldsThings && IsOpen(entry); });
}

bool HudWindowRegistry::WithOthers() const {
  return std::ranges::any_of(
      entries_, [](const Entry& entry) { return entry.Row->WithOthers && entry.WasOpen; });
}

// `IsOpen` isn't asked here, so an override must itself answer false while its window is closed.
bool HudWindowRegistry::HidesWorld() const {
  return std::ranges::any_of(entries_, [](const Entry& entry) {
    return std::ranges::any_of(entry.Windows,
                               [](const HudWindow* window) { return window->HidesWorld(); });
  });
}

// `DrawnAt` can outlast the closing, hence the question for `IsOpen`: parts begin to come back
// while the window still fades out. Rows that stay are left out, so a part of the HUD never covers
// itself.
bool HudWindowRegistry::Covers(engine::Rect part) const {
  if (part.width <= 0) return false;  // many ask for what doesn't show now
  return std::ranges::any_of(entries_, [&](const Entry& entry) {
    if (entry.Row->Stays || entry.Row->Tip) return false;
    return std::ranges::any_of(entry.Windows, [&](const HudWindow* window) {
      return Overlap(window->DrawnAt, part) && window->IsOpen();
    });
  });
}

}  // namespace hud
