/*
 * Puts two players into one practice world, the own client with its screen and a second one that
 * is only a session, and checks what each sees of the other: chat, party, friends, guild,
 * exchange, gestures, capes and effects. One side acts through its windows or its chat line and
 * the other through packets, and the test waits until the result has arrived. Lines with an
 * exclamation mark are orders to the server, for instance to move somebody or to let time pass.
 * Both sessions have to be served while waiting, as the second has no frame loop of its own here.
 */
#include <cstdlib>
#include <gmock/gmock.h>
#include <optional>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "combat/effects/skill_object_show.h"
#include "engine/input/keys.h"
#include "features/actions/action_command_set.h"
#include "features/heads/pointer.h"
#include "features/players/party_rows.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/exchange/exchange_window.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "hud/windows/friends/friends_window.h"
#include "hud/windows/guild/guild_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/menu/main_menu_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/actions.h"
#include "net/records/capes.h"
#include "net/records/chat.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/invitations.h"
#include "net/records/item_moves.h"
#include "net/records/messages.h"
#include "net/records/movement.h"
#include "net/records/outward_changes.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/selection.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "support/login_road.h"
#include "support/player.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_settings.h"

// The own client, and somebody else without a screen.
namespace tests {
namespace {

using net::ChatKind;

class CompanyTest : public LoginRoad {
 protected:
  struct Who {
    const char *Account, *Name;
  };
  // The other player enters first and the own client second, then both must be in sight of each
  // other's world before a test begins. Heard starts to collect only at the end, so lines that
  // reached him earlier are not in it.
  void Meet(const sample::Scenario& scenario = {}, Who own = {"anna", "Aldis"},
            Who other = {"ben", "Corvin"}) {
    Begin({}, SampleGame(), scenario);
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(ben_.Enter(*server_, other.Account, other.Name));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), own.Account, own.Name));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    ASSERT_TRUE(Both([&] { return Registry().Entities.Find(BensId()) != nullptr; }));
    ben_.Hear<net::ChatLineReceived>([this](const auto& line) { Heard.push_back(line.Text); });
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  std::uint32_t BensId() { return ben_.Session.OwnCharacter().UniqueId; }
  // Waits like Until but also pumps the other session in each round. Without that his packets
  // would lie unread, and the handlers set with Hear, which answer invitations for him, would not
  // run.
  bool Both(const std::function<bool()>& come) {
    return app_->Until([&] {
      ben_.Session.Pump();
      return come();
    });
  }
  bool Shows(const std::string& text) {
    return Both([&] { return Hud().Chat->Shows(text); });
  }
  // Only a whisper carries a name, and it is fixed to Aldis; it finds the own client only while
  // that character is played.
  void Say(ChatKind kind, const std::string& text) {
    ben_.Session.Send(net::SendChat{kind, kind == ChatKind::Whisper ? "Aldis" : "", text, {}});
  }
  // Goes through the input line, so marks such as / # @ % & and $ are read by the chat window just
  // as if they had been typed.
  void SayHere(std::string line) {
    Hud().Chat->SetInput(std::move(line));
    Hud().Chat->SendInput();
  }

  // On the shapes of phones and tablets, for whoever asks for pictures.
  void Photograph(const std::string& name) {
    // Without the variable this returns before a single frame has passed, so no test may count on
    // the frames spent here.
    if (!std::getenv("TORNVALE_PICTURES")) return;
    constexpr struct {
      const char* Name;
      int Width, Height;
    } Screens[] = {{"phone", 1600, 738}, {"wide", 1600, 900}, {"tablet", 1440, 1080}};
    for (const auto& [shape, width, height] : Screens) {
      app_->Engine().Screen().Resize(width, height);
      Frames(8);
      SavePicture("company-" + name + "-" + shape, app_->Engine().Screen().Read());
    }
    // Back to the usual size, so the steps after a picture do not depend on the last shape.
    app_->Engine().Screen().Resize(1280, 720);
    Frames(2);
  }

  sample::Player ben_;
  std::vector<std::string> Heard;
};

