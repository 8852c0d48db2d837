// A content stream as it was read, and where in it each object stood. Never changed: writing starts from it.
#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace host {

struct ReadContent {
  struct Object {
    /// The number for what the object showed when it was read (`QPD_PageObject::Look`). The objects are sorted by it.
    uint64_t look;
    /// The operator that paints the object, with its operands. An empty mark has no extent; it stands at its EMC.
    uint32_t begin;
    uint32_t end;
  };

  /// A number that no other reading has.
  uint64_t number = 0;
  std::shared_ptr<const std::string> bytes = std::make_shared<const std::string>();
  std::vector<Object> objects;

  /// A place where other bytes have replaced those that were read: everything from `place` on has moved by `shift`.
  struct Move {
    uint32_t place;
    int64_t shift;
  };
  std::vector<Move> moves = {};
};

/// The place that the byte had when the content was read.
inline uint32_t PlaceRead(const std::vector<ReadContent::Move>& moves, uint32_t place) {
  const auto next = std::ranges::upper_bound(moves, place, {}, &ReadContent::Move::place);
  return next == moves.begin() ? place : static_cast<uint32_t>(place - (next - 1)->shift);
}

}  // namespace host
