/*
 * Carries packets between two processes as a head of six bytes, four for the body's length and two
 * for the opcode, with the body behind it. Send only gathers bytes; they are written when Await
 * needs more input, or when the Pipe is destroyed. What has come beyond one message stays in the
 * buffer for the next Take.
 */
#include "dice/pipe.h"

#include <algorithm>
#include <csignal>
#include <fcntl.h>
#include <stdexcept>
#include <unistd.h>

#include "engine/platform/bytes.h"

namespace dice {
namespace {

constexpr std::size_t HeadLength = 6, AtOnce = 4096;

}  // namespace

Pipe::~Pipe() {
  // A Pipe that was moved from holds -1 and has nothing to send or close.
  if (in_ < 0) return;
  Flush();
  close(in_);
  close(out_);
}

void Pipe::Send(const net::Packet& message) {
  const engine::Bytes& body = message.GetBytes();
  const std::size_t at = sent_.size();
  sent_.resize(at + HeadLength);
  engine::StoreLittle(sent_.data() + at, static_cast<std::uint32_t>(body.size()));
  engine::StoreLittle(sent_.data() + at + 4, message.Opcode());
  sent_.insert(sent_.end(), body.begin(), body.end());
}

void Pipe::Flush() {
  for (std::size_t gone = 0; gone < sent_.size();) {
    const ssize_t count = write(out_, sent_.data() + gone, sent_.size() - gone);
    if (count <= 0) break;  // it has ended, which whoever takes learns
    gone += static_cast<std::size_t>(count);
  }
  sent_.clear();
}

bool Pipe::Await(std::size_t length) {
  while (come_.size() - read_ < length) {
    // Written before the read blocks: the other process may be waiting for just this, and then
    // both would wait for ever.
    Flush();
    come_.erase(come_.begin(), come_.begin() + static_cast<std::ptrdiff_t>(read_));
    read_ = 0;
    const std::size_t before = come_.size();
    come_.resize(before + std::max(length, AtOnce));
    const ssize_t count = read(in_, come_.data() + before, come_.size() - before);
    come_.resize(before + static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
    if (count <= 0) return false;
  }
  return true;
}

std::optional<net::Packet> Pipe::Take() {
  if (!Await(HeadLength)) return std::nullopt;
  const auto length = engine::LoadLittle<std::uint32_t>(come_.data() + read_);
  if (!Await(HeadLength + length)) return std::nullopt;
  // The head is looked up only now, since the second Await may have shifted or reallocated the
  // buffer.
  const std::byte* const head = come_.data() + read_;
  net::Packet message(engine::LoadLittle<std::uint16_t>(head + 4), false, false,
                      engine::Bytes(head + HeadLength, head + HeadLength + length));
  message.Lock();
  read_ += HeadLength + length;
  return message;
}

std::pair<Pipe, Pipe> JoinedPipes() {
  // Ignored, so that writing to a process that has ended gives an error in Flush instead of
  // killing this one.
  std::signal(SIGPIPE, SIG_IGN);  // who has ended is found by whoever waits for him
  int there[2], back[2];
  if (pipe2(there, O_CLOEXEC) != 0 || pipe2(back, O_CLOEXEC) != 0)
    throw std::runtime_error("No pipe for another player");
  return {Pipe(back[0], there[1]), Pipe(there[0], back[1])};
}

}  // namespace dice
