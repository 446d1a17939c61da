/*
 * Draws a list of names with three buttons beneath it and edits the vector that a page hands to
 * Draw. Two buttons open a question box, whose answer comes later through a callback that adds to
 * that same vector; the third removes the selected row at once. A revision number goes to the list
 * view along with the names and rises with the changes made here, while Changed() raises it for a
 * page that altered something else.
 */
#include "automation/window/name_list.h"

#include <algorithm>
#include <utility>

#include "automation/window/auto_hunt_window.h"
#include "engine/platform/texts.h"
#include "hud/kit/buttons.h"

namespace automation {

using engine::Rect;

namespace {

// Another player's question closes the window, and then nobody else keeps what is chosen later.
void KeepIfClosed(const HuntPageParts& parts) {
  if (!parts.Kit.IsOpen<hud::AutoHuntWindow>()) parts.Draft.Save();
}

}  // namespace

NameList::NameList(const HuntPageParts& parts) : parts_(parts) {
  Rows.Columns = {{.Label = ""}};
  // The view calls back through this very object and reads shown_, which Draw sets first. A copied
  // or moved NameList would still carry the old address in here.
  Rows.Fill = [this](int row, hud::ListRow& made) {
    made.Cells = {hud::ListCell((*shown_)[static_cast<std::size_t>(row)])};
  };
}

void NameList::AskNear(const HuntPageParts& parts, std::string_view asks, Names near,
                       std::function<void(const std::string&)> chosen) {
  std::vector<hud::GameMessageBox::Choice> choices;
  for (const std::string& name : near) choices.push_back({.Text = name});
  if (choices.empty())
    choices.push_back(
        {.Text = std::string(parts.Kit.Skin().Word("Nobody is near.")), .Enabled = false});
  parts.Kit.Questions.AskChoice(
      std::string(parts.Kit.Skin().Word(asks)), std::move(choices),
      [parts, near = std::move(near), chosen = std::move(chosen)](int choice) {
        // With nobody near, the disabled entry would be choice 0 while near has size 0, so nothing
        // is chosen. A negative choice becomes a huge number in the cast and ends here as well.
        if (static_cast<std::size_t>(choice) >= near.size()) return;
        chosen(near[static_cast<std::size_t>(choice)]);
        KeepIfClosed(parts);
      });
}

void NameList::AskName(const HuntPageParts& parts, std::string_view asks,
                       std::function<void(const std::string&)> written) {
  constexpr std::size_t Longest = 40;
  parts.Kit.Questions.AskText(std::string(parts.Kit.Skin().Word(asks)), {}, Longest,
                              hud::QuestionBoxes::TextMode::Plain,
                              [parts, written = std::move(written)](const std::string& text) {
                                written(std::string(engine::Trim(text)));
                                KeepIfClosed(parts);
                              });
}

void NameList::Draw(engine::Gui& gui, Rect at, Names& names, std::size_t most) {
  constexpr float High = 40, Gap = 8;
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  // Compares addresses, so it notices another vector but not new contents in the same one.
  if (std::exchange(shown_, &names) != &names) ++revision_;
  Rows.Empty = skin.Word(Empty);
  const int count = static_cast<int>(names.size());
  // The names may have shrunk elsewhere; an old index would make the erase below run past the end.
  if (Rows.Selected >= count) Rows.Selected = -1;
  Rows.Draw(gui, skin, "names", {at.x, at.y, at.width, at.height - High - Gap}, count, revision_);
  const auto add = [this, &names, most](const std::string& name) {
    const auto isSame = [&name](const std::string& listed) {
      return engine::EqualIgnoringCase(listed, name);
    };
    // Checked again when the answer comes, because the list may have filled up or gained the name
    // since the button was pressed. "Anna" is refused beside "anna".
    if (name.empty() || names.size() >= most || std::ranges::any_of(names, isSame)) return;
    names.push_back(name);
    ++revision_;
  };
  const float wide = (at.width - 2 * Gap) / 3;
  const Rect first{at.x, at.Bottom() - High, wide, High};
  const bool room = names.size() < most;
  if (hud::DrawButton(gui, skin, "near", first, skin.Word("Near by"), {.Enabled = room}))
    AskNear(parts_, Asks, Near(), add);
  if (hud::DrawButton(gui, skin, "write", {first.Right() + Gap, first.y, wide, High},
                      skin.Word("By name"), {.Enabled = room}))
    AskName(parts_, Asks, add);
  if (!hud::DrawButton(gui, skin, "remove", {at.Right() - wide, first.y, wide, High},
                       skin.Word("Remove"), {.Enabled = Rows.Selected >= 0}))
    return;
  names.erase(names.begin() + std::exchange(Rows.Selected, -1));
  ++revision_;
}

}  // namespace automation
