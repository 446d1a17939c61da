/*
 * Swaps the interface for a dark picture and lowers the frame rate while the player sleeps.
 * `EnterPowerSave` sets the flag in the shared `ViewState`, makes the `Pass` the interface's
 * `Alone` and notes the time; `LeavePowerSave` takes the first two back and lets the options set
 * the rate again. In between, each GUI pass runs through `Draw`, where the slider leads to
 * `WakeUp`. Awake, the same `Draw` shows only the warning before sleep and the summary after it.
 */
#include "automation/powersave/power_save_screen.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "automation/hunt/hunt_rights.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/powersave/sleep_numbers.h"
#include "automation/powersave/sleep_painter.h"
#include "engine/core/clock.h"
#include "engine/core/component.h"
#include "engine/core/engine.h"
#include "engine/core/frame_pacing.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui_system.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/touch/touch_buttons.h"
#include "options/options_store.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"

namespace automation {

using engine::Rect;
using gamedata::FormatGameText;

namespace {

constexpr std::string_view FullBlackKey = "tornvale.sleep.oled";
constexpr int AsleepRate = 10, MovingRate = 60;  // frames a second

}  // namespace

// Belongs to an engine object, not to the screen, and may outlive it. The screen's destructor
// therefore clears `Screen`, after which the pass draws nothing.
struct PowerSaveScreen::Pass final : engine::Component {
  explicit Pass(PowerSaveScreen& screen) : Screen(&screen) {}
  void OnGui(engine::Gui& gui) override {
    if (Screen) Screen->Draw(gui);
  }
  PowerSaveScreen* Screen;
};

// `Tabs` and `FullBlack` are declared before `services_` and so are built first: they have to read
// the parameter, not the member.
PowerSaveScreen::PowerSaveScreen(const Services& services)
    : Tabs(services.Kit, {.Engine = services.Engine,
                          .Data = services.Data,
                          .Talks = services.Talks,
                          .Journal = services.Journal}),
      FullBlack(services.Engine.Stored().Number(FullBlackKey) != 0),
      services_(services) {
  engine::Object& object = services.Engine.Objects().Create("PowerSave");
  object.SurviveClear(true);
  pass_ = object.Add<Pass>(*this);
}

PowerSaveScreen::~PowerSaveScreen() {
  // The game may close while asleep, with `Alone` still set to the pass.
  services_.Engine.Interface().Alone = nullptr;
  if (Pass* pass = pass_.Get()) pass->Screen = nullptr;
}

void PowerSaveScreen::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  // The button keeps `this`, so the screen has to live as long as the button can be pressed.
  hud.TouchButtons->EnterPowerSave = [this] { TryEnterPowerSave(); };
}

// ---- In and out

bool PowerSaveScreen::IsAsleep() const {
  return services_.View.PowerSaveOn;
}

// Only this way in asks for premium time; `EnterPowerSave` itself doesn't. The result is read back
// from the flag because entering does nothing without a player. If he is already asleep, it is
// true as well.
bool PowerSaveScreen::TryEnterPowerSave() {
  if (services_.Rights.PremiumSeconds() <= 0) {
    constexpr engine::Color Ink = engine::Color::Rgb(0xF2CFBA);
    engine::AppendLogLine("Power save refused: no premium");
    const std::string why(services_.Data.LookUpText("TVM_SLEEP_PREMIUM_ONLY"));
    services_.Messages.AutoHuntSay(why, Ink);
    services_.Messages.AddNoticeLine(why);
    return false;
  }
  EnterPowerSave();
  return IsAsleep();
}

void PowerSaveScreen::EnterPowerSave() {
  // A second call while asleep must not restart the clock or replace the baseline of the summary.
  if (!around_.Player || IsAsleep()) return;
  // After a tap on the sky he would walk on all night.
  if (world::PlayerController& player = *around_.Player; player.WalksAhead()) {
    player.StandStill();
    // Sends the server his own position as the new goal, since stopping him here alone leaves the
    // server with the old one.
    player.Server.WalkTo(player.Position, player.CurrentSpeed(), services_.Engine.Time().Time());
  }
  services_.View.PowerSaveOn = true;
  services_.Engine.Interface().Alone = pass_.Get();
  since_ = services_.Engine.Time().RealTime();
  slider_.Reset();
  SleepJournal& journal = services_.Journal;
  journal.LogGameEvent();
  journal.LastWarning.reset();
  journal.AddSleepEvent({.Kind = SleepEventKind::Status, .Key = "TVM_SLEEP_LOG_SLEEP"}, false);
  summary_.StoreWakeBaseline(journal, services_.Engine.Time().Date());
  // Sets the low rate at once; from then on `Draw` renews it after each dark repaint.
  ChooseFrameRate();
  const int others = engine::Camera::Count() - (engine::MainCamera() ? 1 : 0);
  engine::AppendLogLine(fmt::format("Power save on: {} cameras off, {} fps", others, AsleepRate));
}

