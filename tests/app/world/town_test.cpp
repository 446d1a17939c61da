/*
 * Plays a visitor to the town through the client's own windows and checks what the server makes of
 * it in his purse, his bags and the log. A test begins with EnterTown, which logs in and starts
 * counting answered questions and ended talks; TapOn, TalkTo, Pick and OpenShop then build on one
 * another to get from a tap to an open window. Chat commands given to Say bring the server into
 * the state a test needs, or make its next answer late, refused or missing. As answers come over
 * the network, a step usually waits with Until for its result before the next one relies on it.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "features/items/item_use.h"
#include "features/items/pick_ups.h"
#include "features/items/tidying.h"
#include "features/npc/npc_talk.h"
#include "features/npc/trade_goods.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/guild/guild_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/storage/storage_window.h"
#include "hud/windows/store/store_window.h"
#include "hud/windows/trade/deal_window.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/chat.h"
#include "net/records/invitations.h"
#include "net/records/party.h"
#include "net/records/selection.h"
#include "net/records/storages.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "rules/tidying.h"
#include "support/carrying.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

// What the people of the town do, by their windows, with the practice server behind them.
class TownTest : public WorldRoad {
 protected:
  // The crowd is set before Begin, and both subscriptions are made after Enter, so the counters
  // start at zero inside the world. A selection counts as a question if its answer is about an
  // Npc; selecting a monster or a player leaves questions_ alone.
  void EnterTown() {
    crowd_ = 1;
    Begin({}, SampleGame());
    Enter();
    heard_.push_back(app_->Session().On<net::NpcSelectAnswered>(
        [this](const auto& answer) { questions_ += answer.Kind == net::EntityKind::Npc ? 1 : 0; }));
    heard_.push_back(app_->Session().On<net::NpcTalkEnded>([this](const auto&) { ++ended_; }));
    Say("/speed 400");
  }
  // Waits until somebody of this kind has appeared and gives his unique id, or 0 with a failed
  // expectation when the wait runs out. The code must be in the game data, since its row is read
  // directly. Of several with the same RefId the first is taken.
  std::uint32_t Find(std::string_view code) {
    const auto* row = app_->Get<gamedata::GameDataContext>().Data().ObjectByCodeName(code);
    std::uint32_t found = 0;
    EXPECT_TRUE(app_->Until([&] {
      const auto* one = Registry().Entities.First(
          [&](const world::EntityRecord& entity) { return entity.Spawn.RefId == row->Id; });
      found = one ? one->UniqueId() : 0;
      return found != 0;
    })) << code;
    return found;
  }
  // As a finger that meets him.
  void TapOn(std::string_view code) {
    const std::uint32_t id = Find(code);
    Registry().Taps.SelectEntity(id);
    Registry().Taps.NpcClicked(id, {});
  }
  // The wait looks at the window, not at whose it is: one still open from an earlier talk would
  // satisfy it at once. A talk has to be closed before the next one is begun with this.
  bool TalkTo(std::string_view code) {
    TapOn(code);
    return app_->Until([&] { return Hud().Npc->Open; });
  }
  // The press itself must be accepted. PressOptionAt gives false for a grey line and while an
  // earlier choice is unanswered, and some tests below count on that.
  void Pick(std::string_view line) {
    const int index = Hud().Npc->FindNpcLine(line);
    EXPECT_TRUE(Hud().Npc->PressOptionAt(index)) << line;
  }
  bool OpenShop(std::string_view code) {
    if (!TalkTo(code)) return false;
    Pick("Buy and sell");
    return app_->Until([&] { return Hud().Store->Open; });
  }
  // Searches the log from its first line, so a text that was already said earlier in the same test
  // is found as well. Look for words that nothing before has caused.
  bool Says(std::string_view text) {
    return app_->Until([&] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      for (std::size_t i = 0; i < static_cast<std::size_t>(lines.Count()); ++i)
        if (lines.At(static_cast<int>(i)).Text.find(text) != std::string::npos) return true;
      return false;
    });
  }
  // Null for an empty slot. The pointer leads into the live inventory, so it is asked for again
  // after a wait instead of being kept.
  const net::InventoryItem* At(int slot) { return net::ItemIn(Own().Inventory, slot); }
  // Waits for the exact sum. Callers often write purse -= price in the argument, which moves the
  // expected sum along for the next check.
  bool PurseHolds(std::uint64_t gold) {
    return app_->Until([&] { return Own().Gold == gold; });
  }
  // With the environment variable set, 90 frames pass before the picture is taken, otherwise 3, so
  // an ordinary run stays short. The picture is saved either way.
  void Show(const std::string& name) {
    Frames(std::getenv("TORNVALE_PICTURES") ? 90 : 3);
    SavePicture(name, app_->Engine().Screen().Read());
  }

  std::vector<engine::Subscription> heard_;
  // Running totals for the whole test, not for one talk: the third talk to end is awaited as
  // ended_ == 3.
  int questions_ = 0, ended_ = 0;
};

TEST_F(TownTest, WhomTheRiverPartsFromSomebodyComesOverTheBridge) {
  EnterTown();
  // /put counts from where he stands. Waiting for z below 300 makes sure that he has been moved
  // before the tap; otherwise he would set out from the old place and the way across would not be
  // tried.
  Say("/put -250 -342");
  ASSERT_TRUE(
      app_->Until([this] { return app_->Get<app::WorldEntry>().Player()->Position.z < 300; }));
  EXPECT_TRUE(TalkTo("NPC_CH_POTION"));
}

TEST_F(TownTest, TheSmithSellsBuysGivesBackAndMends) {
  EnterTown();
  ASSERT_TRUE(OpenShop("NPC_CH_SMITH"));
  EXPECT_EQ(questions_, 1);
  Hud().Inventory->Open = true;
  Show("town-smith");

  EXPECT_FALSE(Hud().Inventory->MayDropGold());

  // At the price with the taxes of the keep, ten percent.
  std::uint64_t purse = Own().Gold;
  // Taken before the purchase, because the sword must land in the first free slot and is looked
  // for there afterwards.
  const int free = *net::FirstFreeSlot(Own());
  Hud().Store->PressGood(0);
  Show("town-buy");
  Hud().StoreBox->ConfirmAmount();
  // 1200 and a tenth of it, 120, make 1320.
  EXPECT_TRUE(PurseHolds(purse -= 1320));
  ASSERT_TRUE(At(free));
  // Kept as a number, since the item is gone from the slot once it is sold.
  const std::uint32_t sword = At(free)->RefId;

  Hud().Inventory->TapSlot(free);
  Hud().StoreBox->ConfirmAmount();
  ASSERT_TRUE(app_->Until([&] { return !At(free); }));
  // The slot and the gold are awaited one after the other. What was paid can be reckoned after the
  // purse has risen, and purse itself stays at the sum before the sale.
  EXPECT_TRUE(app_->Until([&] { return Own().Gold > purse; }));
  const std::uint64_t paid = Own().Gold - purse;
  // On this page lies what has just been sold, so its first good is the sword again.
  Hud().Store->Page = 3;
  Show("town-sold");
  Hud().Store->PressGood(0);
  Hud().StoreBox->ConfirmAmount();
  ASSERT_TRUE(app_->Until([&] { return At(free) && At(free)->RefId == sword; }));
  // Buying back costs what was paid and ten percent on top. Had he got 240, he would give 264 and
  // end 24 below the sum before the sale, which is paid * 10 / 100.
  EXPECT_TRUE(PurseHolds(purse - paid * 10 / 100));

  // The stack has become smaller behind the box.
  const int draughts = At(13)->Count;
  Hud().Inventory->TapSlot(13);
  ASSERT_EQ(Hud().StoreBox->Value(), draughts);
  // One is drunk while the box stands open with the old count. The sale must still go through and
  // empty the slot: of 50 when it opened, 49 are sold.
  app_->Get<features::ItemUse>().UseItem(*At(13));
  ASSERT_TRUE(app_->Until([&] { return At(13)->Count == draughts - 1; }));
  purse = Own().Gold;
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(app_->Until([&] { return !At(13) && Own().Gold > purse; }));

  // One thing, then the others with one question.
  Say("/wear 3");
  // Slot 6 has to be down at 3 first, or the later check for more than 3 would hold without a
  // repair.
  ASSERT_TRUE(app_->Until([&] { return At(6)->Durability == 3; }));
  Hud().Store->Repairing = true;
  Hud().Inventory->TapSlot(6);
  ASSERT_TRUE(app_->Until([&] { return At(6)->Durability > 3; }));
  purse = Own().Gold;
  Hud().Store->RepairAll();
  Show("town-repair-all");
  ASSERT_TRUE(Hud().Questions.BoxShown());
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(app_->Until([&] { return At(1)->Durability > 3; }));
  EXPECT_TRUE(app_->Until([&] { return Own().Gold < purse; }));
  // With everything whole there is nothing to pay for, and a line in the log says so.
  Hud().Store->RepairAll();
  EXPECT_TRUE(Says("Nothing needs repair"));

  Hud().Store->Close();
  // Buying, selling, buying back and mending were one single talk, and closing the store ends it
  // once.
  EXPECT_TRUE(app_->Until([&] { return ended_ == 1; }));
}

TEST_F(TownTest, WhoeverIsFacedEndsATalkAndNoUniqueDoesSoByItself) {
  EnterTown();
  auto& store = app_->Get<options::OptionsStore>();
  options::GameOptions now = store.Current();
  // With this option a unique monster is selected by itself when she comes, as the wait below
  // shows. That must not push aside a smith who is being talked to.
  now.KeepUniqueSelected = true;
  store.SetCurrentOptions(now, false);
  Say("/monster 1982 80 0");
  // Used until the end of the test, so she has to stay in the registry all that time.
  const world::EntityRecord* queen = nullptr;
  ASSERT_TRUE(app_->Until([&] {
    queen = Registry().Entities.First([](const auto& one) { return one.Spawn.RefId == 1982; });
    return queen && Registry().Selected == queen->UniqueId();
  }));
  ASSERT_TRUE(OpenShop("NPC_CH_SMITH"));
  // Long enough for the option to select her again. If it did so during the talk, the store would
  // close.
  Frames(150);
  EXPECT_TRUE(Hud().Store->Open);

  // The smith is asked no more, also when she was selected before.
  Hud().Store->Close();
  ASSERT_TRUE(app_->Until([&] { return Registry().Selected == queen->UniqueId(); }));
  // Begun by the feature itself, without the tap that selects the smith first. She was the
  // selected one just before, and facing her on purpose must end this talk too.
  app_->Get<features::NpcTalk>().TalkTo(Find("NPC_CH_SMITH"));
  ASSERT_TRUE(app_->Until([&] { return Hud().Npc->Open; }));
  Pick("Buy and sell");
  ASSERT_TRUE(app_->Until([&] { return Hud().Store->Open; }));
  Registry().Taps.SelectEntity(queen->UniqueId());
  Frames(30);
  EXPECT_FALSE(Hud().Store->Open);
}

TEST_F(TownTest, StoragesTakeThingsAndGoldAndAreTidied) {
  EnterTown();
  ASSERT_TRUE(TalkTo("NPC_CH_WAREHOUSE_M"));
  Show("town-storekeeper");
  Pick("Storage");
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  Hud().Inventory->Open = true;
  // Looks the bag up again at each call, so it also serves for the second character at the end,
  // whose storage is another one.
  const auto stored = [this](int slot) {
    return net::ItemIn(Own().Bags[{net::BagKind::Storage}].Items, slot);
  };
  Frames(3);
  const int draughts = At(13)->Count;
  Hud().Inventory->TapSlot(13);
  ASSERT_TRUE(app_->Until([&] { return !At(13) && stored(0); }));
  Show("town-storage");

  // A part of them comes back, though the server gives out whole stacks alone.
  Hud().Storage->TapSlot(0);
  ASSERT_TRUE(Hud().StoreBox->Open);
  Hud().StoreBox->FillAmounts(0, 20);
  Hud().StoreBox->ConfirmAmount();
  // The stack is divided on the way: of 50, 20 are in the bag and 30 in the storage. The size of 1
  // shows that no helper stack has been left behind.
  ASSERT_TRUE(app_->Until([&] { return At(13) && At(13)->Count == 20; }));
  EXPECT_EQ(stored(0)->Count, draughts - 20);
  EXPECT_EQ(Own().Bags[{net::BagKind::Storage}].Items.size(), 1u);

  const std::uint64_t purse = Own().Gold;
  // Changed in the client's own record alone, to see the box stop at one thousand million for a
  // single move. Nothing is confirmed meanwhile, and the true sum is put back before the real
  // deposit, as the checks after it reckon from there.
  Own().Gold = 3'000'000'000;
  Hud().Inventory->DropGold();
  Hud().StoreBox->FillAmounts(0, 2'000'000'000);
  EXPECT_EQ(Hud().StoreBox->Value(), 1'000'000'000);
  Own().Gold = purse;
  Hud().Inventory->DropGold();
  Hud().StoreBox->FillAmounts(0, 1'000);
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(PurseHolds(purse - 1'000));
  EXPECT_EQ(Own().Bags[{net::BagKind::Storage}].Gold, 1'000u);

  // By a finger that carries them there and back.
  const std::uint32_t carried = At(14)->RefId;
  // A tap put the draughts into the first slot, but a carry names its goal: slot 7 must be taken
  // although 1 to 6 are free.
  Carry(app_->Engine(), SlotOf(Hud(), "Inventory", 14), SlotOf(Hud(), "Storage", 7));
  ASSERT_TRUE(app_->Until([&] { return !At(14) && stored(7); }));
  EXPECT_EQ(stored(7)->RefId, carried);
  Frames(3);
  Carry(app_->Engine(), SlotOf(Hud(), "Storage", 7), SlotOf(Hud(), "Inventory", 14));
  ASSERT_TRUE(app_->Until([&] { return At(14) && !stored(7); }));

  // Joined by itself, one move after the other.
  for (const int slot : {13, 14, 15, 17, 18, 19}) {
    Hud().Inventory->TapSlot(slot);
    ASSERT_TRUE(app_->Until([&] { return !At(slot); }));
  }
  Hud().Storage->Tidy(false);
  // The 20 that had come back and the rest that had stayed must end as one stack of the old size
  // in the first slot.
  ASSERT_TRUE(app_->Until([&] { return stored(0) && stored(0)->Count == draughts; }));
  Show("town-storage-full");

  // All of it, though one answer comes late and another one is a refusal.
  Say("/storage full");
  // A reference to the live list, so next always plans from the present state. It gives nothing
  // when no two stacks can be joined, which is the sign that the tidying is complete.
  const auto& items = Own().Bags[{net::BagKind::Storage}].Items;
  ASSERT_TRUE(app_->Until([&] { return items.size() == 150; }));
  const auto next = [&] { return rules::PlanStackMerge(items, 150, sample::GameTables::Get()); };
  ASSERT_TRUE(next());
  Say("/next ItemMove late 400");
  Hud().Storage->Tidy(false);
  // Read after the start, yet before anything can have changed, because the answer to the first
  // move is held back.
  const std::size_t before = items.size();
  ASSERT_TRUE(app_->Until([&] { return items.size() < before; }));
  Say("/next ItemMove refuse 6162");
  const auto runs = [&] { return app_->Get<features::Tidying>().Runs({net::BagKind::Storage}); };
  ASSERT_TRUE(app_->Until([&] { return !runs(); })) << "it ends with the refusal";
  // The refusal stops the run instead of being tried again, so there must be work left. The second
  // call then takes it up from there and finishes.
  EXPECT_TRUE(next());
  Hud().Storage->Tidy(false);
  EXPECT_TRUE(app_->Until([&] { return !next(); }));
  Hud().Storage->Close();
  EXPECT_TRUE(app_->Until([&] { return ended_ == 1; }));

  app_->Session().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "ben", "Corvin"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  Say("/storage");
  // His storage is opened before it is looked at, so the empty slot and the missing gold are what
  // the server told and not merely unasked.
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  EXPECT_EQ(Own().Bags[{net::BagKind::Storage}].Gold, 0u) << "another character has his own";
  EXPECT_FALSE(stored(0));
}

TEST_F(TownTest, RefusalsAreSaid) {
  EnterTown();
  ASSERT_TRUE(OpenShop("NPC_CH_SMITH"));
  Hud().Inventory->Open = true;
  Frames(3);
  // Lowers the gold in the client's record, far below the price of 1320.
  app_->Session().ChangeOwn({}).Gold = 5;
  Hud().Store->PressGood(0);
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(Says("enough gold"));
  Hud().Inventory->TapSlot(6);
  EXPECT_TRUE(Says("Take it off before you sell it."));
  Say("/give 61492");
  ASSERT_TRUE(app_->Until([&] { return net::CountBagItems(Own(), 61492) == 1; }));
  // Found by kind, as the server chooses the slot. The wait above guarantees that there is one;
  // the result is used at once, before the inventory can change.
  const auto thimble = std::ranges::find(Own().Inventory, 61492u, &net::InventoryItem::RefId);
  Hud().Inventory->TapSlot(thimble->Slot);
  EXPECT_TRUE(Says("isn't suited"));

  // Without room nothing is paid.
  Say("/gold 5000");
  // As many pieces as there are free slots fill the bag, because this kind doesn't stack. The
  // count is right since the thimble has already arrived.
  Say(fmt::format("/give {} {}", At(6)->RefId, net::CountFreeBagSlots(Own())));
  ASSERT_TRUE(app_->Until([&] { return Own().Gold == 5'005 && !net::FirstFreeSlot(Own()); }));
  // 5 and 5,000 make 5,005, which is enough for the price of 1320. The missing room is therefore
  // the one reason to refuse, and the same sum must remain.
  Hud().Store->PressGood(0);
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(Says("The bag is full."));
  EXPECT_EQ(Own().Gold, 5'005u);
}

TEST_F(TownTest, NoTalkStaysOpen) {
  EnterTown();
  const auto talksTo = [this] { return app_->Get<features::NpcTalk>().NpcId(); };
  // A talk is over when the feature names nobody, the server has told of the ending and both
  // windows are shut. The number is the total since he entered, so it grows by one from call to
  // call.
  const auto isOver = [&](int ended) {
    return app_->Until([&] {
      return talksTo() == 0 && ended_ == ended && !Hud().Npc->Open && !Hud().Store->Open;
    });
  };
  // By Escape, for the bag and for the store; by whoever walks off, also before the answer.
  ASSERT_TRUE(OpenShop("NPC_CH_SMITH"));
  Frames(3);
  Press(engine::Key::Escape);
  Press(engine::Key::Escape);
  EXPECT_TRUE(isOver(1));
  ASSERT_TRUE(TalkTo("NPC_CH_SMITH"));
  Registry().Taps.TakesOver.Raise();
  EXPECT_TRUE(isOver(2));
  Say("/next SelectEntity late 300");
  TapOn("NPC_CH_SMITH");
  Frames(3);
  // He walks off while the answer is still on its way. It must not open the window when it comes,
  // and the talk must be ended with the server all the same, which raises the total to 3.
  Registry().Taps.TakesOver.Raise();
  EXPECT_TRUE(isOver(3));

  // An attack, a skill or something to pick up leads away as well, however late the answer is.
  Say("/next SelectEntity late 300");
  TapOn("NPC_CH_SMITH");
  Frames(3);
  Registry().Taps.AttackRequested(Find("NPC_CH_POTION"));
  EXPECT_TRUE(isOver(4));

  // Whoever dies, or sees him go, talks to nobody. What was asked is off.
  ASSERT_TRUE(OpenShop("NPC_CH_SMITH"));
  Hud().Store->PressGood(0);
  // The box must be seen open first, or finding it closed after his death would prove nothing.
  ASSERT_TRUE(Hud().StoreBox->Open);
  Say("/die");
  EXPECT_TRUE(isOver(5));
  EXPECT_FALSE(Hud().StoreBox->Open);
  Say("/rise");
  // He has to be alive again before the next talk can begin.
  ASSERT_TRUE(app_->Until([&] { return !Registry().OwnFigure()->Dead; }));

  // An answer that comes late, and one that never does.
  ASSERT_TRUE(TalkTo("NPC_CH_SMITH"));
  Say("/next ChooseTalkOption late 700");
  Pick("Buy and sell");
  // Pressing the line doesn't open the store by itself; the server's answer does.
  EXPECT_FALSE(Hud().Store->Open);
  EXPECT_TRUE(app_->Until([&] { return Hud().Store->Open; }));
  Hud().Store->Close();
  EXPECT_TRUE(isOver(6));
  // The client has to give up by itself here. A question without an answer doesn't count as an
  // ended talk: the total was 6 before it and is awaited as 7 further down.
  Say("/next SelectEntity never");
  TapOn("NPC_CH_SMITH");
  EXPECT_TRUE(Says("No answer yet."));
  ASSERT_TRUE(TalkTo("NPC_CH_SMITH")) << "he can be asked again";
  Say("/next ChooseTalkOption never");
  Pick("Buy and sell");
  // While a choice is unanswered no other is accepted. Waits falls back without any answer, and
  // the same talk goes on: the next line is picked without another tap.
  EXPECT_FALSE(Hud().Npc->PressOptionAt(0));
  ASSERT_TRUE(app_->Until([&] { return !Hud().Npc->Waits; }));
  Say("/next ChooseTalkOption refuse 6162");
  Pick("Buy and sell");
  // A refused choice ends the talk, unlike one that was left unanswered.
  EXPECT_TRUE(isOver(7));
  ASSERT_TRUE(TalkTo("NPC_CH_SMITH"));
  // The smith vanishes from the registry, so feature and window must let go of him. The total of
  // endings is not looked at here.
  Registry().DespawnEntity(talksTo(), true);
  EXPECT_TRUE(app_->Until([&] { return talksTo() == 0 && !Hud().Npc->Open; }));
}

TEST_F(TownTest, EverybodyOffersHisOwn) {
  EnterTown();
  ASSERT_TRUE(TalkTo("NPC_CH_POTION"));
  Show("town-weaver");
  const int draughts = net::CountBagItems(Own(), 61401);
  Pick("Something for the road");
  EXPECT_TRUE(app_->Until([&] { return net::CountBagItems(Own(), 61401) == draughts + 5; }));
  Say("/line Warm bread");
  // The new line has to show in the window that is already open.
  EXPECT_TRUE(app_->Until([&] { return Hud().Npc->FindNpcLine("Warm bread") >= 0; }));

  // One member has the guild's storage, until he closes it.
  Hud().Npc->Close();
  Say("/storage guild");
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  Hud().Storage->Close();
  Frames(3);
  const std::uint64_t before = Own().Gold;
  // The order matters: the gold is asked for after the storage was closed, so once it has come the
  // closing has been dealt with too, and the other member finds the storage free. It also pays the
  // steward later, who takes 3,000, 20,000 and 50,000, together 73,000.
  Say("/gold 100000");
  ASSERT_TRUE(PurseHolds(before + 100'000)) << "the server has heard all of it";
  sample::Player ben;
  bool opened = false;
  ben.Hear<net::GuildStorageOpened>([&](const auto& told) { opened = told.Result.Done(); });
  ASSERT_TRUE(ben.Enter(*server_, "ben", "Corvin"));
  ben.Say("!storage guild");
  EXPECT_TRUE(ben.Until([&] { return opened; }));
  ASSERT_TRUE(TalkTo("NPC_CH_GACHA_MACHINE"));
  EXPECT_FALSE(Hud().Npc->PressOptionAt(0)) << "no feature has joined it yet: it is grey";
  Hud().Npc->Close();
  ASSERT_TRUE(TalkTo("NPC_CH_WAREHOUSE_M"));
  Pick("Guild storage");
  EXPECT_TRUE(Says("Another member has it open."));
  // The three are the talks with NPC_CH_POTION, the machine and the storekeeper. The guild storage
  // that was opened by command adds none.
  EXPECT_TRUE(app_->Until([&] { return !Hud().Npc->Open && ended_ == 3; }));
  ben.Session.Close();

  // What the keep grants is for its holders.
  const std::uint32_t steward = Find("NPC_CH_FORTRESS_MANAGER");
  // /put wants the way from where he stands, hence the difference. With the steward 200 further
  // along x and 40 along z, he is put 185 and 40 away, which is 15 short of him.
  const engine::Vec3 aside =
      Registry().Entities.Find(steward)->Position - app_->Get<app::WorldEntry>().Player()->Position;
  Say(fmt::format("/put {} {}", aside.x - 15, aside.z));
  Frames(10);
  ASSERT_TRUE(TalkTo("NPC_CH_FORTRESS_MANAGER"));
  Pick("Forge");
  // The list may be looked at by everybody, but its first line is refused to whoever doesn't hold
  // the keep. After /keep the same press succeeds in a new talk.
  EXPECT_FALSE(Hud().Npc->PressOptionAt(0));
  Hud().Npc->Close();
  Say("/keep");
  ASSERT_TRUE(TalkTo("NPC_CH_FORTRESS_MANAGER"));
  std::uint64_t purse = Own().Gold;
  int blessed = 0;
  heard_.push_back(app_->Session().On<net::BuffBegan>([&](const auto&) { ++blessed; }));
  // Takes purse by reference, so each price comes off what the purchase before has left. The lists
  // are reached from the first page, which is why Back is picked in between.
  const auto buy = [&](const std::string& list, std::uint64_t price) {
    Pick(list);
    Show("town-" + list);
    EXPECT_TRUE(Hud().Npc->PressOptionAt(0));
    Hud().Questions.ConfirmBox();
    EXPECT_TRUE(PurseHolds(purse -= price)) << list;
  };
  buy("Forge", 3'000);
  Pick("Back");
  buy("Blessings", 20'000);
  EXPECT_TRUE(app_->Until([&] { return blessed == 1; }));
  Pick("Back");
  buy("Dungeons", 50'000);
  // Waits for an open world as well as for the region, since the next steps look for people there.
  const auto isIn = [this](int region) {
    return app_->Until([&] {
      return Own().Position.Region == region && app_->Get<app::WorldEntry>().WorldOpen();
    });
  };
  ASSERT_TRUE(isIn(32786));
  EXPECT_FALSE(Hud().Npc->Open) << "he has stayed behind";
  EXPECT_EQ(app_->Get<features::NpcTalk>().NpcId(), 0u);

  Say("/go 6630 662");
  ASSERT_TRUE(isIn(24489));
  ASSERT_TRUE(TalkTo("STORE_HALL_GATE"));
  Show("town-gate");
  // The gate leads to the same region as the steward's way into the dungeons.
  Pick("Enter");
  EXPECT_TRUE(app_->Until([&] { return Own().Position.Region == 32786; }));
}

TEST_F(TownTest, WhatLiesOnTheGroundIsForWhoeverItBelongsTo) {
  EnterTown();
  std::uint32_t last = 0;
  // Gives the id of the thing just dropped, by looking for an item other than the last one. That
  // works as long as nothing older is still lying: the first is picked up before the second falls,
  // and the second is the one skipped when the third is looked for.
  const auto drop = [&](const std::string& what) {
    const auto lying = [&] {
      const auto* thing = Registry().Entities.First([&](const world::EntityRecord& one) {
        return one.Kind() == net::EntityKind::Item && one.UniqueId() != last;
      });
      return thing ? thing->UniqueId() : 0;
    };
    Say("/drop " + what);
    EXPECT_TRUE(app_->Until([&] { return lying() != 0; }));
    return last = lying();
  };
  const auto count = [this](std::uint32_t ref) { return net::CountBagItems(Own(), ref); };
  const int oil = count(61493);
  const std::uint32_t free = drop("61493");
  Say("/put 120 0");
  Frames(30);
  Registry().Taps.PickupRequested(free);
  EXPECT_TRUE(app_->Until([&] { return count(61493) == oil + 1; })) << "he walks there first";

  // What is dropped as "owned" belongs to whoever the server has as selected, so the selection is
  // sent before the drop. Further down the same is done with the party member.
  app_->Session().Send(net::SelectEntity{Find("NPC_CH_SMITH")});
  const std::uint32_t owned = drop("61493 owned");
  Registry().Taps.PickupRequested(owned);
  EXPECT_TRUE(Says("belongs to"));
  Frames(30);
  EXPECT_EQ(count(61493), oil + 1);

  // "Pick up" leaves that, and takes what belongs to a member of a party that shares.
  sample::Player ben;
  // He accepts as soon as he hears of it, but he hears when his session is pumped. The waits below
  // do that; without it the invitation would stay unanswered.
  ben.Hear<net::Invited>(
      [&](const auto&) { ben.Session.Send(net::AnswerInvitation{.Accepts = true}); });
  ASSERT_TRUE(ben.Enter(*server_, "ben", "Corvin"));
  const std::uint32_t mate = ben.Session.OwnCharacter().UniqueId;
  ASSERT_TRUE(app_->Until([&] {  // nobody can ask him before
    ben.Session.Pump();
    return Registry().Entities.Find(mate) != nullptr;
  }));
  app_->Session().Send(net::FormParty{mate, net::SharesItems});
  ASSERT_TRUE(app_->Until([&] {
    ben.Session.Pump();
    return Own().Party->InParty;
  }));
  app_->Session().Send(net::SelectEntity{mate});
  drop("61493 owned");
  app_->Get<features::PickUps>().PickUpNearest();
  // One from the free drop and one from the member's make two. The smith's still lies there and
  // must not be counted in.
  EXPECT_TRUE(app_->Until([&] { return count(61493) == oil + 2; }));
}

TEST_F(TownTest, TradeGoodsGoIntoTheCartAndOutOfIt) {
  EnterTown();
  Say("!gold 100000");
  ASSERT_TRUE(TalkTo("NPC_CH_SPECIALTY"));
  Pick("Trade info");
  Show("trade-info");
  Pick("Trade goods");
  ASSERT_TRUE(app_->Until([&] { return Hud().Store->Open; }));
  Hud().Store->PressGood(0);
  EXPECT_TRUE(Says("Trade goods need a transport."));
  // The window is shut by its flag alone; the feature must notice and end the talk.
  Hud().Store->Open = false;
  ASSERT_TRUE(app_->Until([&] { return ended_ > 0; }));

  Say("!cart");
  const auto cart = [&] {
    return app_->Get<features::PetList>().FirstOf(rules::PetKind::Transport);
  };
  ASSERT_TRUE(app_->Until([&] { return cart() != nullptr; }));
  const net::BagId bag{net::BagKind::Pet, cart()->UniqueId};
  // A count of 0 stands for an empty slot. The cart's bag must be known by then, as its list is
  // read directly.
  const auto carries = [&](int slot, int count) {
    return app_->Until([&] {
      const net::InventoryItem* item = net::ItemIn(*net::FindItems(Own(), bag), slot);
      return item ? item->Count == count : count == 0;
    });
  };
  ASSERT_TRUE(TalkTo("NPC_CH_SPECIALTY"));
  Pick("Trade goods");
  ASSERT_TRUE(app_->Until([&] { return Hud().CosPage->DrawnAt.width > 0; }));
  EXPECT_FALSE(Hud().Inventory->Open) << "the cart's bag stands in its place";
  std::uint64_t purse = Own().Gold;
  Hud().Store->PressGood(0);
  Show("trade-buy");
  Hud().Deal->SetCount(30);
  Hud().Deal->Confirm();
  ASSERT_TRUE(carries(0, 30));
  // 30 at 450 are 13,500, and the 5 of the next good at 980 are 4,900.
  EXPECT_TRUE(PurseHolds(purse -= 30 * 450));
  Hud().Store->PressGood(1);
  Hud().Deal->SetCount(5);
  Hud().Deal->Confirm();
  ASSERT_TRUE(carries(1, 5));
  EXPECT_TRUE(PurseHolds(purse -= 5 * 980));

  // Today wool is dear. It is sold at the price that was shown, or not at all.
  const auto costs = [&](int price) {
    return app_->Until([&] {
      return app_->Get<features::TradeGoods>().TradeSellPrice(
                 *app_->Get<gamedata::GameDataContext>().Data().ObjectById(2147)) == price;
    });
  };
  // The deal is opened at the old price and confirmed after the client knows the new one, 450 *
  // 130 / 100 = 585. In another order there would be no change to refuse. Opened again, it goes
  // through at 585.
  Hud().CosPage->TapSlot(0);
  Say("!price 2147 130");
  ASSERT_TRUE(costs(585));
  Hud().Deal->Confirm();
  EXPECT_TRUE(Says("The price has just changed."));
  Hud().CosPage->TapSlot(0);
  Hud().Deal->SetCount(10);
  Show("trade-sell");
  Hud().Deal->Confirm();
  ASSERT_TRUE(carries(0, 20));
  EXPECT_TRUE(PurseHolds(purse += 10 * 585));
  // The first of the two sales is answered late, and the second good must still be sold after it.
  Say("!next ItemMove late 300");
  Frames(3);
  Hud().CosPage->SellAll();
  ASSERT_TRUE(Hud().Questions.BoxShown());
  Show("trade-sell-all");
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(carries(0, 0) && carries(1, 0));
  // 20 at 585 are 11,700 and 5 at 980 are 4,900, so 16,600 come in. The second good has kept its
  // price.
  EXPECT_TRUE(PurseHolds(purse + 20 * 585 + 5 * 980));
}

TEST_F(TownTest, AWarBeginsInTheWindowAndItsGoldIsFetchedAtTheScribes) {
  constexpr int Stake = 50'000;
  EnterTown();
  // She needs a guild to be declared war on and gold to match the stake.
  for (const char* order :
       {"person Morwena 33 yes", "as Morwena guild found Larks", "as Morwena gold 50000"})
    Say(std::string("/") + order);
  const auto morwena = [&]() -> const world::EntityRecord* {
    return Registry().Entities.First(
        [](const world::EntityRecord& one) { return one.Spawn.Name == "Morwena"; });
  };
  const auto isFoe = [&] { return Registry().Targets.IsEnemy(morwena()->Spawn); };
  ASSERT_TRUE(app_->Until([&] { return morwena() && morwena()->Spawn.GuildName == "Larks"; }));
  const std::uint64_t before = Own().Gold;
  hud::GuildWindow& window = *Hud().Guild;
  window.Wars.Declare({"Larks", 3, Stake});
  EXPECT_THAT(Hud().Questions.Shown().Note, testing::HasSubstr("3 h, stake: 50,000 gold"));
  Hud().Questions.ConfirmBox();
  // The stake leaves the purse when he confirms, and she becomes a foe once the war has begun.
  EXPECT_TRUE(PurseHolds(before - Stake));
  ASSERT_TRUE(app_->Until(isFoe));

  Say("/as Morwena guildwar end");
  ASSERT_TRUE(app_->Until([&] { return Hud().Questions.BoxShown(); }));
  EXPECT_FALSE(isFoe());
  // This notice must be put away, or the later waits for a box would take it for the one they
  // mean.
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(TalkTo("NPC_CH_GUILD_MANAGER"));
  Pick("Guild");
  Pick("Gold of the war");
  ASSERT_TRUE(app_->Until([&] { return Hud().Questions.BoxShown(); }));
  // Both stakes lie there, twice 50,000. He had paid one, so he ends with 50,000 more than before
  // the war.
  EXPECT_THAT(Hud().Questions.BoxText(), testing::HasSubstr("100,000"));
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(PurseHolds(before + Stake));

  // She asks: he reads who, for how long and for how much, and it runs out in his hands.
  Say("/as Morwena guildwar gold");
  Say("/as Morwena guildwar declare 2 0 Weavers");
  ASSERT_TRUE(app_->Until([&] { return Hud().Questions.BoxShown(); }));
  EXPECT_THAT(Hud().Questions.BoxText(), testing::HasSubstr("Larks"));
  EXPECT_THAT(Hud().Questions.Shown().Note, testing::HasSubstr("2 h"));
  // Time runs on until the question goes away by itself. Left unanswered, it begins no war.
  Say("/later 31");
  EXPECT_TRUE(app_->Until([&] { return !Hud().Questions.BoxShown(); }));
  EXPECT_FALSE(isFoe());
}

}  // namespace
}  // namespace tests
