/*
 * Runs console commands and logs one answer for each. Features add handlers by verb; RunDevCommand
 * finds the handler, checks whether it may run outside the world, and turns its exceptions into
 * failed answers. A handler answers at once through ReplyDevCommand, or later through one of the
 * two routines at the end, which wait frame by frame. The commands' shared Answered field ties
 * these together: it takes the first answer and ignores later ones.
 */
#include "devtools/console/dev_console.h"

#include <array>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"

namespace devtools {

std::span<const std::string> DevConsole::HelpLines() {
  // Neighbouring literals without a comma form one entry. The number in the type must follow the
  // entries: too small doesn't compile, too large adds empty lines to the help and to its count.
  static const std::array<std::string, 15> lines = {
      "-fake... [its words]   (a scene, as at the launch) | back [-fake...] | !order | wait "
      "<seconds>",
      "state | inv | skills | close | help",
      "talk <npc code|ref id|uid|name>   (walks there first; far ones by the map walk)",
      "select <uid|name|nearest [monster|npc|player|item]> | attack [uid|name]",
      "npcmenu [n|text|key]   (no word: list the lines)",
      "quest list | quest state <q> | quest accept [q] | quest turnin <q> | quest reward | quest "
      "walk <q> | quest box <q> | quest auto <q> [chain] | quest stop",
      "walkto x,y | walknpc <npc>",
      "macro on|off | macro hunt on|off | macro skills on|off | macro set key=value ... | macro "
      "show",
      "skillbar <slot> <skill id|code|name> | useitem <bag slot|code|name>",
      "gm <console line> (GM account: the GM console line, e.g. gm /makeitem "
      "ITEM_MALL_MOVE_SPEED_UP_100 5)",
      "camera yaw <deg> | camera dist <n> | camera pitch <deg>",
      "voice   (who is there) | voice mic|sound [on|off] | voice mute <name> | voice volume <n> | "
      "voice leave",
      "match [show] | match open|close|search|refresh|join|whisper|auto|form|change|delete|"
      "register|autook|accept|refuse | match page <n> | match select <row> | match name <text> | "
      "match purpose <0..4> | match level <min> <max>",
      "stallnet [show] | stallnet open|close|search|whisper|buy|confirm|cancel | stallnet class "
      "<n> | stallnet type <n> | stallnet degree <n> | stallnet page <n> | stallnet select <row> | "
      "stallnet sort number|level|name|quantity|price",
      "stall [show] | stall open | stall name <text> | stall confirm | stall cancel | stall toggle "
      "| stall add <#bag slot|code|name> <price> [count] | stall price <slot> <price> | stall "
      "remove <slot> | stall buy <slot> | stall title|greet [text] | stall say <text> | stall "
      "visit <name|uid> | stall close",
  };
  return lines;
}

// Help is the one verb that the console brings itself, and it works outside the world too. Its
// handler holds this, so the console must stay where it was built.
DevConsole::DevConsole(std::function<bool()> isInWorld) : isInWorld_(std::move(isInWorld)) {
  Add(
      "help", [this](const DevCommandLine& command) { Help(command); }, true);
}

void DevConsole::Add(std::string verb, Handler handler, bool anywhere) {
  // Adding a verb again replaces its earlier handler.
  verbs_[std::move(verb)] = {std::move(handler), anywhere};
}

void DevConsole::Help(const DevCommandLine& command) {
  LogDevCommandLines(HelpLines());
  ReplyDevCommand(command, "ok " + std::to_string(HelpLines().size()) + " lines");
}

void DevConsole::RunDevCommand(const DevCommandLine& command) {
  engine::LogGame("DEVCMD run " + command.Text);
  std::string_view word = command.Verb;
  // Scenes and orders carry their own name in the verb, so they are looked up by their first
  // character alone. One handler per prefix serves them all and gets the whole command.
  if (word.starts_with(Scene) || word.starts_with(Order)) word = word.substr(0, 1);
  const auto verb = verbs_.find(word);
  // Outside the world an unknown verb gets this answer too; that it is unknown is told only once
  // the character is in.
  if ((verb == verbs_.end() || !verb->second.Anywhere) && !IsInWorld())
    return ReplyDevCommand(command, NotInWorld);
  if (verb == verbs_.end())
    return ReplyDevCommand(command, "fail: unknown command " + command.Verb + " (help lists them)");
  try {
    // A handler that throws still yields an answer, so whoever waits for one isn't left hanging.
    // If it had answered before it threw, that first answer stands.
    verb->second.Run(command);
  } catch (const std::exception& error) {
    engine::LogException();
    ReplyDevCommand(command, std::string("fail: ") + error.what());
  }
}

void DevConsole::ReplyDevCommand(const DevCommandLine& command, std::string_view reply) {
  // Copies of a command share this field through its pointer, so an answer given by a waiting
  // routine with its own copy counts for the original as well.
  if (*command.Answered) return;
  *command.Answered = reply;
  engine::LogGame("" + FormatDevCommandReply(command.Text, reply));
}

void DevConsole::LogDevCommandLines(std::span<const std::string> lines) {
  for (const std::string& line : lines) engine::LogGame("DEVCMD   " + InOneLine(line));
}

// Through a gate it goes on: what it asks for is there on the other side too.
engine::Routine DevConsole::ReplyDevCommandWhen(DevCommandLine command, double seconds,
                                                std::function<bool()> condition, Text ok,
                                                Text fail) {
  // Waits until the condition holds in the world or the time is up. The condition is asked only in
  // the world, and once more for the answer, so it runs in many frames and should change nothing.
  // The texts are made at the end and tell the state of that moment.
  const engine::Stopwatch time;
  while (time.Seconds() < seconds && !(IsInWorld() && condition())) co_await engine::NextFrame();
  ReplyDevCommand(command, !IsInWorld() ? NotInWorld : condition() ? ok() : fail());
}

// Waits the full time, whatever happens meanwhile, and makes the text only then, if the character
// is in the world.
engine::Routine DevConsole::ReplyDevCommandAfter(DevCommandLine command, double seconds,
                                                 Text text) {
  const engine::Stopwatch time;
  while (time.Seconds() < seconds) co_await engine::NextFrame();
  ReplyDevCommand(command, IsInWorld() ? text() : NotInWorld);
}

}  // namespace devtools
