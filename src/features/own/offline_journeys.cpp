/*
 * Carries the own character to another place by raising the records that a server would send. Read
 * picks the target and starts a timer, Arrive uses up the scroll when the time is over, and Travel
 * raises the change of place. A cancelled reading, his death or a new world sets reading_ to 0,
 * and the timer that still runs then finds nothing to do.
 */
#include "features/own/offline_journeys.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/item_casts.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "rules/journeys.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

void OfflineJourneys::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::WorldReady>([](const net::WorldReady&) {});  // nobody waits for him
  // Dropping the old subscriptions keeps a second call from leaving two handlers for one record.
  heard_.clear();
  heard_.push_back(
      session.On<net::TeleportCancelled>([this](const net::TeleportCancelled&) { reading_ = 0; }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
        constexpr std::uint8_t Dead = 2;
        if (change.UniqueId != session_->OwnCharacter().UniqueId ||
            change.Kind != net::EntityStateChanged::Change::Life || change.Value != Dead)
          return;
        travels_.LastDeath = Here();
        // reading_ is cleared before the record is raised, so the handler above merely sets 0
        // again. Without a reading there is nothing to cancel and nothing is raised.
        if (std::exchange(reading_, 0) != 0) session_->Raise(net::TeleportCancelled{});
      }));
}

// Home is where he first stood, until he settles elsewhere.
void OfflineJourneys::OnWorld(const world::Surroundings& around) {
  around_ = around;
  reading_ = 0;
  if (!home_) SettleHere();
}

// With home_ empty, the next OnWorld settles him where he then stands.
void OfflineJourneys::OnOtherCharacter() {
  home_.reset();
  travels_ = {};
}

std::optional<net::Place> OfflineJourneys::Here() const {
  if (!around_.Player || !around_.World) return std::nullopt;
  return around_.World->ToRegion(around_.Player->Position);
}

void OfflineJourneys::GoHome() {
  if (home_) Travel(*home_);
}

void OfflineJourneys::Travel(const net::Place& to) {
  net::OwnCharacterState own = session_->OwnCharacter();
  own.Position = to;
  own.PositionValid = true;
  session_->Raise(net::PlaceChanged{to.Region});
  session_->Raise(net::OwnCharacterReceived{own});
  session_->Raise(net::OwnIdReceived{own.UniqueId});
}

std::uint16_t OfflineJourneys::Read(const gamedata::ObjectRow& scroll, const net::UseItem& wish) {
  if (reading_ != 0) return rules::CannotLieThere;
  const std::optional<net::Place> to =
      rules::LeadsHome(scroll) ? home_ : rules::WayBack(wish, travels_, tables_.Data());
  if (!to) return rules::NowhereToGo;
  // Each reading gets its own number, so an old timer can't end a newer one: if scroll 1 is
  // cancelled and scroll 2 begun, the first timer compares 2 with 1 and does nothing. The target
  // is copied into the timer, but the scroll's row is held by reference and must outlive it.
  reading_ = ++last_;
  session_->After(rules::ReadingTime(scroll), [this, &scroll, to = *to, number = reading_] {
    if (reading_ == number) Arrive(scroll, to);
  });
  return 0;
}

void OfflineJourneys::Arrive(const gamedata::ObjectRow& scroll, const net::Place& to) {
  reading_ = 0;
  const auto& bag = session_->OwnCharacter().Inventory;
  // Sought by kind and not by slot, so a scroll moved within the bag during the reading is still
  // found.
  const auto item = std::ranges::find_if(bag, [&](const net::InventoryItem& one) {
    return one.RefId == scroll.Id && one.Slot >= net::FirstBagSlot;
  });
  if (item == bag.end()) return;  // he has thrown it away meanwhile
  session_->Raise(net::ItemMoved{{.Kind = net::MoveKind::Gone, .Source = item->Slot, .Count = 1}});
  // Must come before Travel, while Here() still tells the place that he leaves.
  if (rules::LeadsHome(scroll)) travels_.LastReturn = Here();
  Travel(to);
}

}  // namespace features
