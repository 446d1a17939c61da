/*
 * Leads through the making of a character, from the race idols over the stage where it is put
 * together to the return to the list. stage_ goes from Closed to Idols, Opening, Open, Closing and
 * back, or from Idols through Returning when one cancels early. TickCharacterCreation() drives
 * this: the fade darkens the picture, and ChangeStage() swaps the scene behind it. Name check and
 * creation share one request slot, RequestOut, and their answers pass through
 * OnCharacterCreateResult() to Take(), which alone acts on them.
 */
#include "login/characters/character_creation.h"

#include <utility>

#include "gamedata/store/game_data_context.h"
#include "login/characters/character_flow.h"
#include "login/error_line.h"
#include "login/login_backdrop.h"
#include "login/scene/login_scene.h"
#include "net/session/game_session.h"

namespace login {
namespace {

constexpr std::size_t MostCharacters = 4;
constexpr double Hold = 0.1;  // seconds of darkness before the stage changes
constexpr double LongestListWait = 3, LongestAnswerWait = 10, LongestDoubt = 1.5;

}  // namespace

CharacterCreation::CharacterCreation(const gamedata::GameDataContext& data,
                                     CharacterFlow& characters, LoginBackdrop& backdrop,
                                     ErrorLine& errors)
    : data_(data), characters_(characters), backdrop_(backdrop), errors_(errors) {}

void CharacterCreation::OnSession(net::GameSession& session) {
  session_ = &session;
  answers_ = session.On<net::CharacterAnswer>(
      [this](const net::CharacterAnswer& answer) { OnCharacterCreateResult(answer); });
}

void CharacterCreation::SetUpCharacterCreation() {
  LoginScene* scene = backdrop_.Scene();
  const auto list = characters_.CharacterListSource();
  // Nothing starts while another round is under way, before the list has come, or while a
  // character is about to join.
  if (HasScreen() || !scene || !list || characters_.JoinPending()) return;
  if (list->size() >= MostCharacters) {
    errors_.ErrorText =
        data_.LookUpError("@UIO_MSG_ERROR_CHARACTER_OVER_3|You cannot create more characters.");
    return;
  }
  errors_.ErrorText.clear();
  Choices = {};
  // Clears the message and the confirmed name left from an earlier round.
  ChangeName();
  stage_ = Stage::Idols;
  scene->ShowRaceIdols();
}

void CharacterCreation::TapIdols() {
  LoginScene* scene = backdrop_.Scene();
  // The idols can't be tapped while they are still on their way to their place.
  if (stage_ != Stage::Idols || !scene || !scene->Idols().IdolStageReached()) return;
  stage_ = Stage::Opening;
  fade_.Begin(Hold);
}

void CharacterCreation::TickCharacterCreation(double frameTime) {
  LoginScene* scene = backdrop_.Scene();
  // Without a scene or a list there is nothing to fade back to, so all is dropped at once.
  if (!scene || !characters_.CharacterListSource()) return Reset();
  // A wish to create that came early waits until the scene has its characters. It is cleared
  // first, so it is tried once even if the setup refuses.
  if (PendingCreate && !scene->Characters().empty()) {
    PendingCreate = false;
    SetUpCharacterCreation();
  }
  if (TapsIdols) TapIdols();
  if (stage_ == Stage::Returning && !scene->Idols().IdolMoveActive()) stage_ = Stage::Closed;
  if (made_) {
    // The new character is in the next list, so the stage stays until that arrives; after 3
    // seconds it closes anyway.
    waited_ += frameTime;
    if (characters_.ListRevision() != listBefore_ || waited_ > LongestListWait) Close();
  }
  if (RequestOut) WaitForAnswer(frameTime);
  // The fade is told whether the scene is still being built, and reports the moment at which the
  // stage may change.
  if (fade_.Step(frameTime, !scene->IsBuilding())) ChangeStage(*scene);
  if (CreationPreview* preview = scene->Creation()) {
    preview->Zoomed = Zoomed;
    preview->Rotating = Rotating;
  }
}

void CharacterCreation::ChangeStage(LoginScene& scene) {
  if (stage_ == Stage::Opening) {
    scene.BeginCharacterCreation();
    stage_ = Stage::Open;
    UpdateCreationPreview();
  } else if (stage_ == Stage::Closing) {
    // The list is there: the tick has returned early without one.
    scene.EndCharacterCreation(*characters_.CharacterListSource());
    stage_ = Stage::Closed;
  }
}

void CharacterCreation::Reset() {
  // Outside a round there may still be stale answers to forget.
  if (stage_ == Stage::Closed && staleAnswers_ == 0) return;
  stage_ = Stage::Closed;
  questions_.CloseAll();
  fade_.Stop();
  RequestOut = made_ = false;
  staleAnswers_ = 0;
  doubtful_.reset();
}

void CharacterCreation::Close() {
  // Adds one if a question is still out. Its answer will come all the same and must not pass for
  // the answer to a later one.
  staleAnswers_ += RequestOut;
  RequestOut = made_ = Zoomed = false;
  doubtful_.reset();
  Rotating = 0;
  questions_.CloseAll();
  stage_ = Stage::Closing;
  fade_.Begin();
}

void CharacterCreation::CancelCharacterCreation() {
  // A character already made can't be cancelled. Close() moves the stage on to Closing, so the
  // next line then returns.
  if (stage_ == Stage::Open && !made_) Close();
  if (stage_ != Stage::Idols) return;
  stage_ = Stage::Returning;
  if (LoginScene* scene = backdrop_.Scene()) scene->HideRaceIdols();
}

void CharacterCreation::UpdateCreationPreview() {
  // Only the complaint about the missing weapon goes away with the choice of one; other messages
  // stay.
  if (lacksWeapon_ && Choices.HasWeapon()) SetCreationMessage("", false);
  LoginScene* scene = backdrop_.Scene();
  if (CreationPreview* preview = scene ? scene->Creation() : nullptr)
    preview->ShowCreationModel(Choices.Look());
}

void CharacterCreation::SetCreationMessage(std::string_view text, bool isError) {
  MessageText = data_.LookUpError(text);
  MessageIsError = isError;
  // Every new message ends that state, so whoever wants the flag has to set it after the message.
  lacksWeapon_ = false;
}

void CharacterCreation::ChangeName() {
  NameConfirmed = false;
  SetCreationMessage("", false);
}

bool CharacterCreation::ValidateCharacterName() {
  const std::string_view problem = NameProblem(Choices.Name(), data_.Data());
  if (!problem.empty()) SetCreationMessage(problem, true);
  return problem.empty();
}

void CharacterCreation::CheckNewCharacterName() {
  if (stage_ != Stage::Open || RequestOut || made_) return;
  SetCreationMessage("", false);
  // A preview has nobody to ask, so each name passes there.
  if (characters_.InPreview()) {
    NameConfirmed = true;
    return SetCreationMessage("@UIO_MSG_ERROR_ADMISSON|Valid ID", false);
  }
  if (!ValidateCharacterName() || !session_) return;
  Ask({.Action = net::CharacterAction::CheckName, .Name = Choices.Name()});
}

void CharacterCreation::Ask(net::CharacterOp request) {
  RequestOut = true;
  // The time since the question, in seconds, despite its name next to asked_.
  asks_ = 0;
  asked_ = request.Action;
  // Kept because the name can change before the answer comes; Take() confirms it only if it is
  // still the same.
  askedName_ = Choices.Name();
  doubtful_.reset();
  session_->Send(std::move(request));
}

// Whatever comes later is no answer to the next question.
void CharacterCreation::WaitForAnswer(double frameTime) {
  asks_ += frameTime;
  // An answer that might belong to an older question is held back for 1.5 seconds. If no other
  // comes by then, the older one was lost and this is the right one after all.
  if (doubtful_ && (doubtful_->Since += frameTime) >= LongestDoubt) {
    const Doubtful last = *std::exchange(doubtful_, std::nullopt);
    return Take(last.Answer, last.Why);
  }
  if (asks_ < LongestAnswerWait) return;
  // Giving up frees the slot for another try, but the missing answer is counted as stale, as it
  // may yet arrive.
  RequestOut = false;
  ++staleAnswers_;
  SetCreationMessage("@TVM_W_NO_ANSWER_YET._TRY_AGAIN.|No answer yet. Try again.", true);
}

void CharacterCreation::ConfirmNewCharacter() {
  if (stage_ != Stage::Open || RequestOut || made_ || questions_.IsOpen()) return;
  if (!ValidateCharacterName()) return;
  if (!Choices.HasWeapon()) {
    SetCreationMessage("@UIO_MSG_ERROR_CHARACTER_SELECTWEAPON|Select a Weapon.", true);
    // Set after the message, which clears it. UpdateCreationPreview() takes the complaint back
    // once a weapon is chosen.
    lacksWeapon_ = true;
    if (PlaySound) PlaySound("SND_ERROR");
    return;
  }
  const auto text = [this](std::string_view key, std::string_view otherwise) {
    return std::string(data_.LookUpTextOr(key, otherwise));
  };
  questions_.Ask(
      {.Text = text("UIO_NEWCHAR_MSG_CREATE", "Do you want to create a new character?"),
       .Answers = {{text("UIO_COMMON_CTL_CREATE", "Create"), [this] { SendCreateCharacter(); }},
                   {text("UIO_COMMON_CTL_CANCEL", "Cancel"), {}}},
       .Strip = hud::Dye::Madder,
       .Picture = "interface/outer/warning_create",
       .Button = "interface/outer/warning_button"});
}

void CharacterCreation::SendCreateCharacter() {
  if (characters_.InPreview()) return SetCreationMessage("Offline: nothing was sent.", false);
  // Asked again, as the question to the player may have stood open for a while since
  // ConfirmNewCharacter() looked.
  if (RequestOut || !session_) return;
  Ask(Choices.Request());
}

void CharacterCreation::OnCharacterCreateResult(const net::CharacterAnswer& answer) {
  const bool check = answer.Action == net::CharacterAction::CheckName;
  if (!check && answer.Action != net::CharacterAction::Create) return;
  // A character that is there after all shows in the list.
  const bool made = !check && answer.Result.Done() && stage_ == Stage::Open;
  // The session has said why not, before anybody else hears of the answer.
  const std::string why =
      answer.Result.Done() ? std::string() : std::exchange(errors_.ErrorText, {});
  // Say a name check timed out and was sent again. The first answer to arrive counts as the old
  // one, but is kept as doubtful because it fits the open question. A second answer within 1.5
  // seconds goes to Take() and replaces it; else WaitForAnswer() takes the first.
  if (staleAnswers_ > 0) {
    --staleAnswers_;
    if (RequestOut && !made && answer.Action == asked_) doubtful_ = Doubtful{answer, why};
    // A success in creating is believed even when stale, since the character exists whichever
    // question made it.
    if (!made) return;
  }
  if (made || (stage_ == Stage::Open && RequestOut)) Take(answer, why);
}

void CharacterCreation::Take(const net::CharacterAnswer& answer, const std::string& why) {
  const bool check = answer.Action == net::CharacterAction::CheckName;
  RequestOut = false;
  doubtful_.reset();
  if (!answer.Result.Done()) {
    NameConfirmed = false;
    SetCreationMessage(why.empty() ? "Could not create the character." : std::string_view(why),
                       true);
  } else if (!check) {
    // Blocks further checks, creation and cancelling until the tick sees a revision other than the
    // one noted here.
    made_ = true;
    waited_ = 0;
    listBefore_ = characters_.ListRevision();
  } else if (askedName_ == Choices.Name()) {
    // Reached only if the name is the one that was asked about; for a changed name the answer says
    // nothing and is dropped.
    NameConfirmed = true;
    SetCreationMessage("@UIO_MSG_ERROR_ADMISSON|Valid ID", false);
  }
}

}  // namespace login