TEST_F(CompanyTest, TalksFormsAPartyAndStopsListening) {
  Meet();
  Say(ChatKind::All, "hello");
  ASSERT_TRUE(Shows("Corvin: hello"));
  Say(ChatKind::Whisper, "psst");
  ASSERT_TRUE(Shows("psst"));
  // /r names nobody and answers whoever whispered last, so the whisper above has to be there
  // first.
  SayHere("/r what is it?");
  ASSERT_TRUE(Both([&] { return Heard.size() == 1; }));
  // The @ would lead to the guild at the start of a line; behind the name it is plain text and
  // must arrive with the rest.
  SayHere("/w Corvin @home in ten minutes");
  ASSERT_TRUE(Both([&] { return Heard.size() == 2; }));
  EXPECT_EQ(Heard.back(), "@home in ten minutes");
  Heard.pop_back();

  // A party over the menu of the other player.
  ben_.Hear<net::Invited>(
      [this](const auto&) { ben_.Session.Send(net::AnswerInvitation{.Accepts = true}); });
  // There is no party yet, so this line may reach nobody. That is proved by the full list further
  // down, where it is missing.
  SayHere("#nobody hears it");
  Hud().Chat->Close();
  Frames(2);
  Registry().Taps.PlayerMenu(BensId(), {640, 400});
  Photograph("player-menu");
  Hud().PlayerMenu->Open = false;
  Hud().PlayerMenu->InviteToParty(BensId());
  ASSERT_TRUE(Both([&] { return Hud().OwnCharacter()->Party->InParty; }));
  SayHere("#to the bridge");
  SayHere("@guild news");
  SayHere("%union news");
  SayHere("&academy news");
  Hud().Chat->Channel = ChatKind::Global;
  SayHere("to everybody");
  // One line is left from before, and party, guild, union, academy and global add five: 1 + 5 = 6.
  ASSERT_TRUE(Both([&] { return Heard.size() == 6; }));
  EXPECT_THAT(Heard, testing::ElementsAre("what is it?", "to the bridge", "guild news",
                                          "union news", "academy news", "to everybody"));
  EXPECT_TRUE(Shows("Aldis: to everybody"));
  Hud().Chat->Channel = ChatKind::All;

  // A linked thing can be looked at by whoever hears of it.
  net::InventoryItem sword = ben_.Session.OwnCharacter().Inventory.front();
  // A single word in brackets stands for the linked thing, and the chat puts the thing's name in
  // its place.
  ben_.Session.Send(net::SendChat{ChatKind::Party, "", "take [this] along", sword});
  ASSERT_TRUE(Shows("along"));
  EXPECT_FALSE(Hud().Chat->Shows("[this]")) << "the thing's own name is shown";
  // With three words in brackets the text stays as it is, and the name of the thing is added in
  // brackets behind it.
  ben_.Session.Send(net::SendChat{ChatKind::Party, "", "[LFM] [that] [this]", sword});
  ASSERT_TRUE(Shows("[LFM] [that] [this] [")) << "nobody knows which of them it is";
  // The input line opens in front of the bag.
  Hud().OpenWindowByName("Inventory");
  const net::InventoryItem own = Hud().OwnCharacter()->Inventory.front();
  Hud().Inventory->Link(own);
  Frames(3);
  Photograph("chat");
  Hud().Chat->SendInput();
  ASSERT_TRUE(Both([&] { return Heard.size() == 7; }));
  Hud().OpenMenuEntry(0);

  // Whoever types sees his line above the phone's keyboard.
  const auto lineBottom = [&] { return Hud().Chat->DrawnAt.Bottom(); };
  const auto& screen = app_->Engine().Screen();
  // Heights are counted from the top here, so greater means lower: without a keyboard the line
  // ends in the lower half.
  EXPECT_GT(lineBottom(), static_cast<float>(screen.Height()) / 2);
  // The keyboard takes 45 percent of the height, which leaves 55 for the chat. On a screen of 720
  // that is 324 for the keyboard and 396 for the rest, and the check allows one more for rounding.
  app_->Engine().PhoneScript().Answers.KeyboardHeight = static_cast<float>(screen.Height()) * 0.45f;
  Hud().Chat->SetInput("on my way");
  Frames(4);
  EXPECT_LE(lineBottom(), static_cast<float>(screen.Height()) * 0.55f + 1);
  Photograph("keyboard");
  app_->Engine().PhoneScript().Answers.KeyboardHeight = 0;
  Hud().Chat->SetInput("");

  // A finger on the thing in the last line, just above the input line.
  ben_.Session.Send(net::SendChat{ChatKind::All, "", "[this]", sword});
  ASSERT_TRUE(Shows("Corvin: ["));
  Frames(3);
  const engine::Rect chat = Hud().Chat->DrawnAt;
  // The layout is reckoned as 525 units high; on a screen of 720 one unit is about 1.37 pixels.
  const float unit = static_cast<float>(screen.Height()) / 525;
  // DrawnAt counts from the top and a tap from the bottom, so the height is turned round. The tap
  // lands 60 units above the lower edge of the chat.
  TapAt({chat.x + 100 * unit, static_cast<float>(screen.Height()) - chat.Bottom() + 60 * unit});
  Frames(3);
  EXPECT_FALSE(Hud().Tooltip->Lines().empty());
  Photograph("linked-thing");
  Hud().Tooltip->Close();

  SayHere("/ban Corvin");
  Say(ChatKind::Whisper, "unheard");
  // Sent after the whisper on the same connection. Once it shows, the whisper has had its chance
  // too, so its absence means that it was held back and not that it is late.
  Say(ChatKind::Global, "for all the world");
  ASSERT_TRUE(Shows("for all the world"));
  EXPECT_FALSE(Hud().Chat->Shows("unheard"));
  SayHere("/unban Corvin");
}

