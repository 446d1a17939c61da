/*
 * Draws the chosen start screen and hears its input, both in the same pass: a GUI event runs
 * through OnGui, which hands it to the function for `shown_`. An open question lets repaints
 * through to what lies below it but keeps other events to itself. Coordinates are mostly in units
 * of the StartArea, set by a scale in OnGui, while boxes add a scale of their own. What is pressed
 * goes on to the login, character or creation flow, and the screen itself changes later, when the
 * next frame is worked out.
 */
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/input/keys.h"
#include "engine/input/text_input.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "login/account_lists.h"
#include "login/characters/character_creation.h"
#include "login/characters/character_flow.h"
#include "login/connection/offline_stall_login.h"
#include "login/error_line.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/scene/login_scene.h"
#include "login/start_screens.h"
#include "login/world_loading.h"
#include "net/records/own_character.h"
#include "net/session/session_state.h"

// What the `StartScreens` draw, a function for each screen.
namespace login {
namespace {

using engine::Rect;
using engine::Vec2;
using enum net::SessionState;

// Boxes are drawn in window units, of which a screen has fewer.
constexpr float BoxScale = 720.0f / 525;

constexpr int LoadingDepth = -10;     // over the HUD that is being built
constexpr float MostTapMove = 0.05f;  // of the screen's height, as the next
constexpr float IdolReach = 0.14f;

// As the region's row names it, without its ".ddj"; empty: none.
std::string_view RegionPicture(const gamedata::GameDataContext& data, std::uint16_t region) {
  constexpr std::string_view Ending = ".ddj";
  const gamedata::ReferenceData& tables = data.Data();
  const gamedata::RegionRow* row = tables.Regions->Find(region);
  if (!row) return {};
  // A view of the row's own text, so it costs no copy but is good only as long as the tables are.
  // The ending is matched by case: "a.ddj" gives "a", "a.DDJ" stays whole.
  std::string_view picture = row->LoadingPicture;
  if (picture.ends_with(Ending)) picture.remove_suffix(Ending.size());
  return picture;
}

// The phone tells of its whole screen, which a window needn't fill.
Rect SafePart(const engine::PhoneLayer& phone, Vec2 screen) {
  // If the sizes differ, the phone's safe area is in other measures than this window, so the whole
  // window counts as safe.
  return phone.ScreenSize() == screen ? phone.SafeArea() : Rect{0, 0, screen.x, screen.y};
}

int HourNow() {
  return engine::LocalTime().tm_hour;
}

}  // namespace

void StartScreens::OnGui(engine::Gui& gui) {
  gui.SetAutomaticLayout(false);
  if (shown_ == StartScreen::None || !OwnEngine().HasScreen()) return;
  if (services_.Covered() && !gui.Repainting()) return;  // not even a field that has the keys
  const engine::PhoneLayer& phone = OwnEngine().Phone();
  const Rect safe = SafePart(phone, gui.ScreenSize());
  const StartArea area = StartArea::Of(gui.ScreenSize(), safe);
  // A fixed progress wins over whatever screen was chosen, so it must be asked first.
  if (services_.Settings.FixedProgress || shown_ == StartScreen::GameLoading)
    return DrawGameLoading(gui);
  if (shown_ == StartScreen::WorldLoading) return DrawWorldLoading(gui, area);
  // The exit question goes before the offline stall's; the latter shows once the former is closed.
  hud::GameMessageBox& box = exitBox_.IsOpen() ? exitBox_ : services_.OfflineStall.Question();
  // While a box is open, an event other than a repaint reaches the box alone. A repaint still
  // draws the screen and then the box over it.
  const bool covered = box.IsOpen() && !gui.Repainting();
  // Drawn before the scale is set, since the plain screens take `safe` in screen points.
  if (shown_ == StartScreen::Plain && !covered)
    plain_->Draw(gui, safe, phone.Identity().AppVersion, KeyboardHeight());
  const auto scaled = gui.Scale(area.Unit);
  if (shown_ == StartScreen::Plain || covered) return DrawBox(gui, area, box);
  if (shown_ == StartScreen::Characters)
    DrawCharacters(gui, area);
  else if (shown_ == StartScreen::ImageCode)
    DrawImageCode(gui, area);
  else
    DrawLogin(gui, area);
  DrawBox(gui, area, box);
}

void StartScreens::DrawGameLoading(engine::Gui& gui) {
  const auto front = gui.Depth(LoadingDepth);
  const LoginSettings& settings = services_.Settings;
  // A fixed progress brings its own text with it; otherwise the store's progress shows under the
  // loading words.
  status_->Draw(gui, OwnEngine().Time().Frame(),
                {.Progress = settings.FixedProgress.value_or(services_.Data.Progress()),
                 .Text = settings.FixedProgress ? settings.FixedProgressText
                                                : skin_.Word("Loading game data"),
                 .Hour = HourNow(),
                 .Caption = false});
}

void StartScreens::DrawWorldLoading(engine::Gui& gui, const StartArea& area) {
  const auto front = gui.Depth(LoadingDepth);
  const net::SessionState state = services_.Flow.State();
  const WorldLoading& loading = services_.Loading;
  const net::OwnCharacterState* own = services_.Flow.OwnCharacter();
  // Looked up for repaints alone, as other events draw nothing. Rebirth goes before the region's
  // picture, and without a valid position there is none.
  std::string_view picture;
  if (gui.Repainting())
    picture = loading.RebirthLoading      ? "interface/loading/loading_rebirth"
              : own && own->PositionValid ? RegionPicture(services_.Data, own->Position.Region)
                                          : std::string_view();
  // Taken before the buttons below, so no key press gets through to them either.
  if (gui.Event().Kind == engine::GuiEventKind::KeyDown) gui.Use();  // it covers the HUD
  // In the game with a failure there is nothing left to wait for: the gauge goes, and a window
  // with the way back to the characters comes instead of the cancel button.
  const bool ends = state == InGame && !loading.Failure.empty();
  status_->Draw(gui, OwnEngine().Time().Frame(),
                {.Progress = loading.Progress(state, OwnEngine().Time().RealTime()),
                 .Picture = picture,
                 .Hour = HourNow(),
                 .Gauge = !ends});
  if (ends) {
    DrawNoWorld(gui, area);
  } else if (services_.Flow.IsSlow()) {
    const auto scaled = gui.Scale(area.Unit);
    const Rect& safe = area.Safe;
    if (hud::DrawButton(gui, skin_, "cancel", {safe.Right() - 204, safe.Bottom() - 70, 180, 46},
                        skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"), {.TextSize = 18}))
      services_.Flow.CancelLogin();
  }
}

void StartScreens::DrawNoWorld(engine::Gui& gui, const StartArea& area) {
  // OnGui has set no scale yet on this path, so both factors are applied here, and `middle` is
  // divided by BoxScale to stay in place. The window's 440 units take about 603 of the area's (440
  // * 720 / 525).
  const auto scaled = gui.Scale(area.Unit * BoxScale);
  const Vec2 middle = area.Safe.Center() / BoxScale;
  const Rect window{middle.x - 220, middle.y - 105, 440, 210};
  const net::OwnCharacterState* own = services_.Flow.OwnCharacter();
  hud::DrawWindow(gui, skin_, "no world", window,
                  {.Title = own ? std::string_view(own->Name) : "", .Strip = hud::Dye::Madder});
  hud::DrawText(gui, {window.x + 24, window.y + 50, window.width - 48, 84},
                services_.Loading.Failure,
                {.Size = 19, .At = engine::Align::MiddleCenter, .Wrap = true});
  if (hud::DrawButton(gui, skin_, "characters", {middle.x - 90, window.y + 146, 180, 46},
                      skin_.Word("Characters"), {.Main = hud::Dye::Madder, .TextSize = 19}))
    services_.Flow.ReturnToCharacters();
}

LoginPanel::View StartScreens::LoginView() {
  LoginFlow& flow = services_.Flow;
  const std::string& error = services_.Errors.ErrorText;
  const bool ready = flow.State() == ReadyToLogin;
  // Held in a member because a local name would be gone by the time the returned view is drawn.
  serverName_ = flow.ShardName();
  std::string_view message;
  // The first that applies wins: an error, the status text from the settings, being ready, being
  // busy. With none of them the line stays empty.
  if (!error.empty())
    message = error;
  else if (!services_.Settings.LoginStatusText.empty())
    message = services_.Settings.LoginStatusText;
  else if (ready)
    message = skin_.TextOr("TVM_LOGIN_READY", "");
  else if (flow.Busy())
    message = skin_.TextOr("UIO_MSG_ERROR_CITATION", "...Requesting user confirmation...");
  return {.ServerName = serverName_,
          .Message = message,
          .Version = OwnEngine().Phone().Identity().AppVersion,
          .MessageIsError = !error.empty(),
          .MessageIsGood = ready,
          .Busy = flow.Busy(),
          .MayCancel = flow.IsSlow(),
          .Shards = flow.ShardList(),
          .Chosen = flow.ChosenShard(),
          .KeyboardHeight = KeyboardHeight(),
          .HasScreenKeyboard = engine::TextInput::HasScreenKeyboard()};
}

void StartScreens::DrawLogin(engine::Gui& gui, const StartArea& area) {
  // ChooseScreen gives Login, ImageCode or Characters only when there is a stage, so the scene may
  // be dereferenced in their functions. A new screen that skips this condition must check for
  // null.
  LoginScene& scene = *services_.Backdrop.Scene();
  const Rect all{0, 0, area.Size.x, area.Size.y};
  status_->DrawPicture(gui, all, HourNow(), stage_.Darkness());
  // Until the form is shown, the whole area is one button that brings it up, and the panel neither
  // draws nor hears anything.
  if (!scene.FormShown()) {
    if (gui.HitButton("show form", all)) scene.ShowLoginForm();
    return;
  }
  // Read before the panel draws: if Escape closes the server list in there, the same press must
  // not go on to ask about leaving.
  const bool covered = panel_->Servers.Shown;
  panel_->Draw(gui, area, LoginView(), static_cast<float>(loginFade_));
  const engine::GuiEvent& event = gui.Event();
  if (!covered && event.Kind == engine::GuiEventKind::KeyDown && event.Key == engine::Key::Escape) {
    gui.Use();
    panel_->Exit();
  }
}

void StartScreens::DrawImageCode(engine::Gui& gui, const StartArea& area) {
  // The login panel is just a background here. Drawing it in repaints alone keeps its fields and
  // buttons from hearing anything, and its message is emptied because the code's own box shows it.
  if (gui.Repainting()) {
    LoginPanel::View below = LoginView();
    below.Veil = 0.72f;
    below.Message = {};
    below.KeyboardHeight = 0;
    panel_->Draw(gui, area, below);
  }
  const std::string& error = services_.Errors.ErrorText;
  imageCode_.Draw(gui, area, captcha_.Get(),
                  error.empty()
                      ? skin_.TextOr("UIO_MSG_ERROR_CITATION", "...Requesting user confirmation...")
                      : std::string_view(error),
                  KeyboardHeight());
}

// Taps choose, drags belong to the stage.
void StartScreens::HearStage(engine::Gui& gui, Rect free) {
  if (!gui.Hears("stage", free)) return;
  // A copy, since Use below may change the event that the GUI holds.
  const engine::GuiEvent event = gui.Event();
  gui.Use();
  if (event.Kind == engine::GuiEventKind::Press) pressedAt_ = event.Point;
  if (event.Kind != engine::GuiEventKind::Release || event.Cancelled) return;
  // A finger that went further has dragged the stage. On a screen 1000 points high the limit is
  // about 50, measured straight from press to release, so a drag that comes back to its start
  // still counts as a tap.
  if (glm::length(event.Point - pressedAt_) > MostTapMove * gui.ScreenSize().y) return;
  services_.Characters.TapCharacter(services_.Backdrop.Scene()->CharacterAt(event.Point),
                                    gui.RealTime() * 1000);
}

void StartScreens::DrawCharacters(engine::Gui& gui, const StartArea& area) {
  if (services_.Creation.HasScreen()) return DrawCreation(gui, area);
  CharacterFlow& characters = services_.Characters;
  const Rect all{0, 0, area.Size.x, area.Size.y};
  const bool asks = characters.Questions().IsOpen();
  // An open question keeps input from the stage and the panel, while repaints still show them
  // behind it.
  if (!asks || gui.Repainting()) {
    HearStage(gui, all);
    gui.Fill(all, {0, 0, 0, std::max(stage_.Darkness(), services_.Creation.Darkness())});
    const net::CharacterEntry* chosen = characters.SelectedCharacter();
    // Null means there is no list yet, which differs from an empty one: the count is 0 in both
    // cases, but the message about having no characters waits for a real list.
    const auto source = characters.CharacterListSource();
    serverName_ = services_.Flow.ShardName();
    LoginScene& scene = *services_.Backdrop.Scene();
    const Rect free = CharacterSelectPanel::FreeArea(area);
    // From area units, with y downwards, to -1..1 with y upwards. A centre at a quarter of the
    // width and height becomes (-0.5, 0.5).
    scene.FreeMiddle = (free.Center() / area.Size * 2.0f - 1.0f) * Vec2(1, -1);
    // Must come before Face() is read for the panel below, so that the picture belongs to the
    // character chosen now.
    scene.ShowFace(chosen);
    characters_.Draw(gui, area,
                     {.Chosen = chosen,
                      .MinutesLeft = chosen ? characters.MinutesLeft(*chosen) : 0,
                      .JoinPending = characters.JoinPending(),
                      .ServerName = serverName_,
                      .Count = source ? source->size() : 0,
                      .RacePicture = panel_->RacePicture(),
                      .Face = scene.Face()});
    const std::string& error = services_.Errors.ErrorText;
    std::string_view message = error;
    // An error goes first. The hints wait until the stage is shown and are left out as soon as
    // somebody is chosen.
    if (error.empty() && !chosen && source && stage_.IsShown())
      message = source->empty()
                    ? skin_.TextOr("TVM_NO_CHARACTERS", "No characters on this account.")
                    : skin_.TextOr("TVM_W_TAP_CHARACTER", "Tap a character");
    DrawMessageLine(gui, area, message, !error.empty());
  }
  DrawBox(gui, area, characters.Questions());
  const engine::GuiEvent& event = gui.Event();
  // Looked at after the question has been drawn, so the question gets the key before this does.
  if (event.Kind == engine::GuiEventKind::KeyDown && event.Key == engine::Key::Escape) {
    gui.Use();
    characters.CancelCharacterSelect();
  }
}

void StartScreens::DrawCreation(engine::Gui& gui, const StartArea& area) {
  CharacterCreation& creation = services_.Creation;
  // Null until a homeland has been chosen and its preview exists; the idols are drawn in the
  // meantime.
  CreationPreview* preview = services_.Backdrop.Scene()->Creation();
  if (!creation.Questions().IsOpen() || gui.Repainting()) {
    if (preview)
      creation_.Draw(gui, area, creation,
                     {.Preview = preview->Picture(), .KeyboardHeight = KeyboardHeight()});
    else
      DrawIdols(gui, area);
  }
  DrawBox(gui, area, creation.Questions());
  const engine::GuiEvent& event = gui.Event();
  if (event.Kind == engine::GuiEventKind::KeyDown && event.Key == engine::Key::Escape) {
    gui.Use();
    creation.CancelCharacterCreation();
  }
}

void StartScreens::DrawIdols(engine::Gui& gui, const StartArea& area) {
  CharacterCreation& creation = services_.Creation;
  const LoginScene& scene = *services_.Backdrop.Scene();
  const auto idols = scene.IdolScreenPoint();
  // Nothing can be tapped until the stage of the idols is reached and their point can be given;
  // the bars and the cancel button below don't wait for that.
  if (scene.Idols().IdolStageReached() && idols) {
    // The scene gives screen points, but this is drawn in area units.
    const Vec2 middle = *idols / area.Unit;
    // In an area 720 high this is 100.8, so the square around a point is 201.6 wide.
    const float reach = IdolReach * area.Size.y;
    const auto around = [reach](Vec2 point) {
      return Rect{point.x - reach, point.y - reach, 2 * reach, 2 * reach};
    };
    const auto closed = scene.IdolScreenPoint(1);
    // A tap on the closed one only notes the time, which switches the message below for a while.
    if (closed && gui.HitButton("closed", around(*closed / area.Unit)))
      refusedHomeland_ = gui.RealTime();
    // The button is a square; the distance cuts off its corners, leaving a circle around the
    // figures.
    if (gui.HitButton("idols", around(middle)) && glm::length(gui.Pointer() - middle) <= reach)
      creation.TapIdols();
    // Below the figures, so that it covers none of them.
    const Rect name{std::clamp(middle.x, area.Safe.x + 120, area.Safe.Right() - 120) - 95,
                    area.Safe.Bottom() - BarHeight - 142, 190, 46};
    if (hud::DrawButton(gui, skin_, "chinese", name,
                        skin_.TextOr("UIO_NEWCHAR_CTL_CHINESE", "Chinese"),
                        {.Picture = "interface/outer/china", .TextSize = 19}))
      creation.TapIdols();
    // The refusal stays for four seconds after the last tap: one at 10 shows until 14, and another
    // tap starts the time again.
    const bool refuses = gui.RealTime() - refusedHomeland_ < 4;
    message_ = refuses
                   ? std::string(skin_.Text("TVM_HOMELAND_CLOSED"))
                   : fmt::format("{}\n{}", skin_.TextOr("TVM_W_TAP_HOMELAND", "Tap your homeland"),
                                 skin_.TextOr("UIO_NEWCHAR_CTL_CHINESE_TT", ""));
    DrawMessageLine(gui, area, message_, refuses);
  }
  DrawBars(gui, skin_, area, "interface/outer/text-region");
  const Rect& safe = area.Safe;
  if (hud::DrawButton(gui, skin_, "back", {safe.Right() - 174, safe.Bottom() - 48, 150, 42},
                      skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"), {.TextSize = 18}))
    creation.CancelCharacterCreation();
}

void StartScreens::DrawBox(engine::Gui& gui, const StartArea& area, hud::GameMessageBox& box) {
  // Multiplies the scale the caller has already set, so the area is divided by the same factor to
  // cover the same space: 720 units become 525.
  const auto scaled = gui.Scale(BoxScale);
  box.Draw(gui, skin_, {0, 0, area.Size.x / BoxScale, area.Size.y / BoxScale});
}

}  // namespace login
