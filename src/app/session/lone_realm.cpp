/*
 * Plays the server's part inside the client. Entering builds a place from the settings and the
 * data loaded at that moment, and gives the session one end of its line. Each tick steps that
 * world, and the place is dropped once no client is left in it. The place holds its own share of
 * the data, so a later load changes nothing for a game already running.
 */
#include "app/session/lone_realm.h"

#include "engine/core/clock.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "realm/entry/private_realm.h"

namespace app {
namespace {

// The data of one load, whatever is loaded later.
class KeptTables : public rules::Tables {
 public:
  explicit KeptTables(std::shared_ptr<const gamedata::GameSnapshot> files)
      : files_(std::move(files)) {}
  const gamedata::ReferenceData& Data() const override {
    // Without a snapshot the empty data stand in, so callers always get a valid reference.
    return files_ ? *files_->Reference : *gamedata::EmptyReferenceData();
  }

 private:
  std::shared_ptr<const gamedata::GameSnapshot> files_;
};

// The callbacks keep references to the clocks and the data context, so both must outlive the
// settings made here.
realm::Scenario Alone(const engine::Clocks& time, const gamedata::GameDataContext& data) {
  using net::TalkOption;
  realm::Scenario alone;
  // Asked at each entry, not now, since the data may be loaded or replaced later.
  alone.Files = [&data] { return data.Snapshot(); };
  // It is always the same day, as the world's own settings have it.
  alone.Drop.insert(net::OpcodeTable::Game().RowOf<net::ServerClock>().Opcode);
  alone.Crowd = alone.Monsters = 0;
  alone.People = alone.HasGuard = alone.Guides = false;
  alone.Companies = 11;
  alone.LogoutSeconds = 4;
  alone.RestartSeconds = 0;
  alone.OwnId = 0x7FFF0001;
  alone.FirstBlow = 321;
  alone.Obeys = TORNVALE_DEVELOPER;
  alone.Offers = {TalkOption::Quests, TalkOption::Shop, TalkOption::Storage};
  // Moment and date both come from the game's clocks, so the realm keeps the same time as the
  // client.
  alone.Clock = [&time] { return engine::MomentAt(time.Time()); };
  alone.Date = [&time] { return std::chrono::system_clock::to_time_t(time.Date()); };
  alone.Log = [](const std::string& line) { engine::Log(line); };
  return alone;
}

}  // namespace

struct LoneRealm::Place {
  Place(const realm::Scenario& settings, std::shared_ptr<const gamedata::GameSnapshot> files,
        net::OwnCharacterState own)
      : Tables(std::move(files)), Realm(settings, Tables, std::move(own)) {}
  // Must stay above the realm: members are made in this order and end in reverse, and the realm is
  // built on these tables.
  KeptTables Tables;
  realm::PrivateRealm Realm;
};

LoneRealm::LoneRealm(const engine::Clocks& time, const gamedata::GameDataContext& data)
    : Settings(Alone(time, data)) {}
// Defined here, where Place is a complete type, as the unique pointer needs to delete it.
LoneRealm::~LoneRealm() = default;

void LoneRealm::Enter(net::GameSession& session, net::OwnCharacterState own) {
  // The position and the name are copied first, because the state is moved into the place below.
  Settings.Square = Settings.Arrival = own.Position;
  const std::string name = own.Name;
  const auto files = Settings.Files();
  auto place = std::make_unique<Place>(Settings, files, std::move(own));
  // The session changes to the new line while the earlier place still exists; only the assignment
  // below ends that one.
  session.EnterAlone(place->Realm.TakeLine(), name);
  place_ = std::move(place);  // nobody speaks to the one before any more
}

void LoneRealm::Tick() {
  if (!place_) return;
  place_->Realm.World.Step();
  // Checked after the step, so the world can still deal with the client's leaving. From then on
  // Realm and Player give null and Change does nothing.
  if (place_->Realm.World.Clients.empty()) place_.reset();
}

realm::Realm* LoneRealm::Realm() const {
  return Player() ? &place_->Realm.World : nullptr;
}

realm::Client* LoneRealm::Player() const {
  return place_ ? place_->Realm.Player() : nullptr;
}

void LoneRealm::Change(const std::function<void(net::OwnCharacterState&)>& how) {
  if (place_) place_->Realm.Change(how);
}

}  // namespace app
