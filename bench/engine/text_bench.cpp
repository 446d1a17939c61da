/*
 * Measures laying out texts: the same labels again and again, in this engine and with Dear ImGui,
 * and then texts that are new each time. Only sizes are asked for; nothing is drawn.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <imgui.h>

#include "engine/text/text_engine.h"

namespace {

std::vector<std::string> Labels() {
  std::vector<std::string> labels;
  for (int i = 0; i < 2000; ++i) labels.push_back(fmt::format("Label number {}", i));
  return labels;
}

// What an interface asks of 2,000 unchanged labels in each frame.
void TextLayouts(benchmark::State& state) {
  const auto labels = Labels();
  engine::TextEngine texts;
  engine::TextStyle style;
  style.Size = 17;
  for (auto _ : state) {
    float sum = 0;
    for (const std::string& label : labels) sum += texts.Layout(label, style).Size.x;
    // Keeps the compiler from dropping layouts whose result nobody reads.
    benchmark::DoNotOptimize(sum);
    texts.EndFrame();
  }
}
BENCHMARK(TextLayouts)->Unit(benchmark::kMicrosecond);

void TextLayoutsYardstickDearImGui(benchmark::State& state) {
  const auto labels = Labels();
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.IniFilename = nullptr;
  unsigned char* pixels;
  int width, height;
  // Builds the font atlas, which has to be there before NewFrame.
  io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
  io.DisplaySize = {1280, 720};
  // One frame stays open around the whole loop, because CalcTextSize needs the font that NewFrame
  // makes current.
  ImGui::NewFrame();
  for (auto _ : state) {
    float sum = 0;
    for (const std::string& label : labels)
      sum += ImGui::CalcTextSize(label.data(), label.data() + label.size()).x;
    benchmark::DoNotOptimize(sum);
  }
  ImGui::EndFrame();
  ImGui::DestroyContext();
}
BENCHMARK(TextLayoutsYardstickDearImGui)->Unit(benchmark::kMicrosecond);

// Texts that were never seen before: damage numbers, chat.
void TextNewLayouts(benchmark::State& state) {
  engine::TextEngine texts;
  engine::TextStyle style;
  style.Size = 17;
  // Counting up from here gives a different text of seven digits each time, the first one 1000001.
  std::int64_t next = 1'000'000;
  for (auto _ : state) {
    benchmark::DoNotOptimize(texts.Layout(fmt::format("{}", ++next), style).Size.x);
    if (next % 100 == 0) texts.EndFrame();
  }
}
BENCHMARK(TextNewLayouts)->Unit(benchmark::kMicrosecond);

}  // namespace
