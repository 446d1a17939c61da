/*
 * Turns a text of timed events into calls on a ScriptedPhone. A table leads from an event's name
 * to a reader, which converts the value at once and returns a closure that already holds the
 * result. The closures wait in the phone's queue until its clock reaches their time. So mistakes
 * in a value show while the script loads, not in the middle of a run.
 */
#include <stdexcept>

#include "engine/phone/scripted_phone.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

// A value that doesn't fit throws here, while the script is read.
class Value {
 public:
  explicit Value(std::string_view text) : text_(text) {}

  operator std::string() const { return text_; }
  // Upper and lower case don't matter here, but other words such as "1" or "yes" throw.
  operator bool() const {
    if (!EqualIgnoringCase(text_, "true") && !EqualIgnoringCase(text_, "false"))
      throw std::invalid_argument("true or false is missing");
    return EqualIgnoringCase(text_, "true");
  }
  operator int() const { return Whole<int>(); }
  operator std::int64_t() const { return Whole<std::int64_t>(); }
  operator float() const {
    const auto number = ParseNumber(text_);
    if (!number) throw std::invalid_argument("a number is missing");
    return static_cast<float>(*number);
  }
  operator NetworkKind() const {
    if (text_ == "none") return NetworkKind::None;
    if (text_ == "mobile") return NetworkKind::Mobile;
    if (text_ == "local") return NetworkKind::Local;
    throw std::invalid_argument("none, mobile or local is missing");
  }
  // Numbers, not names: "2,7" gives Speaker and BluetoothCall.
  operator std::vector<SoundDevice>() const {
    std::vector<SoundDevice> devices;
    for (const auto part : Split(text_, ','))
      devices.push_back(static_cast<SoundDevice>(int(Value(part))));
    return devices;
  }
  // Of texts such as "0,40,1280,680".
  std::vector<float> Numbers(std::size_t count) const {
    std::vector<float> numbers;
    // Each part passes through the conversion to float above, so one bad part throws like a single
    // bad value.
    for (const auto part : Split(text_, ',')) numbers.push_back(Value(part));
    if (numbers.size() != count)
      throw std::invalid_argument(std::to_string(count) + " numbers are missing");
    return numbers;
  }

 private:
  template <class Number>
  Number Whole() const {
    const auto number = ParseInteger<Number>(text_);
    if (!number) throw std::invalid_argument("a whole number is missing");
    return *number;
  }
  std::string text_;
};

using Happening = std::function<void(ScriptedPhone&)>;

// Field is a pointer to a member, and its type picks the conversion of Value: BatteryLevel is a
// float, so "0.2" is read as a number. The cast runs while the closure is made; later only the
// finished value is copied. The field changes silently, no event is raised.
template <auto Field>
Happening Answer(const Value& value) {
  using Type = std::remove_reference_t<decltype(std::declval<PhoneAnswers>().*Field)>;
  return [set = static_cast<Type>(value)](ScriptedPhone& phone) { phone.Answers.*Field = set; };
}

// The same for the fields of Identity, which lie one level deeper than a single member pointer
// reaches.
template <auto Field>
Happening IdentityAnswer(const Value& value) {
  using Type = std::remove_reference_t<decltype(std::declval<PhoneIdentity>().*Field)>;
  return [set = static_cast<Type>(value)](ScriptedPhone& phone) {
    phone.Answers.Identity.*Field = set;
  };
}

Happening SafeAreaAnswer(const Value& value) {
  const auto n = value.Numbers(4);
  return [area = Rect{n[0], n[1], n[2], n[3]}](ScriptedPhone& phone) {
    phone.Answers.SafeArea = area;
  };
}

// The field is optional, so the type of the number is named here instead of being taken from the
// field.
Happening FreeBytesAnswer(const Value& value) {
  return [bytes = std::int64_t(value)](ScriptedPhone& phone) { phone.Answers.FreeBytes = bytes; };
}

Happening PictureAnswer(const Value& value) {
  // The file is read while the script loads, so a later change to it doesn't reach the phone.
  return [bytes = ReadFile(std::string(value))](ScriptedPhone& phone) {
    phone.Answers.Picture = bytes;
  };
}

Happening VolumeAnswer(const Value& value) {
  // In the order of CallVolume's fields: index, least, greatest. "3,0,5" is what a new CallVolume
  // holds too.
  const auto n = value.Numbers(3);
  const CallVolume volume{ToInteger<int>(n[0]), ToInteger<int>(n[1]), ToInteger<int>(n[2])};
  return [volume](ScriptedPhone& phone) { phone.Answers.Volume = volume; };
}

// Goes through the phone's own method, not just a field, so that the focus follows and listeners
// hear of it. Focus, Button and Resize below do the same.
Happening Pause(const Value& value) {
  return [paused = bool(value)](ScriptedPhone& phone) { phone.Pause(paused); };
}

