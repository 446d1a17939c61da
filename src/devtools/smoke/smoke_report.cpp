/*
 * Turns the rows of a smoke check into a table, a summary of one line and the verdict on the run.
 * Table and Summary read the same rows and change none, so they can be called in any order.
 */
#include "devtools/smoke/smoke_report.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "devtools/smoke/smoke_parts.h"

namespace devtools {
namespace {

// A tab or line break within an exception's text would otherwise split its cell and shift the
// columns behind it.
std::string FlattenTsvCell(std::string text) {
  for (char& letter : text)
    if (letter == '\t' || letter == '\n' || letter == '\r') letter = ' ';
  return text;
}

// A part that wasn't tried gets "-" under opened, and the reason in place of a number under drew.
std::string Line(const SmokeRow& row) {
  const bool tried = !row.Skipped && !row.Untested;
  return fmt::format("{}\t{}\t{}\t{}\t{}\n", FlattenTsvCell(row.Key),
                     tried ? (row.Opened ? "1" : "0") : "-",
                     row.Untested  ? "untested"
                     : row.Skipped ? "skipped"
                     : row.Drew    ? "1"
                                   : "0",
                     row.Drew ? FormatRectText(row.At) : "", FlattenTsvCell(row.Said));
}

}  // namespace

std::string FormatRectText(engine::Rect at) {
  return fmt::format("{:.0f},{:.0f},{:.0f},{:.0f}", at.x, at.y, at.width, at.height);
}

// "win.Store" stays as it is, while "a/b" becomes "a_b", so a key can't lead into another folder.
std::string SanitizeFileName(std::string_view key) {
  std::string name(key);
  for (char& letter : name) {
    const bool kept = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                      (letter >= '0' && letter <= '9') || letter == '.' || letter == '_';
    if (!kept) letter = '_';
  }
  return name;
}

// A part skipped for another reason, such as no monster on the screen, makes the run unsound,
// though Summary counts it as skipped and not as failed.
bool SmokeReport::IsSound() const {
  return Failure.empty() && std::ranges::none_of(Rows, [](const SmokeRow& row) {
           return row.IsFailed() || (row.Skipped && row.Said != NotBuilt && row.Said != OnlyAlone);
         });
}

std::string SmokeReport::Table() const {
  std::string text = "name\topened\tdrew\trect\texception\n";
  for (const SmokeRow& row : Rows) text += Line(row);
  return text;
}

std::string SmokeReport::Summary() const {
  std::vector<std::string_view> failed, untested;
  std::size_t ok = 0, skipped = 0;
  for (const SmokeRow& row : Rows) {
    ok += row.IsOk();
    skipped += row.Skipped;
    if (row.IsFailed()) failed.push_back(row.Key);
    if (row.Untested) untested.push_back(std::string_view(row.Key).substr(4));  // behind "win."
  }
  std::string text =
      fmt::format("SMOKE {} ok, {} failed: {} ({} skipped, {} untested{}{})", ok, failed.size(),
                  failed.empty() ? "none" : fmt::format("{}", fmt::join(failed, ",")), skipped,
                  untested.size(), untested.empty() ? "" : ": ", fmt::join(untested, ","));
  return Failure.empty() ? text : text + ": " + Failure;
}

}  // namespace devtools
