/*
 * Checks the way from numbers to text and back: formatting by pattern, parsing, narrowing to
 * integers and filling values into texts. Formatting throws on a bad pattern, parsing answers bad
 * input with nullopt, and filling leaves a mark it can't serve as it stands.
 */
#include "engine/platform/numbers.h"

#include <gmock/gmock.h>
#include <limits>
#include <stdexcept>

#include "engine/platform/text_format.h"

namespace engine {
namespace {

TEST(Numbers, FormatByPattern) {
  // Exact halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4, and 1234567.25 ends in .2. A
  // value that rounds to zero loses its minus sign.
  const struct {
    double Value;
    const char *Pattern, *Text;
  } cases[] = {
      {2.5, "0", "2"},
      {3.5, "0", "4"},
      {0.125, "0.00", "0.12"},
      {0.375, "F2", "0.38"},
      {1.5, "0.##", "1.5"},
      {2, "0.##", "2"},
      {0.999, "0.##", "1"},
      {7, "0.0##", "7.0"},
      {-0.4, "0", "0"},
      {-0.001, "F2", "0.00"},
      {42.4, "00000", "00042"},
      {-42, "00000", "-00042"},
      {1234567.25, "N1", "1,234,567.2"},
      {999999.5, "N0", "1,000,000"},
      {-999, "N0", "-999"},
      {1e21, "0", "1000000000000000000000"},
      {12, "X4", "000C"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(FormatNumber(each.Value, each.Pattern), each.Text) << each.Pattern;
  EXPECT_EQ(FormatNumber(7, "D2"), "07");
  EXPECT_EQ(FormatNumber(-7, "D2"), "-07");
  // The least 64-bit integer has no positive counterpart, so it can't be formatted by negating it
  // first. A detour through double would lose digits too.
  EXPECT_EQ(FormatNumber(std::numeric_limits<std::int64_t>::min(), "N0"),
            "-9,223,372,036,854,775,808");
  EXPECT_EQ(FormatNumber(std::uint16_t{0xBEEF}, "X"), "BEEF");
  // Hexadecimal shows the bits of the argument's own type. For a 32-bit int of -1 that is eight
  // digits, and the 4 is a least width that cuts nothing off.
  EXPECT_EQ(FormatNumber(-1, "x4"), "ffffffff");
  EXPECT_EQ(FormatNumber(5, "0.0"), "5.0");
  for (const char* bad : {"", "%d", "0,0", "N-1", "0.#0", "Q2"})
    EXPECT_THROW(FormatNumber(1, bad), std::invalid_argument) << bad;
}

TEST(Numbers, ReadBack) {
  // The digits are the fewest that give back the same float. Widened to double first, it would
  // read 0.10000000149011612.
  EXPECT_EQ(ShortestText(0.1f), "0.1");
  EXPECT_EQ(ShortestText(-0.0), "0");
  EXPECT_EQ(ParseNumber(ShortestText(1.0 / 3)), 1.0 / 3);
  EXPECT_EQ(ParseNumber(" +1.5e3 "), 1500);
  EXPECT_EQ(ParseInteger(" -12\n"), -12);
  for (const char* bad : {"", "1,5", "1.5x", "nan", "inf", "1e999", "+-1", "0x10"})
    EXPECT_EQ(ParseNumber(bad), std::nullopt) << bad;
  // The third text is a whole number, but too large for the default type, so it is refused instead
  // of wrapped.
  for (const char* bad : {"", "1.5", "99999999999", "- 1"})
    EXPECT_EQ(ParseInteger(bad), std::nullopt) << bad;
  EXPECT_EQ(ParseInteger<std::uint8_t>("256"), std::nullopt);
}

TEST(Numbers, ClampBeforeTheCast) {
  EXPECT_EQ(ToInteger<int>(-2.9), -2);
  EXPECT_EQ(ToInteger<int>(1e20), std::numeric_limits<int>::max());
  EXPECT_EQ(ToInteger<std::uint8_t>(-5), 0);
  // 9.3e18 lies just above the largest 64-bit integer, about 9.22e18. Casting such a double
  // directly is undefined behaviour, hence the clamp beforehand.
  EXPECT_EQ(ToInteger<std::int64_t>(9.3e18), std::numeric_limits<std::int64_t>::max());
  // NaN fails each comparison with a bound, so clamping alone wouldn't catch it.
  EXPECT_EQ(ToInteger<int>(std::nan("")), 0);
}

// Inserted values aren't searched for marks again, so a value of "%d" stays as it is. In the
// second case %s takes value 0 although {1} and {0} came before it: percent marks keep their own
// count. With no values at all, even %% is left alone.
TEST(FillText, InOnePass) {
  const struct {
    const char* Text;
    std::vector<std::string> Values;
    Marks Marks;
    const char* Filled;
  } cases[] = {
      {"%s and %s", {"%d", "x"}, Marks::Both, "%d and x"},
      {"{1}{0} {2} 100%% %s", {"{1}", "b"}, Marks::Both, "b{1} {2} 100% {1}"},
      {"%d %s left", {"3"}, Marks::Percent, "3 %s left"},
      {"{0} %s {x} {", {"3"}, Marks::Braces, "3 %s {x} {"},
      {"100% {0} %", {"a"}, Marks::Percent, "100% {0} %"},
      {"%% {0}", {}, Marks::Both, "%% {0}"},
      {"{99999999999999999999999}", {"a"}, Marks::Both, "{99999999999999999999999}"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(FillText(each.Text, each.Values, each.Marks), each.Filled);
  EXPECT_EQ(FillText("%s: %d", {"HP", FormatNumber(5, "0")}), "HP: 5");
}

}  // namespace
}  // namespace engine
