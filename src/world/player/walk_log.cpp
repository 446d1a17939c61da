/*
 * Writes what the own character does to two places: slow frames and arrow keys go to the game log,
 * and while WalkLogOn is set, regular lines on place, clip and mount go to a file. Callers may
 * call each frame, since Step and TellArrows hold back repeats by the times they keep. The file is
 * opened at the first line written and stays open.
 */
#include "world/player/walk_log.h"

#include <fcntl.h>
#include <filesystem>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "world/body/body_model.h"
#include "world/terrain/view_state.h"

namespace world {

namespace {

constexpr double Every = 0.25, ArrowsEvery = 0.5;
constexpr float SlowFrame = 0.1f;

// Others may write into that folder too: no link is followed, and only a file of our own is taken.
std::FILE* OpenOwnFile() {
  std::error_code problem;
  const auto folder = std::filesystem::temp_directory_path(problem);
  if (problem) return nullptr;
  // With O_NOFOLLOW a symbolic link under this name makes the call fail, and O_NONBLOCK keeps it
  // from waiting on a pipe. The mode counts only for a new file, hence the fchmod below.
  const int file = open((folder / "tornvale_walklog.txt").c_str(),
                        O_WRONLY | O_CREAT | O_APPEND | O_NOFOLLOW | O_CLOEXEC | O_NONBLOCK, 0600);
  struct stat about {};
  if (file < 0) return nullptr;
  // Asks about the open descriptor rather than the path, so the file checked is the one written
  // to. A link count of one rules out a second name for some other file. The fstat must come
  // first, as it fills what the rest reads.
  const bool ours = fstat(file, &about) == 0 && S_ISREG(about.st_mode) &&
                    about.st_uid == geteuid() && about.st_nlink == 1 && fchmod(file, 0600) == 0;
  std::FILE* stream = ours ? fdopen(file, "a") : nullptr;
  // Once fdopen succeeds the stream owns the descriptor; in the other cases it has to be closed
  // here.
  if (!stream) close(file);
  return stream;
}

int ClipNumber(const BodyModel& body) {
  const auto clip = body.LastPlayed();
  return clip ? static_cast<int>(*clip) : -1;
}

// Of whoever rides: what carries him, and where he sits on it.
std::string MountText(const BodyModel* rider, float speed) {
  const BodyModel* mount = rider ? rider->AttachedTo.Get() : nullptr;
  if (!mount) return {};
  const engine::Vec3 seat = rider->Root().Position() - mount->Root().Position();
  return fmt::format(" mount {} seat {:.1f},{:.1f},{:.1f} speed {:.1f}", ClipNumber(*mount), seat.x,
                     seat.y, seat.z, speed);
}

}  // namespace

void WalkLog::Step(const Moment& moment, double now, float frameSeconds) {
  const bool seen = !View || View->IsSeen();
  // At most one such line a second; without a View the character counts as seen.
  if (seen && moment.Moves && frameSeconds > SlowFrame && now >= slowLogged_ + 1) {
    slowLogged_ = now;
    engine::LogGame(fmt::format("Slow frame while walking: {:.0f} ms{}", frameSeconds * 1000,
                                moment.GroundLoads ? " (ground still loading)" : ""));
  }
  if (!WalkLogOn || now < nextAt_) return;
  nextAt_ = now + Every;
  Write(moment, now);
}

void WalkLog::TellArrows(const Arrows& held, float heading, engine::Vec3 at, double now) {
  const bool changed = held != arrows_;
  // Keys held unchanged are told again every half second, and no keys at all only once, at the
  // moment of release.
  if (!changed && (held == Arrows{} || now < nextArrows_)) return;
  arrows_ = held;
  nextArrows_ = now + ArrowsEvery;
  const std::string keys = fmt::format("{}{}{}", held.Turn < 0 ? "Left " : "",
                                       held.Turn > 0 ? "Right " : "", held.Ahead ? "Up " : "");
  const char* state = held.Ahead ? "walks" : held.Turn != 0 ? "turns" : "stands";
  engine::LogGame(changed ? fmt::format("ARROWS {}-> {} heading {:.1f}", keys, state, heading)
                          : fmt::format("ARROWS state {}heading {:.1f} at {:.1f},{:.1f} "
                                        "angleWalk {} turning {}",
                                        keys, heading, at.x, at.z, engine::TruthText(held.Ahead),
                                        engine::TruthText(held.Turn != 0)));
}

void WalkLog::Write(const Moment& moment, double now) {
  // There is one attempt only: if it fails, file_ stays empty and later calls return at the next
  // line.
  if (!std::exchange(opened_, true)) file_.reset(OpenOwnFile());
  if (!file_) return;
  using engine::TruthText;
  const std::string line = fmt::format(
      "{:.2f} game {:.2f},{:.2f} y {:.1f} moving {} run {} order {} clip {}{}\n", now,
      moment.Game.x, moment.Game.y, moment.Height, TruthText(moment.Moves), TruthText(moment.Runs),
      TruthText(moment.HasOrder), moment.Body ? ClipNumber(*moment.Body) : -1,
      MountText(moment.Body, moment.Speed));
  std::fwrite(line.data(), 1, line.size(), file_.get());
  // Flushed at each line, so that the lines so far are in the file even when the program ends
  // abruptly.
  std::fflush(file_.get());
}

}  // namespace world
