/*
 * Puts lines into the chat that nobody has said. Most go through Say, which has the practice realm
 * send them to the client like received ones; the lines to be cleared are handed straight to the
 * chat feature, and one system line goes to the HUD. Silence and clearing are orders to the realm.
 * Taking back concerns the speaker who came and the silence, not the lines themselves.
 */
#include "devtools/staging/chat_staging.h"

#include <array>
#include <fmt/format.h>

#include "devtools/staging/entity_staging.h"
#include "engine/core/routine.h"
#include "engine/platform/hex_numbers.h"
#include "engine/platform/numbers.h"
#include "features/chat/chat.h"
#include "hud/game_hud.h"
#include "net/records/chat.h"
#include "realm/realm.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

using net::ChatKind;

// An empty Speaker stands for a line without a sender's name: a notice, or a line whose speaker is
// given by id.
struct SaidLine {
  ChatKind Kind;
  const char* Speaker;
  const char* Text;
};
// Three groups of five.
constexpr std::array<SaidLine, 15> Languages{{
    {ChatKind::Global, "Tamsin", "Привет всем! Кто идёт на мост?"},
    {ChatKind::Whisper, "Isolde", "สวัสดี ไปตลาดด้วยกันไหม"},
    {ChatKind::Party, "Corwin", "Köprüde buluşalım, ışık sönmeden."},
    {ChatKind::Guild, "Maren", "明天晚上在桥边集合。"},
    {ChatKind::Union, "Oswin", "오늘 밤 다리에서 만나요."},
    {ChatKind::Academy, "Alric", "橋のそばで待っています。"},
    {ChatKind::Global, "Wenna", "مرحبا بالجميع في الوادي"},
    {ChatKind::Party, "Edda", "Hẹn gặp ở cây cầu tối nay."},
    {ChatKind::Whisper, "Bram", "¿Vienes mañana al puente?"},
    {ChatKind::Guild, "Hild", "Hello from the bridge."},
    {ChatKind::Global, "Gerda", "Grüße aus der Straße: 5 € für Wölfe!"},
    {ChatKind::Global, "Samir", "أبيع Heronbill بسعر 500k"},
    {ChatKind::Whisper, "Linh", "He\u0323n ga\u0306\u0323p la\u0323i 🙂🌾"},
    {ChatKind::Notice, "", "إعادة تشغيل - Server restart in 5 min"},
    {ChatKind::Party, "Tamsin", "สวัสดี merhaba 你好 안녕 こんにちは مرحبا"},
}};

// `speaker`: somebody in view, of a line that is heard only there.
void Say(const Stage& stage, const SaidLine& said, std::uint32_t speaker = 0) {
  net::ChatLineReceived line;
  line.Kind = said.Kind;
  line.SenderId = speaker;
  line.Sender = said.Speaker;
  line.Text = said.Text;
  // The line is captured by reference, which relies on Ask running the function before it returns.
  stage.Ask([&line](realm::Realm&, realm::Client& player) { player.Send(line); });
}

}  // namespace

TakeBack StageChatLines(Stage& stage) {
  constexpr std::uint32_t Woman = 1920;
  constexpr std::string_view Near = "Maren";
  // She has to come before the line is said, since its sender is looked up by her name among the
  // entities.
  TakeBack back =
      StageEntity(stage, net::EntityKind::Character, Woman, {20, 12}, std::string(Near));
  const auto* speaker = world::FindPlayerByName(stage.Entities(), Near);
  // This line carries an id in place of a name; 0 if she wasn't found.
  Say(stage, {ChatKind::All, "", "hello from near you"}, speaker ? speaker->UniqueId() : 0);
  constexpr std::array<SaidLine, 5> Lines{{{ChatKind::Whisper, "Isolde", "a private word"},
                                           {ChatKind::Party, "Old Corwin", "come to the party"},
                                           {ChatKind::Guild, "Weavers", "guild news"},
                                           {ChatKind::Global, "Tamsin", "40 PT MOPS fast spot"},
                                           {ChatKind::Notice, "", "The server restarts soon"}}};
  for (const SaidLine& line : Lines) Say(stage, line);
  hud::GameHud& hud = stage.Hud();
  hud.AddSystemLogLine(hud.Skin().Text("UIIT_MSG_ALIAS_CREATE_COMPLETE"), 0);
  return back;
}

void StageChatLanguages(const Stage& stage, int group) {
  for (std::size_t i = 0; i < Languages.size(); ++i)
    if (group == 0 || static_cast<int>(i / 5) + 1 == group) Say(stage, Languages[i]);
}

TakeBack StageChatSilence(const Stage& stage, std::uint8_t seconds) {
  // fmt writes a std::uint8_t as a number, not as a character.
  stage.Order(fmt::format("!hush {}", seconds));
  return [&stage] { stage.Order("!hush 0"); };
}

engine::Routine StageChatCleared(const Stage& stage, std::uint8_t channels) {
  constexpr double Stays = 5;
  // Five kinds, one for each of the bits 0 to 4 that the clearing knows.
  for (const ChatKind kind :
       {ChatKind::All, ChatKind::Party, ChatKind::Guild, ChatKind::Union, ChatKind::Academy})
    stage.Get<features::Chat>().OnChatLine(
        kind, "",
        fmt::format("Tornvale: a line in chat type {} (cleared in 5 s)", static_cast<int>(kind)),
        false);
  // Leaves the lines on show for a while before the order that removes them.
  co_await engine::Seconds(Stays);
  stage.Order(fmt::format("!clear {}", channels));
}

void AddChatStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakechat", SpawnsPlaced, [&stage] { return StageChatLines(stage); });
  stage.Scene("-fakechatlang", SpawnsPlaced, [&stage](const Words& words) {
    // Just a value of one character is read as a group: "2" is the second, while "12" or no value
    // says all of them.
    StageChatLanguages(stage, words.Value().size() == 1 ? words.ValueOr(0) : 0);
  });
  stage.Scene("-fakechatrestrict", SpawnsPlaced, [&stage](const Words& words) {
    return StageChatSilence(stage, words.ValueOr(std::uint8_t{10}));
  });
  stage.Scene(
      "-fakeclearchat", SpawnsPlaced,
      [&stage](const Words& words) {
        const std::string channels = words.Value();
        // "0x05" is read as hex and gives the bits 0 and 2. Without the prefix, or when the hex
        // can't be read, the number is taken by ValueOr, and failing that 0x1F, which has all five
        // bits set.
        const auto bits =
            channels.starts_with("0x") ? engine::ParseHex<std::uint8_t>(channels) : std::nullopt;
        return StageChatCleared(stage, bits.value_or(words.ValueOr(std::uint8_t{0x1F})));
      },
      1);
}

}  // namespace devtools
