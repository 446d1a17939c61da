/*
 * Checks how a fallen player gets back to life, what it costs, and how return scrolls are read,
 * broken off and spent. Mortal counts the messages about death, offers and journeys and gathers
 * refusals of several kinds in one list; the tests send requests and wait for those counts or the
 * last refusal to change. Chat commands bring about death, hand out items and move time on, so
 * nobody has to wait for a deadline. Two players in one test each have to be pumped, or the one
 * left out hears nothing.
 */
#include "net/records/revival.h"

#include <gmock/gmock.h>

#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/item_casts.h"
#include "net/records/item_use.h"
#include "net/records/messages.h"
#include "net/records/movement.h"
#include "net/records/world.h"
#include "net/session/own_changed.h"
#include "rules/journeys.h"
#include "rules/revival.h"
#include "rules/things.h"
#include "support/player.h"

namespace sample {
namespace {

using net::ReviveChoice;
using testing::ElementsAre;

constexpr std::uint32_t Swift = 61601, Reverse = 61602, ToLife = 61605, Draught = 61401;

struct Mortal : Player {
  // Only the last entry is looked at by Refused, so a test that expects the same code twice in a
  // row must clear the list in between.
  std::vector<std::uint16_t> Refusals;  // of any kind
  int Ways = 0, Offers = 0, Moved = 0, Journeys = 0, BrokenOff = 0, Used = 0;

