/*
 * Checks the camera's two jobs: flying along a scripted way before login, and moving between the
 * overview and a chosen character. A script is read into keys sorted by time, and IntroFlight
 * samples a pose between such keys, placed relative to a map frame. The stage tests cover where
 * the characters stand and how SelectCamera moves. SelectCamera keeps its progress between calls,
 * so the order of its steps matters.
 */
#include <gmock/gmock.h>

#include "engine/platform/texts.h"
#include "login/scene/intro_flight.h"
#include "login/scene/select_camera.h"

namespace login {
namespace {

using engine::Vec3;

// Three of these lines become keys. The comment, the line that is one number short and the other
// command are passed over, while suffixes such as 3F, exponents, tabs and the extra word "more"
// are accepted. The keys stand out of order on purpose: 10, 0, 5.5.
constexpr std::string_view Script =
    "// the way over the town\r\n"
    "0 S_CameraInsert 10 3 2 0 0 0 -3F 4.5f 7\r\n"
    "0 S_CameraInsert 0 2 2 10.5f 20 -30 0.1 1e-1 0 more\r\n"
    "0 S_CameraInsert 5 2 2 0 0 0 0 0\r\n"
    "0 S_Sound 5 2 2 0 0 0 0 0 0\r\n"
    "\t0\tS_CameraInsert  5.5 2.9 2 100 20 0 0 0 0\r\n";

engine::Bytes Utf16(std::string_view text, bool marked) {
  engine::Bytes bytes = engine::ToUtf16Le((marked ? "\uFEFF" : "") + std::string(text));
  return bytes;
}

TEST(IntroScriptTest, ReadsTheSameKeysInEveryCode) {
  const engine::ByteView plain = engine::AsBytes(Script);
  // The same script as plain bytes, as UTF-16 with a byte order mark, and as UTF-16 without one.
  // The last loses its two slashes, so its first line is plain words that must be ignored as well.
  for (const engine::Bytes& file : {engine::Bytes(plain.begin(), plain.end()), Utf16(Script, true),
                                    Utf16(Script.substr(2), false)}) {
    const auto keys = ReadIntroScript(file, "way.txt");
    ASSERT_EQ(keys.size(), 3u);
    EXPECT_EQ(keys[0].Local, Vec3(10.5f, 20, -30));
    EXPECT_FLOAT_EQ(keys[0].Yaw, 0.1f);
    EXPECT_EQ(keys[1].Region, (world::RegionPlace{2, 2})) << "regions are cut, not rounded";
    EXPECT_EQ(keys[2].Time, 10) << "in the order of time";
    EXPECT_EQ(keys[2].Pitch, -3);
    EXPECT_EQ(keys[2].Extra, 7);
  }
}

// A single whole key is refused like an empty file, since one point makes no way. 1e39 is too
// large for a float and 4e9 for a 32-bit int, so both must be refused before they are converted.
TEST(IntroScriptTest, RefusesWhatIsNoWay) {
  const struct {
    const char *Script, *Problem;
  } cases[] = {
      {"", "No camera keys in way.txt"},
      {"0 S_CameraInsert 0 2 2 0 0 0 0 0 0", "No camera keys in way.txt"},
      {"0 S_CameraInsert 0 2 2 0 0 x 0 0 0", "Not a number in a camera key: x"},
      {"0 S_CameraInsert 0 2 2 0 0 1e39 0 0 0", "Not a number in a camera key: 1e39"},
      {"0 S_CameraInsert 0 4e9 2 0 0 0 0 0 0", "Not a region in a camera key: 4e9"},
      {"0 S_CameraInsert f 2 2 0 0 0 0 0 0", "Not a number in a camera key: f"},
  };
  for (const auto& [script, problem] : cases) {
    try {
      ReadIntroScript(engine::AsBytes(script), "way.txt");
      // Reached just when nothing was thrown; without it a script that is wrongly accepted would
      // pass unnoticed.
      ADD_FAILURE() << script;
    } catch (const std::exception& error) {
      EXPECT_STREQ(error.what(), problem);
    }
  }
}

TEST(IntroFlightTest, PassesItsKeysAndStaysAtTheLast) {
  // The frame starts at region 2, 2, and a region is 1920 wide. Local x 50 in region 3 therefore
  // lies at 1920 + 50 = 1970, and the last key at 2020.
  const world::MapFrame frame{{2, 2}};
  const IntroFlight flight({{.Time = 0, .Region = {2, 2}, .Local = {0, 10, 0}},
                            {.Time = 4, .Region = {3, 2}, .Local = {0, 10, 0}, .Yaw = 1},
                            {.Time = 4, .Region = {3, 2}, .Local = {50, 10, 0}, .Yaw = 2},
                            {.Time = 8, .Region = {3, 2}, .Local = {100, 10, 0}, .Yaw = 3}});
  EXPECT_EQ(flight.SampleIntroPath(frame, -1).Position, Vec3(0, 10, 0));
  EXPECT_EQ(flight.SampleIntroPath(frame, 4).Position, Vec3(1970, 10, 0)) << "of two at one time";
  for (const float late : {8.0f, 1e9f}) {
    EXPECT_EQ(flight.SampleIntroPath(frame, late).Position, Vec3(2020, 10, 0));
    EXPECT_EQ(flight.SampleIntroPath(frame, late).Yaw, 3);
  }
  // Halfway in time the straight middle would be 960. The wide bounds leave room for a curved way
  // between the keys.
  const float half = flight.SampleIntroPath(frame, 2).Position.x;
  EXPECT_GT(half, 900);
  EXPECT_LT(half, 1100);
}

// At 2.2 the angle stays as given, and the narrower 16:9 gets a larger one. An aspect of 0 gives
// the angle back unchanged.
TEST(IntroFlightTest, ShowsAsMuchFromSideToSideOnNarrowScreens) {
  EXPECT_FLOAT_EQ(FovForAspect(2.2f, 60), 60);
  EXPECT_FLOAT_EQ(FovForAspect(0, 60), 60);
  EXPECT_NEAR(FovForAspect(16 / 9.0f, 60), 70.3f, 0.1f);
}

TEST(StageLayoutTest, GivesEverybodyAPlace) {
  std::vector<StageSlot> slots;
  ComputeSelectSlots(1, false, slots);
  EXPECT_EQ(slots.at(0).Position, StageCentre());
  ComputeSelectSlots(5, false, slots);
  EXPECT_NEAR(slots.at(0).Position.x, 95 - 66 / 5.0f, 1e-3f) << "four stand at fifths";
  EXPECT_EQ(slots.at(4).Position, StageCentre()) << "the fifth begins a row";
  // With true the rows hold seven: x runs from 108 down to 12 in six gaps of 16, and the eighth
  // figure starts a new row 18 further down in z.
  ComputeSelectSlots(8, true, slots);
  EXPECT_EQ(slots.at(0).Position, Vec3(108, StageFloor, 656));
  EXPECT_EQ(slots.at(6).Position, Vec3(12, StageFloor, 656));
  EXPECT_EQ(slots.at(7).Position, Vec3(108, StageFloor, 638));
}

TEST(SelectCameraTest, ComesCloserAndGlidesToWhomTheyChoose) {
  const auto place = [](const CameraPose& pose) { return pose.Position; };
  // Each Step moves the camera on, even inside an EXPECT, so these lines can't be reordered. The
  // five steps of 0.5 finish the approach, and near keeps the last position.
  SelectCamera camera;
  camera.Begin({}, {});
  const Vec3 far = place(camera.Step({}, 0));
  Vec3 near = far;
  for (int i = 0; i < 5; ++i) near = place(camera.Step({}, 0.5f));
  EXPECT_NEAR(far.z - near.z, 40, 0.1f);

  // The glide takes 2 in time and aims at the origin, so after 1 the camera is half as far from it
  // as near was.
  const SelectCamera::Chosen chosen{1, {{0, 0, 0}, ViewRotation(0, 1)}};
  EXPECT_EQ(place(camera.Step(chosen, 0)), near) << "it begins where it was";
  EXPECT_NEAR(glm::length(place(camera.Step(chosen, 1))), glm::length(near) / 2, 0.1f);
  EXPECT_EQ(place(camera.Step(chosen, 1)), Vec3(0));
  EXPECT_EQ(place(camera.Step({}, 0)), Vec3(0)) << "and back in the same way";

  camera.Begin({}, {.OverviewTime = 0});
  EXPECT_EQ(place(camera.Step({}, 9)), far) << "without a time it stays back";
}

}  // namespace
}  // namespace login
