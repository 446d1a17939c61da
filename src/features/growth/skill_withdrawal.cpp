/*
 * Takes learned levels back, paid for with an item. A withdrawal starts with the use of such an
 * item or with an offer from the server; both end in SetWithdrawalPotion, which opens the skills
 * window. A click there goes to Choose, the withdrawal window asks for contents and prices, and
 * SendSkillWithdraw sends the wish. The answers in OnSession then change the character. A potion_
 * other than 0 means that a withdrawal is under way, and End resets it together with the choice.
 */
#include "features/growth/skill_withdrawal.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "engine/log/app_log.h"
#include "features/growth/practice.h"
#include "features/items/item_use.h"
#include "features/npc/npc_menu.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/learning.h"
#include "rules/revival.h"
#include "rules/things.h"

namespace features {

using gamedata::SkillRow;

SkillWithdrawal::SkillWithdrawal(const Basics& basics, const Services& services)
    : basics_(basics), services_(services), window_(basics.Kit) {
  window_.Chosen = [this] { return Chosen(); };
  window_.PriceOf = [this](int level) { return PriceOf(level); };
  window_.Withdraw = [this](int level) { SendSkillWithdraw(level); };
  hud::SkillsWindow& skills = services_.Skills;
  skills.WithdrawalLine = [this] { return Line(); };
  skills.WithdrawSkill = [this](const SkillRow& skill) { Choose(skill.Id, 0); };
  skills.WithdrawMastery = [this](std::uint32_t mastery) { Choose(0, mastery); };
  services_.Use.Takers.push_back([this](const auto&, const gamedata::ObjectRow& row) {
    // A dead character can't start a withdrawal. For a fitting item nothing is sent yet: its kind
    // is remembered and the window opens, and the item is named in the wish later.
    if (!rules::TakesSkillsBack(row) || rules::IsDead(session_->OwnCharacter())) return false;
    SetWithdrawalPotion(row, Type::Potion);
    return true;
  });
  services_.Menu.Offer(net::TalkOption::SkillWithdrawal, {});
  basics.Kit.Show(window_);
}

void SkillWithdrawal::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::WithdrawalOffered>(
      [this](const net::WithdrawalOffered&) { OnSkillWithdrawal(); }));
  heard_.push_back(session.On<net::SkillsWindowFlags>([this](const net::SkillsWindowFlags& told) {
    // Both have to be 0; if one of them is still set, the withdrawal goes on.
    if (told.Skills == 0 && told.Masteries == 0) End();
  }));
  heard_.push_back(session.On<net::SkillWithdrawn>([this](const net::SkillWithdrawn& gone) {
    const SkillRow* row = basics_.Data.Data().SkillById(gone.Skill);
    if (gone.Result.Done() && row) {
      // Unlike in practice, the level is set without comparing, because here it goes down.
      rules::SetKnownLevel(session_->ChangeOwn({net::OwnPart::Skills}), basics_.Tables, *row,
                           gone.Level);
      // At level 0 the skill is no longer known, so it must leave the quick slots as well. A skill
      // that merely lost some levels stays there.
      if (gone.Level == 0) services_.Slots.ForgetSkill(*row);
    }
    Heard(gone.Result);
  }));
  heard_.push_back(session.On<net::MasteryWithdrawn>([this](const net::MasteryWithdrawn& gone) {
    net::ApplyMastery(session_->ChangeOwn({net::OwnPart::Skills}), gone);
    Heard(gone.Result);
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // The bag decides how many potions are shown as held, the other two what can be taken back and
    // at which price.
    if (changed.HasAny({net::OwnPart::Bag, net::OwnPart::Skills, net::OwnPart::Level}))
      window_.Changed();
  }));
}

void SkillWithdrawal::Tick() {
  // Closing the skills window ends the withdrawal; that is noticed here, by looking at each tick.
  if (potion_ != 0 && !services_.Skills.Open) End();
}

void SkillWithdrawal::End() {
  potion_ = skill_ = mastery_ = 0;
  window_.Open = false;
}

void SkillWithdrawal::Heard(const net::Result& answer) {
  constexpr int Learning = 8;  // the messages' category
  // Success needs no message, as the changed levels show it.
  if (!answer.Done()) basics_.Kit.ShowGameMessage(Learning, answer.Code);
}

void SkillWithdrawal::SetWithdrawalPotion(const gamedata::ObjectRow& potion, Type type) {
  potion_ = potion.Id;
  type_ = type;
  window_.Changed();
  services_.Learning.Close();  // it stands in the same place
  services_.Skills.Open = true;
}

void SkillWithdrawal::OnSkillWithdrawal() {
  const auto* row = basics_.Data.Data().ObjectByCodeName(rules::PriceOfOffer);
  engine::LogGame(fmt::format("0x3204: skill withdrawal type 2 with {} ({})", rules::PriceOfOffer,
                              row ? std::to_string(row->Id) : std::string("not in itemdata")));
  // If the item of the offer isn't in the data, the log line is all that happens: without its id
  // there is neither a price nor a wish to send.
  if (row) SetWithdrawalPotion(*row, Type::Offer);
}