TEST_F(CompanyTest, AsksOthersAndFollowsThem) {
  Meet();
  // Looks through the whole log and not only its end, so a text has to be one that no earlier step
  // has written.
  const auto logged = [this](const std::string& text) {
    return Both([&] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      for (std::size_t i = 0; i < lines.Count(); ++i)
        if (lines.At(i).Text.find(text) != std::string::npos) return true;
      return false;
    });
  };
  // He agrees to friendship but turns down the invitations, so both outcomes are seen from the
  // asking side.
  ben_.Hear<net::FriendRequested>([this](const net::FriendRequested& asks) {
    ben_.Session.Send(net::AnswerFriend{asks.RequestId, asks.SecondId, true});
  });
  ben_.Hear<net::Invited>(
      [this](const auto&) { ben_.Session.Send(net::AnswerInvitation{.Accepts = false}); });
  Hud().PlayerMenu->AskFriend(BensId());
  EXPECT_TRUE(Both([&] { return Hud().Questions.BoxShown(); }));
  EXPECT_THAT(Hud().Questions.BoxText(), testing::HasSubstr("Corvin is now your friend"));
  Hud().Questions.ConfirmBox();
  Hud().OpenWindowByName("Community");
  Frames(2);
  Photograph("friends");
  Hud().Friends->Delete(Hud().OwnCharacter()->Friends->Friends.front());
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(Both([&] { return Hud().OwnCharacter()->Friends->Friends.empty(); }));
  EXPECT_TRUE(ben_.Session.OwnCharacter().Friends->Friends.empty());
  Hud().Friends->Open = false;
  options::GameOptions options = app_->Get<options::OptionsStore>().Current();
  // With this option the client declines for the player: the asker gets his refusal and no box
  // opens.
  options.BlockFriendRequests = true;
  app_->Get<options::OptionsStore>().SetCurrentOptions(options, false);
  std::optional<net::FriendRequestResult> declined;
  ben_.Hear<net::FriendRequestResult>([&](const auto& result) { declined = result; });
  ben_.Session.Send(net::AskFriend{"Aldis"});
  EXPECT_TRUE(Both([&] { return declined.has_value(); }));
  EXPECT_EQ(declined->Result, net::FriendRequestResult::Answer::Refused);
  EXPECT_FALSE(Hud().Questions.BoxShown());
  SayHere("/trade Corvin");
  EXPECT_TRUE(logged("The exchange was refused"));
  SayHere("/trade Nobody");
  EXPECT_TRUE(Shows("Nobody by that name") || Shows("find"));
  // Tells the server how to treat the next request of this kind, so it must come right before the
  // request it is meant for.
  SayHere("!next InviteToGuild refuse 1");
  SayHere("/guild Corvin");
  EXPECT_TRUE(logged("The invitation was refused"));
  SayHere("/attack");
  EXPECT_TRUE(Shows("You have no such pet here"));
  SayHere("/Acquire Corvin");
  EXPECT_EQ(Registry().Selected, BensId());

  // He goes away, and the own character after him.
  ben_.Session.Send(net::SendChat{ChatKind::All, "", "!put 0 200", {}});
  Hud().PlayerMenu->Trace(BensId());
  EXPECT_TRUE(logged("You follow Corvin"));
  bool walked = false;
  ben_.Hear<net::EntityMoved>([&](const net::EntityMoved& moved) {
    // Other movements are reported to him as well, so only one of the own character counts, and
    // once seen it stays true.
    walked |= moved.UniqueId == Hud().OwnCharacter()->UniqueId;
  });
  EXPECT_TRUE(Both([&] { return walked; }));

  // What operators can do to the chat. The order is through when what follows it arrives.
  Heard.clear();
  SayHere("!stamps");
  SayHere("and now");
  ASSERT_TRUE(Both([&] { return !Heard.empty(); }));
  Say(ChatKind::All, "what time is it?");
  EXPECT_TRUE(Shows("] Corvin: what time is it?"));
  SayHere("!clear");
  EXPECT_TRUE(Both([&] { return !Hud().Chat->Shows("what time is it?"); }));
  SayHere("!punish");
  // The last digit of the minute is left open.
  EXPECT_TRUE(logged("You may not chat until 2026-12-31, p.m. 11:5"));
  EXPECT_TRUE(Both([&] { return Hud().PingMs >= 0; }));
}

