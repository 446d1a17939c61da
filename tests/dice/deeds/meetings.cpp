/*
 * Brings the played character together with others and lets him write to them, by the chat
 * window's own calls or by typed prefixes. Those who write state first which message has to go
 * out, with its kind, receiver and text, and then send it. Whether it must come or merely may come
 * depends on what could stop it, such as a closed channel.
 */
#include <fmt/format.h>

#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/chat.h"
#include "net/records/friends.h"
#include "net/records/movement.h"
#include "world/terrain/view_state.h"

namespace dice {
namespace {

// Where friends find each other.
bool Meet(Player& player) {
  // Everybody who meets walks to the same keeper, and so they come together. There is no meeting
  // if the tables don't have him or the walk can't begin.
  const auto* keeper =
      player.Get<gamedata::GameDataContext>().Data().ObjectByCodeName("NPC_CH_WAREHOUSE_M");
  return keeper && player.Get<automation::MapWalker>().MapWalkToNpc(keeper->Id, {});
}

bool Befriend(Player& player) {
  const std::uint32_t who = player.Somebody();
  if (who == 0) return false;
  // The name is taken from With, which Somebody has to have filled; it is copied, as With changes
  // with later deeds.
  player.Sees.ExpectAsk<net::AskFriend>(
      "She is asked to be his friend",
      [name = player.With](const net::AskFriend& ask) { return ask.Name == name; });
  player.Hud().PlayerMenu->AskFriend(who);
  return true;
}

// Somebody made up hears nothing; the others do while they play.
bool Whisper(Player& player) {
  constexpr const char* Players[] = {"Aldis", "Mirelle", "Corvin", "Tamsin", "Isolde"};
  if (!player.Hud().Chat) return false;
  hud::ChatWindow& chat = *player.Hud().Chat;
  // Half the time he wants somebody he has whispered with. With no partners yet Any gives null,
  // and he falls back on the fixed names, as he does the other half.
  const std::string* known = player.OneIn(2) ? player.Any(chat.Partners()) : nullptr;
  player.With = known ? *known : *player.Any(Players);
  chat.WhisperTo(player.With);
  // The two sides of the inequality make two rules in one. A plain name must be the receiver
  // exactly. For a name that begins with '*' the comparison must fail, so the message has to carry
  // another name than the alias.
  player.Sees.ExpectAsk<net::SendChat>("He whispers to whom he has chosen",
                                       [name = player.With](const net::SendChat& ask) {
                                         // An alias stands for a name that he doesn't know.
                                         return ask.Kind == net::ChatKind::Whisper &&
                                                (ask.Receiver == name) != name.starts_with('*');
                                       });
  chat.SetInput("Good hunting!");
  chat.SendInput();
  chat.Close();
  return true;
}

bool TellHisOwn(Player& player) {
  using enum net::ChatKind;
  constexpr net::ChatKind Kinds[] = {Party, Guild, Union, Academy, Global};
  auto& chat = player.Hud().Chat;
  const net::ChatKind kind = *player.Any(Kinds);
  // Some have chosen it while they had it, and don't know that it has closed.
  const bool may = chat && chat->MayUse(kind);
  // A closed channel is tried in one of four cases; otherwise the deed finds no occasion.
  if (!chat || (!may && !player.OneIn(4))) return false;
  chat->SpeakTo(kind);
  const std::string what = fmt::format("He speaks to channel {}", static_cast<int>(kind));
  // The open global channel sends a message type of its own, so it needs its own expectation.
  // Everything else, a closed global channel included, is looked for as SendChat, and on a closed
  // channel it need not come.
  if (kind == Global && may)
    player.Sees.ExpectAsk<net::SendWholeChat>(
        what, [](const auto& ask) { return ask.Text == "Here I am"; });
  else
    player.Sees.ExpectAsk<net::SendChat>(
        what,
        [kind](const net::SendChat& ask) { return ask.Kind == kind && ask.Text == "Here I am"; },
        may ? Witness::Comes::Surely : Witness::Comes::Maybe);
  chat->SetInput("Here I am");
  chat->SendInput();
  chat->Close();
  return true;
}

// As those do who never touch the channels: "#" is for the party, "$" for a name.
bool WriteByPrefix(Player& player) {
  // What is typed, and what must come of it: the channel, the receiver where there is one, and the
  // text without its prefix.
  struct Line {
    const char* Written;
    net::ChatKind Kind;
    const char *Receiver, *Said;
  };
  constexpr Line Lines[] = {
      {"#Here I am", net::ChatKind::Party, "", "Here I am"},
      {"@Who comes?", net::ChatKind::Guild, "", "Who comes?"},
      {"%Who helps?", net::ChatKind::Union, "", "Who helps?"},
      {"&Who learns?", net::ChatKind::Academy, "", "Who learns?"},
      {"$Aldis Good hunting!", net::ChatKind::Whisper, "Aldis", "Good hunting!"},
      {"$Mirelle Where are you?", net::ChatKind::Whisper, "Mirelle", "Where are you?"}};
  if (!player.Hud().Chat) return false;
  hud::ChatWindow& chat = *player.Hud().Chat;
  const Line& line = *player.Any(Lines);
  player.With = line.Written;
  // What he has begun before stands before it.
  const bool begins = chat.Input().empty() && player.HasScreen();
  chat.OpenInput();
  engine::InputScript& script = player.Engine().Inputs().Script();
  // Gives the field time to open: from frame 100 the text is typed at 105 and Return follows at
  // 106.
  const std::int64_t shown = player.Engine().Time().Frame() + 5;  // no hand is quicker
  script.Type(engine::ScriptMoment::Frame(shown), player.With);
  script.Tap(engine::ScriptMoment::Frame(shown + 1), engine::Key::Return);
  // The line is captured by value, because the table is local to this call and the check runs
  // later. Those frames leave room for something else to take the keys, so the message may fail to
  // come.
  if (begins)
    player.Sees.ExpectAsk<net::SendChat>(
        fmt::format("\"{}\" goes where it should", line.Written),
        [line](const net::SendChat& ask) {
          return ask.Kind == line.Kind && ask.Receiver == line.Receiver && ask.Text == line.Said;
        },
        Witness::Comes::Maybe);
  return true;
}

constexpr Deed Rows[] = {{"meet", 10, Meet},
                         {"befriend", 2, Befriend},
                         {"whisper", 6, Whisper},
                         {"tell his own", 6, TellHisOwn},
                         {"write by a prefix", 12, WriteByPrefix}};

}  // namespace

std::span<const Deed> MeetingDeeds() {
  return Rows;
}

}  // namespace dice
