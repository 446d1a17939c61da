#pragma once

#include <string>
#include <vector>

#include "realm/entry/accounts.h"

namespace sample {

// Who may log in at the practice server.
std::vector<realm::Account> SampleAccounts();

// A new character at the start of the road.
realm::PracticeCharacter MakeCharacter(const std::string& name, std::uint32_t model,
                                       std::uint8_t scale, const std::vector<net::WornItem>& worn);

}  // namespace sample
