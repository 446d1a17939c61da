/*
 * Seats the own character and a second one on a list of rides, one ride at a time, and records
 * whether the riders' bodies are attached. Run notes the start position and walks the list; Try
 * spawns a ride, has it ridden, rebuilds the rider's body, rides again, and repeats the check with
 * somebody else before it takes the ride back. Pictures go through the Tour, texts into a table.
 * The object must live as long as its routines, as they use its members across the waits.
 */
#include "devtools/capture/ride_sweep.h"

#include <filesystem>
#include <fmt/format.h>
#include <map>
#include <span>

#include "devtools/capture/tour.h"
#include "devtools/staging/entity_staging.h"
#include "devtools/staging/pet_staging.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/entities.h"
#include "realm/pets/riding.h"
#include "realm/realm.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {
namespace {

using engine::Vec3;
using net::EntityKind;

constexpr std::uint32_t AllRides[] = {2191, 2192,  2193,  3918,  3919,  3920,  2194,  2195,  2196,
                                      2190, 23230, 23240, 23310, 23865, 23875, 19569, 22873, 24349,
                                      2183, 2184,  2185,  2186,  3912,  3913,  3914,  2187,  2188,
                                      2189, 3915,  3916,  3917,  23905, 23258, 23250, 22691, 22692};
constexpr std::uint32_t FirstId = 60'001;

// The text is the file name of the body and whether that body hangs on another: "a\man.bsr" gives
// "man.bsr cart". A path without a separator stays whole, as npos + 1 is 0. Try looks for the
// ending " cart" with its blank, which neither " NOT-cart" nor "(none)" has.
std::string DescribeRider(const world::Figure* rider) {
  if (!rider || !rider->Body) return "(none)";
  const std::string& path = rider->Body->Path();
  return path.substr(path.find_last_of("\\/") + 1) +
         (rider->Body->AttachedTo ? " cart" : " NOT-cart");
}

class RideSweep {
 public:
  // folder_ is declared before tour_, so it is ready when tour_ is made from it. The Tour creates
  // the folder that Tell writes into.
  RideSweep(Stage& stage, std::string folder, const gamedata::SkillRow* buff)
      : stage_(stage),
        folder_(std::move(folder)),
        tour_(stage, "RIDESWEEP", folder_),
        buff_(buff) {}

  engine::Routine Run(std::vector<std::uint32_t> rides) {
    Tell(
        "id\tcode\tmodel\tsaddle\trun_speed\tmoved\trider_stand\trider_run\trebuilt_stand\t"
        "rebuilt_run\tother_rider\tother_rebuilt\n");
    co_await engine::Seconds(3);
    start_ = Own().Position;
    GiveBuff(Own().UniqueId());
    for (const std::uint32_t ride : rides) co_await Try(ride);
    tour_.Finish(fmt::format("done {} problems {}", rides.size(), problems_));
  }

 private:
  struct Seen {
    std::string Stands, Runs;
    float Moved = 0;
  };

  world::PlayerController& Own() const { return stage_.Player(); }
  world::Figure* Find(std::uint32_t id) const { return stage_.Entities().FigureOf(id); }

