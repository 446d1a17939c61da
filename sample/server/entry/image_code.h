#pragma once

#include <string_view>

#include "net/records/login.h"

namespace sample {

// A picture of some digits, as the client unpacks it.
net::ImageCodeReceived DrawImageCode(std::string_view digits);

}  // namespace sample
