#pragma once

#include <filesystem>
#include <string>

namespace engine {

struct PhoneIdentity {
  bool OnPhone = false;
  int ApiLevel = 0;
  std::string AppVersion;
  std::string DeviceId;  // made once at random, and stored
  std::string Model, System, Memory, Graphics;
};

struct PhoneFolders {
  std::filesystem::path Persistent;  // what must stay: settings, game files
  std::filesystem::path Cache;       // the system may empty it
  std::filesystem::path AppData;     // what came with the app; not to be written
  std::filesystem::path Temporary;
};

struct ServiceNotice {
  std::string Title, Text, Button, Channel;
  bool Hunting = false;
  friend bool operator==(const ServiceNotice&, const ServiceNotice&) = default;
};

struct Notice {
  std::string Title, Body, Channel;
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
  int Index = 3, Least = 0, Greatest = 5;
};

enum class NetworkKind { None, Mobile, Local };

}  // namespace engine
