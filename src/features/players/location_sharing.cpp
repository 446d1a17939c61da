/*
 * Lets the player tell a friend or party mate where he is, and leads him to places that others
 * have told him. Going out, the candidates fill a question and the chosen name is sent. Coming in,
 * an offer is stored and gets a chat line to tap; the tap opens a choice between a scroll and
 * walking, and walking first asks the server for the point. Both kinds of request share a single
 * wait, kept in answerBy_ and asked_, which an answer, a lost session or Tick ends. OnSession has
 * to come before anything that asks or answers, because the session pointer is used unchecked.
 */
#include "features/players/location_sharing.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "features/chat/chat.h"
#include "features/check_wait.h"
#include "features/items/item_use.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "hud/game_hud.h"
#include "hud/windows/chat/chat_window.h"
#include "net/guard/shared_locations.h"
#include "net/records/bag_rules.h"
#include "net/records/friends.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/revival.h"
#include "world/terrain/region_place.h"

namespace features {

// Names are compared without regard to case, and an empty name, the player's own and repeated ones
// are left out. The limit covers both sources together: with three party mates and ten other
// friends online, the list holds the three and the first five friends.
std::vector<LocationFriend> ShareLocationCandidates(const net::OwnCharacterState& own) {
  constexpr std::size_t Most = 8;
  std::vector<LocationFriend> found;
  const auto add = [&](const std::string& name, bool inParty) {
    const auto isHe = [&name](const LocationFriend& one) {
      return engine::EqualIgnoringCase(one.Name, name);
    };
    if (!name.empty() && !engine::EqualIgnoringCase(name, own.Name) &&
        std::ranges::none_of(found, isHe) && found.size() < Most)
      found.push_back({name, inParty});
  };
  // The party has to be added first: a friend who is also in the party then keeps the party mark,
  // and the friends' loop skips him as a duplicate.
  if (own.Party->InParty)
    for (const net::PartyMember& member : own.Party->Members)
      if (member.MemberId != own.Party->OwnMemberId) add(member.Name, true);
  for (const net::FriendEntry& one : own.Friends->Friends)
    if (one.Online) add(one.Name, false);
  return found;
}

void LocationSharing::OnSession(net::GameSession& session) {
  session_ = &session;
  // Without this, the subscriptions of an earlier session would stay beside the new ones.
  heard_.clear();
  heard_.push_back(session.On<net::ShareLocationOffer>(
      [this](const net::ShareLocationOffer& offer) { OnShareLocationOffer(offer); }));
  heard_.push_back(session.On<net::ShareLocationRefusal>(
      [this](const net::ShareLocationRefusal& refusal) { OnShareLocationRefused(refusal); }));
  heard_.push_back(
      session.On<net::ShareLocationSentAnswer>([this](const net::ShareLocationSentAnswer& sent) {
        // This answers a request that was sent with asked_ at 0. If he has asked for an offer's
        // point since, the running wait belongs to that point and must go on.
        if (asked_ == 0) answerBy_ = 0;
        services_.Talks.Tell(services_.Messages.TextOf("TVM_SHARELOC_SENT", {sent.Name}));
      }));
  heard_.push_back(session.On<net::ShareLocationGone>([this](const net::ShareLocationGone& gone) {
    Offer* offer = Find(gone.OfferId);
    if (!offer) return;
    // The offer stays in the list, so that a later tap can still tell used from expired. Until at
    // 0 closes it at once, and Used, once set, isn't taken back.
    offer->Used = offer->Used || gone.Reason == net::ShareLocationGone::Why::Used;
    offer->Until = 0;
  }));
  heard_.push_back(session.On<net::ShareLocationPoint>(
      [this](const net::ShareLocationPoint& point) { WalkToSharedLocation(point); }));
  // No answer can come any more, so the wait ends without Tick reporting silence.
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { answerBy_ = 0; }));
}

void LocationSharing::OnHud(hud::GameHud& hud) {
  if (!hud.Chat) return;
  hud.Chat->ShareLocation = [this] { ShareLocationTargets(); };
  hud.Chat->MayShareLocation = [this] {
    // Without a value sharing is allowed; only an explicit 0 forbids it.
    return services_.Guard.GuardValueOf(net::LocationSharing).value_or(1) != 0;
  };
}

// A tap on a line from before finds no offer after this and is told that it has expired.
void LocationSharing::OnOtherCharacter() {
  offers_.clear();
  answerBy_ = 0;
}

