#pragma once

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "automation/window/hunt_draft.h"
#include "automation/window/learned_skills.h"
#include "hud/hud_kit.h"
#include "hud/kit/form.h"

namespace automation {

// What the pages of the hunt's windows are made of; all of it outlives them.
struct HuntPageParts {
  hud::HudKit& Kit;
  hud::Form& Form;  // the window's
  HuntDraft& Draft;
  const LearnedSkills& Skills;
};

// One page: rows over the draft. Its window owns it.
class HuntPage {
 public:
  explicit HuntPage(const HuntPageParts& parts) : parts_(parts) {}
  HuntPage(const HuntPage&) = delete;
  virtual ~HuntPage() = default;

  virtual void AskRows() {}  // things, skills, settings or the language have changed
  virtual void Draw(engine::Gui& gui, engine::Rect at) = 0;
  // What scripts turn to; false: it is another page's. Values beyond the ends are the ends.
  virtual bool SetView(std::string_view, int) { return false; }
  virtual void ForgetCharacter() {}

 protected:
  std::string_view Word(std::string_view english) const { return parts_.Kit.Skin().Word(english); }
  // An open list, -1 for none.
  void Unfold(engine::GuiId id, int value, int first = 0) {
    value < 0 ? parts_.Form.Close() : parts_.Form.Unfold(id, first);
  }

  HuntPageParts parts_;
};

// Words that have to be put together before a drop-down can show them.
class WordList {
 public:
  void Set(std::vector<std::string> words) {
    words_ = std::move(words);
    shown_.assign(words_.begin(), words_.end());
  }
  std::span<const std::string_view> Words() const { return shown_; }

 private:
  std::vector<std::string> words_;
  std::vector<std::string_view> shown_;
};

// "Champion (Party)" in the player's language.
std::string MonsterWord(const hud::SkinPainter& skin, std::string_view label);

}  // namespace automation