void PowerSaveScreen::LeavePowerSave() {
  if (!IsAsleep()) return;
  services_.View.PowerSaveOn = false;
  services_.Engine.Interface().Alone = nullptr;
  Tabs.Reply().CloseReplyBox();
  // More GUI passes may follow in this frame. `Draw` compares the frame number and keeps the dark
  // picture for them, so that the awake picture starts with a whole frame.
  wokeIn_ = services_.Engine.Time().Frame();
  if (hud_ && hud_->Notices) hud_->Notices->ForgetUnseen();
  // `ChooseFrameRate` has overwritten the target rate, so the options have to set theirs again.
  services_.Options.ApplyFrameRate();
  engine::AppendLogLine(
      fmt::format("Power save off: frame rate {}", services_.Engine.Pacing().TargetRate()));
}

// A glance at the dark screen is no sleep.
void PowerSaveScreen::WakeUp() {
  // A wake after 4 seconds shows no summary, one after 12 does; a staged status shows it after any
  // time. `tells` is settled and the summary built before `LeavePowerSave`, which clears the flag
  // that `IsAsleep` reads.
  constexpr double Sleeps = 10;  // seconds
  const double now = services_.Engine.Time().RealTime(), slept = now - since_;
  const bool staged = services_.Journal.StagedStatus != nullptr;
  const bool tells = IsAsleep() && (slept >= Sleeps || staged);
  if (tells) {
    services_.Journal.LogGameEvent();
    summary_.BuildWakeSummary(services_.Data, services_.Journal, slept);
  }
  LeavePowerSave();
  if (tells) summary_.Show(now);
}

void PowerSaveScreen::WakePowerSave() {
  // May also be called before sleep has begun. `LeavePowerSave` then returns at once, and clearing
  // the warning is all that happens.
  Warning.clear();
  LeavePowerSave();
}

// In each frame: options and a new world set their own. A place that opens takes a step a frame.
void PowerSaveScreen::ChooseFrameRate() {
  constexpr int TypingRate = 30;
  // Without a player but with the connection up, a world is loading, and at ten frames a second
  // its steps would take six times as long as at sixty.
  const bool opens = !around_.Player && !services_.Journal.Outages.IsDown();
  engine::FramePacing& pacing = services_.Engine.Pacing();
  pacing.SetSyncCount(0);
  const bool lists = !FullBlack;  // else only the slider shows
  // The first match wins: movement or loading 60, an open reply 30, else 10. In full black the
  // tabs don't count, so only the slider or loading raises the rate.
  pacing.SetTargetRate(slider_.Moves() || (lists && Tabs.Moves()) || opens ? MovingRate
                       : lists && Tabs.ShowsReply()                        ? TypingRate
                                                                           : AsleepRate);
}

// ---- The picture

void PowerSaveScreen::Draw(engine::Gui& gui) {
  const engine::Clocks& time = services_.Engine.Time();
  const SleepPainter paint(gui, Classic, FullBlack);
  if (!IsAsleep() && time.Frame() != wokeIn_) return DrawAwake(paint);
  // In the frame of waking only the picture is still wanted: taps and keys must not reach the dark
  // controls again.
  if (!IsAsleep() && !gui.Repainting()) return;
  const Rect screen{0, 0, paint.Size().x, paint.Size().y};
  // With no reply field in sight, a focus left over would send keys to something hidden.
  if (FullBlack || !Tabs.ShowsReply()) gui.ClearFocus();
  gui.Block(screen);
  // Filled before the shift below, so that the black covers the whole screen while only the
  // content moves.
  if (gui.Repainting()) gui.Fill(screen, {0, 0, 0, 1});
  using std::chrono::floor, std::chrono::minutes;
  // The shift depends on the minute alone, so the picture stands still within a minute. `shifted`
  // is kept to the end of the function, past everything drawn below.
  const auto shifted =
      gui.Move(BurnInShift(floor<minutes>(time.Date().time_since_epoch()).count(), paint.Size().y));
  if (gui.Repainting()) DrawHeader(paint);
  ToggleOledBlack(paint);
  // The result is only kept here and acted on at the end, so that this pass draws the rest of the
  // picture before the state changes.
  const bool wakes = slider_.Draw(paint, services_.Data.LookUpText("TVM_PS_SLIDE"),
                                  static_cast<float>(time.RealFrameTime()));
  DrawBody(paint);
  DrawMessageBox(paint);
  if (wakes) return WakeUp();
  // Asks again whether he sleeps, because the message button may have ended it just now; the low
  // rate would then overwrite that of the options.
  if (gui.Repainting() && IsAsleep()) ChooseFrameRate();
}