TEST_F(CompanyTest, AnswersWhoeverWaitsAndSeesWhatHeDoes) {
  Meet();
  EXPECT_TRUE(Shows("Welcome to the vale."));
  SayHere("...");
  EXPECT_TRUE(Both([&] { return Heard == std::vector<std::string>{"..."}; }));
  // A refused line is explained to the player in words, here by the level he needs.
  SayHere("!next SendChat refuse 8205");
  SayHere("hello");
  EXPECT_TRUE(Shows("Reach level 10"));
  SayHere("$Nobody are you there?");
  EXPECT_TRUE(Shows("Nobody by that name"));

  std::vector<std::uint16_t> answered;
  // Writes down what the own session sends. The function refers to a local list, so it is taken
  // away again before the test ends.
  app_->Session().CaptureRequests = [&](const net::Packet& packet) {
    answered.push_back(packet.Opcode());
  };
  constexpr net::InvitationKind Unheard{99};
  // Raised in the client itself, with a kind it does not know. Even this must be answered, and
  // with one packet only, or the asker would be left waiting.
  app_->Session().Raise(net::Invited{.Kind = Unheard, .AskerId = BensId(), .AcademyName = {}});
  app_->Session().CaptureRequests = nullptr;
  EXPECT_THAT(answered, testing::ElementsAre(0x3080));

  ben_.Hear<net::Invited>(
      [this](const auto&) { ben_.Session.Send(net::AnswerInvitation{.Accepts = true}); });
  Hud().PlayerMenu->InviteToParty(BensId());
  ASSERT_TRUE(Both([&] { return Hud().OwnCharacter()->Party->InParty; }));
  // F2 chooses the first mate of the party, and F3 below the second.
  Hud().HandlePcKey({engine::Key::F1 + 1});
  EXPECT_EQ(Registry().Selected, BensId());
  auto& members = app_->Session().ChangeOwn({net::OwnPart::Party}).Party->Members;
  // This member exists only in the client's list and has no figure in the world, so the key can
  // only report that he is too far away. He is taken out again so that the later steps see the
  // real party.
  members.push_back({.MemberId = 99, .Name = "Faraway"});
  Frames(2);
  Hud().HandlePcKey({engine::Key::F1 + 2});
  const hud::LogPanel& told = Hud().SystemLog->Lines();
  EXPECT_THAT(told.At(told.Count() - 1).Text, testing::HasSubstr("Faraway is too far away"));
  members.pop_back();

  Hud().Chat->Close();
  Say(ChatKind::All, "!put -14 -14");
  // The clips follow the number of the gesture: gesture 0 plays clip 20 and gesture 6 plays clip
  // 20 + 6 = 26.
  constexpr auto Greets = world::ClipId(20), Laughs = world::ClipId(26);
  std::uint8_t seen = 0;
  ben_.Hear<net::EntityGesture>([&](const net::EntityGesture& made) { seen = made.Action; });
  const auto plays = [](const world::Figure* figure, world::ClipId clip) {
    return figure->Body && figure->Body->IsPlaying(clip);
  };
  // A figure is known before its body is there, and only a body can play a clip; a greeting sent
  // too early would be missed.
  ASSERT_TRUE(Both([&] { return Registry().Entities.Find(BensId())->Body != nullptr; }));
  app_->Get<features::ActionCommandSet>().Run(4001);
  EXPECT_TRUE(Both([&] { return seen == 6 && plays(Registry().OwnFigure(), Laughs); }));
  ben_.Session.Send(net::Gesture{0});
  EXPECT_TRUE(Both([&] { return plays(Registry().Entities.Find(BensId()), Greets); }));
  Photograph("gestures");
}

TEST_F(CompanyTest, AnotherPlayersQuestionOutlastsAGateButNotItsTime) {
  Meet();
  int unanswered = 0;
  ben_.Hear<net::PartyInviteFailed>([&](const auto&) { ++unanswered; });
  const auto asked = [&] { return Hud().Questions.BoxShown(); };
  const net::FormParty asks{Hud().OwnCharacter()->UniqueId, net::SharesItems};
  Hud().OpenWindowByName("Inventory");
  Frames(2);
  ben_.Session.Send(asks);
  ASSERT_TRUE(Both(asked));
  // The question clears the open windows away to be seen.
  EXPECT_FALSE(Hud().IsWindowOpen("Inventory"));
  const std::uint16_t region = Hud().OwnCharacter()->Position.Region;
  SayHere("!go 6204 702");
  // A new region alone is not enough: the world must be open again before the box is checked, as
  // the loading of the new place is what might have closed it.
  ASSERT_TRUE(Both([&] {
    return Hud().OwnCharacter()->Position.Region != region &&
           app_->Get<app::WorldEntry>().WorldOpen();
  }));
  EXPECT_TRUE(asked());
  EXPECT_EQ(unanswered, 0);
  // A question stands for 30 seconds, so 31 are enough to end it. The box goes, and the asker
  // hears once that nobody answered.
  Say(ChatKind::All, "!later 31");
  EXPECT_TRUE(Both([&] { return !asked() && unanswered == 1; }));

  // By his option he is never asked; and what he faces himself stands for himself.
  options::GameOptions options = app_->Get<options::OptionsStore>().Current();
  // Now the client refuses by itself. The asker gets an answer with the code of a refusal instead
  // of the notice that time ran out.
  options.PartyInvites = false;
  app_->Get<options::OptionsStore>().SetCurrentOptions(options, false);
  SayHere("!go 6420 1030");
  // The way back has to be finished first: the other player must be in sight again before he asks.
  ASSERT_TRUE(Both([&] { return Registry().Entities.Find(BensId()) != nullptr; }));
  std::vector<std::uint16_t> refused;
  ben_.Hear<net::PartyRequestAnswer>(
      [&](const auto& answer) { refused.push_back(answer.Result.Code); });
  ben_.Session.Send(asks);
  ASSERT_TRUE(Both([&] { return !refused.empty(); }));
  EXPECT_EQ(refused.front(), net::AnswerInvitation::Refused);
  EXPECT_FALSE(asked());
}

