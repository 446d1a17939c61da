/*
 * Connects the running app to the store of error reports. Subscriptions made in the constructor
 * pass on log lines, logged errors and unhandled exceptions, while Tick keeps the context current
 * and starts a sending pass every 120 seconds. The pass runs on a worker that first saves the
 * counts and then posts the files. Log receivers and worker share ownership of the store, so it
 * lives as long as one of them needs it.
 */
#include "devtools/diagnostics/error_reports.h"

#include <fmt/format.h>
#include <stdexcept>
#include <stop_token>
#include <utility>

#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/log/app_log.h"
#include "engine/log/crash_report.h"
#include "engine/log/hidden_texts.h"
#include "engine/log/log.h"
#include "engine/log/logged_errors.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/address.h"
#include "login/server_address.h"
#include "net/guard/guard_settings.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace devtools {

namespace {

void AddLine(ErrorReportStore& store, const engine::LogLine& line) {
  if (line.Level == engine::LogLevel::Log) return store.AddRecentLine(line.Text);
  store.AddRecentLine(std::string(NameOf(line.Level)) + ": " + line.Text);
}

// The two kinds fall into different categories of the signature, so the same text once thrown and
// once logged makes two reports.
void AddError(ErrorReportStore& store, const engine::LogLine& line) {
  const bool thrown = line.Level == engine::LogLevel::Exception;
  store.CaptureError(thrown ? "exception" : "error", line.Text, line.Stack());
}

}  // namespace

ErrorReports::ErrorReports(engine::Engine& engine, const login::ServerAddress& server)
    : engine_(engine),
      server_(server),
      store_(std::make_shared<ErrorReportStore>(engine.Phone().Folders().Persistent)),
      header_(DescribeDevice()) {
  engine::PhoneLayer& phone = engine.Phone();
  // Hidden before the context is set and lines are received, so the masking already knows this
  // text.
  subscriptions_.push_back(engine::HideText(phone.Identity().DeviceId));
  store_->SetContext(header_);
  // Counted before the crash report below adds a file, so the line in the log doesn't include it.
  const auto waiting = store_->PendingReportFiles().size();
  subscriptions_.push_back(
      engine::ReceiveLog(engine::LogThread::Logging,
                         [store = store_](const engine::LogLine& line) { AddLine(*store, line); }));
  subscriptions_.push_back(engine::ReceiveLoggedErrors(
      [store = store_](const engine::LogLine& line) { AddError(*store, line); }));
  subscriptions_.push_back(
      engine::OnUnhandledException([store = store_](const engine::UnhandledException& error) {
        store->CaptureError("unhandled " + error.Type, error.Message, error.Stack);
        // Saved at once, since the program may not get as far as the destructor.
        store->SaveCounts();
      }));
  // A phone may end an app in the background without any further call, so counts are saved when
  // the focus goes.
  subscriptions_.push_back(phone.FocusChanged.Subscribe([this](bool focused) {
    if (!focused) SaveCounts();
  }));
  // With an empty message, the signature takes its headline from the kind, from the words behind
  // "unhandled". The context is already set, so the report has the device lines.
  if (const auto crash = engine::TakeCrashReport(CrashFile(phone.Folders()).string()))
    store_->CaptureError("unhandled " + crash->Title, "", crash->Stack);
  if (waiting > 0)
    engine::LogGame(
        fmt::format("{} error report(s) wait in {}", waiting, store_->ReportFolder().string()));
}

ErrorReports::~ErrorReports() {
  // Must come before SaveCounts: lines still waiting in the log may raise counts.
  engine::FlushLog();  // the last error is reported, too
  SaveCounts();
}

std::filesystem::path ErrorReports::CrashFile(const engine::PhoneFolders& folders) {
  return folders.Persistent / "crash.txt";
}

std::string ErrorReports::DescribeDevice() {
  const engine::PhoneIdentity& phone = engine_.Phone().Identity();
  const engine::Vec2 screen = engine_.Phone().ScreenSize();
  const std::string graphics =
      engine_.HasScreen() ? engine_.Screen().Abilities().Name : phone.Graphics;
  return fmt::format("build {} ({})\ndevice {}, {}\nmemory {}, graphics {}\nscreen {:.0f}x{:.0f}",
                     phone.AppVersion, phone.OnPhone ? "phone" : "desktop", phone.Model,
                     phone.System, phone.Memory, graphics, screen.x, screen.y);
}

void ErrorReports::OnSession(net::GameSession& session) {
  session_ = &session;
  // Sets the time back to 0, so the next Tick starts a pass without waiting out the 120 seconds. A
  // later session replaces both pointer and subscription.
  told_ = session.On<net::GuardFeatures>([this](const auto&) { nextSend_ = 0; });
}

// Called on every Tick, so it compares with what the store was last told and builds the text only
// after a change. Before there is a session or a user name nothing differs, and the context from
// the constructor stays.
void ErrorReports::RefreshContext() {
  static const std::string none;
  const auto state = session_ ? std::optional(session_->State()) : std::nullopt;
  const std::string& character = session_ ? session_->OwnCharacter().Name : none;
  if (state == state_ && character == characterName_ && server_.UserName == userName_) return;
  state_ = state;
  characterName_ = character;
  userName_ = server_.UserName;

  std::string text = header_ + "\nstate ";
  if (state_) text += NameOf(*state_);
  if (state_ == net::SessionState::InGame) text += " in world";
  if (!userName_.empty() || !characterName_.empty())
    text += "\nplayer " + userName_ + " / " + characterName_;
  store_->SetContext(std::move(text));
}

void ErrorReports::Tick(double now) {
  constexpr double SecondsBetweenPasses = 120, FakeCrashAt = 5;
  RefreshContext();
  if (now >= nextSend_) {
    // Set before the pass is tried: one that starts at second 3 puts the next at 123, even if this
    // one finds nothing to do.
    nextSend_ = now + SecondsBetweenPasses;
    SendErrorReports();
  }
  // The flag is cleared before the throw, so this happens once. It comes last, so the steps above
  // have run by then.
  if (now > FakeCrashAt && std::exchange(FakeCrash, false))
    throw std::runtime_error("-fakecrash: a test exception for the error reports");
}

// The destructor calls this, and an exception that left it would end the program.
void ErrorReports::SaveCounts() {
  engine::Guarded([&] { store_->SaveCounts(); });
}

void ErrorReports::SendErrorReports() {
  const std::string address = Address ? Address() : std::string();
  const bool valid = engine::SplitWebAddress(address).has_value();
  if (worker_.Running()) return;
  // Raised counts are reason enough to start without a valid address: the worker saves them, and
  // the sending then returns 0 at once.
  if (!store_->HasUnsavedCounts() && (!valid || store_->PendingReportFiles().empty())) return;
  worker_ = engine::Worker(
      "ErrorReports", [store = store_, address, trusted = TrustedFile](std::stop_token stop) {
        try {
          // Before the sending, so the files go out with their newest counts.
          store->SaveCounts();
          const int sent = store->SendPendingReports(
              address, [&](const std::string& to, const std::string& body) {
                return ErrorReportStore::PostReport(to, body, trusted, stop);
              });
          if (sent > 0) engine::PostWorkerLine(fmt::format("Error reports sent: {}", sent));
        } catch (const std::exception& error) {
          engine::PostWorkerLine(std::string("Error reports not sent: ") + error.what());
        }
      });
}

}  // namespace devtools
