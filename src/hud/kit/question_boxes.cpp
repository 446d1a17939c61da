/*
 * Puts the game's usual questions together as `Question` values and hands them to `Ask` of the
 * message box it derives from. Yes/no questions answer through the functions on their buttons.
 * Those with choices, ticks or typed text leave their buttons without one and take the result in
 * `Filled`, which gets the question and the choice. Button words come from the skin, with English
 * ones to fall back on.
 */
#include "hud/kit/question_boxes.h"

#include <utility>

namespace hud {

std::vector<GameMessageBox::Answer> QuestionBoxes::YesNo(Act yes, Act no) const {
  return {{std::string(skin_.TextOr("UIIT_CTL_YES", "Yes")), std::move(yes)},
          {std::string(skin_.TextOr("UIIT_CTL_NO", "No")), std::move(no)}};
}

// Neither button carries a function: the callers take their result in `Filled` instead.
std::vector<GameMessageBox::Answer> QuestionBoxes::OkCancel() const {
  return {{std::string(skin_.TextOr("UIIT_CTL_OK", "OK")), {}},
          {std::string(skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")), {}}};
}

void QuestionBoxes::AskYesNo(std::string text, std::string second, Act yes, Act no) {
  // A question without a timer is a timed one with a null key and 0 seconds, so both are put
  // together in one place.
  AskYesNoTimed(nullptr, 0, std::move(text), std::move(second), std::move(yes), std::move(no));
}

void QuestionBoxes::AskYesNoTimed(const void* key, double seconds, std::string text,
                                  std::string second, Act yes, Act no) {
  // Designated initializers must follow the order in which `Question` declares its members; a new
  // one has to go in at its place.
  Ask({.Text = std::move(text),
       .Note = std::move(second),
       .Answers = YesNo(std::move(yes), std::move(no)),
       .Key = key,
       .SecondsLeft = seconds});
}

void QuestionBoxes::AskPicture(std::string picture, std::string text, Act yes, Act no) {
  Ask({.Text = std::move(text),
       .Answers = YesNo(std::move(yes), std::move(no)),
       .Icon = std::move(picture)});
}

// Whoever cancels has chosen none: nobody is answered.
void QuestionBoxes::AskChoice(std::string text, std::vector<Choice> choices,
                              std::function<void(int)> answer) {
  Ask({.Text = std::move(text),
       .Answers = {{std::string(skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")), {}}},
       .Choices = std::move(choices),
       .Filled = [answer = std::move(answer)](const Question&, int choice) {
         if (choice >= 0) answer(choice);
       }});
}

void QuestionBoxes::AskTicks(std::string text, std::vector<Choice> choices,
                             std::function<void(const std::vector<int>&)> answer) {
  Ask({.Text = std::move(text),
       .Answers = OkCancel(),
       .Choices = std::move(choices),
       .Ticks = true,
       .Filled = [answer = std::move(answer)](const Question& asked, int) {
         std::vector<int> ticked;
         // Positions come out in rising order: ticks on the first and third of three choices give
         // {0, 2}. With no ticks the answer gets an empty list.
         for (std::size_t i = 0; i < asked.Choices.size(); ++i)
           if (asked.Choices[i].Ticked) ticked.push_back(static_cast<int>(i));
         answer(ticked);
       }});
}

void QuestionBoxes::ShowMessageBox(std::string_view titleKey, std::string text) {
  Ask({.Text = std::move(text), .Answers = {{std::string(skin_.TextOr("UIIT_CTL_OK", "OK")), {}}}});
  // Must follow `Ask`, since it writes to the last question in the list.
  SetBoxTitleKey(titleKey);
}

void QuestionBoxes::AskText(std::string prompt, std::string preset, std::size_t greatestLength,
                            TextMode mode, std::function<void(const std::string&)> answer) {
  // `Plain` and `PetName` set neither flag, so they act alike here. There is one field, which is
  // why `Filled` may read `Fields[0]`.
  Ask({.Text = std::move(prompt),
       .Answers = OkCancel(),
       .Fields = {{.Text = std::move(preset),
                   .GreatestLength = greatestLength,
                   .NameOnly = mode == TextMode::PlayerName,
                   .MayBeEmpty = mode == TextMode::Nickname}},
       .Filled = [answer = std::move(answer)](const Question& asked, int) {
         answer(asked.Fields[0].Text);
       }});
}

void QuestionBoxes::EditTwoTexts(
    std::string prompt, std::string title, std::string text,
    std::function<void(const std::string& title, const std::string& text)> answer) {
  // `Filled` reads the fields by position, so title and text must keep this order.
  Ask({.Text = std::move(prompt),
       .Answers = OkCancel(),
       .Fields =
           {{.Text = std::move(title), .GreatestLength = 60, .MayBeEmpty = true},
            {.Text = std::move(text), .GreatestLength = 1000, .Lines = true, .MayBeEmpty = true}},
       .Filled = [answer = std::move(answer)](const Question& asked, int) {
         answer(asked.Fields[0].Text, asked.Fields[1].Text);
       }});
}

// An empty key keeps the title as it is. Without an open box nothing happens, as there may be no
// last question to write to.
void QuestionBoxes::SetBoxTitleKey(std::string_view key) {
  if (IsOpen() && !key.empty()) questions_.back().Title = skin_.Text(key);
}

}  // namespace hud
