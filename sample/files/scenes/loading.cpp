/*
 * Paints the pictures of the loading screens and pairs each with its name. The vales are painted
 * side by side on threads of their own, then gathered in the order of the table; the small parts
 * follow on the calling thread. The rebirth picture is a tinted copy of the last vale, so it
 * depends on that order.
 */
#include <array>
#include <future>

#include "sample/files/scenes/vale.h"
#include "sample/files/skins/parts.h"

namespace sample {
namespace {

const std::string Folder = "interface/loading/";

// Of a screen of 1600 by 1200: the gauge's frame, and its filled part 27 to the right, 12 down.
constexpr double FormWidth = 1121, FormHeight = 44, FillWidth = 1064, FillHeight = 20;

Canvas Form() {
  Canvas canvas(FormWidth, FormHeight, 1);
  canvas.Fill(Outline::Box(0, 0, FormWidth, FormHeight, 9), Fade(dye::Ground, 0.86));
  DrawRim(canvas, 0, 0, FormWidth, FormHeight, 9, Rgb(0x080504), 2);
  DrawRim(canvas, 2, 2, FormWidth - 4, FormHeight - 4, 7, Rgb(0x7E6242, 0.6), 1.2);
  // Two units larger on each side than the fill: it starts at 25, 10, and the fill at 27, 12 lies
  // in its middle.
  DrawBarGround(canvas, 25, 10, FillWidth + 4, FillHeight + 4, 5);
  return canvas;
}

Canvas Gauge() {
  Canvas canvas(FillWidth, FillHeight, 1);
  DrawFill(canvas, 0, 0, FillWidth, FillHeight, BarFill::Work, 4);
  return canvas;
}

Canvas Caption() {
  Canvas canvas(320, 48, 1);
  canvas.Text("The vale awakes", 160, 24,
              {.Size = 30, .At = Align::Centre, .Bold = true, .Outline = 1.6});
  return canvas;
}

}  // namespace

Paintings LoadingPictures() {
  constexpr std::pair<const char*, Hour> Pictures[] = {{"loading_default", Hour::Evening},
                                                       {"loading_china_3", Hour::Morning},
                                                       {"loading_europe_1", Hour::Noon},
                                                       {"loading_europe_2", Hour::Night}};
  std::vector<std::future<Canvas>> vales;
  for (const auto& [name, hour] : Pictures)
    vales.push_back(std::async(std::launch::async, PaintVale, hour));
  Paintings paintings;
  // get waits for its vale and passes on an exception thrown while painting it.
  for (std::size_t i = 0; i < vales.size(); ++i)
    paintings.push_back({Folder + Pictures[i].first, vales[i].get(), PictureCode::Blocks});
  Canvas rebirth(960, 480, 1);
  // back() is still the night vale here; a picture pushed before this line would be taken instead.
  rebirth.Draw(paintings.back().Picture, 0, 0, 960, 480);
  rebirth.Fill(Outline::Box(0, 0, 960, 480), Rgb(0x3A1420, 0.4));
  paintings.push_back({Folder + "loading_rebirth", std::move(rebirth), PictureCode::Blocks});
  paintings.push_back({Folder + "loading_form", Form()});
  paintings.push_back({Folder + "gauge_loading", Gauge()});
  paintings.push_back({Folder + "nowloading", Caption()});
  return paintings;
}

}  // namespace sample
