/*
 * Downloads small files over HTTP into memory, on the calling thread or on a worker. The worker
 * fills a block that it shares with the owner and sets a flag last; the owner polls TryTake, which
 * hands the result out once and then lets go of the block. A download that throws reaches the
 * owner as an answer without a body.
 */
#include "login/connection/web_file.h"

#include <array>
#include <atomic>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/log/app_log.h"
#include "engine/platform/http.h"

namespace login {
namespace {

constexpr std::chrono::milliseconds TimeOut{5000};
constexpr int Ok = 200;

}  // namespace

std::string FileAddress(std::string_view folder, std::string_view name) {
  // Drops every slash at the end, so "maps//" and "a.txt" give "maps/a.txt". An empty folder, or
  // one of slashes alone, gives "/a.txt".
  const auto end = folder.find_last_not_of('/');
  return fmt::format("{}/{}", folder.substr(0, end == folder.npos ? 0 : end + 1), name);
}

std::string DownloadWebFile(const std::string& address, std::size_t limit,
                            std::chrono::milliseconds timeOut, const std::stop_token& stop) {
  engine::HttpAnswer answer({.Address = address,
                             .Headers = {"Cache-Control: no-cache, no-store"},
                             .ConnectTimeOut = timeOut,
                             .ReadTimeOut = timeOut,
                             .WholeTimeOut = timeOut},
                            stop);
  if (answer.Status() != Ok)
    throw std::runtime_error(fmt::format("{} {}", answer.Status(), answer.StatusText()));
  std::string body;
  std::array<std::byte, 8192> chunk;
  while (const std::size_t count = answer.Read(chunk)) {
    // Tested before the chunk is added, so body never grows past limit; exactly limit bytes still
    // pass.
    if (body.size() + count > limit) throw std::runtime_error(fmt::format("over {} bytes", limit));
    body += engine::AsText({chunk.data(), count});
  }
  return body;
}

struct WebFileFetch::Shared {
  std::optional<std::string> Body;  // the thread's until Done
  std::atomic<bool> Done = false;
};

void WebFileFetch::Start(std::string thread, Request request) {
  shared_ = std::make_shared<Shared>();
  worker_ = engine::Worker(std::move(thread), [shared = shared_, request = std::move(request)](
                                                  const std::stop_token& stop) {
    try {
      shared->Body = DownloadWebFile(request.Address, request.Limit, TimeOut, stop);
    } catch (const std::exception& error) {
      if (!stop.stop_requested())
        engine::LogGame(
            fmt::format("{}: {} not read ({})", request.Name, request.Address, error.what()));
    }
    // Set after Body is written, and after a failure too: TryTake touches Body only once it sees
    // this.
    shared->Done = true;
  });
}

std::optional<WebFileFetch::Answer> WebFileFetch::TryTake() {
  if (!shared_ || !shared_->Done) return std::nullopt;
  Answer answer{std::move(shared_->Body)};
  shared_.reset();
  return answer;
}

}  // namespace login
