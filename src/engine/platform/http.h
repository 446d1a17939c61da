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
  std::string Address;  // http or https
  bool Post = false;
  std::string Body;                  // of a post
  std::vector<std::string> Headers;  // "Name: value"
  std::string UserAgent = "TornvaleMobile";
  std::optional<std::uint64_t> FirstByte, LastByte;  // a range; without a last one up to the end

  int MostRedirects = 3;

  std::chrono::milliseconds ConnectTimeOut{20'000};
  std::chrono::milliseconds ReadTimeOut{30'000};  // without a single byte
  std::chrono::milliseconds WholeTimeOut{0};      // from asking to the last byte; 0: none
  std::string TrustedFile;                        // PEM certificates in place of the system's
};

enum class HttpFailure { BadAddress, NoAnswer, NotTrusted, TimeOut, TooLarge, Broken, Cancelled };

class HttpError : public std::runtime_error {
 public:
  HttpError(HttpFailure why, const std::string& text) : std::runtime_error(text), Reason(why) {}
  HttpFailure Reason;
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
