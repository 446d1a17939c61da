/*
 * Checks the signature that decides whether two failures are the same, along with the helpers that
 * shorten a stack to function names and take the type from an exception's text.
 */
#include "devtools/diagnostics/report_signature.h"

#include <gmock/gmock.h>

namespace devtools {
namespace {

using testing::ElementsAre;

constexpr const char* Stack =
    "at engine::LogError (std::string) in src/engine/log/log.cpp:30\n"
    "at  world::Load (int, std::string) in src/world/load.cpp:12\n"
    "at main (at start) [0x1234]\n"
    "at ()\n"
    "at third\n"
    "at fourth\n";

TEST(ReportSignature, IsTheSameForTheSameFailure) {
  // Numbers, quoted parts and the width of blanks don't count, so "no file 12" equals "no file
  // 0x1F". A second line is ignored for the exception with "more", but tells ParseError from
  // ReadError for the kind error.
  const struct {
    const char *Kind, *Message, *OtherKind, *OtherMessage;
    bool Same;
  } cases[] = {
      {"exception", "no file 12", "exception", "no file 0x1F", true},
      {"exception", "no file 'a b'", "exception", "no  file \"c\"\nmore", true},
      {"exception", "no file", "exception", "no folder", false},
      {"exception", "no file", "error", "no file", false},
      {"unhandled Error", "", "unhandled Failure", "", false},
      {"exception", "", "exception", "\nParseError: x", true},
      {"error", "\nParseError: x", "error", "\nReadError: x", false},
  };
  for (const auto& each : cases)
    EXPECT_EQ(ReportSignature(each.Kind, each.Message, Stack) ==
                  ReportSignature(each.OtherKind, each.OtherMessage, Stack),
              each.Same)
        << each.Message << " and " << each.OtherMessage;
  EXPECT_EQ(ReportSignature("error", "x", "").size(), 16u);
}

TEST(ReportSignature, NamesTheInnermostFunctions) {
  // The logging function itself and the frame without a name are skipped, and arguments and
  // addresses are cut off, so the third name is "third".
  EXPECT_THAT(TopFrames(Stack, 3), ElementsAre("world::Load()", "main", "third"));
  EXPECT_THAT(TopFrames("", 3), ElementsAre());
  EXPECT_EQ(ExceptionTypeName("net::FieldError: too short"), "FieldError");
  EXPECT_EQ(ExceptionTypeName("too short"), "");
}

}  // namespace
}  // namespace devtools
