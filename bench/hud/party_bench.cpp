#include <algorithm>
#include <benchmark/benchmark.h>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/allocations.h"
#include "engine/core/object.h"
#include "engine/gui/gui.h"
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

struct RowsAlone final : engine::Component {
  explicit RowsAlone(hud::GameHud& hud) : Hud(hud) {}
  void OnGui(engine::Gui& gui) override {
    if (!Draws || !gui.Repainting()) return;
    const double start = InTheWorld::OwnSeconds();
    Hud.PartyQuick->Draw(gui, Hud.Screen());
    Took = InTheWorld::OwnSeconds() - start;
  }
  hud::GameHud& Hud;
  bool Draws = false;  // otherwise the whole interface would have them twice
  double Took = 0;
};

void RowsOfAParty(benchmark::State& state) {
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
  auto& alone = hud.Owner().Add<RowsAlone>(hud);
  engine::Component *row[] = {&alone}, *all[] = {&hud};
  engine::GuiSystem system(client.Engine.Texts()), whole(client.Engine.Texts());
  std::int64_t allocations = 0, passes = 0;
  double spent = 0, wholeSpent = 0;
  for (auto _ : state) {
    client.Engine.StepFrame();
    ++passes;
    // Both are measured in a warm cache: the frame has just been drawn.
    whole.RunPass(all, {1280, 720}, client.Engine.Time().RealTime());
    const auto before = engine::Allocations::SoFar().Count;
    const double start = InTheWorld::OwnSeconds();
    if (passes % 60 == 0)
      for (std::uint32_t i = 0; i < Others; ++i) {
        net::PartyMemberChanged change{.What = net::PartyMemberChanged::Change::Gauges};
        change.Member.MemberId = 2 + i;
        change.Member.Hp = static_cast<std::uint8_t>(1 + (passes / 60 + i) % 10);
        session.Raise(change);
        change.What = net::PartyMemberChanged::Change::Place;
        change.Member.Position = own.Position;
        change.Member.Position.X += static_cast<float>(passes % 100);
        session.Raise(change);
      }
    rows.Tick(client.Engine.Time().RealTime());
    const double followed = InTheWorld::OwnSeconds() - start;
    alone.Draws = true;
    system.RunPass(row, {1280, 720}, client.Engine.Time().RealTime());
    alone.Draws = false;
    const double took = followed + alone.Took;
    state.SetIterationTime(took);
    if (passes > 70) allocations += engine::Allocations::SoFar().Count - before;
    spent += took;
    const double then = InTheWorld::OwnSeconds();
    whole.RunPass(all, {1280, 720}, client.Engine.Time().RealTime());
    wholeSpent += InTheWorld::OwnSeconds() - then;
  }
  state.counters["allocations"] = static_cast<double>(allocations) /
                                  static_cast<double>(std::max<std::int64_t>(1, passes - 70));
  state.counters["share of the HUD %"] = 100 * spent / wholeSpent;
}
BENCHMARK(RowsOfAParty)->Iterations(240)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