TEST_F(CompanyTest, InThePocketAPartyGoesOnAndAnExchangeEnds) {
  Meet();
  auto& phone = app_->Engine().PhoneScript().Answers;
  phone.Identity.OnPhone = phone.ServiceStarts = phone.BatteryExempt = true;
  ASSERT_TRUE(
      app_->Until([&] { return app_->Engine().PhoneScript().Requests().Service.has_value(); }));
  const auto logged = [this](const std::string& text) {
    const hud::LogPanel& lines = Hud().SystemLog->Lines();
    for (std::size_t i = 0; i < lines.Count(); ++i)
      if (lines.At(i).Text.find(text) != std::string::npos) return true;
    return false;
  };
  const auto agree = [this] {
    // A failed ASSERT leaves only this lambda and not the test, so the steps after a call still
    // run.
    ASSERT_TRUE(Hud().Questions.BoxShown());
    // A hidden interface has to come back by itself while a question waits.
    Hud().UiHidden = true;
    Frames(2);
    EXPECT_FALSE(Hud().UiHidden) << "nobody could answer it";
    Hud().Questions.ConfirmBox();
  };
  const std::uint32_t own = Hud().OwnCharacter()->UniqueId;
  ben_.Session.Send(net::FormParty{own, net::SharesExperience});
  app_->Pocket(12);
  Frames(2);
  ASSERT_TRUE(Hud().Questions.BoxShown());
  // Of the 30 seconds, 12 went by in the pocket, which leaves 18. The 2 allow for the time the
  // steps around it take.
  EXPECT_NEAR(Hud().Questions.Shown().SecondsLeft, 18, 2);
  agree();
  ASSERT_TRUE(Both([&] { return Hud().OwnCharacter()->Party->InParty; }));
  const auto& rows = app_->Get<features::PartyRows>();
  Say(ChatKind::All, "!die");
  app_->Pocket(3);
  EXPECT_TRUE(logged("Corvin has fallen"));
  EXPECT_EQ(std::ranges::count(rows.Mates(), true, &hud::PartyMate::Dead), 1);
  Say(ChatKind::All, "!rise");

  // He lays something out while nobody looks, and agrees to the whole in the same way.
  const net::ExchangeState& exchange = *Hud().OwnCharacter()->Exchange;
  // He has to be alive again in the own client's rows before the exchange begins.
  ASSERT_TRUE(Both([&] { return !rows.Mates().back().Dead; }));
  ben_.Session.Send(net::AskExchange{own});
  app_->Pocket(3);
  Frames(2);
  agree();
  ASSERT_TRUE(
      Both([&] { return exchange.Active && ben_.Session.OwnCharacter().Exchange->Active; }));
  ben_.Session.Send(net::ItemMove{.Kind = net::MoveKind::ExchangeGold, .Gold = 300});
  // He confirms his side while the own client is in the background, so its state must have
  // followed without being shown.
  ben_.Session.Send(net::ConfirmExchange{});
  app_->Pocket(3);
  EXPECT_EQ(exchange.PartnerGold, 300u);
  EXPECT_TRUE(Hud().Exchange->Open);
  EXPECT_TRUE(Both([this] {
    const auto partner = Hud().Exchange->PartnerPicture(0.0f);
    return partner && partner->StillValid();
  })) << "he is drawn anew once the graphics device is back";
  const std::uint64_t gold = Hud().OwnCharacter()->Gold;
  // The same button serves both steps, so the order counts: it is pressed until the own side is
  // confirmed, and then until the exchange is approved.
  for (const bool net::ExchangeState::*step :
       {&net::ExchangeState::OwnConfirmed, &net::ExchangeState::Approved})
    ASSERT_TRUE(Both([&] {
      Hud().Exchange->PressExchangeAction();
      return exchange.*step;
    }));
  // His approval is the last one missing, and it arrives in the pocket too. The 300 must then be
  // in the own purse and the window closed.
  ben_.Session.Send(net::ApproveExchange{});
  app_->Pocket(3);
  Frames(2);
  EXPECT_FALSE(Hud().Exchange->Open);
  EXPECT_EQ(Hud().OwnCharacter()->Gold, gold + 300);
  EXPECT_TRUE(logged("exchange with Corvin"));

  // Another character of the same account finds none of it.
  ben_.Session.Send(net::AskExchange{own});
  // The box is left open on purpose, so that there is an unanswered question when the character
  // changes.
  ASSERT_TRUE(Both([&] { return Hud().Questions.BoxShown(); }));
  Flow().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Mirelle"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  // Party, rows and question belonged to Aldis; Mirelle on the same account must start without
  // them.
  EXPECT_FALSE(Hud().OwnCharacter()->Party->InParty);
  EXPECT_TRUE(rows.Mates().empty());
  EXPECT_FALSE(Hud().Questions.BoxShown());
}

