/*
 * Lets the player act in his own academy and tells him what happens there. Buttons of the window
 * and the blessing's icon become requests to the session, mostly after a question; messages and
 * failures come back as notices, log lines or refusals. The constructor sets up the window before
 * there is a session or a HUD, which `OnSession` and `OnHud` bring later. The academy's record
 * itself lies in the session's own character and is read afresh each time.
 */
#include "features/academy/own_academy.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/windows/academy/guardian_window.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

OwnAcademy::OwnAcademy(const Services& services) : services_(services), window_(services.Kit) {
  services_.Questions.On(
      net::InvitationKind::Academy,
      [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
        // Without a name the question would have a gap, so no words are given for it.
        if (asks.AcademyName.empty()) return std::nullopt;
        return PlayerQuestions::Words{
            services_.Messages.TextOf("UIIT_STT_TC_JOIN_REQUEST", {asks.AcademyName}), {}};
      });
  FillWindow();
}

void OwnAcademy::FillWindow() {
  const GameMessages& texts = services_.Messages;
  // Null before the first session. After that the record has to exist even for a character without
  // an academy, since `InAcademy` in it is what tells the two apart.
  window_.Academy = [this]() -> const net::AcademyInfo* {
    return session_ ? &*session_->OwnCharacter().Academy : nullptr;
  };
  window_.OwnName = [this] { return session_ ? session_->OwnCharacter().Name : std::string(); };
  window_.FacesSomebody = [this] { return services_.People.FacedPlayer() != 0; };
  window_.OpenMatching = [this] { services_.Kit.Open<hud::GuardianWindow>(); };
  window_.Invite = [this] { Invite(); };
  // Capturing `texts` by reference binds the messages service itself and not the local name, so it
  // stays valid after this function for as long as the service lives.
  window_.Leave = [this, &texts] {
    Confirm(texts.TextOf("TVM_ACADEMY_ASK_LEAVE"), [this] { session_->Send(net::LeaveAcademy()); });
  };
  window_.Dissolve = [this, &texts] {
    Confirm(texts.TextOf("TVM_ACADEMY_ASK_DISSOLVE"),
            [this] { session_->Send(net::DissolveAcademy()); });
  };
  // The inner function copies the name, because the answer comes after this call and its argument
  // are gone.
  window_.Expel = [this, &texts](const std::string& member) {
    Confirm(texts.TextOf("TVM_ACADEMY_ASK_EXPEL", {member}),
            [this, member] { session_->Send(net::ExpelFromAcademy{{member}}); });
  };
  window_.Graduate = [this, &texts](const std::string& member) {
    Confirm(texts.TextOf("TVM_ACADEMY_ASK_GRADUATE", {member}),
            [this, member] { session_->Send(net::Graduate{{member}}); });
  };
  window_.SetGrade = [this](std::uint8_t grade) { session_->Send(net::SetAcademyGrade{grade}); };
  window_.SetNotice = [this](const std::string& title, const std::string& text) {
    session_->Send(net::SetAcademyNotice{title, text});
  };
  services_.Kit.Show(window_);
}

void OwnAcademy::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  // A guardian sees the academy's blessing among his own, as long as he may pass it on.
  hud.Buffs->Icons.PassOn = {
      .May =
          [this](const hud::BuffIcon& buff) {
            // Both must hold: he may pass a blessing on, and this icon is one of the academy's.
            // His other buffs get no such action.
            const net::AcademyInfo& academy = *session_->OwnCharacter().Academy;
            return academy.MayPassBuff &&
                   std::ranges::find(academy.Buffs, buff.SkillId, &net::AcademyBuff::Id) !=
                       academy.Buffs.end();
          },
      .Act =
          [this] {
            Confirm(services_.Messages.TextOf("UIIT_CTL_TC_PASS_BUFF"),
                    [this] { session_->Send(net::PassAcademyBuff()); });
          }};
}

void OwnAcademy::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::AcademyMessage>([this](const net::AcademyMessage& told) { Hear(told); }));
  heard_.push_back(session.On<net::AcademyFailed>(
      [this](const net::AcademyFailed& failed) { Refuse(failed.Code); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (!changed.Has(net::OwnPart::Academy)) return;
    window_.Changed();
    // What he was about to do in it is off.
    if (!session_->OwnCharacter().Academy->InAcademy) services_.Kit.Questions.CloseBoxByKey(this);
  }));
}

// With members numbered 4, 7 and 4, the third insertion fails and throws with that member's name.
// The one guardian is demanded only while `InAcademy` is set, but doubles are refused in either
// case. Without a session there is nothing to check.
void OwnAcademy::Check() const {
  if (!session_) return;
  const net::AcademyInfo& academy = *session_->OwnCharacter().Academy;
  std::set<std::uint32_t> known;
  for (const net::AcademyMember& member : academy.Members)
    if (!known.insert(member.Number).second)
      throw std::logic_error(member.Name + " is in the academy twice");
  const auto leaders =
      std::ranges::count(academy.Members, net::AcademyGrade::Guardian, &net::AcademyMember::Grade);
  if (academy.InAcademy && leaders != 1) throw std::logic_error("The academy has no one guardian");
}

// Codes sent by the server and those found on this side, here or on the matching board, all pass
// through here and so share one category of texts.
void OwnAcademy::Refuse(std::uint16_t why) {
  constexpr std::uint8_t Refusals = 29;  // the category of their texts
  services_.Messages.ShowGameMessage(Refusals, why);
}

void OwnAcademy::Invite() {
  const std::uint32_t player = services_.People.FacedPlayer();
  if (player == 0) return Refuse(net::NobodyForAcademy);
  // The line about a pending proposal appears only if the invitation was sent.
  if (session_->Send(net::InviteToAcademy{player}))
    services_.Messages.AddSystemLogLine(services_.Messages.TextOf(
        "UIIT_STT_TC_PROPOSAL_PENDING", {services_.People.ShownNameOf(player)}));
}

// `this` is the key of the box, by which `OnSession` closes an open question once he is no longer
// in the academy. A question asked past this function would stay open then.
void OwnAcademy::Confirm(std::string text, std::function<void()> yes) {
  services_.Kit.Questions.AskYesNoTimed(this, 0, std::move(text), {}, std::move(yes));
}

void OwnAcademy::Hear(const net::AcademyMessage& told) {
  using Place = net::AcademyMessage::Place;
  if (told.Key.empty() || told.Kind == Place::None) return;
  const GameMessages& texts = services_.Messages;
  // A second key is looked up as a text of its own and becomes the first argument, which moves
  // `Argument` to second place. Texts used with a second key have to count on that order.
  const std::string text =
      told.SecondKey.empty()
          ? texts.TextOf(told.Key, {told.Argument})
          : texts.TextOf(told.Key, {texts.TextOf(told.SecondKey), told.Argument});
  if (text.empty()) return;
  // A notice that comes before the HUD is there goes to the log and is not lost.
  if (told.Kind == Place::Notice && hud_)
    hud_->Notices->Add(text, hud::NoticesPanel::Notice);
  else
    services_.Messages.AddSystemLogLine(text);
}

}  // namespace features
