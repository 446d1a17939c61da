#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/phone/phone_layer.h"

namespace engine {

// What the phone answers. Free to change at any time.
struct PhoneAnswers {
  PhoneIdentity identity;
  PhoneFolders folders;
  Vec2 screenSize{1280, 720};    // where the desktop doesn't tell the truth
  std::optional<Rect> safeArea;  // none: the whole screen
  float keyboardHeight = 0;
  bool serviceStarts = true;
  bool noticeShown = true;
  bool hasSmallWindow = false, inSmallWindow = false;
  float batteryLevel = -1;
  bool batteryExempt = false;
  bool microphone = true, microphoneGranted = true;
  std::vector<SoundDevice> outputDevices{SoundDevice::Speaker};
  std::vector<SoundDevice> communicationDevices{SoundDevice::Speaker};
  bool acceptsDevice = true;
  std::string soundError;  // when set, whatever touches the call's sound throws it
  CallVolume volume;
  NetworkKind network = NetworkKind::Local;
  std::optional<std::int64_t> freeBytes;  // none: the truth
  int pictureCode = 0;
  std::vector<std::byte> picture;
};

// What the app has asked for so far.
struct PhoneRequests {
  std::optional<int> quitStatus;
  bool screenOn = false, voiceCall = false, loudspeaker = false, bluetoothLink = false;
  std::optional<ServiceNotice> service;  // while it runs
  std::vector<Notice> notices;
  int noticePermission = 0, batteryExemption = 0, microphone = 0, vibrations = 0;  // times
  bool smallWindowArmed = false;
  Vec2 smallWindowSize{0};
  std::optional<SoundDevice> communicationDevice;
  std::string lastLink;
};

// The phone layer of a desktop: a script sets its answers and raises its events.
class ScriptedPhone : public PhoneLayer {
 public:
  // What the desktop can truly do; each may be left out.
  struct Desktop {
    std::function<void(int status)> quit;
    std::function<void(int width, int height)> resize;
    std::function<Vec2()> screenSize;
    std::function<bool(const std::string& address)> openLink;
  };
  // The folders are made when they are missing, and the device id in the persistent one.
  explicit ScriptedPhone(PhoneFolders folders, Desktop desktop = {});
  static PhoneFolders FoldersOfThisUser();

  PhoneAnswers Answers;
  const PhoneRequests& Requests() const { return requests_; }

  void Pause(bool paused);
  void Focus(bool focused);
  void PressServiceButton();
  // Once the clock has reached `seconds`, in order of time.
  void At(double seconds, std::function<void(ScriptedPhone&)> happens);
  // One event a line: seconds, name, value. "3.5 battery 0.2", "10 pause true", "12 button". Throws
  // with the line's number at one it doesn't know. `EventNames` lists the names.
  void LoadScript(std::string_view text);
  static std::vector<std::string_view> EventNames();

  // By the frame loop, also while no frames run: what is due by the real clock.
  void Step(double now);

  const PhoneIdentity& Identity() const override { return Answers.identity; }
  const PhoneFolders& Folders() const override { return Answers.folders; }
  bool IsPaused() const override { return paused_; }
  bool HasFocus() const override { return focused_; }
  void Quit(int status) override;
  void KeepScreenOn(bool on) override { requests_.screenOn = on; }
  void SetWindowSize(int width, int height) override;
  bool StartService(const ServiceNotice& notice) override;
  void UpdateService(const ServiceNotice& notice) override;
  void StopService() override { requests_.service.reset(); }
  void SetStepTimer(std::function<void()> step, std::chrono::milliseconds gap) override;
  void SetVoiceCall(bool running) override { requests_.voiceCall = running; }
  void AskNoticePermission() override { ++requests_.noticePermission; }
  bool ShowNotice(const Notice& notice) override;
  bool HasSmallWindow() const override { return Answers.hasSmallWindow; }
  void ArmSmallWindow(bool armed, int width, int height) override;
  bool IsInSmallWindow() const override { return Answers.inSmallWindow; }
  float BatteryLevel() const override { return Answers.batteryLevel; }
  bool IsBatteryExempt() const override { return Answers.batteryExempt; }
  void AskBatteryExemption() override { ++requests_.batteryExemption; }
  void Vibrate() override { ++requests_.vibrations; }
  bool HasMicrophone() const override { return Answers.microphone; }
  void AskMicrophone(std::function<void()> granted, std::function<void()> refused) override;
  std::vector<SoundDevice> OutputDevices() const override;
  std::vector<SoundDevice> CommunicationDevices() const override;
  std::optional<SoundDevice> CommunicationDevice() const override;
  bool SetCommunicationDevice(SoundDevice device) override;
  void ClearCommunicationDevice() override;
  void SetLoudspeaker(bool on) override;
  void SetBluetoothLink(bool on) override;
  CallVolume Volume() const override;
  void SetVolume(int index) override;
  Vec2 ScreenSize() const override {
    return desktop_.screenSize ? desktop_.screenSize() : Answers.screenSize;
  }
  Rect SafeArea() const override;
  float KeyboardHeight() const override { return Answers.keyboardHeight; }
  bool OpenLink(const std::string& address) override;
  NetworkKind Network() const override { return Answers.network; }
  std::int64_t FreeBytes(const std::string& folder) const override;
  void PickPicture(std::function<void(int, std::vector<std::byte>)> picked) override;

 private:
  void CheckSound() const;

  Desktop desktop_;
  PhoneRequests requests_;
  bool paused_ = false, focused_ = true;
  double now_ = 0;
  std::multimap<double, std::function<void(ScriptedPhone&)>> waiting_;
  std::function<void()> step_;
  double stepGap_ = 0, nextStep_ = 0;
};

}  // namespace engine
