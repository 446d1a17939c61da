/*
 * Shows the own character's storage and his guild's storage in one window, and moves things and
 * gold between them and the bag. The window's guild flag decides which of the two is meant: the
 * shown bag, the gold moves, the page count and the tidying all follow from it. A talk sends a
 * request to open, the request is remembered until its answer comes, and the answer opens the
 * window or starts a short time in which unasked openings are ignored. The session must be set
 * before anything is sent, and the tick must run, as it keeps the clock and gives a guild storage
 * back that was opened without a talk.
 */
#include "features/npc/storage.h"

#include <algorithm>

#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/grid_items.h"
#include "features/items/tidying.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/guild.h"
#include "net/records/merchants.h"
#include "net/records/storages.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/things.h"

namespace features {

using net::BagKind;
using net::GuardFeature;

Storage::Storage(const Services& services)
    : services_(services),
      kit_(services.Kit),
      data_(services.Data),
      own_(services.Own),
      talk_(services.Talk),
      window_(services.Kit) {
  talk_.Keep(window_);
  services_.Menu.Offer(net::TalkOption::Storage, {.Pick = [this] { Ask(false); }});
  services_.Menu.AddRows([this](NpcMenu::Rows& rows) {
    const net::OwnCharacterState* own = own_.OwnCharacter();
    // The guild's row needs three things at once: a talk that offers storage, a known own
    // character, and a guild he is in.
    if (!talk_.Offers(net::TalkOption::Storage) || !own || !own->Guild->InGuild) return;
    rows.push_back({std::string(services_.Menu.Word("UIIT_STT_GUILD_WAREHOUSE", "Guild storage")),
                    "UIIT_STT_GUILD_WAREHOUSE", [this] { OpenGuilds(); }});
  });
  FillWindow();
  JoinBag();
  kit_.Show(window_);
}

void Storage::FillWindow() {
  // Without a bag the window gets empty contents, so it can be drawn before the server has told
  // what lies there.
  window_.Stored = [this] {
    const net::Bag* bag = Stored();
    if (!bag) return hud::StorageWindow::Contents();
    return hud::StorageWindow::Contents{GridItems(data_, bag->Items, own_.OwnCharacter()),
                                        bag->Size, bag->Gold};
  };
  // The guard decides how many pages there are, by its own value for each of the two storages. A
  // missing value counts as no pages.
  window_.Pages = [this] {
    return services_.Guard
        .GuardValueOf(window_.OfGuild ? GuardFeature::GuildStoragePages
                                      : GuardFeature::StoragePages)
        .value_or(0);
  };
  window_.Take = [this](const Item& item) { TakeFromStorageWithAmount(item); };
  // Three cases, tried in this order. A thing from the shown storage is only moved within it, a
  // split stack from elsewhere is carried in part, and the rest is a plain deposit with its
  // checks.
  window_.DropItem = [this](const hud::ItemDragState::Cargo& cargo, int slot) {
    if (cargo.Bag == Shown())
      services_.Transfers.Drop(cargo, Shown(), slot);
    else if (cargo.Split)
      services_.Transfers.CarrySome(cargo.Item, cargo.Bag, Shown(), slot);
    else
      DepositToStorage(cargo.Item, slot);
  };
  window_.TakeGold = [this] { AskStorageGoldWithdrawal(); };
  window_.MayTidy = [this](bool order) { return MayTidy(order); };
  window_.Tidy = [this](bool order) { StartAutoSort(order); };
}

void Storage::JoinBag() {
  // Both doors lead to the same window. Each captures its own kind by value, so at most one of
  // them counts as open, and a deposit through the open one lands in the storage that is shown.
  for (const bool guild : {false, true}) {
    ItemTargets::Door& door =
        services_.Bag.Targets[guild ? ItemTarget::GuildStorage : ItemTarget::Storage];
    door.IsOpen = [this, guild] { return window_.Open && window_.OfGuild == guild; };
    door.Take = [this](const Item& item) { DepositToStorage(item); };
  }
  services_.Bag.StoresGold = [this] { return window_.Open; };
  services_.Transfers.IsOpen = [this](net::BagKind kind) {
    const bool stores = kind == BagKind::Storage || kind == BagKind::GuildStorage;
    // Kinds other than the two storages always pass here. A storage passes only while the window
    // shows just that one, so being open for the guild doesn't open the own storage.
    return !stores || (window_.Open && Shown().Kind == kind);
  };
  services_.Bag.DepositGold = [this] { AskStorageGoldDeposit(); };
}

void Storage::OnSession(net::GameSession& session) {
  session_ = &session;
  // What was held or asked for belongs to the session before; an old request left here would be
  // taken for one that the new session still has to answer.
  heldAlone_ = false;
  asked_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::StorageOpened>(
      [this](const net::StorageOpened& opened) { HearOpened(opened, false); }));
  heard_.push_back(session.On<net::GuildStorageOpened>(
      [this](const net::GuildStorageOpened& opened) { HearOpened(opened, true); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // The level counts as well, since the shown items are built together with the own character's
    // state.
    if (changed.HasAny({net::OwnPart::Storage, net::OwnPart::Level})) window_.Changed();
    // Who is out of the guild has nothing to do there.
    const bool guilds = window_.Open && window_.OfGuild;
    if (guilds && !session_->OwnCharacter().Guild->InGuild) window_.Close();
  }));
}

void Storage::Ask(bool guild) {
  const std::uint32_t npc = talk_.NpcId();
  const bool sent = guild ? session_->Send(net::OpenGuildStorage{{npc}})
                          : session_->Send(net::OpenStorage{{npc}});
  // Only a request that went out is remembered. Otherwise a later opening that nobody asked for
  // would pass as its answer.
  if (!sent) return;
  asked_.push_back(guild);
  services_.Menu.Wait();
}

