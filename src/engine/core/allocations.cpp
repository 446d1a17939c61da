/*
 * Counts what each thread takes from the heap, by replacing the global new and delete or, under
 * the address sanitizer, by a hook. Freeing subtracts nothing, so the numbers only grow.
 */
#include "engine/core/allocations.h"

#include <cstdlib>
#include <new>

namespace engine {

namespace {

thread_local Allocations soFar;

void Count(std::size_t size) {
  ++soFar.Count;
  soFar.Bytes += static_cast<std::int64_t>(size);
}

}  // namespace

Allocations Allocations::SoFar() {
  return soFar;
}

}  // namespace engine

#if defined(__has_feature) && __has_feature(address_sanitizer)

// The sanitizer has operators of its own, and tells who asks.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*taken)(const volatile void*,
                                                                       std::size_t),
                                                         void (*freed)(const volatile void*));
namespace engine {
namespace {
// Exists for its initializer, which sets the hooks at program start.
[[maybe_unused]] const int installed = __sanitizer_install_malloc_and_free_hooks(
    [](const volatile void*, std::size_t size) { Count(size); }, [](const volatile void*) {});
}  // namespace
}  // namespace engine

#else

void* operator new(std::size_t size) {
  engine::Count(size);
  for (;;) {
    // malloc(0) may return null, which would look like a failure.
    if (void* memory = std::malloc(size > 0 ? size : 1)) return memory;
    const auto makeRoom = std::get_new_handler();
    if (!makeRoom) throw std::bad_alloc();
    // The handler may have freed something, so it is tried again; one that can't must throw or
    // replace itself.
    makeRoom();
  }
}

void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
  std::free(memory);
}

#endif
