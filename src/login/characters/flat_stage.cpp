/*
 * Shows the login stage as a picture with a grid of character cards over it. The list is copied
 * in, and each repaint works out the largest grid that fits, draws the cards and notes where they
 * landed on the screen. Taps are tested against those noted places, so they follow the last
 * repaint and not the list itself.
 */
#include "login/characters/flat_stage.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "hud/kit/backdrop.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace login {
namespace {

using engine::Align;
using engine::Rect;
using engine::Vec2;

// Everything inside a card is measured in these units. The gaps between cards are not scaled along
// with them.
constexpr Vec2 kCard{236, 348};  // what a card is drawn for; it is scaled into its place
constexpr float kGap = 18, kLargest = 1.25f;
constexpr Vec2 kShownPart{0.36f, 0.5f};  // upright screens show the town

// Columns and scale that make the cards as large as they can be.
struct Grid {
  int Columns = 1;
  float Scale = 0;

  // Tries each number of columns and keeps the largest scale; on a tie the fewer columns stay.
  // Four cards in 1000 x 800: one column gives 0.54, two give 1.12, three again 1.12 and four
  // 1.00, so two win. Without room for any card the scale stays 0.
  static Grid For(int count, const Rect& free) {
    Grid best;
    for (int columns = 1; columns <= std::max(count, 1); ++columns) {
      const int rows = (count + columns - 1) / columns;
      const float wide = (free.width - kGap * static_cast<float>(columns - 1)) /
                         (static_cast<float>(columns) * kCard.x);
      const float high = (free.height - kGap * static_cast<float>(rows - 1)) /
                         (static_cast<float>(rows) * kCard.y);
      const float scale = std::min({wide, high, kLargest});
      if (scale > best.Scale) best = {columns, scale};
    }
    return best;
  }
};

}  // namespace

void FlatStage::ShowCharacterSelect(std::span<const net::CharacterEntry> characters) {
  // The same one stays chosen when only the list has changed.
  const std::string chosen =
      selecting_ && selected_ >= 0 && static_cast<std::size_t>(selected_) < characters_.size()
          ? characters_[static_cast<std::size_t>(selected_)].Name
          : std::string();
  // The chosen name had to be copied before this, since the old entries are overwritten here.
  // Indices may shift with the new list, so the name is searched again; if it is gone, nobody is
  // chosen.
  characters_.assign(characters.begin(), characters.end());
  selecting_ = true;
  selected_ = -1;
  for (std::size_t i = 0; i < characters_.size(); ++i)
    if (characters_[i].Name == chosen) selected_ = static_cast<int>(i);
}

// The places go too, or a tap before the next repaint would still hit a card.
void FlatStage::LeaveCharacterSelect() {
  selecting_ = false;
  selected_ = -1;
  characters_.clear();
  cards_.clear();
}

int FlatStage::CharacterAt(Vec2 point) const {
  for (std::size_t i = 0; i < cards_.size(); ++i)
    if (cards_[i].Contains(point)) return static_cast<int>(i);
  return -1;
}

void FlatStage::DrawBehind(engine::Gui& gui, Rect free) {
  // Other passes leave `cards_` alone, so taps that come between repaints still find their card.
  if (!gui.Repainting()) return;
  {
    const auto pixels = gui.Pixels();
    const Vec2 size = gui.ScreenSize();
    const Rect all{0, 0, size.x, size.y};
    gui.Fill(all, hud::ink::Sunk);
    hud::DrawBackdrop(gui, skin_.Picture(hud::LoadingPictureOf(engine::LocalTime().tm_hour)), all,
                      kShownPart);
    if (selecting_) gui.Fill(all, hud::ink::Sunk.WithAlpha(0.5f));
  }
  cards_.clear();
  if (!selecting_ || characters_.empty()) return;
  const int count = static_cast<int>(characters_.size());
  const Grid grid = Grid::For(count, free);
  const Vec2 size = kCard * grid.Scale;
  const int rows = (count + grid.Columns - 1) / grid.Columns;
  // Each row brings a gap with it, and the one after the last row is taken off again. The widths
  // below do the same.
  const float high = static_cast<float>(rows) * (size.y + kGap) - kGap;
  for (int i = 0; i < count; ++i) {
    const int row = i / grid.Columns;
    // Each row is centred by its own count. Five cards in three columns leave 5 - 3 = 2 for the
    // second row, and these sit in the middle.
    const int inRow = std::min(grid.Columns, count - row * grid.Columns);
    const float wide = static_cast<float>(inRow) * (size.x + kGap) - kGap;
    const Rect at{
        free.Center().x - wide / 2 + static_cast<float>(i % grid.Columns) * (size.x + kGap),
        free.Center().y - high / 2 + static_cast<float>(row) * (size.y + kGap), size.x, size.y};
    // Taken before the move and the scale below, because `at` is given in the coordinates that
    // hold until then. One place is added for each character, in order, so its index is the
    // character's.
    cards_.push_back(gui.ToScreen(at));
    // Both guards are named so that they last until the card is drawn.
    const auto moved = gui.Move({at.x, at.y});
    const auto scaled = gui.Scale(grid.Scale);
    DrawCard(gui, {0, 0, kCard.x, kCard.y}, static_cast<std::size_t>(i));
  }
}

