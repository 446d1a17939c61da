#pragma once

#include "engine/log/log.h"

namespace engine {

// Hears errors, failed asserts and exceptions on the thread of the log, once they are written:
// there is time to read the symbols of a stack. What the receiver logs itself it doesn't hear. Any
// thread.
[[nodiscard]] Subscription ReceiveLoggedErrors(LogReceiver receiver);

}  // namespace engine
