#include "gamefiles/lists/archive_names.h"

#include "engine/platform/texts.h"

namespace gamefiles {

std::optional<std::string_view> NormalizeArchiveName(std::string_view name) {
  constexpr std::string_view Ending = ".pk2";
  if (name.size() > Ending.size() &&
      engine::EqualIgnoringCase(name.substr(name.size() - Ending.size()), Ending))
    name.remove_suffix(Ending.size());
  for (std::string_view known : ArchiveNames)
    if (engine::EqualIgnoringCase(known, name)) return known;
  return {};
}

}  // namespace gamefiles
