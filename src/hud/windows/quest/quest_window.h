#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "gamedata/texts/game_text.h"
#include "hud/panels/quests/tracked_quests.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/quest/auto_quest_panel.h"
#include "net/records/items.h"

namespace hud {

// What the character has taken upon himself: all of it, and one quest with its words, its goals and
// what it brings. Whoever pays for one shows its page here, too: then the reward is chosen and
// taken.
class QuestWindow final : public FramedWindow {
 public:
  struct Thing {
    net::InventoryItem Item;
    std::string Name;
  };
  struct Quest : QuestLines {
    std::string Level;
    gamedata::ParsedText Words;  // with which it is offered
    bool Tracked = false;
    std::string Money;           // and experience
    std::vector<Thing> Things;   // given in any case
    std::vector<Thing> Choices;  // to choose from
    std::size_t Take = 0;        // so many of them
  };
  explicit QuestWindow(HudKit& kit) : FramedWindow("Quest", kit) {}

  engine::Callback<std::vector<Quest>()> Quests{*this, "Quests"};
  engine::Callback<void(std::uint32_t quest)> Track{*this, "Track"};  // or no longer
  engine::Callback<void(std::uint32_t quest)> ShowQuestOnMap{*this, "ShowQuestOnMap"},
      RequestQuestTalk{*this, "RequestQuestTalk"}, GiveUpQuest{*this, "GiveUpQuest"};
  // None: there is nobody who walks by himself, and the button is grey.
  engine::Callback<void(std::uint32_t quest)> QuestWalkAction;
  engine::Callback<void(std::uint32_t quest, int goal)> WalkToQuestPlace;  // that it names
  engine::Callback<void(std::uint32_t quest, std::vector<std::uint32_t> things)> ChooseQuestReward{
      *this, "ChooseQuestReward"};

  // Opens its page; with words, somebody says them.
  void ShowQuestPaper(std::uint32_t quest, gamedata::ParsedText said = {});
  void OpenQuestReward(std::uint32_t quest, gamedata::ParsedText said);
  bool IsRewardOpen() const { return Open && rewards_; }
  std::uint32_t RewardFor() const { return IsRewardOpen() ? shown_ : 0; }  // 0: nothing
  // Takes it where there is nothing to choose; else that is left to the player, and the answer no.
  bool AutoPickQuestReward();
  // As fingers do, for scripts.
  void ChooseThing(int place);  // from 0
  void ConfirmQuestReward();
  std::uint32_t FirstListedQuest() const { return quests_.empty() ? 0 : quests_.front().Id; }

  AutoQuestPanel Auto{skin_};
  bool Waits = false;  // for whoever has been asked for the reward

  void Close() override;
  void OnClosed() override;
  void Members(MemberTable& table) override;
  bool Turn(std::string_view page) override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const Quest* Find(std::uint32_t id) const;
  void ShowList();
  void DrawList(engine::Gui& gui, engine::Rect at);
  void DrawRow(engine::Gui& gui, const Quest& quest, engine::Rect at) const;
  void DrawPage(engine::Gui& gui, const Quest& quest, engine::Rect at);
  float DrawWords(engine::Gui& gui, const Quest& quest, float width, bool measures);
  float DrawThings(engine::Gui& gui, const Quest& quest, engine::Rect at, bool measures);
  void DrawButtons(engine::Gui& gui, const Quest& quest, engine::Rect at);

  std::vector<Quest> quests_;
  std::uint32_t shown_ = 0;
  bool rewards_ = false;
  int walksTo_ = -1;  // the goal whose place was tapped
  gamedata::ParsedText said_;
  std::vector<std::uint32_t> chosen_;
  engine::Vec2 scrolled_{0}, page_{0};
};

}  // namespace hud
