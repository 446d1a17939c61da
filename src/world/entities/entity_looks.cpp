/*
 * Writes new items or models into the spawn records and brings the bodies in line with them.
 * ApplyLookChange makes a change at once if the world is seen, no delay runs and the models are
 * ready; otherwise it leaves one entry for the id in changing_, and Show tries again. An entry
 * holds no look: Change reads the record as it then stands, so several messages may end in one
 * change.
 */
#include "world/entities/entity_looks.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/core/counters.h"
#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "world/entities/entity_bodies.h"
#include "world/entities/own_look.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

double Milliseconds(double seconds) {
  return seconds * 1000;
}

int CounterOf(std::string_view name) {
  return static_cast<int>(engine::Counters::Read(name).value_or(0));
}

}  // namespace

// A model that the game data don't know changes nothing.
bool EntityLooks::ChangeModel(Figure& figure, std::uint32_t model) const {
  // False also for 0 and for the model he has already, so that Apply doesn't rebuild a body for
  // nothing.
  if (model == 0 || model == figure.Spawn.RefId || !FindObject(models_, model)) return false;
  figure.Spawn.RefId = model;
  return true;
}

void EntityLooks::Apply(const net::EntityLookRecord& look) {
  Figure* figure = scope_.FigureOf(look.UniqueId);
  if (!figure) return;
  // Items go into the record first, so that the figure handed to Rebuild carries them already.
  if (look.Items) figure->Spawn.WornItems = *look.Items;
  if (ChangeModel(*figure, look.Model))
    bodies_.Rebuild(*figure);
  else if (look.Items)
    ApplyLookChange(look.UniqueId);
}

void EntityLooks::Apply(const net::WornItemChanged& change) {
  // Looks only among those in the list; the own figure's record is renewed in FollowOwnState.
  EntityRecord* entity = scope_.Entities.Find(change.UniqueId);
  if (!entity) return;
  const auto slotOf = [&](const net::WornItem& item) {
    const gamedata::ObjectRow* row = FindObject(models_, item.RefId);
    return row && row->AsItem() ? DressSlotOf(*row, row->AsItem()->Slot) : -1;
  };
  // The place is worked out for both directions, the slot only for putting on. If item 7 is worn
  // in place 6 and item 9 is put on there, 7 goes and 9 is added. Taking 9 off has slot -1, so
  // only entries with its RefId go. What is no known item has place -1 and pushes nothing out.
  const int place = slotOf(change.Item), slot = change.Worn ? place : -1;
  auto& worn = entity->Spawn.WornItems;
  std::erase_if(worn, [&](const net::WornItem& one) {
    return one.RefId == change.Item.RefId || (slot >= 0 && slotOf(one) == slot);
  });
  // A sword for a bow is one change: nobody sees bare hands between the two.
  constexpr double WaitsForAnother = 0.25;
  if (change.Worn) {
    worn.push_back(change.Item);
    const auto coming = std::ranges::find(changing_, change.UniqueId, &Coming::UniqueId);
    // The emptied place is filled again, so the wait ends. Taken off at 10.0, NotBefore is 10.25;
    // an item for the same place at 10.1 sets it to 0, while one for another place leaves the
    // delay running.
    if (coming != changing_.end() && coming->Emptied == place) coming->NotBefore = 0;
  } else {
    // An entry remembers one emptied place: a second removal within the delay takes it over and
    // starts the time anew.
    Coming& coming = ComingOf(change.UniqueId);
    coming.NotBefore = time_.Time() + WaitsForAnother;
    coming.Emptied = place;
  }
  ApplyLookChange(change.UniqueId);
}

EntityLooks::Coming& EntityLooks::ComingOf(std::uint32_t uniqueId) {
  const auto known = std::ranges::find(changing_, uniqueId, &Coming::UniqueId);
  // The reference holds only until changing_ next gains or loses an entry, so it must be used at
  // once.
  return known != changing_.end() ? *known : changing_.emplace_back(Coming{uniqueId});
}

Figure* EntityLooks::FindWearer(std::uint32_t uniqueId) const {
  Figure* figure = scope_.FigureOf(uniqueId);
  // Without a body a change can be dropped: BodyCame dresses the new one from the record.
  return figure && figure->Body && figure->Kind() == net::EntityKind::Character ? figure : nullptr;
}

void EntityLooks::ApplyLookChange(std::uint32_t uniqueId) {
  Figure* wearer = FindWearer(uniqueId);
  if (!wearer) return;
  // Unseen, nothing is read or changed; the entry stays until Show runs again.
  if (!scope_.IsSeen()) {
    ComingOf(uniqueId);
    return;
  }
  const auto coming = std::ranges::find(changing_, uniqueId, &Coming::UniqueId);
  const bool waits = coming != changing_.end() && time_.Time() < coming->NotBefore;
  if (!waits && IsReady(wearer->Spawn)) {
    if (coming != changing_.end()) changing_.erase(coming);
    return Change(*wearer);
  }
  // Reached while the delay runs as well as while models are missing, so the reading makes use of
  // the delay. ComingOf leaves a NotBefore that is already set as it is.
  PrefetchLookTextures(wearer->Spawn);
  ComingOf(uniqueId);
}

