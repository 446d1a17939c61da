#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/message_box.h"

namespace hud {

// All questions that the game itself asks, in the words of the game. Texts come as they are shown;
// titles by their keys. Part of the `GameHud`.
class QuestionBoxes : public GameMessageBox {
 public:
  using Act = std::function<void()>;
  explicit QuestionBoxes(const SkinPainter& skin) : skin_(skin) {}

  void AskYesNo(std::string text, std::string second, Act yes, Act no = {});
  // After so many seconds it closes without an answer; `key` closes it earlier.
  void AskYesNoTimed(const void* key, double seconds, std::string text, std::string second, Act yes,
                     Act no = {});
  void AskPicture(std::string picture, std::string text, Act yes, Act no = {});
  void AskChoice(std::string text, std::vector<Choice> choices, std::function<void(int)> answer);
  // All ticked ones at once.
  void AskTicks(std::string text, std::vector<Choice> choices,
                std::function<void(const std::vector<int>&)> answer);
  void ShowMessageBox(std::string_view titleKey, std::string text);

  enum class TextMode : std::uint8_t { Plain = 0, Nickname = 1, PlayerName = 2, PetName = 3 };
  void AskText(std::string prompt, std::string preset, std::size_t greatestLength, TextMode mode,
               std::function<void(const std::string&)> answer);
  // Either may be emptied.
  void EditTwoTexts(std::string prompt, std::string title, std::string text,
                    std::function<void(const std::string& title, const std::string& text)> answer);

  // Of the box asked last.
  void SetBoxTitleKey(std::string_view key);

  // For scripts and the console.
  bool BoxShown() const { return IsOpen(); }
  std::string BoxText() const { return IsOpen() ? Shown().Text : std::string(); }
  void ConfirmBox() { Confirm(); }
  void CloseBox() { Close(); }

  std::vector<Answer> YesNo(Act yes, Act no = {}) const;

 private:
  std::vector<Answer> OkCancel() const;

  const SkinPainter& skin_;
};

}  // namespace hud
