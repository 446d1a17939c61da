#include "features/chat/chat.h"

#include <algorithm>
#include <fmt/format.h>
#include <memory>
#include <tuple>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "dice/rules/read_lately.h"
#include "hud/game_hud.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

using net::ChatKind;

constexpr ChatKind OfPlayers[] = {ChatKind::All,   ChatKind::Whisper, ChatKind::Party,
                                  ChatKind::Guild, ChatKind::Union,   ChatKind::Academy,
                                  ChatKind::Global};

std::string SpeakerOf(Witness& see, const net::ChatMessage& line) {
  if (!line.ById()) return line.Sender;
  const auto* registry = see.Client.Get<app::SessionOwner>().Registry();
  const auto* speaker = registry ? registry->Entities.Find(line.SenderId) : nullptr;
  // Whoever wears a job's suit speaks under another name.
  return speaker && speaker->Spawn.JobName.empty() ? speaker->Spawn.Name : std::string();
}

// Each line is there once, in its colour and with its speaker; but nobody hears whom he has
// blocked, and no whisper while he wants none.
void HearsOthers(Witness& see) {
  const auto lately = std::make_shared<ReadLately>();
  see.EachFrame([&see, lately] { lately->Look(see); });
  const auto last = std::make_shared<std::string>();  // who has whispered
  see.Hears<net::ChatLineReceived>([&see, lately, last](const net::ChatLineReceived& line) {
    const std::string speaker = SpeakerOf(see, line),
                      &own = see.Client.Session().OwnCharacter().Name;
    if (speaker.empty() || speaker == own || std::ranges::count(OfPlayers, line.Kind) == 0) return;
    const auto& blocked = see.Client.Get<features::Chat>().Blocked.Names();
    const bool hears =
        (std::ranges::count(blocked, speaker) == 0 || line.Kind == ChatKind::Global) &&
        (line.Kind != ChatKind::Whisper ||
         see.Client.Get<options::OptionsStore>().Current().Whispers);
    const int kind = static_cast<int>(line.Kind);
    const double settled = see.Now() + 0.5;
    see.Expect(fmt::format("{} says \"{}\", and he {} it", speaker, line.Text,
                           hears ? "hears" : "doesn't hear"),
               [=, &see, text = line.Text] {
                 const int lines = lately->ChatLines(kind, speaker, text);
                 return hears ? lines > 0 : lines == 0 && see.Now() > settled;
               });
    if (!hears || line.Kind != ChatKind::Whisper) return;
    *last = speaker;
    see.Expect("An answer would go to " + speaker + ", who has whispered last", [&see, last] {
      const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
      return hud && hud->Chat->ReplyTo == *last &&
             std::ranges::count(hud->Chat->Partners(), *last) == 1;
    });
  });
  see.Hears<net::ChatSent>([&see, lately](const net::ChatSent& sent) {
    if (!sent.Result.Done() || std::ranges::count(OfPlayers, sent.Kind) == 0) return;
    const std::string whose =
        sent.Kind == ChatKind::Whisper ? sent.Receiver : see.Client.Session().OwnCharacter().Name;
    see.Expect(fmt::format("He sees that he has said \"{}\"", sent.Text),
               [=, kind = static_cast<int>(sent.Kind), text = sent.Text] {
                 // Whom he has chosen in a job's suit stays unnamed.
                 return lately->ChatLines(kind, whose, text) > 0 ||
                        lately->ChatLines(kind, "*", text) > 0;
               });
  });
}

// To whom he speaks, and what he has begun to write, nobody changes but himself.
void KeepsHisChannel(Witness& see) {
  using Choice = std::tuple<std::string, ChatKind, std::string, std::string>;
  const auto last = std::make_shared<Choice>();
  const auto lookedAt = std::make_shared<double>(0);
  see.EachFrame([&see, last, lookedAt] {
    constexpr double Own = 1.5;  // seconds in which it may have been his own hand
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->Chat) return;
    const hud::ChatWindow& chat = *hud->Chat;
    Choice now{see.Client.Session().OwnCharacter().Name, chat.Channel, chat.Partner, chat.Input()};
    const Choice before = std::exchange(*last, now);
    // He was out of the world meanwhile.
    const bool goesOn = see.Now() - std::exchange(*lookedAt, see.Now()) < Own;
    if (before == now || !goesOn || std::get<0>(before) != std::get<0>(now) ||
        see.HandsIdle() < Own)
      return;
    see.Fail(fmt::format("His chat changes by itself: from {} to {} \"{}\", to {} to {} \"{}\"",
                         static_cast<int>(std::get<1>(before)), std::get<2>(before),
                         std::get<3>(before), static_cast<int>(chat.Channel), chat.Partner,
                         chat.Input()));
  });
}

// Another character finds the chat as after a start of the game: what he says goes to everybody,
// and he answers nobody who has spoken to the one before.
void SpeaksForHimself(Witness& see) {
  see.EachFrame([&see, name = std::string()]() mutable {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->Chat) return;
    const std::string before = std::exchange(name, see.Client.Session().OwnCharacter().Name);
    if (before.empty() || before == name) return;
    const hud::ChatWindow& chat = *hud->Chat;
    if (chat.Channel != ChatKind::All || !chat.Partner.empty() || !chat.Input().empty())
      see.Fail(fmt::format("{} has begun, and would say \"{}\" to {} \"{}\", as {} did", name,
                           chat.Input(), static_cast<int>(chat.Channel), chat.Partner, before));
    const bool heard = see.Since<net::ChatLineReceived>() <= see.Since<net::OwnCharacterReceived>();
    if (!heard && (!chat.ReplyTo.empty() || !chat.Partners().empty()))
      see.Fail(
          fmt::format("{} has heard nobody yet, and can answer whom {} has heard", name, before));
  });
}

// Whoever may not speak for a while isn't heard asking for it.
void KeepsSilent(Witness& see) {
  const auto until = std::make_shared<double>(0);
  see.Hears<net::ChatRestricted>(
      [&see, until](const net::ChatRestricted& told) { *until = see.Now() + told.Seconds; });
  see.Asks<net::SendChat>([&see, until](const net::SendChat& ask) {
    constexpr double Near = 0.5;
    if (see.Now() < *until - Near) see.Fail("He may not speak yet, and says " + ask.Text);
  });
}

constexpr Rule Rows[] = {HearsOthers, KeepsHisChannel, SpeaksForHimself, KeepsSilent};

}  // namespace

std::span<const Rule> ChatRules() {
  return Rows;
}

}  // namespace dice
