/*
 * Handles scrolls from the wish to use one until the reading ends. ItemUse calls in through three
 * hooks: Busy, Begun, which shows the bar, and an asker that takes over scrolls needing a target.
 * That one either fills in whom to call back or asks for a destination, by a choice and perhaps on
 * the world map, and then hands the completed request to ItemUse. Messages of the session end the
 * bar early. OnSession must come first, since session_ is used unchecked.
 */
#include "features/scrolls/scrolls.h"

#include <utility>

#include "features/items/item_use.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "hud/game_hud.h"
#include "hud/windows/map/world_map_window.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/item_casts.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "rules/journeys.h"
#include "rules/revival.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/region_place.h"

namespace features {

Scrolls::Scrolls(const Services& services) : services_(services), bar_("Casting", services.Kit) {
  bar_.MayCancel = [] { return true; };
  // Only the wish is sent here; ShowTeleportCancelResult ends the bar and logs it once the server
  // has confirmed.
  bar_.Cancel = [this] { session_->Send(net::CancelAction{}); };
  services_.Use.Busy = [this] { return IsReading(); };
  services_.Use.Begun = [this](const gamedata::ObjectRow& row) { ShowItemCastBar(row); };
  services_.Use.Askers.push_back(
      [this](const Item& item, const gamedata::ObjectRow& row) { return Ask(item, row); });
}

void Scrolls::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions to an earlier session before the new ones are added.
  heard_.clear();
  heard_.push_back(session.On<net::TeleportCancelled>(
      [this](const net::TeleportCancelled&) { ShowTeleportCancelResult(); }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
        // The same message tells of other entities too, so the id is compared; a Value of 0 is
        // taken as the end of the cast.
        if (change.Kind == net::EntityStateChanged::Change::ItemCast && change.Value == 0 &&
            change.UniqueId == session_->OwnCharacter().UniqueId)
          bar_.End(this);
      }));
}

void Scrolls::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.Casting = bar_;
}

// True means that the use is dealt with here, even though the request may go out only after the
// player has chosen. False leaves any other item to ItemUse.
bool Scrolls::Ask(const Item& item, const gamedata::ObjectRow& row) {
  if (rules::LeadsBack(row))
    AskReverseScrollTarget(item);
  else if (rules::CallsBack(row))
    CallBack(item);
  else
    return false;
  return true;
}

void Scrolls::ShowItemCastBar(const gamedata::ObjectRow& row) {
  std::string name(services_.Data.LookUpText(row.NameKey));
  const auto casting = rules::CastingTime(row, services_.Data.Data());
  // An item with a casting time tells the server when the bar has run out. One without it shows
  // its reading time and sends nothing at the end.
  if (casting.count() > 0)
    bar_.Show(this, std::move(name), casting, [this] { session_->Send(net::ItemCastDone{}); });
  else
    bar_.Show(this, std::move(name), rules::ReadingTime(row));
}

void Scrolls::ShowTeleportCancelResult() {
  // Without a bar of this feature there was no reading to cancel, so no line is logged either.
  if (!bar_.Shows(this)) return;
  bar_.End(this);
  services_.Messages.AddSystemLogLine(
      services_.Messages.TextOf("UIIT_MSG_TRANSITION_CANCEL_RESULT"));
}

// Oneself first, then whoever was chosen.
void Scrolls::CallBack(const Item& item) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const world::EntityManager* registry = around_.Entities.Get();
  net::UseItem wish;
  // The dead call back themselves, whatever is selected. The living use the selection, and 0 goes
  // out when there are no entities to select from.
  wish.TargetId = rules::IsDead(own) ? own.UniqueId : registry ? registry->Selected : 0;
  services_.Use.Request(item, wish);
}

void Scrolls::AskReverseScrollTarget(const std::optional<Item>& scroll) {
  const auto text = [this](std::string_view key, std::string_view otherwise) {
    return std::string(services_.Data.LookUpTextOr(key, otherwise));
  };
  services_.Kit.Questions.AskChoice(
      text("UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_REVERSE_PORTAL", "Where to?"),
      {{text("UIIT_MSG_ITEM_USE_REVERSE_PORTAL_RETRUN_TO_LAST_RETURN", "Last return point")},
       {text("UIIT_MSG_ITEM_USE_REVERSE_PORTAL_RETRUN_TO_LAST_DEATH", "Last death point")},
       {text("UIIT_CLT_REVERSE_RETRUN_SCROLL_TO_APPOINT_CHANGE", "Another place")}},
      [this, scroll](int choice) {
        // Numbers follow the order of the choices above: 0 last return, 1 last death, 2 another
        // place. Reordering the texts means changing these as well.
        constexpr int Return = 0, Point = 2;
        // Another place isn't known yet, so the request waits for the pick on the map; the other
        // two are complete at once.
        if (choice == Point) return PickAppointedPoint(scroll);
        net::UseItem wish;
        wish.ReturnTo = choice == Return ? net::UseItem::LastReturn : net::UseItem::LastDeath;
        ReadReverseScroll(scroll, wish);
      });
}

void Scrolls::ReadReverseScroll(const std::optional<Item>& scroll, const net::UseItem& wish) {
  // With a scroll the request goes out, and its bar comes through Begun. Without one only a bar of
  // one second is shown and nothing is sent.
  if (scroll) return services_.Use.Request(*scroll, wish);
  bar_.Show(this,
            std::string(services_.Data.LookUpTextOr("SN_ITEM_MALL_REVERSE_RETURN_SCROLL",
                                                    "Reverse Return Scroll")),
            std::chrono::seconds(1));
}

void Scrolls::PickAppointedPoint(const std::optional<Item>& scroll) {
  std::vector<hud::WorldMapWindow::Point> points;
  for (const auto& place : services_.Data.Data().TeleportPlaces->All()) {
    // Only places marked as Appointed are offered, out of all those in the table.
    if (!place.Appointed) continue;
    const world::MapFrame map{world::RegionPlace::Of(place.Region)};
    // The place's Id travels with the point and comes back from the map as the answer. The height
    // is left at 0, as the map needs only a flat position.
    points.push_back({place.Id, map.GameCoordinates({place.Position.x, 0, place.Position.z}),
                      std::string(services_.Data.LookUpText(place.Name))});
  }
  // An empty list is caught here too, so the map never opens with nothing to pick.
  if (points.empty() || !hud_ || !hud_->WorldMap)
    return services_.Messages.AddSystemLogLine(services_.Messages.TextOf("UIIT_MSG_MAP_ERR"));
  hud_->WorldMap->PickPoint(points, [this, scroll](std::int64_t id) {
    net::UseItem wish;
    wish.ReturnTo = net::UseItem::ToPoint;
    wish.Point = static_cast<std::uint32_t>(id);
    ReadReverseScroll(scroll, wish);
  });
}

}  // namespace features
