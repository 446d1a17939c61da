/*
 * Puts the server's news of unique monsters into words and passes them on to the log, the notices
 * and the listeners of Told. The text is chosen by the kind of news, the monster and what is known
 * of the killer. Kinds that this code has no words for go to the game messages as a category and a
 * code.
 */
#include "features/messages/unique_news.h"

#include "engine/platform/text_format.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/session/game_session.h"
#include "options/options_store.h"

namespace features {

using net::UniqueMonsterNotice;
using enum UniqueMonsterNotice::News;

void UniqueNews::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<UniqueMonsterNotice>(
      [this](const UniqueMonsterNotice& notice) { OnUniqueMonsterNotice(notice); }));
}

void UniqueNews::OnUniqueMonsterNotice(const UniqueMonsterNotice& notice) {
  constexpr std::uint8_t Uniques = 17;  // the category of other news about them
  // These leave early, so listeners of Told don't hear of them.
  if (!notice.General && notice.Kind != Appeared && notice.Kind != Killed)
    return messages_.ShowGameMessage(Uniques, static_cast<std::uint16_t>(notice.Kind));
  const std::string text = TextOf(notice);
  if (text.empty()) return;
  messages_.AddSystemLogLine(text);
  // The option silences the large notice alone; the log line and Told go on as before.
  if (!options_.Current().IgnoreMonsterNotice) messages_.AddNoticeLine(text);
  Told.Raise(notice, text);
}

std::string UniqueNews::TextOf(const UniqueMonsterNotice& notice) const {
  const gamedata::ObjectRow* row = data_.Data().ObjectById(notice.RefId);
  const std::string name(row ? data_.LookUpText(row->NameKey) : "");
  // A killer is named only if the notice doesn't say it was anyone, and the name is neither empty
  // nor the mark for an unknown one.
  const bool known =
      !notice.Anyone && !notice.Killer.empty() && notice.Killer != UniqueMonsterNotice::Unknown;
  if (notice.General)
    return engine::FillText(data_.LookUpTextOr(notice.Text, ""), {notice.Killer, name});
  // Any monster may come as a unique one: most have no words of their own.
  const auto words = [&](const char* own, const char* forAll) {
    // The monster's code name is joined to the prefix, so CodeName "X" is looked up as
    // UIIT_MSG_APPEAR_X before the words for all are taken.
    return data_.LookUpTextOr(own + std::string(row ? row->CodeName : ""),
                              data_.LookUpText(forAll));
  };
  if (notice.Kind == Appeared)
    return engine::FillText(words("UIIT_MSG_APPEAR_", "TVM_UNIQUE_APPEARED"), {name});
  if (known)
    return engine::FillText(words("UIIT_MSG_DEAD_", "TVM_UNIQUE_DEFEATED"), {notice.Killer, name});
  // Whatever is neither general nor an appearance ends up here or just above, as a fall.
  return engine::FillText(words("UIIT_MSG_ANYONE_DEAD_", "TVM_UNIQUE_FALLEN"), {name});
}

}  // namespace features
