#pragma once

#include "net/guard/schedule_messages.h"

namespace realm {

// The same busy day again and again, counted from when somebody asks.
net::Schedule Today();

}  // namespace realm
