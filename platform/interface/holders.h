// Owners of host handles.
//
// What an operation named "new", "create" or "clone" gives belongs to the caller until a container takes it over or
// the caller releases it. What a getter gives is borrowed and never goes into a holder.
#pragma once

#include <type_traits>
#include <utility>

namespace holders {
template <typename Procedure>
struct Released;
template <typename Result, typename Handle>
struct Released<Result (*)(Handle)> {
  using Type = Handle;
};
}  // namespace holders

/// Owns one host handle or none and releases it exactly once, with the operation of its kind:
///
///   HostHolder<PathDestroy> path(PathNew());
///   PathAppendRect(path, 0, 0, 10, 10);
template <const auto& Release>
class HostHolder {
 public:
  using Handle = typename holders::Released<typename std::remove_cvref_t<decltype(Release)>::Procedure>::Type;

  HostHolder() = default;
  explicit HostHolder(Handle handle) : handle_(handle) {}
  HostHolder(HostHolder&& other) noexcept : handle_(other.Detach()) {}
  HostHolder& operator=(HostHolder&& other) noexcept {
    if (this != &other) Reset(other.Detach());
    return *this;
  }
  ~HostHolder() { Reset(); }

  /// The holder can be used wherever an operation takes its handle.
  operator Handle() const { return handle_; }
  Handle Get() const { return handle_; }

  /// The address for operations that write into a string which the caller made.
  Handle* Address() { return &handle_; }

  /// Gives the handle away: someone else releases it from now on.
  [[nodiscard]] Handle Detach() { return std::exchange(handle_, nullptr); }

  void Reset(Handle handle = nullptr) {
    if (Handle old = std::exchange(handle_, handle)) Release(old);
  }

 private:
  Handle handle_ = nullptr;
};
