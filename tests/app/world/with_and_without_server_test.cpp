/*
 * Does the same ten deeds twice, first with a server and then alone, and compares what the player
 * was told and what he owns in the end. Trial runs the deeds through Told, which gathers log
 * lines, chat and sounds for each of them. The state is copied before the first round and handed
 * to the lone realm, so both rounds start from the same possessions.
 */
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "app/session/lone_realm.h"
#include "app/session/record_tables.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/log/app_log.h"
#include "features/chat/chat.h"
#include "features/items/bag.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_table.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/field_printer.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "net/session/own_changed.h"
#include "render/sound/sound_player.h"
#include "rules/learning.h"
#include "support/login_road.h"

namespace tests {
namespace {

// What the player reads and hears of his own deeds doesn't depend on who answers him.
class WithAndWithoutServerTest : public LoginRoad {
 protected:
  net::OwnCharacterState& Own() { return app_->Session().ChangeOwn({}); }
  bool Entered() {
    return app_->Until([&] {
      return app_->Get<app::WorldEntry>().WorldOpen() && app_->Get<app::WorldHud>().Hud();
    });
  }
  void Wait(double seconds) {
    const double end = app_->Engine().Time().RealTime() + seconds;
    ASSERT_TRUE(app_->Until([&] { return app_->Engine().Time().RealTime() > end; }));
  }
  // A server answers in turn: what comes of a deed, in up to three steps, has come before this.
  void HearAll() {
    net::GameSession& session = app_->Session();
    int answers = 0;
    const auto hears = session.On<net::NpcSelectAnswered>([&answers](const auto&) { ++answers; });
    for (int step = 1; step <= 3 && session.IsOnline(); ++step) {
      session.Send(net::SelectEntity{Own().UniqueId});
      ASSERT_TRUE(app_->Until([&] { return answers >= step; }));
    }
  }
  const net::InventoryItem& ItemIn(int slot) { return *net::ItemIn(Own().Inventory, slot); }

  // Whatever is told after a deed, in words and by sounds.
  std::vector<std::string> Told(const std::function<void()>& deed) {
    constexpr double Settles = 0.4;
    const hud::LogPanel& lines = app_->Get<app::WorldHud>().Hud()->SystemLog->Lines();
    const std::size_t before = lines.Count();
    std::vector<std::string> told;
    const auto sounds =
        engine::ReceiveLog(engine::LogThread::Main, [&told](const engine::LogLine& line) {
          constexpr std::string_view Key = " key ", Sound = "Sound ";
          const auto at = line.Text.find(Sound), key = line.Text.find(Key);
          // Sounds of the surroundings play whatever he does, so they are left out. A line with a
          // key is kept from the key on; another one loses its volume, so "Sound a/b vol 0.5"
          // becomes "Sound a/b".
          if (at == line.Text.npos || line.Text.find("Sound env/") != line.Text.npos) return;
          told.push_back(key == line.Text.npos ? line.Text.substr(at, line.Text.find(" vol") - at)
                                               : line.Text.substr(key));
        });
    const auto said = app_->Get<features::Chat>().Spoke.Subscribe(
        [&told](const features::Chat::Spoken& line) { told.push_back(line.Speaker + line.Text); });
    deed();
    HearAll();
    Wait(Settles);
    // Lines of the log that still wait are handed over now, while the listener lives and before
    // the sorting.
    engine::DeliverLog();
    for (std::size_t i = before; i < lines.Count(); ++i) told.push_back(lines.At(i).Text);
    std::ranges::sort(told);
    return told;
  }

  // The first that he may learn now, or may not.
  std::uint32_t SkillThat(bool may) {
    const auto& tables = app_->Get<app::GameRecordTables>();
    for (const gamedata::SkillRow& skill : tables.Data().Skills->All())
      if (rules::PlanAnswer(Own(), tables, net::LearnSkill{skill.Id}).Message.Result.Done() == may)
        return skill.Id;
    return 0;
  }

  std::string Possessions() {
    std::string all = fmt::format("{} points, gauge {}, skills {}\n", Own().SkillPoints,
                                  Own().BerserkGauge, fmt::join(Own().Skills, " "));
    // Copied on purpose: the time left is set to 0 for the comparison, and the real item keeps its
    // own.
    for (net::InventoryItem item : Own().Inventory) {
      item.RemainingSeconds = 0;  // they pass
      all += net::DescribeRecord(item) + "\n";
    }
    return all;
  }

  // The order is part of the trial, as each deed starts from what the last one left. The bow goes
  // on while the shield is worn, is then taken off from the weapon slot, and the draughts are
  // drunk twice before the rest is dropped. The slots named here must hold something at that
  // moment.
  std::vector<std::pair<std::string, std::vector<std::string>>> Trial() {
    constexpr int Draught = 13, Bow = 18, Shield = 19;
    auto& bag = app_->Get<features::Bag>();
    net::GameSession& session = app_->Session();
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"wears", [&] { bag.RouteItemToOpenWindow(ItemIn(Shield)); }},
        {"wears what needs both hands", [&] { bag.RouteItemToOpenWindow(ItemIn(Bow)); }},
        {"takes off", [&] { bag.RouteItemToOpenWindow(ItemIn(net::WeaponSlot)); }},
        {"drinks", [&] { bag.RouteItemToOpenWindow(ItemIn(Draught)); }},
        {"drinks again", [&] { bag.RouteItemToOpenWindow(ItemIn(Draught)); }},
        {"drops",
         [&] { session.Send(net::ItemMove{.Kind = net::MoveKind::Drop, .Source = Draught}); }},
        {"learns", [&] { session.Send(net::LearnSkill{SkillThat(true)}); }},
        {"learns what he can't", [&] { session.Send(net::LearnSkill{SkillThat(false)}); }},
        {"speaks", [&] { app_->Get<features::Chat>().Type("Good evening", true); }},
        {"goes berserk", [&] { session.Send(net::Berserk{}); }}};
    std::vector<std::pair<std::string, std::vector<std::string>>> all;
    for (const auto& [what, deed] : deeds) all.emplace_back(what, Told(deed));
    return all;
  }
};

TEST_F(WithAndWithoutServerTest, DeedsLookAndSoundTheSame) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  // Sounds are read from the log, so this has to be on before the first deed.
  app_->Get<render::SoundPlayer>().LogsSounds = true;
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(Entered());
  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!gauge 5", {}});
  Wait(1);
  // A copy, taken after the gauge has been filled and before anything is done. A reference would
  // carry the changes of the first round into the second.
  const net::OwnCharacterState before = Own();
  const auto online = Trial();
  const std::string after = Possessions();
  app_->Get<app::LoneRealm>().Enter(app_->Session(), before);
  ASSERT_TRUE(Entered());
  Wait(1);
  const auto alone = Trial();
  EXPECT_EQ(Possessions(), after);
  for (std::size_t i = 0; i < online.size(); ++i) {
    // Both lists have the same deeds in the same order, so they are compared by index, and a
    // failure names the deed.
    EXPECT_EQ(alone[i].second, online[i].second) << online[i].first;
  }
}

}  // namespace
}  // namespace tests
