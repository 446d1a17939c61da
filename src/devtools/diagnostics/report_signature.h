#pragma once

#include <string>
#include <string_view>
#include <vector>

// What makes two errors the same one. Numbers and quoted names in their messages don't count, nor
// do the lines behind the first. Any thread.
namespace devtools {

std::string ReportSignature(std::string_view kind, std::string_view message,
                            std::string_view stack);  // 16 hexadecimal digits

std::string ReportCategory(std::string_view kind);  // "unhandled", "error" or "exception"
std::string NormalizeHeadline(std::string_view text);
std::string ExceptionTypeName(std::string_view message);
// The innermost functions as "Name()", without those that only log.
std::vector<std::string> TopFrames(std::string_view stack, std::size_t atMost);

}  // namespace devtools
