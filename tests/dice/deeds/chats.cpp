/*
 * Drives the chat as a player does: lines that begin with "/", the drawers for channels, partners
 * and phrases, and whispers or questions that come in while he writes. A deed notes what should
 * come of it as an expectation, either an ask that the client sends or a state that it reaches,
 * and the witness in Player::Sees checks it later. Because those checks run after the deed has
 * returned, they capture copies and fetch the chat anew from the player they are given.
 */
#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/deeds.h"
#include "dice/typing.h"
#include "features/chat/chat.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "options/options_store.h"
#include "world/entities/entity_lookups.h"

namespace dice {
namespace {

using net::ChatKind;

// Sends one line through the real input of the chat. The caller must have made sure that there is
// a chat window, because it is used here unchecked.
void Write(Player& player, const std::string& line) {
  player.With = line;
  player.Hud().Chat->SetInput(line);
  player.Hud().Chat->SendInput();
  player.Hud().Chat->Close();
}

template <class Ask>
void ExpectFrom(Player& player, const std::string& line, std::function<bool(const Ask&)> fits) {
  // The expectation stands before the line is written, so that an ask which goes out during the
  // sending already finds it.
  player.Sees.ExpectAsk<Ask>(fmt::format("\"{}\" does what it says", line), std::move(fits));
  Write(player, line);
}

bool WhisperByCommand(Player& player) {
  const bool replies = player.OneIn(2) && !player.Hud().Chat->ReplyTo.empty();
  // Copied, because ReplyTo may name somebody else by the time the ask is checked.
  const std::string whom = replies ? player.Hud().Chat->ReplyTo : Player::CompanionsName;
  ExpectFrom<net::SendChat>(
      player, replies ? "/r As you say" : fmt::format("/w {} As you say", whom),
      [whom](const net::SendChat& ask) {
        return ask.Kind == ChatKind::Whisper && ask.Receiver == whom && ask.Text == "As you say";
      });
  return true;
}

// He wants to hear somebody no more, or nobody whisper; and thinks better of it.
bool StopHisEars(Player& player) {
  const std::string she = Player::CompanionsName;
  if (player.OneIn(2)) {
    // The present setting decides which command is the opposite one: if he hears whispers he
    // writes "/mute", and Whispers must then become false. This way the deed never asks for the
    // state that he already has.
    const bool hears = player.Get<options::OptionsStore>().Current().Whispers;
    Write(player, hears ? "/mute" : "/unmute");
    player.Then("He has said whether he hears whispers", [hears](Player& then) {
      return then.Get<options::OptionsStore>().Current().Whispers != hears;
    });
  } else {
    // Looks the name up afresh at each call, so the same test serves before the line and after it.
    const auto blocks = [she](Player& one) {
      return std::ranges::count(one.Get<features::Chat>().Blocked.Names(), she) > 0;
    };
    const bool blocked = blocks(player);
    Write(player, (blocked ? "/unban " : "/ban ") + she);
    player.Then("He has said whom he doesn't want to hear",
                [=](Player& then) { return blocks(then) != blocked; });
  }
  // She whispers whichever way it went, so that a whisper arrives both while he hears her and
  // while he doesn't.
  player.Say(fmt::format("!as {} whisper {} Do you hear me?", she, player.Own().Name));
  return true;
}

bool CommandParty(Player& player) {
  const net::PartyInfo& party = *player.Own().Party;
  // Outside a party there is no mate, and neither command is tried.
  const auto* mate = party.InParty ? player.Any(party.Members) : nullptr;
  if (!mate) return false;
  if (player.OneIn(3)) {
    ExpectFrom<net::LeaveParty>(player, "/LeaveTheParty", [](const auto&) { return true; });
    return true;
  }
  // The line names the mate, but the ask carries a member's number. The check thus also proves
  // that the chat has found the right member for the name.
  ExpectFrom<net::ExpelFromParty>(
      player, "/BanishFromParty " + mate->Name,
      [id = mate->MemberId](const net::ExpelFromParty& ask) { return ask.MemberId == id; });
  return true;
}

bool CommandAboutHer(Player& player) {
  const std::uint32_t she = player.Companion();
  if (she == 0) return false;
  const std::string name = Player::CompanionsName;
  if (player.OneIn(2)) {
    ExpectFrom<net::AskFriend>(player, "/friend " + name,
                               [name](const net::AskFriend& ask) { return ask.Name == name; });
    return true;
  }
  // Nothing is expected of this one; it is merely written.
  Write(player, "/Acquire " + name);
  return true;
}

bool CommandNonsense(Player& player) {
  Write(player, "/dance with me");
  player.Then("He reads that there is no such command", [](Player& then) {
    // The sentence is looked up through the skin, as the chat would show it, and not compared with
    // the English text.
    return then.Hud().Chat->Shows(then.Hud().Skin().Word("There is no such command."));
  });
  return true;
}

// What begins with "/".
bool Command(Player& player) {
  // An open question holds him back from commands, as it does from the drawers below.
  if (!player.Hud().Chat || player.Hud().Questions.IsOpen()) return false;
  // Whispering stands here twice, so two of six draws fall on it.
  constexpr bool (*Commands[])(Player&) = {WhisperByCommand, WhisperByCommand, StopHisEars,
                                           CommandParty,     CommandAboutHer,  CommandNonsense};
  return (*player.Any(Commands))(player);
}

// By the drawers of the chat: a channel, somebody who has whispered, or words that are ready.
bool OpenDrawer(Player& player) {
  if (!player.Hud().Chat || player.Hud().Questions.IsOpen()) return false;
  // One call takes one step: it unfolds the chat, or opens a drawer, or chooses something in the
  // open one. Several draws of this deed are needed to get from a folded chat to a chosen channel.
  hud::ChatWindow& chat = *player.Hud().Chat;
  if (!chat.Unfolded) {
    chat.Unfolded = true;
    return true;
  }
  if (chat.Drawn == hud::ChatWindow::Drawer::None)
    return player.TapControl("Chat", player.OneIn(2) ? "channel" : "phrases");
  if (chat.Drawn == hud::ChatWindow::Drawer::Phrases) {
    const int phrase = player.Dice.Integer(0, 8);
    // Settled before the tap, from the channel that he is in now. No ask is expected in the global
    // channel, nor for a whisper without a partner, though the phrase is tapped all the same.
    const bool may = chat.MayUse(chat.Channel) && chat.Channel != ChatKind::Global &&
                     (chat.Channel != ChatKind::Whisper || !chat.Partner.empty());
    if (!player.TapControl(
            engine::GuiId("phrase", static_cast<std::uint64_t>(phrase)).In("ChatDrawers")))
      return false;
    if (may)
      player.Sees.ExpectAsk<net::SendChat>(
          "A phrase goes where he speaks",
          [kind = chat.Channel, whom = chat.Partner](const net::SendChat& ask) {
            const bool goesThere =
                kind != ChatKind::Whisper || (ask.Receiver == whom) != whom.starts_with('*');
            return ask.Kind == kind && goesThere && !ask.Text.empty();
          });
    return true;
  }
  const auto* partner = player.OneIn(2) ? player.Any(chat.Partners()) : nullptr;
  if (partner) {
    // The distance from the first partner is the row in the drawer. It holds as long as Partners()
    // gives the same storage at both calls.
    const auto row = static_cast<std::uint64_t>(partner - chat.Partners().data());
    if (!player.TapControl(engine::GuiId("partner", row).In("ChatDrawers"))) return false;
    player.With = *partner;
    player.Then("He whispers to whom he has chosen", [name = *partner](Player& then) {
      const hud::ChatWindow& now = *then.Hud().Chat;
      return now.Channel == ChatKind::Whisper && now.Partner == name;
    });
    return true;
  }
  constexpr ChatKind Kinds[] = {ChatKind::All, ChatKind::Party, ChatKind::Guild, ChatKind::Union,
                                ChatKind::Academy};
  const ChatKind kind = *player.Any(Kinds);
  // A channel that he may not use is tapped too, but then nothing is expected of it.
  const bool may = chat.MayUse(kind);
  if (!player.TapControl(
          engine::GuiId("channel", static_cast<std::uint64_t>(kind)).In("ChatDrawers")))
    return false;
  player.With = fmt::format("channel {}", static_cast<int>(kind));
  if (may)
    player.Then("He speaks in the channel that he has chosen",
                [kind](Player& then) { return then.Hud().Chat->Channel == kind; });
  return true;
}

// Whoever whispers to him gets his answer, but not what he says to somebody else.
bool HearOthers(Player& player) {
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  hud::ChatWindow& chat = *player.Hud().Chat;
  // He chooses a partner who is not his companion, so that her whisper would show if it took the
  // partner's place.
  chat.WhisperTo("Aldis");
  chat.Close();
  player.Say(
      fmt::format("!as {} whisper {} Where are you?", Player::CompanionsName, player.Own().Name));
  player.Then("He still speaks to whom he has chosen", [at = player.Sees.Now()](Player& then) {
    // The partner is right from the start, so the check waits half a second; otherwise it would
    // pass before her whisper could have come.
    return then.Sees.Now() - at > 0.5 && then.Hud().Chat->Partner == "Aldis";
  });
  return true;
}

// She asks him something in the middle of his line, which he ends as if nobody had.
bool WriteWhileAsked(Player& player) {
  if (!player.Hud().Chat || !player.HasScreen() || !player.HasFreeHands() ||
      player.Companion() == 0)
    return false;
  // Her question is sent first and the line is begun right after it, so that it can reach him
  // while he is still typing the rest.
  player.Say(fmt::format("!as {} party {}", Player::CompanionsName, player.Own().Name));
  player.Hud().Chat->SetInput("a moment");
  TypeLine(player, " please", 1.5);
  return true;
}

constexpr Deed Rows[] = {{"command by a line", 14, Command},
                         {"write while asked", 6, WriteWhileAsked},
                         {"open a drawer", 20, OpenDrawer},
                         {"hear others", 8, HearOthers}};

}  // namespace

std::span<const Deed> ChatDeeds() {
  return Rows;
}

}  // namespace dice
