/*
 * Runs the interface of the game world: OnGui takes one event at a time through layout, pending
 * questions, Escape, panels, windows and key bindings, and each stage may end the way. Keys become
 * quick slots, windows or a callback to the outside. Windows report their opening and closing back
 * here, where the sounds are chosen and the chat makes room. EnterWorld and LeaveWorld wake the
 * object and put it to rest, while ForgetCharacter clears what belonged to one character.
 */
#include "hud/game_hud.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_keys.h"
#include "engine/gui/gui_system.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/quests/quest_tracker.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/options/options_window.h"
#include "hud/windows/system/system_menu_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_terrain.h"

namespace hud {
namespace {

// Whoever deals with another player comes back to his layout after that.
bool EditsLayout(const GameHud& hud) {
  return hud.LayoutEditor.IsOpen() && !hud.Windows.IsWindowOpen("Exchange");
}

}  // namespace

GameHud::GameHud(gamedata::GameDataContext& data, const world::ViewState* view)
    : HudKit(data),
      HudWindows(Layout),
      view_(view),
      quests_(std::make_unique<hud::QuestTracker>(*this)) {
  parts_ = this;
  Windows.Bind(*StoreBox);
  Windows.Bind(*Tooltip);
  QuestTracker = *quests_;
  // Both callbacks hold this object's address, so it must not move while windows and panels live.
  Windows.Toggled = [this](std::string_view name, bool opened) { OnWindowToggled(name, opened); };
  Panels.IsCovered = [this](engine::Rect part) { return Windows.Covers(part); };
}
// Stands here, where the tracker's header is included, since deleting through the unique_ptr needs
// the whole type.
GameHud::~GameHud() = default;

// The world must be there, as it is read at once. The object wakes last, so its first event finds
// everything set.
void GameHud::EnterWorld(const world::Surroundings& around) {
  around_ = around;
  Dungeon = around.World->IsDungeon();
  Owner().SetActive(true);
}

// The surroundings go only after the windows have left, so World() still answers while they close.
void GameHud::LeaveWorld() {
  LayoutEditor.Cancel();
  Drag.Drop();
  Windows.LeaveWorld();
  around_ = {};
  Owner().SetActive(false);
}

void GameHud::ForgetCharacter() {
  Questions.CloseAll();
  Quick->ForgetCharacter();
  UiHidden = false;
  // A row of the table may have no panel, so each is looked up and checked; the loops over windows
  // do the same.
  for (const PanelRow& row : PanelRows())
    if (HudPanel* panel = Panels.Find(row.Name)) panel->ForgetCharacter();
  Windows.ForgetCharacter();
}

HudScreen GameHud::Screen() const {
  const engine::Rect safe = OwnEngine().Phone().SafeArea();
  const engine::Display& display = OwnEngine().Screen();
  return {.Size = engine::Vec2(display.Width(), display.Height()), .Safe = safe};
}

// However many windows change in one frame, one opening and one closing are heard.
void GameHud::OnWindowToggled(std::string_view name, bool opened) {
  // Not checked: a window that reports here must have a row in the table.
  const WindowRow& row = *FindWindowRow(name);
  // Tips and drawers leave alone what they have come from.
  if (opened && Chat && (!row.LeavesWorld || row.Asks)) Chat->MakeRoom();
  if (!row.Counted) return;
  const std::string_view sound = opened ? "SND_WINDOW_OPEN" : "SND_WINDOW_CLOSE";
  if (LogsWindows)
    engine::LogGame(fmt::format("Window {} {}: {}", name, opened ? "opened" : "closed", sound));
  const std::int64_t frame = OwnEngine().Time().Frame();
  // Index 0 is for closing, 1 for opening. If three windows open in frame 50, the first finds an
  // older frame stored and is heard; the other two find 50 and stay silent.
  if (std::exchange(soundedAt_[opened], frame) != frame) PlaySound(sound);
}

// Splits at the first space: "Guild relations" gives the window "Guild" and the page "relations".
// The name may be a number or one of the other names below.
bool GameHud::OpenWindowByName(std::string_view text) {
  constexpr std::pair<std::string_view, std::string_view> OtherNames[] = {
      {"friends", "Community"},
      {"actionpage", "Action"},
      {"characterinfo", "Character"},
      {"enter", "Chat"}};  // its input line, as the key does
  text = engine::Trim(text);
  // Without a space, find gives npos, and the minimum makes the whole text the name and the page
  // empty.
  const std::size_t end = std::min(text.find(' '), text.size());
  std::string_view name = text.substr(0, end);
  const std::string_view page = engine::Trim(text.substr(end));
  if (const auto kind = engine::ParseInteger<int>(name)) {
    // Numbers up to 1 are refused here, so the mall opens by its name but not by "1".
    if (*kind <= 1) return false;
    name = WindowOfKind(*kind);
  }
  for (const auto& [other, row] : OtherNames)
    if (engine::EqualIgnoringCase(name, other)) name = row;
  HudWindow* window = Windows.Find(name);
  if (!window) return false;
  // The page is turned before the window opens. A page it doesn't know throws instead of returning
  // false, and the window isn't opened by this call.
  if (!page.empty() && !window->Turn(page))
    throw std::runtime_error(fmt::format("{} has no page {}", name, page));
  return Windows.OpenWindow(name);
}

void GameHud::OpenMenuEntry(int mainKind) {
  constexpr int Mall = 1;  // stands beside the others
  // With 3, main windows of every other number close, the mall among them; with 1 none close; with
  // 0 all do. Rows with MainKind 0 are no main windows and stay.
  for (const WindowRow& row : WindowRows())
    if (mainKind != Mall && row.MainKind != 0 && row.MainKind != mainKind)
      Windows.CloseWindow(row.Name);
  Windows.OpenWindow(WindowOfKind(mainKind));
}

bool GameHud::ToggleLayoutEditor() {
  if (LayoutEditor.IsOpen()) {
    LayoutEditor.Cancel();
    return false;
  }
  // The windows go first, so the editor opens on a cleared screen.
  CloseOpenWindows();
  LayoutEditor.Show();
  return true;
}

// One step for each call. With two windows over an unfolded chat, the first two calls close the
// windows, the third folds the chat and the fourth opens the system menu.
void GameHud::CloseTopWindow() {
  if (EditsLayout(*this)) return LayoutEditor.Cancel();
  // A choice under way in the options is ended first, and that uses up the call; the window itself
  // stays.
  if (Options && Options->StopChoosing()) return;
  // Whoever writes a line means the chat, whatever lies behind it.
  const bool writes = Chat && TypedField.width > 0 && Chat->DrawnAt.Contains(TypedField.Center());
  if (!writes && Windows.CloseTopWindow()) return;
  if (Chat && Chat->Unfolded) return Chat->Close();
  Windows.OpenWindow("System");
}

void GameHud::CloseOpenWindows() {
  for (const WindowRow& row : WindowRows()) {
    const HudWindow* window = Windows.Find(row.Name);
    // Left open are windows that stay by rule, ask something, concern other players or are busy.
    if (!window || row.Stays || row.Asks || row.WithOthers || window->IsBusy()) continue;
    // The centre of the typed field tells whose it is; a width of 0 means that nobody types.
    const bool writes = TypedField.width > 0 && window->DrawnAt.Contains(TypedField.Center());
    if (!writes) Windows.CloseWindow(row.Name);
  }
  // In the dark, or with the phone in the pocket, no frame would do it.
  Windows.TellChanges(OwnEngine().Time().RealTime());
}

int GameHud::GetOpenWindowRect(engine::Rect& at) const {
  constexpr int Quest = 7;
  at = {};
  // The first open one in the order of the table wins. `at` stays empty when the result is 0.
  for (const WindowRow& row : WindowRows()) {
    if (row.MainKind == 0 || row.MainKind == Quest || !Windows.IsWindowOpen(row.Name)) continue;
    at = Windows.Find(row.Name)->DrawnAt;
    return row.MainKind;
  }
  return 0;
}

bool GameHud::TakesTaps() const {
  // While the interface is hidden, taps go to the world, even if a question is open.
  return !UiHidden && (Drag.Carried() || Questions.IsOpen() || Windows.BlocksWorld());
}

void GameHud::Members(MemberTable& table) {
  table.Add("UiHidden", UiHidden);
  for (const WindowRow& row : WindowRows())
    if (HudWindow* window = Windows.Find(row.Name)) table.Add(row.Name, *window);
  for (const PanelRow& row : PanelRows())
    if (HudPanel* panel = Panels.Find(row.Name)) table.Add(row.Name, *panel);
}

std::vector<std::string> GameHud::UnfilledCallbacks() {
  std::vector<std::string> names;
  // An empty `whose` stands for the interface itself and leaves the bare name; the others get
  // their own name and a dot before it.
  const auto look = [&names](std::string_view whose, const engine::CallbackOwner& owner) {
    for (const std::string_view name : owner.Unfilled())
      names.push_back(whose.empty() ? std::string(name) : fmt::format("{}.{}", whose, name));
  };
  look("", *this);
  look("Drag", Drag);
  look("Quick", *Quick);
  look("LayoutEditor", LayoutEditor);
  for (const PanelRow& row : PanelRows())
    if (const HudPanel* panel = Panels.Find(row.Name)) look(row.Name, *panel);
  for (const WindowRow& row : WindowRows())
    if (const HudWindow* window = Windows.Find(row.Name)) look(row.Name, *window);
  return names;
}

namespace {

void LogInterface(const GameHud& hud) {
  if (hud.LogsKeys)
    engine::LogGame(fmt::format("PC key F12: interface {}", hud.UiHidden ? "hidden" : "shown"));
}

}  // namespace

// The callers see to it that nobody is typing; here only the layout editor and KeysOff make it
// deaf. A key without an action returns false, so it is left for others.
bool GameHud::HandlePcKey(const KeyStroke& key) {
  const bool deaf = EditsLayout(*this) || KeysOff();
  const auto action = deaf ? std::nullopt : Keys.ActionOf(key);
  if (!action) return false;
  if (LogsKeys) engine::LogGame(fmt::format("PC key {}", std::string_view(NameOf(*action))));
  switch (action->Code) {
    case KeyAction::QuickSlot:
      // The key counts as used whatever the slot holds.
      SlotPressed(Quick->SlotAt(action->Argument));
      return true;
    case KeyAction::Interface:
      UiHidden = !UiHidden;
      LogInterface(*this);
      return true;
    case KeyAction::ItemMall:
      // This key and the one for the chat only open; a second press doesn't close the window, as
      // it does with the windows below.
      return Windows.OpenWindow("Mall");
    case KeyAction::ChatInput:
      return Windows.OpenWindow("Chat");
    default:
      break;
  }
  // The other actions either name a window, which the key opens and closes in turn, or go out
  // through PcKey. If that window was never made, nothing happens, but the key still counts as
  // used.
  const std::string_view name = KeyBindings::WindowOf(action->Code);
  if (name.empty())
    PcKey(*action);
  else if (HudWindow* window = Windows.Find(name))
    window->IsOpen() ? window->Close() : static_cast<void>(Windows.OpenWindow(name));
  return true;
}

// Whoever types means no deed, not even by a key that the field leaves alone.
void GameHud::HearKey(engine::Gui& gui) {
  const engine::GuiEvent& event = gui.Event();
  // HandlePcKey comes last in the condition because it acts; it must run only when all the other
  // checks have passed.
  if (event.Kind == engine::GuiEventKind::KeyDown && !Questions.IsOpen() && TypedField.width <= 0 &&
      !OwnEngine().Interface().HasKeyboard() && HandlePcKey({event.Key, event.Control, event.Alt}))
    gui.Use();
}

// Closed to keys and fingers, but for the ways back.
void GameHud::HearWhileHidden(engine::Gui& gui) {
  const engine::GuiEvent& event = gui.Event();
  if (event.Kind != engine::GuiEventKind::KeyDown) return;
  const auto action = Keys.ActionOf({event.Key, event.Control, event.Alt});
  // Escape or the key that hides the interface brings it back; others are left unused.
  if (event.Key != engine::Key::Escape && (!action || action->Code != KeyAction::Interface)) return;
  UiHidden = false;
  LogInterface(*this);
  gui.Use();
}

// While it can't be pulled, it isn't there.
void GameHud::PlaceJoystick(double now) {
  constexpr double FadeTime = 0.15;
  if (!around_.Player) return;
  world::Joystick& stick = around_.Player->Controls.Joystick;
  const engine::Rect at = Layout.RectOf("joystick");
  // The fade runs towards 0 or 1 from wherever it is, so a window that opens and closes quickly
  // makes no jump. A stick hidden in the layout is gone at once, without a fade.
  const bool gone = UiHidden || Windows.BlocksWorld() || Windows.Covers(at);
  stick_.Turn(gone ? 0.0f : 1.0f, now, FadeTime);
  stick.Placed = at;
  stick.Floats = Layout.Profile.FloatingStick;
  stick.Shown = Layout.IsHidden("joystick") ? 0 : stick_.At(now);
}

// Called for each event, so several times in a frame; what must happen once for each picture is
// tied to Repainting. The screen is set first, because every later RectOf depends on it.
void GameHud::OnGui(engine::Gui& gui) {
  const HudScreen screen = Screen();
  Layout.SetScreen(screen);
  KeyboardHeight = OwnEngine().Phone().KeyboardHeight();
  const engine::GuiSystem& system = OwnEngine().Interface();
  TypedField = system.HasKeyboard() ? system.KeyboardField() : engine::Rect{};
  // One that nobody sees can't be answered.
  if ((Questions.IsOpen() || Windows.Asks()) && !SceneShows) UiHidden = false;
  if (UiHidden) Drag.Drop();  // nobody would hear it let go
  // What was chosen in a window is kept as that closes, whoever sees it.
  if (UiHidden || SceneShows) Windows.TellChanges(gui.RealTime());
  if (gui.Repainting()) {
    // Stands before the returns below, so the stick also fades out while the interface is hidden
    // or a scene shows.
    PlaceJoystick(gui.RealTime());
    if (view_) overlay_.Draw(gui, *view_, LensFlare());
  }
  if (SceneShows) return Questions.Rest();
  // A key is for the question in front alone, unless one of the windows has the keys.
  const bool writes = engine::GuiKeys::AreElsewhere();
  // The question gets the key and the call ends, so neither Escape nor a key binding acts behind
  // it.
  if (Questions.IsOpen() && !writes && gui.Event().Kind == engine::GuiEventKind::KeyDown)
    return DrawQuestions(gui, screen);
  // What covers the world stays for the frame in which nobody has drawn that.
  const bool covers = gui.Repainting() && view_ && view_->WorldHidden;
  if (UiHidden && !covers) return HearWhileHidden(gui);
  if (gui.Event().Kind == engine::GuiEventKind::KeyDown && gui.Event().Key == engine::Key::Escape) {
    // Whoever is asked while he writes puts his line aside first.
    const bool asked = Questions.IsOpen() || Windows.Asks();
    // With a question open and a line being typed, Escape only takes the focus away; the next one
    // reaches CloseTopWindow. Without a question, both happen at once.
    if (!asked || !writes || TypedField.width <= 0) CloseTopWindow();
    gui.ClearFocus();
    return gui.Use();
  }
  // Claims the whole screen before the panels and windows are drawn, leaving the world the camera
  // alone.
  if (Windows.BlocksWorld())
    gui.Claim({0, 0, screen.Size.x, screen.Size.y}, world::CameraOnlyClaim);
  const std::int64_t frame = OwnEngine().Time().Frame();
  // Panels, windows and questions all draw between BeginPass and EndPass, so something dragged
  // from one can be let go over another.
  Drag.BeginPass(gui);
  Panels.Draw(gui, screen, frame);
  DrawSystemTabs(gui, screen);
  const bool edits = EditsLayout(*this);
  // Must be set before Draw, which follows it in the same pass.
  Windows.Rest = edits;
  Windows.Draw(gui, screen, frame);
  // Only while its lines don't stand in their own place.
  const bool isAway = SystemLog && (SystemLog->Hidden() || Windows.Covers(Layout.RectOf("system")));
  if (isAway && gui.Repainting() && (SystemLog->DrawnAt.width <= 0 || Layout.IsHidden("system")))
    SystemLog->DrawAtEdge(gui, screen);
  // After panels and windows, so a key that one of them has used no longer opens anything here.
  HearKey(gui);
  DrawQuestions(gui, screen);
  Drag.EndPass(gui, screen.WindowUnit());
  if (edits) LayoutEditor.Draw(gui, screen);
}

void GameHud::DrawQuestions(engine::Gui& gui, const HudScreen& screen) {
  // Scale and depth are held in variables so that they last until Draw has returned. The area is
  // given in scaled units: 1920 pixels at a unit of 1.5 are 1280.
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const auto front = gui.Depth(-6);
  Questions.Draw(gui, Skin(), {0, 0, screen.Size.x / unit, screen.Size.y / unit}, KeyboardHeight);
}

}  // namespace hud
