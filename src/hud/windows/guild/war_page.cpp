/*
 * Shows the running wars with the time that is left of them, and below them, for a guild's master,
 * a form for declaring another. `Show` takes over the wars after a change; the terms of the form
 * live apart from them and stay as written until `Forget`. The form's fields write straight into
 * those terms, except the stake, which comes back later from the gold box. The buttons pass the
 * terms or the chosen guild's number on to the callbacks.
 */
#include "hud/windows/guild/war_page.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "hud/hud_kit.h"
#include "hud/kit/button_column.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/own_character.h"
#include "rules/guild_relations.h"
#include "rules/guilds.h"
#include "rules/laid_out.h"

namespace hud {

using engine::Align;
using engine::Rect;

WarPage::WarPage(engine::CallbackOwner& window, HudKit& kit, Form& form)
    : Declare(window, "War.Declare"),
      GiveUp(window, "War.GiveUp"),
      Now(window, "War.Now"),
      kit_(kit),
      skin_(kit.Skin()),
      form_(form) {
  // A war whose end has passed stays at zero until the next `Show` takes it out. The countdown is
  // a temporary text, so it is copied into a string before the cell keeps it.
  list_.Fill = [this](int row, ListRow& made) {
    const net::GuildWar& war = wars_[static_cast<std::size_t>(row)];
    made.Cells = {
        ListCell(war.Name, ink::Bad),
        ListCell(std::string(std::string_view(CountdownText(std::max(0.0, war.Ends - Now())))),
                 ink::Saffron)};
  };
}

void WarPage::Show(const net::GuildInfo& guild) {
  ++revision_;
  wars_ = guild.WarOpponents;
  list_.Columns = {
      {.Label = std::string(skin_.Word("At war with")), .Share = 1.4f, .Before = {}},
      {.Label = std::string(skin_.Word("Time left")), .At = Align::MiddleRight, .Before = {}}};
  list_.Empty = skin_.Word("Your guild is at peace.");
  // The only one is the one that is meant.
  const auto chosen = wars_.size() == 1
                          ? wars_.begin()
                          : std::ranges::find(wars_, chosen_, &net::GuildWar::GuildId);
  // Among several wars the earlier choice holds as long as that war is there. With wars against 4
  // and 8 and 8 chosen, row 1 is marked; when the one against 4 ends, 8 is alone and row 0.
  // Without wars, begin and end are the same, which gives 0 and -1.
  chosen_ = chosen == wars_.end() ? 0 : chosen->GuildId;
  list_.Selected = chosen_ == 0 ? -1 : static_cast<int>(chosen - wars_.begin());
}

void WarPage::Draw(engine::Gui& gui, Rect at, bool master) {
  constexpr int Fields = 3;
  // Whoever is not the master gets no form, and the list takes its height.
  const float form = master ? Fields * FormRowHeight : 0;
  // Each second is another state: what is left of them goes on.
  constexpr std::uint64_t Seconds = 10'000'000'000;
  // Without wars nothing counts down, so the clock is left out and the list's state stays the same
  // from second to second.
  const auto second = wars_.empty() ? 0 : static_cast<std::uint64_t>(std::max(0.0, Now()));
  // Revision and second share one number without mixing: revision 3 at second 1,700,000,000 gives
  // 31,700,000,000. The remainder keeps a second from running over into the next revision.
  const auto touched =
      list_.Draw(gui, skin_, "wars", {at.x, at.y, at.width, at.height - form},
                 static_cast<int>(wars_.size()), revision_ * Seconds + second % Seconds);
  if (touched.Did == ListView::Act::Chosen)
    chosen_ = wars_[static_cast<std::size_t>(touched.Row)].GuildId;
  if (master) DrawForm(gui, {at.x, at.Bottom() - form, at.width, form});
}

void WarPage::DrawForm(engine::Gui& gui, Rect at) {
  Rect row{at.x, at.y, at.width, FormRowHeight};
  form_.TextLine(gui, "guild", row, skin_.Word("Guild"), terms_.Guild, rules::LongestGuildName);
  row.y += FormRowHeight;
  form_.Slider(gui, "hours", row, skin_.Word("Hours"), terms_.Hours,
               {.Least = 1, .Greatest = static_cast<int>(rules::LongestWar)});
  row.y += FormRowHeight;
  // The stake has no field of its own kind in the form, so its row is laid out by hand with the
  // form's share for labels, in line with the rows above.
  const float left = row.width * form_.LabelShare;
  DrawText(gui, {row.x + 10, row.y, left - 10, row.height}, skin_.Word("Stake"));
  const Rect button{row.x + left, row.y + 5, row.width - left - 10, row.height - 10};
  // The view of the short text is good to the end of this condition, which is long enough for the
  // button to draw it.
  if (DrawButton(gui, skin_, "stake", button,
                 terms_.Stake == 0 ? skin_.Word("No stake")
                                   : std::string_view(ShortText(
                                         "{} {}", std::string_view(GroupedNumber(terms_.Stake)),
                                         skin_.TextOr("SN_ITEM_ETC_GOLD_01", "Gold"))),
                 {.TextSize = text_size::Note}))
    AskStake();
}

void WarPage::AskStake() {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // The offer is bounded by the gold that is free and by the highest stake, whichever is less;
  // while the own character is unknown it is 0. The answer comes after this method has returned,
  // so the page has to outlive the box's question.
  const std::uint64_t most = own ? std::min(rules::FreeGold(*own), rules::HighestStake) : 0;
  kit_.StoreBox->AskGold(GoldAmountBox::Mode::Offer, static_cast<std::int64_t>(most),
                         [this](std::int64_t stake) { terms_.Stake = stake; });
}

// A name of blanks alone does not enable the declaration. Pressing it leaves the terms in the
// form, as they are passed on for reading and not taken out.
void WarPage::DrawButtons(engine::Gui& gui, Rect at, Dye dye, std::size_t places, bool master) {
  const std::array buttons{
      ColumnButton{"Declare war", master && !engine::Trim(terms_.Guild).empty(),
                   [this] { Declare(terms_); }},
      ColumnButton{"Give up", master && chosen_ != 0,
                   [this, chosen = chosen_] { GiveUp(chosen); }}};
  DrawButtonColumn(gui, skin_, at, dye, buttons, places);
}

}  // namespace hud
