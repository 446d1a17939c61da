/*
 * Checks error reports in a running app, from the error to the request that reaches a local web
 * host. The app captures the error and writes a report file, and sending starts either on a direct
 * call or when the server tells the address. The tests follow the outcome through the app's log,
 * because it comes some time after the call.
 */
#include "devtools/diagnostics/error_reports.h"

#include <algorithm>
#include <gmock/gmock.h>

#include "devtools/dev_tools.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "login/server_address.h"
#include "net/guard/guard_settings.h"
#include "net/session/opcode_table.h"
#include "sample/server/practice_server.h"
#include "support/app_tester.h"
#include "support/local_web_host.h"
#include "support/player.h"

namespace devtools {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

TEST(ErrorReportsTest, ReportsACrashOfTheAppToItsOperator) {
  tests::AppTester tester({"-fakecrash"}, JoinDevTools);
  tester.Start();
  auto& reports = tester.Get<ErrorReports>();
  tester.Get<login::ServerAddress>().UserName = "anna";
  tester.Session().Login("anna", "Hunter2", 64);
  engine::AppendLogLine("somebody logged Hunter2");
  // Passes seconds 1 to 8 to the app's features by hand, so the staged crash needs no real
  // waiting.
  for (int second = 1; second < 9; ++second) tester.App().Features.Tick(second);
  // Reports are written beside the frames.
  ASSERT_TRUE(tester.Until([&] { return reports.Store().PendingReportFiles().size() == 1; }));

  std::string body;
  const support::LocalWebHost host(
      [&](const std::string& request) {
        body = request;
        return "HTTP/1.1 200 Thanks\r\nContent-Length: 0\r\n\r\n";
      },
      "localhost");
  reports.Address = [&] { return host.Address("/reports"); };
  reports.SendErrorReports();  // the host proves itself with nothing that is trusted
  const auto says = [&](std::string_view line) {
    return std::ranges::any_of(tester.Log(),
                               [line](const std::string& one) { return one.starts_with(line); });
  };
  // The failed attempt must show in the log before the trust is changed, or the next attempt could
  // hide it. The report stays on disk for that attempt.
  ASSERT_TRUE(tester.Until([&] { return says("Error reports not sent: "); }));
  EXPECT_EQ(reports.Store().PendingReportFiles().size(), 1u);
  reports.TrustedFile = host.CertificateFile();
  ASSERT_TRUE(tester.Until([&] {
    reports.SendErrorReports();
    return says("Error reports sent: 1");
  }));
  EXPECT_TRUE(reports.Store().PendingReportFiles().empty());
  // Nothing follows the slash because no character has entered a world. The logged password
  // arrives as ***.
  EXPECT_THAT(body, AllOf(HasSubstr("-fakecrash: a test exception for the error reports"),
                          HasSubstr("state Disconnected\nplayer anna / \n"),
                          HasSubstr("somebody logged ***"), Not(HasSubstr("Hunter2"))));
}

TEST(ErrorReportsTest, LeaveAsSoonAsTheGuardNamesTheirAddress) {
  const support::LocalWebHost host(
      [](const std::string&) { return "HTTP/1.1 200 Thanks\r\nContent-Length: 0\r\n\r\n"; });
  net::GuardFeatures told;
  told.Links[net::GuardFeatures::ErrorReports] = host.Address("/reports");
  sample::Scenario scenario = sample::Quiet();
  scenario.OnEntry = {net::OpcodeTable::Game().Build(told)};
  const sample::PracticeServer server(scenario);

  tests::AppTester tester({}, JoinDevTools);
  tester.Start();
  // The error comes before any address is known, so its report has to wait. Nothing here calls
  // SendErrorReports: the address in the packet sent on entry must set it off.
  engine::LogError("a tent without pegs");
  ASSERT_TRUE(tester.EnterWorld(server.Port(), "anna", "Aldis"));
  EXPECT_TRUE(
      tester.Until([&] { return std::ranges::count(tester.Log(), "Error reports sent: 1") == 1; }));
}

}  // namespace
}  // namespace devtools
