/*
 * Opens a TCP or TLS connection with libcurl and then uses it as a plain byte stream. The
 * constructor checks the address, puts an easy handle into a multi handle and drives both until
 * the connection stands, time runs out or a stop is asked for. After that, sending and receiving
 * go through the easy handle without blocking. `State` lives on the heap, so curl's pointer to the
 * error buffer stays valid when the stream is moved.
 */
#include "voice/line/sealed_stream.h"

#include <algorithm>
#include <array>
#include <curl/curl.h>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/address.h"

namespace voice {
namespace {

using Clock = std::chrono::steady_clock;

void Check(CURLcode result) {
  if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
}

// As the library wants it: only its connection is used.
std::string WebAddressOf(std::string_view address) {
  constexpr std::string_view Sealed = "tls://", Plain = "tcp://";
  constexpr std::array<std::string_view, 3> ThisMachine = {"localhost", "127.0.0.1", "::1"};
  const bool sealed = address.starts_with(Sealed);
  if (!sealed && !address.starts_with(Plain))
    throw std::runtime_error("a room's address begins with tls://");
  // Both prefixes are six characters long, so one length cuts off either.
  const auto peer = engine::SplitHostAndPort(address.substr(Sealed.size()), 0);
  if (!peer || peer->Port == 0) throw std::runtime_error("a room's address is tls://host:port");
  if (!sealed && std::ranges::find(ThisMachine, peer->Host) == ThisMachine.end())
    throw std::runtime_error("unsealed, a token goes to this machine only");
  const bool brackets = peer->Host.find(':') != peer->Host.npos;
  return fmt::format("{}://{}{}{}:{}", sealed ? "https" : "http", brackets ? "[" : "", peer->Host,
                     brackets ? "]" : "", peer->Port);
}

}  // namespace

struct SealedStream::State {
  std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> Multi{nullptr, curl_multi_cleanup};
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> Easy{nullptr, curl_easy_cleanup};
  char Error[CURL_ERROR_SIZE] = "";
  std::string Waiting;  // to be sent

  State() = default;
  State(const State&) = delete;
  State& operator=(const State&) = delete;
  // This body runs before the members are destroyed, so the easy handle leaves the multi handle
  // before either is cleaned up, as curl demands.
  ~State() {
    if (Easy && Multi) curl_multi_remove_handle(Multi.get(), Easy.get());
  }

  void Connect(Clock::time_point until, const std::stop_token& stop) {
    // The callback may run on the thread that asks for the stop. `curl_multi_wakeup` is allowed
    // from there, and it ends the poll below at once.
    const std::stop_callback wake(stop, [this] { curl_multi_wakeup(Multi.get()); });
    while (true) {
      if (stop.stop_requested()) throw std::runtime_error("cancelled");
      int running = 0, others = 0;
      curl_multi_perform(Multi.get(), &running);
      while (const CURLMsg* message = curl_multi_info_read(Multi.get(), &others)) {
        if (message->msg != CURLMSG_DONE) continue;
        // With `CURLOPT_CONNECT_ONLY` the transfer counts as done once the connection stands, TLS
        // handshake included.
        if (message->data.result == CURLE_OK) return;
        throw std::runtime_error(Error[0] ? Error : curl_easy_strerror(message->data.result));
      }
      // Looked at once a turn, so the wait can outlast the deadline by about one poll.
      if (Clock::now() >= until) throw std::runtime_error("no answer in time");
      constexpr int Look = 250;  // milliseconds
      curl_multi_poll(Multi.get(), nullptr, 0, Look, nullptr);
    }
  }
};

SealedStream::SealedStream(const std::string& address, const std::string& trustedFile,
                           std::chrono::milliseconds timeOut, const std::stop_token& stop)
    : state_(std::make_unique<State>()) {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  Check(started);
  const std::string web = WebAddressOf(address);
  state_->Multi.reset(curl_multi_init());
  state_->Easy.reset(curl_easy_init());
  if (!state_->Multi || !state_->Easy) throw std::runtime_error("no memory for a connection");
  // `curl_easy_setopt` is variadic and converts nothing, so the values must have exactly the type
  // it expects: 1L and not 1, and a null pointer with its type.
  const auto set = [this](CURLoption option, auto value) {
    Check(curl_easy_setopt(state_->Easy.get(), option, value));
  };
  set(CURLOPT_ERRORBUFFER, state_->Error);
  set(CURLOPT_URL, web.c_str());
  set(CURLOPT_PROXY, "");
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECT_ONLY, 1L);
  set(CURLOPT_SSL_ENABLE_ALPN, 0L);
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(timeOut.count()));
  // Clearing `CURLOPT_CAPATH` as well keeps a built-in certificate directory from adding to the
  // given file.
  if (!trustedFile.empty()) {
    set(CURLOPT_CAINFO, trustedFile.c_str());
    set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
  }
  curl_multi_add_handle(state_->Multi.get(), state_->Easy.get());
  state_->Connect(Clock::now() + timeOut, stop);
}

// Defaulted here, where `State` is complete and can be destroyed. A stream that was moved from has
// no `State` and may only be assigned to or destroyed.
SealedStream::SealedStream(SealedStream&&) noexcept = default;
SealedStream& SealedStream::operator=(SealedStream&&) noexcept = default;
SealedStream::~SealedStream() = default;

void SealedStream::Send(std::string_view text) {
  std::string& waiting = state_->Waiting;
  // New text goes behind what still waits, which keeps the order; an empty text just pushes out
  // the rest.
  waiting += text;
  while (!waiting.empty()) {
    std::size_t sent = 0;
    const CURLcode result =
        curl_easy_send(state_->Easy.get(), waiting.data(), waiting.size(), &sent);
    if (result == CURLE_AGAIN) return;
    Check(result);
    // curl may take only a part: if 60 of 100 bytes went, the other 40 are tried in the next turn.
    waiting.erase(0, sent);
  }
}

std::size_t SealedStream::Receive(std::span<std::byte> into) {
  std::size_t received = 0;
  const CURLcode result = curl_easy_recv(state_->Easy.get(), into.data(), into.size(), &received);
  if (result == CURLE_AGAIN) return 0;
  Check(result);
  // Success with zero bytes is how curl reports an orderly end, so a returned 0 can only mean that
  // nothing has come yet.
  if (received == 0) throw std::runtime_error("the server closed the connection");
  return received;
}

int SealedStream::Socket() const {
  curl_socket_t socket = CURL_SOCKET_BAD;
  Check(curl_easy_getinfo(state_->Easy.get(), CURLINFO_ACTIVESOCKET, &socket));
  return socket;
}

// Gives the address the stream really reached, in the numeric form that `PacketLine` requires.
std::string SealedStream::PeerHost() const {
  const char* host = nullptr;
  Check(curl_easy_getinfo(state_->Easy.get(), CURLINFO_PRIMARY_IP, &host));
  return host ? host : "";
}

}  // namespace voice
