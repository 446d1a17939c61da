#pragma once

#include <filesystem>
#include <string>

namespace engine {

struct PhoneIdentity {
  bool onPhone = false;
  int apiLevel = 0;
  std::string appVersion;
  std::string deviceId;  // made once at random, and stored
  std::string model, system, memory, graphics;
};

struct PhoneFolders {
  std::filesystem::path persistent;  // what must stay: settings, game files
  std::filesystem::path cache;       // the system may empty it
  std::filesystem::path appData;     // what came with the app; not to be written
  std::filesystem::path temporary;
};

struct ServiceNotice {
  std::string title, text, button, channel;
  bool hunting = false;
  friend bool operator==(const ServiceNotice&, const ServiceNotice&) = default;
};

struct Notice {
  std::string title, body, channel;
  friend bool operator==(const Notice&, const Notice&) = default;
};

// The phone's own numbers.
enum class SoundDevice {
  Earpiece = 1,
  Speaker = 2,
  WiredHeadset = 3,
  WiredHeadphones = 4,
  BluetoothCall = 7,
  BluetoothMusic = 8,
  UsbHeadset = 22,
  BluetoothHeadset = 26,
};

struct CallVolume {
  int index = 3, least = 0, greatest = 5;
};

enum class NetworkKind { None, Mobile, Local };

}  // namespace engine
