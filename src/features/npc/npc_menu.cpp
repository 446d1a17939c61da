/*
 * Turns the options of the present partner into rows of one window, and leads each choice to its
 * service or to the server. NpcTalk calls Open once a talk has begun; a page may take the window,
 * else the menu shows. A chosen row ends in Choose, and a request that was sent starts a wait,
 * held in asked_ and in the window's Waits. The answer passes through IsGranted, which ends the
 * wait, and then the service opens. anew_ remembers how to make what shows once more.
 */
#include "features/npc/npc_menu.h"

#include <algorithm>
#include <utility>

#include "features/check_wait.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/game_text.h"
#include "hud/hud_kit.h"
#include "net/records/merchants.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

using net::TalkOption;

namespace {

constexpr double Patience = 5;  // seconds; then one may ask once more
constexpr std::uint8_t Things = 1;

struct Name {
  TalkOption Option;
  std::string_view Key, Text;
};
// Of traders, thieves and hunters; they share a menu.
constexpr TalkOption Jobs[] = {TalkOption{20}, TalkOption{21}, TalkOption{22}};
// In the order of the menu. What isn't listed has no row of its own.
constexpr Name Names[] = {
    {TalkOption::Quests, "UIIT_STT_NPC_CHATTING_WND_TALKSTART", "Talk"},
    {TalkOption::Shop, "TVM_W_BUY_AND_SELL", "Buy and sell"},
    {TalkOption::TradeGoods, "TVM_W_TRADE_GOODS", "Trade goods"},
    {TalkOption::CloseWithStore, "UIIT_CTL_REPAIR_ALL", "Repair all"},
    {TalkOption::Storage, "UIIT_STT_STORAGEROOM", "Storage"},
    {TalkOption::Destinations, "UIIT_CTL_TELEPORT_TARGET", "Go there"},
    {ToReturnPoint, "TVM_W_TO_MY_PLACE_OF_RETURN", "To my place of return"},
    {TalkOption::RevivalPoint, "TVM_W_RETURN_HERE", "Return here"},
    {TalkOption::SkillWithdrawal, "TVM_W_TAKE_SKILLS_BACK", "Take skills back"},
    {TalkOption::Guild, "UIIT_CTL_GUILD", "Guild"},
    {Jobs[0], "TVM_W_JOB", "Job"},
    {Jobs[1], "TVM_W_JOB", "Job"},
    {Jobs[2], "TVM_W_JOB", "Job"},
    {TalkOption::Gacha, "TVM_W_CARD_BOX", "Card box"},
    {TalkOption::AttributeGrant, "TVM_W_ATTRIBUTE_GRANT", "Attribute grant"},
    {TalkOption::OpenMarket, "TVM_W_MARKET", "Market"},
    {TalkOption::ScrollSummon, "TVM_W_CALL_BY_SCROLL", "Call by scroll"},
    {TalkOption::Reputation, "TVM_W_REPUTATION", "Reputation"},
    {TalkOption::TeamGames, "TVM_W_TEAM_GAMES", "Team games"},
    {TalkOption::PartySummon, "TVM_W_CALL_THE_PARTY", "Call the party"},
};

}  // namespace

NpcMenu::NpcMenu(hud::HudKit& kit, const gamedata::GameDataContext& data, OwnCharacterSource& own,
                 NpcTalk& talk)
    : kit_(kit), data_(data), own_(own), talk_(talk), window_(kit) {
  talk_.Keep(window_);
  // NpcTalk::Hear sets the partner before it calls this, so Open can rely on talk_ for the id and
  // the options.
  talk_.Opened = [this](const net::NpcSelectAnswer& answer) { Open(answer); };
  kit.Show(window_);
}

void NpcMenu::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::TalkOptionAnswered>(
      [this](const net::TalkOptionAnswered& answer) { HearOption(answer); }));
  heard_.push_back(
      session.On<net::NpcServicesChanged>([this](const net::NpcServicesChanged&) { Refresh(); }));
  heard_.push_back(session.On<net::NpcEventAnswer>(
      [this](const net::NpcEventAnswer& answer) { ShowNpcServerText(answer); }));
}

void NpcMenu::Offer(TalkOption option, Service service) {
  // A second offer for the same option replaces the first.
  services_[option] = std::move(service);
}

std::string_view NpcMenu::Word(std::string_view key, std::string_view otherwise) const {
  return data_.LookUpTextOr(key, otherwise);
}

void NpcMenu::Tick(double now) {
  now_ = now;
  // If the window was closed while one waited, an answer that comes later must not open a service.
  if (!window_.Open) CallOff();
  if (!asked_ || !window_.Waits || now - *asked_ < Patience) return;
  // Only the rows wake up; asked_ stays. Asked at 100, the rows work again at 105, and an answer
  // at 107 is still accepted if the window is open.
  window_.Waits = false;
  kit_.AddSystemLogLine(kit_.Skin().Word("No answer yet. Try again."), 0);
}

void NpcMenu::Check() const {
  if (asked_ && window_.Waits) CheckWait("The wait of deaf rows", *asked_ + Patience, now_);
}

// A talk begins when he offers what it is to begin with, has something to say about a quest, or
// does more than the game knows.
void NpcMenu::Open(const net::NpcSelectAnswer& answer) {
  // A wait left from an earlier talk would otherwise accept an answer in this one.
  asked_.reset();
  window_.SpeakerAt = talk_.PartnerOnScreen();
  for (const auto& page : Pages)
    if (page(answer)) return;
  // Gathered only to see whether there are any; ShowMenu gathers them again. What is given to
  // AddRows therefore runs twice and should do nothing but add rows.
  Rows more;
  for (const auto& add : more_) add(more);
  // If none of this holds, no window opens, and NpcTalk ends the talk at a later tick unless
  // something else keeps it going.
  if (talk_.Offers(static_cast<TalkOption>(answer.Option)) || HasQuestMark() || !more.empty())
    ShowMenu();
}