  engine::Routine Try(std::uint32_t refId) {
    const gamedata::ObjectRow* row = stage_.Data().ObjectById(refId);
    const std::string code(row ? row->CodeName : "?");
    picture_ = fmt::format("{}_{}", refId, code);
    // Without a row, or with a run speed below 1 in it, the ride gets 50.
    const float speed = row && row->RunSpeed >= 1 ? static_cast<float>(row->RunSpeed) : 50;
    const std::uint32_t ride = Spawn(EntityKind::Pet, refId, Own().Position + Vec3(12, 0, 12),
                                     speed, {}, Own().UniqueId());
    co_await Stand(1);
    if (!row || !Find(ride) || !Find(ride)->Body) {
      Tell(fmt::format("{}\t{}\t(no model)\n", refId, code));
      co_return there_[ride]();
    }
    Mount(Own().UniqueId(), ride);
    co_await Stand(1.5);
    Seen first, rebuilt;
    co_await RideAhead("", first);
    co_await engine::Seconds(0.6);
    const float ownSpeed = Own().RunSpeed();
    // The new body has to be attached to the ride again; the second round of pictures and texts
    // shows whether it is.
    stage_.Entities().Bodies.Rebuild(Own());
    co_await Stand(1);
    co_await RideAhead("_rebuilt", rebuilt);
    co_await engine::Seconds(0.4);
    std::string other[2];
    co_await SeatSomebody(refId, speed, other);
    const bool saddle = Find(ride)->Body->FindBone("saddle") != nullptr;
    // Up to seven problems for one ride: one for a missing saddle bone and one for each of the six
    // texts without the ending. A missing saddle with six good texts adds 1.
    problems_ += saddle ? 0 : 1;
    for (const std::string& one :
         {first.Stands, first.Runs, rebuilt.Stands, rebuilt.Runs, other[0], other[1]})
      problems_ += one.ends_with(" cart") ? 0 : 1;
    Tell(fmt::format("{}\t{}\t{}\t{}\t{}\t{:.0f}\t{}\t{}\t{}\t{}\t{}\t{}\n", refId, code,
                     row->Model, engine::TruthText(saddle), ownSpeed, first.Moved, first.Stands,
                     first.Runs, rebuilt.Stands, rebuilt.Runs, other[0], other[1]));
    GetOff(Own().UniqueId(), ride);
    co_await engine::Seconds(0.6);
    co_await Shoot("_off");
    there_[ride]();
    // Riding ahead twice has taken him away from the start; he is put back so that the next ride
    // begins from the same spot.
    Own().TeleportTo(start_);
    co_await engine::Seconds(0.5);
  }

  engine::Routine RideAhead(std::string_view when, Seen& seen) {
    co_await Shoot(fmt::format("{}_stand", when));
    seen.Stands = DescribeRider(&Own());
    const Vec3 from = Own().Position;
    Vec3 goal = from + Own().Facing.Direction() * 600.0f;
    // The land 600 ahead needn't be as high as here, so its height is looked up from 200 above the
    // goal.
    goal.y = stage_.Land().DropHeightAt(goal + Vec3(0, 200, 0), 400);
    Own().WalkToSpot(goal);
    co_await engine::Seconds(1.6);
    co_await Shoot(fmt::format("{}_run", when));
    seen.Runs = DescribeRider(&Own());
    // Measured before he stops: the distance covers the 1.6 seconds and the frames that the
    // picture took.
    seen.Moved = glm::distance(from, Own().Position);
    Own().StandStill();
  }

  // Somebody else rides such a one, ahead of the own character.
  engine::Routine SeatSomebody(std::uint32_t refId, float speed, std::string (&seen)[2]) {
    constexpr std::uint32_t Body = 1911, Clothes[] = {287, 359, 395, 431, 467, 503, 71, 251},
                            Sword = 80;
    const Vec3 at = Own().Position + Own().Facing.Direction() * 30.0f;
    const std::uint32_t ride = Spawn(EntityKind::Pet, refId, at, speed);
    const std::uint32_t rider = Spawn(EntityKind::Character, Body, at, 50, Clothes);
    GiveBuff(rider);
    Mount(rider, ride);
    co_await Stand(1);
    co_await Shoot("_other");
    seen[0] = DescribeRider(Find(rider));
    stage_.Ask([rider](realm::Realm& realm, realm::Client&) {
      realm::Entity& one = *realm.Entities.Find(rider);
      one.Shown.WornItems.push_back({Sword, 0});
      realm.Entities.Tell(one, net::WornItemChanged{rider, one.Shown.WornItems.back(), true});
    });
    if (world::Figure* there = Find(rider)) stage_.Entities().Bodies.Rebuild(*there);
    co_await Stand(1);
    co_await Shoot("_other_rebuilt");
    seen[1] = DescribeRider(Find(rider));
    GetOff(rider, ride);
    for (const std::uint32_t id : {rider, ride}) there_[id]();
  }