void EntityLooks::PrefetchLookTextures(const net::SpawnRecord& coming) {
  const engine::Stopwatch time;
  const int before = CounterOf("pictures waited for");
  // The answer isn't needed: asking is what starts the reading.
  IsReady(coming);
  engine::LogGame(fmt::format(
      "LOOKCHANGE prefetch {} [{}]: {} texture(s) decoding, {:.1f} ms, "
      "frame {}",
      coming.UniqueId, fmt::join(LookKeysOf(coming, models_, scope_.UniformOf(coming)), ","),
      std::max(0, CounterOf("pictures waited for") - before), Milliseconds(time.Seconds()),
      time_.Frame()));
}

std::vector<std::string> EntityLooks::ListEntityBuffLooks(std::uint32_t uniqueId) const {
  const EntityRecord* entity = scope_.Entities.Find(uniqueId);
  return entity ? BuffLooksOf(entity->Spawn, models_) : std::vector<std::string>();
}

bool EntityLooks::IsReady(const net::SpawnRecord& look) const {
  const auto paths = WornModelsOf(look, models_, scope_.UniformOf(look));
  // Asks for all of them before it waits for any.
  return std::ranges::count_if(paths, [&](const auto& path) { return !models_.IsReady(path); }) ==
         0;
}

void EntityLooks::BodyCame(Figure& figure) {
  figure.Body->SetLook(figure.Spawn.LookFlag);
  Dress(*figure.Body, figure.Spawn, scope_.UniformOf(figure.Spawn));
}

// Whatever has changed it: a message, an answer without a server, or a developer.
void EntityLooks::FollowOwnState() {
  Figure* own = scope_.OwnState ? scope_.OwnFigure() : nullptr;
  if (own && RefreshOwnLook(*scope_.OwnState, own->Spawn)) ApplyLookChange(scope_.OwnUniqueId);
}

void EntityLooks::Step(double, float) {
  // Runs unseen too, so the own record keeps up while Show rests.
  FollowOwnState();
}

void EntityLooks::Show(double now, float) {
  // Entries stay while their delay runs or their models are missing. Who has gone or lost his body
  // is dropped without a change. Nothing called from here may add to changing_, since erase_if is
  // walking it.
  std::erase_if(changing_, [&](const Coming& coming) {
    Figure* wearer = FindWearer(coming.UniqueId);
    if (wearer && now < coming.NotBefore) return false;
    if (wearer && !IsReady(wearer->Spawn)) return false;
    if (wearer) Change(*wearer);
    return true;
  });
}

void EntityLooks::Change(Figure& wearer) {
  const engine::Stopwatch all;
  // Read before the change, so that the log can tell how many it added: 120 before and 123 after
  // give 3.
  const int textures = CounterOf("textures");
  const int uniform = scope_.UniformOf(wearer.Spawn);
  const auto keys = LookKeysOf(wearer.Spawn, models_, uniform);
  const double resolved = all.Seconds();
  LookChange change;
  const bool inPlace = DressInPlace(*wearer.Body, wearer.Spawn, uniform, change);
  const engine::Stopwatch rebuilding;
  if (!inPlace) bodies_.Rebuild(wearer);
  const double rebuilt = inPlace ? 0 : rebuilding.Seconds();
  engine::LogGame(fmt::format(
      "LOOKCHANGE {} {} [{}]: {:.1f} ms (rows off {} {:.1f} ms, on {} {:.1f} ms with {} "
      "part(s), resolve {:.1f} ms{}{}; rebuild+restart {:.1f} ms; textures decoded now {}, "
      "prefetched waited {}), frame {}",
      wearer.UniqueId(), inPlace ? "in place" : "REBUILT", fmt::join(keys, ","),
      Milliseconds(all.Seconds()), change.RowsOff, Milliseconds(change.SecondsOff), change.RowsOn,
      Milliseconds(change.SecondsOn), change.Parts, Milliseconds(resolved),
      change.StanceSwapped ? ", stance clip swapped" : "",
      change.GroupChanged ? ", group changed" : "", Milliseconds(rebuilt),
      CounterOf("textures") - textures, CounterOf("pictures waited for"), time_.Frame()));
}

void EntityLooks::Forget(std::uint32_t uniqueId) {
  // Otherwise somebody who comes later with the same id would inherit the delay.
  std::erase_if(changing_, [=](const Coming& coming) { return coming.UniqueId == uniqueId; });
}

}  // namespace world