TEST_F(CompanyTest, AGuildIsJoinedByWhoeverAgrees) {
  Meet();
  std::vector<std::uint16_t> refused;
  ben_.Hear<net::GuildFailed>([&](const auto& why) { refused.push_back(why.Code); });
  const net::InviteToGuild asks{Hud().OwnCharacter()->UniqueId};
  ben_.Session.Send(asks);
  ASSERT_TRUE(Both([&] { return refused.size() == 1; }));
  // He is a member already but his post does not let him invite, so the server refuses and no
  // question is asked.
  EXPECT_EQ(refused.back(), net::NotForHisPost);
  const net::GuildInfo& guild = *Hud().OwnCharacter()->Guild;
  // Looks him up again at each call and does not check the result, so it may only be used while he
  // is in sight.
  const auto& look = [this]() -> const net::SpawnRecord& {
    return Registry().Entities.Find(BensId())->Spawn;
  };

  // Expelled in the window, he has no guild over his head any more; and he comes back.
  Hud().OpenWindowByName("Guild");
  Frames(3);
  Photograph("guild");
  const auto corvin = std::ranges::find(guild.Members, "Corvin", &net::GuildMember::Name);
  ASSERT_NE(corvin, guild.Members.end());
  Hud().Guild->Expel(corvin->Number);
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(Both([&] { return look().GuildId == 0; }));
  EXPECT_EQ(look().GuildName, "");
  EXPECT_EQ(look().UnionName, "");
  ben_.Hear<net::Invited>(
      [this](const auto&) { ben_.Session.Send(net::AnswerGuildInvitation{{true}}); });
  SayHere("/guild Corvin");
  ASSERT_TRUE(Both([&] { return look().GuildName == "Weavers"; }));
  EXPECT_EQ(look().GuildId, guild.GuildId);
  SayHere("@hello, Weavers");
  EXPECT_TRUE(Both([&] { return !Heard.empty() && Heard.back() == "hello, Weavers"; }));

  // The other one asks.
  const auto member = std::ranges::find(guild.Members, "Corvin", &net::GuildMember::Name);
  ASSERT_NE(member, guild.Members.end());
  // He is raised first, while the own character still has the right to do it. Only then does the
  // own one leave, so that there is somebody outside for him to invite.
  Hud().Guild->Elect(member->Number);
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(Both([&] { return look().GuildGrade == 1; }));
  SayHere("!leave");
  ASSERT_TRUE(Both([&] { return !guild.InGuild; }));
  Hud().Guild->Close();
  const auto asked = [&] { return Hud().Questions.BoxShown(); };
  ben_.Session.Send(asks);
  ASSERT_TRUE(Both(asked));
  // Closing the box counts as a refusal and is reported to the asker; confirming it further down
  // joins the guild.
  Hud().Questions.CloseBox();
  ASSERT_TRUE(Both([&] { return refused.back() == net::GuildInvitationRefused; }));
  ben_.Session.Send(asks);
  ASSERT_TRUE(Both(asked));
  Hud().Chat->Close();
  Photograph("guild-question");
  Hud().Questions.ConfirmBox();
  EXPECT_TRUE(Both([&] { return Registry().OwnFigure()->Spawn.GuildName == "Weavers"; }));
}

TEST_F(CompanyTest, ALogoutCountsDownAndCanBeCalledOff) {
  sample::Scenario scenario;
  // Long enough that the countdown can be seen and stopped before the character is gone.
  scenario.LogoutSeconds = 60;
  Meet(scenario);
  Hud().OpenWindowByName("System");
  Frames(3);
  const auto press = [this](engine::GuiId button) {
    const auto point = app_->Engine().Interface().PointOn(Hud(), button.In("System"));
    // Without this check a button that is not on the screen would be read through an empty
    // optional.
    ASSERT_TRUE(point);
    TapAt(*point);
  };
  const auto said = [this](std::string_view text) {
    return Both([&, text] {
      const hud::LogPanel& lines = Hud().SystemLog->Lines();
      // Only the last line counts here, since each second writes a new one. The count is checked
      // first because an empty panel has no last line.
      return lines.Count() > 0 && lines.At(lines.Count() - 1).Text.find(text) != std::string::npos;
    });
  };
  press("exit");
  ASSERT_TRUE(said("59"));
  Photograph("leaving");
  Hud().OpenWindowByName("System");
  Frames(3);
  // Pressed while the exit is still counting down, it calls the logout off.
  press("restart");
  ASSERT_TRUE(said("cancelled"));

  Hud().Menu->Open = true;
  Frames(12);
  Photograph("menu");
  EXPECT_FALSE(Hud().Menu->Press("Item Mall")) << "nobody has made that yet";
  EXPECT_TRUE(Hud().Menu->Press("System"));
}

TEST_F(CompanyTest, AKeyChoosesWhomTheFriendFaces) {
  // Has to be set before Meet, which starts the server with its crowd.
  crowd_ = 12;
  Meet();
  // Items are left out because the one he faces has to be a creature or a person.
  const auto isSomeoneElse = [&](const world::EntityRecord& one) {
    return one.UniqueId() != BensId() && one.Kind() != net::EntityKind::Item;
  };
  ASSERT_TRUE(Both([&] { return Registry().Entities.First(isSomeoneElse) != nullptr; }));
  const std::uint32_t faced = Registry().Entities.First(isSomeoneElse)->UniqueId();
  ben_.Session.Send(net::SelectEntity{faced});
  Registry().Taps.SelectEntity(BensId());
  int frames = 0;  // the server may hear this client first
  EXPECT_TRUE(Both([&] {
    // The key works only once the server has heard whom the friend faces. It is therefore pressed
    // again every twentieth round, and not in each one, until the choice has changed.
    if (frames++ % 20 == 0) Hud().HandlePcKey({'t'});
    return Registry().Selected == faced;
  }));
  // This key leads back to the one who was chosen before.
  Hud().HandlePcKey({'l'});
  EXPECT_EQ(Registry().Selected, BensId());
}

