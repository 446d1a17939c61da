#pragma once

#include <chrono>
#include <curl/curl.h>
#include <memory>
#include <span>
#include <stop_token>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/platform/bytes.h"

namespace engine {

struct HttpRequest;

// One request without redirects, run by the thread that reads it.
class HttpTransfer {
 public:
  using Clock = std::chrono::steady_clock;
  HttpTransfer(const HttpRequest& request, Clock::time_point until, std::stop_token stop);
  HttpTransfer(const HttpTransfer&) = delete;
  HttpTransfer& operator=(const HttpTransfer&) = delete;
  ~HttpTransfer();

  void WaitForHead();
  std::size_t Read(std::span<std::byte> into);

  int Status() const { return status_; }
  const std::string& StatusText() const { return statusText_; }
  const std::vector<std::pair<std::string, std::string>>& Headers() const { return headers_; }

 private:
  // Goes on until something new has come, or the transfer has ended.
  void Step();
  void TakeHeadLine(std::string_view line);
  bool TakeBody(ByteView part);
  void TakeResult();
  [[noreturn]] void Fail() const;

  std::string host_;
  std::string body_;  // sent from here
  Clock::time_point until_;
  std::chrono::milliseconds readTimeOut_;
  std::stop_token stop_;
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> easy_;
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> sentHeaders_;
  std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi_;
  char error_[CURL_ERROR_SIZE] = "";

  int status_ = 0;
  std::string statusText_;
  std::vector<std::pair<std::string, std::string>> headers_;
  bool headComplete_ = false, ended_ = false, paused_ = false;
  CURLcode result_ = CURLE_OK;
  std::size_t arrivals_ = 0;  // head lines and pieces of the body
  Bytes waiting_;
  std::size_t taken_ = 0;  // of `waiting_`
};

}  // namespace engine
