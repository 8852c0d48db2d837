// How a widget tells its owner what happened: handlers are connected to a signal and called in that order.
//
// A handler may destroy the widget with its signals, or connect further handlers, which are first called the next time.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <utility>

namespace Kivra {

/// What all signals have in common: that they can be held back.
class SignalBase {
 public:
  /// True while the signal is held back. What happens meanwhile is not told later.
  bool IsBlocked() const { return *blocks_ > 0; }

 private:
  friend class SignalBlocker;
  std::shared_ptr<int> blocks_ = std::make_shared<int>(0);
};

/// Holds a signal back for a scope, which the widget need not survive.
class SignalBlocker {
 public:
  explicit SignalBlocker(SignalBase& signal) : blocks_(signal.blocks_) { ++*blocks_; }
  ~SignalBlocker() { --*blocks_; }
  SignalBlocker(const SignalBlocker&) = delete;
  SignalBlocker& operator=(const SignalBlocker&) = delete;

 private:
  std::shared_ptr<int> blocks_;
};

template <typename... Arguments>
class Signal : public SignalBase {
 public:
  using Handler = std::function<void(Arguments...)>;

  void Connect(Handler handler) { handlers_->push_back(std::move(handler)); }

  void Emit(Arguments... arguments) const {
    const auto handlers = handlers_;
    const size_t count = IsBlocked() ? 0 : handlers->size();
    // The handlers stand in a deque, whose elements stay where they are when a handler connects another one.
    for (size_t i = 0; i < count; ++i) (*handlers)[i](arguments...);
  }

 private:
  std::shared_ptr<std::deque<Handler>> handlers_ = std::make_shared<std::deque<Handler>>();
};

}  // namespace Kivra
