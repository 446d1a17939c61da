/*
 * Checks the reading and writing of dates by pattern, the change between dates and moments in UTC,
 * and the splitting of web addresses and of hosts with ports. What can't be read in full gives an
 * empty result instead of a guess.
 */
#include "engine/platform/dates.h"

#include <gmock/gmock.h>

#include "engine/platform/address.h"

namespace engine {
namespace {

TEST(Dates, WriteAndRead) {
  const Date date{2024, 2, 29, 7, 5, 9, 42};
  EXPECT_EQ(FormatDate(date, "yyyyMMdd_HHmmss_fff"), "20240229_070509_042");
  EXPECT_EQ(FormatDate(date, "d.M.yyyy, H:mm"), "29.2.2024, 7:05");
  EXPECT_EQ(ParseDate("2024-02-29T07:05:09.042", "yyyy-MM-ddTHH:mm:ss.fff"), date);
  EXPECT_EQ(ParseDate("9.12.2024", "d.M.yyyy"), (Date{2024, 12, 9}));
  // Doubled letters want exactly two digits, and neither blanks nor signs are skipped. 2023 had no
  // 29 February.
  for (const char* bad : {"2023-02-29", "2024-13-01", "2024-1-01", "2024-01-01 ", "", "+024-01-01"})
    EXPECT_EQ(ParseDate(bad, "yyyy-MM-dd"), std::nullopt) << bad;
  EXPECT_EQ(ParseDate("24:00", "HH:mm"), std::nullopt);
  EXPECT_EQ(UtcDate(FromUtcDate(date)), date);
  // Before 1970 the division into days must round down, not towards zero.
  EXPECT_EQ(UtcDate(Moment() - std::chrono::milliseconds(1)),
            (Date{1969, 12, 31, 23, 59, 59, 999}));
}

TEST(Address, SplitsWebAddresses) {
  // Blanks around the address and the part after # are dropped, and "/a/../b" becomes "/b".
  const auto address = SplitWebAddress("  HTTPS://Example.org:8443/a/../b?x=1&y#z ");
  ASSERT_TRUE(address);
  EXPECT_TRUE(address->Secure);
  EXPECT_EQ(address->Port, 8443);
  EXPECT_EQ(address->Path, "/b?x=1&y");
  EXPECT_EQ(SplitWebAddress("http://[::1]")->Text(), "http://[::1]/");
  EXPECT_EQ(FollowFrom(*address, "c?d")->Path, "/c?d");
  // The scheme is taken over from the first address, but its port 8443 is not.
  EXPECT_EQ(FollowFrom(*address, "//other/x")->Text(), "https://other/x");
  for (const char* bad :
       {"", "example.org", "ftp://a/", "http://", "http:///x", "javascript:alert(1)", "http://a b/",
        "http://a:99999/", "http://a:0/", "/a", "file:///etc/passwd"})
    EXPECT_FALSE(SplitWebAddress(bad)) << bad;
}

TEST(Address, SplitsHostAndPort) {
  // The second argument is the port for texts that name none.
  EXPECT_EQ(SplitHostAndPort(" gate.example ", 15779), (HostAndPort{"gate.example", 15779}));
  EXPECT_EQ(SplitHostAndPort("1.2.3.4:80", 1), (HostAndPort{"1.2.3.4", 80}));
  EXPECT_EQ(SplitHostAndPort("[::1]:80", 1), (HostAndPort{"::1", 80}));
  // Without brackets "a:1:2" is ambiguous and therefore refused.
  for (const char* bad :
       {"", ":80", "a:", "a:0", "a:65536", "a:+5", "a b", "[::1", "[::1]80", "a:1:2"})
    EXPECT_EQ(SplitHostAndPort(bad, 1), std::nullopt) << bad;
}

}  // namespace
}  // namespace engine