  // Ids count up from FirstId and aren't used twice: the first ride gets 60001, the other rider's
  // ride 60002 and that rider 60003. An owner of 0 means nobody. What takes the entity back is
  // kept under its id in there_, so look up only ids that came from here.
  std::uint32_t Spawn(EntityKind kind, std::uint32_t refId, Vec3 at, float speed,
                      std::span<const std::uint32_t> clothes = {}, std::uint32_t owner = 0) {
    net::SpawnRecord made;
    made.Kind = kind;
    made.RefId = refId;
    made.UniqueId = nextId_++;
    made.Position = stage_.Land().ToRegion(at);
    made.WalkSpeed = made.RunSpeed = speed;
    if (kind == EntityKind::Character) made.Name = "OtherRider";
    for (const std::uint32_t item : clothes) made.WornItems.push_back({item, 0});
    made.HasOwner = owner != 0;  // whom it takes along
    made.OwnerId = owner;
    there_[made.UniqueId] = stage_.Bring(made);
    return made.UniqueId;
  }
  void GiveBuff(std::uint32_t whom) const {
    if (buff_) StageBuffOn(stage_, whom, buff_->Id);
  }
  void Mount(std::uint32_t rider, std::uint32_t ride) const {
    if (rider == Own().UniqueId()) return StageMount(stage_, ride, true);
    Seat(rider, ride);
  }
  void GetOff(std::uint32_t rider, std::uint32_t ride) const {
    if (rider == Own().UniqueId()) return StageMount(stage_, ride, false);
    Seat(rider, 0);
  }
  // Ride 0 is how GetOff has him leave the seat. The ids are copied into the function, and the
  // rider must still be known to the realm when it runs.
  void Seat(std::uint32_t rider, std::uint32_t ride) const {
    stage_.Ask([=](realm::Realm& realm, realm::Client&) {
      realm.Use<realm::Riding>().Seat(*realm.Entities.Find(rider), ride);
    });
  }

  // For so long, and until everybody has the body that he is to have.
  engine::Routine Stand(double seconds) const {
    // The time comes first: a body whose building begins only a moment after the call would slip
    // past a check made at once.
    co_await engine::Seconds(seconds);
    co_await engine::Until([this] { return !stage_.Entities().Bodies.IsBuilding(); });
  }
  engine::Routine Shoot(const std::string suffix) {
    co_await tour_.Photograph(picture_ + suffix);
    co_await engine::NextFrame();
  }
  // The whole table is written each time, so the file holds the rides done so far even when the
  // run breaks off.
  void Tell(const std::string& line) {
    table_ += line;
    engine::WriteFile(folder_ + "/index.tsv", engine::AsBytes(table_));
  }

  Stage& stage_;
  const std::string folder_;
  Tour tour_;
  std::string picture_, table_;
  const gamedata::SkillRow* buff_;  // none: this game lacks it
  Vec3 start_{0};
  std::uint32_t nextId_ = FirstId;
  std::map<std::uint32_t, TakeBack> there_;
  int problems_ = 0;
};

// Apart from the stage, the parameters are values, and the sweep is a local: they live until Run
// has ended, after the function that started it has returned.
engine::Routine Sweep(Stage& stage, std::vector<std::uint32_t> rides, std::string folder,
                      std::string buff) {
  RideSweep sweep(stage, std::move(folder), stage.Data().SkillByCodeName(buff));
  co_await sweep.Run(std::move(rides));
}

}  // namespace

void AddRideSweep(Stage& stage) {
  stage.Details({"-rideout", "-ridebuff"});
  AddRun(stage, "-ridesweep", 0, [&stage](const Words& words) {
    std::vector<std::uint32_t> rides;
    const std::string list = words.Value();
    // Parts that aren't numbers are dropped: "2191,x,2192" leaves two rides. With none left, the
    // 36 of AllRides are taken.
    for (const std::string_view part : engine::Split(list, ','))
      if (const auto id = engine::ParseInteger<std::uint32_t>(part)) rides.push_back(*id);
    if (rides.empty()) rides.assign(std::begin(AllRides), std::end(AllRides));
    return Sweep(stage, std::move(rides),
                 words.ValueOf("-rideout")
                     .value_or((std::filesystem::temp_directory_path() / "ridesweep").string()),
                 words.ValueOf("-ridebuff").value_or("SKILL_MALL_MOVE_SPEED_UP_100_01"));
  });
}

}  // namespace devtools
