/*
 * Draws one connection screen at a time, the most urgent first: the update box, the reconnect box,
 * the start check, the PIN windows, then the regions over the login form. OnGui asks the services
 * on every event which of them applies and returns after the first that does. The screens hold no
 * copy of that state, so a change in a service shows with the next event. OnStart has to run
 * before OnGui, because it makes the status box that OnGui uses unchecked.
 */
#include "login/connection/connection_screens.h"

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "login/connection/app_update_check.h"
#include "login/connection/passcode_flow.h"
#include "login/connection/reconnection.h"
#include "login/connection/start_check.h"

namespace login {
namespace {

using engine::Rect;

constexpr int FrontDepth = -11;  // a PIN may interrupt the way into the world

}  // namespace

// The windows are built with skin_, and members are built in the order of their declaration, so
// skin_ must stay declared above them.
ConnectionScreens::ConnectionScreens(const Services& services)
    : services_(services),
      skin_(services.Data),
      regions_(skin_, services.Regions),
      pad_(skin_, services.Passcode.Pad),
      change_(skin_, services.Passcode.Change) {}

void ConnectionScreens::OnStart() {
  status_ = std::make_unique<hud::StatusBox>(skin_, OwnEngine().Phone().Folders().AppData / "art");
}

void ConnectionScreens::OnGui(engine::Gui& gui) {
  gui.SetAutomaticLayout(false);
  const auto front = gui.Depth(FrontDepth);
  // The update wins over a reconnection, since an app that is too old would gain nothing from
  // getting back in.
  const Box box = services_.Update.UpdateBoxShown()                                 ? Box::Update
                  : services_.Reconnect.IsReconnecting() || services_.FakeReconnect ? Box::Reconnect
                                                                                    : Box::None;
  if (box != Box::None) return DrawBox(gui, box);
  if (services_.Check.IsChecking()) {
    if (gui.Event().Kind == engine::GuiEventKind::KeyDown) gui.Use();  // it covers the form
    return DrawBackground(gui, true);
  }
  // Reached only when neither a box nor the check has drawn the status box in this event.
  status_->Rest();
  if (services_.Passcode.Pad.IsOpen()) return pad_.Draw(gui);
  if (services_.Passcode.Change.IsOpen()) return change_.Draw(gui);
  if (!services_.FormShown()) return;
  const engine::Vec2 screen = gui.ScreenSize();
  const engine::PhoneLayer& phone = OwnEngine().Phone();
  // The safe area is in the phone's own screen measure, so it counts only when the GUI has the
  // same size. Otherwise the whole screen is used.
  const StartArea area = StartArea::Of(
      screen, phone.ScreenSize() == screen ? phone.SafeArea() : Rect{0, 0, screen.x, screen.y});
  // The scale has to be held while the regions are drawn, as their area is laid out in its units.
  const auto scaled = gui.Scale(area.Unit);
  regions_.Draw(gui, area);
}

// Serves both as the check's screen, with text and gauge, and as the bare picture behind a message
// box.
void ConnectionScreens::DrawBackground(engine::Gui& gui, bool checking) {
  status_->Draw(gui, OwnEngine().Time().Frame(),
                {.Progress = 1,
                 .Text = checking ? skin_.TextOr("TVM_START_CHECKING", "Checking for updates…")
                                  : std::string_view(),
                 .Hour = engine::LocalTime().tm_hour,
                 .Caption = false,
                 .Gauge = checking});
}

void ConnectionScreens::DrawBox(engine::Gui& gui, Box box) {
  DrawBackground(gui, false);
  const StartArea area = StartArea::Of(gui.ScreenSize(), {});
  const auto scaled = gui.Scale(area.Unit);
  // Asked anew on every event: what it says changes while it stands.
  hud::GameMessageBox shown;
  // OnGui comes here only with a box to show, so whatever isn't the update is the reconnection.
  shown.Ask(box == Box::Update ? UpdateQuestion() : ReconnectQuestion());
  shown.Draw(gui, skin_, {0, 0, area.Size.x, area.Size.y});
}

hud::GameMessageBox::Question ConnectionScreens::UpdateQuestion() {
  const auto text = [this](const char* key, const char* otherwise) {
    return std::string(skin_.TextOr(key, otherwise));
  };
  // The button holds a reference to the check, not to its link, so a press opens the link known at
  // that time. The box stays afterwards, and the player can press again.
  AppUpdateCheck& update = services_.Update;
  hud::GameMessageBox::Question question{
      .Title = text("UIIT_STT_EVENTGUIDE", ""),
      .Text = text("TVM_APP_UPDATE_NEEDED",
                   "A new version of the game is required. Please update it and start again.")};
  // Without a link there is nothing to open, and Exit is the only answer.
  if (!update.DownloadLink().empty())
    question.Answers.push_back(
        {text("TVM_APP_UPDATE_BUTTON", "Update"), [&update] { update.OpenDownload(); }});
  question.Answers.push_back({text("UIO_CTL_EXIT", "Exit"), [this] { OwnEngine().Quit(); }});
  return question;
}

hud::GameMessageBox::Question ConnectionScreens::ReconnectQuestion() {
  constexpr int StagedTry = 4;
  Reconnection& job = services_.Reconnect;
  // No running job means that the box was forced by FakeReconnect. It then shows try 4, and Cancel
  // does nothing, so the box stays.
  const bool staged = !job.IsReconnecting();
  const int tries = staged ? StagedTry : job.Tries();
  hud::GameMessageBox::Question question{
      .Title = std::string(skin_.TextOr("UIIT_STT_EVENTGUIDE", "")),
      .Text = std::string(skin_.TextOr("TVM_NET_RECONNECTING",
                                       "The connection to the server was lost. Reconnecting...")),
      .Answers = {{std::string(skin_.TextOr("UIIT_CTL_CANCEL",
                                            skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"))),
                   [&job, staged] {
                     if (!staged) job.Cancel();
                   }}}};
  // Before the first try there is no number worth showing, so the note is left out.
  if (tries > 0)
    question.Note =
        engine::FillText(skin_.TextOr("TVM_NET_RECONNECT_TRY", "Try %d of %d"),
                         {std::to_string(tries), std::to_string(ReconnectJob::MaxTries)});
  return question;
}

}  // namespace login
