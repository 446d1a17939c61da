/*
 * Lists the guilds of a union, keeps one of them chosen and offers the buttons that act on the
 * union. `Show` copies what the page needs of the guild's record, and drawing works from that copy
 * until the next `Show`. The choice is held as a guild's number instead of a row, so that it
 * survives a list that comes back in another order. The buttons do nothing themselves: they hand
 * over to the callbacks, which the window's owner fills.
 */
#include "hud/windows/guild/union_page.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "hud/kit/button_column.h"
#include "hud/kit/texts.h"
#include "rules/guild_relations.h"

namespace hud {

using engine::Align;
using engine::Rect;

UnionPage::UnionPage(engine::CallbackOwner& window, const SkinPainter& skin)
    : Invite(window, "Union.Invite"),
      Leave(window, "Union.Leave"),
      Expel(window, "Union.Expel"),
      skin_(skin) {
  // Reads the copy, so `row` has to lie below the count that `Draw` gives to the list. The
  // master's ink goes by position: row 0 stands out, whichever guild it holds.
  list_.Fill = [this](int row, ListRow& made) {
    const net::UnionGuild& one = guild_.UnionGuilds[static_cast<std::size_t>(row)];
    made.Cells = {ListCell(one.Name, one.GuildId == guild_.GuildId ? ink::Rare : ink::Linen),
                  ListCell(std::to_string(one.Level), ink::Second),
                  ListCell(std::to_string(one.Members), ink::Second),
                  ListCell(one.Master, row == 0 ? ink::Saffron : ink::Linen)};
  };
}

void UnionPage::Show(const net::GuildInfo& guild) {
  // Goes to the list with each drawing, as the sign that its rows are others than before.
  ++revision_;
  guild_ = {.InGuild = guild.InGuild,
            .GuildId = guild.GuildId,
            .UnionName = guild.UnionName,
            .UnionGuilds = guild.UnionGuilds};
  const auto column = [this](std::string_view word, float share, Align at) {
    return ListColumn{
        .Label = std::string(skin_.Word(word)), .Share = share, .At = at, .Before = {}};
  };
  list_.Columns = {
      column("Guild", 1.3f, Align::MiddleLeft), column("Level", 0.7f, Align::MiddleCenter),
      column("Members", 0.9f, Align::MiddleCenter), column("Master", 1.2f, Align::MiddleLeft)};
  const auto& guilds = guild_.UnionGuilds;
  const auto chosen = std::ranges::find(guilds, chosen_, &net::UnionGuild::GuildId);
  // A guild that is no longer in the union is forgotten. `chosen` is the end then, so the row may
  // be worked out just where a number is left: of the guilds 7, 9 and 12 with 9 chosen it is 1,
  // and without 9 it is -1.
  if (chosen == guilds.end()) chosen_ = 0;
  list_.Selected = chosen_ == 0 ? -1 : static_cast<int>(chosen - guilds.begin());
  head_ = fmt::format("{}: {}   {} / {}", skin_.Word("Union"), guild_.UnionName, guilds.size(),
                      rules::MostUnionGuilds);
}

void UnionPage::Draw(engine::Gui& gui, Rect at) {
  constexpr float Head = 26;
  // An empty name is what counts as being in no union, here as in `DrawButtons`.
  if (guild_.UnionName.empty()) {
    DrawText(gui, {at.x, at.Center().y - 52, at.width, 30},
             skin_.Word("Your guild is in no union."),
             {.Size = text_size::Title, .At = Align::MiddleCenter, .Bold = true});
    return DrawText(
        gui, {at.x + 24, at.Center().y - 14, at.width - 48, 80},
        skin_.Word("Its master can choose the master of another guild and ask him into one."),
        {.Size = text_size::Note, .Ink = ink::Second, .At = Align::UpperCenter, .Wrap = true});
  }
  DrawText(gui, {at.x + 12, at.y, at.width - 24, Head}, head_,
           {.Size = text_size::Note, .Ink = ink::Rare, .Bold = true});
  const auto touched =
      list_.Draw(gui, skin_, "union", {at.x, at.y + Head, at.width, at.height - Head},
                 static_cast<int>(guild_.UnionGuilds.size()), revision_);
  if (touched.Did == ListView::Act::Chosen)
    chosen_ = guild_.UnionGuilds[static_cast<std::size_t>(touched.Row)].GuildId;
}

void UnionPage::DrawButtons(engine::Gui& gui, Rect at, Dye dye, std::size_t places, bool master,
                            bool faces) {
  const bool united = !guild_.UnionName.empty();
  const bool others = chosen_ != 0 && chosen_ != guild_.GuildId;
  // An invitation does not ask for a union, as a guild without one can begin it so. `Expel` takes
  // the number by value: it means the guild that was chosen when the button was made.
  const std::array buttons{
      ColumnButton{"Invite guild", master && faces, [this] { Invite(); }},
      ColumnButton{"Expel guild", master && others && rules::LeadsUnion(guild_),
                   [this, chosen = chosen_] { Expel(chosen); }},
      ColumnButton{"Leave union", master && united, [this] { Leave(); }}};
  DrawButtonColumn(gui, skin_, at, dye, buttons, places);
}

}  // namespace hud