// Who waits in vain learns of it, and may ask again.
void LocationSharing::Tick(double now) {
  // The time given must be of the same clock as RealTime, from which Await takes the deadline.
  if (answerBy_ == 0 || now < answerBy_) return;
  answerBy_ = 0;
  Say("TOWN_SILENT");
}

void LocationSharing::Check() const {
  if (answerBy_ != 0) CheckWait("The answer about a place", answerBy_, services_.Time.RealTime());
}

// There is one wait only: a new request replaces the one before, deadline and all. Asked at 100,
// it runs out at 108.
void LocationSharing::Await(std::uint32_t point) {
  constexpr double Patience = 8;  // seconds
  asked_ = point;
  answerBy_ = services_.Time.RealTime() + Patience;
}

void LocationSharing::Say(std::string_view key) const {
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf(key));
}

// ---- Where he is

void LocationSharing::ShareLocationTargets() {
  const std::vector<LocationFriend> found = ShareLocationCandidates(session_->OwnCharacter());
  if (found.empty()) return Say("TVM_SHARELOC_NOBODY");
  std::vector<hud::GameMessageBox::Choice> choices;
  for (const LocationFriend& one : found)
    choices.push_back({.Text = one.Name + " (" +
                               services_.Messages.TextOf(one.InParty ? "TVM_SHARELOC_PARTY"
                                                                     : "TVM_SHARELOC_FRIEND") +
                               ")"});
  // The callback keeps its own copy of the list, so the chosen index still means the name that was
  // shown, even if the party or the friends have changed meanwhile.
  services_.Kit.Questions.AskChoice(
      services_.Messages.TextOf("TVM_SHARELOC_PICK"), std::move(choices),
      [this, found](int choice) {
        AskShareLocation(found[static_cast<std::size_t>(choice)].Name);
      });
}

void LocationSharing::AskShareLocation(const std::string& name) {
  // The wait starts only if the request went out; otherwise Tick would later report a silence
  // nobody caused.
  if (session_->Send(net::ShareLocation{name})) Await(0);
}

// Ends the wait for either kind of request. The text's key is put together from the refusal: a
// TextKey of "BUSY" gives TVM_SHARELOC_NO_BUSY.
void LocationSharing::OnShareLocationRefused(const net::ShareLocationRefusal& refusal) {
  answerBy_ = 0;
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf(
      "TVM_SHARELOC_NO_" + std::string(refusal.TextKey()), {refusal.Detail}));
}

// ---- Where others are

std::string LocationSharing::RegionNameForShare(std::int32_t region) const {
  // A region of zero or less isn't looked up. It ends at the general "somewhere" text, like a
  // region without a row or without a name.
  const gamedata::RegionRow* row =
      region > 0 ? services_.Data.Data().Regions->Find(static_cast<std::uint16_t>(region))
                 : nullptr;
  const std::string_view name = row ? services_.Data.LookUpTextOr(row->ZoneKey, "") : "";
  return name.empty() ? services_.Messages.TextOf("TVM_SHARELOC_SOMEWHERE") : std::string(name);
}

void LocationSharing::OnShareLocationOffer(const net::ShareLocationOffer& offer) {
  constexpr std::size_t Most = 50;
  constexpr auto Kind = net::ChatKind::Whisper;
  // This comes before the offer is stored, so UseNewest can't reach an offer from a blocked sender
  // either.
  if (services_.Talks.Blocked.IsBlocked(Kind, offer.Sender, session_->OwnCharacter().Name)) return;
  // An offer with a known id replaces the old entry and becomes the newest, with its deadline and
  // Used mark fresh. Beyond 50 the oldest goes.
  std::erase_if(offers_, [&offer](const Offer& old) { return old.Id == offer.OfferId; });
  if (offers_.size() == Most) offers_.pop_front();
  offers_.push_back({offer.OfferId, offer.Sender, RegionNameForShare(offer.Region),
                     services_.Time.RealTime() + offer.Seconds});
  const std::string place = "[" + offers_.back().Place + "]";
  // The line keeps the id and not the entry, which may be gone by the time he taps.
  services_.Talks.AddTapLine(Kind,
                             services_.Messages.TextOf("TVM_SHARELOC_LINE", {offer.Sender, place}),
                             place, [this, id = offer.OfferId] { UseSharedLocation(id); });
}

// The pointer holds only until offers_ changes, so look the offer up again in later callbacks.
LocationSharing::Offer* LocationSharing::Find(std::uint32_t id) {
  const auto offer = std::ranges::find(offers_, id, &Offer::Id);
  return offer == offers_.end() ? nullptr : &*offer;
}