  Mortal() {
    Hear<net::ReviveOption>([this](const auto&) { ++Ways; });
    Hear<net::ResurrectionOffered>([this](const auto&) { ++Offers; });
    Hear<net::RequestRefused>([this](const auto& no) { Refusals.push_back(no.Code); });
    Hear<net::CodedMessage>([this](const auto& told) { Refusals.push_back(told.Code); });
    // Adds 1 only when the mover is the player himself; others who walk by don't count.
    Hear<net::EntityMoved>(
        [this](const auto& moved) { Moved += moved.UniqueId == Own().UniqueId; });
    Hear<net::PlaceChanged>([this](const auto&) { ++Journeys; });
    Hear<net::TeleportCancelled>([this](const auto&) { ++BrokenOff; });
    Hear<net::ItemUsed>([this](const auto& used) {
      used.Result.Done() ? void(++Used) : Refusals.push_back(used.Result.Code);
    });
  }
  net::OwnCharacterState& Own() { return Session.ChangeOwn({}); }
  // Waits for a new message and not just for any: after a login as a dead man Ways is already 1,
  // so his next death must bring it to 2.
  bool Dies() {
    const int before = Ways;
    Say("!die");
    return Until([&] { return Ways > before && rules::IsDead(Own()); });
  }
  bool Lives() {
    return Until([&] { return !rules::IsDead(Own()); });
  }
  const net::InventoryItem* Find(std::uint32_t ref) {
    for (const auto& item : Own().Inventory)
      if (item.RefId == ref) return &item;
    return nullptr;
  }
  // The caller fills in a target or a destination; slot and type word are set here from the item
  // found. A failed wait ends this method and fails the test, but the caller goes on to its next
  // line.
  void Use(std::uint32_t ref, net::UseItem wish = {}) {
    const net::InventoryItem* item = nullptr;
    ASSERT_TRUE(Until([&] { return (item = Find(ref)) != nullptr; }));
    wish.Slot = item->Slot;
    wish.TypeWord = GameTables::Get().Items().Find(ref)->TypeWord();
    Session.Send(wish);
  }
  bool Refused(std::uint16_t code) {
    return Until([&] { return !Refusals.empty() && Refusals.back() == code; });
  }
};

TEST(RevivalTest, TheDeadOnlyChooseTheirWayBackAndPayOnce) {
  PracticeServer server(Quiet());
  Mortal anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const std::uint64_t exp = anna.Own().Exp;
  const auto price =
      rules::RisingBy(ReviveChoice::AtPoint, anna.Own(), GameTables::Get()).Experience;
  // With a price of 0 the comparisons of experience below would hold even if nothing were ever
  // paid.
  ASSERT_GT(price, 0u);
  ASSERT_TRUE(anna.Dies());
  // The walk is not answered by anything the test waits for. That it had no effect is seen later,
  // when Moved is still 0.
  anna.Session.Send(net::Walk{.Angle = 100});
  anna.Use(Draught);
  ASSERT_TRUE(anna.Refused(rules::CannotLieThere));
  anna.Session.Send(ReviveChoice{ReviveChoice::Here});
  ASSERT_TRUE(anna.Refused(rules::CannotRiseHere)) << "he is no beginner";
  EXPECT_EQ(anna.Moved, 0);
  EXPECT_EQ(anna.Own().Exp, exp) << "nothing is paid before he rises";

  // His connection ends, and the next login finds him as he was.
  anna.Session.Close();
  Mortal again;
  ASSERT_TRUE(again.Until([&] { return again.Enter(server, "anna", "Aldis"); }));
  // He didn't die again: the server repeats the choice to whoever logs in dead.
  ASSERT_TRUE(again.Until([&] { return again.Ways == 1; }));
  ASSERT_TRUE(rules::IsDead(again.Own()));
  // Sent twice on purpose. The experience must go down by one price, not by two.
  again.Session.Send(ReviveChoice{ReviveChoice::AtPoint});
  again.Session.Send(ReviveChoice{ReviveChoice::AtPoint});
  ASSERT_TRUE(again.Lives());
  EXPECT_EQ(again.Own().Exp, exp - price);
  EXPECT_EQ(again.Own().Hp, again.Own().MaxHp);
  again.Say("!here 1");
  ASSERT_TRUE(again.Dies());
  again.Session.Send(ReviveChoice{ReviveChoice::Here});
  ASSERT_TRUE(again.Lives());
  // Still one price below the start, so rising on the spot costs nothing, and the doubled request
  // didn't cost anything later either. What he pays with here is health: less than half instead of
  // all of it.
  EXPECT_EQ(again.Own().Exp, exp - price);
  EXPECT_LT(again.Own().Hp, again.Own().MaxHp / 2);
}

TEST(RevivalTest, OthersMayCallTheFallenBack) {
  PracticeServer server(Quiet());
  Mortal anna;
  // Held by pointer, because ben leaves in the middle of the test and comes back as a new player.
  auto ben = std::make_unique<Mortal>();
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben->Enter(server, "ben", "Corvin"));
  const std::uint64_t exp = anna.Own().Exp;
  net::UseItem onAnna;
  onAnna.TargetId = anna.Own().UniqueId;
  ben->Say("!give 61605 5");
  ben->Use(ToLife, onAnna);
  ASSERT_TRUE(ben->Refused(rules::NobodyFallen));
  EXPECT_EQ(ben->Find(ToLife)->Count, 5) << "it isn't lost for nothing";
  ASSERT_TRUE(anna.Dies());
  const auto offer = [&] {
    const int before = anna.Offers;
    ben->Say("!later 20");
    ben->Use(ToLife, onAnna);
    // Ben's Until serves his own session only, so anna's is pumped by hand; otherwise she would
    // never hear of the offer.
    return ben->Until([&] {
      anna.Session.Pump();
      return anna.Offers > before;
    });
  };
  ASSERT_TRUE(offer());
  // An answer of 0 declines, and it is the helper who is told so.
  anna.Session.Send(net::AnswerResurrection{0});
  EXPECT_TRUE(ben->Refused(rules::HelpRefused));
  ASSERT_TRUE(offer());
  anna.Say("!later 31");
  anna.Session.Send(net::AnswerResurrection{net::ResurrectionOffered::ByScroll});
  EXPECT_TRUE(anna.Refused(rules::OfferIsOver)) << "too late";
  ASSERT_TRUE(offer());
  ben->Session.Close();
  std::uint32_t gone = 0;
  anna.Hear<net::EntitiesDespawned>([&](const auto& left) { gone = left.UniqueIds.front(); });
  ASSERT_TRUE(anna.Until([&] { return gone != 0; }));
  // The last refusal is already OfferIsOver from the offer that ran out. Without this the next
  // check would pass before any answer came.
  anna.Refusals.clear();
  anna.Session.Send(net::AnswerResurrection{net::ResurrectionOffered::ByScroll});
  EXPECT_TRUE(anna.Refused(rules::OfferIsOver)) << "he has left";
  ben = std::make_unique<Mortal>();
  ASSERT_TRUE(ben->Enter(server, "ben", "Corvin"));
  ASSERT_TRUE(offer());
  anna.Session.Send(net::AnswerResurrection{net::ResurrectionOffered::ByScroll});
  ASSERT_TRUE(anna.Lives());
  // Being called back by a scroll takes no experience, unlike rising at the point.
  EXPECT_EQ(anna.Own().Exp, exp);
}

TEST(RevivalTest, ASkillCallsBackWithHalfOfHisHealth) {
  PracticeServer server(Quiet());
  Mortal anna, ben;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  constexpr std::uint32_t Wakes = 172;
  const std::uint32_t id = ben.Own().UniqueId;
  anna.Session.Send(net::LearnSkill{Wakes});
  ASSERT_TRUE(ben.Dies());
  anna.Session.Send(net::CastSkill{Wakes, id});
  ASSERT_TRUE(ben.Until([&] {
    anna.Session.Pump();
    return ben.Offers == 1;
  }));
  bool rises = false;
  // Listens before ben answers, so that the change can't be missed, and stays true once it has
  // been seen.
  anna.Hear<net::EntityStateChanged>([&](const net::EntityStateChanged& change) {
    rises |= change.UniqueId == id && change.Value == 1;
  });
  ben.Session.Send(net::AnswerResurrection{net::ResurrectionOffered::BySkill});
  ASSERT_TRUE(ben.Lives());
  // Leaves some room above one half: with a maximum of 200 he may have up to 119, where 100 is the
  // half.
  EXPECT_LT(ben.Own().Hp, ben.Own().MaxHp * 3 / 5);
  EXPECT_TRUE(anna.Until([&] { return rises; })) << "she sees it too";
}

TEST(RevivalTest, AScrollIsReadToItsEndOrKept) {
  PracticeServer server(Quiet());
  Mortal anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const int count = anna.Find(Swift)->Count;
  anna.Use(Swift);
  // Used goes up when the reading begins. The scroll is only spent at its end, so breaking off
  // leaves the count as it was.
  ASSERT_TRUE(anna.Until([&] { return anna.Used == 1; }));
  anna.Use(Swift);
  ASSERT_TRUE(anna.Refused(rules::CannotLieThere)) << "he reads already";
  anna.Session.Send(net::CancelAction{});
  ASSERT_TRUE(anna.Until([&] { return anna.BrokenOff == 1; }));
  EXPECT_EQ(anna.Find(Swift)->Count, count);
  anna.Say("!give 61602 3");
  net::UseItem back;
  back.ReturnTo = net::UseItem::LastDeath;
  anna.Use(Reverse, back);
  ASSERT_TRUE(anna.Refused(rules::NowhereToGo)) << "he never fell";
  anna.Say("!later 30");
  anna.Use(Swift);
  anna.Say("!later 6");
  ASSERT_TRUE(anna.Until([&] { return anna.Journeys == 1; }));
  // The item is gone from the bag if that was the last one, which counts as 0.
  EXPECT_EQ(anna.Find(Swift) ? anna.Find(Swift)->Count : 0, count - 1);
  // After a journey the client must report that it is ready in the new place before it goes on, so
  // this is done after each one.
  const auto enters = [&] {
    ASSERT_TRUE(anna.Until([&] { return anna.Session.IsInWorld(); }));
    anna.Session.Send(net::WorldReady{});
    anna.Say("!later 30");
  };
  enters();
  // A death is needed first, or LastDeath would again lead nowhere.
  ASSERT_TRUE(anna.Dies());
  anna.Session.Send(ReviveChoice{ReviveChoice::AtPoint});
  ASSERT_TRUE(anna.Lives());
  constexpr std::uint8_t Ways[] = {net::UseItem::LastReturn, net::UseItem::LastDeath,
                                   net::UseItem::ToPoint};
  for (int i = 0; i < 3; ++i) {
    back.ReturnTo = Ways[i];
    back.Point = 3;
    anna.Use(Reverse, back);
    anna.Say("!later 2");
    // One journey has been made before the loop, and the rising in between added none, so the
    // three scrolls bring the count to 2, 3 and 4.
    ASSERT_TRUE(anna.Until([&] { return anna.Journeys == 2 + i; })) << i;
    enters();
  }
  // Three were given and three were read to the end. The one refused earlier wasn't spent, or the
  // last round would have had none.
  EXPECT_EQ(anna.Find(Reverse), nullptr);
}

}  // namespace
}  // namespace sample
