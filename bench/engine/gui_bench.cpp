/*
 * Measures a whole interface pass in this engine and the same screen built with Dear ImGui. Both
 * sides take their strings from Texts and their positions from PlaceOf, and both go through the
 * items kind by kind: buttons, pictures, labels. The engine's side runs a component through
 * GuiSystem; the other ends with ImGui's draw data, which nothing draws.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <imgui.h>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"

// The same 2,000 buttons, 2,000 pictures from one sheet and 2,000 labels: one pass with one
// repaint, until everything is ready for the graphics device.
namespace {

constexpr int ItemCount = 2000, Columns = 40;
constexpr float Width = 1920, Height = 1080;

// Made before the loops, so that formatting the strings isn't measured on either side.
struct Texts {
  std::vector<std::string> buttons, labels;
  Texts() {
    for (int i = 0; i < ItemCount; ++i) {
      buttons.push_back(fmt::format("B {}", i));
      labels.push_back(fmt::format("L {}", i));
    }
  }
};

// 40 columns of 48 fill the width of 1920, and 50 rows of 21 take 1050 of the 1080, so every item
// is in view. Item 85 is in column 5 of row 2, at 240, 42.
engine::Vec2 PlaceOf(int item) {
  return {static_cast<float>(item % Columns) * 48, static_cast<float>(item / Columns) * 21};
}

class Items : public engine::Component {
 public:
  explicit Items(const engine::Texture& sheet) : sheet_(const_cast<engine::Texture&>(sheet)) {
    button_.Normal.Fill = engine::Color::Rgb(0x553E2D);
    button_.Text.Align = engine::Align::MiddleCenter;
    button_.Text.Size = label_.Text.Size = 13;
  }
  void OnGui(engine::Gui& gui) override {
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      const auto index = static_cast<std::uint64_t>(i);
      // All buttons share one name, and the index tells them apart.
      if (gui.Button({"button", index}, {at.x, at.y, 46, 20}, texts_.buttons[index], &button_))
        ++pressed_;
    }
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      gui.Draw(sheet_, {at.x, at.y, 16, 16}, {.Uv = {0.25f, 0.25f, 0.25f, 0.25f}});
    }
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      gui.Text({at.x, at.y, 46, 20}, texts_.labels[static_cast<std::size_t>(i)], label_);
    }
  }

 private:
  Texts texts_;
  engine::Handle<engine::Texture> sheet_;
  engine::GuiStyle button_, label_;
  int pressed_ = 0;
};

void GuiPass(benchmark::State& state) {
  const engine::Display display({.Window = false});
  engine::TextEngine texts;
  engine::GuiSystem system(texts);
  engine::Picture picture{.width = 64, .height = 64};
  picture.Rgba.resize(64 * 64 * 4, 255);
  const auto sheet = engine::Texture::FromPicture(picture);
  Items items(*sheet);
  engine::Component* components[] = {&items};
  double now = 0;
  // One pass ahead of the loop, so that what only the first pass has to do isn't measured.
  system.RunPass(components, {Width, Height}, now);
  for (auto _ : state) {
    system.RunPass(components, {Width, Height}, now += 0.016);
    texts.EndFrame();
  }
}
BENCHMARK(GuiPass)->Unit(benchmark::kMicrosecond);

void GuiPassYardstickDearImGui(benchmark::State& state) {
  const Texts texts;
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  // The texts alone have 17,780 visible glyphs of four vertices, 71,120 in all, more than a 16-bit
  // index reaches. With this flag ImGui may split them by a vertex offset.
  io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
  io.IniFilename = nullptr;
  io.DisplaySize = {Width, Height};
  unsigned char* pixels;
  int width, height;
  // Called for its effect: it builds the font atlas, which NewFrame needs when no renderer does
  // it. The pixels aren't used.
  io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
  // Any number that isn't zero will do, since no renderer ever looks the texture up.
  const auto sheet = reinterpret_cast<ImTextureID>(1);
  int pressed = 0;
  for (auto _ : state) {
    io.DeltaTime = 0.016f;
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    // Without padding, and with the window at 0, 0, the items stand where PlaceOf puts them.
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::Begin("items", nullptr, ImGuiWindowFlags_NoDecoration);
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      ImGui::SetCursorPos({at.x, at.y});
      pressed += ImGui::Button(texts.buttons[static_cast<std::size_t>(i)].c_str(), {46, 20});
    }
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      ImGui::SetCursorPos({at.x, at.y});
      // ImGui takes two corners, so 0.25 to 0.5 is the same quarter of the sheet that Items draws.
      ImGui::Image(sheet, {16, 16}, {0.25f, 0.25f}, {0.5f, 0.5f});
    }
    for (int i = 0; i < ItemCount; ++i) {
      const engine::Vec2 at = PlaceOf(i);
      ImGui::SetCursorPos({at.x, at.y});
      const std::string& label = texts.labels[static_cast<std::size_t>(i)];
      ImGui::TextUnformatted(label.data(), label.data() + label.size());
    }
    ImGui::End();
    ImGui::PopStyleVar();
    ImGui::Render();
    benchmark::DoNotOptimize(pressed);
    benchmark::DoNotOptimize(ImGui::GetDrawData());
  }
  ImGui::DestroyContext();
}
BENCHMARK(GuiPassYardstickDearImGui)->Unit(benchmark::kMicrosecond);

}  // namespace
