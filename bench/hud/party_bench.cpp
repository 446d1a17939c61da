/*
 * Finds what the party rows cost as a difference: the HUD is painted with the party and without
 * it, and the cost of following the members' changes is added. The setup enters the world and
 * raises a party of eight. Each iteration steps the client, follows the changes, then repaints
 * both ways. The repaint and the panel share one flag, which decides whether the panel is told
 * that there is a party. The counters leave out the first 60 passes.
 */
#include <algorithm>
#include <benchmark/benchmark.h>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/allocations.h"
#include "engine/gui/gui_system.h"
#include "features/players/party_rows.h"
#include "hud/game_hud.h"
#include "hud/windows/party/party_quick_panel.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/own_changed.h"

// The rows of a whole party whose gauges and places change each second, against a repaint of all
// that is on the screen.
namespace {

void RowsOfAParty(benchmark::State& state) {
  // The others get member ids 2 to 8, after the player's own 1, and unique ids 900,000 to 900,006.
  // The changes raised later must use the same member ids.
  constexpr std::uint32_t Others = 7, First = 900'000;
  InTheWorld client({.Width = 1280, .Height = 720});
  client.Enter("anna", "Aldis");
  net::GameSession& session = client.Session();
  const net::OwnCharacterState& own = session.OwnCharacter();
  net::PartyReceived party;
  party.InParty = true;
  party.LeaderId = party.OwnMemberId = 1;
  party.Members.push_back({.MemberId = 1, .UniqueId = own.UniqueId, .Name = own.Name});
  for (std::uint32_t i = 0; i < Others; ++i)
    party.Members.push_back({.MemberId = 2 + i,
                             .UniqueId = First + i,
                             .Name = fmt::format("Wanderer{}", i),
                             .GuildName = "Weavers",
                             .Level = 30,
                             .Hp = 10,
                             .Mp = 10,
                             .Position = own.Position});
  session.Raise(party);
  const double end = client.Engine.Time().RealTime() + 2;
  client.Until([&] { return client.Engine.Time().RealTime() > end; });

  hud::GameHud& hud = *client.App.Features.Get<app::WorldHud>().Hud();
  auto& rows = client.App.Features.Get<features::PartyRows>();
  bool shown = true;
  // Replaces the panel's own question with the local flag, held by reference, so that repaint()
  // can switch between the two cases without touching the session's party.
  hud.PartyQuick->InParty = [&shown] { return shown; };
  engine::Component* all[] = {&hud};
  engine::GuiSystem system(client.Engine.Texts());
  struct Cost {
    double Seconds = 0, Allocations = 0;
    Cost operator+(const Cost& other) const {
      return {Seconds + other.Seconds, Allocations + other.Allocations};
    }
    Cost operator-(const Cost& other) const {
      return {Seconds - other.Seconds, Allocations - other.Allocations};
    }
  };
  // The allocation count is read outside the two looks at the clock, so reading it adds nothing to
  // the time.
  const auto costOf = [](const auto& work) -> Cost {
    const auto before = engine::Allocations::SoFar().Count;
    const double start = InTheWorld::OwnSeconds();
    work();
    const double took = InTheWorld::OwnSeconds() - start;
    return {took, static_cast<double>(engine::Allocations::SoFar().Count - before)};
  };
  // In a warm cache, and often enough that the look at the clock doesn't count.
  constexpr int Often = 16;
  const auto repaint = [&](bool party) -> Cost {
    shown = party;
    const auto pass = [&] { system.RunPass(all, {1280, 720}, client.Engine.Time().RealTime()); };
    // This pass isn't measured. It takes up whatever the switch of the flag has changed, so that
    // the 16 measured ones repeat the same state.
    pass();
    const Cost cost = costOf([&] {
      for (int i = 0; i < Often; ++i) pass();
    });
    // Per pass, which is why allocations are kept as a double: 8 in 16 passes are 0.5.
    return {cost.Seconds / Often, cost.Allocations / Often};
  };
  constexpr int Second = 60;  // frames
  const auto follow = [&](int pass) {
    // The test of the pass stands in the loop's condition, so the body runs only at passes 60, 120
    // and so on. On the other frames only the tick below is left.
    for (std::uint32_t i = 0; i < Others && pass % Second == 0; ++i) {
      net::PartyMemberChanged change{.What = net::PartyMemberChanged::Change::Gauges};
      change.Member.MemberId = 2 + i;
      // Stays between 1 and 10 and differs from second to second: at pass 120, member i = 3 gets 1
      // + (2 + 3) % 10 = 6.
      change.Member.Hp = static_cast<std::uint8_t>(1 + (pass / Second + i) % 10);
      session.Raise(change);
      change.What = net::PartyMemberChanged::Change::Place;
      change.Member.Position = own.Position;
      // Counted from the player's position, not from the last one, so the members stay within 99
      // units of it along X: 60 at pass 60, 20 at pass 120.
      change.Member.Position.X += static_cast<float>(pass % 100);
      session.Raise(change);
    }
    rows.Tick(client.Engine.Time().RealTime());
  };
  Cost spent, whole;
  int passes = 0;
  for (auto _ : state) {
    client.Engine.StepFrame();
    ++passes;
    rows.Tick(client.Engine.Time().RealTime());  // as warm as the rest
    // Measuring an empty piece of work gives the cost of the measuring itself, which is taken off.
    const Cost followed = costOf([&] { follow(passes); }) - costOf([] {});
    const bool first = passes % 2 == 0;  // none of the two is always the later one
    const Cost one = repaint(first), other = repaint(!first);
    const Cost with = first ? one : other;
    // With 300 µs for the HUD with the party, 280 without and 5 for following, the rows cost 25.
    const Cost took = with - (first ? other : one) + followed;
    state.SetIterationTime(took.Seconds);
    // The first 60 passes still count in the reported time, but not in the two counters. Of 240
    // iterations 180 are left, which is also the divisor below.
    if (passes <= Second) continue;
    spent = spent + took;
    whole = whole + with;
  }
  state.counters["allocations"] = spent.Allocations / (passes - Second);
  state.counters["share of the HUD %"] = 100 * spent.Seconds / whole.Seconds;
}
BENCHMARK(RowsOfAParty)->Iterations(240)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