TEST_F(CompanyTest, CapesMakeFoesOfTwoPlayers) {
  Meet();
  const std::uint32_t own = Hud().OwnCharacter()->UniqueId;
  const auto counts = [&](std::uint32_t id) {
    return Both([&, id] { return Registry().Countdowns.SecondsLeft(id) > 0; });
  };
  // Told counts the changes he is shown, his own and that of the other, while refused counts only
  // the answers that did not go through.
  int told = 0, refused = 0;
  ben_.Hear<net::ChangeStarted>([&](const auto&) { ++told; });
  ben_.Hear<net::CapeAnswer>([&](const auto& answer) { refused += !answer.Result.Done(); });
  const auto wears = [&](std::uint32_t id, std::uint8_t cape) {
    return Both([&, id, cape] { return Registry().FigureOf(id)->Spawn.Cape == cape; });
  };

  ben_.Session.Send(net::SetCape{1});
  EXPECT_TRUE(counts(BensId()));
  // A change takes a while, and a second wish during that time is turned down instead of replacing
  // the first.
  ben_.Session.Send(net::SetCape{2});
  EXPECT_TRUE(Both([&] { return refused == 1; })) << "he is changing already";
  Say(ChatKind::All, "!later 10");
  EXPECT_TRUE(wears(BensId(), 1));
  EXPECT_EQ(Registry().Countdowns.SecondsLeft(BensId()), 0);
  // One cape alone makes no foes: the own character wears none yet.
  EXPECT_FALSE(Registry().Targets.IsOpenTo(BensId(), false));

  // A different number from his, which makes the two open to each other as soon as the change is
  // done.
  Hud().FreePvp->Choose(2);
  EXPECT_TRUE(counts(own));
  // One for his own change and one for this; his refused wish started none.
  EXPECT_TRUE(Both([&] { return told == 2; })) << "he sees it over my head too";
  SayHere("!later 10");
  ASSERT_TRUE(wears(own, 2));
  EXPECT_TRUE(Registry().Targets.IsOpenTo(BensId(), false));
  EXPECT_EQ(features::PointerShapeFor(Registry(), BensId(), false), hud::pointer_shape::Attack);
  Photograph("capes");

  // The own one is still there in another place, without a window about it.
  Hud().FreePvp->Open = false;
  SayHere("!go 6380 1010");
  const auto place = [&] { return Hud().OwnCharacter()->Position; };
  const net::PlaceF before = place();
  ASSERT_TRUE(
      Both([&] { return place().X != before.X && app_->Get<app::WorldEntry>().WorldOpen(); }));
  EXPECT_TRUE(wears(own, 2));
  EXPECT_FALSE(Hud().FreePvp->Open);

  // Another character comes without it, also when the first one was changing just then.
  const auto comesAs = [&](const char* name) {
    app_->Session().Close();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", name));
    ASSERT_TRUE(Both([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    Frames(3);
  };
  // Begun and then broken off by leaving. Neither the next character nor Aldis himself may end up
  // with cape 3.
  Hud().FreePvp->Choose(3);
  ASSERT_TRUE(counts(own));
  comesAs("Mirelle");
  SayHere("!later 10");
  // Serves as a mark: when this line comes back, the server has dealt with the order before it,
  // and a change still running would have taken effect.
  SayHere("and now");
  ASSERT_TRUE(Both([&] { return Hud().Chat->Shows("and now"); }));
  EXPECT_EQ(Registry().OwnLook().Cape, 0);
  EXPECT_EQ(Registry().Countdowns.SecondsLeft(Hud().OwnCharacter()->UniqueId), 0);
  EXPECT_FALSE(Hud().FreePvp->Open);
  comesAs("Aldis");
  // The 2 from before the broken change is kept across the logins.
  EXPECT_EQ(Registry().OwnLook().Cape, 2);
  EXPECT_TRUE(Hud().FreePvp->Open) << "he is reminded of it, once a login";
}

TEST_F(CompanyTest, EverybodyIsNamedInHisWay) {
  Meet();
  ben_.Session.Send(net::SendChat{ChatKind::All, "", "!put -200 0", {}});
  SayHere("!go 6400 850");
  // The other player is sent off and has to be out of sight first, so that he does not stand among
  // those who are lined up.
  ASSERT_TRUE(Both([&] { return Registry().Entities.Find(BensId()) == nullptr; }));
  ASSERT_TRUE(Both([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  SayHere("!lineup");
  Hud().Chat->Close();
  const auto count = [&] {
    int bodies = 0;
    Registry().Entities.Each([&](const auto& one) { bodies += one.Body != nullptr; });
    return bodies;
  };
  constexpr int Everybody = 45;
  // Figures without a body are not counted, since they could not be seen in the pictures.
  ASSERT_TRUE(Both([&] { return count() > Everybody; })) << count();
  auto& world = app_->Get<world::WorldSettings>();
  // Keeps the hour set below from being replaced by the server's time.
  world.TimeFixedLocally = true;
  auto& camera = app_->Get<app::WorldEntry>().Player()->Camera;
  camera.Pitch = 24;
  camera.Distance = 60;
  Hud().DrawLog.Recording = true;
  // Asks only about frames that begin after the call. What was drawn under the options before
  // would otherwise still count, and a part that was switched off would seem to be there.
  const auto draws = [&](std::string_view part) {
    const std::int64_t frame = app_->Engine().Time().Frame();
    Frames(2);
    return Hud().DrawLog.DrewSince(part, frame + 1);
  };
  for (const auto& [name, hour] : {std::pair{"day", 0.42f}, std::pair{"night", 0.95f}}) {
    world.TimeOfDay = hour;
    Frames(30);
    Photograph(std::string("lineup-") + name);
  }
  EXPECT_TRUE(draws("hud.NamePlates") && draws("hud.OwnNamePlate") && draws("hud.OwnHeadBar"));
  EXPECT_FALSE(draws("hud.DropLabels"));

  auto& options = app_->Get<options::OptionsStore>();
  const options::GameOptions before = options.Current();
  const auto without = [&](const char* name, auto change) {
    // Each case starts again from the first options, so the changes of one do not carry over into
    // the next.
    options::GameOptions now = before;
    change(now);
    options.SetCurrentOptions(now, false);
    Frames(3);
    Photograph(std::string("lineup-") + name);
  };
  without("no-players", [](auto& now) { now.OtherName = now.OwnName = now.OwnBars = false; });
  EXPECT_FALSE(draws("hud.OwnNamePlate") || draws("hud.OwnHeadBar"));
  without("no-guilds", [](auto& now) { now.GuildName = now.OtherFlags = false; });
  without("no-others", [](auto& now) { now.MonsterName = now.NpcName = false; });
  without("all", [](auto& now) {
    now.MonsterBars = now.PartyBars = now.CosBars = now.DropNames = now.BeginnerMark = true;
  });
  // Waited for instead of checked once, as the labels need not be there in the first frames after
  // the change.
  EXPECT_TRUE(app_->Until([&] { return draws("hud.DropLabels"); }));
  // Players' names push aside whoever stands behind them.
  without("monsters", [](auto& now) { now.OtherName = false, now.MonsterBars = true; });
  EXPECT_TRUE(app_->Until([&] { return draws("hud.HeadHpBars"); }));
  // Hides the plates and bars over the heads too, although the options still ask for them.
  Hud().UiHidden = true;
  EXPECT_FALSE(draws("hud.NamePlates") || draws("hud.HeadHpBars"));
  Photograph("lineup-hidden");
  options.SetCurrentOptions(before, false);
}

TEST_F(CompanyTest, WhatBefallsSomebodyShowsOnHim) {
  Meet();
  const std::uint32_t own = Hud().OwnCharacter()->UniqueId;
  app_->Get<app::WorldEntry>().Player()->Camera.Distance = 55;
  ben_.Session.Send(net::SendChat{ChatKind::All, "", "!put -25 15", {}});
  SayHere("!state burn 60");
  SayHere("!buff 134 60");
  Hud().Chat->Close();
  for (const char* state : {"freeze", "sleep"})
    ben_.Session.Send(net::SendChat{ChatKind::All, "", fmt::format("!state {} 60", state), {}});
  // An effect hangs below the root of the body under its own name. The figure or its body may not
  // be there yet, so both are checked in each round instead of being taken for granted.
  const auto shows = [&](std::uint32_t id, std::string_view effect) {
    return Both([&, id, effect] {
      const world::Figure* figure = Registry().FigureOf(id);
      return figure && figure->Body &&
             figure->Body->Root().FindBelow("effect " + std::string(effect));
    });
  };
  EXPECT_TRUE(shows(own, "state/burn.efp"));
  EXPECT_TRUE(shows(own, "buff/sea.efp"));
  EXPECT_TRUE(shows(BensId(), "state/freeze.efp"));
  EXPECT_TRUE(shows(BensId(), "state/sleep.efp"));
  Frames(60);
  Photograph("states");
}

// Its picture belongs to the ground, not to him.
TEST_F(CompanyTest, ATrapIsSeenWhenItsLayerHasLeft) {
  // The roles are exchanged: the session without a screen plays Aldis and lays the trap, while the
  // own client watches as Corvin.
  Meet({}, {"ben", "Corvin"}, {"anna", "Aldis"});  // who knows how to lay one
  constexpr std::uint32_t Trap = 154;
  app_->Get<app::WorldEntry>().Player()->Camera.Distance = 55;
  const auto& traps = *Registry().FindService<combat::SkillObjectShow>();
  net::PlaceF there = ben_.Session.OwnCharacter().Position;
  // Laid a little to the side of him, so the two can be told apart in the picture.
  there.X -= 25;
  ben_.Session.Send(net::CastSkillAt{Trap, there});
  ASSERT_TRUE(Both([&] { return traps.Count() == 1; }));
  Photograph("trap-laid");
  ben_.Say("!put 1700 0");
  ASSERT_TRUE(Both([&] { return Registry().Entities.Find(BensId()) == nullptr; }));
  // Gives the client time to clear away whatever goes with the one who left; the trap must still
  // be counted after that.
  Frames(30);
  EXPECT_EQ(traps.Count(), 1u);
  Photograph("trap-alone");
}

}  // namespace
}  // namespace tests
