#include "devtools/diagnostics/report_signature.h"

#include <gmock/gmock.h>

namespace devtools {
namespace {

using testing::ElementsAre;

constexpr const char* kStack =
    "at engine::LogError (std::string) in src/engine/log/log.cpp:30\n"
    "at  world::Load (int, std::string) in src/world/load.cpp:12\n"
    "at main (at start) [0x1234]\n"
    "at ()\n"
    "at third\n"
    "at fourth\n";

TEST(ReportSignature, IsTheSameForTheSameFailure) {
  const struct {
    const char *kind, *message, *otherKind, *otherMessage;
    bool same;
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
    EXPECT_EQ(ReportSignature(each.kind, each.message, kStack) ==
                  ReportSignature(each.otherKind, each.otherMessage, kStack),
              each.same)
        << each.message << " and " << each.otherMessage;
  EXPECT_EQ(ReportSignature("error", "x", "").size(), 16u);
}

TEST(ReportSignature, NamesTheInnermostFunctions) {
  EXPECT_THAT(TopFrames(kStack, 3), ElementsAre("world::Load()", "main", "third"));
  EXPECT_THAT(TopFrames("", 3), ElementsAre());
  EXPECT_EQ(ExceptionTypeName("net::FieldError: too short"), "FieldError");
  EXPECT_EQ(ExceptionTypeName("too short"), "");
}

}  // namespace
}  // namespace devtools