Happening Focus(const Value& value) {
  return [focused = bool(value)](ScriptedPhone& phone) { phone.Focus(focused); };
}

// Needs no value; whatever follows the name is ignored.
Happening Button(const Value&) {
  return [](ScriptedPhone& phone) { phone.PressServiceButton(); };
}

Happening Resize(const Value& value) {
  const auto n = value.Numbers(2);
  const int width = ToInteger<int>(n[0]), height = ToInteger<int>(n[1]);
  return [width, height](ScriptedPhone& phone) { phone.SetWindowSize(width, height); };
}

// Names must match exactly, also in case. A new plain field of PhoneAnswers needs just a row here,
// as long as Value converts to its type; others need a reader of their own, like the volume.
constexpr struct {
  std::string_view Name;
  Happening (*Read)(const Value&);
} Events[] = {
    {"pause", Pause},
    {"focus", Focus},
    {"button", Button},
    {"resize", Resize},
    {"on-phone", IdentityAnswer<&PhoneIdentity::OnPhone>},
    {"api-level", IdentityAnswer<&PhoneIdentity::ApiLevel>},
    {"app-version", IdentityAnswer<&PhoneIdentity::AppVersion>},
    {"device-id", IdentityAnswer<&PhoneIdentity::DeviceId>},
    {"model", IdentityAnswer<&PhoneIdentity::Model>},
    {"system", IdentityAnswer<&PhoneIdentity::System>},
    {"memory", IdentityAnswer<&PhoneIdentity::Memory>},
    {"graphics", IdentityAnswer<&PhoneIdentity::Graphics>},
    {"safe-area", SafeAreaAnswer},
    {"keyboard-height", Answer<&PhoneAnswers::KeyboardHeight>},
    {"service-starts", Answer<&PhoneAnswers::ServiceStarts>},
    {"notice-shown", Answer<&PhoneAnswers::NoticeShown>},
    {"has-small-window", Answer<&PhoneAnswers::HasSmallWindow>},
    {"small-window", Answer<&PhoneAnswers::InSmallWindow>},
    {"battery", Answer<&PhoneAnswers::BatteryLevel>},
    {"battery-exempt", Answer<&PhoneAnswers::BatteryExempt>},
    {"microphone", Answer<&PhoneAnswers::Microphone>},
    {"microphone-granted", Answer<&PhoneAnswers::MicrophoneGranted>},
    {"outputs", Answer<&PhoneAnswers::OutputDevices>},
    {"call-devices", Answer<&PhoneAnswers::CommunicationDevices>},
    {"accepts-device", Answer<&PhoneAnswers::AcceptsDevice>},
    {"sound-error", Answer<&PhoneAnswers::SoundError>},
    {"volume", VolumeAnswer},
    {"network", Answer<&PhoneAnswers::Network>},
    {"free-bytes", FreeBytesAnswer},
    {"picture-code", Answer<&PhoneAnswers::PictureCode>},
    {"picture", PictureAnswer},
};

// What throws here or in a reader gets its line number in LoadScript.
Happening ReadEvent(std::string_view name, std::string_view value) {
  for (const auto& event : Events)
    if (event.Name == name) return event.Read(Value(value));
  throw std::invalid_argument("no event is named \"" + std::string(name) + "\"");
}

}  // namespace

void ScriptedPhone::LoadScript(std::string_view text) {
  // Collected first and queued after the last line, so a script with a mistake leaves the phone's
  // queue as it was.
  std::vector<std::pair<double, Happening>> read;
  // Blank lines and notes count too, so the number in an error is the line's place in the text.
  int number = 0;
  for (const auto whole : SplitLines(text)) {
    ++number;
    const auto line = Trim(whole);
    if (line.empty() || line[0] == '#') continue;
    // "3.5 battery 0.2" leaves "battery 0.2", then the name "battery" and the value "0.2". With no
    // space in the line, find gives npos, which substr would reject with an exception; the min
    // makes the rest empty instead, and no event has an empty name.
    const auto rest = Trim(line.substr(std::min(line.find(' '), line.size())));
    const auto name = rest.substr(0, rest.find(' '));
    try {
      const auto seconds = ParseNumber(line.substr(0, line.find(' ')));
      if (!seconds) throw std::invalid_argument("it must begin with a time in seconds");
      // Name and value only point into the text, which need not outlive this call: Value copies
      // what it gets, and the closures own their results.
      read.emplace_back(*seconds, ReadEvent(name, Trim(rest.substr(name.size()))));
    } catch (const std::exception& error) {
      throw std::runtime_error("phone script, line " + std::to_string(number) + ": " +
                               error.what());
    }
  }
  // Lines may stand in any order, since the queue sorts by time; those with the same time happen
  // in the order of the script.
  for (auto& [seconds, happens] : read) At(seconds, std::move(happens));
}

}  // namespace engine