bool NpcMenu::HasQuestMark() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  return own && std::ranges::any_of(own->QuestMarks, [this](const net::QuestMapMark& mark) {
           return mark.EntityId == talk_.NpcId();
         });
}

hud::NpcWindow::Talk NpcMenu::NewTalk() const {
  hud::NpcWindow::Talk talk;
  // A partner without a row in the tables still gets a talk, with no name or words but with its
  // notes.
  if (const gamedata::ObjectRow* row = data_.Data().ObjectById(talk_.NpcRef())) {
    talk.Name = data_.LookUpText(row->NameKey);
    if (!row->DescriptionKey.empty())
      talk.Words = gamedata::ParseGameText(data_.LookUpTextOr(row->DescriptionKey, ""));
  }
  for (const auto& note : Notes)
    if (std::string text = note(); !text.empty()) talk.Notes.push_back(std::move(text));
  return talk;
}

NpcMenu::Rows NpcMenu::OptionRows() {
  Rows rows;
  for (const Name& name : Names) {
    // Options that share a key become one row, provided they stand side by side in Names. Whoever
    // offers both 20 and 21 gets one "Job" row, and it asks for 20.
    if (!talk_.Offers(name.Option) || (!rows.empty() && rows.back().Key == name.Key)) continue;
    hud::NpcWindow::Row row{std::string(Word(name.Key, name.Text)), std::string(name.Key)};
    // Without a service Act stays empty, and the row is grey.
    if (services_.contains(name.Option)) row.Act = [this, option = name.Option] { Choose(option); };
    rows.push_back(std::move(row));
  }
  return rows;
}

void NpcMenu::ShowMenu() {
  hud::NpcWindow::Talk talk = NewTalk();
  talk.Rows = OptionRows();
  for (const auto& add : more_) add(talk.Rows);
  window_.ShowTalk(std::move(talk));
  // Set last, so that Refresh repeats the menu and not the page that showed before.
  anew_ = [this] { ShowMenu(); };
}

void NpcMenu::Refresh() {
  // Called through a copy: what it calls assigns anew_ again, which would destroy the function
  // while it still runs.
  if (const auto anew = anew_; anew && window_.Open && talk_.Current()) anew();
}

void NpcMenu::ShowPage(gamedata::ParsedText words, Rows rows, std::function<void()> anew) {
  hud::NpcWindow::Talk talk = NewTalk();
  talk.Words = std::move(words);
  talk.Rows = std::move(rows);
  window_.ShowTalk(std::move(talk));
  // Without a function of its own the page stays as it is when Refresh is called.
  anew_ = std::move(anew);
}

// What comes of a gift for the feast; others say nothing.
void NpcMenu::ShowNpcServerText(const net::NpcEventAnswer& answer) {
  constexpr std::uint8_t Given = 1, Refused = 2;
  constexpr std::uint16_t NoStocking = 3, BagFull = 4;
  // Kind 2 with code 4 says that the bag is full; kind 2 with another unlisted code gives an empty
  // key, and nothing is shown.
  const std::string_view key =
      answer.Kind == Given                                  ? "UIIT_MSG_XMAS_EVENT_COMPENSATION"
      : answer.Kind == Refused && answer.Code == NoStocking ? "UIIT_MSG_XMAS_EVENT_ERROR_SOCKS"
      : answer.Kind == Refused && answer.Code == BagFull    ? "UIIT_MSG_XMAS_EVENT_ERROR_INVENTORY"
                                                            : "";
  const std::string_view text = key.empty() ? key : data_.LookUpTextOr(key, "");
  if (!text.empty() && window_.Open && talk_.Current()) ShowPage(gamedata::ParseGameText(text), {});
}

hud::NpcWindow::Row NpcMenu::Back() {
  return {std::string(kit_.Skin().Word("Back")), "TVM_W_BACK", [this] { ShowMenu(); }};
}

void NpcMenu::Choose(TalkOption option) {
  // A service with only Open takes the second way: the server is asked first, and HearOption opens
  // it.
  const auto service = services_.find(option);
  service != services_.end() && service->second.Pick ? service->second.Pick()
                                                     : PickNpcTalkOption(option);
}

void NpcMenu::PickNpcTalkOption(TalkOption option) {
  if (session_->Send(net::ChooseTalkOption{talk_.NpcId(), option})) Wait();
}

void NpcMenu::Wait() {
  // Uses the time of the last tick; asking once more starts the patience over.
  asked_ = now_;
  window_.Waits = true;
}

void NpcMenu::CallOff() {
  asked_.reset();
  window_.Waits = false;
}

bool NpcMenu::IsGranted(const net::Result& result, std::uint8_t category) {
  // The wait is taken away whatever the answer says, so a second answer to the same request
  // returns false.
  const bool waited = std::exchange(asked_, std::nullopt) && talk_.Current();
  if (!waited) return false;  // he has gone meanwhile
  if (!result.Done()) {
    kit_.ShowGameMessage(category, result.Code);
    // The message comes first, then the talk ends and its windows close with it.
    talk_.EndTalk();
    return false;
  }
  // Callers open their own window after this returns true. It has to be open by the next tick, or
  // the talk ends for want of one.
  window_.Close();
  return true;
}

// An option that opens nothing ends the talk: no window is left then.
void NpcMenu::HearOption(const net::TalkOptionAnswered& answer) {
  if (!IsGranted(answer.Result, Things)) return;
  const auto service = services_.find(answer.Option);
  if (service != services_.end() && service->second.Open) service->second.Open();
}

}  // namespace features
