/*
 * Times a pass over the guild window alone, for guilds of 8 and of 200 members, inside a running
 * client. The setup enters the world, raises the guild on the session, opens the window and lets a
 * second go by. In the loop the client's own frame comes first and isn't timed. Then a separate
 * GuiSystem draws just the window, through a small component that is switched on for that pass
 * only.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/object.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "hud/game_hud.h"
#include "hud/windows/guild/guild_window.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"

// The open window of a guild in which two members a second change: with two hundred of them it
// costs what its visible rows cost, as with eight.
namespace {

struct WindowAlone final : engine::Component {
  explicit WindowAlone(hud::GameHud& hud) : Hud(hud) {}
  void OnGui(engine::Gui& gui) override {
    if (Draws) Hud.Guild->Draw(gui, Hud.Screen());
  }
  hud::GameHud& Hud;
  bool Draws = false;  // otherwise the whole interface would have it twice
};

void MembersOfAGuild(benchmark::State& state) {
  InTheWorld client({.Width = 1280, .Height = 720});
  client.Enter("anna", "Aldis");
  net::GameSession& session = client.Session();
  net::GuildReceived guild;
  guild.InGuild = true;
  guild.GuildId = 2;
  guild.Name = "Weavers";
  for (int i = 0; i < state.range(0); ++i) {
    net::GuildMember& member = guild.Members.emplace_back();
    member.Number = static_cast<std::uint32_t>(i + 1);
    // The first member bears the name of the player's own character, so that the player belongs to
    // the guild.
    member.Name = i == 0 ? session.OwnCharacter().Name : fmt::format("Somebody{}", i);
    member.Level = 30;
  }
  session.Raise(guild);
  hud::GameHud& hud = *client.App.Features.Get<app::WorldHud>().Hud();
  hud.Guild->Open = true;
  const double end = client.Engine.Time().RealTime() + 1;
  client.Until([&] { return client.Engine.Time().RealTime() > end; });

  auto& alone = hud.Owner().Add<WindowAlone>(hud);
  engine::Component* window[] = {&alone};
  engine::GuiSystem system(client.Engine.Texts());
  std::int64_t passes = 0;
  for (auto _ : state) {
    // The frame of the whole client runs before the clock is read, and while Draws is still false.
    client.Engine.StepFrame();
    const double start = InTheWorld::OwnSeconds();
    // Every 30th pass changes a member, which makes 8 changes in 240 passes. The raise and the
    // refresh lie inside the timed part, so their cost counts.
    if (++passes % 30 == 0) {
      net::GuildMemberChanged change{.What = net::GuildMemberChanged::Change::Whole, .Member = {}};
      // The pass number picks the member: at pass 30 it is index 6 of 8, or index 30 of 200. It
      // also becomes the points, so each change brings a new value.
      change.Member = guild.Members[static_cast<std::size_t>(passes) % guild.Members.size()];
      change.Member.Points = static_cast<std::uint32_t>(passes);
      session.Raise(change);
      hud.Guild->Changed();
    }
    alone.Draws = true;
    system.RunPass(window, {1280, 720}, client.Engine.Time().RealTime());
    alone.Draws = false;
    state.SetIterationTime(InTheWorld::OwnSeconds() - start);
  }
}
// With a fixed number of iterations the function runs once per measurement. Otherwise the library
// would call it repeatedly to find a count, with the whole login each time.
BENCHMARK(MembersOfAGuild)
    ->Arg(8)
    ->Arg(200)
    ->Iterations(240)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
