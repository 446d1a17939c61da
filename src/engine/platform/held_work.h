#pragma once

#include <string>

namespace engine {

// Where each job is done at once (`WorkAtOnce`), those of workers of that name wait until they are
// released: a slow disk for runs that must be the same again.
void HoldWork(std::string worker);
void ReleaseWork();

}  // namespace engine
