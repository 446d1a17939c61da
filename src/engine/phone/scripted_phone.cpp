#include "engine/phone/scripted_phone.h"

#include <SDL_cpuinfo.h>
#include <SDL_filesystem.h>
#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "engine/platform/address.h"
#include "engine/platform/files.h"
#include "engine/platform/random_bytes.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

std::string StoredDeviceId(const Path& folder) {
  const Path file = folder / "device-id";
  if (const auto stored = ReadFileIfThere(file)) {
    std::string id(Trim(AsText(*stored)));
    if (id.size() == 32 && FromHex(id)) return id;
  }
  std::string made = ToHex(RandomBytes(16));
  ReplaceFile(file, AsBytes(made), FileRights::OwnerOnly);
  return made;
}

Path FolderFrom(const char* variable, const char* belowHome) {
  if (const char* set = std::getenv(variable); set && Path(set).is_absolute())
    return Path(set) / "tornvale";
  const char* home = std::getenv("HOME");
  return Path(home ? home : ".") / belowHome / "tornvale";
}

}  // namespace

ScriptedPhone::ScriptedPhone(PhoneFolders folders, Desktop desktop) : desktop_(std::move(desktop)) {
  for (const Path& folder : {folders.persistent, folders.cache, folders.temporary})
    MakeFolders(folder);
  Answers.identity.appVersion = "1.0";
  Answers.identity.deviceId = StoredDeviceId(folders.persistent);
  Answers.identity.model = "Desktop";
  Answers.identity.system = "Linux";
  Answers.identity.memory = std::to_string(SDL_GetSystemRAM()) + " MB";
  Answers.folders = std::move(folders);
}

PhoneFolders ScriptedPhone::FoldersOfThisUser() {
  PhoneFolders folders;
  folders.persistent = FolderFrom("XDG_DATA_HOME", ".local/share");
  folders.cache = FolderFrom("XDG_CACHE_HOME", ".cache");
  folders.temporary = std::filesystem::temp_directory_path();
  if (char* program = SDL_GetBasePath()) {
    folders.appData = program;
    SDL_free(program);
  }
  return folders;
}

void ScriptedPhone::Pause(bool paused) {
  if (std::exchange(paused_, paused) == paused) return;
  if (paused) Focus(false);
  Paused.Raise(paused);
  if (!paused) Focus(true);
}

void ScriptedPhone::Focus(bool focused) {
  if (std::exchange(focused_, focused) != focused) FocusChanged.Raise(focused);
}

void ScriptedPhone::PressServiceButton() {
  if (requests_.service) ServiceButton.Raise();
}

void ScriptedPhone::At(double seconds, std::function<void(ScriptedPhone&)> happens) {
  waiting_.emplace(seconds, std::move(happens));
}

void ScriptedPhone::Step(double now) {
  now_ = now;
  while (!waiting_.empty() && waiting_.begin()->first <= now) {
    const auto due = waiting_.extract(waiting_.begin());
    due.mapped()(*this);
  }
  if (!step_ || now < nextStep_) return;
  nextStep_ = std::max(nextStep_ + stepGap_, now);  // steps that were missed are not made up for
  const auto step = step_;                          // it may set another one
  step();
}

void ScriptedPhone::SetStepTimer(std::function<void()> step, std::chrono::milliseconds gap) {
  const double seconds = std::chrono::duration<double>(gap).count();
  const bool runs = step && seconds > 0;
  // Callers set it again and again: the same gap must not push the next step away.
  if (runs && (!step_ || seconds != stepGap_)) nextStep_ = now_ + seconds;
  step_ = runs ? std::move(step) : nullptr;
  stepGap_ = seconds;
}

void ScriptedPhone::Quit(int status) {
  requests_.quitStatus = status;
  if (desktop_.quit) desktop_.quit(status);
}

void ScriptedPhone::SetWindowSize(int width, int height) {
  Answers.screenSize = {width, height};
  if (desktop_.resize) desktop_.resize(width, height);
}

bool ScriptedPhone::StartService(const ServiceNotice& notice) {
  if (Answers.serviceStarts) requests_.service = notice;
  return Answers.serviceStarts;
}

void ScriptedPhone::UpdateService(const ServiceNotice& notice) {
  if (requests_.service) requests_.service = notice;
}

bool ScriptedPhone::ShowNotice(const Notice& notice) {
  if (Answers.noticeShown) requests_.notices.push_back(notice);
  return Answers.noticeShown;
}

void ScriptedPhone::ArmSmallWindow(bool armed, int width, int height) {
  requests_.smallWindowArmed = armed;
  requests_.smallWindowSize = {width, height};
}

void ScriptedPhone::AskMicrophone(std::function<void()> granted, std::function<void()> refused) {
  ++requests_.microphone;
  // A real question takes the player's time: the answer never comes inside the call.
  At(now_, [granted = std::move(granted), refused = std::move(refused)](ScriptedPhone& phone) {
    phone.Answers.microphone = phone.Answers.microphoneGranted;
    const auto& answer = phone.Answers.microphone ? granted : refused;
    if (answer) answer();
  });
}

void ScriptedPhone::CheckSound() const {
  if (!Answers.soundError.empty()) throw std::runtime_error(Answers.soundError);
}

std::vector<SoundDevice> ScriptedPhone::OutputDevices() const {
  CheckSound();
  return Answers.outputDevices;
}

std::vector<SoundDevice> ScriptedPhone::CommunicationDevices() const {
  CheckSound();
  return Answers.communicationDevices;
}

std::optional<SoundDevice> ScriptedPhone::CommunicationDevice() const {
  CheckSound();
  return requests_.communicationDevice;
}

bool ScriptedPhone::SetCommunicationDevice(SoundDevice device) {
  CheckSound();
  const auto& known = Answers.communicationDevices;
  if (!Answers.acceptsDevice || std::find(known.begin(), known.end(), device) == known.end())
    return false;
  requests_.communicationDevice = device;
  return true;
}

void ScriptedPhone::ClearCommunicationDevice() {
  CheckSound();
  requests_.communicationDevice.reset();
}

void ScriptedPhone::SetLoudspeaker(bool on) {
  CheckSound();
  requests_.loudspeaker = on;
}

void ScriptedPhone::SetBluetoothLink(bool on) {
  CheckSound();
  requests_.bluetoothLink = on;
}

CallVolume ScriptedPhone::Volume() const {
  CheckSound();
  return Answers.volume;
}

void ScriptedPhone::SetVolume(int index) {
  CheckSound();
  Answers.volume.index = std::clamp(index, Answers.volume.least, Answers.volume.greatest);
}

Rect ScriptedPhone::SafeArea() const {
  const Vec2 size = ScreenSize();
  return Answers.safeArea.value_or(Rect{0, 0, size.x, size.y});
}

bool ScriptedPhone::OpenLink(const std::string& address) {
  const auto checked = SplitWebAddress(address);
  if (!checked) return false;
  requests_.lastLink = checked->Text();
  return !desktop_.openLink || desktop_.openLink(requests_.lastLink);
}

std::int64_t ScriptedPhone::FreeBytes(const std::string& folder) const {
  if (Answers.freeBytes) return *Answers.freeBytes;
  const auto free = FreeSpace(folder);
  return free ? static_cast<std::int64_t>(*free) : -1;
}

void ScriptedPhone::PickPicture(std::function<void(int, std::vector<std::byte>)> picked) {
  At(now_, [picked = std::move(picked)](ScriptedPhone& phone) {
    picked(phone.Answers.pictureCode, phone.Answers.picture);
  });
}

}  // namespace engine
