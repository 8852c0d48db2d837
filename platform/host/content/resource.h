// A resource as content names it: "/F1" and what stands under that name in the resource dictionary.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace host {

struct Resource {
  std::string name;
  /// The value with references followed; null for a missing resource and for names that need none ("DeviceRGB").
  QPD_Object* value = nullptr;

  bool operator==(const Resource&) const = default;
};

}  // namespace host
