/*
 * Steers the automatic hunt from the console and describes it, from the engine's running state and
 * the saved macro settings. DevCommandMacro takes every "macro" line: it handles on, off and show
 * itself, and passes "hunt" and "skills" to Switch and "set" to Set. Those two only return the
 * text of the reply, so each path replies once, in DevCommandMacro. Names of skills and items in
 * "set" are looked up through OwnCommands, which is held by reference and must outlive this
 * object.
 */
#include "devtools/console/hunt_commands.h"

#include <array>
#include <fmt/format.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/settings_keys.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/own_commands.h"
#include "devtools/console/state_commands.h"
#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "net/records/items.h"

namespace devtools {

using automation::HuntFeature;
using automation::JoinIds;
using engine::TruthText;

HuntCommands::HuntCommands(DevConsole& console, StateCommands& state, const OwnCommands& own,
                           Stage& stage)
    : console_(console),
      own_(own),
      engine_(stage.Get<automation::AutoHunt>().Engine()),
      settings_(stage.Get<automation::HuntSettings>()) {
  // Both callbacks keep this, so the object may not move or go away while the console and the
  // state commands can still call them.
  console.Add("macro", [this](const DevCommandLine& command) { DevCommandMacro(command); });
  state.AddLine(StateCommands::Line::Macro, [this] { return DescribeState(); });
}

std::string HuntCommands::DescribeState() const {
  const automation::MacroSettings& macro = settings_.Macro();
  return fmt::format(
      "macro hunt {} skills {} state {} mode {} attack {} buffs {} potion {} range {}",
      TruthText(engine_.IsHunting()), TruthText(engine_.UsesSkills()), engine_.StateText(),
      engine_.ModeName(), JoinIds(macro.AttackSkills), JoinIds(macro.BuffSkills),
      TruthText(macro.Potion.On), automation::HuntRangeLabel(macro.RangeIndex));
}

// Begins with "ok", so it can serve as a reply, which DescribeState can't; it leaves out the mode.
std::string HuntCommands::DescribeMacro() const {
  const automation::MacroSettings& macro = settings_.Macro();
  return fmt::format("ok hunt {} skills {} state {} attack {} buffs {} range {} potion {}",
                     TruthText(engine_.IsHunting()), TruthText(engine_.UsesSkills()),
                     engine_.StateText(), JoinIds(macro.AttackSkills), JoinIds(macro.BuffSkills),
                     automation::HuntRangeLabel(macro.RangeIndex), TruthText(macro.Potion.On));
}

void HuntCommands::DevCommandMacro(const DevCommandLine& command) {
  const std::string what = engine::ToLower(command.Arg(0).value_or("show"));
  if (what == "on" || what == "off") {
    // Running means hunting and using skills together. With hunting on and skills off, "on" still
    // starts the engine, because runs is false, and "off" still stops it, because one of the two
    // is enough.
    const bool on = what == "on", runs = engine_.IsHunting() && engine_.UsesSkills();
    if (on && !runs) engine_.StartAutoHunt();
    if (!on && (engine_.IsHunting() || engine_.UsesSkills())) engine_.StopAutoHunt();
    return console_.ReplyDevCommand(command, DescribeMacro());
  }
  if (what == "hunt" || what == "skills")
    return console_.ReplyDevCommand(command, Switch(what, command));
  if (what == "set") return console_.ReplyDevCommand(command, Set(command));
  if (what != "show")
    return console_.ReplyDevCommand(command, "fail: macro on|off|hunt|skills|set|show");
  console_.LogDevCommandLines(std::array{"settings " + settings_.Macro().ToText(),
                                         "potion " + settings_.Macro().Potion.ToText()});
  console_.ReplyDevCommand(command, DescribeMacro());
}

std::string HuntCommands::Switch(const std::string& what, const DevCommandLine& command) {
  // Text that can't be read as a bool gets the usage line and leaves the engine as it was.
  const auto on = ParseDevBool(command.Arg(1).value_or(""));
  if (!on) return "fail: macro " + what + " on|off";
  engine_.SetAutoHuntFeature(what == "hunt" ? HuntFeature::Hunt : HuntFeature::SkillUse, *on);
  return DescribeMacro();
}

std::string HuntCommands::Set(const DevCommandLine& command) {
  // Pairs are applied to a copy, which is adopted only after the last one has passed. If the third
  // of three is wrong, the first two are dropped with it.
  automation::MacroSettings settings = settings_.Macro();
  std::string keys;
  // Starts at 1, since argument 0 is the word "set".
  for (std::size_t i = 1; i < command.Args.size(); ++i) {
    const auto pair = SplitDevKeyValue(command.Args[i]);
    if (!pair) return "fail: key=value, not " + command.Args[i];
    const auto error = automation::ApplyMacroKey(
        settings, pair->first, pair->second,
        [this](std::string_view text) { return own_.ResolveMacroSkill(text); },
        [this](std::string_view text) {
          // No such item becomes 0, the same sign for "none" that ResolveMacroSkill gives.
          const net::InventoryItem* item = own_.FindBagItemByText(text);
          return item ? item->RefId : 0;
        });
    if (error) return "fail: " + *error + " (nothing saved)";
    keys += (keys.empty() ? "" : ",") + engine::ToLower(pair->first);
  }
  // A bare "macro set" ends here, with the known keys listed and the settings untouched.
  if (keys.empty()) return "fail: macro set key=value ... (" + automation::MacroKeyNames() + ")";
  settings_.AdoptMacroSettings(std::move(settings));
  return "ok set " + keys + "; " + DescribeMacro();
}

}  // namespace devtools
