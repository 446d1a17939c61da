/*
 * Feeds the small notices beside the minimap with questions and actions, and hands these panels to
 * the hud. The constructor sets what needs the kit alone, OnHud adds what needs the hud, and
 * OnSession collects the writers of new letters. The panels ask for counts and pictures through
 * callbacks, so a change to the lists here shows without a call to them.
 */
#include "features/messages/side_notices.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "hud/game_hud.h"
#include "hud/overlay/townsfolk.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "net/records/academy.h"
#include "net/records/letters.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace hud {
// Named here as template arguments alone, so a declaration is enough.
class GuardianWindow;
class SchedulesWindow;
}  // namespace hud

namespace features {

void SideNotices::OnSession(net::GameSession& session) {
  heard_.clear();
  // A writer is kept once, however many letters come from them, in the order of their first
  // letter.
  heard_.push_back(session.On<net::LetterArrived>([this](const net::LetterArrived& letter) {
    if (std::ranges::find(letterWriters_, letter.Sender) == letterWriters_.end())
      letterWriters_.push_back(letter.Sender);
  }));
  // The names belong to the character who was played, so the next one must not see them.
  heard_.push_back(session.On<net::SessionStateChanged>([this](const auto& change) {
    if (change.State == net::SessionState::CharacterSelection) letterWriters_.clear();
  }));
}

SideNotices::SideNotices(hud::HudKit& kit) : kit_(kit), notices_(kit), worn_(kit), costume_(kit) {
  notices_.NewGuardian = [this] { kit_.PlaySound("SND_QUEST"); };
  notices_.InAcademy = [this] {
    // There may be no own character yet; that counts as being in no academy.
    const net::OwnCharacterState* own = kit_.OwnCharacter();
    return own && own->Academy->InAcademy;
  };
  notices_.ToggleSchedules = [this] {
    // Close tells whether it closed something, so one tap opens the window and the next shuts it.
    if (!kit_.Close<hud::SchedulesWindow>()) kit_.Open<hud::SchedulesWindow>();
  };
  notices_.LetterAlarm.Tapped = [this](int) { ShowLetters(); };
  // The alarm is a single mark: three writers still count as 1.
  notices_.LetterAlarm.Count = [this] { return letterWriters_.empty() ? 0 : 1; };
  notices_.Links.Count = [this] { return static_cast<int>(LinksOf().size()); };
  // The number is an index into the same list that Count measures, and isn't checked here.
  notices_.Links.Picture = [this](int number) {
    return LinksOf()[static_cast<std::size_t>(number)].Picture;
  };
  notices_.Links.Tapped = [this](int number) {
    kit_.OpenSideLink(LinksOf()[static_cast<std::size_t>(number)].Name);
  };
}

void SideNotices::OnHud(hud::GameHud& hud) {
  if (kit_.HasWindow<hud::GuardianWindow>())
    notices_.OpenGuardian = [this] { kit_.Open<hud::GuardianWindow>(); };
  notices_.Sight.HidesSomebody = hud::FindsTownsfolk(hud);
  hud.SideNotices = notices_;
  hud.WornWarning = worn_;
  costume_.BuffsAt = [&hud] { return hud.Buffs ? hud.Buffs->DrawnAt : engine::Rect{}; };
  hud.AvatarStrip = costume_;
}

// Asked for once: each question may read a file.
const std::vector<SideNotices::Link>& SideNotices::LinksOf() {
  constexpr Link All[] = {{"Discord", "interface/underbar/ub_new_icon_discord"},
                          {"Facebook", "interface/underbar/ub_new_icon_facebook"},
                          {"Website", "interface/underbar/ub_new_icon_website"},
                          {"WhatsApp", "interface/underbar/ub_new_icon_whatsapp"}};
  // An empty list is an answer too and is kept, so an operator without links isn't asked about
  // again until OnLeaveWorld drops it.
  if (links_) return *links_;
  links_.emplace();
  for (const Link& link : All)
    if (kit_.HasSideLink(link.Name)) links_->push_back(link);
  return *links_;
}

// There is no page for them yet: at least who wrote.
void SideNotices::ShowLetters() {
  // Takes the names out and leaves the list empty, which also ends the alarm. Writers A and B give
  // one line ending in "A, B".
  const auto writers = std::exchange(letterWriters_, {});
  kit_.AddSystemLogLine(
      fmt::format("{}: {}", kit_.Skin().Word("New letter"), fmt::join(writers, ", ")), 5);
}

}  // namespace features
