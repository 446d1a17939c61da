/*
 * Presses the buttons of the guild window as its member may, and expects the request that fits.
 * PressGuild does one thing per call: it opens the page of members, or chooses a row, or taps a
 * button that May allows and lets GoOn play what follows. The questions are answered in steps
 * given to Then, which return false to be tried again and true when they are done or have nothing
 * left to do. The guild may change between steps, so they keep a member's number, not a pointer,
 * and look him up again.
 */
#include <fmt/format.h>

#include "dice/asking.h"
#include "dice/deeds.h"
#include "hud/kit/post_name.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/guild/guild_window.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"

namespace dice {
namespace {

using net::GuildMember;
using enum net::GuildPost;

// In their order in the window.
enum Button : std::uint64_t { Invite, Nickname, Post, Elect, Expel, Notice, Donate, Leave };

// As the game explains its posts to the player.
bool May(Button button, const GuildMember& self, const GuildMember& whom) {
  const bool leads = self.Authority == Master, helps = leads || self.Authority == Deputy;
  switch (button) {
    case Nickname:
    case Notice:
      return helps;
    case Post:
      return leads && whom.Authority != Master;
    case Elect:
      return leads && whom.Number != self.Number;
    case Expel:
      // A deputy may expel members without a post, but not a Smith, say. The master may expel
      // those with a post too, though not himself.
      return helps && whom.Number != self.Number && whom.Authority != Master &&
             (leads || whom.Authority == None);
    case Leave:
      return !leads;
    default:
      // Invite and Donate end up here, open to whoever is in the guild.
      return true;
  }
}

const GuildMember* Find(Player& player, std::uint32_t number) {
  const auto& members = player.Own().Guild->Members;
  const auto found = std::ranges::find(members, number, &GuildMember::Number);
  // Points into the member list, so it is good only until that list changes; null tells that the
  // member is gone.
  return found == members.end() ? nullptr : &*found;
}

// Whether it may still be done: others change the guild too.
auto StillMay(Button button, std::uint32_t number) {
  // Holds the button and the number by value and looks up both members at each call. Once either
  // has left, the answer is false, even for Leave, which doesn't concern the other one.
  return [=](Player& then) {
    const GuildMember *self = net::OwnMembership(then.Own()), *whom = Find(then, number);
    return self && whom && May(button, *self, *whom);
  };
}

void WriteNickname(Player& player, std::uint32_t number) {
  const auto may = StillMay(Nickname, number);
  player.Then("He is asked for a nickname", [=](Player& then) {
    hud::QuestionBoxes& boxes = then.Hud().Questions;
    // The order counts: a lost right ends the step, or it would wait for a box that may not come;
    // a closed box means to wait; a box without fields is another question and is left alone.
    if (!may(then)) return true;
    if (!boxes.IsOpen()) return false;
    if (boxes.Shown().Fields.empty()) return true;
    const std::string before = boxes.Shown().Fields[0].Text;
    then.Type(*then.Any(std::array{"Ox", "Red", "Elk"}));
    then.Then("What he types is his nickname", [=, at = then.Sees.Now()](Player& last) {
      hud::QuestionBoxes& box = last.Hud().Questions;
      if (!box.IsOpen() || box.Shown().Fields.empty()) return true;
      const std::string written = box.Shown().Fields[0].Text;
      // What he types takes a moment to arrive. Judged at once, the field would still hold the old
      // text and look as if it had no room.
      if (last.Sees.Now() - at < 0.5) return false;
      if (written == before) return true;  // there was no room for more
      box.Confirm();
      SayYesAndAsk<net::GrantNickname>(
          last, "He gives the nickname " + written,
          [=](const net::GrantNickname& ask) {
            return ask.Member == number && ask.Nickname == written;
          },
          may);
      return true;
    });
    return true;
  });
}

void ChoosePost(Player& player, std::uint32_t number) {
  const auto may = StillMay(Post, number);
  player.Then("He is asked which post it shall be", [=](Player& then) {
    hud::QuestionBoxes& boxes = then.Hud().Questions;
    if (!may(then)) return true;
    if (!boxes.IsOpen()) return false;
    if (boxes.Shown().Choices.empty()) return true;
    // Master is missing on purpose of the rules: that post passes on by Elect.
    constexpr net::GuildPost Posts[] = {None, Deputy, Commander, Smith, Trainer};
    const net::GuildPost post = *then.Any(Posts);
    const auto word = hud::NameOfPost(post);
    const std::string text(then.Hud().Skin().Word(word.empty() ? "No post" : word));
    const auto& choices = boxes.Shown().Choices;
    const auto row = std::ranges::find(choices, text, &hud::GameMessageBox::Choice::Text);
    // The place in the list is the control's number, 2 for the third choice. If no text matches,
    // it equals the number of choices, and the check below ends the step before it is used.
    const auto at = static_cast<std::uint64_t>(row - choices.begin());
    // It can be touched from the next frame on.
    if (row == choices.end() || !row->Enabled) return true;
    then.Then("He can choose a post", [=, from = then.Sees.Now()](Player& last) {
      if (!may(last) || !last.Hud().Questions.IsOpen()) return true;
      // A tap that fails is tried again for a second: after 0.4 s the step returns false, after
      // 1.1 s it gives up.
      if (!last.TapControl({"choice", at})) return last.Sees.Now() - from > 1;
      // There is something to expect only once the tap has worked. The request must hold this one
      // member and nobody else.
      last.Sees.ExpectAsk<net::SetPositions>(
          "He makes him " + text, [=](const net::SetPositions& ask) {
            return ask.Positions.size() == 1 && ask.Positions[0].Member == number &&
                   ask.Positions[0].Authority == post;
          });
      return true;
    });
    return true;
  });
}

void WriteNotice(Player& player) {
  player.Then("He is asked for a notice", [](Player& then) {
    hud::QuestionBoxes& boxes = then.Hud().Questions;
    if (!then.Own().Guild->InGuild) return true;
    if (!boxes.IsOpen()) return false;
    if (boxes.Shown().Fields.size() != 2) return true;
    then.Type(*then.Any(std::array{"a", "b", "c"}));
    then.Then("He has written a notice", [at = then.Sees.Now()](Player& last) {
      hud::QuestionBoxes& box = last.Hud().Questions;
      if (!box.IsOpen() || box.Shown().Fields.size() != 2) return true;
      if (last.Sees.Now() - at < 0.5) return false;
      // Title and text are copied out of the box before Confirm, which may close it.
      last.Sees.ExpectAsk<net::SetGuildNotice>(
          "All read his notice",
          [title = box.Shown().Fields[0].Text, text = box.Shown().Fields[1].Text](const auto& ask) {
            return ask.Title == title && ask.Text == text;
          });
      box.Confirm();
      return true;
    });
    return true;
  });
}

void GivePoints(Player& player) {
  if (player.Own().GuildPointBalance == 0) return;
  player.Then("He is asked how many points he gives", [](Player& then) {
    hud::StoreAmountBox& box = *then.Hud().StoreBox;
    if (!then.Own().Guild->InGuild) return true;
    if (!box.Open) return false;
    box.FillAmounts(0, 7);
    then.Sees.ExpectAsk<net::DonateGuildPoints>(
        "He gives his guild some points",
        [most = then.Own().GuildPointBalance](const net::DonateGuildPoints& ask) {
          // More than 0, and at most the smaller of 7 and his balance: with 3 points 1 to 3 will
          // pass, with 50 points 1 to 7.
          return ask.Amount > 0 && ask.Amount <= std::min(7u, most);
        });
    box.ConfirmAmount();
    return true;
  });
}

void GoOn(Player& player, Button button, const GuildMember& whom) {
  // The steps run after this call, when whom may be gone, so the number and the name are copied
  // for them.
  const std::uint32_t number = whom.Number;
  const auto may = StillMay(button, number);
  switch (button) {
    case Nickname:
      return WriteNickname(player, number);
    case Post:
      return ChoosePost(player, number);
    case Elect:
      return SayYesAndAsk<net::PassMaster>(
          player, "He makes " + whom.Name + " master",
          [number](const net::PassMaster& ask) { return ask.Member == number; }, may);
    case Expel:
      // This request carries the member's name, where the others about a member carry his number.
      return SayYesAndAsk<net::ExpelFromGuild>(
          player, "He expels " + whom.Name,
          [name = whom.Name](const net::ExpelFromGuild& ask) { return ask.Name == name; }, may);
    case Notice:
      return WriteNotice(player);
    case Donate:
      return GivePoints(player);
    case Leave:
      return SayYesAndAsk<net::LeaveGuild>(
          player, "He leaves his guild", [](const auto&) { return true; }, may);
    default:
      return;
  }
}

// By the window: a member, then a button that his post allows him.
bool PressGuild(Player& player) {
  const GuildMember* self = net::OwnMembership(player.Own());
  if (!player.Hud().Guild || !self || player.Hud().Questions.IsOpen() || !player.HasFreeHands())
    return false;
  const auto& members = player.Own().Guild->Members;
  if (members.size() < 2) return false;
  hud::GuildWindow& window = *player.Hud().Guild;
  // Opening the window and turning to the page take up this call; a later one finds both done and
  // goes on.
  if (!window.Open || window.Page != hud::GuildWindow::People) {
    player.Hud().OpenWindowByName("Guild");
    window.Page = hud::GuildWindow::People;
    return true;
  }
  const GuildMember* whom = Find(player, window.Chosen());
  // With nobody or himself chosen he picks a row first; with another chosen, one time in five. So
  // the buttons below are pressed with somebody else chosen.
  if (!whom || player.OneIn(whom == self ? 1 : 5)) {
    const GuildMember* other = player.Any(members);
    const auto row = static_cast<std::uint64_t>(other - members.data());
    if (!player.TapControl(engine::GuiId("row", row).In(engine::GuiId("members").In("Guild"))))
      return false;
    player.With = other->Name;
    // Done when the window shows the choice, but also when the member has left or a question is
    // open, since the choice may never come then.
    player.Then("He chooses " + other->Name, [number = other->Number](Player& then) {
      return then.Hud().Guild->Chosen() == number || !Find(then, number) ||
             then.Hud().Questions.IsOpen();
    });
    return true;
  }
  // Nickname and Post stand here twice, so each comes up in two of nine draws. Invite isn't drawn.
  constexpr Button Buttons[] = {Nickname, Nickname, Post,   Post, Elect,
                                Expel,    Notice,   Donate, Leave};
  const Button button = *player.Any(Buttons);
  if (!May(button, *self, *whom)) return false;
  // The enum's value is the control's number, so Nickname taps number 1. Moving an entry of the
  // enum would press another button.
  if (!player.TapControl(engine::GuiId("do", button).In("Guild"))) return false;
  player.With = fmt::format("button {} for {}", static_cast<int>(button), whom->Name);
  GoOn(player, button, *whom);
  return true;
}

constexpr Deed Rows[] = {{"press the guild's buttons", 40, PressGuild}};

}  // namespace

std::span<const Deed> GuildButtonDeeds() {
  return Rows;
}

}  // namespace dice