// The view points into `line_` and holds only until the line is next made anew.
std::string_view PowerSaveScreen::StatusLine() {
  const float battery = services_.Engine.Phone().BatteryLevel();
  // Whole numbers, so that small changes don't count: a battery of 0.456 becomes 46. A negative
  // level counts as full, and one above 1 is cut to 100.
  const std::array now{
      static_cast<int>(services_.Data.Generation()),
      static_cast<int>(std::lround((battery < 0 ? 1 : std::min(battery, 1.0f)) * 100)),
      static_cast<int>(services_.Engine.Time().RealTime() - since_),
      services_.Journal.Status.PingMs};
  // Stores the new values and compares the old ones in one step. The seconds change once a second,
  // so at ten frames a second most calls end here. The first call always builds the line, as the
  // percentage is never -1.
  if (std::exchange(told_, now) == now) return line_;
  constexpr std::string_view Between = "   |   ";
  const auto& [language, percent, seconds, ping] = now;
  const auto text = [this](std::string_view key, const gamedata::TextValue& value) {
    return FormatGameText(services_.Data.LookUpText(key), {value});
  };
  line_ = text("TVM_PS_BATTERY", percent);
  line_ += Between;
  line_ += text("TVM_PS_SLEEP", std::string_view(ClockText(seconds)));
  // A negative ping means that none is known, and the part is left out.
  if (ping >= 0) (line_ += Between) += text("TVM_SLEEP_PING", ping);
  return line_;
}

void PowerSaveScreen::DrawHeader(const SleepPainter& paint) {
  const std::tm now =
      engine::LocalTime(std::chrono::system_clock::to_time_t(services_.Engine.Time().Date()));
  paint.Text(paint.ScreenRect(0, 0.005f, 1, 0.115f),
             hud::ShortText("{:02}:{:02}", now.tm_hour, now.tm_min), 0.105f,
             {Classic ? night::Light : night::Cream});
  paint.Text(paint.ScreenRect(0, 0.12f, 1, 0.04f), StatusLine(), 0.024f, {night::Dim});
  alerts_.DrawAlertStrip(paint, services_.Data, services_.Journal);
}

void PowerSaveScreen::DrawBody(const SleepPainter& paint) {
  if (!FullBlack) return Tabs.DrawSleepTabs(paint);
  // The tabs aren't drawn in full black, so an open reply would stay open out of sight, draft and
  // all.
  Tabs.Reply().CloseReplyBox();
  if (paint.Gui.Repainting()) DrawFullBlackSummary(paint);
}

void PowerSaveScreen::DrawFullBlackSummary(const SleepPainter& paint) {
  const hud::HudKit& kit = services_.Kit;
  const gamedata::GameDataContext& data = services_.Data;
  const SleepJournal& journal = services_.Journal;
  const auto line = [&](float y, float height, std::string_view text, float size,
                        const SleepPainter::Ink& ink) {
    paint.Text(paint.ScreenRect(0.02f, y, 0.96f, height), text, size, ink);
  };
  line(0.27f, 0.05f, hud::ShortText("{}   Lv {}", kit.Name, kit.Level), 0.034f,
       {night::Bright, true});
  const SleepActivity activity = journal.LastSnapshot.Activity;
  line(0.33f, 0.045f, data.LookUpText(TextKeyOf(activity)), 0.028f, {ColorOf(activity)});
  // The texts are formatted again only when the journal's count of looks has moved on, not on
  // every repaint.
  if (std::exchange(gainsLook_, journal.Looks) != journal.Looks)
    gains_ =
        fmt::format("{} {}     {} {}", data.LookUpText("TVM_PS_EXP"),
                    std::string_view(SignedPercent(journal.HuntStats.ExpGained(journal.Progress))),
                    data.LookUpText("TVM_PS_KILLS"), journal.HuntStats.Kills);
  line(0.39f, 0.045f, gains_, 0.026f, {night::Button});
  if (journal.MessageLog.UnreadCount > 0)
    line(0.45f, 0.045f, Tabs.MessagesTabTitle(), 0.026f, {night::Cyan, true});
}

