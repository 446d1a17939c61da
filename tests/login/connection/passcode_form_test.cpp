/*
 * Tests the form in which a player enters, creates or changes a PIN, and the key that tells the
 * server which device this is. Tried records what a form sends and types a string of keys into it.
 * A form checks its fields on Submit, calls OnSubmit or OnChange if they keep the rules, and then
 * waits, deaf to keys, until Show brings the answer. The key test works on real files in a
 * temporary folder.
 */
#include "login/connection/passcode_form.h"

#include <gmock/gmock.h>

#include "engine/preferences/preferences.h"
#include "login/connection/passcode_device_key.h"
#include "support/temporary_folder.h"

namespace login {
namespace {

using testing::ElementsAre;
using Mode = PasscodeForm::Mode;

// Its callbacks hold this, so a Tried has to stay where it was built: a copy would go on writing
// to the first one.
struct Tried {
  PasscodeForm Form;
  std::vector<std::string> Sent;
  Tried(Mode mode, const PasscodeForm::Rules& rules) {
    Form.OnSubmit = [this](const std::string& pin, bool) { Sent.push_back(pin); };
    // A change is noted as "old>new", to tell it from a single PIN in the same list.
    Form.OnChange = [this](const std::string& current, const std::string& wanted, bool) {
      Sent.push_back(current + ">" + wanted);
    };
    Form.Open(mode, rules);
  }
  // "12|34": the second part goes into the next field.
  void Type(std::string_view keys) {
    for (const char key : keys) key == '|' ? Form.NextField() : Form.Press(key);
    Form.Submit();
  }
};

TEST(PasscodeFormTest, SendsOnlyWhatKeepsTheRules) {
  const PasscodeForm::Rules rules{4, 6, true};
  // With digits alone allowed, letters are passed over and a seventh digit is dropped: "1a2b34567"
  // sends 123456. Of the letters, x takes back the last digit and c clears the field, so
  // "x99c12345x" leaves 1234. The old PIN in a change may be longer than the rules allow, as it
  // was made before and is merely passed on.
  const struct {
    Mode Kind;
    const char* Keys;
    std::vector<std::string> Sent;
    const char* Message;
  } cases[] = {
      {Mode::Enter, "123", {}, "@TVM_PASSCODE_LENGTH|The PIN must be %d to %d characters."},
      {Mode::Enter, "1a2b34567", {"123456"}, ""},
      {Mode::Enter, "x99c12345x", {"1234"}, ""},
      {Mode::Enter, "", {}, ""},
      {Mode::Create, "1234|1235", {}, "@TVM_PASSCODE_MISMATCH|The two PIN codes are not the same."},
      {Mode::Create, "1234|1234", {"1234"}, ""},
      {Mode::Change, "12345678|1234|1234", {"12345678>1234"}, ""},
      {Mode::Change, "1|123|123", {}, "@TVM_PASSCODE_LENGTH|The PIN must be %d to %d characters."},
  };
  for (const auto& [kind, keys, sent, message] : cases) {
    SCOPED_TRACE(keys);
    Tried tried(kind, rules);
    tried.Type(keys);
    EXPECT_EQ(tried.Sent, sent);
    EXPECT_EQ(tried.Form.Message().Text, message);
    // The form waits exactly when something was sent; after a message it can be used at once.
    EXPECT_EQ(tried.Form.IsWaiting(), !sent.empty());
  }
  Tried letters(Mode::Enter, {4, 6, false});
  // The a with dots and the hyphen are dropped, and so is the closing null of the literal, which
  // this loop passes on as well.
  for (const char32_t letter : U"aB1\u00E4-9") letters.Form.Type(letter);
  EXPECT_THAT(letters.Form.Fields(), ElementsAre("aB19"));
}

TEST(PasscodeFormTest, ARefusalLetsThePlayerTryAgain) {
  Tried tried(Mode::Enter, {4, 6, true});
  tried.Type("1234");
  tried.Form.Press('5');  // nothing changes on the way
  tried.Form.Submit();
  EXPECT_EQ(tried.Sent.size(), 1u);
  using Outcome = net::PasscodeReply::Outcome;
  tried.Form.Show({.Result = Outcome::Wrong, .Message = "Wrong"});
  EXPECT_TRUE(tried.Form.IsOpen() && !tried.Form.IsWaiting());
  // A wrong PIN empties the field but leaves the form open, ready for the next try.
  EXPECT_THAT(tried.Form.Fields(), ElementsAre(""));
  EXPECT_EQ(tried.Form.Message().Text, "Wrong");
  tried.Form.Show({.Result = Outcome::DeviceRemembered});
  EXPECT_FALSE(tried.Form.IsOpen());
}

TEST(PasscodeFormTest, TheRulesOfTheGuardStayWithinWhatCanBeSent) {
  const struct {
    int Shortest, Longest;
    // A longest length of 0 or above 32 becomes 32. Where the shortest exceeds the longest it is
    // lowered to it, so 9 and 6 give 6 and 6.
    int Least, Most;
  } cases[] = {{4, 6, 4, 6}, {4, 0, 4, 32}, {4, 33, 4, 32}, {9, 6, 6, 6}};
  for (const auto& [shortest, longest, least, most] : cases) {
    net::PasscodeAsk ask;
    ask.Shortest = static_cast<std::uint8_t>(shortest);
    ask.Longest = static_cast<std::uint8_t>(longest);
    const auto rules = PasscodeForm::Rules::Of(ask);
    EXPECT_EQ(rules.Shortest, least);
    EXPECT_EQ(rules.Longest, most);
  }
}

TEST(PasscodeDeviceKeyTest, IsMadeOnceAndOnlyItsOwnerMayReadIt) {
  const tests::TemporaryFolder folder;
  engine::Preferences stored(folder / "preferences");
  const auto key = PasscodeDeviceKey(folder / "key", stored);
  // The first call wrote the file, and this one has to read the same key back.
  EXPECT_EQ(PasscodeDeviceKey(folder / "key", stored), key);
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(folder / "key").permissions(),
            perms::owner_read | perms::owner_write);

  // With the file unusable, the key comes from the older entry in the preferences. That entry is
  // written as hex digits, so upper case returns as lower case, and it is removed once it has been
  // taken over.
  engine::WriteFile(folder / "key", engine::AsBytes("broken"));
  stored.SetText("tornvale.passcode.device", "000102030405060708090A0B0C0D0E0F");
  EXPECT_EQ(engine::ToHex(PasscodeDeviceKey(folder / "key", stored)),
            "000102030405060708090a0b0c0d0e0f");
  EXPECT_FALSE(stored.Has("tornvale.passcode.device"));
}

}  // namespace
}  // namespace login
