#include "engine/log/stack_trace.h"

#include <dlfcn.h>
#include <unwind.h>

#define BACKWARD_HAS_DW 1
#include <array>
#include <backward.hpp>
#include <cstring>
#include <filesystem>
#include <typeinfo>

namespace engine {

namespace {

constexpr std::size_t MostFrames = 48;

// No allocation: also used while an exception is being thrown.
struct RawFrames {
  std::array<void*, MostFrames> Frames;
  std::size_t Count = 0;

  // From the function that `returnAddress` leads back to, without its `skip` innermost frames.
  void Take(void* returnAddress, std::size_t skip = 0) {
    struct Walk {
      RawFrames& Into;
      void* From;
      std::size_t Skip;
    } walk{*this, returnAddress, skip};
    Count = 0;
    _Unwind_Backtrace(
        [](_Unwind_Context* context, void* argument) {
          auto& [into, from, left] = *static_cast<Walk*>(argument);
          int interrupted = 0;
          const auto address = _Unwind_GetIPInfo(context, &interrupted);
          if (address == 0 || into.Count == MostFrames) return _URC_END_OF_STACK;
          if (from && from != reinterpret_cast<void*>(address)) return _URC_NO_REASON;
          from = nullptr;
          // A return address may belong to the next line already.
          if (left > 0)
            --left;
          else
            into.Frames[into.Count++] = reinterpret_cast<void*>(address - (interrupted ? 0 : 1));
          return _URC_NO_REASON;
        },
        &walk);
  }
  std::vector<void*> Copy() const { return {Frames.begin(), Frames.begin() + Count}; }
};

// The newest throws of all threads. An exception is known by the address of its object, which the
// pointers to it share.
class RecentThrows {
 public:
  void Add(const void* object, const RawFrames& frames) {
    std::lock_guard lock(mutex_);
    throws_[next_++ % throws_.size()] = {object, frames};
  }
  RawFrames Find(const void* object) {
    std::lock_guard lock(mutex_);
    for (std::size_t back = 1; back <= throws_.size(); ++back) {
      const Throw& each = throws_[(next_ - back) % throws_.size()];
      if (each.Object == object) return each.Frames;
    }
    return {};
  }

 private:
  struct Throw {
    const void* Object = nullptr;
    RawFrames Frames;
  };
  std::mutex mutex_;
  std::array<Throw, 64> throws_;
  std::size_t next_ = throws_.size();
};
RecentThrows recentThrows;

// "engine::Scene::Find(std::string_view) const" reads "engine::Scene::Find".
std::string WithoutArguments(std::string name) {
  for (const std::string noise : {"(anonymous namespace)::", " [clone .resume]", " const"})
    for (auto at = name.find(noise); at != std::string::npos; at = name.find(noise))
      name.erase(at, noise.size());
  if (!name.ends_with(')')) return name.empty() ? "?" : name;
  std::size_t open = name.size() - 1;
  for (int depth = 1; depth > 0 && open > 0;)
    if (const char letter = name[--open]; letter == ')' || letter == '(')
      depth += letter == ')' ? 1 : -1;
  return open > 0 ? name.substr(0, open) : name;
}

// As it is called in the source tree, however the build has reached it.
std::string SourcePath(const std::string& file) {
  std::string path = std::filesystem::path(file).lexically_normal().string();
  if (const auto room = path.find("rooms/"); room != std::string::npos)
    if (const auto inside = path.find('/', room + 6); inside != std::string::npos)
      return "src" + path.substr(inside);
  while (path.starts_with("../")) path.erase(0, 3);
  return path;
}

std::string Resolve(const std::vector<void*>& frames) {
  static std::mutex mutex;
  // Keeps what it has read of the symbols, and outlives the log's thread.
  static auto& resolver = *new backward::TraceResolver;
  std::lock_guard lock(mutex);
  std::string text;
  const auto line = [&](const std::string& name, const std::string& file, unsigned number) {
    text += "at " + name + " ()";
    if (!file.empty()) text += " in " + SourcePath(file) + ":" + std::to_string(number);
    text += '\n';
  };
  for (std::size_t i = 0; i < frames.size(); ++i) {
    const auto frame = resolver.resolve(backward::ResolvedTrace(backward::Trace(frames[i], i)));
    // Each inlined function comes with the place that calls it; the innermost one is first.
    auto place = frame.source;
    for (const auto& inlined : frame.inliners) {
      line(inlined.function, place.filename, place.line);
      place = inlined;
    }
    line(WithoutArguments(frame.object_function), place.filename, place.line);
  }
  return text;
}

}  // namespace

[[gnu::noinline]] std::shared_ptr<const StackTrace> StackTrace::Here(std::size_t skip) {
  RawFrames raw;
  raw.Take(__builtin_return_address(0), skip);
  return std::make_shared<StackTrace>(raw.Copy());
}

std::shared_ptr<const StackTrace> StackTrace::Of(const std::exception_ptr& error) {
  const void* object = nullptr;
  static_assert(sizeof(error) == sizeof(object));
  std::memcpy(&object, &error, sizeof(object));
  const RawFrames raw = recentThrows.Find(object);
  return raw.Count > 0 ? std::make_shared<StackTrace>(raw.Copy()) : nullptr;
}

const std::string& StackTrace::Text() const {
  std::call_once(resolved_, [this] { text_ = Resolve(frames_); });
  return text_;
}

}  // namespace engine

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define TORNVALE_ADDRESS_SANITIZER 1
extern "C" void __asan_handle_no_return();
#endif
#endif

// Stands before the C++ runtime's own function: what catches an exception can't tell any more where
// it was thrown.
extern "C" void __cxa_throw(void* object, std::type_info* type, void (*destroy)(void*)) {
  using Throw = void (*)(void*, std::type_info*, void (*)(void*));
  static const auto next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
  engine::RawFrames raw;
  raw.Take(__builtin_return_address(0));
  engine::recentThrows.Add(object, raw);
#ifdef TORNVALE_ADDRESS_SANITIZER
  __asan_handle_no_return();
#endif
  next(object, type, destroy);
  __builtin_unreachable();
}
