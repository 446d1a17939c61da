#include "devtools/staging/hud_staging.h"

#include <fmt/format.h>

#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/notices/side_notices.h"

namespace devtools {

namespace {

// Switches that open one window with samples; a value follows the words.
struct SampleSwitch {
  const char *Name, *Window;
  std::string Words;
  app::SwitchRow::Kind Takes = app::SwitchRow::Kind::Flag;
};
const SampleSwitch SampleSwitches[] = {
    {"-fakemenu", "Menu"},
    {"-fakesystem", "System"},
    {"-fakeplayermenu", "PlayerMenu"},
    {"-fakeaction", "Action"},
    {"-fakemap", "WorldMap"},
    {"-fakeoptions", "Options"},
    {"-fakegraphics", "Options", "graphics"},
    {"-fakestallbox", "NumberBox", "stall"},
    {"-fakekeypad", "NumberBox", "", app::SwitchRow::Kind::Value},
    {"-fakegoldbox", "NumberBox", "gold ", app::SwitchRow::Kind::Value},
    {"-fakefortresstax", "FortressTax"},
    {"-fakefortresstaxbox", "FortressTax", "box ", app::SwitchRow::Kind::Value},
    {"-fakefortresswar", "FortressBusiness"},
    {"-fakefortressapply", "FortressWarApply"},
    {"-fakefortressitem", "FortressMakeItem"},
    {"-fakefortresstrain", "FortressMakeItem", "train"},
    {"-fakefortressmap", "FortressMap"},
    {"-fakefortressintro", "FortressGuildIntro"},
    {"-fakefortressgp", "FortressGpHistory"},
    {"-fakefortressdungeon", "Npc", "fortress dungeon"},
    {"-fakearena", "TeamGames", "arena"},
    {"-fakearenaresult", "TeamGames", "arena result"},
    {"-fakearenarules", "TeamGames"},
    {"-fakearenaguild", "TeamGames", "arena guild"},
    {"-fakectftimer", "TeamGames", "flag timer"},
    {"-fakectfbox", "TeamGames", "flag box"},
    {"-fakewarp", "TeamGames", "warp"},
    {"-fakegameguide", "GameGuide"},
    {"-fakeeventguide", "GameGuide", "events"},
    {"-fakeeventpage", "GameGuide", "event page"},
    {"-fakegrantmagic", "GrantMagic"},
    {"-fakecomposite", "Composite"},
    {"-fakecheckconfirm", "CheckConfirm"},
    {"-fakereverseextra", "ReverseExtra", "", app::SwitchRow::Kind::Value},
    {"-fakewholechat", "WholeChat"},
    {"-fakeblock", "Community", "blocked"},
    {"-fakeletters", "Community", "letters"},
    {"-fakectfdeath", "Revive", "flag"}};

void OpenWindow(hud::GameHud& hud, std::string_view name, const std::string& words) {
  if (hud::HudWindow* window = hud.Windows.Find(name))
    window->Sample(words);
  else
    engine::Log(fmt::format("[Tornvale] No window {}", name));
}

// One of the boxes that ask for a name or an answer, which goes to the log.
void OpenFakeInputBox(hud::GameHud& hud, const std::string& kind) {
  using Mode = hud::QuestionBoxes::TextMode;
  constexpr std::size_t LongestName = 12, LongestTitle = 40;
  const auto answer = [kind](const std::string& text) {
    engine::Log(fmt::format("[Tornvale] FAKEINPUTBOX {} -> {}", kind, text));
  };
  const auto yes = [answer] { answer("yes"); };
  const auto text = [&hud](std::string_view key) {
    return std::string(hud.Skin().TextOr(key, key));
  };
  const auto about = [&text](std::string_view key) {
    return gamedata::FormatGameText(text(key), {"Tornvale"});
  };
  hud::QuestionBoxes& boxes = hud.Questions;
  if (kind == "pet")
    boxes.AskText(text("UIIT_STT_COSPET_MAKENAME"), "", LongestName, Mode::PetName, answer);
  else if (kind == "grant")
    boxes.AskText(about("UIIT_MSG_GUILD_NAME_GRANT_INPUT"), "", LongestName, Mode::Nickname,
                  answer);
  else if (kind == "stall")
    boxes.AskText(text("UIIT_STT_INSERT_STALL_NAME"), "[Aldis]'s stall.", LongestTitle, Mode::Plain,
                  answer);
  else if (kind == "ask")
    boxes.AskYesNo(about("UIIT_MSG_GUILD_QUESTION_EXPULSION_ANYONE"), "", yes);
  else if (kind == "jobleave")
    boxes.AskYesNo(text("UIIT_STT_JOBGUILD_WITHD_WINDOW"), "", yes);
  else
    boxes.AskText(text("UIIT_MSG_FRIEND_IDINPUT"), "", LongestName, Mode::PlayerName, answer);
}

// One line of each kind, as a server would say them.
void ShowSampleNotices(hud::GameHud& hud, const std::string& note) {
  if (!hud.Notices) return;
  using hud::NoticesPanel;
  hud.Notices->Add("[Notice] The server will restart in 10 minutes.", NoticesPanel::Notice);
  hud.Notices->Add(
      std::string(hud.Skin().TextOr("UIIT_MSG_SPECIALTY_ANNOUNCE_SELL_END",
                                    "Special trader shops with Bargain goods has ended.")),
      NoticesPanel::Warning);
  const bool given = !note.empty() && note[0] != '-';
  hud.Notices->Add(
      given ? note : std::string(hud.Skin().TextOr("UIIT_MSG_FLAGWAR_GAME_JOIN_LEVEL_ERORR", "")),
      NoticesPanel::QuestNote);
}

void ShowSampleLog(hud::GameHud& hud) {
  hud.AddSystemLogLine("You gained 1,460 experience.", 1);
  hud.AddSystemLogLine("You picked up: Coarse wool (3).", 0);
  hud.AddSystemLogLine("You are frozen.", 3);
}

}  // namespace

void AddHudStaging(app::TornvaleApp& app) {
  using enum app::SwitchMoment;
  auto& hud = app.Features.Get<app::WorldHud>();
  app.Switches.AddFlag("-logwindows", hud.Kit().LogsWindows);
  app.Switches.Add(
      {.Name = "-fakewindows", .At = HudBuilt, .Act = [&hud](const std::string& names) {
         for (const std::string_view name : engine::Split(names, ','))
           OpenWindow(*hud.Hud(), engine::Trim(name), "");
       }});
  for (const SampleSwitch& one : SampleSwitches)
    app.Switches.Add({.Name = one.Name,
                      .Takes = one.Takes,
                      .At = HudBuilt,
                      .Act = [&hud, one](const std::string& value) {
                        const bool flag = one.Takes == app::SwitchRow::Kind::Flag;
                        OpenWindow(*hud.Hud(), one.Window, one.Words + (flag ? "" : value));
                      }});
  app.Switches.Add(
      {.Name = "-fakeinputbox", .At = HudBuilt, .Act = [&hud](const std::string& kind) {
         OpenFakeInputBox(*hud.Hud(), kind);
       }});
  app.Switches.Add({.Name = "-fakenotice", .At = HudBuilt, .Act = [&hud](const std::string& note) {
                      ShowSampleNotices(*hud.Hud(), note);
                    }});
  app.Switches.Add({.Name = "-fakeguides",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .At = HudBuilt,
                    .Act = [&hud](const std::string&) {
                      if (hud.Hud()->SideNotices) hud.Hud()->SideNotices->DevAllGuides = true;
                    }});
  app.Switches.Add({.Name = "-fakesysframe",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .At = HudBuilt,
                    .Act = [&hud](const std::string&) { ShowSampleLog(*hud.Hud()); }});
  // The style first: the editor takes back what came after it.
  app.Switches.Add({.Name = "-hudstyle", .At = HudBuilt, .Act = [&hud](const std::string& words) {
                      for (const std::string_view word : engine::Split(words, ','))
                        hud.Hud()->Layout.Profile.TakeStyle(engine::Trim(word));
                    }});
  app.Switches.Add({.Name = "-hudedit",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .At = HudBuilt,
                    .Act = [&hud](const std::string&) { hud.Hud()->ToggleLayoutEditor(); }});
  app.Switches.Add({.Name = "-fakemain", .At = HudBuilt, .Act = [&hud](const std::string& kind) {
                      hud.Hud()->OpenMenuEntry(engine::ParseInteger<int>(kind).value_or(0));
                    }});
}

}  // namespace devtools
