/*
 * Checks the decisions around connecting as tables: a described situation goes in, and a verdict,
 * a mode, a number or a text key comes out, with no server involved. The rows don't depend on each
 * other, since the functions judge by their arguments alone. Two tests run a whole ReconnectJob
 * instead, on a bare GameSession whose state is set by hand and with a clock that the test passes
 * to Start and Tick.
 */
#include <gmock/gmock.h>

#include "login/connection/app_update_check.h"
#include "login/connection/reconnect_job.h"
#include "login/connection/start_check.h"
#include "login/error_line.h"
#include "net/session/game_session.h"

namespace login {
namespace {

using enum net::SessionState;
using testing::ElementsAre;

TEST(ReconnectJobTest, JudgesEachStepByWhatTheSessionShows) {
  using Kind = ReconnectJob::Verdict::Kind;
  using enum ReconnectStep;
  // Values a view leaves out keep their defaults. A connection may take 40 seconds: at 40 the job
  // still waits, at 40.1 the step fails. A closed session fails the steps Connecting and
  // LoggingIn. Login codes 1, 2 and 7 finish the job, as the server has answered, while code 3
  // merely fails the step. CharacterSelection means success when logging in with a character and
  // failure when joining, unless a PIN is asked.
  const struct {
    ReconnectStep Step;
    ReconnectJob::View View;
    Kind Then;
    // Stays None for Next, Wait and Fail; the rows with Finish name their result.
    ReconnectResult Result = ReconnectResult::None;
  } cases[] = {
      {Connecting, {.State = ReadyToLogin, .Waited = 99}, Kind::Next},
      {Connecting, {.State = Closed}, Kind::Fail},
      {Connecting, {.State = ConnectingGateway, .Waited = 40}, Kind::Wait},
      {Connecting, {.State = ConnectingGateway, .Waited = 40.1}, Kind::Fail},
      {LoggingIn, {.State = ImageCodeAsked}, Kind::Finish, ReconnectResult::ImageCodeAsked},
      {LoggingIn,
       {.State = ReadyToLogin, .LoginCode = 1},
       Kind::Finish,
       ReconnectResult::LoginRefused},
      {LoggingIn,
       {.State = ReadyToLogin, .LoginCode = 2},
       Kind::Finish,
       ReconnectResult::LoginDenied},
      {LoggingIn, {.State = ReadyToLogin, .LoginCode = 3}, Kind::Fail},
      {LoggingIn,
       {.State = ReadyToLogin, .LoginCode = 7},
       Kind::Finish,
       ReconnectResult::LoginRefused},
      {LoggingIn,
       {.State = ReadyToLogin, .StallStands = true},
       Kind::Finish,
       ReconnectResult::StallStands},
      {LoggingIn, {.State = CharacterSelection, .HasCharacter = true}, Kind::Next},
      {LoggingIn, {.State = CharacterSelection}, Kind::Finish, ReconnectResult::NoCharacter},
      {LoggingIn, {.State = Closed}, Kind::Fail},
      {Joining, {.State = InGame}, Kind::Finish, ReconnectResult::Succeeded},
      {Joining, {.State = CharacterSelection}, Kind::Fail},
      {Joining,
       {.State = CharacterSelection, .PinAsked = true},
       Kind::Finish,
       ReconnectResult::PinAsked},
      {Joining, {.State = LoadingWorld}, Kind::Wait},
  };
  int number = 0;
  for (const auto& [step, view, then, result] : cases) {
    const auto verdict = ReconnectJob::Judge(step, view);
    EXPECT_EQ(verdict.Then, then) << number;
    EXPECT_EQ(verdict.Result, result) << number++;
  }
}

TEST(ReconnectJobTest, TriesTenTimesWithGrowingPauses) {
  net::GameSession session;
  double now = 100;
  std::vector<int> pauses;
  double last = now;
  ReconnectJob job(session, {.Connect = [&] {
                     // Cut down to whole seconds, because with a tick each half second a try may
                     // start a little after its pause has ended.
                     pauses.push_back(static_cast<int>(now - last));
                     last = now;
                     // Closing the session at once makes the try fail, so the job goes on to its
                     // next pause.
                     session.SetState(Closed);
                   }});
  job.Start(now, {"anna", "secret", "Aldis", 64});
  for (; job.IsActive(); now += 0.5) job.Tick(now);
  // The pauses grow to 30 seconds and stay there. The failure of the tenth try ends the job, and
  // with it the loop above.
  EXPECT_THAT(pauses, ElementsAre(1, 2, 3, 5, 8, 13, 20, 30, 30, 30));
  EXPECT_EQ(job.Result(), ReconnectResult::GaveUp);
  EXPECT_EQ(job.LastError(), "no connection");

  ReconnectJob nothing(session, {});
  // Start itself ends this job: the result is there without a single Tick.
  nothing.Start(0, {"anna", "", "Aldis", 64});
  EXPECT_EQ(nothing.Result(), ReconnectResult::Cancelled);
}

TEST(ReconnectJobTest, ACancelTouchesTheSessionOnlyWhileItIsInUse) {
  // With no tick the job is still in its first pause and hasn't used the session, so a cancel
  // leaves it ReadyToLogin. A tick at 2 lies past the first pause of one second: the job has
  // called Connect, the session is its own, and the cancel closes it.
  for (const bool waiting : {true, false}) {
    net::GameSession session;
    session.SetState(ReadyToLogin);
    ReconnectJob job(session, {.Connect = [] {}});
    job.Start(0, {"anna", "secret", "Aldis", 64});
    if (!waiting) job.Tick(2);
    job.Cancel();
    EXPECT_EQ(session.State(), waiting ? ReadyToLogin : Closed);
    EXPECT_EQ(job.Result(), ReconnectResult::Cancelled);
  }
}

TEST(StartCheckTest, SwitchesDecideWhetherItRuns) {
  using Mode = StartCheck::Mode;
  // -startcheck overrules -world. A switch that turns the check off wins over one that stages it,
  // even when it comes later, as -world does after -fakebars. The reason names the switch that
  // decided; of two staging switches it is the first, here -fakebars.
  const struct {
    std::vector<std::string> Arguments;
    Mode Kind;
    const char* Reason;
  } cases[] = {
      {{}, Mode::Normal, ""},
      {{"-world", "1,2", "-startcheck"}, Mode::Normal, ""},
      {{"-fakebars", "-world"}, Mode::Off, "-world"},
      {{"-nostartcheck"}, Mode::Off, "-nostartcheck"},
      {{"-lang", "8", "-fakebars", "-fakemail"}, Mode::Staged, "-fakebars"},
      {{"-fakeloading"}, Mode::Off, "-fakeloading"},
  };
  for (const auto& [arguments, kind, reason] : cases) {
    const auto choice = StartCheck::StartCheckMode(arguments);
    EXPECT_EQ(choice.Kind, kind) << reason;
    EXPECT_EQ(choice.Reason, reason);
  }
}

TEST(StartCheckTest, EndsWithTheServersListOrWhenTryingIsNoUse) {
  using enum StartCheck::Decision;
  // Busy is judged first, so even a list that has arrived must wait. A staged check ends once
  // Elapsed reaches FakeWait: 1 of 2 waits, 2 ends. An idle connection is tried again after two
  // tries but not after three, and an error on show ends it after the first. With nothing else to
  // go by, 19.9 seconds wait and 20 end.
  const struct {
    StartCheck::Question Now;
    StartCheck::Decision Decision;
  } cases[] = {
      {{.Busy = true, .ShardListIn = true}, Wait},
      {{.Staged = true, .Elapsed = 1, .FakeWait = 2}, Wait},
      {{.Staged = true, .Elapsed = 2, .FakeWait = 2}, End},
      {{.ShardListIn = true}, End},
      {{.Idle = true, .ErrorShown = true, .Tries = 1}, End},
      {{.Idle = true, .Tries = 2}, Retry},
      {{.Idle = true, .Tries = 3}, End},
      {{.Elapsed = 19.9}, Wait},
      {{.Elapsed = 20}, End},
  };
  int number = 0;
  for (const auto& [now, decision] : cases)
    EXPECT_EQ(StartCheck::StartCheckDecision(now), decision) << number++;

  // The second row is the one that is due. The others differ from it in a single value, so each
  // shows one condition that holds the reconnection back: for the third value 9 is too little and
  // 10 enough, and for the fourth 29 is too little.
  const struct {
    StartCheck::Watch Now;
    bool Due;
  } watches[] = {
      {{true, false, 9, 100}, false},        {{true, false, 10, 100}, true},
      {{true, false, 10, 29}, false},        {{true, true, 10, 100}, false},
      {{false, false, 10, 100}, false},      {{true, false, -1, 100}, false},
      {{true, false, 10, 100, true}, false},
  };
  for (const auto& [now, due] : watches) EXPECT_EQ(StartCheck::GatewayReconnectDue(now), due);
}

TEST(AppFileTest, SaysWhichBuildIsNeededAndWhereItIs) {
  // A number may come as text with blanks and a plus sign, and a fraction is cut off, 57.9 to 57.
  // Negative numbers and those too large for an int become 0. A link counts if it is a text with a
  // full web address; otherwise it is left empty.
  const struct {
    const char* Json;
    int Minimum;
    const char* Link;
  } cases[] = {
      {R"({"minBuild":" +120 ","link":" https://a.example/b "})", 120, "https://a.example/b"},
      {R"({"minBuild":57.9,"link":"ftp://a.example"})", 57, ""},
      {R"({"minBuild":-5,"link":"/b"})", 0, ""},
      {R"({"minBuild":3000000000,"link":7})", 0, ""},
      {R"({"format":1})", 0, ""},
  };
  for (const auto& [json, minimum, link] : cases) {
    const AppFile file = AppFile::Read(json);
    EXPECT_EQ(file.MinimumBuild, minimum) << json;
    EXPECT_EQ(file.Link, link) << json;
  }
  // A bad value costs that value alone, but an unknown format, a list in place of the object, or
  // text that isn't JSON makes the whole file unusable, so Read throws.
  EXPECT_THROW(AppFile::Read(R"({"format":2})"), std::runtime_error);
  EXPECT_THROW(AppFile::Read("[]"), std::runtime_error);
  EXPECT_THROW(AppFile::Read("minBuild"), std::runtime_error);

  // 1.4.57 gives 57, and whatever follows a hyphen or plus is ignored. A bare number is itself the
  // build. Where no fitting number is found the answer is 0.
  const struct {
    const char* Version;
    int Build;
  } versions[] = {{"1.4.57-beta", 57}, {" 57 ", 57},        {"1.4.57+3", 57}, {"1.4.x", 0}, {"", 0},
                  {"1.", 0},           {"1.99999999999", 0}};
  for (const auto& [version, build] : versions) EXPECT_EQ(VersionBuildNumber(version), build);
  EXPECT_TRUE(BelowMinimum(57, 58));
  // An equal build is new enough. A 0 on either side means unknown, and then nobody is turned
  // away.
  EXPECT_FALSE(BelowMinimum(57, 57) || BelowMinimum(0, 58) || BelowMinimum(57, 0));
}

TEST(ErrorLineTest, ExplainsAFailedConnectionToThePlayer) {
  // A missing network is judged before the text of the error, so "refused" doesn't blame the
  // server then. Upper and lower case make no difference. An error that already brings its own @
  // key, or one after the connecting, gets no explanation.
  const auto text = ErrorLine::NetErrorText;
  EXPECT_EQ(text(ConnectingGateway, true, "Connection REFUSED"), "TVM_NET_SERVER_CLOSED");
  EXPECT_EQ(text(ConnectingGateway, true, ""), "TVM_NET_NOT_ANSWERING");
  EXPECT_EQ(text(ConnectingGateway, false, "refused"), "TVM_NET_NO_INTERNET");
  EXPECT_EQ(text(ConnectingGateway, true, "@A_KEY|Refused"), "");
  EXPECT_EQ(text(LoggingIn, false, "refused"), "");
}

}  // namespace
}  // namespace login