void PowerSaveScreen::ToggleOledBlack(const SleepPainter& paint) {
  if (!paint.FramedButton("full black", paint.ScreenRect(0.86f, 0.03f, 0.115f, 0.05f),
                          services_.Data.LookUpText("TVM_SLEEP_OLED"),
                          FullBlack ? night::Button : night::Dim))
    return;
  FullBlack = !FullBlack;
  engine::Preferences& stored = services_.Engine.Stored();
  // Stored as 1 or 0, which the constructor reads back, and saved at once so that the choice
  // outlasts a sudden end of the app.
  stored.SetNumber(FullBlackKey, FullBlack);
  stored.Save();
  engine::AppendLogLine(std::string("Power save full black ") + (FullBlack ? "on" : "off"));
}

void PowerSaveScreen::DrawAwake(const SleepPainter& paint) {
  // Outside the world neither the warning nor the summary is drawn; both wait for a player.
  if (!around_.Player) return;
  DrawWarningBox(paint);
  if (summary_.Shown()) summary_.DrawWakeSummary(paint, services_.Data);
}

void PowerSaveScreen::DrawWarningBox(const SleepPainter& paint) const {
  if (Warning.empty() || !paint.Gui.Repainting()) return;
  const auto front = paint.Gui.Depth(-7);
  const Rect at = paint.ScreenRect(0.2f, 0.36f, 0.6f, 0.16f);
  const TitledText text(Warning);
  paint.Box(at, {.Opacity = 0.85f, .PlainOpacity = 0.75f, .Framed = false});
  const auto row = [&](float y, float height) {
    return Rect{at.x + 0.03f * at.width, at.y + y * at.height, 0.94f * at.width,
                height * at.height};
  };
  paint.Text(row(0.08f, 0.5f), text.Title, 0.045f, {night::Light});
  paint.Text(row(0.58f, 0.32f), text.Body, 0.024f, {night::Dim});
}

// Last, and so in front: what lies beneath hears nothing.
void PowerSaveScreen::DrawMessageBox(const SleepPainter& paint) const {
  // No callback and an empty text mean the same: no box, and the controls beneath stay usable.
  const std::string_view message = MessageText ? MessageText() : std::string_view();
  if (message.empty()) return;
  const auto front = paint.Gui.Depth(-1);
  // Reaches one screen beyond each edge, so that the burn-in shift can't leave a strip uncovered.
  paint.Gui.Block({-paint.Size().x, -paint.Size().y, 3 * paint.Size().x, 3 * paint.Size().y});
  const Rect at = paint.ScreenRect(0.18f, 0.34f, 0.64f, 0.26f);
  paint.Box(at, {.Opacity = 0.95f, .PlainOpacity = 0.92f, .Framed = true});
  const TitledText text(message);
  const auto row = [&](float y, float height) {
    return Rect{at.x + 0.04f * at.width, at.y + y * at.height, 0.92f * at.width,
                height * at.height};
  };
  if (paint.Gui.Repainting()) {
    paint.Text(row(0.06f, 0.3f), text.Title, 0.04f, {Classic ? night::Light : night::Cream, true});
    paint.Text(row(0.38f, 0.22f), text.Body, 0.022f, {night::Dim});
  }
  const Rect button{at.x + 0.3f * at.width, at.y + 0.66f * at.height, 0.4f * at.width,
                    0.24f * at.height};
  const std::string_view label = MessageButtonText ? MessageButtonText() : "OK";
  // Runs on every pass, not just on repaints, because presses arrive with other events. The
  // callback comes last: it may change the message, and `text` and `message` are no longer needed
  // by then.
  if (paint.FramedButton("message", button, label, night::Button) && MessageButtonPressed)
    MessageButtonPressed();
}

}  // namespace automation
