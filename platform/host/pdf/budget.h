// What may be read of a document altogether: a few kilobytes can stand for endless content. Each reader counts, such as
// a page, but what it reads again counts once.
#pragma once

#include <algorithm>
#include <cstdint>
#include <unordered_map>

namespace host {

class Budget {
 public:
  explicit Budget(int64_t most) : left_(most) {}

  /// The amount that the reader may have in all, with what it has already.
  int64_t For(const void* reader) const {
    const auto taken = taken_.find(reader);
    return std::max<int64_t>(left_ + (taken == taken_.end() ? 0 : taken->second), 0);
  }
  void Note(const void* reader, int64_t amount) {
    int64_t& taken = taken_[reader];
    left_ += taken - amount;
    taken = amount;
  }
  /// Takes an amount for the reader. False when that is more than it may have.
  bool Take(const void* reader, int64_t amount) {
    if (amount > For(reader)) return false;
    Note(reader, amount);
    return true;
  }

 private:
  int64_t left_;
  std::unordered_map<const void*, int64_t> taken_;
};

}  // namespace host
