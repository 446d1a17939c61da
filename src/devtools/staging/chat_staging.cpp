#include "devtools/staging/chat_staging.h"

#include <algorithm>
#include <array>
#include <string>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "engine/platform/numbers.h"
#include "features/chat/chat.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/windows/chat/chat_window.h"
#include "net/guard/guard_settings.h"
#include "net/session/game_session.h"

namespace devtools {
namespace {

using net::ChatKind;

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

class ChatStaging {
 public:
  explicit ChatStaging(app::TornvaleApp& app) : app_(app) {}

  void Hear(const SaidLine& said) {
    net::ChatLineReceived line;
    line.Kind = said.Kind;
    line.Sender = said.Speaker;
    line.Text = said.Text;
    Inject(line);
  }
  template <class Message>
  void Inject(const Message& message) {
    app_.Features.Get<app::SessionOwner>().Session().InjectIncomingPacket(
        net::OpcodeTable::Game().Build(message));
  }

  void StageChatLines() {
    auto& chat = app_.Features.Get<features::Chat>();
    constexpr std::array<SaidLine, 5> Lines{{{ChatKind::All, "Maren", "hello from near you"},
                                             {ChatKind::Whisper, "Isolde", "a private word"},
                                             {ChatKind::Party, "Old Corwin", "come to the party"},
                                             {ChatKind::Guild, "Weavers", "guild news"},
                                             {ChatKind::Global, "Tamsin", "40 PT MOPS fast spot"}}};
    for (const SaidLine& line : Lines) chat.OnChatLine(line.Kind, line.Speaker, line.Text, false);
    chat.OnChatLine(ChatKind::Notice, "", "The server restarts soon", false);
    hud::GameHud& hud = *app_.Features.Get<app::WorldHud>().Hud();
    hud.AddSystemLogLine(hud.Skin().Text("UIIT_MSG_ALIAS_CREATE_COMPLETE"), 0);
  }

  // "2": the second group alone.
  void SpeakManyLanguages(const std::string& group) {
    const int only = group.size() == 1 ? engine::ParseInteger<int>(group).value_or(0) : 0;
    for (std::size_t i = 0; i < Languages.size(); ++i)
      if (only == 0 || static_cast<int>(i / 5) + 1 == only) Hear(Languages[i]);
  }

 private:
  app::TornvaleApp& app_;
};

}  // namespace

void AddChatStaging(app::TornvaleApp& app) {
  const auto add = [&app](std::string_view name, app::SwitchRow::Kind takes,
                          std::function<void(ChatStaging, const std::string&)> act) {
    app.Switches.Add({.Name = name,
                      .Takes = takes,
                      .At = app::SwitchMoment::SpawnsPlaced,
                      .Act = [&app, act = std::move(act)](const std::string& value) {
                        if (app.Features.Get<app::WorldHud>().Hud()) act(ChatStaging(app), value);
                      }});
  };
  using enum app::SwitchRow::Kind;
  add("-fakechat", Flag, [](ChatStaging stage, const auto&) { stage.StageChatLines(); });
  add("-fakechatlang", Value,
      [](ChatStaging stage, const std::string& group) { stage.SpeakManyLanguages(group); });
  add("-fakechatrestrict", Value, [](ChatStaging stage, const std::string& seconds) {
    stage.Inject(net::ChatRestricted{engine::ParseInteger<std::uint8_t>(seconds).value_or(10)});
  });
  add("-fakeclearchat", Value, [](ChatStaging stage, const std::string& mask) {
    stage.Inject(net::ClearChat{engine::ParseInteger<std::uint8_t>(mask).value_or(0x1F)});
  });
}

}  // namespace devtools
