#include "features/messages/side_notices.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "hud/game_hud.h"
#include "hud/panels/notices/avatar_strip.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/panels/notices/worn_warning.h"
#include "net/records/letters.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

void SideNotices::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::LetterArrived>([this](const net::LetterArrived& letter) {
    if (std::ranges::find(letterWriters_, letter.Sender) == letterWriters_.end())
      letterWriters_.push_back(letter.Sender);
  }));
  heard_.push_back(session.On<net::SessionStateChanged>([this](const auto& change) {
    if (change.State == net::SessionState::CharacterSelection) letterWriters_.clear();
  }));
}

void SideNotices::OnHud(hud::GameHud& hud) {
  auto notices = std::make_shared<hud::SideNotices>(hud.Skin(), hud, hud.Layout);
  notices->NewGuardian = [&hud] { hud.PlaySound("SND_QUEST"); };
  if (hud.Windows.Find("Guardian"))
    notices->OpenGuardian = [&hud] { hud.OpenWindowByName("Guardian"); };
  if (hud.Windows.Find("Schedules"))
    notices->ToggleSchedules = [&hud] { hud.OpenWindowByName("Schedules"); };
  const auto own = [&hud] { return hud.OwnCharacter(); };
  notices->InAcademy = [own] { return own() && own()->Academy.InAcademy; };
  notices->LetterAlarm.Count = [this] { return letterWriters_.empty() ? 0 : 1; };
  notices->LetterAlarm.Tapped = [this, &hud](int) { ShowLetters(hud); };
  links_.reset();
  notices->Links.Count = [this, &hud] { return static_cast<int>(LinksOf(hud).size()); };
  notices->Links.Picture = [this, &hud](int number) {
    return LinksOf(hud)[static_cast<std::size_t>(number)].Picture;
  };
  notices->Links.Tapped = [this, &hud](int number) {
    hud.OpenSideLink(LinksOf(hud)[static_cast<std::size_t>(number)].Name);
  };
  hud.SideNotices = std::move(notices);

  auto worn = std::make_shared<hud::WornWarning>(hud.Skin());
  worn->Own = own;
  hud.WornWarning = std::move(worn);
  auto costume = std::make_shared<hud::AvatarStrip>(hud.Skin());
  costume->Own = own;
  hud.AvatarStrip = std::move(costume);
}

// Asked for once: each question may read a file.
const std::vector<SideNotices::Link>& SideNotices::LinksOf(const hud::GameHud& hud) {
  constexpr Link All[] = {{"Discord", "interface/underbar/ub_new_icon_discord"},
                          {"Facebook", "interface/underbar/ub_new_icon_facebook"},
                          {"Website", "interface/underbar/ub_new_icon_website"},
                          {"WhatsApp", "interface/underbar/ub_new_icon_whatsapp"}};
  if (links_) return *links_;
  links_.emplace();
  for (const Link& link : All)
    if (hud.HasSideLink(link.Name)) links_->push_back(link);
  return *links_;
}

// Where there is no window for them, at least who wrote.
void SideNotices::ShowLetters(hud::GameHud& hud) {
  const auto writers = std::exchange(letterWriters_, {});
  if (hud.OpenWindowByName("Community")) return;
  hud.AddSystemLogLine(
      fmt::format("{}: {}", hud.Skin().Word("New letter"), fmt::join(writers, ", ")), 5);
}

}  // namespace features
