/*
 * Answers a question that another player has put to him, and checks that the matching answer goes
 * out with the same yes or no. A table leads from the kind of question to the record that answers
 * it. The deed acts only when exactly one such question is open, then sets up the expectation and
 * presses the button.
 */
#include "dice/deeds.h"
#include "features/players/player_questions.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/guild_relations.h"
#include "net/records/party_match.h"

namespace dice {
namespace {

using Kind = net::InvitationKind;

// Works for whichever record has an Accepts field, so a new kind of question needs no more than a
// row in the table.
template <class Answer>
void Expect(Player& player, bool yes) {
  player.Sees.ExpectAsk<Answer>(yes ? "Whoever has asked hears yes" : "Whoever has asked hears no",
                                [yes](const Answer& answer) { return answer.Accepts == yes; });
}

struct Row {
  Kind Asks;
  void (*Expect)(Player& player, bool yes);
};
constexpr Row Answers[] = {{Kind::Party, Expect<net::AnswerInvitation>},
                           {Kind::Guild, Expect<net::AnswerGuildInvitation>},
                           {Kind::Union, Expect<net::AnswerUnionInvitation>},
                           {Kind::Academy, Expect<net::AnswerAcademyInvitation>},
                           {Kind::War, Expect<net::AnswerWar>},
                           {Kind::Friend, Expect<net::AnswerFriend>},
                           {Kind::Match, Expect<net::AnswerMatchJoin>},
                           {net::AskedOnAcademyBoard, Expect<net::AnswerAcademyJoin>}};

// Yes is yes, and no is no. Of several questions nobody can tell which one stands in front.
bool AnswerSomebody(Player& player) {
  hud::QuestionBoxes& boxes = player.Hud().Questions;
  const auto& questions = player.Get<features::PlayerQuestions>();
  // Only a box that came unasked and has two answers will do; other boxes may belong to something
  // he has begun himself.
  if (!boxes.IsOpen() || !boxes.Shown().Unexpected || boxes.Shown().Answers.size() != 2)
    return false;
  const Row* only = nullptr;
  int asked = 0;
  // Counts all open kinds but Exchange, also those without a row below. With a party and a guild
  // question open, asked is 2 and he declines.
  for (int number = 1; number <= static_cast<int>(net::AskedOnAcademyBoard); ++number)
    asked += questions.IsAsked(Kind{static_cast<std::uint8_t>(number)}) &&
             Kind{static_cast<std::uint8_t>(number)} != Kind::Exchange;
  for (const Row& row : Answers)
    if (questions.IsAsked(row.Asks)) only = &row;
  // A single open question of a kind without a row leaves only null, and is declined too.
  if (asked != 1 || !only) return false;
  const bool yes = !player.OneIn(4);
  player.With = yes ? "yes" : "no";
  only->Expect(player, yes);
  // Confirming is yes and closing is no. The expectation above has to be in place before either.
  yes ? boxes.Confirm() : boxes.Close();
  return true;
}

constexpr Deed Rows[] = {{"answer somebody", 60, AnswerSomebody}};

}  // namespace

std::span<const Deed> AnswerDeeds() {
  return Rows;
}

}  // namespace dice
