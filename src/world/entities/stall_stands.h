#pragma once

#include "world/entities/attachments.h"

namespace world {

class ModelStore;

// The stand beside whoever keeps a stall: the one he has chosen, else that of his country.
Attachments::Kind StallStands(ModelStore& models);

}  // namespace world
