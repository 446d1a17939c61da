#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

namespace engine {

struct HttpRequest {
  std::string address;  // http or https
  bool post = false;
  std::string body;                  // of a post
  std::vector<std::string> headers;  // "Name: value"
  std::string userAgent = "TornvaleMobile";
  std::optional<std::uint64_t> firstByte, lastByte;  // a range; without a last one up to the end

  int mostRedirects = 3;

  std::chrono::milliseconds connectTimeOut{20'000};
  std::chrono::milliseconds readTimeOut{30'000};  // without a single byte
  std::chrono::milliseconds wholeTimeOut{0};      // from asking to the last byte; 0: none
  std::string trustedFile;                        // PEM certificates in place of the system's
};

class HttpError : public std::runtime_error {
 public:
  enum class Reason { BadAddress, NoAnswer, NotTrusted, TimeOut, TooLarge, Broken, Cancelled };
  HttpError(Reason why, const std::string& text) : std::runtime_error(text), reason(why) {}
  Reason reason;
};

// The answer to one request, read as it arrives. Never follows a redirect
// from https to http. Certificate and host name are always checked. Belongs to the thread that
// opened it; `stop` ends any wait. Everything that fails throws an `HttpError`; a status such as
// 404 is an answer.
class HttpAnswer {
 public:
  explicit HttpAnswer(const HttpRequest& request, std::stop_token stop = {});  // waits for the head
  HttpAnswer(HttpAnswer&&) noexcept;
  HttpAnswer& operator=(HttpAnswer&&) noexcept;
  ~HttpAnswer();

  int Status() const;
  std::string StatusText() const;
  std::optional<std::string> Header(std::string_view name) const;
  // Waits for at least one byte of the body; 0 at its end.
  std::size_t Read(std::span<std::byte> into);
  Bytes ReadAll(std::size_t atMost);

 private:
  struct Transfer;
  std::unique_ptr<Transfer> transfer_;
};

}  // namespace engine
