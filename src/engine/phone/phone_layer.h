#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/phone/phone_values.h"

namespace engine {

// What a phone has beyond pictures, sound and touches. Owned by the `Engine`; main thread only. All
// callbacks and events arrive there too, also while no frames run.
class PhoneLayer {
 public:
  virtual ~PhoneLayer() = default;

  virtual const PhoneIdentity& Identity() const = 0;
  virtual const PhoneFolders& Folders() const = 0;

  // Life. A pause also takes the focus.
  Event<bool> Paused;
  Event<bool> FocusChanged;
  virtual bool IsPaused() const = 0;
  virtual bool HasFocus() const = 0;
  virtual void Quit(int status) = 0;
  virtual void KeepScreenOn(bool on) = 0;
  virtual void SetWindowSize(int width, int height) = 0;

  // A service that lets the game go on behind other apps, with its notice.
  virtual bool StartService(const ServiceNotice& notice) = 0;  // whether it runs now
  virtual void UpdateService(const ServiceNotice& notice) = 0;
  virtual void StopService() = 0;
  Event<> ServiceButton;  // on its notice
  // Runs also while no frames do. One at a time; 0 stops it.
  virtual void SetStepTimer(std::function<void()> step, std::chrono::milliseconds gap) = 0;
  virtual void SetVoiceCall(bool running) = 0;

  virtual void AskNoticePermission() = 0;
  virtual bool ShowNotice(const Notice& notice) = 0;

  // The game shrinks into a small window when the player leaves it while this is armed.
  virtual bool HasSmallWindow() const = 0;
  virtual void ArmSmallWindow(bool armed, int width, int height) = 0;
  virtual bool IsInSmallWindow() const = 0;

  virtual float BatteryLevel() const = 0;  // 0 to 1, negative: unknown
  virtual bool IsBatteryExempt() const = 0;
  virtual void AskBatteryExemption() = 0;
  virtual void Vibrate() = 0;  // once

  virtual bool HasMicrophone() const = 0;  // the permission
  virtual void AskMicrophone(std::function<void()> granted, std::function<void()> refused) = 0;

  // Where a call sounds. What the phone refuses with an error throws.
  virtual std::vector<SoundDevice> OutputDevices() const = 0;
  virtual std::vector<SoundDevice> CommunicationDevices() const = 0;
  virtual std::optional<SoundDevice> CommunicationDevice() const = 0;
  virtual bool SetCommunicationDevice(SoundDevice device) = 0;
  virtual void ClearCommunicationDevice() = 0;
  virtual void SetLoudspeaker(bool on) = 0;
  virtual void SetBluetoothLink(bool on) = 0;
  virtual CallVolume Volume() const = 0;
  virtual void SetVolume(int index) = 0;

  virtual Vec2 ScreenSize() const = 0;       // exact, at any moment
  virtual Rect SafeArea() const = 0;         // free of notches and round corners; y down
  virtual float KeyboardHeight() const = 0;  // what the open screen keyboard covers below; 0: none

  // False when it is no http or https address, or nothing opens it. No shell sees it.
  virtual bool OpenLink(const std::string& address) = 0;
  virtual NetworkKind Network() const = 0;
  virtual std::int64_t FreeBytes(const std::string& folder) const = 0;  // -1 on an error
  virtual void PickPicture(std::function<void(int code, std::vector<std::byte> bytes)> picked) = 0;
};

}  // namespace engine