// It may also open unasked, wherever one stands. Who has left the storekeeper meanwhile sees none.
void Storage::HearOpened(const net::StoreContents& contents, bool guild) {
  // Answers are paired by kind, not by order, and each uses up one request. With own and guild
  // both awaited, a guild answer takes out the second entry and leaves the first waiting.
  const auto asked = std::ranges::find(asked_, guild);
  const bool wasAsked = asked != asked_.end();
  if (wasAsked) asked_.erase(asked);
  // An awaited answer must be granted by the menu. An unasked one must have succeeded and come
  // after the quiet time: if that was started at 100, an opening at 103 is dropped and one at 105
  // is shown.
  const bool shows = wasAsked
                         ? services_.Menu.IsGranted(contents.Result, net::StoreRefused::Messages)
                         : contents.Result.Done() && now_ >= leftUntil_;
  if (wasAsked && !shows) leftUntil_ = now_ + Echoes;
  if (!shows) return;
  window_.ShowStorage(guild);
  // With a talk going on, its end frees the guild's storage. Without one, Tick has to tell the
  // server.
  heldAlone_ = guild && !talk_.Current();
}

net::BagId Storage::Shown() const {
  return {window_.OfGuild ? BagKind::GuildStorage : BagKind::Storage};
}

// The result points into the own character's bags, so use it at once and don't keep it.
const net::Bag* Storage::Stored() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own) return nullptr;
  const auto bag = own->Bags.find(Shown());
  return bag == own->Bags.end() ? nullptr : &bag->second;
}

void Storage::Tick(double now) {
  now_ = now;
  // Switching the window to the own storage ends the hold just as closing it does. The flag falls
  // before sending, so the server is told once.
  if (heldAlone_ && (!window_.Open || !window_.OfGuild)) {
    heldAlone_ = false;
    session_->Send(net::CloseGuildStorage{});
  }
}

void Storage::DepositToStorage(const Item& item, int slot) {
  constexpr int Things = 1;
  const gamedata::ObjectRow* row = data_.Data().ObjectById(item.RefId);
  // A thing without a row, or one that is held, is passed over silently; only a thing that this
  // kind of storage doesn't take gets a message.
  if (!row || services_.Bag.IsHeld(item)) return;
  if (!rules::MayBeStored(*row, Shown().Kind))
    return kit_.ShowGameMessage(Things, rules::NotThisThing);
  services_.Transfers.Carry(item, {}, Shown(), slot);
}

void Storage::TakeFromStorageWithAmount(const Item& item) {
  services_.Transfers.CarrySome(item, Shown(), {});
}

void Storage::AskStorageGoldWithdrawal() {
  const net::Bag* bag = Stored();
  // An empty storage asks nothing. The gold there is also the most that the box lets him take.
  if (!bag || bag->Gold == 0) return;
  kit_.StoreBox->AskGold(hud::GoldAmountBox::Mode::Take, static_cast<std::int64_t>(bag->Gold),
                         [this](std::int64_t amount) { MoveGold(false, amount); });
}

void Storage::AskStorageGoldDeposit() {
  constexpr std::uint64_t MostAtOnce = 1'000'000'000;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || own->Gold == 0) return;
  // The offer is capped by the purse and by the most for one deposit: who owns 2,500,000,000 can
  // put in 1,000,000,000 at a time.
  kit_.StoreBox->AskGold(hud::GoldAmountBox::Mode::Deposit,
                         static_cast<std::int64_t>(std::min(own->Gold, MostAtOnce)),
                         [this](std::int64_t amount) { MoveGold(true, amount); });
}

void Storage::MoveGold(bool in, std::int64_t amount) {
  using enum net::MoveKind;
  // The storage is chosen when the amount is confirmed, not when the box opens. Zero and less send
  // nothing, which also keeps the cast to an unsigned number right.
  if (amount > 0)
    session_->Send(net::ItemMove{.Kind = window_.OfGuild ? (in ? GuildStoreGold : GuildTakeGold)
                                                         : (in ? StoreGold : TakeGold),
                                 .Gold = static_cast<std::uint64_t>(amount),
                                 .NpcId = talk_.NpcId()});
}

// The own storage knows only one of the two ways.
bool Storage::MayTidy(bool order) const {
  if (!window_.OfGuild) return !order && services_.Guard.IsGuardValueOn(GuardFeature::StorageSort);
  return services_.Guard.IsGuardValueOn(order ? GuardFeature::GuildStorageOrder
                                              : GuardFeature::GuildStorageSort);
}

void Storage::StartAutoSort(bool order) {
  if (!window_.Open || !MayTidy(order)) return;
  // The bag is captured by value, so the run goes on only while the window is open and still shows
  // the storage it began with.
  Tidying::Run run{.Bag = Shown(),
                   .Mode = order ? Tidying::Way::Order : Tidying::Way::Sort,
                   .GoesOn = [this, bag = Shown()] { return window_.Open && Shown() == bag; },
                   .Log = "STORAGE"};
  // Only runs in the guild's storage name texts for their start and end; the own one leaves both
  // at their defaults.
  if (window_.OfGuild) {
    run.Log = "GUILDSTORAGE";
    run.Started = order ? "TVM_GS_ORDER_STARTED" : "TVM_GS_SORT_STARTED";
    run.Ended = order ? "TVM_GS_ORDER_ENDED" : "TVM_GS_SORT_ENDED";
  }
  services_.Tidy.Start(run);
}

}  // namespace features
