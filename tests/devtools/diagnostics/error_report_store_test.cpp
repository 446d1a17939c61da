/*
 * Checks the store that turns errors into report files and sends them. Captured errors with the
 * same signature share one file and raise its count, recent log lines are added to the report, and
 * secrets are masked. Sending hands each file's text to a sender function and removes the file
 * when the host accepts it. The last test puts a real HTTPS exchange with a local host behind that
 * function.
 */
#include "devtools/diagnostics/error_report_store.h"

#include <atomic>
#include <gmock/gmock.h>

#include "engine/log/hidden_texts.h"
#include "engine/platform/files.h"
#include "engine/platform/http.h"
#include "support/local_web_host.h"
#include "support/temporary_folder.h"

namespace devtools {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class ErrorReportStoreTest : public testing::Test {
 protected:
  ErrorReportStoreTest() {
    // Each reading moves the time on by a second, so the first recent line is stamped 07:00:01.
    // How often a capture reads the clock is left open, hence the expected time stops before its
    // last digit.
    store_.Clock = [this] { return now_ += std::chrono::seconds(1); };
    store_.SetContext("device x\nstate InGame");
  }
  std::string TextOf(std::size_t file) {
    return engine::ReadTextFile(store_.PendingReportFiles().at(file));
  }

  tests::TemporaryFolder folder_;
  engine::Moment now_ = engine::FromUtcDate({.Year = 2024, .Month = 5, .Day = 6, .Hour = 7});
  ErrorReportStore store_{folder_.Path()};
};

TEST_F(ErrorReportStoreTest, MakesOneFileOfAThousandEqualErrors) {
  store_.AddRecentLine("before it");
  const auto file = store_.CaptureError("exception", "no file 1\nat all", "at Load () in a.cpp:1");
  ASSERT_TRUE(file);
  EXPECT_THAT(TextOf(0),
              AllOf(testing::StartsWith("Tornvale error report\ntime 2024-05-06 07:00:0"),
                    HasSubstr(" UTC\ndevice x\nstate InGame\nkind exception\nid "),
                    HasSubstr("0001\nsignature "),
                    HasSubstr("\ncount 1\nmessage no file 1\nat all\nstack\nat Load () in a.cpp:1\n"
                              "last log lines\n07:00:01 before it\n")));
  // Only the number differs from the first message, and its second line doesn't count either, so
  // no new file is made and CaptureError returns nothing. The file keeps the first message.
  for (int i = 2; i <= 1000; ++i)
    EXPECT_FALSE(
        store_.CaptureError("exception", "no file " + std::to_string(i), "at Load () in a.cpp:1"));
  store_.SaveCounts();
  EXPECT_FALSE(store_.HasUnsavedCounts());
  EXPECT_THAT(store_.PendingReportFiles(), ElementsAre(*file));
  EXPECT_THAT(TextOf(0), AllOf(HasSubstr("\ncount 1000\n"), HasSubstr("no file 1\n")));
}

TEST_F(ErrorReportStoreTest, KeepsItsFilesFewAndItsLinesShort) {
  for (int i = 0; i < 201; ++i) store_.AddRecentLine("line " + std::to_string(i) + ".");
  store_.AddRecentLine(std::string(601, 'x'));
  for (char name = 'a'; name <= 'z'; ++name) store_.CaptureError("error", std::string(5, name), "");
  EXPECT_EQ(store_.PendingReportFiles().size(), ErrorReportStore::MostFiles);
  EXPECT_THAT(TextOf(0), AllOf(Not(HasSubstr("line 1.")), HasSubstr("line 2."),
                               HasSubstr(" " + std::string(600, 'x') + "…\n")));

  // A second store on the same folder counts the files already there: its new report is kept, and
  // the number of files stays at the limit.
  ErrorReportStore next(folder_.Path());
  next.CaptureError("error", std::string(200'000, 'y'), "");
  EXPECT_EQ(next.PendingReportFiles().size(), ErrorReportStore::MostFiles);
  EXPECT_THAT(engine::ReadTextFile(next.PendingReportFiles().back()), EndsWith("\n…cut…\n"));
}

TEST_F(ErrorReportStoreTest, HoldsNoSecrets) {
  {
    // The password is known as a secret only while this handle lives, so the lines must be masked
    // when they are added. Masking them at the capture would be too late.
    const auto hidden = engine::HideText("Hunter2");
    store_.AddRecentLine("typed Hunter2 and HUNTER2 " + std::string(590, '-') + "Hunter2");
  }
  // The password is forgotten by the time of the error.
  store_.AddRecentLine(R"(login {"password": "two words", "user":"anna"})");
  // A quoted value is masked as a whole, blank included. The name must stand as a word of its own:
  // spin ends in pin, yet its 7 stays.
  store_.AddRecentLine("PIN = 1234, voice_token: abc.def, session='s 1' spin: 7");
  store_.AddRecentLine("Authorization: Bearer abcdef");
  store_.AddRecentLine("device id of this: 0123456789abcdef0123");
  store_.CaptureError("error", "secret:opensesame", "at Load (token=zulu)");
  const std::string text = TextOf(0);
  // "1234" and "abcdef" also occur in the long device id, so they show that it is masked as well
  // as the PIN and the bearer token.
  for (const char* secret :
       {"Hunter", "HUNTER", "two words", "1234", "abc.def", "s 1", "abcdef", "opensesame", "zulu"})
    EXPECT_THAT(text, Not(HasSubstr(secret)));
  for (const char* rest : {R"("password": ***, "user":"anna")", "spin: 7", "PIN = ***"})
    EXPECT_THAT(text, HasSubstr(rest));
}

TEST_F(ErrorReportStoreTest, SendsUntilTheHostRefuses) {
  for (const char* name : {"one", "two", "three"}) store_.CaptureError("error", name, "");
  int status = 500;
  std::vector<std::string> bodies;
  const auto sender = [&](const std::string&, const std::string& body) {
    bodies.push_back(body);
    return status;
  };
  // An address that isn't a web address is turned down before the sender is called, so no body is
  // recorded.
  for (const char* address : {"", "ftp://host/", "host"})
    EXPECT_EQ(store_.SendPendingReports(address, sender), 0);
  EXPECT_TRUE(bodies.empty());
  EXPECT_EQ(store_.SendPendingReports("https://host/", sender), 0);
  // The first refusal ends the round: one report was tried, and all three files stay.
  EXPECT_EQ(bodies.size(), 1u);
  EXPECT_EQ(store_.PendingReportFiles().size(), 3u);

  // One that can't be read, and one whose count rises on the way.
  const auto unreadable = store_.ReportFolder() / "0.txt";
  std::filesystem::create_directory(unreadable);
  status = 204;
  bodies.clear();
  EXPECT_EQ(store_.SendPendingReports("https://host/",
                                      [&](const std::string&, const std::string& body) {
                                        // True only during the first report, which is "one". Its
                                        // count goes up on disk after its text was read, so it is
                                        // sent but its file must stay, or the second occurrence
                                        // would be lost.
                                        if (bodies.empty()) {
                                          store_.CaptureError("error", "one", "");
                                          store_.SaveCounts();
                                        }
                                        bodies.push_back(body);
                                        return 204;
                                      }),
            3);
  std::filesystem::remove(unreadable);
  EXPECT_EQ(store_.PendingReportFiles().size(), 1u);
  EXPECT_THAT(TextOf(0), HasSubstr("\ncount 2\nmessage one\n"));
}

TEST_F(ErrorReportStoreTest, TravelsOnlyToAHostThatProvesItself) {
  store_.CaptureError("error", "one", "");
  std::atomic<const char*> answer = "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n";
  std::string request;
  const support::LocalWebHost host(
      [&](const std::string& heard) {
        request = heard;
        return std::string(answer);
      },
      "localhost");
  const auto post = [&](const std::string& trusted) {
    return [trusted](const std::string& address, const std::string& body) {
      return ErrorReportStore::PostReport(address, body, trusted);
    };
  };
  // Without the host's certificate as trusted the connection itself fails with an exception,
  // whereas a refusing answer below merely counts as 0 sent.
  EXPECT_THROW(store_.SendPendingReports(host.Address("/reports"), post({})), engine::HttpError);
  EXPECT_EQ(store_.SendPendingReports(host.Address("/reports"), post(host.CertificateFile())), 0);
  // A redirect is no acceptance: the report isn't counted as sent and its file stays.
  answer = "HTTP/1.1 302 Elsewhere\r\nLocation: /login\r\nContent-Length: 0\r\n\r\n";
  EXPECT_EQ(store_.SendPendingReports(host.Address("/reports"), post(host.CertificateFile())), 0);
  EXPECT_EQ(store_.PendingReportFiles().size(), 1u);
  answer = "HTTP/1.1 204 Thanks\r\n\r\n";
  EXPECT_EQ(store_.SendPendingReports(host.Address("/reports"), post(host.CertificateFile())), 1);
  EXPECT_TRUE(store_.PendingReportFiles().empty());
  EXPECT_THAT(request, AllOf(testing::StartsWith("POST /reports HTTP/1.1"),
                             HasSubstr("User-Agent: TornvaleMobile"), HasSubstr("message one")));
}

}  // namespace
}  // namespace devtools
