#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/records/chat.h"

namespace features {

// Whom the player doesn't want to hear. Each change replaces its file as a whole; one that can't be
// read is set aside before that. Main thread only.
class ChatBlockList {
 public:
  explicit ChatBlockList(std::filesystem::path file) : file_(std::move(file)) {}

  void Read();  // whatever is wrong with the file, chatting goes on

  enum class Added { Yes, NoName, Already };
  Added AddName(const std::string& name);
  bool RemoveName(std::string_view name);
  const std::vector<std::string>& Names() const { return names_; }
  bool IsBlocked(net::ChatKind kind, std::string_view sender, std::string_view own) const;

  // Throws `std::runtime_error`; names before a cut end count.
  static std::vector<std::string> NamesIn(engine::ByteView bytes);
  static engine::Bytes BytesOf(const std::vector<std::string>& names);

 private:
  void Write() const;

  std::filesystem::path file_;
  std::vector<std::string> names_;
};

}  // namespace features
