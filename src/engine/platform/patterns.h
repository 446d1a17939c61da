#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// "*" stands for any letters, "?" for one. Ignores case.
bool FitsWildcard(std::string_view text, std::string_view pattern);

// A regular expression whose time grows with the text's length only, whatever the text. Any thread.
class Pattern {
 public:
  enum class Case { Exact, Ignored };
  // Throws when the expression is not valid.
  explicit Pattern(std::string_view expression, Case letters = Case::Exact);
  Pattern(Pattern&&) noexcept;
  Pattern& operator=(Pattern&&) noexcept;
  ~Pattern();

  // The whole match, then its groups; views into the text. A group that took no part is empty.
  struct Match {
    std::size_t Position = 0;
    std::vector<std::string_view> Groups;
  };
  bool Fits(std::string_view text) const;  // all of it
  std::optional<Match> Find(std::string_view text, std::size_t from = 0) const;
  std::vector<Match> FindAll(std::string_view text) const;
  // In `with`, \0 is the match and \1 to \9 are its groups.
  std::string Replace(std::string_view text, std::string_view with) const;

 private:
  struct Program;
  std::unique_ptr<Program> program_;
};

}  // namespace engine
