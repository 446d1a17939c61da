/*
 * Runs the HTTP client against small web hosts on this machine, whose answers are written out by
 * hand. Many of them send the request back as the body, so that a test can read what was sent.
 * BodyOf gives the body of a request that works and FailureOf the reason of one that doesn't; both
 * read the answer to its end.
 */
#include "engine/platform/http.h"

#include <gmock/gmock.h>
#include <map>

#include "engine/platform/worker.h"
#include "support/local_web_host.h"

namespace engine {
namespace {

using support::LocalWebHost;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;
using Reason = HttpFailure;

// The head may bring further header lines after the status, which Redirect uses for its Location.
std::string Plain(const std::string& body, const std::string& head = "200 OK") {
  return "HTTP/1.1 " + head + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
         body;
}

std::string Redirect(const std::string& to) {
  return Plain("", "302 Found\r\nLocation: " + to);
}

std::string BodyOf(const HttpRequest& request) {
  return std::string(AsText(HttpAnswer(request).ReadAll(1 << 20)));
}

// Making the answer and reading it can both fail, so both stand in the try block. No value means
// that the whole body fitted into atMost bytes.
std::optional<Reason> FailureOf(const HttpRequest& request, std::size_t atMost = 1 << 20) {
  try {
    HttpAnswer(request).ReadAll(atMost);
  } catch (const HttpError& error) {
    return error.Reason;
  }
  return std::nullopt;
}

TEST(Http, SendsWhatIsAskedFor) {
  LocalWebHost echo([](const std::string& request) { return Plain(request); });
  HttpRequest request{.Address = echo.Address("/a?b=%20c")};
  request.Headers = {"X-Mark: 1"};
  request.FirstByte = 5;
  EXPECT_THAT(BodyOf(request),
              AllOf(StartsWith("GET /a?b=%20c HTTP/1.1\r\n"),
                    HasSubstr("\r\nUser-Agent: TornvaleMobile\r\n"), HasSubstr("\r\nX-Mark: 1\r\n"),
                    HasSubstr("\r\nRange: bytes=5-\r\n")));
  // The length is given because a text made from the bare literal would end at its zero byte.
  // Below, 7 is the blank line's four bytes and these three.
  request = {.Address = echo.Address(), .Post = true, .Body = std::string("a\0b", 3)};
  EXPECT_THAT(BodyOf(request),
              AllOf(StartsWith("POST / "), HasSubstr(std::string("\r\n\r\na\0b", 7))));
}

TEST(Http, ReadsEveryKindOfBody) {
  const std::string large(3'000'000, 'x');
  const std::map<std::string, std::string> answers = {
      {"/chunks",
       "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nabc\r\n2\r\nde\r\n0\r\n\r\n"},
      {"/open", "HTTP/1.1 200 OK\r\n\r\nto the end"},
      {"/none", Plain("gone", "404 Not Here")},
      {"/large", Plain(large)},
      {"/cut", "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nabc"},
      {"/nothing", ""},
      {"/noise", "SSH-2.0\r\n\r\n"}};
  LocalWebHost host([&](const std::string& request) {
    // Cuts the path out of the request line: in "GET /cut HTTP/1.1" it begins at 4, and the next
    // blank is at 8.
    return answers.at(request.substr(4, request.find(' ', 4) - 4));
  });
  EXPECT_EQ(BodyOf({.Address = host.Address("/chunks")}), "abcde");
  // Without a length the body lasts until the host closes the connection.
  EXPECT_EQ(BodyOf({.Address = host.Address("/open")}), "to the end");
  // A status of 404 is an answer like others and throws nothing.
  HttpAnswer none({.Address = host.Address("/none")});
  EXPECT_EQ(none.Status(), 404);
  EXPECT_EQ(none.StatusText(), "Not Here");
  // Header names are found whatever their case.
  EXPECT_EQ(none.Header("content-length"), "4");

  HttpAnswer slow({.Address = host.Address("/large")});
  // Read may fill less than the buffer and gives 0 at the end, so the counts are added up.
  std::size_t size = 0;
  Bytes buffer(1000);
  while (const std::size_t count = slow.Read(buffer)) size += count;
  EXPECT_EQ(size, large.size());

  // The body is larger than FailureOf's usual limit of 1 << 20, so the limit is given here, one
  // byte too small.
  EXPECT_EQ(FailureOf({.Address = host.Address("/large")}, large.size() - 1), Reason::TooLarge);
  // Ten bytes were promised and three came.
  EXPECT_EQ(FailureOf({.Address = host.Address("/cut")}), Reason::Broken);
  EXPECT_EQ(FailureOf({.Address = host.Address("/nothing")}), Reason::Broken);
  EXPECT_EQ(FailureOf({.Address = host.Address("/noise")}), Reason::Broken);
  EXPECT_EQ(FailureOf({.Address = "ftp://localhost/"}), Reason::BadAddress);
}

TEST(Http, FollowsThreeRedirects) {
  LocalWebHost host([](const std::string& request) {
    // The character after "GET /" is the number of redirects still to come.
    const char step = request[5];
    return step == '0' ? Plain(request) : Redirect(std::string("/") + static_cast<char>(step - 1));
  });
  EXPECT_THAT(BodyOf({.Address = host.Address("/3"), .Post = false, .Headers = {"Cookie: own"}}),
              AllOf(StartsWith("GET /0 "), HasSubstr("Cookie: own")));
  // From /4 the third redirect leads to /1, whose own redirect is then handed over as the answer.
  // From /3 the same three reach /0.
  EXPECT_EQ(HttpAnswer({.Address = host.Address("/4")}).Status(), 302);
}

// A host with a name as its second argument speaks TLS with a certificate for that name. The
// certificate must be trusted and must also fit the host that was asked for.
TEST(Http, ChecksCertificateAndName) {
  LocalWebHost plain([](const std::string& request) { return Plain(request); });
  LocalWebHost secure(
      [&](const std::string& request) {
        return request.starts_with("GET /down") ? Redirect(plain.Address()) : Plain("secret");
      },
      "localhost");
  LocalWebHost other([](const std::string&) { return Plain("secret"); }, "example.org");
  LocalWebHost up([&](const std::string&) { return Redirect(secure.Address()); });

  EXPECT_EQ(FailureOf({.Address = secure.Address()}), Reason::NotTrusted);
  EXPECT_EQ(BodyOf({.Address = secure.Address(), .TrustedFile = secure.CertificateFile()}),
            "secret");
  // Trusted this time, but made out to example.org.
  EXPECT_EQ(FailureOf({.Address = other.Address(), .TrustedFile = other.CertificateFile()}),
            Reason::NotTrusted);
  // A redirect may lead from http to https, as the last check shows, but not back to an
  // unprotected address.
  EXPECT_EQ(
      FailureOf({.Address = secure.Address("/down"), .TrustedFile = secure.CertificateFile()}),
      Reason::BadAddress);
  EXPECT_EQ(BodyOf({.Address = up.Address(), .TrustedFile = secure.CertificateFile()}), "secret");
}

// On the way to another host the Authorization header, in whatever case, and the body are left
// behind; other headers go along.
TEST(Http, KeepsSecretsFromOtherHosts) {
  LocalWebHost other([](const std::string& request) { return Plain(request); });
  LocalWebHost first([&](const std::string&) { return Redirect(other.Address()); });
  EXPECT_THAT(BodyOf({.Address = first.Address(),
                      .Post = true,
                      .Body = "password",
                      .Headers = {"authorization: key", "X-Mark: 1"}}),
              AllOf(Not(HasSubstr("key")), Not(HasSubstr("password")), HasSubstr("X-Mark")));
}

TEST(Http, GivesUpOnSilenceAndWhenCancelled) {
  // It listens, so connections succeed, but no answer ever comes.
  TcpListener silent;
  const std::string address = "http://127.0.0.1:" + std::to_string(silent.Port());
  using std::chrono::milliseconds;
  EXPECT_EQ(FailureOf({.Address = address, .ReadTimeOut = milliseconds(20)}), Reason::TimeOut);
  EXPECT_EQ(FailureOf({.Address = address, .WholeTimeOut = milliseconds(20)}), Reason::TimeOut);

  std::optional<Reason> reason;
  Worker waiting("waiting", [&](std::stop_token stop) {
    try {
      HttpAnswer({.Address = address}, stop);
    } catch (const HttpError& error) {
      reason = error.Reason;
    }
  });
  while (!silent.Accept()) continue;
  waiting.Cancel();
  // The worker writes reason, so it must have ended before the value is read.
  waiting.Join();
  EXPECT_EQ(reason, Reason::Cancelled);
}

}  // namespace
}  // namespace engine
