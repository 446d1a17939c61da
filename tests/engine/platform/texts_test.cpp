/*
 * Checks the text helpers on UTF-8: conversion to other encodings, repair of broken input,
 * comparison without case, splitting and padding, then wildcards and regular expressions. Letters
 * are code points here, while positions found by a Pattern are bytes.
 */
#include "engine/platform/texts.h"

#include <gmock/gmock.h>

#include "engine/platform/patterns.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Texts, SurviveOtherCodes) {
  const std::string text = "Ünï € 中 😀";
  EXPECT_EQ(FromUtf16Le(ToUtf16Le(text)), text);
  // The euro sign is 0x80 in Windows-1252. The last two have no place there and become one
  // question mark each, however many bytes they took.
  EXPECT_EQ(ToWindows1252(text), "\xDCn\xEF \x80 ? ?");
  std::string all;
  for (int i = 0; i < 256; ++i) all += static_cast<char>(i);
  EXPECT_EQ(ToWindows1252(FromWindows1252(all)), all);
}

TEST(Texts, MendWhatIsBroken) {
  // A high surrogate without its partner becomes U+FFFD. The literal is in two pieces because b
  // would otherwise be read as another hex digit.
  EXPECT_EQ(FromUtf16(u"a\xD800"
                      u"b"),
            "a\uFFFDb");
  // The byte order mark is dropped, and so is the odd last byte, which is half a UTF-16 unit.
  EXPECT_EQ(FromUtf16Le(AsBytes({"\xFF\xFEx\0y", 5})), "x");
  EXPECT_EQ(ToUpper("\xC3"
                    "a\xFF"),
            "\uFFFDA\uFFFD");
  // These bytes would encode the surrogate U+D800, which UTF-8 forbids.
  EXPECT_FALSE(IsUtf8("\xED\xA0\x80"));
  EXPECT_EQ(FirstLetters("é中x", 2), "é中");
  EXPECT_EQ(CountLetters("é中x"), 3u);
}

TEST(Texts, CompareWithoutCase) {
  EXPECT_TRUE(EqualIgnoringCase("ÄPFEL Жук", "äpfel жУК"));
  // Letters are compared one to one, so ß never equals the two letters SS.
  EXPECT_FALSE(EqualIgnoringCase("straße", "STRASSE"));
  EXPECT_FALSE(EqualIgnoringCase("İ", "i"));
  EXPECT_LT(CompareIgnoringCase("ab", "ABC"), 0);
  EXPECT_GT(CompareIgnoringCase("b", "A"), 0);
  // The underscore lies between the upper and lower case letters in ASCII. That a comes first
  // shows that letters are compared in upper case.
  EXPECT_LT(CompareIgnoringCase("a", "_"), 0);
  EXPECT_TRUE(ContainsIgnoringCase("Big ÉTÉ", "été"));
}

TEST(Texts, Split) {
  EXPECT_THAT(Split("a,,b,", ','), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(SplitLines("a\r\n\nb\n"), ElementsAre("a", "", "b"));
  EXPECT_EQ(Trim("\t a b \r\n"), "a b");
  EXPECT_EQ(PadLeft("é", 3) + "|" + PadRight("中", 2) + "|" + PadLeft("long", 2), "  é|中 |long");
  // The search goes on behind the inserted text. Looking at it again would find "aa" each time and
  // never end.
  EXPECT_EQ(ReplaceAll("aaa", "aa", "aab"), "aaba");
}

TEST(Patterns, Wildcards) {
  const struct {
    const char *Text, *Pattern;
    bool Fits;
  } cases[] = {{"a.txt", "*.TXT", true}, {"a.txt.b", "*.txt", false},
               {"aXbXc", "a*x*c", true}, {"é.b", "?.b", true},
               {"", "*", true},          {"ab", "a", false},
               {"a", "a?", false},       {"aab", "*ab", true}};
  for (const auto& each : cases)
    EXPECT_EQ(FitsWildcard(each.Text, each.Pattern), each.Fits) << each.Text << " " << each.Pattern;
}

// The nested stars would make a backtracking matcher take exponential time or use up the stack on
// three million letters.
TEST(Patterns, SurviveLongTexts) {
  const Pattern pattern("(a*)*b");
  const std::string text(3'000'000, 'a');
  EXPECT_FALSE(pattern.Find(text));
  EXPECT_TRUE(pattern.Fits(text + "b"));
}

TEST(Patterns, FindAndReplace) {
  const Pattern pattern("(\\w+)=(\\d+)?", Pattern::Case::Ignored);
  const auto found = pattern.FindAll("é a=1, b=");
  ASSERT_EQ(found.size(), 2u);
  // The é takes two bytes and the blank one, so the match begins at byte 3.
  EXPECT_EQ(found[0].Position, 3u);
  EXPECT_THAT(found[1].Groups, ElementsAre("b=", "b", ""));
  EXPECT_EQ(pattern.Replace("a=1 b=2", "\\2"), "1 2");
  // The three are an empty match before é, the x, and an empty one at the end. None may begin
  // between the two bytes of é.
  EXPECT_EQ(Pattern("x*").FindAll("éx").size(), 3u);
  EXPECT_THROW(Pattern("("), std::invalid_argument);
}

}  // namespace
}  // namespace engine
