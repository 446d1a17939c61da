/*
 * Paints the stall's earnings for the sleep screen: two totals, a separator, and below them one
 * row for each sale that still fits. The totals are read from the journal at each repaint, while
 * the rows are formatted once into `lines_` and kept until the sales log or the language changes.
 * Drawing calls the rebuild itself, so a caller needs nothing but `DrawSalesTab`.
 */
#include "automation/powersave/sales_tab.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "automation/powersave/sleep_journal.h"
#include "automation/powersave/sleep_numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"

namespace automation {

using engine::Align;
using engine::Rect;

void SalesTab::RebuildSalesLines(const gamedata::GameDataContext& data,
                                 const SleepJournal& journal) {
  const auto& sales = journal.SalesLog.Entries;
  // Both must match: a new sale changes the revision, and another language changes the generation,
  // since the kept rows hold finished text.
  if (revision_ == sales.Revision() && language_ == data.Generation()) return;
  revision_ = sales.Revision();
  language_ = data.Generation();
  lines_.clear();
  for (const SleepSale& sale : sales) {
    const std::string what =
        gamedata::FormatGameText(data.LookUpText("TVM_SLEEP_SOLD_TO"),
                                 {journal.NameOfThing(sale.Thing), sale.Count, sale.Buyer});
    const hud::ShortText gold = SignedNumber(WholeGold(sale.Gold));
    // A row shows one currency: a sale with 5 silk reads "+5 Silk", whatever its gold, and `Silk`
    // later picks the colour.
    lines_.push_back(
        {.Left = fmt::format("{}  {}", std::string_view(TimeOfDay(sale.Time)), what),
         .Right = sale.Silk == 0
                      ? std::string(std::string_view(gold))
                      : fmt::format("+{} Silk", std::string_view(hud::GroupedNumber(sale.Silk))),
         .Silk = sale.Silk != 0});
  }
}

void SalesTab::DrawSalesTab(const SleepPainter& paint, const gamedata::GameDataContext& data,
                            const SleepJournal& journal) {
  // The rows start 0.095 below the top, which leaves room for the totals at 0 and 0.04 and the
  // separator at 0.085.
  constexpr float Lines = night::Top + 0.095f, Share = 0.72f;
  if (!paint.Gui.Repainting()) return;
  RebuildSalesLines(data, journal);
  paint.DrawLabelValueRow(night::Left, night::Top, night::Width,
                          data.LookUpText("TVM_SLEEP_STALL_GOLD"),
                          SignedNumber(WholeGold(journal.SalesLog.GoldTotal)), night::Gold);
  paint.DrawLabelValueRow(night::Left, night::Top + 0.04f, night::Width,
                          data.LookUpText("TVM_SLEEP_SILK_EARNED"),
                          SignedNumber(journal.SalesLog.SilkTotal), night::Sky);
  paint.DrawSeparator(night::Left, Lines - 0.01f, night::Width);
  if (lines_.empty())
    return paint.Text(paint.ScreenRect(night::Left, Lines, night::Width, 0.04f),
                      data.LookUpText("TVM_SLEEP_NO_SALES"), 0.025f,
                      {night::Dim, false, Align::MiddleLeft});
  float y = Lines;
  for (const Line& line : lines_) {
    // A row that would cross the bottom ends the list, as nothing here scrolls.
    if (y + night::LineHeight > night::Bottom) return;
    const Rect at = paint.ScreenRect(night::Left, y, night::Width, night::LineHeight);
    paint.Text({at.x, at.y, Share * at.width, at.height}, line.Left, 0.021f,
               {night::Button, false, Align::MiddleLeft});
    paint.Text({at.x + Share * at.width, at.y, (1 - Share) * at.width, at.height}, line.Right,
               0.021f, {line.Silk ? night::Sky : night::Gold, true, Align::MiddleRight});
    y += night::LineHeight;
  }
}

}  // namespace automation