// An unknown id counts as expired. An offer of 60 seconds that came at 100 is open up to, but not
// including, 160.
bool LocationSharing::IsOpen(std::uint32_t id) {
  const Offer* offer = Find(id);
  const bool used = offer && offer->Used;
  if (offer && !used && services_.Time.RealTime() < offer->Until) return true;
  Say(used ? "TVM_SHARELOC_USED" : "TVM_SHARELOC_EXPIRED");
  return false;
}

// True means only that there was an offer. If the newest is used or expired, the player is told
// so, and older ones aren't tried.
bool LocationSharing::UseNewest() {
  if (offers_.empty()) return false;
  UseSharedLocation(offers_.back().Id);
  return true;
}

void LocationSharing::UseSharedLocation(std::uint32_t id) {
  if (!IsOpen(id)) return;
  const Offer& offer = *Find(id);
  const GameMessages& messages = services_.Messages;
  services_.Kit.Questions.AskChoice(
      messages.TextOf("TVM_SHARELOC_ASK", {offer.Sender, offer.Place}),
      {{.Text = messages.TextOf("TVM_SHARELOC_REVERSE"), .Enabled = FindReverseScroll() != nullptr},
       {.Text = messages.TextOf("TVM_SHARELOC_WALK")}},
      [this, id](int choice) {
        // The question may have stood open for longer than the offer lasts, so it is checked
        // again. Choice 0 is the scroll, by the order of the answers above.
        if (!IsOpen(id)) return;
        choice == 0 ? ReverseToSharedLocation(id) : AskSharedLocationPoint(id);
      });
}

// Gives the first fitting item in the inventory's order, as a pointer into the session's own list.
const net::InventoryItem* LocationSharing::FindReverseScroll() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const auto scroll = std::ranges::find_if(own.Inventory, [&](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
    return row && rules::LeadsBack(*row) && rules::IsAtHand(own, item);
  });
  return scroll == own.Inventory.end() ? nullptr : &*scroll;
}

// The server says when he is there: until then the scroll may be read again.
void LocationSharing::ReverseToSharedLocation(std::uint32_t id) {
  // Looked up anew, because the scroll may have gone while the question was open.
  const net::InventoryItem* scroll = FindReverseScroll();
  if (!scroll) return Say("TVM_SHARELOC_NO_SCROLL");
  if (rules::IsDead(session_->OwnCharacter())) return Say("TVM_SHARELOC_NO_DEAD");
  if (services_.Use.Busy()) return Say("TVM_SHARELOC_NO_BUSY");
  net::UseItem wish;
  wish.ReturnTo = net::UseItem::ToShared;
  wish.Point = id;
  services_.Use.Request(*scroll, wish);
}

void LocationSharing::AskSharedLocationPoint(std::uint32_t id) {
  if (rules::IsDead(session_->OwnCharacter())) return Say("TVM_SHARELOC_NO_DEAD");
  // Tapping the same offer again during the wait sends nothing and doesn't lengthen it. Another
  // offer's id does go out and takes over the wait.
  if (answerBy_ != 0 && asked_ == id) return;
  if (session_->Send(net::AskLocationPoint{id})) Await(id);
}

// An answer that comes too late leads nowhere: he does something else by now.
void LocationSharing::WalkToSharedLocation(const net::ShareLocationPoint& point) {
  Offer* offer = Find(point.OfferId);
  // The wait must still run and be for this very offer. Tick sets answerBy_ to 0 at the deadline,
  // which is what shuts out late answers.
  if (answerBy_ == 0 || asked_ != point.OfferId || !offer) return;
  answerBy_ = 0;
  const auto region = static_cast<std::uint16_t>(point.Region);
  const net::Place place{region, point.X, point.Y, point.Z};
  if (point.WorldId != net::ShareLocationPoint::OpenField || place.InDungeon())
    return Say("WALK_NO_WAY");
  const world::MapFrame map{world::RegionPlace::Of(region)};
  // Used is set only if the walk begins, so after a failure he can try the offer again while it
  // lasts.
  offer->Used = WalkTo(map.GameCoordinates({point.X, 0, point.Z}),
                       services_.Messages.TextOf("TVM_SHARELOC_WALK_LABEL", {offer->Sender}));
  // WalkTo returns no reason, so it is worked out here: he is dead, or else the loading text is
  // shown.
  if (!offer->Used)
    Say(rules::IsDead(session_->OwnCharacter()) ? "TVM_SHARELOC_NO_DEAD"
                                                : "TVM_SHARELOC_NO_LOADING");
}

}  // namespace features
