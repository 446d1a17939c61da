#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <utility>

namespace engine {

// Base of everything that code may keep a handle to: objects, components, meshes, materials,
// textures. Ids are never reused. Main thread only.
class Mortal {
 public:
  Mortal(const Mortal&) = delete;
  Mortal& operator=(const Mortal&) = delete;
  std::uint64_t Id() const { return token_->Id; }
  bool Gone() const { return !token_->Target; }  // destroyed, though it may still be in memory

 protected:
  Mortal();
  ~Mortal();
  // From now on every handle reads as none, though the memory lives on until the frame ends.
  void ReadAsGone() { token_->Target = nullptr; }

 private:
  template <class T>
  friend class Handle;
  struct Token {
    Mortal* Target;
    std::uint64_t Id;
    std::uint32_t Holders;
  };
  Token* token_;
};

// Refers to a `Mortal` without owning it, and reads as none once that is gone.
template <class T>
class Handle {
 public:
  Handle() = default;
  Handle(std::nullptr_t) {}
  Handle(T* target) : token_(target ? Of(target) : nullptr) { Hold(); }
  Handle(T& target) : Handle(&target) {}
  Handle(const Handle& other) : token_(other.token_) { Hold(); }
  Handle(Handle&& other) noexcept : token_(std::exchange(other.token_, nullptr)) {}
  ~Handle() { Release(); }
  Handle& operator=(Handle other) noexcept {
    std::swap(token_, other.token_);
    return *this;
  }

  T* Get() const { return token_ ? static_cast<T*>(token_->Target) : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }

  // 0 for an empty handle; stays the same after the target is gone.
  std::uint64_t Id() const { return token_ ? token_->Id : 0; }
  friend bool operator==(const Handle& a, const Handle& b) { return a.Id() == b.Id(); }
  friend auto operator<=>(const Handle& a, const Handle& b) { return a.Id() <=> b.Id(); }

 private:
  static Mortal::Token* Of(const Mortal* target) { return target->token_; }
  void Hold() {
    if (token_) ++token_->Holders;
  }
  void Release() {
    if (token_ && --token_->Holders == 0) delete token_;
  }
  Mortal::Token* token_ = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Handle<T>> {
  std::size_t operator()(const engine::Handle<T>& handle) const {
    return std::hash<std::uint64_t>()(handle.Id());
  }
};
