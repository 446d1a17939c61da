/*
 * Opens windows, boxes, notices and log lines of the HUD with sample contents, and lets its layout
 * be tried out. Plain windows come from a table: a row names the switch, the window and the words
 * that its Sample gets, and StageWindow does the rest for all of them. What needs more than that
 * has a function of its own. AddHudStaging registers them, mostly for when the HUD is built, and
 * their take-backs close or restore what was shown.
 */
#include "devtools/staging/hud_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "app/world/world_hud.h"
#include "devtools/console/dev_command_line.h"
#include "devtools/smoke/smoke_parts.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/game_hud.h"
#include "hud/kit/object_name.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/amount/store_amount_box.h"

namespace devtools {

namespace {

// Scenes that open one window with samples; a value follows the words.
struct SampleScene {
  std::string_view Name, Window;
  std::string_view Words;
  // Whether the switch's value is put after the words. Such words end in a space if they aren't
  // empty: "box " and the value 3 give "box 3".
  bool TakesValue = false;
};
// Rows with the same window show different sides of it by their words. A new sample of this kind
// needs just a row here, and a Sample that understands its words.
constexpr SampleScene SampleScenes[] = {{"-fakemenu", "Menu"},
                                        {"-fakesystem", "System"},
                                        {"-fakeplayermenu", "PlayerMenu"},
                                        {"-fakeaction", "Action"},
                                        {"-fakemap", "WorldMap"},
                                        {"-fakeoptions", "Options"},
                                        {"-fakegraphics", "Options", "graphics"},
                                        {"-fakefortresstax", "FortressTax"},
                                        {"-fakefortresstaxbox", "FortressTax", "box ", true},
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
                                        {"-grantmagictour", "GrantMagic", "tour ", true},
                                        {"-fakecomposite", "Composite"},
                                        {"-fakecompositebuff", "Composite", "buff"},
                                        {"-fakecheckconfirm", "CheckConfirm"},
                                        {"-fakereverseextra", "ReverseExtra", "", true},
                                        {"-fakewholechat", "ChatDrawers"},
                                        {"-fakeblock", "Community", "blocked"},
                                        {"-fakeletters", "Community", "letters"},
                                        {"-fakectfdeath", "Revive", "flag"}};

// How many draughts are bought; "count": put aside; "stall": sold, and at what price.
void AskNumber(const Stage& stage, std::string_view what) {
  constexpr std::uint32_t Draught = 61402;
  hud::StoreAmountBox& box = *stage.Hud().StoreBox;
  const hud::StoreAmountBox::Thing thing{hud::NameOfObject(stage.Hud().Skin(), Draught), Draught};
  // One thing serves for the three questions; the word decides which is asked. Other words, and
  // none, ask how many are bought.
  if (what == "stall") return box.AskStallPrice(thing, true, 20, 148, {});
  if (what == "count") return box.AskCount(thing, 148, {});
  box.AskTrade(thing, "UIIT_STT_BUY", 150, 12, 250, {});
}

void AskGold(const Stage& stage, std::string_view what) {
  using enum hud::GoldAmountBox::Mode;
  // A word that is neither "deposit" nor "take" asks how much gold is dropped.
  stage.Hud().StoreBox->AskGold(what == "deposit" ? Deposit
                                : what == "take"  ? Take
                                                  : Drop,
                                1'284'560, {});
}

// These show an element of the HUD, as its smoke check does.
constexpr std::pair<std::string_view, std::string_view> ElementScenes[] = {
    {"-fakegather", "hud.QuestGatherBar"}, {"-fakeserverevent", "hud.ServerEvent"}};

// By its name or its number; 0: none.
int MainKindOf(std::string_view text) {
  constexpr int Last = 10;
  // A number is taken as it stands, even above 10. A name is compared with those of kinds 1 to 10,
  // whatever its capitals.
  if (const auto kind = engine::ParseInteger<int>(text)) return *kind;
  for (int kind = 1; kind <= Last; ++kind)
    if (engine::EqualIgnoringCase(hud::WindowOfKind(kind), text)) return kind;
  return 0;
}

// Called off, it brings the old layout back.
TakeBack StageLayoutEditor(const Stage& stage) {
  // There is nothing but a toggle, so it is first asked whether the editor is open. Otherwise this
  // would close one that is open, and the take-back would open one that he has closed himself.
  if (!stage.Hud().LayoutEditor.IsOpen()) stage.Hud().ToggleLayoutEditor();
  return [&stage] {
    if (stage.Hud().LayoutEditor.IsOpen()) stage.Hud().ToggleLayoutEditor();
  };
}

// The part is chosen in the editor, and pushed by so many pixels: "40,-10".
TakeBack StageChosenElement(const Stage& stage, const std::string& element, const std::string& by) {
  hud::GameHud& hud = stage.Hud();
  // The editor is opened before the part is moved, so that its take-back covers the move as well.
  TakeBack layout = StageLayoutEditor(stage);
  hud.LayoutEditor.Select(element);
  // Offsets are kept as parts of the reference height, so the pixels are divided by it: with a
  // height of 1,000, "40,-10" adds 0.04 and -0.01. Text that gives no point leaves the part where
  // it is.
  if (const auto push = ParseDevPoint(SplitDevCommandWords(by), 0))
    hud.Layout.Profile.Elements[element].Offset += *push / hud.Screen().RefHeight();
  return layout;
}

TakeBack StageElement(Stage& stage, std::string_view key) {
  // The keys in ElementScenes must be found among the smoke parts, for the row is used without
  // asking.
  const auto part = std::ranges::find(SmokeParts(), key, &SmokePart::Key);
  // A part that can't be shown is told to the log, and there is nothing to take back.
  if (part->Shows.Show) return part->Shows.Show(stage);
  engine::LogGame(fmt::format("{}: {}", key, NotBuilt));
  return {};
}

}  // namespace

TakeBack StageWindow(const Stage& stage, std::string_view name, const std::string& words) {
  if (hud::HudWindow* window = stage.Hud().Windows.Find(name))
    window->Sample(words);
  else
    engine::LogGame(fmt::format("-fakewindows: no window called {}", name));
  // The name is copied into a string of its own. The view may point into a text of the caller, as
  // with "-fakewindows", which is gone by the time this runs.
  return [&stage, name = std::string(name)] {
    if (stage.InWorld()) stage.Hud().Windows.CloseWindow(name);
  };
}

// One of the boxes that ask for a name or an answer, which goes to the log.
TakeBack StageInputBox(const Stage& stage, const std::string& kind) {
  hud::GameHud& hud = stage.Hud();
  using Mode = hud::QuestionBoxes::TextMode;
  constexpr std::size_t LongestName = 12, LongestTitle = 40;
  // Holds the kind by value, because the box calls it when the player answers, long after this
  // function has returned.
  const auto answer = [kind](const std::string& text) {
    engine::LogGame(fmt::format("FAKEINPUTBOX {} -> {}", kind, text));
  };
  const auto yes = [answer] { answer("yes"); };
  // A key without a text stands for itself, so the box still shows which one is missing.
  const auto text = [&hud](std::string_view key) {
    return std::string(hud.Skin().TextOr(key, key));
  };
  // For texts with a gap for a name, which gets a made-up one.
  const auto about = [&text](std::string_view key) {
    return gamedata::FormatGameText(text(key), {"Tornvale"});
  };
  hud::QuestionBoxes& boxes = hud.Questions;
  // An unknown kind, or none, ends at the last branch and asks for a friend's name.
  if (kind == "pet")
    boxes.AskText(text("UIIT_STT_COSPET_MAKENAME"), "", LongestName, Mode::PetName, answer);
  else if (kind == "grant")
    boxes.AskText(about("UIIT_MSG_GUILD_NAME_GRANT_INPUT"), "", LongestName, Mode::Nickname,
                  answer);
  else if (kind == "guild")
    boxes.AskText(text("UIIT_MSG_GUILD_NAME_INPUT"), "", LongestName, Mode::Plain, answer);
  else if (kind == "stall")
    boxes.AskText(text("UIIT_STT_INSERT_STALL_NAME"), "Aldis's stall", LongestTitle, Mode::Plain,
                  answer);
  else if (kind == "ask")
    boxes.AskYesNo(about("UIIT_MSG_GUILD_QUESTION_EXPULSION_ANYONE"), "", yes);
  else if (kind == "jobleave")
    boxes.AskYesNo(text("UIIT_STT_JOBGUILD_WITHD_WINDOW"), "", yes);
  else
    boxes.AskText(text("UIIT_MSG_FRIEND_IDINPUT"), "", LongestName, Mode::PlayerName, answer);
  // Closing a box may leave another one open, so it goes on until none is.
  return [&boxes] {
    while (boxes.IsOpen()) boxes.CloseBox();
  };
}

// As a server would say them.
TakeBack StageNotices(const Stage& stage, const std::string& note) {
  using hud::NoticesPanel;
  const hud::GameHud& hud = stage.Hud();
  const auto text = [&hud](std::string_view key, std::string_view otherwise) {
    return std::string(hud.Skin().TextOr(key, otherwise));
  };
  hud.Notices->Add("[Notice] The server will restart in 10 minutes.", NoticesPanel::Notice);
  hud.Notices->Add(text("UIIT_MSG_SPECIALTY_ANNOUNCE_SELL_END",
                        "Special trader shops with Bargain goods has ended."),
                   NoticesPanel::Warning);
  // The switch's value is the third notice, if there is one; else a text of the game stands there.
  hud.Notices->Add(!note.empty() ? note : text("UIIT_MSG_FLAGWAR_GAME_JOIN_LEVEL_ERORR", ""),
                   NoticesPanel::QuestNote);
  return [&stage] {
    if (!stage.InWorld()) return;
    // An empty notice goes to each of the three kinds used above, so that none of the samples
    // stays.
    for (const int kind : {NoticesPanel::Notice, NoticesPanel::Warning, NoticesPanel::QuestNote})
      stage.Hud().Notices->Add("", kind);
  };
}

TakeBack StageSystemLog(const Stage& stage) {
  using Log = hud::SystemLogPanel;
  // Static, because the take-back reads the same lines again after this function has returned.
  static constexpr std::pair<std::string_view, int> Lines[] = {
      {"You gained 1,460 experience.", Log::Gain},
      {"You picked up: Coarse wool (3).", Log::General},
      {"You are frozen.", Log::State}};
  for (const auto& [text, kind] : Lines) stage.Hud().AddSystemLogLine(text, kind);
  return [&stage] {
    if (!stage.InWorld()) return;
    // Lines are found by their text, so it must be the very same as was added.
    for (const auto& [text, kind] : Lines) stage.Hud().SystemLog->Remove(text);
  };
}

TakeBack StageGuides(const Stage& stage) {
  stage.Hud().SideNotices->DevAllGuides = true;
  return [&stage] {
    if (stage.InWorld()) stage.Hud().SideNotices->DevAllGuides = false;
  };
}

TakeBack StageHudStyle(const Stage& stage, const std::string& words) {
  // A copy of the whole profile, taken before the first word changes it. Putting it back also
  // undoes other changes made to the layout since then.
  const hud::LayoutProfile before = stage.Hud().Layout.Profile;
  // Taken in the order given, without the spaces around them, so that a later word can build on an
  // earlier one.
  for (const std::string_view word : engine::Split(words, ','))
    stage.Hud().Layout.Profile.TakeStyle(engine::Trim(word));
  return [&stage, before] {
    if (stage.InWorld()) stage.Hud().Layout.Profile = before;
  };
}

void AddHudStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.App().Switches.AddFlag("-logwindows", stage.Get<app::WorldHud>().Kit().LogsWindows);
  stage.Scene("-fakewindows", HudBuilt, [&stage](const Words& words) {
    std::vector<TakeBack> open;
    // Has to stay in a variable while the loop runs: the names that are split off are views into
    // it.
    const std::string names = words.Value();
    for (const std::string_view name : engine::Split(names, ','))
      if (!engine::Trim(name).empty()) open.push_back(StageWindow(stage, engine::Trim(name)));
    return AllOf(std::move(open));
  });
  // The scenes keep a reference to their row, which they may, since the table lasts as long as the
  // program.
  for (const SampleScene& one : SampleScenes)
    stage.Scene(one.Name, HudBuilt, [&stage, &one](const Words& words) {
      return StageWindow(stage, one.Window,
                         std::string(one.Words) + (one.TakesValue ? words.Value() : ""));
    });
  // The hunt's window, on a page of it.
  constexpr double UntilHeStands = 7;
  stage.Scene(
      "-faketownwindow", HudBuilt,
      [&stage](const Words& words) {
        constexpr int LastPage = 5;
        // This other window is closed before the hunt's is opened.
        stage.Hud().Windows.CloseWindow("Ombrelis");
        // The page is held between 0 and 5: 9 shows page 5, -2 and no value show page 0. The
        // window gets it as text, like other sample words.
        return StageWindow(stage, "MacroOptions",
                           std::to_string(std::clamp(words.ValueOr(0), 0, LastPage)));
      },
      UntilHeStands);
  for (const auto& [name, element] : ElementScenes)
    stage.Scene(name, SpawnsPlaced,
                [&stage, element = element] { return StageElement(stage, element); });
  // Shared by the scenes that use the store's box. They copy it, because they run after
  // AddHudStaging has returned.
  const TakeBack closeNumbers = [&stage] { stage.Hud().StoreBox->Close(); };
  stage.Scene("-fakestallbox", HudBuilt, [&stage, closeNumbers] {
    AskNumber(stage, "stall");
    return closeNumbers;
  });
  stage.Scene("-fakekeypad", HudBuilt, [&stage, closeNumbers](const Words& words) {
    AskNumber(stage, words.Value());
    return closeNumbers;
  });
  stage.Scene("-fakegoldbox", HudBuilt, [&stage, closeNumbers](const Words& words) {
    AskGold(stage, words.Value());
    return closeNumbers;
  });
  stage.Scene("-fakeinputbox", HudBuilt,
              [&stage](const Words& words) { return StageInputBox(stage, words.Value()); });
  stage.Scene("-fakenotice", HudBuilt,
              [&stage](const Words& words) { return StageNotices(stage, words.Value()); });
  stage.Scene("-fakeguides", HudBuilt, [&stage] { return StageGuides(stage); });
  stage.Scene("-fakesysframe", HudBuilt, [&stage] { return StageSystemLog(stage); });
  // The style first: the editor takes back what came after it.
  stage.Scene("-hudstyle", HudBuilt,
              [&stage](const Words& words) { return StageHudStyle(stage, words.Value()); });
  stage.Scene("-hudedit", HudBuilt, [&stage] { return StageLayoutEditor(stage); });
  // How far the part chosen by "-hudselect" is pushed; it is a detail of that scene and starts
  // none itself.
  stage.Details({"-hudnudge"});
  stage.Scene("-hudselect", HudBuilt, [&stage](const Words& words) {
    return StageChosenElement(stage, words.Value(), words.Text("-hudnudge"));
  });
  stage.Scene("-fakemain", HudBuilt, [&stage](const Words& words) {
    // A name that fits no window gives 0, and then nothing is opened. The scene has no take-back
    // for the entry.
    if (const int main = MainKindOf(words.Value())) stage.Hud().OpenMenuEntry(main);
  });
}

}  // namespace devtools
