#include "devtools/dev_tools.h"

#include "app/tornvale_app.h"

namespace devtools {

void JoinDevTools(app::TornvaleApp&) {}

}  // namespace devtools
