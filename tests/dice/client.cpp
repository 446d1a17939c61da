/*
 * Runs the whole client inside a simulated world: Start boots an engine whose clock, date and
 * server lines come from that world, and each Step makes one frame. The engine lasts from Start
 * until Kill or until a frame reports its end; while Runs is false nothing that reaches into it
 * may be called. The folder outlives it, so a new start finds what the last one stored.
 */
#include "dice/client.h"

#include <algorithm>
#include <utility>

#include "dice/shared_land.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/held_work.h"
#include "engine/preferences/preferences.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace dice {

Client::Client(World& world, std::uint64_t seed) : world_(world), dice_(seed) {
  if (SharedLand.empty()) return;
  create_directories(SharedLand);
  create_directory(folder_ / "cache");
  create_directory_symlink(SharedLand, folder_ / "cache" / "land");
}
Client::~Client() = default;

void Client::Start() {
  // The old engine has to end before a new one opens the same folder. The clock given to the new
  // one begins at 0 again.
  engine_.reset();
  engine::ShownLog().LogLines.clear();
  engine_ = std::make_unique<engine::Engine>(engine::EngineSettings{
      .Arguments = {"-pk2dir", world_.Game.string(), "-nostartcheck"},
      .Screen = engine::ScreenKind::Blind,
      .Folder = folder_.Path(),
      .Clock = [this, start = world_.Seconds()] { return world_.Seconds() - start; },
      .Date = [this] { return world_.Date(); },
      .Seed = dice_.Next()});
  engine_->Stored().SetText("host", "127.0.0.1");
  app::TornvaleApp::AddLoadHooks(*engine_);
  engine_->StepFrame();
  if (world_.Seconds() < DataComeAt) engine::HoldWork("GameAssets");
  app_ = &app::TornvaleApp::Boot(*engine_);
  Session().Dial = [this](net::ServerKind server, const std::string&, std::uint16_t) {
    const auto wire = std::make_shared<Wire>(
        world_.Dial(server), [this] { return world_.Seconds(); }, Network,
        [this](std::shared_ptr<net::Line> line) { world_.Leave(std::move(line)); });
    // Held weakly, so that once the line has been let go of elsewhere CutLine does nothing.
    wire_ = wire;
    return wire;
  };
}

void Client::CutLine(const std::string& why) {
  if (const auto wire = wire_.lock()) wire->Cut(why);
}

void Client::Kill() {
  // What it still writes as it ends is undone: nobody asks a process that is killed.
  constexpr auto Whole = std::filesystem::copy_options::recursive |
                         std::filesystem::copy_options::copy_symlinks |
                         std::filesystem::copy_options::overwrite_existing;
  const tests::TemporaryFolder kept;
  // Links are copied as links, else the whole shared land would be copied at every kill. Likewise
  // remove_all below takes away the link and leaves alone what it points to.
  std::filesystem::copy(folder_.Path(), kept.Path(), Whole);
  engine_.reset();
  for (const auto& written : std::filesystem::directory_iterator(folder_.Path()))
    std::filesystem::remove_all(written);
  std::filesystem::copy(kept.Path(), folder_.Path(), Whole);
}

void Client::Step() {
  if (!engine_) return;
  if (world_.Seconds() >= DataComeAt) engine::ReleaseWork();
  const bool away = engine_->Phone().IsPaused();
  const bool returns = std::exchange(away_, away) && !away;
  const auto before = away ? std::vector<net::OwnBuff>() : Session().OwnCharacter().Buffs;
  const auto slots = Session().OwnCharacter().QuickSlots;
  Network.Late = 0;
  // After a frame that returns false the engine is gone, and Session() with it, so nothing below
  // may run.
  if (!(away ? engine_->StepPaused() : engine_->StepFrame())) return engine_.reset();
  if (Session().OwnCharacter().QuickSlots != slots) SlotsChangedAt = world_.Seconds();
  constexpr double Late = 5;  // seconds
  if (!away) NoteBuffs(before, returns || Network.Late > Late);
}

void Client::NoteBuffs(const std::vector<net::OwnBuff>& before, bool late) {
  for (const net::OwnBuff& buff : Session().OwnCharacter().Buffs) {
    const auto known = std::ranges::find(before, buff.Token, &net::OwnBuff::Token);
    // Same token and same duration: it wasn't told anew and keeps its mark. If token 7 goes from
    // 60000 ms to 45000, this frame decides: late puts it into ToldLate, in time takes it out.
    if (known != before.end() && known->DurationMs == buff.DurationMs) continue;
    if (late)
      ToldLate.insert(buff.Token);
    else
      ToldLate.erase(buff.Token);
  }
}

}  // namespace dice
