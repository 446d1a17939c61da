#include "hud/registry/hud_window_registry.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "engine/log/log.h"

namespace hud {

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

// By what the last repaint has shown: the finger aims at that.
void HudWindowRegistry::RaisePressed(const engine::Gui& gui) {
  for (auto i = order_.rbegin(); i != order_.rend(); ++i) {
    const Entry& entry = entries_[*i];
    const bool hit = std::ranges::any_of(entry.Windows, [&](HudWindow* window) {
      return window->IsOpen() && window->DrawnAt.Contains(gui.Pointer());
    });
    if (!hit) continue;
    if (entry.Row->Order != WindowOrder::Pressed) return;
    const auto place = i.base() - 1;
    const auto top = std::find_if(place, order_.end(), [this](std::size_t other) {
      return entries_[other].Row->Order == WindowOrder::Front;
    });
    std::rotate(place, place + 1, top);
    return;
  }
}

void HudWindowRegistry::TellChange(Entry& entry) {
  const bool open = IsOpen(entry);
  if (open == entry.WasOpen) return;
  entry.WasOpen = open;
  for (HudWindow* window : entry.Windows) open ? window->OnOpened() : window->OnClosed();
  if (entry.Row->Counted) Toggled(entry.Row->Name, open);
}

void HudWindowRegistry::DrawEntry(Entry& entry, engine::Gui& gui, const HudScreen& screen,
                                  std::int64_t frame) {
  for (HudWindow* window : entry.Windows) {
    const auto names = gui.Names(window->Name());
    const engine::Rect covered = window->Draw(gui, screen);
    if (!gui.Repainting()) {
      if (window->IsOpen()) log_.Passed("win", window->Name());
      continue;
    }
    window->DrawnAt = covered;
    if (covered.width > 0) log_.Drew("win", window->Name(), covered, frame);
  }
}

void HudWindowRegistry::Draw(engine::Gui& gui, const HudScreen& screen, std::int64_t frame) {
  constexpr int LoggedFailures = 1;
  if (gui.Event().kind == engine::GuiEventKind::Press) RaisePressed(gui);
  for (std::size_t i = 0; i < order_.size(); ++i) {
    Entry& entry = entries_[order_[i]];
    if (entry.Windows.empty()) continue;
    try {
      TellChange(entry);
      DrawEntry(entry, gui, screen, frame);
    } catch (...) {
      if (++entry.Failures <= LoggedFailures) engine::LogException();
    }
  }
}

bool HudWindowRegistry::CloseTopWindow() {
  for (auto i = order_.rbegin(); i != order_.rend(); ++i) {
    Entry& entry = entries_[*i];
    if (entry.Row->LeavesWorld || !IsOpen(entry)) continue;
    for (HudWindow* window : entry.Windows)
      if (window->IsOpen()) window->Close();
    return true;
  }
  return false;
}

void HudWindowRegistry::CloseAll() {
  for (Entry& entry : entries_)
    for (HudWindow* window : entry.Windows)
      if (window->IsOpen()) window->Close();
}

bool HudWindowRegistry::BlocksWorld() const {
  return std::ranges::any_of(
      entries_, [](const Entry& entry) { return !entry.Row->LeavesWorld && IsOpen(entry); });
}

}  // namespace hud
