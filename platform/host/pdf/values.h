// The nodes of simple PDF objects, for the sources of this folder.
#pragma once

#include <cmath>
#include <string>
#include <string_view>

#include "platform/host/pdf/object.h"

namespace host {

struct NullObject : QPD_Object {
  NullObject() : QPD_Object(kPDFNull) {}
};

struct BooleanObject : QPD_Object {
  explicit BooleanObject(bool value) : QPD_Object(kPDFBoolean), value(value) {}
  bool value;
};

struct NumberObject : QPD_Object {
  explicit NumberObject(double value, std::string_view spelling = {}) : QPD_Object(kPDFNumber), value(value) {
    if (spelling.size() < sizeof written) spelling.copy(written, spelling.size());
  }
  bool IsInteger() const {
    return value == std::trunc(value) && std::string_view(written).find('.') == std::string_view::npos;
  }

  double value;
  /// The spelling in the file if the value alone would not give it back, such as "0.50" or a very large integer. Too
  /// long ones are dropped.
  char written[24] = {};
};

struct StringObject : QPD_Object {
  StringObject(std::string_view bytes, std::pmr::memory_resource* memory)
      : QPD_Object(kPDFString), bytes(bytes, memory) {}
  std::pmr::string bytes;
};

struct NameObject : QPD_Object {
  explicit NameObject(Name name) : QPD_Object(kPDFName), name(name) {}
  Name name;
};

struct ReferenceObject : QPD_Object {
  explicit ReferenceObject(uint32_t target) : QPD_Object(kPDFReference), target(target) {}
  /// The number of the object that the reference leads to; 0 for none.
  uint32_t target;
};

}  // namespace host
