/*
 * Runs one HTTP request through libcurl's multi interface on the caller's thread: nothing moves
 * unless `WaitForHead` or `Read` is called. `Step` lets curl work, and curl calls back into
 * `TakeHeadLine` and `TakeBody`, which store what came and raise `arrivals_`, the sign for `Step`
 * to return. Body bytes gather in `waiting_` until `Read` copies them out; when it is full, curl
 * is paused, and `Read` resumes it once all is taken. `WaitForHead` comes first, since status and
 * headers are not complete before.
 */
#include "engine/platform/http_transfer.h"

#include <algorithm>
#include <cstring>

#include "engine/platform/http.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

using std::chrono::milliseconds;
using Reason = HttpFailure;

// More of a body than this waits at the host until it is asked for.
constexpr std::size_t MostWaiting = 1 << 18;

// The static runs the global start once, even with several threads, and keeps its result, so a
// failed start throws on later calls too.
void StartLibrary() {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (started != CURLE_OK) throw HttpError(Reason::Broken, curl_easy_strerror(started));
}

}  // namespace

// Only prepares; the first `Step` connects. The query is cut off `host_` so that error texts do
// not show it. curl keeps pointers to `body_`, `error_` and this object, so all of them must stay
// where they are for as long as the transfer lives.
HttpTransfer::HttpTransfer(const HttpRequest& request, Clock::time_point until,
                           std::stop_token stop)
    : host_(request.Address.substr(0, request.Address.find('?'))),
      body_(request.Body),
      until_(until),
      readTimeOut_(request.ReadTimeOut),
      stop_(std::move(stop)),
      easy_(nullptr, curl_easy_cleanup),
      sentHeaders_(nullptr, curl_slist_free_all),
      multi_(nullptr, curl_multi_cleanup) {
  StartLibrary();
  easy_.reset(curl_easy_init());
  multi_.reset(curl_multi_init());
  if (!easy_ || !multi_) throw HttpError(Reason::Broken, "no memory for a request");

  const auto set = [this](CURLoption option, auto value) {
    const CURLcode result = curl_easy_setopt(easy_.get(), option, value);
    if (result != CURLE_OK) throw HttpError(Reason::Broken, curl_easy_strerror(result));
  };
  set(CURLOPT_ERRORBUFFER, error_);
  set(CURLOPT_URL, request.Address.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_PROXY, "");
  set(CURLOPT_USERAGENT, request.UserAgent.c_str());
  set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.ConnectTimeOut.count()));
  if (!request.TrustedFile.empty()) {
    set(CURLOPT_CAINFO, request.TrustedFile.c_str());
    set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
  }
  if (request.Post) {
    set(CURLOPT_POST, 1L);
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body_.size()));
    set(CURLOPT_POSTFIELDS, body_.data());
  }
  if (request.FirstByte) {
    std::string range = std::to_string(*request.FirstByte) + "-";
    if (request.LastByte) range += std::to_string(*request.LastByte);
    set(CURLOPT_RANGE, range.c_str());
  }
  for (const std::string& header : request.Headers) {
    if (header.find_first_of("\r\n") != header.npos)
      throw HttpError(Reason::Broken, "a header must be one line");
    curl_slist* longer = curl_slist_append(sentHeaders_.get(), header.c_str());
    if (!longer) throw HttpError(Reason::Broken, "no memory for a request");
    // The append returns the head of the same list, so the old pointer is let go first; `reset`
    // alone would free the list just extended. On failure the old list is still owned.
    sentHeaders_.release();
    sentHeaders_.reset(longer);
  }
  set(CURLOPT_HTTPHEADER, sentHeaders_.get());

  set(CURLOPT_HEADERDATA, this);
  set(
      CURLOPT_HEADERFUNCTION,
      +[](char* data, std::size_t, std::size_t size, void* self) -> std::size_t {
        static_cast<HttpTransfer*>(self)->TakeHeadLine({data, size});
        return size;
      });
  set(CURLOPT_WRITEDATA, this);
  set(
      CURLOPT_WRITEFUNCTION,
      +[](char* data, std::size_t, std::size_t size, void* self) -> std::size_t {
        // Pausing makes curl keep this piece and hand it over again later; another count than
        // `size` would end the transfer with an error.
        const bool took = static_cast<HttpTransfer*>(self)->TakeBody(AsBytes({data, size}));
        return took ? size : CURL_WRITEFUNC_PAUSE;
      });
  curl_multi_add_handle(multi_.get(), easy_.get());
}

HttpTransfer::~HttpTransfer() {
  // The request leaves the multi handle before either of them is destroyed, as curl demands.
  if (easy_ && multi_) curl_multi_remove_handle(multi_.get(), easy_.get());
}