// Draws in the unscaled units of `kCard`; the caller has already moved and scaled the gui.
void FlatStage::DrawCard(engine::Gui& gui, Rect at, std::size_t index) const {
  const net::CharacterEntry& character = characters_[index];
  const bool chosen = static_cast<int>(index) == selected_;
  hud::DrawGround(gui, skin_, at);
  skin_.DrawStrip(gui, chosen ? hud::Dye::Madder : hud::Dye::Walnut, at);
  hud::DrawText(gui, {at.x + 10, at.y + 1, at.width - 20, 32}, character.Name,
                {.Size = hud::text_size::Title,
                 .At = Align::MiddleCenter,
                 .Bold = true,
                 .Effect = engine::GuiStyle::TextEffect::Shadow});
  if (chosen) gui.Box(at.Grown(1.5f), {.line = hud::ink::Saffron, .lineWidth = 2.5f, .radius = 7});

  // A figure between what it wears.
  constexpr float Side = 46, Top = 56, Step = 54;
  const Rect figure{at.Center().x - 52, at.y + Top + 2, 104, 156};
  gui.Box({figure.x - 4, figure.y - 4, figure.width + 8, figure.height + 8},
          {.fill = hud::ink::Sunk.WithAlpha(0.55f), .radius = 6});
  skin_.Draw(gui, "interface/ifcommon/com_re_avatar", figure,
             {.color = engine::Color{1, 1, 1, chosen ? 1 : 0.8f}});
  constexpr std::size_t Places = 8;
  // Places without a worn item are drawn empty, and items past the eighth are not drawn.
  for (std::size_t i = 0; i < Places; ++i) {
    hud::SlotItem item;
    if (i < character.Worn.size())
      item = {.RefId = character.Worn[i].RefId, .Plus = character.Worn[i].Plus};
    // The first six alternate left and right in three rows, the last two stand side by side below
    // the figure. Place 3 lands at x 236 - 10 - 46 = 180, y 56 + 54 = 110; place 6 at x 69 and
    // place 7 at x 121, both at y 224.
    const Vec2 place =
        i < 6 ? Vec2(i % 2 == 0 ? 10 : at.width - 10 - Side, Top + Step * static_cast<float>(i / 2))
              : Vec2(at.Center().x - Side - 3 + (i == 7 ? Side + 6 : 0), Top + Step * 3 + 6);
    hud::DrawSlot(gui, skin_, {at.x + place.x, at.y + place.y, Side, Side}, item);
  }
  char level[16];
  // No closing zero is written, so the text takes its length from `end.size`.
  const auto end = fmt::format_to_n(level, sizeof level, "Lv {}", character.Level);
  hud::DrawText(gui, {at.x, at.Bottom() - 74, at.width, 28}, {level, end.size},
                {.Size = hud::text_size::Heading,
                 .Ink = hud::ink::Rare,
                 .At = Align::MiddleCenter,
                 .Bold = true});
  const std::string_view note = character.Deleting ? skin_.TextOr("UIO_MSG_CHAR_DEL_WND", "")
                                                   : std::string_view(character.GuildName);
  hud::DrawText(gui, {at.x + 10, at.Bottom() - 42, at.width - 20, 26}, note,
                {.Size = hud::text_size::Note,
                 .Ink = character.Deleting ? hud::ink::Bad : hud::ink::Second,
                 .At = Align::MiddleCenter});
}

}  // namespace login
