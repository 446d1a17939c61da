/*
 * Carries out what the player does with the characters listed at login. The selection is read from
 * the scene, questions go through one message box, and the answers become requests to the session.
 * Two sources feed it: the account lists while the login is selecting or joining, and
 * `PreviewCharacters` while it is offline. In the preview, delete and restore only change the
 * staged entry and raise a revision, by which the stage notices the change.
 */
#include "login/characters/character_flow.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "login/account_lists.h"
#include "login/error_line.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/scene/login_scene.h"
#include "net/session/game_session.h"

namespace login {
namespace {

using enum net::SessionState;

// One week: 7 * 24 * 60 = 10080 minutes. Only staged preview entries get it.
constexpr std::uint32_t MinutesToDeletion = 7 * 24 * 60;

struct DeleteWarning {
  const char* Kind;
  std::string_view Key;
};
// Guilds and academies keep their members.
DeleteWarning WarningFor(const net::CharacterEntry& character) {
  // The order decides: a rank over 2 in either one refuses first, then the guild is looked at
  // before the academy. Guild 1 with academy 2 gives the guild member's text alone. A refusal has
  // no key, so it is logged without a box.
  const int guild = character.GuildRank, academy = character.AcademyRank;
  if (guild > 2 || academy > 2) return {"refused", ""};
  if (guild == 1) return {"guild", "UIO_MSG_CHAR_DEL_WANNING_CONFIRM_MEMBER"};
  if (guild == 2) return {"guild", "UIO_MSG_CHAR_DEL_WANNING_CONFIRM_MASTER"};
  if (academy == 1) return {"academy", "UIO_MSG_CHAR_DEL_WANNING_CONFIRM_GUARDIAN"};
  if (academy == 2) return {"academy", "UIO_MSG_CHAR_DEL_WANNING_CONFIRM_STUDENT"};
  return {"none", ""};
}

}  // namespace

CharacterFlow::CharacterFlow(const gamedata::GameDataContext& data, const AccountLists& lists,
                             LoginFlow& login, LoginBackdrop& backdrop, ErrorLine& errors)
    : data_(data), lists_(lists), login_(login), backdrop_(backdrop), errors_(errors) {}

// Both halves count: emptying `PreviewCharacters` ends the preview even though the login is still
// offline.
bool CharacterFlow::InPreview() const {
  return login_.IsOffline() && !PreviewCharacters.empty();
}

// Joining still counts, so the characters stay on the stage until the game takes over. The preview
// result is a view into the vector: don't keep it across a change there.
std::optional<std::span<const net::CharacterEntry>> CharacterFlow::CharacterListSource() const {
  const net::SessionState state = login_.State();
  if (state == CharacterSelection || state == JoiningGame) return lists_.Characters;
  if (InPreview()) return PreviewCharacters;
  return {};
}

// Bit 32 sets preview revisions apart: preview revision 3 becomes 4294967299, which no account
// revision below 2^32 can equal. Changing the source is thus seen as a new list.
std::uint64_t CharacterFlow::ListRevision() const {
  return InPreview() ? (std::uint64_t{1} << 32) + previewRevision_ : lists_.CharacterRevision;
}

// The pointer leads into the scene's own list and lasts no longer than that list does. Whoever
// needs the character later has to copy it.
const net::CharacterEntry* CharacterFlow::SelectedCharacter() const {
  const LoginScene* scene = backdrop_.Scene();
  if (!scene || scene->Selected() < 0) return nullptr;
  return &scene->Characters()[static_cast<std::size_t>(scene->Selected())].Entry;
}

bool CharacterFlow::JoinPending() const {
  return login_.State() == JoiningGame;
}

std::uint32_t CharacterFlow::MinutesLeft(const net::CharacterEntry& character) const {
  return InPreview() ? character.MinutesToDeletion : lists_.MinutesLeft(character);
}

void CharacterFlow::StartSelectedCharacter() {
  if (const net::CharacterEntry* character = SelectedCharacter()) Start(*character);
}

// Deletion is checked before the preview, so a staged character in deletion gives its own message
// there too. Old error text is cleared only once nothing stands in the way.
void CharacterFlow::Start(const net::CharacterEntry& character) {
  if (questions_.IsOpen() || JoinPending()) return;
  if (character.Deleting) {
    errors_.ErrorText = character.Name + " is being deleted.";
    return;
  }
  if (InPreview()) {
    errors_.ErrorText = "Offline preview: no server.";
    return;
  }
  errors_.ErrorText.clear();
  ChosenCharacter = character;
  if (session_) session_->JoinGame(character.Name);
}

// One step for each call: a selection is only dropped, and the next call leaves. The scene needs
// no check in the first branch, since a selected character can only come from one.
void CharacterFlow::CancelCharacterSelect() {
  if (SelectedCharacter()) {
    backdrop_.Scene()->SelectCharacter(-1);
    return;
  }
  PreviewCharacters.clear();
  questions_.CloseAll();
  errors_.ErrorText.clear();
  login_.Close();
}

void CharacterFlow::Ask(std::string_view text, std::string_view button,
                        std::string_view buttonOtherwise, const std::string& name,
                        std::function<void()> act) {
  questions_.Ask(
      {.Text = engine::FillText(data_.LookUpText(text), {name}),
       .Answers = {{std::string(data_.LookUpTextOr(button, buttonOtherwise)), std::move(act)},
                   {std::string(data_.LookUpTextOr("UIO_COMMON_CTL_CANCEL", "Cancel")), {}}},
       .Strip = hud::Dye::Madder,
       .Picture = "interface/outer/warning_delete",
       .Button = "interface/outer/warning_button"});
}

// The entry is copied into the answer, because the scene may have taken another list by the time
// the player decides.
void CharacterFlow::ConfirmCharacterDelete() {
  const net::CharacterEntry* character = SelectedCharacter();
  if (!character || questions_.IsOpen() || JoinPending()) return;
  Ask("UIO_STT_CHAR_DEL_CONFIRM", "UIO_SELCHAR_CTL_DELETE", "Delete", character->Name,
      [this, entry = *character] {
        // The preview entry is looked up again by name at the moment of the answer. For a real
        // character the guild check comes only now, so a second box can follow the first.
        if (net::CharacterEntry* staged = FindPreview(entry.Name)) {
          staged->Deleting = true;
          staged->MinutesToDeletion = MinutesToDeletion;
          ++previewRevision_;
        } else if (WarnCharacterDelete(entry)) {
          Delete(entry.Name);
        }
      });
}

// A staged character is restored at once without a question; only a real one is asked about, with
// its name copied for the answer.
void CharacterFlow::ConfirmCharacterRestore() {
  const net::CharacterEntry* character = SelectedCharacter();
  if (!character || questions_.IsOpen() || JoinPending()) return;
  if (net::CharacterEntry* staged = FindPreview(character->Name)) {
    staged->Deleting = false;
    ++previewRevision_;
    return;
  }
  Ask("UIO_STT_CHAR_RECOVERY_CONFIRM", "UIO_STT_CHAR_RECOVERY", "Restore", character->Name,
      [this, name = character->Name] { Restore(name); });
}

// Null outside of the preview or for an unknown name, and the callers then take the way to the
// server. The pointer is good until the vector changes.
net::CharacterEntry* CharacterFlow::FindPreview(const std::string& name) {
  if (!InPreview()) return nullptr;
  const auto found =
      std::find_if(PreviewCharacters.begin(), PreviewCharacters.end(),
                   [&](const net::CharacterEntry& entry) { return entry.Name == name; });
  return found == PreviewCharacters.end() ? nullptr : &*found;
}

bool CharacterFlow::WarnCharacterDelete(const net::CharacterEntry& character) {
  const DeleteWarning warning = WarningFor(character);
  const bool free = std::string_view(warning.Kind) == "none";
  // A guild rank of 2 without an academy logs "guild 2 academy 0 -> guild" and then the key of the
  // master's text.
  engine::AppendLogLine(fmt::format("CHARDELETE {} guild {} academy {} -> {}{}{}", character.Name,
                                    character.GuildRank, character.AcademyRank, warning.Kind,
                                    warning.Key.empty() ? "" : " ", warning.Key));
  if (!warning.Key.empty())
    questions_.Ask({.Text = std::string(data_.LookUpText(warning.Key)),
                    .Answers = {{std::string(data_.LookUpTextOr("UIIT_CTL_CONFIRM", "OK")), {}}},
                    .Strip = hud::Dye::Madder});
  return free;
}

void CharacterFlow::Delete(const std::string& name) {
  errors_.ErrorText.clear();
  if (session_) session_->Send(net::CharacterOp{net::CharacterAction::Delete, name});
}

void CharacterFlow::Restore(const std::string& name) {
  errors_.ErrorText.clear();
  if (session_) session_->Send(net::CharacterOp{net::CharacterAction::Restore, name});
}

// Choosing a figure clears the tracker, so that tap is not the first of a pair. Taps on a new
// figure at 0, 200 and 400 ms choose it, are remembered, and start it. A tap beside them all keeps
// the selection but forgets the earlier tap.
void CharacterFlow::TapCharacter(int index, double now) {
  LoginScene* scene = backdrop_.Scene();
  if (!scene) return;
  if (index >= 0 && index != scene->Selected()) {
    scene->SelectCharacter(index);
    errors_.ErrorText.clear();
    taps_ = {};
    return;
  }
  if (IsDoubleTap(taps_, !JoinPending(), index, now)) StartSelectedCharacter();
}

}  // namespace login
