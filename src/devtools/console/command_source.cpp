#include "devtools/console/command_source.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "devtools/console/dev_console.h"

namespace devtools {

CommandSource::~CommandSource() {
  if (file_ >= 0) close(file_);
}

void CommandSource::Read(double now) {
  constexpr double Pause = 0.5;  // after which a line has ended, if not by a line break
  char buffer[4096];
  // At the end of a file, and of a pipe that nobody writes to: nothing now, perhaps more later.
  for (ssize_t count; (count = read(file_, buffer, sizeof buffer)) > 0; readAt_ = now)
    waiting_.append(buffer, static_cast<std::size_t>(count));
  if (!waiting_.empty() && waiting_.back() != '\n' && now >= readAt_ + Pause) waiting_ += '\n';
}

void CommandSource::Tick(double now) {
  if (Path.empty()) return;
  if (file_ < 0) {
    if (now < nextTry_) return;
    nextTry_ = now + 1;
    file_ = open(Path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (file_ < 0) return;
    struct stat kind {};
    pipe_ = fstat(file_, &kind) == 0 && S_ISFIFO(kind.st_mode);
  }
  begun_ = begun_ || pipe_ || console_.IsInWorld();
  if (!begun_) return;
  Read(now);
  for (std::size_t end; (end = waiting_.find('\n')) != std::string::npos; waiting_.erase(0, end + 1))
    lines_.Add(std::string_view(waiting_).substr(0, end));
  lines_.Waits = !pipe_;
  lines_.Step();
}

}  // namespace devtools
