#include <benchmark/benchmark.h>
#include <chrono>
#include <memory>
#include <thread>

#include "engine/core/allocations.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/device.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"
#include "full_size_game.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/map/world_map_window.h"
#include "hud/windows/options/options_window.h"
#include "hud/windows/store/store_window.h"

// The HUD with three full windows open: a repaint, and a finger that moves over it. `GuiPass` is
// their yardstick.
namespace {

class OpenHud {
 public:
  OpenHud() {
    Load();
    hud_.Options = options_;
    hud_.WorldMap = map_;
    hud_.WorldMap->Sample("");
    hud_.Options->Sample("graphics");
    for (int i = 0; i < 160; ++i) hud_.Chat->Sample("");
    for (int i = 0; i < 20; ++i) Pass();
  }
  explicit OpenHud(int chatLines) {
    Load();
    hud_.Chat->Unfolded = true;
    for (int i = 0; i < chatLines; ++i)
      hud_.Chat->AddLine({.Text = "Maren: I wait at the bridge", .Ink = {1, 1, 1, 1}});
    for (int i = 0; i < 20; ++i) Pass();
  }
  // A full bag, and a merchant's goods beside it.
  explicit OpenHud(bool withStore) {
    Load();
    hud_.Inventory = bag_;
    hud_.Store = store_;
    std::vector<hud::ItemGrid::Item> things(73);
    for (std::size_t i = 0; i < things.size(); ++i) {
      things[i].Thing.RefId = things[i].Shown.RefId = 61'401;
      things[i].Thing.Slot = static_cast<std::uint8_t>(i);  // the first ones are worn
      things[i].Shown.Count = 50;
    }
    bag_.Items = [things] { return things; };
    bag_.Open = true;
    if (withStore) store_.Sample("");
    for (int i = 0; i < 20; ++i) Pass();
  }
  void Pass() {
    system_.RunPass(components_, {2340, 1080}, now_ += 0.016);
    engine_.Texts().EndFrame();
  }
  // What the device is asked to draw for one repaint.
  std::int64_t Draws() {
    system_.Render();  // copies what is new to the shared sheet
    Pass();
    const std::int64_t before = engine::device.Counters.DrawCalls;
    system_.Render();
    return engine::device.Counters.DrawCalls - before;
  }
  void Move() {
    system_.Take({.Kind = engine::GuiEventKind::Move, .Point = {800, 400}, .Delta = {1, 0}});
  }

 private:
  void Load() {
    data_.BeginLoad(gamedata::TextLanguage::English);
    do {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      data_.Tick();
    } while (data_.State() == gamedata::StoreState::Loading);
    hud_.Chat = chat_;
  }

  engine::Engine engine_{{.width = 2340,
                          .height = 1080,
                          .Screen = engine::ScreenKind::Offscreen,
                          .Folder = std::filesystem::temp_directory_path() / "tornvale-bench"}};
  gamedata::GameDataContext data_{
      {.Places = [] { return gamedata::GamePlaces{.Candidates = {FullSizeGame::Folder()}}; }},
      engine_.Texts()};
  hud::GameHud& hud_ = engine_.Objects().Create("Hud").Add<hud::GameHud>(data_);
  hud::OptionsWindow options_{hud_};
  hud::WorldMapWindow map_{hud_};
  hud::ChatWindow chat_{hud_};
  hud::InventoryWindow bag_{hud_};
  hud::StoreWindow store_{hud_};
  engine::GuiSystem system_{engine_.Texts()};
  engine::Component* components_[1] = {&hud_};
  double now_ = 0;
};

void ThreeWindows(benchmark::State& state) {
  OpenHud hud;
  const bool moves = state.range(0) != 0;
  const auto before = engine::Allocations::SoFar().Count;
  for (auto _ : state) {
    if (moves) hud.Move();
    hud.Pass();
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
  state.counters["draws"] = static_cast<double>(hud.Draws());
}
// The second one hears a finger too: the difference is an input pass.
BENCHMARK(ThreeWindows)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// The chat alone, unfolded: with as many lines as are seen, and with a thousand.
void ChatLines(benchmark::State& state) {
  OpenHud hud(static_cast<int>(state.range(0)));
  for (auto _ : state) hud.Pass();
}
BENCHMARK(ChatLines)->Arg(12)->Arg(1000)->Unit(benchmark::kMicrosecond);

// A repaint of the bag alone, and with a store: at most twice as long.
void BagAndStore(benchmark::State& state) {
  OpenHud hud(state.range(0) != 0);
  for (auto _ : state) hud.Pass();
}
BENCHMARK(BagAndStore)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
