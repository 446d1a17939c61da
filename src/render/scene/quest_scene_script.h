#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/random.h"

namespace render {

// One line of a told scene.
struct SceneCommand {
  enum class Verb : std::uint8_t {
    Wait,
    At,
    Label,
    Also,
    End,
    Camera,
    Move,
    Shake,
    Free,
    Distance,
    Picture,
    NoPicture,
    Caption,
    NoCaption,
    Bars,
    Mode,
    Hide,
    // The rest is for whoever has the world.
    Actor,
    Go,
    Play,
    Gone,
    Effect,
    Sound,
    Unknown,
  };
  Verb What = Verb::Unknown;
  std::vector<std::string> Words;  // of its arguments those that are no numbers, in order
  std::vector<float> Numbers;      // and those that are
  std::string Text;                // the whole line
};

struct QuestSceneFile {
  std::vector<SceneCommand> Commands;
  std::uint32_t Seconds = 0;  // how long it may last; 0: it doesn't say
};
// One command a line, its words parted by blanks; what follows "//" is a note.
QuestSceneFile ParseQuestScript(std::string_view text);

// Tells a scene: runs its commands by the clock, and knows what shows at this moment. Knows neither
// world nor interface: what it can't do itself it asks of its host.
class QuestSceneScript {
 public:
  struct CameraRecord {
    std::uint16_t Region = 0;  // 0: the origin of the loaded world
    engine::Vec3 Place{0};
    engine::Vec3 Angles{0};  // pitch, yaw, roll; radians
    float Distance = 0;      // back from the place
  };
  // Places are those of a screen 768 units high, however broad it is.
  struct Shown {
    enum class Anchor : std::uint8_t { Left, Middle, Right };
    std::string Name;
    Anchor From = Anchor::Left;
    engine::Rect At;
    engine::Rect On(float virtualWidth) const;
  };
  struct Fading {
    float Now = 0, From = 0, Goal = 0;
    double Start = 0, Length = 0;  // ms
    void Turn(float goal, double clock, double length);
    void Follow(double clock);
  };
  struct Picture : Shown {
    std::string Path;
    Fading Alpha;  // 0 to 255
    bool Leaves = false;
  };
  struct Caption : Shown {
    std::string Text;
    std::uint8_t Size = 0;  // a code
    std::uint32_t Color = 0xFFFFFF;
  };
  static constexpr std::uint8_t SceneMode = 1, HidesOthers = 2, OnlyTold = 4;  // of its mode

  QuestSceneScript(std::vector<SceneCommand> commands, std::uint32_t seed);

  std::function<std::string(std::string_view key)> FindText;
  std::function<bool(const SceneCommand&)> Host;  // false: it couldn't
  std::function<void(const std::string&)> Log;

  void Advance(double seconds);

  double Clock() const { return clock_; }  // ms
  bool Running() const { return !blocks_.empty(); }
  bool Ended() const { return blocks_.empty(); }
  std::uint8_t Mode() const { return mode_; }
  bool HidesBody() const { return hidesBody_; }
  bool ControlsCamera() const { return controlsCamera_; }
  const CameraRecord& Camera() const { return camera_; }
  engine::Vec2 Shift() const { return shift_; }  // right and up
  bool AsksForDistance() const { return asksForDistance_; }
  float Distance() const { return distance_; }
  const std::vector<Picture>& Pictures() const { return pictures_; }
  const std::vector<Caption>& Captions() const { return captions_; }
  float BarHeight() const { return bars_.Now; }
  const std::vector<std::string>& NotPlayed() const { return notPlayed_; }

 private:
  struct Block {
    std::size_t Next = 0;
    double Until = 0;  // ms; it waits for that
  };
  bool Do(Block& block, const SceneCommand& command);  // false: the block ends
  void Keep(const SceneCommand& command);              // as not played
  std::size_t FindLabel(std::string_view name) const;
  void TakeCamera(const SceneCommand& command, bool eased);
  void ShowPicture(const SceneCommand& command);
  void ShowCaption(const SceneCommand& command);
  void Follow();

  std::vector<SceneCommand> commands_;
  engine::Random dice_;
  std::vector<Block> blocks_;
  double clock_ = 0, due_ = 0;  // ms; of the command that runs
  std::uint8_t mode_ = 0;
  bool hidesBody_ = false, controlsCamera_ = false, asksForDistance_ = false;
  CameraRecord camera_, from_, goal_;
  double moveStart_ = 0, moveLength_ = 0;
  double shakeEnd_ = 0, shakeNext_ = 0;
  float shake_ = 0, distance_ = 0;
  engine::Vec2 shift_{0};
  std::vector<Picture> pictures_;
  std::vector<Caption> captions_;
  Fading bars_;
  std::vector<std::string> notPlayed_;
};

}  // namespace render
