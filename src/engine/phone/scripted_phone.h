#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/phone/phone_layer.h"

namespace engine {

// What the phone answers. Free to change at any time.
struct PhoneAnswers {
  PhoneIdentity Identity;
  PhoneFolders Folders;
  Vec2 ScreenSize{1280, 720};    // where the desktop doesn't tell the truth
  std::optional<Rect> SafeArea;  // none: the whole screen
  float KeyboardHeight = 0;
  bool ServiceStarts = true;
  bool NoticeShown = true;
  bool HasSmallWindow = false, InSmallWindow = false;
  float BatteryLevel = -1;
  bool BatteryExempt = false;
  bool Microphone = true, MicrophoneGranted = true;
  std::vector<SoundDevice> OutputDevices{SoundDevice::Speaker};
  std::vector<SoundDevice> CommunicationDevices{SoundDevice::Speaker};
  bool AcceptsDevice = true;
  std::string SoundError;  // when set, whatever touches the call's sound throws it
  CallVolume Volume;
  NetworkKind Network = NetworkKind::Local;
  std::optional<std::int64_t> FreeBytes;  // none: the truth
  int PictureCode = 0;
  std::vector<std::byte> Picture;
};

// What the app has asked for so far.
struct PhoneRequests {
  std::optional<int> QuitStatus;
  bool ScreenOn = false, VoiceCall = false, Loudspeaker = false, BluetoothLink = false;
  std::optional<ServiceNotice> Service;  // while it runs
  std::vector<Notice> Notices;
  int NoticePermission = 0, BatteryExemption = 0, Microphone = 0, Vibrations = 0;  // times
  bool SmallWindowArmed = false;
  Vec2 SmallWindowSize{0};
  std::optional<SoundDevice> CommunicationDevice;
  std::string LastLink;

  std::string Text() const;  // "vibrations 2 service False notices 1: Your bag is full"
};

// The phone layer of a desktop: a script sets its answers and raises its events.
class ScriptedPhone : public PhoneLayer {
 public:
  // What the desktop can truly do; each may be left out.
  struct Desktop {
    std::function<void(int status)> Quit;
    std::function<void(int width, int height)> Resize;
    std::function<Vec2()> ScreenSize;
    std::function<bool(const std::string& address)> OpenLink;
  };
  // The folders are made when they are missing, and the device id in the persistent one. Where
  // nothing can be written, the id is another in the next run.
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
  // with the line's number at one it doesn't know.
  void LoadScript(std::string_view text);

  // By the frame loop, also while no frames run: what is due by the real clock.
  void Step(double now);
  // From the last step to what is due next; at most `most`. Seconds.
  double Rest(double most) const;

  const PhoneIdentity& Identity() const override { return Answers.Identity; }
  const PhoneFolders& Folders() const override { return Answers.Folders; }
  bool IsPaused() const override { return paused_; }
  bool HasFocus() const override { return focused_; }
  void Quit(int status) override;
  void KeepScreenOn(bool on) override { requests_.ScreenOn = on; }
  void SetWindowSize(int width, int height) override;
  bool StartService(const ServiceNotice& notice) override;
  void UpdateService(const ServiceNotice& notice) override;
  void StopService() override { requests_.Service.reset(); }
  void SetStepTimer(std::function<void()> step, std::chrono::milliseconds gap) override;
  void SetVoiceCall(bool running) override { requests_.VoiceCall = running; }
  void AskNoticePermission() override { ++requests_.NoticePermission; }
  bool ShowNotice(const Notice& notice) override;
  bool HasSmallWindow() const override { return Answers.HasSmallWindow; }
  void ArmSmallWindow(bool armed, int width, int height) override;
  bool IsInSmallWindow() const override { return Answers.InSmallWindow; }
  float BatteryLevel() const override { return Answers.BatteryLevel; }
  bool IsBatteryExempt() const override { return Answers.BatteryExempt; }
  void AskBatteryExemption() override { ++requests_.BatteryExemption; }
  void Vibrate() override { ++requests_.Vibrations; }
  bool HasMicrophone() const override { return Answers.Microphone; }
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
    return desktop_.ScreenSize ? desktop_.ScreenSize() : Answers.ScreenSize;
  }
  Rect SafeArea() const override;
  float KeyboardHeight() const override { return Answers.KeyboardHeight; }
  bool OpenLink(const std::string& address) override;
  NetworkKind Network() const override { return Answers.Network; }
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
