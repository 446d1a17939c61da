#pragma once

#include <chrono>
#include <cstddef>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

#include "engine/platform/worker.h"

namespace login {

// Of a file in a folder of the web, which may end in "/".
std::string FileAddress(std::string_view folder, std::string_view name);

// A small file that the game's operator keeps up to date. Throws on anything but the whole file.
std::string DownloadWebFile(const std::string& address, std::size_t limit,
                            std::chrono::milliseconds timeOut, const std::stop_token& stop = {});

// The same on a thread of its own, whose answer the owner takes once it is there.
class WebFileFetch {
 public:
  struct Request {
    std::string Name;  // for the log
    std::string Address;
    std::size_t Limit = 0;
  };
  void Start(std::string thread, Request request);

  struct Answer {
    std::optional<std::string> Body;  // none: not read, which is logged
  };
  std::optional<Answer> TryTake();  // once

 private:
  struct Shared;
  std::shared_ptr<Shared> shared_;
  engine::Worker worker_;
};

}  // namespace login
