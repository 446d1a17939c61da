/*
 * Turns a request into an answer by running one transfer per address and following redirects
 * itself, so that the next address can be checked and the request adapted before anything is sent
 * there. The constructor stays in its loop until a head arrives that is not to be followed, and
 * keeps that last transfer. Status, headers and body are then read from it, so the rest of the
 * body is still being fetched during `Read`.
 */
#include "engine/platform/http.h"

#include <algorithm>
#include <utility>

#include "engine/platform/address.h"
#include "engine/platform/http_transfer.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

bool IsRedirect(int status) {
  return status == 301 || status == 302 || status == 303 || status == 307 || status == 308;
}

// 301, 302 and 303 turn a post into a plain get without a body; 307 and 308 repeat it as it was.
void PrepareForNext(HttpRequest& request, int status, const WebAddress& from,
                    const WebAddress& next) {
  request.Address = next.Text();
  if (status <= 303) {
    request.Post = false;
    request.Body.clear();
  }
  if (from.Host == next.Host && from.Port == next.Port) return;
  // What proves the player to one host is no other host's business.
  std::erase_if(request.Headers, [](const std::string& header) {
    const auto name = Trim(std::string_view(header).substr(0, header.find(':')));
    return EqualIgnoringCase(name, "Authorization") || EqualIgnoringCase(name, "Cookie");
  });
}

}  // namespace

struct HttpAnswer::Transfer : HttpTransfer {
  using HttpTransfer::HttpTransfer;
};

HttpAnswer::HttpAnswer(const HttpRequest& request, std::stop_token stop) {
  using Clock = std::chrono::steady_clock;
  // Set once before the loop, so all redirects share the one time limit; `max` stands for none.
  auto until = Clock::time_point::max();
  if (request.WholeTimeOut.count() > 0) until = Clock::now() + request.WholeTimeOut;

  HttpRequest now = request;
  auto address = SplitWebAddress(now.Address);
  if (!address) throw HttpError(HttpFailure::BadAddress, "only http and https: " + now.Address);
  for (int followed = 0;; ++followed) {
    transfer_ = std::make_unique<Transfer>(now, until, stop);
    transfer_->WaitForHead();
    const auto location = Header("Location");
    // A redirect without a `Location`, or one past the limit, is itself the answer: with 3
    // allowed, a fourth comes back with its own status.
    if (!IsRedirect(Status()) || !location || followed == request.MostRedirects) return;
    const auto next = FollowFrom(*address, *location);
    if (!next || (address->Secure && !next->Secure))
      throw HttpError(HttpFailure::BadAddress,
                      address->Host + " leads to an address that is not safe to follow");
    PrepareForNext(now, Status(), *address, *next);
    address = next;
  }
}

// Defaulted here, where `Transfer` is complete, since `unique_ptr` must be able to delete it.
HttpAnswer::HttpAnswer(HttpAnswer&&) noexcept = default;
HttpAnswer& HttpAnswer::operator=(HttpAnswer&&) noexcept = default;
HttpAnswer::~HttpAnswer() = default;

int HttpAnswer::Status() const {
  return transfer_->Status();
}
std::string HttpAnswer::StatusText() const {
  return transfer_->StatusText();
}

std::optional<std::string> HttpAnswer::Header(std::string_view name) const {
  for (const auto& [known, value] : transfer_->Headers())
    if (EqualIgnoringCase(known, name)) return value;
  return std::nullopt;
}

std::size_t HttpAnswer::Read(std::span<std::byte> into) {
  return transfer_->Read(into);
}

Bytes HttpAnswer::ReadAll(std::size_t atMost) {
  Bytes body;
  Bytes buffer(1 << 16);
  while (const std::size_t count = Read(buffer)) {
    // `body` never exceeds `atMost`, so the subtraction cannot wrap, whereas `body.size() + count`
    // could for a huge limit.
    if (count > atMost - body.size())
      throw HttpError(HttpFailure::TooLarge,
                      "the answer is larger than " + std::to_string(atMost) + " bytes");
    body.insert(body.end(), buffer.begin(), buffer.begin() + static_cast<std::ptrdiff_t>(count));
  }
  return body;
}

}  // namespace engine
