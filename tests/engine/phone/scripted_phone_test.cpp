/*
 * Checks a phone that is played by a script: its answers, its events and its timer move on only
 * when Step is given a new time in seconds. Each test gets a fresh folder for what the phone
 * stores, so an identity can outlive one phone object but not the test.
 */
#include "engine/phone/scripted_phone.h"

#include <gmock/gmock.h>
#include <stdexcept>
#include <unistd.h>

#include "engine/platform/files.h"

namespace engine {
namespace {

using std::chrono::milliseconds;
using testing::ElementsAre;

class Phone : public testing::Test {
 protected:
  Phone() {
    std::string name = (std::filesystem::temp_directory_path() / "phone.XXXXXX").string();
    // mkdtemp writes the chosen name over the six X in place, so it needs a buffer it may change.
    // It makes home_ alone; the four folders below it don't exist yet.
    home_ = mkdtemp(name.data());
    folders_ = {home_ / "kept", home_ / "cache", home_ / "app", home_ / "tmp"};
  }
  ~Phone() override { std::filesystem::remove_all(home_); }
  Path home_;
  PhoneFolders folders_;
};

// Every call builds a new phone, so an equal id must have come from the file. Broken content there
// is replaced by a new id instead of being handed out.
TEST_F(Phone, DeviceIdIsMadeOnce) {
  const std::string id = ScriptedPhone(folders_).Identity().DeviceId;
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(ScriptedPhone(folders_).Identity().DeviceId, id);
  WriteFile(folders_.Persistent / "device-id", AsBytes("broken"));
  const std::string next = ScriptedPhone(folders_).Identity().DeviceId;
  EXPECT_EQ(next.size(), 32u);
  EXPECT_NE(next, id);
}

TEST_F(Phone, HasAnIdWhereNothingCanBeWritten) {
  // A plain file stands where a folder would be needed, so nothing can be made below it, whatever
  // rights the user has.
  WriteFile(home_ / "taken", {});
  folders_.Persistent = folders_.Cache = home_ / "taken" / "below";
  EXPECT_EQ(ScriptedPhone(folders_).Identity().DeviceId.size(), 32u);
}

TEST_F(Phone, ScriptSetsAnswersAndRaisesEventsByTime) {
  ScriptedPhone phone(folders_);
  std::vector<std::string> heard;
  const auto paused =
      phone.Paused.Subscribe([&](bool on) { heard.push_back(on ? "paused" : "resumed"); });
  const auto focus =
      phone.FocusChanged.Subscribe([&](bool on) { heard.push_back(on ? "focus" : "no focus"); });
  const auto button = phone.ServiceButton.Subscribe([&] { heard.push_back("button"); });
  // The lines are out of order on purpose: they act by their time, and those with the same time in
  // the order written. A line may end in \r\n, and a model name may hold spaces.
  phone.LoadScript(
      "# a call from outside\n"
      "2 pause true\n2 button\n3 pause false\n"
      "1 battery 0.25\n1 safe-area 0,40,1280,680\r\n1 call-devices 2,26\n1 model Some Phone 5\n");

  // Lines due exactly at the given time are included.
  phone.Step(1);
  EXPECT_EQ(phone.BatteryLevel(), 0.25f);
  EXPECT_EQ(phone.SafeArea(), (Rect{0, 40, 1280, 680}));
  EXPECT_EQ(phone.Identity().Model, "Some Phone 5");
  // The call-devices line decides which devices are accepted.
  EXPECT_TRUE(phone.SetCommunicationDevice(SoundDevice::BluetoothHeadset));
  EXPECT_FALSE(phone.SetCommunicationDevice(SoundDevice::Earpiece));
  EXPECT_TRUE(heard.empty());
  phone.StartService({.Title = "Game", .Text = "Online"});
  phone.Step(10);
  // One long step raises all that has come due, in order. A pause takes the focus first, and it
  // returns after the resumption.
  EXPECT_THAT(heard, ElementsAre("no focus", "paused", "button", "resumed", "focus"));
}

// A script with one bad line changes nothing. The first case begins with a valid battery line, yet
// after the step the level is still negative, as it is when no script has set it.
TEST_F(Phone, RefusesBrokenScriptsWhole) {
  ScriptedPhone phone(folders_);
  const struct {
    const char *Text, *Error;
  } cases[] = {{"1 battery 0.5\n2 fly true", "phone script, line 2: no event is named \"fly\""},
               {"soon pause true", "phone script, line 1: it must begin with a time in seconds"},
               {"1 pause yes", "phone script, line 1: true or false is missing"},
               {"1 safe-area 1,2", "phone script, line 1: 4 numbers are missing"}};
  for (const auto& each : cases) try {
      phone.LoadScript(each.Text);
      ADD_FAILURE() << each.Text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), each.Error);
    }
  phone.Step(5);
  EXPECT_LT(phone.BatteryLevel(), 0);
}

// Setting the timer again with the same interval must not start its wait anew. Steps of 0.25 s up
// to 2.5 s with an interval of 0.5 s give five calls.
TEST_F(Phone, StepTimerKeepsItsPace) {
  ScriptedPhone phone(folders_);
  int steps = 0;
  const auto step = [&] { ++steps; };
  phone.SetStepTimer(step, milliseconds(500));
  for (int i = 1; i <= 10; ++i) {
    phone.Step(i * 0.25);
    phone.SetStepTimer(step, milliseconds(500));
  }
  EXPECT_EQ(steps, 5);
  // After a long gap the timer fires once and doesn't make up for the missed calls.
  phone.Step(100);
  EXPECT_EQ(steps, 6);
  // A timer may be stopped from within its own call.
  phone.SetStepTimer([&] { phone.SetStepTimer(nullptr, milliseconds(0)); }, milliseconds(500));
  phone.Step(101);
  phone.Step(102);
  EXPECT_EQ(steps, 6);
}

// AskMicrophone never answers within the call itself; the next Step does, even if no time has
// passed. The first Step must therefore come before the answer is changed, or both questions would
// be refused.
TEST_F(Phone, AnswersComeLater) {
  ScriptedPhone phone(folders_);
  std::vector<std::string> heard;
  const auto ask = [&] {
    phone.AskMicrophone([&] { heard.push_back("granted"); }, [&] { heard.push_back("refused"); });
  };
  ask();
  EXPECT_TRUE(heard.empty());
  phone.Step(0);
  phone.Answers.MicrophoneGranted = false;
  ask();
  phone.Step(0);
  EXPECT_THAT(heard, ElementsAre("granted", "refused"));
  EXPECT_FALSE(phone.HasMicrophone());
}

// The function given for OpenLink must see http and https addresses alone; the refused ones don't
// reach it.
TEST_F(Phone, OpensWebLinksOnly) {
  std::vector<std::string> opened;
  ScriptedPhone phone(folders_, {.OpenLink = [&](const std::string& address) {
                        opened.push_back(address);
                        return true;
                      }});
  for (const char* bad : {"file:///etc/passwd", "javascript:x", "example.org", "-x", ""})
    EXPECT_FALSE(phone.OpenLink(bad)) << bad;
  EXPECT_TRUE(phone.OpenLink("https://example.org/a?b"));
  EXPECT_THAT(opened, ElementsAre("https://example.org/a?b"));
}

}  // namespace
}  // namespace engine
