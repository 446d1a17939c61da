#pragma once

#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
}

namespace world {

class EntityManager;

// Marks, colours and fights judge everybody by his record. So each message that changes how others
// see somebody writes it there, the own character's too.
std::vector<engine::Subscription> HearOutwardChanges(net::GameSession& session,
                                                     EntityManager& registry);

}  // namespace world
