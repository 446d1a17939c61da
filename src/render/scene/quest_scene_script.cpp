/*
 * Reads a scene's text into commands and plays them against a clock in milliseconds.
 * ParseQuestScript checks each line against a table, so that Do may index the arguments without
 * looking. QuestSceneScript runs one or more blocks, each a position in the shared command list
 * with the time until which it waits. Advance first runs whatever is due in each block, then
 * Follow works out camera, shake, fades and bars for the present clock. Commands that nobody can
 * carry out are kept as not played.
 */
#include "render/scene/quest_scene_script.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/platform/hex_numbers.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/platform/words.h"

namespace render {
namespace {

using Verb = SceneCommand::Verb;
using engine::Vec3;

constexpr float Radians = 3.14159265f / 180;

// What a command takes: words, numbers, colours as six hex digits. "?" begins what may be left out.
struct Row {
  std::string_view Name;
  Verb What;
  std::string_view Takes;
};
// The letters fix the indices used later. Words and numbers are counted apart, and a colour counts
// as a number: in a caption's "wwnnnnncw" the colour is Numbers[5] and the last word is Words[2].
constexpr Row Rows[] = {
    {"wait", Verb::Wait, "n"},
    {"at", Verb::At, "n"},
    {"label", Verb::Label, "w"},
    {"also", Verb::Also, "w"},
    {"end", Verb::End, ""},
    {"camera", Verb::Camera, "nnnnnnnn"},
    {"move", Verb::Move, "nnnnnnnn"},
    {"shake", Verb::Shake, "nn"},
    {"free", Verb::Free, ""},
    {"distance", Verb::Distance, "n"},
    {"picture", Verb::Picture, "wwnnnnnw"},
    {"nopicture", Verb::NoPicture, "wn"},
    {"caption", Verb::Caption, "wwnnnnncw"},
    {"nocaption", Verb::NoCaption, "w"},
    {"bars", Verb::Bars, "nn"},
    {"mode", Verb::Mode, "n"},
    {"hide", Verb::Hide, "n"},
    {"actor", Verb::Actor, "wwnnnnn"},
    {"go", Verb::Go, "wnnn"},
    {"play", Verb::Play, "wn"},
    {"gone", Verb::Gone, "w"},
    {"effect", Verb::Effect, "ww"},
    {"sound", Verb::Sound, "w?w"},
};

// Farther than any world, and still exact in a float.
constexpr double Greatest = 1 << 24;

bool TakeArgument(SceneCommand& command, char kind, std::string_view word) {
  if (kind == 'w') {
    command.Words.emplace_back(word);
    return true;
  }
  if (kind == 'c') {
    const auto color = engine::ParseHex<std::uint32_t>(word);
    // Up to 24 bits a float holds whole numbers exactly, so ShowCaption gets the same colour back.
    if (!color || *color > 0xFFFFFF) return false;
    command.Numbers.push_back(static_cast<float>(*color));
    return true;
  }
  const auto number = engine::ParseNumber(word);
  // Written as a negation so that NaN, which fails every comparison, is refused too.
  if (!number || !(std::fabs(*number) <= Greatest)) return false;
  command.Numbers.push_back(static_cast<float>(*number));
  return true;
}

// Needs at least one word. An unknown name, a missing or unreadable argument or a word too many
// leaves the verb at Unknown, with the text kept for the list of what wasn't played.
SceneCommand CommandOf(std::string_view line, const std::vector<std::string_view>& words) {
  SceneCommand command;
  command.Text = line;
  const auto* const row = std::ranges::find(Rows, words[0], &Row::Name);
  if (row == std::end(Rows)) return command;
  std::size_t next = 1;
  bool needed = true;
  for (const char kind : row->Takes) {
    if (kind == '?') {
      needed = false;
      continue;
    }
    if (next == words.size() && !needed) break;
    if (next == words.size() || !TakeArgument(command, kind, words[next++])) return command;
  }
  if (next == words.size()) command.What = row->What;
  return command;
}

// In place of one of that name.
template <class Part>
Part& PutAnew(std::vector<Part>& parts, const SceneCommand& command) {
  using Anchor = QuestSceneScript::Shown::Anchor;
  // The new part goes to the end of the list, not to the place of the old one, and starts afresh,
  // without its fade.
  std::erase_if(parts, [&command](const Part& one) { return one.Name == command.Words[0]; });
  Part& part = parts.emplace_back();
  part.Name = command.Words[0];
  part.From = command.Words[1] == "c"   ? Anchor::Middle
              : command.Words[1] == "r" ? Anchor::Right
                                        : Anchor::Left;
  part.At = {command.Numbers[0], command.Numbers[1], command.Numbers[2], command.Numbers[3]};
  return part;
}

// Starts and ends at rest: a quarter of the time gives 0.0625 * 2.5, about 0.16 of the way, and
// half the time gives half.
float Eased(float part) {
  return part * part * (3 - 2 * part);
}

}  // namespace

QuestSceneFile ParseQuestScript(std::string_view text) {
  constexpr double Longest = 24 * 3'600;
  QuestSceneFile scene;
  for (std::string_view line : engine::Split(text, '\n')) {
    line = engine::Trim(line.substr(0, line.find("//")));
    const auto words = engine::WordsOf(line);
    if (words.empty()) continue;
    if (words[0] == "length" && words.size() == 2) {
      const double seconds = engine::ParseNumber(words[1]).value_or(0);
      // Capped at a day, so the cast always fits; what is negative or no number becomes 0. A later
      // length line replaces an earlier one.
      scene.Seconds = static_cast<std::uint32_t>(seconds > 0 ? std::min(seconds, Longest) : 0);
    } else {
      scene.Commands.push_back(CommandOf(line, words));
    }
  }
  return scene;
}

// The x is an offset from the anchor: -100 from the middle of a width of 1366 lands at 583. From
// the right edge it must be negative to be on the screen.
engine::Rect QuestSceneScript::Shown::On(float virtualWidth) const {
  const float from = From == Anchor::Left     ? 0
                     : From == Anchor::Middle ? virtualWidth / 2
                                              : virtualWidth;
  return {from + At.x, At.y, At.width, At.height};
}

// Starts from the value of the moment, so a fade that is turned round midway doesn't jump. A
// length of 0 reaches the goal at once.
void QuestSceneScript::Fading::Turn(float goal, double clock, double length) {
  From = Now;
  Goal = goal;
  Start = clock;
  Length = length;
  Follow(clock);
}

void QuestSceneScript::Fading::Follow(double clock) {
  const double part = Length > 0 ? std::clamp((clock - Start) / Length, 0.0, 1.0) : 1;
  Now = std::lerp(From, Goal, static_cast<float>(part));
}

QuestSceneScript::QuestSceneScript(std::vector<SceneCommand> commands, std::uint32_t seed)
    : commands_(std::move(commands)), dice_(seed), blocks_{{}} {}

void QuestSceneScript::Advance(double seconds) {
  constexpr int MostInAFrame = 1'000;
  clock_ += std::max(0.0, seconds) * 1'000;
  int done = 0;
  // A block may begin others, which stand behind it then.
  for (std::size_t i = 0; i < blocks_.size();) {
    // A copy, since Do may append to `blocks_` and so move its elements; it is written back below
    // if the block goes on.
    Block block = blocks_[i];
    bool goes = true;
    while (goes && block.Until <= clock_) {
      goes = block.Next < commands_.size() && Do(block, commands_[block.Next++]);
      // Counted over all blocks of this call. Blocks that begin each other without waiting would
      // otherwise never let the loop end.
      if (++done <= MostInAFrame) continue;
      if (Log) Log("a scene turns round and round, and ends");
      return blocks_.clear();
    }
    if (goes)
      blocks_[i++] = block;
    else
      blocks_.erase(blocks_.begin() + static_cast<std::ptrdiff_t>(i));
  }
  // Runs even when no block is left, so fades and camera moves still finish after the last
  // command.
  Follow();
}

void QuestSceneScript::Keep(const SceneCommand& command) {
  // A line that comes round again is listed once.
  if (std::ranges::find(notPlayed_, command.Text) == notPlayed_.end())
    notPlayed_.push_back(command.Text);
}

// The first label of that name wins; the size of the list means there is none.
std::size_t QuestSceneScript::FindLabel(std::string_view name) const {
  const auto found = std::ranges::find_if(commands_, [name](const SceneCommand& command) {
    return command.What == Verb::Label && command.Words[0] == name;
  });
  return static_cast<std::size_t>(found - commands_.begin());
}

bool QuestSceneScript::Do(Block& block, const SceneCommand& command) {
  // Of when it was due, so that a slow frame delays nothing.
  due_ = block.Until;
  const std::vector<float>& numbers = command.Numbers;
  const auto named = [&command](const Shown& one) { return one.Name == command.Words[0]; };
  switch (command.What) {
    case Verb::Wait:
      // Added to the due time, not to the clock: a wait of 500 that was due at 1000 but runs at
      // 1040 still ends at 1500.
      block.Until += std::max(0.0f, numbers[0]);
      break;
    case Verb::At:
      // A time already past doesn't take the block back.
      block.Until = std::max<double>(block.Until, numbers[0]);
      break;
    case Verb::Label:
      break;
    case Verb::Also:
      if (const std::size_t label = FindLabel(command.Words[0]); label < commands_.size())
        blocks_.push_back({label, block.Until});
      else
        Keep(command);
      break;
    case Verb::End:
      return false;
    case Verb::Camera:
      TakeCamera(command, false);
      break;
    case Verb::Move:
      TakeCamera(command, true);
      break;
    case Verb::Shake:
      shakeEnd_ = due_ + numbers[0];
      shakeNext_ = due_;
      // Without its sign, so that the range from -shake_ to shake_ in Follow is in order.
      shake_ = std::fabs(numbers[1]);
      break;
    case Verb::Free:
      controlsCamera_ = false;
      break;
    case Verb::Distance:
      distance_ = numbers[0];
      asksForDistance_ = true;
      break;
    case Verb::Picture:
      ShowPicture(command);
      break;
    case Verb::NoPicture:
      for (Picture& picture : pictures_)
        if (named(picture)) {
          picture.Alpha.Turn(0, due_, numbers[0]);
          // Only marked here, as it has to stay while it fades; Follow removes it once its alpha
          // is down to 0.
          picture.Leaves = true;
        }
      break;
    case Verb::Caption:
      ShowCaption(command);
      break;
    case Verb::NoCaption:
      std::erase_if(captions_, named);
      break;
    case Verb::Bars:
      bars_.Turn(std::max(0.0f, numbers[0]), due_, numbers[1]);
      break;
    case Verb::Mode:
      mode_ = static_cast<std::uint8_t>(std::clamp(numbers[0], 0.0f, 255.0f));
      break;
    case Verb::Hide:
      hidesBody_ = numbers[0] != 0;
      break;
    default:
      // Unknown commands don't reach the host, which may therefore trust the number of arguments.
      if (command.What == Verb::Unknown || !Host || !Host(command)) Keep(command);
  }
  return true;
}

// The first number is the region for a cut, but the duration for an eased move, which stays in the
// present region and needs a camera already under control. Its angles take the nearer turn: from
// 350 to 10 degrees the difference of -340 becomes 20, so the goal is 370.
void QuestSceneScript::TakeCamera(const SceneCommand& command, bool eased) {
  const std::vector<float>& numbers = command.Numbers;
  if (eased && !controlsCamera_) return Keep(command);
  CameraRecord record{.Region = camera_.Region,
                      .Place = {numbers[1], numbers[2], numbers[3]},
                      .Angles = Vec3(numbers[4], numbers[5], numbers[6]) * Radians,
                      .Distance = numbers[7]};
  if (!eased) {
    constexpr float Regions = std::numeric_limits<std::uint16_t>::max();
    record.Region = static_cast<std::uint16_t>(std::clamp(numbers[0], 0.0f, Regions));
  } else {
    // The short way round.
    for (int i = 0; i < 3; ++i)
      record.Angles[i] =
          camera_.Angles[i] + std::remainder(record.Angles[i] - camera_.Angles[i], 360 * Radians);
  }
  controlsCamera_ = true;
  // Set at once, because a move due in the same call takes `camera_` as its start before Follow
  // has run.
  if (!eased) camera_ = record;
  from_ = eased ? camera_ : record;
  goal_ = record;
  moveStart_ = due_;
  moveLength_ = eased ? numbers[0] : 0;
}

void QuestSceneScript::ShowPicture(const SceneCommand& command) {
  Picture& picture = PutAnew(pictures_, command);
  picture.Path = engine::ToLower(command.Words[2]);
  std::ranges::replace(picture.Path, '\\', '/');
  picture.Alpha.Turn(255, due_, command.Numbers[4]);
}

void QuestSceneScript::ShowCaption(const SceneCommand& command) {
  Caption& caption = PutAnew(captions_, command);
  // Clamped first, since casting a float that doesn't fit the byte is undefined.
  caption.Size = static_cast<std::uint8_t>(std::clamp(command.Numbers[4], 0.0f, 255.0f));
  caption.Color = static_cast<std::uint32_t>(command.Numbers[5]);
  if (FindText) caption.Text = FindText(command.Words[2]);
}

void QuestSceneScript::Follow() {
  constexpr double Shaking = 50;  // ms from one place to the next
  // A cut has a length of 0 and so stands at its goal straight away, without a division by zero.
  const double part =
      moveLength_ > 0 ? std::clamp((clock_ - moveStart_) / moveLength_, 0.0, 1.0) : 1;
  const float eased = Eased(static_cast<float>(part));
  camera_.Region = goal_.Region;
  camera_.Place = from_.Place + (goal_.Place - from_.Place) * eased;
  camera_.Angles = from_.Angles + (goal_.Angles - from_.Angles) * eased;
  camera_.Distance = std::lerp(from_.Distance, goal_.Distance, eased);
  if (clock_ >= shakeEnd_) {
    shift_ = {0, 0};
  } else if (clock_ >= shakeNext_) {
    // A new shift comes at most every 50 ms, so a higher frame rate doesn't make the shaking
    // faster; between two the last one holds.
    shakeNext_ = clock_ + Shaking;
    shift_ = {dice_.Float(-shake_, shake_), dice_.Float(-shake_, shake_)};
  }
  for (Picture& picture : pictures_) picture.Alpha.Follow(clock_);
  // Both conditions are needed: a picture that has just begun to fade in has an alpha of 0 as
  // well.
  std::erase_if(pictures_, [](const Picture& one) { return one.Leaves && one.Alpha.Now <= 0; });
  bars_.Follow(clock_);
}

}  // namespace render
