/*
 * Finds the object's row by its id and has the skin turn the row's name key into text.
 */
#include "hud/kit/object_name.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/skin_painter.h"

namespace hud {

std::string NameOfObject(const SkinPainter& skin, std::uint32_t refId) {
  const gamedata::ObjectRow* row = skin.Data().Data().ObjectById(refId);
  return row ? std::string(skin.Text(row->NameKey)) : std::string();
}

}  // namespace hud