int SkillWithdrawal::PotionCount() const {
  int count = 0;
  for (const net::InventoryItem& item : session_->OwnCharacter().Inventory)
    if (item.RefId == potion_) count += std::max<int>(item.Count, 1);
  return count;
}

std::string_view SkillWithdrawal::Line() {
  const gamedata::ObjectRow* potion = basics_.Data.Data().ObjectById(potion_);
  if (!potion) return {};
  // The text is kept in the member because a view of it is returned. The next call overwrites it,
  // so callers must not hold on to the view.
  line_ = gamedata::FormatGameText(basics_.Kit.Skin().Text("TVM_WITHDRAW_LINE"),
                                   {basics_.Data.LookUpText(potion->NameKey), PotionCount()});
  return line_;
}

void SkillWithdrawal::Choose(std::uint32_t skill, std::uint32_t mastery) {
  // Both are set together, with 0 for the one that isn't meant; the price and the wish rely on
  // that to tell a skill from a mastery.
  skill_ = skill;
  mastery_ = mastery;
  window_.Changed();
  window_.Open = true;
}

void SkillWithdrawal::OpenForMastery(std::uint32_t mastery) {
  Choose(0, mastery);
}

hud::SkillWithdrawalWindow::Contents SkillWithdrawal::Chosen() const {
  const gamedata::ReferenceData& data = basics_.Data.Data();
  const net::OwnCharacterState& own = session_->OwnCharacter();
  hud::SkillWithdrawalWindow::Contents contents;
  if (const gamedata::ObjectRow* potion = data.ObjectById(potion_))
    contents.Potion = basics_.Data.LookUpText(potion->NameKey);
  contents.Held = PotionCount();
  // With neither a skill nor a mastery found, the name, icon and level keep their defaults, while
  // the potion and its count are still shown.
  if (const SkillRow* skill = data.SkillById(skill_)) {
    contents.Name = basics_.Data.LookUpText(skill->NameKey);
    contents.IconPath = skill->IconPath;
    contents.Level = rules::KnownLevel(own, basics_.Tables, *skill);
  } else if (const gamedata::MasteryRow* mastery = data.Masteries->Find(mastery_)) {
    contents.Name = basics_.Data.LookUpText(mastery->NameKey);
    contents.IconPath = mastery->IconPath;
    contents.Level = rules::MasteryLevelOf(own, mastery_);
  }
  return contents;
}

// As if he had all that it costs: the window says what is missing.
hud::SkillWithdrawalWindow::Price SkillWithdrawal::PriceOf(int level) const {
  net::OwnCharacterState rich;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // What the character has learned is copied, since the price is planned from it. Gold and the
  // potion are made up, so that a lack of either doesn't turn the plan into a refusal without a
  // price.
  rich.Level = own.Level;
  rich.Skills = own.Skills;
  rich.Masteries = own.Masteries;
  rich.Gold = std::numeric_limits<std::int64_t>::max();
  const gamedata::ObjectRow* potion = basics_.Data.Data().ObjectById(potion_);
  if (!potion) return {};
  rich.Inventory = {rules::NewItem(*potion, net::FirstBagSlot)};
  const auto to = static_cast<std::uint8_t>(level);
  // Generic, because the answers for a skill and for a mastery are different types that share
  // these two fields.
  const auto price = [](const auto& back) {
    return hud::SkillWithdrawalWindow::Price{back.Points, back.Gold};
  };
  return skill_ != 0 ? price(rules::PlanAnswer(rich, basics_.Tables,
                                               net::WithdrawSkill{potion_, skill_, to}))
                     : price(rules::PlanAnswer(rich, basics_.Tables,
                                               net::WithdrawMastery{potion_, mastery_, to}));
}

void SkillWithdrawal::SendSkillWithdraw(int level) {
  // Without a potion no withdrawal is under way, so a late click sends nothing.
  if (potion_ == 0) return;
  const auto to = static_cast<std::uint8_t>(level);
  const bool mastery = mastery_ != 0;
  engine::LogGame(fmt::format("withdraw: 0x{} potion {}, {} {}, down to {} (type {}){}",
                              mastery ? "7203" : "7202", potion_, mastery ? "mastery" : "skill",
                              mastery ? mastery_ : skill_, to, static_cast<int>(type_),
                              session_->IsOnline() ? "" : " offline, not sent"));
  // The level is the one to go down to, not the number of levels to take. Nothing changes on the
  // client until the answer arrives.
  if (mastery)
    session_->Send(net::WithdrawMastery{potion_, mastery_, to});
  else
    session_->Send(net::WithdrawSkill{potion_, skill_, to});
}

}  // namespace features
