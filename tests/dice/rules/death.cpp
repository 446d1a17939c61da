/*
 * Checks what happens from a fall until the character rises again: that he is asked, that the
 * window offers the right ways and names the cost, that his choice has an effect, and that
 * automatic hunting waits for help. Requests and messages leave times and flags behind in shared
 * state, and the frame callbacks compare these with the windows. Complaints about a window are
 * mostly held back until the Witness is quiet, while the memory goes on being kept up to date.
 * DeathRules hands the rules out.
 */
#include <algorithm>
#include <deque>
#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/rules.h"
#include "engine/core/engine.h"
#include "engine/input/input.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/windows/revive/resurrect_box.h"
#include "hud/windows/revive/revive_window.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "rules/revival.h"

namespace dice {
namespace {

bool IsDead(const Witness& see) {
  return rules::IsDead(see.Client.Session().OwnCharacter());
}

// Whoever has fallen is asked how he wants to rise, once: put away, the window comes back only by
// his own hand or because nothing has come of what he chose.
void IsAskedOnce(Witness& see) {
  struct Seen {
    double FellAt = 0, TouchedAt = 0, AskedAt = 0, CalledAt = 0;
    bool Dead = false, Open = false;
    bool New = false;  // here, and not asked yet
  };
  const auto seen = std::make_shared<Seen>();
  see.Asks<net::ReviveChoice>([&see, seen](const net::ReviveChoice& ask) {
    constexpr double Fortress = 20;  // is counted down before
    // For a fortress the time lies 20 s ahead, so the 6 s allowed for an answer end 26 s after the
    // choice.
    seen->AskedAt = see.Now() + (ask.Choice < net::ReviveChoice::FirstOfFortress ? 0 : Fortress);
  });
  see.Hears<net::OwnCharacterReceived>([seen](const auto&) { seen->New = true; });
  see.Asks<net::AnswerResurrection>([&see, seen](const auto&) { seen->AskedAt = see.Now(); });
  see.EachFrame([&see, seen] {
    constexpr double Touch = 1, Answer = 6;
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->Revive || !hud->Resurrect) return;
    const double now = see.Now();
    const bool dead = IsDead(see), fell = dead && !std::exchange(seen->Dead, dead);
    // Needed besides the exchange above, which is skipped while he lives: without it his next fall
    // wouldn't be noticed. The same goes for Open below.
    seen->Dead = dead;
    if (fell) seen->FellAt = now;
    if (!see.Client.Engine().Inputs().GuiEvents().empty() || see.HandsIdle() < 0.05)
      seen->TouchedAt = now;
    // Moves along while the call is open, and so ends up as the time at which it closed.
    if (hud->Resurrect->IsOpen()) seen->CalledAt = now;
    const bool open = hud->Revive->IsOpen(), opens = open && !std::exchange(seen->Open, open);
    seen->Open = open;
    // Either window counts as having asked him, even before things are quiet.
    if (open || hud->Resurrect->IsOpen()) seen->New = false;
    if (!see.IsQuiet()) return;
    // Used up in the first quiet frame, whether he is dead or not, so a later fall isn't taken for
    // this one.
    if (std::exchange(seen->New, false) && dead)
      see.Fail("He had fallen before he came, and isn't asked how he wants to rise");
    if (!dead) return;
    if (fell && !open && !hud->Resurrect->IsOpen())
      see.Fail("He has fallen, and isn't asked how he wants to rise");
    // The window may come back within 1 s of the fall, a touch or a closed call, and within 6 s of
    // his choice. Chosen at 100, it may return at 104, but not at 107. Coming up beside a call
    // that is still open isn't excused by that call.
    if (opens && !fell && now - seen->FellAt > Touch && now - seen->TouchedAt > Touch &&
        now - seen->AskedAt > Answer && (hud->Resurrect->IsOpen() || now - seen->CalledAt > Touch))
      see.Fail("He had put it away, and is asked once more how he wants to rise");
  });
}

// The window has his ways, says what they cost, and doesn't wait without an end.
void ReadsHisWays(Witness& see) {
  const auto option = std::make_shared<std::uint8_t>(0);
  const auto price = std::make_shared<std::string>();
  see.Hears<net::ReviveOption>([option](const auto& told) { *option = told.Option; });
  const auto asked = std::make_shared<bool>(false);  // in this frame
  see.Asks<net::AnswerResurrection>([asked](const auto&) { *asked = true; });
  see.Asks<net::ReviveChoice>([asked](const auto&) { *asked = true; });
  see.EachFrame([&see, option, asked, waits = 0.0, waited = false]() mutable {
    constexpr double Longest = 30;
    hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    // Cleared each frame, so that only a request from this frame explains why the window begins to
    // wait.
    const bool asks = std::exchange(*asked, false), now = hud && hud->Revive && hud->Revive->Waits;
    if (now && !std::exchange(waited, now) && !asks)
      see.Fail("He has chosen to rise, and nobody has heard of it");
    waited = now;
    // The 30 s count only while he is dead, the window waits and nothing disturbs.
    if (see.Quiet() < 1 || !IsDead(see) || !now) waits = see.Now();
    if (see.Now() - waits > Longest) see.Fail("He can't choose how to rise, and nobody answers");
    if (!hud || !hud->Revive || !hud->Revive->IsOpen() || !IsDead(see) || !see.IsQuiet()) return;
    const auto ways = hud->Revive->Ways();
    const auto has = [&ways](std::uint8_t choice) {
      return std::ranges::find(ways, choice, &hud::ReviveWindow::Way::Choice) != ways.end();
    };
    // Once the ways of a fortress are offered, the usual set isn't checked.
    if (has(net::ReviveChoice::FirstOfFortress)) return;
    const bool here = rules::MayRiseHere(see.Client.Session().OwnCharacter(), *option);
    // Choice 0 and AtPoint have to be there in any case, Here exactly when the rules allow it.
    if (!has(net::ReviveChoice::AtPoint) || !has(0) || has(net::ReviveChoice::Here) != here)
      see.Fail(fmt::format("He may{} rise where he lies, and is offered {} ways",
                           here ? "" : " not", ways.size()));
  });
  see.Asks<net::ReviveChoice>([&see, price](const net::ReviveChoice& ask) {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    price->clear();
    if (ask.Choice == net::ReviveChoice::AtPoint && hud && hud->Revive)
      *price = hud->Revive->About();
  });
  see.Hears<net::ExpChanged>([&see, price](const net::ExpChanged& change) {
    // Emptied by the first change of experience, so later losses aren't compared with this text.
    // For a change of -1500, the grouped form of 1500 has to occur in it.
    const std::string told = std::exchange(*price, {});
    const std::string lost(std::string_view(hud::GroupedNumber(-change.Experience)));
    if (!told.empty() && change.Experience < 0 && see.IsQuiet() && told.find(lost) == told.npos)
      see.Fail(fmt::format("Rising has cost {} experience, and \"{}\" was said", lost, told));
  });
}

// What the window offers is possible, and a call from somebody is shown.
void RisesAsOffered(Witness& see) {
  // He may fall again within the same frame.
  const auto roseAt = std::make_shared<double>(-1);
  see.Hears<net::EntityStateChanged>([&see, roseAt](const net::EntityStateChanged& change) {
    if (change.UniqueId == see.Client.Session().OwnCharacter().UniqueId &&
        change.Kind == net::EntityStateChanged::Change::Life && change.Value == 1)
      *roseAt = see.Now();
  });
  const auto expect = [&see, roseAt](const char* what) {
    // Nothing is expected of a request made while he lives. It is met if he is alive or has risen
    // since asking, which covers a second fall in between.
    if (IsDead(see))
      see.Expect(
          what, [&see, roseAt, asked = see.Now()] { return !IsDead(see) || *roseAt > asked; }, 6);
  };
  see.Asks<net::ReviveChoice>([expect](const net::ReviveChoice& ask) {
    if (ask.Choice < net::ReviveChoice::FirstOfFortress) expect("He rises as he has chosen");
  });
  see.Asks<net::AnswerResurrection>([expect](const net::AnswerResurrection& ask) {
    if (ask.Kind != 0) expect("He rises with her help");
  });
  see.Hears<net::ResurrectionOffered>([&see](const auto&) {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (hud && hud->Resurrect && see.IsQuiet() && IsDead(see) && !hud->Resurrect->IsOpen())
      see.Fail("Somebody calls him back, and he isn't asked");
  });
}

// Who hunts by himself and wants to wait for help waits, unless he has fallen too often.
void WaitsForHelp(Witness& see) {
  const auto falls = std::make_shared<std::deque<double>>();
  see.EachFrame([&see, falls, dead = false]() mutable {
    // The exchange yields the old value and sets the new one, so a time is added only in the frame
    // of the fall.
    if (!std::exchange(dead, IsDead(see)) && dead) falls->push_back(see.Now());
  });
  see.Asks<net::ReviveChoice>([&see, falls](const auto&) {
    constexpr double Hour = 3600, Longest = 590, Own = 3;
    constexpr std::ptrdiff_t TooMany = 3;
    // The current fall is counted too. With two falls in the last 3660 s, giving up 200 s after
    // the second fails; after a third he may.
    const auto lately =
        std::ranges::count_if(*falls, [&see](double when) { return see.Now() - when < Hour + 60; });
    if (see.IsQuiet() && see.HandsIdle() > Own && !falls->empty() && lately < TooMany &&
        see.Now() - falls->back() < Longest &&
        see.Client.Get<automation::AutoHunt>().Engine().IsHunting() &&
        see.Client.Get<automation::HuntSettings>().Macro().Revive() ==
            automation::ReviveChoice::Wait)
      see.Fail(fmt::format("He wants to wait for help, and gives up after {:.0f} s",
                           see.Now() - falls->back()));
  });
}

constexpr Rule Rows[] = {IsAskedOnce, ReadsHisWays, RisesAsOffered, WaitsForHelp};

}  // namespace

std::span<const Rule> DeathRules() {
  return Rows;
}

}  // namespace dice
