// Which of the pieces of a page stand to each other in one way, such as above each other. It answers at once whether
// any third one stands between two of them.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace host {

class Relation {
 public:
  explicit Relation(size_t count = 0) : words_((count + 63) / 64), from_(count * words_), to_(count * words_) {}

  void Set(size_t a, size_t b) {
    from_[a * words_ + b / 64] |= uint64_t{1} << b % 64;
    to_[b * words_ + a / 64] |= uint64_t{1} << a % 64;
  }
  bool Has(size_t a, size_t b) const { return from_[a * words_ + b / 64] >> b % 64 & 1; }
  /// Whether there is another piece with (a, other) and (other, b).
  bool HasBetween(size_t a, size_t b) const { return MeetsBetween(a, *this, b); }
  /// Whether there is another piece with (a, other) here and (other, b) in `next`.
  bool MeetsBetween(size_t a, const Relation& next, size_t b) const {
    for (size_t i = 0; i < words_; ++i)
      if (from_[a * words_ + i] & next.to_[b * words_ + i]) return true;
    return false;
  }

 private:
  size_t words_;
  std::vector<uint64_t> from_;
  std::vector<uint64_t> to_;
};

}  // namespace host
