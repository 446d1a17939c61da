/*
 * Edits the automatic party settings in the draft: the list of friends on the left, and on the
 * right whether he forms a party, whose invitations he takes, whether he invites and who leads.
 * The choices for the leader are built from the friends and are made again when the names or the
 * leader differ from the copies kept here. AskRows spoils those copies to force the same.
 */
#include "automation/window/party_page.h"

#include <algorithm>
#include <array>

#include "automation/hunt/hunt_world.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

// SetView picks a drop-down by its place in here, so the order counts as much as the names.
constexpr std::array<std::string_view, 2> Lists{"accept", "leader"};

}  // namespace

AutoPartyPage::AutoPartyPage(const HuntPageParts& parts, const HuntWorld& world)
    : HuntPage(parts), names_(parts) {
  // Asked at the press of the button, so the people are those near at that moment. The world is
  // held by reference and must outlive the page.
  names_.Near = [&world] { return world.PeopleNear(); };
  names_.Asks = "Who belongs to the party?";
  names_.Empty = "Put your friends here.";
}

void AutoPartyPage::AskRows() {
  names_.Changed();
  // A lone line break stands for no real list, so DrawLeader finds a difference and fetches the
  // own name and the words again.
  led_ = {"\n"};  // made anew
}

void AutoPartyPage::DrawLeader(engine::Gui& gui, Rect at) {
  AutoPartySettings& party = parts_.Draft.AutoParty;
  if (led_ != party.Names || leader_ != party.Leader) {
    led_ = party.Names;
    leader_ = party.Leader;
    std::vector<std::string> words{std::string(Word("Anybody"))};
    const net::OwnCharacterState* own = parts_.Kit.OwnCharacter();
    // Without a character an empty word holds place 1, so the friends start at place 2 either way.
    words.push_back(own ? own->Name : std::string());
    words.insert(words.end(), led_.begin(), led_.end());
    // Also whoever has gone from the list: until another one is chosen, nobody else may lead.
    if (!leader_.empty() && std::ranges::find(words, leader_) == words.end())
      words.push_back(leader_);
    leaders_.Set(std::move(words));
  }
  const auto words = leaders_.Words();
  // No leader means "Anybody" at place 0. It is tested first, since a search for an empty name
  // could hit the empty own name at place 1.
  const auto found = party.Leader.empty() ? words.begin() : std::ranges::find(words, party.Leader);
  int chosen = found == words.end() ? -1 : static_cast<int>(found - words.begin());
  if (parts_.Form.DropDown(gui, Lists[1], at, Word("Who leads"), words, chosen))
    party.Leader = chosen == 0 ? std::string_view() : words[static_cast<std::size_t>(chosen)];
}

void AutoPartyPage::Draw(engine::Gui& gui, Rect at) {
  constexpr std::size_t Most = 16;
  constexpr float Gap = 20;
  AutoPartySettings& party = parts_.Draft.AutoParty;
  const float half = (at.width - Gap) / 2;
  names_.Draw(gui, {at.x, at.y, half, at.height}, party.Names, Most);
  Rect row{at.x + half + Gap, at.y, half, FormRowHeight};
  // Hands out the current row and moves on by one, so the order of the calls below is the order on
  // the screen.
  const auto next = [&row] {
    const Rect place = row;
    row.y += FormRowHeight;
    return place;
  };
  hud::DrawText(gui, {row.x + 10, at.Bottom() - 60, row.width - 20, 56},
                Word("He leaves no party, and expels nobody."),
                {.Size = hud::text_size::Note, .Ink = hud::ink::Hint, .Wrap = true});
  parts_.Form.Check(gui, "on", next(), Word("Forms a party by himself"), party.On);
  // Set after the main switch is drawn, so that one keeps its full strength while the rows below
  // it fade.
  const auto faint = gui.Opacity(party.On ? 1 : 0.6f);
  const std::array from{Word("Nobody"), Word("Those on the list"), Word("Everybody")};
  parts_.Form.DropDown(gui, Lists[0], next(), Word("Joins"), from, party.AcceptFrom);
  parts_.Form.Check(gui, "invite", next(), Word("Invites those on the list"), party.InviteNames);
  DrawLeader(gui, next());
}

bool AutoPartyPage::SetView(std::string_view key, int value) {
  // An empty list gives -1, which leaves -1 as the sole selection possible. Scrolling needs the
  // lower bound of 0 again, because std::clamp must not get an upper limit below its lower one.
  const int last = static_cast<int>(parts_.Draft.AutoParty.Names.size()) - 1;
  if (key == "apSel") {
    names_.Rows.Selected = std::clamp(value, -1, last);
  } else if (key == "apListFirst") {
    names_.Rows.ScrollTo(std::clamp(value, 0, std::max(0, last)));
  } else if (key == "apCombo") {
    open_ = std::clamp(value, -1, static_cast<int>(Lists.size()) - 1);
    // -1 can't index the array, so it goes out with the first key.
    Unfold(Lists[static_cast<std::size_t>(std::max(0, open_))], open_);
  } else {
    return false;
  }
  return true;
}

}  // namespace automation
