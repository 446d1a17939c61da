#pragma once

#include <array>
#include <span>
#include <string_view>
#include <unordered_map>

#include "gamedata/file_layouts.h"

namespace gamedata {

// A file of words as it stands: a line each, the key, "|", the words.
struct WordFile {
  std::string_view Language;  // "german"
  std::string_view Words;
};
extern const std::span<const WordFile> WordFiles;  // those of texts/words

// The words of such files by their keys. Points into the files' texts, which must outlive it.
class WordTable {
 public:
  using Words = std::array<std::string_view, TextColumns>;  // by language; empty: it has none

  explicit WordTable(std::span<const WordFile> files);

  void Add(const WordFile& file);                 // its words come before those that stand already
  const Words* Find(std::string_view key) const;  // null: in no language
  const std::unordered_map<std::string_view, Words>& All() const { return all_; }

 private:
  std::unordered_map<std::string_view, Words> all_;
};

}  // namespace gamedata
