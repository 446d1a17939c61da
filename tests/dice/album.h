#pragma once

#include <map>
#include <string>
#include <vector>

#include "dice/client.h"

namespace dice {

// All that somebody reads who leafs through every window: its texts, by window and page.
using Album = std::map<std::string, std::vector<std::string>, std::less<>>;

// `pass` lets a moment go by.
Album LeafThrough(Client& client, const std::function<void()>& pass);

// What is the same in both of the first and the same in both of the others, and differs between
// them: so it has nothing to do with what goes on in the world. Empty: nothing.
std::string Changed(const Album& before, const Album& again, const Album& after,
                    const Album& afterwards);

}  // namespace dice
