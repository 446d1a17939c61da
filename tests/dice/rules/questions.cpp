/*
 * Checks that what others ask the player is shown or answered as he has set it, that nothing
 * answers in his place, and that a question goes away once it is over. AnswersForHimself hands one
 * Asked to three helpers, which note when a kind was asked, answered and called off, and read each
 * other's times. Incoming invitations go through net::AnsweredAs, so that question and answer meet
 * under the same key. MeansHisAnswers stands apart and watches the Return key.
 */
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <memory>

#include "app/world/world_hud.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/rules.h"
#include "engine/core/engine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "net/guard/duels.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/guild_relations.h"
#include "net/records/party_match.h"
#include "net/records/server_questions.h"
#include "options/options_store.h"

namespace dice {
namespace {

using Kind = net::InvitationKind;

// What others have asked him: whether it shows, and who has answered.
struct Asked {
  // Times by the witness's clock. A kind read through [] before it was written gives 0, which
  // counts as long ago.
  std::map<Kind, double> Since, Answered, CalledOff;
  bool Shows(Witness& see, Kind kind) const {
    return see.Client.Get<features::PlayerQuestions>().IsAsked(kind);
  }
};
using Memory = std::shared_ptr<Asked>;

bool PartiesGoByThemselves(Witness& see) {
  return see.Client.Get<automation::HuntSettings>().AutoParty().On;
}

// A question shows, or is answered at once as he has set it.
void HearQuestions(Witness& see, const Memory& asked) {
  // The last parameter tells whether the question may stand open. If not, nothing but an answer
  // fulfils the expectation; if so, a shown question or a later calling off will do too. Asked at
  // 50 and answered in the same frame, 50 >= 50 holds.
  const auto comes = [&see, asked](Kind kind, const char* what, bool wanted) {
    kind = net::AnsweredAs(kind);
    const double now = see.Now();
    asked->Since[kind] = now;
    see.Expect(fmt::format("He is asked {}", what), [=, &see] {
      if (asked->Answered[kind] >= now) return true;
      return wanted && (asked->Shows(see, kind) || asked->CalledOff[kind] >= now);
    });
  };
  auto& options = see.Client.Get<options::OptionsStore>();
  see.Hears<net::Invited>([comes, asked, &see, &options](const net::Invited& ask) {
    // Written for kinds that have no expectation below as well, because EndQuestions measures from
    // here how long a question has been showing.
    asked->Since[net::AnsweredAs(ask.Kind)] = see.Now();
    if (ask.Kind == Kind::Party) comes(ask.Kind, "into a party", options.Current().PartyInvites);
    if (ask.Kind == Kind::Guild) comes(ask.Kind, "into a guild", true);
    if (ask.Kind == Kind::Union) comes(ask.Kind, "into a union", true);
    if (ask.Kind == Kind::Academy) comes(ask.Kind, "into an academy", true);
  });
  see.Hears<net::FriendRequested>([comes, &options](const net::FriendRequested&) {
    comes(Kind::Friend, "to be a friend", !options.Current().BlockFriendRequests);
  });
  see.Hears<net::PartyMatchJoinRequest>([comes](const net::PartyMatchJoinRequest&) {
    comes(Kind::Match, "to take somebody along", true);
  });
  see.Hears<net::AcademyJoinAsked>([comes](const net::AcademyJoinAsked&) {
    comes(net::AskedOnAcademyBoard, "to teach somebody", true);
  });
  see.Hears<net::WarDeclared>(
      [comes](const net::WarDeclared&) { comes(Kind::War, "about a war", true); });
  see.Hears<net::BountyChallengeRecord>([comes](const net::BountyChallengeRecord&) {
    comes(Kind::Duel, "to fight for a bet", true);
  });
}

// Nobody else answers for him, unless he has said so.
void HearAnswers(Witness& see, const Memory& asked) {
  // Notes the time whoever gave the answer, and fails if maySpeak is false and no hand has moved
  // for 2 seconds in quiet times.
  const auto answered = [&see, asked](Kind kind, bool maySpeak) {
    constexpr double Own = 2;  // seconds in which it may have been his own hand
    asked->Answered[kind] = see.Now();
    if (see.IsQuiet() && see.HandsIdle() > Own && !maySpeak)
      see.Fail(fmt::format("Question {} is answered without him", static_cast<int>(kind)));
  };
  auto& options = see.Client.Get<options::OptionsStore>();
  see.Asks<net::AnswerInvitation>([&see, answered, &options](const net::AnswerInvitation& answer) {
    // This handler doesn't learn whether a party or an exchange was answered, so a refusal is
    // excused when either setting is off, and both are booked under Party. Accepting is excused by
    // the automatic party alone.
    const bool refuses = !options.Current().PartyInvites || !options.Current().ExchangeRequests;
    answered(Kind::Party, answer.Accepts ? PartiesGoByThemselves(see) : refuses);
  });
  see.Asks<net::AnswerFriend>([answered, &options](const net::AnswerFriend& answer) {
    answered(Kind::Friend, !answer.Accepts && options.Current().BlockFriendRequests);
  });
  // Whose guild nobody sees any more is refused.
  see.Asks<net::AnswerGuildInvitation>([answered](const net::AnswerGuildInvitation& answer) {
    answered(Kind::Guild, !answer.Accepts);
  });
  see.Asks<net::AnswerUnionInvitation>(
      [answered](const net::AnswerUnionInvitation&) { answered(Kind::Union, false); });
  see.Asks<net::AnswerAcademyInvitation>(
      [answered](const net::AnswerAcademyInvitation&) { answered(Kind::Academy, false); });
  see.Asks<net::AnswerMatchJoin>(
      [answered](const net::AnswerMatchJoin&) { answered(Kind::Match, false); });
  see.Asks<net::AnswerAcademyJoin>(
      [answered](const net::AnswerAcademyJoin&) { answered(net::AskedOnAcademyBoard, false); });
  see.Asks<net::AnswerWar>([answered](const net::AnswerWar&) { answered(Kind::War, false); });
  see.Asks<net::BountyAnswer>(
      [answered](const net::BountyAnswer&) { answered(Kind::Duel, false); });
}

// What can't be answered any more isn't asked any more: its time is over, or the server has called
// it off.
void EndQuestions(Witness& see, const Memory& asked) {
  const auto ended = std::make_shared<double>(-1);
  see.Hears<net::InvitationVoid>([&see, asked](const net::InvitationVoid& gone) {
    const Kind kind = net::AnsweredAs(gone.Kind);
    const double now = see.Now();
    asked->CalledOff[kind] = now;
    // Called off at 30 and asked anew at 31, a question that shows is right, as 31 >= 30.
    see.Expect("What was called off isn't asked any more",
               [=, &see] { return !asked->Shows(see, kind) || asked->Since[kind] >= now; });
  });
  see.EachFrame([&see, asked, ended] {
    constexpr double Patience = 32, Moment = 1;  // seconds
    if (!see.IsQuiet()) return;
    bool any = false;
    // The walk ends at AskedOnAcademyBoard, so a kind with a greater number would not be looked
    // at.
    for (int number = 1; number <= static_cast<int>(net::AskedOnAcademyBoard); ++number) {
      const Kind kind{static_cast<std::uint8_t>(number)};
      if (!asked->Shows(see, kind)) continue;
      any = true;
      const auto since = asked->Since.find(kind);
      if (since != asked->Since.end() && see.Now() - since->second > Patience &&
          see.Quiet() > Patience)
        see.Fail(fmt::format("He is still asked question {} after {:.0f} s", number,
                             see.Now() - since->second));
    }
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    // An open box counts as somebody's question if it is Unexpected and offers more than one
    // answer, so a mere notice with one button doesn't.
    const bool box = hud && hud->Questions.IsOpen() && hud->Questions.Shown().Unexpected &&
                     hud->Questions.Shown().Answers.size() > 1;
    // The mark moves along while there is no such box or some kind accounts for it; a box may
    // outlast its question by 1 second. Without a hud the mark is set in this same frame, so the
    // message below never reads a null hud.
    if (!box || any) *ended = see.Now();
    if (*ended >= 0 && see.Now() - *ended > Moment)
      see.Fail("A question stays open that nobody asks any more: " + hud->Questions.BoxText());
  });
}

void AnswersForHimself(Witness& see) {
  const auto asked = std::make_shared<Asked>();
  HearQuestions(see, asked);
  HearAnswers(see, asked);
  EndQuestions(see, asked);
}

// Whoever ends a line by Return says neither yes nor no by it.
void MeansHisAnswers(Witness& see) {
  const auto writes = std::make_shared<bool>(false);  // before this frame
  // The Return that ends a line may take the keyboard away as well, so the judge goes by what an
  // earlier look has seen instead of asking at the moment of the answer.
  see.EachFrame([&see, writes] { *writes = see.Client.Engine().Interface().HasKeyboard(); });
  // Takes any type of record, so one check serves the six answers below.
  const auto judge = [&see, writes](const auto&) {
    if (*writes && see.Client.Engine().Inputs().WentDown(engine::Key::Return))
      see.Fail("He ends his line, and has answered somebody by that");
  };
  see.Asks<net::AnswerInvitation>(judge);
  see.Asks<net::AnswerGuildInvitation>(judge);
  see.Asks<net::AnswerUnionInvitation>(judge);
  see.Asks<net::AnswerAcademyInvitation>(judge);
  see.Asks<net::AnswerFriend>(judge);
  see.Asks<net::AnswerWar>(judge);
}

constexpr Rule Rows[] = {AnswersForHimself, MeansHisAnswers};

}  // namespace

std::span<const Rule> QuestionRules() {
  return Rows;
}

}  // namespace dice