void HttpTransfer::WaitForHead() {
  while (!headComplete_ && !ended_) Step();
  if (headComplete_) return;
  if (result_ != CURLE_OK) Fail();
  throw HttpError(Reason::Broken, "no HTTP answer from " + host_);
}

std::size_t HttpTransfer::Read(std::span<std::byte> into) {
  while (taken_ == waiting_.size()) {
    waiting_.clear();
    taken_ = 0;
    // What came before a failure is handed out first; only when it is used up does the failure
    // throw.
    if (ended_ && result_ != CURLE_OK) Fail();
    if (ended_) return 0;
    // Resuming may deliver the held piece at once, inside this call, so `Step` runs only when
    // there is still nothing; otherwise it could wait for more while bytes lie ready.
    if (std::exchange(paused_, false)) curl_easy_pause(easy_.get(), CURLPAUSE_CONT);
    if (waiting_.empty()) Step();
  }
  const std::size_t count = std::min(into.size(), waiting_.size() - taken_);
  std::memcpy(into.data(), waiting_.data() + taken_, count);
  taken_ += count;
  return count;
}

void HttpTransfer::Step() {
  const std::stop_callback wake(stop_, [this] { curl_multi_wakeup(multi_.get()); });
  const auto before = arrivals_;
  curl_off_t sent = 0;
  auto quietSince = Clock::now();
  while (true) {
    if (stop_.stop_requested()) throw HttpError(Reason::Cancelled, "cancelled");
    int running = 0;
    curl_multi_perform(multi_.get(), &running);
    TakeResult();
    if (ended_ || arrivals_ != before) return;

    // The time to connect has a limit of its own, and sending counts as life.
    const auto now = Clock::now();
    curl_off_t connected = 0, sentNow = 0;
    curl_easy_getinfo(easy_.get(), CURLINFO_PRETRANSFER_TIME_T, &connected);
    curl_easy_getinfo(easy_.get(), CURLINFO_SIZE_UPLOAD_T, &sentNow);
    // Until the connection stands, and whenever the sent count has changed, the quiet time starts
    // anew, so `readTimeOut_` measures only silence after that. `until_` holds throughout.
    if (connected == 0 || sentNow != std::exchange(sent, sentNow)) quietSince = now;
    const auto limit = std::min(until_, quietSince + readTimeOut_);
    if (now >= limit) throw HttpError(Reason::TimeOut, "no answer in time from " + host_);
    // Rounded up, since 0.4 ms cut to 0 would make the loop spin until the limit.
    const auto left = std::chrono::ceil<milliseconds>(limit - now);
    curl_multi_poll(multi_.get(), nullptr, 0,
                    static_cast<int>(std::min(left, milliseconds(1000)).count()), nullptr);
  }
}

void HttpTransfer::TakeHeadLine(std::string_view line) {
  ++arrivals_;
  line = Trim(line);
  if (line.starts_with("HTTP/")) {
    // For "HTTP/1.1 404 Not Found" `code` starts at the blank: its first four characters hold 404,
    // the rest is the text. The `min` keeps a line without a blank from throwing in `substr`.
    const auto code = line.substr(std::min(line.find(' '), line.size()));
    status_ = ParseInteger(code.substr(0, 4)).value_or(0);
    statusText_ = Trim(code.substr(std::min<std::size_t>(4, code.size())));
    headers_.clear();
  } else if (line.empty()) {
    headComplete_ = status_ >= 200;  // below: another head follows
  } else {
    const auto colon = std::min(line.find(':'), line.size());
    headers_.emplace_back(Trim(line.substr(0, colon)),
                          Trim(line.substr(std::min(colon + 1, line.size()))));
  }
}

bool HttpTransfer::TakeBody(ByteView part) {
  // Checked before taking, so the buffer may pass the limit by one piece, and an empty one never
  // refuses, which lets `Read` get on.
  if (waiting_.size() >= MostWaiting) {
    paused_ = true;
    return false;
  }
  ++arrivals_;
  waiting_.insert(waiting_.end(), part.begin(), part.end());
  return true;
}

void HttpTransfer::TakeResult() {
  int others = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &others)) {
    if (message->msg != CURLMSG_DONE) continue;
    ended_ = true;
    result_ = message->data.result;
  }
}

void HttpTransfer::Fail() const {
  const std::string text = error_[0] ? error_ : curl_easy_strerror(result_);
  switch (result_) {
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_SSL_ISSUER_ERROR:
      throw HttpError(Reason::NotTrusted, text);
    case CURLE_OPERATION_TIMEDOUT:
      throw HttpError(Reason::TimeOut, text);
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
      throw HttpError(Reason::NoAnswer, text);
    default:
      throw HttpError(Reason::Broken, text);
  }
}

}  // namespace engine
