// A content stream as it was read, and where in it each object stood. Never changed: writing starts from it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace host {

struct ReadContent {
  struct Object {
    /// What the object showed when it was read (`QPD_PageObject::Look`); ascending.
    uint64_t look;
    /// The operator that paints the object, with its operands. An empty mark has no extent; it stands at its EMC.
    uint32_t begin;
    uint32_t end;
  };

  /// Tells this reading from every other one.
  uint64_t number = 0;
  std::shared_ptr<const std::string> bytes = std::make_shared<const std::string>();
  std::vector<Object> objects;
};

}  // namespace host
